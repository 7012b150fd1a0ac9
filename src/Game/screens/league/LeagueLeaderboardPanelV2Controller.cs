using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The week's best endless flights: the first three, the player's own league, the pilots around them, and the way to a better score.</summary>
public sealed class LeagueLeaderboardPanelV2Controller : PanelController
{
    private const float RiseTime = 0.25f, Pause = 0.07f;

    private List<LeaguePodium> podiums = [];
    private LeagueMetaUi element;
    private CDTimeView clock;
    private ScrollView scrollView;
    private Template rowPrefab;
    private Button btnBattle;

    // The player's league, and the way to the next one.
    private Image imgLeague;
    private Image imgNextLeague;
    private Text txtLeague;
    private Text txtMissing;
    private Slider way;
    private Text txtWay;

    private readonly List<LeagueRow> rows = [];

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Soon(() => StartRoutine(Show()));
    }

    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        EventSystemServiceStatic.DispatchAll(GameConstant.OnStoryModeOnGlowRewardChest);
        ApplicationManager.instance.ClearLoadLeaderboardOnFinishedCallback();
    }

    /// <summary>A new board comes by itself.</summary>
    protected override void ShowChanges() => Lay(Save.leaderboardDataV2, goesToOwn: false);

    /// <summary>The board as it was, then as it is now.</summary>
    public IEnumerator Show()
    {
        Lay(Save.leaderboardDataV2);
        bool isLoaded = false;
        ApplicationManager.instance.CheckAndLoadLeaderboard(league =>
        {
            isLoaded = true;
            Lay(league);
        });
        while (!isLoaded)
            yield return null;
        for (int i = podiums.Count - 1; i >= 0; i--)
        {
            podiums[i].Rise(RiseTime);
            yield return Wait.RealSeconds(Pause);
        }
        if (!Save.needShowEndlessModeTutorial)
            yield break;
        // A press can have opened something while the league was on its way.
        while (PopupManager.Instance.HasActivePopup)
            yield return null;
        Save.needShowEndlessModeTutorial = false;
        ApplicationManager.enableSave = true;
        Dialogue_Manager.StartShowDialogueList(GameInformation.instance.dialogueLeagueTutorial);
    }

    /// <summary>After a developer has chosen another season.</summary>
    public void ShowFromTest() => StartRoutine(Show());

    public void OnButtonCloseClicked() => Menu.GoBack();

    public void OnButtonPrizesClicked() => Menu.Open<LeagueSeasonPrizesController>("screens/league/prizes");

    public void OnButtonBattleClicked() => Fly();

    public static void Fly()
    {
        if (BattleStart.Endless())
            MainMenuScreenController.OpensWith = ScreenID.LeaderboardLeague;
    }

    internal static string BattleCaption => Markup.Priced(Terms.Get("UI/Battle"), $"{Markup.Icon("stamina")} {GameInformation.instance.endlessModeInfo.energyCost}");

    internal static void ShowTimeLeft(CDTimeView clock)
    {
        clock.Load(Save.leaderboardDataV2.leagueEndDate);
        clock.Play();
    }

    /// <param name="goesToOwn">To the player's row.</param>
    private void Lay(LeaderboardDataV2 league, bool goesToOwn = true)
    {
        element.Show();
        ShowTimeLeft(clock);
        ShowLeague();
        btnBattle.Caption = BattleCaption;
        for (int i = 0; i < podiums.Count; i++)
            podiums[i].SetData(league.leaderboards.ElementAtOrDefault(i));
        var others = league.leaderboards.Skip(podiums.Count).ToList();
        rows.Show(others.Count, rowPrefab, scrollView.Content.Object, (row, i) => row.SetData(others[i]));
        scrollView.Content.RebuildNow();
        if (goesToOwn && others.FindIndex(row => row.isMe) is >= 0 and var own)
            scrollView.Center(rows[own].Object.Frame!, atOnce: true);
    }

    private void ShowLeague()
    {
        var prizes = SeasonV2PrizeInfos.Instance.prizes;
        float best = Save.bestScoreInWeek2;
        var now = SeasonV2PrizeInfos.Instance.Reached(best);
        var next = prizes.ElementAtOrDefault(prizes.IndexOf(now!) + 1);
        imgLeague.Picture = now!.icon;
        txtLeague.Content = now.myName;
        imgNextLeague.Object.Active = next != null;
        imgNextLeague.Picture = next?.icon;
        txtMissing.Content = best <= 0 ? Terms.Get("Leaderboard/NotYet") : next == null ? ""
            : FBUtils.SafeStringFormat(Terms.Get("Leaderboard/ToGo"), AbbrevationUtility.AbbreviateAmount((long)(next.minScore - best)));
        way.Value = next == null ? 1 : best / next.minScore;
        string score = AbbrevationUtility.AbbreviateAmount((long)best);
        txtWay.Content = next == null ? score : string.Create(CultureInfo.InvariantCulture, $"{score}/{AbbrevationUtility.AbbreviateAmount((long)next.minScore)}");
    }
}

/// <summary>One of the first three.</summary>
public sealed class LeaguePodium : Component
{
    private Image ship;
    private Text txtName;
    private Text txtScore;

    public void SetData(WSLeaderBoardItem? pilot)
    {
        Object.Active = pilot != null;
        if (pilot == null)
            return;
        ship.Picture = LeagueRow.PictureOf(pilot);
        txtName.Content = LeagueRow.NameOf(pilot);
        txtScore.Content = Markup.Score(pilot.score);
    }

    /// <summary>The ship lands.</summary>
    public void Rise(float seconds)
    {
        if (!Object.Active)
            return;
        AudioManager.PlaySound("ui/podium");
        Tween.KillAll(ship.Object);
        ship.Object.LocalScale = new(0.6f);
        Tween.Scale(ship.Object, 1, seconds).Eased(Ease.OutBack).InRealTime();
    }
}

/// <summary>The element of the season, whose enemies are tougher, and the one that beats it.</summary>
public sealed class LeagueMetaUi : Component
{
    private Image icon;
    private Text txtWeek;
    private Text txtBring;

    public void Show()
    {
        var element = LeagueSeasonMetaData.Instance.GetConstant().GetCurrentElementBoost();
        Object.Active = GameInformation.instance.EnableLeagueMeta() && element != ICharacterController.Element.unknown;
        if (!Object.Active)
            return;
        icon.Picture = Assets.Load<Picture>($"ui/icons/{element}");
        txtWeek.Content = Terms.Get($"Leaderboard/Week_{element}");
        txtBring.Content = Terms.Get($"Leaderboard/Bring_{Beats(element)}");
    }

    public void OnButtonClicked() => PopupManager.Instance.CreatePopupElementInfo();

    private static ICharacterController.Element Beats(ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.fire => ICharacterController.Element.water,
        ICharacterController.Element.wood => ICharacterController.Element.fire,
        _ => ICharacterController.Element.wood,
    };
}
