using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// Panels that are made when they are first asked for.
public partial class HomePanelController
{
    /// <summary>Long enough for the sign to be seen, and for the new panel to stand.</summary>
    private const float TimeAroundPreload = 0.5f;

    /// <summary>The panel that is there already, or a new one a moment later. Whoever asks keeps it.</summary>
    public static void CheckAndPreloadHUD<T>(T objectHolder, string resourcePath, SceneObject parentHolder, Action<T> callback) where T : Component
    {
        if (objectHolder.Alive())
            callback(objectHolder);
        else
            World.Current.Routines.Start(PreloadHUD(resourcePath, parentHolder, callback));
    }

    /// <summary>Nobody owns the routine: the cover goes away even if home is left meanwhile.</summary>
    public static IEnumerator PreloadHUD<T>(string resourcePath, SceneObject parentHolder, Action<T> callback) where T : Component
    {
        var cover = ScreenOverlayCanvasManager.Instance;
        cover.ShowOverlayLoadingScreen(true);
        try
        {
            yield return Wait.RealSeconds(TimeAroundPreload);
            var load = Assets.LoadInBackground<Template>(resourcePath);
            yield return load;
            if (load.Asset == null || !parentHolder.Alive())
                yield break;
            var made = load.Asset.Instantiate(parentHolder);
            if (made.Get<T>() is not { } panel)
            {
                made.Destroy();
                yield break;
            }
            callback(panel);
            yield return Wait.RealSeconds(TimeAroundPreload);
        }
        finally
        {
            cover.ShowOverlayLoadingScreen(false);
        }
    }
}
