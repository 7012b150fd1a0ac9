using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Bursts when its time is over, when the ship comes near, or when another one bursts beside it. First it plays the clip
/// "Bomb", which ends with <see cref="Explore"/>. Shot down in time it does no harm.
/// </summary>
public class MonsterFuse : MonsterBehaviour
{
    /// <summary>Seconds of its own time; 0 waits for the ship.</summary>
    public float timeToBomb;

    /// <summary>The ship's middle wakes it from here; 0 sleeps on.</summary>
    public float radius;

    /// <summary>Others of its kind within this way go off too.</summary>
    public float radiusOfChain;

    public Template explosionPrefab;

    /// <summary>Damage of the explosion at the hit points of the template; it grows with them.</summary>
    public float explosionDamage = 1;

    public AudioClip sfxFuse;
    private readonly Collider[] results = new Collider[10];
    private float timeLeft;
    private bool isLit;

    public override void Run()
    {
        timeLeft = timeToBomb;
        isLit = false;
    }

    public void SetExplode()
    {
        if (isLit || !CanAct)
            return;
        isLit = true;
        monster.Clips.Play("Bomb");
        if (sfxFuse != null)
            AudioManager.PlaySound(sfxFuse);
    }

    /// <summary>Called by the clip.</summary>
    public void Explore()
    {
        if (!isLit || !CanAct)
            return;
        if (GamePlayManager.instance?.explosionManager?.CreateExplosion(explosionPrefab, monster.bodyCentre) is { } explosion)
        {
            explosion.bulletInfo.valueDetail.damageBasic = explosionDamage * monster.hpGrowth;
            explosion.bulletInfo.style = IBulletInfo.BulletStyle.Monster21Bomb;
            explosion.bulletInfo.isInstalled = true;
        }
        int count = radiusOfChain <= 0 ? 0 : Contacts.Circle(monster.bodyCentre, radiusOfChain, World.Layers.Mask(BattleLayers.Enemy), results);
        for (int i = 0; i < count; i++)
            results[i].Owner<IMonsterController>()?.Get<MonsterFuse>()?.SetExplode();
        monster.DieNow();
    }

    protected override void OnFrame()
    {
        if (isLit || !CanAct || monster.state == IEnemyController.State.intro)
            return;
        if (timeToBomb > 0 && (timeLeft -= monster.OwnDelta) <= 0
            || radius > 0 && GamePlayManager.instance?.Mount is { } ship && System.Numerics.Vector2.Distance(ship.Object.Position, monster.bodyCentre) <= radius)
            SetExplode();
    }
}
