using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Leaves something where it dies: another monster, or only something to see.</summary>
public class MonsterRemains : MonsterBehaviour
{
    public Template left;

    /// <summary>Heard when it is gone: its last word.</summary>
    public AudioClip? sfxLeft;

    public override void OnDied()
    {
        if (sfxLeft != null)
            AudioManager.PlaySound(sfxLeft);
        if (left.Get<IMonsterController>() == null)
        {
            GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(left, monster.bodyCentre)?.Get<Effect>()?.SetPalette(monster.element.Palette());
            return;
        }
        if (IsLastGuardianFalling)
            return;
        var made = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(left, Object.Position);
        made.Install(monster.hpLevel, monster.atkLevel, monster.index + 5);
        made.Run();
    }
}
