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

    private readonly Lock gate = new();
    private readonly List<Voice> voices = [];
    private readonly List<(AudioClip Clip, float Volume, double Due)> late = [];
    private readonly Queue<string> toPrepare = [];
    private readonly MusicVoice[] music = [new(), new()];
    private int current;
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

    internal MusicVoice CurrentMusic => music[current];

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

    /// <summary>Fills a buffer with the next samples, left and right in turn. Called by the device's thread.</summary>
    public void Mix(Span<float> buffer)
    {
        buffer.Clear();
        lock (gate)
        {
            float duck = NextDuck(buffer.Length / 2f / Samples.Rate);
            var musicLevel = new Slope(heardMusicVolume, MusicVolume * duck, buffer.Length);
            for (int i = 0; i < music.Length; i++)
                music[i].Mix(buffer, musicLevel);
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
        var rendering = SamplesOf(clip);
        if (rendering.IsCompleted)
            Start(clip, rendering.Result, volume);
        else
            late.Add((clip, volume, World.Clock.RealNow + MostDelay));
    }

    internal void PlayMusic(AudioClip? clip, float fade)
    {
        lock (gate)
        {
            music[current].FadeTo(0, fade);
            current = 1 - current;
            // A piece is long: only the last two stay in memory.
            if (music[current].Clip is { } former && former != clip && former != music[1 - current].Clip)
                former.Rendering = null;
            music[current].Begin(clip, clip != null && isHeard ? SamplesOf(clip) : null, fade);
        }
    }

    internal void StopSounds()
    {
        late.Clear();
        lock (gate)
            voices.ForEach(voice => voice.IsEnding = true);
    }

    /// <summary>What lies on the disk need not be in memory until it is heard.</summary>
    private void Prepare(AudioClip clip)
    {
        if (!Cache.HasFolder)
            SamplesOf(clip);
        else if (clip.Rendering == null)
            Task.Run(() => Try(clip, () => Cache.Prepare(clip)));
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

/// <summary>One piece of music that goes round.</summary>
internal sealed class MusicVoice
{
    private Task<Samples>? rendering;
    private short[] next = [];
    private int position;
    private float share;
    private float target;
    private float step;

    public AudioClip? Clip { get; private set; }

    public bool IsPaused { get; set; }

    /// <summary>Starts as soon as the piece is rendered.</summary>
    public void Begin(AudioClip? clip, Task<Samples>? samples, float fade)
    {
        Clip = clip;
        rendering = samples;
        position = 0;
        share = 0;
        IsPaused = false;
        FadeTo(1, fade);
    }

    public void FadeTo(float volume, float seconds)
    {
        target = volume;
        step = 1 / MathF.Max(0.02f, seconds) / Samples.Rate;
    }

    public void Mix(Span<float> buffer, Slope level)
    {
        if (Clip == null || rendering is not { IsCompleted: true } || rendering.Result.Length == 0)
            return;
        float goal = IsPaused ? 0 : target;
        if (share == 0 && goal == 0)
            return;
        var data = ReadOn(rendering.Result, buffer.Length);
        for (int i = 0; i < buffer.Length; i += 2)
        {
            // A pause fades too, which saves a click.
            share = share < goal ? MathF.Min(goal, share + step) : MathF.Max(goal, share - step);
            if (share == 0 && goal == 0)
                return;
            float loud = level.At(i) * Clip.Volume * share / Samples.Loudest;
            buffer[i] += data[i] * loud;
            buffer[i + 1] += data[i + 1] * loud;
            position = (position + 1) % rendering.Result.Length;
        }
    }

    /// <summary>What comes next, from the beginning again after the end.</summary>
    private ReadOnlySpan<short> ReadOn(Samples samples, int count)
    {
        if (next.Length < count)
            next = new short[count];
        for (int done = 0, from = position; done < count; from = 0)
        {
            int part = Math.Min(count - done, (samples.Length - from) * 2);
            samples.Read(from, next.AsSpan(done, part));
            done += part;
        }
        return next.AsSpan(0, count);
    }
}
