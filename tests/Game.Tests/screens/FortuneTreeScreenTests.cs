using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class FortuneTreeScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public FortuneTreeScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/fortune-tree");
        hand.Wait(1);
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
    }

    private static MetaEvent_RoadGiftData Tree => DataManager.Instance.metaEvent_RoadGift;

    public void Dispose() => world.Dispose();

    /// <summary>The fruit belongs to the player before the helper has pulled at it. All trees hang at the painted branches.</summary>
    [Fact]
    public void EnterAloneLeadsToTheNextTree()
    {
        DataManager.Instance.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_02, 1_000);
        for (int tree = 0; tree < 3; tree++)
        {
            Assert.Equal(Tree.Data.Count, Places());
            hand.Press(Key.Enter);
            Assert.Equal(MetaEvent_RoadGiftData.STATUS.PURCHASED, Tree.Data[0].Status);
            int left = 0;
            for (int i = 0; i < 60 && Tree.SeasonNum == tree; i++)
            {
                hand.Wait(1);
                left = Tree.FruitsLeft;
                hand.Press(Key.Enter);
            }
            Assert.Equal((tree + 1, 0), (Tree.SeasonNum, left));
            hand.Wait(3);
        }
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>With nothing to pay with Enter leads to more of it, not away from what is left. Whoever climbs on all the same is asked, and Enter leads back while he could pay for more.</summary>
    [Fact]
    public void FruitsAreNotLeftBehindWithoutAWord()
    {
        foreach (int node in (int[])[10, 21, 32, 41])
            Assert.NotNull(Tree.Fruit(Tree.Data.Find(fruit => fruit.Node == node)).Take());
        DataManager.Instance.playerData.SetStackableItemNum(Tree.Token, 0);
        world.Root.GetInChildren<RoadGiftUIController>().Show();
        hand.Wait(0.5f);
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupBuyToken>());
        hand.Press(Key.Escape);
        hand.Wait(1);
        List<RoadGiftItemView> steps = [];
        world.Root.GetAllInChildren(steps, includeInactive: false);
        foreach (var (tokens, answer, trees) in new[] { (0, Key.Escape, 0), (100, Key.Enter, 0), (0, Key.Enter, 1) })
        {
            DataManager.Instance.playerData.SetStackableItemNum(Tree.Token, tokens);
            hand.Click(steps[^1].Object);
            hand.Wait(0.5f);
            hand.Click(world.Root.FindDeep("Main", includeInactive: false));
            hand.Wait(0.5f);
            Assert.Equal((true, 0), (PopupManager.Instance.HasActivePopup, Tree.SeasonNum));
            hand.Press(answer);
            hand.Wait(1);
            Assert.Equal(trees, Tree.SeasonNum);
        }
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The question still names yesterday's price.</summary>
    [Fact]
    public void NobodyPaysForAClimbThatMidnightHasMadeFree()
    {
        var save = DataManager.Instance;
        foreach (int node in (int[])[10, 21, 32, 41])
            Assert.NotNull(Tree.Fruit(Tree.Data.Find(fruit => fruit.Node == node)).Take());
        save.playerData.SetStackableItemNum(Tree.Token, 100);
        save.dayCounts["fortune-tree"] = 1;
        world.Root.GetInChildren<RoadGiftUIController>().Show();
        hand.Wait(0.5f);
        List<RoadGiftItemView> steps = [];
        world.Root.GetAllInChildren(steps, includeInactive: false);
        hand.Click(steps[^1].Object);
        hand.Wait(0.5f);
        var climb = world.Root.FindDeep("Main", includeInactive: false);
        string price = climb.Get<Button>().Caption;
        hand.Click(climb);
        hand.Wait(1);
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1));
        hand.Wait(2);
        hand.Click(world.Root.FindDeep("Submit", includeInactive: false));
        hand.Wait(1);
        Assert.Equal((0, 100), (Tree.SeasonNum, Purse.Of(Tree.Token)));
        Assert.NotEqual(price, climb.Get<Button>().Caption);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Monsters carry so many shells a day and no more.</summary>
    [Fact]
    public void BattlesAreNamedWhileTheyBringShells()
    {
        string most = $" {Tree.DropsPerDay} ";
        Assert.Contains(Tree.Lines, line => line.Words.Contains(most));
        Assert.True(LeadsToBattle());
        DataManager.Instance.dayCounts[DayCounts.DropsOf(Tree.Token)] = Tree.DropsPerDay!.Value;
        Assert.False(LeadsToBattle());

        bool LeadsToBattle()
        {
            var popup = PopupManager.Instance.OpenPanel<PopupBuyToken>("popups/event-tokens", null, Tree);
            bool leads = popup.Object.Find("Panel/Battle").Active;
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
            return leads;
        }
    }

    /// <summary>A new day brings new shells, also to who looks at them at midnight; with the event they go.</summary>
    [Fact]
    public void TheWaysToShellsFollowTheDay()
    {
        DataManager.Instance.dayCounts[DayCounts.DropsOf(Tree.Token)] = Tree.DropsPerDay!.Value;
        var popup = PopupManager.Instance.OpenPanel<PopupBuyToken>("popups/event-tokens", null, Tree);
        hand.Wait(1);
        Assert.False(popup.Object.Find("Panel/Battle").Active);
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddDays(1));
        hand.Wait(2);
        Assert.True(popup.Object.Find("Panel/Battle").Active);
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddDays(20));
        hand.Wait(2);
        Assert.False(popup.Object.Active);
        Assert.Empty(world.Log.Errors);
    }

    private int Places()
    {
        List<RoadGiftItemView> fruits = [];
        world.Root.GetAllInChildren(fruits, includeInactive: false);
        return fruits.Count;
    }
}
