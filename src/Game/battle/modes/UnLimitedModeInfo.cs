using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The rules of modes that play on until the ship falls.</summary>
public class UnLimitedModeInfo : GamePlayModeInfo
{
    [PathOf<Template>]
    public string pathOfWaveLeader = "";

    public EndlessModeGenerator endlessModeGenerator = new();
    public EndlessHpLevel endlessHpLevel = new();

    /// <summary>In the order of play; afterwards the first that can loop is played again and again.</summary>
    public List<PathOfEndLessStagesInfo> pathsOfEndlessStagesInfo = [];

    /// <summary>The stages are themes: they come as they are drawn, in no order.</summary>
    public bool isUsingNewSystem;

    /// <summary>Used in turn.</summary>
    public List<BossStageInfo> bossStageInfo = [];

    /// <summary>The upper end is not drawn.</summary>
    public RandomValue numWaveToFightBoss = new(5, 8);

    private bool _canAttack = true;
    private bool _canSummonMagicChest = true;
    private bool _canDropEgg = true;
    private bool _canSummonPartner = true;
    private bool _canRevive = true;
    private bool _canBuyConsumableItem = true;
    private bool _canSummonMyPets = true;
    private bool _canAddExpToPets = true;
    private bool _canAddEventSetting = true;
    private bool _canAddMissionStatitics = true;
    private bool _canShowPassOtherPlayer = true;

    public override string currentPathOfWaveLeader => pathOfWaveLeader;

    public override bool canAttack => _canAttack;

    public override bool canSummonMagicChest => _canSummonMagicChest;

    public override bool canDropEgg => _canDropEgg;

    public override bool canSummonPartner => _canSummonPartner;

    public override bool canRevive => _canRevive;

    public override bool canBuyConsumableItem => _canBuyConsumableItem;

    public override bool canSummonMyPets => _canSummonMyPets;

    public override bool canAddExpToPets => _canAddExpToPets;

    public override bool canAddEventSetting => _canAddEventSetting;

    public override bool canAddMissionStatitics => _canAddMissionStatitics;

    public override bool canShowPassOtherPlayer => _canShowPassOtherPlayer;

    /// <summary>The league's season favours some ships and drones.</summary>
    public override float GetDamageBoost(IGunController gun)
    {
        if (gameplayMode != GamePlayMode.Endless || !GameInformation.instance.EnableLeagueMeta())
            return 0;
        var season = LeagueSeasonMetaData.Instance.GetBoostData();
        return gun.whoShot switch
        {
            IMountController { mountDetail: { } ship } => season.GetBoostDmgShip(ship.mountType),
            IPetController { petDetail: { } drone } => season.GetBoostDmgDrone(drone.petType),
            _ => 0,
        };
    }

    public int numEndlessStagesInfo => pathsOfEndlessStagesInfo.Count;

    public EndlessStageInfo? GetEndLessStageInfoAtIndexStage(int indexStage) =>
        GetIndexStageFromWaveManager(indexStage) is >= 0 and var index ? pathsOfEndlessStagesInfo[index].endlessStageInfo : null;

    /// <summary>-1 when the mode has no such stage, which is a fault of its data.</summary>
    public override int GetIndexStageFromWaveManager(int indexStageFromWaveManager)
    {
        if (numEndlessStagesInfo == 0)
        {
            World.Current.Log.Error("pathsOfEndlessStagesInfo is Null!");
            return -1;
        }
        if (indexStageFromWaveManager < numEndlessStagesInfo)
            return Math.Max(indexStageFromWaveManager, 0);
        int looped = pathsOfEndlessStagesInfo.FindIndex(stage => stage.canLoop);
        if (looped < 0)
            World.Current.Log.Error("pathsOfEndlessStagesInfo has no PlayLoop set up!");
        return looped;
    }

    public override RandomValue GetTimeToSummonWaveMagicChest(int indexStage) =>
        Listed(indexStage)?.timeToSummonWaveMagicChest ?? timeDefaultToSummonWaveMagicChest;

    public override DODroprateItemGun? GetDropRateConfig(int indexStage) => Listed(indexStage)?.gunDropRateConfig ?? dropRateConfig;

    public override string GetPathWaveBoss(int indexStage) =>
        bossStageInfo.Count == 0 ? "" : World.Current.Random.Pick(bossStageInfo[indexStage % bossStageInfo.Count].pathsWaveBoss);

    public override int GetNumWaveToFightBoss(int indexStage) => World.Current.Random.Range((int)numWaveToFightBoss.min, (int)numWaveToFightBoss.max);

    public override int GetWaveAttackLevelInWaveManager(int indexWave) => (int)MathF.Round(MathF.Pow(150000f * indexWave, 0.32f) - 40);

    public override int GetWaveHpLevelInWaveManager(int indexWave, float totalTeamPower) =>
        endlessHpLevel.At(indexWave, totalTeamPower, GamePlayManager.instance?.Mount?.CurrentLevelGun ?? 0);

    public override float GetWeightLimitOfWaveManager(int indexWave, float weightLimitShiftRate) =>
        endlessModeGenerator.GetDensityLimit(indexWave) * weightLimitShiftRate;

    private EndlessStageInfo? Listed(int indexStage) =>
        indexStage >= 0 && indexStage < numEndlessStagesInfo ? pathsOfEndlessStagesInfo[indexStage].endlessStageInfo : null;
}

public class PathOfEndLessStagesInfo
{
    public EndlessStageInfo endlessStageInfo;
    public bool canLoop;
}
