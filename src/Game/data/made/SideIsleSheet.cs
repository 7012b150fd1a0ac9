using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/battle/side-isles.json: what can wait on the isles beside the story's maps.</summary>
public sealed class SideIsleSheet : DataAsset
{
    /// <summary>Of a wave's room, up to which a monster counts as a small one.</summary>
    private const float RoomOfSmallOnes = 0.35f;

    /// <summary>By the names that assets/data/story.json uses.</summary>
    public Dictionary<string, Isle> isles = [];

    public static SideIsleSheet Instance => Assets.Load<SideIsleSheet>("battle/side-isles")!;

    public sealed class Isle
    {
        public string name = "", about = "";

        /// <summary>Usually that of its style.</summary>
        public Picture? sign;

        public GameSetting.EGameCategory category;
        public MapInfo.StyleMap style;

        /// <summary>Everybody has the same one, and what it is good or bad against counts double.</summary>
        public bool hasOneElement;

        /// <summary>Whom the isle is about, as far as the story has shown them.</summary>
        public List<string> monsters = [];

        /// <summary>How many waves are theirs, or obstacles where the isle is about nobody; others come between them.</summary>
        public int highlights;

        /// <summary>How many small kinds and how many others are drawn.</summary>
        public int small = 2, others = 2;

        public FormationSheet.Grace grace = FormationSheet.Grace.Nimble;

        /// <summary>One after the other, each with a guardian and a sky of its own.</summary>
        public int stages = 1;

        /// <summary>Of each stage, its guardian's included.</summary>
        public int waves = 9;

        /// <summary>In its winged chests, in place of what lies there beside guns.</summary>
        public List<ItemTypeDrop> chests = [];

        /// <summary>The guardians are the bosses of former chapters.</summary>
        public bool hasBosses;

        // In those of the map beside it.
        public float toughness = 1, density = 1, attack = 1;

        /// <summary>
        /// One plan for each stage, and whose sky it has. Everybody is drawn from those that the story has shown up to the map, last
        /// of all those who fly there. Each isle draws the same every time.
        /// </summary>
        public List<(StoryMapSheet.Chapter Home, StoryMapSheet.Map Plan)> PlansBeside(int map, int mapsInChapter)
        {
            var shown = StoryMapSheet.Instance.chapters.SelectMany(home => home.maps.Select(plan => (Home: home, Plan: plan))).Take(map + 1).ToList();
            var (ownHome, own) = shown[^1];
            var chance = new Rng((map + 1) * 7919);
            var kinds = Drawn(chance, shown.SelectMany(other => other.Plan.monsters)).OrderBy(own.monsters.Contains).ToList();
            var heroes = monsters.Where(kinds.Contains).ToList();
            var cast = small + others == 0 ? heroes : [.. kinds.Where(IsSmall).Take(small), .. kinds.Where(kind => !IsSmall(kind)).Take(others)];
            var special = heroes.Count > 0 ? Enumerable.Range(0, highlights).Select(i => WaveOf(chance, heroes[i % heroes.Count])).ToList()
                : Drawn(chance, Obstacles(shown.Count));
            var guarded = shown.Where((_, i) => i % mapsInChapter == mapsInChapter - 1 == hasBosses).ToList();
            chance.Shuffle(guarded);
            var guardians = guarded.DistinctBy(other => NameOf(other.Plan.guardian)).Where(other => NameOf(other.Plan.guardian) != NameOf(own.guardian)).Take(stages);
            return [.. guardians.Select(other => (stages > 1 ? other.Home : ownHome, new StoryMapSheet.Map
            {
                monsters = cast,
                grace = grace,
                opens = [.. special.Take(highlights).SelectMany(wave => (string[])[WaveOf(chance, chance.Pick(cast)), wave])],
                guardian = GuardianOf(other.Plan, map),
                waves = waves,
            }))];
        }

        /// <summary>Those of the first maps; while they are too few, the next ones come early.</summary>
        private IEnumerable<string> Obstacles(int maps)
        {
            var plans = StoryMapSheet.Instance.chapters.SelectMany(home => home.maps).ToList();
            return StoryMapSheet.ObstaclesOf(plans).Take(Math.Max(StoryMapSheet.ObstaclesOf(plans.Take(maps)).Count(), highlights));
        }

        /// <summary>What the isle changes about a battle of the map beside it.</summary>
        public void Change(MapInfo info, int map)
        {
            (info.styleMap, info.boostElemental) = (style, hasOneElement);
            if (hasOneElement)
                info.listEnemyInfo.ForEach(enemy => enemy.element = ElementBeside(map));
            var detail = info.mapDetail;
            detail.goldCollectConfig.Enable = false;
            detail.listPowerUpCanDropFromMagicChest = chests;
            detail.hpLevelGenerator.Scale(toughness);
            detail.weightLimitGenerator.minDensityLimit *= density;
            detail.weightLimitGenerator.maxDensityLimit *= density;
            detail.atkLevelGenerator.minEnemyAttackLevel = (int)(detail.atkLevelGenerator.minEnemyAttackLevel * attack);
            detail.atkLevelGenerator.maxEnemyAttackLevel = (int)(detail.atkLevelGenerator.maxEnemyAttackLevel * attack);
        }

        private static ICharacterController.Element ElementBeside(int map) => ICharacterController.Elements[map / 2 % ICharacterController.Elements.Count];

        private string GuardianOf(StoryMapSheet.Map other, int map) =>
            style == MapInfo.StyleMap.BurningLife ? "" : hasOneElement ? $"{NameOf(other.guardian)}-{ElementBeside(map)}" : other.guardian;

        /// <summary>Without the element that some guardians are given.</summary>
        private static string NameOf(string guardian)
        {
            foreach (var element in ICharacterController.Elements)
                guardian = guardian.Replace($"-{element}", "", StringComparison.Ordinal);
            return guardian;
        }

        private static FormationSheet Formations => Assets.Load<FormationSheet>(FormationSheet.Path)!;

        private static bool IsSmall(string kind) => Formations.kinds[kind].weight <= RoomOfSmallOnes;

        private static string WaveOf(Rng chance, string kind) => $"{chance.Pick(Formations.kinds[kind].comes)}-{kind}";

        private static List<string> Drawn(Rng chance, IEnumerable<string> names)
        {
            var drawn = names.Distinct().ToList();
            chance.Shuffle(drawn);
            return drawn;
        }
    }
}
