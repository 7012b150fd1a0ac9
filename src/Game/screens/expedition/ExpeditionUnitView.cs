/*
 * Draws the squads of the expedition and the units in them. ExpeditionUnitView shows a ship, a
 * drone or a free place, and for a lost unit counts down its repair. At the end of that it
 * dispatches RefreshExpedition and leaves the redraw to the listeners. ExpeditionRowSquad fills
 * three such views from one squad and passes each press on with the place it was made on.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ship or a drone of the expedition: ready, in a squad, or at rest until it can fly again. Or a free place.</summary>
public sealed class ExpeditionUnitView : Component
{
    private static readonly Color restingPlate = Color.Parse("#8A88B8"), restingUnit = Color.Parse("#9A9AC0");

    private SceneObject body;
    private Image plate, icon;
    private Image? element;
    private Text level;
    private UIStarListV3 stars;
    private SceneObject rests, inUse, chosen;
    private Text txtRests;
    private Button button;

    /// <summary>Shown in its place while nobody is there; a badge says that somebody could be.</summary>
    private SceneObject? free, freeBadge;

    private readonly Countdown rest = new();

    public Image Icon => icon;

    /// <param name="showsUse">Marks who flies in a squad already.</param>
    public void Show(ExpeditionUnit unit, bool isChosen, bool showsUse, Action clicked, bool canBeFilled = false)
    {
        body.Active = !unit.IsNobody;
        free?.Active = unit.IsNobody;
        freeBadge?.Active = canBeFilled;
        chosen.Active = isChosen;
        button.Click = clicked;
        // A view can be shown again for another unit. The old countdown would go on writing its
        // time, so it stops before the return for a free place.
        rest.Stop();
        // The click is already set by now, so a free place can be pressed too; what follows needs
        // a ship or a drone.
        if (unit.IsNobody)
            return;
        Object.Name = unit.Name;
        if (unit.Ship is { } ship)
        {
            plate.Picture = Assets.Load<Picture>($"ui/cells/ship-{ship.myInfo.basicRarity}");
            button.Role = ship.element.ToString();
            Fill(ship.GetCurrentModelInfo().icon, ship.level, ship.levelEvolution);
        }
        else if (unit.Drone is { } drone)
        {
            // Keeps the name within cell-1 to cell-5: level 0 takes the first and level 7 the
            // last.
            plate.Picture = Assets.Load<Picture>($"ui/cells/cell-{Math.Clamp(drone.levelEvolution, 1, 5)}");
            element?.Picture = GameInformation.instance.commonSprites.IconOf(drone.myInfo.element);
            Fill(drone.GetCurrentModelInfo()?.icon, drone.level, drone.levelEvolution);
        }
        // A ship that was not summoned yet shares the grey look of a lost unit, but keeps its
        // stars and gets no countdown.
        bool isLost = unit.IsLost;
        (plate.Grey, plate.Color, icon.Grey, icon.Color) = isLost || unit.Ship is { hasSummoned: false } ? (0.7f, restingPlate, 0.8f, restingUnit) : (0, Color.White, 0, Color.White);
        inUse.Active = showsUse && !isLost && unit.IsInSquad;
        rests.Active = isLost;
        stars.Object.Active = !isLost;
        if (isLost)
            rest.Start(this, unit.State!.DisplayedRepairTime, left => txtRests.Content = TimeLeft.Text(left), () => EventSystemServiceStatic.DispatchAll(DataHelper.RefreshExpedition));
    }

    private void Fill(Picture? look, int newLevel, int newStars)
    {
        icon.Picture = look;
        level.Content = Markup.Number(newLevel);
        stars.StartShow(newStars);
    }
}

/// <summary>A squad of the expedition: its ship and two drones.</summary>
public sealed class ExpeditionRowSquad : Component
{
    private Text txtTitle;
    private ExpeditionUnitView mainShip, droneL, droneR;

    /// <summary>
    /// Whatever is neither Ship nor Left leads to the right drone.
    /// </summary>
    public SceneObject PlaceOf(ExpeditionPlace place) => (place switch
    {
        ExpeditionPlace.Ship => mainShip,
        ExpeditionPlace.Left => droneL,
        _ => droneR,
    }).Object;

    /// <param name="aim">The place that the next choice fills; null for none in this squad.</param>
    public void Load(ExpeditionSquadData squad, int index, ExpeditionPlace? aim, Action<ExpeditionPlace> clicked)
    {
        txtTitle.Content = FBUtils.SafeStringFormat(Terms.Get("Events/SquadNumber"), index + 1);
        // A free drone counts only if the squad has a ship or could get one: with neither, the
        // drone places show no badge, however many drones are free.
        bool hasFreeShip = DataHelper.IsAnyFreeMount(false), hasFreeDrone = DataHelper.IsAnyFreeDrone(false) && (squad.mountDetail != null || hasFreeShip);
        Show(mainShip, new(squad.mountDetail), ExpeditionPlace.Ship, hasFreeShip);
        Show(droneL, new(squad.leftPet), ExpeditionPlace.Left, hasFreeDrone);
        Show(droneR, new(squad.rightPet), ExpeditionPlace.Right, hasFreeDrone);

        // A null aim equals no place, so then none of the three is marked as chosen.
        void Show(ExpeditionUnitView view, ExpeditionUnit unit, ExpeditionPlace place, bool canBeFilled) => view.Show(unit, aim == place, showsUse: false, () => clicked(place), canBeFilled);
    }
}

/// <summary>Of a squad.</summary>
public enum ExpeditionPlace
{
    Ship,
    Left,
    Right,
}
