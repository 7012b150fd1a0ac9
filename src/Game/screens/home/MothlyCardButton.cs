using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way to the premium cards. It shines, and a word pops up beside it now and then, until the player has the better one.</summary>
public sealed class MothlyCardButton : HomeEntry
{
    // Seconds.
    private const float FirstWait = 0.5f, Pause = 30, PopTime = 0.2f;

    private float showTime = 3;
    private ShineSweep shine;
    private SceneObject tooltip;
    private CollapseMenuView? fold;

    public override void Refresh()
    {
        base.Refresh();
        shine.PlayOnEnable = !DataHelper.IsPurchasedSuperCard(DataManager.Instance);
        if (!shine.PlayOnEnable)
            shine.Stop();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        fold = Object.GetInParents<CollapseMenuView>();
    }

    /// <summary>The word would lie over what has unfolded.</summary>
    protected override void OnFrame() => tooltip.Active = fold is not { IsShowing: true };

    protected override void OnEnabled()
    {
        tooltip.LocalScale = Vector2.Zero;
        StartRoutine(Remind());
    }

    private IEnumerator Remind()
    {
        yield return Wait.RealSeconds(FirstWait);
        while (!DataHelper.IsPurchasedSuperCard(DataManager.Instance))
        {
            yield return Tween.Scale(tooltip, 1, PopTime).Eased(Ease.OutBack).InRealTime();
            yield return Wait.RealSeconds(showTime);
            yield return Tween.Scale(tooltip, 0, PopTime).Eased(Ease.InSine).InRealTime();
            yield return Wait.RealSeconds(Pause);
        }
    }
}
