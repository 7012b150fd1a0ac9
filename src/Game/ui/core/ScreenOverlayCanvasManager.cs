using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Keeps touches and keys from the screens while they move or work something out. A <see cref="HoldTouches">hold</see> goes with its owner;
/// whoever counts by hand gives each request back, and the shared animations of popups end those with a clean slate.
/// </summary>
public sealed class ScreenOverlayCanvasManager : Component
{
    private const float AutoHideTime = 1;

    private SceneObject overlay1;

    /// <summary>Independent of the count.</summary>
    private SceneObject overlay2;

    private SceneObject overlayLoadingScreen;
    private Tween autoHideTween;
    private int holds;

    public static ScreenOverlayCanvasManager Instance => AppWide<ScreenOverlayCanvasManager>.Get("app/screen-overlay");

    /// <summary>How many requests are open.</summary>
    public int layer { get; private set; }

    public bool IsVisible => layer > 0 || holds > 0;

    /// <summary>Nobody else ends it.</summary>
    public Hold HoldTouches(Component owner) => new(owner, () => ShowOverlayBackUp(++holds > 0), () => ShowOverlayBackUp(--holds > 0));

    /// <summary>Asks for the overlay, or gives it back. It is shown as the last call says; the back key waits for all of them.</summary>
    /// <param name="autoHide">Gives it back by itself after a second.</param>
    public void SetLayerVisible(bool isShow, bool autoHide = false)
    {
        layer = Math.Max(0, layer + (isShow ? 1 : -1));
        overlay1.Active = isShow;
        overlayLoadingScreen.Active = false;
        autoHideTween.Kill();
        if (isShow && autoHide)
            autoHideTween = Tween.Call(AutoHideTime, () => SetLayerVisible(false)).InRealTime().LinkTo(this);
        World.Log.Info($"SetLayerVisible {isShow} {layer}");
    }

    /// <summary>Exactly one request, or none, whatever was open.</summary>
    public void SetAll(bool isShow)
    {
        layer = isShow ? 1 : 0;
        overlay1.Active = isShow;
        World.Log.Info($"SetAll {isShow} {layer}");
    }

    /// <summary>With a sign that something is being loaded.</summary>
    public void ShowOverlayLoadingScreen(bool visible)
    {
        SetLayerVisible(visible);
        overlayLoadingScreen.Active = visible;
    }

    public void ShowOverlayBackUp(bool isShow) => overlay2.Active = isShow;
}
