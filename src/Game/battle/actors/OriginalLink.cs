using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Names the owner of a collider that does not lie below its owner's object.</summary>
public abstract class IOriginalLink : Component
{
    public enum Type
    {
        None,
        Enemy,
        Bullet,
        Pet,
        Mount,
    }

    public virtual Type myType => Type.None;

    public abstract Component Owner { get; }
}

public class EnemyLink : IOriginalLink
{
    public IEnemyController mainController;

    public override Type myType => Type.Enemy;

    public override Component Owner => mainController;
}

public class BulletLink : IOriginalLink
{
    public IBulletController mainController;

    public override Type myType => Type.Bullet;

    public override Component Owner => mainController;
}

public static class ColliderOwner
{
    /// <summary>
    /// Who stands behind a touched collider: a component of its own object, of the object that moves it, or the one that
    /// its link names.
    /// </summary>
    public static T? Owner<T>(this Collider collider) where T : class =>
        collider.Object.Get<T>() ?? collider.BodyObject.Get<T>() ?? collider.Object.Parent?.Get<T>() ?? collider.Object.Get<IOriginalLink>()?.Owner as T;
}
