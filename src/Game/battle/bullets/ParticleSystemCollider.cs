using System.Numerics;

namespace Cindertide.Game;

/// <summary>One particle shot that touches something, handed to whom it touches. It is valid inside that call only.</summary>
public class ParticleSystemCollider
{
    public IBulletInfo bulletInfo;
    public Vector2 position;

    /// <summary>The touch costs nothing.</summary>
    public bool DisableDealDmg;

    /// <summary>What it does to a ship besides; null for most.</summary>
    public StatusEffectCast? Effect;

    /// <summary>Set by who swallows the shot; so does the shot's own callback for its end.</summary>
    public bool ends;
}

public class StatusEffectCast
{
    public STATUS_EFFECT type;

    /// <summary>Seconds.</summary>
    public float duration;
}
