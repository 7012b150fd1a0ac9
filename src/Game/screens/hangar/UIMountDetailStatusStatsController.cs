#nullable disable
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How strong the ship is, what the next level brings, and the way to more stars; or how a ship is won that the player lacks.</summary>
public sealed class UIMountDetailStatusStatsController : HangarPage
{
    // Seconds of real time that the button is held before it repeats, and between two levels.
    private const float holdTime = 0.45f;
    private const float repeatTime = 0.14f;


    private SceneObject panelOwned;
    private Text textLevel;
    private Text textPower;
    private UIEstimateControllerNumber attack;
    private UIEstimateControllerNumber speed;
    private UIEstimateControllerNumber critical;
    private UIEstimateShipPartController progressEvolution;
    private Text textShards;
    private Button buttonFeed;
    private Button buttonEvolve;

    private SceneObject panelNotOwned;
    private Text unlockRequireText;
    private Text textAbout;
    private Slider progressSummon;
    private Text textSummon;
    private Button buttonSummon;
    private Button btnUnlockByDiamond;

    /// <summary>To the map where the ship waits.</summary>
    private Button btnShowOnMap;

    private double heldSince = double.PositiveInfinity;
    private bool hasRepeated;

    public override bool TellsHowToWin => true;

    /// <summary>Gold that comes while the page is open changes what can be paid.</summary>
    protected override void OnStarted() => EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, RefreshPrices);

    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, RefreshPrices);

    public override void StartRefresh(MountDetail ship)
    {
        panelOwned.Active = ship.hasSummoned;
        panelNotOwned.Active = !ship.hasSummoned;
        if (ship.hasSummoned)
        {
            RefreshStats(ship);
            RefreshButtons(ship);
        }
        else
        {
            RefreshSummon(ship);
        }
    }

    /// <summary>A click that ends a long press has done its work already.</summary>
    public void OnClickFeed()
    {
        if (!hasRepeated)
            controller.OnClickButtonFeed();
        hasRepeated = false;
    }

    public void OnClickEvolve() => controller.OnEvolve();

    public void OnClickSummon() => controller.OnClickButtonSummon();

    public void OnClickUnlockByDiamond() => controller.OnClickButtonUnlockByDiamond();

    protected override void OnFrame()
    {
        if (!buttonFeed.IsPressed)
        {
            heldSince = double.PositiveInfinity;
            return;
        }
        if (double.IsPositiveInfinity(heldSince))
            (heldSince, hasRepeated) = (Time.RealNow, false);
        if (Time.RealNow - heldSince < holdTime)
            return;
        hasRepeated = true;
        heldSince += repeatTime;
        if (!controller.OnClickButtonFeed())
            heldSince = double.MaxValue;
    }

    private static string Number(float value) => AbbrevationUtility.AbbreviateAmount((int)value);

    private void RefreshStats(MountDetail ship)
    {
        var now = CalculateDps.GetDisplayMountStats(ship);
        textLevel.Content = Markup.Level(ship.level, ship.levelMax);
        float gain = 0, power = ship.GetShipPower(), powerGain = 0;
        if (!ship.IsMaxLevel)
        {
            // The same sums, one level higher.
            ship.level++;
            (gain, powerGain) = (CalculateDps.GetDisplayMountStats(ship).atk - now.atk, ship.GetShipPower() - power);
            ship.level--;
        }
        textPower.Content = $"{Markup.Aside(Terms.Get("MountPetDetail/Power"))}  {Number(power)}{(powerGain > 0 ? "  " + Markup.Small(Markup.Coloured("+" + Number(powerGain), Markup.Gain)) : "")}";
        attack.Show(Terms.Get("MountPetDetail/Attack"), Number(now.atk), gain > 0 ? "+" + Number(gain) : "");
        speed.Show(Terms.Get("MountPetDetail/FireRate"), now.atkSpd.ToString("0.#", CultureInfo.InvariantCulture));
        critical.Show(Terms.Get("MountPetDetail/Critical"), string.Create(CultureInfo.InvariantCulture, $"{now.critRate:0.#}%"));
    }

    private void RefreshPrices(object[] args)
    {
        if (Object.ActiveInScene && controller.mountDetail is { hasSummoned: true } ship)
            RefreshButtons(ship);
    }

    private void RefreshButtons(MountDetail ship)
    {
        int price = ship.expLimit - ship.exp;
        bool isComplete = ship.IsMaxLevel;
        buttonFeed.Interactable = !isComplete;
        // What is lacking can be read on violet, not on gold. A better ship is to fly first.
        bool waits = ship.ShouldFly;
        buttonFeed.Role = !waits && price <= DataManager.Instance.playerData.gold && ship.HasEnoughShardToUpgrade() ? "primary" : "secondary";
        buttonFeed.Caption = isComplete
            ? Terms.Get(ship.IsMaxLevelEvolution ? "MountPetDetail/Complete" : "MountPetDetail/EvolveFirst")
            : Priced("MountPetDetail/LevelUp", Markup.Price("gold", price, DataManager.Instance.playerData.gold) + Crystals(ship.GetShardUpgrade()));
        int needed = ship.numSoulStoneNeedToEvolve;
        progressEvolution.Object.Active = textShards.Object.Active = needed > 0;
        progressEvolution.SetIndicatorForShipPartRequirement(ship);
        string stone = $"soul-stone-{ship.element}";
        textShards.Content = $"{Markup.Icon(stone)} {ship.SoulStoneCanUseToEvolve()}/{needed}";
        buttonEvolve.Object.Active = !ship.IsMaxLevelEvolution;
        bool canEvolve = ship.CanFeedToEvolve();
        buttonEvolve.Role = canEvolve ? "confirm" : "secondary";
        (buttonEvolve.IsMain, buttonFeed.IsMain) = (canEvolve && !waits, !canEvolve && !waits);
        buttonEvolve.Caption = Priced("MountPetDetail/Evolve", Markup.Price(stone, needed, ship.SoulStoneCanUseToEvolve()) + Crystals(ship.GetShardEvolve()));

        string Crystals(WSRewardData shards) => shards.item.quantity == 0 ? ""
            : "  " + Markup.Price($"{ship.element}", shards.item.quantity, DataManager.Instance.playerData.GetStackableItemNum(shards.item.infoId));
    }

    private static string Priced(string term, string price) => Markup.Priced(Terms.Get(term), price);

    private void RefreshSummon(MountDetail ship)
    {
        var info = ship.myInfo;
        var unlock = ship.GetUnlockShipData();
        bool byStones = unlock is null or { IsLeague: true } && !info.supportUnlockByAds;
        int needed = ship.numSoulStonesNeedToSummon;
        textAbout.Content = info.description;
        unlockRequireText.Content = unlock switch
        {
            { IsStoryMode: true } => FBUtils.GetUnlockAtStageText(unlock.storyStage),
            { IsVip: true } => FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/FromVip"), unlock.vipLevel),
            { IsCombineShip: true } => FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/Combine"), string.Join(", ", unlock.sources.Select(source =>
                $"{DOListShip.Instance.GetMountInfo(source.mountType)?.mountName} <icon=ui/marks/star-full>{source.star}"))),
            _ => Terms.Get(byStones ? "MountPetDetail/ByStones" : "MountPetDetail/NotYet"),
        };
        progressSummon.Object.Active = byStones;
        progressSummon.SetSilently(Math.Clamp(ship.soulStone / MathF.Max(needed, 1), 0, 1));
        textSummon.Content = $"{Markup.Icon($"soul-stone-{ship.element}")} {ship.soulStone}/{needed}";
        bool canSummon = ship.CanSummonV2();
        if (canSummon && !byStones)
            unlockRequireText.Content = $"{Terms.Get("MountPetDetail/Ready")}<br>{Markup.Power(ship.GetShipPower(), ship.PowerBeyondCurrent)}";
        buttonSummon.Object.Active = canSummon || byStones;
        buttonSummon.Interactable = canSummon;
        btnShowOnMap.Object.Active = !canSummon && unlock is { IsStoryMode: true };
        if (btnShowOnMap.Object.Active)
            btnShowOnMap.Click = () => UIStoryMode_Controller.ShowOnMap(unlock.storyStage);
        btnUnlockByDiamond.Object.Active = !canSummon && info.supportUnlockByStage && info.diamondUnlock > 0;
        btnUnlockByDiamond.Caption = Priced("UI/Get", Markup.Price("diamond", info.diamondUnlock, DataManager.Instance.playerData.diamond));
    }
}
