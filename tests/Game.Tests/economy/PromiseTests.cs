/*
 * Holds what the player is shown against what then happens: texts, letters, prices, slogans and
 * chances are read from the game's objects and compared with the goods, points or levels that
 * follow. xUnit makes a new instance for each test, so the constructor's world and reset save are
 * never shared between two of them. Festivals are begun inside the tests, and where a usual value
 * is needed it is read first.
 */
using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game.Tests;

/// <summary>What the player is told, held against what is done.</summary>
public sealed class PromiseTests : IDisposable
{
    private readonly World world = new(1);
    private DateTime now = new(2026, 1, 6, 16, 0, 0);

    public PromiseTests()
    {
        // The lambda reads the field at each call, so a test moves the clock by assigning now.
        world.Clock.Trusted = () => now;
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 60;
        Save.playerData.diamond = 50_000;
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(3000, "3,000")]
    [InlineData(40, "40")]
    [InlineData("5h", "5h")]
    public void LargeNumbersHaveSeparatorsInEverySentence(object value, string shown) => Assert.Equal($"now {shown}", FBUtils.SafeStringFormat("now {0}", value));

    [Fact]
    public void ALetterKeepsTheLevelThatItWasSentFor()
    {
        Save.playerData.vipData.vipLevel = 3;
        Turn();
        Save.playerData.vipData.vipLevel = 5;
        Turn();
        var letters = Save.mailBoxData.listMails.FindAll(letter => letter.kind == MailDetail.MailType.VipDaily);
        // Sorted, so the order of the mailbox does not matter. The older letter must still say 3
        // although the level is 5 by the time its title is read.
        Assert.Equal(["VIP 3", "VIP 5"], letters.ConvertAll(MailWords.TitleOf).Order());
        Assert.All(letters, letter => Assert.Equal("", MailWords.NoteOf(letter)));

        // Sets the field and passes the same value on, so clock and server date move together: 6
        // January becomes the 7th, then the 8th.
        void Turn() => ApplicationManager.SetServerDate(now = now.AddDays(1));
    }

    [Fact]
    public void NobodyIsPromisedExperienceWhoHasLearntAll()
    {
        // Builds a new deal at each call, because the goods are counted before the level is raised
        // and again after it: two, then one.
        Deal Pay() => new("pay") { Goods = [new(ItemInfo.ItemID.gold, 5), new(ItemInfo.ItemID.exp, 160)] };
        Assert.Equal(2, Pay().Goods.Count);
        Save.playerData.Level = GameInformation.instance.maxLevel;
        Assert.Single(Pay().Goods);
        Assert.DoesNotContain(Save.storyModeData.MapInfoAt(60)!.GetRewards(), reward => reward.item?.infoId == ItemInfo.ItemID.exp);
    }

    [Fact]
    public void EveryEggOfTheShopGivesPoints()
    {
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_04);
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_05);
        var points = Save.metaEvent_04_Data;
        Assert.NotNull(ShopChest.FineDroneEgg.Buy(10).Take());
        int ofTen = points.totalPoint;
        Assert.NotNull(Save.GachaData.Current!.Bake(10).Take());
        // Ten eggs of the shop and ten of the banner must give the same points, so the total
        // doubles exactly. The check for more than 0 is needed because 0 and 0 would pass as well.
        Assert.True(ofTen > 0 && points.totalPoint == 2 * ofTen, $"{ofTen}, then {points.totalPoint}");
    }

    [Fact]
    public void AllDroneEggsCostLessInAClearance()
    {
        // Has to be read before the festival begins, or the lowered prices would be compared with
        // themselves.
        int[] usual = Prices();
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_05);
        float share = 1 - Save.metaEvent_05_Data.percentDecreasePetEgg / 100;
        Assert.Equal(usual.Select(price => (int)MathF.Round(price * share)), Prices());

        // Gives four prices in a fixed order: one egg of the shop, one of the banner, then the
        // batch of each. The two lists are compared place by place.
        static int[] Prices() => [.. new[] { 1, BannerData.Many }.SelectMany(static count => new[] { ShopChest.FineDroneEgg.Buy(count), Save.GachaData.Current!.Bake(count) }).Select(static deal => deal.Price[0].item.quantity)];
    }

    /// <summary>Neither a chance that rises nor letters for who has traded all.</summary>
    [Fact]
    public void WhatIsOverIsNotCalledFor()
    {
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_21);
        var eggs = Save.metaEvent_21_Data;
        string before = eggs.Slogan;
        // Opens eggs until Take gives null; only then must the slogan have changed and name no
        // percentage.
        while (eggs.Opening.Take() != null)
            ;
        Assert.NotEqual(before, eggs.Slogan);
        Assert.DoesNotContain("%", eggs.Slogan);

        GameInformation.instance.Festival.Begin(IEventData.Type.EventInGame_04);
        var letters = Save.eventInGame_04_Data;
        // Makes sure that letters could drop at all, otherwise the 0 at the end would prove
        // nothing.
        Assert.True(ChanceOfLetters() > 0);
        for (int i = 0; i < letters.maxExchangeReward; i++)
        {
            letters.SetWordItemCollected(letters.wordEvent);
            Assert.NotNull(letters.Word.Take());
        }
        Assert.Equal(0, ChanceOfLetters());

        float ChanceOfLetters()
        {
            // A fresh battle for each question, so that no rate from an earlier call is left in
            // it.
            var battle = new EventInGameData([]);
            letters.ChangeBattle(battle);
            return battle.percentDropRateWordEventFromBoss;
        }
    }

    [Fact]
    public void AMealCountsForEachLevelThatItBrings()
    {
        Save.missionData.Init();
        Save.playerData.Gold = 1_000_000;
        var mission = new WSOrderedMissionDetail(DOListMission.Instance.ListStarterMissionData.Find(mission => mission.type == Counted.LevelUpPet)!.id);
        Save.missionData.currentStarterMissions = [mission];
        var drone = Save.petData.AddNewPet(IPetInfo.PetType.Pet_03, 3);
        int before = drone.level;
        drone.Leveling([Save.petData.AddNewPet(IPetInfo.PetType.Pet_04, 1)], null);
        int gained = drone.level - before;
        // With a single level gained, counting once for each meal would pass too.
        Assert.True(gained > 1);
        // Progress stops at the target: 5 levels towards a target of 3 would have to show 3.
        Assert.Equal(Math.Min(gained, mission.GetRealTargetValue()), mission.currentValue);
    }

    /// <summary>With the number of each gift and of all together, as the draws fall.</summary>
    [Fact]
    public void TheChancesOfTheSuperBonusAddUp()
    {
        var bonus = Save.shopData.superBonusData;
        bonus.CheckAndRefreshRewardForNewWeek();
        bonus.ticket = 1000;
        while (!bonus.didReceiveAllReward)
        {
            // Checked again before each draw, to three decimals: with some gifts already received,
            // the chances over the whole list must still make 1.
            Assert.Equal(1, bonus.rewards.Sum(bonus.ChanceOf), 3);
            Assert.NotNull(bonus.Pick(bonus.rewards.FindIndex(gift => !gift.isReceived)).Take());
        }
    }
}
