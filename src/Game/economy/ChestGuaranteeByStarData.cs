namespace Cindertide.Game;

/// <summary>After so many openings a chest gives something good for certain.</summary>
public class ChestGuaranteeByStarData
{
    private const int HighestStar = 6;

    public ItemInfo.ItemID itemID;

    [Limits(1, 100_000_000)]
    public int openNeed;

    /// <summary>Of a drone or a piece of equipment.</summary>
    public int star;

    /// <summary>Of the ship whose soul stones come out.</summary>
    public int rarity;

    /// <summary>Openings since it last came out.</summary>
    public int currentCounter;

    /// <summary>False for an egg without drones of so many stars. Gear comes with any, and chests of soul stones put off what they lack.</summary>
    public bool CanBeKept => !ItemInfo.IsItemAnEgg(itemID) || UtilitiesForWebserviceOffline.TableOf(itemID)?.HasDrones(star) == true;

    public bool IsDue => currentCounter + 1 >= openNeed;

    /// <summary>Drones and gear have a star at least.</summary>
    public void KeepWithinStars()
    {
        if (ShopChest.Of(itemID) is not { IsOfStones: true })
            star = Math.Clamp(star, 1, HighestStar);
    }

    /// <summary>Weights that leave only the guaranteed stars.</summary>
    public float[] CreateRarityArray()
    {
        var weights = new float[HighestStar];
        weights[star - 1] = 100;
        return weights;
    }

    public void Reset() => currentCounter = 0;
}
