using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A battle that never begins: dummies, and every gun of ships, drones and enemies at the press of a button.</summary>
public sealed class GunRange : GamePlayManager
{
    private const float HpOfDummies = 1e7f;
    private const float PauseBetweenShots = 0.8f;

    private Template button;
    private Template dummy;
    private SceneObject buttons;
    private SceneObject ship;
    private SceneObject foe;
    private Text caption;
    private GunInfo gunInfo;
    private List<Template> guns = [];
    private IGunController gun;
    private float pause;

    public void RaiseLevel()
    {
        gun?.IncreaseLevel();
        ShowName();
    }

    public void NextElement()
    {
        if (gun != null)
            gun.currentElementOfBullet = (ICharacterController.Element)((int)gun.currentElementOfBullet % 3 + 1);
    }

    protected override void OnStarted()
    {
        for (int i = 0; i < 7; i++)
        {
            var made = dummy.Instantiate<IMonsterController>(Object, new(i % 4 * 1.5f - 2.25f + i / 4 * 0.75f, 3.2f - i / 4 * 1.1f));
            made.element = (ICharacterController.Element)(i % 3 + 1);
            made.Install(1, 1, i);
            made.hp = made.maxHp = HpOfDummies;
            made.Run();
        }
        guns = [.. Assets.LoadFolder<Template>("battle/guns").Where(template => template.Get<IGunController>() is not GunParticleController { gunData: null })];
        ShowGuns("ship");
        Choose(guns.Find(template => template.Name == "twin"));
    }

    /// <summary>Those whose names begin like this.</summary>
    public void ShowGuns(string family)
    {
        foreach (var old in buttons.Children.ToList())
            old.Destroy();
        foreach (var template in guns)
        {
            string name = template.Path["battle/guns/".Length..];
            if (!name.StartsWith(family, StringComparison.Ordinal))
                continue;
            var made = button.Instantiate<Button>(buttons);
            made.Object.Name = template.Name;
            made.Caption = name[(family.Length + 1)..];
            made.Click = () => Choose(template);
        }
    }

    /// <summary>Guns of one shot go on as long as they are looked at.</summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        if (gun.Alive() && gun.currentState == IGunController.State.none && (pause += Time.Delta) > PauseBetweenShots)
            gun.SetUpShot();
        if (gun.Alive() && gun.currentState == IGunController.State.shot)
            pause = 0;
    }

    private void Choose(Template template)
    {
        if (gun.Alive())
        {
            gun.SetUpStopShot();
            gun.Object.Destroy();
        }
        foe.Active = template.Get<IGunController>().isGunOfEnemy;
        gun = template.Instantiate<IGunController>(foe.Active ? foe : ship);
        gun.SetParameterBonusFromHost(new());
        gun.Install(null, 1, template.Path.StartsWith("battle/guns/ship/", StringComparison.Ordinal) ? gunInfo : null);
        gun.SetGunLevel(0);
        if (gun is GunController turns)
            turns.numberOfShot = -1;
        gun.SetUpShot();
        ShowName();
    }

    private void ShowName() => caption.Content = $"{gun.Object.Name}, level {gun.currentLevel + 1}";
}
