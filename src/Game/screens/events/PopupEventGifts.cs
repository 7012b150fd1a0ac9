using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All gifts of an event, one after the other: those that are had, the next one, and what waits behind it.</summary>
public sealed class PopupEventGifts : IPopupController
{
    private SceneObject rowHolder;
    private Template rowPrefab;
    private List<PopupEventGifts_Row> rows = [];

    private IEventData run;

    /// <summary>A gift that soon nobody can have any more is worth a question, once.</summary>
    private bool asks;

    /// <param name="whenClosed">Called once, whatever was had.</param>
    /// <param name="isAutoPopup">The player did not ask for it, and may close it without a look.</param>
    public void Init(IEventData shown, Action? whenClosed = null, bool isAutoPopup = false)
    {
        (run, onClose, asks) = (shown, whenClosed, isAutoPopup);
        Refresh();
        TakeBackKey("PopupEventDungeonPack_OnCloseClicked", Close);
        Show();
    }

    public override void Close()
    {
        if (!asks || run is not { WillExpireSoon: true, NextPack.IsOpen: true })
        {
            base.Close();
            return;
        }
        asks = false;
        PopupManager.Instance.CreatePopupDialog(Constant.kNotice, FBUtils.SafeStringFormat(Terms.Get("Events/EventWillCloseSoon"), Markup.Coloured(run.Name, "#FFDC00")),
            Constant.kYes, Constant.kNo, onCancel: Close, hasXBtn: false)?.SetEnableBackKey(true);
    }

    private void Refresh() => rows.Show(run.PackInfo!.levels.Count, rowPrefab, rowHolder, (row, i) => row.SetData(run, i, Refresh));
}

public sealed class PopupEventGifts_Row : Component
{
    private const float Width = 592, Height = 118, HeightOfNext = 232;

    /// <summary>Where the button stands below the goods, and beside so few of them.</summary>
    private const float MiddleBelow = 110, WidthBelow = 344, MiddleBeside = 160, WidthBeside = 232;
    private const int MostBeside = 2;

    private const float Pale = 0.55f;

    private Image imgNumber;
    private Text txtName, txtHow;
    private Picture sprDone, sprNext, sprLocked;
    private SceneObject rewardHolder, here, tick, padlock, way;
    private Template rewardPrefab;
    private ShopBuyButton btnTake;
    private WorthTag worth;
    private List<RewardCellController_v2> cells = [];

    public void SetData(IEventData run, int place, Action taken)
    {
        var level = run.PackInfo!.levels[place];
        int next = run.PackData!.currentLevel;
        string steps = place == next ? run.NextPackSteps : "";
        bool isBeside = level.rewards.Count <= MostBeside && steps == "";
        Object.Frame!.Size = new Vector2(Width, place == next && !isBeside ? HeightOfNext : Height);
        var button = btnTake.Object.Frame!;
        (button.X, button.Width) = isBeside ? (MiddleBeside, WidthBeside) : (MiddleBelow, WidthBelow);
        Object.Get<CanvasGroup>()!.Alpha = place < next ? Pale : 1;
        txtName.Content = FormattableString.Invariant($"{place + 1}");
        imgNumber.Picture = place < next ? sprDone : place == next ? sprNext : sprLocked;
        worth.Show(place < next ? "" : level.saleText);
        tick.Active = place < next;
        padlock.Active = place > next;
        here.Active = way.Active = place == next;
        cells.Show(level.rewards.Count, rewardPrefab, rewardHolder, (cell, i) => cell.SetData(level.rewards[i]));
        if (place != next)
            return;
        txtHow.Content = steps;
        btnTake.Load(run.NextPack!, () => Purchase.Start(run.NextPack!, _ => taken()));
    }
}
