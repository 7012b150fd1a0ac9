/*
 * Deals the cards of a week, at most one gift for each entry of the shop's table, and lets the
 * player pick them for tickets. CheckAndRefreshRewardForNewWeek has to fill the cards first. A
 * pick draws a kind by weight among those left; marking the deal then pays the tickets and moves
 * the gift below the chosen card. CheckAndFixDateTimeBug brings a laid-aside week back when the
 * end lies too far ahead.
 */
using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Cindertide.Game;

/// <summary>Nine gifts a week: whoever has tickets mixes those that are left and takes one blindly. Tickets stay, gifts change on Mondays.</summary>
public sealed class SuperBonusData : IDeals
{
    // So much bought of one drone or ship says that the player wants it.
    private const int ShardsOfAFriend = 100, StonesOfAFriend = 30;

    public int ticket;
    /// <summary>
    /// Also the index into the prices: with 1, 2 and 3 the first gift costs 1, the third and all
    /// later ones 3. It has to rise with each isReceived.
    /// </summary>
    public int numberOfRewardCollected;

    /// <summary>The end of the week.</summary>
    public DateTime refreshTime;

    public List<SuperBonusRewardData> rewards = [];

    private List<SuperBonusWeek> formerWeeks = [];

    /// <summary>
    /// An empty list counts as all received, so nothing can be picked before the first deal.
    /// </summary>
    [JsonIgnore]
    public bool didReceiveAllReward => numberOfRewardCollected >= rewards.Count;

    /// <summary>For the next gift.</summary>
    [JsonIgnore]
    public int ticketRequired => Info.ticketRequiredForRolling is { Count: > 0 } prices ? prices[Math.Min(numberOfRewardCollected, prices.Count - 1)] : 0;

    [JsonIgnore]
    public bool CanPick => !didReceiveAllReward && ticket >= ticketRequired;

    public static bool IsUnlocked => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Super_bonus);

    private static ShopSuperBonusInfo Info => GameInformation.instance.shopInfo.superBonusInfo;

    private static DataManager Save => DataManager.Instance;

    private static Random Chance => Save.randomProvider.GetOrCreateNewRandomObject(RandomProvider.ShopSuperBonus);

    /// <summary>
    /// Midnight seven days after the first day of the running week: from Monday the 1st to Sunday
    /// the 7th it gives Monday the 8th, 0:00.
    /// </summary>
    private static DateTime NextWeek => Constant.GetFirstDayOfWeek(DateTimeHelper.Instance.GetTimeNow()).Date.AddDays(7);

    public void CheckAndRefreshRewardForNewWeek()
    {
        // An unset refreshTime is the earliest DateTime, so the first call deals at once.
        if (DateTimeHelper.Instance.GetTimeNow() < refreshTime)
            return;
        // Has to come before the reset below. The week put away keeps this very list, which stays
        // whole because rewards gets a new one.
        formerWeeks.LayAside(new() { numberOfRewardCollected = numberOfRewardCollected, refreshTime = refreshTime, rewards = rewards });
        numberOfRewardCollected = 0;
        refreshTime = NextWeek;
        var chance = Chance;
        rewards = Info.rewardInfos.ConvertAll(info => new SuperBonusRewardData { rewardType = info.rewardType, rewardData = Draw(info.rewardType, chance) });
        // Draw gives null for a kind it doesn't know; Pick relies on rewardData being there.
        rewards.RemoveAll(reward => reward.rewardData == null);
    }

    /// <summary>No week is longer than this one, wherever the clock has been.</summary>
    public void CheckAndFixDateTimeBug()
    {
        if (refreshTime <= NextWeek)
            return;
        // After a refresh with the clock five weeks ahead, the end lies five weeks too late; it is
        // pulled back to the coming one.
        refreshTime = NextWeek;
        // Without a former week of the same end, the present cards and count go on until then.
        if (formerWeeks.Find(former => former.refreshTime == refreshTime) is not { } thisWeek)
            return;
        (numberOfRewardCollected, rewards) = (thisWeek.numberOfRewardCollected, thisWeek.rewards);
        formerWeeks.Remove(thisWeek);
    }

    /// <summary>For so many that are opened in the shop by one press. Fine ones count each, common ones together. None before the bonus is open.</summary>
    public static int TicketsFor(ItemInfo.ItemID egg, int count) => !IsUnlocked ? 0 : egg switch
    {
        ItemInfo.ItemID.petEgg2 => Info.ticketEarnedPerEgg.petEgg * count,
        ItemInfo.ItemID.equipmentEgg2 => Info.ticketEarnedPerEgg.equipmentChest * count,
        ItemInfo.ItemID.petEgg1 or ItemInfo.ItemID.equipmentEgg1 => Info.ticketEarnedPerEgg.videoEgg,
        _ => 0,
    };

    /// <summary>
    /// Weights come from the table as it is now. A kind drops out once its gift is taken.
    /// </summary>
    private List<ShopSuperBonusRewardInfo> KindsLeft => Info.rewardInfos.FindAll(info => rewards.Exists(reward => !reward.isReceived && reward.rewardType == info.rewardType));

    /// <summary>That the next card hides it: 0 to 1.</summary>
    public double ChanceOf(SuperBonusRewardData gift)
    {
        // The weight of the gift's kind over the sum of the kinds left; a kind missing from the
        // table makes the quotient null, and so 0.
        var kinds = KindsLeft;
        return gift.isReceived ? 0 : kinds.Find(kind => kind.rewardType == gift.rewardType)?.WeightGetter / kinds.Sum(kind => kind.WeightGetter) ?? 0;
    }

    /// <summary>The gift that lies under a card. What it is, chance decides now; the others are dealt anew below the other cards.</summary>
    public Deal Pick(int place)
    {
        // Draw sets it and Mark reads it, so Mark may only run after Draw.
        SuperBonusRewardData? found = null;
        var left = rewards.FindAll(reward => !reward.isReceived);
        return new("super-bonus", place)
        {
            Goods = left.ConvertAll(reward => reward.rewardData!),
            Draw = () =>
            {
                var kind = Weightable.Randomize(KindsLeft, Chance);
                // A kind that the design has given up since is still won.
                found = left.Find(reward => reward.rewardType == kind?.rewardType) ?? left[0];
                return [found.rewardData!];
            },
            Left = () => CanPick && rewards.ElementAtOrDefault(place) is { isReceived: false } ? 1 : 0,
            Mark = () =>
            {
                // The price depends on the count, so it is paid before the count rises.
                ticket -= ticketRequired;
                numberOfRewardCollected++;
                // Mix counts on this mark to leave the gift out of those it shuffles.
                found!.isReceived = true;
                Mix(found, place);
            },
        };
    }

    static IEnumerable<Deal> IDeals.All() => Save.shopData.superBonusData is var bonus ? bonus.rewards.Select((_, place) => bonus.Pick(place)) : [];

    static void IDeals.Prepare() => Save.shopData.superBonusData.ticket = 1000;

    private static WSRewardData? Draw(ShopSuperBonusRewardType kind, Random chance) => kind switch
    {
        ShopSuperBonusRewardType.Pet5Star => UtilitiesForWebserviceOffline.CreateRewardPet(DrawDrone(chance), IPetInfo.PET_MAX_STAR, chance),
        ShopSuperBonusRewardType.Equipment5Star => UtilitiesForWebserviceOffline.CreateRewardEquipment(DrawGear(chance), Rarity.Legendary, chance),
        ShopSuperBonusRewardType.LegendaryChestOrEgg => new(chance.Range(0, 2) == 1 ? ItemInfo.ItemID.equipmentLegendaryEgg : ItemInfo.ItemID.petLegendaryEgg, 1),
        ShopSuperBonusRewardType.Duskling => UtilitiesForWebserviceOffline.CreateRewardPet(IPetInfo.PetType.PetFoodSkill, IPetInfo.PET_MAX_STAR, chance),
        ShopSuperBonusRewardType.Lumeling => UtilitiesForWebserviceOffline.CreateRewardPet(IPetInfo.PetType.PetFoodExp, IPetInfo.PET_MAX_STAR, chance),
        ShopSuperBonusRewardType.Soulstone => new(ItemInfo.ItemIdFromMountType(DrawShip(chance)), 100),
        ShopSuperBonusRewardType.DiamondX100 => new(ItemInfo.ItemID.diamond, 100),
        ShopSuperBonusRewardType.Gold => new(ItemInfo.ItemID.gold, 20000),
        ShopSuperBonusRewardType.DiamondX50 => new(ItemInfo.ItemID.diamond, 50),
        _ => null,
    };

    /// <summary>
    /// Bonuses add up: with weight 10 and bonuses of 5 and 20, a drone that is missing weighs 35
    /// once 100 of its shards were bought, but 15 at 99.
    /// </summary>
    private static IPetInfo.PetType DrawDrone(Random chance)
    {
        var bought = Save.shopData.dailyShopV2.buyPetShardHistories;
        return Weightable.Draw(
            Info.poolPets,
            entry => entry.weight + (Save.glimmerdexData.myGlimmerdex.Contains(entry.petType) ? 0 : Info.petNotUnlockedBonusWeight)
                + (bought.Exists(history => history.petType == entry.petType && history.quantity >= ShardsOfAFriend) ? Info.petPlayerBuyShardBonusWeight : 0),
            chance)?.petType ?? IPetInfo.PetType.None;
    }

    /// <summary>
    /// The first bonus needs a ship not summoned and still short of stones: with 40 of 50 it
    /// counts, with 50 it doesn't. The second looks only at stones bought.
    /// </summary>
    private static IMountInfo.MountType DrawShip(Random chance)
    {
        var bought = Save.shopData.dailyShopV2.buyMountSoulstoneHistories;
        return Weightable.Draw(
            Info.poolMountSoulstones,
            entry => entry.weight
                + (Save.mountData.GetMountDetail(entry.mountType) is { hasSummoned: false } ship && ship.soulStone < ship.numSoulStonesNeedToSummon ? Info.mountNotUnlockedBonusWeight : 0)
                + (bought.Exists(history => history.mountType == entry.mountType && history.quantity >= StonesOfAFriend) ? Info.mountPlayerBuySoulstoneBonusWeight : 0),
            chance)?.mountType ?? IMountInfo.MountType.Pombrel_00;
    }

    /// <summary>
    /// Multiplies where the other two add: a multiplier of 1 changes nothing, 0.5 halves the weight
    /// of unlocked gear.
    /// </summary>
    private static ItemInfo.ItemID DrawGear(Random chance) => Weightable.Draw(
        Info.poolEquipments,
        entry => entry.weight * (Save.inventoryData.unlockedEquipments.Contains(entry.itemId) ? Info.unlockedEquipmentWeightMultiplier : 1),
        chance)?.itemId ?? default;

    /// <summary>What was found lies where the player looked; what is left is mixed below the other cards. Taken gifts keep their place.</summary>
    private void Mix(SuperBonusRewardData found, int place)
    {
        List<SuperBonusRewardData> others = [.. rewards.Where(reward => !reward.isReceived)];
        Chance.Shuffle(CollectionsMarshal.AsSpan(others));
        // As many places as there are others, since the card at place was not received before.
        // With A, B, C, D and B taken, a pick at 0 that finds C leaves places 2 and 3 for A and D.
        var free = Enumerable.Range(0, rewards.Count).Where(i => i != place && (!rewards[i].isReceived || rewards[i] == found)).ToList();
        rewards[place] = found;
        for (int i = 0; i < free.Count; i++)
            rewards[free[i]] = others[i];
    }
}

/// <summary>What a week had left: it goes on when the clock was ahead.</summary>
public sealed class SuperBonusWeek
{
    public int numberOfRewardCollected;
    public DateTime refreshTime;
    public List<SuperBonusRewardData> rewards = [];
}

/// <summary>
/// One card's gift, drawn when the week begins; rewardType ties it to its weight in the table.
/// </summary>
public sealed class SuperBonusRewardData
{
    public ShopSuperBonusRewardType rewardType;
    public WSRewardData? rewardData;
    public bool isReceived;
}
