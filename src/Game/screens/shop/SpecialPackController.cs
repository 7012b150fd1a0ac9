using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Packs that run for some days, on top of the diamonds. The first page leads to the lucky wheel.</summary>
public sealed class SpecialPackController : ShopTabController
{
    private PackPages pages;
    private OpenLuckyWheelPageController wheel;

    private static IEnumerable<WSSpecialPack> Packs =>
        DataManager.Instance.cashShopData.specialPacks.FindAll(pack => StoreGoods.Find(pack.packageId) is { } deal && (deal.IsOpen || pack.IsRunning || pack.isSubscribed));

    public override IEnumerable<Action> Preparation => pages.Making(Packs.Count());

    public override void RefreshList()
    {
        wheel.Refresh();
        var packs = Packs.ToList();
        // The tab has a dot while one of them can be had.
        pages.MarkOf = place => StoreGoods.Find(packs[place].packageId) is { IsGift: true } ? NoticeBadgeType.Still : NoticeBadgeType.None;
        pages.Show([.. packs.Select(PackCard.Of)], _ => Shop.RefreshList());
    }
}

/// <summary>The way to the lucky wheel: what a spin costs now, or what opens it.</summary>
public sealed class OpenLuckyWheelPageController : Component
{
    /// <summary>Prizes of the wheel that can be seen here.</summary>
    private List<Image> prizes = [];

    private Text txtLeft, txtFree, txtCost;
    private Button btnLuckyWheel;

    protected override void OnCreated() => btnLuckyWheel.Click = () => MainMenuScreenController.Current.GoToScreen(ScreenID.LuckyWheel);

    public void Refresh()
    {
        var wheel = DataManager.Instance.luckyWheelData;
        var row = ScreenTable.Of(ScreenID.LuckyWheel)!;
        int free = row.IsOpen ? LuckyWheelData.FreeSpins : 0;
        for (int i = 0; i < prizes.Count; i++)
            prizes[i].Picture = wheel.rewards[i].myInfo?.icon;
        txtLeft.Content = free > 0 ? Markup.Number(free) : "";
        txtFree.Content = !row.IsOpen ? row.WhatOpens : FBUtils.SafeStringFormat(Terms.Get("Shop/WheelFree"), free);
        txtCost.Content = !row.IsOpen ? "" : FBUtils.SafeStringFormat(Terms.Get(free > 0 ? "Shop/WheelThen" : "Shop/WheelEach"), Markup.Amount(ItemInfo.ItemID.diamond, wheel.myInfo.spinCost));
        btnLuckyWheel.Interactable = row.IsOpen;
    }
}
