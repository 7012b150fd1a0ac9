using Cindertide.Engine;

namespace Cindertide.Game;

// What the first week pays, and where it goes when nobody takes it.
public partial class MetaEvent_NewbieQuest : IDeals
{
    /// <summary>A week.</summary>
    private const int MailTime = 604800;

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.metaEvent_NewbieQuest is { daySaveData: { } days, TotalMilestone: { } prizes } quest
        ? [.. days.Take(quest.GetCurrentDay() + 1).SelectMany(day => day.missionDetail).Select(mission => mission.Reward), .. prizes.Select(quest.ClaimTotalMinestone)]
        : [];

    static void IDeals.Prepare()
    {
        var save = DataManager.Instance;
        var quest = save.metaEvent_NewbieQuest = new();
        quest.Init();
        quest.startEventTime = Now.AddDays(1 - totalDayQuest);
        foreach (var mission in quest.daySaveData!.SelectMany(day => day.missionDetail))
            mission.currentValue = mission.GetRealTargetValue();
        save.inventoryData.AddStackableItem(ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST, Config.milestoneData[^1].tokenRequire);
    }

    /// <summary>Open once the badges are there. They are not spent.</summary>
    public Deal ClaimTotalMinestone(EventNewbieQuestMilestoneSaveData prize) => new("first-week", prize.index)
    {
        Goods = [.. (prize.GetInfo()?.rewards ?? []).Select(DeepCopy.Of)],
        Left = () => prize.IsReady ? 1 : 0,
        Mark = () => prize.IsClaimed = true,
        Log = new("newbie-event", "claim-milestone", "claim-reward", "null"),
    };

    /// <summary>When the time is over: what was earned and not taken comes by mail, and the rest is forgotten.</summary>
    public void ValidateEndEvent()
    {
        if (IsStillActive || daySaveData == null)
            return;
        AddRewardAfterEnd();
        (endedDays, endedPrizes) = (daySaveData, TotalMilestone);
        (daySaveData, TotalMilestone, loggedEventIndex) = (null, null, null);
        DataManager.Save(saveInBackground: true, forceSave: false);
    }

    /// <summary>Once the date is known for sure.</summary>
    public void ForgetLists()
    {
        if (!IsStillActive)
            (endedDays, endedPrizes) = (null, null);
    }

    /// <summary>After badges have come: one prize more is in reach.</summary>
    public void ReportMilestone()
    {
        loggedEventIndex ??= [];
        var prizes = Config.milestoneData;
        int reached = Enumerable.Range(0, prizes.Count).LastOrDefault(place => prizes[place].tokenRequire <= Tokens && !loggedEventIndex.Contains(place), -1);
        if (reached < 0)
            return;
        var save = DataManager.Instance;
        ApplicationManager.LogEvent("ScoreMileStone", ("item_id", prizes[reached].tokenRequire), ("day_active", save.playerData.DayActiveCount),
            ("player_lv", save.playerData.level), ("stage_id", save.storyModeData.currentMap));
        loggedEventIndex.Add(reached);
    }

    /// <summary>The badges first: they can still complete a prize. Of each item there is one letter for all missions.</summary>
    private void AddRewardAfterEnd()
    {
        var done = daySaveData!.SelectMany(day => day.missionDetail).Where(mission => mission.CanBeClaimed).ToList();
        var earned = done.SelectMany(mission => mission.Reward.Goods).ToList();
        done.ForEach(static mission => mission.isClaimedReward = true);
        var items = earned.Where(reward => reward.item != null).GroupBy(reward => reward.item.infoId).ToDictionary(kind => kind.Key, kind => kind.Sum(reward => reward.item.quantity));
        if (items.Remove(ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST, out int tokens))
            DataManager.Instance.inventoryData.AddStackableItem(ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST, tokens, new("newbie-quest", "null", "claim-reward", "null"));
        ReportMilestone();
        var prizes = (TotalMilestone ?? []).FindAll(static prize => prize.IsReady);
        List<WSRewardData> letters =
        [
            .. earned.Where(reward => reward.item == null),
            .. prizes.SelectMany(static prize => prize.GetInfo()!.rewards).Select(DeepCopy.Of),
            .. items.Select(kind => new WSRewardData(new StackableItemData(kind.Key, kind.Value))),
        ];
        prizes.ForEach(static prize => prize.IsClaimed = true);
        foreach (var reward in letters)
            DataManager.Instance.mailBoxData.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.EventNewbie, reward, MailTime);
    }
}
