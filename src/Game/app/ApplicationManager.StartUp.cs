using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class ApplicationManager
{
    /// <summary>Everything that runs from now until the end of the program.</summary>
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
        new SceneObject("ApplicationManager").Add(new QuitWatch());
        yield return null;
        AudioManager.instance.Init();
        isInited = true;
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
