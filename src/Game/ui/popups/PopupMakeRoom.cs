using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Nothing more fits into the bag or the hangar. Here and now the player sells what he needs least, uses it up, or buys more
/// room, and goes on where he was.
/// </summary>
public sealed class PopupMakeRoom : IPopupController
{
    /// <summary>Chosen at first, or more if that makes no room, of what nobody holds dear. After a sale the player chooses: the same button must not sell what was spared.</summary>
    private const int Proposed = 5;

    private Text txtTitle;
    private Text txtReason;
    private RecycledList list;
    private Button btnRoom;
    private Button btnUse;
    private Button btnSell;

    private FullStore store;
    private List<object> things = [];
    private readonly HashSet<object> chosen = [];
    private Func<List<object>, Action?> wayToUse;
    private Action<bool>? answered;

    /// <summary>Who wants the room is not kept waiting.</summary>
    protected internal override bool ComesBack => false;

    /// <summary>The diamonds for more room can bring a VIP level, and that has brought room itself.</summary>
    protected override bool IsServed => HasRoom;

    /// <param name="use">Another way to get rid of what is chosen. It gives null where nobody has a use for that.</param>
    /// <param name="answer">Told once whether there is room now.</param>
    public void Init(FullStore full, Func<List<object>, Action?> use, Action<bool> answer)
    {
        (store, wayToUse, answered) = (full, use, answer);
        txtTitle.Content = Terms.Get(full.Title);
        txtReason.Content = Terms.Get(full.MoreRoom().IsOpen ? full.Reason : full.Limit);
        chosen.UnionWith(store.Things().Where(thing => !full.IsDear(thing)).Take(Math.Max(Proposed, 1 - store.Free())));
        ShowThings();
        TakeBackKey("PopupMakeRoom_Close", Close);
        Show();
    }

    /// <summary>Whoever presses on may still mean what he wants the room for: he is asked.</summary>
    public void OnClickSell()
    {
        var sale = store.Sale([.. things.Where(chosen.Contains)]);
        if (!isClosing && World.Get<Touches>().MayBeOneTooMany)
            PopupManager.Instance.CreatePopupDialog(Constant.kWarning, btnSell.Caption, Terms.Get("UI/Sell"), Constant.kCancel, okayBtnType: "red", onSubmit: () => Take(sale))?.SetEnableBackKey(true);
        else
            Take(sale);
    }

    public void OnClickRoom() => Take(store.MoreRoom());

    public void OnClickUse()
    {
        if (isClosing || WayToUse is not { } use)
            return;
        Close();
        use();
    }

    protected override void OnClosed()
    {
        var answer = answered;
        answered = null;
        answer?.Invoke(HasRoom);
    }

    private bool HasRoom => store.Free() > 0;

    private Action? WayToUse => chosen.Count == 0 ? null : wayToUse([.. things.Where(chosen.Contains)]);

    private void ShowThings()
    {
        things = store.Things();
        chosen.IntersectWith(things);
        list.Object.Active = things.Count > 0;
        list.Show(things.Count, Fill);
        Refresh();
    }

    private void Take(Deal deal)
    {
        if (isClosing)
            return;
        Purchase.Start(deal, given =>
        {
            if (given == null)
                return;
            if (given.Count > 0)
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.shopCoin);
            if (HasRoom)
                Close();
            else
                ShowThings();
        }, shows: false);
    }

    private void Fill(SceneObject row, int index)
    {
        var (cell, thing) = (row.Get<RewardCellController_v2>()!, things[index]);
        if (thing is EquipmentItemData piece)
        {
            cell.LoadEquipmentData(piece);
            cell.SetTextQuantity(piece.level > 0 ? $"+{piece.level}" : "");
        }
        else if (thing is PetDetail drone)
        {
            cell.LoadDroneData(drone);
            cell.SetTextQuantity(Markup.ShortLevel(drone.level));
        }
        cell.SetSelected(chosen.Contains(thing));
        row.Get<RewardCellClickController>()!.OverwriteOnClicked = () =>
        {
            if (!chosen.Remove(thing))
                chosen.Add(thing);
            cell.SetSelected(chosen.Contains(thing));
            Refresh();
        };
    }

    private void Refresh()
    {
        var sale = store.Sale([.. chosen]);
        btnSell.Interactable = chosen.Count > 0;
        btnSell.Caption = chosen.Count == 0 ? Terms.Get("UI/Sell")
            : Markup.Priced(FBUtils.SafeStringFormat(Terms.Get("Gear/SellCount"), chosen.Count),
                $"{Markup.Icon("gold")} {AbbrevationUtility.AbbreviateAmount(sale.Goods[0].item.quantity)}");
        btnUse.Interactable = WayToUse != null;
        btnRoom.Object.Active = store.MoreRoom().IsOpen;
        btnRoom.ShowPrice(Terms.Get("Gear/Room"), store.MoreRoom());
    }
}
