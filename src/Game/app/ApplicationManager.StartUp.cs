using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class ApplicationManager
{
    /// <summary>Seconds that the operators' values may take before the save is read without them.</summary>
    private const float patienceForRemoteValues = 3;

    /// <summary>Everything runs that works until the end of the program.</summary>
    public bool isInited { get; private set; }

    /// <summary>The game itself is covered: the program starts, or a scene gives way to another.</summary>
    public static bool IsShowingLoadingScreen => !instance.isInited || SceneLoader.Instance.isLoading;

    /// <summary>A piece a frame, so that the picture keeps moving.</summary>
    public IEnumerator StartServices()
    {
        if (isInited)
            yield break;
        FirebaseInit.Instance.InitFirebaseManually();
        DateTimeHelper.Instance.StartCountdowns();
        double end = Time.RealNow + patienceForRemoteValues;
        do
            yield return null;
        while (!FirebaseInit.isRemoteConfigLoaded && Time.RealNow < end);
        while (!TryLoadSave())
            yield return SaveFailureDialog.Show();
        SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        SettleDate();
        DataManager.Instance.missionData.Init();
        DataManager.Instance.achievementData.Init();
        World.Current.Routines.Start(IETaskAfterFetchedRemoteConfig());
        yield return null;
        AudioManager.instance.Init();
        ApplyFrameRate();
        new SceneObject("ApplicationManager").Add(new QuitWatch());
        new SceneObject("Reminders").Add(new ReminderWatch());
        isInited = true;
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
            return false;
        }
    }

    private sealed class QuitWatch : Component
    {
        protected override void OnCreated() => Object.KeptAcrossScenes = true;

        protected override void OnAppNotice(AppNotice notice)
        {
            if (notice == AppNotice.Quitting)
                DateTimeHelper.Instance.SaveLastDateLogin();
        }
    }
}
