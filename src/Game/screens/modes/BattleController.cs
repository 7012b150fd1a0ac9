using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The hub of all ways to fly. The story is the gold way on, the others wait below it.</summary>
public sealed class BattleController : PanelController
{
    private List<BattleButtonController> cards = [];
    private ScrollView scrollView;
    private Button btnStory;
    private Image imgShip;

    /// <summary>Whose flight the player comes for: it is shown first.</summary>
    private IEventData? sought;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        imgShip.Picture = DataManager.Instance.mountData.currentMountDetail.GetCurrentModelInfo().icon;
        btnStory.Caption = UIPanelTrialShip.CaptionOf(HomePanelController.NextMap);
        ShowCards();
        Soon(ShowLast);
    }

    protected override void ShowChanges() => ShowCards();

    /// <summary>Each mode looks for its next battle.</summary>
    private void ShowCards()
    {
        int place = 0;
        foreach (var card in cards)
        {
            Soon(() =>
            {
                card.OnClick = OnClickMode;
                place += card.Show(place) ? 1 : 0;
            });
        }
    }

    public void Seek(IEventData run) => sought = run;

    public BattleButtonController? CardOf(GamePlayMode mode) => cards.Find(card => card.Mode == mode);

    public void OnStoryModeClick()
    {
        int map = HomePanelController.NextMap;
        UIPanelTrialShip.Play(map, () => Start(() => BattleStart.Story(map)));
    }

    public void OnCloseClick() => Menu.GoBack();

    /// <summary>Who flies from one of these screens comes back to it.</summary>
    public static bool Start(Func<bool> begin)
    {
        var from = MainMenuScreenController.instance?.Place;
        if (!begin())
            return false;
        MainMenuScreenController.OpensWith = ScreenTable.IdOf(from) ?? ScreenID.Modes;
        return true;
    }

    /// <summary>What the player comes for comes into view, or else the mode that was flown last.</summary>
    private void ShowLast()
    {
        scrollView.NormalizedPosition = new(0, 1);
        var last = DataManager.Instance.battleDefaultTab;
        var run = sought;
        sought = null;
        // Flights of events have no tab of their own.
        if (cards.Find(card => card.Object.Active && (run != null ? card.Battle.Event == run : last == BattleDefaultTab.Story ? card.Mode == GameSetting.gamePlayMode : card.Battle.Tab == last)) is not { } card)
            return;
        scrollView.Content.RebuildNow();
        scrollView.Reveal(card.Object.Frame!);
    }

    private static void OnClickMode(BattleButtonController card)
    {
        if (!card.Battle.IsUnlocked)
            PopupManager.Instance.CreateToast(FBUtils.GetUnlockAtStageText(card.Battle.OpensAt));
        else if (!card.OpenScreen())
            PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(card.Mode, card.Art));
    }
}
