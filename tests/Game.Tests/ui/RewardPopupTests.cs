using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class RewardPopupTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly List<string> told = [];

    public RewardPopupTests()
    {
        DataManager.ResetToDefault();
        hand = new(world);
        world.Clock.Scale = 0;
    }

    private static PopupManager Popups => PopupManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The first press closes the tooltip, and is not lost for the button under it. On the thing itself it does no more.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APressBesideATooltipReachesItsButton(bool isOnButton)
    {
        Popups.CreatePopupReward(new WSRewardData(new StackableItemData(ItemInfo.ItemID.gold, 250)));
        hand.Wait(4);
        var popup = Popups.Object.GetInChildren<RewardDetailPanelController>().Object;
        var cell = popup.Find("Panel/Name");
        var buttons = new List<Button>();
        popup.GetAllInChildren(buttons);
        Popups.CreatePopupInfoAutoPosition(new TooltipText("Gold"), cell.Frame);
        hand.Wait(0.6f);
        hand.Click(isOnButton ? buttons.Find(button => button.IsMain).Object : cell);
        hand.Wait(1);
        Assert.Equal((false, !isOnButton), (Popups.Object.GetInChildren<PopupInfoController>() != null, Popups.HasActivePopup));
    }

    [Fact]
    public void ALongListBeginsAtItsTopWhereverTheLastOneWasLeft()
    {
        for (int i = 0; i < 2; i++)
        {
            Popups.CreatePopupRewardsSummary([.. Enumerable.Range(0, 30).Select(static _ => new WSRewardData(new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Rare)))]);
            hand.Wait(4);
            var popup = Popups.Object.GetInChildren<PopupRewardSummary>().Object;
            var list = popup.GetInChildren<ScrollView>();
            Assert.Equal((30, 1), (list.Content.Object.Children.Count(static cell => cell.Active), list.VerticalNormalizedPosition));
            hand.Drag(list.Object, new(0, 4));
            hand.Wait(1);
            Assert.Equal(0, list.VerticalNormalizedPosition, 0.01f);
            PressOk();
        }
    }

    [Fact]
    public void RewardsOfEveryKindPlayThroughAndTheCallerGoesOn()
    {
        WSRewardData[] rewards =
        [
            new(new StackableItemData(ItemInfo.ItemID.gold, 250)),
            new(new WSPetDetail { petType = IPetInfo.PetType.Pet_03, levelEvolution = 5 }),
            new(new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Rare)),
            new() { rewardMount = IMountInfo.MountType.Pombrel_03, extendData = "3" },
        ];
        world.Routines.Start(Play());
        for (int i = 0; i < rewards.Length; i++)
        {
            Assert.Equal(i, told.Count);
            PressOk();
        }
        Assert.Equal(["Gold", "Pod", "Clockwork Hammer", "Rumblehorn"], told);
        // The first press only shows what is still to come.
        hand.Wait(0.3f);
        hand.Press(Key.Enter);
        hand.Wait(0.3f);
        Assert.True(Popups.HasActivePopup);
        PressOk();
        Assert.Equal("done", told[^1]);

        IEnumerator Play()
        {
            foreach (var reward in rewards)
            {
                var closed = Popups.CreatePopupReward(reward);
                string name = Popups.Object.GetInChildren<RewardDetailPanelController>().Object.Find("Panel/Name/Label").Get<Text>().Content;
                yield return closed;
                told.Add(name);
            }
            yield return Popups.CreatePopupRewardsSummary([.. rewards]);
            told.Add("done");
        }
    }

    /// <summary>Its gold button lies where the one of the rewards is pressed.</summary>
    [Fact]
    public void TheScreenDoesNotShowBetweenRewards()
    {
        var reward = new WSRewardData(new StackableItemData(ItemInfo.ItemID.gold, 250));
        ClaimRewardHelper.Instance.ShowClaimRewardUi([reward, reward], null);
        var ground = Popups.Object.Find("Ground")!;
        hand.Wait(2);
        hand.Press(Key.Enter);
        for (int step = 0; step < 20; step++)
        {
            hand.Wait(0.05f);
            Assert.True(ground.Active);
        }
        PressOk();
        Assert.Equal((false, false), (ground.Active, Popups.HasActivePopup));
    }

    [Fact]
    public void ChestsAreGivenBeforeTheyAreShownAndCanBeSkipped()
    {
        int Stones() => DataManager.Instance.mountData.listMountDetail.Sum(ship => ship.soulStone);
        int before = Stones();
        var opening = Popups.CreatePopupRewardEvent01ShipShardChest(3, () => told.Add("claimed"));
        Assert.Equal(["claimed"], told);
        int after = Stones();
        Assert.True(after > before);
        hand.Wait(1);
        hand.Click(Popups.Object.GetInChildren<PopupRewardSummary>().Object.Find("Panel/Skip"));
        // What is rare takes its time, and nobody knows how much of it came: a press before the last cell would only bring the others.
        hand.Wait(5);
        Assert.True(opening.IsRunning);
        PressOk();
        Assert.True(opening.IsDone);
        Assert.Equal(after, Stones());
    }

    private void PressOk()
    {
        hand.Wait(1);
        hand.Press(Key.Enter);
        hand.Wait(0.3f);
    }
}
