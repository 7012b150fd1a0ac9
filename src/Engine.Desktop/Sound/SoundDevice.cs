using SDL;
using static SDL.SDL3;

namespace Cindertide.Engine.Desktop;

/// <summary>What sound is played on. Each call may stand still for as long as the machine's sound server does.</summary>
internal interface ISoundDevice
{
    /// <summary>Of two of these one always lies ahead: long enough for a busy machine, short enough for shots to sound when they are seen.</summary>
    const int BufferLength = 1536;

    /// <summary>False when there is none.</summary>
    bool Open();

    bool TakesMore { get; }

    /// <param name="buffer">Left and right in turn.</param>
    void Play(float[] buffer);

    void Close();
}

/// <summary>The one that the machine has chosen, and whichever it chooses later.</summary>
internal sealed unsafe class SoundDevice : ISoundDevice
{
    private const int BytesOfBuffer = ISoundDevice.BufferLength * 2 * sizeof(float);

    /// <summary>In milliseconds; a server that hangs is not waited for.</summary>
    private const int LongestTurn = 2000;

    /// <summary>Where sound begins or ends, the library may unload what the window just reads its events with.</summary>
    private static readonly Lock turn = new();

    private static long turnSince;

    private SDL_AudioStream* stream;
    private bool isBegun, wasThere;

    /// <summary>For the window: reads, unless sound begins or ends at this moment. Then false, and the next frame has what happened.</summary>
    public static bool ReadBetween(Func<bool> read)
    {
        bool isFree = turn.TryEnter();
        try
        {
            return (isFree || Environment.TickCount64 - Volatile.Read(ref turnSince) > LongestTurn) && read();
        }
        finally
        {
            if (isFree)
                turn.Exit();
        }
    }

    public bool Open()
    {
        if (!isBegun)
            isBegun = InTurn(() => SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO));
        if (isBegun && IsThere)
        {
            var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Samples.Rate };
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0);
            if (stream != null)
                return wasThere = SDL_ResumeAudioStreamDevice(stream);
        }
        // A server that comes back is found only by who begins anew; a machine without sound need not do that again and again.
        if (wasThere)
            End();
        return false;
    }

    /// <summary>When the server has ended, or the last device is pulled out, sound goes nowhere, at the usual pace.</summary>
    public bool TakesMore => SDL_GetAudioStreamQueued(stream) <= BytesOfBuffer && IsThere;

    private static bool IsThere
    {
        get
        {
            int count;
            SDL_free(SDL_GetAudioPlaybackDevices(&count));
            return count > 0;
        }
    }

    public void Play(float[] buffer)
    {
        fixed (float* data = buffer)
            SDL_PutAudioStreamData(stream, (nint)data, BytesOfBuffer);
    }

    public void Close()
    {
        SDL_DestroyAudioStream(stream);
        End();
    }

    private void End()
    {
        if (isBegun)
            isBegun = InTurn(() => { SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO); return false; });
    }

    private static bool InTurn(Func<bool> work)
    {
        lock (turn)
        {
            Volatile.Write(ref turnSince, Environment.TickCount64);
            return work();
        }
    }
}
