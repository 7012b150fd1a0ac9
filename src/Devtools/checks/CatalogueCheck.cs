/*
 * Runs a series of checks over the game's loaded tables and templates and returns the flaws as
 * sentences, so an empty list means that nothing was found. Run makes one instance and calls the
 * checks in turn, and each adds to the shared flaws list. Errors that the log gains meanwhile are
 * appended at the end. The checks read the current World and the instances of the game's tables,
 * so both must be there beforehand. Items puts another DataManager in place while it asks its
 * questions, and the player's returns before the next check.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Looks at events, whose boards are texts that operators can replace. All other rules stand with their tables (<see cref="DataAsset.Problems"/>).</summary>
public sealed class CatalogueCheck
{
    private readonly Flaws flaws = [];

    private CatalogueCheck()
    {
    }

    public static List<string> Run()
    {
        var log = World.Current.Log;
        // Counted before the first check, because loading tables and templates below can write
        // errors too. Skip(known) then leaves out what the log held already.
        int known = log.Errors.Count;
        var check = new CatalogueCheck();
        check.Items();
        check.Levels();
        check.SoulStones();
        check.Events();
        check.ExtraStages();
        check.Fireworks();
        check.FortuneTree();
        check.Templates();
        check.TagsAndLayers();
        // Pictures and templates that a table names are looked for when it is made.
        check.flaws.AddRange(log.Errors.Skip(known));
        return check.flaws;
    }

    private void Items()
    {
        // Chests are opened for somebody.
        var player = DataManager.Instance;
        // The questions below are put to a new DataManager, so the answers do not hang on what the
        // present player owns.
        DataManager.Instance = new();
        foreach (var item in DOListItem.Instance.ListItemData)
        {
            // Either answer is enough: Purse says that nobody keeps the item, or ClaimRewardHelper
            // finds a use for it.
            flaws.Expect(Purse.IsKeptByNobody(item.id) || ClaimRewardHelper.Instance.IsOfUse(item.id),
                $"{item.id} is kept nowhere, and whoever wins or buys it has nothing: it needs a line in Purse.PlaceOf, or a number between {(int)ItemInfo.ItemID.Mini_Ulti} and {(int)ItemInfo.ItemID.BestScoreInLeaderboard}");
        }
        // Comes back before anything else reads DataManager.Instance.
        DataManager.Instance = player;
        // The other direction: from the ids to the list. Both bounds are excluded, so Mini_Ulti
        // and BestScoreInLeaderboard themselves need no line for this check.
        foreach (var id in Enum.GetValues<ItemInfo.ItemID>().Where(static id => id is > ItemInfo.ItemID.Mini_Ulti and < ItemInfo.ItemID.BestScoreInLeaderboard))
            flaws.Expect(DOListItem.Instance.GetItemInfo(id) != null, $"item {id} has no line in items.json");
    }

    /// <summary>Players get neither these classes nor the gallery.</summary>
    private void Templates()
    {
        foreach (var template in Assets.LoadFolder<Template>("").Where(static template => !template.Path.StartsWith("gallery/", StringComparison.Ordinal)))
        {
            var parts = new List<Component>();
            // Parts that are switched off count too, since they are in the template all the same.
            template.Prototype.GetAllInChildren(parts, includeInactive: true);
            // Comparing assemblies catches a component that is compiled together with these checks
            // without a list of names to keep up.
            foreach (var part in parts.Where(static part => part.GetType().Assembly == typeof(CatalogueCheck).Assembly))
                flaws.Add($"{template.Path} has a {part.GetType().Name}, which players do not get: it belongs below templates/gallery");
        }
    }

    /// <summary>A misspelt layer would be one more, which meets everything, and a misspelt tag is nobody's.</summary>
    private void TagsAndLayers()
    {
        // The name of layer 0 is allowed besides those of the battle.
        HashSet<string> layers = [.. BattleLayers.All, World.Current.Layers.NameOf(0)];
        // A new tag is accepted as soon as Constant has a public field for it whose name starts
        // with "tag" in small letters. That field must be a constant string: GetRawConstantValue
        // throws for a field that is no constant, and the cast fails for another type.
        HashSet<string> tags = [Tags.Untagged, BattleLayers.Player, .. typeof(Constant).GetFields().Where(static field => field.Name.StartsWith("tag", StringComparison.Ordinal)).Select(static field => (string)field.GetRawConstantValue()!)];
        foreach (var template in Assets.LoadFolder<Template>(""))
            Look(template.Prototype);

        // Goes down through the children to any depth. The gallery is included here, unlike in
        // Templates.
        void Look(SceneObject part)
        {
            string layer = World.Current.Layers.NameOf(part.Layer);
            flaws.Expect(layers.Contains(layer), $"{part.PathInScene}: there is no layer \"{layer}\", see {nameof(BattleLayers)}");
            flaws.Expect(tags.Contains(part.Tag), $"{part.PathInScene}: nothing asks for the tag \"{part.Tag}\", see {nameof(Constant)}");
            foreach (var child in part.Children)
                Look(child);
        }
    }

    /// <summary>Missions of the day bring experience as long as somebody plays. Without that a player's level ends with the story.</summary>
    private void Levels()
    {
        var tables = GameInformation.instance;
        int highest = tables.maxLevel;
        // One daily mission with more than zero experience is enough for maxLevel to count as
        // reachable. Otherwise the highest level is worked out from the story alone.
        if (!DOListMission.Instance.ListDailyBattlePassMissionData.Exists(
            static mission => mission.rewards.Exists(static reward => reward is { rewardItem: ItemInfo.ItemID.exp, numberOfRewardItem: > 0 })))
        {
            // Adds up the experience of the whole story, with each map counted once. Other rewards
            // count as 0.
            int exp = tables.mapStoryModeInfo.listStageInfo.SelectMany(chapter => Enumerable.Range(0, chapter.mapInfoPath.Count).SelectMany(map => chapter.GetMapInfo(map)!.GetRewards()))
                .Sum(static reward => reward.item is { infoId: ItemInfo.ItemID.exp } item ? item.quantity : 0);
            // Pays for one level after the other until the experience runs short. If level 1 costs
            // 100 and level 2 costs 150, 300 points leave 200, then 50, and highest stops at 3
            // when that level costs more than 50.
            for (highest = 1; !tables.isLevelMaxed(highest) && exp >= tables.GetExpForLevel(highest); highest++)
                exp -= tables.GetExpForLevel(highest);
        }
        // Whatever asks for a level stands here with the name that the message gives it. A feature
        // with a level of its own that is not in one of these tables needs its own entry.
        List<(string Owner, int Level)> wishes =
        [
            .. StageUnlockFeatureController.Instance.defaultConfig.Select(entry => ($"{entry.featureType}", entry.level)),
            .. tables.treasureHuntV2Data.ListSlotRules.Select(rule => ($"isle {rule.Slot} of the hunt", rule.RequiredLevel)),
            ("the last piece of the logbook", StoryBookController.LevelOfLastPiece(tables.mapStoryModeInfo.listStageInfo.Count)),
            ("the copy of the game", tables.dataBackupUnlockLevel),
        ];
        // A wish for exactly the highest level is still fulfilled.
        foreach (var (owner, level) in wishes)
            flaws.Expect(level <= highest, $"{owner} wants level {level} of a player, and nobody gets beyond {highest}");
    }

    private void SoulStones()
    {
        foreach (var ship in DOListShip.Instance.ListShipData)
        {
            // The id of the stone follows from the ship's mount type, so a ship added to the list
            // is checked without a change here.
            var stone = ItemInfo.ItemIdFromMountType(ship.mountType);
            flaws.Expect(SeasonPassItemValue.Instance.dataValues.ContainsKey(stone), $"{stone} has no line in {SeasonPassItemValue.PATH_FILE}.json: offers would count it as worth nothing");
        }
    }

    /// <summary>The built-in levels of the operators are meant for stages that the story does not have.</summary>
    private void ExtraStages()
    {
        var story = GameInformation.instance.mapStoryModeInfo;
        foreach (var row in RemoteTables.Get<List<CustomExtraStageData>>(FirebaseRemoteConfigKey.kCustomBonusStageData))
        {
            // All chapters in one row, because MapIndex counts through the whole story. With
            // chapters of 10 and 8 maps, MapIndex 12 is the third map of the second chapter.
            var maps = story.listStageInfo.SelectMany(chapter => chapter.metaDataInfos).ToList();
            // Fine are maps beyond the story, and extra stages beyond those that the map has. Both
            // indexes start at 0: with a TotalExtraMap of 3, the stages 0 to 2 are reported and 3
            // passes. The message counts stages from 1 but leaves the map index as it is.
            flaws.Expect(row.MapIndex >= maps.Count || row.ExtraStageIndex >= maps[row.MapIndex].TotalExtraMap,
                $"customBonusStageData sets the levels of extra stage {row.ExtraStageIndex + 1} of map {row.MapIndex}, which has its own");
        }
    }

    private void Events()
    {
        var events = EventCatalogue.Events();
        // Festival types are compared with the list, so one without a line is found although the
        // loop below never meets it.
        foreach (var type in DataManager.FestivalTypes.Except(events.Select(info => info.eventType)))
            flaws.Add($"event {type} has no line in events/list.json");
        foreach (var info in events)
        {
            flaws.Text(info.nameTerm, $"event {info.eventType}");
            // A description may be left out, but one that is named must exist. Name and slogan are
            // looked up in any case.
            if (info.descriptionTerm != "")
                flaws.Text(info.descriptionTerm, $"event {info.eventType}");
            flaws.Text(info.sloganTerm, $"event {info.eventType}");
            flaws.Expect(info.eventIcon != null, $"event {info.eventType} has no icon");
            // The && binds first: a view may be missing only where the event is neither a bonus
            // nor part of the festival.
            flaws.Expect(info.view != null || !info.IsBonus && !DataManager.FestivalTypes.Contains(info.eventType), $"event {info.eventType} has no \"view\" for its popup or its card in the festival: a template of ui/events");
            // False as well for an event that has no detail template at all.
            bool hasScreen = info.eventDetailPrefab?.Get<EventScreen>() != null;
            // The frame of its screen leads to them.
            if (hasScreen || info.steps.Count > 0 && !info.IsBonus)
                flaws.Text(info.rulesTerm, $"event {info.eventType} has rules to tell and");
            if (hasScreen && info.eventDetailPrefab is { } screen)
                flaws.Expect(screen.Prototype.GetInChildren<EventFrame>(includeInactive: true) != null, $"event {info.eventType}: {screen.Path} has no ui/event-frame");
        }
    }

    private void Fireworks()
    {
        for (int season = 1; season <= 12; season++)
        {
            // Read anew for each season, as the season fills in the board and a flaw may show in
            // one of them alone.
            var board = GameJson.Read<FireBase_MetaEvent_Fireworks_Value>(GameInformation.instance.EventFireworksSeasonConfig.GetSeasonTreeConfig(season));
            string owner = $"the fireworks of season {season}";
            flaws.AddRange(TableRules.Problems(board).Select(problem => $"{owner}: {problem}"));
            // The pool of the first slot must give exactly one reward, and that a ship. No reward,
            // two rewards or a mount type of None are all reported.
            flaws.Expect(FBUtils.GetListRewardFromPool(RewardPool.Parse(board!.SlotConfigs[0].randomPools)) is [{ rewardMount: not IMountInfo.MountType.None }], $"{owner} have no ship to win");
            foreach (var slot in board.SlotConfigs)
                flaws.Pool(slot.randomPools, owner);
            // Slots without a wish list are passed over; the others must hold a pool that can be
            // read.
            foreach (var wishes in board.SlotConfigs.Select(slot => slot.wishList_v2).Where(text => text != ""))
                flaws.Pool(wishes, owner);
            flaws.Rewards(board.TotalMilestone.SelectMany(milestone => milestone.Rewards).Concat(board.eventPackInfo.SelectMany(pack => pack.rewards)), owner);
        }
    }

    private void FortuneTree()
    {
        var board = GameJson.Read<FireBase_MetaEvent_RoadGift_Value>(GameInformation.instance.MiniFortuneTreeConfig.GetSeasonTreeConfig(1));
        foreach (var (tree, number) in board!.PathConfig.Select((tree, i) => (tree, i + 1)))
        {
            string owner = $"fortune tree {number}";
            // The way is followed in the order of the list, starting from its first node. A node
            // must therefore stand after one that leads to it: if node 1 leads to 2 and 3, both
            // may follow, but a 4 placed before the node that names it is reported.
            var reached = new HashSet<int> { tree[0].node };
            foreach (var fruit in tree)
            {
                flaws.Expect(reached.Contains(fruit.node), $"{owner} has no way to node {fruit.node}");
                // Three things must agree for each node: it is marked as the end, it stands last
                // in the list, and it leads nowhere.
                flaws.Expect(fruit.isEnd == (fruit == tree[^1]) && fruit.isEnd == (fruit.nextNode.Count == 0), $"{owner} must end with its last node and no other, see {fruit.node}");
                flaws.Expect(fruit.nextNode.TrueForAll(next => tree.Exists(other => other.node == next)), $"node {fruit.node} of {owner} leads to one that does not exist");
                reached.UnionWith(fruit.nextNode);
                // The end is not asked for a price or a pool.
                if (fruit.isEnd)
                    continue;
                // Prices and pool entries belong together by number. A price that converts to null
                // equals no count and is reported too.
                flaws.Expect(DataHelper.Convert(fruit.price)?.Count == RewardPool.Parse(fruit.randomPools).Count, $"node {fruit.node} of {owner} needs one price for each entry of its pool");
                flaws.Pool(fruit.randomPools, owner);
            }
        }
        flaws.Rewards(board.eventPackInfo.levels.SelectMany(level => level.rewards), "the fortune tree");
        // The list is made just to see whether it comes out as null; its items are not looked at.
        flaws.Expect(board.exchangeShop.GenerateListFeaturedItemData() != null, "the fortune tree has a broken shop");
    }
}
