/*
 * Checks the path of a spiral shot's two heads, sampled frame by frame in a running world, and the
 * skill sheet's rule on forms, read from loaded data without running a frame. Each test opens a
 * seeded world of its own before it loads anything, and disposes of it at the end.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class GreatShotTests
{
    /// <summary>Two of them, opposite each other: in from the rim, noses ahead.</summary>
    [Fact]
    public void HeadsWindInwardsAlongTheirArms()
    {
        using var world = new World(seed: 1);
        var root = Assets.Load<Template>("battle/skills/shots/twin-drakes").Instantiate();
        var spiral = root.GetInChildren<SpiralHeads>();
        float last = float.PositiveInfinity;
        for (int step = 0; step < 8; step++)
        {
            world.Frames(7);
            var (right, left) = (spiral.heads[0], spiral.heads[1]);
            Assert.True(Vector2.Distance(right.LocalPosition, -left.LocalPosition) < 0.01f);
            float reach = right.LocalPosition.Length();
            Assert.True(reach < last);
            var before = right.LocalPosition;
            var nose = right.Up;
            world.Frames(1);
            // The step of a single frame is compared with the nose as it was before it; above 0.9
            // means less than about 26 degrees apart.
            Assert.True(Vector2.Dot(Vector2.Normalize(right.LocalPosition - before), nose) > 0.9f);
            last = reach;
        }
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Each ship keeps what was learnt of a skill when it gets a form of its own.</summary>
    [Fact]
    public void FormsOfSkillsBelongToOneShipEach()
    {
        using var world = new World(seed: 1);
        var sheet = Assets.Load<SkillSheet>("skills");
        var forms = sheet.active.Where(line => line.form != "").ToList();
        var owners = DOListShip.Instance.listShip.GroupBy(ship => ship.activeSkill.skillsInfo[0].info);
        // First throws when no ship carries the skill and Single fails when two do, so each form
        // needs exactly one owner.
        Assert.All(forms, line => Assert.Single(owners.First(skill => skill.Key == SkillCatalogue.Active(line.Key))));
        Assert.All(forms, line => Assert.Contains(sheet.active, other => other.type == line.type && other.form == ""));
    }
}
