/*
 * Claims rewards, then names them to the player in one toast after another. Both claiming methods
 * go through StartClaimReward, which gives and saves before anything is shown, and pass its result
 * to ShowClaimRewardUi. The routine started there only displays: the rewards do not depend on its
 * reaching the end, but the caller's callback does.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// Telling the player what came.
public partial class ClaimRewardHelper
{
    public void StartClaimAndShowUi(List<WSRewardData> listItem, Action callback, ResourceLogParams resourceLog) =>
        ShowClaimRewardUi(StartClaimReward(listItem, false, null, resourceLog), callback);

    /// <summary>Claims one reward and tells whether the player has it: eggs need free nests.</summary>
    public void StartClaimRewardWithResult(WSRewardData reward, Action<bool> callback, Action beforeSave, ResourceLogParams resourceLog)
    {
        // All the eggs must fit, or nothing is claimed and beforeSave does not run: with 2 free
        // nests, 3 eggs stop here and 2 go on.
        if (reward.item is { } item && ItemInfo.IsItemTimeEggChest(item.infoId) && DataManager.Instance.inventoryData.eggStoreData.numberOfEmptySlot < item.quantity)
        {
            PopupManager.Instance.CreatePopupMessage(Constant.kNotice, Terms.Get("UI/FullEggSlot"), Constant.kOk);
            callback?.Invoke(false);
            return;
        }
        ShowClaimRewardUi(StartClaimReward([reward], false, beforeSave, resourceLog), () => callback?.Invoke(true));
    }

    /// <summary>Shows one reward after the other, then calls back.</summary>
    public Routine ShowClaimRewardUi(List<WSRewardData> listItem, Action callback) => World.Current.Routines.Start(Show(listItem ?? [], callback));

    /// <summary>A word about what went to the mail box in the last claim.</summary>
    public void CheckStatusMailChanged()
    {
        if (!mailChanged)
            return;
        mailChanged = false;
        HomePanelController.HAS_NEW_MAIL = true;
        PopupManager.Instance.CreateToast(Terms.Get("UI/checkMailBox"));
    }

    private IEnumerator Show(List<WSRewardData> rewards, Action callback)
    {
        foreach (var reward in rewards)
        {
            PopupManager.Instance.CreateToast(NameOf(reward));
            // Three rewards hold the callback back for about 2.4 seconds; an empty list calls it
            // without a wait.
            yield return Wait.RealSeconds(0.8f);
        }
        callback?.Invoke();
        CheckStatusMailChanged();
    }

    /// <summary>
    /// Whatever is not an item, pet or mount is read as equipment, and a reward without any gives
    /// null instead of throwing.
    /// </summary>
    private static string NameOf(WSRewardData reward) => reward.type switch
    {
        WSRewardData.RewardType.item => $"{reward.item.myInfo?.myName} x{FBUtils.ConvertFloatToString(reward.item.quantity)}",
        WSRewardData.RewardType.pet => DOListPet.Instance.GetPetInfo(reward.pet.petType)?.petName,
        WSRewardData.RewardType.mount => DOListShip.Instance.GetMountInfo(reward.rewardMount)?.mountName,
        _ => reward.equipment?.myInfo?.myName,
    };
}
