using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The missions window: what newcomers do first, achievements, and the gift of the day.</summary>
public sealed class MissionListController : PanelController, IScreenPlaces
{
    public enum MissionsTabID
    {
        None = -1,
        Mission,
        Achievement,
        DailyLogin,
    }

    /// <summary>The tabs in the order of <see cref="MissionsTabID"/>; each carries a <see cref="MissionPage"/>.</summary>
    private TabPages tabs;

    private Text titleText;

    /// <summary>Holds the purse that prizes fly to.</summary>
    private SceneObject purse;

    /// <summary>Opens with the next appearance; else the one where something waits.</summary>
    public MissionsTabID forceOpenTab = MissionsTabID.None;

    private MissionsTabID current;

    private MissionPage[] Pages => field ??= [.. tabs.Pages.Select(page => page.Get<MissionPage>()!)];

    public void GoTo(ScreenID place, bool forceSetTab) => forceOpenTab = place == ScreenID.DailyGift ? MissionsTabID.DailyLogin : MissionsTabID.None;

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        current = forceOpenTab == MissionsTabID.None ? Choose() : forceOpenTab;
        forceOpenTab = MissionsTabID.None;
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Open(current);
    }

    protected override void ShowChanges()
    {
        Pages[(int)current].LookAgain();
        CheckBadgetNotify();
    }

    public void OnCloseClick() => MainMenuScreenController.Current.GoBack();

    /// <summary>Where diamonds and gold go.</summary>
    public SceneObject? PlaceOf(ItemInfo.ItemID item) => item == ItemInfo.ItemID.diamond ? purse : null;

    /// <summary>After something was claimed: tabs that have nothing left go.</summary>
    public void CheckBadgetNotify()
    {
        if (!Pages[(int)current].Exists)
        {
            Open(Choose());
            return;
        }
        var badges = Object.GetOrAdd<NoticeBadgeManager>();
        badges.HideAllBadges();
        for (int i = 0; i < Pages.Length; i++)
        {
            var tab = tabs.Tabs[i].Object;
            tab.Active = Pages[i].Exists;
            if (tab.Active && Pages[i].Notice is not NoticeBadgeType.None and var type)
                badges.ShowBadgeOnPanel(tab.Frame!, type, 0);
        }
    }

    protected override void OnCreated()
    {
        tabs.Chosen = tab => Open((MissionsTabID)tab);
        foreach (var page in Pages)
            page.Window = this;
    }

    /// <summary>Where a reward waits, else what newcomers have to do.</summary>
    private MissionsTabID Choose() =>
        Pages[(int)MissionsTabID.Achievement].Notice == NoticeBadgeType.None && Pages[(int)MissionsTabID.Mission].Exists ? MissionsTabID.Mission : MissionsTabID.Achievement;

    private void Open(MissionsTabID tab)
    {
        current = tab;
        tabs.Show((int)tab);
        var page = Pages[(int)tab];
        titleText.Content = page.Title;
        page.Refresh();
        CheckBadgetNotify();
    }
}

/// <summary>One page of the missions window.</summary>
public abstract class MissionPage : Component
{
    public MissionListController Window { get; set; }

    public abstract string Title { get; }

    /// <summary>Its tab is there.</summary>
    public virtual bool Exists => true;

    /// <summary>What waits here.</summary>
    public abstract NoticeBadgeType Notice { get; }

    public abstract void Refresh();

    /// <summary>As <see cref="Refresh"/>, and the player stays where he is.</summary>
    public virtual void LookAgain() => Refresh();
}
