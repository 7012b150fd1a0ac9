#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The dungeons of the three elements. Each stage is flown against time; its score earns the stars.</summary>
public class ShipDungeonV2Info : DataAsset
{
    public const string PATH_FILE = "DataObject/MapSetting/ShipDungeonV2Info";

    public List<ShipDungeonV2TypeInfo> ListDungeonTypeInfo = [];
}

public class ShipDungeonV2TypeInfo
{
    public ICharacterController.Element Element;
    public List<DOShipDungeonV2StageDetail> ListStageDetail = [];
}

public class DOShipDungeonV2StageDetail
{
    public MapInfo map;

    /// <summary>Scores, one for each star.</summary>
    public List<float> StarChallenge = [];

    /// <summary>Seconds.</summary>
    public float timeLimit;

    public int RecommendedShipLevel;

    public List<DungeonPrize> listReward = [];

    public List<int> rewardQuantityByStar = [];

    /// <param name="record">Knows which prizes lie there today.</param>
    public List<WSRewardData> RewardsOf(int stars, ShipDungeonV2DungeonStageData record) =>
    [
        .. listReward.Zip(record.DrawRewards(listReward), (prize, place) => prize.rewardPool[place])
            .Select(item => new WSRewardData(new StackableItemData(item.rewardTypeInfo, (item.customQuantities.Count > 0 ? item.customQuantities : rewardQuantityByStar).ElementAtOrDefault(stars - 1)))),
    ];

    public int StarsOf(float score) => StarChallenge.Count(mark => mark <= score);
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
    public ShipDungeonV2Info ShipDungeonV2Info => Assets.Load<ShipDungeonV2Info>(ShipDungeonV2Info.PATH_FILE);
}

/// <summary>Makes the dungeons from maps of the story, whose waves come by the clock there.</summary>
public sealed class ShipDungeonCatalogue : IAssetSource
{
    private const int Stages = 10;

    /// <summary>Counted from 0: the wrecks are as deep as the story is where they open.</summary>
    private const int FirstMap = 25;

    private const float Seconds = 90, SecondsBetweenWaves = 6;

    /// <summary>Scores where enemies have no levels; they grow as what enemies are worth does.</summary>
    private static readonly float[] marks = [2800, 4200, 6700];

    public object Make(Type type, string path) => path != ShipDungeonV2Info.PATH_FILE ? null : new ShipDungeonV2Info
    {
        ListDungeonTypeInfo =
        [
            .. ICharacterController.Elements.Select((element, dungeon) => new ShipDungeonV2TypeInfo
            {
                Element = element, ListStageDetail = [.. Enumerable.Range(0, Stages).Select(stage => MakeStage(dungeon, stage))],
            }),
        ],
    };

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [ShipDungeonV2Info.PATH_FILE] : [];

    private static DOShipDungeonV2StageDetail MakeStage(int dungeon, int stage)
    {
        var element = ICharacterController.Elements[dungeon];
        int place = FirstMap + stage * (StoryCatalogue.MapCount - FirstMap - ICharacterController.Elements.Count) / (Stages - 1) + dungeon;
        var map = StoryCatalogue.MakeBattle(place);
        map.gamePlayMode = GamePlayMode.ShipDungeon;
        foreach (var part in map.mapDetail.listStagesInfo)
            (part.nextWave, part.secondsToNextWave) = (LimitedStageInfo.NextWave.Timer, SecondsBetweenWaves);
        float worth = 1 + IEnemyController.scoreBonusIncreasementPerLevel * map.mapDetail.hpLevelGenerator.minEnemyHpLevel;
        return new()
        {
            map = map,
            StarChallenge = [.. marks.Select(mark => MathF.Round(mark * worth / 100) * 100)],
            timeLimit = Seconds,
            RecommendedShipLevel = Assets.Load<StorySheet>("story").FittingLevel(place),
            listReward =
            [
                new([new() { rewardTypeInfo = DataHelper.ConvertToShardElementItem(element) }, new() { rewardTypeInfo = ItemInfo.ItemID.medal }]),
                new(DOListShip.Instance.ListShipData.Where(ship => ship.canEnable && ship.element == element)
                    .Select(ship => new DungeonPrizeItem { rewardTypeInfo = ItemInfo.ItemIdFromMountType(ship.mountType), customQuantities = [1 + stage / 3, 2 + stage / 3, 4 + stage / 2] })),
            ],
            rewardQuantityByStar = [2 + stage, 4 + 2 * stage, 6 + 3 * stage],
        };
    }
}
