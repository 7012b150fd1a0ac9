using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The stage of the hangar: a ship in its light between its drones. The front of the platform says how things stand with it.</summary>
public sealed class UIMountDetailMain_Controller : Component
{
    private const float timeToGiveWay = 0.2f;

    // Where the ship makes room for what lies beside it.
    private const float narrowScale = 0.83f;
    private const float narrowHeight = -4;

    private UIMountDetailBackground_Controller background = null!;
    private PanelNameTagController panelNameTagController = null!;
    private FormationUiLoader formationLoader = null!;

    /// <summary>Holds the ship, which floats in it.</summary>
    private SceneObject place = null!;

    private FormationPrefabHolder ship = null!;

    private SceneObject arrows = null!;

    // One of these is on the front of the platform.
    private SceneObject squadPower = null!;
    private Text textSquadPower = null!;
    private Button btnSelect = null!;
    private SceneObject state = null!;
    private Image imageState = null!;
    private Text textState = null!;
    private SceneObject question = null!;
    private Text textQuestion = null!;

    /// <summary>Lies over the power while it changes.</summary>
    private DpsChangeUI powerChange = null!;

    private Vector2 rest;
    private MountDetail? shown;
    private bool tellsHowToWin;
    private string asked = "";

    public SceneObject Ship => ship.Object;

    private static DataManager Save => DataManager.Instance;

    public void StartRefresh(MountDetail mountDetail, HangarPage? page)
    {
        panelNameTagController.SetData(mountDetail);
        background.StartSwitch(mountDetail.element, isAnimated: shown != null);
        formationLoader.Load(mountDetail, Save.petData.currentPetOnLeftDetail, Save.petData.currentPetOnRightDetail);
        GiveWay(page is { NeedsRoomBesideShip: true });
        arrows.Active = Save.mountData.TotalShipUnlocked > 1 || !mountDetail.hasSummoned;
        (shown, tellsHowToWin) = (mountDetail, page is { TellsHowToWin: true });
        ShowState(mountDetail);
    }

    /// <summary>A question to the player in place of all else on the platform; empty when it is answered.</summary>
    public void Ask(string words)
    {
        asked = words;
        if (shown != null)
            ShowState(shown);
    }

    /// <summary>A level more.</summary>
    public void StartPlayUpgradeEffect() => Moment.Play("level-up", Ship);

    /// <summary>It flies from now on.</summary>
    public void StartPlayFlashEffect()
    {
        Tween.KillAll(Ship);
        Ship.LocalScale = new(1.12f);
        Tween.Scale(Ship, 1, 0.35f).Eased(Ease.OutBack).InRealTime();
        ship.Flash();
    }

    protected override void OnCreated()
    {
        rest = place.Frame!.AnchoredPosition;
        if (CanvasDps.Instance is { } canvas)
            canvas.ownDisplay = () => powerChange;
    }

    private void GiveWay(bool isNarrow)
    {
        var (scale, height) = isNarrow ? (narrowScale, rest.Y + narrowHeight) : (1, rest.Y);
        if (place.LocalScale.X == scale)
            return;
        Tween.KillAll(place);
        Tween.Scale(place, scale, timeToGiveWay).Eased(Ease.OutQuad).InRealTime();
        Tween.Value(place.Frame!.AnchoredPosition.Y, height, timeToGiveWay, y => place.Frame.AnchoredPosition = rest with { Y = y }).Eased(Ease.OutQuad).InRealTime().LinkTo(place);
    }

    private void ShowState(MountDetail mountDetail)
    {
        bool isOwn = mountDetail.hasSummoned, flies = mountDetail == Save.mountData.currentMountDetail;
        question.Active = asked != "";
        squadPower.Active = !question.Active && flies;
        btnSelect.Object.Active = !question.Active && (isOwn ? !flies : !tellsHowToWin);
        btnSelect.Caption = Terms.Get(isOwn ? "MountPetDetail/Select" : "MountPetDetail/HowToWin");
        state.Active = !question.Active && !isOwn && tellsHowToWin;
        textQuestion.Content = asked;
        textSquadPower.Content = AbbrevationUtility.AbbreviateAmount((int)CalculateDps.GetDpsTeam(mountDetail));
        // Whoever is better comes first, before gold goes into another ship.
        btnSelect.IsMain = mountDetail.ShouldFly;
        btnSelect.Role = btnSelect.IsMain ? "primary" : "confirm";
        if (isOwn)
            return;
        bool isReady = mountDetail.CanSummonV2();
        imageState.Picture = Assets.Load<Picture>(isReady ? "ui/marks/check" : "ui/marks/lock");
        textState.Content = Terms.Get(isReady ? "MountPetDetail/ReadyToJoin" : "MountPetDetail/NA");
        textState.Color = Color.Parse(isReady ? Markup.Gain : "#DCD4FA");
    }
}
