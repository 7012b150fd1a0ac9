/*
 * Checks the sounds and music of the game by mixing them into buffers and reading the numbers,
 * without a device. Play starts a rendering that may still be under way, so tests wait for it,
 * hold it back on purpose, or let the mixer listen patiently. Mixing is what moves the sound's
 * time on. Buffers hold left and right in turn, so the value second from the end is the last one
 * on the left. The clips at the bottom have simple shapes, from which level, position or speed can
 * be read off.
 */
namespace Cindertide.Engine.Tests;

public class SoundTests
{
    /// <summary>
    /// Runs before the tests to give one case per clip, with a world of its own just to ask the
    /// store for the paths.
    /// </summary>
    public static TheoryData<string> Clips()
    {
        using var world = new World(1);
        return [.. world.Get<AssetStore>().PathsIn(typeof(AudioClip))];
    }

    [Theory]
    [MemberData(nameof(Clips))]
    public void EveryClipSoundsWithoutClicks(string path)
    {
        using var world = new World(1);
        var clip = Assets.Load<AudioClip>(path);
        using var wave = clip.Render();
        float[] data = wave.Data.ToArray();

        Assert.Empty(world.Log.Errors);
        Assert.DoesNotContain(data, value => !float.IsFinite(value));
        // The loudest sample must use at least half the range without leaving it.
        Assert.InRange(data.Max(MathF.Abs), 0.5f, 1);
        // Music goes round: its end meets its beginning. Other clips begin and end in silence.
        float jump = clip is MusicRecipe { IsJingle: false } ? MathF.Abs(data[0] - data[^2]) : MathF.Max(MathF.Abs(data[0]), MathF.Abs(data[^1]));
        Assert.InRange(jump, 0, 0.03f);
    }

    /// <summary>A long note a semitone above a note of the chord under it sounds like a slip of the finger.</summary>
    [Fact]
    public void NoLongNoteRubsAgainstItsChord()
    {
        using var world = new World(1);
        var slips = new List<string>();
        foreach (var piece in Assets.LoadFolder<AudioClip>("").OfType<MusicRecipe>())
        {
            var notes = piece.Score(out _);
            // More than two pitches at once count as a chord; the tune is taken from single notes
            // above 20 that last a beat or longer.
            var chords = notes.FindAll(note => note.Pitches.Length > 2);
            foreach (var note in notes.Where(note => note.Pitches is [> 20] && note.Length >= piece.StepsPerBeat))
            {
                int tone = ToneOf(note.Pitches[0]);
                // Two notes overlap if each begins before the other ends; one that starts just as
                // the chord stops is let through.
                foreach (var chord in chords.Where(chord => chord.Step < note.Step + note.Length && note.Step < chord.Step + chord.Length))
                {
                    var tones = chord.Pitches.Select(ToneOf).ToList();
                    // Adding 11 and wrapping at 12 gives the tone a semitone lower, for example 11
                    // for 0. A chord that contains the note itself is meant to sound that way and
                    // is passed over.
                    if (tones.Contains((tone + 11) % 12) && !tones.Contains(tone))
                        slips.Add($"{piece.AssetPath}: {note.Instrument} at step {note.Step}");
                }
            }
        }
        Assert.Empty(slips);

        // Numbers the semitones within an octave, whichever octave it is: 440 gives 120 and so 0,
        // 466.16 gives 121 and so 1. Adding 120 keeps the remainder from going negative for
        // pitches up to ten octaves lower.
        static int ToneOf(float pitch) => (int)MathF.Round(12 * MathF.Log2(pitch / 440) + 120) % 12;
    }

    [Fact]
    public void ACrowdOfTheSameSoundIsHeardAsAFew()
    {
        using var world = new World(1);
        var mixer = world.Get<AudioMixer>();
        var clip = new Tone { Voices = 2 };
        mixer.Listen();
        Play();
        Assert.Equal(0.1f, Loudness(), 0.001f);
        // In the same moment it is one sound, a little later two, never three.
        Play();
        Assert.Equal(0.1f, Loudness(), 0.001f);
        // Measuring also mixes 1024 samples per side, so this second reading lets time pass until
        // another play counts as a new sound.
        Assert.Equal(0.1f, Loudness(), 0.001f);
        Play();
        Assert.Equal(0.2f, Loudness(), 0.001f);
        Assert.Equal(0.2f, Loudness(), 0.001f);
        Play();
        Assert.Equal(0.2f, Loudness(), 0.001f);

        void Play()
        {
            Sounds.Play(clip);
            // Without waiting, the mixer could be asked before the clip is rendered.
            clip.Rendering!.Wait();
            world.Frame();
        }

        float Loudness()
        {
            float[] buffer = new float[2048];
            mixer.Mix(buffer);
            return buffer[^2];
        }
    }

    [Fact]
    public void MusicFadesFromOnePieceToTheNextAndPauses()
    {
        using var world = new World(1);
        var mixer = world.Get<AudioMixer>();
        mixer.Listen();
        var first = new Tone { Level = 0.1f };
        var second = new Tone { Level = 0.4f };
        Music.Play(first, 0);
        Assert.Equal(0.1f, After(0.1f), 0.001f);
        // Halfway through the fade of 1 s both pieces stand at the root of a half: 0.071 and 0.283
        // make 0.354.
        Music.Play(second, 1);
        // Together as loud as one.
        Assert.Equal(0.5f * MathF.Sqrt(0.5f), After(0.5f), 0.01f);
        Assert.Equal(0.4f, After(0.6f), 0.001f);
        Assert.Same(second, Music.Clip);
        Music.Pause();
        Assert.False(Music.IsPlaying);
        // Pausing fades out as well, so the silence is measured after 1.1 s.
        Assert.Equal(0, After(1.1f));
        Music.Resume();
        Assert.Equal(0.4f, After(1.1f), 0.001f);

        float After(float seconds)
        {
            first.Rendering!.Wait();
            // In the first call the second piece has not been played yet and has no rendering to
            // wait for.
            second.Rendering?.Wait();
            float[] buffer = new float[(int)(seconds * Samples.Rate) * 2];
            mixer.Mix(buffer);
            return buffer[^2];
        }
    }

    [Fact]
    public void APieceThatIsStillMadeLeavesNoGapAndScreensFindTheirsWhereTheyLeftIt()
    {
        using var world = new World(1);
        var mixer = world.Get<AudioMixer>();
        mixer.Listen();
        using var made = new ManualResetEventSlim();
        // The rendering of the late piece blocks until the event is set, which keeps it unfinished
        // for as long as the test needs.
        Tone home = new() { Level = 0.1f }, late = new() { Level = 0.4f, Made = made };
        var counter = new Counter { Seconds = 10 };
        Music.Play(home, 0);
        WaitFor(home);
        Assert.Equal(0.1f, After(1), 0.001f);
        Music.Play(late, 0);
        // The new piece is not ready, so the old one plays on at its own level.
        Assert.Equal(0.1f, After(1), 0.001f);
        // The player is somewhere else before it is ready.
        Music.Play(counter, 0);
        WaitFor(counter);
        float left = After(2);
        // The counter rises from 0 to 1 in 10 s, so its level tells its position: 2 s give 0.2.
        Assert.Equal(0.2f, left, 0.01f);
        made.Set();
        Music.Play(late, 0);
        WaitFor(late);
        Assert.Equal(0.4f, After(1), 0.001f);
        // Going on takes the piece up where it was left, so another second adds 0.1.
        Music.Play(counter, 0, goesOn: true);
        Assert.Equal(left + 0.1f, After(1), 0.01f);
        Music.Play(counter, 0);
        // The counter is already playing; the restart takes it back to its beginning, and 1 s
        // later it reads 0.1.
        Music.Restart();
        Assert.Equal(0.1f, After(1), 0.01f);

        float After(float seconds)
        {
            float[] buffer = new float[(int)(seconds * Samples.Rate) * 2];
            mixer.Mix(buffer);
            return buffer[^2];
        }
    }

    /// <summary>A battle's tune has faded; it must not come back while the boss's is made.</summary>
    [Fact]
    public void WhatHasFadedStaysSilentWhenTheNextPieceBegins()
    {
        using var world = new World(1);
        var mixer = world.Get<AudioMixer>();
        mixer.Listen();
        using var made = new ManualResetEventSlim();
        var battle = new Tone { Level = 0.1f };
        Music.Play(battle, 0);
        WaitFor(battle);
        Music.Volume = 0;
        // The volume takes effect while mixing, so the tune needs this stretch to fade before the
        // next one is asked for.
        mixer.Mix(new float[9000]);
        Music.Play(new Tone { Made = made });
        Music.Volume = 1;
        float[] buffer = new float[9000];
        mixer.Mix(buffer);
        // The new piece is still held back, so any sound here could only be the old tune returning
        // with the volume.
        Assert.All(buffer, value => Assert.Equal(0, value));
        // Lets the blocked rendering finish before the event is disposed.
        made.Set();
    }

    [Fact]
    public void MusicStepsBackForABigSoundAndReturns()
    {
        using var world = new World(1);
        var mixer = world.Get<AudioMixer>();
        mixer.Listen(isPatient: true);
        Music.Play(new Tone { Level = 0.4f }, 0);
        Assert.Equal(0.4f, After(0.2f), 0.001f);
        // The sound itself is silent, so what is measured is the music alone, pressed down to half
        // of 0.4.
        Sounds.Play(new Tone { Level = 0, Duck = 0.5f });
        Assert.InRange(After(0.4f), 0.2f, 0.24f);
        Assert.Equal(0.4f, After(6), 0.01f);

        float After(float seconds)
        {
            float[] buffer = new float[Samples.Rate / Clock.FramesPerSecond * 2];
            // Mixes in portions of one game frame and keeps the last: 0.2 s take about 12 of them.
            for (float time = 0; time < seconds; time += Clock.FrameLength)
                mixer.Mix(buffer);
            return buffer[^2];
        }
    }

    [Fact]
    public void ARunClimbsUntilItPauses()
    {
        using var world = new World(1);
        var mixer = world.Get<AudioMixer>();
        mixer.Listen(isPatient: true);
        // Twelve semitones are an octave, which doubles the speed. The second play takes that step
        // and the third stays on it, as there is no further one.
        var clip = new Ramp { Climb = [0, 12] };
        // The pause follows the play it is given to, so the 1 s of the third is what sends the
        // fourth back to speed 1.
        float[] speeds = [SpeedOfNext(0.1f), SpeedOfNext(0.1f), SpeedOfNext(1), SpeedOfNext(0.1f)];
        Assert.Equal([1, 2, 2, 1], speeds.Select(speed => MathF.Round(speed, 2)));

        float SpeedOfNext(float pause)
        {
            Sounds.StopAll();
            // A single mixed sample per side lets the stop take effect, so the former run is not
            // in the measurement.
            mixer.Mix(new float[2]);
            Sounds.Play(clip);
            float[] buffer = new float[(int)(pause * Samples.Rate) * 2];
            mixer.Mix(buffer);
            // The two places are 1000 samples apart on the left. Their difference per sample,
            // times the rate, is the rise per second, and a ramp at normal speed rises by a
            // quarter, hence the 4.
            return (buffer[2002] - buffer[2]) / 1000 * Samples.Rate * 4;
        }
    }

    [Fact]
    public void AMissingClipIsAnErrorLineAndSilence()
    {
        using var world = new World(1);
        Sounds.Play("battle/no-such-sound");
        // The call must not throw; the path in the log is the only trace.
        Assert.Contains("no-such-sound", Assert.Single(world.Log.Errors));
    }

    /// <summary>Long pieces are read from the disk as they play, short ones are in memory.</summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(25)]
    public void ASoundIsRenderedOnceForAllRuns(float seconds)
    {
        using var folder = new AssetFolder();
        var clip = new Counter { Seconds = seconds };
        float[] Heard()
        {
            // A new world and mixer share only the cache folder with the former run, and clearing
            // the rendering takes away the clip's memory, so a second run without rendering proves
            // that the disk was read.
            var mixer = new World(1).Get<AudioMixer>();
            mixer.Cache = new(new CacheFolder(Path.Combine(folder.Root, "sounds"), 1 << 30));
            mixer.Listen(isPatient: true);
            clip.Rendering = null;
            Music.Play(clip, 0);
            // Past the end, where it begins anew.
            float[] buffer = new float[(int)((seconds + 0.1f) * Samples.Rate) * 2];
            mixer.Mix(buffer);
            return buffer;
        }

        float[] first = Heard();
        // The index counts both sides, so it points to the middle of the piece, where the ramp has
        // reached 0.5.
        Assert.Equal(0.5f, first[(int)(seconds * Samples.Rate) - 2], 0.001f);
        // Both places are 1000 samples into a round, one in the first and one after the piece
        // began anew.
        Assert.Equal(first[2000], first[^((int)(0.1f * Samples.Rate) * 2 - 2000)], 0.001f);
        Assert.Equal(first, Heard());
        Assert.Equal(1, clip.Renderings);
        // A changed clip must not be served with the old sound, so it is rendered a second time.
        clip.Volume = 0.5f;
        Heard();
        Assert.Equal(2, clip.Renderings);
    }

    /// <summary>An effect that the disk has leaves the memory, and is heard again; one that nobody keeps stays.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AForgottenEffectIsReadAgain(bool isKept)
    {
        using var folder = new AssetFolder();
        using var world = new World(1);
        var mixer = world.Get<AudioMixer>();
        if (isKept)
            mixer.Cache = new(new CacheFolder(Path.Combine(folder.Root, "sounds"), 1 << 30));
        mixer.Listen(isPatient: true);
        var clip = new Counter { Seconds = 0.5f };
        for (int play = 0; play < 3; play++)
        {
            Sounds.Play(clip);
            // Comes right after the play, before anything is mixed. The rendering may be dropped
            // only if the disk has the sound; otherwise it has to stay, as there is nowhere to
            // read it from.
            mixer.ForgetSounds();
            Assert.Equal(isKept, clip.Rendering == null);
            float[] buffer = new float[Samples.Rate * 2];
            mixer.Mix(buffer);
            // The ramp passes 0.5 after a quarter of a second, well within the second that is
            // mixed.
            Assert.Contains(buffer, value => value > 0.5f);
        }
        Assert.Equal(1, clip.Renderings);
    }

    /// <summary>
    /// Play has to come first, since it sets the rendering. If the patience runs out this returns
    /// without an error, and the asserts that follow tell.
    /// </summary>
    private static void WaitFor(AudioClip clip) => SpinWait.SpinUntil(() => clip.Rendering.IsCompleted, Frames.Patience);

    [Fact]
    public void ACacheThatTakesNothingCostsOnlyMemory()
    {
        using var folder = new AssetFolder();
        string file = Path.Combine(folder.Root, "no folder");
        // A file stands where the folder should be, so nothing can be stored below it; both calls
        // must still deliver the full sound.
        File.WriteAllText(file, "");
        var cache = new SoundCache(new CacheFolder(file, 1 << 30));
        var clip = new Counter { Seconds = 0.5f };
        Assert.Equal(clip.Render().Length, cache.Prepare(clip)?.Length);
        Assert.Equal(clip.Render().Length, cache.Get(clip).Length);
    }

    private sealed class Counter : AudioClip
    {
        public float Seconds;

        internal int Renderings;

        public override Waveform Render()
        {
            Renderings++;
            int length = (int)(Seconds * Samples.Rate);
            // Dividing the index by 2 as a whole number gives both sides the same value, which
            // grows from 0 to just below 1: the level is the share of the piece that has passed.
            return Waveform.Of([.. Enumerable.Range(0, length * 2).Select(i => i / 2 / (float)length)]);
        }
    }

    private sealed class Tone : AudioClip
    {
        public float Level = 0.1f;

        internal ManualResetEventSlim Made;

        public override Waveform Render()
        {
            // With no event set it renders at once; otherwise the rendering thread stays here
            // until the test lets it go.
            Made?.Wait();
            var wave = new Waveform(Samples.Rate * 2);
            // The level is constant, so any mixed value shows the loudness, wherever in the clip
            // it is taken.
            wave.Data.Fill(Level);
            return wave;
        }
    }

    private sealed class Ramp : AudioClip
    {
        /// <summary>
        /// Rises by a quarter per second over 4 s, equal on both sides, so the slope heard gives
        /// the speed of play.
        /// </summary>
        public override Waveform Render() => Waveform.Of([.. Enumerable.Range(0, Samples.Rate * 8).Select(i => i / 2 / (float)Samples.Rate / 4)]);
    }
}
