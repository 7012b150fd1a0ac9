namespace Cindertide.Game;

// The chests of each chapter, one track for the stars of the maps, one for those of the extra maps.
public partial class StoryModeData
{
    private List<ChapterRewardUnlockData> _listChapterRewardUnlockData = [];
    private List<ChapterRewardUnlockData> _listChapterRewardExtraUnlockData = [];

    public List<ChapterRewardUnlockData> ListChapterRewardUnlockData => _listChapterRewardUnlockData ??= [];

    public List<ChapterRewardUnlockData> ListChapterRewardExtraUnlockData => _listChapterRewardExtraUnlockData ??= [];

    /// <summary>The first chapter whose chests are not all claimed; the last one when they are. -1 before the first look.</summary>
    public int currentStageReward
    {
        get
        {
            var chapters = Chapters;
            for (int i = 0; i < chapters.Count; i++)
            {
                int chests = chapters[i].ListRewardChest.Count;
                if (chests == 0)
                    continue;
                var record = ListChapterRewardUnlockData.Find(chapter => chapter.ID == i);
                if (record == null)
                    return -1;
                if (record.CountClaimed() < chests)
                    return i;
            }
            return chapters.Count - 1;
        }
    }

    /// <summary>The same for the extra chests; when all are claimed, the last chapter that has any.</summary>
    public int currentStageRewardExtra
    {
        get
        {
            var chapters = Chapters;
            int last = 0;
            for (int i = 0; i < chapters.Count; i++)
            {
                int chests = chapters[i].ListRewardExtraChest.Count;
                if (chests == 0)
                    continue;
                var record = ListChapterRewardExtraUnlockData.Find(chapter => chapter.ID == i);
                if (record == null)
                    return -1;
                if (record.CountClaimed() < chests)
                    return i;
                last = i;
            }
            return last;
        }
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

    /// <summary>The gift of the first chapter, once, when its first map is won; later chapters give theirs when they open. Null when there is nothing to give.</summary>
    public List<WSRewardData> Welcome()
    {
        if (currentMap == 0 || ListChapterRewardUnlockData.Find(chapter => chapter.ID == 0) is not { hasWelcomed: false } record)
            return null;
        record.hasWelcomed = true;
        int row = -1;
        return Chapters[0].RandomRewardPoolAt(null, 0, ref row) is { Count: > 0 } gift ? gift : null;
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
public partial class ChapterRewardUnlockData
{
    private int _id;
    private List<bool> _isOpened = [];

    /// <summary>The chapter's gift was given.</summary>
    public bool hasWelcomed;

    public ChapterRewardUnlockData()
    {
    }

    public ChapterRewardUnlockData(int id)
    {
        _id = id;
        ValidateData();
    }

    public int ID => _id;

    /// <summary>One entry for each chest that the stars have opened to the player; true when it is claimed.</summary>
    public List<bool> IsOpened => _isOpened ??= [];

    /// <summary>The first chest that waits to be claimed; 0 when none does.</summary>
    public int CurrentUnlocked() => Math.Max(IsOpened.IndexOf(false), 0);

    public int CountClaimed() => IsOpened.Count(claimed => claimed);

    public int CountUnlocked() => IsOpened.Count(claimed => !claimed);

    public void Unlock()
    {
        IsOpened.Add(false);
        ApplicationManager.LogEvent("treasure_chest_complete", ("chapter", _id), ("chest_lvl", IsOpened.Count), ("current_lvl", DataManager.Instance.storyModeData.currentMap));
    }

    public void Claim(bool isExtraChest)
    {
        if (IsOpened.Count == 0)
            return;
        IsOpened[CurrentUnlocked()] = true;
        ApplicationManager.LogEvent("treasure_chest_unlock", ("chapter", _id), ("chest_lvl", CountClaimed()), ("current_lvl", DataManager.Instance.storyModeData.currentMap), ("is_extra_chest", isExtraChest));
    }

    public void ValidateData()
    {
    }
}
