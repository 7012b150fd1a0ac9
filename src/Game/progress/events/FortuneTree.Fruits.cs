namespace Cindertide.Game;

// The tree that the player climbs: what hangs on it, what is open, and the way to the next one.
public partial class MetaEvent_RoadGiftData : IDeals
{
    private const string Placement = "fortune-tree", Climbs = "fortune-tree";

    /// <summary>The fruits of the current tree, from below.</summary>
    public List<EventRoadGiftTracker> Data = [];

    /// <summary>Trees that lie behind the player.</summary>
    public int SeasonNum;

    private FormerBoards<EventRoadGiftTracker> formerTrees = new();

    /// <summary>Leads to the next tree. Null on a tree that ends when all is picked.</summary>
    public EventRoadGiftTracker? Top => Data.Find(fruit => fruit.IsEndPath);

    /// <summary>The player can pay for one that is open, or a new tree is free and nothing is left on this one.</summary>
    public bool HasRipeFruit => IsEventActive && (Data.Exists(IsRipe) || FruitsLeft == 0 && NextTree is { IsOpen: true, IsFree: true });

    /// <summary>The last fruit that the player can pay for, or else has to save for. The top comes when none is left.</summary>
    public EventRoadGiftTracker? NextStep => Data.Where(static step => step.Status == STATUS.AVAILABLE).OrderBy(static step => !step.IsEndPath).ThenBy(IsRipe).LastOrDefault();

    /// <summary>They go with the tree.</summary>
    public int FruitsLeft => Data.Count(static step => step is { IsEndPath: false, Status: not STATUS.PURCHASED });

    /// <summary>Trees that cost nothing today.</summary>
    public int FreeClimbs => Math.Max(RemoteConfig.freeRefreshDaily - ClimbsToday, 0);

    /// <summary>The last tree stays: no other one follows.</summary>
    public bool IsLastTree => RemoteConfig.SeasonLoop > 0 && SeasonNum >= RemoteConfig.SeasonLoop;

    /// <summary>New fruits, new prices. What is still on the old tree is gone.</summary>
    public Deal NextTree => new Deal("fortune-tree-next")
    {
        Price = FreeClimbs == 0 && Top?.Price is { } price ? price.Things() : [],
        StandsOn = () => FreeClimbs > 0,
        Changes = [new("Events/TreeNext", () => SeasonNum, SeasonNum + 1)],
        Left = () => IsEventActive && !IsLastTree && IsClimbed ? RemoteConfig.maxRefreshDaily - ClimbsToday : 0,
        Next = DateTimeHelper.Instance.CalculateNextDay,
        Ends = timeToInActive,
        Mark = () =>
        {
            DataManager.Instance.dayCounts[Climbs]++;
            SeasonNum++;
            Data = [.. Tree.Select(Grow)];
            formerTrees.Clear();
            ApplicationManager.LogEvent("event_complete", ("event_id", ReportId));
        },
        Log = new("fortune_tree", "null", "reset_path", "null"),
    }.ForVideos(FreeClimbs == 0 ? Top?.Price : null, "fortune_tree_reset");

    private int ClimbsToday => DataManager.Instance.dayCounts[Climbs];

    private bool IsClimbed => Data.Count > 0 && (Top is { } top ? top.Status == STATUS.AVAILABLE : Data.TrueForAll(fruit => fruit.Status == STATUS.PURCHASED));

    /// <summary>As it is described. The last one comes again and again.</summary>
    private List<EventRoadGiftPathItem> Tree => RemoteConfig.PathConfig is { Count: > 0 } trees ? trees[Math.Min(SeasonNum, trees.Count - 1)] : [];

    /// <summary>By its tree, too: videos that were seen for one count for no other.</summary>
    public Deal Fruit(EventRoadGiftTracker fruit) => new Deal("fortune-tree", FormattableString.Invariant($"{OperatingSeason}.{SeasonNum}.{fruit.Node}"))
    {
        Price = (fruit.Price ?? new(PriceInfo.Currency.none, 0)).Things(),
        Goods = fruit.Item,
        Left = () => IsEventActive && fruit is { IsEndPath: false, Status: STATUS.AVAILABLE } ? 1 : 0,
        Mark = () =>
        {
            fruit.Status = STATUS.PURCHASED;
            // What was picked on another way stays picked.
            foreach (var next in Data.FindAll(other => other.Status == STATUS.LOCKED && fruit.NextNode.Contains(other.Node)))
                next.Status = STATUS.AVAILABLE;
            ApplicationManager.LogEvent("event_start_floor", ("event_id", ReportId), ("floor_id", fruit.Node), ("reward", DataHelper.ConvertToString(fruit.Item)));
        },
        Log = new(Placement, "buy-node", "buy-node", "null"),
    }.ForVideos(fruit.Price, Placement);

    static IEnumerable<Deal> IDeals.All() =>
        DataManager.Instance.metaEvent_RoadGift is { } tree ? [.. tree.Data.FindAll(fruit => !fruit.IsEndPath).Select(tree.Fruit), tree.NextTree, .. tree.TokenShop!.All, .. tree.MoreTokens.Where(static pack => pack.Product == null)] : [];

    static void IDeals.Prepare()
    {
        ApplicationManager.BeginSeason(IEventData.Type.EventInGame_GiftRoad, DataManager.Instance.FortuneTreeOperatingSeason);
        DataManager.Instance.metaEvent_RoadGift!.Data.ForEach(fruit => fruit.Status = STATUS.AVAILABLE);
    }

    private bool IsRipe(EventRoadGiftTracker fruit) => Fruit(fruit) is { IsOpen: true, Missing: null };

    /// <summary>Brings the tree in line with its description. What was picked stays picked.</summary>
    private void CheckTree()
    {
        var tree = Tree;
        Data = formerTrees.Turn(string.Join(' ', tree.Select(fruit => FormattableString.Invariant($"{fruit.node}.{VersionOf(fruit)}"))), Data);
        Data = [.. tree.Select((fruit, i) =>
        {
            if (i < Data.Count && Data[i].Node == fruit.node && Data[i].Version >= VersionOf(fruit))
                return Data[i];
            var grown = Grow(fruit, i);
            if (i < Data.Count)
                grown.Status = Data[i].Status;
            return grown;
        })];
    }

    private int VersionOf(EventRoadGiftPathItem fruit) => Math.Max(fruit.version, RemoteConfig.PathVersion);

    private EventRoadGiftTracker Grow(EventRoadGiftPathItem fruit, int place)
    {
        // The top bears none, but a new tree has its price.
        var (rewards, row) = fruit.isEnd ? ([], 0) : RewardPool.Draw(fruit.randomPools, fruit.listOffsetValue, givesShips: true);
        return new()
        {
            Node = fruit.node,
            IsEndPath = fruit.isEnd,
            Item = rewards,
            Price = DataHelper.PriceOfRow(fruit.price, row, $"Fruit {fruit.node}"),
            Status = place == 0 ? STATUS.AVAILABLE : STATUS.LOCKED,
            Version = VersionOf(fruit),
            NextNode = [.. fruit.nextNode],
        };
    }
}
