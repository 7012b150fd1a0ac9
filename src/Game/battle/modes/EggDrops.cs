namespace Cindertide.Game;

/// <summary>Other eggs, up to a map of the story.</summary>
public class TimeBoxWeightByStage
{
    public int toStage;
    public List<EggDropInfo> weightInfo = [];
    public List<TimeboxAddPercent> perkAddPercent = [];
    public RandomValue overrideRandomIndexMagicChestContainEgg;
}

public class TimeboxAddPercent
{
    public ItemInfo.ItemID eggId;
    public float percent;
}

public class EggDropInfo : Weightable
{
    public ItemInfo.ItemID eggId;
}
