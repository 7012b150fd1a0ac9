using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The two ways in which a ship grows, each with its bar above its button: to the next star, and to the next level.</summary>
public sealed class ShipGrowthView : Component
{
    private const float BarTime = 0.2f;

    /// <summary>Seconds that the number of gained levels stays after the last one.</summary>
    private const float GainTime = 1.5f;

    /// <summary>The level's half; takes the middle once there is no star left.</summary>
    private RectFrame levelSide;
    private SceneObject starSide;

    private Text txtLevel;
    private Text txtGain;
    private Slider barLevel;
    private Button btnFeed;

    /// <summary>Glows around the button while it is held.</summary>
    private SceneObject heat;

    private Text txtStones;
    private UIEstimateShipPartController barStones;
    private Button btnEvolve;
    private SceneObject evolveBadge;

    private MountDetail? shown;
    private float sidePlace;
    private int levelBefore;
    private double gainEnds;

    private static PlayerData Player => DataManager.Instance.playerData;

    /// <summary>The ship can have its next star, and no further level for now: Enter means the star then.</summary>
    private static bool IsStarNext(MountDetail ship) => !ship.ShouldFly && ship.CanFeedToEvolve() && !ship.CanLevelUp;

    private static int PriceOfLevel(MountDetail ship) => ship.expLimit - ship.exp;

    public void Show(MountDetail ship)
    {
        if (ship != shown)
            (shown, levelBefore, gainEnds) = (ship, ship.level, 0);
        ShowStar(ship);
        ShowLevel(ship);
    }

    /// <summary>The ship has gained a level; those of one press are counted together.</summary>
    public void ShowLevelUp()
    {
        gainEnds = Time.RealNow + GainTime;
        WriteLevel(shown!);
    }

    /// <summary>Whoever was led to this ship for its next star sees where it is to be had.</summary>
    public void PointToStar()
    {
        var light = btnEvolve.Object.GetOrAdd<ShineSweep>();
        (light.Pause, light.PlayOnEnable) = (-1, false);
        light.Play();
    }

    protected override void OnCreated() => sidePlace = levelSide.AnchoredPosition.X;

    protected override void OnFrame()
    {
        heat.Active = btnFeed.Get<HeldButton>() is { IsHeld: true };
        if (shown == null || shown.level == levelBefore || Time.RealNow < gainEnds)
            return;
        levelBefore = shown.level;
        WriteLevel(shown);
    }

    private static string Price(string icon, int price, int balance) => Markup.Price(icon, price, balance);

    /// <summary>Nothing for an upgrade that takes none.</summary>
    private static string Crystals(MountDetail ship, WSRewardData shards) => shards.item.quantity == 0 ? ""
        : "  " + Price($"{ship.element}", shards.item.quantity, Player.GetStackableItemNum(shards.item.infoId));

    private void ShowLevel(MountDetail ship)
    {
        WriteLevel(ship);
        Tween.KillAll(barLevel);
        Tween.Value(barLevel.Value, ship.level / (float)ship.levelMax, BarTime, barLevel.SetSilently).Eased(Ease.OutQuad).InRealTime().LinkTo(barLevel);
        bool isComplete = ship.IsMaxLevel, isPayable = ship.CanLevelUp;
        btnFeed.Interactable = !isComplete;
        btnFeed.IsMain = !ship.ShouldFly && !isComplete && !IsStarNext(ship);
        // A better ship is to fly first.
        string role = ship.ShouldFly ? "secondary" : "primary";
        if (isComplete)
            btnFeed.ShowPrice(Terms.Get(ship.IsMaxLevelEvolution ? "MountPetDetail/Complete" : "MountPetDetail/EvolveFirst"), "", isPayable, role);
        else
            btnFeed.ShowPrice(Terms.Get("MountPetDetail/LevelUp"), Price("gold", PriceOfLevel(ship), Player.gold) + Crystals(ship, ship.GetShardUpgrade()), isPayable, role);
    }

    private void WriteLevel(MountDetail ship)
    {
        int gained = ship.level - levelBefore;
        txtLevel.Content = $"{FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), ship.level)} {FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/Of"), ship.levelMax)}"
            + (gained > 0 ? "  " + Markup.Coloured($"+{gained}", Markup.Gain) : "");
        txtGain.Content = ship.IsMaxLevel ? "" : $"{Markup.Icon("attack")} +{AbbrevationUtility.AbbreviateAmount((int)ship.AttackOfNextLevel)}";
    }

    private void ShowStar(MountDetail ship)
    {
        bool hasStar = !ship.IsMaxLevelEvolution;
        starSide.Active = hasStar;
        levelSide.AnchoredPosition = levelSide.AnchoredPosition with { X = hasStar ? sidePlace : 0 };
        if (!hasStar)
            return;
        int needed = ship.numSoulStoneNeedToEvolve, held = ship.SoulStoneCanUseToEvolve();
        txtStones.Content = Markup.Coloured($"{Markup.Icon($"soul-stone-{ship.element}")} {Markup.Share(held, needed)}", held >= needed ? Markup.Gain : "#FFF3D6");
        barStones.SetIndicatorForShipPartRequirement(ship);
        bool canEvolve = ship.CanFeedToEvolve();
        evolveBadge.Active = canEvolve;
        // Gold for the one next step: a ship at its last level can only go on by a star.
        btnEvolve.Role = canEvolve ? ship.IsMaxLevel && !ship.ShouldFly ? "primary" : "confirm" : "secondary";
        btnEvolve.IsMain = IsStarNext(ship);
    }
}
