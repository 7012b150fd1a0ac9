/*
 * Runs a shooting range in which one chosen gun fires at seven dummies. OnStarted sets up the
 * dummies, gathers the gun templates, fills the buttons and chooses the first gun. Choose is the
 * one way to change guns: it removes the old one, then builds, installs and starts the next from
 * the template kept in current, with the model kept in model. OnFrame reads the keys, fires again
 * when the gun has rested long enough and keeps the caption true. Double and FireBack add a second
 * gun and an answering foe beside it, which Choose and FireBack clear away.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// A battle that never begins: dummies, and every gun of ships, drones and enemies at the press of a button. Each press on a
/// ship takes its next gun. Keys: 1 to 5 for the level, 6 for the super level, M for the ship's next model.
/// </summary>
public sealed class GunRange : GamePlayManager
{
    private const float HpOfDummies = 1e7f;
    private const float PauseBetweenShots = 0.8f;

    private Template button;
    private Template dummy;
    private SceneObject buttons;
    private SceneObject ship;
    private SceneObject foe;
    private const float PauseBetweenSparks = 0.6f;

    private Text caption;
    private GunInfo gunInfo;
    /// <summary>
    /// What the present gun was installed with, kept so that Double can give its twin the same;
    /// null for guns that have none.
    /// </summary>
    private GunInfo? infoOfGun;
    private Template? current;
    private int model = 1;
    private List<Template> guns = [];
    private IGunController gun;
    private GunController? answer;
    private SuperGunController? second;
    private Template companion;
    /// <summary>
    /// Grows only while the gun's state is none, and returns to zero once it is seen shooting.
    /// </summary>
    private float pause;
    private IGunController.ShotState shownState;

    /// <summary>
    /// currentLevel counts from 0 and SetLevel from 1, so the next level is plus two: at
    /// currentLevel 0 this asks for level 2. After the super level it starts again at 1.
    /// </summary>
    public void RaiseLevel() => SetLevel(gun.shotState == IGunController.ShotState.SUPER_LEVEL ? 1 : gun.currentLevel + 2);

    /// <summary>From 1; the one past the last is the super level.</summary>
    public void SetLevel(int level)
    {
        gun?.SetGunLevel(level - 1);
        ShowName();
    }

    public void NextModel()
    {
        // Goes 1, 2, 3 and back to 1. Choosing the same template again builds a new gun, which
        // also begins at the first level.
        model = model % 3 + 1;
        Choose(current);
    }

    public void NextElement()
    {
        // Elements go 1, 2, 3 and back to 1; a gun at 0 goes to 1.
        if (gun != null)
            gun.currentElementOfBullet = (ICharacterController.Element)((int)gun.currentElementOfBullet % 3 + 1);
    }

    /// <summary>It holds its fire, or goes on.</summary>
    public void Hold()
    {
        if (gun.canShot)
            gun.PauseShotFromUi();
        else
            gun.ResumeShot();
    }

    /// <summary>Its hits show their sparks seldom, or again as they come.</summary>
    public void SpareSparks()
    {
        // The right side is read before anything is written, so the switch flips its old value.
        // The pause is written both times; other kinds of gun ignore the press.
        if (gun is GunParticleController shower)
            (shower.EnableEffectThresHold, shower._effectHitThresHold) = (!shower.EnableEffectThresHold, PauseBetweenSparks);
    }

    /// <summary>Another ship's gun does the same beside it: half as fast at first, then as fast, then no more.</summary>
    public void Double()
    {
        // A destroyed twin stays in the field, so it is tested for that too; the press after its
        // end then builds a new one.
        if (second is { Object.IsDestroyed: false, myGunController: var twin })
        {
            if (twin.attackSpeedMultiplier < 1)
                second.SetUpShotNormal();
            else
                second.Object.Destroy();
            return;
        }
        if (gun is not GunParticleController host)
            return;
        second = new SceneObject("Second", ship) { LocalPosition = new(1.4f, 0) }.Add<SuperGunController>();
        // Made from the same template as the host, so both are the same kind of gun.
        second.myGunController = current!.Instantiate<GunParticleController>(second.Object);
        second.Install(host, infoOfGun);
        second.SetUpShotSlowly();
        second.SetUpShot();
    }

    /// <summary>One in each of their roles.</summary>
    public void ThrowCompanions()
    {
        foreach (var role in Enum.GetValues<MiniPet04BulletController.Role>())
        {
            // Role 0 starts 1.5 units to one side of the ship, role 1 half a unit, and each
            // further role one unit on.
            var place = ship.Position + new Vector2((int)role - 1.5f, 0);
            var bullet = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<MiniPet04BulletController>(companion, place);
            bullet.Install(gun, place + new Vector2(0, 8));
            (bullet.currentActiveGun, bullet.host, bullet.distanceOffset, bullet.speed) = (role, ship, 1, 4);
            bullet.destinationHit = place + new Vector2(0, 3);
            bullet.SetUpMove();
        }
    }

    /// <summary>A foe shoots back, or no more: some shots only show what they can when they meet his.</summary>
    public void FireBack()
    {
        // Decided before the answer changes, for the state after this press: a new answer needs
        // the foe, and without one he stays only if the chosen gun hangs on him.
        foe.Active = !answer.Alive() || gun.isGunOfEnemy;
        if (answer.Alive())
        {
            Remove(answer);
            return;
        }
        answer = Assets.Load<Template>("battle/guns/foe-normal")!.Instantiate<GunController>(foe);
        answer.SetParameterBonusFromHost(new());
        answer.Install(null, 1, null);
        answer.numberOfShot = -1;
        answer.SetUpShot();
    }

    protected override void OnStarted()
    {
        // Four stand in the first row, at x -2.25, -0.75, 0.75 and 2.25; the other three stand 1.1
        // lower in the gaps, at -1.5, 0 and 1.5.
        for (int i = 0; i < 7; i++)
        {
            var made = dummy.Instantiate<IMonsterController>(Object, new(i % 4 * 1.5f - 2.25f + i / 4 * 0.75f, 3.2f - i / 4 * 1.1f));
            made.element = (ICharacterController.Element)(i % 3 + 1);
            made.Install(1, 1, i);
            // Set after Install, so that it replaces whatever health Install gives.
            made.hp = made.maxHp = HpOfDummies;
            made.Run();
        }
        // Particle guns without gunData are left out.
        guns = [.. Assets.LoadFolder<Template>("battle/guns").Concat(Assets.LoadFolder<Template>("gallery/guns")).Where(template => template.Get<IGunController>() is not GunParticleController { gunData: null })];
        ShowGuns("ship");
        Choose(guns.Find(template => template.Name == "ashkite-1"));
    }

    /// <summary>Those whose names begin like this.</summary>
    public void ShowGuns(string family)
    {
        // Walks a copy, since destroying a button can change the list of children.
        foreach (var old in buttons.Children.ToList())
            old.Destroy();
        if (family == "ship")
        {
            foreach (var ship in Assets.Load<Roster>("roster")!.Ships)
                AddButton(ship.Name, () => ChooseNextOf(ship.Name));
            return;
        }
        foreach (var template in guns)
        {
            // The part of the path behind "guns/": "battle/guns/foe-normal" gives "foe-normal",
            // and for the family "foe" the caption is "normal", without the dash.
            string name = template.Path[(template.Path.IndexOf("guns/", StringComparison.Ordinal) + "guns/".Length)..];
            if (name.StartsWith(family, StringComparison.Ordinal))
                AddButton(template.Name, () => Choose(template)).Caption = $"<size=76%>{name[(family.Length + 1)..]}</size>";
        }
    }

    /// <summary>Guns of one shot go on as long as they are looked at.</summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        var input = World.Get<Input>();
        for (var key = Key.D1; key <= Key.D6; key++)
        {
            if (input.IsPressed(key))
                SetLevel(key - Key.D1 + 1);
        }
        if (input.IsPressed(Key.M))
            NextModel();
        // The time is added only if the state is none, because the conditions before it are
        // checked first.
        if (gun.Alive() && gun.currentState == IGunController.State.none && (pause += Time.Delta) > PauseBetweenShots)
            gun.SetUpShot();
        if (gun.Alive() && gun.currentState == IGunController.State.shot)
            pause = 0;
        // The super level ends by itself.
        if (gun.Alive() && gun.shotState != shownState)
            ShowName();
    }

    private Button AddButton(string name, Action click)
    {
        var made = button.Instantiate<Button>(buttons);
        (made.Object.Name, made.Caption, made.Click) = (name, $"<size=76%>{name}</size>", click);
        return made;
    }

    private void ChooseNextOf(string ship)
    {
        // IndexOf gives -1 when the current gun belongs to another ship, so the first press takes
        // gun 0; after the last one it wraps to 0 again. The ship needs at least one gun, as the
        // count is the divisor.
        var paths = ShipGuns.Of(ship).ToList();
        Choose(Assets.Load<Template>(paths[(paths.IndexOf(current!.Path) + 1) % paths.Count]));
    }

    private void Choose(Template? template)
    {
        // The twin goes first, because it was installed with the old gun as its host.
        if (second.Alive())
            second.Object.Destroy();
        if (gun.Alive())
            Remove(gun);
        current = template;
        bool isOfFoe = template!.Get<IGunController>()!.isGunOfEnemy;
        foe.Active = isOfFoe || answer.Alive();
        // Null when no ship in the roster lists this gun; then the ship's picture stays as it is.
        var owner = Assets.Load<Roster>("roster")!.Ships.FirstOrDefault(entry => ShipGuns.Of(entry.Name).Contains(template.Path));
        var info = owner == null ? null : Assets.Load<DOListShip>(DOListShip.PATH_FILE)!.listShip.Find(entry => (int)entry.mountType == owner.Type)!.gunInfo;
        if (owner != null)
            ship.Parent!.Get<Sprite>()!.Picture = Assets.Load<Picture>($"{owner.Picture}-{model}@{owner.Element}");
        gun = template.Instantiate<IGunController>(isOfFoe ? foe : ship);
        gun.SetParameterBonusFromHost(new());
        // The ship's own data comes first; guns from the ship folder without an owner get the
        // common gunInfo, all others null.
        infoOfGun = info ?? (template.Path.StartsWith(ShipGuns.Folder, StringComparison.Ordinal) ? gunInfo : null);
        gun.Install(null, 1, infoOfGun);
        gun.SetModel(model);
        gun.SetGunLevel(0);
        if (gun is GunController turns)
            turns.numberOfShot = -1;
        gun.SetUpShot();
        ShowName();
    }

    private static void Remove(IGunController old)
    {
        // Stopped before it is destroyed, so the gun can still end its shooting while its object
        // exists.
        old.SetUpStopShot();
        old.Object.Destroy();
    }

    private void ShowName()
    {
        // Remembered so that OnFrame writes the caption anew only when the state has changed.
        shownState = gun.shotState;
        string level = gun.TotalNormalLevel() == 0 ? "" : shownState == IGunController.ShotState.SUPER_LEVEL ? ", super level" : $", level {gun.currentLevel + 1}";
        // Only names of exactly two parts, like "ashkite-1", are looked up among the ship guns;
        // without a match the object's name is shown.
        string name = current!.Name.Split('-') is [_, _] && ShipGuns.Find(current.Name) is { } line ? line.name : gun.Object.Name;
        caption.Content = name + level;
    }
}
