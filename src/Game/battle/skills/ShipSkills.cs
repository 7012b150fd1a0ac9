using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Silent until the first level-up; each further one makes them faster. They shoot as the ship's own gun does.</summary>
public class ExtraGunsWeapon : TemporaryWeapon
{
    protected override float Strength => 100;

    protected override float TurnsPerSecond => Row.value + Row.bonus * Host.itemLevelUpCollected;

    public override void Join(IMountController host, PassiveSkillLevel row)
    {
        base.Join(host, row);
        host.myCallbackManager.onCollectItemLevelUp += OpenFire;
    }

    /// <summary>The level-up may have come while the ship was silent.</summary>
    protected override void Resume()
    {
        base.Resume();
        if (Host.itemLevelUpCollected > 0)
            OpenFire();
    }

    private void OpenFire()
    {
        if (CanHostFire)
            guns.ForEach(static gun => gun.SetUpShot());
    }

    protected override void StartWithHost()
    {
        if (Host.itemLevelUpCollected > 0)
            base.StartWithHost();
    }
}

/// <summary>Its next shot grows at the ship's nose, where the stars of the ship have put that.</summary>
public class BallWeapon : TemporaryWeapon
{
    public Sprite fireBallVisual;

    /// <summary>Units above the ship's middle, for each star.</summary>
    public List<float> fireBallPosition = [];

    public override void Join(IMountController host, PassiveSkillLevel row)
    {
        base.Join(host, row);
        UpdateFireballVisualPosition(host.mountDetail?.levelEvolution ?? 1);
    }

    public void UpdateFireballVisualPosition(int star)
    {
        if (fireBallPosition.Count == 0)
            return;
        var place = new Vector2(0, fireBallPosition[Math.Clamp(star - 1, 0, fireBallPosition.Count - 1)]);
        fireBallVisual.Object.LocalPosition = place;
        foreach (var gun in guns)
            gun.Object.LocalPosition = place;
    }

    protected override void Install()
    {
        base.Install();
        fireBallVisual.Palette = Host.element.Palette();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        fireBallVisual.Object.LocalScale = new(CanHostFire && guns[0] is GunController gun ? gun.ShareOfWait : 0);
    }
}

/// <summary>A small skill besides the special one: a burst when it is called, and one whenever the ship opens fire from then on.</summary>
public class MiniUltimateWeapon : TemporaryWeapon
{
    protected override float Strength => percentDamageFromHost;

    /// <summary>The ship's guns are there already.</summary>
    public override void Join(IMountController host, PassiveSkillLevel row)
    {
        base.Join(host, row);
        Install();
    }

    public void Call() => guns.ForEach(static gun => gun.SetUpShot());

    protected override void StartWithHost() => Call();
}

/// <summary>A tap turns ship and guns to the next element: fire, water, wood. A burst of it follows.</summary>
public class ElementSwitchWeapon : TemporaryWeapon
{
    private const float TimeToSwitch = 1;

    /// <summary>Seconds for which a ring around the ship shows the new element.</summary>
    private const float TimeOfRing = 2;

    private RoutineSlot switching;
    private float ringLeft;

    public override void Join(IMountController host, PassiveSkillLevel row)
    {
        base.Join(host, row);
        if (GamePlayManager.instance is { } battle)
            battle.callbackManager.callbackTap += Switch;
    }

    protected override void StartWithHost()
    {
    }

    protected override void Stop()
    {
        base.Stop();
        switching.Stop();
        HideRing();
    }

    protected override void OnFrame()
    {
        if (ringLeft <= 0 || (ringLeft -= Time.Delta) > 0)
            return;
        shown?.Get<ElementRing>()!.onElementSwitch?.Invoke();
        HideRing();
    }

    private void HideRing()
    {
        ringLeft = 0;
        shown?.Active = false;
    }

    protected override void OnDestroyed()
    {
        if (GamePlayManager.instance is { } battle)
            battle.callbackManager.callbackTap -= Switch;
    }

    private void Switch(Vector2 finger)
    {
        if (HasJoined && Host is { currentState: IMountController.State.fly, isSilent: false } && Object.ActiveInScene)
            switching.StartUnlessRunning(this, SwitchElement);
    }

    private IEnumerator SwitchElement()
    {
        Host.element = Host.element.Next();
        foreach (var gun in Host.listGunController.Concat(guns))
            gun.currentElementOfBullet = Host.element;
        GamePlayManager.instance?.collectObject?.SwitchToGun(Host.CurrentIndexGun, Host.CurrentLevelGun);
        AudioManager.PlaySound(sfxBegin);
        shown?.Get<ElementRing>()!.Show(Host.element);
        if (ringLeft <= 0)
            ringLeft = TimeOfRing;
        for (float rested = 0; rested < TimeToSwitch; rested += Time.Delta)
        {
            yield return null;
            // No burst follows a silence.
            if (Host.isSilent)
                yield break;
        }
        foreach (var gun in guns)
            gun.SetUpShot();
        if (!Host.isPartner && GamePlayManager.instance is { } battle)
            battle.collectionInfo.trihueSwitchElementCount++;
    }
}

/// <summary>A fleece that takes one hit for the ship and grows again, pale and small until it is ready.</summary>
public class FleeceShield : TemporaryWeapon, IShipShield
{
    private const float TimeToBreak = 0.25f;

    // Of its size and its colour, when it begins to grow and when it is nearly ready.
    private static readonly Vector2 sizeWhileGrowing = new(0.7f, 0.95f), colorWhileGrowing = new(0.12f, 0.5f);

    /// <summary>The whole fleece, and its curls that fly apart.</summary>
    public Sprite fleece;

    public AudioClip sfxCreate;
    public AudioClip sfxBreak;
    private Action? broken;
    private float timeLeft = float.PositiveInfinity;
    private bool hasGrown;

    public bool isReady { get; private set; }

    /// <summary>Ready at once, for one hit.</summary>
    public void JoinOnce(IMountController host, Action? onBreak = null)
    {
        broken = onBreak;
        Join(host, new() { value = float.PositiveInfinity });
        Grow();
    }

    public void Break()
    {
        isReady = false;
        broken?.Invoke();
        timeLeft = Row.value;
        AudioManager.PlaySound(sfxBreak);
        Tween.KillAll(fleece);
        Tween.Scale(fleece.Object, 1.6f, TimeToBreak).Eased(Ease.OutQuad);
        Tween.Fade(fleece, 0, TimeToBreak);
    }

    protected override void Install()
    {
    }

    protected override void StartWithHost()
    {
        if (!hasGrown)
            Grow();
    }

    protected override void OnStarted()
    {
        if (!hasGrown)
            fleece.Color = fleece.Color with { A = 0 };
    }

    /// <summary>It grows only while the ship can fight.</summary>
    protected override void OnFrame()
    {
        if (isReady || !CanHostFire)
            return;
        if ((timeLeft -= Time.Delta) <= 0)
            Grow();
        else if (float.IsFinite(timeLeft) && Row.value - timeLeft > TimeToBreak)
            ShowGrowth(1 - timeLeft / Row.value);
    }

    private void ShowGrowth(float share)
    {
        fleece.Object.LocalScale = new(float.Lerp(sizeWhileGrowing.X, sizeWhileGrowing.Y, share));
        fleece.Color = fleece.Color with { A = float.Lerp(colorWhileGrowing.X, colorWhileGrowing.Y, share) };
    }

    private void Grow()
    {
        isReady = hasGrown = true;
        AudioManager.PlaySound(sfxCreate);
        Tween.KillAll(fleece);
        fleece.Object.LocalScale = new(sizeWhileGrowing.Y);
        Tween.Scale(fleece.Object, 1, 0.4f).Eased(Ease.OutBack);
        Tween.Fade(fleece, 1, 0.3f);
    }
}
