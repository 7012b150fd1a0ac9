using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The goods of the day, how long they stay, and the way to others.</summary>
public sealed class ShopSoulstoneTabController : ShopTabController
{
    private CDTimeView timeLeft;
    private ShopBuyButton btnRefresh;
    private Template goodPrefab;
    private SceneObject rowContainer;
    private List<ShopItemUi> rows = [];

    private static ShopData Save => DataManager.Instance.shopData;

    public override IEnumerable<Action> Preparation => rows.Making(Save.dailyShopV2.items.Count, goodPrefab, rowContainer);

    public override void RefreshList()
    {
        rows.Show(Save.dailyShopV2.items.Count, goodPrefab, rowContainer, (row, i) => row.Load(() => Save.TodaysGood(i), _ => Shop.RefreshList(), place: Shop.PlaceOf));
        timeLeft.Load(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1));
        timeLeft.Play();
        btnRefresh.Load(Save.OtherGoods, OnRefreshClick);
    }

    protected override void OnEnabled() => StartRoutine(Count());

    private void OnRefreshClick() => Purchase.Start(Save.OtherGoods, given =>
    {
        if (given == null)
            return;
        btnRefresh.Refresh();
        AudioManager.PlaySound("ui/wares");
        Moment.Play("cells-flip", rowContainer, Shop.RefreshList);
    }, shows: false);

    private IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            btnRefresh.Load(Save.OtherGoods, OnRefreshClick);
        }
    }
}
