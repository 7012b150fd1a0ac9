using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells whoever starts a map without its card what that would have told: the words of a new chapter, and that another ship than theirs will fly.</summary>
public sealed class UIPanelTrialShip : IPopupController
{
    private Text txtStage;
    private Text txtFormation;
    private FormationUiLoader squad;
    private Button btnStart;

    private Func<bool> start;

    /// <summary>The way of the gold buttons into the story. Where a gate stands before the map, they lead there, and it opens.</summary>
    /// <param name="begin">Pays and goes.</param>
    public static void Play(int map, Func<bool> begin)
    {
        if (!DataManager.Instance.storyModeData.CanPlay(map))
            MainMenuScreenController.Current.GoToScreen(ScreenID.StoryMode);
        else
            ChapterWords.Say(map, Begin);

        void Begin()
        {
            if (DataManager.Instance.mountData.CanLend(DataManager.Instance.storyModeData.KnownMap(map).ShipTrialType))
                PopupManager.Instance.Open<UIPanelTrialShip>("popups/trial-ship", popup => popup.Init(map, begin));
            else
                begin();
        }
    }

    /// <summary>Of a button that does so.</summary>
    public static string CaptionOf(int map) => DataManager.Instance.storyModeData.CanPlay(map)
        ? Markup.Priced(Terms.Get("UI/Battle"), $"{Markup.Icon("stamina")} {StoryBattle.OfferOf(map).Stamina}")
        : Terms.Get("Battle/NextChapter");

    public void Init(int map, Func<bool> begin)
    {
        start = begin;
        var save = DataManager.Instance;
        var offer = StoryBattle.OfferOf(map);
        var ship = save.mountData.ShipFor(offer.Map);
        txtStage.Content = $"{offer.About}  {offer.Name}";
        txtFormation.Content = FBUtils.SafeStringFormat(Terms.Get("UI/MapDetailShipTrialDesc"), ship.levelEvolution, ship.myInfo.mountName);
        squad.Load(ship, save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail);
        btnStart.Caption = CaptionOf(map);
        TakeBackKey("UIPanelTrialShip_Hide", Close);
        Show();
    }

    public void ButtonStartOnClick() => start();
}
