using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

public enum ItemType
{
    MountSoulStone,
    Weapon,
    Clothes,
    Jewelry,
    Letter,
    PetShard,
    Egg,
    Other,
    Pet,
}

/// <summary>One thing of the item catalogue: how it is called and how it looks.</summary>
public partial class ItemInfo : DataAsset
{
    public enum BorderRarity
    {
        Normal,
        Rare,
        SuperRare,
    }

    /// <summary>The highest equipment rarity of a reward.</summary>
    public const int MAX_RARITY = 7;

    public ItemID id;
    public BorderRarity borderRarity;
    public string pathIcon = "";
    public string nameTerm = "";
    public string descriptionTerm = "";

    /// <summary>What the name or the description says in its place {0}; several whole numbers are joined by ",".</summary>
    public string FormatDescValue = "";

    /// <summary>A disabled item still answers by its id, but stands in no list.</summary>
    public bool isEnabled = true;

    private string? myNameCache;
    private string? myDescription;

    /// <summary>For those who know that it is in the catalogue; see <see cref="DOListItem.GetItemInfo"/>.</summary>
    public static ItemInfo Of(ItemID id) => DOListItem.Instance.GetItemInfo(id) ?? throw new KeyNotFoundException($"There is no item {id}");

    public ItemType ItemType => ItemTypeForId(id);

    public Picture icon => Assets.Load<Picture>(pathIcon)!;

    public string myName
    {
        get
        {
            if (string.IsNullOrEmpty(myNameCache))
                myNameCache = MakeName();
            return myNameCache;
        }
    }

    public string description
    {
        get
        {
            if (IsItemRandomShipShard(id))
                return FBUtils.SafeStringFormat(Terms.Get(descriptionTerm), FormatDescValue);
            if (string.IsNullOrEmpty(myDescription))
                myDescription = MakeDescription();
            return myDescription;
        }
    }

    /// <summary>Forgets the texts of the former language.</summary>
    public void ResetLocalize() => myNameCache = myDescription = null;

    public override string ToString() => $"{(int)id} {id}";

    private static bool IsNamedByShip(ItemID id) => (int)id is >= 10 and <= 94 or 96;

    private string MakeName() => FBUtils.SafeStringFormat(Terms.Get(nameTerm), IsNamedByShip(id) ? NameOfShip()! : FormatDescValue);

    private string MakeDescription()
    {
        string text = IsNamedByShip(id)
            ? FBUtils.SafeStringFormat(Terms.Get(descriptionTerm), NameOfShip()!)
            : Terms.Get(descriptionTerm);
        if (string.IsNullOrEmpty(FormatDescValue))
            return text;
        object[] values = [.. FormatDescValue.Split(',').Select(value => (object)int.Parse(value, CultureInfo.InvariantCulture))];
        return FBUtils.SafeStringFormat(text, values);
    }

    private string? NameOfShip() => GameInformation.instance.GetMountInfoByItemId(id)?.mountName;
}
