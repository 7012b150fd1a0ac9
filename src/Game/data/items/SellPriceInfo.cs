namespace Cindertide.Game.Drovemark;

/// <summary>Gold for what the player sells.</summary>
public class SellPriceInfo
{
    /// <summary>Entry i belongs to i + 1 stars.</summary>
    public List<int> pets = [];

    /// <summary>By rarity.</summary>
    public List<int> equipments = [];
}
