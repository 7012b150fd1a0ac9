#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a spin of the wheel is paid with.</summary>
public enum LuckyWheelSpin
{
    /// <summary>Diamonds, or one of the day's free spins in their place.</summary>
    Diamond,

    /// <summary>What a video would pay.</summary>
    Free,
}

public class WSRollRouletResponse : WSBaseDataResponse
{
    /// <summary>On the wheel.</summary>
    public int position;

    /// <summary>The player's already; a random prize as what it became.</summary>
    public List<WSRewardData> rewards = [];
}

// The daily wheel.
public partial class WebserviceHelper
{
    private static readonly ResourceLogParams wheelReward = new("lucky-wheel", "null", "spin");

    private static LuckyWheelData Wheel => DataManager.Instance.luckyWheelData;

    /// <summary>The day's gift does not need one of the wheel's spins.</summary>
    public static bool CanSpinFree => FreeOffers.WheelSpin is { IsOpen: true } offer && (offer.HasGift || Wheel.spinLeft > 0);

    /// <summary>Whole seconds until other prizes cost nothing.</summary>
    public static int SecondsToFreeWheel => Math.Max((int)Math.Ceiling((Wheel.refreshTime - DateTimeHelper.Instance.GetTimeNow()).TotalSeconds), 0);

    /// <summary>Pays for the spin, draws a prize and gives it, all in one save: whatever the screen does next, nothing is lost.</summary>
    public virtual void RollRoulet(LuckyWheelSpin spin, ServiceAnswer<WSRollRouletResponse> answer)
    {
        var save = DataManager.Instance;
        if (!PayForSpin(save, spin))
        {
            answer?.Invoke(false, null, null);
            return;
        }
        int position = Math.Max(Wheel.listSlotIndex.IndexOf(DrawSlot(Wheel.myInfo.listSlot)), 0);
        var prize = Wheel.rewards[position];
        Wheel.currentSelectedPosition = position;
        save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.RollLuckyWheel, 1);
        save.achievementData.AddValueToAchievement(AchievementValueType.RollLuckyWheel, 1);
        var rewards = ClaimRewardHelper.Instance.StartClaimReward([new(new StackableItemData(prize.infoId, prize.quantity))], onlyReceive: false, null, wheelReward);
        answer?.Invoke(true, null, new() { position = position, rewards = rewards });
    }

    /// <summary>Other prizes and new spins: free when it is time, else for diamonds. False when the player cannot pay.</summary>
    public virtual bool RefreshLuckyWheel()
    {
        var player = DataManager.Instance.playerData;
        bool isFree = SecondsToFreeWheel == 0;
        int cost = isFree ? 0 : Wheel.refreshPrice;
        if (!DataHelper.IsEnoughBalance(player, PriceInfo.Currency.diamond, cost))
            return false;
        if (isFree)
        {
            Wheel.countRefreshInDay = 0;
            Wheel.refreshTimeLeft = Wheel.myInfo.refreshTimeLeft;
        }
        else
        {
            Wheel.countRefreshInDay++;
            DataHelper.UpdateBalance(player, PriceInfo.Currency.diamond, -cost, "lucky_wheel", "null", "refresh", "null");
        }
        ApplicationManager.LogSpendDiamond("wheel_refresh", cost);
        Wheel.spinLeft = Wheel.myInfo.maxSpin;
        Wheel.listSlotIndex = Wheel.myInfo.GetListSlotIndex();
        Wheel.rewards = UtilitiesForWebserviceOffline.CreateRewardsWhenRefreshLuckyWheel(Wheel.listSlotIndex);
        DataManager.Save(saveInBackground: true, forceSave: false);
        return true;
    }

    private static bool PayForSpin(DataManager save, LuckyWheelSpin spin)
    {
        bool isGift = spin == LuckyWheelSpin.Free && FreeOffers.WheelSpin.HasGift;
        if (!isGift && Wheel.spinLeft < 1)
            return false;
        string payment = "ads";
        if (spin == LuckyWheelSpin.Free)
        {
            if (!FreeOffers.WheelSpin.Use())
                return false;
        }
        else if (FreeOffers.WheelRoll.Use())
        {
            payment = "free";
        }
        else
        {
            if (!DataHelper.IsEnoughBalance(save.playerData, PriceInfo.Currency.diamond, Wheel.myInfo.spinCost))
                return false;
            DataHelper.UpdateBalance(save.playerData, PriceInfo.Currency.diamond, -Wheel.myInfo.spinCost, "lucky_wheel", "null", "spin_gacha", "null");
            ApplicationManager.LogSpendDiamond("wheel_spin", Wheel.myInfo.spinCost);
            payment = "diamond";
        }
        if (!isGift)
            Wheel.spinLeft--;
        ApplicationManager.LogEvent("lucky_wheel_spin", ("pay_type", payment), ("player_lv", save.playerData.level));
        return true;
    }

    private static int DrawSlot(List<LuckyWheelSlotInfo> slots)
    {
        float drawn = World.Current.Random.Range(0, slots.Sum(slot => slot.weight));
        return Math.Max(slots.FindIndex(slot => (drawn -= slot.weight) < 0), 0);
    }
}
