using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The Deep Forge while it runs. Its pages show themselves.</summary>
public sealed class UISubmarineVolcano_Controller : EventScreen<DungeonEvent_SubmarineVolcano_Data>
{
    private const int MissionsPage = 1, TradePage = 2;

    private readonly List<ForgePage> pages = [];
    private EventTradePage trade;
    private TabPages tabs;

    protected override bool HasMore => true;

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        ShowPurse(ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO);
        pages.ForEach(page => page.Begin());
    }

    protected override void Greet()
    {
        if (Event is { IsEventActive: true } forge && forge.Welcome.Take() is { } gift)
            StartRoutine(Give(gift));
        else
            OfferGift();
    }

    protected override void GetMore()
    {
        if (Held == Event!.Token)
            PopupManager.Instance.OpenPanel<PopupBuyToken>("popups/event-tokens", Show, Event);
        else
            ApplicationManager.PromptForAir(0, Show);
    }

    protected override void Refresh()
    {
        var forge = Event!;
        forge.Prepare();
        SeeMissions();
        pages.ForEach(page => Soon(() => page.Refresh(forge)));
        trade.Show(forge, Show);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.GetAllInChildren(pages, includeInactive: true);
        pages.ForEach(page => page.Changed = Show);
        tabs = Object.Get<TabPages>()!;
        tabs.Chosen = page =>
        {
            tabs.Show(page);
            SeeMissions();
            ShowPurse(page == TradePage ? Event!.Token : ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO);
        };
    }

    /// <summary>New ones wear their mark until the player is on their page, not only until the next look at the screen.</summary>
    private void SeeMissions()
    {
        if (tabs.Pages[MissionsPage].Active)
            DungeonEvent_SubmarineVolcano_Data.HasJustResetMissions = false;
    }

    /// <summary>The gift is the player's already.</summary>
    private static IEnumerator Give(List<WSRewardData> gift)
    {
        yield return Dialogue_Manager.StartShowDialogueList(Assets.Load<DataDialogueList>("DataObject/Dialogues/Event_DeepForge"));
        ClaimRewardHelper.Instance.ShowClaimRewardUi(gift, null);
    }
}

/// <summary>A page of the Deep Forge.</summary>
public abstract class ForgePage : Component
{
    /// <summary>Called for whatever the player does here that other pages show, too.</summary>
    public Action Changed { get; set; }

    /// <summary>The player opens the forge. Who comes back to it goes on where he was.</summary>
    public virtual void Begin()
    {
    }

    public abstract void Refresh(DungeonEvent_SubmarineVolcano_Data forge);
}

/// <summary>What brings shells besides dives, until others take its place.</summary>
public sealed class ForgeMissions : ForgePage
{
    private MissionList list;
    private CDTimeView txtRefresh;

    public override void Refresh(DungeonEvent_SubmarineVolcano_Data forge)
    {
        list.PlaceOf = item => GoodsFlight.PursesBeside(Object)(item);
        list.Changed = Changed;
        list.Show(forge.EventMissions);
        txtRefresh.Object.Active = forge.Reaches(forge.DateMissionExpired);
        txtRefresh.Load(forge.DateMissionExpired, Changed);
        txtRefresh.Play();
    }
}
