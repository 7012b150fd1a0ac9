/*
 * Drives ships, drones and gear up their ladders of growth and gathers what is wrong with the
 * steps. Run gives one line for each kind; Try starts a world for it, where one GrowthTrials
 * collects steps and faults while a Raise overload takes each thing up. Raise repeats Step until
 * it returns false, for a closed deal or a fault, and then checks that the thing is complete. Save
 * reads the current player, so the world must stay open meanwhile.
 */
using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Raises every ship, every drone and all gear from the first step to the last. Each step takes and gives what it shows, and is worth something.</summary>
public sealed class GrowthTrials
{
    private readonly List<string> faults = [];
    private int steps;

    private static DataManager Save => DataManager.Instance;

    /// <summary>One line for each kind of thing.</summary>
    /// <param name="start">Begins anew with the same player.</param>
    public static IEnumerable<LedgerLine> Run(Func<World> start) =>
    [
        Try("ships", start, save => save.mountData.listMountDetail, (trials, ship) => trials.Raise(ship)),
        Try("drones", start, _ => DOListPet.Instance.ListPetData.Where(info => !info.IsFood), (trials, drone) => trials.Raise(drone)),
        Try("gear", start, _ => DOListItem.Instance.ListItemData.OfType<EquipmentInfo>(), (trials, piece) => trials.Raise(piece)),
    ];

    private static LedgerLine Try<T>(string kind, Func<World> start, Func<DataManager, IEnumerable<T>> find, Action<GrowthTrials, T> raise)
    {
        using var world = start();
        CalculateDps.ignoreRecord = true;
        var trials = new GrowthTrials();
        // Copied before the first one is raised, so that a change to the player's lists cannot
        // disturb the walk.
        List<T> things = [.. find(Save)];
        things.ForEach(thing => raise(trials, thing));
        trials.faults.AddRange(world.Log.Errors.Select(error => $"reports {error}"));
        // Both numbers are the steps, since a closed deal only ends a ladder and is not counted.
        return new($"{kind}, each step", trials.steps, trials.steps, [.. trials.faults.Distinct()]);
    }

    private void Raise(MountDetail ship)
    {
        // Forgotten first, so that the summons can be tried for a ship that the player already
        // has. When that deal is closed or at fault, the ship is given anyway and its levels are
        // still tried.
        ship.hasSummoned = false;
        if (!Step($"{ship.mountType}", () => ship.FromStones, () => $"{ship.hasSummoned}"))
            ship.hasSummoned = true;
        // Levels and skills come before each star and again after the last one, as a star can lift
        // levelMax. The inner loops need no body: a step that changes nothing is a fault and
        // returns false, so it cannot repeat forever.
        do
        {
            while (Step($"{ship.mountType}", () => ship.NextLevel, () => $"{ship.currentAtkPower}"))
            {
            }
            foreach (var skill in ship.activeSkills)
            {
                while (Step($"{ship.mountType}, {skill.myType}", () => ship.BetterSkill(skill), () => Numbers(skill.levelInfo)))
                {
                }
            }
            foreach (var skill in ship.passiveSkills)
            {
                while (Step($"{ship.mountType}, {skill.myType}", () => ship.BetterSkill(skill), () => Numbers(skill.levelInfo)))
                {
                }
            }
        }
        while (Step($"{ship.mountType}", () => ship.NextStar, () => $"{ship.currentAtkPower} {ship.levelMax}"));
        // The loops also stop at a fault or at a deal that closes too early; this tells such a
        // halt from the end.
        if (!ship.IsMaxLevelEvolution || !ship.IsMaxLevel || !ship.IsMaxAllSkill())
            faults.Add($"{ship.mountType} ends at {ship.levelEvolution} stars and level {ship.level}, before it is complete");
    }

    private void Raise(IPetInfo info)
    {
        var drone = Save.petData.AddNewPet(info.petType, Math.Max(info.rarityValue, 1));
        // Each round ends with a star, for which the drone is offered as much food as it has
        // stars, and of that many stars: at 3, three of 3. The number of passive skills must
        // change, or the star brought nothing.
        do
        {
            while (Step(info.petName, Food(IPetInfo.PetType.PetFoodExp, 3, 5), drone.LevelUp, () => $"{drone.level} {drone.exp}"))
            {
            }
            foreach (var skill in drone.passiveSkills)
            {
                while (Step($"{info.petName}, {skill.myType}", Food(IPetInfo.PetType.PetFoodSkill, 1, 1), food => drone.BetterSkill(skill, food), () => Numbers(skill.levelInfo)))
                {
                }
            }
            for (int kept = 0; kept <= PetData.MaxSkillCanBeLocked(drone.levelEvolution); kept++)
            {
                // Places of the skills to be replaced: with 4 skills and 1 kept, these are 1, 2
                // and 3.
                List<int> givenUp = [.. Enumerable.Range(kept, drone.passiveSkills.Count - kept)];
                if (!Step(
                    $"{info.petName}, {kept} skills kept", Food(IPetInfo.PetType.PetFoodSkill, 1, 1), food => drone.NewSkills(givenUp, food),
                    () => string.Join(' ', drone.passiveSkills.Select(skill => skill.myType).Order())))
                    faults.Add($"{info.petName} can learn nothing new with {drone.levelEvolution} stars");
            }
        }
        while (Step(info.petName, Food(IPetInfo.PetType.PetFoodSkill, drone.levelEvolution, drone.levelEvolution), drone.NextStar, () => $"{drone.passiveSkills.Count}"));
        if (!PetData.IsMaxLevelEvolution(drone.levelEvolution) || !PetData.IsMaxLevel(drone.level))
            faults.Add($"{info.petName} ends at {drone.levelEvolution} stars and level {drone.level}, before it is complete");
        // Food is made even for the refused step that ends a loop, so what is left goes before the
        // next drone comes.
        Save.petData.listPetDetail.RemoveAll(other => other == drone || other.IsFood);
    }

    /// <summary>As if luck never failed.</summary>
    private void Raise(EquipmentInfo info)
    {
        // An upgrade that fails by chance would leave the worth as it was, and Step would call
        // that a fault.
        GameSetting.isCheatingEquipmentRateUpgrade = true;
        var bag = Save.inventoryData;
        foreach (var rarity in (Rarity[])[Rarity.Common, Rarity.Legendary])
        {
            bag.equipments.Clear();
            var piece = Make(info.id, rarity);
            List<ItemInfo.ItemID> tickets = [ItemInfo.ItemID.Upgrade_Equipment_Ticket_1, ItemInfo.ItemID.Upgrade_Equipment_Ticket_3];
            List<EquipmentItemData> food;
            do
            {
                food = [Make(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Common), .. Enumerable.Range(0, 3).Select(_ => Make(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Legendary))];
                // Here the food stays and one ticket at a time is left out; the Step below does it
                // the other way round.
                LookForNeedless(info.myName, tickets, used => piece.NextLevel(food, used));
            }
            while (Step(info.myName, food, given => piece.NextLevel(given, tickets), () => Worth(piece)));
            if (!piece.IsLevelMax())
                faults.Add($"{info.myName} ends at level {piece.level}");
        }
        GameSetting.isCheatingEquipmentRateUpgrade = false;

        EquipmentItemData Make(ItemInfo.ItemID kind, Rarity rarity)
        {
            var made = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(kind, rarity, null)!;
            bag.AddEquipment(made, null);
            return made;
        }

        // What a ship is or is not has no worth that could grow.
        static string Worth(EquipmentItemData piece) => string.Join(' ', piece.substats.Prepend(piece.primaryStat).Where(stat => stat.id != EquipmentItemStatId.Immune));
    }

    /// <summary>
    /// Also adds the food to the player's drones; in a loop's condition it makes a new batch each
    /// turn.
    /// </summary>
    private static List<PetDetail> Food(IPetInfo.PetType kind, int count, int stars) => [.. Enumerable.Range(0, count).Select(_ => Save.petData.AddNewPet(kind, stars))];

    /// <summary>What the battle takes from a level of a skill.</summary>
    private static string Numbers(object? level) =>
        string.Join(' ', level?.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance).Select(field => FormattableString.Invariant($"{field.Name} {field.GetValue(level)}")) ?? []);

    /// <summary>Whether it was open, and is behind the player now.</summary>
    private bool Step(string who, Func<Deal> find, Func<string> worth)
    {
        var deal = DealJudge.Fund(find);
        if (!deal.IsOpen)
            return false;
        steps++;
        string before = worth();
        var judge = new DealJudge(deal);
        bool isTaken = judge.Take();
        // Goes to the judge's faults, so that the return below is false and the caller's loop
        // ends.
        if (isTaken && worth() == before)
            judge.Faults.Add($"brings nothing for {string.Join(", ", deal.Price)}");
        faults.AddRange(judge.Faults.Select(fault => $"{deal.Kind}, {who}: {fault}"));
        return isTaken && judge.Faults.Count == 0;
    }

    private bool Step<T>(string who, List<T> given, Func<List<T>, Deal> of, Func<string> worth)
    {
        // Must come first, because taking the deal uses up what is given.
        LookForNeedless(who, given, of);
        return Step(who, () => of(given), worth);
    }

    /// <summary>Part of the price, and without it the deal is the same.</summary>
    private void LookForNeedless<T>(string who, List<T> given, Func<List<T>, Deal> of)
    {
        if (of(given) is not { IsOpen: true } all)
            return;
        foreach (var thing in given)
        {
            // A thing that the deal does not charge is no fault, hence the count. If the price has
            // three entries with it and two without, it is needless when the changes agree in Then
            // and Chance.
            if (of([.. given.Where(other => !Equals(other, thing))]) is { IsOpen: true } less && less.Price.Count < all.Price.Count
                && less.Changes.Zip(all.Changes).All(pair => (pair.First.Then, pair.First.Chance) == (pair.Second.Then, pair.Second.Chance)))
                faults.Add($"{all.Kind}, {who}: takes {thing} for nothing");
        }
    }
}
