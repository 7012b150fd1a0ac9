using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>It comes down on a thread, lower than it wants to, and is drawn up again. Then the thread is gone.</summary>
public class BossDescent : BossSkill
{
    public Line silkLine;

    /// <summary>How low it comes first.</summary>
    public float posYDown = 1;

    // Seconds.
    public float easeTimeDown = 1;
    public float easeTimeUp = 1;

    private const float TimeToFade = 0.2f;

    public override bool IsOpen => false;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        silkLine.Picture = silkLine.Picture?.In(boss.element.Palette());
        Show(1);
    }

    public override IEnumerator Play()
    {
        if (boss.state == IEnemyController.State.attack)
            yield break;
        yield return Move(boss.standing with { Y = posYDown }, easeTimeDown, Ease.OutQuad);
        yield return Move(boss.standing, easeTimeUp, Ease.InOutSine);
    }

    /// <summary>The fight begins without it.</summary>
    public override void Begin() => StartRoutine(Fade());

    private IEnumerator Move(Vector2 to, float duration, Ease ease)
    {
        var from = boss.Object.Position;
        for (float way = 0; way < 1;)
        {
            way = MathF.Min(way + Time.Delta / duration, 1);
            boss.Object.Position = Vector2.Lerp(from, to, ease.At(way));
            yield return null;
        }
    }

    private IEnumerator Fade()
    {
        for (float left = 1; left > 0; left -= Time.Delta / TimeToFade)
        {
            Show(left);
            yield return null;
        }
        Show(0);
    }

    private void Show(float alpha) => silkLine.Color = silkLine.Color with { A = alpha };
}
