using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A decoy that draws the enemies' fire until its hit points or its time run out.</summary>
public class PuppetController : Component
{
    private const float FirstScale = 0.2f;
    private const float TimeToAppear = 0.3f;

    public Template effHitPrefab;
    public Template effDiePrefab;

    /// <summary>The blast in which it ends, where somebody has given it a shot for that.</summary>
    public Template? finalExplosion;

    private float timeToSelfDestruction;
    private float appearing;
    private int hp;
    private IBulletInfo? shot;

    /// <summary>Seconds and hits that it lasts. With a shot it ends in a blast.</summary>
    public static PuppetController SetOut(Template template, Vector2 place, float seconds, int hp, IBulletInfo? shot = null)
    {
        var decoy = Pools.Of(Constant.poolNameEffect).Spawn<PuppetController>(template, place);
        (decoy.timeToSelfDestruction, decoy.hp, decoy.shot, decoy.appearing) = (seconds, hp, shot, TimeToAppear);
        decoy.Object.LocalScale = new(FirstScale);
        Tween.Scale(decoy.Object, 1, TimeToAppear).Eased(Ease.InSine);
        AudioManager.PlaySound("battle/decoy");
        GamePlayManager.instance?.playerManager?.listPuppet.Add(decoy);
        return decoy;
    }

    public void TakeDamage(int hpLost)
    {
        if (hp > 0 && (hp -= hpLost) <= 0)
            SelfDestruction();
    }

    public void SelfDestruction()
    {
        if (!Object.IsSpawned || GamePlayManager.instance is not { } battle)
            return;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.monsterDie);
        battle.effectManager?.CreateEffect(effDiePrefab, Object.Position);
        if (shot != null)
            battle.explosionManager?.CreateExplosion(finalExplosion, Object.Position, shot);
        Object.Despawn();
    }

    protected override void OnDespawned()
    {
        (hp, shot) = (0, null);
        Tween.KillAll(Object);
        GamePlayManager.instance?.playerManager?.listPuppet.Remove(this);
    }

    /// <summary>Its time begins when it has its full size.</summary>
    protected override void OnFrame()
    {
        if (hp <= 0)
            return;
        if (appearing > 0)
            appearing -= Time.Delta;
        else if ((timeToSelfDestruction -= Time.Delta) <= 0)
            SelfDestruction();
    }

    protected override void OnContactEnter(Collider other)
    {
        if (hp <= 0)
            return;
        var place = other.Object.Position;
        if (other.Object.Tag != Constant.tagEnemy)
        {
            if (other.Owner<IBulletController>() is not { bulletInfo: { style: not IBulletInfo.BulletStyle.bubble and var style } })
                return;
            // A blast reaches it from afar.
            if (style == IBulletInfo.BulletStyle.explosion)
                place = Object.Position;
            HitEffects.EndShot(other);
        }
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.listHit[0]);
        GamePlayManager.instance?.effectManager?.CreateEffect(effHitPrefab, place);
        TakeDamage(1);
    }
}
