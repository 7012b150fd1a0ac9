/*
 * Draws what is in two kinds of chest: the gift box of the endless mode and the chest after a
 * battle. In both, GenerateRewards puts gold first and then adds rewards drawn by weight with the
 * world's random numbers, so a second call gives other contents. Remote values are looked up at
 * each access and take the place of the table's own, which stay unchanged. Amounts in the battle
 * chest also grow with the story through OffsetByStage.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Two whole numbers, as a pair or as the ends of a range.</summary>
public readonly record struct Vector2Int(int x, int y)
{
    /// <summary>Both ends can come out.</summary>
    public int Random() => World.Current.Random.Range(x, y + 1);
}

public class EquipmentRarityWeight : Weightable
{
    public Rarity rarity;
}

/// <summary>The gift box that points of the endless mode fill.</summary>
public class DailyBattleGiftBoxInfo
{
    /// <summary>Boxes a day.</summary>
    public int max = 3;

    /// <summary>Points to a box.</summary>
    public int limitPoint = 500;

    // The ends count.
    public Vector2Int goldRange, diamondRange, soulstoneRange;

    // How often the third reward is soul stones, and how often equipment.
    public float soulstoneWeight, equipmentWeight;

    /// <summary>
    /// Weights for the rarity of a piece of equipment; where the draw gives no entry, the piece is
    /// Common.
    /// </summary>
    public List<EquipmentRarityWeight> equipmentRarities = [];

    /// <summary>Without an entry any piece can come.</summary>
    public List<RewardEquipmentCollectInfo> poolRewardEquipment = [];

    /// <summary>Items with their weights: "10:100,16:50".</summary>
    public string poolSoulStoneWeighted = "";

    public int MaxGiftRemote => Remote?.max ?? max;

    public string poolSoulStoneWeightedRemote => Remote != null ? Remote.poolSoulStoneWeighted : poolSoulStoneWeighted;

    /// <summary>
    /// Null while no remote record is in force, and then the table's own values hold. A record
    /// replaces both the number of boxes and the pool, not just one of them.
    /// </summary>
    private static CustomDailyBattleGiftBoxInfo Remote => RemoteTables.Read<CustomDailyBattleGiftBoxInfo>(FirebaseRemoteConfigKey.kCustomDailyBattleGiftBoxInfo);

    /// <summary>What may be in a box, for whoever asks before.</summary>
    public List<WSRewardData> Promise =>
    [
        new(new StackableItemData(ItemInfo.ItemID.gold, goldRange.y)) { minMaxValue = new(goldRange.x, goldRange.y) },
        new(new StackableItemData(ItemInfo.ItemID.diamond, diamondRange.y)) { minMaxValue = new(Math.Max(diamondRange.x, 1), diamondRange.y) },
        new(new StackableItemData(ItemInfo.ItemID.RandomSoultone, soulstoneRange.y)) { minMaxValue = new(soulstoneRange.x, soulstoneRange.y) },
        new(new StackableItemData(ItemInfo.ItemID.Random_Equipment_1_Star, 1)),
    ];

    /// <summary>Whether the soul stones in a box can be these.</summary>
    public bool CanHold(ItemInfo.ItemID stone) => ItemText.Read(poolSoulStoneWeightedRemote).FindAll(static entry => entry.Number > 0) is var pool
        && (pool.Count == 0 || pool.Exists(entry => entry.Item == stone));

    /// <summary>
    /// Two or three rewards: gold, diamonds if any were drawn, and either soul stones or equipment.
    /// </summary>
    public List<WSRewardData> GenerateRewards()
    {
        List<WSRewardData> rewards = [Item(ItemInfo.ItemID.gold, goldRange.Random())];
        // The range may begin at 0. Such a draw adds no entry, so that no reward of 0 diamonds is
        // shown.
        int diamonds = diamondRange.Random();
        if (diamonds > 0)
            rewards.Add(Item(ItemInfo.ItemID.diamond, diamonds));
        // The two weights share one line: with 30 for soul stones and 70 for equipment, a number
        // below 30 out of 100 gives stones. Where the pool text yields no item, the stones are
        // those of any enabled ship.
        var third = World.Current.Random.Range(0, soulstoneWeight + equipmentWeight) < soulstoneWeight
            ? Item(ItemInfo.DrawByWeightText(poolSoulStoneWeightedRemote) ?? SoulStoneOfAnyShip(), soulstoneRange.Random())
            : UtilitiesForWebserviceOffline.CreateRewardEquipment(GetEquipmentType(), Weightable.Randomize(equipmentRarities)?.rarity ?? Rarity.Common, null);
        // Equipment can fail to be created; the box then holds only what was drawn before.
        if (third != null)
            rewards.Add(third);
        return rewards;
    }

    /// <summary>
    /// By weight from the pool; where that draws nothing, any equipment of the whole item list.
    /// </summary>
    public ItemInfo.ItemID GetEquipmentType() =>
        Weightable.Draw(poolRewardEquipment, piece => piece.weight)?.equipmentType ?? DOListItem.Instance.listItemData.OfType<EquipmentInfo>().ToList().GetRandom().id;

    private static WSRewardData Item(ItemInfo.ItemID item, int quantity) => new(new StackableItemData(item, quantity));

    private static ItemInfo.ItemID SoulStoneOfAnyShip() =>
        ItemInfo.ItemIdFromMountType(DOListShip.Instance.listShip.FindAll(ship => ship.canEnable).GetRandom().mountType);
}

/// <summary>What the remote value "customDailyBattleGiftBoxInfo" can change.</summary>
public class CustomDailyBattleGiftBoxInfo
{
    public int max;

    [Items(',')]
    public string poolSoulStoneWeighted;
}

/// <summary>The chest that can be opened after a battle.</summary>
public class GamePlayAdditionalRewardInfo : DataAsset
{
    /// <summary>
    /// Applied last, after the battle's share and the growth by stage, so even a battle without
    /// gold fills the chest.
    /// </summary>
    private const int LeastGold = 200;

    /// <summary>Chests a day.</summary>
    public int maxPerDay;

    /// <summary>Seconds between two chests.</summary>
    public int delayBetweenEachReward;

    /// <summary>Share of the battle's gold.</summary>
    public RandomValue goldRange = new();

    /// <summary>Gold by stage.</summary>
    public string offset = "";

    /// <summary>
    /// Divides the stage in whole numbers: with 10, stage 25 counts the offset twice. 0 turns the
    /// growth off.
    /// </summary>
    public int stageRatio = 1;
    public List<GamePlayAdditionalReward> additionalRewards = [];
    /// <summary>
    /// Out of 100: at 30, about three chests in ten hold a second additional reward.
    /// </summary>
    public int percentToHave2Reward;

    public string GamePlayAdditionalRewardInfoOffset =>
        RemoteTables.Read(FirebaseRemoteConfigKey.kGamePlayAdditionalRewardInfoOffset, offset);

    /// <summary>
    /// The remote text is "min:max", such as "0.1:0.3". An empty text has only one part and falls
    /// back to goldRange; parts after the second are ignored.
    /// </summary>
    public RandomValue GoldRangeRemote =>
        RemoteTables.Read(FirebaseRemoteConfigKey.kGamePlayAdditionalRewardInfoGoldRange, "").Split(':') is [var min, var max, ..]
            ? new(FBUtils.ParseFloat(min), FBUtils.ParseFloat(max))
            : goldRange;

    public GamePlayAdditionalReward? GetRewardInfo(GamePlayAdditionalReward.Type type) => additionalRewards.Find(reward => reward.type == type);

    /// <summary>The gold that the chest holds at least.</summary>
    public int GetMinGoldAdditionalChest(int goldEarnedInBattle) => Gold(GoldRangeRemote.min, goldEarnedInBattle);

    /// <summary>Gold, then one or two more rewards.</summary>
    public List<WSRewardData> GenerateRewards(int goldEarnedInBattle)
    {
        // Kept for both ends, since each access parses the remote text again.
        var range = GoldRangeRemote;
        List<WSRewardData> rewards =
        [
            new(new StackableItemData(ItemInfo.ItemID.gold, Gold(World.Current.Random.Range(range.min, range.max), goldEarnedInBattle))),
            Generate1AdditionReward(),
        ];
        // An independent draw from the same list, so the same kind can come twice.
        if (World.Current.Random.Range(0f, 100f) < percentToHave2Reward)
            rewards.Add(Generate1AdditionReward());
        return rewards;
    }

    /// <summary>
    /// An empty reward, not null, where no entry can be drawn.
    /// </summary>
    public WSRewardData Generate1AdditionReward() => Weightable.Randomize(additionalRewards)?.Generate() ?? new();

    /// <summary>
    /// The share is rounded before the growth is added, and the sum is rounded down. Without
    /// growth, a factor of 0.2 gives 600 for 3000 gold, but for 500 gold the 100 are raised to
    /// LeastGold.
    /// </summary>
    private int Gold(float factor, int goldEarnedInBattle) =>
        Math.Max(LeastGold, (int)MathF.Floor(MathF.Round(factor * goldEarnedInBattle) + OffsetByStage.At(GamePlayAdditionalRewardInfoOffset, stageRatio)));
}

public class GamePlayAdditionalReward : Weightable
{
    public enum Type
    {
        Diamond,
        Wing,
        PetShard,
        Soulstone,
        Equipment,
        ConsumableSpecialSkill,
        ConsumableX2Exp,
    }

    public Type type;
    /// <summary>
    /// Both ends can come out, before the growth by stage is added. Equipment uses neither.
    /// </summary>
    public int min;
    public int max;

    /// <summary>Quantity by stage.</summary>
    public string offsset = "";

    public int stageRatio = 1;

    /// <summary>Drawn anew each time.</summary>
    public int Quantity => (int)MathF.Floor(OffsetByStage.At(offsset, stageRatio) + World.Current.Random.Range(min, max + 1));

    /// <summary>
    /// Turns the drawn entry into a reward; a kind without a case of its own is treated as
    /// equipment.
    /// </summary>
    public WSRewardData Generate()
    {
        switch (type)
        {
            case Type.Diamond:
                return Item(ItemInfo.ItemID.diamond);
            case Type.Wing:
                return Item(ItemInfo.ItemID.stamina);
            // Shards come from the daily shop's pool, so a change to that pool changes this chest
            // too.
            case Type.PetShard:
                return Randomize(GameInformation.instance.shopInfo.dailyShopInfo.myPoolPetShard) is { } shard ? Item(shard.itemInfoId) : new();
            case Type.Soulstone:
                return Item(ItemInfo.RandomShipPart());
            case Type.ConsumableSpecialSkill:
                return Item(ItemInfo.ItemID.ConsumableSpecialSkill);
            case Type.ConsumableX2Exp:
                return Item(ItemInfo.ItemID.ConsumableX2Exp);
            default:
                var table = GameInformation.instance.listResourceInfo.shopNormalEquipmentEggRewardInfo;
                // Grades count from 1 and rarities from 0: grade 3 becomes the rarity with the
                // value 2.
                var rarity = (Rarity)(table.gradeEquipmentRateInfo.GetGrade() - 1);
                return UtilitiesForWebserviceOffline.CreateRewardEquipment(table.GetEquipmentType(null), rarity, null) ?? new();
        }
    }

    /// <summary>
    /// Reads Quantity, and so draws the amount, once for each reward.
    /// </summary>
    private WSRewardData Item(ItemInfo.ItemID item) => new(new StackableItemData(item, Quantity));
}
