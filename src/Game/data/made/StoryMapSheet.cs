using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/battle/story-maps.json: what flies where.</summary>
public sealed class StoryMapSheet : DataAsset
{
    private const string WaveFolder = "battle/waves/";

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

        /// <summary>The guardian comes while the waves go on.</summary>
        public bool ambushes;

        public string GuardianPath => guardian == "" ? "" : WaveFolder + "boss/" + guardian;

        public IEnumerable<IEnemyController.TypeEnemy> Enemies
        {
            get
            {
                foreach (string name in monsters.Concat(NamedKinds))
                    yield return KindOf(name).typeEnemy;
                foreach (var container in GamePlayModeInfo.LoadWave(GuardianPath)?.monsters ?? [])
                    yield return container.defaultPrefab.Get<IEnemyController>().typeEnemy;
            }
        }

        /// <summary>Of waves that the map names; obstacles are nobody.</summary>
        private IEnumerable<string> NamedKinds =>
            from wave in opens.Append(finale).Concat(script.SelectMany(step => step.waves))
            where wave != "" && !wave.Contains('/')
            select wave[(wave.IndexOf('-') + 1)..];

        /// <param name="waves">The guardian's included.</param>
        public ListWaveTypeInfo Groups(int waves) => new()
        {
            numTypesCanBeCreated = new(monsters.Count, monsters.Count),
            listMonsterTypeInfo = monsters.ConvertAll(name => new SecondaryMonsterTypeInfo { monsterTypeInfo = KindOf(name).UpTo(grace) }),
            listSequenceWave =
            [
                .. opens.Select(name => new WavePatternInfo { wavePatternPath = WaveFolder + name }),
                .. finale == "" ? [] : (WavePatternInfo[])[new() { wavePatternPath = WaveFolder + finale, StartIndex = waves - 2 }],
            ],
        };

        private static MonsterTypeInfo KindOf(string name) => Assets.Load<MonsterTypeInfo>("battle/kinds/" + name);
    }
}
