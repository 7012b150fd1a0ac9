namespace Cindertide.Game;

/// <summary>What a reward can become when the player may choose.</summary>
/// <param name="ConfirmTerm">Takes the amount and the name of what is chosen.</param>
public sealed record RewardChoice(string ConfirmTerm, List<RewardChoice.Option> Options, ResourceLogParams? Log = null)
{
    public sealed record Option(ItemInfo.ItemID Item, int Quantity, string? Name);

    private static readonly ItemInfo.ItemID[] rareSoulStones =
    [
        ItemInfo.ItemID.SoulStone_Pombrel_Bluefin, ItemInfo.ItemID.SoulStone_Pombrel_14, ItemInfo.ItemID.SoulStone_Pombrel_15,
        ItemInfo.ItemID.SoulStone_Pombrel_16, ItemInfo.ItemID.SoulStone_Pombrel_18,
    ];

    /// <summary>Of a reward that leaves it to the player; null for all others.</summary>
    public static RewardChoice? Of(WSRewardData reward) => reward.item is not { } item ? null : item.infoId switch
    {
        ItemInfo.ItemID.Random_Shard_Element => OfElementShards(new(item.infoId, item.quantity, false) { extentData = item.extent }),
        ItemInfo.ItemID.RandomSoultone or ItemInfo.ItemID.SelectSoulstone => OfSoulStones(new(item.infoId, item.quantity, false) { extentData = item.extent }),
        _ => null,
    };

    /// <summary>Soul stones of the ships that are out; of some of them only half as many.</summary>
    public static RewardChoice OfSoulStones(RewardInfo reward)
    {
        var custom = CustomQuantities(reward);
        return new("UI/SelectableSoulstonePopUpConfirm",
        [
            .. DataManager.Instance.mountData.listMountDetail
                .Where(ship => ship.myInfo is { supportTokenEvent: false, supportUnlockByAds: false } && IsOut(ship.mountType))
                .OrderBy(ship => ship.myInfo.basicRarity).ThenBy(ship => ship.mountType)
                .Select(ship => ItemInfo.ItemIdFromMountType(ship.mountType) is var stone
                    ? new Option(stone, custom.GetValueOrDefault(stone, rareSoulStones.Contains(stone) ? (reward.quantity + 1) / 2 : reward.quantity), ship.myInfo.mountName)
                    : null),
        ]);
    }

    public static RewardChoice OfElementShards(RewardInfo reward)
    {
        var custom = CustomQuantities(reward);
        ItemInfo.ItemID[] shards = [ItemInfo.ItemID.Shard_Fire, ItemInfo.ItemID.Shard_Water, ItemInfo.ItemID.Shard_Wood];
        return new("UI/SelectElementShardConfirm",
            [.. shards.Select(shard => new Option(shard, custom.GetValueOrDefault(shard, reward.quantity), DOListItem.Instance.GetItemInfo(shard)?.myName))],
            new("select-soul-stones", "null", "select-reward", "null"));
    }

    /// <summary>"22:7,24:3": items with amounts of their own.</summary>
    private static Dictionary<ItemInfo.ItemID, int> CustomQuantities(RewardInfo reward) =>
        ItemText.Read(reward.extentData).GroupBy(entry => entry.Item).ToDictionary(group => group.Key, group => group.Last().Number);

    /// <summary>Some ships wait for the season in which they come out. Until the first of them does, the second is not held back.</summary>
    private static bool IsOut(IMountInfo.MountType ship)
    {
        var settings = GameInformation.instance;
        bool isBluefinOut = HasSeasonSince(settings.unixTSEnableBlueFin);
        return ship switch
        {
            IMountInfo.MountType.Ship_Bluefin => isBluefinOut,
            IMountInfo.MountType.Ship_JadeTurtle => !isBluefinOut || HasSeasonSince(settings.unixTSEnableJadeTurtle),
            _ => true,
        };
    }

    private static bool HasSeasonSince(long unixSeconds) =>
        DataManager.Instance.playerData.seasonPassData is { } pass && pass.dateStart >= DateTimeOffset.FromUnixTimeSeconds(unixSeconds).UtcDateTime;
}
