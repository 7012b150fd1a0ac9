using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The Relay: who takes over from the ship in front, and in which order.</summary>
public sealed class InterchangeEventPanelController : EventScreen<DungeonEvent_01_Data>
{
    private FormationUiLoader formationController;
    private Text txtLevel, txtTickets;

    /// <summary>Level and stars of the drones, left and right.</summary>
    private Text txtLeft, txtRight;
    private List<RelayPlace> mountSelectionController = [];
    private RecycledList mountListController;
    private SceneObject txtAlone;
    private Button btnStart;

    private readonly List<MountDetail> picked = [], others = [];

    private static MountData Ships => DataManager.Instance.mountData;

    /// <summary>Those who flew last stand ready; at first the strongest.</summary>
    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        picked.Clear();
        others.Clear();
        if (Event is { } relay)
            picked.AddRange(relay.Waiting);
    }

    public override void PanelWillAppear()
    {
        // Another one may fly now.
        picked.Remove(Ships.currentMountDetail);
        others.Remove(Ships.currentMountDetail);
        others.AddRange(Ships.listMountDetail.Where(ship => ship.hasSummoned && ship != Ships.currentMountDetail && !picked.Contains(ship) && !others.Contains(ship)));
        base.PanelWillAppear();
    }

    public void OnClickButtonSubmit()
    {
        Event!.listMountInterChange = [.. picked];
        BattleController.Start(() => BattleStart.Play(GamePlayMode.InterChange));
    }

    protected override void OnEnabled() => EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, ShowTickets);

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, ShowTickets);

    protected override void Refresh()
    {
        Event!.Prepare();
        var ship = Ships.currentMountDetail;
        formationController.Load();
        txtLevel.Content = $"{ship.myInfo.mountName}  {Grown(ship.level, ship.levelEvolution)}";
        var drones = DataManager.Instance.petData;
        txtLeft.Content = drones.currentPetOnLeftDetail is { } left ? Grown(left.level, left.levelEvolution) : "";
        txtRight.Content = drones.currentPetOnRightDetail is { } right ? Grown(right.level, right.levelEvolution) : "";
        ShowTickets([]);
        btnStart.Caption = Markup.Priced(Terms.Get("UI/Battle"), BattleMode.Of(GamePlayMode.InterChange).Offer?.Price ?? "");
        for (int i = 0; i < mountSelectionController.Count; i++)
        {
            var taken = picked.ElementAtOrDefault(i);
            mountSelectionController[i].Show(taken, i + 2, () => Move(taken, picked, others));
        }
        txtAlone.Active = picked.Count + others.Count == 0;
        mountListController.Show(others.Count, (cell, i) =>
        {
            var other = others[i];
            cell.Get<UIMountDetailShipListScrollviewRowItem_Controller>()!.StartShow(other, isShown: false, _ => Move(other, others, picked));
        }, fromTop: false);
    }

    private static string Grown(int level, int stars) => $"{FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), level)}  {stars}{Markup.Star}";

    /// <summary>They are bought in a popup.</summary>
    private void ShowTickets(object[] args) => txtTickets.Content = $"{Event?.currentKey}/{Event?.maxCurrentKey}";

    /// <summary>To the end of the other row. A full row takes nobody.</summary>
    private void Move(MountDetail? ship, List<MountDetail> from, List<MountDetail> to)
    {
        if (ship == null || to == picked && picked.Count >= mountSelectionController.Count)
            return;
        from.Remove(ship);
        to.Add(ship);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxEquipPetVsMount);
        Refresh();
    }
}

/// <summary>Whose turn it is after the others have fallen.</summary>
public sealed class RelayPlace : Component
{
    private Text txtTurn;
    private UIMountDetailShipListScrollviewRowItem_Controller cell;
    private SceneObject free;

    public void Show(MountDetail? ship, int turn, Action clicked)
    {
        txtTurn.Content = Markup.Number(turn);
        cell.Object.Active = ship != null;
        free.Active = ship == null;
        if (ship != null)
            cell.StartShow(ship, isShown: false, _ => clicked());
    }
}
