using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Beside a map of the expedition: a chest that opens once the map is won and the whole way has brought its stars.</summary>
public sealed class UIEvent01ShipShardChestUnlock : WorldMapChest
{
    private SceneObject _txtStarsHolder;
    private Text _txtStarsReq;
    private int _chapterID;

    protected override Deal Content => new("expedition-chest", _chapterID) { Goods = Chest!.Rewards, Left = () => IsReady ? 1 : 0, Mark = MarkClaimed };

    protected override string Hint =>
        Chest!.StarNeedUnlockReward is > 0 and var stars ? FBUtils.SafeStringFormat(Terms.Get("Story/ChestOpensAt"), stars) : "";

    private List<WSRewardData> Rewards => Chest!.Rewards;

    private static EventExpeditionData Run => DataManager.Instance.eventExpeditionaryData!;

    /// <summary>Null for a map without one.</summary>
    private RewardUnlockInfo? Chest => Run?.MapAt(_chapterID)?.chestReward;

    /// <param name="stageIndex">The map's place on the way.</param>
    public void SetData(int stageIndex)
    {
        _chapterID = stageIndex;
        Object.Active = Chest is { Rewards.Count: > 0 };
        if (!Object.Active)
            return;
        int stars = DataHelper.GetTotalStar(Run), needed = Chest!.StarNeedUnlockReward;
        bool isTaken = Run.claimedChestIndex.Contains(stageIndex);
        SetState(isTaken ? STATE.CLAIMED : stars >= needed && stageIndex < Run.currentMap ? STATE.AVAILABLE : STATE.LOCKED);
        _txtStarsHolder.Active = !isTaken && needed > 0;
        _txtStarsReq.Content = string.Create(CultureInfo.InvariantCulture, $"{stars}/{needed}");
    }

    private void MarkClaimed()
    {
        Run.claimedChestIndex.Add(_chapterID);
        DataHelper.ResetNodeStatus(Run);
    }

    /// <summary>Chests in the chest are opened at once. When its eggs find no nest, all of it comes by mail.</summary>
    protected override void Claim()
    {
        var save = DataManager.Instance;
        if (Rewards.Count(reward => ItemInfo.IsItemTimeEggChest(IdOf(reward))) > save.inventoryData.eggStoreData.numberOfEmptySlot)
        {
            var sent = Rewards.FindAll(reward => reward.type == WSRewardData.RewardType.item);
            sent.ForEach(reward => save.mailBoxData.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.Event, reward, GameConstant.expireMailTime));
            MarkClaimed();
            DataManager.Save(saveInBackground: true, forceSave: false);
            ClaimRewardHelper.Instance.Sent.AddRange(sent);
            ClaimRewardHelper.Instance.CheckStatusMailChanged();
        }
        else
        {
            var chests = Rewards.FindAll(reward => IdOf(reward) == ItemInfo.ItemID.event01ShipShardChest);
            var given = ClaimRewardHelper.Instance.StartClaimReward([.. Rewards.Except(chests)], onlyReceive: false, MarkClaimed, new("event-01-ship-shard-chest", "null", "claim-reward"));
            StartRoutine(Open(chests.Sum(chest => chest.item.quantity), given));
        }
        SetData(_chapterID);
    }

    private static ItemInfo.ItemID IdOf(WSRewardData reward) => reward.item?.infoId ?? ItemInfo.ItemID.none;

    private static IEnumerator Open(int chests, List<WSRewardData> given)
    {
        if (chests > 0)
            yield return PopupManager.Instance.CreatePopupRewardEvent01ShipShardChest(chests);
        if (given.Count > 0)
            yield return PopupManager.Instance.CreatePopupRewardsSummary(given);
    }
}
