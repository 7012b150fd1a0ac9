#nullable disable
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

    public List<Chapter> chapters = [];

    public static StoryMapSheet Instance => Assets.Load<StoryMapSheet>("battle/story-maps");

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

        public IEnumerable<MapInfo.EnemyInfo> Enemies
        {
            get
            {
                foreach (string name in monsters.Concat(NamedKinds))
                    yield return new() { monsterType = KindOf(name).typeEnemy };
                if (GamePlayModeInfo.LoadWave(GuardianPath) is not { } wave)
                    yield break;
                foreach (var guard in wave.monsters.Select(container => container.defaultPrefab.Get<IEnemyController>()))
                    yield return new() { monsterType = guard.typeEnemy, element = wave.element != default ? wave.element : guard.element };
            }
        }

        /// <summary>Those that come in any case, but for the guardian's.</summary>
        public IEnumerable<string> Waves => opens.Append(finale).Concat(script.SelectMany(step => step.waves)).Where(wave => wave != "");

        /// <summary>Obstacles and chests are nobody.</summary>
        private IEnumerable<string> NamedKinds => from wave in Waves where !wave.Contains('/') && !wave.EndsWith("-chest", StringComparison.Ordinal) select wave[(wave.IndexOf('-') + 1)..];

        /// <param name="waves">The guardian's included.</param>
        public ListWaveTypeInfo Groups(int waves) => new()
        {
            numTypesCanBeCreated = new(monsters.Count, monsters.Count),
            listMonsterTypeInfo = monsters.ConvertAll(name => new SecondaryMonsterTypeInfo { monsterTypeInfo = KindOf(name).UpTo(grace).LeavingRoom() }),
            listSequenceWave =
            [
                .. opens.Select(name => new WavePatternInfo { wavePatternPath = WaveFolder + name }),
                .. finale == "" ? [] : (WavePatternInfo[])[new() { wavePatternPath = WaveFolder + finale, StartIndex = waves - 2 }],
            ],
        };

        private static MonsterTypeInfo KindOf(string name) => Assets.Load<MonsterTypeInfo>("battle/kinds/" + name);
    }
}
