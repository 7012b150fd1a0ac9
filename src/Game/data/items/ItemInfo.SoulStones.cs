namespace Cindertide.Game;

public partial class ItemInfo
{
    /// <summary>A soul stone by the weights that operators or designers set, else of any ship of the player.</summary>
    public static ItemID RandomShipPart() => DrawByWeightText(GameInformation.instance.GeneralWeigghtRandomSoulStoneRemote) ?? OfOwnShip();

    /// <inheritdoc cref="RandomShipPart"/>
    public static ItemID RandomShipPartByElement(ICharacterController.Element element) =>
        DrawByWeightText(GameInformation.instance.GeneralWeigghtRandomSoulStoneRemote, id => GameInformation.instance.GetMountInfoByItemId(id)?.element == element) ?? OfOwnShip();

    /// <summary>Draws from "11:100,12:40", items with their weights. Null when the text names none that can be drawn.</summary>
    internal static ItemID? DrawByWeightText(string text, Predicate<ItemID>? isWanted = null)
    {
        var items = ItemText.Read(text).FindAll(entry => Enum.IsDefined(entry.Item) && isWanted?.Invoke(entry.Item) != false);
        int index = FBUtils.GetRandomWeightedIndex(items.ConvertAll(entry => entry.Number));
        return index < 0 || items[index].Item == ItemID.none ? null : items[index].Item;
    }

    private static ItemID OfOwnShip() => ItemIdFromMountType(DataManager.Instance.mountData.listMountDetail.GetRandom().mountType);
}
