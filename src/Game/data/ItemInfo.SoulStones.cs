namespace Cindertide.Game;

public partial class ItemInfo
{
    /// <summary>A soul stone by the weights that operators or designers set, else of any ship of the player.</summary>
    public static ItemID RandomShipPart() => DrawByWeightText(GameInformation.instance.GeneralWeigghtRandomSoulStoneRemote) ?? OfOwnShip();

    /// <inheritdoc cref="RandomShipPart"/>
    public static ItemID RandomShipPartByElement(ICharacterController.Element element) =>
        DrawByWeightText(GameInformation.instance.GeneralWeigghtRandomSoulStoneRemote, id => GameInformation.instance.GetMountInfoByItemId(id)?.element == element) ?? OfOwnShip();

    /// <summary>Draws from "11:100,12:40", items with their weights. Null when the text names none that can be drawn.</summary>
    internal static ItemID? DrawByWeightText(string text, Predicate<ItemID> isWanted = null)
    {
        var ids = new List<ItemID>();
        var weights = new List<int>();
        foreach (string entry in (text ?? "").Split(','))
        {
            string[] parts = entry.Split(':');
            if (parts.Length < 2 || !Enum.TryParse<ItemID>(parts[0], ignoreCase: true, out var id) || !Enum.IsDefined(id) || isWanted?.Invoke(id) == false)
                continue;
            ids.Add(id);
            weights.Add(DataHelper.ReadInt(parts[1]));
        }
        int index = FBUtils.GetRandomWeightedIndex(weights);
        return index < 0 || ids[index] == ItemID.none ? null : ids[index];
    }

    private static ItemID OfOwnShip() => ItemIdFromMountType(DataManager.Instance.mountData.listMountDetail.GetRandom().mountType);
}
