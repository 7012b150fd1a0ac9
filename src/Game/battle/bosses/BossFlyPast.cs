using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>It crosses the whole view from below first, out of everybody's reach, and then comes down from above.</summary>
public class BossFlyPast : BossSkill
{
    /// <summary>Its looks reach that far beyond its size.</summary>
    private const float Margin = 3;

    // Seconds.
    public float moveUpIntroTime = 3;
    public float moveDownIntroTime = 1.6f;

    public override bool IsOpen => false;

    /// <summary>Also after a battle that was left in the middle of it.</summary>
    public override void Install(IBossController boss)
    {
        base.Install(boss);
        boss.TurnOnMainCollider();
    }

    public override IEnumerator Play()
    {
        if (boss.state == IEnemyController.State.attack)
            yield break;
        float outside = Constant.CameraTopRight().Y + boss.bodyCharInfo.sizeOnCamera.Y + Margin;
        boss.TurnOffMainCollider();
        yield return Move(new(0, -outside), new(0, outside), moveUpIntroTime, Ease.Linear);
        boss.TurnOnMainCollider();
        yield return Move(boss.standing with { Y = outside }, boss.standing, moveDownIntroTime, Ease.OutQuad);
    }

    private IEnumerator Move(Vector2 from, Vector2 to, float duration, Ease ease)
    {
        for (float way = 0; way < 1;)
        {
            way = MathF.Min(way + Time.Delta / duration, 1);
            boss.Object.Position = Vector2.Lerp(from, to, ease.At(way));
            yield return null;
        }
    }
}
