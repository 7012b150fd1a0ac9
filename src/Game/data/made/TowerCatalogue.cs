using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Makes the tower of trials from maps of the story: each floor is one of two, and tougher than the one below.</summary>
public sealed class TowerCatalogue : IAssetSource
{
    private const int Floors = 12;
    private const int MapsOfFloor = 2;

    /// <summary>Each so many-th floor has nobody but bosses, who bring more gold.</summary>
    private const int FloorsToBosses = 4, BossesOfFloor = 3;

    private const float GoldOfBosses = 1.5f;

    /// <summary>Kinds of them on the first floor, and the first wave that can be one.</summary>
    private const int FirstObstacles = 2, FirstWaveOfObstacles = 4;

    /// <summary>The share of a wave's monsters that may be left when the next one comes: up there nobody waits.</summary>
    private const float LeftOnHighFloors = 0.4f;

    /// <summary>Levels of hit points on the first and the last floor, in those of the story's map that the player has won last.</summary>
    private const float FirstScale = 1.1f, LastScale = 1.7f;

    /// <summary>The same for the bosses, in the time that the story's guardians stand; where three come, each has less.</summary>
    private const float FirstBoss = 0.7f, LastBoss = 1.2f, OneOfSeveral = 0.6f;

    /// <summary>Speed of enemies, as in the story: 100 is full speed.</summary>
    private const float FirstAttack = 50, LastAttack = 85;

    /// <summary>Shards for a drone that the player chooses, of another element below each boss.</summary>
    private static readonly ItemInfo.ItemID[] Wishes = [ItemInfo.ItemID.Wishful_DroneShard_Fire, ItemInfo.ItemID.Wishful_DroneShard_Wood, ItemInfo.ItemID.Wishful_DroneShard_Water];

    public object? Make(Type type, string path)
    {
        if (path != MapTowerOfTrialsInfo.PATH_FILE)
            return null;
        var tower = new MapTowerOfTrialsInfo
        {
            nameTerm = "Events/Tower_Title",
            descriptionTerm = "Events/Tower_Desc",
            diamondForRevive = [10, 20, 30],
        };
        for (int floor = 0; floor < Floors; floor++)
        {
            var pool = new PoolIdMapTowerOfTrialsInfo();
            for (int i = 0; i < MapsOfFloor; i++)
            {
                pool.mapId.Add(tower.listMapInfo.Count);
                tower.listMapInfo.Add(MakeMap(floor, i));
            }
            tower.poolIdInfo.Add(pool);
        }
        return tower;
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [MapTowerOfTrialsInfo.PATH_FILE] : [];

    private static MapInfo MakeMap(int floor, int variant)
    {
        int place = floor * MapsOfFloor + variant;
        bool isBossFloor = floor % FloorsToBosses == FloorsToBosses - 1;
        var map = StoryCatalogue.MakeBattle(place, GamePlayMode.TowerOfTrials);
        map.staminaCost = 1;
        float height = floor / (Floors - 1f);
        map.mapDetail.hpLevelGenerator.HPScale = float.Lerp(FirstScale, LastScale, height);
        map.mapDetail.toughnessOfBoss = float.Lerp(FirstBoss, LastBoss, height) * (isBossFloor ? OneOfSeveral : 1);
        int attack = (int)float.Lerp(FirstAttack, LastAttack, height);
        (map.mapDetail.atkLevelGenerator.minEnemyAttackLevel, map.mapDetail.atkLevelGenerator.maxEnemyAttackLevel) = (attack, attack + 20);
        map.mapDetail.percentMonsterToFinishWave = floor < Floors / 2 ? 0 : LeftOnHighFloors;
        if (isBossFloor)
            LeaveOnlyBosses(map, place);
        else
            Obstruct(map.mapDetail.listStagesInfo[0], floor);
        foreach (var stage in map.mapDetail.listStagesInfo)
            stage.listBossID = GuardiansUpTo(place);
        map.rewards =
        [
            new(new StackableItemData(ItemInfo.ItemID.gold, 0, "0.3")),
            new(new StackableItemData(ItemInfo.ItemID.medal, 10 + 2 * floor)),
            new(isBossFloor ? new StackableItemData(ItemInfo.ItemID.petEgg2, 1) : PrizeOf(floor)),
        ];
        return map;
    }

    /// <summary>Crystals, and on some floors what is hard to find elsewhere.</summary>
    private static StackableItemData PrizeOf(int floor) =>
        floor == Floors - 2 ? new(ItemInfo.ItemID.Upgrade_Equipment_Ticket_3, 1)
        : floor % FloorsToBosses == 1 ? new(Wishes[floor / FloorsToBosses % Wishes.Length], 3)
        : new(ItemInfo.ItemID.Random_Shard_Element, 8 + 5 * floor);

    /// <summary>One after the other, each under the sky of another chapter, and nobody else.</summary>
    private static void LeaveOnlyBosses(MapInfo map, int place)
    {
        map.listEnemyInfo.Clear();
        map.mapDetail.multiGoldStageAllBossInTower = GoldOfBosses;
        map.mapDetail.listStagesInfo =
            [.. Enumerable.Range(1, BossesOfFloor).Select(i => StoryCatalogue.MakeBattle(place * i / BossesOfFloor, GamePlayMode.TowerOfTrials).mapDetail.listStagesInfo[0])];
        foreach (var stage in map.mapDetail.listStagesInfo)
            stage.numWaveToFightBoss = 1;
    }

    /// <summary>Some waves of the stage are obstacles: one of those that the story has shown, more and wilder ones from floor to floor.</summary>
    private static void Obstruct(LimitedStageInfo stage, int floor)
    {
        var known = StoryMapSheet.Instance.Obstacles.Take(FirstObstacles + floor);
        var kind = new MonsterTypeInfo { listWavePatternInfo = [.. known.Select(wave => new WavePatternInfo { wavePatternPath = wave })] };
        stage.listWaveTypeInfo.Add(new() { listMonsterTypeInfo = [new() { monsterTypeInfo = kind }] });
        stage.listObstacleTypeInfo = [kind];
        (stage.minIndexForObstacle, stage.maxIndexForObstacle) = (FirstWaveOfObstacles, stage.numWaveToFightBoss - 2);
        stage.numWaveHasObstacle = floor < Floors / 2 ? 1 : 2;
    }

    /// <summary>Whoever has guarded a map of the story so far.</summary>
    private static List<int> GuardiansUpTo(int place) =>
        [.. StoryMapSheet.Instance.chapters.SelectMany(chapter => chapter.maps).Take(place + 1).Select(map => BossWaves.NumberOf(map.GuardianPath)).Distinct()];
}
