using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A part of it swells with every hit that it takes.</summary>
public class MonsterSwell : MonsterBehaviour
{
    /// <summary>Of the way to its new size, in a frame.</summary>
    private const float Share = 0.25f;

    public SceneObject scaledBodyPartOnHit;

    /// <summary>Size that it has with no hit points left.</summary>
    public float maxScale = 1.6f;

    public override void Reset() => scaledBodyPartOnHit.LocalScale = Vector2.One;

    protected override void OnFrame()
    {
        if (CanAct)
            scaledBodyPartOnHit.LocalScale += (new Vector2(1 + (maxScale - 1) * (1 - monster.ratioCurrentHp)) - scaledBodyPartOnHit.LocalScale) * Share;
    }
}
