using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A whole level of the season for diamonds.</summary>
public sealed class SeasonPointPurchaseDetailController : IPopupController
{
    private const float Height = 700, HeightWhenFull = 480;

    private RewardCellController_v2 cell;
    private Text txtCount;
    private Text txtLevel;
    private Text txtBefore;
    private Text txtAfter;
    private Text txtPoints;
    private Text txtPurse;
    private Button buyBtn;
    private SceneObject containerBuyPoint;
    private SceneObject containerFullPoint;

    private SceneObject bar;
    private Action bought;

    private static SeasonPassData Pass => DataManager.Instance.playerData.seasonPassData;

    /// <param name="levelBar">Where the points fly.</param>
    public void Init(SceneObject levelBar, Action onBuySeasonPoint)
    {
        (bar, bought) = (levelBar, onBuySeasonPoint);
        Fill();
        TakeBackKey("SeasonPointPurchaseDetailController_Hide", Close);
        Show();
        ApplicationManager.LogEvent("battle_point_purchase_popup_open", ("battle_pass_season_id", Pass.ID), ("player_lv", DataManager.Instance.playerData.level));
    }

    protected override void ShowChanges() => Fill();

    public void OnPurchaseSeasonPointButtonClicked() => Purchase.Start(Pass.MorePoints, given =>
    {
        if (given == null)
            return;
        GoodsFlight.Play(given, cell.Object, _ => bar);
        bought();
        if (Pass.IsMaxedLevels())
            Close();
        else
            Fill();
    }, shows: false);

    private void Fill()
    {
        var deal = Pass.MorePoints;
        bool isFull = Pass.IsMaxedLevels();
        containerBuyPoint.Active = !isFull;
        containerFullPoint.Active = isFull;
        Panel.Height = isFull ? HeightWhenFull : Height;
        if (isFull)
            return;
        cell.SetData(deal.Goods[0]);
        txtCount.Content = FBUtils.SafeStringFormat(Terms.Get("Season/PointsCount"), deal.Goods[0].item.quantity);
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("Season/LevelOf"), Pass.currentStep, Pass.maxStep);
        txtBefore.Content = $"{Pass.currentStep}";
        txtAfter.Content = $"{Math.Min(Pass.currentStep + 1, Pass.maxStep)}";
        txtPoints.Content = Markup.Share(Pass.currentPoint, Pass.maxPoint);
        txtPurse.Content = Markup.Payment(deal.Price[0]);
        buyBtn.ShowPrice(Terms.Get("UI/Buy"), deal);
    }
}
