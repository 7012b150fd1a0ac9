using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Game;

// Questions and small updates that reach across the sections.
public partial class DataManager
{
    private const int MostRewardsRemembered = 250;

    private static readonly FieldInfo[] sections =
        [.. typeof(DataManager).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(static field => field.FieldType.IsClass && SaveFormat.IsSaved(field))];

    /// <summary>Whether any ship wears the piece, owned or not.</summary>
    public bool isEquipmentUsed(EquipmentItemData equipment, out MountDetail? wearer)
    {
        wearer = Instance.mountData.listMountDetail?.Find(ship => Wears(ship, equipment));
        return wearer != null;
    }

    /// <summary>Whether anything was bought with this version of the game or a later one.</summary>
    public bool IsPurchaseAnyFromVersion(string versionCode) =>
        playerData.listPurchasedIAP?.Exists(purchase => !string.IsNullOrEmpty(purchase.version)
            && (purchase.version == versionCode || VersionInfoData.IsNewerThan(purchase.version, versionCode))) ?? false;

    /// <summary>Everything that a day limits begins anew: each section knows what that is, and one that fails costs only its own.</summary>
    public void ResetOnNewDay()
    {
        todayGamePlayCount = TimePlayBattleInDay = 0;
        // Called for their set-up: a section that nobody asked for yet would miss the day's gifts.
        Safely.Do(() => _ = (luckyWheelData, achievementData));
        foreach (var section in Sections<IResetOnNewDay>())
            Safely.Do(section.ResetOnNewDay);
        StorageHelper.Instance.ResetOnNewDay();
        ContinuousSave = true;
    }

    /// <summary>The story has gone on to a new map.</summary>
    public void OnIncreaseMap()
    {
        if (missionData.enableSeasonPass && !missionData.dailyMissionIsOn)
        {
            playerData.seasonPassData.OnFirstTimeUnlockBattlePass();
            missionData.ResetDailyMission(null);
        }
        treasureHuntV2Data.CheckAndRefreshTreasureHuntIfNeeded();
        achievementData.SetValueToAchievement(AchievementValueType.ClearMapStory, storyModeData.currentMap);
    }

    /// <summary>Remembers a reward mail, so that it is not made twice. The oldest are forgotten.</summary>
    public void AddRewardGenerated(RewardGeneratedTracker reward)
    {
        if (reward == null)
            return;
        var list = Instance.ListRewardGenerated;
        if (list.Count >= MostRewardsRemembered)
            list.RemoveRange(0, list.Count - MostRewardsRemembered + 1);
        list.Add(reward);
    }

    /// <summary>False for a reward that was generated before: it must not come again.</summary>
    public bool GenerateRewardOnce(string id)
    {
        if (ListRewardGenerated.Exists(reward => reward.Id == id))
        {
            World.Current.Log.Info($"Already add, skip!!! {id}");
            return false;
        }
        AddRewardGenerated(new() { Id = id, DateGenerated = DateTimeHelper.Instance.GetTimeNow() });
        return true;
    }

    /// <summary>One for each item: a later one takes the place of the former.</summary>
    public void AddShopItemTracker(ShopItemTracker item)
    {
        ShopItemTrackers ??= [];
        int place = ShopItemTrackers.FindIndex(tracker => tracker.UID == item.UID);
        if (place >= 0)
            ShopItemTrackers[place] = item;
        else
            ShopItemTrackers.Add(item);
    }

    public ShopItemTracker? GetShopItemTracker(string uid) => ShopItemTrackers?.Find(tracker => tracker.UID == uid);

    /// <summary>Those that are there and can do this.</summary>
    private IEnumerable<T> Sections<T>() => sections.Select(section => section.GetValue(this)).OfType<T>();

    private static bool Wears(MountDetail ship, EquipmentItemData equipment) =>
        ship != null && new[] { ship.weaponIds, ship.clothesIds, ship.jewelryIds }.Any(slots => slots?.Contains(equipment.id) ?? false);

    /// <summary>A clock that was ahead has brought the goods of this day already.</summary>
    public bool HadBefore(DateTime day) => daysGivenBack.Contains(day);
}
