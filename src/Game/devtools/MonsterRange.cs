using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One kind of monster at a time in front of a decoy: it flies in, does what it does, and a click hits it.</summary>
public sealed class MonsterRange : GamePlayManager
{
    private const float Reach = 0.5f;
    private const float HitsToKill = 8;

    private Template button;
    private SceneObject buttons;
    private Text caption;
    private PuppetController decoy;
    private WaypointPath enter;
    private WaypointPath sway;
    private Template chosen;
    private ICharacterController.Element element;

    /// <summary>How many of a kind share the field.</summary>
    private int atOnce = 2;

    private readonly List<IMonsterController> monsters = [];

    public void Freeze() => monsters.ForEach(monster => monster.SetUpFreeze(2, hasStunnedEffect: false));

    public void Slow() => monsters.ForEach(monster => monster.SetUpSlow(3, 60));

    public void Poison() => monsters.ForEach(monster => monster.SetUpPoison(Shot(0), 3, monster.maxHp / 60));

    public void Push() => monsters.ForEach(monster => monster.SetUpKnockBack(0.4f, new(0, 1.2f)));

    protected override void OnStarted()
    {
        playerManager.listPuppet.Add(decoy);
        foreach (var template in Assets.LoadFolder<Template>("battle/monsters").Where(template => template.Name != "monster"))
        {
            var made = button.Instantiate<Button>(buttons);
            made.Caption = made.Object.Name = template.Name;
            made.Click = () => Choose(template);
        }
        Choose(Assets.Load<Template>("battle/monsters/spinebun"));
    }

    protected override void OnFrame()
    {
        monsters.RemoveAll(monster => !monster.isInstalled);
        while (monsters.Count < atOnce)
            Add();
        foreach (var pointer in World.Get<Input>().Pointers)
        {
            if (pointer.IsNew)
                HitAt(pointer.Position);
        }
    }

    private void Choose(Template template)
    {
        chosen = template;
        foreach (var monster in monsters.ToArray())
            monster.DestroyEnemy();
        Pools.Of(Constant.poolNameBulletsOfEnemy).DespawnAll();
        caption.Content = Terms.Get(template.Get<IMonsterController>().myNameTerm);
    }

    /// <summary>In the next element.</summary>
    private void Add()
    {
        element = (ICharacterController.Element)((int)element % 3 + 1);
        var place = new Vector2(monsters.Count == 0 ? -1.3f : 1.3f, 2);
        var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(chosen, place);
        if (monster.element != ICharacterController.Element.unknown)
            monster.element = element;
        monster.SetRoute(new() { introPath = enter, idlePath = sway, isRelativeMove = true });
        monster.Install(1, 100, 0);
        monster.Run();
        monsters.Add(monster);
    }

    private void HitAt(Vector2 place)
    {
        foreach (var monster in monsters.ToArray())
        {
            if (Vector2.Distance(monster.bodyCentre, place) < Reach)
                monster.SetUpHit(Shot(monster.maxHp / HitsToKill), place);
        }
    }

    private static IBulletInfo Shot(float damage) => new()
    {
        isInstalled = true,
        valueDetail = { damageBasic = damage },
        callbackShowEffectHit = (_, place, _) => instance.effectManager.CreateEffect(Assets.Load<Template>("battle/effects/hit"), place),
    };
}
