using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Heals the enemies around it, but nobody who is thrown past it. A clip that goes round calls <see cref="Heal"/>.</summary>
public class MonsterHealer : MonsterBehaviour
{
    private const float SizeOfEffect = 1.6f;

    /// <summary>Hit points that it heals, at the hit points of the template; it grows with them.</summary>
    public float healAmount = 60;

    public float radiusOfAuraHealing = 1.6f;
    public Template healedEffect;
    public AudioClip sfxHeal;
    private readonly Collider[] found = new Collider[32];

    public void Heal()
    {
        if (!CanAct || monster.state != IEnemyController.State.attack)
            return;
        bool hasHealed = false;
        int count = Contacts.Circle(monster.bodyCentre, radiusOfAuraHealing, World.Layers.Mask(BattleLayers.Enemy), found);
        for (int i = 0; i < count; i++)
        {
            if (found[i].Owner<IMonsterController>() is not { isInstalled: true, state: IEnemyController.State.attack } friend || friend == monster
                || friend.mainCollider != found[i] || friend.hp >= friend.maxHp || friend.Get<MonsterThrown>() != null)
                continue;
            friend.TakeDamage(null, -healAmount * monster.hpGrowth);
            friend.RefreshHealthBar();
            ShowHealed(friend);
            if (!hasHealed)
                AudioManager.PlaySound(sfxHeal);
            hasHealed = true;
        }
    }

    private void ShowHealed(IMonsterController friend)
    {
        if (GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(healedEffect, friend.bodyCentre) is not { } effect)
            return;
        effect.SetFollow(friend.Object, friend.bodyCharInfo.centerPos);
        effect.Object.LocalScale = friend.sizeEffectDependOnBodySize * SizeOfEffect;
    }
}
