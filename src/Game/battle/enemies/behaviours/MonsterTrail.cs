using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Leaves hot puffs on its way that hurt who touches them. A special skill that hits it blows them away, and for a moment after each
/// hit there are no new ones.
/// </summary>
public class MonsterTrail : MonsterBehaviour
{
    private const float TimeAfterSkill = 1;

    public Template trailPrefab;

    /// <summary>Units between two of them.</summary>
    public float distance = 0.35f;

    /// <summary>No hit does anything to them.</summary>
    public bool outlastsHits;

    private readonly List<Held<ExplosionController>> puffs = [];
    private Vector2 last;
    private float timeCheckAction;

    public override void Run()
    {
        last = monster.Object.Position;
        timeCheckAction = 0;
        puffs.Clear();
    }

    public override void OnHit(IBulletInfo shot, Vector2 place)
    {
        if (outlastsHits)
            return;
        if (shot.style == IBulletInfo.BulletStyle.skill)
            BlowAway();
        if (shot.style == IBulletInfo.BulletStyle.skill || timeCheckAction > 0)
            timeCheckAction = TimeAfterSkill;
    }

    protected override void OnFrame()
    {
        if (!CanAct || monster.state == IEnemyController.State.intro)
            return;
        if (timeCheckAction > 0)
            timeCheckAction -= Time.Delta;
        var place = monster.Object.Position;
        if (Vector2.Distance(place, last) < distance)
            return;
        // Where it has been, so that its own body does not hide them.
        if (timeCheckAction <= 0 && GamePlayManager.instance?.explosionManager?.CreateExplosion(trailPrefab, last) is { } puff)
        {
            puffs.RemoveAll(static puff => puff.Current == null);
            puffs.Add(new(puff));
        }
        last = place;
    }

    private void BlowAway()
    {
        foreach (var puff in puffs)
            puff.Current?.SelfDestruction();
        puffs.Clear();
    }
}
