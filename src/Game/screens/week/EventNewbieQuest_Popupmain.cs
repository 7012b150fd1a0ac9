using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The first week: a page of missions for each day, and the prizes that the badges of all days lead to.</summary>
public sealed class EventNewbieQuest_Popupmain : PanelController
{
    private const float TimeToCheck = 1;

    private static readonly Wait second = Wait.RealSeconds(TimeToCheck);

    private EventFrame frame;

    /// <summary>Stands in place of the time left, when that is over, and tells of the day that is added.</summary>
    private CDTimeView endedText;

    private PrizeWay way;
    private List<EventNewbieQuest_DayButton> dayButtons = [];
    private MissionList missions;

    private int selectedDayTab;

    /// <summary>When the missions were last shown.</summary>
    private int dayWhenOpenPopup;

    /// <summary>What a newcomer does first, if an egg waits in a nest.</summary>
    public DailyMissionListRowController? MissionOfEggs => !DataManager.Instance.inventoryData.eggStoreData.HasEggs ? null : missions.Find(MissionInfomation.MissionValueType.OpenEgg, MissionInfomation.MissionValueType.HatchEgg);

    private static MetaEvent_NewbieQuest? Quest => DataManager.Instance.metaEvent_NewbieQuest is { IsOnHome: true } quest ? quest : null;

    /// <summary>With the missions of today; when all days are over, with the last one on which a prize waits.</summary>
    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        if (Quest is not { } quest)
            return;
        quest.ValidateQuest();
        int left = IsEnded(quest) ? quest.daySaveData!.FindLastIndex(day => day.missionDetail.Exists(mission => mission.CanBeClaimed)) : -1;
        selectedDayTab = left >= 0 ? left : Math.Min(quest.GetCurrentDay(), dayButtons.Count - 1);
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        if (Quest is not { } quest)
        {
            StartRoutine(Leave());
            return;
        }
        quest.ValidateQuest();
        dayWhenOpenPopup = quest.GetCurrentDay();
        bool isEnded = IsEnded(quest);
        endedText.Object.Active = isEnded;
        endedText.Load(quest.Ends!.Value);
        endedText.Play();
        frame.Show(Terms.Get("Events/RookieEvent"), ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST, quest.Ends!.Value, PanelWillAppear);
        frame.Rules.Object.Active = !isEnded;
        Soon(Refresh);
    }

    protected override void ShowChanges() => Refresh();

    public void OnCloseClicked() => MainMenuScreenController.Current.GoBack();

    public void OnInformationClicked() => PopupManager.Instance.CreatePopupMessage(Terms.Get("Events/RookieEvent"), Terms.Get("Events/RookieEventDesc"), Constant.kOk);

    /// <summary>One that has not come yet says when it does.</summary>
    public void OnClickDayTab(int day)
    {
        if (Quest is not { } quest)
            return;
        if (quest.GetCurrentDay() < day)
        {
            PopupManager.Instance.CreateToast(FBUtils.SafeStringFormat(Terms.Get("UI/UnlockInNewbieEvent"), TimeLeft.Text(quest.GetTimeCDDay(day))));
            return;
        }
        selectedDayTab = day;
        Refresh();
    }

    protected override void OnCreated()
    {
        frame = Object.GetInChildren<EventFrame>(includeInactive: true)!;
        (frame.Back.Click, frame.Rules.Click) = (OnCloseClicked, OnInformationClicked);
        frame.Plus.Object.Active = false;
        way.Claimed = Claim;
        missions.PlaceOf = GoodsFlight.PursesBeside(Object);
        missions.Changed = () =>
        {
            Quest?.ReportMilestone();
            Refresh();
        };
        for (int i = 0; i < dayButtons.Count; i++)
        {
            int day = i;
            dayButtons[i].onClickCallback = () => OnClickDayTab(day);
        }
    }

    protected override void OnEnabled() => StartRoutine(FollowDays());

    private static bool IsEnded(MetaEvent_NewbieQuest quest) => DateTimeHelper.Instance.GetTimeNow() >= quest.endQuestDay;

    /// <summary>A new day opens before the player's eyes, and after the last one the screen closes.</summary>
    private System.Collections.IEnumerator FollowDays()
    {
        while (true)
        {
            yield return second;
            if (Quest?.GetCurrentDay() != dayWhenOpenPopup && !PopupManager.Instance.HasActivePopup)
                Safely.Do(PanelWillOpen, PanelWillAppear);
        }
    }

    private System.Collections.IEnumerator Leave()
    {
        yield return null;
        DataManager.Instance.metaEvent_NewbieQuest?.ValidateEndEvent();
        OnCloseClicked();
    }

    private void Claim(int prize)
    {
        if (Quest is not { } quest)
            return;
        Purchase.Start(quest.ClaimTotalMinestone(quest.TotalMilestone![prize]), given =>
        {
            if (given != null)
                Moment.Play("prize-taken", way.Steps[prize].Object, Refresh);
            else
                Refresh();
        });
    }

    private void Refresh()
    {
        if (Quest is not { } quest)
            return;
        int today = quest.GetCurrentDay();
        for (int i = 0; i < dayButtons.Count; i++)
            dayButtons[i].Load(i, quest.daySaveData!.ElementAtOrDefault(i)?.missionDetail ?? [], isOpen: i <= today, isChosen: i == selectedDayTab);
        way.Show([.. quest.TotalMilestone!.Where(prize => prize.GetInfo() != null).Select(PrizeOf)], MetaEvent_NewbieQuest.Tokens);
        var shown = quest.daySaveData![selectedDayTab].missionDetail.ToLookup(mission => mission.IsExpired() && !mission.IsCompleted());
        missions.Show(shown[false], next: shown[true]);
        MainMenuScreenController.Current.CalculateNotificationBadge();
    }

    private static Prize PrizeOf(EventNewbieQuestMilestoneSaveData prize)
    {
        var info = prize.GetInfo()!;
        return new(info.tokenRequire, info.rewards, prize.IsClaimed ? PrizeState.Taken : prize.CanClaim() ? PrizeState.Ready : PrizeState.Ahead, $"{info.tokenRequire}");
    }
}
