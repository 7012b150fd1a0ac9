using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One shot: what it does to whom it hits, and whom it tells. Every bullet, beam and explosion carries one.</summary>
public class IBulletInfo
{
    public enum BulletStyle
    {
        normal, lightning, slash, bubble, electrified, skill, explosion, pet, bulletSunder, pingpong, Laser, Unknown, SuperShot,
        Monster21Bomb, Shotgun, StraightExplosiveBomb,
    }

    public BulletStyle style;
    public bool isInstalled;

    /// <summary>Its upper side is the shot's direction.</summary>
    public SceneObject myCompass;

    public BulletValueDetail valueDetail = new();
    public Collider mainCollider;
    public ICharacterController whoShot;
    public IGunController whichGun;
    public bool canExplode;
    public bool damagedBeforeExploding;

    /// <summary>It flies through those that it hits.</summary>
    public bool canPenetrated;

    /// <summary>Of an enemy's shot: it paralyses the ship.</summary>
    public bool canParalysed;

    public float paralysedTime = 2;

    public CharactorParameterBonus parameterBonusFromHost { get; set; }

    public bool hasSetCritical { get; set; }

    public bool IsCritical { get; set; }

    public int countEnemyHit { get; set; }

    public Action callbackShotMiss;
    public Action<SceneObject> callbackHitEnemy;
    public Action<IEnemyController> callbackKillEnemy;
    public Action callbackShotMissEffectConditionBefore;
    public Action callbackShotHitEffectConditionBefore;

    /// <summary>Ends the bullet that carries this.</summary>
    public Action callbackSelfDestruction;

    public Action<IBulletController> callbackRemoveFromSaveListBulletOfGun;
    public Action<SceneObject, Vector2, IEnemyController> callbackShowEffectHit;
    public Action<SceneObject, Vector2, IEnemyController> callbackShowEffectCritical;
    public Action<IBulletInfo, SceneObject, Vector2> callbackCreateExplosion;

    public virtual void ResetData()
    {
        isInstalled = hasSetCritical = false;
        whoShot = null;
        whichGun = null;
        parameterBonusFromHost = null;
        countEnemyHit = 0;
        callbackShotMiss = callbackShotMissEffectConditionBefore = callbackShotHitEffectConditionBefore = callbackSelfDestruction = null;
        callbackHitEnemy = null;
        callbackKillEnemy = null;
        callbackRemoveFromSaveListBulletOfGun = null;
        callbackShowEffectHit = callbackShowEffectCritical = null;
        callbackCreateExplosion = null;
    }

    /// <summary>Takes over another shot.</summary>
    public virtual void Init(IBulletInfo other, bool canInitAllCallback = true)
    {
        if (other == null)
            return;
        isInstalled = true;
        (style, whoShot, whichGun, canExplode, canPenetrated) = (other.style, other.whoShot, other.whichGun, other.canExplode, other.canPenetrated);
        valueDetail.damageBasic = other.valueDetail.damageBasic;
        valueDetail.element = other.valueDetail.element;
        parameterBonusFromHost = other.parameterBonusFromHost;
    }

    /// <summary>Takes the gun's values of this moment.</summary>
    public virtual void Init(IGunController gun, bool canInitAllCallback = true)
    {
        if (!gun.Alive())
            return;
        isInstalled = true;
        whichGun = gun;
        whoShot = gun.whoShot;
        valueDetail.element = gun.currentElementOfBullet;
        valueDetail.damageBasic = gun.currentDamageOfBullet;
        parameterBonusFromHost = gun.parameterBonusFromHost;
    }

    /// <summary>The damage of one hit.</summary>
    public virtual float GetTotalDamage(IEnemyController target, Vector2 posOfHit, bool getArmorPierceDamage = false) =>
        MathF.Max(getArmorPierceDamage ? valueDetail.armorPierceDamage : valueDetail.damageBasic, 1);

    public float GetArmorPierceDamage(IEnemyController target, Vector2 posOfHit) => GetTotalDamage(target, posOfHit, getArmorPierceDamage: true);

    public virtual void SetCritical() => hasSetCritical = true;

    public void SetRatioDamage(float ratio) => valueDetail.damageBasic *= MathF.Max(ratio, 0);
}

/// <summary>The numbers of a shot; chances and shares in percent, times in seconds.</summary>
public class BulletValueDetail
{
    public ICharacterController.Element element;
    public float damageBasic = 100;

    /// <summary>Instead of the basic damage against armour.</summary>
    public float armorPierceDamage = 1;

    public float criticalChance;
    public float criticalDamageRatio;
    public float freezingChance;
    public float timeFreezing;
    public float slowChance;
    public float timeSlow;
    public float percentSpeedSlow;
    public bool hasStunnedEffect;
    public bool willBeStunned;
    public float poisonChance;
    public float timePoison;
    public float damagePoison;
    public float burnChance;
    public float timeBurn;
    public float percentDamageBonusWhenBurn;
    public bool canParalyzed;
    public bool dealDmgByPercent;
    public float percentDealDmg;
    public KnockBackInfo knockBackInfo = new();
}
