using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The dungeons of the three elements. Each stage is flown against time; its score earns the stars.</summary>
public class ShipDungeonV2Info : DataAsset
{
    public const string PATH_FILE = "DataObject/MapSetting/ShipDungeonV2Info";

    public List<ShipDungeonV2TypeInfo> ListDungeonTypeInfo = [];

    public override IEnumerable<string> Problems() =>
        from wreck in ListDungeonTypeInfo
        from deck in wreck.ListStageDetail.Index()
        let kinds = deck.Item.map.mapDetail.listStagesInfo[0].listWaveTypeInfo[0].listMonsterTypeInfo.Count
        where deck.Item.scoresWithout.Count != kinds
        select $"{kinds} kinds fly on deck {deck.Index + 1} of the {wreck.Element} wreck, and there are scores for {deck.Item.scoresWithout.Count}: \"workshop fight dives\" finds them";
}

public class ShipDungeonV2TypeInfo
{
    public ICharacterController.Element Element;
    public List<DOShipDungeonV2StageDetail> ListStageDetail = [];
}

public class DOShipDungeonV2StageDetail
{
    public MapInfo map;

    /// <summary>Scores, one for each star: what a good pilot makes of those who fly here today.</summary>
    public List<float> StarChallenge = [];

    /// <summary>What such a pilot scores on days when this or that one of the map's kinds stays away, and the stars' shares of it.</summary>
    public List<float> scoresWithout = [], stars = [];

    /// <summary>Seconds.</summary>
    public float timeLimit;

    public int RecommendedShipLevel;

    /// <summary>Guns of these elements hit harder here.</summary>
    public List<ShipDungeonV2Effect> AttackModifier = [];

    public List<DungeonPrize> listReward = [];

    public List<int> rewardQuantityByStar = [];

    private List<ListWaveTypeInfo>? allKinds;
    private List<MapInfo.EnemyInfo> allFoes;
    private List<List<int>>? drawn;

    /// <summary>Those that fly here today, in the map's waves and in what the screens tell of it.</summary>
    /// <param name="record">Knows which ones were drawn.</param>
    public void MeetKinds(ShipDungeonV2DungeonStageData record)
    {
        var stage = map.mapDetail.listStagesInfo[0];
        if (allKinds == null)
            (allKinds, allFoes) = (stage.listWaveTypeInfo, map.listEnemyInfo);
        if (drawn == record.DrawKinds(allKinds))
            return;
        drawn = record.ListMonsterTypeIndexGenerated;
        stage.listWaveTypeInfo = [.. allKinds.Zip(drawn, static (group, places) => group.Only(places))];
        var away = allKinds.SelectMany(StoryMapSheet.KindsOf).Except(stage.listWaveTypeInfo.SelectMany(StoryMapSheet.KindsOf)).ToHashSet();
        map.listEnemyInfo = allFoes.FindAll(foe => !away.Contains(foe.monsterType));
        SetMarks(drawn[0]);
    }

    /// <param name="record">Knows which prizes lie there today.</param>
    public List<WSRewardData> RewardsOf(int stars, ShipDungeonV2DungeonStageData record) =>
    [
        .. listReward.Zip(record.DrawRewards(listReward), (prize, place) => prize.rewardPool[place])
            .Select(item => new WSRewardData(new StackableItemData(
                item.rewardTypeInfo, (item.customQuantities.Count > 0 ? item.customQuantities : rewardQuantityByStar).ElementAtOrDefault(stars - 1)))),
    ];

    /// <summary>Each kind has its part in the score, however many of them come.</summary>
    /// <param name="kinds">Places in the map's list.</param>
    public void SetMarks(IEnumerable<int> kinds)
    {
        float score = scoresWithout.Sum() - (scoresWithout.Count - 1) * kinds.Select(kind => scoresWithout.ElementAtOrDefault(kind)).DefaultIfEmpty().Average();
        StarChallenge = stars.ConvertAll(share => MathF.Round(share * score / 100) * 100);
    }

    /// <param name="promise">Of a dive that has begun: what its day asked for holds.</param>
    public int StarsOf(float score, BattlePromise? promise = null) => (promise is { Marks.Count: > 0 } ? promise.Marks : StarChallenge).Count(mark => mark <= score);
}

public class ShipDungeonV2Effect
{
    public ICharacterController.Element Element;

    /// <summary>Of the damage.</summary>
    public float Percent;
}

/// <summary>One of these lies in the stage, each day another one.</summary>
public class DungeonPrize
{
    public List<DungeonPrizeItem> rewardPool = [];

    public DungeonPrize()
    {
    }

    public DungeonPrize(IEnumerable<DungeonPrizeItem> items) => rewardPool = [.. items];
}

public class DungeonPrizeItem
{
    public ItemInfo.ItemID rewardTypeInfo;

    /// <summary>One for each star; empty for the stage's own numbers.</summary>
    public List<int> customQuantities = [];
}

public partial class GameInformation
{
    public ShipDungeonV2Info ShipDungeonV2Info => Assets.Load<ShipDungeonV2Info>(ShipDungeonV2Info.PATH_FILE)!;
}

/// <summary>The author's lines of assets/data/battle/wrecks.json.</summary>
public sealed class WreckSheet : DataAsset
{
    /// <summary>That a dive lasts, and from one wave to the next.</summary>
    public float seconds, secondsBetweenWaves;

    /// <summary>The map of the story that the first deck is made of, counted from 0: the wrecks are as deep as the story is where they open.</summary>
    public int firstMap;

    /// <summary>How many kinds of the map stay away, each day others. Two always come.</summary>
    public int kindsAway;

    /// <summary>More damage, in percent, for the element that beats those of the wreck.</summary>
    public float favour;

    /// <summary>Where each wreck lies, whatever its maps look like in the story.</summary>
    public Dictionary<ICharacterController.Element, string> skies = [];

    /// <summary>Decks, counted from 1, with a rule of their own.</summary>
    public Dictionary<UITrialInfo.TrialType, List<int>> trials = [];

    /// <summary>What each star asks for, as a share of a good pilot's score.</summary>
    public List<float> stars = [];

    /// <summary>
    /// Of a good pilot with a fitting ship, deck by deck, where enemies have no levels; the scores grow as what enemies are worth does.
    /// One for each kind of the deck, on days when it stays away. Found by "workshop fight dives".
    /// </summary>
    public Dictionary<ICharacterController.Element, List<List<float>>> scores = [];
}

/// <summary>Makes the dungeons from maps of the story, whose waves come by the clock there.</summary>
public sealed class ShipDungeonCatalogue : IAssetSource
{
    internal static WreckSheet Sheet => Assets.Load<WreckSheet>("battle/wrecks")!;

    /// <summary>How much more than without levels the enemies of a map are worth.</summary>
    public static float WorthOf(MapInfo map) => 1 + IEnemyController.scoreBonusIncreasementPerLevel * map.mapDetail.hpLevelGenerator.minEnemyHpLevel;

    public object? Make(Type type, string path) => path != ShipDungeonV2Info.PATH_FILE ? null : new ShipDungeonV2Info
    {
        ListDungeonTypeInfo =
        [
            .. ICharacterController.Elements.Select((element, dungeon) => new ShipDungeonV2TypeInfo
            {
                Element = element, ListStageDetail = [.. Sheet.scores[element].Select((kinds, stage) => MakeStage(dungeon, stage, kinds))],
            }),
        ],
    };

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [ShipDungeonV2Info.PATH_FILE] : [];

    private static DOShipDungeonV2StageDetail MakeStage(int dungeon, int stage, List<float> scoresWithout)
    {
        var element = ICharacterController.Elements[dungeon];
        int last = StoryCatalogue.MapCount - ICharacterController.Elements.Count;
        int place = Sheet.firstMap + stage * (last - Sheet.firstMap) / Math.Max(Sheet.scores[element].Count - 1, 1) + dungeon;
        var map = StoryCatalogue.MakeBattle(place, GamePlayMode.ShipDungeon);
        // Its guardian would come when the time is nearly over.
        map.listEnemyInfo =
        [
            .. map.listEnemyInfo.Where(enemy => GameInformation.instance.monsterInfos.FindByMonsterID(enemy.monsterType) is not { isBoss: true })
                .Select(enemy => new MapInfo.EnemyInfo { monsterType = enemy.monsterType, element = element }),
        ];
        foreach (var part in map.mapDetail.listStagesInfo)
        {
            (part.nextWave, part.secondsToNextWave) = (LimitedStageInfo.NextWave.Timer, Sheet.secondsBetweenWaves);
            (part.pathWaveBoss, part.numWaveToFightBoss) = ("", (int)(Sheet.seconds / Sheet.secondsBetweenWaves) + 2);
            (part.pathBg, part.backgroundDecorParticleType) = (Sheet.skies[element], default);
            foreach (var group in part.listWaveTypeInfo)
                group.numTypesCanBeCreated.min = group.numTypesCanBeCreated.max = Math.Max(group.listMonsterTypeInfo.Count - Sheet.kindsAway, 2);
        }
        map.armoredMonster = HasTrial(UITrialInfo.TrialType.ArmoredMonster);
        map.boostElemental = HasTrial(UITrialInfo.TrialType.ElementalIncrease);
        map.increaseResistanceCold = HasTrial(UITrialInfo.TrialType.ResistanceFreeze);
        map.increasePoisonResistance = HasTrial(UITrialInfo.TrialType.ResistancePoison);
        var made = new DOShipDungeonV2StageDetail
        {
            map = map,
            scoresWithout = scoresWithout.ConvertAll(score => score * WorthOf(map)),
            stars = Sheet.stars,
            timeLimit = Sheet.seconds,
            RecommendedShipLevel = StorySheet.Instance.FittingLevel(place),
            AttackModifier = [new() { Element = ICharacterController.Elements.First(other => IBulletInfo.Advantage(other, element) > 0), Percent = Sheet.favour }],
            listReward =
            [
                new([new() { rewardTypeInfo = DataHelper.ConvertToShardElementItem(element) }, new() { rewardTypeInfo = ItemInfo.ItemID.medal }]),
                new(DOListShip.Instance.ListShipData.Where(ship => ship.canEnable && ship.element == element)
                    .Select(ship => new DungeonPrizeItem { rewardTypeInfo = ItemInfo.ItemIdFromMountType(ship.mountType), customQuantities = [1 + stage / 3, 2 + stage / 3, 4 + stage / 2] })),
            ],
            rewardQuantityByStar = [2 + stage, 4 + 2 * stage, 6 + 3 * stage],
        };
        made.SetMarks(Enumerable.Range(0, scoresWithout.Count));
        return made;

        bool HasTrial(UITrialInfo.TrialType trial) => Sheet.trials.GetValueOrDefault(trial)?.Contains(stage + 1) == true;
    }
}
