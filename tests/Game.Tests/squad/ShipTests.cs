/*
 * Checks what a ship can become: summoned, fed to higher levels, evolved to more stars, and given
 * better skills, with the price of each step and the order in which it is refused. The constructor
 * makes a fresh save with one summoned ship and simple level prices, and the tests set stars,
 * level and stock from there. Most actions report through a callback that has run by the time the
 * call returns, so a test can read the result on the next line. The Check and Can methods tell
 * beforehand what Summon, Feed, Evolve and Upgrade would do, and several tests hold the two
 * against each other. The last test sends a damaged save through SaveFormat and ValidateData.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ShipTests : IDisposable
{
    private readonly World world = new(1);
    private readonly MountData ships;
    private readonly PlayerData player;
    private readonly MountDetail ship;

    public ShipTests()
    {
        // Player and ships are taken from the new instance, so it has to be in place first.
        DataManager.Instance = new();
        player = DataManager.Instance.playerData;
        ships = DataManager.Instance.mountData;
        ship = ships.GetMountDetail(IMountInfo.MountType.Pombrel_00);
        ship.SetHasSummoned();
        ships.currentMountDetail = ship;
        // Level n costs 100 + n, for each level up to 400, the cap at twenty stars. The expected
        // numbers on feeding rest on this.
        for (int level = 1; level <= 400; level++)
            DOShipDataConfig.Instance.goldNeedToUpLevel[level] = 100 + level;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ShipsAreCountedByWhatTheyHaveReached()
    {
        MountDetail own = new() { mountType = ship.mountType, hasSummoned = true, levelEvolution = 4, level = 12 }, wanted = new() { mountType = IMountInfo.MountType.Pombrel_03, levelEvolution = 2, level = 999 };
        ships.listMountDetail = [ship, own, wanted];
        // The highest level of 999 belongs to the ship that isn't summoned, so it counts there.
        // The stars leave it out: 1 + 4 = 5, without its two.
        Assert.Equal((1, 999, 5), (ships.ShipAtMaxLevel, ships.HighestLevelOfShip, ships.TotalShipStar));
        ships.listMountDetail = [];
        // With no ships at all the answer is 0 and not an exception.
        Assert.Equal(0, ships.HighestLevelOfShip);
    }

    /// <summary>What is left to pay for a ship: its parts, a product of the store, or neither.</summary>
    [Theory]
    [InlineData(false, false, false, "", true, true, false)]
    [InlineData(false, false, false, "", false, false, false)]
    [InlineData(false, false, false, "ship", false, false, true)]
    [InlineData(true, false, false, "", true, false, false)]
    [InlineData(true, false, true, "", true, true, false)]
    [InlineData(false, true, false, "ship", true, true, false)]
    public void AShipIsBuiltFromPartsOrBought(bool byVideos, bool byTokens, bool byParts, string product, bool hasParts, bool fromParts, bool fromStore)
    {
        var wanted = ships.listMountDetail[3];
        var info = wanted.myInfo;
        (info.supportUnlockByAds, info.supportTokenEvent, info.supportUnlockShards, info.supportTokenEventAndShard, info.iapProductID) = (byVideos, byTokens, byParts, false, product);
        // Exactly the price or one short of it, to meet the limit on both sides.
        wanted.soulStone = wanted.numSoulStonesNeedToSummon - (hasParts ? 0 : 1);
        // With videos, parts count only if supportUnlockShards is set as well: the fourth and
        // fifth rows differ in nothing else.
        Assert.Equal((fromParts, fromStore), (wanted.CanAssembledByShardNow, wanted.CanAssembledByIAP));
        wanted.SetHasSummoned();
        // A ship that he has can't be built or bought again, whatever its design allows.
        Assert.False(wanted.CanAssembledByShardNow || wanted.CanAssembledByIAP);
    }

    /// <summary>Half way round, the shorter half of an odd number.</summary>
    [Theory]
    [InlineData(5, 1, 1, true)]
    [InlineData(5, 2, 1, true)]
    [InlineData(5, 3, 1, false)]
    [InlineData(5, 3, -1, true)]
    [InlineData(5, 0, 1, false)]
    [InlineData(1, 0, 1, false)]
    public void ShipsFurtherOnMayWaitForTheirStar(int count, int ready, int direction, bool isFound)
    {
        player.gold = 1_000_000;
        // The current ship comes first, so ready is the number of steps forward from it; a ready
        // of 0 is the ship itself, which doesn't count.
        ships.listMountDetail = [ship, .. ships.listMountDetail.Where(other => other != ship).Take(count - 1)];
        var next = ships.listMountDetail[ready];
        // Summoned and with plenty of everything, this ship can have its star, so the result
        // depends on its place alone.
        next.SetHasSummoned();
        next.soulStone = 10_000;
        player.SetStackableItemNum(next.GetShardEvolve().item.infoId, 10_000);
        // Of five ships it looks at two in the given direction. Place 3 is three steps forward, so
        // it isn't found, but only two steps back, so with -1 it is.
        Assert.Equal(isFound, ships.CanSummonOrEvolve(ship, direction));
    }

    /// <summary>
    /// In the third row 250 pays 109 for level 9 and 110 for level 10, and 31 remain. In the last
    /// the 1 fed completes the 499 that level 399 takes.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0, 101, 2, 0)]
    [InlineData(1, 1, 30, 50, 1, 80)]
    [InlineData(2, 9, 0, 250, 11, 31)]      // two levels and a rest
    [InlineData(1, 9, 0, 5000, 10, 0)]      // what is above the cap is lost, and paid for
    [InlineData(20, 399, 498, 1, 400, 0)]
    public void ExperienceCostsGoldAndEndsAtTheCap(int stars, int level, int exp, int fed, int newLevel, int newExp)
    {
        (ship.levelEvolution, ship.level, ship.exp) = (stars, level, exp);
        player.gold = 5000;
        player.SetStackableItemNum(ItemInfo.ItemID.Shard_Fire, 100);
        // Read before feeding, because the price in shards is that of the level the ship has now.
        int shards = ship.GetShardUpgrade().item.quantity;
        FeedMountResult answer = null;
        ship.Feed(fed, result => answer = result);
        Assert.Equal((FeedMountResult.Status.Successful, newLevel, newExp), (answer.status, ship.level, ship.exp));
        // One gold for each point of experience, and all that was fed is paid: the 5000 of the
        // fourth row leave nothing, although the cap was soon reached.
        Assert.Equal((5000 - fed, 100 - shards), (player.gold, player.GetStackableItemNum(ItemInfo.ItemID.Shard_Fire)));
    }

    /// <summary>
    /// The first level costs 10 soul stones and the fourth 100, so 120 leave 20. A refusal takes
    /// nothing, and a locked skill is refused even with 999 stones.
    /// </summary>
    [Theory]
    [InlineData(1, 9, true, PassiveSkillDetail.UpgradePassiveSkillStatus.NotEnoughSoulStone, 1, 9)]
    [InlineData(1, 10, true, PassiveSkillDetail.UpgradePassiveSkillStatus.Successful, 2, 0)]
    [InlineData(4, 120, true, PassiveSkillDetail.UpgradePassiveSkillStatus.Successful, 5, 20)]
    [InlineData(5, 999, true, PassiveSkillDetail.UpgradePassiveSkillStatus.MaxLevel, 5, 999)]
    [InlineData(1, 999, false, PassiveSkillDetail.UpgradePassiveSkillStatus.NotBeUnlocked, 1, 999)]
    public void ASkillAloneRisesForSoulStones(int level, int stones, bool isUnlocked, PassiveSkillDetail.UpgradePassiveSkillStatus expected, int newLevel, int left)
    {
        var info = DOListShip.Instance.GetMountInfo(ship.mountType).passiveSkill.skillsInfo[0].info;
        // The skill isn't in the list of the ship, which here does no more than pay for it.
        var skill = new PassiveSkillDetail(DOListShip.Instance.GetMountInfo(ship.mountType), info, 1) { level = level, unLocked = isUnlocked };
        ship.soulStone = stones;
        // No row expects Unknown, so a callback that never came would be noticed.
        var status = PassiveSkillDetail.UpgradePassiveSkillStatus.Unknown;
        skill.Upgrade(ship, result => status = result);
        Assert.Equal((expected, newLevel, left), (status, skill.level, ship.soulStone));
    }

    /// <summary>Below and at its last level.</summary>
    [Theory]
    [InlineData(true, 1, true, ActiveSkillDetail.UpgradeActiveSkillStatus.Successful, 1)]
    [InlineData(true, 0, true, ActiveSkillDetail.UpgradeActiveSkillStatus.MaxLevel, 0)]
    [InlineData(true, 1, false, ActiveSkillDetail.UpgradeActiveSkillStatus.NotBeUnlocked, 0)]
    [InlineData(false, 1, true, ActiveSkillDetail.UpgradeActiveSkillStatus.Unknown, 0)]
    public void TheSpecialSkillAloneRises(bool isKnown, int missing, bool isUnlocked, ActiveSkillDetail.UpgradeActiveSkillStatus expected, int gained)
    {
        var skill = ship.activeSkills[0];
        int before = skill.levelMax - missing;
        // A copy with its own level and lock, so the ship's skill stays as it is. With None as its
        // ship the skill belongs to no design, and the answer is Unknown.
        skill = new() { mountType = isKnown ? skill.mountType : IMountInfo.MountType.None, myType = skill.myType, levelMax = skill.levelMax, level = before, unLocked = isUnlocked };
        // No row expects this status, so Unknown can only have come from the callback.
        var status = ActiveSkillDetail.UpgradeActiveSkillStatus.NotEnoughLevel;
        skill.Upgrade(result => status = result);
        Assert.Equal((expected, before + gained), (status, skill.level));
    }

    [Theory]
    [InlineData(1, 10, 50)]
    [InlineData(5, 80, 90)]
    [InlineData(10, 180, 200)]
    [InlineData(20, 400, 700)]
    public void StarsRaiseTheCapAndWhatALevelIsWorth(int stars, int cap, float growth)
    {
        Assert.Equal((cap, growth), (MountData.levelMax(stars), MountData.GrowthValue(stars)));
        // LevelEvolutionAt goes the other way, from a level to the fewest stars that allow it. One
        // level above the cap takes one more star, and above 400 there is none, hence -1.
        Assert.Equal(stars, MountData.LevelEvolutionAt(cap));
        Assert.Equal(stars == 20 ? -1 : stars + 1, MountData.LevelEvolutionAt(cap + 1));
        // Growth is in percent of the basic attack per level: one star at level 10 gives 1 + 50 *
        // 10 / 100 = 6 times as much.
        Assert.Equal(ship.baseAtk * (1 + growth * cap / 100), MountData.GetAtkPowerOfMountAtLevel(ship, cap, stars), 0.1f);
    }

    /// <summary>The loan would know nothing of what his own one has learnt. It is better only where it has more stars.</summary>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(8, 8)]
    public void WhoFliesTheShipThatAMapLendsKeepsHisOwn(int stars, int flown)
    {
        (ship.levelEvolution, ship.level) = (stars, 9);
        var flying = ships.ShipFor(new() { ShipTrialType = ship.mountType });
        // The lent ship has three stars. An own one with a single star is replaced by another
        // object with three, still at level 9; with eight stars he flies his own, the very same
        // object.
        Assert.Equal((flown, 9, stars == flown), (flying.levelEvolution, flying.level, flying == ship));
    }

    [Fact]
    public void TwentyStarsTakeAllThatTheTablesSay()
    {
        int all = Enumerable.Range(0, 20).Sum(stars => MountData.NumSoulStonesNeedToEvolve(ship.mountType, stars));
        Assert.Equal(11780, all);
        // These are running totals: 30 for the ship itself, then 50, 100, 150 and 200 for the next
        // stars.
        Assert.Equal([30, 80, 180, 330, 530], Enumerable.Range(1, 5).Select(stars => MountData.NumShardNeedToUnlock(ship.mountType, stars)));

        ship.soulStone = all;
        player.genericShipPart = 100;
        player.SetStackableItemNum(ItemInfo.ItemID.Shard_Fire, 1_000_000);
        // It stops by itself when the top is reached or something runs out; the next check tells
        // that it was the top.
        while (ship.CanFeedToEvolve())
            ship.Evolve();
        // The first 30 stones are the price of the ship, which it already has, so they are left
        // over. The general parts are untouched because its own stones were enough.
        Assert.Equal((20, 30, 100), (ship.levelEvolution, ship.soulStone, player.genericShipPart));
        Assert.All(ship.passiveSkills, skill => Assert.True(skill.unLocked));
        // At the top the two answer differently: the check names the reason, while Evolve itself
        // reports ErrorFromServer.
        ship.CheckEvolve(preview => Assert.Equal((EvolveMountResult.Status.MaxLevelEvolution, 400), (preview.status, preview.newLevelCap)));
        ship.Evolve(answer => Assert.Equal(EvolveMountResult.Status.ErrorFromServer, answer.status));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>
    /// The second star costs 50. With 40 of its own the other 10 come from the general parts; with
    /// 70 none do and 20 are left.
    /// </summary>
    [Theory]
    [InlineData(40, 20, 0, 10)]
    [InlineData(70, 20, 20, 20)]
    public void PartsThatFitEveryShipPayWhatTheOwnSoulStonesCannot(int own, int others, int ownLeft, int othersLeft)
    {
        (ship.soulStone, player.genericShipPart) = (own, others);
        ship.Evolve();
        Assert.Equal((2, ownLeft, othersLeft), (ship.levelEvolution, ship.soulStone, player.genericShipPart));
    }

    /// <summary>All of the price, each part once.</summary>
    [Fact]
    public void WhatUpgradesTakeIsReported()
    {
        var heard = new Listener();
        world.Set<IAnalyticsSink>(heard);
        (player.genericShipPart, player.gold) = (1000, 1_000_000);
        player.SetStackableItemNum(ItemInfo.ItemID.Shard_Fire, 1000);
        // The deals are functions so that each is made after its soul stones are set and the one
        // before it is done. 25 stones are half the price of the star, so general parts have to
        // pay the rest and appear in the price as well.
        foreach (var (upgrade, soulStones) in new (Func<Deal>, int)[] { (() => ship.NextStar, 25), (() => ship.NextLevel, 0), (() => ship.BetterSkill(ship.activeSkills[0]), 500) })
        {
            ship.soulStone = soulStones;
            // What the deal before it reported is cleared, so just this one is compared.
            heard.Told.Clear();
            var deal = upgrade();
            Assert.NotNull(deal.Take());
            // Both sides are sorted, as the order of the reports doesn't matter. A part left out,
            // told twice or with a wrong amount makes the lists differ.
            Assert.Equal(
                deal.Price.Select(part => $"{part.item.infoId} {part.item.quantity}").Order(),
                heard.Told.Where(told => told.Name == "resource_spend").Select(told => $"{told.Values["resource_name"]} {told.Values["resource_amount"]}").Order());
        }
    }

    [Fact]
    public void AnEvolutionTellsWhatItUnlocked()
    {
        ship.soulStone = 1000;
        var (skill, effect) = (ship.myInfo.passiveSkill.skillsInfo[1], ship.myInfo.bonusEffectData.effectsInfo[0]);
        // The rest needs a skill and an effect that come with the second star, so this is made
        // sure of first.
        Assert.Equal((2, 2), (skill.levelEvolutionCanBeUnlocked, effect.levelEvolutionCanBeUnlocked));
        EvolveMountResult preview = null, result = null;
        // Asked before Evolve, since afterwards it would tell of the third star.
        ship.CheckEvolve(answer => preview = answer);
        ship.Evolve(answer => result = answer);
        Assert.Equal(skill.info.myType, Assert.Single(result.listPassiveSkillUnlocked).myType);
        Assert.Equal(preview.listPassiveSkillUnlocked, result.listPassiveSkillUnlocked);
        Assert.Equal(effect.info.myType, Assert.Single(result.listBonusEffectUnlocked).myType);
        // What the preview promised has to be what the ship has after evolving.
        Assert.Equal((preview.newAtkPower, preview.newLevelCap), (ship.currentAtkPower, (float)ship.levelMax));
    }

    // Each table begins with everything wrong and mends one thing after the other: the first fault is always the one told.

    [Fact]
    public void FeedingRefusesInOrder()
    {
        ship.hasSummoned = false;
        // Level 10 is the cap at one star, so this is the second fault.
        ship.level = 10;
        Expect(FeedMountResult.Status.NotBeSummonedYet, () => ship.hasSummoned = true);
        Expect(FeedMountResult.Status.MaxLevel, () => ship.level = 5);
        // 50 gold is just enough for the 50 fed below.
        Expect(FeedMountResult.Status.NotEnoughGold, () => player.gold = 50);
        Expect(FeedMountResult.Status.Successful, null);

        // The check comes before mend, so each call removes the fault that it has just been told.
        void Expect(FeedMountResult.Status expected, Action mend)
        {
            ship.Feed(50, answer => Assert.Equal(expected, answer.status));
            mend?.Invoke();
        }
    }

    [Fact]
    public void SummoningRefusesInOrder()
    {
        var other = ships.GetMountDetail(IMountInfo.MountType.Pombrel_01);
        int price = other.numSoulStonesNeedToSummon;
        other.soulStone = price - 1;
        other.Summon(answer => Assert.Equal(SummonMountResult.Status.NotEnoughSoulStone, answer.status));
        // Three more than the price, so that what remains shows the price was taken once, even
        // after the third call.
        other.soulStone = price + 3;
        other.Summon(answer => Assert.Equal(SummonMountResult.Status.Successfull, answer.status));
        other.Summon(answer => Assert.Equal(SummonMountResult.Status.HasSummoned, answer.status));
        Assert.Equal((true, 3), (other.hasSummoned, other.soulStone));
    }

    [Fact]
    public void EvolvingRefusesInOrder()
    {
        ship.hasSummoned = false;
        ship.levelEvolution = 4;
        var models = ship.myInfo.models;
        // With four models there is none for the fifth star, and evolving is refused with Unknown.
        // The list belongs to the design, so the whole one is put back below.
        ship.myInfo.models = models[..4];
        Expect(EvolveMountResult.Status.NotBeSummonedYet, () => ship.hasSummoned = true);
        Expect(EvolveMountResult.Status.Unknown, () => ship.myInfo.models = models);
        Expect(EvolveMountResult.Status.NotEnoughSoulStone, () => ship.soulStone = 1000);
        Expect(EvolveMountResult.Status.NotEnoughElementShard, () => player.SetStackableItemNum(ItemInfo.ItemID.Shard_Fire, 1000));
        Expect(EvolveMountResult.Status.Successful, null);

        void Expect(EvolveMountResult.Status expected, Action mend)
        {
            Assert.Equal(expected == EvolveMountResult.Status.Successful, ship.CanFeedToEvolve(status => Assert.Equal(expected, status)));
            // The variant without gold doesn't name missing shards: it answers Unknown there,
            // though it refuses all the same.
            var withoutPrice = expected == EvolveMountResult.Status.NotEnoughElementShard ? EvolveMountResult.Status.Unknown : expected;
            Assert.Equal(expected == EvolveMountResult.Status.Successful, ship.CanFeedToEvolveWithOutGold(status => Assert.Equal(withoutPrice, status)));
            // All three only look and change nothing, so they can be asked in turn about the same
            // state.
            ship.CheckEvolve(preview => Assert.Equal(expected, preview.status));
            mend?.Invoke();
        }
    }

    [Fact]
    public void RaisingASkillRefusesInOrder()
    {
        // The second skill is still locked at one star, which gives one of the faults below.
        var skill = ship.passiveSkills[1];
        var stranger = ships.GetMountDetail(IMountInfo.MountType.Pombrel_01).passiveSkills[0];
        ship.hasSummoned = false;
        skill.level = skill.levelMax;
        // A new level of -1 means that the refusal came before any level was looked at.
        Expect(UpgradeSkillMountStatus.NotBeSummonedYet, -1, () => ship.hasSummoned = true);
        // A skill of another ship is refused before its lock or its level matters.
        ship.CheckUpgradePassiveSkill(stranger, answer => Assert.Equal(UpgradeSkillMountStatus.IndexSkillIsWrong, answer.status));
        Expect(UpgradeSkillMountStatus.IndexSkillIsNotUnlocked, -1, skill.ForcedUnlock);
        Expect(UpgradeSkillMountStatus.IndexSkillIsMax, skill.levelMax, () => skill.levelMax = 9);
        // The cap is now 9, but the skill stands at 5, a level that has no price, so it still
        // counts as the last. The level is kept in the skill and in levelSkills, and both have to
        // be set together.
        Expect(UpgradeSkillMountStatus.IndexSkillIsMax, 5, () => skill.level = ship.levelSkills[skill.myIndex] = 2);
        // General parts pay for stars but not for skills: even with 1000 of them soul stones are
        // found missing.
        player.genericShipPart = 1000;
        Expect(UpgradeSkillMountStatus.NotEnoughSoulStone, 3, () => ship.soulStone = 90);
        Expect(UpgradeSkillMountStatus.NotEnoughGold, 3, () => player.gold = 3500);
        Expect(UpgradeSkillMountStatus.Successful, 3, null);

        ship.UpgradePassiveSkill(skill, answer => Assert.Equal((UpgradeSkillMountStatus.Successful, 3), (answer.status, answer.newLevel)));
        // The third level took 90 soul stones and 3000 of the 3500 gold, and both places that keep
        // the level agree.
        Assert.Equal((0, 500, 3, 3), (ship.soulStone, player.gold, skill.level, ship.levelSkills[skill.myIndex]));

        // A level without a price costs nothing and brings nothing.
        skill.level = ship.levelSkills[skill.myIndex] = 5;
        ship.UpgradePassiveSkill(skill, answer => Assert.Equal(UpgradeSkillMountStatus.ErrorFromServer, answer.status));
        Assert.Equal((0, 500, 5), (ship.soulStone, player.gold, skill.level));

        void Expect(UpgradeSkillMountStatus expected, int newLevel, Action mend)
        {
            ship.CheckUpgradePassiveSkill(skill, answer => Assert.Equal((expected, newLevel), (answer.status, answer.newLevel)));
            mend?.Invoke();
        }
    }

    [Fact]
    public void AnOldSaveFollowsTheDesignsOfToday()
    {
        // Level 30 is far above the 10 that one star allows, and the list holds three skill levels
        // where the game now keeps twenty.
        var veteran = ships.GetMountDetail(IMountInfo.MountType.Pombrel_02);
        (veteran.level, veteran.levelEvolution, veteran.levelSkills) = (30, 1, [1, 4, 2]);
        // Nine skills too many, then one ship missing, one of a type that no design has, the order
        // turned round, and that unknown type as the current ship.
        veteran.passiveSkills.AddRange(Enumerable.Range(0, 9).Select(_ => new PassiveSkillDetail()));
        ships.listMountDetail.RemoveAll(ship => ship.mountType == IMountInfo.MountType.Pombrel_04);
        ships.listMountDetail.Add(new() { mountType = (IMountInfo.MountType)5555 });
        ships.listMountDetail.Reverse();
        ships.currentMountType = (IMountInfo.MountType)5555;
        ships.ResetCurrentMountDetail();
        var design = veteran.myInfo.passiveSkill.skillsInfo;
        // This tells the loader to replace the skill that a save has in this place by the one in
        // the design.
        design[0].overrideCurrent = true;
        design[0].info = SkillCatalogue.Passive(IPassiveSkillInfo.Type.Alchemy);

        // Written and read back, so the repair works on what a save really holds and not on the
        // objects above.
        var loaded = SaveFormat.Read<MountData>(SaveFormat.Write(ships));
        DataManager.Instance.mountData = loaded;
        // The loaded ships are put into DataManager first and validated there.
        loaded.ValidateData();
        // The list ends up with exactly the ships of the designs, in their order: the missing one
        // is back and the unknown one gone.
        Assert.Equal(DOListShip.Instance.listShip.Select(ship => ship.mountType), loaded.listMountDetail.Select(ship => ship.mountType));
        // As the current ship was of an unknown type, the choice falls back to this one.
        Assert.Equal(IMountInfo.MountType.Pombrel_00, loaded.currentMountDetail.mountType);
        veteran = loaded.GetMountDetail(IMountInfo.MountType.Pombrel_02);
        // The stars rise to the three that level 30 needs, the skill levels are filled up to 20,
        // and the surplus skills are dropped.
        Assert.Equal((3, 20, design.Count), (veteran.levelEvolution, veteran.levelSkills.Count, veteran.passiveSkills.Count));
        Assert.Equal(IPassiveSkillInfo.Type.Alchemy, veteran.passiveSkills[0].myType);
    }
}
