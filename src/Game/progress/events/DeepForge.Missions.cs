using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game;

// Five missions at a time, one of each kind, and what the first visit brings.
public partial class DungeonEvent_SubmarineVolcano_Data
{
    /// <summary>A save that was written down so lately needs no other.</summary>
    private static readonly TimeSpan freshBackup = TimeSpan.FromDays(1);

    /// <summary>The player has been welcomed and has the gift.</summary>
    public bool givedFirstReward;

    private sealed class News
    {
        public bool OfMissions;
    }

    /// <summary>There are missions that the player has not seen yet.</summary>
    public static bool HasJustResetMissions { get => World.Current.Get<News>().OfMissions; set => World.Current.Get<News>().OfMissions = value; }

    public override bool HasMissionNews => base.HasMissionNews || HasJustResetMissions;

    /// <summary>Fuel for the first visit.</summary>
    public Deal Welcome => new("forge-welcome")
    {
        Goods = [new(ItemInfo.ItemID.stamina, Region.firstAddStamina)],
        Left = () => givedFirstReward ? 0 : 1,
        Mark = () => givedFirstReward = true,
        Log = new("submarine", "tuto-reward-submarine", "claim-reward", "null"),
    };

    /// <summary>Five new ones. What the old ones have earned comes by mail: shells, so the letter says how long they are worth something.</summary>
    public void ResetEventMissionData()
    {
        int secondsLeft = (int)Math.Clamp((timeToInActive - DateTimeHelper.Instance.GetTimeNow()).TotalSeconds, 1, GameConstant.expireMailTime);
        EventMissions.ForEach(mission => mission.Reward.Send(LetterTitle, secondsLeft));
        EventMissions = [.. Region.MissionPools.Select(pool => pool.FindAll(CanBeDone)).Where(pool => pool.Count > 0).Select(pool => Begin(World.Current.Random.Pick(pool)))];
        LastResetMission = DateTimeHelper.Instance.GetTimeNow();
        DateMissionExpired = LastResetMission.AddSeconds(Region.timeRefreshMission);
        HasJustResetMissions = true;
    }

    private static bool CanBeDone(MissionInfomation mission) => mission.type switch
    {
        Counted.StartTreasureHunt or Counted.FinishTreasureHunt => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Treasure_hunt),
        Counted.LevelUpPombrel => DataManager.Instance.mountData.listMountDetail is var ships && (ships.Exists(ship => !ship.hasSummoned) || ships.Sum(ship => ship.levelMax - ship.level) >= mission.valueTarget),
        _ => true,
    };

    private static WSOrderedMissionDetail Begin(MissionInfomation mission)
    {
        var begun = new WSOrderedMissionDetail(mission.id);
        if (mission.type == Counted.BackupData && DateTimeHelper.Instance.GetTimeNow() - DataManager.Instance.lastSaveTime < freshBackup)
            begun.currentValue = begun.GetRealTargetValue();
        return begun;
    }
}
