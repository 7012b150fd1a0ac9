using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Tells for a moment how the squad's strength has changed, counting from the old value to the new one. Changes that follow
/// each other quickly are told as one.
/// </summary>
public sealed class DpsChangeUI : Component
{
    private Text dpsText;
    private Text changeText;
    private CanvasGroup toastCanvasGroup;

    /// <summary>The number that this lies over; two at once cannot be read while both fade.</summary>
    private Text? covered;

    private Color addColor = Color.Parse(Markup.Gain);
    private Color minusColor = Color.Parse(Markup.Lack);
    private RoutineSlot showToastCoroutine;

    /// <summary>The strength before the first of several changes, what is written now, and what it comes to.</summary>
    private float before, written, now;

    public void Show(float currentDps, float newDps, Action? moveCallback = null)
    {
        bool isAnother = Object.Active && now == currentDps;
        Object.Active = true;
        if (!isAnother)
        {
            before = currentDps;
            Write(currentDps);
        }
        now = newDps;
        float change = now - before;
        changeText.Content = (change > 0 ? "+" : "") + Number(change);
        changeText.Color = change > 0 ? addColor : minusColor;
        showToastCoroutine.Restart(this, Run(isAnother, currentDps, newDps, moveCallback));
    }

    /// <summary>Something else lies where it stands.</summary>
    public void GiveWay()
    {
        if (!Object.Active)
            return;
        Tween.KillAll(this);
        Object.Active = false;
    }

    protected override void OnDisabled()
    {
        Cover(false);
        Object.Active = false;
    }

    private void Cover(bool isCovered) => covered?.Color = covered.Color with { A = isCovered ? 0 : 1 };

    private static string Number(float value) => AbbrevationUtility.AbbreviateAmount((int)value);

    private void Write(float dps)
    {
        written = dps;
        dpsText.Content = Number(dps);
    }

    private IEnumerator Run(bool isAnother, float currentDps, float newDps, Action? moveCallback)
    {
        Tween.KillAll(this);
        if (isAnother)
        {
            toastCanvasGroup.Alpha = 1;
        }
        else
        {
            yield return Tween.Value(0, 1, 0.2f, alpha => toastCanvasGroup.Alpha = alpha).LinkTo(this);
            Cover(true);
            moveCallback?.Invoke();
        }
        AudioManager.PlaySound(newDps > currentDps ? "ui/count-up" : "ui/count-down");
        yield return Tween.Value(written, newDps, 0.6f, Write).Eased(Ease.OutCirc).LinkTo(this);
        yield return Wait.Seconds(0.9f);
        Cover(false);
        yield return Tween.Value(1, 0, 0.5f, alpha => toastCanvasGroup.Alpha = alpha).LinkTo(this);
        Object.Active = false;
    }
}
