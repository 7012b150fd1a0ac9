using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Before a battle of any mode: who waits there, what a victory brings, and whether the squad is up to it.</summary>
public sealed class UIPanelStoryMapDetail : IPopupController
{
    /// <summary>At full size.</summary>
    private const int CellsInRow = 4;

    private Text txtTitle;
    private Text txtStage;

    /// <summary>Pictures behind the foes: the sky of the story, or the one of another mode.</summary>
    private Image imgScene, imgMode;

    private UIMonserList_Controller monsters;
    private UITrialList_Controller trials;
    private SceneObject elementsPanel;
    private List<Image> elements = [];
    private List<UIStarItem> challenges = [];

    /// <summary>Words and caption that stand in place of goals, and below the foes where there are goals as well.</summary>
    private Text txtWords, txtCaption;

    private Text txtReward;
    private SceneObject rewardHolder;
    private Template rewardCellPrefab;
    private FormationUiLoader squad;

    /// <summary>One of the squad can be made stronger at once.</summary>
    private SceneObject squadBadge;

    private Text txtShip;
    private Text txtLevel;

    /// <summary>The levels of the two drones, below them.</summary>
    private Text txtLeftLevel, txtRightLevel;
    private Text txtAdvised;
    private Button btnStart;
    private Button btnHangar;

    /// <summary>Pictures of the stars: those of the story, and those of the stages beside it.</summary>
    private Picture sprStar, sprExtraStar;

    /// <summary>The place of the way into the battle.</summary>
    private float besideHangar;

    private readonly List<RewardCellController_v2> cells = [];
    private Func<bool> start;

    /// <summary>Null when there is no such battle any more.</summary>
    private Func<ModeOffer?> offered;

    private Action<ModeOffer> fill;

    /// <summary>A map of the story.</summary>
    /// <param name="extra">One of the stages beside it; -1 for the map itself.</param>
    public void Init(int map, int extra = -1) =>
        Open(() => StoryBattle.OfferOf(map, extra), offer => Fill(offer, null, extra < 0 ? sprStar : sprExtraStar, null), () => BattleStart.Story(map, extra));

    /// <summary>The next battle of another mode. An event can end while the player still thinks about it.</summary>
    public void Init(GamePlayMode mode, Picture? art)
    {
        var battle = BattleMode.Of(mode);
        string name = battle.Offer!.Name;
        Open(() => battle.Offer, offer => Fill(offer, art, sprStar, battle.Squad), () =>
        {
            if (battle.Offer != null)
                return BattleController.Start(() => BattleStart.Play(mode));
            Close();
            PopupManager.Instance.CreateToast(FBUtils.SafeStringFormat(Terms.Get("Events/IsOver"), name));
            return false;
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        besideHangar = btnStart.Object.Frame!.X;
    }

    protected override void ShowChanges()
    {
        // It can end while the player is elsewhere: the way into the battle says so.
        if (offered() is { } offer)
            fill(offer);
    }

    public SceneObject MainShip => squad.Object;

    public void ButtonStartOnClick() => start();

    public void ShowPopupInfoElement() => PopupManager.Instance.CreatePopupElementInfo();

    /// <summary>To the hangar, whose way out leads back to the card.</summary>
    public void PointerClickShip() => MainMenuScreenController.instance?.GoToScreen(ScreenID.PombrelDetail);

    public void PointerClickDrone() => MainMenuScreenController.instance?.GoToScreen(ScreenID.PetList);

    private void Open(Func<ModeOffer?> offer, Action<ModeOffer> show, Func<bool> begin)
    {
        (offered, fill, start) = (offer, show, begin);
        fill(offered()!);
        TakeBackKey("UIPanelStoryMapDetail_ButtonCloseClick", Close);
        Show();
    }

    /// <param name="flying">Null where the map says who flies.</param>
    private void Fill(ModeOffer offer, Picture? art, Picture star, SquadData? flying)
    {
        txtTitle.Content = offer.Name;
        txtStage.Content = offer.Hits is not { } hits ? offer.About
            : $"{offer.About}  {Markup.Coloured(FBUtils.SafeStringFormat(Terms.Get("UI/BonusStageWarning1Live"), hits), "#70FFED")}";
        imgScene.Object.Active = art == null;
        imgMode.Object.Active = art != null;
        imgMode.Picture = art;
        monsters.Show(offer.Map?.listEnemyInfo ?? []);
        trials.Show(offer.Map);
        ShowElements(offer.Element is { } element ? [element] : offer.Map?.Elements ?? []);
        txtWords.Content = offer.Goals.Count == 0 ? offer.Words : "";
        // Without a map there is room below, and mostly beside them.
        (txtWords.Object.Frame!.Size, txtWords.Object.Frame.AnchoredPosition) = offer switch
        {
            { Map: not null } => (new Vector2(360, 140), new Vector2(-94, 58)),
            { Element: not null } => (new(360, 220), new(-94, 18)),
            _ => (new(548, 220), new(0, 18)),
        };
        txtCaption.Content = offer.Goals.Count > 0 ? offer.Words : "";
        txtCaption.Object.Parent!.Active = txtCaption.Content != "";
        for (int i = 0; i < challenges.Count; i++)
        {
            challenges[i].Object.Active = i < offer.Goals.Count;
            if (i >= offer.Goals.Count)
                continue;
            challenges[i].StarImage = star;
            challenges[i].SetActive(offer.Stars.ElementAtOrDefault(i));
            challenges[i].Object.Find("Words")!.Get<Text>()!.Content = offer.Goals[i];
        }
        ShowRewards(offer);
        ShowSquad(offer, flying);
        btnStart.ShowPrice(Terms.Get("UI/Battle"), offer.Price, offer.HasTicket, btnStart.Role);
        btnStart.Interactable = offer.CanFly;
    }

    private void ShowElements(IReadOnlyList<ICharacterController.Element> present)
    {
        elementsPanel.Active = present.Count > 0;
        for (int i = 0; i < elements.Count; i++)
        {
            elements[i].Object.Active = present.Contains(ICharacterController.Elements[i]);
            elements[i].Picture = GameInformation.instance.commonSprites.IconOf(ICharacterController.Elements[i]);
        }
    }

    private void ShowRewards(ModeOffer offer)
    {
        txtReward.Content = offer.Rewards.Count == 0 ? "" : Terms.Get(offer.IsClaimed ? "Story/StillToWin" : offer.PaysAgain ? "Story/Reward" : "Story/FirstReward");
        int count = offer.Rewards.Count + (offer.NextChest != null ? 1 : 0);
        cells.Show(count, rewardCellPrefab, rewardHolder, (cell, i) =>
        {
            bool isChest = i == offer.Rewards.Count;
            cell.Object.Get<RewardCellClickController>()!.OverwriteOnClicked = isChest
                ? () => PopupManager.Instance.Open<PopupRewardList>("popups/reward-list", popup => popup.Init(offer.NextChest!.Rewards)) : null;
            if (isChest)
                ShowChest(cell, offer.NextChest);
            else
                cell.SetData(offer.Rewards[i]);
        });
        rewardHolder.LocalScale = new(MathF.Min(1, (float)CellsInRow / Math.Max(count, 1)));
    }

    /// <summary>With the stars that it still wants.</summary>
    private static void ShowChest(RewardCellController_v2 cell, RewardUnlockInfo? chest)
    {
        cell.LoadOther(Assets.Load<Picture>("ui/icons/chest-gold"), "", "");
        cell.SetTextQuantity($"<icon=ui/marks/star-full>{chest!.StarNeedUnlockReward - DataManager.Instance.storyModeData.GetTotalStars()}");
    }

    /// <summary>The ship that will fly: the player's, one that is lent, or the only one that may come here.</summary>
    private void ShowSquad(ModeOffer offer, SquadData? flying)
    {
        var save = DataManager.Instance;
        var own = save.mountData.currentMountDetail;
        var ship = flying?.mountDetail ?? save.mountData.ShipFor(offer.Map);
        var (left, right) = flying == null ? (save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail) : (flying.leftPet, flying.rightPet);
        squad.Load(ship, left, right);
        (txtLeftLevel.Content, txtRightLevel.Content) = (LevelOf(left), LevelOf(right));
        bool canTakeNextStep = ship == own && own.CanTakeNextStep;
        // Where all of the squad is lent, nothing from the hangar flies along.
        bool isLent = flying != null && !save.mountData.listMountDetail.Contains(ship);
        btnHangar.Object.Active = !isLent;
        btnStart.Object.Frame!.X = isLent ? 0 : besideHangar;
        squadBadge.Active = !isLent && (canTakeNextStep || ship == own && own.CanFeedToEvolve() || save.petData.CanMerge(left) || save.petData.CanMerge(right));
        txtShip.Content = offer.Map switch
        {
            { ShipRequired: not IMountInfo.MountType.None } => FBUtils.SafeStringFormat(Terms.Get("UI/BonusStageShipStart"), ship.myInfo.mountName),
            { ShipTrialType: var lent } when save.mountData.CanLend(lent) => FBUtils.SafeStringFormat(Terms.Get("UI/MapDetailShipTrialDesc"), ship.levelEvolution, ship.myInfo.mountName),
            _ => ship.myInfo.mountName,
        };
        bool isUpToIt = offer.AdvisedLevel is not { } advised || ship.level >= advised;
        txtLevel.Content = Markup.Coloured(FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), $"{ship.level}/{ship.levelMax}"), isUpToIt ? Markup.Gain : Markup.Lack);
        // Gold is the way that gains more. A star lifts no level: whoever went for it alone would come back to the same advice.
        bool growsFirst = canTakeNextStep && !isUpToIt;
        (btnStart.Role, btnHangar.Role) = growsFirst ? ("secondary", "primary") : ("primary", "secondary");
        (btnStart.IsMain, btnHangar.IsMain) = (!growsFirst, growsFirst);
        txtAdvised.Content = offer.AdvisedLevel is { } level ? $"{Terms.Get("Story/Advised")} {level}" : "";
    }

    private static string LevelOf(PetDetail? drone) => drone == null ? "" : $"{drone.level}/{drone.levelCap}";
}
