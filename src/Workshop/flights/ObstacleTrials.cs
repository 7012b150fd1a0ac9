/*
 * Flies each obstacle wave that passes the filter three times, once for each rule about who is
 * made to fall. Plan lists the trials and Run flies one: it steps the world frame by frame, treats
 * the members after every step, and stops once the wave has been gone for a while or its time is
 * up. Missed then words what went wrong, from what that loop noted and what still lies in the
 * pools.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Every wave of obstacles comes to its end and leaves nothing behind, whether everybody in it falls, nobody is shot, or those who
/// carry others fall first.
/// </summary>
internal static class ObstacleTrials
{
    private const string Folder = "battle/waves/obstacles";
    private const string Everybody = "all", Nobody = "none", Carriers = "carriers";

    private const float LongestWave = 75;
    private const float TimeToSettle = 8;
    private const float Lives = 10_000;

    /// <summary>In the middle of the story.</summary>
    private const int Map = 12;

    /// <summary>
    /// The front of the path is cut off here, and Run puts it back to find the pool of the wave.
    /// </summary>
    public static IEnumerable<TrialPlan> Plan(string only, int seed) =>
        from template in Assets.LoadFolder<Template>(Folder)
        where template.Path.Contains(only, StringComparison.Ordinal)
        from killed in (string[])[Everybody, Nobody, Carriers]
        select new TrialPlan(template.Path["battle/waves/".Length..], 1, Map, seed, killed);

    public static TrialResult Run(TrialPlan plan)
    {
        using var world = new World(plan.Seed);
        string path = "battle/waves/" + plan.Fighter;
        var battle = BossTrials.Begin(world, plan, path);
        float seconds = 0, settled = 0;
        int most = 0;
        bool hasCome = false, isOver = false;
        // Seconds grow only while the wave stands and settled only after it is gone, so the wait
        // at the end does not lengthen the result.
        while (settled < TimeToSettle && seconds < LongestWave)
        {
            world.Frame();
            world.Get<Input>().EndFrame();
            if (battle.Mount is { } ship)
            {
                ship.hp = Lives;
                // Ice that never ends, on somebody who never falls, would hold the wave for ever.
                if (plan.Killed == Nobody)
                    ship.SetUpSilent(shouldNoti: false);
            }
            bool isThere = Pools.Of(Constant.poolNameWave).SubPools.Any(sub => sub.Template.Path == path && sub.Spawned.Count > 0);
            hasCome |= isThere;
            // Without hasCome the empty pool before the first spawn would pass for an end.
            isOver |= hasCome && !isThere;
            if (isOver)
                settled += Clock.FrameLength;
            else if (hasCome)
                seconds += Clock.FrameLength;
            var members = Members();
            most = Math.Max(most, members.Count);
            foreach (var member in members)
                Treat(member, plan.Killed);
        }
        // Missed is lazy; Join runs it through here, before the world is disposed.
        return new(plan, seconds, battle.collectionInfo.healthLost, 0, string.Join(", ", Missed(battle, isOver, most)));
    }

    private static IEnumerable<string> Missed(GamePlayManager battle, bool isOver, int most)
    {
        if (most == 0)
            yield return "nobody came";
        if (!isOver)
            yield return "does not end";
        var left = Members();
        if (isOver && left.Count > 0)
            yield return "leaves " + string.Join(" ", left.Select(member => member.Object.Name).Distinct());
        foreach (string error in battle.World.Log.Errors.Distinct().Take(2))
            yield return error.Split('\n')[0];
    }

    /// <summary>Chests come when they like.</summary>
    private static List<IEnemyController> Members() =>
        [.. Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(sub => sub.Spawned).Select(one => one.Get<IEnemyController>())
            .OfType<IEnemyController>().Where(one => one is not MagicChestController)];

    private static void Treat(IEnemyController member, string killed)
    {
        if (!member.IsFighting || !member.Object.ActiveInScene)
            return;
        bool isCarrier = member is IObstacleController and not DestroyableObstacleController;
        bool falls = killed == Everybody || killed == Carriers && isCarrier;
        // Those that are to fall do so only within view and are left alone until then. The others
        // get full life back each frame, so that damage does not add up; with "carriers" this
        // includes each DestroyableObstacleController.
        if (falls && member.IsInsideView)
            member.SetUpDie();
        else if (!falls)
            member.hp = member.maxHp;
    }
}
