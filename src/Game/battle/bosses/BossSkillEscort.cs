using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Two helpers that come with the boss. In their attack they change sides and shoot on the way; one alone does nothing.</summary>
public class BossSkillEscort : BossSkillWithHelpers
{
    private const float TimeToCome = 0.5f;

    public Vector2 stand = new(1.9f, 1.7f);

    /// <summary>Seconds from side to side.</summary>
    public float minionMoveToOtherSideAndShotDuration = 6;

    public float timeBetweenShots = 1.1f;

    /// <summary>Lower left corner of the room in which the boss drifts meanwhile.</summary>
    public Vector2 positionMin = new(-1.2f, 2.9f);

    public Vector2 positionMax = new(1.2f, 3.3f);
    public float moveSpeed = 1.2f;

    private readonly List<Routine> crossings = [];

    public override bool IsOpen => base.IsOpen && Helpers.Count == 2;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, 2)];

    public override void Begin()
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var place = stand with { X = side * stand.X };
            var helper = Create(place with { Y = Constant.CameraTopRight().Y + 1 });
            helper.Do(helper.MoveTo(place, TimeToCome));
        }
    }

    public override IEnumerator Play()
    {
        boss.Beside(boss.Drift(positionMin, positionMax, moveSpeed));
        crossings.Clear();
        foreach (var helper in Helpers)
            crossings.Add(helper.Do(Cross(helper)));
        while (crossings.Exists(static crossing => !crossing.IsDone))
            yield return null;
    }

    private IEnumerator Cross(IBossUnderlingController helper)
    {
        var way = helper.Beside(helper.MoveTo(helper.Object.Position * new Vector2(-1, 1), minionMoveToOtherSideAndShotDuration));
        while (!way.IsDone)
        {
            helper.StartShot();
            yield return helper.WaitForSeconds(timeBetweenShots);
        }
    }
}
