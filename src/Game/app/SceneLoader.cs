using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A scene's manager that builds its screen first: the overlay stays until it says so.</summary>
public interface IShownWhenReady
{
    bool canShowScene { get; }

    /// <summary>It will never be ready.</summary>
    bool hasFailed => false;

    /// <summary>Another scene takes its place; says which.</summary>
    string GiveUpScene() => Constant.SCENENAME_MainMenu;
}

/// <summary>
/// Goes from one scene to another behind an overlay. The old scene plays on until the overlay covers it, the new one is
/// shown when its manager and its pictures are ready.
/// </summary>
public sealed class SceneLoader
{
    private const float LongestWaitForScore = 15;
    private const float LongestWaitForPictures = 3;

    /// <summary>Nobody waits longer for a scene, however slow the machine is.</summary>
    private const float LongestWaitForScene = 60;

    /// <summary>Only a change that a screen asked for is announced from beginning to end.</summary>
    private enum Reason
    {
        Asked,
        FirstTutorialOver,
        BattleOver,
    }

    private Routine loading = Routine.Ended;

    public static SceneLoader Instance => World.Current.Get<SceneLoader>();

    /// <summary>Told how many seconds a change took that the player waited for, when the new scene lies open.</summary>
    public Action<double>? loadSceneEvent { get; set; }

    /// <summary>The player is home for the first time, until another scene comes.</summary>
    public bool FirstBackFromTutorial { get; private set; }

    /// <summary>From the call until the new scene lies open.</summary>
    public bool isLoading => loading.IsRunning;

    public SceneLoaderController Controller => AppWide<SceneLoaderController>.Get("app/scene-loader");

    /// <summary>Gives what to wait for. While a scene is loading another wish is refused and gets that load.</summary>
    public Routine LoadLevel(string name) => Start(name, Reason.Asked);

    /// <summary>The player's first steps are saved once the scene lies open.</summary>
    public Routine LoadLevelAfterFirstTutorial(string name) => Start(name, Reason.FirstTutorialOver);

    /// <summary>From a battle whose result is still being written: the overlay stays until it is there, but not for ever.</summary>
    public Routine LoadLevelAndSubmitScore(string name) => Start(name, Reason.BattleOver);

    private Routine Start(string name, Reason reason)
    {
        if (isLoading)
        {
            World.Current.Log.Warning($"{name} is not loaded, because another scene is on its way");
            return loading;
        }
        FirstBackFromTutorial = reason == Reason.FirstTutorialOver;
        if (reason != Reason.BattleOver)
            EventSystemServiceStatic.DispatchAll(GameConstant.OnStartLoadScene, name);
        return loading = World.Current.Routines.Start(Load(name, reason));
    }

    private IEnumerator Load(string name, Reason reason)
    {
        var overlay = Controller;
        double startTime = World.Current.Clock.RealNow;
        if (name == Constant.SCENENAME_GamePlay && DataManager.Instance is { } save)
            save.achievementDataDirty = true;
        PressBackKeyController.instance.ClearAllCallback();
        PopupManager.Instance.UnActiveAllPopups();
        PopupManager.Instance.LeaveToast();
        if (name == Constant.SCENENAME_Login)
            InGameNotiController.Instance?.Forget();
        else
            InGameNotiController.Instance?.GiveWay();
        TimeScaleManager.ResetTimeScaleSystem();
        AudioManager.PauseMusic();
        AudioManager.instance.isStopPlayingNewSound = true;
        overlay.Show();
        while (!overlay.showFinished)
            yield return null;
        if (reason == Reason.BattleOver)
            yield return WaitForScore(overlay);

        bool comesFromBattle = Scenes.Current == Constant.SCENENAME_GamePlay;
        yield return Bring(name, overlay);
        if (World.Current.Root.GetInChildren<IShownWhenReady>() is { canShowScene: false } unready)
        {
            World.Current.Log.Error($"{name} cannot be shown");
            name = unready.GiveUpScene();
            yield return Bring(name, overlay);
        }
        // Nobody sees this pause, and an evening of battles takes no more memory than the first one.
        if (comesFromBattle && name == Constant.SCENENAME_MainMenu)
            World.Current.Get<Display>().TidyMemory();
        // Else the collector would stop the picture a few seconds later. Without a window nobody sees that.
        else if (World.Current.Get<BackgroundWork>().HasWorkers)
        {
            GC.Collect();
            // What was new is old only now, and costs the next small collections nothing.
            GC.Collect(1);
        }

        AudioManager.instance.isStopPlayingNewSound = false;
        overlay.Hide();
        while (!overlay.hideFinished)
            yield return null;
        if (reason != Reason.BattleOver)
            loadSceneEvent?.Invoke(World.Current.Clock.RealNow - startTime);
        if (reason == Reason.Asked)
        {
            EventSystemServiceStatic.DispatchAll(GameConstant.SceneLoaded);
            ApplicationManager.OnLoadedSceneCompleted(name);
        }
        else if (reason == Reason.FirstTutorialOver)
            DataManager.Save(saveInBackground: true, forceSave: false);
    }

    private static IEnumerator Bring(string name, SceneLoaderController overlay)
    {
        var load = Scenes.Load(name, allowActivation: false);
        float start = overlay.Progress;
        while (!load.IsDone)
        {
            overlay.Progress = start + (0.6f - start) * load.Progress;
            // What pools handed out belongs to the old scene.
            if (load.Progress >= 0.9f && !load.AllowActivation)
            {
                Pools.DespawnAll();
                // Nor does anybody go back there: until the overlay covered it, a press could still open a screen.
                PressBackKeyController.instance.ClearAllCallback();
                if (Dialogue_Manager.isShow)
                    Dialogue_Manager.HideDialogueList();
                load.AllowActivation = true;
            }
            yield return null;
        }
        overlay.MoveProgress(0.9f, 2);
        yield return WaitUntilReady();
    }

    private static IEnumerator WaitForScore(SceneLoaderController overlay)
    {
        overlay.MoveProgress(0.2f, 2);
        double end = Time.RealNow + LongestWaitForScore;
        while (DataManager.Instance is { } save && BattleMode.Current.Result(save) == null)
        {
            if (Time.RealNow >= end)
            {
                World.Current.Log.Error($"The result of the battle in {GameSetting.gamePlayMode} is missing");
                break;
            }
            yield return null;
        }
    }

    private static IEnumerator WaitUntilReady()
    {
        // Objects start in the first frame and ask for their pictures when they are drawn in it.
        yield return null;
        yield return null;
        double end = Time.RealNow + LongestWaitForScene;
        while (World.Current.Root.GetInChildren<IShownWhenReady>() is { canShowScene: false, hasFailed: false } && Time.RealNow < end)
            yield return null;
        yield return WaitForPictures();
    }

    /// <summary>Until all that lies open is drawn, but not for ever.</summary>
    public static IEnumerator WaitForPictures()
    {
        double end = Time.RealNow + LongestWaitForPictures;
        do
            yield return null;
        while (World.Current.Find<PictureSource>() is { IsBusy: true } && Time.RealNow < end);
    }
}
