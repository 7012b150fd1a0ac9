using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The season: its name, how far the player is, the missions of the day, and what each level gives.</summary>
public sealed class SeasonPassPanel : PanelController
{
    private enum Page
    {
        Today,
        Rewards,
    }

    private const int SeasonNames = 12;

    private SeasonBand band;
    private LevelBattlePassBarController horizontalProgressBar;
    private CDTimeView timeEndText;

    /// <summary>The tabs in the order of <see cref="Page"/>.</summary>
    private TabPages tabs;
    private SeasonMissionsPage missions;
    private SeasonRewardsPage rewards;

    private Page page;

    private static DataManager Save => DataManager.Instance;

    private static SeasonPassData Pass => Save.playerData.seasonPassData;

    /// <summary>Names come again after a year.</summary>
    public static string NameOf(int season) => Terms.Get(FBUtils.SafeStringFormat("UI/BattlePassName{0}", NumberOf(season)));

    public static int NumberOf(int season) => season > 0 ? (season - 1) % SeasonNames + 1 : 1;

    public static int GetTotalUnclaimedBPPoints() => Save.missionData.dailyMissionIsOn ? Save.missionData.UnclaimedSeasonPoints : 0;

    /// <summary>"Rookie Pass 1".</summary>
    public static string NameOf(SeasonTrack track) => $"{Terms.Get(Pass.IsStarterSeasonPass ? "UI/Rookie Pass" : "UI/Veteran Pass")} {(int)track}";

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        page = Pass.justUnlocked && Pass.ReadySteps > 0 ? Page.Rewards : Page.Today;
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Pass.rewards.ForEach(step => step.CheckRewardData());
        Soon(Refresh);
    }

    protected override void ShowChanges()
    {
        ShowHead();
        if (page == Page.Today)
            missions.Refresh();
        else
            rewards.LookAgain();
        ShowBadges();
        horizontalProgressBar.CountUp();
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        horizontalProgressBar.CountUp();
    }

    public void OnBackKey() => MainMenuScreenController.Current.GoBack();

    public void OnPointBuyOpenClicked() => PopupManager.Instance.Open<SeasonPointPurchaseDetailController>("popups/season-points", popup => popup.Init(horizontalProgressBar.Object, rewards.Look));

    public void OnSeasonInformationClicked()
    {
        PopupManager.Instance.CreatePopupMessage(Terms.Get("UI/Battle Pass"), Terms.Get("UI/BattlePassInfoScreen"), Constant.kOk);
        ApplicationManager.LogEvent("battle_pass_info_open", ("battle_pass_season_id", Pass.ID), ("player_lv", Save.playerData.level));
    }

    /// <summary>On both pages.</summary>
    public void ShowBadges()
    {
        var badges = Object.GetOrAdd<NoticeBadgeManager>();
        badges.HideAllBadges();
        if (Pass.ReadySteps > 0)
            badges.ShowBadgeOnPanel(tabs.Tabs[(int)Page.Rewards].Object.Frame!, NoticeBadgeType.Green);
        if (missions.HasReward)
            badges.ShowBadgeOnPanel(tabs.Tabs[(int)Page.Today].Object.Frame!, NoticeBadgeType.Green);
    }

    protected override void OnCreated()
    {
        tabs.Chosen = chosen => Open((Page)chosen);
        missions.Window = rewards.Window = this;
    }

    /// <summary>Where season points go.</summary>
    internal SceneObject? PlaceOf(ItemInfo.ItemID item) => item == ItemInfo.ItemID.SeasonPoint ? horizontalProgressBar.Object : null;

    private void Refresh()
    {
        ShowHead();
        Open(page);
    }

    private void ShowHead()
    {
        band.Show(Pass.ID);
        horizontalProgressBar.Coming = 0;
        timeEndText.Load(DateTimeHelper.Instance.ShownEnd(Save.nextSeasonPassDate), BeginSeason);
        timeEndText.Play();
    }

    private void Open(Page shown)
    {
        page = shown;
        tabs.Show((int)page);
        if (page == Page.Today)
            missions.Refresh();
        else
            rewards.Refresh();
        ShowBadges();
    }

    /// <summary>The season has ended before the player's eyes: what he left behind lies in the mail by now.</summary>
    private void BeginSeason()
    {
        Save.ValidatePreSeasonPassData();
        Moment.Play("band-changes", band.Object, Refresh);
        PopupNewSeason.TellIfNew();
    }
}
