namespace Cindertide.Game;

/// <summary>Gives events maps of the story, with other rewards.</summary>
internal static class EventMaps
{
    private const int VolcanoMaps = 5;
    private const int ExpeditionMaps = 20;
    private const int Variants = 3;

    /// <summary>From one chest beside the way to the next.</summary>
    private const int ExpeditionChests = 4;

    /// <summary>Beside the waves before them.</summary>
    private const float ToughnessOfGuardians = 2;

    /// <summary>Foes that fall in a battle on one of the last maps.</summary>
    private const float KillsOfDive = 260;

    public static void FillVolcano(MapSubmarineVolcanoInfo volcano)
    {
        for (int place = 0; place < VolcanoMaps; place++)
        {
            // The last maps of the story, of which none comes twice.
            int first = StoryCatalogue.MapCount - (VolcanoMaps - place) * (Variants + 1);
            Fill(volcano.listMapInfo, volcano.poolIdInfo, GamePlayMode.SubmarineVolcano, first, Variants, ItemInfo.ItemID.EVENT_TOKEN_01, 5 + 2 * place);
            Fill(volcano.listExtraMapInfo, volcano.poolExtraIdInfo, GamePlayMode.SubmarineVolcano, first + Variants, 1, ItemInfo.ItemID.EVENT_TOKEN_01, 15 + 3 * place);
        }
    }

    public static void FillExpedition(MapExpeditionInfo expedition)
    {
        for (int place = 0; place < ExpeditionMaps; place++)
        {
            int first = place * (StoryCatalogue.MapCount - Variants) / (ExpeditionMaps - 1);
            Fill(expedition.listMapInfo, expedition.poolIdInfo, GamePlayMode.Expeditionary, first, Variants, ItemInfo.ItemID.EVENT_TOKEN_03, 10 + place);
            if (place % ExpeditionChests != ExpeditionChests - 1)
                continue;
            // For whoever wins two stars on most maps.
            var chest = new RewardUnlockInfo(2 * place, [new(new StackableItemData(ItemInfo.ItemID.event01ShipShardChest, 1)), new(new StackableItemData(ItemInfo.ItemID.diamond, 10 + place))]);
            expedition.listMapInfo.TakeLast(Variants).ToList().ForEach(map => map.chestReward = chest);
        }
    }

    private static void Fill(List<MapInfo> maps, List<PoolIdMapTowerOfTrialsInfo> pools, GamePlayMode mode, int firstOfStory, int variants, ItemInfo.ItemID token, int tokens)
    {
        pools.Add(new() { mapId = [.. Enumerable.Range(maps.Count, variants)] });
        for (int i = 0; i < variants; i++)
        {
            var map = StoryCatalogue.MakeBattle(firstOfStory + i, mode);
            map.staminaCost = 1;
            map.mapDetail.toughnessOfBoss = ToughnessOfGuardians;
            int inBattle = mode == GamePlayMode.SubmarineVolcano ? Scatter(tokens / 2, map.mapDetail) : 0;
            map.rewards = [new(new StackableItemData(token, tokens - inBattle)), new(new StackableItemData(ItemInfo.ItemID.gold, 0, "0.3"))];
            maps.Add(map);
        }
    }

    /// <summary>About so many tokens fall in the battle instead: half of them from whoever waits at the end, the others here and there.</summary>
    private static int Scatter(int tokens, MapDetail map)
    {
        int ofBoss = (tokens + 1) / 2;
        map.itemDropConfig = new() { bossDropPercent = 1, bossDropLimit = new(ofBoss, ofBoss), monsterPercent = (tokens - ofBoss) / KillsOfDive, monsterDropLimit = new(1, 1) };
        return tokens;
    }
}
