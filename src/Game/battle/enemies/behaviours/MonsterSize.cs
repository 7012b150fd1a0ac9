using System.Numerics;

namespace Cindertide.Game;

/// <summary>No two are of the same size: small ones fall sooner and fly faster.</summary>
public class MonsterSize : MonsterBehaviour
{
    public RandomValue randomSizeRange = new(0.7f, 1.2f);

    public override void Install()
    {
        float size = randomSizeRange.Random();
        Object.LocalScale = new(size);
        monster.hp = monster.maxHp *= size;
        monster.moveSpeedMultiplierThisLevel *= 1 + (1 - size) / 2;
    }

    public override void Reset() => Object.LocalScale = Vector2.One;
}
