using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Slow motion, shakes and sound.</summary>
public class FeedbackTests
{
    [Fact]
    public void ABoostersMultiplierCountsOnceThroughASlowMotion()
    {
        using var world = new World(1);
        var time = TimeScaleManager.Instance;
        TimeScaleManager.timeScaleMultiplier = 2;
        int finished = 0;
        time.TweenTimeScale(1, 0.1f, 0.1f, () => finished++);
        Assert.Equal(2, TimeScaleManager.timeScale);
        float highest = 0;
        for (int i = 0; i < 60; i++)
        {
            world.Frame();
            highest = MathF.Max(highest, TimeScaleManager.timeScale);
        }
        Assert.InRange(highest, 0.2f, 2);
        Assert.Equal(0.2f, TimeScaleManager.timeScale);
        Assert.Equal(1, finished);
        time.Reset();
        Assert.Equal((1f, 1f, 1f), (time.currenTimeScale, TimeScaleManager.timeScale, TimeScaleManager.timeScaleMultiplier));
    }

    [Fact]
    public void AShakeFadesAndLeavesTheViewInPlaceEvenInAPause()
    {
        using var world = new World(1);
        world.Clock.Scale = 0;
        var shake = new SceneObject("Camera", world.Root).Add<ShakeController>();
        var view = world.Get<View>();
        shake.SetUpShakeWorldPoint(0.5f, 0.2f);
        shake.SetUpShakeWorldPoint(ShakeController.Endless, 0.1f);
        Assert.True(view.IsMoved);
        world.Frames(30);
        Assert.False(view.IsMoved || shake.IsShaking);

        shake.SetUpShakeWorldPoint(ShakeController.Endless, 0.1f);
        world.Frames(600);
        Assert.True(shake.IsShaking);
        shake.SetUpStopShake();
        world.Frames(30);
        Assert.False(view.IsMoved || shake.IsShaking);
    }

    [Fact]
    public void SettingsAndLoadingDecideWhatIsHeard()
    {
        using var world = new World(1);
        DataManager.Instance = new DataManager();
        var played = new List<string>();
        world.Get<AudioMixer>().Played += (clip, _) => played.Add(clip.AssetName);
        var audio = AudioManager.instance;
        audio.isStopPlayingNewSound = true;
        AudioManager.PlaySound("ui/level-up");
        AudioManager.PlaySound("ui/error", forcePlay: true);
        audio.isStopPlayingNewSound = false;
        audio.soundVolume = 0;
        AudioManager.PlaySound("ui/level-up");
        Assert.Equal(["error"], played);

        audio.musicVolume = 0;
        AudioManager.PlayMusic("music/home");
        Assert.False(Music.IsPlaying);
        AudioManager.RestartMusic();
        AudioManager.ResumeMusic();
        Assert.False(Music.IsPlaying);
        audio.musicVolume = 0.5f;
        Assert.True(Music.IsPlaying);
        AudioManager.PauseMusic();
        Assert.False(Music.IsPlaying);
        AudioManager.ResumeMusic();
        Assert.True(Music.IsPlaying);
        world.Clock.Scale = 0;
        AudioManager.FadeMusic(0.5f, 0);
        world.Frames(40);
        Assert.Equal(0, Music.Volume);
    }
}
