using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// Telling the player what came.
public partial class ClaimRewardHelper : WorldSystem
{
    private const double TimeToTell = 3;

    /// <summary>From then on nothing was to be seen but the screen itself.</summary>
    private double quietSince;

    public override FramePhase Phase => FramePhase.Drawing;

    private static bool IsQuiet => InGameNotiController.HasRoom && !ScreenOverlayCanvasManager.Instance.IsVisible;

    public void StartClaimAndShowUi(List<WSRewardData> listItem, Action callback, ResourceLogParams resourceLog) =>
        ShowClaimRewardUi(StartClaimReward(listItem, false, null, resourceLog), callback);

    /// <summary>
    /// Claims one reward and tells whether the player has it: eggs, drones and equipment need room, and some rewards are what
    /// the player chooses. Who closes that choice gets nothing.
    /// </summary>
    /// <param name="beforeSave">What must be saved with the reward. A choice is saved by itself: its callback comes in the same frame.</param>
    public void StartClaimRewardWithResult(WSRewardData reward, Action<bool> callback, Action beforeSave, ResourceLogParams resourceLog)
    {
        if (!HasRoom(reward))
        {
            if (reward.type == WSRewardData.RewardType.item)
            {
                PopupManager.Instance.ShowNotifyFullTimeBox();
                callback?.Invoke(false);
                return;
            }
            PopupManager.Instance.MakeRoom(reward.type, hasRoom =>
            {
                if (hasRoom)
                    StartClaimRewardWithResult(reward, callback, beforeSave, resourceLog);
                else
                    callback?.Invoke(false);
            });
            return;
        }
        if (reward is { type: WSRewardData.RewardType.item, item: var item } && IsChoice(item.infoId))
        {
            var choice = new RewardInfo(item.infoId, item.quantity, false) { extentData = item.extent };
            if (item.infoId == ItemInfo.ItemID.Random_Shard_Element)
                PopupManager.Instance.CreatePopupSelectElementShard(choice, callback);
            else
                PopupManager.Instance.CreatePopupSelectSoulstone(choice, callback);
            return;
        }
        ShowClaimRewardUi(StartClaimReward([reward], false, beforeSave, resourceLog), () => callback?.Invoke(true));
    }

    /// <summary>The same for several rewards that come together: whoever closes one of the choices gets none of them.</summary>
    public void StartClaimWithResult(Deal rewards, Action<bool>? callback) => Purchase.Choose(rewards, chosen =>
    {
        if (chosen?.Take() is { } given)
            ShowClaimRewardUi(WithoutSent(given), () => callback?.Invoke(true));
        else
            callback?.Invoke(false);
    });

    /// <summary>Shows one reward after the other, then calls back. The player can skip what is still to come.</summary>
    public Routine ShowClaimRewardUi(List<WSRewardData>? listItem, Action? callback) => World.Current.Routines.Start(Show(listItem ?? [], callback));

    /// <summary>Shows all at once, items of a kind together.</summary>
    public void ShowClaimRewardUiSumUp(List<WSRewardData> listItem, Action? callback)
    {
        if (listItem is { Count: > 0 })
        {
            PopupManager.Instance.CreatePopupRewardsSummary(listItem, callback);
            return;
        }
        callback?.Invoke();
        CheckStatusMailChanged();
    }

    /// <summary>Whoever shows what came in a way of his own, and does not tell of the mail box at the best moment, has it told once all is quiet.</summary>
    public override void Run()
    {
        if (!mailChanged || !IsQuiet)
            quietSince = Time.RealNow;
        else if (Time.RealNow - quietSince >= TimeToTell)
            CheckStatusMailChanged();
    }

    /// <summary>A word about what went to the mail box.</summary>
    public void CheckStatusMailChanged()
    {
        if (!mailChanged)
            return;
        string what = Markup.Things([.. untold, .. Sent]);
        untold.Clear();
        Sent = [];
        DataManager.Instance.mailBoxData.hasNews = true;
        PopupManager.Instance.CreateToast($"{Terms.Get("UI/checkMailBox")}<br>{Markup.Aside(what)}");
    }

    private IEnumerator Show(List<WSRewardData> rewards, Action? callback)
    {
        bool isSkipped = false;
        for (int i = 0; i < rewards.Count && !isSkipped; i++)
            yield return PopupManager.Instance.CreatePopupReward(rewards[i], onSkip: i < rewards.Count - 1 ? () => isSkipped = true : null);
        callback?.Invoke();
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
        CheckStatusMailChanged();
    }
}
