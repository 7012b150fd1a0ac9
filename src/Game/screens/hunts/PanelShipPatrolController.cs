/*
 * Shows the state of ShipPatrolStorage's data and lets the player empty the hold or claim some
 * hours at once. Refresh brings the patrol up to date first, then draws level and hold, and opens
 * the congratulation if the patrol has grown. While the page is enabled, a routine redraws the
 * hold once a second and player events call Refresh. Both claims run through Purchase and redraw
 * the hold in their callbacks. PatrolGoodsView draws a single kind of goods and also lends its
 * rate format to the congratulation.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Ships on their round, and below them the hold: what lies in it, and what each hour adds.</summary>
public sealed class PanelShipPatrolController : HuntPage
{
    private PatrolRound round;
    private Text txtLevel, txtNext;
    private Slider time;
    private Text txtTime;
    private Image timeFill;
    private Template goodsPrefab;
    private SceneObject holder;
    private readonly List<PatrolGoodsView> views = [];
    private RvAdButton btnQuick;
    private Button btnCollect;

    private static ShipPatrolData Patrol => ShipPatrolStorage.Instance.Data;

    public override void Refresh()
    {
        // Level and growth are read before GoOn moves the patrol on. Read afterwards, the popup
        // would have no old level to compare the new one with.
        int before = Patrol.level;
        bool hasGrown = Patrol.HasGrown;
        if (hasGrown || !Patrol.HasBegun)
        {
            Patrol.GoOn();
            ApplicationManager.enableSave = true;
        }
        btnQuick.Load(FreeOffers.QuickPatrol, OnQuickClicked, () => Patrol.QuickPatrol,
            () => Markup.Times(FBUtils.SafeStringFormat(Terms.Get("ShipPatrol/QuickClaim"), ShipPatrolData.QuickHours), Patrol.QuickAtOnce));
        DotNotifyManager.AddWatched(RewardAd_Type.QuickPatrol);
        ShowLevel();
        ShowHold();
        if (hasGrown)
            PopupManager.Instance.Open<PanelShipPatrolCongratulation>("popups/patrol-level-up", popup => popup.Init(before, Patrol.level));
    }

    public void OnInfoClicked() => PopupManager.Instance.CreatePopupMessage(Terms.Get("ShipPatrol/ShipPatrol"), Terms.Get("ShipPatrol/About"), Constant.kOk);

    /// <summary>
    /// The sound is chosen before the deal starts, so it goes by the hours filled at the press.
    /// With a hold of 8 hours, 3 filled hours give the plain sound, 4 or more the patrol's own.
    /// </summary>
    public void OnCollectClicked()
    {
        // A handful is no treasure.
        string sound = Patrol.HoursFilled < Patrol.Level.hours / 2 ? "ui/collect-reward" : "ui/patrol-collect";
        Purchase.Start(Patrol.Collect, given =>
        {
            // Hold and badge are redrawn even when nothing was given; only the sound and the look
            // at the rewards need a result.
            ShowHold();
            Screen.UpdateNotificationBadge();
            if (given == null)
                return;
            AudioManager.PlaySound(sound);
            ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(given, null);
        }, shows: false);
    }

    /// <summary>Ships and levels that come while the player looks on join the patrol at once.</summary>
    protected override void OnEnabled()
    {
        StartRoutine(Count());
        var events = EventManager.Instance;
        // OnDisabled must take off the same three handlers. One left behind would refresh a page
        // that is not shown, and the next enabling would add it a second time.
        events.onShipSummmon += Refresh;
        events.onShipEvolve += Refresh;
        events.onPlayerLevelUp += Refresh;
    }

    protected override void OnDisabled()
    {
        var events = EventManager.Instance;
        events.onShipSummmon -= Refresh;
        events.onShipEvolve -= Refresh;
        events.onPlayerLevelUp -= Refresh;
    }

    private void OnQuickClicked() => Purchase.Start(Patrol.QuickPatrol, given =>
    {
        ShowHold();
        if (given == null)
            return;
        // Only rows in use are animated, since the list can also hold inactive ones.
        foreach (var view in views.Where(view => view.Object.Active))
            CommonTweenFunction.ZoomIn(view.Object);
        Screen.UpdateNotificationBadge();
    });

    private System.Collections.IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            ShowHold();
        }
    }

    private void ShowLevel()
    {
        var table = ShipPatrolTable.Instance;
        // The first Patrol.level entries of the table give the ships, so level 3 flies three. An
        // entry without mount info is dropped by OfType, and the round then has one ship fewer.
        round.Show([.. table.levels.Take(Patrol.level).Select(level => DOListShip.Instance.GetMountInfo(level.ship)).OfType<IMountInfo>()]);
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("ShipPatrol/Level"), Patrol.level);
        txtNext.Content = Patrol.NextLevel is { } next ? FBUtils.SafeStringFormat(Terms.Get("ShipPatrol/Grows"), FBUtils.StageLabel(next.map - 1)) : Terms.Get("ShipPatrol/All");
    }

    private void ShowHold()
    {
        var items = ShipPatrolTable.Instance.items;
        views.Show(items.Count, goodsPrefab, holder, (view, i) => view.Show(items[i], Patrol));
        double hours = Patrol.HoursFilled;
        time.NormalizedValue = (float)(hours / Patrol.Level.hours);
        timeFill.Palette = Patrol.IsFull ? "confirm" : "primary";
        // Hours are a fraction, cut into whole hours and minutes: 2.75 gives 2 and 165 % 60 = 45,
        // shown as 2:45. The invariant culture keeps the digits the same in every language.
        txtTime.Content = Patrol.IsFull
            ? Terms.Get("ShipPatrol/HoldFull")
            : FBUtils.SafeStringFormat(Terms.Get("ShipPatrol/HoldTime"), string.Create(CultureInfo.InvariantCulture, $"{(int)hours}:{(int)(hours * 60) % 60:00}"), Patrol.Level.hours);
        btnCollect.Interactable = Patrol.Collect.IsOpen;
        btnQuick.Refresh();
    }
}

/// <summary>One kind of goods in the hold.</summary>
public sealed class PatrolGoodsView : Component
{
    private RewardCellController_v2 cell;
    private Slider room;
    private Image fill;
    private Text txtRate;
    private SceneObject full;

    public void Show(PatrolGoods goods, ShipPatrolData patrol)
    {
        double filling = patrol.FillingOf(goods);
        bool isFull = filling >= 1;
        // The amount is cut, not rounded, so 7.9 shows as 7 while the bar already shows the part
        // that is on its way.
        cell.SetData(new WSRewardData(goods.itemId, (int)patrol.AmountOf(goods)));
        room.NormalizedValue = (float)filling;
        fill.Palette = isFull ? "confirm" : "primary";
        full.Active = isFull;
        txtRate.Content = FBUtils.SafeStringFormat(Terms.Get("ShipPatrol/PerHour"), RateText(patrol.PerHour(goods)));
    }

    /// <summary>
    /// From 10 on the fraction is cut before abbreviating, so 12.7 counts as 12. Slower rates keep
    /// up to two decimals, such as 0.25, because cutting would show them as 0.
    /// </summary>
    public static string RateText(double perHour) => perHour >= 10 ? AbbrevationUtility.AbbreviateAmount((int)perHour) : perHour.ToString("0.##", Terms.Culture);
}
