using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One shot: what it does to whom it hits, and whom it tells. Every bullet, beam, explosion and skill carries one.</summary>
public partial class IBulletInfo
{
    public enum BulletStyle
    {
        normal, lightning, slash, bubble, electrified, skill, explosion, pet, bulletSunder, pingpong, Laser, Unknown, SuperShot,
        Monster21Bomb, Shotgun, StraightExplosiveBomb,
    }

    public BulletStyle style;
    public bool isInstalled;

    /// <summary>Its upper side is the shot's direction. Shots that are no objects only have a heading.</summary>
    public SceneObject myCompass;

    public Vector2 heading = Vector2.UnitY;

    public BulletValueDetail valueDetail = new();
    public Collider mainCollider;
    public ICharacterController? whoShot;
    public IGunController? whichGun;
    public bool canExplode;
    public bool damagedBeforeExploding;

    /// <summary>It flies through those that it hits.</summary>
    public bool canPenetrated;

    /// <summary>Of an enemy's shot: it paralyses the ship.</summary>
    public bool canParalysed;

    public float paralysedTime = 2;

    /// <summary>Of an enemy's shot that does not hurt: what it does to the ship instead. Null for most.</summary>
    public StatusEffectCast? effect;

    /// <summary>Whom it has struck, in this order, if it hits each next one harder. Null for most.</summary>
    [NotCopied] private List<SceneObject>? struck;

    private bool growsWithTargets;

    /// <summary>Its own flags, as long as it has those of another shot.</summary>
    private (bool CanExplode, bool CanPenetrated, bool DamagedBeforeExploding)? ownFlags;

    public Action? callbackShotMiss;
    public Action<SceneObject>? callbackHitEnemy;
    public Action<IEnemyController>? callbackKillEnemy;
    public Action? callbackShotMissEffectConditionBefore;
    public Action? callbackShotHitEffectConditionBefore;

    /// <summary>What its own bullet does with each hit, in the middle of it.</summary>
    public Action<SceneObject>? callbackHitOfBullet;

    /// <summary>Ends the bullet that carries this.</summary>
    public Action? callbackSelfDestruction;

    public Action<IBulletController>? callbackRemoveFromSaveListBulletOfGun;
    public Action<SceneObject?, Vector2, IEnemyController?>? callbackShowEffectHit;
    public Action<SceneObject?, Vector2, IEnemyController?>? callbackShowEffectCritical;
    public Action<IBulletInfo, SceneObject?, Vector2>? callbackCreateExplosion;

    // Made once, so that no shot allocates.
    [NotCopied] private Action<SceneObject> tellHit;
    [NotCopied] private Action<IEnemyController> tellKill;
    [NotCopied] private Action tellMiss;
    [NotCopied] private Action tellStatusHit;
    [NotCopied] private Action tellStatusMiss;
    [NotCopied] private Action<SceneObject> countTarget;

    public CharactorParameterBonus? parameterBonusFromHost { get; set; }

    /// <summary>The critical roll of this shot has been drawn.</summary>
    public bool hasSetCritical { get; set; }

    /// <summary>From 0 to 99; everybody whom the shot meets sees the same roll.</summary>
    public int _tmpCriticalRate { get; set; }

    /// <summary>Whether the last hit was critical.</summary>
    public bool IsCritical { get; set; }

    public int countEnemyHit { get; set; }

    /// <summary>Forgets the shooter and all callbacks. The numbers stay until the next shot.</summary>
    public virtual void ResetData()
    {
        isInstalled = hasSetCritical = false;
        _tmpCriticalRate = 0;
        whoShot = null;
        whichGun = null;
        parameterBonusFromHost = null;
        growsWithTargets = false;
        struck?.Clear();
        countEnemyHit = 0;
        callbackShotMiss = callbackShotMissEffectConditionBefore = callbackShotHitEffectConditionBefore = callbackSelfDestruction = null;
        callbackHitEnemy = callbackHitOfBullet = null;
        callbackKillEnemy = null;
        callbackRemoveFromSaveListBulletOfGun = null;
        callbackShowEffectHit = callbackShowEffectCritical = null;
        callbackCreateExplosion = null;
        if (ownFlags is { } own)
            (canExplode, canPenetrated, damagedBeforeExploding) = own;
        ownFlags = null;
    }

    /// <summary>Takes over another shot, its critical roll included.</summary>
    public void Init(IBulletInfo? other, bool canInitAllCallback = true)
    {
        if (other == null)
            return;
        isInstalled = true;
        ownFlags ??= (canExplode, canPenetrated, damagedBeforeExploding);
        (style, whoShot, whichGun) = (other.style, other.whoShot, other.whichGun);
        (canExplode, canPenetrated, damagedBeforeExploding) = (other.canExplode, other.canPenetrated, other.damagedBeforeExploding);
        valueDetail.Take(other.valueDetail);
        (hasSetCritical, _tmpCriticalRate, parameterBonusFromHost) = (other.hasSetCritical, other._tmpCriticalRate, other.parameterBonusFromHost);
        if (canInitAllCallback)
            InitAllCallback();
    }

    /// <summary>Takes the gun's values of this moment.</summary>
    public void Init(IGunController gun, bool canInitAllCallback = true)
    {
        if (!gun.Alive())
            return;
        isInstalled = true;
        whichGun = gun;
        whoShot = gun.whoShot;
        valueDetail.Take(gun);
        hasSetCritical = false;
        _tmpCriticalRate = 0;
        parameterBonusFromHost = gun.parameterBonusFromHost;
        if (canInitAllCallback)
            InitAllCallback();
    }

    public void SetRatioDamage(float ratio) => valueDetail.damageBasic *= MathF.Max(ratio, 0);

    /// <summary>For what hurts the same enemies again and again: this one is no longer among them.</summary>
    public void Leave(IEnemyController enemy) => struck?.Remove(enemy.Object);

    /// <summary>Hits, kills and misses of this shot are told to whoever listens to its gun.</summary>
    public void InitAllCallback()
    {
        // Records that are filled again and again still tell everything once.
        callbackHitEnemy -= tellHit;
        callbackHitEnemy -= countTarget;
        callbackKillEnemy -= tellKill;
        callbackShotMiss -= tellMiss;
        callbackShotHitEffectConditionBefore -= tellStatusHit;
        callbackShotMissEffectConditionBefore -= tellStatusMiss;
        if (whichGun.Alive())
        {
            // Shots of enemies hit none.
            if (!whichGun.isGunOfEnemy)
                callbackHitEnemy += tellHit ??= TellHit;
            if (whichGun.callbackKillEnemy != null)
                callbackKillEnemy += tellKill ??= enemy => Tell(whichGun?.callbackKillEnemy, enemy);
            if (whichGun.callbackShotMiss != null)
                callbackShotMiss += tellMiss ??= () => Tell(Call, whichGun?.callbackShotMiss);
            if (whichGun.callbackShotHitEffectConditionBefore != null)
                callbackShotHitEffectConditionBefore += tellStatusHit ??= () => Tell(Call, whichGun?.callbackShotHitEffectConditionBefore);
            if (whichGun.callbackShotMissEffectConditionBefore != null)
                callbackShotMissEffectConditionBefore += tellStatusMiss ??= () => Tell(Call, whichGun?.callbackShotMissEffectConditionBefore);
        }
        struck?.Clear();
        growsWithTargets = !canExplode && parameterBonusFromHost is { } bonus && (bonus.percentDamageBonusToNextTarget > 0 || bonus.criticalChanceBonusToNextTarget > 0);
        if (growsWithTargets)
            callbackHitEnemy += countTarget ??= CountTarget;
    }

    private static void Call(Action? listeners) => listeners?.Invoke();

    private void TellHit(SceneObject enemy)
    {
        countEnemyHit++;
        if (whichGun?.callbackHitEnemy != null)
            Tell(static hit => hit.Shot.whichGun!.callbackHitEnemy?.Invoke(hit.Enemy, hit.Shot), (Shot: this, Enemy: enemy));
        callbackHitOfBullet?.Invoke(enemy);
    }

    /// <summary>A listener that fails must not keep the hit from its end.</summary>
    private void Tell<T>(Action<T>? listeners, T what)
    {
        try
        {
            if (whichGun.Alive())
                listeners?.Invoke(what);
        }
        catch (Exception error)
        {
            World.Current.Log.Error($"A listener of {whichGun} failed", error);
        }
    }

    private void CountTarget(SceneObject enemy)
    {
        struck ??= [];
        if (!struck.Contains(enemy))
            struck.Add(enemy);
        if (parameterBonusFromHost is { criticalChanceBonusToNextTarget: > 0 })
            hasSetCritical = false;
    }

    /// <summary>How many others the shot has struck before this one.</summary>
    private int StruckBefore(IEnemyController target)
    {
        if (!growsWithTargets || struck == null)
            return 0;
        int place = struck.IndexOf(target.Object);
        return place < 0 ? struck.Count : place;
    }
}
