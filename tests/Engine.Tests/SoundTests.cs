namespace Cindertide.Engine.Tests;

public class SoundTests
{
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
        float[] data = clip.Render().Data;

        Assert.Empty(world.Log.Errors);
        Assert.DoesNotContain(data, value => !float.IsFinite(value));
        Assert.InRange(data.Max(MathF.Abs), 0.5f, 1);
        // Music goes round: its end meets its beginning. Other clips begin and end in silence.
        float jump = clip is MusicRecipe ? MathF.Abs(data[0] - data[^2]) : MathF.Max(MathF.Abs(data[0]), MathF.Abs(data[^1]));
        Assert.InRange(jump, 0, 0.03f);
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
        Assert.Equal(0.1f, Loudness(), 0.001f);
        Play();
        Assert.Equal(0.2f, Loudness(), 0.001f);
        Assert.Equal(0.2f, Loudness(), 0.001f);
        Play();
        Assert.Equal(0.2f, Loudness(), 0.001f);

        void Play()
        {
            Sounds.Play(clip);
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
        Music.Play(second, 1);
        Assert.Equal(0.25f, After(0.5f), 0.01f);
        Assert.Equal(0.4f, After(0.6f), 0.001f);
        Assert.Same(second, Music.Clip);
        Music.Pause();
        Assert.False(Music.IsPlaying);
        Assert.Equal(0, After(1.1f));
        Music.Resume();
        Assert.Equal(0.4f, After(1.1f), 0.001f);

        float After(float seconds)
        {
            first.Rendering!.Wait();
            second.Rendering?.Wait();
            float[] buffer = new float[(int)(seconds * Samples.Rate) * 2];
            mixer.Mix(buffer);
            return buffer[^2];
        }
    }

    [Fact]
    public void AMissingClipIsAnErrorLineAndSilence()
    {
        using var world = new World(1);
        Sounds.Play("battle/no-such-sound");
        Assert.Contains("no-such-sound", Assert.Single(world.Log.Errors));
    }

    private sealed class Tone : AudioClip
    {
        public float Level = 0.1f;

        public override Samples Render()
        {
            float[] data = new float[Samples.Rate * 4];
            Array.Fill(data, Level);
            return new Samples(data);
        }
    }
}
