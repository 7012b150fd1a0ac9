namespace Cindertide.Engine;

/// <summary>
/// What sounds in a world. The window's sound device takes samples from it on a thread of its own; without one nothing
/// is rendered and playing costs nothing. Game code goes through <see cref="Sounds"/> and <see cref="Music"/>.
/// </summary>
public sealed class AudioMixer : WorldSystem
{
    private const int MostVoices = 40;

    /// <summary>The same clip within this time is one sound: a volley that hits ten monsters at once.</summary>
    private const float ShortestGap = 0.035f;

    /// <summary>A clip that was not rendered in time is left out rather than played late.</summary>
    private const double MostDelay = 0.15;

    /// <summary>Plays of a clip that are no further apart than this, in seconds, form a run.</summary>
    private const float RunGap = 0.6f;

    /// <summary>Seconds in which music and small sounds step back for a big one, and come back.</summary>
    private const float DuckTime = 0.04f, ReturnTime = 0.35f;

    private const float Inaudible = 0.01f;

    private readonly Lock gate = new();
    private readonly List<Voice> voices = [];
    private readonly List<(AudioClip Clip, float Volume, double Due)> late = [];
    private readonly Queue<string> toPrepare = [];

    /// <summary>Clips that hold their samples, music apart.</summary>
    private readonly List<AudioClip> loaded = [];

    /// <summary>The last one is the piece that plays, those before it are on their way out.</summary>
    private readonly List<MusicVoice> music = [new(null, null)];

    private AudioClip? formerMusic;
    private readonly Dictionary<AudioClip, (long At, int Length)> runs = [];
    private bool isHeard;
    private bool isPatient;
    private float heardMusicVolume = 1;
    private float heardSoundVolume = 1;
    private float heardDuck = 1;
    private long now;

    public override FramePhase Phase => FramePhase.Drawing;

    public float SoundVolume { get; set; } = 1;

    public float MusicVolume { get; set; } = 1;

    /// <summary>Every effect that was asked for, with its volume.</summary>
    public event Action<AudioClip, float>? Played;

    /// <summary>Turns a sound file into samples; set by the device.</summary>
    public Func<string, Waveform> ReadRecording { get; set; } = _ => new(0);

    /// <summary>Where rendered sounds are kept from run to run; set by the device.</summary>
    public SoundCache Cache { get; set; } = new(null);

    internal MusicVoice CurrentMusic => music[^1];

    /// <summary>
    /// Called once by the sound device: from now on clips are rendered, short ones ahead of their first use. Who writes
    /// sound to a file is patient: each clip is waited for, as the frames don't take the time they would in a window.
    /// </summary>
    public void Listen(bool isPatient = false)
    {
        isHeard = true;
        this.isPatient = isPatient;
        foreach (string path in World.Get<AssetStore>().PathsIn(typeof(AudioClip)))
            toPrepare.Enqueue(path);
    }

    /// <summary>Effects that can be read from the disk again leave the memory. What sounds now goes on.</summary>
    public void ForgetSounds() => loaded.RemoveAll(clip =>
    {
        if (clip.Rendering is not { IsCompleted: true, Result.IsOnDisk: true } || late.Exists(wish => wish.Clip == clip))
            return false;
        clip.Rendering = null;
        return true;
    });

    /// <summary>Fills a buffer with the next samples, left and right in turn. Called by the device's thread.</summary>
    public void Mix(Span<float> buffer)
    {
        buffer.Clear();
        lock (gate)
        {
            float duck = NextDuck(buffer.Length / 2f / Samples.Rate);
            var musicLevel = new Slope(heardMusicVolume, MusicVolume * duck, buffer.Length);
            MixMusic(buffer, musicLevel);
            var soundLevel = new Slope(heardSoundVolume, SoundVolume, buffer.Length);
            var smallLevel = new Slope(heardSoundVolume * heardDuck, SoundVolume * duck, buffer.Length);
            for (int i = voices.Count - 1; i >= 0; i--)
            {
                if (!voices[i].Mix(buffer, voices[i].Clip.Duck > 0 ? soundLevel : smallLevel))
                    voices.RemoveAt(i);
            }
            heardMusicVolume = musicLevel.To;
            heardSoundVolume = soundLevel.To;
            heardDuck = duck;
            now += buffer.Length / 2;
        }
        for (int i = 0; i < buffer.Length; i++)
            buffer[i] = Level.Limit(buffer[i]);
    }

    public override void Run()
    {
        if (!isHeard)
            return;
        // One file a frame, so that the start of the program does not wait for sounds.
        if (toPrepare.TryDequeue(out string? path) && World.Get<AssetStore>().Load(typeof(AudioClip), path) is AudioClip next && next is SoundRecipe or MusicRecipe { IsJingle: true })
            Prepare(next);
        for (int i = late.Count - 1; i >= 0; i--)
        {
            var (clip, volume, due) = late[i];
            if (!clip.Rendering!.IsCompleted && World.Clock.RealNow < due)
                continue;
            late.RemoveAt(i);
            if (clip.Rendering.IsCompleted)
                Start(clip, clip.Rendering.Result, volume);
        }
    }

    internal void Play(AudioClip clip, float volume)
    {
        Played?.Invoke(clip, volume);
        if (!isHeard || volume <= 0)
            return;
        if (clip.Rendering == null)
            loaded.Add(clip);
        var rendering = SamplesOf(clip);
        if (rendering.IsCompleted)
            Start(clip, rendering.Result, volume);
        else
            late.Add((clip, volume, World.Clock.RealNow + MostDelay));
    }

    /// <param name="goesOn">From where it was left the last time.</param>
    internal void PlayMusic(AudioClip? clip, float fade, bool goesOn)
    {
        lock (gate)
        {
            var before = CurrentMusic;
            before.Clip?.MusicPlace = before.Position;
            // A piece is long: only the last two stay in memory.
            if (formerMusic != clip && formerMusic != before.Clip)
                formerMusic?.Rendering = null;
            formerMusic = before.Clip;
            // What nobody hears need not fade: it would be back with the next one's volume.
            if (!isHeard || heardMusicVolume < Inaudible)
                music.Clear();
            else if (!before.IsReady)
                music.Remove(before);
            var next = goesOn ? music.Find(voice => voice.Clip == clip) : null;
            music.Remove(next!);
            next ??= new(clip, clip != null && isHeard ? SamplesOf(clip) : null) { Position = goesOn ? clip?.MusicPlace ?? 0 : 0 };
            next.IsPaused = false;
            next.FadeTo(1, fade);
            music.Add(next);
        }
    }

    /// <summary>Effects that began while there was no device are long over. Called by the device's thread.</summary>
    public void ForgetUnheard()
    {
        lock (gate)
            voices.Clear();
    }

    internal void StopSounds()
    {
        late.Clear();
        lock (gate)
            voices.ForEach(voice => voice.IsEnding = true);
    }

    /// <summary>The former piece goes on until the next one is ready, so there is no gap between them.</summary>
    private void MixMusic(Span<float> buffer, Slope level)
    {
        var next = CurrentMusic;
        for (int i = music.Count - 1; i >= 0; i--)
        {
            var voice = music[i];
            if (voice != next && (next.IsReady || next.IsPaused))
                voice.FadeTo(0, next.Fade);
            if (!voice.Mix(buffer, level) && voice != next)
                music.RemoveAt(i);
        }
    }

    /// <summary>What lies on the disk need not be in memory until it is heard.</summary>
    private void Prepare(AudioClip clip)
    {
        if (!Cache.HasFolder)
            SamplesOf(clip);
        else if (clip.Rendering == null)
            Task.Run(() => Try(clip, () =>
            {
                if (Cache.Prepare(clip) is { } samples)
                    Interlocked.CompareExchange(ref clip.Rendering, Task.FromResult(samples), null);
            }));
    }

    private Task<Samples> SamplesOf(AudioClip clip)
    {
        clip.Rendering ??= Task.Run(() =>
        {
            var samples = new Samples([]);
            Try(clip, () => samples = Cache.Get(clip));
            return samples;
        });
        if (isPatient)
            clip.Rendering.Wait();
        return clip.Rendering;
    }

    private void Try(AudioClip clip, Action make)
    {
        try
        {
            make();
        }
        catch (Exception error)
        {
            World.Log.Error($"The sound {clip} cannot be made", error);
        }
    }

    /// <summary>What is left of music and small sounds after the next seconds.</summary>
    private float NextDuck(float seconds)
    {
        float goal = 1;
        foreach (var voice in voices)
            goal = MathF.Min(goal, 1 - voice.Clip.Duck * (1 - voice.Progress));
        return goal + (heardDuck - goal) * MathF.Exp(-seconds / (goal < heardDuck ? DuckTime : ReturnTime));
    }

    private void Start(AudioClip clip, Samples samples, float volume)
    {
        if (samples.Length == 0)
            return;
        float pitch = 1 + World.Get<PitchDraws>().Next() * clip.PitchSpread;
        lock (gate)
        {
            int same = 0;
            foreach (var voice in voices)
            {
                if (voice.Clip != clip)
                    continue;
                same++;
                if (voice.Position < ShortestGap * Samples.Rate)
                    return;
            }
            if (same >= clip.Voices || voices.Count >= MostVoices)
                return;
            voices.Add(new Voice(clip, samples, volume * clip.Volume, pitch * ClimbOf(clip)));
        }
    }

    private float ClimbOf(AudioClip clip)
    {
        if (clip.Climb.Length == 0)
            return 1;
        var run = runs.GetValueOrDefault(clip, (At: long.MinValue / 2, Length: 0));
        int length = now - run.At > RunGap * Samples.Rate ? 0 : run.Length + 1;
        runs[clip] = (now, length);
        return MathF.Pow(2, clip.Climb[Math.Min(length, clip.Climb.Length - 1)] / 12);
    }

    /// <summary>Apart from the world's chance, which must not depend on who listens.</summary>
    private sealed class PitchDraws
    {
        private readonly Rng random = new();

        public float Next() => random.Range(-1f, 1f);
    }

    private sealed class Voice(AudioClip clip, Samples samples, float volume, float pitch)
    {
        public AudioClip Clip => clip;

        public double Position { get; private set; }

        /// <summary>It fades within the next buffer, as a sudden stop would click.</summary>
        public bool IsEnding { get; set; }

        public float Progress => (float)(Position / samples.Length);

        /// <summary>False when it has ended.</summary>
        public bool Mix(Span<float> buffer, Slope level)
        {
            var data = samples.Data;
            int last = samples.Length - 1;
            if (IsEnding)
                level = level with { To = 0 };
            for (int i = 0; i < buffer.Length; i += 2)
            {
                int at = (int)Position;
                if (at >= last)
                    return false;
                float part = (float)(Position - at);
                at *= 2;
                float loud = volume * level.At(i) / Samples.Loudest;
                buffer[i] += (data[at] + (data[at + 2] - data[at]) * part) * loud;
                buffer[i + 1] += (data[at + 1] + (data[at + 3] - data[at + 1]) * part) * loud;
                Position += pitch;
            }
            return !IsEnding;
        }
    }
}

/// <summary>A volume on its way to another one within a buffer: a jump would be heard as a click.</summary>
internal readonly record struct Slope(float From, float To, int Length)
{
    public float At(int place) => From + (To - From) * place / Length;
}

/// <summary>One piece of music that goes round. It starts as soon as it is rendered.</summary>
internal sealed class MusicVoice(AudioClip? clip, Task<Samples>? rendering)
{
    private short[] next = [];
    private float share;
    private float target;

    public AudioClip? Clip => clip;

    public int Position { get; set; }

    public bool IsPaused { get; set; }

    public bool IsReady => rendering is null or { IsCompleted: true };

    /// <summary>In seconds.</summary>
    public float Fade { get; private set; }

    public void FadeTo(float volume, float seconds) => (target, Fade) = (volume, MathF.Max(0.02f, seconds));

    /// <summary>False when there is nothing to hear of it any more.</summary>
    public bool Mix(Span<float> buffer, Slope level)
    {
        float goal = IsPaused ? 0 : target;
        if (clip == null || share == 0 && goal == 0)
            return false;
        if (rendering is not { IsCompleted: true, Result: { Length: > 0 } samples })
            return true;
        var data = ReadOn(samples, buffer.Length);
        float step = 1 / Fade / Samples.Rate;
        for (int i = 0; i < buffer.Length; i += 2)
        {
            // A pause fades too, which saves a click.
            share = share < goal ? MathF.Min(goal, share + step) : MathF.Max(goal, share - step);
            if (share == 0 && goal == 0)
                return false;
            // Two pieces that pass each other are as loud as one.
            float loud = level.At(i) * clip.Volume * MathF.Sqrt(share) / Samples.Loudest;
            buffer[i] += data[i] * loud;
            buffer[i + 1] += data[i + 1] * loud;
            Position = (Position + 1) % samples.Length;
        }
        return true;
    }

    /// <summary>What comes next, from the beginning again after the end.</summary>
    private ReadOnlySpan<short> ReadOn(Samples samples, int count)
    {
        if (next.Length < count)
            next = new short[count];
        for (int done = 0, from = Position; done < count; from = 0)
        {
            int part = Math.Min(count - done, (samples.Length - from) * 2);
            samples.Read(from, next.AsSpan(done, part));
            done += part;
        }
        return next.AsSpan(0, count);
    }
}
