using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class RewardChoiceTests : IDisposable
{
    private readonly World world = new(1);
    private readonly List<bool> answers = [];

    public RewardChoiceTests() => DataManager.ResetToDefault();

    public void Dispose() => world.Dispose();

    [Fact]
    public void SoulStonesOfRareShipsComeInHalfTheNumberUnlessTheRewardSaysOtherwise()
    {
        var reward = new RewardInfo(ItemInfo.ItemID.SelectSoulstone, 3, false) { extentData = "22:7,25:1,oops,24:x" };
        var quantities = RewardChoice.OfSoulStones(reward).Options.ToDictionary(option => (int)option.Item, option => option.Quantity);
        Assert.Equal((3, 7, 2, 1), (quantities[10], quantities[22], quantities[24], quantities[25]));
        Assert.DoesNotContain(20, quantities.Keys);

        DataManager.Instance.playerData.seasonPassData.dateStart = new(2024, 1, 1);
        quantities = RewardChoice.OfSoulStones(reward).Options.ToDictionary(option => (int)option.Item, option => option.Quantity);
        Assert.DoesNotContain(21, quantities.Keys);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverAskedHearsOnceWhetherTheRewardWasGiven(bool chooses)
    {
        var hand = new Hand(world);
        var reward = new RewardInfo(ItemInfo.ItemID.Random_Shard_Element, 5, false);
        PopupManager.Instance.CreatePopupSelectElementShard(reward, answers.Add);
        var popup = PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>();
        hand.Wait(0.7f);
        popup.CollectSoulstone();
        Assert.Empty(answers);
        if (chooses)
        {
            hand.Click(popup.Object.GetInChildren<RewardCellController_v2>().Object);
            popup.CollectSoulstone();
            popup.CollectSoulstone();
        }
        else
        {
            hand.Press(Key.Escape);
        }
        hand.Wait(0.5f);
        Assert.Equal([chooses], answers);
        Assert.Equal(chooses ? 5 : 0, DataManager.Instance.playerData.GetStackableItemNum(ItemInfo.ItemID.Shard_Fire));
        Assert.Equal(chooses, reward.claim);
    }
}
