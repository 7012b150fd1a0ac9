using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Silent until the first level-up; each further one makes them faster. They shoot as the ship's own gun does.</summary>
public class ExtraGunsWeapon : TemporaryWeapon
{
    /// <summary>Shots a second that a level-up adds.</summary>
    public float moreForLevelUp = 0.1f;

    protected override float Strength => 100;

    protected override float TurnsPerSecond => Row.value + moreForLevelUp * Host.itemLevelUpCollected;

    public override void Join(IMountController host, PassiveSkillLevel row)
    {
        base.Join(host, row);
        host.myCallbackManager.onCollectItemLevelUp += () =>
        {
            if (host is { currentState: IMountController.State.fly, isSilent: false })
                guns.ForEach(static gun => gun.SetUpShot());
        };
    }

    protected override void StartWithHost()
    {
        if (Host.itemLevelUpCollected > 0)
            base.StartWithHost();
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
        if (ringLeft > 0 && (ringLeft -= Time.Delta) <= 0)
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

    private static ICharacterController.Element Next(ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.water => ICharacterController.Element.wood,
        ICharacterController.Element.wood => ICharacterController.Element.fire,
        _ => ICharacterController.Element.water,
    };

    private void Switch(Vector2 finger)
    {
        if (HasJoined && Host is { currentState: IMountController.State.fly, isSilent: false } && Object.ActiveInScene)
            switching.StartUnlessRunning(this, SwitchElement);
    }

    private IEnumerator SwitchElement()
    {
        Host.element = Next(Host.element);
        foreach (var gun in Host.listGunController.Concat(guns))
            gun.currentElementOfBullet = Host.element;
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

/// <summary>A fleece that takes one hit for the ship and grows again.</summary>
public class FleeceShield : TemporaryWeapon, IShipShield
{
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
        Tween.Scale(fleece.Object, 1.6f, 0.25f).Eased(Ease.OutQuad);
        Tween.Fade(fleece, 0, 0.25f);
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
        if (!isReady && CanHostFire && (timeLeft -= Time.Delta) <= 0)
            Grow();
    }

    private void Grow()
    {
        isReady = hasGrown = true;
        AudioManager.PlaySound(sfxCreate);
        Tween.KillAll(fleece);
        fleece.Object.LocalScale = new(0.5f);
        Tween.Scale(fleece.Object, 1, 0.4f).Eased(Ease.OutBack);
        Tween.Fade(fleece, 1, 0.3f);
    }
}
