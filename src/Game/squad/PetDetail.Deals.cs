namespace Cindertide.Game;

// What a drone takes to become better, and what it brings who gives it away.
public partial class PetDetail : IDeals
{
    /// <summary>The drone as a part of a price.</summary>
    public WSRewardData AsThing() => new(new WSPetDetail { id = id, petType = petType, levelEvolution = levelEvolution });

    public Deal Sale() => SaleOf([this]);

    /// <summary>Not of one that is locked, flies in the squad or is away. There are always others to sell.</summary>
    public static Deal SaleOf(List<PetDetail> drones) => new("drone-sale", string.Join(' ', drones.Select(drone => drone.id)))
    {
        Price = [.. drones.Select(drone => drone.AsThing())],
        Goods = [new(ItemInfo.ItemID.gold, drones.Sum(drone => drone.GetSalePrice()))],
        Left = () => drones.TrueForAll(drone => drone.IsFree) ? int.MaxValue : 0,
        Mark = () =>
        {
            if (drones.Count(drone => drone.levelEvolution == 5) is > 0 and var many)
                DataManager.Instance.achievementData.AddValueToAchievement(AchievementValueType.SellPet5Stars, many);
        },
    };

    /// <param name="food">The drones that it eats, as far as it has use for them.</param>
    public Deal LevelUp(List<PetDetail> food) => Deal.For(food, LevelUpFor);

    private Deal LevelUpFor(List<PetDetail> food)
    {
        LevelingPetResult preview = new();
        CheckLeveling(food, result => preview = result);
        return Growth("drone-level", food, new(ItemInfo.ItemID.gold, preview.goldNeedToLeveling),
            new("MountPetDetail/LevelUp", () => LevelWith(level, exp), LevelWith(preview.newLevel, preview.newExp)),
            preview.status is LevelingPetResult.Status.Successful or LevelingPetResult.Status.NotEnoughGold, () => Leveling(food, null));
    }

    /// <inheritdoc cref="LevelUp"/>
    public Deal NextStar(List<PetDetail> food)
    {
        EvolvePetResult preview = new();
        CheckEvolve(food, result => preview = result);
        return Growth("drone-star", food, new(ItemInfo.ItemID.gold, goldNeedToEvolve), new("MountPetDetail/Evolve", () => levelEvolution, preview.newLevelEvolution),
            // Who lacks the gold is told so before anybody looks at the drones.
            preview.status is EvolvePetResult.Status.Successful or EvolvePetResult.Status.NotEnoughGold && food.TrueForAll(drone => drone.levelEvolution == levelEvolution), () => Evolve(food, null));
    }

    /// <inheritdoc cref="LevelUp"/>
    public Deal BetterSkill(PassiveSkillDetail skill, List<PetDetail> food)
    {
        UpgradePassiveSkillPetResult preview = new();
        CheckUpgradePassiveSkill(skill, food, result => preview = result);
        var deal = Growth("drone-skill", food, new(ItemInfo.ItemID.gold, PetData.GoldNeedToUpgradePassiveSkill(skill.level)), new("MountPetDetail/LevelUp", () => skill.level, skill.level + 1),
            preview.status is UpgradePassiveSkillPetResult.Status.Successful or UpgradePassiveSkillPetResult.Status.NotEnoughGold, () => UpgradePassiveSkill(skill, food, null));
        // Another one can have taken its place.
        return deal with { Left = () => passiveSkills.Contains(skill) ? deal.Left?.Invoke() ?? 0 : 0 };
    }

    /// <summary>Others in place of some of its skills. Where fewer others are left than are given up, the rest stays as it is.</summary>
    /// <param name="givenUp">Their places. What is kept makes it dearer.</param>
    /// <inheritdoc cref="LevelUp"/>
    /// <param name="agreed">What the service has drawn, if it was asked.</param>
    public Deal NewSkills(List<int> givenUp, List<PetDetail> food, Func<List<IPassiveSkillInfo.Type>?>? agreed = null)
    {
        RerollPassiveSkillPetResult preview = new();
        CheckRerollPassiveSkill(givenUp, food, result => preview = result);
        var former = passiveSkills.ConvertAll(skill => skill.myType);
        int price = PetData.DiamondNeedToRerollPassiveSkill(passiveSkills.Count - givenUp.Count);
        return Growth("drone-new-skills", food, new(ItemInfo.ItemID.diamond, price),
            new("MountPetDetail/NewSkills", () => passiveSkills.Count(skill => !former.Contains(skill.myType)), NewSkillsFor(givenUp)),
            preview.status is RerollPassiveSkillPetResult.Status.Successful or RerollPassiveSkillPetResult.Status.NotEnoughDiamond, () =>
                TakeNewSkills(givenUp, FreeAmong(food), agreed?.Invoke() ?? DrawNewSkills(givenUp), DataManager.Instance.playerData.diamond - price));
    }

    /// <summary>So many of those that are given up become others.</summary>
    public int NewSkillsFor(List<int> givenUp) => Math.Min(givenUp.Count, SkillsToLearn().Count);

    static IEnumerable<Deal> IDeals.All()
    {
        var owned = DataManager.Instance.petData.listPetDetail;
        var food = owned.FindAll(drone => drone.IsFood);
        foreach (var drone in owned.Where(drone => !drone.IsFood))
        {
            yield return drone.LevelUp([.. food.Where(meal => meal.petType == IPetInfo.PetType.PetFoodExp).Take(1)]);
            yield return drone.NextStar([.. food.Where(meal => meal.levelEvolution == drone.levelEvolution).Take(PetData.PetsSacrificeNeedToEvolve(drone.levelEvolution))]);
            if (drone.passiveSkills is not [var skill, ..])
                continue;
            List<PetDetail> lesson = [.. food.Where(drone.LearnsFrom).Take(1)];
            yield return drone.BetterSkill(skill, lesson);
            int others = drone.passiveSkills.Count - PetData.MaxSkillCanBeLocked(drone.levelEvolution);
            yield return drone.NewSkills([.. Enumerable.Range(0, Math.Max(others, 1))], lesson);
        }
        foreach (var drone in owned)
            yield return drone.Sale();
    }

    static void IDeals.Prepare()
    {
        var data = DataManager.Instance.petData;
        for (int i = 0; i < 8; i++)
        {
            data.AddNewPet(IPetInfo.PetType.PetFoodExp, 1 + i / 4);
            data.AddNewPet(IPetInfo.PetType.PetFoodSkill, 1 + i / 4);
        }
        data.AddNewPet(IPetInfo.PetType.Pet_03, 1).level = 10;
    }

    /// <summary>With the part of the next one that has been learnt.</summary>
    private static float LevelWith(int level, int exp) => PetData.IsMaxLevel(level) ? level : level + (float)exp / PetData.ExpNeedToUpLevel(level);

    private Deal Growth(string kind, List<PetDetail> food, WSRewardData money, Change change, bool canGrow, Action grow) => new(kind, id)
    {
        Price = [money, .. food.Select(drone => drone.AsThing())],
        Changes = [change],
        Left = () => canGrow && DataManager.Instance.petData.listPetDetail.Contains(this) ? 1 : 0,
        Mark = grow,
        IsPaidByMark = true,
    };
}
