using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A VIP level: what it brings for good and every day, and its gift.</summary>
public sealed class VipPanelController : PanelController
{
    /// <summary>In the large form.</summary>
    private const int MostLarge = 9;

    private static readonly (string Icon, Func<VipLevelInfo, int> Value, string Form, string One, string Many)[] benefits =
    [
        ("items/30009", level => level.staminaLimitBonus, "+{0}", "Vip/Fuel", "Vip/Fuel"),
        ("attack", level => level.increaseShipAndDroneDmg, "+{0}%", "Vip/Damage", "Vip/Damage"),
        ("gold", level => level.receiveGoldDaily, "{0}", "Vip/Gold", "Vip/Gold"),
        ("diamond", level => level.receiveDiamondDaily, "{0}", "Vip/Diamond", "Vip/Diamonds"),
        ("items/10005", level => level.receiveSpecialSkillDaily, "{0}", "Vip/Skill", "Vip/Skills"),
        ("bag", level => level.inventoryLimitBonus, "+{0}", "Vip/Bag", "Vip/Bag"),
        ("revive", level => level.freeReviveBonus, "{0}", "Vip/Return", "Vip/Returns"),
        ("dive", level => level.shipDungeonV2LimitBonus, "+{0}", "Vip/Dive", "Vip/Dives"),
        ("heart", level => level.addBattleHP, "+{0}", "Vip/Heart", "Vip/Hearts"),
        ("chest-gold", level => !level.isAutoOpenVideoReward ? 0 : level.numAutoOpenVideoRewardDaily < 0 ? int.MaxValue : level.numAutoOpenVideoRewardDaily,
            "{0}", "Vip/ChestOpener", "Vip/ChestOpener"),
    ];

    private Text txtLevel, txtPoints, txtMissing;
    private Slider points;
    private Button btnPrevious, btnNext;
    private Grid grid;
    private Template benefitPrefab, smallBenefitPrefab;
    private readonly List<VipBenefitView> views = [], smallViews = [];

    private Template cellPrefab;
    private SceneObject gifts;
    private readonly List<RewardCellController_v2> cells = [];
    private Button btnClaim;

    /// <summary>Stands in place of the button: the gift is taken, or how far it is.</summary>
    private Text txtGift;

    private SceneObject tick;

    private int level = 1;

    private static VipInfo Table => GameInformation.instance.vipInfo;

    private static VipData Vip => DataManager.Instance.playerData.vipData;

    /// <summary>The first whose gift still waits, else the player's own.</summary>
    private static int LevelToLookAt => Enumerable.Range(1, Vip.vipLevel).FirstOrDefault(reached => !Vip.IsClaimedOneTimeReward(reached), Vip.vipLevel);

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        level = LevelToLookAt;
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        ForceOpenLevel(level);
    }

    protected override void ShowChanges() => ForceOpenLevel(level);

    public void OnButtonCloseClicked() => MainMenuScreenController.Current.GoBack();

    public void OnButtonPreviousClicked() => ForceOpenLevel(level - 1);

    public void OnButtonNextClicked() => ForceOpenLevel(level + 1);

    public void OnButtonClaimClicked() => Purchase.Start(Vip.GiftOf(level), given =>
    {
        ForceOpenLevel(level);
        if (given != null)
            ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(given, () => ForceOpenLevel(LevelToLookAt));
    }, shows: false);

    public void ForceOpenLevel(int shown)
    {
        level = Math.Clamp(shown, 1, Table.levels.Count - 1);
        txtLevel.Content = $"{level}";
        btnPrevious.Object.Active = level > 1;
        btnNext.Object.Active = !Table.isVipLevelMaxed(level);
        ShowPoints();
        ShowBenefits(Table.levels[level], Table.levels[level - 1]);
        ShowGift();
    }

    /// <summary>To the next level that the player has not reached. Those before his own are full.</summary>
    private void ShowPoints()
    {
        if (level < Vip.vipLevel)
        {
            int needed = Table.levels[level].vipPoint;
            points.NormalizedValue = 1;
            txtPoints.Content = string.Create(Terms.Culture, $"{needed:N0}/{needed:N0}");
            txtMissing.Content = "";
            return;
        }
        var next = Table.GetVipInfoForLevel(Vip.vipLevel + 1);
        int target = next?.vipPoint ?? Table.levels[^1].vipPoint;
        points.NormalizedValue = Math.Clamp((float)Vip.vipPoint / target, 0, 1);
        txtPoints.Content = string.Create(Terms.Culture, $"{Math.Min(Vip.vipPoint, target):N0}/{target:N0}");
        txtMissing.Content = next == null ? Terms.Get("Vip/Highest") : FBUtils.Counted("Vip/PointsTo", target - Vip.vipPoint, Vip.vipLevel + 1);
    }

    private void ShowBenefits(VipLevelInfo now, VipLevelInfo before)
    {
        List<(Picture Icon, string Value, string Caption)> shown = [.. ShipOf(level), .. benefits.Where(benefit => benefit.Value(now) > 0).Select(benefit => Describe(benefit, now, before))];
        bool isLarge = shown.Count <= MostLarge;
        views.Show(isLarge ? shown.Count : 0, benefitPrefab, grid.Object, (view, i) => view.Show(shown[i]));
        smallViews.Show(isLarge ? 0 : shown.Count, smallBenefitPrefab, grid.Object, (view, i) => view.Show(shown[i]));
        grid.CellSize = (isLarge ? benefitPrefab : smallBenefitPrefab).Get<VipBenefitView>()!.Object.Frame!.Size;
    }

    /// <summary>What is more than before is green.</summary>
    private static (Picture, string, string) Describe((string Icon, Func<VipLevelInfo, int> Value, string Form, string One, string Many) benefit, VipLevelInfo now, VipLevelInfo before)
    {
        int amount = benefit.Value(now);
        string number = amount == int.MaxValue ? Terms.Get("Vip/All") : FBUtils.SafeStringFormat(benefit.Form, AbbrevationUtility.AbbreviateAmount(amount));
        return (Assets.Load<Picture>($"ui/icons/{benefit.Icon}")!, amount > benefit.Value(before) ? Markup.Coloured(number, Markup.Gain) : number, Terms.Get(amount == 1 ? benefit.One : benefit.Many));
    }

    /// <summary>Some levels let a ship join.</summary>
    private static IEnumerable<(Picture, string, string)> ShipOf(int level) => GameInformation.instance.unlockShipDataSO.datas.Where(ship => ship.IsVip && ship.vipLevel == level)
        .Select(ship => DOListShip.Instance.GetMountInfo(ship.targetMount)).OfType<IMountInfo>()
        .Select(ship => (ship.GetBigAvatar(), Markup.Coloured(Terms.Get("Vip/Joins"), Markup.Gain), ship.mountName))!;

    private void ShowGift()
    {
        var gift = Vip.GiftOf(level);
        RewardCellController_v2.ShowAll(gift.Goods, cells, cellPrefab, gifts);
        btnClaim.Object.Active = gift.IsOpen;
        tick.Active = level <= Vip.vipLevel && !gift.IsOpen;
        txtGift.Object.Active = level > Vip.vipLevel;
        txtGift.Content = FBUtils.SafeStringFormat(Terms.Get("Vip/GiftWith"), Table.levels[level].vipPoint);
    }
}

/// <summary>One thing that a level brings.</summary>
public sealed class VipBenefitView : Component
{
    private Image icon;
    private Text txtValue, txtCaption;

    public void Show((Picture Icon, string Value, string Caption) benefit) => (icon.Picture, txtValue.Content, txtCaption.Content) = benefit;
}
