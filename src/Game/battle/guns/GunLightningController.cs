using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Strikes with flashes instead of bullets that fly: at its target, from there on to others, or straight ahead.</summary>
public class GunLightningController : GunController
{
    private const int MostStreak = 5;

    /// <summary>-1 is the flash's own; with 0 it does not strike.</summary>
    public float widthLightning = -1;

    /// <summary>Weak and thin at first, it takes five turns on the same enemy to its full strength.</summary>
    public bool growsOnTarget;

    /// <summary>Enemies after the first, each reached from the one before.</summary>
    public int numNextTarget;

    public float radiusFindNextTarget = 3;

    /// <summary>All of them have to stand that near to the first one.</summary>
    public bool measuresFromFirst;

    /// <summary>Seconds from one link of the chain to the next.</summary>
    public float timeBetweenLights;

    private readonly List<SceneObject> chain = [];
    private readonly List<SceneObject> except = [];
    private SceneObject? lastTarget;
    private int lifeOfTarget, streak;

    /// <summary>Where the last link has struck; the next one goes on from there when that enemy is gone.</summary>
    private Vector2 lastPlace;

    /// <summary>One that aims leaves its turn out without a target.</summary>
    protected override bool IsReadyToShoot => base.IsReadyToShoot && widthLightning != 0 && (!orientate || (targetLocked = Target()).IsThere());

    protected override float TimeBetweenBullets => timeBetweenLights;

    public override void ResetData()
    {
        base.ResetData();
        (lastTarget, streak) = (null, 0);
    }

    protected override void BeginTurn()
    {
        SetUpOrientate();
        // Who has fallen can be back as somebody else.
        int life = targetLocked?.LifeNumber ?? 0;
        streak = targetLocked == lastTarget && life == lifeOfTarget ? Math.Min(streak + 1, MostStreak) : 1;
        (lastTarget, lifeOfTarget) = (targetLocked, life);
        FindChain();
    }

    protected override int BulletsInWave(int wave) => numerOfBulletPerWave * Math.Max(chain.Count, 1);

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        int link = chain.Count > 0 ? index % chain.Count : 0;
        var from = link > 0 ? chain[link - 1] : Object;
        var to = chain.Count > 0 ? chain[link] : orientate ? targetLocked : null;
        if (from.IsThere())
            lastPlace = from.PlaceToHit();
        else
            from = null;
        if (to != null && !to.IsThere())
            return;
        // One after the other, each is a strike of its own; the first has been heard.
        if (index > 0 && timeBetweenLights > 0)
            ShowShot();
        var beam = PoolOfBullets.Spawn<LightningBeamController>(bulletPrefab, lastPlace, Object.Rotation);
        float strength = growsOnTarget ? (float)streak / MostStreak : 1;
        beam.Install(this, to?.PlaceToHit() ?? Object.Position + Object.Up * currentRangeShot, widthLightning > 0 ? widthLightning * strength : widthLightning);
        beam.bulletInfo.SetRatioDamage(damageRatio * strength);
        if (link > 0 && parameterBonusFromHost is { } bonus)
        {
            beam.bulletInfo.valueDetail.damageBasic *= 1 + bonus.percentDamageBonusToNextTarget * link / 100;
            beam.bulletInfo.valueDetail.criticalChance += bonus.criticalChanceBonusToNextTarget * link;
        }
        beam.SetUpLightning(from, to);
        lastPlace = to?.PlaceToHit() ?? lastPlace;
    }

    private void FindChain()
    {
        chain.Clear();
        except.Clear();
        if (numNextTarget <= 0 || !targetLocked.IsThere())
            return;
        chain.Add(targetLocked);
        except.Add(targetLocked);
        if (!measuresFromFirst)
            FindTargetController.FindListEnemiesInArea(targetLocked.PlaceToHit(), numNextTarget, radiusFindNextTarget, except, chain);
        while (measuresFromFirst && chain.Count <= numNextTarget && FindTargetController.FindEnemyInArea(targetLocked.PlaceToHit(), radiusFindNextTarget, except) is { } next)
        {
            chain.Add(next);
            except.Add(next);
        }
    }
}
