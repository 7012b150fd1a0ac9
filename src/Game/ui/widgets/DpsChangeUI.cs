#nullable disable
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells for a moment how the squad's strength has changed, counting from the old value to the new one.</summary>
public sealed class DpsChangeUI : Component
{
    private Text dpsText;
    private Text changeText;
    private CanvasGroup toastCanvasGroup;

    /// <summary>The number that this lies over; two at once cannot be read while both fade.</summary>
    private Text covered;

    private Color addColor = Color.Parse(Markup.Gain);
    private Color minusColor = Color.Parse(Markup.Lack);
    private RoutineSlot showToastCoroutine;

    public void Show(float currentDps, float newDps, Action moveCallback = null)
    {
        Object.Active = true;
        float change = newDps - currentDps;
        dpsText.Content = Number(currentDps);
        changeText.Content = (change > 0 ? "+" : "") + Number(change);
        changeText.Color = change > 0 ? addColor : minusColor;
        showToastCoroutine.Restart(this, Run(currentDps, newDps, moveCallback));
    }

    protected override void OnDisabled() => Cover(false);

    private void Cover(bool isCovered) => covered?.Color = covered.Color with { A = isCovered ? 0 : 1 };

    private static string Number(float value) => AbbrevationUtility.AbbreviateAmount((int)value);

    private IEnumerator Run(float currentDps, float newDps, Action moveCallback)
    {
        yield return Tween.Value(0, 1, 0.2f, alpha => toastCanvasGroup.Alpha = alpha).LinkTo(this);
        Cover(true);
        moveCallback?.Invoke();
        AudioManager.PlaySound(newDps > currentDps ? "ui/count-up" : "ui/count-down");
        yield return Tween.Value(currentDps, newDps, 0.6f, dps => dpsText.Content = Number(dps)).Eased(Ease.OutCirc).LinkTo(this);
        yield return Wait.Seconds(0.9f);
        Cover(false);
        yield return Tween.Value(1, 0, 0.5f, alpha => toastCanvasGroup.Alpha = alpha).LinkTo(this);
        Object.Active = false;
    }
}
