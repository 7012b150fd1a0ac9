namespace Cindertide.Game;

// The board: what lies where, what the next rocket can bring, and the way to a new one.
public partial class MetaEvent_FireworksData
{
    private const string ChanceOf = "fireworks";

    /// <summary>With it the board is never emptied: two places stay in play, and one draw can take all but one prize.</summary>
    private const int EndlessFormat = 2;

    private const int UsualMost = 10;

    /// <summary>In the order of the board. The great prize comes first.</summary>
    public List<EventFireworksSlotData> SlotDatas = [];

    public int NumDrawnTotal;

    private FormerBoards<EventFireworksSlotData> formerBoards = new();

    /// <summary>The places that the last rockets went to, in their order.</summary>
    public IReadOnlyList<int> LastPlaces { get; private set; } = [];

    public int PrizesLeft => SlotDatas.Sum(slot => slot.Remain);

    /// <summary>It has not been won from this board.</summary>
    public bool HasGreatPrize => SlotDatas is [{ Remain: > 0 }, ..];

    /// <summary>Rockets until the player can have a new board; 0 when he can.</summary>
    public int RocketsToNewBoard => Math.Max(PrizesLeft - (int)MathF.Round(RemoteConfig.PercentRefillAvailable / 100 * PrizesOfBoard), 0);

    /// <summary>Rockets that can be fired at once.</summary>
    public int MostAtOnce => IsEndless ? PrizesLeft - 1 : Math.Min(PrizesLeft, UsualMost);

    /// <summary>How likely the very next rocket goes to each place, as shares of 1. The draw goes by the same weights.</summary>
    public float[] Shares
    {
        get
        {
            var open = Open();
            float sum = open.Sum(Weight);
            return [.. SlotDatas.Select(slot => sum > 0 && open.Contains(slot) ? Weight(slot) / sum : 0)];
        }
    }

    public override IReadOnlyList<(WSRewardData Reward, float Chance)> Chances => [.. SlotDatas.Zip(Shares, (slot, share) => (slot.Rewards[0], share))];

    /// <summary>What is left of the old one is gone. Wishes and chances stay.</summary>
    public Deal NewBoard => new("fireworks-board")
    {
        Changes = [new("Events/NewBoard", () => PrizesLeft, PrizesOfBoard)],
        Left = () => IsEventActive && RocketsToNewBoard == 0 ? 1 : 0,
        Mark = () =>
        {
            ApplicationManager.LogEvent("event_reset_levels", ("event_id", ReportId), ("price", PrizesLeft));
            FillBoard();
        },
    };

    private int PrizesOfBoard => RemoteConfig.SlotConfigs.Sum(slot => slot.maxCount);

    /// <summary>The board never ends: what is left on it says nothing.</summary>
    public bool IsEndless => RemoteConfig.FormatVersion == EndlessFormat;

    private int NextRocket => NumDrawnTotal + 1;

    /// <summary>For the great prize.</summary>
    /// <param name="choice">Of its <see cref="EventFireworksSlotData.WishlistRewards"/>.</param>
    public void UseWishList(int choice)
    {
        SlotDatas[0].Wish(SlotDatas[0].WishlistRewards[choice]);
        isChangedReward = true;
        ApplicationManager.enableSave = true;
        DataManager.Save(true, false);
    }

    /// <summary>A ship has become the player's, wherever it came from: from now on a rocket finds its soul stones. A board whose settings are not read yet is looked at with them.</summary>
    public void LeaveOwnedShips()
    {
        if (SlotDatas.Count == RemoteConfig.SlotConfigs.Count)
            SlotDatas.ForEach(slot => slot.ValidateSlot());
    }

    /// <summary>Brings the board in line with its settings and with what the player has.</summary>
    private void CheckBoard()
    {
        var settings = RemoteConfig.SlotConfigs;
        SlotDatas = formerBoards.Turn(string.Join(' ', settings.Select(slot => slot.version)), SlotDatas);
        if (SlotDatas.Count != settings.Count)
            SlotDatas = [.. settings.Select(slot => new EventFireworksSlotData(slot))];
        for (int i = 0; i < settings.Count; i++)
        {
            if (!SlotDatas[i].Follow(settings[i]) || !SlotDatas[i].IsKnown)
                SlotDatas[i] = new(settings[i]);
            SlotDatas[i].ValidateSlot();
        }
        FillWhenEmpty();
    }

    private List<WSRewardData> Fire(int rockets)
    {
        var random = DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(ChanceOf);
        List<int> places = [];
        List<WSRewardData> won = [];
        while (places.Count < rockets && Weightable.Draw(Open(), Weight, random) is { } slot)
        {
            places.Add(SlotDatas.IndexOf(slot));
            won.AddRange(slot.Take());
            NumDrawnTotal++;
            DataManager.Instance.dayCounts[RocketsOfDay]++;
            SlotDatas.ForEach(other => other.Grow());
            FillWhenEmpty(won);
        }
        LastPlaces = places;
        return won;
    }

    private float Weight(EventFireworksSlotData slot) => slot.WeightAt(NextRocket);

    /// <summary>Where the next rocket can go. Somewhere it can, however long a place has to wait.</summary>
    private List<EventFireworksSlotData> Open()
    {
        var open = SlotDatas.FindAll(slot => slot.Remain > 0);
        for (int i = open.Count - 1; i >= 0 && open.Count > 1; i--)
        {
            if (open[i].WaitsAt(NextRocket))
                open.RemoveAt(i);
        }
        return open;
    }

    private void FillWhenEmpty(List<WSRewardData>? won = null)
    {
        if (SlotDatas.Count(slot => slot.Remain > 0) < (IsEndless ? 2 : 1))
            FillBoard(won);
    }

    private void FillBoard(List<WSRewardData>? won = null) => SlotDatas.ForEach(slot => slot.Fill(won));
}
