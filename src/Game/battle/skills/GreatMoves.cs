using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The great move of a ship with its favourite drones: the battle's second button calls it. A further call begins anew, and
/// whatever ends it brings the drones back.
/// </summary>
public class SquadronMove : TemporaryWeapon
{
    private const float TimeBetweenSounds = 0.9f;

    /// <summary>The drones are hidden and silent until its guns are done. Otherwise they fight on.</summary>
    public bool hidesDrones;

    /// <summary>Heard again and again as long as the drones are away.</summary>
    public AudioClip? sfxWhile;

    private RoutineSlot moving;
    private bool dronesAreAway;
    private float timeToSound;

    /// <summary>Seconds between two calls.</summary>
    public float Cooldown => MathF.Max(Row.cooldown, 1);

    public static bool Is(IPassiveSkillInfo skill) => skill.skillLauncherPath != "" && Assets.Load<Template>(skill.skillLauncherPath)?.Get<SquadronMove>() != null;

    /// <summary>That of the ship in play, or null.</summary>
    public static SquadronMove? Of(IMountController? ship) => ship?.Object.GetInChildren<SquadronMove>();

    /// <summary>Spent for nothing while the ship is silent.</summary>
    public void Call()
    {
        if (!CanHostFire)
            return;
        if (sfxBegin != null)
            AudioManager.PlaySound(sfxBegin);
        moving.Restart(this, Move());
    }

    protected virtual IEnumerator Move()
    {
        Shoot();
        if (!hidesDrones)
            yield break;
        SendDronesAway();
        ShowDrones(false);
        while (guns.Exists(static gun => gun.currentState == IGunController.State.shot))
            yield return null;
        BringDronesBack();
    }

    protected void Shoot()
    {
        foreach (var gun in guns)
            gun.SetUpShot();
    }

    protected void SendDronesAway()
    {
        dronesAreAway = true;
        foreach (var drone in Host.myPets)
        {
            if (drone.Alive())
                drone.SetUpSilent(ICharacterController.Silence.GreatMove);
        }
    }

    protected void ShowDrones(bool isShown)
    {
        foreach (var drone in Host.myPets)
        {
            if (drone.Alive())
                drone.IsHidden = !isShown;
        }
    }

    protected void BringDronesBack()
    {
        if (!dronesAreAway)
            return;
        dronesAreAway = false;
        ShowDrones(true);
        foreach (var drone in Host.myPets)
        {
            if (drone.Alive())
                drone.SetUpFinishSilent(ICharacterController.Silence.GreatMove);
        }
        DronesAreBack();
    }

    protected virtual void DronesAreBack()
    {
    }

    protected override void StartWithHost()
    {
    }

    protected override void Stop()
    {
        base.Stop();
        moving.Stop();
        BringDronesBack();
    }

    protected override void OnFrame()
    {
        if (!dronesAreAway || sfxWhile == null || !CanHostFire || (timeToSound -= Time.Delta) > 0)
            return;
        timeToSound = TimeBetweenSounds;
        AudioManager.PlaySound(sfxWhile);
    }
}

/// <summary>The drones fly into the ship, a warden grows out of it and throws volley after volley. Then they come out again.</summary>
public class WardenMove : SquadronMove
{
    private const float TimeToShow = 0.4f;

    /// <summary>Seconds between the swing of an arm and what it throws.</summary>
    private const float TimeToThrow = 0.15f;

    private static readonly string[] throws = ["ThrowLeft", "ThrowRight"];

    /// <summary>Seconds that a drone needs into the ship, and back to its place.</summary>
    public float timeMoveDrone = 0.5f;

    /// <summary>Seconds for which the warden only stands there.</summary>
    public float lifeTimeOfShield = 0.5f;

    public int numBullet = 9;

    /// <summary>Seconds between two volleys.</summary>
    public float delayTimeShot = 0.4f;

    /// <summary>Shown at the hand that throws.</summary>
    public Template? effectShot;

    private SceneObject figure;
    private Animator myAnimator;
    private SceneObject[] hands;
    private RoutineSlot returning;

    protected override void OnCreated()
    {
        figure = Object.Find("Carrier/Warden")!;
        myAnimator = figure.Get<Animator>()!;
        hands = [figure.Find("LeftHand")!, figure.Find("RightHand")!];
        figure.Active = false;
    }

    protected override IEnumerator Move()
    {
        returning.Stop();
        figure.Active = false;
        SendDronesAway();
        yield return FlyDrones(areComing: true);
        ShowDrones(false);
        figure.Get<Figure>()!.Palette = Host.element.Palette();
        figure.Active = true;
        figure.LocalScale = default;
        Tween.Scale(figure, 1, TimeToShow).Eased(Ease.OutBack);
        yield return Wait.Seconds(TimeToShow + lifeTimeOfShield);
        for (int i = 0; i < numBullet; i++)
        {
            myAnimator.Trigger(throws[i % 2]);
            yield return Wait.Seconds(TimeToThrow);
            GamePlayManager.instance?.effectManager?.CreateEffect(effectShot, hands[i % 2].Position)?.Get<Effect>()?.SetPalette(Host.element.Palette());
            Shoot();
            yield return Wait.Seconds(delayTimeShot - TimeToThrow);
        }
        Tween.Scale(figure, 0, TimeToShow).Eased(Ease.InBack);
        yield return Wait.Seconds(TimeToShow);
        figure.Active = false;
        BringDronesBack();
    }

    /// <summary>Out of the ship, unless it has fallen.</summary>
    protected override void DronesAreBack()
    {
        if (Host.currentState == IMountController.State.fly)
            returning.Restart(this, FlyDrones(areComing: false));
        else
            Follow();
    }

    protected override void Stop()
    {
        returning.Stop();
        Tween.KillAll(figure);
        figure.Active = false;
        base.Stop();
    }

    /// <summary>From their places into the ship, or out of it. They keep to the ship meanwhile.</summary>
    private IEnumerator FlyDrones(bool areComing)
    {
        for (float time = 0; time < timeMoveDrone; time += Time.Delta)
        {
            float share = Ease.InOutQuad.At(time / timeMoveDrone);
            foreach (var drone in Host.myPets)
            {
                if (!drone.Alive() || !drone.objFollow.Alive())
                    continue;
                drone.canFollow = false;
                drone.Object.Position = Vector2.Lerp(drone.objFollow.Position, Host.Object.Position, areComing ? share : 1 - share);
            }
            yield return null;
        }
        Follow();
    }

    private void Follow()
    {
        foreach (var drone in Host.myPets)
            drone.canFollow = true;
    }
}

/// <summary>Opens a ring of lights around the ship, each of which fires.</summary>
public class RingMove : SquadronMove
{
    private RingOfLights ring;

    protected override void OnCreated() => ring = Object.GetInChildren<RingOfLights>()!;

    protected override IEnumerator Move() => ring.Open(guns);

    protected override void Stop()
    {
        base.Stop();
        ring.Close();
    }
}
