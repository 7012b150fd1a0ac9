using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/ships.json: what the ships of the <see cref="Roster"/> can do.</summary>
public sealed class ShipSheet : DataAsset
{
    public Dictionary<string, Gun> guns = [];

    /// <summary>By grade, the first is grade 1.</summary>
    public List<float> gradeStrength = [];

    public List<Ship> ships = [];

    public override IEnumerable<string> Problems()
    {
        foreach (var entry in Roster.Instance.Ships)
        {
            if (!ships.Exists(ship => (int)ship.type == entry.Type))
                yield return $"{entry.Name} has no line here";
            if (ShipGuns.GunsOf(entry.Name).Count == 0)
                yield return $"{entry.Name} has no guns in battle/ship-guns";
            if (!Assets.Exists<Template>(entry.SuperShotPath))
                yield return $"{entry.Name} has no super shot: battle/weapons names no super-{entry.Name.ToLowerInvariant()}";
        }
        foreach (var twice in ships.GroupBy(ship => ship.type).Where(group => group.Count() > 1))
            yield return $"{twice.Key} has two lines";
    }

    public sealed class Gun
    {
        public float speed = 1, damage, critical, difficulty = 1;

        // Chances in percent.
        public float burn, poison, slow;
    }

    public sealed class Ship
    {
        public IMountInfo.MountType type;
        public int stars = 1, grade = 1;
        public string gun = "";
        public string active = "";

        /// <summary>Passive skills, in the order in which more stars unlock them.</summary>
        public string skills = "";

        public string about = "";

        // How it is won, besides its soul stones.
        public int story, diamonds, ads, vip, tokens;
        public bool league;

        /// <summary>Ships with the stars that they must have.</summary>
        public Dictionary<IMountInfo.MountType, int> combine = [];

        /// <summary>For putting them together.</summary>
        public int gold;
    }
}

/// <summary>Makes the ship catalogue and its tables from the roster and the ship sheet.</summary>
public sealed class ShipCatalogue : IAssetSource
{
    public const int MaxStars = 20;
    public const int MaxLevel = 400;

    private const int StarsOfThirdModel = 5;

    /// <summary>Levels below the top that gold has to bring to a new ship.</summary>
    public const int LevelsToBuy = 5;

    /// <summary>The least for who has done little for the ship in play; see <see cref="MountDetail.SetHasSummoned"/>.</summary>
    private const float LeadOfNewShips = 0.85f;

    private const string UnlockPath = "DataObject/UnlockShipDataSO";

    /// <summary>Stars that unlock the passive skills, one after the other.</summary>
    private static readonly int[] skillStars = [1, 2, 3, 5, 7, 10, 13, 16];

    private static ShipSheet Sheet => Assets.Load<ShipSheet>("ships")!;

    public object? Make(Type type, string path) => path switch
    {
        DOListShip.PATH_FILE => MakeList(),
        DOShipDataConfig.PATH_FILE => MakeLevelCosts(),
        EvolveUpgradeCostData.PATH_FILE => MakeShardCosts(),
        UnlockPath => new UnlockShipDataSO { datas = [.. Sheet.ships.Select(MakeUnlock).Where(unlock => unlock.unlockType != UnlockShipType.None)] },
        _ => null,
    };

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [DOListShip.PATH_FILE, DOShipDataConfig.PATH_FILE, EvolveUpgradeCostData.PATH_FILE, UnlockPath] : [];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder)
    {
        if (folder != "MountInfo")
            yield break;
        foreach (var entry in Roster.Instance.Ships)
        {
            var type = (IMountInfo.MountType)entry.Type;
            yield return new($"{type}_Info_Name", entry.Name);
            yield return new($"{type}_Info_Description", Sheet.ships.Find(ship => ship.type == type)?.about ?? "");
        }
    }

    private static DOListShip MakeList()
    {
        var list = new DOListShip();
        foreach (var entry in Roster.Instance.Ships)
        {
            var line = Sheet.ships.Find(ship => (int)ship.type == entry.Type);
            if (line == null)
                World.Current.Log.Error($"ships.json has no line for {entry.Name}, type {entry.Type}");
            else
                list.listShip.Add(MakeShip(entry, line, list.listShip.Count));
        }
        list.ListSortDisplayUnsummon = [.. Sheet.ships.OrderBy(ship => ship.grade).ThenBy(ship => ship.stars).Select(ship => ship.type)];
        return list;
    }

    private static IMountInfo MakeShip(RosterEntry entry, ShipSheet.Ship line, int place)
    {
        var element = Enum.Parse<ICharacterController.Element>(entry.Element);
        var ship = new IMountInfo
        {
            mountType = line.type,
            mountNameTerm = $"MountInfo/{line.type}_Info_Name",
            descriptionTerm = $"MountInfo/{line.type}_Info_Description",
            OrderInList = place,
            AvatarIcon = Assets.Load<Picture>($"{entry.Picture}-1@{entry.Element}"),
            basicRarity = line.grade,
            basicLevel = FirstLevelOf(line),
            element = element,
            basicLevelEvolution = line.stars,
            gunInfo = MakeGun(entry, line, element),
            activeSkill = new() { skillsInfo = [new() { levelEvolutionCanBeUnlocked = line.stars, info = ActiveSkillOf(entry, line) }] },
            passiveSkill = new(),
            bonusEffectData = SkillCatalogue.BonusEffects(place, MaxStars),
            supportUnlockByStage = line.story > 0,
            diamondUnlock = line.diamonds,
            supportUnlockByAds = line.ads > 0,
            AdsRequirement = line.ads,
            AdsDailyLimit = line.ads > 0 ? 2 : 0,
            supportUnlockShards = line.ads > 0,
            ShardPerAds = line.ads > 0 ? 5 : 0,
            AdsDailyLimitTimeForShards = line.ads > 0 ? 2 : 0,
            supportTokenEvent = line.tokens > 0,
            tokenRequired = line.tokens,
            supportTokenEventAndShard = line.tokens > 0,
        };
        for (int star = 1; star <= MaxStars; star++)
        {
            // Early, where players still see it.
            int step = Math.Min(star >= StarsOfThirdModel ? 3 : star >= Math.Min(line.stars + 1, 3) ? 2 : 1, entry.Steps);
            ship.models.Add(new() { modelSpritePath = $"{entry.Picture}-{step}@{entry.Element}", prefabPath = ShipModels.PathOf(entry, step), lookPath = ShipModels.LookOf(entry, step) });
        }
        string[] skills = line.skills.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < skills.Length; i++)
        {
            if (Enum.TryParse<IPassiveSkillInfo.Type>(skills[i], out var skill))
                ship.passiveSkill.skillsInfo.Add(new() { levelEvolutionCanBeUnlocked = line.stars - 1 + skillStars[i], info = SkillCatalogue.Passive(skill) });
            else
                World.Current.Log.Error($"ships.json: {entry.Name} has a skill \"{skills[i]}\" that does not exist");
        }
        return ship;
    }

    /// <summary>
    /// A new ship is worth flying soon: what the story brings is little behind the map that comes next, and others begin where
    /// ships with fewer stars end.
    /// </summary>
    private static int FirstLevelOf(ShipSheet.Ship line)
    {
        int most = MountData.levelMax(line.stars);
        return line.story > 0 ? Math.Min((int)(StorySheet.Instance.FittingLevel(line.story) * LeadOfNewShips), most - LevelsToBuy)
            : line.stars > 1 ? MountData.levelMax(line.stars - 1) : 1;
    }

    private static IActiveSkillInfo ActiveSkillOf(RosterEntry entry, ShipSheet.Ship line)
    {
        if (SkillCatalogue.Active(line.active) is { } skill)
            return skill;
        World.Current.Log.Error($"ships.json: {entry.Name} has a special skill \"{line.active}\" that does not exist");
        return SkillCatalogue.AllActive().First();
    }

    private static GunInfo MakeGun(RosterEntry entry, ShipSheet.Ship line, ICharacterController.Element element)
    {
        if (!Sheet.guns.TryGetValue(line.gun, out var gun))
        {
            World.Current.Log.Error($"ships.json: {entry.Name} has a gun \"{line.gun}\" that does not exist");
            gun = Sheet.guns.Values.First();
        }
        var guns = ShipGuns.GunsOf(entry.Name);
        if (guns.Count == 0)
            World.Current.Log.Error($"ship-guns.json has no guns for {entry.Name}");
        float damage = MathF.Round(gun.damage * Sheet.gradeStrength[line.grade - 1]);
        return new()
        {
            myName = entry.Name,
            element = element,
            AtkSpeed = gun.speed,
            shipDifficulty = gun.difficulty,
            criticalChance = gun.critical,
            basicDamage = damage,
            additionalDamage = damage / 10,
            basicArmorPierceDamage = 1,
            additionalArmorPierceDamage = 0.1f,
            bulletsInfo = [new()],
            burnStatusEffect = { basicBurnChance = gun.burn, basicTimeBurn = gun.burn > 0 ? 3 : 0, basicPercentDamageBonusWhenBurn = gun.burn > 0 ? 15 : 0 },
            poisonStatusEffect = { basicPoisonChance = gun.poison, basicTimePoison = gun.poison > 0 ? 3 : 0, basicDamagePoison = gun.poison > 0 ? damage / 4 : 0 },
            freezeStatusEffect = { basicSlowChance = gun.slow, basicTimeSlow = gun.slow > 0 ? 2 : 0, basicPercentSpeedSlow = gun.slow > 0 ? 30 : 0 },
        };
    }

    private static UnlockShipData MakeUnlock(ShipSheet.Ship line) => new()
    {
        targetMount = line.type,
        unlockType = line.vip > 0 ? UnlockShipType.VIP
            : line.story > 0 ? UnlockShipType.Story_Mode
            : line.combine.Count > 0 ? UnlockShipType.Combine_Ship
            : line.league ? UnlockShipType.League : UnlockShipType.None,
        vipLevel = line.vip,
        storyStage = line.story,
        sources = [.. line.combine.Select(source => new BonusCollectionMountData { mountType = source.Key, star = source.Value })],
        costItem = line.diamonds > 0 ? PriceInfo.Currency.diamond : PriceInfo.Currency.gold,
        costValue = line.diamonds + line.gold,
    };

    /// <summary>
    /// 30 gold for the first level, 440 for the fifth, 1,730 for the fiftieth, and never more than 1,950: a level adds ever less to what is
    /// there.
    /// </summary>
    private static DOShipDataConfig MakeLevelCosts()
    {
        List<int> costs = [0];
        for (int level = 1; level <= MaxLevel; level++)
            costs.Add((int)MathF.Round(195f * level * level / (level * level + 5 * level + 60)) * 10);
        return new() { goldNeedToUpLevel = costs };
    }

    /// <summary>None while a ship is new; then one for a level, later two, three and four, and more with every star.</summary>
    private static EvolveUpgradeCostData MakeShardCosts() => new()
    {
        upgradeShardCost = [.. Enumerable.Range(0, MaxLevel + 1).Select(level => level <= 60 ? 0 : (level + 40) / 100)],
        evolveShardCost = [.. Enumerable.Range(1, MaxStars).Select(star => star <= 3 ? 0 : (star - 3) * 10)],
    };
}
