using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What a field of a table can hold, or the value of an operators' key. <see cref="TableRules"/> asks it wherever somebody else has written
/// the value. On a list it holds for each entry.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class RuleAttribute : Attribute
{
    /// <summary>What is wrong, as the end of a sentence that begins with the field; null when nothing is.</summary>
    public abstract string? Refuse(object value);
}

/// <summary>Numbers from the one to the other, both included. Without it they begin at 0, or where the record itself begins, and end at a hundred million.</summary>
public sealed class LimitsAttribute(double least, double most) : RuleAttribute
{
    public override string? Refuse(object value) => Number(value) is { } number && !(number >= least && number <= most)
        ? string.Create(CultureInfo.InvariantCulture, $"is {number}, not from {least} to {most}") : null;

    /// <summary>Null for what is none.</summary>
    internal static double? Number(object value) => value is int or long or float or double ? Convert.ToDouble(value, CultureInfo.InvariantCulture) : null;
}

/// <summary>A list or a text with something in it.</summary>
public sealed class FilledAttribute : RuleAttribute
{
    public override string? Refuse(object value) => value is "" or ICollection { Count: 0 } ? "is empty" : null;
}

/// <summary>A designer's table whose list may hold nothing: the game does without.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MayBeEmptyAttribute : Attribute;

/// <summary>A date, or none.</summary>
public sealed class DateAttribute : RuleAttribute
{
    public override string? Refuse(object value) => value is string { Length: > 0 } text && DateTimeUtils.Read(text) == DateTime.MinValue ? $"is \"{text}\", which is no date" : null;
}

/// <summary>A build of the program, as a number; or none.</summary>
public sealed class BuildAttribute : RuleAttribute
{
    public override string? Refuse(object value) =>
        value is string { Length: > 0 } text && !long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _) ? $"is \"{text}\", which is no number of a build" : null;
}

/// <summary>What can be drawn, as <see cref="RewardPool"/> reads it; or nothing.</summary>
public sealed class PoolAttribute : RuleAttribute
{
    public override string? Refuse(object value)
    {
        if (value is not string { Length: > 0 } text)
            return null;
        try
        {
            var rows = RewardPool.Parse(text);
            return rows.Count == 0 ? $"is \"{text}\", and nothing can be drawn from that"
                : rows.Exists(static row => row.listItemId.Count > 1 && row.listItemId.Contains(ItemInfo.ItemID.none)) ? $"is \"{text}\", with nothing among other things"
                : rows.Exists(static row => row.lisstItemProfileId?.Contains(DailyShopOptionalRandom.Type.ShipReward) == true && DOListShip.Instance.GetMountInfo((IMountInfo.MountType)DataHelper.ReadInt(row.ExtentData)) == null)
                    ? $"is \"{text}\", with a ship that does not exist"
                : rows.Find(row => row.weight < 0 || row.listItemQuantity.Exists(quantity => quantity < 0)) != null ? $"is \"{text}\", with a number below 0"
                : rows.SelectMany(row => row.listItemId).FirstOrDefault(item => item != ItemInfo.ItemID.none && DOListItem.Instance.GetItemInfo(item) == null) is not 0 and var unknown
                    ? $"is \"{text}\", and there is no item {(int)unknown}" : null;
        }
        catch (ArgumentException error)
        {
            return $"is \"{text}\": {error.Message}";
        }
    }
}

/// <summary>Items with a number each, as <see cref="ItemText"/> reads them; or none.</summary>
public sealed class ItemsAttribute(char separator) : RuleAttribute
{
    public override string? Refuse(object value) => value is string text
        && Array.Find(text.Split(separator, StringSplitOptions.RemoveEmptyEntries), static entry => !ItemText.TryRead(entry, out _, out _)) is { } wrong
        ? $"has \"{wrong}\", which is no item with its number" : null;
}

/// <summary>Prices, as <see cref="DataHelper.Convert"/> reads them; or none.</summary>
public sealed class PricesAttribute : RuleAttribute
{
    public override string? Refuse(object value)
    {
        if (value is not string { Length: > 0 } text)
            return null;
        try
        {
            return Array.Find(text.Split('/'), static entry => !entry.Contains(':')) is { } wrong ? $"has \"{wrong}\", which is no price"
                : DataHelper.Convert(text)!.Exists(static price => price.price < 0) ? $"is \"{text}\", with a price below 0" : null;
        }
        catch (Exception error) when (error is ArgumentException or OverflowException)
        {
            return $"is \"{value}\": {error.Message}";
        }
    }
}

/// <summary>What grows with the story, as <see cref="DataHelper.OffsetAtStage"/> reads it; several are joined by "/".</summary>
public sealed class GrowthAttribute : RuleAttribute
{
    private const float Most = 1_000_000;

    public override string? Refuse(object value) => value is string { Length: > 0 } text
        && Array.Find(text.Split('/', ','), range => range != "" && !(range.Split(':') is [_, _, var amount, ..]
            && float.TryParse(amount, CultureInfo.InvariantCulture, out float number) && number is >= 0 and <= Most)) is { } wrong
        ? $"has \"{wrong}\", which is no growth" : null;
}

/// <summary>The least and the most, joined by ":", both within these limits.</summary>
public sealed class SpanAttribute(float least, float most) : RuleAttribute
{
    public override string? Refuse(object value) => value is string { Length: > 0 } text
        && !(text.Split(':') is [var from, var to] && float.TryParse(from, CultureInfo.InvariantCulture, out float min) && float.TryParse(to, CultureInfo.InvariantCulture, out float max)
            && least <= min && min <= max && max <= most)
        ? string.Create(CultureInfo.InvariantCulture, $"is \"{text}\", which is no range within {least} and {most}") : null;
}

/// <summary>A drone that there is.</summary>
/// <param name="kindOfZero">The kind that a 0 stands for.</param>
public sealed class DroneAttribute(IPetInfo.PetType kindOfZero = IPetInfo.PetType.None) : RuleAttribute
{
    public override string? Refuse(object value)
    {
        var kind = (IPetInfo.PetType)Convert.ToInt32(value, CultureInfo.InvariantCulture) + (int)kindOfZero;
        return DOListPet.Instance.ListPetData.Exists(drone => drone.petType == kind) ? null : $"is {value}, which is no drone";
    }
}

/// <summary>Something that somebody gets: an item, and not none.</summary>
public sealed class GoodAttribute : RuleAttribute
{
    public override string? Refuse(object value) => value is ItemInfo.ItemID.none or StackableItemData { infoId: ItemInfo.ItemID.none } ? "is nothing that anybody could get" : null;
}

/// <summary>A piece of gear that there is.</summary>
public sealed class GearAttribute : RuleAttribute
{
    public override string? Refuse(object value) => value is ItemInfo.ItemID item && DOListItem.Instance.GetItemInfo(item) is EquipmentInfo ? null : $"is {value}, which is no gear";
}

/// <summary>A product that the store has, or none.</summary>
public sealed class ProductAttribute : RuleAttribute
{
    public override string? Refuse(object value) => value is string { Length: > 0 } product && StoreTable.Instance.Find(StoreGoods.KeyOf(product)) == null
        ? $"is \"{product}\", which the store does not have" : null;
}

/// <summary>Names an asset of this kind, or none.</summary>
/// <param name="folder">That the name leaves out, with its "/".</param>
public sealed class PathOfAttribute<T>(string folder = "") : RuleAttribute where T : class
{
    public override string? Refuse(object value) => value is string { Length: > 0 } path && !Assets.Exists<T>(folder + path) ? $"names \"{path}\", which does not exist" : null;
}
