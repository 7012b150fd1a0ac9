/*
 * Checks how the Animator moves between states, calls clip events and moves tracked values. Start
 * loads one template into a temporary asset folder and hands out the folder, a Fighter that writes
 * down each call with the state at that moment, and its Animator. The tests then trigger or play
 * clips, run frames of a sixtieth of a second and compare the calls, the state and the pose. Each
 * test disposes of the folder it got.
 */
namespace Cindertide.Engine.Tests;

public class AnimatorTests
{
    private sealed class Fighter : Component
    {
        public readonly List<string> Calls = [];
        public float Power = 3;

        /// <summary>
        /// Called by name from the clip events in the template, as are Done and Swap, so names must
        /// agree there. An event without a number arrives as 0.
        /// </summary>
        private void Shot(int count) => Calls.Add($"shot {count} in {Get<Animator>().State}");

        private void Done() => Calls.Add($"done in {Get<Animator>().State}");

        private void Swap() => Get<Animator>().Play("Other");
    }

    /// <summary>
    /// Attack fires at 0.1 s, at 40% of 0.5 s, which is 0.2 s, and at 0.3 s. A track without an
    /// object name, such as Power, moves a field of a component on the animated object itself.
    /// </summary>
    private const string Template = """
        {
          "components": {
            "Fighter": {},
            "Animator": {
              "clips": {
                "Idle": { "class": "Bob", "part": "Body" },
                "Attack": {
                  "length": 0.5, "end": "Done",
                  "tracks": { "Body.rotation": [0, 90, 0], "Power": [[0, 4], [0.5, 8, "linear"]], "Body.active": [[0, true], [0.4, false]] },
                  "events": [[0.1, "Shot"], ["40%", "Shot", 2], [0.3, "Shot", 3]]
                },
                "Other": { "length": 1, "hold": true, "tracks": { "Body.scale": [[0, 1], [1, 2, "linear"]] } },
                "Cut": { "length": 1, "end": "Swap" }
              },
              "triggers": { "Fire": "Attack" }
            }
          },
          "children": [ { "name": "Body", "at": [0, 1] } ]
        }
        """;

    private static (AssetFolder Folder, Fighter Fighter, Animator Animator) Start()
    {
        var folder = new AssetFolder(("templates/fighter.json", Template));
        var made = Assets.Load<Template>("fighter").Instantiate();
        // A mistake in the template shows here and not as a puzzling failure later in a test.
        Assert.Empty(folder.World.Log.Errors);
        return (folder, made.Get<Fighter>(), made.Get<Animator>());
    }

    [Fact]
    public void ALongFrameCallsEveryEventInOrderAndTheLastBeforeTheStateIsLeft()
    {
        var (folder, fighter, animator) = Start();
        using var _ = folder;
        animator.Trigger("Fire");
        // One frame now lasts a whole second, twice the length of Attack, so all its events and
        // its end fall into a single frame.
        folder.World.Clock.Scale = 60;
        folder.World.Frame();
        Assert.Equal(["shot 0 in Attack", "shot 2 in Attack", "shot 3 in Attack", "done in Attack"], fighter.Calls);
        Assert.Equal("Idle", animator.State);
    }

    [Fact]
    public void ATriggerIsKeptUntilTheAnimatorMoves()
    {
        var (folder, _, animator) = Start();
        using var __ = folder;
        animator.Speed = 0;
        animator.Trigger("Fire");
        folder.World.Frames(5);
        Assert.Equal("Idle", animator.State);
        animator.Speed = 1;
        folder.World.Frames(2);
        Assert.Equal("Attack", animator.State);
    }

    [Fact]
    public void AClipThatIsCutShortStillTellsItsEnd()
    {
        var (folder, fighter, animator) = Start();
        using var _ = folder;
        animator.Trigger("Fire");
        // Three frames are 0.05 s, before the first shot at 0.1 s, so the end is the only call to
        // expect.
        folder.World.Frames(3);
        animator.Play("Other");
        folder.World.Frame();
        Assert.Equal(["done in Attack"], fighter.Calls);
        Assert.Equal("Other", animator.State);
    }

    [Fact]
    public void TheEndEventOfACutClipCannotStopWhatCutIt()
    {
        var (folder, _, animator) = Start();
        using var __ = folder;
        animator.Play("Cut");
        folder.World.Frame();
        // Leaving Cut calls Swap, which itself plays "Other" in the middle of this call. The outer
        // request has to win.
        animator.Play("Attack");
        Assert.Equal("Attack", animator.State);
    }

    [Fact]
    public void TracksStartFromTheRestingPoseAndGiveItBack()
    {
        var (folder, fighter, animator) = Start();
        using var _ = folder;
        var body = fighter.Object.Find("Body");
        // The start is a share of the length: at 0.25 s the rotation is at its middle key, 90, and
        // Power is halfway from 4 to 8.
        animator.Play("Attack", 0.5f);
        Assert.Equal((90f, 6f, true), (body.LocalRotation, fighter.Power, body.Active));
        // Twelve frames lead from 0.25 s to 0.45 s, past the key at 0.4 s that switches the body
        // off.
        folder.World.Frames(12);
        Assert.False(body.Active);
        animator.Play("Other", 1);
        Assert.Equal((0f, 3f, true, 2f), (body.LocalRotation, fighter.Power, body.Active, body.LocalScale.X));
        // 1.5 seconds are more than the length of Other, but "hold" keeps the state at its end.
        folder.World.Frames(90);
        Assert.Equal("Other", animator.State);
        fighter.Object.Active = false;
        Assert.Equal((1f, 1f), (body.LocalScale.X, body.LocalPosition.Y));
        fighter.Object.Active = true;
        Assert.Equal("Idle", animator.State);
    }

    [Fact]
    public void AFlagHoldsItsStateAsLongAsItIsUp()
    {
        var (folder, fighter, animator) = Start();
        using var _ = folder;
        animator.SetFlag("Fire", true);
        // 40 frames are about 0.67 s, so Attack has ended once and the flag has kept its state.
        // The second end comes after the flag is lowered.
        folder.World.Frames(40);
        Assert.Equal("Attack", animator.State);
        animator.SetFlag("Fire", false);
        folder.World.Frames(40);
        Assert.Equal("Idle", animator.State);
        Assert.Equal(2, fighter.Calls.Count(call => call == "done in Attack"));
    }
}
