using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The rules of modes that play one map to its end. The battle binds the map when it is installed.</summary>
public class LimitedModeInfo : GamePlayModeInfo
{
    [PathOf<Template>, Filled]
    public string pathOfWaveLeaderDefault = "";

    [PathOf<Template>]
    public string pathOfWaveLeaderForBurningLife = "";

    public EndlessHpLevel endlessHpLevel = new();

    /// <summary>Eggs of the story, by its maps.</summary>
    [MayBeEmpty]
    public List<TimeBoxWeightByStage> customTimeboxWeight = [];

    /// <summary>Seconds between two of them.</summary>
    public int cooldownTimebox;

    private bool _canDropEgg;
    private bool _canSummonPartner;
    private bool _canAddMissionStatitics = true;
    private bool _canAddEventSetting;
    private bool _canShowPassOtherPlayer;

    public MapInfo? myMapInfo { get; private set; }

    public MapDetail? myMapDetail { get; private set; }

    public override TypeGamePlay myType => TypeGamePlay.Limited;

    public override string currentPathOfWaveLeader => canBurningLife ? pathOfWaveLeaderForBurningLife : pathOfWaveLeaderDefault;

    public override bool canSummonBoss => myMapInfo != null && !canBurningLife && Stages.Exists(stage => !string.IsNullOrEmpty(stage.pathWaveBoss));

    public override bool hasWayToBoss => canSummonBoss || !canBurningLife && myMapDetail?.IsUseOnlyMiniBoss() == true;

    public override bool canSummonBonusStage => myMapDetail is { bonusStageConfig: { Enable: true, listBonusWaves.Count: > 0 } };

    public override bool canSummonMagicChest => !canBurningLife;

    public override bool canDropEgg => _canDropEgg;

    public override bool canSummonPartner => _canSummonPartner;

    public override bool canSummonMyPets => !canBurningLife;

    public override bool canAttack => !canBurningLife;

    public override bool canBuyConsumableItem => !canBurningLife && !GameSetting.IsDemoShip;

    public override bool canAddExpToPets => !canBurningLife;

    public override bool canAddScoreBytime => canBurningLife;

    public override bool canAddEventSetting => _canAddEventSetting;

    public override bool canBurningLife => myMapInfo is { styleMap: MapInfo.StyleMap.BurningLife };

    public override bool canShowPassOtherPlayer => _canShowPassOtherPlayer;

    public override bool canAddMissionStatitics => _canAddMissionStatitics;

    public override bool canSummonMeteor => canBurningLife && pathsWaveMeteor.Count > 0;

    public override float patienceOfEnemies => myMapDetail?.patienceOfEnemies ?? 1;

    public override float toughnessOfBoss => myMapDetail?.toughnessOfBoss ?? 1;

    public override bool enemiesCanIncreaseColdResistance => myMapInfo is { increaseResistanceCold: true };

    public override bool enemiesCanIncreasePoisonResistance => myMapInfo is { increasePoisonResistance: true };

    public override bool enemiesCanBoostElemental => myMapInfo is { boostElemental: true };

    public override bool enemiesHaveArmor => myMapInfo is { armoredMonster: true };

    public override IReadOnlyList<ICharacterController.Element> ElementsOfEnemies => myMapInfo is { Elements: { Count: > 0 } told } ? told : base.ElementsOfEnemies;

    private List<LimitedStageInfo> Stages => myMapDetail?.listStagesInfo ?? [];

    public void Init(MapInfo? mapInfo)
    {
        myMapInfo = mapInfo;
        myMapDetail = mapInfo?.mapDetail;
    }

    public override void DestroyAll() => Init(null);

    public override string GetPathWaveBoss(int indexStage) =>
        StageAt(indexStage) is not { } stage ? ""
        : BattleMode.Current.DrawsBosses ? stage.GetPathWaveBossByBossIDRandom()
        : stage.pathWaveBoss;

    public override List<WaveController> GetBonusWave() => myMapDetail?.bonusStageConfig.listBonusWaves ?? [];

    public override List<string>? GetGoldCollectWave() => myMapDetail?.goldCollectConfig.pathsWaveGoldCollect is { Count: > 0 } paths ? paths : null;

    public override RandomValue GetTimeToSummonWaveMagicChest(int indexStage) =>
        StageAt(indexStage) is { } stage ? TimeOfOperators(indexStage) ?? stage.timeToSummonWaveMagicChest : timeDefaultToSummonWaveMagicChest;

    public override RandomValue GetTimeToSummonBoostersChest(int indexStage) =>
        StageAt(indexStage) is { } stage ? TimeOfOperators(indexStage) ?? stage.timeToSummonWaveBoosterChest : timeDefaultToSummonBoosterChest;

    public override DODroprateItemGun? GetDropRateConfig(int indexStage) => StageAt(indexStage)?.gunDropRateConfig ?? dropRateConfig;

    public override MapDetail.ItemDropConfig? GetSpecialItemDropConfig(int indexStage) => myMapDetail?.itemDropConfig;

    public override int GetNumWaveToFightBoss(int indexStage) => StageAt(indexStage)?.numWaveToFightBoss ?? 0;

    public override int GetTotalWaveThisStage() => Stages.Sum(stage => stage.numWaveToFightBoss);

    public override bool CanFinishMap(int indexStage) => StageAt(indexStage) == null;

    public override int GetWaveAttackLevelInWaveManager(int indexWave) => myMapDetail?.atkLevelGenerator.GetCurrentAtkLevel(indexWave) ?? 9999;

    public override int GetWaveHpLevelInWaveManager(int indexWave, float totalTeamPower) =>
        myMapDetail?.hpLevelGenerator.GetCurrentHpLevelRemote(indexWave) ?? 9999;

    public override float GetWeightLimitOfWaveManager(int indexWave, float weightLimitShiftRate) =>
        myMapDetail?.weightLimitGenerator.GetCurrentWeightLimit(indexWave) * weightLimitShiftRate ?? 5;

    private static RandomValue? TimeOfOperators(int indexStage) =>
        BattleMode.Current.IsStory ? StageOverrides.MagicChestTime(DataManager.Instance.storyModeData.currentMapSelected, indexStage) : null;

    /// <summary>Null outside the map's stages.</summary>
    protected LimitedStageInfo? StageAt(int indexStage) => indexStage >= 0 && indexStage < Stages.Count ? Stages[indexStage] : null;
}

public class StoryModeInfo : LimitedModeInfo
{
    /// <summary>A new player meets one kind of chest first.</summary>
    private const int LastMapWithoutBoosters = 4;

    public override bool canDropEgg => true;

    /// <summary>By the map. Some time has to pass between two of them.</summary>
    public override List<EggDropInfo> Eggs
    {
        get
        {
            var story = DataManager.Instance.storyModeData;
            if (customTimeboxWeight.Count == 0 || DateTimeHelper.Instance.GetTimeNow() < story.lastTimeClaimTimebox.AddSeconds(cooldownTimebox))
                return base.Eggs;
            var ofMap = customTimeboxWeight.Find(entry => entry.toStage >= story.currentMapSelected) ?? customTimeboxWeight[^1];
            return HasEggPerk ? ofMap.weightInfo.ConvertAll(egg => WithPerk(egg, ofMap.perkAddPercent)) : ofMap.weightInfo;
        }
    }

    private static EggDropInfo WithPerk(EggDropInfo egg, List<TimeboxAddPercent> more) =>
        new() { eggId = egg.eggId, weight = egg.weight * (1 + (more.Find(entry => entry.eggId == egg.eggId)?.percent ?? 0) / 100) };

    public override string ChooseMusic(List<string> tunes)
    {
        var story = DataManager.Instance.storyModeData;
        return tunes[Math.Max(story.GetStageIndexByMapIndex(story.currentMapSelected), 0) % tunes.Count];
    }

    public override bool canSummonWaveSaveHostage => myMapInfo is { category: GameSetting.EGameCategory.SaveHostage };

    public override bool canSummonBoostersChest => DataManager.Instance.storyModeData.currentMapSelected > LastMapWithoutBoosters;
}
