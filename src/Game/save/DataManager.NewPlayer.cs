using Cindertide.Engine;

namespace Cindertide.Game;

public partial class DataManager
{
    /// <summary>Begins anew: the first ship, the first missions, the tutorial ahead.</summary>
    public static void ResetToDefault()
    {
        World.Current.Log.Info("ResetToDefault!");
        var save = new DataManager
        {
            lastLogedInDate = DateTimeHelper.Instance.GetTimeNow().Date,
            positionOfButtonSkillInGame = PositionOfButtonSkillInGame.MiddleLeft,
            sensitivity = 1.5f,
            needTrackLifeTimeSpent = true,
            stepByStepTutorialStageV2 = StepByStepTutorialStageV2.GoToBattle1,
            needShowEndlessModeTutorial = true,
        };
        Instance = save;
        ShipDungeonV2Storage.Instance.ResetData();
        save.missionData.InitFirstMission();
        if (save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_00) is { } ship)
        {
            ship.ForcedSummon();
            save.mountData.currentMountDetail = ship;
            save.mountData.originalMountType = ship.mountType;
        }
        save.ValidateDataAfterLoading(true);
        save.mountData.IsDirty = true;
        save.saveVersionCode = LATEST_VERSION_CODE;
        Save(true, false);
    }
}
