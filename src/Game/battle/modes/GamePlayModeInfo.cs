using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The rules of one game mode, an asset of assets/data/battle/modes. Every part of the battle asks the record of the
/// running mode, <see cref="GamePlayManager.currentGamePlayInfo"/>, what is allowed and how strong the enemies are.
/// </summary>
public class GamePlayModeInfo : DataAsset
{
    public enum TypeGamePlay
    {
        /// <summary>Stage after stage without end.</summary>
        Endless,

        /// <summary>A map with a last stage.</summary>
        Limited,
    }

    public GamePlayMode gameplayMode;

    /// <summary>The battle runs at 1 and this much more for each wave.</summary>
    public float timeScaleIncreasementPerWave = 0.005f;

    [MayBeEmpty]
    public List<EggDropInfo> eggDropInfos = [];

    [MayBeEmpty]
    public List<EggDropInfo> eggDropInfosWhenHasPerk = [];

    [PathOf<Template>]
    public List<string> pathsWaveMagicChest = [];

    [PathOf<Template>, MayBeEmpty]
    public List<string> pathsWaveBoostersChest = [];

    [PathOf<Template>, MayBeEmpty]
    public List<string> pathsWaveSaveHostage = [];

    [PathOf<Template>, MayBeEmpty]
    public List<string> pathsWaveMeteor = [];

    private List<WaveController> _listWaveMagicChest;

    /// <summary>Seconds.</summary>
    public RandomValue timeDefaultToSummonWaveMagicChest = new(9, 15);

    public RandomValue randomIndexMagicChestContainEgg = new();
    public RandomValue randomIndexMagicChestContainEggPrioritized = new();

    /// <summary>The magic chest after which one can hold a chest for the result; null for none.</summary>
    public RandomValue? randomIndexMagicChestContainAdditionalReward;

    public RandomValue timeDefaultToSummonBoosterChest = new(9999, 9999);
    public DODroprateItemGun? dropRateConfig;

    /// <summary>Hits that the ship can take.</summary>
    public int myHp = 3;

    /// <summary>Seconds that a full ship lasts where life burns away; a hit costs its share of them.</summary>
    public int secondsOfBurningLife = 30;

    public bool PreventAddHPByVip;
    public float timePartnerActive;
    public float timeCoolDownSpecialSkill = 20;

    public virtual TypeGamePlay myType => TypeGamePlay.Endless;

    /// <summary>One of the battle's tunes; each chapter of the story has its own.</summary>
    public virtual string ChooseMusic(List<string> tunes) => World.Current.Random.Pick(tunes);

    public virtual string currentPathOfWaveLeader => "";

    public virtual bool canSummonBoss => true;

    /// <summary>Somebody big waits at the end, or among the last waves.</summary>
    public virtual bool hasWayToBoss => canSummonBoss;

    public virtual string GetPathWaveBoss(int indexStage) => "";

    public virtual bool canSummonBonusStage => false;

    /// <summary>Empty when the map has none.</summary>
    public virtual List<WaveController> GetBonusWave() => [];

    public virtual List<string>? GetGoldCollectWave() => null;

    public virtual int GetIndexStageFromWaveManager(int indexStageFromWaveManager) => indexStageFromWaveManager;

    public virtual RandomValue GetTimeToSummonWaveMagicChest(int indexStage) => timeDefaultToSummonWaveMagicChest;

    public virtual RandomValue GetTimeToSummonBoostersChest(int indexStage) => timeDefaultToSummonBoosterChest;

    public virtual DODroprateItemGun? GetDropRateConfig(int indexStage) => dropRateConfig;

    public virtual MapDetail.ItemDropConfig? GetSpecialItemDropConfig(int indexStage) => null;

    public virtual bool canSummonMagicChest => true;

    public virtual bool canSummonBoostersChest => true;

    public virtual bool canSummonWaveSaveHostage => false;

    public bool canSummonWaveBonus => true;

    public bool canSummonGoldCollect => true;

    public virtual bool canDropEgg => true;

    /// <summary>What an egg of this battle can be; none where no egg lies in a chest now.</summary>
    public virtual List<EggDropInfo> Eggs => HasEggPerk ? eggDropInfosWhenHasPerk : eggDropInfos;

    /// <summary>The perk makes better eggs likelier.</summary>
    protected static bool HasEggPerk => DataManager.Instance.playerData.HasPerk(ItemInfo.ItemID.EggChangeDropRatePerk);

    public virtual bool canSummonPartner => true;

    public virtual bool canSummonMyPets => true;

    /// <summary>The squad may fire.</summary>
    public virtual bool canAttack => true;

    public virtual bool canRevive => true;

    public virtual bool canBuyConsumableItem => !GameSetting.IsDemoShip;

    public virtual bool canAddExpToPets => canSummonMyPets;

    public virtual bool canAddScoreBytime => false;

    public virtual bool canAddEventSetting => true;

    public virtual bool canSetInterChange => false;

    /// <summary>The ship's hit points burn away by themselves.</summary>
    public virtual bool canBurningLife => false;

    /// <summary>Waves of the stage, the boss among them.</summary>
    public virtual int GetNumWaveToFightBoss(int indexStage) => 1;

    public virtual int GetTotalWaveThisStage() => 1;

    public virtual bool canShowPassOtherPlayer => true;

    public virtual bool canAddMissionStatitics => false;

    /// <summary>There is no such stage any more.</summary>
    public virtual bool CanFinishMap(int indexStage) => false;

    public virtual float GetTotalTeamPowerInWaveManager() => TeamPower.OfSquad();

    /// <summary>What the mode adds to the damage of a gun of the squad, as a share: a season or a place may favour ships, drones or elements.</summary>
    public virtual float GetDamageBoost(IGunController gun) => 0;

    public virtual int GetWaveAttackLevelInWaveManager(int indexWave) => 1;

    public virtual int GetWaveHpLevelInWaveManager(int indexWave, float totalTeamPower) => 1;

    /// <summary>How crowded a wave may be.</summary>
    public virtual float GetWeightLimitOfWaveManager(int indexWave, float weightLimitShiftRate) => 10;

    public virtual bool canSummonMeteor => false;

    /// <summary>The share of their usual time that enemies take to the first shot.</summary>
    public virtual float patienceOfEnemies => 1;

    /// <summary>How many times as long the boss of a stage stands as others of his level.</summary>
    public virtual float toughnessOfBoss => 1;

    /// <summary>Waves take one of these each.</summary>
    public virtual IReadOnlyList<ICharacterController.Element> ElementsOfEnemies => ICharacterController.Elements;

    public virtual bool enemiesCanIncreaseColdResistance => false;

    public virtual bool enemiesCanIncreasePoisonResistance => false;

    public virtual bool enemiesCanBoostElemental => false;

    public virtual bool enemiesHaveArmor => false;

    /// <summary>What a hit takes from the ship.</summary>
    public float PointsOfHit => canBurningLife ? (float)secondsOfBurningLife / Math.Max(myHp, 1) : 1;

    /// <summary>The battle's scene goes.</summary>
    public virtual void DestroyAll()
    {
    }

    /// <summary>The ship's hit points in this battle.</summary>
    public int MountMaxHP
    {
        get
        {
            if (canBurningLife)
                return secondsOfBurningLife;
            bool isExtra = BattleMode.Current.IsExtraStage;
            bool isGoldRush = GamePlayManager.instance?.currentGamePlayInfo is LimitedModeInfo { myMapInfo.category: GameSetting.EGameCategory.GoldRush };
            return isExtra && !isGoldRush ? HitsAtSideIsle : WithVip(myHp);
        }
    }

    /// <summary>Hits that the player's ship can take on a stage beside the story.</summary>
    public int HitsAtSideIsle => WithVip(GameInformation.instance.storyExtraStageInfo.maxShipHP);

    private int WithVip(int hp) => PreventAddHPByVip ? hp : hp + VipData.Bonus.addBattleHP;

    public List<WaveController> listWaveMagicChest
    {
        get
        {
            if (_listWaveMagicChest is not { Count: > 0 })
                _listWaveMagicChest = LoadWaves(pathsWaveMagicChest);
            return _listWaveMagicChest;
        }
    }

    /// <summary>The original of a wave's template; null for an empty path.</summary>
    public static WaveController? LoadWave(string path) => string.IsNullOrEmpty(path) ? null : Assets.Load<Template>(path)?.Get<WaveController>();

    /// <summary>Without those that are not there.</summary>
    public static List<WaveController> LoadWaves(IEnumerable<string> paths) => [.. paths.Select(LoadWave).OfType<WaveController>()];
}
