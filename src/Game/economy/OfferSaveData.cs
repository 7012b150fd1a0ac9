namespace Cindertide.Game;

/// <summary>An offer that was made for one ship.</summary>
public class OfferSaveData
{
    public IMountInfo.MountType mountType;
    public int shipLevel;
    public int shipStar;
    public DateTime endTime;
    public OfferData offerData;
    public float bonusPercent;
    public bool isBought;
}

public class OfferData
{
    public string productPackId;
    public int vipPoint;
    public List<WSRewardData> rewards = [];
    public float bonusPercent;
}
