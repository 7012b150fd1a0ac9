using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The isles of the day, then when there is one more.</summary>
public sealed class TreasureHuntV2PanelMainController : HuntPage
{
    private Template _rowPrefab;
    private SceneObject _rowContainer;

    /// <summary>Stands below the isles: the level that opens another place.</summary>
    private SceneObject nextPlace;
    private Text txtNextPlace;

    /// <summary>New isles, once the day turns.</summary>
    private SceneObject nextDay;
    private Text _txtTimeLeftNotice;

    private readonly List<TreasureHuntV2PanelRowController> _rows = [];
    private readonly Countdown renewal = new();

    private static TreasureHuntV2Data Hunt => DataManager.Instance.treasureHuntV2Data;

    public override void Refresh()
    {
        Hunt.CheckAndRefreshTreasureHuntIfNeeded();
        if (Hunt.HasNews)
        {
            Hunt.HasNews = false;
            ApplicationManager.enableSave = true;
        }
        var lands = Hunt.TreasureLandDatas;
        _rows.Show(lands.Count, _rowPrefab, _rowContainer, (row, i) => row.Show(lands[i], () => Open(lands[i], row), ShowChange));
        nextPlace.Active = TreasureHuntV2Data.NextHuntingSlotUnlockLevel != null;
        txtNextPlace.Content = FBUtils.SafeStringFormat(Terms.Get("TreasureHuntV2/HuntSlotsLocked"), TreasureHuntV2Data.NextHuntingSlotUnlockLevel ?? 0);
        nextPlace.MoveToFront();
        nextDay.MoveToFront();
        renewal.Start(this, DateTimeHelper.Instance.CalculateNextDay(), left => _txtTimeLeftNotice.Content = TimeLeft.Text(left), ShowChange);
    }

    protected override void OnDisabled() => renewal.Stop();

    private void ShowChange()
    {
        Refresh();
        Screen.UpdateNotificationBadge();
    }

    private void Open(TreasureLandV2Data land, TreasureHuntV2PanelRowController row)
    {
        if (!land.IsOver)
        {
            MainMenuScreenController.Current.Open<TreasureHuntV2DetailController>("screens/hunts/team", screen => screen.land = land);
            return;
        }
        if (Hunt.TreasureLandDatas.Count(other => other.IsOver) > 1)
        {
            HuntSteps.CollectAll(ShowChange);
            return;
        }
        HuntSteps.Collect(land, isTaken =>
        {
            if (!isTaken)
                Refresh();
            else if (Hunt.TreasureLandDatas.Exists(other => other.LandID == land.LandID))
                Moment.Play("row-turns", row.Object, ShowChange);
            else
                Moment.Play("row-goes", row.Object, ShowChange);
        });
    }
}
