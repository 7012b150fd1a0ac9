using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Root of every fighter: ships, drones, enemies.</summary>
public abstract class ICharacterController : Component
{
    /// <summary>Fire beats wood, wood beats water, water beats fire.</summary>
    public enum Element
    {
        unknown,
        fire,
        wood,
        water,
    }

    /// <summary>Who keeps the guns of a ship or a drone silent. They speak again when the last of them has let go.</summary>
    [Flags]
    public enum Silence
    {
        None = 0,
        Gas = 1,
        Paralysis = 2,
        Booster = 4,

        /// <summary>It has taken the drones along.</summary>
        GreatMove = 8,

        Scripted = 16,

        /// <summary>What an immune ship does not feel, and a special skill ends.</summary>
        OfEnemies = Gas | Paralysis,
    }

    /// <summary>Those that fighters can have.</summary>
    public static IReadOnlyList<Element> Elements { get; } = [Element.fire, Element.wood, Element.water];

    public Element element;
    public BodyCharInfo bodyCharInfo = new();
    public float baseHp;

    /// <summary>What the pools hold ready before this fighter is used.</summary>
    public List<PrefabNeedToCreateInPool> listPrefabNeedToCreateInPool = [];

    public ShakeCameraInfo shakeCameraInfo = new();
    private Vector2 _sizeEffectDependOnBodySize;

    /// <summary>Ready for the battle. A pooled fighter loses it when it goes back.</summary>
    public bool isInstalled { get; set; }

    /// <summary>Scale of the marks and auras shown on this body.</summary>
    public Vector2 sizeEffectDependOnBodySize
    {
        get
        {
            if (_sizeEffectDependOnBodySize == Vector2.Zero)
                _sizeEffectDependOnBodySize = new(MathF.Max(bodyCharInfo.bodySize.X, bodyCharInfo.bodySize.Y));
            return _sizeEffectDependOnBodySize;
        }
    }

    /// <summary>The middle of the body in the world.</summary>
    public Vector2 bodyCentre => PlaceOfBody + bodyCharInfo.centerPos;

    protected virtual Vector2 PlaceOfBody => Object.Position;

    public virtual void TakeDamage(IBulletInfo? bulletInfo, float hpLost)
    {
    }

    public virtual void SetUpEffectStatusBerserk()
    {
    }

    public virtual void SetUpFinishEffectStatusBerserk()
    {
    }

    public virtual void RemoveAllCallback(bool removeCallback)
    {
    }

    /// <summary>A shot of a particle gun touches this fighter.</summary>
    public virtual void OnParticleTriggerEnter2D(ParticleSystemCollider other)
    {
    }
}
