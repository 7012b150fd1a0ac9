using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/battle/story-maps.json: what flies where.</summary>
public sealed class StoryMapSheet : DataAsset
{
    private const string WaveFolder = "battle/waves/";

    /// <summary>How many times as long those who wait at the end stand as other enemies of their map: [map, value] from map to map.</summary>
    public List<Vector2> toughnessOfGuardians = [];

    /// <summary>The share of their usual time that enemies take to the first shot: [map, value] from map to map.</summary>
    public List<Vector2> patienceOfEnemies = [];

    /// <summary>From which chapter on one map of each has a bonus stage, and at which place in the chapter. Both count from 1.</summary>
    public int firstChapterWithBonus = 3, placeOfBonus = 4;

    /// <summary>Waves that give more than they take, one after the other; chapter after chapter the next line, over and over.</summary>
    public List<List<string>> bonusStages = [];

    public List<Chapter> chapters = [];

    public static StoryMapSheet Instance => Assets.Load<StoryMapSheet>("battle/story-maps")!;

    /// <summary>Whoever can come in waves is met somewhere. Chests, captives, meteors and the jubilump come beside them, or in other modes.</summary>
    public override IEnumerable<string> Problems()
    {
        var maps = chapters.SelectMany(static chapter => chapter.maps).ToList();
        var met = maps.SelectMany(static map => map.monsters).Concat(maps.SelectMany(static map => map.Waves).Concat(bonusStages.SelectMany(static waves => waves)).Select(static wave => wave[(wave.IndexOf('-') + 1)..]));
        return from kind in Assets.Load<FormationSheet>(FormationSheet.Path)!.kinds.Keys.Except(met)
               where !kind.Contains("chest", StringComparison.Ordinal) && !kind.StartsWith("hostage", StringComparison.Ordinal) && !kind.StartsWith("meteor", StringComparison.Ordinal) && kind != "jubilump"
               select $"no map has the {kind}: name it among the \"monsters\" of one";
    }

    /// <summary>Waves of obstacles, in the order in which the story shows them.</summary>
    public IEnumerable<string> Obstacles => ObstaclesOf(chapters.SelectMany(chapter => chapter.maps)).Select(wave => WaveFolder + wave);

    /// <summary>As maps name them.</summary>
    public static IEnumerable<string> ObstaclesOf(IEnumerable<Map> maps) =>
        maps.SelectMany(map => map.opens).Where(wave => wave.StartsWith("obstacles/", StringComparison.Ordinal)).Distinct();

    /// <summary>What comes when the guardian of a map has fallen for the first time; empty on most maps.</summary>
    /// <param name="map">From 0.</param>
    public List<WaveController> BonusAfter(int map, int mapsInChapter)
    {
        int chapter = map / mapsInChapter + 1 - firstChapterWithBonus;
        return chapter < 0 || map % mapsInChapter != placeOfBonus - 1 || bonusStages.Count == 0 ? []
            : GamePlayModeInfo.LoadWaves(bonusStages[chapter % bonusStages.Count].Select(static wave => WaveFolder + wave));
    }

    /// <summary>All who fly there: in waves that are drawn, and in those that come in any case.</summary>
    public static IEnumerable<IEnemyController.TypeEnemy> KindsOf(ListWaveTypeInfo waves) => waves.listMonsterTypeInfo.Select(static drawn => drawn.monsterTypeInfo.typeEnemy)
        .Concat(waves.listSequenceWave.Select(static named => KindIn(named.wavePatternPath[WaveFolder.Length..])).OfType<string>().Select(static name => KindOf(name)!.typeEnemy));

    /// <summary>"capnut" in "row-capnut"; null for obstacles and chests, which are nobody.</summary>
    private static string? KindIn(string wave) => wave.Contains('/') || wave.EndsWith("-chest", StringComparison.Ordinal) ? null : wave[(wave.IndexOf('-') + 1)..];

    private static MonsterTypeInfo? KindOf(string name) => Assets.Load<MonsterTypeInfo>("battle/kinds/" + name);

    public sealed class Chapter
    {
        /// <summary>Of the pictures: "battle/bg" stands for "battle/bg-1-deep" and the others.</summary>
        public string sky = "";

        public BackgroundDecorParticleType air;
        public List<Map> maps = [];
    }

    public sealed class Map
    {
        /// <summary>In place of the chapter's.</summary>
        public string sky = "";

        /// <summary>Kinds of formations.json.</summary>
        public List<string> monsters = [];

        /// <summary>The hardest formations that are drawn; those that are named come in any case.</summary>
        public FormationSheet.Grace grace = FormationSheet.Grace.Wild;

        /// <summary>The first waves.</summary>
        public List<string> opens = [];

        /// <summary>In place of all drawn waves: the whole battle, written by hand.</summary>
        public List<ScriptedWaves> script = [];

        /// <summary>The last wave before the guardian.</summary>
        public string finale = "";

        /// <summary>Empty where nobody waits at the end.</summary>
        public string guardian = "";

        /// <summary>The guardian's included; 0 is as many as on other maps.</summary>
        public int waves;

        /// <summary>The guardian comes while the waves go on.</summary>
        public bool ambushes;

        public string GuardianPath => guardian == "" ? "" : WaveFolder + "boss/" + guardian;

        /// <summary>Whom the screens tell of.</summary>
        /// <param name="room">Of its largest waves.</param>
        public IEnumerable<MapInfo.EnemyInfo> Enemies(float room)
        {
            foreach (string name in Drawn(room).Concat(Waves.Select(KindIn).OfType<string>()))
                yield return new() { monsterType = KindOf(name)!.typeEnemy };
            foreach (var guard in MapInfo.GuardsOf(GuardianPath))
                yield return guard;
        }

        /// <summary>Those that come in any case, but for the guardian's.</summary>
        public IEnumerable<string> Waves => opens.Append(finale).Concat(script.SelectMany(step => step.waves)).Where(wave => wave != "");

        /// <summary>Nobody where all waves are named, and nobody whose formations are all too hard or too large for the map.</summary>
        private IEnumerable<string> Drawn(float room) => waves > 0 && Waves.Count() >= waves - 1 ? []
            : monsters.Where(name => KindOf(name)!.UpTo(grace).listWavePatternInfo.Exists(formation => formation.wavePatternWeight <= room));

        /// <param name="waves">The guardian's included.</param>
        public ListWaveTypeInfo Groups(int waves) => new()
        {
            numTypesCanBeCreated = new(monsters.Count, monsters.Count),
            listMonsterTypeInfo = monsters.ConvertAll(name => new SecondaryMonsterTypeInfo { monsterTypeInfo = KindOf(name)!.UpTo(grace).LeavingRoom() }),
            listSequenceWave =
            [
                .. opens.Select(name => new WavePatternInfo { wavePatternPath = WaveFolder + name }),
                .. finale == "" ? [] : (WavePatternInfo[])[new() { wavePatternPath = WaveFolder + finale, StartIndex = waves - 2 }],
            ],
        };
    }
}
