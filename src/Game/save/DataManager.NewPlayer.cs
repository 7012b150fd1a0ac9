using Cindertide.Engine;

namespace Cindertide.Game;

public partial class DataManager
{
    /// <summary>Begins anew: the first ship, the first missions, the tutorial ahead.</summary>
    /// <param name="first">What comes before home.</param>
    public static void ResetToDefault(FirstSteps first = FirstSteps.Battle)
    {
        World.Current.Log.Info("ResetToDefault!");
        var save = new DataManager
        {
#pragma warning disable RS0030 // The calendar is still that of the former player.
            lastLogedInDate = DateTimeHelper.Instance.ClockNow.Date,
#pragma warning restore RS0030
            needTrackLifeTimeSpent = true,
            firstSteps = first,
            isDateDoubtful = DateTimeHelper.Instance.IsDateKnown != true,
            stepByStepTutorialStageV2 = StepByStepTutorialStageV2.GoToBattle1,
            needShowEndlessModeTutorial = true,
        };
        Instance = save;
        foreach (var storage in StorageHelper.ListAllStorage)
            storage.ResetData();
        Now.File?.BeginAnother();
        save.missionData.InitFirstMission();
        save.achievementData.SetValueToAchievement(AchievementValueType.LoginContinuous, 1);
        // The first ship is no change that the player is told of.
        CalculateDps.ignoreRecord = true;
        save.mountData.GiveFirstShip();
        save.ValidateDataAfterLoading(true);
        CalculateDps.ignoreRecord = false;
        save.mountData.IsDirty = true;
        save.saveVersionCode = LATEST_VERSION_CODE;
        Save(true, false);
    }

    /// <summary>For scenes that tools and tests open without the way through the login.</summary>
    public static void BeginIfNobodyPlays()
    {
        if (Instance == null)
            ResetToDefault();
    }
}
