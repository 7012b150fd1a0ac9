using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A short text that rises and fades and is never in the way. There is one; a new text takes its place.</summary>
public sealed class ToastController : Component
{
    private Text textToast;
    private CanvasGroup toastCanvasGroup;
    private RectFrame toastRectTransform;
    private float startY;
    private float endY = 60;

    /// <summary>Seconds of real time.</summary>
    private float flyTime = 0.5f;

    private float existTime = 2;
    private Routine showToastCoroutine;
    private double shownAt;

    public string Words => textToast.Content;

    public void Init(string text, bool hasSfx = true, Color? colour = null)
    {
        textToast.Content = text;
        textToast.Color = colour ?? Color.White;
        Object.Active = true;
        if (hasSfx)
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.popupToast);
        shownAt = World.Clock.RealNow;
        showToastCoroutine?.Stop();
        showToastCoroutine = StartRoutine(Run());
    }

    /// <summary>Another screen comes up. What was said on the way there stays.</summary>
    public void Leave()
    {
        if (!Object.Active || World.Clock.RealNow - shownAt < flyTime)
            return;
        showToastCoroutine.Stop();
        showToastCoroutine = StartRoutine(FadeAway(0.15f));
    }

    private IEnumerator Run()
    {
        Tween.KillAll(toastRectTransform.Object);
        toastRectTransform.Y = startY;
        Tween.Value(startY, endY, flyTime, y => toastRectTransform.Y = y).Eased(Ease.InOutQuad).InRealTime().LinkTo(toastRectTransform);
        yield return Fade(0, 1, 0.2f);
        yield return Wait.RealSeconds(existTime);
        yield return FadeAway(0.5f);
    }

    private IEnumerator FadeAway(float time)
    {
        yield return Fade(toastCanvasGroup.Alpha, 0, time);
        Object.Active = false;
    }

    private Tween Fade(float from, float to, float time)
    {
        toastCanvasGroup.Alpha = from;
        return Tween.Value(from, to, time, alpha => toastCanvasGroup.Alpha = alpha).InRealTime().LinkTo(toastRectTransform);
    }
}
