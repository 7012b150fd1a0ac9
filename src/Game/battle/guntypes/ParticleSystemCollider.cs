using System.Numerics;

namespace Cindertide.Game;

/// <summary>One particle shot that touches something, handed to whom it touches. It is valid inside that call only.</summary>
public class ParticleSystemCollider
{
    public IBulletInfo bulletInfo;
    public Vector2 position;

    /// <summary>Set by who swallows the shot; so does the shot's own callback for its end.</summary>
    public bool ends;
}
