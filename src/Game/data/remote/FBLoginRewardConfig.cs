/*
 * Builds the rewards for a sign-in in a fixed order: a ship or else a drone, then diamonds, then
 * the items of a text. The list depends on the player's save at the moment it is read, because a
 * ship that is already there turns into its soul stones.
 */
namespace Cindertide.Game;

/// <summary>What a player gets for signing in with an account.</summary>
public class FBLoginRewardConfig
{
    public IPetInfo.PetType petReward;
    public int petStar;
    public IMountInfo.MountType shipReward;

    /// <summary>Soul stones for who has the ship already.</summary>
    public int convertedShardNum;

    public int diamondReward;

    /// <summary>Items with their quantities: "0:500/5:10".</summary>
    [Items('/')]
    public string rawRewards = "";

    /// <summary>Made anew each time.</summary>
    public List<WSRewardData> ListRewards
    {
        get
        {
            var rewards = new List<WSRewardData>();
            // The ship goes first: petReward counts only while shipReward is None. A drone that
            // cannot be created is left out.
            if (shipReward != IMountInfo.MountType.None)
                rewards.Add(ShipOrItsStones());
            else if (petReward != IPetInfo.PetType.None && UtilitiesForWebserviceOffline.CreateRewardPet(petReward, petStar, null) is { } drone)
                rewards.Add(drone);
            if (diamondReward > 0)
                rewards.Add(new(new StackableItemData(ItemInfo.ItemID.diamond, diamondReward)));
            return [.. rewards, .. ItemText.ReadRewards(rawRewards, '/')];
        }
    }

    /// <summary>
    /// Ownership is asked at each reading, so a list read after the ship has been handed over holds
    /// convertedShardNum stones instead.
    /// </summary>
    private WSRewardData ShipOrItsStones() =>
        DataManager.Instance.mountData.GetMountDetail(shipReward) is { hasSummoned: true }
            ? new(new StackableItemData(GameInformation.instance.GetMountShardId(shipReward), convertedShardNum))
            : UtilitiesForWebserviceOffline.CreateRewardMount(shipReward, "");
}
