using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The head that the screens of all events share, "ui/event-frame". <see cref="EventScreen"/> fills it.</summary>
public sealed class EventFrame : Component
{
    private Text title;
    private CurrencyBinder purse;
    private Image purseIcon;
    private Button plus, back;
    private CDTimeView time;
    private SceneObject pages;

    public Button Back => back;

    public Button Plus => plus;

    /// <summary>The plate with the time left.</summary>
    public Button Rules => time.Get<Button>()!;

    /// <summary>The tab of this name, if the screen has one.</summary>
    public Toggle? Page(string name) => pages.Active ? pages.Find(name)?.Get<Toggle>() : null;

    /// <param name="whenOver">Called once, at the event's end.</param>
    public void Show(string name, ItemInfo.ItemID held, DateTime end, Action whenOver)
    {
        title.Content = name;
        ShowPurse(held);
        time.Load(end, whenOver);
        time.Play();
    }

    protected override void OnCreated()
    {
        // Where the purse leads nowhere, a click explains what is in it.
        purse.Object.Get<Button>()!.Click = () => PopupManager.Instance.CreatePopupInfoAutoPosition(new StackableItemData(purse.Item, 0), purse.Object.Frame);
        // A screen that fades is not led back to by the end of its event.
        Object.GetInParents<PanelController>()?.onPanelWillDissappear += time.Stop;
    }

    public void ShowPurse(ItemInfo.ItemID held)
    {
        purse.Object.Active = held != ItemInfo.ItemID.none;
        purse.Show(held);
        purse.Object.Get<Hint>()!.Text = DOListItem.Instance.GetItemInfo(held)?.myName ?? "";
        purseIcon.Picture = DOListItem.Instance.GetItemInfo(held)?.icon;
    }
}
