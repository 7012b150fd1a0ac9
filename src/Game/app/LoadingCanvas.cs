using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Covers the screen while an operation is under way. Its picture appears only when that takes a moment.</summary>
public sealed class LoadingCanvas : Component
{
    private Tween timeOut;

    /// <summary>Appears before the one for help, where there is something to call off.</summary>
    private Button btnCancel;

    private Action? cancel;

    public static LoadingCanvas Instance => AppWide<LoadingCanvas>.Get("app/loading-canvas");

    /// <summary>Until <see cref="Hide"/>, or for at most some seconds of real time.</summary>
    public void Show(float timeOutSeconds = 0)
    {
        timeOut.Kill();
        cancel = null;
        if (timeOutSeconds > 0)
            timeOut = Tween.Call(timeOutSeconds, Hide).InRealTime().LinkTo(this);
        Object.Active = true;
        btnCancel.Object.Active = false;
    }

    /// <summary>While a service is asked. Who does not want to wait for its answer calls it off.</summary>
    /// <param name="calledOff">In place of the answer.</param>
    public void ShowFor(Func<ServiceCall?> ask, Action? calledOff = null)
    {
        Show();
        var call = ask();
        // Some answer at once.
        if (call is not { IsDone: false } || !Object.Active)
            return;
        btnCancel.Object.Active = true;
        cancel = () =>
        {
            call.Abort();
            Hide();
            calledOff?.Invoke();
        };
    }

    public void Hide()
    {
        timeOut.Kill();
        cancel = null;
        Object.Active = false;
    }

    public bool IsShowing() => Object.ActiveInScene;

    public void OnButtonCancel() => cancel?.Invoke();

    public void OnButtonSupport() => DevUtils.SendSupportEmail();
}
