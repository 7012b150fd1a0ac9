using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PurchaseTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;
    private readonly List<int?> answers = [];
    private int sold;

    public PurchaseTests()
    {
        hand = new(world);
        DataManager.ResetToDefault();
        Player.Gold = 100;
    }

    private static PlayerData Player => DataManager.Instance.playerData;

    private Deal Medal => new("medal") { Price = [new(ItemInfo.ItemID.gold, 20)], Goods = [new(ItemInfo.ItemID.medal, 1)], Left = () => 3 - sold, Mark = () => sold++ };

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>A finger that trembles buys once.</summary>
    [Theory]
    [InlineData(0.4f, 1)]
    [InlineData(0.6f, 2)]
    public void TwoTapsInAMomentAreOne(float seconds, int medals)
    {
        Purchase.Start(Medal, Note, shows: false);
        hand.Wait(seconds);
        Purchase.Start(Medal, Note, shows: false);
        Assert.Equal((medals, 100 - 20 * medals, 2), (Player.medal, Player.gold, answers.Count));
    }

    /// <summary>The number stays within the stock, and all of them are paid.</summary>
    [Theory]
    [InlineData("Ten more", 3)]
    [InlineData("Ten more, Ten less", 1)]
    [InlineData("More", 2)]
    public void ThePlayerSaysHowMany(string presses, int medals)
    {
        Purchase.Confirm(Medal, Note);
        hand.Wait(0.5f);
        foreach (string button in presses.Split(", "))
            hand.Click(Popup.Object.FindDeep(button));
        hand.Click(Popup.Object.FindDeep("Buy"));
        Assert.Equal((medals, 100 - 20 * medals, sold), (Player.medal, Player.gold, medals));
        Assert.Equal([1], answers);
    }

    /// <summary>The last look comes under the same finger.</summary>
    [Fact]
    public void WhoeverPressesOnSpendsNoDiamonds()
    {
        Player.Diamond = 100;
        world.Get<Touches>().Surprise();
        Purchase.Confirm(new Deal("medal") { Price = [new(ItemInfo.ItemID.diamond, 20)], Goods = [new(ItemInfo.ItemID.medal, 1)] }, Note);
        for (int i = 0; i < 8; i++)
        {
            hand.Press(Key.Enter);
            hand.Wait(0.2f);
        }
        Assert.Equal((100, 0), (Player.diamond, Player.medal));
        Assert.Equal([null], answers);
    }

    /// <summary>Nobody pays for a picture alone.</summary>
    [Fact]
    public void EachKindOfThingSaysWhatItIsFor()
    {
        WSRewardData[] things =
        [
            new(ItemInfo.ItemID.medal, 1), new(WSRewardData.RewardType.mount) { rewardMount = IMountInfo.MountType.Pombrel_03 }, UtilitiesForWebserviceOffline.CreateRewardPet(IPetInfo.PetType.Pet_06, null),
            UtilitiesForWebserviceOffline.CreateRewardPet(IPetInfo.PetType.PetFoodExp, null),
        ];
        Assert.All(things, thing =>
        {
            Purchase.Confirm(new Deal("medal") { Price = [new(ItemInfo.ItemID.gold, 20)], Goods = [thing] }, Note);
            Assert.NotEqual("", Popup.Object.Find("Panel/Goods/About").Get<Text>().Content);
            Popup.Close();
            hand.Wait(0.6f);
        });
    }

    [Fact]
    public void WhoClosesItOrLacksSomethingIsAnsweredToo()
    {
        Purchase.Confirm(Medal, Note);
        hand.Wait(0.5f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal([null], answers);

        // Whoever asked draws the price anew when the player is back from where there is more.
        Player.Gold = 19;
        Purchase.Start(Medal, Note);
        Assert.Equal([null], answers);
        Assert.True(PopupManager.Instance.Object.GetInChildren<PromptForMoneyController>().Object.ActiveInScene);
        hand.Wait(0.6f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal([null, null], answers);
        Assert.Equal((0, 19), (sold, Player.gold));
    }

    /// <summary>As long as the shop has some for the day: the smallest pack that is enough, else the largest.</summary>
    [Fact]
    public void MissingDiamondsAreAtHand()
    {
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        Assert.True(Amount(CashShop.WayTo(ItemInfo.ItemID.diamond, 1)) < Amount(CashShop.WayTo(ItemInfo.ItemID.diamond, 100_000)));
        int had = 0;
        for (; CashShop.WayTo(ItemInfo.ItemID.diamond, 40) is { } way; had++)
        {
            int diamonds = Player.diamond;
            Assert.NotNull(way.Take());
            Assert.Equal(diamonds + Amount(way), Player.diamond);
        }
        Assert.InRange(had, 1, 20);

        static int Amount(Deal way) => way.Goods.Find(good => good.item?.infoId == ItemInfo.ItemID.diamond).item.quantity;
    }

    /// <summary>The golden button, and Enter, led past what waits there for nothing. What costs diamonds is only paid by who presses it.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.diamond, true)]
    [InlineData(ItemInfo.ItemID.gold, false)]
    public void EnterTakesAGiftOfWhatIsMissing(ItemInfo.ItemID money, bool isGift)
    {
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        (Player.Gold, Player.Diamond) = (0, money == ItemInfo.ItemID.gold ? 1000 : 0);
        Purchase.PromptFor(new(money, 5000));
        hand.Wait(1);
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.Equal((isGift, 0), (Player.diamond is > 0 and < 1000, Player.gold));
    }

    /// <summary>A service that is silent keeps nobody: its answer counts no more.</summary>
    [Fact]
    public void WhoDoesNotWantToWaitCallsItOff()
    {
        var call = new ServiceCall();
        Action<bool> answer = null;
        Purchase.Start(Medal, Note, agree: later =>
        {
            answer = later;
            return call;
        });
        hand.Wait(1);
        Assert.Null(world.Root.FindDeep("Cancel", includeInactive: false));
        hand.Wait(4);
        hand.Click(world.Root.FindDeep("Cancel", includeInactive: false));
        Assert.Equal((false, true), (LoadingCanvas.Instance.IsShowing(), call.IsDone));
        Assert.Equal([null], answers);
        answer(true);
        Assert.Equal((0, 100, 1), (sold, Player.gold, answers.Count));
    }

    /// <summary>Nothing lies over the film: whoever breaks it off has, and pays, nothing.</summary>
    [Theory]
    [InlineData(AdResult.Rewarded, 1)]
    [InlineData(AdResult.Closed, 0)]
    public void AFilmCanStandBeforeIt(AdResult result, int medals)
    {
        var film = new Film();
        world.Set<IQvAdsMediation>(film);
        var gift = new Deal("medal") { Goods = [new(ItemInfo.ItemID.medal, 1)], Film = "medals" };
        Purchase.Start(gift, Note, shows: false);
        hand.Wait(0.1f);
        Assert.Equal((0, false), (Player.medal, LoadingCanvas.Instance.IsShowing()));
        film.Done(result);
        Assert.Equal((medals, 1), (Player.medal, answers.Count));
        // What was taken is gone, also for a button that still shows it.
        Assert.Equal(medals == 0, gift.IsOpen);
    }

    /// <summary>What costs three videos comes after the third, also when the game was closed in between; the next one costs three again.</summary>
    [Theory]
    [InlineData(true, 3, "0 0 1 1 1 2")]
    [InlineData(true, 1, "1 2")]
    [InlineData(false, 3, "1 2")]
    public void APriceSaysHowManyVideos(bool hasAdverts, int price, string medals)
    {
        var film = new Film();
        if (hasAdverts)
            world.Set<IQvAdsMediation>(film);
        var held = new List<int>();
        for (int i = 0; i < medals.Split(' ').Length; i++)
        {
            Purchase.Start(new Deal("medal") { Goods = [new(ItemInfo.ItemID.medal, 1)] }.ForVideos(new(PriceInfo.Currency.ads, price), "medals"), Note, shows: false);
            hand.Wait(0.1f);
            if (hasAdverts)
                film.Done(AdResult.Rewarded);
            held.Add(Player.medal);
            hand.Wait(0.6f);
            Restart.Now();
        }
        Assert.Equal(medals, string.Join(' ', held));
    }

    private static PopupConfirmPurchase Popup => PopupManager.Instance.Object.GetInChildren<PopupConfirmPurchase>();

    private void Note(List<WSRewardData> given) => answers.Add(given?.Count);

    private sealed class Film : IQvAdsMediation
    {
        public Action<AdResult> Done { get; private set; }

        public bool IsReady(AdKind kind) => true;

        public void Show(AdKind kind, string placement, Action<AdResult> done) => Done = done;
    }
}
