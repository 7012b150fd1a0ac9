using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The great wheel as it stands for the player. Twenty prizes hang on it, and each spin takes five of them off. Spins give points, and points bring
/// prizes and levels, which stay from one time that the wheel comes to the next.
/// </summary>
public partial class GachaWheelData : IDeals
{
    private const string Placement = "gacha-wheel";

    public int CountEnterSession;

    public int GachaLvl = 1;

    /// <summary>On this level.</summary>
    public int GachaExp;

    /// <summary>The player does not want to watch the wheel.</summary>
    public bool isSkipAnimation;

    /// <summary>What hangs on the wheel, in the order in which spins take it off. Everybody sees it before he pays.</summary>
    public List<GachaWheelSlotData> currentSessionPool = [];

    /// <summary>For points. They wait until the player has seen them.</summary>
    public List<WSRewardData> ListPendingMilestoneRewards = [];

    /// <summary>What the first spin was paid with.</summary>
    public string currentSessionPayType = "";

    [NotSaved] public bool DoesBuyDiamondInThisSession;

    public GachaWheelConfigSO GeneralConfig => GameInformation.instance.GachaWheelConfig;

    /// <summary>The last one stands for all that follow.</summary>
    public GachaWheelLevelDefine CurrentLevelConfig => GeneralConfig.GachaWheelLevels[Math.Clamp(GachaLvl, 1, GeneralConfig.GachaWheelLevels.Count) - 1];

    /// <summary>The player has paid for a spin of this wheel.</summary>
    public bool IsEntered => currentSessionPool.Exists(static slot => slot.IsClaimed);

    public int PrizesLeft => currentSessionPool.Count(slot => !slot.IsClaimed);

    /// <summary>Of this wheel.</summary>
    public List<WSRewardData> Won => [.. currentSessionPool.Where(slot => slot.IsClaimed).Select(slot => slot.Reward)];

    /// <summary>The prizes of the last spin, in the order in which the wheel stops at them.</summary>
    public IReadOnlyList<GachaWheelSlotData> LastFound { get; private set; } = [];

    /// <summary>Tickets go before diamonds. The first spin is the way in.</summary>
    public Deal Spin
    {
        get
        {
            bool isFirst = !IsEntered;
            return new("great-wheel")
            {
                Price = [HasTicket ? new(Ticket, GeneralConfig.TicketEnterFee) : new(ItemInfo.ItemID.diamond, isFirst ? GeneralConfig.DiamondEnterFee : GeneralConfig.DiamondSpin)],
                Goods = [.. Next.Select(slot => slot.Reward)],
                StandsOn = () => (currentSessionPool, PrizesLeft),
                Alike = 1,
                Draw = TakeOff,
                Left = () => IsRunning ? (PrizesLeft + GeneralConfig.NumGachaPerTime - 1) / GeneralConfig.NumGachaPerTime : 0,
                Mark = () =>
                {
                    if (isFirst)
                        Enter();
                    AddExpGacha(GeneralConfig.ExpGainPerSpin);
                },
                Log = new(Placement, "null", isFirst ? "enter_gacha_wheel" : "spin", "null"),
            };
        }
    }

    /// <summary>All that points have brought since the last time.</summary>
    public Deal Milestones => new("great-wheel-points")
    {
        Goods = [.. ListPendingMilestoneRewards],
        Left = () => ListPendingMilestoneRewards.Count > 0 ? 1 : 0,
        Mark = ListPendingMilestoneRewards.Clear,
        Log = new(Placement, "gacha-wheel-milestone", "claim-reward", "null"),
    };

    private static ItemInfo.ItemID Ticket => ItemInfo.ItemID.TOKEN_GACHA_WHEEL;

    private static bool IsRunning => DataManager.Instance.metaEvent_GachWheel is { IsEventActive: true };

    internal bool HasTicket => Purse.Of(Ticket) >= GeneralConfig.TicketEnterFee;

    /// <summary>What the next spin can take off: all of it, unless it goes by layers.</summary>
    private List<GachaWheelSlotData> Next
    {
        get
        {
            var left = currentSessionPool.FindAll(slot => !slot.IsClaimed);
            int count = GeneralConfig.NumGachaPerTime;
            if (!GeneralConfig.SpinsByLayers)
                return [.. left.Take(count)];
            var front = left.GroupBy(slot => slot.Cabin).Select(cabin => cabin.MinBy(slot => slot.IsBehind)!).ToList();
            return [.. front, .. left.Except(front).Take(count - front.Count)];
        }
    }

    private static (string Key, object Value)[] Circumstances
    {
        get
        {
            var save = DataManager.Instance;
            return
            [
                ("chapter_id", save.storyModeData.GetStageIndexByMapIndex(save.storyModeData.currentMap) + 1), ("day_active", save.playerData.DayActiveCount),
                ("gacha_level", save.GachaWheelData.GachaLvl), ("current_diamond", save.playerData.Diamond / 100 * 100),
            ];
        }
    }

    /// <summary>Another wheel takes the place of this one. What still hangs here is gone.</summary>
    public void Renew()
    {
        if (IsEntered)
            Report();
        currentSessionPool = GreatWheelBoard.Fill(CurrentLevelConfig);
        (currentSessionPayType, DoesBuyDiamondInThisSession) = ("", false);
        ApplicationManager.enableSave = true;
    }

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.GachaWheelData is var wheel ? [wheel.Spin, wheel.Milestones] : [];

    static void IDeals.Prepare()
    {
        var story = DataManager.Instance.storyModeData;
        story.currentMap = Math.Max(story.currentMap, StageUnlockFeatureController.Instance.GetUnlockStage(UnlockFeatureType.Great_wheel));
        GameInformation.instance.Festival.Begin(IEventData.Type.EventInGame_GachaWheel);
        var wheel = DataManager.Instance.GachaWheelData;
        wheel.AddExpGacha(wheel.CurrentLevelConfig.MilestoneConfig[0].ExpRequired);
    }

    /// <summary>The ticket is still there.</summary>
    private void Enter()
    {
        CountEnterSession++;
        currentSessionPayType = HasTicket ? "token" : "diamond";
        ApplicationManager.LogEvent("gacha_wheel_start", [("count", CountEnterSession), ("pay_type", currentSessionPayType), .. Circumstances]);
    }

    private void Report()
    {
        var best = currentSessionPool.MinBy(slot => slot.Rank)!;
        int spins = (currentSessionPool.Count - PrizesLeft) / GeneralConfig.NumGachaPerTime;
        ApplicationManager.LogEvent(PrizesLeft == 0 ? "gacha_wheel_finish" : "gacha_wheel_stop",
        [
            ("gacha_step", spins), ("match_equip_ship", ClaimRewardHelper.IsMatchEquippedShipShard([.. LastFound.Select(slot => slot.Reward)])), ("got_best_reward", best.IsClaimed),
            ("best_reward_revealed", !best.IsBehind || currentSessionPool.Exists(slot => slot.Cabin == best.Cabin && slot != best && slot.IsClaimed)),
            ("pay_type", currentSessionPayType), .. Circumstances,
        ]);
        ApplicationManager.LogEvent("gacha_wheel_end", ("gacha_step", spins), ("buy_diamond", DoesBuyDiamondInThisSession));
    }

    private List<WSRewardData> TakeOff()
    {
        var found = Next.ToArray();
        World.Current.Random.Shuffle(found);
        found = [.. found.Take(GeneralConfig.NumGachaPerTime)];
        foreach (var slot in found)
            slot.IsClaimed = true;
        LastFound = found;
        return [.. found.Select(slot => slot.Reward)];
    }

    private void AddExpGacha(int points)
    {
        CheckForMilestoneReward(GachaExp, GachaExp += points);
        while (GeneralConfig.GetRequiredExp(GachaLvl - 1) is > 0 and var need && GachaExp >= need)
        {
            GachaExp -= need;
            GachaLvl++;
            CheckForMilestoneReward(0, GachaExp);
            ApplicationManager.LogEvent("gacha_level_up", Circumstances);
        }
    }

    private void CheckForMilestoneReward(int before, int now) =>
        ListPendingMilestoneRewards.AddRange(CurrentLevelConfig.MilestoneConfig.Where(milestone => milestone.ExpRequired > before && milestone.ExpRequired <= now)
            .SelectMany(milestone => milestone.Rewards));
}
