using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Places of the shop that players are sent to.</summary>
public enum ShopTabId
{
    None = -1,
    Daily,
    Gacha,
    Decoration,
    Diamond,
    Gold,
    ChapterPack,
    ShipShardChest,
    ShipShardRefinedChest,
}

/// <summary>
/// One section of the shop's long list: a template below "screens/shop" that extends "ui/shop-section" and carries a class derived from
/// this. The shop finds it there; nobody has to register it.
/// </summary>
public abstract class ShopTabController : Component
{
    private ShopTabId id;

    /// <summary>Sections stand in the order of these numbers. Those of one tab follow each other.</summary>
    private int place;

    public ShopTabId Id => id;

    public int Place => place;

    /// <summary>The list that it stands in.</summary>
    public ShopPanelController Shop { get; internal set; }

    /// <summary>It has something to show now; else it gives way.</summary>
    public virtual bool Exists => true;

    /// <summary>What waits here, for the badge of its tab.</summary>
    public NoticeBadgeType Notice => DataManager.Instance.shopData.NoticeOf(id);

    /// <inheritdoc cref="IHomeFeature.NewsCount"/>
    public int NewsCount => DataManager.Instance.shopData.NewsOf(id);

    /// <summary>The one thing in this section that a player who is sent there looks for; null for all of it.</summary>
    public virtual SceneObject? Sought(ScreenID place) => null;

    /// <inheritdoc cref="PanelController.Preparation"/>
    public virtual IEnumerable<Action> Preparation => [];

    /// <summary>Shows everything as it is now: when the shop opens, on a new day, and whenever something in the shop was taken.</summary>
    public abstract void RefreshList();
}
