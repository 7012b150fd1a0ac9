using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A place where the player finds more of something, and how much of it waits there.</summary>
/// <param name="Line">Shown once the place is open.</param>
/// <param name="IsAtHand">Whoever goes there now need not wait for it, nor for what it costs.</param>
/// <param name="Choose">What the place opens with, where it has more than one.</param>
public sealed record WayToMore(ScreenID Place, string Icon, string Title, string Line, bool IsAtHand = true, Action? Choose = null)
{
    /// <summary>Battles of the story that are looked through for it.</summary>
    private const int FarthestMap = 10;

    /// <summary>That an egg holds the drone, for those who are sent to the eggs for it.</summary>
    private const double LeastChance = 1 / 2000.0;

    private static DataManager Save => DataManager.Instance;

    public ScreenRow Row => ScreenTable.Of(Place)!;

    public bool IsOpen => Row.Refusal == null;

    /// <summary>Those that can be seen now come first, and of them those that help at once: the story, which the player flies anyway, before all others. The patrol, which brings a trickle, comes last.</summary>
    /// <param name="other">Serves as well, and is named where the first is not.</param>
    public static List<WayToMore> Of(ItemInfo.ItemID item, ItemInfo.ItemID? other = null)
    {
        DrawFloors();
        Func<ItemInfo.ItemID, WayToMore?>[] places = [InStory, InShop, InHunt, InTower, InDungeon, InSeason, OnWheel, InChests, InEggs, InPatrol];
        return [.. places.Select(find => find(item) ?? (other is { } second ? find(second) : null)).OfType<WayToMore>().Where(way => way.Row.Exists).OrderBy(way => !way.IsOpen).ThenBy(way => !way.IsAtHand)];
    }

    /// <summary>Of this week's tower, if nobody has been there yet.</summary>
    private static void DrawFloors()
    {
        if (ScreenTable.Of(ScreenID.Dungeon)!.IsOpen)
            Save.dungeonTowerOfTrialsData.Prepare();
    }

    /// <summary>Among the goods of the day.</summary>
    private static WayToMore? InShop(ItemInfo.ItemID item) =>
        Save.shopData.TodaysGoods.FirstOrDefault(deal => deal.IsOpen && deal.Goods[0].item?.infoId == item) is { } offer
            ? new(ScreenID.ShopSoulStoneEvolveScreen, "shop", Terms.Get("MountPetDetail/DailyShop"), Say("MountPetDetail/CountFor", offer.Goods[0].item.quantity, Markup.Price(offer)), offer.Missing == null)
            : null;

    /// <summary>Each isle has the soul stones of one ship.</summary>
    private static WayToMore? InHunt(ItemInfo.ItemID item) =>
        Save.treasureHuntV2Data.TreasureLandDatas.FindAll(land => land.ShipPartsType == item).OrderBy(static land => land.IsHunting).FirstOrDefault() is not { } nearest ? null
            : new(ScreenID.TreasureHunt, "compass", Terms.Get("MountPetDetail/TheHunt"), nearest.IsHunting
                ? TimeLeft.Text("MountPetDetail/BackIn", nearest.TimeLeft)
                : Say("MountPetDetail/SoulStonesCount", nearest.Location.Rewards.ShipParts), !nearest.IsHunting);

    /// <summary>The ships bring it home without a battle, as much as the player will see there.</summary>
    private static WayToMore? InPatrol(ItemInfo.ItemID item) => ShipPatrolTable.Instance.items.Find(goods => goods.itemId == item) is { } found
        ? new(ScreenID.ShipPatrol, "hangar", Terms.Get("ShipPatrol/ShipPatrol"), Say("ShipPatrol/PerHour", PatrolGoodsView.RateText(ShipPatrolTable.Instance.PerHour(found, ShipPatrolData.LevelNow))), IsAtHand: false)
        : null;

    /// <summary>On a deck that the player has reached, while dives bring anything today. Before he may dive at all, it is named for whatever can lie there.</summary>
    private static WayToMore? InDungeon(ItemInfo.ItemID item)
    {
        var wrecks = ShipDungeonV2Storage.Instance.Data;
        if (!ScreenTable.Of(ScreenID.ShipDungeonV2)!.IsOpen)
            return ShipDungeonV2Data.CanBring(item) ? new(ScreenID.ShipDungeonV2, "wreck", Terms.Get("ShipDungeonV2/Dungeon"), "") : null;
        return wrecks.MostToday(item) is var (wreck, deck, count)
            ? new(ScreenID.Wreck, "wreck", Terms.Get($"ShipDungeonV2/Wreck_{GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[wreck].Element}"),
                Say("MountPetDetail/CountOnDeck", count, deck + 1), Choose: () => (wrecks.CurrentDungeonIndex, wrecks.CurrentDungeonStageIndex) = (wreck, deck))
            : null;
    }

    /// <summary>On the next floor that has it, as long as there is one this week. Before the tower opens, it is named for whatever lies there.</summary>
    private static WayToMore? InTower(ItemInfo.ItemID item)
    {
        var tower = Save.dungeonTowerOfTrialsData;
        string title = Terms.Get("Events/Tower_Title");
        if (!ScreenTable.Of(ScreenID.Dungeon)!.IsOpen)
            return tower.Table.Exists(floor => CountIn(floor) > 0) ? new(ScreenID.Dungeon, "crown", title, "") : null;
        for (int floor = tower.currentMap; floor < tower.listMapId.Count; floor++)
        {
            if (CountIn(tower.MapAt(floor)) is > 0 and var count)
                return new(ScreenID.Dungeon, "crown", title, Say("MountPetDetail/CountOnFloor", count, floor + 1));
        }
        return null;

        int CountIn(MapInfo? map) => map?.GetRewards().Find(reward => reward.item?.infoId == item)?.item!.quantity ?? 0;
    }

    /// <summary>The next step that has it and is not taken yet.</summary>
    private static WayToMore? InSeason(ItemInfo.ItemID item)
    {
        var season = Save.playerData.seasonPassData;
        foreach (var step in season.rewards)
        {
            foreach (var track in SeasonPassData.Tracks)
            {
                if (season.Owns(track) && step.On(track) is { claim: false } reward && reward.reward == item)
                    return new(ScreenID.BattlePass, "battle-pass", Terms.Get("UI/Season"), Say("MountPetDetail/CountAtLevel", reward.quantity, step.Index + 1));
            }
        }
        return null;
    }

    /// <summary>The next victory that brings it.</summary>
    private static WayToMore? InStory(ItemInfo.ItemID item)
    {
        var story = Save.storyModeData;
        for (int map = story.currentMap; map < Math.Min(story.currentMap + FarthestMap, StoryModeData.TotalMaps); map++)
        {
            if (story.KnownMap(map).GetRewards().Find(reward => reward.item?.infoId == item) is { } found)
                return new(ScreenID.StoryMode, "world", Terms.Get("Modes/StoryMode"), Say("MountPetDetail/CountInStage", found.item!.quantity, FBUtils.StageLabel(map)));
        }
        return null;
    }

    /// <summary>Among its prizes, while there are spins for them: new ones come with other prizes.</summary>
    private static WayToMore? OnWheel(ItemInfo.ItemID item) => IsDroneShard(item) && Save.luckyWheelData.SpinsLeft > 0 && Save.luckyWheelData.rewards.Find(prize => prize.infoId == item) is { } prize
        ? new(ScreenID.LuckyWheel, "drone-shard", Terms.Get("UI/LuckyWheelTitle"), Say("MountPetDetail/ShardsCount", prize.quantity))
        : null;

    /// <summary>Those of the shop draw from the soul stones of many ships. The likeliest one is named.</summary>
    private static WayToMore? InChests(ItemInfo.ItemID item) => ItemInfo.IsShipShardItem(item)
        && ShopChest.All.Where(static chest => chest is { IsOfStones: true, IsForSale: true })
            .SelectMany(static chest => Odds.Of(chest.Id).SelectMany(static rank => rank.Things), static (chest, chance) => (Chest: chest, Chance: chance))
            .Where(entry => entry.Chance.Thing.item?.infoId == item).OrderByDescending(static entry => entry.Chance.Share).FirstOrDefault() is { Chest: { } likeliest, Chance: var chance }
        ? new(ScreenID.ShopShipShard, FormattableString.Invariant($"items/{(int)likeliest.Id}"), likeliest.Info.myName, Say("MountPetDetail/CountWithChance", chance.Thing.item!.quantity, Math.Round(100 * chance.Share)))
        : null;

    /// <summary>The drone itself hatches there, without any shards. Many have a chance in their tables that nobody lives to see.</summary>
    private static WayToMore? InEggs(ItemInfo.ItemID item) =>
        IsDroneShard(item) && new[] { ShopChest.DroneEgg, ShopChest.FineDroneEgg }.Where(static egg => egg.IsThere).SelectMany(static egg => Odds.Of(egg.Id)).SelectMany(static rank => rank.Things)
            .Any(chance => chance.Share >= LeastChance && chance.Thing.pet is { } drone && ItemInfo.ItemIdFromPetType(drone.petType) == item)
            ? new(ScreenID.ShopPet, "egg-drone", Terms.Get("Events/DroneEggs"), Terms.Get("MountPetDetail/DroneCanHatch"))
            : null;

    private static bool IsDroneShard(ItemInfo.ItemID item) => DOListItem.Instance.GetItemInfo(item)?.ItemType == ItemType.PetShard;

    private static string Say(string term, params object[] words) => FBUtils.SafeStringFormat(Terms.Get(term), words);
}
