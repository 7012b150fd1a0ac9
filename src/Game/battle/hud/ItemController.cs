using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An upright rectangle around its object; pickups and the ship's reach use these instead of contacts.</summary>
public class MyCollider2D : Component
{
    /// <summary>X and Y lead to its middle.</summary>
    public Rect rect = new(0, 0, 1, 1);

    public bool IsOverLap(MyCollider2D other) => Constant.IsOverLap(Object.Position, rect, other.Object.Position, other.rect);
}

/// <summary>
/// A pickup from the pool "Items": it springs out, falls, is drawn in by the ship's magnet and collected by its body.
/// </summary>
public class ItemController : Component
{
    public Template effectCollectedPrefab;
    public bool isInstalled;
    public bool canBeCollected;

    public virtual void Install(Vector2 moveToFirstPoint, float timeImmortal = 0)
    {
        isInstalled = true;
        canBeCollected = true;
    }

    /// <summary>Gives the ship what the pickup is.</summary>
    public virtual void HandleTakenItem(IMountController ship)
    {
    }

    public virtual void ResetData() => isInstalled = canBeCollected = false;

    public virtual void SelfDestruction() => Object.Despawn();

    protected override void OnDespawned() => ResetData();
}

public enum TypePowerUp
{
    Unknown,
    DualGun,
    DoubleScore,
    PombrelSpecialSkill,
    TeamLevelUp,
    ThunderBall,
    IceBall,
    IcePierce,
    HomingLeaf,
    Thorn,
    FireStorm,
    FireAir,
    FlyingLeaf,
    SuperShot,
    HpBonus = 100,
}

/// <summary>The pickups of one family that are out, and the ship's reach that they test themselves against.</summary>
public class ItemContainerController : Component
{
    public List<ItemController> listItem { get; } = [];

    /// <summary>The ship's body and magnet.</summary>
    public List<MyCollider2D> colliderNeedToCheck { get; } = [];

    public void AddToColliderNeedToCheck(MyCollider2D collider) => colliderNeedToCheck.Add(collider);
}

/// <summary>One entry of a weighted list of drops.</summary>
public class ItemTypeDrop
{
    public Template item;
    public float weight = 1;
}

/// <summary>Where all drops come from.</summary>
public class ItemManager : Component
{
    /// <summary>The level is the dropper's hit-point level.</summary>
    public virtual ItemController CreateItem(Template item, Vector2 position, Vector2 moveToFirstPoint = default, int itemLevel = 1) => null;

    /// <summary>Draws by weight. Gold may come again and again, of all else one.</summary>
    public virtual void CreateItems(
        List<ItemTypeDrop> drops, int amount, Vector2 position, int itemLevel = 1, RandomValue offsetX = null, RandomValue offsetY = null)
    {
    }

    public virtual void CreateItemsAfterWaveLeaderFinished(
        List<ItemTypeDrop> drops, int amount, int itemLevel = 1, float timeDelayToCreate = 0, RandomValue offsetX = null, RandomValue offsetY = null)
    {
    }
}
