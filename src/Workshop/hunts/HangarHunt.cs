/*
 * Plays a random but seeded row of steps on a sample player's ships, drones and gear, and gathers
 * what does not hold. Play draws from the table of steps; most of them go through With, which
 * picks one thing at random and acts on it, or through Take, which lets a DealJudge carry out a
 * deal and report on it. Steps with a promise of their own note it first and compare afterwards
 * through Expect. After each step that found something to act on, Look checks the squad as a
 * whole. All of them write to the one list of faults, and the first fault ends the row.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// All that can be done with ships, drones and gear, one after the other in any order. Each step brings what was promised for it, and afterwards
/// all that is said of the squad fits together.
/// </summary>
internal sealed class HangarHunt : Hunt
{
    /// <summary>
    /// An upper bound: a draw that finds nothing to act on uses up one of these too.
    /// </summary>
    private const int Steps = 250;

    /// <summary>
    /// Play clears this list and also returns it, so a caller has to read the result before the
    /// next Play.
    /// </summary>
    private readonly List<string> faults = [];
    private Random random = null!;

    /// <summary>Each does something with what it finds, and says what it was; null where there was nothing.</summary>
    private readonly List<(string Name, Func<string?> Do)> steps;

    /// <summary>
    /// The lambdas look up the save and the random numbers only when they run, so the table can be
    /// built before a game exists. A step is drawn by its index: adding, removing or moving an
    /// entry changes what a given seed plays.
    /// </summary>
    public HangarHunt() => steps =
    [
        ("fly", () => With(OwnShips, ship => Ships.SetCurrentMount(ship))),
        ("a drone to the left", () => With(Drones.IdleDrones.Where(drone => !drone.IsAway), drone => Drones.SetPetOnLeftSlot(drone))),
        ("a drone to the right", () => With(Drones.listPetDetail.Where(drone => !drone.IsAway), drone => Drones.SetPetOnRightSlot(drone))),
        ("left drone off", () => With([Drones], drones => drones.SetUnEquipPetOnLeft())),
        ("lock", () => With(Drones.listPetDetail, drone => drone.SetLockStatus())),
        ("wear", () => With(Bag.equipments, piece => Any(OwnShips)!.EquipEquipment(piece, random.Next(2) == 0, false))),
        ("take off", () => With(Ships.listMountDetail.SelectMany(ship => ship.WornEquipment), piece => Ships.Wearers()[piece.id].UnEquipEquipment(piece, false))),
        ("all off", () => With(OwnShips, ship => ship.UnEquipAllEquipment())),
        ("best gear", () => With([Ships.currentMountDetail], WearBest)),
        ("best gear at home", () => With(OwnShips, WearBest)),
        ("gear level", () => Take(Bag.equipments, piece => piece.NextLevel([.. Bag.equipments.Where(other => other != piece && !other.IsWorn).Take(random.Next(1, 6))]))),
        ("gear sale", () => Take(Bag.equipments, piece => piece.Sale())),
        ("levels of the ship in front", () => With([Ships.currentMountDetail], LevelUp)),
        ("the offer for levels", () => With([Ships.currentMountDetail], BuyLevels)),
        ("the offer for a star", () => With([Ships.currentMountDetail], BuyStar)),
        ("ship star", () => With(OwnShips, Evolve)),
        ("ship skill", () => Take(OwnShips, ship => Any(ship.passiveSkills) is { } skill ? ship.BetterSkill(skill) : ship.BetterSkill(ship.activeSkills[0]))),
        ("a ship is won", () => Take(Ships.listMountDetail.Where(ship => !ship.hasSummoned), ship => ShipWay.Of(ship).Take)),
        ("drone level", () => Take(Fliers, drone => drone.LevelUp(Food(drone, random.Next(1, 6), static _ => true)))),
        ("drone star", () => With(Fliers.Where(drone => PetData.CanEvolve(drone.levelEvolution, drone.level)), Merge)),
        ("drone skill", () => Take(Fliers.Where(drone => drone.passiveSkills.Count > 0), drone => drone.BetterSkill(drone.passiveSkills[0], Food(drone, 1, drone.LearnsFrom)))),
        ("new skills", () => Take(Fliers.Where(drone => drone.passiveSkills.Count > 0), drone => drone.NewSkills([.. Enumerable.Range(0, drone.passiveSkills.Count)], Food(drone, 1, drone.LearnsFrom)))),
        ("drone sale", () => Take(Drones.listPetDetail, drone => drone.Sale())),
        ("a drone of shards", () => Take(Drones.ShardsToUse, shard => PetData.Summon(IPetInfo.Of(shard.petType)))),
        ("fly together", () => With(Ships.listMountDetail.Select(ShipPartners.Of).OfType<ShipPartners>().Where(partners => partners.CanFlyTogether), FlyTogether)),
        ("hunt", () => With(Save.treasureHuntV2Data.TreasureLandDatas.Where(land => land.State == TreasureLandV2State.ReadyToHunt), Send)),
        ("a ship is lent", () => With(Ships.listMountDetail, Lend)),
        ("restart", () => With([Save], _ => Restart())),
    ];

    public override string Name => "hangar";

    public override string Help => "ships, drones and gear in any order: each step brings what was promised, and never makes weaker unasked";

    /// <summary>
    /// Looked up anew on each use, because Restart puts another DataManager in place. A copy kept
    /// in a field would go on showing the old save.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    private static MountData Ships => Save.mountData;

    private static PetData Drones => Save.petData;

    private static InventoryData Bag => Save.inventoryData;

    private static IEnumerable<MountDetail> OwnShips => Ships.listMountDetail.Where(ship => ship.hasSummoned);

    private static IEnumerable<PetDetail> Fliers => Drones.listPetDetail.Where(drone => !drone.IsFood);

    public override IEnumerable<string> Play(int seed)
    {
        faults.Clear();
        random = new(seed);
        using var world = Ledger.StartGame(ProgramFolders.Data, seed: seed);
        new SceneObject("Player").Add(new SamplePlayer { map = random.Next(15, StoryModeData.TotalMaps), isRich = random.Next(2) == 0, moreDrones = random.Next(30), eggs = 3 });
        // Brings each ship up to at least its basic level before the first step, so that the
        // checks start from a level and stars that fit together.
        foreach (var ship in Ships.listMountDetail)
        {
            ship.level = Math.Max(ship.level, ship.myInfo.basicLevel);
            ship.SyncLevelAndEvolution();
        }
        Save.treasureHuntV2Data.Initialize();
        // Stops at the first fault, since later steps would only report what follows from it.
        for (int i = 0; i < Steps && faults.Count == 0; i++)
        {
            if (random.Next(4) == 0)
                Refill();
            // They pay by themselves as soon as a step has done what they ask for.
            Save.missionData.dailyMissions = [];
            var (name, step) = steps[random.Next(steps.Count)];
            CalculateDps.Record();
            // Null means there was nothing to act on, so nothing needs checking. An empty name is
            // not null: a step on a land or on partners is still looked at.
            if (step() is not { } what)
                continue;
            // Has to come before Look, which compares the noted team power with one that is
            // reckoned afresh.
            CalculateDps.CheckUpdate(false, false);
            if (CalculateDps.isBlockByNavyRank)
                CalculateDps.FinishNavyRankUp();
            Look($"after {name} ({what})");
        }
        // Errors in the log count as faults even if each check held. They are turned into text
        // here, before the world is disposed of on return.
        faults.AddRange(world.Log.Errors.Select(static error => $"{error}"));
        return faults;
    }

    /// <summary>
    /// Copies the query into a list first, so the act that follows may add to or remove from the
    /// source. Null when nothing matches.
    /// </summary>
    private T? Any<T>(IEnumerable<T> all) where T : class => all.ToList() is { Count: > 0 } list ? list[random.Next(list.Count)] : null;

    private string? With<T>(IEnumerable<T> all, Action<T> act) where T : class
    {
        if (Any(all) is not { } one)
            return null;
        // Taken before the act, which may sell, merge or change the very thing that is named.
        string name = one switch { MountDetail ship => $"{ship.mountType}", PetDetail drone => $"{drone.petType} {drone.id}", EquipmentItemData piece => $"{piece.infoId} {piece.id}", _ => "" };
        act(one);
        return name;
    }

    /// <summary>
    /// Whether the deal went through is dropped here: a refused deal still returns the name, and so
    /// Look runs after it as well.
    /// </summary>
    private string? Take<T>(IEnumerable<T> all, Func<T, Deal> dealOf) where T : class => With(all, one => Take(dealOf(one)));

    private bool Take(Deal deal)
    {
        var judge = new DealJudge(deal);
        bool isTaken = judge.Take();
        faults.AddRange(judge.Faults.Select(fault => $"{deal}: {fault}"));
        return isTaken;
    }

    /// <summary>Sometimes there is nothing of a thing, sometimes plenty.</summary>
    private void Refill()
    {
        (Save.playerData.Gold, Save.playerData.Diamond) = (random.Next(3) * 200_000, random.Next(3) * 5000);
        // Asks for room before each single drone, so a nearly full hold gets fewer than three. The
        // gear below is handled likewise.
        for (int i = 0; i < 3 && Drones.totalPetSlotsEmpty > 0; i++)
            Drones.AddNewPet(random.Next(2) == 0 ? IPetInfo.PetType.PetFoodExp : IPetInfo.PetType.PetFoodSkill, random.Next(1, 6));
        for (int i = 0; i < 3 && Bag.totalEquipmentSlotsEmpty > 0; i++)
            Bag.AddEquipment(UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(Any(DOListItem.Instance.ListItemData.OfType<EquipmentInfo>())!.id, (Rarity)random.Next(4), null)!, null);
        foreach (var ship in Ships.listMountDetail)
        {
            ship.soulStone += random.Next(60);
            // Sets the number instead of adding to it, so shards left from before are lost. The
            // first factor is 0 in a third of the cases, which leaves the ship without any; the
            // most is 2 * 39 = 78.
            Save.playerData.SetStackableItemNum(ship.GetShardUpgrade().item.infoId, random.Next(3) * random.Next(40));
        }
    }

    /// <summary>
    /// False sorts before true, so drones that are food are used up first and real ones only fill
    /// the gap. The list can be shorter than count, and it is then up to the deal to refuse.
    /// </summary>
    private static List<PetDetail> Food(PetDetail eater, int count, Predicate<PetDetail> suits) =>
        [.. Drones.listPetDetail.Where(other => other != eater && other.IsFree && suits(other)).OrderBy(other => !other.IsFood).Take(count)];

    /// <summary>Powers are summed up in another order now and then.</summary>
    private static bool IsSame(float power, float other) => MathF.Abs(power - other) <= 2 + power * 1e-6f;

    /// <summary>
    /// Only notes the fault; the step goes on. The text is built even when the check holds, so
    /// whatever is called inside it runs each time.
    /// </summary>
    private void Expect(bool isSo, string what)
    {
        if (!isSo)
            faults.Add(what);
    }

    private void WearBest(MountDetail ship)
    {
        float before = ship.GetShipPower();
        if (!ship.WearBest())
            return;
        float after = ship.GetShipPower();
        // Equal power is fine, and so is a tiny loss from rounding: at a power of 1,000,000 the
        // tolerance is 2 + 1 = 3.
        Expect(after > before || IsSame(after, before), $"best gear makes {ship.mountType} weaker: {before} to {after}");
        // A second press must find nothing left to improve, so the power has to stay where the
        // first one brought it.
        ship.WearBest();
        Expect(IsSame(ship.GetShipPower(), after), $"best gear pressed twice is another one for {ship.mountType}: {after} to {ship.GetShipPower()}");
        Expect(!ship.HasBetterGear, $"best gear leaves a better piece beside {ship.mountType}");
    }

    private void LevelUp(MountDetail ship)
    {
        // Reckoned from the gold in hand before any of it is spent. The loop then takes one level
        // after another until a deal is refused; NextLevel is read anew each round. The comparison
        // is exact here, without the tolerance of IsSame.
        float promised = ship.PowerFor(Save.playerData.gold);
        while (Take(ship.NextLevel))
        {
        }
        Expect(ship.GetShipPower() == promised, $"levels: promised {promised}, reached {ship.GetShipPower()}");
    }

    private void BuyLevels(MountDetail ship)
    {
        // Read before the offer is taken, because the gold changes with it. Without an offer, or
        // if it is not taken, no level is bought either.
        int goal = ship.LevelWithinReach;
        if (Save.playerData.GetLevelupShipOffer(ship, canCreateNew: true) is not { } offer || !Take(DealJudge.Fund(() => PlayerData.LevelOffer(offer))))
            return;
        LevelUp(ship);
        Expect(ship.level == goal, $"gold was sold up to level {goal}, and {ship.mountType} stops at {ship.level}");
    }

    private void BuyStar(MountDetail ship)
    {
        // Buys the means only and leaves the star itself to a later step; what is checked is that
        // it can now be reached.
        if (Save.playerData.GetEvolveShipOffer(ship, canCreateNew: true) is { } offer && Take(DealJudge.Fund(() => PlayerData.StarOffer(offer))))
            Expect(ship.CanEvolve(), $"the star that was sold for {ship.mountType} is out of reach");
    }

    private void Evolve(MountDetail ship)
    {
        // At the last star there is no next power to ask for. The 0 is compared only if the deal
        // goes through all the same.
        float promised = ship.IsMaxLevelEvolution ? 0 : ship.PowerOfNextStar;
        if (Take(ship.NextStar))
            Expect(IsSame(ship.GetShipPower(), promised), $"star of {ship.mountType}: promised {promised}, is {ship.GetShipPower()}");
    }

    /// <summary>It begins at level 1 again, and what it has with its partners stays.</summary>
    private void Merge(PetDetail drone)
    {
        // Noted before the deal, which uses up drones and sets the level back. A ship in front
        // without partners counts as 0 on both sides, so the last check then holds.
        var partners = ShipPartners.Of(Ships.currentMountDetail);
        int before = partners?.Reached ?? 0;
        bool canMerge = Drones.CanMerge(drone);
        bool isMerged = Take(drone.NextStar(Food(drone, PetData.PetsSacrificeNeedToEvolve(drone.levelEvolution), other => other.levelEvolution == drone.levelEvolution)));
        // Checked both ways: a mark without a merge is a fault, and so is a merge without a mark.
        Expect(isMerged == canMerge, $"the mark for merging says {canMerge}, the press {isMerged}");
        Expect((partners?.Reached ?? 0) >= before, $"merging takes the skill with {partners?.Ship.mountType} away");
    }

    private void FlyTogether(ShipPartners partners)
    {
        int promised = partners.WithinReach;
        partners.FlyTogether();
        Expect(partners.Reached == promised, $"together with {partners.Ship.mountType}: promised {promised}, reached {partners.Reached}");
    }

    private static void Send(TreasureLandV2Data land)
    {
        var team = new HuntTeam(land);
        team.FillUp();
        team.Send();
    }

    /// <summary>
    /// Puts a lent ship in front and takes it back at once. It has no check of its own: Look finds
    /// out if anything of the loan stays behind.
    /// </summary>
    private static void Lend(MountDetail ship)
    {
        Ships.SetCurrentMountDetail(Ships.AtItsBest(ship.mountType));
        Drones.SetTempPet(null, true);
        Ships.ResetCurrentMountDetail();
        Drones.ResetTempPet();
    }

    private void Restart()
    {
        // The squad is written down as text, since the objects themselves are replaced by the
        // load.
        string before = Squad();
        DataManager.Instance = DataManager.Load(DataManager.GenerateDataJsonString());
        Save.ValidateDataAfterLoading(true);
        // Names only the words that differ. If one ship's power goes from 900 to 880, that ship's
        // word appears in its old and its new form, and the others are left out.
        Expect(Squad() == before, $"a restart changes {string.Join(", ", before.Split(' ').Except(Squad().Split(' ')))} to {string.Join(", ", Squad().Split(' ').Except(before.Split(' ')))}");
        // Play's record was made before the load, so another is made from the loaded data for the
        // CheckUpdate that follows.
        CalculateDps.Record();
    }

    /// <summary>
    /// One word for each ship, then the ship in front, both drones and the team's power. Restart
    /// splits this at the spaces, so no part may contain one. Powers are rounded to whole numbers.
    /// </summary>
    private static string Squad() => string.Join(' ', Ships.listMountDetail.Select(ship => $"{ship.mountType}:{ship.level}:{ship.levelEvolution}:{ship.GetShipPower():0}:{string.Join(',', ship.WornEquipment.Select(piece => piece.id))}"))
        + $" {Ships.currentMountType} {Drones.petOnLeftId} {Drones.petOnRightId} {CalculateDps.GetDpsTeam(Ships.currentMountDetail):0}";

    private void Look(string when)
    {
        var worn = OwnShips.SelectMany(ship => ship.WornEquipment).ToList();
        Check(worn.Distinct().Count() == worn.Count && worn.TrueForAll(Bag.equipments.Contains), "a piece is worn twice, or gone");
        Check(Ships.listMountDetail.TrueForAll(ship => ship.hasSummoned || !ship.WornEquipment.Any()), "a ship that is not there wears something");
        foreach (var ship in OwnShips)
        {
            // Read before and after ValidateData: if the value moves, some earlier step has left
            // it out of date.
            float power = ship.GetShipPower();
            ship.ValidateData();
            Check(IsSame(power, ship.GetShipPower()), $"the power of {ship.mountType} is not up to date");
            Check(ship.level <= ship.levelMax, $"{ship.mountType} is above its last level");
        }
        var (left, right) = (Drones.currentPetOnLeftDetail, Drones.currentPetOnRightDetail);
        // Two empty sides are allowed; only the same drone on both is a fault.
        Check(left == null || left != right, "one drone flies on both sides");
        Check(new[] { left, right }.OfType<PetDetail>().All(drone => Drones.listPetDetail.Contains(drone) && !drone.IsFood && !drone.IsAway), "a drone flies that is food, gone or away");
        Check(Ships.currentMountDetail is { hasSummoned: true } flying && flying.mountType == Ships.currentMountType, "the ship in front is not the player's");
        Check(IsSame(CalculateDps.currentTeamDps, CalculateDps.GetDpsTeam(Ships.currentMountDetail)), "the power that was noted is not the squad's");
        string before = Squad();
        var notices = new HangarNotices();
        // Counted before the check that looking changes nothing, and kept for the comparison at
        // the end, so that this first look is covered too.
        bool hasStep = notices.CountOf(UIUpgradeScreen.Tab.Ship) > 0;
        Check(notices.NewsCount >= 0 && Squad() == before, "a look at the marks changes something");
        // Counts by hand the ships that could be taken now, leaving out the kind Calls, and holds
        // the mark against that number.
        Check(notices.CountOf(UIUpgradeScreen.Tab.Ships) == Ships.listMountDetail.Count(static ship => !ship.hasSummoned && ShipWay.Of(ship) is { IsReady: true, Take.Missing: null, Kind: not ShipWayKind.Calls }), "the ships' mark and those to take differ");
        // The mark must show exactly when a level or a star is open and nothing is missing for it.
        Check(hasStep == (Ships.currentMountDetail.NextLevel is { IsOpen: true, Missing: null } || Ships.currentMountDetail.NextStar is { IsOpen: true, Missing: null }), "the ship's mark and its next steps differ");

        void Check(bool isSo, string what) => Expect(isSo, $"{what} {when}");
    }
}
