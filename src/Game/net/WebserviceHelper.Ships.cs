/*
 * Works out what summoning, evolving and upgrading a ship cost and answers through the callback
 * before returning. Replies hold the new totals, not the differences. Only the skill level is
 * changed here; gold, stones and parts are merely calculated. Each success sets enableSave after
 * the callback has run.
 */
namespace Cindertide.Game;

// Operations on ships. They work out the reply; the ships' own records put it in force.
public partial class WebserviceHelper
{
    /// <summary>
    /// Subtracts without testing the balance, so the price must be checked before the call.
    /// </summary>
    public void SummonMount(IMountInfo.MountType _mountType, ServiceAnswer<WSSummonMountResponse> onFinished)
    {
        var ship = DataManager.Instance.mountData.ShipOf(_mountType);
        onFinished?.Invoke(true, null, new() { soulStone = ship.soulStone - ship.numSoulStonesNeedToSummon, gold = Player.gold - ship.goldNeedToSummon });
        ApplicationManager.enableSave = true;
    }

    /// <summary>The ship's own soul stones pay first; parts that fit every ship pay the rest.</summary>
    public void EvolveMount(IMountInfo.MountType _mountType, ServiceAnswer<WSEvolveMountResponse> onFinished)
    {
        var ship = DataManager.Instance.mountData.ShipOf(_mountType);
        if (!ship.HasEnoughSoulStoneToEvolve())
        {
            onFinished?.Invoke(false, null, new());
            return;
        }
        // With 50 needed and 30 owned, 20 come from the generic parts and the ship keeps 0. With
        // 80 owned none are taken and 30 remain.
        int fromOthers = Math.Max(ship.numSoulStoneNeedToEvolve - ship.soulStone, 0);
        onFinished?.Invoke(true, null, new()
        {
            levelEvolution = ship.levelEvolution + 1,
            gold = Player.gold - ship.goldNeedToEvolve,
            soulStone = ship.soulStone + fromOthers - ship.numSoulStoneNeedToEvolve,
            genericShipPart = Player.genericShipPart - fromOthers,
        });
        ApplicationManager.enableSave = true;
    }

    /// <summary>Index 0 is the special skill. There is no step above the last price.</summary>
    public void UpgradeMountSkill(IMountInfo.MountType _mountType, int _indexSkill, ServiceAnswer<WSUpgradeMountSkillResponse> _onFinished)
    {
        var ship = DataManager.Instance.mountData.ShipOf(_mountType);
        int level = ship.levelSkills[_indexSkill];
        var (soulStones, gold) = _indexSkill == 0
            ? (MountData.SoulStoneNeedToUpgradeActiveSkill(level), MountData.GoldNeedToUpgradeActiveSkill(level))
            : (MountData.SoulStoneNeedToUpgradePassiveSkill(level), MountData.GoldNeedToUpgradePassiveSkill(level));
        // A negative price marks the end of the table; the refusal comes before the level is
        // touched.
        if (soulStones < 0 || gold < 0)
        {
            _onFinished?.Invoke(false, null, null);
            return;
        }
        // The prices above were read at the old level, so the raise must follow them. The reply
        // then carries the raised levels.
        ship.levelSkills[_indexSkill]++;
        _onFinished?.Invoke(true, null, new() { soulStone = ship.soulStone - soulStones, gold = Player.gold - gold, levelSkills = ship.levelSkills });
        ApplicationManager.enableSave = true;
    }
}
