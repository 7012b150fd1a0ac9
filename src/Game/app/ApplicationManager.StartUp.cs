using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class ApplicationManager
{
    /// <summary>Seconds that the operators' values may take before the save is read without them.</summary>
    private const float PatienceForRemoteValues = 3;

    /// <summary>The same for the date. Who tells it later corrects what a wrong clock has done.</summary>
    private const float PatienceForDate = 1.5f;

    /// <summary>Who comes back later begins another session.</summary>
    private static readonly TimeSpan longestBreak = TimeSpan.FromMinutes(30);

    /// <summary>Everything runs that works until the end of the program.</summary>
    public bool isInited { get; private set; }

    /// <summary>The game itself is covered: the program starts, or a scene gives way to another.</summary>
    public static bool IsShowingLoadingScreen => !instance.isInited || SceneLoader.Instance.isLoading;

    /// <summary>A piece a frame, so that the picture keeps moving.</summary>
    public IEnumerator StartServices()
    {
        if (isInited)
            yield break;
        // The first picture is there; the first save would wait for this.
        if (World.Current.Get<BackgroundWork>().HasWorkers)
            _ = Task.Run(SaveFormat.Learn<DataManager>);
        FirebaseInit.Instance.InitFirebaseManually();
        var calendar = DateTimeHelper.Instance;
        calendar.StartCountdowns();
        // Before the save is read: on a wrong day it would lose what still runs.
        if (calendar.FollowsWeb)
            World.Current.Routines.Start(calendar.FollowWeb(SettleDate, LimitWait));
        World.Current.Routines.Start(WaitForFirebaseAndLogEvent());
        double begun = Time.RealNow;
        do
            yield return null;
        while (!FirebaseInit.isRemoteConfigLoaded && Time.RealNow < begun + PatienceForRemoteValues
            || calendar is { FollowsWeb: true, IsDateKnown: null } && Time.RealNow < begun + PatienceForDate);
        while (!TryLoadSave())
            yield return SaveFailureDialog.Ask();
        EndUnfinishedChoice();
        UnpaidBattle.Settle();
        // Before a new day sends it. With built-in numbers that only stand in for the operators' a holder would lose his.
        if (FirebaseInit.AreValuesKnown)
            Safely.Do(CronJobsController.FollowCards);
        SetServerDate(calendar.GetTimeNow());
        Safely.Do(() => DataManager.Instance.missionData.Init());
        Safely.Do(() => DataManager.Instance.achievementData.Init());
        EventSystemServiceStatic.AddListener(this, GameConstant.MOUNT_DATA_CHANGED, _ => DataManager.Instance.mountData.LogMountStatus());
        World.Current.Routines.Start(IETaskAfterFetchedRemoteConfig());
        yield return null;
        ApplySettings();
        new SceneObject("ApplicationManager").Add(new QuitWatch());
        new SceneObject("Reminders").Add(new ReminderWatch());
        World.Current.Routines.Start(TrackLifeTimeUserSpentInGame());
        World.Current.Routines.Start(IELoopCheckInternet());
        isInited = true;
    }

    /// <summary>Those of the game in force.</summary>
    public static void ApplySettings()
    {
        AudioManager.instance.Init();
        ApplyFrameRate();
    }

    /// <summary>60 frames a second, or 30 for players who want to save power.</summary>
    public static void ApplyFrameRate() => World.Current.Get<Display>().HalfRate = !DataManager.Instance.isHighFPS;

    private static bool TryLoadSave()
    {
        try
        {
            DataManager.Init();
            return true;
        }
        catch (Exception error)
        {
            FirebaseInit.CrashlyticLogException(error);
            // The folder can name the player.
            LogEvent($"error_saved_data_corrupted: {error.Message.Replace(ProgramFolders.Data, "")}");
            if (error is UnreadableSaveException { IsHeld: false })
                DataManager.UploadUnreadableSave();
            return false;
        }
    }

    /// <summary>What the player's coming and going means, beside the save (see <see cref="StorageHelper"/>).</summary>
    internal sealed class QuitWatch : Component
    {
        protected override void OnCreated()
        {
            Object.KeptAcrossScenes = true;
            ComeBack();
        }

        private static void ComeBack()
        {
            var (player, now) = (DataManager.Instance.playerData, DateTimeHelper.Instance.GetTimeNow());
            // Who has never been away is on the first visit.
            if (player.lastLostFocusTime > DateTime.MinValue && now - player.lastLostFocusTime > longestBreak)
                player.sessionCount++;
            // The window can tell of its focus a moment later.
            player.lastLostFocusTime = now;
        }

        protected override void OnAppNotice(AppNotice notice)
        {
            if (notice is AppNotice.Quitting or AppNotice.FocusLost)
                DataManager.Instance.playerData.lastLostFocusTime = DateTimeHelper.Instance.GetTimeNow();
            if (notice == AppNotice.Quitting)
            {
                BattleStart.CallOff();
                DateTimeHelper.Instance.SaveLastDateLogin();
                TallyHiveController.Instance.LogEnd();
            }
            else if (notice == AppNotice.FocusGained)
                ComeBack();
        }
    }
}
