using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Who flies in which squad. A place of a squad is chosen above, who takes it below; who has fallen can be mended.</summary>
public sealed class UISelectSquadExpedition : ExpeditionPage
{
    private const float Pale = 0.4f;

    private List<ExpeditionRowSquad> ListRowSquads = [];
    private TabPages TabController;
    private RecycledList ShipScroller, DroneScroller;

    private SquadExpeditionAnimHelper flight;

    // Shown between ship and drones: who has to rest, or what is asked.
    private SceneObject panelRepair;
    private Text txtQuestion, txtWho, txtHowLong;
    private Button buttonRepair, buttonRepairAds;
    private readonly Countdown rest = new();

    private EventExpeditionData run;
    private (int Squad, ExpeditionPlace Place) aim;

    private static DataManager Save => DataManager.Instance;

    private ExpeditionUnit Aimed => aim.Place switch
    {
        ExpeditionPlace.Ship => new(run.listSquadInterchange[aim.Squad].mountDetail),
        ExpeditionPlace.Left => new(run.listSquadInterchange[aim.Squad].leftPet),
        _ => new(run.listSquadInterchange[aim.Squad].rightPet),
    };

    /// <summary>Those who fly come first, and the fallen among them before all, so that they can be mended; who rests comes last, the best before others.</summary>
    private static List<PetDetail> Drones =>
    [
        .. Save.petData.listPetDetail.Where(drone => !drone.IsFood).OrderByDescending(drone => drone.IsExpeditionInUse).ThenBy(drone => drone.IsExpeditionDie != drone.IsExpeditionInUse)
            .ThenByDescending(drone => drone.levelEvolution).ThenByDescending(drone => drone.level),
    ];

    public void Aim(int squad, ExpeditionPlace place) => aim = (squad, place);

    public override void Refresh(EventExpeditionData expedition)
    {
        run = expedition;
        // A newcomer fills one after the other.
        int next = Screen.IsFirstVisit && run.listSquadInterchange.FindIndex(squad => squad.IsEmpty) is >= 0 and var first ? first : ListRowSquads.Count;
        for (int i = 0; i < ListRowSquads.Count; i++)
        {
            int squad = i;
            ListRowSquads[i].Load(run.listSquadInterchange[i], i, aim.Squad == i ? aim.Place : null, place =>
            {
                Aim(squad, place);
                Refresh(run);
            });
            ListRowSquads[i].Object.GetOrAdd<CanvasGroup>().Alpha = i > next && run.listSquadInterchange[i].IsEmpty ? Pale : 1;
        }
        bool isShip = aim.Place == ExpeditionPlace.Ship;
        TabController.Chosen = page =>
        {
            Aim(aim.Squad, page == 0 ? ExpeditionPlace.Ship : ExpeditionPlace.Left);
            Refresh(run);
        };
        TabController.Show(isShip ? 0 : 1);
        if (isShip)
            Fill(ShipScroller, [.. Save.mountData.listMountDetail.OrderByDescending(ship => ship.hasSummoned)], ship => new(ship));
        else
            Fill(DroneScroller, Drones, drone => new(drone));
        ShowRepair(Aimed);
    }

    private void Fill<T>(RecycledList list, List<T> units, Func<T, ExpeditionUnit> of) => list.Show(units.Count, (cell, i) =>
    {
        var unit = of(units[i]);
        cell.Get<ExpeditionUnitView>()!.Show(unit, isChosen: unit == Aimed, showsUse: true, () => Choose(unit, cell));
    }, fromTop: false);

    /// <summary>Who has fallen is explained, who is not the player's yet waits in the hangar; all others take the place that is chosen above, or change places.</summary>
    private void Choose(ExpeditionUnit unit, SceneObject cell)
    {
        if (unit.Ship is { hasSummoned: false } stranger)
        {
            MainMenuScreenController.Current.GoToMountDetail(stranger);
            return;
        }
        if (unit.IsLost)
        {
            ShowRepair(unit);
            return;
        }
        if (unit == Aimed)
            return;
        bool isLeft = aim.Place == ExpeditionPlace.Left;
        // Whoever has to give way falls out of the squad; others only change places.
        if (!Aimed.IsNobody && !unit.IsInSquad)
            flight.RunAnimUnEquip(ListRowSquads[aim.Squad].PlaceOf(aim.Place).Get<ExpeditionUnitView>()!.Icon);
        if (unit.Ship is { } ship)
        {
            if (unit.IsInSquad && !Aimed.IsNobody)
                DataHelper.SwapMount(run, ship, aim.Squad, null);
            else
            {
                // There is nobody to change places with: it leaves its squad for this one.
                if (unit.IsInSquad)
                    DataHelper.DiscardMount(run, ship, null);
                DataHelper.AssignMount(run, ship, aim.Squad, null);
            }
        }
        else if (unit.Drone is { } drone)
        {
            if (unit.IsInSquad)
                DataHelper.SwapDrone(run, drone, aim.Squad, isLeft, null);
            else
                DataHelper.AssignDrone(run, drone, aim.Squad, isLeft, null);
        }
        DataManager.Save(saveInBackground: true, forceSave: false);
        var place = ListRowSquads[aim.Squad].PlaceOf(aim.Place);
        GoOn();
        Moment.Play("drone-joins", cell, Screen.Show, to: place, pictures: [unit.Picture!]);
    }

    /// <summary>To the next free place, if there is one.</summary>
    private void GoOn()
    {
        var squads = run.listSquadInterchange;
        int free = aim.Place == ExpeditionPlace.Ship ? squads.FindIndex(squad => squad.mountDetail == null) : squads.FindIndex(squad => squad.leftPet == null || squad.rightPet == null);
        if (free >= 0)
            Aim(free, aim.Place == ExpeditionPlace.Ship ? ExpeditionPlace.Ship : squads[free].leftPet == null ? ExpeditionPlace.Left : ExpeditionPlace.Right);
    }

    private void ShowRepair(ExpeditionUnit unit)
    {
        panelRepair.Active = unit.IsLost;
        txtQuestion.Object.Parent!.Active = !unit.IsLost;
        txtQuestion.Content = FBUtils.SafeStringFormat(Terms.Get(aim.Place switch
        {
            ExpeditionPlace.Ship => "Events/WhoLeadsSquad",
            ExpeditionPlace.Left => "Events/WhoFliesLeftOf",
            _ => "Events/WhoFliesRightOf",
        }), aim.Squad + 1);
        rest.Stop();
        if (!unit.IsLost)
            return;
        txtWho.Content = FBUtils.SafeStringFormat(Terms.Get("Events/HasToRest"), unit.Name);
        rest.Start(this, unit.State!.DisplayedRepairTime, left => txtHowLong.Content = TimeLeft.Text("Events/RestedIn", left), Screen.Show);
        var (paid, free) = (run.Mend(unit), run.MendFree(unit));
        buttonRepairAds.Object.Active = free.IsOpen;
        buttonRepairAds.Caption = Markup.Priced(Terms.Get("Events/Mend"), FBUtils.SafeStringFormat(Terms.Get("UI/LeftToday"), free.Left!()));
        buttonRepairAds.Click = () => Repair(free);
        buttonRepair.ShowPrice(Terms.Get("Events/Mend"), paid);
        buttonRepair.Click = () => Repair(paid);
    }

    private void Repair(Deal deal) => Purchase.Start(deal, given =>
    {
        if (given != null)
            AudioManager.PlaySound("ui/ship-mend");
        Screen.Show();
    }, shows: false);
}

public sealed class SquadExpeditionAnimHelper : EquipFlight
{
    protected override float DropTime => 0.5f;

    protected override float DropDistance => 50;
}
