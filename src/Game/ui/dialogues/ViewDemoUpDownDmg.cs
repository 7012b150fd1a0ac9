using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A monster that is hit again and again, and how much of the damage its element lets through. Runs in real time.</summary>
public sealed class ViewDemoUpDownDmg : Component
{
    public enum TARGET_DEMO
    {
        EFFECT_HIT_UP,
        EFFECT_HIT_DOWN,
        EFFECT_HIT_NORMAL,
    }

    private const float TimeToGrow = 0.3f;

    private Picture spMonsterHitUp, spMonsterHitDown, spMonsterHitNormal;
    private Image imgMonster;

    /// <summary>Each plays its clip for ever while it is shown.</summary>
    private SceneObject psHitUps, psHitDown, psHitNormal;

    private Text txtDesc;
    private bool _isShowing;

    /// <summary>Does nothing while it shows something.</summary>
    public void Show(TARGET_DEMO target, bool withAnim = true)
    {
        if (_isShowing)
            return;
        _isShowing = Object.Active = true;
        (imgMonster.Picture, txtDesc.Content) = target switch
        {
            TARGET_DEMO.EFFECT_HIT_UP => (spMonsterHitUp, "<color=#4DFF00>130%</color>"),
            TARGET_DEMO.EFFECT_HIT_DOWN => (spMonsterHitDown, "<color=#FF0000>70%</color>"),
            _ => (spMonsterHitNormal, "100%"),
        };
        psHitUps.Active = target == TARGET_DEMO.EFFECT_HIT_UP;
        psHitDown.Active = target == TARGET_DEMO.EFFECT_HIT_DOWN;
        psHitNormal.Active = target == TARGET_DEMO.EFFECT_HIT_NORMAL;
        Tween.KillAll(Object);
        Object.LocalScale = new(withAnim ? 0.2f : 1);
        Tween.Scale(Object, 1, TimeToGrow).Eased(Ease.InOutSine).InRealTime();
    }

    public void Hide()
    {
        _isShowing = false;
        Tween.KillAll(Object);
        Object.LocalScale = new(1);
        Tween.Scale(Object, 0, TimeToGrow).Eased(Ease.InOutSine).InRealTime().OnComplete(() => Object.Active = false);
    }
}
