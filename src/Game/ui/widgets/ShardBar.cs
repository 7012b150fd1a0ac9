using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How much of a bar two amounts fill, one after the other.</summary>
public readonly record struct PercentUIModifierValue(float FirstElement, float SecondElement)
{
    private const float Least = 0.01f;

    /// <summary>A part that is used never vanishes, and leaves room for the other one.</summary>
    public static PercentUIModifierValue CalculatePercentage(float first, float second, float whole)
    {
        if (whole <= 0)
            return default;
        float end = Math.Clamp(first / whole, first > 0 ? Least : 0, second > 0 ? 1 - Least : 1);
        return new(end, end + Math.Clamp(second / whole, second > 0 ? Least : 0, 1));
    }
}

/// <summary>
/// What a ship's evolution takes: its own shards in the colour of its element, then those that fit every ship. Marks below
/// the bar lead to the two kinds.
/// </summary>
public sealed class UIEstimateShipPartController : Component
{
    private Image imageFillSpecific;
    private Image imageFillGeneric;
    private Text? textFillBar;

    /// <summary>This part and the next three are missing in the small bar.</summary>
    private Image? imageSpecificIndicator;
    private Image? imageGenericIndicator;
    private RewardCellController_v2? shipShardView;
    private RewardCellController_v2? genericShipShardView;

    /// <summary>Shards of the ship that are used.</summary>
    public int totalSpecificUse { get; private set; }

    public int totalGenericUse { get; private set; }

    /// <summary>With the shards that the player has.</summary>
    public void SetIndicatorForShipPartRequirement(MountDetail ship) =>
        SetIndicatorForShipPartRequirement(ship, DataManager.Instance.playerData.genericShipPart, MountData.EnableUseGenricShipShard(ship));

    public void SetIndicatorForShipPartRequirement(MountDetail ship, int generic, bool useGeneralShipShard)
    {
        string element = ship.element.Palette();
        imageFillSpecific.Palette = element;
        generic = useGeneralShipShard ? generic : 0;
        FillInProgressBar(ship.soulStone, generic, ship.numSoulStoneNeedToEvolve);
        if (shipShardView == null)
            return;
        imageSpecificIndicator?.Palette = element;
        shipShardView.LoadStackableItemData(ship.mySoulStoneInfo, ship.soulStone);
        genericShipShardView?.Object.Active = useGeneralShipShard;
        genericShipShardView?.LoadStackableItemData(ItemInfo.Of(ItemInfo.ItemID.GenericShipPart), generic);
    }

    public void FillInProgressBar(int specific, int generic, int required)
    {
        totalSpecificUse = Math.Clamp(specific, 0, Math.Max(0, required));
        totalGenericUse = Math.Clamp(generic, 0, Math.Max(0, required) - totalSpecificUse);
        var ends = PercentUIModifierValue.CalculatePercentage(totalSpecificUse, totalGenericUse, required);
        if (textFillBar != null)
            textFillBar.Content = $"{AbbrevationUtility.AbbreviateAmount(specific + generic)}/{AbbrevationUtility.AbbreviateAmount(required)}";
        // The lower fill is as long as both.
        Stretch(imageFillSpecific, 0, ends.FirstElement, totalSpecificUse);
        Stretch(imageFillGeneric, 0, ends.SecondElement, totalGenericUse, least: totalSpecificUse > 0 ? 1.5f : 1);
        if (imageSpecificIndicator == null || imageGenericIndicator == null)
            return;
        Stretch(imageSpecificIndicator, 0, ends.FirstElement, totalSpecificUse);
        Stretch(imageGenericIndicator, ends.FirstElement, ends.SecondElement, totalGenericUse);
    }

    /// <param name="least">The shortest it gets, in its own height.</param>
    private static void Stretch(Image part, float from, float to, int used, float least = 1)
    {
        part.Object.Active = used > 0;
        var frame = part.Frame;
        frame.SetAnchors(new(from, 0), new(Math.Min(1, to), 1));
        // Shorter than its height the rounded ends would be crushed; the lower fill still has to show behind the upper one.
        float missing = frame.Height * least - frame.Object.Parent!.Frame!.Width * (to - from);
        frame.SetOffsets(default, new(Math.Max(0, missing), 0));
    }
}
