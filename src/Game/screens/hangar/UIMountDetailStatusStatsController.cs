using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How strong the ship is, and how it grows; or how it is won, if the player lacks it.</summary>
public sealed class UIMountDetailStatusStatsController : HangarPage
{
    private ShipStatsView stats;
    private ShipGrowthView growth;
    private ShipWayView way;
    private HeldButton feed;

    public override bool TellsHowToWin => true;

    public SceneObject ButtonFeed => feed.Object;

    public override void StartRefresh(MountDetail ship)
    {
        stats.Show(ship);
        growth.Object.Active = ship.hasSummoned;
        way.Object.Active = !ship.hasSummoned;
        RefreshPrices(ship);
    }

    public void OnClickFeed()
    {
        if (!feed.HasRepeated)
            Feed();
    }

    /// <summary>A ship at its last level can only go on by a star.</summary>
    public void OnClickFeedDisabled() => controller.OnClickButtonFeedDisable();

    public void OnClickEvolve() => controller.OnClickButtonCheckEvolve();

    protected override void OnCreated() => feed.Repeat = Feed;

    protected override void OnEnabled()
    {
        // What comes while the page is open changes what can be paid.
        EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, RefreshPrices);
        EventSystemServiceStatic.AddListener(this, GameConstant.OnChangeGold, RefreshPrices);
    }

    protected override void OnDisabled()
    {
        EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, RefreshPrices);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnChangeGold, RefreshPrices);
    }

    /// <summary>One level, if it can be paid.</summary>
    public bool Feed()
    {
        if (!controller.OnClickButtonFeed(feed.Object))
            return false;
        growth.ShowLevelUp();
        return true;
    }

    private void RefreshPrices(object[] args)
    {
        if (controller.mountDetail is { } ship)
            RefreshPrices(ship);
    }

    private void RefreshPrices(MountDetail ship)
    {
        if (ship.hasSummoned)
            growth.Show(ship);
        else
            way.Show(ship);
    }
}
