using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The gun of a ship or a drone: its values at the first level and how they grow.</summary>
public class GunInfo : DataAsset
{
    /// <summary>How hard the shots are to place; divides the estimated power.</summary>
    public float shipDifficulty = 1;

    public string myName = "";
    public ICharacterController.Element element;

    /// <summary>In percent.</summary>
    public float criticalChance;

    /// <summary>Entry i belongs to level i + 1; the last one serves all higher levels.</summary>
    public List<BulletLevelDetailInfo> bulletsInfo = [];

    public float basicDamage;
    public float additionalDamage;
    public float basicSizeOfBulletIncrease;
    public float basicArmorPierceDamage = 1;
    public float additionalArmorPierceDamage;
    public FreezeStatusEffectInfo freezeStatusEffect = new();
    public PoisonStatusEffectInfo poisonStatusEffect = new();
    public BurnStatusEffectInfo burnStatusEffect = new();
    public KnockBackInfo knockBackInfo = new();

    /// <summary>Shots a second.</summary>
    public float AtkSpeed { get; set; } = 1;
}

public class BulletLevelDetailInfo
{
    [PathOf<Template>]
    public string pathBulletPrefab = "";

    public Template? bulletPrefab => Assets.Load<Template>(pathBulletPrefab);
}

/// <summary>What an installed gun shoots with, worked out from its <see cref="GunInfo"/>.</summary>
public class GunValueDetail
{
    /// <summary>There are at least that many levels after the one in use, and pictures and templates are loaded for them.</summary>
    private const int LevelsAhead = 10;

    public ICharacterController.Element element;

    /// <summary>Entry i belongs to level i + 1.</summary>
    public List<GunLevelDetail> gunsLevelDetail = [];

    public float atkSpeed;
    public float criticalChance;
    public FreezeStatusEffectInfo freezeStatusEffect = new();
    public PoisonStatusEffectInfo poisonStatusEffect = new();
    public BurnStatusEffectInfo burnStatusEffect = new();
    public KnockBackInfo knockBackInfo = new();
    public bool canParalyzed;

    public GunValueDetail()
    {
    }

    public GunValueDetail(GunInfo origin, int level)
    {
        element = origin.element;
        atkSpeed = origin.AtkSpeed;
        criticalChance = origin.criticalChance;
        bool wantsAll = BattleMode.Current.IsLesson;
        int levels = Math.Max(level + LevelsAhead, origin.bulletsInfo.Count);
        for (int i = 0; i < levels; i++)
        {
            var look = wantsAll || i >= level - 1 && i < level + LevelsAhead ? origin.bulletsInfo[Math.Min(i, origin.bulletsInfo.Count - 1)] : null;
            gunsLevelDetail.Add(new(look?.bulletPrefab, origin.basicDamage + origin.additionalDamage * (i + 1),
                origin.basicSizeOfBulletIncrease, origin.basicArmorPierceDamage + origin.additionalArmorPierceDamage * i));
        }
        freezeStatusEffect.Init(origin.freezeStatusEffect, 1, level);
        poisonStatusEffect.Init(origin.poisonStatusEffect, 1, level);
        burnStatusEffect.Init(origin.burnStatusEffect, 1, level);
        knockBackInfo.knockBackChance = origin.knockBackInfo.knockBackChance;
        knockBackInfo.timeKnockBack = origin.knockBackInfo.timeKnockBack;
        knockBackInfo.knockBackRange = origin.knockBackInfo.knockBackRange;
    }
}

public class GunLevelDetail(Template? bulletPrefab, float damage, float sizeOfBulletIncrease, float armorPierceDamage)
{
    public Template? bulletPrefab = bulletPrefab;
    public Template bulletChargePrefab;
    public float damage = damage;
    public float sizeOfBulletIncrease = sizeOfBulletIncrease;
    public float armorPierceDamage = armorPierceDamage;
}
