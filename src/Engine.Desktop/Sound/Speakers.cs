using Raylib_cs;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// Feeds a world's sound to the machine's device. Opening it can take long, and one whose server has ended or hangs answers never:
/// so all of it happens on an own thread, and nobody waits for that for long.
/// </summary>
internal sealed unsafe class Speakers : IDisposable
{
    /// <summary>All effects and about a dozen pieces of music.</summary>
    private const long MostCached = 300 << 20;

    /// <summary>Seconds in which a device has to take sound, and in which the window closes whatever it does.</summary>
    private const double Patience = 2, MostAtEnd = 1;

    /// <summary>Seconds between two looks for a device. One that comes back is there at once, one that was never there costs little.</summary>
    private const double FirstPause = 1, LongestPause = 60;

    private readonly AudioMixer mixer;
    private readonly Log log;
    private readonly ISoundDevice device;
    private readonly Thread thread;
    private readonly ManualResetEventSlim closing = new(), wanted = new(true);

    public Speakers(AudioMixer mixer, Log log, ISoundDevice device)
    {
        (this.mixer, this.log, this.device) = (mixer, log, device);
        thread = new Thread(Work) { IsBackground = true, Name = "Sound", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    public static Speakers OfMachine(AudioMixer mixer, Log log)
    {
        var cache = new CacheFolder(Path.Combine(ProgramFolders.Cache, "sounds"), MostCached);
        Task.Run(cache.Trim);
        mixer.Cache = new(cache);
        mixer.ReadRecording = Read;
        mixer.Listen();
        return new(mixer, log, new SoundDevice());
    }

    /// <summary>False while the window is put away: nobody listens, and an open device keeps some computers awake.</summary>
    public bool AreWanted
    {
        set
        {
            if (value)
                wanted.Set();
            else
                wanted.Reset();
        }
    }

    public void Dispose()
    {
        closing.Set();
        wanted.Set();
        thread.Join(TimeSpan.FromSeconds(MostAtEnd));
    }

    /// <summary>Decodes .wav and .ogg files.</summary>
    private static Waveform Read(string file)
    {
        // The library opens files by names in the code page of Windows, which has not every letter.
        var wave = Raylib.LoadWaveFromMemory(Path.GetExtension(file).ToLowerInvariant(), File.ReadAllBytes(file));
        if (wave.SampleCount == 0)
            throw new FormatException($"{file} holds no sound.");
        Raylib.WaveFormat(ref wave, Samples.Rate, 32, 2);
        var read = Waveform.Of(new Span<float>(wave.Data, (int)wave.SampleCount * 2));
        Raylib.UnloadWave(wave);
        return read;
    }

    private void Work()
    {
        bool isMissing = false;
        for (double pause = FirstPause; !closing.IsSet; pause = Math.Min(pause * 2, LongestPause))
        {
            wanted.Wait();
            if (device.Open())
            {
                (isMissing, pause) = (false, FirstPause);
                mixer.ForgetUnheard();
                bool isUnwanted = Feed();
                device.Close();
                if (isUnwanted)
                    continue;
            }
            else if (!isMissing)
            {
                isMissing = true;
                log.Warning("There is no sound device; the game is silent until there is one");
            }
            closing.Wait(TimeSpan.FromSeconds(pause));
        }
    }

    /// <summary>Until nobody listens any more; false when the device takes no more before that.</summary>
    private bool Feed()
    {
        float[] buffer = new float[ISoundDevice.BufferLength * 2];
        long taken = Environment.TickCount64;
        // What sounds at the end fades out, and the device gets the time to play that.
        for (int buffersLeft = 4; buffersLeft > 0;)
        {
            if (!device.TakesMore)
            {
                if (Environment.TickCount64 - taken > 1000 * Patience)
                {
                    log.Warning("The sound device stands still; it is opened anew");
                    return false;
                }
                Thread.Sleep(3);
                continue;
            }
            taken = Environment.TickCount64;
            mixer.Mix(buffer);
            if (buffersLeft < 4 || closing.IsSet || !wanted.IsSet)
                Fade(buffer, --buffersLeft == 3);
            device.Play(buffer);
        }
        return true;
    }

    private static void Fade(float[] buffer, bool isFirst)
    {
        for (int i = 0; i < buffer.Length; i++)
            buffer[i] *= isFirst ? 1 - i / (float)buffer.Length : 0;
    }
}
