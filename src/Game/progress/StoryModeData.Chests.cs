using System.Runtime.InteropServices;
using Cindertide.Engine;

namespace Cindertide.Game;

// The chests of each chapter, one track for the stars of the maps, one for those of the extra maps.
public partial class StoryModeData
{
    private List<ChapterRewardUnlockData> _listChapterRewardUnlockData = [];
    private List<ChapterRewardUnlockData> _listChapterRewardExtraUnlockData = [];

    public List<ChapterRewardUnlockData> ListChapterRewardUnlockData => _listChapterRewardUnlockData ??= [];

    public List<ChapterRewardUnlockData> ListChapterRewardExtraUnlockData => _listChapterRewardExtraUnlockData ??= [];

    /// <summary>The first chapter whose chests are not all claimed; the last one when they are. -1 before the first look.</summary>
    public int currentStageReward => ChapterToClaim(ListChapterRewardUnlockData, chapter => chapter.ListRewardChest.Count) ?? Chapters.Count - 1;

    /// <summary>The same for the extra chests; when all are claimed, the last chapter that has any.</summary>
    public int currentStageRewardExtra => ChapterToClaim(ListChapterRewardExtraUnlockData, chapter => chapter.ListRewardExtraChest.Count)
        ?? Math.Max(Chapters.FindLastIndex(chapter => chapter.ListRewardExtraChest.Count > 0), 0);

    /// <summary>The first chest that the stars of the maps have not opened yet; null when they have opened all.</summary>
    public RewardUnlockInfo? NextChest => Chapters.SelectMany(chapter => chapter.ListRewardChest).FirstOrDefault(chest => chest.StarNeedUnlockReward > GetTotalStars());

    /// <summary>Something on the world map waits for a click. Before the first look at the map, the gift of the first chapter is still to be drawn.</summary>
    public bool HasRewardOnMap => ListChapterRewardUnlockData.Count == 0 || FindReward() >= 0;

    /// <summary>Whoever has won nothing yet is led into the battle alone.</summary>
    public NoticeBadgeType Notice => currentMap > 0 && HasRewardOnMap ? NoticeBadgeType.Red : NoticeBadgeType.None;

    /// <summary>Chests for the stars of side isles come into view later than the isles. Until then they wait without a word.</summary>
    public static bool ShowsExtraChests => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.ChestExtraMap);

    private List<ChapterRewardUnlockData> ShownExtraTracks => ShowsExtraChests ? ListChapterRewardExtraUnlockData : [];

    /// <summary>Where a chest waits that the stars have opened; -1 without one.</summary>
    public int ChapterOfChest
    {
        get
        {
            CheckForRewardChestCanUnlock();
            return ListChapterRewardUnlockData.Concat(ShownExtraTracks).FirstOrDefault(static chapter => chapter.CountUnlocked() > 0)?.ID ?? -1;
        }
    }

    /// <summary>The first chapter where a chest, a gift or a find on the way waits; -1 without one.</summary>
    public int FindReward()
    {
        for (int i = 0; i <= Math.Min(lastCurrentStage, Chapters.Count - 1); i++)
        {
            if (HasReward(i))
                return i;
        }
        return -1;
    }

    /// <summary>The same for whoever looks at a chapter; -1 also while that one has something itself.</summary>
    public int FindRewardElsewhere(int stage) => HasReward(stage) ? -1 : FindReward();

    private bool HasReward(int stage)
    {
        if (HasChest(ListChapterRewardUnlockData) || HasChest(ShownExtraTracks) || GiftOf(stage) != null)
            return true;
        int first = GetMapIndexByStageIndexAndSubMapIndex(stage, 0);
        return Enumerable.Range(first, Chapters[stage].mapInfoPath.Count).Any(map =>
            map < currentMap && IsContainNextNodeReward(map) && !ListNodeRewards.Exists(reward => reward.parentStageId == map && reward.isClaimed));

        bool HasChest(List<ChapterRewardUnlockData> track) => track.Find(record => record.ID == stage)?.CountUnlocked() > 0;
    }

    /// <summary>Opens to the player every chest that the stars suffice for, in order.</summary>
    public void CheckForRewardChestCanUnlock()
    {
        var chapters = Chapters;
        int total = GetTotalStars(), extra = GetTotalExtraStageStars();
        for (int i = 0; i < chapters.Count; i++)
        {
            Unlock(ListChapterRewardUnlockData, i, chapters[i].ListRewardChest, total);
            Unlock(ListChapterRewardExtraUnlockData, i, chapters[i].ListRewardExtraChest, extra);
        }
    }

    /// <summary>The gift of the first chapter comes by itself when its first map is won; those of later ones wait on the world map. Null when there is nothing to give.</summary>
    public List<WSRewardData>? Welcome() => currentMap > 0 ? GiftOf(0)?.Take() : null;

    /// <summary>The gift of a chapter that was reached. Null when it is taken, or there is none.</summary>
    public ChapterInstantReward? GiftOf(int stage) =>
        stage <= lastCurrentStage && ListChapterRewardUnlockData.Find(chapter => chapter.ID == stage)?.instantReward is { isClaimed: false, rewards.Count: > 0 } gift ? gift : null;

    /// <summary>Null when every chest of the track is claimed.</summary>
    private static int? ChapterToClaim(List<ChapterRewardUnlockData> track, Func<StageMapStoryModeInfo, int> chestsOf)
    {
        for (int i = 0; i < Chapters.Count; i++)
        {
            int chests = chestsOf(Chapters[i]);
            if (chests == 0)
                continue;
            if (track.Find(chapter => chapter.ID == i) is not { } record)
                return -1;
            if (record.CountClaimed() < chests)
                return i;
        }
        return null;
    }

    private static void Unlock(List<ChapterRewardUnlockData> track, int stage, List<RewardUnlockInfo> chests, int stars)
    {
        var record = track.Find(chapter => chapter.ID == stage);
        if (record == null)
            track.Add(record = new(stage));
        if (record.IsOpened.Count > chests.Count)
            record.IsOpened.RemoveRange(chests.Count, record.IsOpened.Count - chests.Count);
        while (record.IsOpened.Count < chests.Count && stars >= chests[record.IsOpened.Count].StarNeedUnlockReward)
            record.Unlock();
    }
}

/// <summary>How many of a chapter's chests can be opened, and which are.</summary>
public class ChapterRewardUnlockData
{
    private int _id;
    private List<bool> _isOpened = [];
    private ChapterInstantReward _instantReward;

    public ChapterRewardUnlockData()
    {
    }

    public ChapterRewardUnlockData(int id)
    {
        _id = id;
        ValidateData();
    }

    public int ID => _id;

    /// <summary>What the chapter gives whoever reaches it.</summary>
    public ChapterInstantReward instantReward => _instantReward;

    /// <summary>One entry for each chest that the stars have opened to the player; true when it is claimed.</summary>
    public List<bool> IsOpened => _isOpened ??= [];

    /// <summary>The first chest that waits to be claimed; 0 when none does.</summary>
    public int CurrentUnlocked() => Math.Max(IsOpened.IndexOf(false), 0);

    /// <summary>The stars have opened it, and nobody has taken it.</summary>
    public bool IsReady(int place) => place >= 0 && place < IsOpened.Count && !IsOpened[place];

    public int CountClaimed() => IsOpened.Count(claimed => claimed);

    public int CountUnlocked() => IsOpened.Count(claimed => !claimed);

    public void Unlock()
    {
        IsOpened.Add(false);
        ApplicationManager.LogEvent("treasure_chest_complete", ("chapter", _id), ("chest_lvl", IsOpened.Count), ("current_lvl", DataManager.Instance.storyModeData.currentMap));
    }

    public void Claim(bool isExtraChest, int place)
    {
        if (!IsReady(place))
            return;
        IsOpened[place] = true;
        ApplicationManager.LogEvent("treasure_chest_unlock", ("chapter", _id), ("chest_lvl", CountClaimed()),
            ("current_lvl", DataManager.Instance.storyModeData.currentMap), ("is_extra_chest", isExtraChest));
    }

    /// <summary>All that were claimed wait again.</summary>
    public void ResetOpened() => CollectionsMarshal.AsSpan(IsOpened).Clear();

    /// <summary>Claimed, without what it holds.</summary>
    public void ForceOpenAt(int place)
    {
        if (place >= 0 && place < IsOpened.Count)
            IsOpened[place] = true;
    }

    /// <summary>Draws the chapter's gift, again whenever its author or operators have changed what it is drawn from.</summary>
    public void ValidateData()
    {
        if (GameInformation.instance.mapStoryModeInfo.listStageInfo.ElementAtOrDefault(_id) is not { } chapter)
            return;
        string pool = chapter.PoolOfOperators;
        // Gifts of former days counted the operators' texts instead of keeping them.
        if (_instantReward is { pools.Count: 0 } && _instantReward.v > chapter.instantRewardVersion && pool != "")
            _instantReward.pools.Add(pool);
        if (_instantReward?.v >= chapter.instantRewardVersion && (pool == "" || _instantReward.pools.Contains(pool)))
            return;
        int row = -1;
        var chance = new Random(World.Current.Random.Range(0, int.MaxValue));
        _instantReward = new()
        {
            rewards = chapter.RandomRewardPoolAt(chance, chance.NextSingle(), ref row),
            v = chapter.instantRewardVersion,
            pools = [.. _instantReward?.pools ?? [], pool],
        };
        ApplicationManager.enableSave = true;
    }
}

public class ChapterInstantReward
{
    public List<WSRewardData> rewards = [];
    public bool isClaimed;

    /// <summary>Version of the author's pool that it was drawn from.</summary>
    public int v;

    /// <summary>Texts of the operators that the player has had a gift from. One that comes back brings no second one.</summary>
    public List<string> pools = [];

    /// <summary>Marks it; whoever calls gives what it holds.</summary>
    public List<WSRewardData> Take()
    {
        isClaimed = true;
        return rewards;
    }
}
