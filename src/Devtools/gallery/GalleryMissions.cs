/*
 * Shows a fixed list of missions that differ in progress, repeats and claims. Make builds each one
 * as a Sample, a daily mission that carries its own description, so nothing has to be looked up
 * for it. Prize builds the rewards.
 */
using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Devtools;

/// <summary>Missions in every state; what is claimed here comes to nobody.</summary>
public sealed class GalleryMissions : Component
{
    private MissionList missions;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        // Among them are one claimed once out of three times, one finished but not claimed, some
        // not begun, one with numbers in the millions, and two with nothing left to claim.
        missions.Show(
        [
            Make(Counted.KillMonstersInAnyMode, 300, 184, 3, 1, Prize(ItemInfo.ItemID.SeasonPoint, 10), Prize(ItemInfo.ItemID.exp, 160)),
            Make(Counted.KillBoss, 3, 3, 1, 0, Prize(ItemInfo.ItemID.SeasonPoint, 20), Prize(ItemInfo.ItemID.exp, 160)),
            Make(Counted.PlayStoryModeXTime, 5, 2, 2, 0, Prize(ItemInfo.ItemID.SeasonPoint, 10), Prize(ItemInfo.ItemID.exp, 160)),
            Make(Counted.UpgradeEquipment, 1, 0, 1, 0, Prize(ItemInfo.ItemID.gold, 1500)),
            Make(Counted.PlayDungeonModeXTime, 3, 0, 1, 0, Prize(ItemInfo.ItemID.petEgg1, 1)),
            Make(Counted.KillMonsterWithPet, 1_200_000, 1_048_576, 1, 0, Prize(ItemInfo.ItemID.Random_ShipShard_SR, 20), Prize(ItemInfo.ItemID.diamond, 12_000)),
            Make(Counted.OpenEgg, 1, 1, 1, 1, Prize(ItemInfo.ItemID.EVENT_TOKEN_04, 4)),
            Make(Counted.CollectPowerUp, 20, 7, 3, 3, Prize(ItemInfo.ItemID.SeasonPoint, 10)),
        ]);
    }

    private static MissionRewardInfo Prize(ItemInfo.ItemID item, int count) => new() { rewardItem = item, numberOfRewardItem = count };

    /// <summary>
    /// A mission counts as claimed once its claims reach its loops: 1 of 3 is still open, 3 of 3 is
    /// done. Texts follow the type's name, as in MissionDesc/KillBoss and MissionDesc/KillBossdesc.
    /// </summary>
    private static Sample Make(Counted type, int target, int progress, int loops, int claimed, params MissionRewardInfo[] prizes) =>
        new(new()
        {
            type = type, valueTarget = target, DailyLoop = loops, rewards = [.. prizes], nameTerm = $"MissionDesc/{type}",
            descriptionTerm = $"MissionDesc/{type}desc", missionIcon = MissionCatalogue.IconOf(type.ToString()),
        })
        { currentValue = progress, CountClaimed = claimed, isClaimedReward = claimed >= loops };

    private sealed class Sample(MissionInfomation info) : WSDailyMissionDetail(2000)
    {
        /// <summary>
        /// Returns the information given to Make instead of what the base class would find.
        /// </summary>
        public override MissionInfomation GetMissionInfo() => info;
    }
}
