/*
 * Checks the mail box and the lucky wheel of a player's save against a clock that the tests move
 * by hand. The constructor puts a new save into the static DataManager.Instance and keeps its mail
 * box; the tests reach the wheel, the player and the purse through the same save. A test that is
 * about time moves the field now first and then calls the method that has to notice it, such as
 * ValidateData. xUnit makes a new instance for each test and each row of a theory, so the letters
 * of one are not in the box of the next.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class MailAndWheelTests : IDisposable
{
    private readonly World world = new(1);
    private readonly MailBoxData box;
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public MailAndWheelTests()
    {
        // The lambda reads the field at each call, so a later change of now counts at once.
        // Trusted time runs four hours ahead of it.
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.Instance = new();
        // Taken from the save that was just made. A test that put another save into Instance would
        // still hold this box.
        box = DataManager.Instance.mailBoxData;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void MailsExpireByTheirOwnTime()
    {
        // Lifetimes are in seconds, and 0 stands for 30 days. The third letter goes straight into
        // the list and so has no end until ValidateData gives it one.
        box.CreateAndAddNewMail("a", MailDetail.MailType.Default, Item(ItemInfo.ItemID.gold), 3600);
        box.CreateAndAddNewMail("b", MailDetail.MailType.Default, Item(ItemInfo.ItemID.gold), 0);
        box.listMails.Add(new() { name = "without a time" });
        now = now.AddHours(1);
        box.ValidateData();
        box.RemoveExpiredMails();
        Assert.Equal(["b", "without a time"], box.listMails.Select(mail => mail.name));
        // "b" has used up one hour: 2592000 - 3600 = 2588400. The letter without a time gets its
        // 30 days only now, so they are still whole.
        Assert.Equal((2588400, 2592000), (box.listMails[0].timeLeft, box.listMails[1].timeLeft));
        Assert.Equal(0, Assert.Single(box.listRemovedMails).timeLeft);
    }

    /// <summary>Letters are written on this device: a service has none to add.</summary>
    [Fact]
    public void TheBoxIsWholeWithoutAService()
    {
        box.CreateAndAddNewMail("a", MailDetail.MailType.Default, Item(ItemInfo.ItemID.gold), 3600);
        GetMailBoxResult answer = null;
        // The answer is read right after the call, so LoadFromServer has to call back before it
        // returns. It must also leave the letter where it is.
        box.LoadFromServer(result => answer = result);
        Assert.Equal((GetMailBoxResult.Status.Successful, null, 1), (answer.status, answer.error, box.listMails.Count));
    }

    /// <summary>The shop no longer shows them then. None is lost, and none comes twice.</summary>
    [Fact]
    public void HeldChestsComeByMailWhileTheWheelStandsInTheShop()
    {
        var player = DataManager.Instance.playerData;
        player.SetStackableItemNum(ItemInfo.ItemID.petEgg2, 3);
        player.SetStackableItemNum(ItemInfo.ItemID.equipmentEgg2, 204);
        // Nothing is sent as long as enableGachaWheel is not set. The second call after the switch
        // finds the purse empty and must add no letter.
        ApplicationManager.SendHeldChests();
        Assert.Empty(box.listMails);
        FirebaseInit.FakeDefaultKey("enableGachaWheel", "1");
        ApplicationManager.SendHeldChests();
        ApplicationManager.SendHeldChests();
        // A letter carries at most 200 chests here, so 204 become 200 and 4. New letters go to the
        // front, which is why the list reads backwards: the eggs of petEgg2 were sent first.
        Assert.Equal(["equipmentEgg2:4", "equipmentEgg2:200", "petEgg2:3"], box.listMails.Select(mail => mail.Rewards.Single().ToString()));
        // Three chests in one letter are opened one by one and give three drones. The purse stays
        // at 0, because the chests left it when the letters were written.
        Assert.Equal(3, box.ClaimAndRemove(box.listMails[^1]).Count(reward => reward.pet != null));
        Assert.Equal((0, 0), (Purse.Of(ItemInfo.ItemID.petEgg2), Purse.Of(ItemInfo.ItemID.equipmentEgg2)));
    }

    /// <summary>Each look for news about updates clears the box of letters that say and bring nothing.</summary>
    [Theory]
    [InlineData("IAP_PACKAGE_SHIP_14:1", 1)]
    [InlineData("IAP_PACKAGE_DRONE_96:1", 1)]
    [InlineData("IAP_PACKAGE_SHIP_14:1&0:500", 1)]
    [InlineData("", 0)]
    public void ALetterWithAnyGiftArrives(string gifts, int letters)
    {
        box.CreateAndAddNewMail("thanks", "", "", MailDetail.MailType.ServerCompensation, ItemText.ReadRewards(gifts, '&'), 0);
        // This call does the clearing. The empty gift text gives a letter without rewards and
        // without words, and it is gone afterwards; a letter with a gift stays even though its
        // texts are empty.
        DataManager.Instance.appUpdateData.ValidateData();
        Assert.Equal(letters, box.listMails.Count(mail => mail.Rewards.Any()));
        Assert.Equal(letters, box.listMails.Count);
    }

    /// <summary>Two letters with the same ship: what the second one shows, and brings, is for who owns it.</summary>
    [Fact]
    public void AShipThatIsOwnedByNowComesAsSoulStones()
    {
        var stones = ItemInfo.ItemIdFromMountType(IMountInfo.MountType.Pombrel_14);
        for (int i = 0; i < 2; i++)
            box.CreateAndAddNewMail("thanks", "", "", MailDetail.MailType.ServerCompensation, ItemText.ReadRewards("IAP_PACKAGE_SHIP_14:1", '&'), 0);
        Assert.NotNull(box.ClaimAndRemove(box.listMails[0]));
        // Counted after the first claim, so that the difference holds only what the second letter
        // brings.
        int before = Purse.Of(stones);
        // Rewards depends on what the player owns when it is read: the same letter that was
        // written with a ship now shows 200 stones, before anybody claims it.
        Assert.Equal($"{stones}:200", Assert.Single(box.listMails[0].Rewards).ToString());
        Assert.NotNull(box.ClaimAndRemove(box.listMails[0]));
        Assert.Equal(200, Purse.Of(stones) - before);
    }

    /// <summary>
    /// Two letters with one ship each and one letter with two ships must end alike. The first ship
    /// is kept, and the second is exchanged within the same claim, although the player owned none
    /// when it began.
    /// </summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(1, 2)]
    public void OfTwoAlikeShipsThatComeTogetherOneIsSoulStones(int letters, int each)
    {
        var stones = ItemInfo.ItemIdFromMountType(IMountInfo.MountType.Pombrel_14);
        for (int i = 0; i < letters; i++)
            box.CreateAndAddNewMail("thanks", MailDetail.MailType.Event, new WSRewardData(ItemInfo.ItemID.SHIP_14_3STAR, each), 0);
        List<WSRewardData> come = null;
        box.ClaimAllMails(result => come = result.rewards);
        Assert.Equal(["Pombrel_14:1", $"{stones}:200"], come.Select(static reward => reward.ToString()));
        Assert.Equal(200, Purse.Of(stones));
    }

    /// <summary>Home tells of it by itself.</summary>
    [Fact]
    public void ALetterAboutAnUpdateIsNoNews()
    {
        box.CreateAndAddNewMail("", MailDetail.MailType.ContentUpdate, "UPDATE_09", "", 0);
        // A ContentUpdate letter lies in the box but adds neither to the badge nor to the count.
        // The Message after it adds to both.
        Assert.Equal((NoticeBadgeType.None, 0), (box.Notice, box.NewsCount));
        box.CreateAndAddNewMail("", MailDetail.MailType.Message, "", "", 0);
        Assert.Equal((NoticeBadgeType.Red, 1), (box.Notice, box.NewsCount));
    }

    /// <summary>
    /// The last argument decides about a letter whose id is already in the box: true drops the new
    /// one, false takes it in beside the old one.
    /// </summary>
    [Fact]
    public void AKnownIdIsOnlyRefusedOnRequest()
    {
        box.CreateAndAddNewMail("7", "a", MailDetail.MailType.Default, Item(ItemInfo.ItemID.gold), 0, true);
        box.CreateAndAddNewMail("7", "b", MailDetail.MailType.Default, Item(ItemInfo.ItemID.gold), 0, true);
        // The refused letter leaves the counter for new ids as it was.
        Assert.Equal((1, 1), (box.listMails.Count, box.autoGeneratedMailId));
        box.CreateAndAddNewMail("7", "c", MailDetail.MailType.Default, Item(ItemInfo.ItemID.gold), 0, false);
        box.CreateAndAddNewMail("", "d", MailDetail.MailType.Default, Item(ItemInfo.ItemID.gold), 0, true);
        // Newest first: "d" came with an empty id and got "2" from the counter, and both letters
        // with the id 7 are kept.
        Assert.Equal("2 7 7", string.Join(' ', box.listMails.Select(mail => mail.id)));
    }

    /// <summary>A player who is never online: nobody says for sure that they are over.</summary>
    [Fact]
    public void ExpiredMailsDoNotGrowForEver()
    {
        for (int i = 0; i < 300; i++)
        {
            // Each letter lives for an hour and the clock then jumps a day, so it is over at the
            // next ValidateData.
            box.CreateAndAddNewMail($"{i}", MailDetail.MailType.VipDaily, Item(ItemInfo.ItemID.gold), 3600);
            now = now.AddDays(1);
            box.ValidateData();
        }
        // Now it is the day on which letter 240 was written. Letters 240 to 299 have time left
        // again, which makes 60, while older ones stay away and the removed list holds 100.
        now = now.AddDays(-60);
        box.ValidateData();
        // The last ones come back when the clock was wrong.
        Assert.Equal("299 240", $"{box.listMails[^1].name} {box.listMails.Min(mail => int.Parse(mail.name))}");
        Assert.Equal((60, 100), (box.listMails.Count, box.listRemovedMails.Count));
    }

    /// <summary>
    /// The limit is 500 and still allowed: 501 less one survives ValidateData, and one more empties
    /// the whole list instead of cutting it down to the limit.
    /// </summary>
    [Fact]
    public void TheListOfRemovedMailsIsEmptiedWhenItIsTooLong()
    {
        for (int i = 0; i < 501; i++)
            box.RemoveMail(new());
        box.listRemovedMails.RemoveAt(0);
        box.ValidateData();
        Assert.Equal(500, box.listRemovedMails.Count);
        box.RemoveMail(new());
        box.ValidateData();
        Assert.Empty(box.listRemovedMails);
    }

    [Fact]
    public void ClaimingAllTakesThePlainItemsAndAlwaysAnswers()
    {
        var answers = new List<ClaimAllMailsResult.Status>();
        // An empty box answers too, with Unknown.
        box.ClaimAllMails(result => answers.Add(result.status));
        box.CreateAndAddNewMail("message", MailDetail.MailType.Message, Item(ItemInfo.ItemID.diamond), 0);
        box.CreateAndAddNewMail("egg", MailDetail.MailType.Event, Item(ItemInfo.ItemID.goldEgg), 0);
        // The square brackets choose the overload that takes a list. Such a letter is left out of
        // claiming all, even with a single plain item in it.
        box.CreateAndAddNewMail("several", MailDetail.MailType.Event, [Item(ItemInfo.ItemID.gold)], 0);
        box.ClaimAllMails(result => answers.Add(result.status));
        box.CreateAndAddNewMail("gold", MailDetail.MailType.Event, Item(ItemInfo.ItemID.gold), 0);
        box.CreateAndAddNewMail("late", MailDetail.MailType.Event, Item(ItemInfo.ItemID.gold), 1);
        // "late" lived for one second and is over by now. Only "gold" is taken, which is enough
        // for Successful, and "late" stays in the list.
        now = now.AddSeconds(2);
        box.ClaimAllMails(result => answers.Add(result.status));
        Assert.Equal([ClaimAllMailsResult.Status.Unknown, ClaimAllMailsResult.Status.CanNotClaimAll, ClaimAllMailsResult.Status.Successful], answers);
        Assert.Equal(["late", "several", "egg", "message"], box.listMails.Select(mail => mail.name));
    }

    [Fact]
    public void AClaimedMailIsGoneAndCannotBeClaimedAgain()
    {
        box.CreateAndAddNewMail("letter", "a", "b", MailDetail.MailType.ServerCompensation, [Item(ItemInfo.ItemID.gold), Item(ItemInfo.ItemID.diamond)], 0);
        // Kept in a variable because the first claim takes the letter out of the list. The second
        // claim is made with the same object and gives null.
        var mail = box.listMails[0];
        Assert.Equal(2, box.ClaimAndRemove(mail).Count);
        Assert.Null(box.ClaimAndRemove(mail));
        Assert.True(DataHelper.IsClaimedTYLetter(DataManager.Instance.CompensationData, "letter"));
    }

    /// <summary>
    /// The wheel is drawn at random, so it is filled 10000 times. Neighbouring places must differ
    /// in isRare, and over the whole run both kinds have to be seen in the first place.
    /// </summary>
    [Fact]
    public void EveryWheelHasOnePrizeForEachSlotAndRareOnesTakeTurns()
    {
        var wheel = DataManager.Instance.luckyWheelData;
        var info = wheel.myInfo;
        var begins = new HashSet<bool>();
        for (int i = 0; i < 10000; i++)
        {
            wheel.InitData();
            Assert.Equal(info.listSlot.Count, wheel.rewards.Count);
            Assert.Equal(info.listSlot.Count, wheel.listSlotIndex.Distinct().Count());
            Assert.DoesNotContain(wheel.rewards, reward => reward.infoId == ItemInfo.ItemID.none || reward.quantity < 1);
            for (int place = 1; place < wheel.listSlotIndex.Count; place++)
                Assert.NotEqual(info.listSlot[wheel.listSlotIndex[place]].isRare, info.listSlot[wheel.listSlotIndex[place - 1]].isRare);
            begins.Add(info.listSlot[wheel.listSlotIndex[0]].isRare);
        }
        Assert.Equal(2, begins.Count);
    }

    /// <summary>The shop shows what can be won.</summary>
    [Fact]
    public void AWheelWithAPrizeThatTheGameNoLongerHasIsFilledAnew()
    {
        var wheel = DataManager.Instance.luckyWheelData;
        wheel.InitData();
        // No item has this id. ValidateData has to notice it and draw again, until each prize is
        // found in the catalogue.
        wheel.rewards[0].infoId = (ItemInfo.ItemID)999_999;
        wheel.ValidateData();
        Assert.All(wheel.rewards, prize => Assert.NotNull(prize.myInfo));
    }

    [Fact]
    public void OneWheelNeverShowsADroneTwice()
    {
        var info = DataManager.Instance.luckyWheelData.myInfo;
        // Each slot can give nothing but shards of a drone, so 40 draws have to find 40 different
        // drones. Rare and plain slots are equal in number, which lets them take turns.
        info.listSlot = [.. Enumerable.Range(0, 40).Select(i => new LuckyWheelSlotInfo { isRare = i % 2 == 0, poolItem = [new() { myType = ItemLuckyWheelInfo.Type.PetShards, quantity = 1, weight = 1 }] })];
        var rewards = UtilitiesForWebserviceOffline.CreateRewardsWhenRefreshLuckyWheel(info.GetListSlotIndex());
        Assert.Equal(40, rewards.Select(reward => reward.infoId).Distinct().Count());
    }

    /// <summary>
    /// On map 25 a stageRatio of 10 raises the base of 100 by 20, and a ratio of 0 leaves it as it
    /// is.
    /// </summary>
    [Theory]
    [InlineData(10, 120)]
    [InlineData(0, 100)]
    public void QuantitiesGrowWithTheStory(int stageRatio, int expected)
    {
        DataManager.Instance.storyModeData.currentMap = 25;
        Assert.Equal(expected, new ItemLuckyWheelInfo { quantity = 100, offset = "0:99:10", stageRatio = stageRatio }.finalQuantity);
    }

    [Fact]
    public void NoRefreshWaitsLongerThanTheDesignSays()
    {
        var wheel = DataManager.Instance.luckyWheelData;
        // 72000 seconds are 20 hours, which is too long. The wait is cut so that it ends eight
        // hours after now, which is four hours after the trusted time.
        wheel.refreshTimeLeft = 72000;
        wheel.CheckAndFixDateTimeBug();
        Assert.Equal(now.AddHours(8), wheel.refreshTime);
    }

    /// <summary>
    /// A stack of five of the given item, for tests in which the amount does not matter.
    /// </summary>
    private static WSRewardData Item(ItemInfo.ItemID id) => new(new StackableItemData(id, 5));
}
