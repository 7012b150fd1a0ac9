using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Clearance: what the shop and the events sell costs less.</summary>
public partial class MetaEvent_05_Data : IEventData
{
    // Percent that prices go down.
    public float percentDecreaseDailyShop, percentDecreaseEquipmentEgg, percentDecreasePetEgg, percentDecreaseEventFortuneTree, percentDecreaseEventSubmarineVolcano;

    public MetaEvent_05_Data() { }

    public MetaEvent_05_Data(WSEventData description) : base(description) { }

    /// <summary>What something costs now. Say which cut it has: <c>PriceOf(60, sale => sale.percentDecreasePetEgg)</c>.</summary>
    public static int PriceOf(int price, Func<MetaEvent_05_Data, float> percent) => DataManager.Instance.metaEvent_05_Data is { IsEventActive: true } sale
        ? Constant.ConvertFloatToIntCheckMax(MathF.Round((100 - percent(sale)) * price / 100)) : price;

    /// <summary>The greatest cut in the shop. None is named while only events sell for less.</summary>
    protected override string OwnSlogan => Math.Max(percentDecreaseDailyShop, Math.Max(percentDecreasePetEgg, percentDecreaseEquipmentEgg)) is > 0 and var cut
        ? FBUtils.SafeStringFormat(Terms.Get("Events/CheaperShop"), $"{cut:0}") : base.OwnSlogan;

    /// <summary>What costs as much as ever is left out.</summary>
    public override IReadOnlyList<EventLine> Lines =>
    [
        .. new[] { ("Events/DailyGoods", percentDecreaseDailyShop), ("Events/DroneEggs", percentDecreasePetEgg), ("Events/GearChests", percentDecreaseEquipmentEgg) }
            .Select((line, i) => (Cut: line.Item2, Line: new EventLine(Terms.Get(line.Item1), Info?.steps.ElementAtOrDefault(i), FormattableString.Invariant($"−{line.Item2:0}%"))))
            .Where(line => line.Cut > 0).Select(line => line.Line),
    ];

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_05_Value>() is not { } settings)
            return;
        (percentDecreaseDailyShop, percentDecreaseEquipmentEgg, percentDecreasePetEgg) = (settings.percentDecreaseDailyShop, settings.percentDecreaseEquipmentEgg, settings.percentDecreasePetEgg);
        (percentDecreaseEventFortuneTree, percentDecreaseEventSubmarineVolcano) = (settings.percentDecreaseEventFortuneTree, settings.percentDecreaseEventSubmarineVolcano);
    }
}
