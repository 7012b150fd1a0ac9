using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shards of drones in a grid. Where the player keeps them, those come first that become the shards of any drone.</summary>
public sealed class PetShardListController : Component
{
    /// <summary>Rows that are there in any case.</summary>
    private const int FewestRows = 5;

    // Seconds between two rows and between two cells of a row, as they appear.
    private const float RowDelay = 0.04f;
    private const float CellDelay = 0.02f;

    public Action<IPetInfo.PetType>? callbackOnClickItem;

    /// <summary>Marked; none where nothing is chosen.</summary>
    public IPetInfo.PetType selectedPetType;

    private RecycledList scrollrectPetList;

    /// <summary>The cell for shards of any drone, set where they are wanted.</summary>
    private Template? wishfulShardPrefab;

    private List<(ItemInfo.ItemID Item, RewardCellController_v2 Cell)> wishfulShards = [];
    private List<PetShardEntry> petShards = [];
    private bool isAppearing;

    /// <summary>All that the player has, complete ones first.</summary>
    public void Show(bool appears) => Show(DataManager.Instance.petData.ShardsToUse, appears);

    /// <param name="appears">From the top, one row after the other; otherwise the player stays where he is.</param>
    public void Show(List<PetShard> shards, bool appears)
    {
        petShards = shards.ConvertAll(shard => new PetShardEntry(shard));
        // Who has none yet would only wonder about them.
        if (wishfulShardPrefab != null && wishfulShards.Count == 0 && PetData.Wishes.Keys.Any(item => Purse.Of(item) > 0))
            wishfulShards = [.. PetData.Wishes.Keys.Select(item => (item, MakeWish(item)))];
        foreach (var (item, cell) in wishfulShards)
        {
            cell.LoadStackableItemData(ItemInfo.Of(item), Purse.Of(item));
            cell.SetGrayScale(Purse.Of(item) == 0);
        }
        int columns = scrollrectPetList.Columns, rows = (wishfulShards.Count + petShards.Count + columns - 1) / columns;
        isAppearing = appears;
        scrollrectPetList.Show(Math.Max(rows, FewestRows) * columns, Fill, appears);
        isAppearing = false;
    }

    /// <summary>After another one has been selected.</summary>
    public void Refresh() => scrollrectPetList.Refresh();

    private RewardCellController_v2 MakeWish(ItemInfo.ItemID item)
    {
        var made = wishfulShardPrefab!.Instantiate<RewardCellController_v2>(Object);
        made.Object.Get<RewardCellClickController>()!.OverwriteOnClicked = () =>
            PopupManager.Instance.Open<PopupSelectWishfulDroneShard>("popups/drone-shard-choice", popup => popup.Init(item));
        return made;
    }

    private void Fill(SceneObject row, int index)
    {
        var cell = row.Get<PetShardRowItemController>()!;
        cell.callbackOnClickItem ??= entry => callbackOnClickItem?.Invoke(entry.Shard.petType);
        cell.ShowInstead(index < wishfulShards.Count ? wishfulShards[index].Cell.Object : null);
        int place = index - wishfulShards.Count, columns = scrollrectPetList.Columns;
        cell.Show(place >= 0 && place < petShards.Count ? petShards[place] : null, selectedPetType, isAppearing ? index % columns * CellDelay + index / columns * RowDelay : -1);
    }
}

/// <summary>Shards of one kind of drone, with everything that a cell shows of them.</summary>
public sealed class PetShardEntry
{
    public PetShardEntry(PetShard shard)
    {
        var info = IPetInfo.Of(shard.petType);
        (Shard, Drone) = (shard, PetDetail.Preview(info));
        Count = string.Create(CultureInfo.InvariantCulture, $"x{shard.quantity}");
        Progress = string.Create(CultureInfo.InvariantCulture, $"{shard.quantity}/{info.shardRequired}");
        Share = Math.Min(1, shard.quantity / (float)info.shardRequired);
        CanCraft = Share >= 1 && PetData.Summon(info).Missing == null;
    }

    public PetShard Shard { get; }

    public PetDetail Drone { get; }

    public string Count { get; }

    public string Progress { get; }

    public float Share { get; }

    /// <summary>The gold is there too.</summary>
    public bool CanCraft { get; }
}
