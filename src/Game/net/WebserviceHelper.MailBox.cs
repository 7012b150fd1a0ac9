namespace Cindertide.Game;

public partial class WebserviceHelper
{
    /// <summary>The box lives in the save: the reply has no mails.</summary>
    public void GetMailBox(ServiceAnswer<WSMailBoxResponse> onFinished) => onFinished?.Invoke(true, null, new());

    /// <summary>Grants and removes every plain item. Messages, drones, equipment and what is opened by hand stay in the box.</summary>
    public void ClaimAllMailBoxRewards(ServiceAnswer<WSClaimAllRewardsMailBoxResponse> onFinished)
    {
        var player = DataManager.Instance.playerData;
        var box = DataManager.Instance.mailBoxData;
        var reply = new WSClaimAllRewardsMailBoxResponse { gold = player.gold, diamond = player.diamond };
        var claimed = box.listMails.FindAll(mail => mail is { reward.type: WSRewardData.RewardType.item, kind: not MailDetail.MailType.Message }
            && mail.MultipleRewards is not { Count: > 0 } && !ItemInfo.IsRequireOpenByHand(mail.reward.item.infoId) && !mail.hasExpired);
        reply.rewards = ClaimRewardHelper.Instance.StartClaimReward([.. claimed.Select(mail => mail.reward!)], false,
            () => claimed.ForEach(box.RemoveMail), new("mail", "claim-all", "claim-all", "null"));
        onFinished?.Invoke(true, null, reply);
    }
}
