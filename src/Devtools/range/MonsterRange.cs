/*
 * Keeps a group of monsters alive so that their reactions can be tried by hand. OnStarted turns
 * the monster templates into buttons, and a click on one goes to Choose, which replaces the list
 * of chosen kinds and destroys the living monsters. OnFrame fills each slot without an installed
 * monster through Make, so newly chosen kinds and replacements for the fallen arrive the same way.
 * Freeze, Slow, Poison, Push and clicks act on Living, the installed monsters in those slots.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Monsters in front of a decoy, a pair of one kind or twelve kinds together: they fly in, do what they do, and a click hits them.</summary>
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
    private readonly List<Template> chosen = [];
    private ICharacterController.Element element;

    private const int InParade = 12;
    private const int InRow = 3;

    /// <summary>By their places.</summary>
    private readonly IMonsterController[] monsters = new IMonsterController[InParade];

    /// <summary>
    /// A slot is null until its first monster, and keeps a fallen one until OnFrame replaces it;
    /// both are left out here.
    /// </summary>
    private IEnumerable<IMonsterController> Living => monsters.Where(monster => monster is { isInstalled: true });

    public void Freeze() => Each(monster => monster.SetUpFreeze(2, hasStunnedEffect: false));

    public void Slow() => Each(monster => monster.SetUpSlow(3, 60));

    public void Poison() => Each(monster => monster.SetUpPoison(Shot(0), 3, monster.maxHp / 60));

    public void Push() => Each(monster => monster.SetUpKnockBack(0.4f, new(0, 1.2f)));

    protected override void OnStarted()
    {
        playerManager.listPuppet.Add(decoy);
        // Older relatives look nearly the same, and parts come with their monsters.
        var kinds = Assets.LoadFolder<Template>("battle/monsters")
            .Where(template => template.Name != "monster" && template.Name[^2..] is not ("-b" or "-c") && !template.Path.Contains("/parts/")).ToList();
        // 30 kinds give parades of 12, 12 and 6; Math.Min keeps the last range within the list.
        for (int i = 0; i * InParade < kinds.Count; i++)
            AddButton($"Parade{i + 1}", kinds.GetRange(i * InParade, Math.Min(InParade, kinds.Count - i * InParade)));
        foreach (var template in kinds)
            AddButton(template.Name, [template]);
        Choose([Assets.Load<Template>("battle/monsters/spinebun")!]);
    }

    protected override void OnFrame()
    {
        // A single kind fills two slots, as i % 1 is 0 for both.
        for (int i = 0, count = chosen.Count == 1 ? 2 : chosen.Count; i < count; i++)
        {
            if (monsters[i] is not { isInstalled: true })
                monsters[i] = Make(chosen[i % chosen.Count], PlaceOf(i));
        }
        foreach (var pointer in World.Get<Input>().Pointers)
        {
            if (pointer.IsNew)
                HitAt(pointer.Position);
        }
    }

    private void AddButton(string name, List<Template> templates)
    {
        var made = button.Instantiate<Button>(buttons);
        made.Caption = made.Object.Name = name;
        made.Click = () => Choose(templates);
    }

    private void Choose(List<Template> templates)
    {
        chosen.Clear();
        // Copied, since Clear would otherwise empty the list that a button holds for its next
        // click.
        chosen.AddRange(templates);
        Each(monster => monster.DestroyEnemy());
        Pools.Of(Constant.poolNameBulletsOfEnemy).DespawnAll();
        caption.Content = templates.Count > 1 ? "Parade" : Terms.Get(templates[0].Get<IMonsterController>()!.myNameTerm);
    }

    private void Each(Action<IMonsterController> action)
    {
        // Living is evaluated lazily, so the array settles who is acted on before an action can
        // end one of them.
        foreach (var monster in Living.ToArray())
            action(monster);
    }

    /// <summary>
    /// Index 5 of a parade is column 2 of row 1: x is (2 - 1) * 1.7 = 1.7 and y is 3.6 - 1.15 =
    /// 2.45.
    /// </summary>
    private Vector2 PlaceOf(int index) =>
        chosen.Count == 1 ? new(index == 0 ? -1.3f : 1.3f, 2) : new((index % InRow - 1) * 1.7f, 3.6f - index / InRow * 1.15f);

    /// <summary>In the next element.</summary>
    private IMonsterController Make(Template template, Vector2 place)
    {
        // Runs 1, 2, 3, 1 from the initial 0, and moves on even if the monster below stays
        // unknown.
        element = (ICharacterController.Element)((int)element % 3 + 1);
        var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(template, place);
        if (monster.element != ICharacterController.Element.unknown)
            monster.element = element;
        monster.SetRoute(new() { introPath = enter, idlePath = sway, isRelativeMove = true });
        monster.Install(1, 100, 0);
        monster.Run();
        return monster;
    }

    private void HitAt(Vector2 place)
    {
        // Everyone within reach is hit, each for an eighth of its own maxHp: 400 gives a base
        // damage of 50.
        foreach (var monster in Living.ToArray())
        {
            if (Vector2.Distance(monster.bodyCentre, place) < Reach)
                monster.SetUpHit(Shot(monster.maxHp / HitsToKill), place);
        }
    }

    private static IBulletInfo Shot(float damage) => new()
    {
        isInstalled = true,
        valueDetail = { damageBasic = damage },
        callbackShowEffectHit = (_, place, _) => Current.effectManager.CreateEffect(Assets.Load<Template>("battle/effects/hit"), place),
    };
}
