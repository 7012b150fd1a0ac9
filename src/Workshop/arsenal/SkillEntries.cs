using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Passive skills.</summary>
internal static class SkillEntries
{
    public static IEnumerable<ArsenalEntry> All()
    {
        foreach (var line in Assets.Load<SkillSheet>("skills")!.ship)
        {
            var skill = SkillCatalogue.Passive(line.type);
            yield return ArsenalEntry.ForPower(skill.myName, skill.description, new() { Skill = line.type, HoldsFire = true, Begin = Begin, Frame = UseSkill }, PowerOfSkill);
        }
    }

    /// <summary>Extra guns wait for the first level-up.</summary>
    private static void Begin(ShootingRange range)
    {
        if (range.Ship.Object.GetInChildren<ExtraGunsWeapon>() != null)
            range.Ship.GetItemLevelUp(1, 1);
    }

    /// <summary>Taps, and calls the great move whenever it is ready.</summary>
    private static void UseSkill(ShootingRange range)
    {
        range.Battle.callbackManager.callbackTap?.Invoke(default);
        if (SquadronMove.Of(range.Ship) is { } move && range.Seconds > 0 && range.Seconds % move.Cooldown < Clock.FrameLength)
            move.Call();
    }

    /// <summary>That the ship's first passive skill adds.</summary>
    private static float PowerOfSkill()
    {
        var ship = DataManager.Instance.mountData.currentMountDetail;
        float with = CalculateDps.GetDps(ship);
        ship.passiveSkills[0].unLocked = false;
        return with - CalculateDps.GetDps(ship);
    }
}
