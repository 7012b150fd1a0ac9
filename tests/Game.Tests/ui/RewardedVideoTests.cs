using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What stands between a button and its reward, in a world with adverts and without.</summary>
public sealed class RewardedVideoTests : IDisposable
{
    private readonly World world = new(1);

    public RewardedVideoTests() => DataManager.Instance = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(null, false, 0, false, "reward")]
    [InlineData(AdResult.Rewarded, false, 0, false, "video reward")]
    [InlineData(AdResult.Closed, false, 0, false, "video refusal")]
    [InlineData(AdResult.Failed, false, 0, false, "video refusal")]
    [InlineData(AdResult.NotReady, false, 0, false, "refusal")]
    [InlineData(AdResult.Rewarded, true, 0, false, "reward")]
    [InlineData(AdResult.Rewarded, true, 0, true, "video reward")]
    [InlineData(AdResult.Closed, false, 2, false, "reward")]
    public void OneVideoOneAnswer(AdResult? result, bool hasCard, int tickets, bool isForced, string happens)
    {
        var story = new List<string>();
        if (result is { } outcome)
            world.Set<IQvAdsMediation>(new Station(outcome, story));
        if (hasCard)
            DataHelper.PurchasePremiumCard(DataManager.Instance, GameConstant.CARD_SUPER_PREMIUM_ID);
        DataManager.Instance.playerData.SetStackableItemNum(ItemInfo.ItemID.Skip_Rv_Ads, tickets);
        RewardAdHelper.ShowRv(() => story.Add("reward"), "wheel", isForced, () => story.Add("refusal"));
        world.Frames(30);
        PopupManager.Instance.Object.GetInChildren<PopupUseSkipAdTicket>()?.OnUseTicketClick();
        world.Frames(60);
        Assert.Equal(happens, string.Join(' ', story));
        Assert.Equal((1, 1, Math.Max(tickets - 1, 0)), (Time.Scale, AudioManager.instance.musicVolumeScale, DataManager.Instance.playerData.GetStackableItemNum(ItemInfo.ItemID.Skip_Rv_Ads)));
    }

    private sealed class Station(AdResult result, List<string> story) : IQvAdsMediation
    {
        public bool IsReady(AdKind kind) => result != AdResult.NotReady;

        public void Show(AdKind kind, string placement, Action<AdResult> done)
        {
            story.Add("video");
            Assert.Equal((0, 0), (Time.Scale, AudioManager.instance.musicVolumeScale));
            done(result);
            // Networks repeat themselves.
            done(AdResult.Rewarded);
        }
    }
}
