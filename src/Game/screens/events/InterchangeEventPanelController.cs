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

    /// <summary>Who comes back from the row stands at the end.</summary>
    private readonly List<MountDetail> others = [];

    private static MountData Ships => DataManager.Instance.mountData;

    public void OnClickButtonSubmit() => BattleController.Start(() => BattleStart.Play(GamePlayMode.InterChange));

    public void OnClickButtonHangar() => MainMenuScreenController.Current.GoToScreen(ScreenID.PombrelDetail);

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
        if (BattleMode.Of(GamePlayMode.InterChange).Offer is { } offer)
            btnStart.ShowPrice(Terms.Get("UI/Battle"), offer.Price, offer.HasTicket);
        var picked = Event.Waiting;
        for (int i = 0; i < mountSelectionController.Count; i++)
        {
            var taken = picked.ElementAtOrDefault(i);
            mountSelectionController[i].Show(taken, i + 2, () => Choose([.. picked.Where(other => other != taken)]));
        }
        others.RemoveAll(other => other == ship || picked.Contains(other));
        others.AddRange(Ships.listMountDetail.Where(other => other.hasSummoned && other != ship && !picked.Contains(other) && !others.Contains(other)));
        txtAlone.Active = others.Count == 0;
        mountListController.Show(others.Count, (cell, i) =>
        {
            var other = others[i];
            cell.Get<UIMountDetailShipListScrollviewRowItem_Controller>()!.StartShow(other, isShown: false, _ => Choose([.. picked, other]));
        }, fromTop: false);
    }

    private static string Grown(int level, int stars) => $"{FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), level)}  {stars}{Markup.Star}";

    /// <summary>They are bought in a popup.</summary>
    private void ShowTickets(object[] args) => txtTickets.Content = $"{Event?.currentKey}/{Event?.maxCurrentKey}";

    /// <summary>A full row takes nobody.</summary>
    private void Choose(List<MountDetail> waiting)
    {
        if (waiting.Count > mountSelectionController.Count)
            return;
        Event!.LetWait(waiting);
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
