using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/drones.json: how the drones of the <see cref="Roster"/> fight.</summary>
public sealed class DroneSheet : DataAsset
{
    /// <summary>By the drone's name.</summary>
    public Dictionary<string, Attack> attacks = [];

    /// <summary>What a drone of rarity 1 does in a second at level 1.</summary>
    public float power = 68;

    /// <summary>Percent of it, by rarity from 1.</summary>
    public List<float> rarityStrength = [];

    /// <summary>Of every drone that is no food.</summary>
    public string about = "";

    public Dictionary<IPetInfo.PetType, string> food = [];

    /// <summary>By the drone's name.</summary>
    public Dictionary<string, string> abouts = [];

    public override IEnumerable<string> Problems() =>
        Roster.Instance.Drones.Where(drone => !attacks.ContainsKey(drone.Name)).Select(drone => $"{drone.Name} has no line in attacks");

    /// <summary>Its gun, and what it does besides. "pace" is the attack speed that the player sees.</summary>
    public sealed class Attack : WeaponSheet.Weapon
    {
        public string name = "", about = "", picture = "";

        /// <summary>Templates of battle/drones/parts.</summary>
        public List<string> parts = [];

        /// <summary>Of the drone's damage, for what is the parts' own.</summary>
        public float share;

        /// <summary>Of the bullets' flight.</summary>
        public Ease ease;
    }
}

/// <summary>Makes the drone catalogue from the roster and the drone sheet.</summary>
public sealed class DroneCatalogue : IAssetSource
{
    public const int MaxStars = 7;

    /// <summary>Skills that a drone can learn.</summary>
    private const int PoolSize = 10;

    /// <summary>A drone that does not fire counts as a fighter divided by this.</summary>
    private const float WorthOfHelp = 2;

    private static DroneSheet Sheet => Assets.Load<DroneSheet>("drones")!;

    public object? Make(Type type, string path) =>
        path == DOListPet.PATH_FILE ? new DOListPet { listPetData = [.. Roster.Instance.Drones.Select(MakeDrone)] } : null;

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [DOListPet.PATH_FILE] : [];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder)
    {
        if (folder != "PetInfo")
            yield break;
        yield return new("Pet_General_Info_Description", Sheet.about);
        foreach (var entry in Roster.Instance.Drones)
        {
            var type = (IPetInfo.PetType)entry.Type;
            var attack = AttackOf(entry);
            yield return new($"{type}_Info_Name", entry.Name);
            yield return new($"{type}_Info_BasicAtk_Name", attack.name);
            yield return new($"{type}_Info_BasicAtk_Description", attack.about);
            if (Sheet.food.TryGetValue(type, out string? about) || Sheet.abouts.TryGetValue(entry.Name, out about!))
                yield return new($"{type}_Info_Description", about);
        }
    }

    private static IPetInfo MakeDrone(RosterEntry entry)
    {
        var type = (IPetInfo.PetType)entry.Type;
        var attack = AttackOf(entry);
        string picture = $"{entry.Picture}@{entry.Element}";
        var look = new ModelInfo { modelSpritePath = picture, prefabPath = DroneModels.PathOf(entry), lookPath = DroneModels.LookOf(entry) };
        return new()
        {
            petType = type,
            element = Enum.Parse<ICharacterController.Element>(entry.Element),
            rarityValue = entry.Rarity,
            canAddGlobalGlimmerdex = type < IPetInfo.PetType.PetFoodExp,
            petNameTerm = $"PetInfo/{type}_Info_Name",
            descriptionTerm = $"PetInfo/{type}_Info_Description",
            models = [.. Enumerable.Repeat(look, MaxStars)],
            basicAttackInfo = new()
            {
                spritePath = $"battle/{attack.picture}@{entry.Element}",
                myNameTerm = $"PetInfo/{type}_Info_BasicAtk_Name",
                descriptionTerm = $"PetInfo/{type}_Info_BasicAtk_Description",
                pathGunPrefab = attack.gun == "" ? "" : "battle/guns/" + attack.gun,
            },
            poolSkill = PoolOf(entry.Type, attack),
            ControlDifficulty = attack.gun == "" ? WorthOfHelp : 1,
            mainStat = new()
            {
                spritePath = "ui/icons/attack",
                basicDamage = MathF.Round(Sheet.power / attack.pace * Sheet.rarityStrength[Math.Clamp(entry.Rarity, 1, Sheet.rarityStrength.Count) - 1] / 100),
                basicAtkSpeed = attack.pace,
            },
        };
    }

    public static DroneSheet.Attack AttackOf(RosterEntry entry) => Sheet.attacks[entry.Name];

    /// <summary>Different skills for every drone, spread evenly over all that drones can have, but for what would do nothing for it.</summary>
    private static List<IPassiveSkillInfo.Type> PoolOf(int number, DroneSheet.Attack attack)
    {
        if (attack is { gun: "", share: 0 })
            return SkillCatalogue.ForHelpers();
        var skills = SkillCatalogue.ForDrones();
        if (attack is { slows: 0, burns: 0, poisons: 0 } && !attack.parts.Contains("changes-element"))
            skills.Remove(IPassiveSkillInfo.Type.TormentExtender);
        return [.. Enumerable.Range(0, PoolSize).Select(i => skills[(number * 5 + i * 4 + i / 8) % skills.Count]).Distinct()];
    }
}
