using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A piece of the battle's display that fades in and out.</summary>
public class HudPart : Component
{
    private const float FadeTime = 0.2f;

    private Tween fade;

    /// <summary>Of its own object; made when the template has none.</summary>
    protected CanvasGroup Group { get; private set; }

    /// <summary>Last told to show itself.</summary>
    public bool IsShown { get; private set; } = true;

    public bool IsDisabledForever { get; private set; }

    public virtual void Show(bool setNow = false) => FadeTo(1, setNow);

    public virtual void Hide(bool setNow = false) => FadeTo(0, setNow);

    /// <summary>The mode has no use for it: no later call brings it back.</summary>
    public void SetDisableForever()
    {
        IsDisabledForever = true;
        Object.Active = false;
    }

    protected override void OnCreated() => Group = Object.GetOrAdd<CanvasGroup>();

    private void FadeTo(float alpha, bool setNow)
    {
        if (IsDisabledForever || !Object.ActiveInScene)
            return;
        IsShown = alpha > 0;
        Group.TakesTouches = Group.Interactable = IsShown;
        fade.Kill();
        if (setNow)
            Group.Alpha = alpha;
        else
            fade = Tween.Value(Group.Alpha, alpha, FadeTime, value => Group.Alpha = value).InRealTime().LinkTo(this);
    }
}
