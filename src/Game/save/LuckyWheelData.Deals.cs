using Cindertide.Engine;

namespace Cindertide.Game;

// What the wheel gives, and for how much. The prize is the player's before the light moves.
public partial class LuckyWheelData : IDeals
{
    /// <summary>For diamonds, or one of the day's free ones in their place.</summary>
    public Deal Spin => FreeOffers.WheelRoll.IsOpen
        ? NewSpin("free", [], () => spinLeft, () => FreeOffers.WheelRoll.Use())
        : NewSpin("diamond", [new(ItemInfo.ItemID.diamond, myInfo.spinCost)], () => spinLeft, () => { });

    /// <summary>What a video would pay. The day's gift does not need one of the wheel's spins.</summary>
    public Deal FreeSpin => NewSpin("ads", [], () => FreeOffers.WheelSpin is { IsOpen: true } offer && (offer.HasGift || spinLeft > 0) ? offer.Left : 0, () => FreeOffers.WheelSpin.Use());

    /// <summary>Other prizes and new spins: free when it is time, else for diamonds, so many times.</summary>
    public Deal OtherPrizes
    {
        get
        {
            bool isFree = SecondsToFreeWheel == 0;
            return new("wheel_refresh")
            {
                Price = isFree ? [] : [new(ItemInfo.ItemID.diamond, refreshPrice)],
                Changes = [new("UI/SpinsLeft", () => spinLeft, myInfo.maxSpin)],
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
    public int SecondsToFreeWheel => Math.Max((int)Math.Ceiling((refreshTime - DateTimeHelper.Instance.GetTimeNow()).TotalSeconds), 0);

    static IEnumerable<Deal> IDeals.All()
    {
        var wheel = DataManager.Instance.luckyWheelData;
        wheel.ValidateRewards();
        return [wheel.Spin, wheel.FreeSpin, wheel.OtherPrizes];
    }

    private Deal NewSpin(string payment, List<WSRewardData> price, Func<int> left, Action pay) => new("wheel_spin", payment == "ads" ? "free" : null)
    {
        Price = price,
        Goods = rewards.ConvertAll(Prize),
        Draw = () =>
        {
            currentSelectedPosition = GameSetting.ForcedWheelPlace >= 0 ? Math.Min(GameSetting.ForcedWheelPlace, rewards.Count - 1) : Math.Max(listSlotIndex.IndexOf(DrawSlot()), 0);
            return [Prize(rewards[currentSelectedPosition])];
        },
        Left = left,
        Mark = () =>
        {
            if (payment != "ads" || !FreeOffers.WheelSpin.HasGift)
                spinLeft--;
            pay();
            var save = DataManager.Instance;
            save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.RollLuckyWheel, 1);
            save.achievementData.AddValueToAchievement(AchievementValueType.RollLuckyWheel, 1);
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
