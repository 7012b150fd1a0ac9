/*
 * Lists the goods of the day and sells a change of them. RefreshList fills the rows and restarts
 * the clock, while a routine started on enabling updates only the change button and its note every
 * second. A purchase in a row, or a finished change, goes back through the shop's RefreshList, so
 * other sections follow too.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The goods of the day, how long they stay, and the way to others.</summary>
public sealed class ShopSoulstoneTabController : ShopTabController
{
    private CDTimeView timeLeft;
    private ShopBuyButton btnRefresh;

    /// <summary>While a change has its price.</summary>
    private Text txtFreeAgain;

    private Template goodPrefab;
    private SceneObject rowContainer;
    private List<ShopItemUi> rows = [];

    private static ShopData Save => DataManager.Instance.shopData;

    /// <summary>
    /// Same count, template and container as in RefreshList, which fills the rows made here.
    /// </summary>
    public override IEnumerable<Action> Preparation => rows.Making(Save.dailyShopV2.items.Count, goodPrefab, rowContainer);

    public override void RefreshList()
    {
        rows.Show(Save.dailyShopV2.items.Count, goodPrefab, rowContainer, (row, i) => row.Load(() => Save.TodaysGood(i), _ => Shop.RefreshList(), place: Shop.PlaceOf));
        // The next midnight: at 15:30 on the 4th this is 0:00 on the 5th.
        timeLeft.Load(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1));
        timeLeft.Play();
        ShowChange();
    }

    protected override void OnEnabled() => StartRoutine(Count());

    private void OnRefreshClick() => Purchase.Start(Save.OtherGoods, given =>
    {
        // Nothing was given, so the goods stay and no flip is played.
        if (given == null)
            return;
        btnRefresh.LookAgain();
        AudioManager.PlaySound("ui/wares");
        Moment.Play("cells-flip", rowContainer, Shop.RefreshList);
    }, shows: false);

    private IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            ShowChange();
        }
    }

    private void ShowChange()
    {
        var change = Save.OtherGoods;
        btnRefresh.Load(change, OnRefreshClick);
        // Only a change that is open, costs something and has a next free time gets the note;
        // otherwise the text is emptied.
        txtFreeAgain.Content = change is { IsOpen: true, IsFree: false, Next: { } next } ? TimeLeft.Text("UI/FreeAgainIn", TimeLeft.Until(next())) : "";
    }
}
