/*
 * Lists the lands of treasureHuntData and offers to change them for a price. RefreshUI is the one
 * way to redraw: it runs on appearing, on changes, after deals and when a countdown ends, and
 * hands each land to a row. The row turns the land's state into a picture, a caption and a click.
 * Rows keep no state of the hunt themselves; they call the panel's RefreshUI once something has
 * happened, so that the whole list follows.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lands where one ship each digs for treasure.</summary>
public sealed class TreasureHuntPanelController : PanelController
{
    private List<TreasureHuntPanelRowController> rows = [];
    private Template rowPrefab;
    private SceneObject rowContainer;
    private Text txtTimeLeft;
    private Button btnRefresh;
    private readonly Countdown countdown = new();

    private static TreasureHuntData Hunt => DataManager.Instance.treasureHuntData;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        RefreshUI();
    }

    protected override void ShowChanges() => RefreshUI();

    public void OnCloseClick() => MainMenuScreenController.Current.GoBack();

    public void RefreshUI()
    {
        // Comes first, because the countdown, the price and the rows below read what it leaves in
        // Hunt.
        Hunt.RefreshData();
        // When the time is up RefreshUI runs again, which fetches the new state and starts the
        // next countdown.
        countdown.Start(this, Hunt.refreshTime, left => txtTimeLeft.Content = $"{Terms.Get("TreasureHuntV2/NewIsles")}  {Markup.Coloured(TimeLeft.Text(left), "#FFD97A")}", RefreshUI);
        btnRefresh.ShowPrice("", $"{Terms.Get("TreasureHunt/ChangeNow")}  {Markup.Price(Hunt.Refresh)}", Hunt.Refresh.Missing == null);
        btnRefresh.Interactable = Hunt.Refresh.IsOpen;
        // The result is ignored: the panel is redrawn whether or not the deal went through.
        btnRefresh.Click = () => Purchase.Start(Hunt.Refresh, _ => RefreshUI());
        rows.Show(Hunt.treasureLandDatas.Count, rowPrefab, rowContainer, (row, i) => row.SetData(Hunt.treasureLandDatas[i], this));
    }
}

/// <summary>A land: to be opened, free, with a ship that digs, or with what it has found.</summary>
public sealed class TreasureHuntPanelRowController : Component
{
    private static readonly Color closed = Color.Parse("#2B2E7E90");

    private Image background, imgShip;
    private SceneObject lockFeature, claimedReward, way;
    private Slider progress;
    private Text txtName, txtFind, txtCountdown;
    private Button button;
    private List<Picture> backgrounds = [];
    private readonly Countdown countdown = new();

    private static TreasureHuntData Hunt => DataManager.Instance.treasureHuntData;

    public void SetData(TreasureLandData land, TreasureHuntPanelController panel)
    {
        // Together with isUnlocked these make four cases: locked, digging, done, and otherwise
        // idle. The lock is checked first when the button is set up.
        bool isDigging = land.status == TreasureLandData.Status.Hunting, isDone = land.status == TreasureLandData.Status.FinishHunting;
        (background.Picture, background.Palette, background.Tint) = (backgrounds[(int)land.type], land.element.ToString(), land.isUnlocked ? default : closed);
        lockFeature.Active = !land.isUnlocked;
        claimedReward.Active = isDone;
        way.Active = isDigging;
        imgShip.Object.Active = isDigging || isDone;
        if (imgShip.Object.Active)
            imgShip.Picture = DataManager.Instance.mountData.GetMountDetail(land.mountType)?.GetCurrentModelInfo().icon;
        txtName.Content = Terms.Get(land.isUnlocked ? land.myInfo.nameTerm : "TreasureHunt/OneMoreIsle");
        txtFind.Content = !land.isUnlocked ? Terms.Get("TreasureHunt/StaysOpen")
            : string.Join(" ", land.rewards.Select(DOListItem.Instance.GetItemInfo).OfType<ItemInfo>().Select(item => $"<icon={item.icon.Path}>"));
        MainMenuScreenController.Current.noticeBadgeManager.Mark(button.Object.Frame, Hunt.NoticeOf(land));
        // A row is used again for other states and lands. A countdown still running from before
        // would go on writing its time and price onto this button.
        countdown.Stop();
        var deal = land.isUnlocked ? Hunt.Claim(land) : Hunt.Unlock(land);
        button.Role = isDone ? "confirm" : "secondary";
        // Serves the locked and the finished land, where the click is the deal itself: unlocking
        // or claiming. The digging and the idle land replace it below.
        button.Click = () => Purchase.Start(deal, _ => panel.RefreshUI());
        if (!land.isUnlocked)
            button.ShowPrice(Terms.Get("UI/Open"), deal);
        else if (isDone)
            button.Caption = Terms.Get("UI/Collect");
        else if (isDigging)
        {
            // The claim is asked for anew at the press, not taken from deal, because its price
            // falls while the ship digs. FinishNow asks the player first if it is not free.
            button.Click = () => HuntSteps.FinishNow(Hunt.Claim(land), _ => panel.RefreshUI(), shows: true);
            countdown.Start(this, land.endTime, left => ShowTime(land, left), panel.RefreshUI);
        }
        else
        {
            button.Caption = Terms.Get("TreasureHuntV2/Send");
            button.Click = () => MainMenuScreenController.Current.Open<TreasureHuntDetailController>("screens/ship-hunts/detail", detail => detail.Begin(land));
        }
    }

    /// <summary>The price of the rest falls with it.</summary>
    private void ShowTime(TreasureLandData land, TimeSpan left)
    {
        txtCountdown.Content = TimeLeft.Text(left);
        // The share of the time that has passed. With 3600 seconds in all and 900 left, 1 - 0.25
        // gives 0.75; the clamp keeps the bar within 0 and 1 when the time left lies outside the
        // land's span.
        progress.Value = 1 - (float)Math.Clamp(left.TotalSeconds / land.myInfo.time, 0, 1);
        button.ShowPrice(Terms.Get("TreasureHuntV2/Finish"), Hunt.Claim(land));
    }
}
