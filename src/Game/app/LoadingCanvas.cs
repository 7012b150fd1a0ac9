using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Covers the screen while an operation is under way. Its picture appears only when that takes a moment.</summary>
public sealed class LoadingCanvas : Component
{
    private Tween timeOut;

    public static LoadingCanvas Instance => AppWide<LoadingCanvas>.Get("app/loading-canvas");

    /// <summary>Until <see cref="Hide"/>, or for at most some seconds of real time.</summary>
    public void Show(float timeOutSeconds = 0)
    {
        timeOut.Kill();
        if (timeOutSeconds > 0)
            timeOut = Tween.Call(timeOutSeconds, Hide).InRealTime().LinkTo(this);
        Object.Active = true;
    }

    public void Hide()
    {
        timeOut.Kill();
        Object.Active = false;
    }

    public bool IsShowing() => Object.ActiveInScene;

    public void OnButtonSupport() => DevUtils.SendSupportEmail();
}
