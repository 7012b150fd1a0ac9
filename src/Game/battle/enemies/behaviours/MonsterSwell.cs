using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A part of it swells with every hit that it takes.</summary>
public class MonsterSwell : MonsterBehaviour
{
    private const float TimeToSwell = 0.1f;

    public SceneObject scaledBodyPartOnHit;

    /// <summary>With no hit points left.</summary>
    public float maxScale = 1.6f;

    public override void OnDamaged() => Tween.Scale(scaledBodyPartOnHit, 1 + (maxScale - 1) * (1 - monster.ratioCurrentHp), TimeToSwell).LinkTo(this);

    public override void Reset()
    {
        Tween.KillAll(scaledBodyPartOnHit);
        scaledBodyPartOnHit.LocalScale = Vector2.One;
    }
}
