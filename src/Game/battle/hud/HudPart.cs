using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A piece of the battle's display that fades in and out.</summary>
public class HudPart : Component
{
    private const float FadeTime = 0.2f;

    private Tween fade;
    private float alpha = 1;
    private float veil = 1;
    [NotCopied] private Action<float> setAlpha;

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

    /// <summary>What lies under it shines through; 1 hides it as usual.</summary>
    public float Veil
    {
        set
        {
            veil = value;
            SetAlpha(alpha);
        }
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
            SetAlpha(alpha);
        else
            fade = Tween.Value(this.alpha, alpha, FadeTime, setAlpha ??= SetAlpha).InRealTime().LinkTo(this);
    }

    private void SetAlpha(float value)
    {
        alpha = value;
        if (Group != null)
            Group.Alpha = value * veil;
    }
}

/// <summary>
/// Lets a part of the display fade while the ship, or something that can hurt it, flies under it; not at a standstill, when words may be
/// about that part.
/// </summary>
public class FadeUnderShip : Component
{
    private const float Least = 0.3f;

    /// <summary>Half the ship's width, in world units.</summary>
    private const float Reach = 0.45f;

    private const float FadeTime = 0.2f;

    /// <summary>Seconds after which it comes back: a row of shots would make it flicker.</summary>
    private const float TimeFree = 0.4f;

    /// <summary>What the player reads all the time, and whose plate shots shine through.</summary>
    private bool onlyForShip;

    private readonly Collider[] dangers = new Collider[1];
    private HudPart part;
    private float veil = 1;
    private double faintUntil;

    protected override void OnStarted() => part = Object.Get<HudPart>()!;

    protected override void OnFrame()
    {
        bool isFlying = TimeScaleManager.timeScale > 0;
        if (isFlying && GamePlayManager.instance?.Mount is { } ship && ship.Alive() && (IsUnder(ship.Object.Position) || !onlyForShip && HidesDanger()))
            faintUntil = Time.RealNow + TimeFree;
        float wanted = isFlying && Time.RealNow < faintUntil ? Least : 1;
        if (veil == wanted)
            return;
        float step = Time.RealDelta * (1 - Least) / FadeTime;
        veil += Math.Clamp(wanted - veil, -step, step);
        part.Veil = veil;
    }

    private bool IsUnder(Vector2 ship)
    {
        var frame = Object.Frame;
        var way = Vector2.Abs(ship - frame!.WorldMiddle) - frame.Size / View.CanvasScale / 2;
        return way.X < Reach && way.Y < Reach;
    }

    private bool HidesDanger()
    {
        var frame = Object.Frame!;
        return Contacts.Box(frame.WorldMiddle, frame.Size / View.CanvasScale, 0, World.Layers.Mask(BattleLayers.BulletOfEnemy, BattleLayers.Enemy, BattleLayers.Obstacle), dangers) > 0;
    }
}
