using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Small ones hop in from both sides, and he throws them at the ship: left and right in turn, and the fewer are left the faster.
/// </summary>
public class BossSkillJumpers : BossSkillWithHelpers
{
    /// <summary>The most jumpers on each side.</summary>
    public int maxBunnyAmount = 10;

    // Units a second, of the first and the last.
    public float minBunnySpeed = 2;
    public float maxBunnySpeed = 4;

    /// <summary>The place where the boss stands meanwhile.</summary>
    public Vector2 place = new(0, 2.6f);

    /// <summary>It looks to the left; mirrored it looks to the right.</summary>
    public SceneObject viewObject;

    public string summonTrigger = "SummonSide";
    public string throwTrigger = "Throw";
    public AudioClip sfxCome;
    public AudioClip sfxThrow;

    private const float TimeToCome = 0.2f;
    private const float TimeToStand = 0.8f;
    private const float TimeToThrow = 0.3f;

    private readonly List<IBossUnderlingController> waiting = [];

    /// <summary>As long as one is on the field nobody calls more.</summary>
    public override bool IsOpen => base.IsOpen && Helpers.Count == 0;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, 2 * maxBunnyAmount)];

    public override IEnumerator Play()
    {
        yield return boss.MoveTo(place, 0.4f);
        for (int side = -1; side <= 1; side += 2)
            yield return Summon(side);
        waiting.Clear();
        waiting.AddRange(Helpers);
        for (int side = World.Random.Chance(0.5f) ? 1 : -1; waiting.Count > 0; side = -side)
        {
            waiting.RemoveAll(jumper => !Helpers.Contains(jumper));
            int left = waiting.Count(jumper => IsOn(jumper, side));
            if (left == 0)
                continue;
            Face(side);
            yield return boss.Act(throwTrigger);
            Throw(side, float.Lerp(minBunnySpeed, maxBunnySpeed, Math.Clamp(1 - left / (float)maxBunnyAmount, 0, 1)));
            yield return boss.WaitForSeconds(TimeToThrow);
        }
        Face(-1);
        yield return WaitUntilAllAreGone();
    }

    /// <summary>Nobody stands about.</summary>
    public override void Stop()
    {
        Face(-1);
        foreach (var jumper in Helpers.Where(jumper => !jumper.IsHunting).ToList())
            jumper.ThrowAt(jumper.Object.Position - Vector2.UnitY, maxBunnySpeed);
        waiting.Clear();
    }

    /// <summary>From outside the view by half of its width to the middle.</summary>
    public void Call(Vector2 outside)
    {
        var jumper = Create(outside);
        if (sfxCome != null)
            AudioManager.PlaySound(sfxCome);
        jumper.Do(jumper.MoveTo(outside with { X = outside.X - MathF.CopySign(Constant.HalfSizeOfCamera().X, outside.X) }, TimeToCome));
    }

    public void Face(int side) => viewObject.LocalScale = new(-side, 1);

    private static bool IsOn(IBossUnderlingController jumper, int side) => MathF.Sign(jumper.Object.Position.X) == side || side > 0 && jumper.Object.Position.X == 0;

    private IEnumerator Summon(int side)
    {
        Face(side);
        yield return boss.Act(summonTrigger);
        for (int i = 0; i < maxBunnyAmount; i++)
        {
            Call(new((Constant.HalfSizeOfCamera().X + 2) * side + World.Random.Range(-0.5f, 0.5f), boss.Object.Position.Y - 0.4f + World.Random.Range(-1f, 1)));
            yield return null;
        }
        yield return boss.WaitForSeconds(TimeToStand);
    }

    private void Throw(int side, float speed)
    {
        var next = waiting.Find(jumper => IsOn(jumper, side) && Helpers.Contains(jumper));
        if (next == null)
            return;
        waiting.Remove(next);
        if (sfxThrow != null)
            AudioManager.PlaySound(sfxThrow);
        next.ThrowAt(boss.transformPlayer?.Position ?? next.Object.Position + new Vector2(World.Random.Range(-1f, 1), -1), speed);
    }
}

/// <summary>All of them at once, in rows. They hop down the field from side to side, while he looks for the ship.</summary>
public class BossSkillMarch : BossSkill
{
    public BossSkillJumpers jumpers;
    public BossSkillGaze gaze;

    // Rows and columns of jumpers on each side.
    public int rows = 3;
    public int columns = 4;

    /// <summary>Units that they go sideways with each step, and down at each turn.</summary>
    public Vector2 moveDistance = new(1, 0.5f);

    /// <summary>Seconds for each hop.</summary>
    public float moveDuration = 0.4f;

    /// <summary>They drop straight down instead, in so many seconds, and he has no eye for them; 0 lets them hop.</summary>
    public float fallDuration;

    public string trigger = "SummonBoth";

    private const float Distance = 0.8f;
    private const float OutOfView = 0.5f;

    private bool hasStarted;

    public override bool IsOpen => base.IsOpen && jumpers.IsOpen;

    /// <summary>Those who drop are the same crowd.</summary>
    public override IEnumerable<(Template? Helper, int Count)> Needs => fallDuration > 0 ? [] : [(jumpers.prefabHelper, 2 * rows * columns)];

    public override IEnumerator Play()
    {
        hasStarted = false;
        yield return boss.MoveTo(jumpers.place, 0.4f);
        yield return boss.Act(trigger);
        for (int i = 0; i < rows * columns; i++)
        {
            for (int side = -1; side <= 1; side += 2)
                jumpers.Call(new((Constant.HalfSizeOfCamera().X + Distance / 2 + Distance * (i % columns)) * side, boss.Object.Position.Y - 2 - i / columns));
            yield return null;
        }
        yield return boss.WaitForSeconds(0.8f);
        Start();
        if (fallDuration > 0)
            yield break;
        yield return boss.MoveTo(boss.NextPlace(gaze.positionMin, gaze.positionMax), gaze.moveDuration);
        yield return gaze.Gaze(1, isFollowing: true);
    }

    public override void Stop()
    {
        gaze.Stop();
        if (!hasStarted)
            Start();
    }

    private void Start()
    {
        hasStarted = true;
        int direction = World.Random.Chance(0.5f) ? 1 : -1;
        // Whoever is below the view already is gone at once.
        foreach (var jumper in jumpers.Helpers.ToArray())
            jumper.Do(fallDuration > 0 ? Fall(jumper) : Hop(jumper, direction));
    }

    private IEnumerator Fall(IBossUnderlingController jumper)
    {
        yield return jumper.MoveTo(jumper.Object.Position - new Vector2(0, Constant.SizeOfCamera().Y), fallDuration);
        jumper.DestroyEnemy();
    }

    private IEnumerator Hop(IBossUnderlingController jumper, int side)
    {
        float middle = jumper.Object.Position.X;
        // Who leaves the view below or at a side is gone.
        var edge = Constant.HalfSizeOfCamera() + new Vector2(OutOfView);
        for (; jumper.Object.Position.Y > -edge.Y && MathF.Abs(jumper.Object.Position.X) < edge.X; side = -side)
        {
            yield return jumper.MoveTo(new(middle + moveDistance.X * side, jumper.Object.Position.Y), moveDuration * (jumper.Object.Position.X == middle ? 1 : 2));
            yield return jumper.MoveTo(jumper.Object.Position - new Vector2(0, moveDistance.Y), moveDuration);
        }
        jumper.DestroyEnemy();
    }
}
