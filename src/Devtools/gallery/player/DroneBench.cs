/*
 * Works on the pet data of the save through buttons: general ones that add drones, food or room,
 * and a row of them for each drone. Feeding, evolving and skill changes share a pattern: choose
 * food from the other drones, let the drone check it, and carry the change out only if the check
 * succeeds. FoodFor decides which drones may be used up, and SkillFoodFor narrows that choice
 * further. Results arrive through callbacks and are turned into a short text for the bench.
 */
namespace Cindertide.Devtools;

/// <summary>Drones are gained, fed, evolved, taught, sold and put beside the ship.</summary>
public sealed class DroneBench : ListBench
{
    /// <summary>
    /// A side without a drone shows a dash.
    /// </summary>
    protected override string Summary =>
        $"{Drones.totalPetNotUsed} / {Drones.limitPetSlot}   left: {Drones.currentPetOnLeftDetail?.myInfo.petName ?? "-"}   right: {Drones.currentPetOnRightDetail?.myInfo.petName ?? "-"}";

    protected override IEnumerable<BenchAction> Actions =>
    [
        new("Any drone", () => Add(DOListPet.Instance.ListPetData.FindAll(info => !info.IsFood).GetRandom())),
        new("Ten of Pip", () =>
        {
            for (int i = 0; i < 10; i++)
                Add(IPetInfo.Of(IPetInfo.PetType.Pet_00));
            return null!;
        }),
        Act("Food", () => Drones.AddNewPetCheckNull(IPetInfo.PetType.PetFoodExp, 3, 30)),
        Act("Skill food", () => Drones.AddNewPetCheckNull(IPetInfo.PetType.PetFoodSkill, 1, 1)),
        Ask<ExtendPetSlotResult>("More room", Drones.ExtendPetSlot, result => result.status),
    ];

    private static PetData Drones => Save.petData;

    /// <summary>
    /// Highest evolution first, then highest level, so a drone's line may move after it was fed or
    /// evolved.
    /// </summary>
    protected override IEnumerable<Line> Lines() => Drones.listPetDetail.OrderByDescending(drone => drone.levelEvolution).ThenByDescending(drone => drone.level).Select(LineOf);

    /// <summary>
    /// Adds one drone with the rarity its own info names and returns its name. The result must not
    /// be null here.
    /// </summary>
    private static string Add(IPetInfo info) => Drones.AddNewPetCheckNull(info.petType, info.rarityValue, 1)!.myInfo.petName;

    private static Line LineOf(PetDetail drone) => new(drone, drone.myInfo.Icon, drone.levelEvolution,
        $"{drone.myInfo.petName}  {Stars(drone.levelEvolution)}  level {drone.level} / {drone.levelCap}{(drone.isLocked ? "  (locked)" : "")}",
        $"attack {drone.myInfo.MainStat(drone.levelEvolution, drone.level).value}   {string.Join(", ", drone.passiveSkills.Select(skill => $"{skill.myInfo?.myName} {skill.level}"))}",
        Act("Left", () => Drones.SetPetOnLeftSlot(drone)),
        Act("Right", () => Drones.SetPetOnRightSlot(drone)),
        Act("Take out", () =>
        {
            // Both sides are checked on their own, and a drone on neither side is left as it is.
            if (Drones.currentPetOnLeftDetail == drone)
                Drones.SetUnEquipPetOnLeft();
            if (Drones.currentPetOnRightDetail == drone)
                Drones.SetUnEquipPetOnRight();
        }),
        new("Feed", () => Feed(drone)),
        Ask<EvolvePetResult>("Evolve", told =>
        {
            // Evolving takes as many others of the same evolution as that evolution's number: a
            // drone at 3 looks for three others at 3. With fewer at hand the shorter list goes to
            // the check, which decides. ToList fixes the choice, as FoodFor is evaluated anew on
            // each pass, so check and evolution get the same drones.
            var food = FoodFor(drone).Where(other => other.levelEvolution == drone.levelEvolution).Take(drone.levelEvolution).ToList();
            drone.CheckEvolve(food, check =>
            {
                // Just one branch passes told on, so the outcome is reported either by the
                // evolution or by the failed check.
                if (check.status == EvolvePetResult.Status.Successful)
                    drone.Evolve(food, told);
                else
                    told(check);
            });
        }, result => result.status),
        Ask<UpgradePassiveSkillPetResult>("Raise a skill", told =>
        {
            // The skill with the lowest level is raised; on a tie, the first in the list.
            var skill = drone.passiveSkills.MinBy(skill => skill.level);
            var food = SkillFoodFor(drone);
            drone.CheckUpgradePassiveSkill(skill, food, check =>
            {
                if (check.status == UpgradePassiveSkillPetResult.Status.Successful)
                    drone.UpgradePassiveSkill(skill, food, told);
                else
                    told(check);
            });
        }, result => result.status),
        Ask<RerollPassiveSkillPetResult>("New skills", told =>
        {
            // The positions of all the skills, so that each is rolled again: a drone with three
            // gives 0, 1 and 2.
            List<int> all = [.. Enumerable.Range(0, drone.passiveSkills.Count)];
            drone.CheckRerollPassiveSkill(all, SkillFoodFor(drone), check =>
            {
                // The food is looked up a second time here. It is the same drone as the one
                // checked as long as the list did not change in between.
                if (check.status == RerollPassiveSkillPetResult.Status.Successful)
                    drone.RerollPassiveSkill(all, SkillFoodFor(drone), told);
                else
                    told(check);
            });
        }, result => result.status),
        Act("Lock", () => drone.SetLockStatus()),
        Ask<SellPetResult>("Sell", told => Drones.Sell(drone, told), result => result.status));

    /// <summary>
    /// One star for each step of evolution, and an empty text for 0.
    /// </summary>
    private static string Stars(int count) => string.Concat(Enumerable.Repeat("<icon=ui/marks/star-full>", count));

    /// <summary>
    /// Feeds one drone at a time and returns the last text its callbacks wrote. That holds only
    /// when they run before the method returns; without an answer the text stays empty.
    /// </summary>
    private static string Feed(PetDetail drone)
    {
        var food = FoodFor(drone).Take(1).ToList();
        string told = "";
        drone.CheckLeveling(food, check =>
        {
            told = $"{check.status}";
            // On success the text of the check is replaced by the status of the levelling,
            // together with the gold the check had worked out.
            if (check.status == LevelingPetResult.Status.Successful)
                drone.Leveling(food, (status, _) => told = $"{status}: {check.goldNeedToLeveling} gold");
        });
        return told;
    }

    /// <summary>Real food first, then the weakest drones.</summary>
    private static IEnumerable<PetDetail> FoodFor(PetDetail drone) => Drones.listPetDetail
        .Where(other => other != drone && !other.isLocked && !Drones.IsEquipped(other))
        .OrderBy(other => other.petType == IPetInfo.PetType.PetFoodExp ? 0 : other.levelEvolution).ThenBy(other => other.level);

    /// <summary>
    /// At most one drone, of the same type or skill food. It comes from FoodFor, so locked and
    /// equipped drones are left out here as well, and the weakest match is taken first.
    /// </summary>
    private static List<PetDetail> SkillFoodFor(PetDetail drone) =>
        [.. FoodFor(drone).Where(other => other.petType == drone.petType || other.petType == IPetInfo.PetType.PetFoodSkill).Take(1)];
}
