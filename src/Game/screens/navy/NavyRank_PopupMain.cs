/*
 * Shows the player's rank, the points towards the next one, a list of the ranks and the weekly
 * pay. StartShow reads the rank and points once and fills the header, the bar and one NavyRankLine
 * for each rank. ShowPay fills the pay part and runs again after a claim and when its countdown
 * ends, so that the button changes while the popup stays open. About and Gain on NavyRankLine are
 * static, because the rank-up popup words its bonus with them too.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The rank that the levels of all ships make, what each rank gives for good, and the pay of the week.</summary>
public partial class NavyRank_PopupMain
{
    private const float CountTime = 0.4f;

    private Image emblem;
    private Text txtName;
    private Slider points;
    private Text txtPoints;
    private ScrollView scrollView;
    private Template rowPrefab;
    private SceneObject holder;
    private Template cellPrefab;
    private Button btnClaim;
    private List<NavyRankLine> rows = [];
    private Countdown countdown = new();
    private List<RewardCellController_v2> cells = [];

    private static NavyRankData Data => DataManager.Instance.mountData.navyRankData;

    /// <summary>
    /// Looked up again at each use, so ShowPay, when its countdown calls it, shows the pay of the
    /// rank held at that moment.
    /// </summary>
    private static NavyRankRow Rank => NavyRankInfo.Instance.list[NavyRankData.GetCurrentRankIndex()];

    public override void StartShow()
    {
        var ranks = NavyRankInfo.Instance.list;
        int current = NavyRankData.GetCurrentRankIndex(), have = NavyRankData.GetCurrentPoint();
        emblem.Picture = Rank.rankIcon;
        txtName.Content = Terms.Get(Rank.rankNameLocalizeId);
        // The highest rank has no row after it; the player's own points then stand in, and the
        // text reads like 900/900.
        int next = ranks.ElementAtOrDefault(current + 1)?.pointRequire ?? have;
        // A count still running from an earlier show would overwrite the value set next.
        Tween.KillAll(points);
        points.Value = NavyRankData.Progress;
        // The end of the count is read from the bar when the call is made, so the bar must already
        // hold its final value here.
        if (runAnimText)
            Tween.Value(0, points.Value, CountTime, value => points.Value = value).InRealTime().LinkTo(points);
        txtPoints.Content = string.Create(Terms.Culture, $"{have:N0}/{next:N0}");
        // The second argument is a signed distance: with current at 3, row 1 gets -2, row 3 gets 0
        // and row 5 gets 2.
        rows.Show(ranks.Count, rowPrefab, scrollView.Content.Object, (row, i) => row.SetData(ranks[i], i - current));
        // Centering needs the places of the rows, which are settled only once the layout is
        // rebuilt.
        scrollView.Content.RebuildNow();
        scrollView.Center(rows[current].Object.Frame!, atOnce: true);
        ShowPay();
        TakeBackKey("NavyRank_PopupMain_OnButtonCloseClicked", Close);
        Show();
        if (Data.isOldUser)
            PopupManager.Instance.CreatePopup_NavyRankInfo();
    }

    public void OnButtonClaimClicked()
    {
        // Null means that nothing was paid out, and no summary opens. The pay part is redrawn in
        // either case, before the summary covers it.
        var given = Data.WeeklyPay.Take();
        ShowPay();
        if (given != null)
            PopupManager.Instance.CreatePopupRewardsSummary(given);
    }

    private void ShowPay()
    {
        RewardCellController_v2.ShowAll(Rank.weeklyRewards, cells, cellPrefab, holder);
        btnClaim.Interactable = Data.CanClaimWeeklyReward();
        // While no pay is due, the caption counts down to the next one, and the end of the
        // countdown calls ShowPay again.
        if (btnClaim.Interactable)
            btnClaim.Caption = Terms.Get("NavyRankInfo/Claim");
        else
            countdown.Start(this, Data.GetNextTimeReceiveWeeklyReward(), left => btnClaim.Caption = TimeLeft.Text(left), ShowPay);
    }
}

public partial class NavyRank_PopupInfo
{
    public override void StartShow()
    {
        TakeBackKey("NavyRank_PopupInfo", Close);
        Show();
    }
}

/// <summary>One rank in the list.</summary>
public sealed class NavyRankLine : Component
{
    private Image plate;

    /// <summary>Plates of other ranks, and of the player's.</summary>
    private List<Picture> plates = [];

    private Image icon;
    private Text txtName;
    private Text txtBonus;
    private Image bonusIcon;
    private Text txtGain;
    private SceneObject reached;
    private SceneObject locked;
    private Text txtNeeds;

    public static string About(NavyRankRow rank) => $"{rank.bonusEffectInfo.Name} · {rank.bonusEffectInfo.Tag}";

    /// <summary>
    /// The invariant culture keeps a point as the decimal sign in each language.
    /// </summary>
    public static string Gain(NavyRankRow rank) => string.Create(CultureInfo.InvariantCulture, $"+{rank.bonusEffectInfo.StatValue}%");

    /// <param name="place">How far above the player's rank.</param>
    public void SetData(NavyRankRow rank, int place)
    {
        bool isOwn = place == 0;
        // Needs two pictures in the list: index 0 for other ranks, index 1 for the player's own.
        plate.Picture = plates[isOwn ? 1 : 0];
        (icon.Picture, bonusIcon.Picture) = (rank.rankIcon, rank.bonusEffectInfo.Avatar);
        (txtName.Content, txtBonus.Content, txtGain.Content) = (Terms.Get(rank.rankNameLocalizeId), About(rank), Gain(rank));
        txtName.Style = txtGain.Style = isOwn ? TextStyles.Title : TextStyles.Heading;
        txtBonus.Color = Color.Parse(isOwn ? "#6A3FA0" : "#DCD4FA");
        // The own rank counts as reached, so exactly one of the two marks is active: place 0 shows
        // reached, place 1 shows locked.
        reached.Active = place <= 0;
        locked.Active = place > 0;
        txtNeeds.Content = Markup.Number(rank.pointRequire);
    }
}
