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

    /// <summary>What this lies over. One goes before the other comes: two numbers at once cannot be read.</summary>
    private CanvasGroup? covered;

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
        Appear(0);
        Object.Active = false;
    }

    /// <param name="way">From 0, away, to 1.</param>
    private void Appear(float way)
    {
        toastCanvasGroup.Alpha = covered == null ? way : MathF.Max(2 * way - 1, 0);
        covered?.Alpha = MathF.Max(1 - 2 * way, 0);
    }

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
            Appear(1);
        }
        else
        {
            yield return Tween.Value(0, 1, 0.2f, Appear).LinkTo(this);
            moveCallback?.Invoke();
        }
        AudioManager.PlaySound(newDps > currentDps ? "ui/count-up" : "ui/count-down");
        yield return Tween.Value(written, newDps, 0.6f, Write).Eased(Ease.OutCirc).LinkTo(this);
        yield return Wait.Seconds(0.9f);
        yield return Tween.Value(1, 0, 0.5f, Appear).LinkTo(this);
        Object.Active = false;
    }
}
