/*
 * Uses each active skill of the sheet twice on a ship at the shooting range. The first use runs
 * its full course and must end once, without sudden jumps of its ring; the second is cut short by
 * the ship's disappearance. Faults are gathered in a list and asserted at the end, so one run
 * names all the skills that fail.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EverySpecialSkillTests
{
    /// <summary>A ship that stayed protected could not be beaten, and a sky that stayed covered would hide the battle.</summary>
    [Fact]
    public void EverySpecialSkillEndsOnceAndTakesAllAwayThatItBrought()
    {
        List<string> keys;
        // Assets are read inside a world, and the keys are copied into the list before that world
        // is disposed.
        using (new World(1))
            keys = [.. Assets.Load<SkillSheet>("skills").active.Select(static line => line.Key)];
        var faults = new List<string>();
        foreach (string key in keys)
        {
            RangePlan plan;
            using (new World(1))
                plan = RangePlan.ForSpecial(key) with { Frame = null };
            ShootingRange.Watch(plan, 1, range =>
            {
                var ship = range.Ship;
                // Takes off the scripted protection, so that a ship still immortal at the end can
                // be blamed on the skill.
                ship.Unprotect(IMountController.Protection.Scripted);
                range.Battle.currentState = GamePlayManager.State.play;
                int ended = 0;
                range.Battle.callbackManager.callbackActiveSkillFinished += () => ended++;
                ship.SetUpSkill();
                float ring = 0;
                // Ten seconds, one frame at a time, so that the ring's size can be compared with
                // that of the frame before.
                for (int i = 0; i < 600; i++)
                {
                    Pass(1f / 60);
                    // A ring that is off counts as size 0, so one that vanishes while larger than
                    // 0.5 is a fault just like one that pops up.
                    float now = ship.currentActiveSkill.aura is { Active: true } aura ? aura.LocalScale.X : 0;
                    if (MathF.Abs(now - ring) > 0.5f)
                        faults.Add($"{key}: its ring is {now} at once, after {ring}");
                    ring = now;
                }
                if (ended != 1 || ship.immortal)
                    faults.Add($"{key} ends {ended} times, protected: {ship.immortal}");
                // Hides the ship 0.3 s into the skill, then allows 8 s for bullets, ring and
                // effect to go.
                ship.SetUpSkill();
                Pass(0.3f);
                ship.HideAndWaitToRevive();
                Pass(8);
                var skill = ship.currentActiveSkill;
                if (Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned > 0 || skill.aura is { Active: true } || skill.effect is { Object.Active: true })
                    faults.Add(key + " outlives the ship");
                return 0;
            });
        }
        Assert.Empty(faults);
    }

    /// <summary>
    /// Steps the current world, which the range has set up. A part of a frame counts as a whole
    /// one: 0.3 s gives 18 frames and 1/60 s gives one.
    /// </summary>
    private static void Pass(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Current.Frame();
    }
}
