using Cindertide.Engine;

namespace Cindertide.Game;

public class ShipDungeonV2Storage : UserStorage<ShipDungeonV2Data>
{
    public static ShipDungeonV2Storage Instance => World.Current.Get<ShipDungeonV2Storage>();

    public override string FileName3 => "ShipDungeonV3Data";

    public override void ResetOnNewDay() => Data.CheckForRefreshDungeonOnNewDay();

    /// <summary>At the start: the player's own file can have been put alone into a folder with another game, whose dives are not his.</summary>
    public void LeaveToOthers()
    {
        if (Data.tallyhiveUUID != "" && Data.tallyhiveUUID != DataManager.Instance.playerData.TallyhiveUUID)
            ResetData();
    }

    protected override byte[] Text()
    {
        Data.tallyhiveUUID = DataManager.Instance.playerData.TallyhiveUUID;
        return base.Text();
    }
}

/// <summary>How far the player came in the dungeons of the three elements.</summary>
public partial class ShipDungeonV2Data : IHasDates
{
    private const int AttemptsPerDay = 3;

    /// <summary>Of the game that it belongs to. Empty in files of earlier versions.</summary>
    public string tallyhiveUUID = "";

    /// <summary>The dungeon that the next battle plays, and its stage.</summary>
    public int CurrentDungeonIndex;

    public int CurrentDungeonStageIndex;
    public int lastDungeonPlayedIndex;

    /// <summary>The screen was opened once.</summary>
    public bool hasOpened;

    public int todayAttempt = AttemptsPerDay;
    public DateTime lastRefresh;
    public List<ShipDungeonV2DungeonData> ListDungeon = [];
    public List<DungeonPlayTracker> playTrackers = [];

    /// <summary>Battles left today.</summary>
    public int TodayAttempt { get => todayAttempt; set => todayAttempt = Math.Clamp(value, 0, TotalAttempts); }

    public int TotalAttempts => AttemptsPerDay + VipData.Bonus.shipDungeonV2LimitBonus;

    private static List<ShipDungeonV2TypeInfo> Wrecks => GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo;

    public ShipDungeonV2DungeonData CurrentShipDungeonV2DungeonData => At(ListDungeon, CurrentDungeonIndex);

    public ShipDungeonV2DungeonStageData CurrentShipDungeonV2DungeonStageData => At(CurrentShipDungeonV2DungeonData.listStage, CurrentDungeonStageIndex);

    /// <summary>The deepest one that is open; the last one again when all are won.</summary>
    public void ChooseNextDeck(int dungeon)
    {
        CurrentDungeonIndex = dungeon;
        CurrentDungeonStageIndex = Math.Min(CurrentShipDungeonV2DungeonData.CurrentClearedStageIndex, Wrecks[dungeon].ListStageDetail.Count - 1);
    }

    /// <summary>Not each day, and not on each deck.</summary>
    public static bool CanBring(ItemInfo.ItemID item) => Wrecks.Exists(wreck => wreck.ListStageDetail.Exists(
        deck => deck.listReward.Exists(prize => prize.rewardPool.Exists(good => good.rewardTypeInfo == item))));

    /// <summary>Where a dive with all its stars brings most of it now; null when none does, or no dive that pays is left.</summary>
    public (int Wreck, int Deck, int Count)? MostToday(ItemInfo.ItemID item)
    {
        CheckForRefreshDungeonOnNewDay();
        if (TodayAttempt <= 0)
            return null;
        (int, int, int Count)? most = null;
        for (int i = 0; i < Wrecks.Count; i++)
        {
            var (decks, records) = (Wrecks[i].ListStageDetail, At(ListDungeon, i));
            for (int deck = 0; deck < decks.Count && deck <= records.CurrentClearedStageIndex; deck++)
            {
                int count = decks[deck].RewardsOf(decks[deck].StarChallenge.Count, At(records.listStage, deck)).Where(prize => prize.item.infoId == item).Sum(static prize => prize.item.quantity);
                if (count > (most?.Count ?? 0))
                    most = (i, deck, count);
            }
        }
        return most;
    }

    /// <summary>Battles begun in that stage.</summary>
    public int GetPlayIndex(int chapter, int stage) => Tracker(chapter, stage).plays;

    public int GetLoseIndex(int chapter, int stage) => Tracker(chapter, stage).losses;

    public void IncreasePlayIndex(int chapter, int stage) => Tracker(chapter, stage).plays++;

    public void IncreaseLoseIndex(int chapter, int stage) => Tracker(chapter, stage).losses++;

    public void ForceSetLastRefresh(DateTime date) => lastRefresh = date;

    public void CheckAndFixDateTimeBug() => lastRefresh -= lastRefresh.DaysAhead();

    public void CheckForRefreshDungeonOnNewDay()
    {
        var today = DateTimeHelper.Instance.GetTimeNow().Date;
        if (today <= lastRefresh.Date)
            return;
        lastRefresh = today;
        todayAttempt = TotalAttempts;
        foreach (var stage in ListDungeon.SelectMany(dungeon => dungeon.listStage))
            (stage.ListRewardIndexGenerated, stage.ListMonsterTypeIndexGenerated) = ([], []);
    }

    private static T At<T>(List<T> list, int index) where T : new()
    {
        while (list.Count <= index)
            list.Add(new());
        return list[index];
    }

    private DungeonPlayTracker Tracker(int chapter, int stage)
    {
        var tracker = playTrackers.Find(tracker => tracker.chapter == chapter && tracker.stage == stage);
        if (tracker == null)
            playTrackers.Add(tracker = new() { chapter = chapter, stage = stage });
        return tracker;
    }
}

public partial class ShipDungeonV2DungeonData
{
    /// <summary>Stages cleared.</summary>
    public int CurrentClearedStageIndex;

    public List<ShipDungeonV2DungeonStageData> listStage = [];
}

public partial class ShipDungeonV2DungeonStageData
{
    public int Star;
    public float highScore;

    /// <summary>For each prize of the stage, which one lies there today; see <see cref="DrawRewards"/>.</summary>
    public List<int> ListRewardIndexGenerated = [];

    /// <summary>For each group of the stage, the monster types that fly there today; see <see cref="DrawKinds"/>.</summary>
    public List<List<int>> ListMonsterTypeIndexGenerated = [];

    /// <summary>Places in the prizes' pools, the same for the whole day. Those that the table no longer has are drawn anew.</summary>
    public List<int> DrawRewards(List<DungeonPrize> prizes)
    {
        bool isDrawn = ListRewardIndexGenerated.Count == prizes.Count
            && ListRewardIndexGenerated.Zip(prizes).All(draw => draw.First >= 0 && draw.First < draw.Second.rewardPool.Count);
        if (!isDrawn)
        {
            ListRewardIndexGenerated = prizes.ConvertAll(prize => World.Current.Random.Range(0, prize.rewardPool.Count));
            ApplicationManager.enableSave = true;
        }
        return ListRewardIndexGenerated;
    }

    /// <summary>Places in the groups' lists, the same for the whole day: as many different ones as each group lets in.</summary>
    public List<List<int>> DrawKinds(List<ListWaveTypeInfo> groups)
    {
        bool isDrawn = ListMonsterTypeIndexGenerated.Count == groups.Count
            && ListMonsterTypeIndexGenerated.Zip(groups).All(draw => draw.First.TrueForAll(place => place >= 0 && place < draw.Second.listMonsterTypeInfo.Count));
        if (!isDrawn)
        {
            ListMonsterTypeIndexGenerated = groups.ConvertAll(Draw);
            ApplicationManager.enableSave = true;
        }
        return ListMonsterTypeIndexGenerated;
    }

    private static List<int> Draw(ListWaveTypeInfo group)
    {
        var left = group.listMonsterTypeInfo.ToList();
        for (int away = left.Count - group.DrawCount(); away > 0; away--)
            left.Remove(Weightable.Draw(left, type => 1f / Math.Max(type.weight, 1))!);
        return left.ConvertAll(group.listMonsterTypeInfo.IndexOf);
    }
}

public class DungeonPlayTracker
{
    public int chapter;
    public int stage;
    public int plays;
    public int losses;
}
