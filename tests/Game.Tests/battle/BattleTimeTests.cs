using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed partial class BattleTimeTests : IDisposable
{
    /// <summary>Only display and results go on while the battle stands still, and these.</summary>
    private static readonly HashSet<string> inRealTime =
    [
        "TimeScaleManager.cs", // wakes time itself
        "ShakeController.cs", // the view comes to rest in a pause
        "MountMovermentController.cs", // a key is as quick as a finger
        "PlayerManager.Succession.cs", // tells who comes while time stands still
        "GamePlayTutorialController.cs", // some steps begin while time stands still
        "GamePlayManager.Pause.cs", // asks for the connection
        "SceneMotion.cs", // where a template wants it
    ];

    private readonly World world = new(seed: 1);

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>
    /// A pause holds the battle. Whoever waits there takes game time, or steady time if slow motion and dashes must not change it.
    /// </summary>
    [Fact]
    public void NothingInABattleGoesOnBehindThePauseScreen()
    {
        string root = Path.GetDirectoryName(ProgramFolders.Assets);
        var files = Directory.EnumerateFiles(Path.Combine(root, "src", "Game", "battle"), "*.cs", SearchOption.AllDirectories)
            .Concat(Directory.EnumerateFiles(Path.Combine(ProgramFolders.Assets, "templates", "battle"), "*.json", SearchOption.AllDirectories))
            .Where(file => Path.GetFileName(Path.GetDirectoryName(file)) is not ("hud" or "results")).ToList();
        Assert.NotEmpty(files);
        Assert.Empty(files.Where(file => !inRealTime.Contains(Path.GetFileName(file)) && RealTime().IsMatch(File.ReadAllText(file))).Select(Path.GetFileName));
    }

    /// <summary>Its line shows for a second where the beam will burn: time to get away, which a pause must not take.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABeamWarnsAsLongAfterAPause(bool isPaused)
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(30);
        var gun = Assets.Load<Template>("battle/guns/foe-beam").Instantiate<GunLaserController>(battle.Object);
        gun.Object.Position = battle.Mount.Object.Position + new System.Numerics.Vector2(0, 3);
        gun.Install(null, 1);
        gun.SetUpShot();
        world.Frames(6);
        if (isPaused)
        {
            battle.OpenPauseScreen();
            world.Frames(180);
            Assert.True(battle.IsPauseGame);
            battle.ClosePauseScreen();
        }
        double since = Time.Now;
        world.RunUntil(() => gun.IsLit);
        Assert.InRange(Time.Now - since, 0.8, 1);
    }

    /// <summary>In the frame that wakes time none has passed yet. Only a key or a press wakes it within one.</summary>
    [Fact]
    public void WhoRestsIsStillSeenAfterAPause()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(120);
        var hand = new Hand(world);
        foreach (bool isPaused in (bool[])[true, false])
        {
            hand.Press(Key.Escape);
            hand.Wait(1);
            Assert.Equal(isPaused, battle.IsPauseGame);
        }
        Assert.Empty(Lost(world.Root));

        static IEnumerable<string> Lost(SceneObject at) =>
            float.IsFinite(at.LocalPosition.X + at.LocalPosition.Y + at.LocalRotation + at.LocalScale.X + at.LocalScale.Y) ? at.Children.SelectMany(Lost) : [at.Name];
    }

    [GeneratedRegex("RealDelta|RealNow|RealSeconds|InRealTime|\"inRealTime\"")]
    private static partial Regex RealTime();
}
