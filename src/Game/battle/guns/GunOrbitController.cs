using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Blades, souls and moons that circle the gun and hurt whom they touch, ten times a second. They lie on its template and
/// live as long as it does. A tap sends those with a second ring there and back.
/// </summary>
public class GunOrbitController : IGunController
{
    private const float TimeToChangeRing = 0.5f;

    public List<PulseAmmoController> bodies = [];

    /// <summary>Units; the far ring is 0 where there is only one.</summary>
    public float radius = 1.15f;

    public float farRadius;

    /// <summary>Degrees a second, with the clock. On the far ring twice as much.</summary>
    public float speed = 150;

    /// <summary>The pictures turn along; otherwise they stay upright.</summary>
    public bool turnsAlong = true;

    /// <summary>Seconds that they circle; 0 is until they are stopped.</summary>
    public float timeToCircle;

    /// <summary>Seconds until they have their ring.</summary>
    public float timeToOpen = 1;

    /// <summary>Share of the gun's damage in a second that each hit does.</summary>
    public float damageRatio = 0.1f;

    private float reach;
    private float angle;
    private float circled;
    private bool isFar;

    // From one ring to the next; a goal that is no number begins a new way.
    private float from;
    private float goal;
    private float passed;

    /// <summary>Since they have reached their first ring.</summary>
    private bool isOpen;

    private bool isFast;

    /// <summary>Off: they are only to be seen.</summary>
    public bool IsHurting
    {
        set
        {
            foreach (var body in bodies)
                body.bulletInfo.mainCollider.Enabled = value;
        }
    }

    protected override bool KeepsPace => true;

    private float WantedReach => currentState != State.shot || !canShot ? 0 : isFar ? farRadius : radius;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        if (isInstalled)
            return;
        base.Install(host, levelOfBullet, gunInfo);
        if (farRadius > 0 && GamePlayManager.instance is { } battle)
            battle.callbackManager.callbackTap += ChangeRing;
    }

    public override void SetUpShot()
    {
        if (!isInstalled || currentState == State.shot || !Object.ActiveInScene)
            return;
        SetCheckCallBackForGun();
        currentState = State.shot;
        canShot = true;
        (circled, isFar, isFast, isOpen, goal) = (0, false, false, false, float.NaN);
        callbackStartWaveShot?.Invoke();
        if (sfxShot != null && Time.Scale > 0)
            AudioManager.PlaySound(sfxShot);
        Show();
    }

    public override void SetUpStopShot()
    {
        if (!isInstalled || currentState != State.shot)
            return;
        currentState = State.none;
        canShot = false;
        // The ship that they circled has fallen and lies below the view, where a wide ring reaches into it.
        if (Constant.IsOutOfSceneGamePlay(Object.Position))
            HideAtOnce();
    }

    public override void SetInfoAgain()
    {
        if (currentState != State.shot)
            return;
        foreach (var body in bodies)
        {
            body.bulletInfo.valueDetail.Take(this);
            body.bulletInfo.SetRatioDamage(damageRatio * currentAttackSpeed);
        }
    }

    public override void ResetData()
    {
        base.ResetData();
        if (GamePlayManager.instance is { } battle)
            battle.callbackManager.callbackTap -= ChangeRing;
        HideAtOnce();
    }

    protected override void OnStarted()
    {
        if (currentState != State.shot)
            Hide();
    }

    /// <summary>A gun that was put away has to be started again.</summary>
    protected override void OnDisabled()
    {
        SetUpStopShot();
        HideAtOnce();
    }

    protected override void OnFrame()
    {
        float wanted = WantedReach;
        if (Time.Delta <= 0 || reach == 0 && wanted == 0)
            return;
        // A silence has hidden them.
        if (reach == 0 && bodies is [{ Object.Active: false }, ..])
            Show();
        MoveTo(wanted);
        angle -= speed * (isFast ? 2 : 1) * Time.Delta;
        if (reach <= 0)
        {
            Hide();
            return;
        }
        Place(reach);
        if (timeToCircle > 0 && (circled += Time.Delta) >= timeToCircle)
            SetUpStopShot();
    }

    /// <summary>They take up the pace of a ring when they are there.</summary>
    private void MoveTo(float wanted)
    {
        if (wanted != goal)
            (from, goal, passed) = (reach, wanted, 0);
        passed += Time.Delta / (isOpen && wanted > 0 ? TimeToChangeRing : timeToOpen);
        reach = float.Lerp(from, goal, Ease.OutSine.At(MathF.Min(passed, 1)));
        if (passed >= 1)
            (isOpen, isFast) = (goal > 0, isFar);
    }

    protected virtual void Place(float reach)
    {
        for (int i = 0; i < bodies.Count; i++)
        {
            float at = angle + 360f * i / bodies.Count;
            bodies[i].Object.LocalPosition = Angles.Direction(at) * reach;
            bodies[i].Object.LocalRotation = turnsAlong ? at - 180 : 0;
        }
    }

    private void Show()
    {
        foreach (var body in bodies)
        {
            body.Object.Active = true;
            body.Install(this, default);
            body.bulletInfo.style = styleOfBullet ?? IBulletInfo.BulletStyle.slash;
            if (body.mySprite is { } sprite)
                sprite.Palette = currentElementOfBullet.Palette();
        }
        SetInfoAgain();
    }

    private void ChangeRing(System.Numerics.Vector2 place) => isFar ^= isOpen && currentState == State.shot;

    /// <summary>Otherwise they close in to their middle first.</summary>
    protected void HideAtOnce()
    {
        reach = 0;
        Hide();
    }

    protected virtual void Hide()
    {
        foreach (var body in bodies)
        {
            body.ResetData();
            body.Object.Active = false;
        }
    }
}
