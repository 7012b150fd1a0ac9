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

    private SDL_AudioStream* stream;

    public bool Open()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return false;
        var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Samples.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0);
        if (stream != null)
            return SDL_ResumeAudioStreamDevice(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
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
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
