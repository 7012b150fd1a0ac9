using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A map as the player picks it. <see cref="mapDetail"/> is what happens in it.</summary>
public class MapInfo : DataAsset
{
    public enum StyleMap
    {
        Normal,

        /// <summary>The ship's hit points burn away and nobody fires.</summary>
        BurningLife,
    }

    public GamePlayMode gamePlayMode = GamePlayMode.None;

    /// <summary>Of a stage beside a map of the story.</summary>
    public string nameTerm = "";

    /// <summary>Of such a stage: its sign on the world map.</summary>
    public Picture? sign;

    public StyleMap styleMap;
    public GameSetting.EGameCategory category;
    public bool HideWhenNotUnlocked;
    public int staminaCost = 1;
    private IMountInfo.MountType _shipTrialType;
    private IMountInfo.MountType _shipRequired;

    /// <summary>What the screens tell of; bosses come last.</summary>
    public List<EnemyInfo> listEnemyInfo = [];

    /// <summary>The boss is shown on the world map.</summary>
    public bool IsLastOfChapter;

    public MapDetail mapDetail;

    [MayBeEmpty]
    public List<MapInfo> MapExtraInfos = [];

    /// <summary>For the first clear. <see cref="GetRewards"/> tells what the player really gets.</summary>
    public List<WSRewardData> rewards = [];

    public bool armoredMonster;
    public bool boostElemental;
    public bool increaseResistanceCold;
    public bool increasePoisonResistance;

    [MayBeEmpty]
    public List<WSRewardData> nextNodeRewards = [];

    /// <summary>Beside a map of the expedition; null where there is none.</summary>
    public RewardUnlockInfo? chestReward;

    private List<ICharacterController.Element>? elements;

    /// <summary>What the stage's card promises and its waves keep: those of the enemies that are told of.</summary>
    public IReadOnlyList<ICharacterController.Element> Elements =>
        elements ??= [.. ICharacterController.Elements.Where(element => listEnemyInfo.Exists(enemy =>
            (enemy.element != default ? enemy.element : GameInformation.instance.monsterInfos.FindByMonsterID(enemy.monsterType)?.element) == element))];

    /// <summary>The boss, or who comes last, and of which element. No kind for a map that tells of nobody.</summary>
    public (MonsterInfoItem? Kind, ICharacterController.Element Element) Leader
    {
        get
        {
            var foes = listEnemyInfo.ConvertAll(enemy => (Kind: GameInformation.instance.monsterInfos.FindByMonsterID(enemy.monsterType), enemy.element));
            var (kind, element) = foes.FindLast(foe => foe.Kind is { isBoss: true }) is { Kind: not null } boss ? boss : foes.FindLast(foe => foe.Kind != null);
            return (kind, element != default || kind == null ? element : kind.element);
        }
    }

    /// <summary>Lent for the battle.</summary>
    public IMountInfo.MountType ShipTrialType { get => _shipTrialType; set => _shipTrialType = value; }

    public IMountInfo.MountType ShipRequired { get => _shipRequired; set => _shipRequired = value; }

    /// <summary>Who comes in the wave of a boss.</summary>
    public static IEnumerable<EnemyInfo> GuardsOf(string wavePath) => GamePlayModeInfo.LoadWave(wavePath) is not { } wave ? []
        : from container in wave.monsters
          let guard = container.defaultPrefab.Get<IEnemyController>()
          select new EnemyInfo { monsterType = guard.TypeOnCards, element = wave.element != default ? wave.element : guard.element };

    /// <summary>Where bosses are drawn: these come, one at the end of each stage, and the screens tell of them.</summary>
    public void MeetBosses(List<int>? drawn)
    {
        mapDetail.SetRandomBoss(drawn);
        listEnemyInfo =
        [
            .. listEnemyInfo.Where(enemy => enemy.monsterType < IEnemyController.TypeEnemy.Boss01),
            .. mapDetail.listStagesInfo.SelectMany(stage => GuardsOf(stage.GetPathWaveBossByBossIDRandom())).DistinctBy(static guard => guard.monsterType),
        ];
        elements = null;
    }

    /// <summary>Tokens of the wheel are left out as long as there is no wheel.</summary>
    public List<WSRewardData> GetRewards()
    {
        var useful = rewards.FindAll(reward => DataManager.Instance?.playerData.HasNoUseFor(reward) != true);
        return gamePlayMode != GamePlayMode.None && BattleMode.Of(gamePlayMode).FollowsTheStory ? useful.ConvertAll(reward => reward.ConvertIfGold())
            : GameInformation.instance.IsEnableGachaWheel() ? useful
            : useful.FindAll(reward => reward.item?.infoId != ItemInfo.ItemID.TOKEN_GACHA_WHEEL);
    }

    public class EnemyInfo
    {
        public IEnemyController.TypeEnemy monsterType;

        /// <summary>Where it is not the usual one of its kind.</summary>
        public ICharacterController.Element element;
    }
}
