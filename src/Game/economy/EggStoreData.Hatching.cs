namespace Cindertide.Game;

// What the player does with an egg that has not hatched yet.
public partial class EggStoreData
{
    /// <summary>Eggs that ask for the patience of an achievement.</summary>
    private static readonly Dictionary<ItemInfo.ItemID, AchievementValueType> patience = new()
    {
        [ItemInfo.ItemID.silverEgg] = AchievementValueType.Hatch3HoursEgg,
        [ItemInfo.ItemID.goldEgg] = AchievementValueType.Hatch8HoursEgg,
        [ItemInfo.ItemID.MagicalEgg] = AchievementValueType.Hatch12HoursEgg,
        [ItemInfo.ItemID.SuperMagicalEgg] = AchievementValueType.Hatch24HoursEgg,
    };

    /// <summary>False while there is no room to hatch another one.</summary>
    public bool StartHatching(int index)
    {
        if (!canHatchEgg || slots[index].status != EggStatus.NewEgg)
            return false;
        var save = DataManager.Instance;
        var egg = slots[index].egg;
        HatchEgg(index);
        save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.HatchEgg, 1);
        save.achievementData.AddValueToAchievement(AchievementValueType.HatchEgg, 1);
        if (patience.TryGetValue(egg, out var asked))
            save.achievementData.AddValueToAchievement(asked, 1);
        ApplicationManager.LogEvent("egg_hatching_start", ("egg_type", egg.ToString()));
        ApplicationManager.enableSave = true;
        return true;
    }
}
