/*
 * Gives access to the account's tables and answers questions about levels, premium cards and the
 * gacha wheel. The tables are loaded through Assets at each access. The card numbers are special:
 * the first GetCardInfo lays the operators' values over the built-in cards, and for one card also
 * over the free video counts of this object, so those counts depend on that call having run.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

// Tables of the player's account: levels, VIP, premium cards, limits of rewarded videos.
public partial class GameInformation
{
    /// <summary>
    /// True once the operators' card numbers have been laid over the table, so later lookups skip
    /// reading them.
    /// </summary>
    private bool initCardInfoFromFirebase;

    public LevelUpInfo levelUpInfos => Assets.Load<LevelUpInfo>("DataObject/Account/LevelUpInfo")!;

    public VipInfo vipInfo => Assets.Load<VipInfo>("DataObject/Account/VipInfo")!;

    public DOPremiumCardInfo PremiumCardInfo => Assets.Load<DOPremiumCardInfo>("DataObject/Account/PremiumCards")!;

    public VideoAdInfo videoAdInfo => Assets.Load<VideoAdInfo>("DataObject/Account/VideoAdInfo")!;

    public LuckyWheelInfo luckyWheelInfo => Assets.Load<LuckyWheelInfo>("DataObject/Account/LuckyWheelInfo")!;

    public AppUpdateContentInfo appUpdateContentInfo => Assets.Load<AppUpdateContentInfo>("DataObject/Account/AppUpdateContentInfo")!;

    public FrameInfo frameInfo => FrameInfo.Instance;

    public WSCashShopInfo cashShopInfo => Assets.Load<WSCashShopInfo>("DataObject/Shop/CashShopInfo")!;

    /// <summary>The highest level of a player.</summary>
    public int maxLevel => levelUpInfos.levelInfos.Count + 1;

    /// <summary>
    /// With 3 rows in the table maxLevel is 4, so levels 4 and up count as maxed.
    /// </summary>
    public bool isLevelMaxed(int level) => level >= maxLevel;

    /// <summary>Of the way from this level to the next one. Whole at the highest.</summary>
    public float ShareOfLevel(int level, int exp) => isLevelMaxed(level) ? 1 : exp / MathF.Max(GetExpForLevel(level), 1);

    /// <summary>Levels past the table cost as much as its last one.</summary>
    public int GetExpForLevel(int level)
    {
        var levels = levelUpInfos.levelInfos;
        // Row 0 holds the cost of leaving level 1. With 3 rows, level 2 reads row 1 and level 5
        // reads row 2, the last; a level below 1 or an empty table gives 0.
        return level < 1 || levels.Count == 0 ? 0 : levels[Math.Min(level, levels.Count) - 1].expNeededToNextLevel;
    }

    public PremiumCardInfo? GetCardInfo(string cardId)
    {
        var cards = PremiumCardInfo.CardInfos;
        if (!initCardInfoFromFirebase)
        {
            AuthorsTables.Change(this, table =>
            {
                // Set through Change like the numbers themselves; MergeWithRemote calls PutBack
                // first and then comes here to apply them.
                table.initCardInfoFromFirebase = true;
                foreach (var numbers in RemoteTables.Read<List<PremiumCardInfoDiamond>>(FirebaseRemoteConfigKey.kPremiumMonthlyCardDiamondConfig, []))
                    table.Apply(numbers, cards.Find(card => card.CardId == numbers.CardId));
            });
        }
        return cards.Find(card => card.CardId == cardId);
    }

    /// <summary>The gacha wheel took the place of the shop's chests, except for players from before.</summary>
    public bool IsEnableGachaWheel() =>
        RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableGachaWheel) && DataManager.Instance?.isOldUserAndNotApplyGachawheel != true;

    /// <summary>
    /// The exact opposite of the wheel, so one of the two is always on and never both.
    /// </summary>
    public bool EnableStackChestInShop() => !IsEnableGachaWheel();

    /// <summary>
    /// The card may be null when no built-in one has the id; its rewards are then skipped, but the
    /// video counts still follow from the id in the numbers.
    /// </summary>
    private void Apply(PremiumCardInfoDiamond numbers, PremiumCardInfo? card)
    {
        Set(ItemInfo.ItemID.diamond, numbers.instantDiamond);
        Set(ItemInfo.ItemID.DailyDiamond, numbers.dailyDiamond);
        Set(ItemInfo.ItemID.BonusMaxFuel, numbers.bonusMaxFuel);

        if (numbers.CardId == GameConstant.CARD_SUPER_PREMIUM_ID)
        {
            // Only counts above 0 replace the present ones, so 0 cannot switch the free videos
            // off.
            if (numbers.freeAdsLuckyWheelPerDay > 0)
                freeAdsLuckyWheelPerDay = numbers.freeAdsLuckyWheelPerDay;
            if (numbers.freeAdsRevivePerDay > 0)
                freeAdsRevivePerDay = numbers.freeAdsRevivePerDay;
        }

        void Set(ItemInfo.ItemID item, int quantity)
        {
            // Changes a reward that the card already has and never adds one. Unlike the counts
            // above, a quantity of 0 is written too.
            if (card?.Rewards.Find(reward => reward.itemId == item) is { } own)
                AuthorsTables.Change(own, gift => gift.quantity = quantity);
        }
    }
}
