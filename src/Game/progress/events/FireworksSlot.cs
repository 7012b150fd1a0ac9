using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One place of the fireworks' board: what a rocket brings from there, and how often it still can.</summary>
public sealed class EventFireworksSlotData
{
    public List<WSRewardData> Rewards = [];

    /// <summary>The player has chosen what it holds. It stays on the next boards.</summary>
    public bool IsWished;

    /// <summary>Its ship is the player's: soul stones lie in its place.</summary>
    public bool IsConvertedAsShard;

    public int Remain;

    /// <summary>Grows with each rocket that is fired, wherever it goes.</summary>
    public float weight;

    /// <summary>Of the settings that it was made from.</summary>
    public int Version;

    /// <summary>They come anew with each start.</summary>
    [NotSaved] private EventFireworksSlotConfig config = new();

    public EventFireworksSlotData()
    {
    }

    public EventFireworksSlotData(EventFireworksSlotConfig config)
    {
        (this.config, Version, weight) = (config, config.version, config.weight);
        Fill();
    }

    /// <summary>None where something else lies.</summary>
    public IMountInfo.MountType Ship => Rewards is [{ type: WSRewardData.RewardType.mount, rewardMount: var ship }] ? ship : IMountInfo.MountType.None;

    /// <summary>False for the ship of a newer version that was played.</summary>
    public bool IsKnown => Ship == IMountInfo.MountType.None || DOListShip.Instance.GetMountInfo(Ship) != null;

    /// <summary>What the player can choose instead.</summary>
    public List<WSRewardData> WishlistRewards => FBUtils.GetListRewardFromPool(config.wishList_v2 == "" ? [] : RewardPool.Parse(config.wishList_v2));

    /// <summary>False when other settings want another place.</summary>
    public bool Follow(EventFireworksSlotConfig settings)
    {
        config = settings;
        return Version >= settings.version;
    }

    /// <summary>For a new board.</summary>
    /// <param name="won">What the player gets in a moment: a ship that is among it counts as his.</param>
    public void Fill(List<WSRewardData>? won = null)
    {
        if (!IsWished)
            Rewards = RewardPool.Draw(config.randomPools, config.listOffsetValue, givesShips: true).Rewards;
        Remain = config.maxCount;
        ValidateSlot(won);
    }

    public void Wish(WSRewardData reward)
    {
        (Rewards, IsWished) = ([reward], true);
        ValidateSlot();
    }

    /// <summary>No ship is won twice, and gold grows with the story.</summary>
    /// <inheritdoc cref="Fill"/>
    public void ValidateSlot(List<WSRewardData>? won = null)
    {
        if (Ship is not IMountInfo.MountType.None and var ship)
        {
            IsConvertedAsShard = IsOwned(ship) || won?.Exists(reward => reward.rewardMount == ship) == true;
            if (IsConvertedAsShard)
            {
                Rewards = [StonesOf(ship)];
                // One ship was all that lay here. What was wished for takes the place as it was.
                if (!IsWished)
                    Remain = config.maxCount;
            }
            else
                Remain = Math.Min(Remain, 1);
        }
        RewardPool.Grow(Rewards, config.listOffsetValue, row: 0);
    }

    /// <summary>As it would come now.</summary>
    public WSRewardData ForPlayer(WSRewardData reward) => IsOwned(reward.rewardMount) ? StonesOf(reward.rewardMount) : reward;

    /// <summary>Takes one out. A ship does not come a second time on the same board, whatever is wished for then.</summary>
    public List<WSRewardData> Take()
    {
        Remain--;
        List<WSRewardData> taken = [.. Rewards.Select(DeepCopy.Of)];
        if (Ship != IMountInfo.MountType.None)
            (Rewards, IsConvertedAsShard) = ([StonesOf(Ship)], true);
        return taken;
    }

    public void Grow() => weight += config.addWeight;

    public bool WaitsAt(int rocket) => !IsConvertedAsShard && rocket < config.minPull;

    public float WeightAt(int rocket) => CustomWeightAt(rocket) is > 0 and var custom ? custom : IsConvertedAsShard && config.shardWeight > 0 ? config.shardWeight : weight;

    private static bool IsOwned(IMountInfo.MountType ship) => DataManager.Instance.mountData.GetMountDetail(ship) is { hasSummoned: true };

    private WSRewardData StonesOf(IMountInfo.MountType ship) => new(ItemInfo.ItemIdFromMountType(ship), config.shardNum);

    /// <summary>0 for none.</summary>
    private float CustomWeightAt(int rocket)
    {
        foreach (string entry in config.customWeight.Split('/'))
        {
            if (entry.Split(':') is [var number, var custom, ..] && DataHelper.ReadInt(number) == rocket)
                return FBUtils.ParseFloat(custom);
        }
        return 0;
    }
}
