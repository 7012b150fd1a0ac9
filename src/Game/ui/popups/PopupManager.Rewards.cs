using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the player has just received. Nothing is given here, it is only shown. Each creator returns what to wait for: it
// ends when the player has closed the popup.
public partial class PopupManager
{
    /// <param name="onSkip">With it there is a button that skips what is still to come.</param>
    public Routine CreatePopupReward(WSRewardData data, Action? onClose = null, Action? onSkip = null) => ShowOne(cell => cell.SetData(data), onClose, onSkip);

    public Routine CreatePopupReward(StackableItemData data, Action? onClose = null, Action? onSkip = null) => ShowOne(cell => cell.SetData(new(data)), onClose, onSkip);

    public Routine CreatePopupReward(EquipmentItemData data, Action? onSkip = null) => ShowOne(cell => cell.LoadEquipmentData(data), null, onSkip);

    public Routine CreatePopupReward(IMountInfo.MountType type, string? extendData = null) => ShowOne(cell => cell.LoadShipData(type, extendData));

    /// <param name="rewardsCount">Among several, a drone of many stars hatches first.</param>
    public Routine CreatePopupReward(PetDetail data, int rewardsCount = 1, Action? onSkip = null) => StartRoutine(ShowDrone(data, rewardsCount, onSkip));

    public Routine CreatePopupPerkReward(ItemInfo.ItemID perkType) => CreatePopupReward(new StackableItemData(perkType, 0));

    public Routine CreatePopupSSPointColect(int quantity) => CreatePopupReward(new StackableItemData(ItemInfo.ItemID.SeasonPoint, quantity));

    public Routine CreatePopupRewardsSummary(List<WSRewardData> data, Action? onClose = null, string? title = null) => ShowMany(data, title, onClose);

    /// <summary>The chest opens first, where the home screen can show it.</summary>
    public Routine CreatePopupRewardsOfChest(Picture chest, List<WSRewardData> data)
    {
        return StartRoutine(Open());

        IEnumerator Open()
        {
            yield return PlayOpening(chest);
            yield return CreatePopupRewardsSummary(data);
        }
    }

    public Routine CreatePopupRewardShipShard(List<WSRewardData> data, Action? onClose = null, Action? onSkip = null) =>
        ShowMany(data, Terms.Get("UI/ShipShards"), onClose, onSkip);

    /// <summary>What an event has given, under a title of its own.</summary>
    public Routine CreatePopupRewardsEvent(List<WSRewardData> data, string? overrideDescription = null, Action? onClose = null) => ShowMany(data, overrideDescription, onClose);

    public Routine CreatePopupShipRewardEvent(MountDetail data, Action? onClose = null) =>
        WaitFor(Open<PopupNewShip>("popups/new-ship", popup => popup.Init(data)), onClose);

    /// <summary>Lets eggs or chests open before the player's eyes. What is in them has been given and saved before.</summary>
    public Routine ShowOpening(Opening opening, Action? onClose = null) => opening.Goods.Count > 0
        ? WaitFor(Open<PopupOpened>("popups/opened", popup => popup.Init(opening)), onClose + TellOfMail)
        : WaitFor(null, onClose + TellOfMail);

    /// <summary>
    /// Opens chests with shards of ships. Everything is given and saved before the first popup; then the chests are shown
    /// one by one, as long as the player wants to see them, and all of it together.
    /// </summary>
    public Routine CreatePopupRewardEvent01ShipShardChest(int quantity, Action? OnClaimSuccess = null) => StartRoutine(OpenShipShardChests(quantity, OnClaimSuccess));

    /// <summary>The player chooses a ship's soul stones.</summary>
    /// <param name="onReceiveReward">Told once whether the reward was given.</param>
    public void CreatePopupSelectSoulstone(RewardInfo reward, Action<bool>? onReceiveReward = null) => GiveChosen(RewardChoice.OfSoulStones(reward), reward, onReceiveReward);

    public void CreatePopupSelectElementShard(RewardInfo reward, Action<bool>? onReceiveReward = null) => GiveChosen(RewardChoice.OfElementShards(reward), reward, onReceiveReward);

    /// <summary>A season is over and the next one has begun.</summary>
    public Routine ShowPopupNewBattlePass() => WaitFor(Open<PopupNewSeason>("popups/season-new", popup => popup.Init()), null);

    /// <summary>Gives nothing yet.</summary>
    /// <param name="answer">Told once; null for who closes the popup.</param>
    public void CreatePopupSelect(RewardChoice choice, Action<RewardChoice.Option?> answer) => Open<PopupRewardSelect>("popups/reward-select", popup => popup.Init(choice, answer));

    private void GiveChosen(RewardChoice choice, RewardInfo reward, Action<bool>? onReceiveReward) => CreatePopupSelect(choice, chosen =>
    {
        if (chosen != null)
        {
            DataManager.Instance.inventoryData.AddStackableItem(chosen.Item, chosen.Quantity, choice.Log);
            reward.claim = true;
            ApplicationManager.enableSave = true;
            CreatePopupReward(new StackableItemData(chosen.Item, chosen.Quantity));
        }
        onReceiveReward?.Invoke(chosen != null);
    });

    /// <summary>After a video that came unasked: a small thank-you. Paying players see neither.</summary>
    public void CreatePopupRewardInterstitialCheckBlock(Action<bool> callback)
    {
        if (DataManager.Instance.isPayingUser)
            callback?.Invoke(false);
        else if (RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableWarningBeforeFSAds) || InterstitialAdHelper.TakeCardOffer())
            OpenFeature<PopupRewardInterstitial_Block>("popups/video-reward-block", null, popup => popup.finish = callback, otherwise: () => callback?.Invoke(false));
        else
            OpenFeature<PopupRewardInterstitial>("popups/video-reward", null, popup => popup.finish = callback, otherwise: () => callback?.Invoke(false));
    }

    /// <param name="before">The level that the player had.</param>
    /// <param name="stamina">Before the level filled it up.</param>
    /// <param name="opens">The way that the level opens, if any.</param>
    public Routine ShowLevelUp(int before, int level, int stamina, List<WSRewardData> rewards, (Picture? Icon, string Name)? opens = null) =>
        WaitFor(Open<LevelUpPanelController>("popups/level-up", popup => popup.Init(before, level, stamina, rewards, opens)), null);

    private Routine ShowOne(Action<RewardCellController_v2> fill, Action? onClose = null, Action? onSkip = null) =>
        WaitFor(Open<RewardDetailPanelController>("popups/reward", popup => popup.ShowWithData(fill, onSkip)), onClose);

    private Routine ShowMany(List<WSRewardData> data, string? title, Action? onClose, Action? onSkip = null) =>
        WaitFor(Open<PopupRewardSummary>("popups/rewards", popup => popup.ShowMultiReward(Purse.Sum(data), title ?? Terms.Get("UI/Treasure"), onSkip)), onClose + TellOfMail);

    /// <summary>Much of what came may have found no room.</summary>
    private static void TellOfMail()
    {
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
        ClaimRewardHelper.Instance.CheckStatusMailChanged();
    }

    /// <summary>A popup that could not be opened counts as closed.</summary>
    private Routine WaitFor(IPopupController? popup, Action? onClose)
    {
        if (popup == null)
        {
            onClose?.Invoke();
            return Routine.Ended;
        }
        popup.onClose = onClose;
        int life = popup.Object.LifeNumber;
        return StartRoutine(WhileOpen());

        IEnumerator WhileOpen()
        {
            while (popup.Object.LifeNumber == life)
                yield return null;
        }
    }

    private IEnumerator ShowDrone(PetDetail drone, int rewardsCount, Action? onSkip)
    {
        if (rewardsCount > 1 && drone.levelEvolution is 4 or 5)
            yield return PlayOpening(null);
        yield return ShowOne(cell => cell.LoadDroneData(drone), null, onSkip);
    }

    private IEnumerator OpenShipShardChests(int quantity, Action? claimed)
    {
        const ItemInfo.ItemID chest = ItemInfo.ItemID.event01ShipShardChest;
        var random = DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(RandomProvider.ShopShipShardChest);
        var chests = new List<List<WSRewardData>>();
        for (int i = 0; i < quantity; i++)
            chests.Add(UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(chest, random, true));
        ClaimRewardHelper.Instance.StartClaimReward(
            [.. chests.SelectMany(rewards => rewards).Where(reward => reward.type == WSRewardData.RewardType.item)], onlyReceive: true, null,
            new("event-01-shipshard-chest", "null", "open-chest", "null"));
        claimed?.Invoke();
        DataManager.Save(true, false);

        yield return PlayOpening(DOListItem.Instance.GetItemInfo(chest)?.icon);
        bool isSkipped = false;
        for (int i = 0; i < quantity && !isSkipped; i++)
            yield return CreatePopupRewardShipShard(chests[i], null, quantity > 1 ? () => isSkipped = true : null);
        if (quantity > 1)
            yield return CreatePopupRewardsSummary([.. chests.SelectMany(rewards => rewards).Where(reward => reward.type == WSRewardData.RewardType.item)]);
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
    }

    /// <summary>Only where the home screen can show it, and only as long as that lasts. What was in it has to follow at once.</summary>
    private IEnumerator PlayOpening(Picture? picture)
    {
        if (MainMenuScreenController.instance?.eggOpener is not { } opener || opener.isShowing())
            yield break;
        bool isOver = false;
        opener.Show(picture);
        opener.HideWaitFrame(() => isOver = true, waitFrame: true);
        while (!isOver && opener.Alive())
            yield return null;
        KeepGround(isFollowed: true);
    }
}
