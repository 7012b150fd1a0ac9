using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Guns whose shots are particles of a <see cref="BulletEmitter"/>, one emitter for each barrel. One routine with switches
/// serves all of them; a level is a row of data.
/// </summary>
public class GunParticleController : IGunController
{
    /// <summary>What its particles do; each takes a copy when it is first swept.</summary>
    public IBulletInfo myBulletInfo = new();

    public override TypeGun typeGun => TypeGun.particle;
}

/// <summary>One particle shot that touches something, handed to whom it touches. It is valid inside that call only.</summary>
public class ParticleSystemCollider
{
    public IBulletInfo bulletInfo;
    public System.Numerics.Vector2 position;

    /// <summary>Set by who swallows the shot.</summary>
    public bool ends;
}
