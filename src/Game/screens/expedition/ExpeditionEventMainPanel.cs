using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The expedition while it runs. Its pages show themselves.</summary>
public sealed class ExpeditionEventMainPanel : EventScreen<EventExpeditionData>
{
    private readonly List<ExpeditionPage> pages = [];
    private EventTradePage trade;

    public override IEnumerable<Action> Preparation => Event is { } run ? pages.SelectMany(page => page.Making(run)) : [];

    /// <summary>A newcomer is led until he goes elsewhere.</summary>
    public bool IsFirstVisit { get; private set; }

    public override void PanelWillAppear()
    {
        IsFirstVisit |= Event is { IsEventActive: true, showedFocusFirstSquad: false };
        // One that has only just begun could not be made ready behind home.
        if (Event is { IsEventActive: true } run)
        {
            Soon(run.Prepare);
            Soon(Preparation);
        }
        base.PanelWillAppear();
    }

    protected override void Greet()
    {
        if (Event is not { IsEventActive: true, showedFocusFirstSquad: false } run)
        {
            OfferGift();
            return;
        }
        // At once: who flies from here never leaves the screen, and would hear it again after the battle.
        run.showedFocusFirstSquad = true;
        ApplicationManager.enableSave = true;
        Talk("Event_Expedition");
    }

    public override void PanelWillDisappear()
    {
        IsFirstVisit = false;
        base.PanelWillDisappear();
    }

    protected override void OnEnabled() => EventSystemServiceStatic.AddListener(this, DataHelper.RefreshExpedition, Renew);

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, DataHelper.RefreshExpedition, Renew);

    /// <summary>Where the player can choose who flies.</summary>
    public void GoToSquads(int squad, ExpeditionPlace place)
    {
        pages.OfType<UISelectSquadExpedition>().First().Aim(squad, place);
        Turn(1);
    }

    private void Renew(object[] _) => Show();

    protected override void Refresh()
    {
        Event!.Prepare();
        Event.AutoAssignSquadIfNot();
        DataHelper.RefreshSquadStatus(Event);
        pages.Find(page => page.Object.Active)?.Refresh(Event);
        if (trade.Object.Active)
            trade.Show(Event, Show);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.GetAllInChildren(pages, includeInactive: true);
        pages.ForEach(page => page.Screen = this);
        Object.Get<TabPages>()!.Chosen = Turn;
    }

    private void Turn(int page)
    {
        Object.Get<TabPages>()!.Show(page);
        Show();
    }
}

/// <summary>A page of the expedition.</summary>
public abstract class ExpeditionPage : Component
{
    public ExpeditionEventMainPanel Screen { get; set; }

    public abstract void Refresh(EventExpeditionData run);

    /// <summary>What the first look would have to make, in small steps.</summary>
    public virtual IEnumerable<Action> Making(EventExpeditionData run) => [];
}
