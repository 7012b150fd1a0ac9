namespace Cindertide.Game;

// What operators say of the expedition.
public partial class EventExpeditionData
{
    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_Expeditionary_Value>() is not { } settings)
            return;
        var design = GameInformation.instance.mapExpeditionInfo;
        design.Take(settings);
        (EventConfig, EventConfig.maxAdsRepairPerDay, EventDropConfig) = (settings.Config, settings.maxAdsRepairPerDay, settings.DropConfig);
        if (settings.BossAngryConfig.Count > 0)
            design.ExpeditionAngryConfig = settings.BossAngryConfig;
        if (settings.DictAngryConfigDetail.Count > 0)
            design.DictBossAngryConfig = settings.DictAngryConfigDetail;
        Stock(settings.NodePurchaseConfig, settings.NodePurchaseVersion);
    }

    /// <summary>Where operators have put nothing beside the chests, the table's goods lie there.</summary>
    public override void Prepare()
    {
        base.Prepare();
        if (NodePurchaseTracker.Count == 0)
            Stock(GameInformation.instance.mapExpeditionInfo.goodsOnTheWay, leastVersion: 0);
    }

    /// <summary>Goods on the way stay as they were drawn until their line has a higher version. What was bought stays bought.</summary>
    private void Stock(List<EventExpeditionGiftPathConfig> lines, int leastVersion)
    {
        NodePurchaseTracker = [.. NodePurchaseTracker.Take(lines.Count)];
        for (int i = 0; i < lines.Count; i++)
        {
            int version = Math.Max(lines[i].version, leastVersion);
            if (i == NodePurchaseTracker.Count)
                NodePurchaseTracker.Add(new() { Status = MetaEvent_RoadGiftData.STATUS.LOCKED, Version = version - 1 });
            var goods = NodePurchaseTracker[i];
            if (goods.Version >= version)
                continue;
            (goods.Item, int row) = RewardPool.Draw(lines[i].randomPools, lines[i].listOffsetValue, givesShips: false, growsAll: true);
            goods.Price = DataHelper.PriceOfRow(lines[i].price, row, $"Goods {lines[i].node} beside chest {lines[i].mapId}");
            (goods.MapId, goods.Node, goods.Version, goods.NextNode, goods.IsEndPath) = (lines[i].mapId, lines[i].node, version, [], false);
        }
    }
}
