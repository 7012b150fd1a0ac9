using Raylib_cs;

namespace Cindertide.Engine.Desktop;

/// <summary>Feeds a world's sound to the machine's device. Opening it can take long, so all of it happens on an own thread.</summary>
internal sealed unsafe class Speakers : IDisposable
{
    /// <summary>Two of these lie ahead: long enough for a busy machine, short enough for shots to sound when they are seen.</summary>
    private const int BufferLength = 1536;

    /// <summary>All effects and about a dozen pieces of music.</summary>
    private const long MostCached = 300 << 20;

    private readonly AudioMixer mixer;
    private readonly Log log;
    private readonly Thread thread;
    private volatile bool isClosing;

    public Speakers(AudioMixer mixer, Log log)
    {
        this.mixer = mixer;
        this.log = log;
        var cache = new CacheFolder(Path.Combine(ProgramFolders.Cache, "sounds"), MostCached);
        Task.Run(cache.Trim);
        mixer.Cache = new(cache);
        mixer.ReadRecording = Read;
        mixer.Listen();
        thread = new Thread(Work) { IsBackground = true, Name = "Sound", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    public void Dispose()
    {
        isClosing = true;
        thread.Join();
    }

    /// <summary>Decodes .wav and .ogg files.</summary>
    private static Waveform Read(string file)
    {
        var wave = Raylib.LoadWave(file);
        if (wave.SampleCount == 0)
            throw new FormatException($"{file} holds no sound.");
        Raylib.WaveFormat(ref wave, Samples.Rate, 32, 2);
        var read = Waveform.Of(new Span<float>(wave.Data, (int)wave.SampleCount * 2));
        Raylib.UnloadWave(wave);
        return read;
    }

    private void Work()
    {
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
        {
            log.Warning("There is no sound device; the game stays silent");
            return;
        }
        Raylib.SetAudioStreamBufferSizeDefault(BufferLength);
        var stream = Raylib.LoadAudioStream(Samples.Rate, 32, 2);
        Raylib.PlayAudioStream(stream);
        float[] buffer = new float[BufferLength * 2];
        // What sounds at the end fades out, and the device gets the time to play that.
        for (int buffersLeft = 4; buffersLeft > 0;)
        {
            if (!Raylib.IsAudioStreamProcessed(stream))
            {
                Thread.Sleep(3);
                continue;
            }
            mixer.Mix(buffer);
            if (isClosing)
                Fade(buffer, --buffersLeft == 3);
            fixed (float* data = buffer)
                Raylib.UpdateAudioStream(stream, data, BufferLength);
        }
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    private static void Fade(float[] buffer, bool isFirst)
    {
        for (int i = 0; i < buffer.Length; i++)
            buffer[i] *= isFirst ? 1 - i / (float)buffer.Length : 0;
    }
}
