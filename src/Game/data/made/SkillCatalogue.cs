using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/skills.json.</summary>
public sealed class SkillSheet : DataAsset
{
    /// <summary>Of every skill.</summary>
    [Limits(2, 100)]
    public int levels = 5;

    public List<Active> active = [];

    /// <summary>Growth of the special skills' damage for each level that the ship has grown, see <see cref="MountData.GrownLevel"/>.</summary>
    public float percentDamageBonus;

    public List<Passive> shared = [];
    public List<Passive> ship = [];
    public List<Bonus> bonusEffects = [];

    public sealed class Active
    {
        public IActiveSkillInfo.Type type;

        /// <summary>Of a form that one ship has for itself.</summary>
        public string form = "";

        public string name = "", about = "";

        /// <summary>With the number of its {hits}.</summary>
        public string FullAbout => about.Replace("{hits}", hits.ToString(CultureInfo.InvariantCulture));

        public float cooldown, damage;
        public int hits = 1;

        /// <summary>What its assets are called.</summary>
        public string Key => form != "" ? form : type.ToString();
    }

    public sealed class Passive
    {
        public IPassiveSkillInfo.Type type;
        public string name = "", about = "";
        public PassiveSkillValueDetailInfo.TypeNameValue gives = PassiveSkillValueDetailInfo.TypeNameValue.ATK_Damage;
        public PassiveSkillValueDetailInfo.TypeValue unit;

        public float from, to;

        // The same at every level.
        public float bonus, limit, speed, cooldown;

        /// <summary>One for each level that fires in another way than the one before; the last one holds for all further levels.</summary>
        public List<SkillVolley> volleys = [];

        /// <summary>The battle makes something for the skill. So it does for all skills of ships.</summary>
        public bool launcher;

        /// <summary>Drones do not learn it: it would do nothing for them.</summary>
        public bool shipsOnly;

        /// <summary>The whole squad gains by it, also when its owner never fires.</summary>
        public bool helpsAll;

        /// <summary>
        /// With the numbers that the battle uses: {value} and {lasts} from the first level to the last, {bonus}, {limit},
        /// {speed}, and {every} for the time between two turns.
        /// </summary>
        public string FullAbout => about
            .Replace("{value}", Span(from, to)).Replace("{lasts}", volleys.Count > 0 ? Span(volleys[0].lasts, volleys[^1].lasts) : "")
            .Replace("{every}", Seconds(cooldown > 0 ? cooldown : speed > 0 ? 1 / speed : 0)).Replace("{speed}", Number(speed))
            .Replace("{bonus}", Number(bonus)).Replace("{limit}", Number(limit));

        private static string Span(float from, float to) => from == to ? Number(from) : $"{Number(from)} to {Number(to)}";

        private static string Seconds(float time) => time == 1 ? "second" : $"{Number(time)} seconds";

        private static string Number(float value) => value.ToString("0.#", Terms.Culture);
    }

    public sealed class Bonus
    {
        public IBonusEffectInfo.Target target;
        public IBonusEffectInfo.Type type;
        public float amount;
    }
}

/// <summary>Makes the design of every skill from its line in the sheet.</summary>
public sealed class SkillCatalogue : IAssetSource
{
    private const string PassiveFolder = "DataObject/PassiveSkill/";
    private const string ActiveFolder = "DataObject/ActiveSkill/";

    private static SkillSheet Sheet => Assets.Load<SkillSheet>("skills")!;

    public static IPassiveSkillInfo Passive(IPassiveSkillInfo.Type type) => Assets.Load<IPassiveSkillInfo>(PassiveFolder + type)!;

    /// <summary>By its type, or the name of a ship's own form.</summary>
    public static IActiveSkillInfo? Active(string key) => Assets.Load<IActiveSkillInfo>(ActiveFolder + key);

    public static IEnumerable<IActiveSkillInfo> AllActive() => Sheet.active.Select(line => Active(line.Key)!);

    /// <summary>Those that a drone can learn.</summary>
    public static List<IPassiveSkillInfo.Type> ForDrones() => [.. Sheet.shared.Where(line => !line.shipsOnly).Select(line => line.type)];

    /// <summary>Those of a drone that hurts nobody.</summary>
    public static List<IPassiveSkillInfo.Type> ForHelpers() => [.. Sheet.shared.Where(line => line.helpsAll).Select(line => line.type)];

    /// <summary>What a ship gains with its stars: one effect every second star, in turn, larger each time round.</summary>
    public static BonusEffectData BonusEffects(int firstEffect, int stars)
    {
        var effects = Sheet.bonusEffects;
        var data = new BonusEffectData();
        for (int star = 2; star <= stars; star += 2)
        {
            int number = star / 2 - 1;
            var line = effects[(firstEffect + number) % effects.Count];
            data.effectsInfo.Add(new()
            {
                levelEvolutionCanBeUnlocked = star,
                info = new()
                {
                    myType = line.type,
                    myTarget = line.target,
                    myStatValue = line.amount * (1 + number / 5 * 0.5f),
                },
            });
        }
        return data;
    }

    public object? Make(Type type, string path)
    {
        if (path == DOListPetPassiveSkill.PATH_FILE)
            return new DOListPetPassiveSkill { listPetPassiveSkill = [.. Sheet.shared.Select(line => Passive(line.type))] };
        if (path.StartsWith(PassiveFolder, StringComparison.Ordinal))
            return MakePassive(path[PassiveFolder.Length..]);
        return path.StartsWith(ActiveFolder, StringComparison.Ordinal) ? MakeActive(path[ActiveFolder.Length..]) : null;
    }

    public IEnumerable<string> Paths(Type type) => type != typeof(DataAsset) ? [] :
    [
        DOListPetPassiveSkill.PATH_FILE,
        .. Sheet.shared.Concat(Sheet.ship).Select(line => PassiveFolder + line.type),
        .. Sheet.active.Select(line => ActiveFolder + line.Key),
    ];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder)
    {
        if (folder == "PassiveSkillInfo")
            return Sheet.shared.Concat(Sheet.ship).SelectMany(line => Lines($"PassiveSkill_{line.type}", line.name, line.FullAbout));
        return folder == "ActiveSkillInfo" ? Sheet.active.SelectMany(line => Lines($"ActiveSkill_{line.Key}", line.name, line.FullAbout)) : [];
    }

    private static KeyValuePair<string, string>[] Lines(string key, string name, string about) => [new($"{key}_Name", name), new($"{key}_Description", about)];

    private static IPassiveSkillInfo? MakePassive(string name)
    {
        var line = Sheet.shared.Concat(Sheet.ship).FirstOrDefault(line => line.type.ToString() == name);
        if (line == null)
            return null;
        bool isShared = Sheet.shared.Contains(line);
        bool isShareOfAttack = line.gives == PassiveSkillValueDetailInfo.TypeNameValue.ATK_Damage && line.unit == PassiveSkillValueDetailInfo.TypeValue.NONE;
        var skill = new IPassiveSkillInfo
        {
            myType = line.type,
            pathAvatar = $"ui/icons/skills/passive-{(int)line.type:00}",
            myNameTerm = $"PassiveSkillInfo/PassiveSkill_{name}_Name",
            descriptionTerm = $"PassiveSkillInfo/PassiveSkill_{name}_Description",
            skillLauncherPath = isShared && !line.launcher ? "" : $"battle/skills/{name}",
            valueKind = line.gives,
            valueUnit = line.unit != PassiveSkillValueDetailInfo.TypeValue.NONE ? line.unit
                : isShared ? PassiveSkillValueDetailInfo.TypeValue.Percent : PassiveSkillValueDetailInfo.TypeValue.Unit,
            valueOnShip = isShared ? IPassiveSkillInfo.ValueOnShip.Same
                : isShareOfAttack ? IPassiveSkillInfo.ValueOnShip.ShareOfAttack : IPassiveSkillInfo.ValueOnShip.ShipOnly,
        };
        for (int level = 0; level < Sheet.levels; level++)
        {
            skill.levelInfo.Add(new()
            {
                value = MathF.Round(line.from + (line.to - line.from) * level / (Sheet.levels - 1), 1),
                limit = line.limit,
                bonus = line.bonus,
                atkSpeed = line.speed,
                cooldown = line.cooldown,
                volley = line.volleys.Count > 0 ? line.volleys[Math.Min(level, line.volleys.Count - 1)] : null,
            });
        }
        return skill;
    }

    private static IActiveSkillInfo? MakeActive(string name)
    {
        var line = Sheet.active.Find(line => line.Key == name);
        if (line == null)
            return null;
        var skill = new IActiveSkillInfo
        {
            myType = line.type,
            spriteAvatar = Assets.Load<Picture>($"ui/icons/skills/active-{(line.form != "" ? line.form : ((int)line.type).ToString("00"))}")!,
            myNameTerm = $"ActiveSkillInfo/ActiveSkill_{name}_Name",
            descriptionTerm = $"ActiveSkillInfo/ActiveSkill_{name}_Description",
            skillLauncherPath = $"battle/skills/{name}",
        };
        for (int level = 0; level < Sheet.levels; level++)
        {
            skill.levelInfo.Add(new()
            {
                cooldown = line.cooldown - level,
                numShotLoop = line.hits,
                basicDamagePerHit = line.damage * (1 + level * 0.25f),
                percentDamageBonus = Sheet.percentDamageBonus,
            });
        }
        return skill;
    }
}
