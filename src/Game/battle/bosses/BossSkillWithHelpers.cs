using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A skill with helpers on the field. They have the boss's levels and element, and fall with him.</summary>
public abstract class BossSkillWithHelpers : BossSkill
{
    /// <summary>Seconds of his own.</summary>
    private const float PatienceWithHelpers = 12;

    public Template? prefabHelper;

    /// <summary>The boss's own, where the skill needs one.</summary>
    public IGunOfBossController? gun;

    private readonly List<IBossUnderlingController> helpers = [];

    /// <summary>All that are alive.</summary>
    public IReadOnlyList<IBossUnderlingController> Helpers => helpers;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, 1)];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        // Those of a battle that was left went back to their pool without a word.
        helpers.Clear();
        gun?.Install(boss, 1);
        TemperChanged();
    }

    public override void TemperChanged()
    {
        if (gun == null)
            return;
        gun.basicAttackSpeed = gun.Needed(gun.GunValue).atkSpeed;
        boss.ChangeSpeedForGunBaseOnLevel(gun);
    }

    public IBossUnderlingController Create(Vector2 position) => Create(Needed(prefabHelper), position);

    public IBossUnderlingController Create(Template template, Vector2 position)
    {
        var helper = Pools.Of(Constant.poolNameBoss).Spawn<IBossUnderlingController>(template, position);
        helper.element = boss.element;
        helper.Install(boss.hpLevel, boss.atkLevel, helpers.Count);
        helper.callbackOnDestroy = Forget;
        helpers.Add(helper);
        helper.Run();
        if (helper.IsBody)
            helper.Embody(boss);
        return helper;
    }

    public override void CleanUp()
    {
        foreach (var helper in helpers.ToList())
        {
            if (boss.state == IEnemyController.State.die)
                helper.ShowDeath();
            helper.DestroyEnemy();
        }
        gun?.ResetData();
    }

    /// <summary>Those who have left the way out of the view do not keep him from his next deed: after some seconds they go.</summary>
    protected IEnumerator WaitUntilAllAreGone()
    {
        for (float left = PatienceWithHelpers; left > 0 && helpers.Count > 0; left -= boss.OwnDelta)
            yield return null;
        foreach (var helper in helpers.ToList())
            helper.DestroyEnemy();
    }

    protected virtual void Forget(IBossUnderlingController helper) => helpers.Remove(helper);
}
