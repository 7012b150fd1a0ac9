using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A screen of a timed event, with "ui/event-frame" as its head. It fills itself with <see cref="Refresh"/>, and closes itself when the event is over.
/// </summary>
public abstract class EventScreen : PanelController
{
    private sealed class Offered
    {
        public readonly HashSet<IEventData.Type> Events = [];
    }

    /// <summary>What the player pays with here, if it is not the event's token.</summary>
    private ItemInfo.ItemID purse = ItemInfo.ItemID.none;

    private EventFrame frame;

    private RoutineSlot ending;

    protected EventFrame Frame => frame;

    /// <summary>Null while the save knows none.</summary>
    protected abstract IEventData? Record { get; }

    protected virtual string Title => Record?.Name ?? "";

    protected ItemInfo.ItemID Held => purse != ItemInfo.ItemID.none ? purse : Record?.Token ?? purse;

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        Object.Get<TabPages>()?.Show(0);
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        if (Record is not { IsEventActive: true } record)
        {
            ending.Restart(this, End(Terms.Get("UI/NoEventUnlockShip")));
            return;
        }
        record.LogOpened();
        frame.Show(Title, Held, record.timeToInActive, () => ending.Restart(this, End(FBUtils.SafeStringFormat(Terms.Get("Events/IsOver"), Title))));
        frame.Plus.Object.Active = HasMore;
        Soon(Show);
        Soon(GoToPage);
        OnceSeen(Greet);
    }

    /// <summary>Whoever goes on from a popup is not called back by an event that was over meanwhile.</summary>
    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        ending.Stop();
    }

    protected override void ShowChanges()
    {
        if (!IsBusy)
            Show();
    }

    /// <summary>The event's own screen, with one of its pages.</summary>
    public static void OpenAt(string page, IEventData record)
    {
        MainMenuScreenController.OpensWithPage = page;
        EventListRowController.Open(record);
    }

    private void GoToPage()
    {
        if (MainMenuScreenController.OpensWithPage is not "" and var page)
            TurnTo(page);
        MainMenuScreenController.OpensWithPage = "";
    }

    /// <summary>Back from a trial, or on the way to a ship or a prize.</summary>
    protected virtual void TurnTo(string page) => frame.Page(page)?.On = true;

    /// <summary>After whatever the player does here.</summary>
    public void Show()
    {
        if (Record is not { IsEventActive: true })
            return;
        Refresh();
        MarkPages();
    }

    /// <summary>After <see cref="Refresh"/>, which can bring new missions.</summary>
    protected void MarkPages()
    {
        if (Record is not { IsEventActive: true } record)
            return;
        Mark(frame.Page("Missions"), record.HasMissionNews ? NoticeBadgeType.Red : NoticeBadgeType.None);
        Mark(frame.Page("Trade"), record.HasGiftOf(record.Token) ? NoticeBadgeType.Still : NoticeBadgeType.None);
        Mark(frame.Plus, HasMore ? NoticeOfMore : NoticeBadgeType.None);
    }

    /// <summary>What waits behind the purse's plus.</summary>
    protected virtual NoticeBadgeType NoticeOfMore => Record!.HasGiftOf(Held) ? NoticeBadgeType.Still : NoticeBadgeType.None;

    /// <summary>For a page that is paid from another purse.</summary>
    protected void ShowPurse(ItemInfo.ItemID held)
    {
        purse = held;
        frame.ShowPurse(held);
        frame.Plus.Object.Active = HasMore;
        MarkPages();
    }

    private static void Mark(Selectable? way, NoticeBadgeType notice)
    {
        if (way != null)
            MainMenuScreenController.instance?.noticeBadgeManager.Mark(way.Object.Frame, notice);
    }

    /// <summary>What the screen says or gives by itself, as soon as the player sees it. The event runs.</summary>
    protected virtual void Greet()
    {
    }

    /// <summary>Shows everything as it is now. The event runs.</summary>
    protected abstract void Refresh();

    /// <summary>There is a way to more of what the purse holds.</summary>
    protected virtual bool HasMore => Held switch
    {
        ItemInfo.ItemID.diamond => MainMenuScreenController.CanGoTo(ScreenID.ShopDiamond),
        ItemInfo.ItemID.stamina => true,
        _ => false,
    };

    protected virtual void GetMore()
    {
        if (Held == ItemInfo.ItemID.stamina)
            ApplicationManager.PromptForBuyStamina(0, Show);
        else
            MainMenuScreenController.Current.GoToScreen(ScreenID.ShopDiamond);
    }

    /// <summary>The next gift opens by itself: once since the program began, and never on the first visit, which has a gift of its own.</summary>
    protected void OfferGift()
    {
        if (Record is { IsEventActive: true, NextPack: { IsOpen: true } } record && World.Get<Offered>().Events.Add(record.myType))
            PopupManager.Instance.Open<PopupEventGifts>("popups/event-gifts", popup => popup.Init(record, Show, isAutoPopup: true));
    }

    /// <summary>Something runs that the player wants to see the end of.</summary>
    protected virtual bool IsBusy => false;

    protected virtual void ShowRules() => PopupManager.Instance.Open<EventDetailController>("popups/event-rules", popup => popup.InitData(Record!));

    protected static Routine Talk(string dialogue) => Dialogue_Manager.StartShowDialogueList(Assets.Load<DataDialogueList>($"DataObject/Dialogues/{dialogue}"));

    protected virtual void Close() => MainMenuScreenController.Current.GoBack();

    protected override void OnCreated()
    {
        frame = Object.GetInChildren<EventFrame>(includeInactive: true)!;
        frame.Back.Click = Close;
        frame.Plus.Click = GetMore;
        frame.Rules.Click = ShowRules;
    }

    /// <summary>Whatever the player still looks at, or hears, comes first.</summary>
    private IEnumerator End(string why)
    {
        do
            yield return null;
        while (PopupManager.Instance.HasActivePopup || Dialogue_Manager.IsSpeaking || IsBusy);
        AudioManager.PlaySound("ui/event-over");
        PopupManager.Instance.CreateToast(why);
        Close();
    }
}

/// <inheritdoc/>
public abstract class EventScreen<T> : EventScreen where T : IEventData
{
    private T? last;

    protected override IEventData? Record => Event;

    /// <summary>When its time is over and the save has forgotten it, still the last one.</summary>
    protected T? Event => last = DataManager.Instance.EventRecords.OfType<T>().FirstOrDefault() ?? last;
}
