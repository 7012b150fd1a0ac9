using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/story.json.</summary>
public sealed class StorySheet : DataAsset
{
    public static StorySheet Instance => Assets.Load<StorySheet>("story")!;

    [Limits(1, 100)]
    public int mapsInChapter = 5;

    /// <summary>Of every map, its boss's included.</summary>
    public int waves = 13;

    // What changes along the way: [map, value] from map to map, the first map is 1.

    public List<Vector2> toughness = [];

    /// <summary>Speed of enemies: 100 is full speed.</summary>
    public List<Vector2> attackLevel = [];

    /// <summary>How crowded the waves are.</summary>
    public List<Vector2> density = [];

    /// <summary>Levels of a ship that fits: those that a new player reaches there.</summary>
    public List<Vector2> shipLevel = [];

    /// <summary>[level, stars]: what ships of a level have.</summary>
    public List<Vector2> shipStars = [];

    /// <summary>By the place in a chapter, times the gold of its first clear: what is hard pays for an upgrade.</summary>
    public List<float> pay = [];

    // For the first clear.
    public List<Vector2> gold = [];
    public List<Vector2> exp = [];

    /// <summary>That a battle costs, chapter by chapter; the last one holds on.</summary>
    public List<int> fuel = [5];

    /// <summary>Diamonds for each star that a map gives after its first clear.</summary>
    public int laterStar;

    /// <summary>In the chest for the stars of side isles, besides diamonds; chapter after chapter, over and over.</summary>
    public List<string> sideChests = [];

    /// <summary>Maps, counted from 1, above which the world map ends until they are won.</summary>
    public List<int> horizons = [];

    public List<Chapter> chapters = [];

    /// <summary>Enemies grow with the ships that fit their maps.</summary>
    public int HpLevel(int map, float toughness)
    {
        float growth = StrengthOf(FittingLevel(map)) / StrengthOf(FittingLevel(0));
        return Math.Max((int)MathF.Round((growth * toughness - 1) / IEnemyController.hpIncreasementPerLevel), 1);
    }

    /// <summary>Smooth: no map is much harder than the one before because ships get a star there.</summary>
    private float StrengthOf(int level)
    {
        float stars = Between(shipStars, level), more = stars - (int)stars;
        float growth = (1 - more) * MountData.GrowthValue((int)stars) + (more > 0 ? more * MountData.GrowthValue((int)stars + 1) : 0);
        return 1 + growth * level / 100;
    }

    /// <summary>How much longer than in the first map a fitting ship needs for the same enemy.</summary>
    public float ToughnessOf(int map) => At(toughness, map) * OwnToughness(map);

    public float OwnToughness(int map) => Own(chapters[map / mapsInChapter].toughness, map);

    /// <summary>How many times as long this guardian stands as others would here.</summary>
    public float OwnGuardians(int map) => Own(chapters[map / mapsInChapter].guardians, map);

    public float AttackOf(int map) => At(attackLevel, map) * Own(chapters[map / mapsInChapter].attack, map);

    public int MapCount => chapters.Count * mapsInChapter;

    public float GoldOf(int map) => At(gold, map) * pay[map % mapsInChapter];

    public int FuelOf(int map) => fuel[Math.Min(map / mapsInChapter, fuel.Count - 1)];

    public int FittingLevel(int map) => (int)MathF.Round(At(shipLevel, map));

    public int FittingStars(int level) => Math.Max((int)Between(shipStars, level), MountData.LevelEvolutionAt(level));

    private float Own(List<float> ofChapter, int map) => ofChapter.Count > 0 ? ofChapter[map % mapsInChapter] : 1;

    /// <param name="map">From 0.</param>
    public static float At(List<Vector2> points, int map) => Between(points, map + 1);

    /// <summary>Straight from one point to the next; the last value holds on.</summary>
    private static float Between(List<Vector2> points, int place)
    {
        int next = points.FindIndex(point => point.X > place);
        if (next <= 0)
            return next == 0 ? points[0].Y : points[^1].Y;
        Vector2 from = points[next - 1], to = points[next];
        return from.Y + (to.Y - from.Y) * (place - from.X) / (to.X - from.X);
    }

    public sealed class Chapter
    {
        public string name = "", about = "";

        /// <summary>Names of its maps.</summary>
        public List<string> maps = [];

        /// <summary>Of each map's enemies, times the story's: some kinds are there for longer than others.</summary>
        public List<float> toughness = [];

        // Found by "workshop fight tune", so that a hard map is followed by one that lets the player feel what is new.

        /// <summary>How many times as long each map's guardian stands as others would there.</summary>
        public List<float> guardians = [];

        /// <summary>Speed of each map's enemies, times the story's.</summary>
        public List<float> attack = [];

        /// <summary>That open it.</summary>
        public int stars;

        /// <summary>For the first clear of each map, besides gold, diamonds and experience: "item:quantity" joined by ",".</summary>
        public List<string> rewards = [];

        /// <summary>In its three chests, besides diamonds.</summary>
        public List<string> chests = [];

        /// <summary>The stages on side isles, each harder than the one before, with what they give: "item:quantity" joined by ",".</summary>
        public List<string> extras = [];

        /// <summary>What waits there, see <see cref="SideIsleSheet"/>.</summary>
        public List<string> extraKinds = [];

        /// <summary>Of their enemies, times that of their kind.</summary>
        public List<float> extraToughness = [];

        /// <summary>The ship that its middle map lends to everybody.</summary>
        public IMountInfo.MountType lends;

        /// <summary>The only ship that may fly to the last of the stages beside it: one that the story has brought a moment ago.</summary>
        public IMountInfo.MountType welcomes;

        /// <summary>Lies on the way to its last map.</summary>
        public string wayside = "";

        /// <summary>Drawn once when the chapter opens; see <see cref="RewardPool"/>.</summary>
        public string welcome = "";

        /// <summary>Raise it when everybody shall have the new one, also who has claimed a former one.</summary>
        public int welcomeVersion;
    }
}

/// <summary>Makes the story's table of chapters and all its maps from the story sheet.</summary>
public sealed class StoryCatalogue : IAssetSource
{
    /// <summary>The places in a chapter of the map that lends a ship, and of the map before a reward.</summary>
    private const int LentPlace = 2, WaysidePlace = 3;

    /// <summary>The places in a chapter of the maps with a side isle.</summary>
    private static readonly int[] extraPlaces = [0, 1];

    /// <summary>Canvas units between a map and the end of the world map above it.</summary>
    private const float HorizonAbove = 420;

    /// <summary>That good pilots win in a map, on average: the chests ask for them.</summary>
    private const float StarsOfPilots = 2.4f;

    /// <summary>As above: side isles are harder.</summary>
    private const float StarsOfSideIsles = 2;

    /// <summary>Waves by which an ambush makes a map longer: its guardian takes no time of its own.</summary>
    private const int WavesOfAmbush = 3;

    private const string MapPath = "DataObject/MapSetting/StoryMode/Info/Info_MapStoryMode_";

    private static StorySheet Sheet => StorySheet.Instance;

    public object? Make(Type type, string path)
    {
        if (path == MapStoryModeInfo.PATH_FILE)
            return MakeTable();
        return path.StartsWith(MapPath, StringComparison.Ordinal) && int.TryParse(path[MapPath.Length..], out int map) && map < MapCount ? MakeMap(map) : null;
    }

    public IEnumerable<string> Paths(Type type) =>
        type == typeof(DataAsset) ? [MapStoryModeInfo.PATH_FILE, .. Enumerable.Range(0, MapCount).Select(map => MapPath + map.ToString("00"))] : [];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder)
    {
        for (int i = 0; folder == "Story" && i < Sheet.chapters.Count; i++)
        {
            yield return new($"Chapter{i + 1}_Name", Sheet.chapters[i].name);
            yield return new($"Chapter{i + 1}_About", Sheet.chapters[i].about);
            for (int map = 0; map < Sheet.mapsInChapter; map++)
                yield return new($"Map{i * Sheet.mapsInChapter + map + 1}_Name", Sheet.chapters[i].maps.ElementAtOrDefault(map) ?? "");
        }
        foreach (var (kind, isle) in folder == "Story" ? SideIsleSheet.Instance.isles : [])
        {
            yield return new($"Isle_{kind}", isle.name);
            yield return new($"Isle_{kind}_About", isle.about);
        }
    }

    internal static int MapCount => Sheet.MapCount;

    private static MapStoryModeInfo MakeTable()
    {
        var sheet = Sheet;
        var table = new MapStoryModeInfo { listLimitScroll = sheet.horizons.ConvertAll(map => new LimitScrollMap { LimitStage = map - 1, OffsetY = HorizonAbove }) };
        int extras = 0;
        for (int i = 0; i < sheet.chapters.Count; i++)
        {
            int first = i * sheet.mapsInChapter;
            var stage = new StageMapStoryModeInfo
            {
                nameTerm = $"Story/Chapter{i + 1}_Name",
                descriptionTerm = $"Story/Chapter{i + 1}_About",
                starNeedUnlockStage = sheet.chapters[i].stars,
                instantRewardPool = sheet.chapters[i].welcome,
                instantRewardVersion = sheet.chapters[i].welcomeVersion,
                ShowStageLockerPortal = true,
            };
            for (int map = first; map < first + sheet.mapsInChapter; map++)
            {
                stage.mapInfoPath.Add($"Info_MapStoryMode_{map:00}");
                stage.metaDataInfos.Add(MapInfoMetaData.Of(Surround(new(), map, _ => new())));
            }
            // A chest for each third of the chapter's stars.
            for (int chest = 1; chest <= 3; chest++)
            {
                int stars = (int)MathF.Round((first + chest * sheet.mapsInChapter / 3) * StarsOfPilots);
                stage.ListRewardChest.Add(new(stars,
                [
                    new(new StackableItemData(ItemInfo.ItemID.diamond, 5 + 5 * chest)),
                    .. ReadRewards(sheet.chapters[i].chests, chest - 1),
                ]));
            }
            extras += sheet.chapters[i].extras.Count;
            if (sheet.chapters[i].extras.Count > 0)
                stage.ListRewardExtraChest.Add(new(
                    (int)(extras * StarsOfSideIsles), [new(new StackableItemData(ItemInfo.ItemID.diamond, 20)), .. ReadRewards(sheet.sideChests, i % sheet.sideChests.Count)]));
            table.listStageInfo.Add(stage);
        }
        return table;
    }

    private static MapInfo MakeMap(int map)
    {
        var info = Surround(MakeBattle(map), map, extra => MakeExtra(map, extra, ReadRewards(Sheet.chapters[map / Sheet.mapsInChapter].extras, extra)));
        foreach (var battle in info.MapExtraInfos.Prepend(info))
        {
            battle.mapDetail.toughnessOfBoss = StorySheet.At(StoryMapSheet.Instance.toughnessOfGuardians, map) * (battle == info ? Sheet.OwnGuardians(map) : 1);
            if (battle.mapDetail.miniBossConfig is { } ambush)
                ambush.toughness = battle.mapDetail.toughnessOfBoss;
            battle.mapDetail.patienceOfEnemies = StorySheet.At(StoryMapSheet.Instance.patienceOfEnemies, map);
        }
        if (StoryMapSheet.Instance.BonusAfter(map, Sheet.mapsInChapter) is { Count: > 0 } bonus)
            info.mapDetail.bonusStageConfig = new() { Enable = true, listBonusWaves = bonus };
        return info;
    }

    /// <summary>Adds what lies beside a map. The table of chapters tells of it without making any waves.</summary>
    private static MapInfo Surround(MapInfo info, int map, Func<int, MapInfo> makeExtra)
    {
        var chapter = Sheet.chapters[map / Sheet.mapsInChapter];
        int place = map % Sheet.mapsInChapter;
        if (Array.IndexOf(extraPlaces, place) is >= 0 and var extra && extra < chapter.extras.Count)
        {
            string kind = chapter.extraKinds[extra];
            var isle = SideIsleSheet.Instance.isles[kind];
            var beside = makeExtra(extra);
            (beside.nameTerm, beside.sign, beside.category) = ($"Story/Isle_{kind}", isle.sign ?? GameInformation.instance.mapInfoData.GetUIMapInfo(isle.style)?.spriteAvatar, isle.category);
            info.MapExtraInfos = [beside];
            if (extra == chapter.extras.Count - 1)
                beside.ShipRequired = chapter.welcomes;
            // A surprise for a ship that the player does not know yet.
            beside.HideWhenNotUnlocked = beside.ShipRequired != IMountInfo.MountType.None;
        }
        if (place == LentPlace)
            info.ShipTrialType = chapter.lends;
        if (place == WaysidePlace)
            info.nextNodeRewards = ItemText.ReadRewards(chapter.wayside);
        return info;
    }

    private static MapInfo MakeExtra(int map, int extra, List<WSRewardData> rewards)
    {
        var isle = SideIsleSheet.Instance.isles[Sheet.chapters[map / Sheet.mapsInChapter].extraKinds[extra]];
        float toughness = StorySheet.At(Sheet.toughness, map) * Sheet.chapters[map / Sheet.mapsInChapter].extraToughness[extra];
        var info = MakeBattle(map, isle.PlansBeside(map, Sheet.mapsInChapter), isle.waves, toughness, StorySheet.At(Sheet.attackLevel, map));
        info.IsLastOfChapter = false;
        // As much gold as the hard maps of the chapter.
        info.rewards = [new(new StackableItemData(ItemInfo.ItemID.gold, InTens(StorySheet.At(Sheet.gold, map) * Sheet.pay.Max()))), .. rewards];
        isle.Change(info, map);
        return info;
    }

    /// <summary>The same battle in another mode. There its guardian always waits at the end, and nobody ambushes.</summary>
    internal static MapInfo MakeBattle(int map, GamePlayMode mode)
    {
        var info = MakeBattle(map);
        info.gamePlayMode = mode;
        if (info.mapDetail.miniBossConfig is { } ambush)
        {
            var last = info.mapDetail.listStagesInfo[^1];
            (last.pathWaveBoss, last.numWaveToFightBoss) = (ambush.pathToMiniBoss, last.numWaveToFightBoss - WavesOfAmbush);
            info.mapDetail.miniBossConfig = null;
        }
        return info;
    }

    /// <summary>A map without what hangs on it. Made anew each time.</summary>
    private static MapInfo MakeBattle(int map)
    {
        var flown = StoryMapSheet.Instance.chapters[map / Sheet.mapsInChapter];
        var plan = flown.maps[map % Sheet.mapsInChapter];
        return MakeBattle(map, [(flown, plan)], plan.waves > 0 ? plan.waves : Sheet.waves, Sheet.ToughnessOf(map), Sheet.AttackOf(map));
    }

    /// <param name="plans">One for each stage of the battle, and the chapter whose sky it has.</param>
    private static MapInfo MakeBattle(int map, List<(StoryMapSheet.Chapter Home, StoryMapSheet.Map Plan)> plans, int waves, float toughness, float attack)
    {
        var sheet = Sheet;
        var chapter = sheet.chapters[map / sheet.mapsInChapter];
        var first = plans[0].Plan;
        waves += first.ambushes ? WavesOfAmbush : 0;
        int hp = sheet.HpLevel(map, toughness);
        float density = StorySheet.At(sheet.density, map), mostDensity = density * 1.6f;
        return new()
        {
            gamePlayMode = GamePlayMode.StoryMode,
            staminaCost = sheet.FuelOf(map),
            IsLastOfChapter = map % sheet.mapsInChapter == sheet.mapsInChapter - 1,
            listEnemyInfo = [.. plans.SelectMany(stage => stage.Plan.Enemies(mostDensity)).DistinctBy(static enemy => enemy.monsterType)],
            rewards =
            [
                new(new StackableItemData(ItemInfo.ItemID.gold, InTens(sheet.GoldOf(map)))),
                new(new StackableItemData(ItemInfo.ItemID.diamond, 3)),
                new(new StackableItemData(ItemInfo.ItemID.exp, InTens(StorySheet.At(sheet.exp, map)))),
                .. ReadRewards(chapter.rewards, map % sheet.mapsInChapter),
            ],
            mapDetail = new()
            {
                hpLevelGenerator = { minEnemyHpLevel = hp, maxEnemyHpLevel = (int)(hp * 1.2f) + 10, k = 0.1f },
                atkLevelGenerator = { minEnemyAttackLevel = (int)attack, maxEnemyAttackLevel = (int)attack + 20, k = 0.1f },
                weightLimitGenerator = { minDensityLimit = density, maxDensityLimit = mostDensity, k = 0.15f },
                // A chapter ends with a shower of gold.
                goldCollectConfig = { Enable = map % sheet.mapsInChapter == sheet.mapsInChapter - 1, pathsWaveGoldCollect = [.. FormationSheet.GoldPaths] },
                miniBossConfig = first.ambushes ? new() { pathToMiniBoss = first.GuardianPath, rangeWaveSpawn = new(waves - 5, waves - 3) } : null,
                listStagesInfo = plans.ConvertAll(stage => new LimitedStageInfo
                {
                    numWaveToFightBoss = waves, pathWaveBoss = stage.Plan.ambushes ? "" : stage.Plan.GuardianPath,
                    pathBg = stage.Plan.sky != "" ? stage.Plan.sky : stage.Home.sky, backgroundDecorParticleType = stage.Home.air,
                    listWaveTypeInfo = [stage.Plan.Groups(waves)], overideStage = stage.Plan.script,
                }),
            },
        };
    }

    private static List<WSRewardData> ReadRewards(List<string> lines, int place) => ItemText.ReadRewards(lines.ElementAtOrDefault(place));

    private static int InTens(float value) => (int)MathF.Round(value / 10) * 10;
}
