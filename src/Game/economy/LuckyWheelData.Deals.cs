using Cindertide.Engine;

namespace Cindertide.Game;

// What the wheel gives, and for how much. The prize is the player's before the light moves.
public partial class LuckyWheelData : IDeals
{
    /// <summary>For diamonds, or the day's free one in their place. It takes the other free ones along, but those that wait for a video.</summary>
    public Deal Spin
    {
        get
        {
            if (!FreeOffers.WheelRoll.IsOpen)
                return NewSpin("diamond", [new(ItemInfo.ItemID.diamond, myInfo.spinCost)], () => spinLeft, () => { });
            int times = SpinsAtOnce, others = times - 1;
            return NewSpin("free", [], () => spinLeft > 0 && FreeOffers.WheelRoll.IsOpen && SpinsAtOnce >= times ? 1 : 0, () =>
            {
                FreeOffers.WheelRoll.Use();
                if (others > 0)
                    FreeOffers.WheelSpin.Use(times: others);
            }, times, others > 0 && FreeOffers.WheelSpin.HasGift ? others : times);
        }
    }

    /// <summary>That are left today.</summary>
    public static int FreeSpins => FreeOffers.WheelRoll.Left + FreeOffers.WheelSpin.Left;

    /// <summary>That <see cref="Spin"/> takes.</summary>
    public int SpinsAtOnce => !FreeOffers.WheelRoll.IsOpen || QvAdsHelper.HasAdverts ? 1 : 1 + Math.Clamp(SpinsLeft - 1, 0, FreeOffers.WheelSpin.AtOnce);

    /// <summary>Until there are other prizes. The day's gift does not need one of the wheel's.</summary>
    public int SpinsLeft => spinLeft + (FreeOffers.WheelSpin.HasGift ? 1 : 0);

    /// <summary>Free spins that one press takes.</summary>
    public int FreeAtOnce => Math.Min(FreeOffers.WheelSpin.AtOnce, SpinsLeft);

    /// <summary>What videos would pay.</summary>
    public Deal FreeSpin
    {
        get
        {
            int times = FreeAtOnce, ofWheel = times - (FreeOffers.WheelSpin.HasGift ? 1 : 0);
            return NewSpin(
                "ads", [], () => times > 0 && spinLeft >= ofWheel ? FreeOffers.WheelSpin.LeftFor(times) : 0,
                () => FreeOffers.WheelSpin.Use(times: times), times, ofWheel);
        }
    }

    /// <summary>Other prizes and new spins: free when it is time, else for diamonds, so many times.</summary>
    public Deal OtherPrizes
    {
        get
        {
            bool isFree = SecondsToFreeWheel == 0;
            var former = rewards;
            return new("wheel_refresh")
            {
                Price = isFree ? [] : [new(ItemInfo.ItemID.diamond, refreshPrice)],
                Changes = [new("UI/OtherPrizes", () => rewards == former ? 0 : 1, 1), new("UI/SpinsLeft", () => spinLeft, myInfo.maxSpin)],
                // Nobody pays for what costs nothing by the time he has thought about it.
                StandsOn = () => SecondsToFreeWheel == 0,
                Left = () => isFree ? 1 : RemoteTables.Read<int>(FirebaseRemoteConfigKey.kLimitRefreshLuckywheel) - countRefreshInDay,
                Mark = () =>
                {
                    countRefreshInDay = isFree ? 0 : countRefreshInDay + 1;
                    if (isFree)
                        refreshTimeLeft = myInfo.refreshTimeLeft;
                    Fill();
                },
                Log = new("lucky_wheel", "null", "refresh", "null"),
            };
        }
    }

    /// <summary>Whole seconds until other prizes cost nothing.</summary>
    public int SecondsToFreeWheel => Math.Max((int)Math.Ceiling(DateTimeUtils.RemainSecs(refreshTime)), 0);

    static IEnumerable<Deal> IDeals.All()
    {
        var wheel = DataManager.Instance.luckyWheelData;
        wheel.ValidateRewards();
        return [wheel.Spin, wheel.FreeSpin, wheel.OtherPrizes];
    }

    /// <param name="ofWheel">Spins that the wheel has fewer then.</param>
    private Deal NewSpin(string payment, List<WSRewardData> price, Func<int> left, Action pay, int times = 1, int ofWheel = 1) => new("wheel_spin", payment == "ads" ? "free" : null)
    {
        Price = price,
        Goods = rewards.ConvertAll(Prize),
        StandsOn = () => (rewards, rewards.Sum(prize => prize.quantity)),
        Draw = () => [.. Enumerable.Range(0, times).Select(_ =>
        {
            currentSelectedPosition = GameSetting.ForcedWheelPlace >= 0 ? Math.Min(GameSetting.ForcedWheelPlace, rewards.Count - 1) : Math.Max(listSlotIndex.IndexOf(DrawSlot()), 0);
            return Prize(rewards[currentSelectedPosition]);
        })],
        Left = left,
        Mark = () =>
        {
            spinLeft -= ofWheel;
            pay();
            var save = DataManager.Instance;
            save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.RollLuckyWheel, times);
            save.achievementData.AddValueToAchievement(AchievementValueType.RollLuckyWheel, times);
            ApplicationManager.LogEvent("lucky_wheel_spin", ("pay_type", payment), ("player_lv", save.playerData.level));
        },
        Log = new("lucky_wheel", "null", "spin_gacha", "null"),
    };

    private static WSRewardData Prize(StackableItemData prize) => new(prize.infoId, prize.quantity);

    private void Fill()
    {
        spinLeft = myInfo.maxSpin;
        listSlotIndex = myInfo.GetListSlotIndex();
        rewards = UtilitiesForWebserviceOffline.CreateRewardsWhenRefreshLuckyWheel(listSlotIndex);
    }

    private int DrawSlot()
    {
        float drawn = World.Current.Random.Range(0, myInfo.listSlot.Sum(slot => slot.weight));
        return Math.Max(myInfo.listSlot.FindIndex(slot => (drawn -= slot.weight) < 0), 0);
    }
}
