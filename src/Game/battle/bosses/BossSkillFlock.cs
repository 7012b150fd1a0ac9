using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A flock of small ones comes from one side, forms a ring, and is thrown at the ship in one go; then from the other side.</summary>
public class BossSkillFlock : BossSkillWithHelpers
{
    public int bunnyQuantityBossSummonInPhase1 = 10;

    /// <summary>Units a second.</summary>
    public float bunnyFlyingSpeedInPhase1 = 8;

    /// <summary>Middle of the ring when it is on the right; the boss stands on the other side.</summary>
    public Vector2 place = new(1, 2.6f);

    public float reach = 1.2f;

    /// <summary>It looks to the left; mirrored it looks to the right.</summary>
    public SceneObject viewObject;

    public string summonTrigger = "SummonSide";
    public string throwTrigger = "Throw";
    public AudioClip sfxCome;
    public AudioClip sfxThrow;

    private const float TimeToCome = 0.4f;

    private int side = 1;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, bunnyQuantityBossSummonInPhase1)];

    public override IEnumerator Play()
    {
        yield return boss.MoveTo(boss.standing with { X = -side * reach }, 0.4f);
        viewObject.LocalScale = new(-side, 1);
        yield return boss.Act(summonTrigger);
        var middle = place with { X = place.X * side };
        var last = Call(middle);
        for (int i = 1; i < bunnyQuantityBossSummonInPhase1; i++)
            last = Call(middle + Angles.Direction(i * 360f / (bunnyQuantityBossSummonInPhase1 - 1)));
        yield return last;
        yield return boss.Act(throwTrigger);
        Throw();
        yield return WaitUntilAllAreGone();
        side = -side;
    }

    public override void Stop()
    {
        viewObject.LocalScale = Vector2.One;
        Throw();
    }

    /// <summary>Ends when it has come.</summary>
    private Routine Call(Vector2 to)
    {
        var jumper = Create(to + new Vector2(side * Constant.HalfSizeOfCamera().X, 0));
        if (sfxCome != null)
            AudioManager.PlaySound(sfxCome);
        return jumper.Do(jumper.MoveTo(to, TimeToCome));
    }

    /// <summary>Side by side, all the same way.</summary>
    private void Throw()
    {
        if (sfxThrow != null)
            AudioManager.PlaySound(sfxThrow);
        var direction = boss.DirectionToShip(place with { X = place.X * side });
        foreach (var jumper in Helpers.Where(static jumper => !jumper.IsHunting).ToList())
            jumper.ThrowAt(jumper.Object.Position + direction, bunnyFlyingSpeedInPhase1);
    }
}
