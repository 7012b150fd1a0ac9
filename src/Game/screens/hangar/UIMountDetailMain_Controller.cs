using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The stage of the hangar: a ship in its light between its drones. The front of the platform says how things stand with it.</summary>
public sealed class UIMountDetailMain_Controller : Component
{
    private const float TimeToGiveWay = 0.2f;

    // Where the ship makes room for what lies beside it.
    private const float NarrowScale = 0.83f;
    private const float NarrowHeight = -4;

    // A ship leaves to one side, and the next one comes from the other.
    private const float TimeToLeave = 0.08f;
    private const float TimeToCome = 0.12f;
    private const float WayOut = 150;

    // Onto its light, when the hangar opens.
    private const float DropHeight = 24;
    private const float TimeToDrop = 0.3f;

    /// <summary>Of everybody whom a question is not about.</summary>
    public static readonly Color DimColor = Color.Parse("#8E88B8");

    private UIMountDetailBackground_Controller background;
    private PanelNameTagController panelNameTagController;
    private FormationUiLoader formationLoader;

    /// <summary>Holds the ship, which floats in it.</summary>
    private RectFrame place;

    private FormationPrefabHolder ship;
    private SceneObject arrows;

    /// <summary>A press on the ship tells what it can do.</summary>
    private SceneObject touch;

    /// <summary>The air around the ship that flies, with a child for each element.</summary>
    private SceneObject air;

    // One of these is on the front of the platform.
    private SceneObject squadPower;
    private Text textSquadPower;
    private Button btnSelect;
    private SceneObject state;
    private Image imageState;
    private Text textState;
    private SceneObject question;
    private Text textQuestion;

    /// <summary>Lies over the power while it changes.</summary>
    private DpsChangeUI powerChange;

    private Vector2 rest;
    private float height;
    private MountDetail? shown;
    private RoutineSlot switching;
    private bool tellsHowToWin;
    private string asked = "";

    public SceneObject Ship => ship.Object;

    private static DataManager Save => DataManager.Instance;

    /// <param name="direction">From where another ship comes: 1 from the right.</param>
    public void StartRefresh(MountDetail mountDetail, HangarPage? page, int direction)
    {
        bool isOther = shown != null && shown != mountDetail;
        panelNameTagController.SetData(mountDetail);
        background.StartSwitch(mountDetail.element, isAnimated: isOther);
        GiveWay(page is { NeedsRoomBesideShip: true });
        arrows.Active = Save.mountData.TotalShipUnlocked > 1 || !mountDetail.hasSummoned;
        foreach (var kind in air.Children)
            kind.Active = mountDetail == Save.mountData.currentMountDetail && kind.Name == $"{mountDetail.element}";
        (shown, tellsHowToWin) = (mountDetail, page is { TellsHowToWin: true });
        ShowState(mountDetail);
        if (isOther)
            switching.Restart(this, Switch(direction));
        else if (!switching.IsRunning)
            LoadSquad();
    }

    /// <summary>A question to the player in place of all else on the platform; empty when it is answered.</summary>
    public void Ask(string words)
    {
        asked = words;
        touch.Active = words == "";
        ship.SetColor(words == "" ? Color.White : DimColor);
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
        rest = place.AnchoredPosition;
        height = rest.Y;
        if (CanvasDps.Instance is { } canvas)
            canvas.ownDisplay = () => shown == Save.mountData.currentMountDetail ? powerChange : null;
    }

    protected override void OnEnabled()
    {
        // Whoever comes in anew sees the squad of now, not the change from the last one.
        shown = null;
        Place(0, 1);
        Tween.KillAll(place);
        Tween.Value(DropHeight, 0, TimeToDrop, above => place.AnchoredPosition = new(rest.X, height + above)).Eased(Ease.OutQuad).InRealTime().LinkTo(place);
    }

    protected override void OnDisabled() => switching.Stop();

    private IEnumerator Switch(int direction)
    {
        yield return Move(0, -direction, TimeToLeave, Ease.InQuad);
        LoadSquad();
        yield return Move(direction, 0, TimeToCome, Ease.OutQuad);
    }

    private Tween Move(float from, float to, float seconds, Ease ease) =>
        Tween.Value(from, to, seconds, way => Place(way * WayOut, 1 - MathF.Abs(way))).Eased(ease).InRealTime().LinkTo(this);

    private void Place(float x, float alpha)
    {
        place.AnchoredPosition = new(rest.X + x, height);
        place.Get<CanvasGroup>()!.Alpha = alpha;
    }

    private void LoadSquad() => formationLoader.Load(shown!, Save.petData.currentPetOnLeftDetail, Save.petData.currentPetOnRightDetail);

    private void GiveWay(bool isNarrow)
    {
        float scale = isNarrow ? NarrowScale : 1, from = height, to = rest.Y + (isNarrow ? NarrowHeight : 0);
        if (to == from)
            return;
        height = to;
        Tween.KillAll(place);
        Tween.Scale(place.Object, scale, TimeToGiveWay).Eased(Ease.OutQuad).InRealTime();
        Tween.Value(from, to, TimeToGiveWay, y => place.AnchoredPosition = place.AnchoredPosition with { Y = y }).Eased(Ease.OutQuad).InRealTime().LinkTo(place);
    }

    private void ShowState(MountDetail mountDetail)
    {
        bool isOwn = mountDetail.hasSummoned, flies = mountDetail == Save.mountData.currentMountDetail, isReady = !isOwn && mountDetail.CanSummonV2();
        question.Active = asked != "";
        squadPower.Active = !question.Active && flies;
        // What takes the place of the squad's power lies over its change, too.
        if (!squadPower.Active)
            powerChange.GiveWay();
        btnSelect.Object.Active = !question.Active && (isOwn ? !flies : !tellsHowToWin);
        btnSelect.Caption = Terms.Get(isOwn ? "MountPetDetail/Select" : isReady ? "MountPetDetail/TakeShip" : "MountPetDetail/HowToWin");
        state.Active = !question.Active && !isOwn && tellsHowToWin;
        textQuestion.Content = asked;
        textSquadPower.Content = AbbrevationUtility.AbbreviateAmount((int)CalculateDps.GetDpsTeam(mountDetail));
        // Whoever is better comes first, before gold goes into another ship.
        btnSelect.IsMain = isReady || mountDetail.ShouldFly;
        btnSelect.Role = btnSelect.IsMain ? "primary" : "confirm";
        if (isOwn)
            return;
        imageState.Picture = Assets.Load<Picture>(isReady ? "ui/marks/check" : "ui/marks/lock");
        textState.Content = Terms.Get(isReady ? "MountPetDetail/ReadyToJoin" : "MountPetDetail/NA");
        textState.Color = Color.Parse(isReady ? Markup.Gain : "#DCD4FA");
    }
}
