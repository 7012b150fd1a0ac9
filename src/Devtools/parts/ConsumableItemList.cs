/*
 * Lists consumable items as cells and explains the chosen one. Install gives each cell its item,
 * marks it enabled or disabled, and sets its OnTouch to SetFocusConsumableItem, so a touch travels
 * from CallEventOnTouch in the cell back to the panel. The panel remembers the chosen cell and
 * moves the frame from the old one to the new. A cell needs Init before it is chosen, as the panel
 * reads its item.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Something to take along into battle, with how many of it the player has.</summary>
public sealed class ConsumableItemUIController : Component
{
    private const float Pale = 0.5f;

    private Image imgIcon, imgFocus;
    private Text txtQuantity;
    private bool isDisable;
    private ConsumableItemInfo? myInfo;
    private ConsumableItemDetail? myDetail;

    /// <summary>Not asked while it cannot be had.</summary>
    public Action<ConsumableItemUIController>? OnTouch { get; set; }

    public ConsumableItemInfo? GetMyInfo() => myInfo;

    public bool IsDisable() => isDisable;

    public void Init(ConsumableItemInfo info, ConsumableItemDetail detail)
    {
        (myInfo, myDetail) = (info, detail);
        RefreshItem();
    }

    public void RefreshItem()
    {
        imgIcon.Picture = myInfo?.sprite;
        RefreshItemQuantity();
    }

    /// <summary>
    /// Blank until Init has given a detail, so OnEnabled may come before it.
    /// </summary>
    public void RefreshItemQuantity() => txtQuantity.Content = myDetail == null ? "" : Markup.Number(myDetail.quantity);

    public void SetFocus() => imgFocus.Object.Active = true;

    public void SetNonFocus() => imgFocus.Object.Active = false;

    public void SetDisable()
    {
        // A disabled cell loses its frame, and SetEnable does not bring it back; that takes a
        // SetFocus.
        SetNonFocus();
        (isDisable, Object.GetOrAdd<CanvasGroup>().Alpha) = (true, Pale);
    }

    public void SetEnable() => (isDisable, Object.GetOrAdd<CanvasGroup>().Alpha) = (false, 1);

    public void CallEventOnTouch()
    {
        // A disabled cell still takes the touch, but answers with a toast and leaves the choice
        // alone.
        if (isDisable)
            PopupManager.Instance.CreateToast(Terms.Get("Error/Item is not available"));
        else
            OnTouch?.Invoke(this);
    }

    protected override void OnEnabled() => RefreshItemQuantity();
}

/// <summary>A list of them. The chosen one is explained, with its price.</summary>
public sealed class PanelConsumableItemUIController : Component
{
    private const float TimeToBlink = 0.5f;

    private Template consumableItemPrefab;
    private SceneObject contentOfListItem;
    private Text txtItemDescription, txtPrice;
    private readonly List<ConsumableItemUIController> cells = [];
    private ConsumableItemUIController? currentConsumableItem;

    /// <summary>What the game has of them. Those that nobody can buy now are pale.</summary>
    public void Install(IEnumerable<ConsumableItemInfo> items, Predicate<ConsumableItemInfo> canBeHad)
    {
        // Without this, a first cell that was already the chosen one would make
        // SetFocusConsumableItem return early, with its frame taken off below.
        currentConsumableItem = null;
        List<ConsumableItemInfo> all = [.. items];
        cells.Show(all.Count, consumableItemPrefab, contentOfListItem, (cell, i) =>
        {
            cell.Init(all[i], new(all[i].myType, quantity: 0));
            cell.SetNonFocus();
            cell.OnTouch = SetFocusConsumableItem;
            if (canBeHad(all[i]))
                cell.SetEnable();
            else
                cell.SetDisable();
        });
        // The choice waits until all cells are set, since it looks for an enabled one. If there is
        // none, nothing is chosen and the texts stay as they are.
        if (cells.Find(cell => !cell.IsDisable()) is not { } first)
            return;
        SetFocusConsumableItem(first);
        StartRoutine(FocusFirstConsumableItem());
    }

    public void SetFocusConsumableItem(ConsumableItemUIController cell)
    {
        if (cell == currentConsumableItem)
            return;
        currentConsumableItem?.SetNonFocus();
        currentConsumableItem = cell;
        cell.SetFocus();
        var info = cell.GetMyInfo()!;
        txtItemDescription.Content = Terms.Get(info.description);
        // Any currency but gold gets the diamond icon.
        txtPrice.Content = $"{Markup.Icon(info.priceInfo.currency == PriceInfo.Currency.gold ? "gold" : "diamond")} {info.priceInfo.price}";
    }

    /// <summary>Its frame blinks once.</summary>
    private IEnumerator FocusFirstConsumableItem()
    {
        yield return Wait.RealSeconds(TimeToBlink);
        // The field is read after the wait, so if the player has chosen another cell within the
        // half second, that one blinks. The mark is gone for a single frame.
        currentConsumableItem?.SetNonFocus();
        yield return null;
        currentConsumableItem?.SetFocus();
    }

    /// <summary>No battle offers energy drinks and swift attacks.</summary>
    protected override void OnStarted() =>
        Install(GameInformation.instance.consumableItemInfos, item => item.myType is not (ConsumableItemInfo.Type.EnergyDrink or ConsumableItemInfo.Type.SwiftAttack));
}
