/*
 * Checks what can happen to a player's drones: gaining experience, merging, learning and
 * exchanging skills, being sold, and flying in the squad. The tests work on the real save behind
 * DataManager.Instance, so a drone made by the helper Drone lies in the storage at once and can be
 * eaten, sold or counted. Most actions come with a check that only answers with a status, and the
 * tests for refusals walk through those statuses in order. Answers normally arrive before the call
 * returns; exchanging skills answers later, so those tests let the world run until it has. Each
 * test begins with a new world and save.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DroneTests : IDisposable
{
    private const IPetInfo.PetType Pip = IPetInfo.PetType.Pet_00;

    /// <summary>
    /// Field initializers run before the body of the constructor, so the world is there when the
    /// save is made.
    /// </summary>
    private readonly World world = new(1);
    private readonly PetData drones;
    private readonly PlayerData player;

    public DroneTests()
    {
        DataManager.Instance = new();
        // Both fields point into this one save. A test that replaces petData has to go through the
        // save instead, as the one about ids does.
        player = DataManager.Instance.playerData;
        drones = DataManager.Instance.petData;
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Level 1 to 2 costs 200 and 2 to 3 costs 400, so 1000 leaves 400 at level 3. "exp" is told
    /// only when something is left over, and "evolve" when the drone stands at the gate of its
    /// stars. With seven stars level 70 is the end, so nothing is told about evolving there.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0, 1000, 3, 400, "level level exp")]
    [InlineData(1, 1, 150, 50, 2, 0, "level")]
    [InlineData(1, 9, 0, 5000, 10, 0, "level evolve")]     // the rest is lost where a star is missing
    [InlineData(2, 20, 0, 300, 20, 0, "evolve")]
    [InlineData(7, 69, 0, 20000, 70, 0, "level")]
    [InlineData(7, 61, 0, 12499, 61, 12499, "exp")]
    [InlineData(7, 70, 0, 500, 70, 0, "")]
    public void ExperienceRaisesADroneUpToItsGate(int stars, int level, int exp, int gained, int newLevel, int newExp, string told)
    {
        var drone = Drone(stars, level);
        drone.exp = exp;
        var heard = new List<string>();
        // The callbacks are for experience, level and evolving, in this order. The level one is
        // called once for each level gained.
        drone.AddExp(gained, () => heard.Add("exp"), () => heard.Add("level"), () => heard.Add("evolve"));
        Assert.Equal((newLevel, newExp, told), (drone.level, drone.exp, string.Join(' ', heard)));
    }

    /// <summary>Whoever watches the records sees what has changed since he last looked.</summary>
    [Fact]
    public void AChangeIsMarkedUntilItWasSeen()
    {
        var save = DataManager.Instance;
        var drone = Drone(1, 1);
        Action[] resets = [drone.ResetDirty, drones.ResetDirty, save.mountData.ResetDirty, save.glimmerdexData.ResetDirty];
        // Making the save and the drone may already have left marks, so they are wiped before the
        // first look.
        Array.ForEach(resets, static reset => reset());
        Assert.Equal([false, false, false, false], Marks());
        drone.AddExp(1000);
        drones.AddNewPet(Pip, 1);
        save.mountData.AddNewMount(IMountInfo.MountType.Pombrel_03, 1);
        save.glimmerdexData.AddToMyGlimmerDex(Pip);
        Assert.Equal([true, true, true, true], Marks());

        // Reads the four marks anew at each call.
        bool[] Marks() => [drone.IsDirty, drones.IsDirty, save.mountData.IsDirty, save.glimmerdexData.IsDirty];
    }

    /// <summary>A merged drone begins anew, whatever stars it has.</summary>
    [Fact]
    public void TheStrongestComesToAnEmptySide()
    {
        drones.currentPetOnLeftDetail = Drone(1, 1);
        PetDetail strong = Drone(4, 38), merged = Drone(5, 1);
        // Level 38 with four stars goes before level 1 with five. The drone on the left side is
        // not idle and is missing from the list.
        Assert.Equal([strong, merged], drones.IdleDrones);
        Assert.Same(strong, drones.DroneForEmptySide);
    }

    /// <summary>Home proposes it: somebody must be free to be given.</summary>
    [Fact]
    public void ADroneIsMergedWithThoseThatAreFree()
    {
        (PetDetail grown, PetDetail other) = (Drone(1, 10), Drone(1, 1));
        (drones.currentPetOnLeftDetail, drones.currentPetOnRightDetail) = (grown, other);
        // CanEvolve looks at the drone itself, which is at level 10, the cap for one star.
        // DroneToMerge also needs a second drone to give, and the only one flies on the right. The
        // grown drone may fly along itself.
        Assert.Equal((true, null), (grown.CanEvolve(), drones.DroneToMerge));
        drones.currentPetOnRightDetail = null;
        // That costs something.
        Assert.Null(drones.DroneToMerge);
        // Exactly the price is enough.
        DataManager.Instance.playerData.Gold = grown.goldNeedToEvolve;
        Assert.Same(grown, drones.DroneToMerge);
    }

    [Fact]
    public void EatenDronesGiveWhatTheyAreWorthForATenthInGold()
    {
        var drone = Drone();
        var food = drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 1);
        food.level = 5;
        Assert.Equal(2000, drone.CalculateExpLeveling([food]));
        // Worth by itself: the food 2000, a drone with three stars 8000, one at level 3 another
        // 2300. This only calculates, and nobody is eaten yet.
        Assert.Equal(2000 + 8000 + 2300, drone.CalculateExpLeveling([food, Drone(3), Drone(1, level: 3)]));

        player.gold = 250;
        // The food is named twice and the drone names itself. Only one food counts: 2000
        // experience lead exactly to level 5, for 200 of the 250 gold.
        drone.Leveling([food, food, drone], null);
        Assert.Equal((5, 0, 50), (drone.level, drone.exp, player.gold));
        Assert.DoesNotContain(food, drones.listPetDetail);
        Assert.Contains(drone, drones.listPetDetail);
    }

    [Fact]
    public void SixEvolutionsMakeACompleteDrone()
    {
        player.gold = 100000;
        var drone = Drone();
        // The cap after each evolution: a drone with one star reaches 20 by becoming one with two,
        // so the place is stars - 1.
        int[] caps = [20, 30, 40, 50, 60, 70];
        for (int stars = 1; stars < 7; stars++)
        {
            // A drone must stand at its cap to evolve and falls back to level 1 each time, so it
            // is lifted again in each round.
            drone.level = drone.levelCap;
            // As many drones are eaten as the drone has stars, and each must have the same number
            // of stars.
            var food = Enumerable.Range(0, stars).Select(_ => Drone(stars)).ToList();
            Assert.True(drone.CanEvolve());
            EvolvePetResult result = null;
            drone.Evolve(food, answer => result = answer);
            Assert.Equal((EvolvePetResult.Status.Successful, 1, stars + 1, caps[stars - 1]),
                (result.status, drone.level, drone.levelEvolution, result.newLevelCap));
            // An evolution unlocks one skill, and it is put at the end of the list.
            Assert.Same(drone.passiveSkills[^1], Assert.Single(result.listPassiveSkillUnlocked));
        }
        // The six prices together are exactly 100000.
        Assert.Equal(0, player.gold);
        Assert.Same(drone, Assert.Single(drones.listPetDetail));
        Assert.Equal(7, drone.passiveSkills.Select(skill => skill.myType).Distinct().Count());
        Assert.Equal(Enumerable.Range(0, 7), drone.passiveSkills.Select(skill => skill.myIndex));
        drone.CheckEvolve([], answer => Assert.Equal((EvolvePetResult.Status.CanNotEvolve, 70), (answer.status, answer.newLevelCap)));
    }

    // Each table begins with everything wrong and mends one thing after the other: the first fault is always the one told.

    [Fact]
    public void EvolvingIsRefusedInOrder()
    {
        var drone = Drone(2, 19);
        PetDetail free = Drone(2), other = Drone(3);
        // This one is wrong in three ways: locked, in the squad, and with three stars instead of
        // two. Each is told only after the ones before it are mended.
        other.isLocked = true;
        drones.currentPetOnLeftDetail = other;
        List<PetDetail> food = [free];
        Expect("CanNotEvolve", () => drone.level = 20);
        Expect("NotEnoughPetSacrifice", () => food.Add(other));
        Expect("NotEnoughGold", () => player.gold = 3000);
        Expect("PetSacrificeIsBeingLocked", () => other.isLocked = false);
        Expect("PetSacrificeIsBeingEquipped", () => drones.currentPetOnLeftDetail = null);
        Expect("PetSacrificeIsNotEqualLevelEvolution", () => other.levelEvolution = 2);
        Expect("Successful", () => food.Add(Drone(2)));
        // The number has to fit exactly: a third drone is refused with the same status as one too
        // few.
        Expect("NotEnoughPetSacrifice", null);

        // Checks first and mends afterwards, so the action beside a status is what takes that
        // fault away.
        void Expect(string status, Action mend)
        {
            drone.CheckEvolve(food, answer => Assert.Equal(status, answer.status.ToString()));
            mend?.Invoke();
        }
    }

    [Fact]
    public void RaisingASkillIsRefusedInOrder()
    {
        var drone = Drone(2);
        var learnt = drone.passiveSkills;
        var food = drones.AddNewPet(IPetInfo.PetType.Pet_01, 1);
        food.isLocked = true;
        drones.currentPetOnRightDetail = food;
        List<PetDetail> foods = [food, food];
        // A skill of another drone, so it cannot be found among those of this one.
        PassiveSkillDetail skill = Drone().passiveSkills[0];
        drone.passiveSkills = [];
        // The expected level is -1 as long as no usable skill is found. Later it is the present
        // level for a skill that cannot rise, and otherwise the next one, 3 after 2.
        Expect("PassiveSkillIsNull", -1, () => drone.passiveSkills = learnt);
        // From here on skill is another object. Expect reads the variable at each call and
        // therefore checks the new one.
        Expect("IndexSkillIsWrong", -1, () => (skill = learnt[1]).unLocked = false);
        Expect("IndexSkillIsNotUnlocked", -1, () => (skill.unLocked, skill.level) = (true, skill.levelMax));
        Expect("IndexSkillIsMax", skill.levelMax, () => (skill.level, skill.levelMax) = (6, 9));
        Expect("IndexSkillIsMax", 6, () => skill.level = 2); // no price leads from 6 to 7
        // The same food is in the list twice, and exactly one is wanted. Remove takes out only the
        // first of them.
        Expect("NotEnoughPetSacrifice", 3, () => foods.Remove(food));
        Expect("NotEnoughGold", 3, () => player.gold = 3000);
        Expect("PetSacrificeIsBeingLocked", 3, () => food.isLocked = false);
        Expect("PetSacrificeIsBeingEquipped", 3, () => drones.currentPetOnRightDetail = null);
        // Food must be of the drone's own type or PetFoodSkill. Pet_01 is neither.
        Expect("PetSacrificeIsNotSameType", 3, () => food.petType = IPetInfo.PetType.PetFoodSkill);
        // The check itself changes nothing. The real upgrade runs as the last action, and the line
        // below looks at what it took.
        Expect("Successful", 3, () => drone.UpgradePassiveSkill(skill, foods, null));
        Assert.Equal((3, 0, false), (skill.level, player.gold, drones.listPetDetail.Contains(food)));

        void Expect(string status, int newLevel, Action mend)
        {
            drone.CheckUpgradePassiveSkill(skill, foods, answer => Assert.Equal((status, newLevel), (answer.status.ToString(), answer.newLevel)));
            mend();
        }
    }

    [Fact]
    public void ExchangingSkillsIsRefusedInOrder()
    {
        var drone = Drone(4);
        var learnt = drone.passiveSkills;
        var food = drones.AddNewPet(IPetInfo.PetType.Pet_01, 1);
        food.isLocked = true;
        drones.currentPetOnRightDetail = food;
        List<PetDetail> foods = [];
        // Places count from 0, so a drone with four stars has 0 to 3 and 4 is outside. The next
        // try names place 1 twice, which is refused with the same status.
        List<int> places = [1, 4];
        drone.passiveSkills = [];
        Expect("PassiveSkillIsNull", () => drone.passiveSkills = learnt);
        Expect("IndexSkillIsWrong", () => places[1] = 1);
        Expect("IndexSkillIsWrong", () => places[1] = 3);
        Expect("NotEnoughPetSacrifice", () => foods.Add(food));
        Expect("NotEnoughDiamond", () => player.diamond = 200);
        Expect("PetSacrificeIsBeingLocked", () => food.isLocked = false);
        Expect("PetSacrificeIsBeingEquipped", () => drones.currentPetOnRightDetail = null);
        // Here the type of the drone itself makes the food fit.
        Expect("PetSacrificeIsNotSameType", () => food.petType = Pip);
        Expect("Successful", () => { });

        void Expect(string status, Action mend)
        {
            drone.CheckRerollPassiveSkill(places, foods, answer => Assert.Equal(status, answer.status.ToString()));
            mend();
        }
    }

    /// <summary>
    /// The new skills are drawn at random, so it is repeated 200 times. Place 2 is the one that is
    /// kept, and none of the four new skills may be equal to it or to each other.
    /// </summary>
    [Fact]
    public void ExchangedSkillsNeverRepeatThoseThatWereKept()
    {
        var drone = Drone(5);
        for (int i = 0; i < 200; i++)
        {
            var kept = drone.passiveSkills[2].myType;
            // Raised beforehand, so that the level of 1 at the end shows that a new skill starts
            // over.
            drone.passiveSkills[0].level = 4;
            player.diamond = 100;
            bool isAnswered = false;
            drone.RerollPassiveSkill([0, 4, 1, 3], [Drone()], answer => isAnswered = answer.status == RerollPassiveSkillPetResult.Status.Successful);
            // The answer comes only while the world runs; without this the asserts would see the
            // old skills.
            world.RunUntil(() => isAnswered);
            Assert.Equal((0, kept, 1), (player.diamond, drone.passiveSkills[2].myType, drone.passiveSkills[0].level));
            Assert.Equal(5, drone.passiveSkills.Select(skill => skill.myType).Distinct().Count());
        }
    }

    [Fact]
    public void NobodyIsEatenWhoIsLockedOrFliesAlong()
    {
        player.diamond = 1000;
        var drone = Drone(2);
        PetDetail locked = Drone(), flying = Drone();
        locked.isLocked = true;
        drones.SetPetOnLeftSlot(flying);
        RerollPassiveSkillPetResult.Status? status = null;
        // None of the three may be eaten, not even the drone itself. The exchange fails as a
        // whole: all three stay and no diamond is paid.
        drone.RerollPassiveSkill([0], [locked, flying, drone], answer => status = answer.status);
        world.RunUntil(() => status != null);
        Assert.Equal(RerollPassiveSkillPetResult.Status.ErrorFromServer, status);
        Assert.Equal((3, 1000), (drones.listPetDetail.Count, player.diamond));
    }

    /// <summary>Whatever a screen still shows: who flies, hunts or is gone is neither sold nor bettered.</summary>
    [Fact]
    public void OnlyWhoIsAtHomeIsSoldOrBettered()
    {
        player.gold = 10_000;
        PetDetail flying = Drone(), hunting = Drone(), sold = Drone(), meal = drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 1);
        // The deals are made while they are still allowed. What counts is the state when Take is
        // called, so each must look again.
        var (upgrade, looks) = (sold.LevelUp([meal]), new[] { flying.Sale(), hunting.Sale() });
        Assert.True(upgrade.IsOpen && Array.TrueForAll(looks, sale => sale.IsOpen));
        drones.SetPetOnLeftSlot(flying);
        // An end at MaxValue keeps the hunt from being over during the test.
        DataManager.Instance.treasureHuntV2Data.TreasureLandDatas.Add(new() { State = TreasureLandV2State.Hunting, TimeEnd = DateTime.MaxValue, Drones = [new(hunting)] });
        Assert.True(hunting.IsAway);
        // This also spoils the upgrade from above: its drone is gone, so its meal must not be
        // eaten.
        Assert.NotNull(sold.Sale().Take());
        Assert.All([.. looks, upgrade], deal => Assert.Null(deal.Take()));
        Assert.Equal([flying, hunting, meal], drones.listPetDetail);
    }

    /// <summary>Of ten skills a complete drone knows seven: three others come, and the rest keeps its level.</summary>
    [Fact]
    public void NewSkillsAreThoseThatADroneDidNotKnow()
    {
        player.diamond = 10_000;
        foreach (var info in DOListPet.Instance.ListPetData.Where(info => !info.IsFood))
        {
            var drone = drones.AddNewPet(info.petType, 7);
            // Level 4 marks the old skills, since a newly learnt one starts at 1. That is how the
            // two are told apart below.
            drone.passiveSkills.ForEach(skill => skill.level = 4);
            // Asked before the exchange, because afterwards the drone knows these skills.
            var others = drone.SkillsToLearn();
            Assert.NotEmpty(others);
            Assert.NotNull(drone.NewSkills([.. Enumerable.Range(0, 7)], [drones.AddNewPet(IPetInfo.PetType.PetFoodSkill, 1)]).Take());
            Assert.Equal(others.Order(), drone.passiveSkills.Where(skill => skill.level == 1).Select(skill => skill.myType).Order());
            Assert.Equal(7, drone.passiveSkills.DistinctBy(skill => skill.myType).Count());
        }
        var wise = drones.listPetDetail[^1];
        // Leaves in the pool only what this drone knows already. With nothing new to learn the
        // deal is not open, so no food or diamonds can be spent on it.
        wise.myInfo!.poolSkill.RemoveAll(type => !wise.passiveSkills.Exists(skill => skill.myType == type));
        Assert.False(wise.NewSkills([0], [drones.AddNewPet(IPetInfo.PetType.PetFoodSkill, 1)]).IsOpen);
    }

    [Fact]
    public void ACompleteDroneEatsNobody()
    {
        player.gold = 100_000;
        var drone = Drone(7, level: 69);
        List<PetDetail> food = [.. Enumerable.Range(0, 3).Select(_ => drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 5))];
        Assert.NotNull(drone.LevelUp(food).Take());
        // One food is enough for the last level, so only one of the three is eaten: the drone and
        // two foods remain. After that both ways of feeding refuse.
        Assert.Equal((70, 3), (drone.level, drones.listPetDetail.Count));
        Assert.Null(drone.LevelUp([food[1]]).Take());
        drone.Leveling([food[1]], null);
        Assert.Equal(3, drones.listPetDetail.Count);
    }

    [Fact]
    public void SellingTakesADroneOutOfTheSquad()
    {
        PetDetail left = Drone(5), right = Drone();
        drones.SetPetOnLeftSlot(left);
        drones.SetPetOnRightSlot(right);
        // Food cannot fly, so the call leaves the right side as it was.
        drones.SetPetOnRightSlot(drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 1));
        Assert.Same(right, drones.currentPetOnRightDetail);
        int told = 0;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnChangeDps, _ => told++);
        // The drone from the right is put on the left, and the two change places. The same two
        // still fly, so OnChangeDps is not raised.
        drones.SetPetOnLeftSlot(right);
        Assert.Equal((right.id, left.id, 0), (drones.petOnLeftId, drones.petOnRightId, told));
        drones.SetPetOnLeftSlot(left);
        // Locked, it cannot be sold. The other one can, although it flies, and its side becomes
        // empty; a second sale finds it gone and answers Unknown.
        right.isLocked = true;
        drones.Sell(right, answer => Assert.Equal(SellPetResult.Status.PetIsBeingLocked, answer.status));
        drones.Sell(left, answer => Assert.Equal(SellPetResult.Status.Successful, answer.status));
        drones.Sell(left, answer => Assert.Equal(SellPetResult.Status.Unknown, answer.status));
        // Prices are listed from one star upwards, so five stars are at place 4. The refused sales
        // have paid nothing.
        Assert.Equal((GameInformation.instance.salePriceInfo.pets[4], "-1"), (player.gold, drones.petOnLeftId));
        Assert.Null(drones.currentPetOnLeftDetail);
        // Also for who does not ask how it went.
        right.isLocked = false;
        drones.Sell(right, null);
        Assert.DoesNotContain(right, drones.listPetDetail);
    }

    [Fact]
    public void LentDronesLeaveTheSquadAsItWas()
    {
        var own = Drone();
        drones.SetPetOnLeftSlot(own);
        // A drone that is lent takes the side for a while. ResetTempPet must bring back the very
        // same object, not a copy.
        drones.SetTempPet(new(new WSPetDetail { petType = IPetInfo.PetType.Pet_03, levelEvolution = 3 }, false), true);
        Assert.NotSame(own, drones.currentPetOnLeftDetail);
        drones.ResetTempPet();
        Assert.Same(own, drones.currentPetOnLeftDetail);
    }

    /// <summary>
    /// The next id is one above the highest number in the save, so 7 gives 8. An id that is no
    /// number, such as "old", is passed over and must not stop the count.
    /// </summary>
    [Fact]
    public void NewDronesNeverGetTheIdOfOneThatCameFromElsewhere()
    {
        var save = DataManager.Instance;
        save.petData = new(new() { listPetDetail = [new() { id = "7", petType = Pip }, new() { id = "old", petType = Pip }] });
        Assert.Equal("8", save.petData.AddNewPet(Pip, 1).id);
    }

    [Fact]
    public void AStorageGrowsForTheCurrencyOfItsPrice()
    {
        var steps = GameInformation.instance.extendSlotPetInfo;
        steps.Clear();
        // Each step holds its size and the price of leaving it: 500 gold lead from 10 to 15, and
        // 20 diamonds from 15 to 20. A price of -1 marks the last step.
        steps.AddRange([Step(10, PriceInfo.Currency.gold, 500), Step(15, PriceInfo.Currency.diamond, 20), Step(20, PriceInfo.Currency.diamond, -1)]);
        // Comes after the steps are replaced, so that the storage starts with the first of them.
        drones.InitData();
        (player.gold, player.diamond) = (499, 20);
        Expect("NotEnoughGold", 10);
        player.gold = 500;
        Expect("Successful", 15);
        Assert.Equal((0, 20), (player.gold, player.diamond));
        Expect("Successful", 20);
        Assert.Equal((0, 0), (player.gold, player.diamond));
        Expect("MaximumSlot", 20);

        // This really extends the storage, so each call starts from the size that the one before
        // it left.
        void Expect(string status, int slots)
        {
            drones.ExtendPetSlot(answer => Assert.Equal(status, answer.status.ToString()));
            Assert.Equal(slots, drones.limitPetSlot);
        }

        static BasicSlotInfo Step(int slots, PriceInfo.Currency currency, int price) => new() { currentSlot = slots, priceInfoNeedToExtend = new(currency, price) };
    }

    /// <summary>
    /// 340 is 100 + 4 * 60, for the four levels above the first. Ten percent of it is the 34 shown
    /// beside it. The two damage numbers carry the ten percent twice: 100 becomes 110 and then 121,
    /// and 60 becomes 66 and then 72.6.
    /// </summary>
    [Theory]
    [InlineData(0, "340", "340", 100, 60)]
    [InlineData(1, "340 <color=lime>+34</color>", "374", 121, 72.6f)]
    public void VipRaisesTheAttackOfDrones(int vipLevel, string shown, string merged, float damage, float perLevel)
    {
        GameInformation.instance.vipInfo.levels = [new(), new() { increaseShipAndDroneDmg = 10 }];
        // Has to be set before At, which works the bonus into the numbers it returns.
        player.vipData.vipLevel = vipLevel;
        var stat = new PetStat { basicDamage = 100 }.At(2, 5);
        Assert.Equal((shown, merged), (stat.value, stat.valueMergedBonus));
        Assert.Equal((damage, perLevel), (stat.basicDamage, stat.additionalDamage));
    }

    [Fact]
    public void TheIndexFollowsTheCatalogue()
    {
        var index = DataManager.Instance.glimmerdexData;
        var info = DOListPet.Instance.GetPetInfo(Pip);
        // Makes Pip look like a kind the index has not seen, and of another rarity. CheckForNewPet
        // puts it at the front and into the group for 7, and it must not remain in a group for its
        // former rarity.
        index.globalGlimmerdexInfo.Remove(Pip);
        info.rarityValue = 7;
        index.CheckForNewPet();
        Assert.Equal(Pip, index.globalGlimmerdexInfo[0]);
        Assert.Equal([7], index.ListDroneRarity.Where(group => group.listPetId.Contains(Pip)).Select(group => group.baseEvolution));

        // Two drones of one kind make one entry, in the save as well as in the answer.
        Drone();
        Drone();
        List<IPetInfo.PetType> told = [];
        WebserviceHelper.Instance.GetGlimmerDex((_, _, reply) => told = reply.glimmerdex);
        Assert.Equal([Pip], index.myGlimmerdex);
        Assert.Equal([Pip], told);
    }

    /// <summary>The achievement leads to the book, which has no page for food.</summary>
    [Fact]
    public void TheBookAndItsAchievementCountTheSameKinds()
    {
        var save = DataManager.Instance;
        drones.AddNewPet(Pip, 1);
        drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 1);
        Assert.Equal((1, 1), (save.glimmerdexData.CollectedCount, Counted()));
        // Validating must not change the number: what was counted as drones came in and what is
        // found here have to agree.
        save.achievementData.ValidateData();
        Assert.Equal(1, Counted());

        int Counted() => save.achievementData.achievements.Find(achievement => achievement.IsOfType(AchievementValueType.GlimmerDex)).currentValue;
    }

    [Fact]
    public void ADroneLeavesTheSquadByItsId()
    {
        var (left, right, other) = (Drone(), Drone(), Drone());
        (drones.currentPetOnLeftDetail, drones.currentPetOnRightDetail) = (left, right);
        // Either side of the squad gives 0. A drone outside it gives -1, and so does null.
        Assert.Equal([0, 0, -1, -1], new[] { left, right, other, null }.Select(DataHelper.DroneOfSquad));
        // Not in the squad, so nothing may change. Removing the right one next must leave the left
        // one flying.
        DataHelper.RemoveDroneOnAllSquad(other.id);
        DataHelper.RemoveDroneOnAllSquad(right.id);
        Assert.Equal([0, -1], new[] { left, right }.Select(DataHelper.DroneOfSquad));
        DataHelper.RemoveDroneOnAllSquad(left.id);
        Assert.Null(drones.currentPetOnLeftDetail);
    }

    /// <summary>
    /// Adds a Pip to the storage and sets its level directly, without experience and without a look
    /// at the cap. With the defaults it serves as food for a drone of one star.
    /// </summary>
    private PetDetail Drone(int stars = 1, int level = 1)
    {
        var drone = drones.AddNewPet(Pip, stars);
        drone.level = level;
        return drone;
    }
}
