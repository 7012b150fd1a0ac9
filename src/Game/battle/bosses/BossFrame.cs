using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A turning frame around a boss with places for its helpers, one for each child object. It can be flung at the ship.</summary>
public class BossFrame : BossSkill
{
    private const float OutOfView = 2.5f;

    public Template prefabMiniBee;

    /// <summary>Degrees a second, unhurt and nearly dead.</summary>
    public float rotationEarly = 14;

    public float rotationLate = 40;

    /// <summary>Seconds from one new helper to the next.</summary>
    public float timeBetween = 0.12f;

    // Of the flight at the ship.
    public float speed = 4;
    public float turnSpeed = 50;

    private readonly List<SceneObject> places = [];
    private readonly List<IBossUnderlingController> helpers = [];
    private IBossUnderlingController[] held = [];
    private Vector2 home;
    private bool isAway;

    /// <summary>All that are alive, at their places or on their way.</summary>
    public IReadOnlyList<IBossUnderlingController> Helpers => helpers;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        Array.Clear(held);
        Return();
    }

    /// <summary>A helper for each empty place.</summary>
    public IEnumerator Fill()
    {
        bool isCalled = false;
        for (int i = 0; i < places.Count; i++)
        {
            if (held[i] != null)
                continue;
            if (!isCalled)
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossSummon);
            isCalled = true;
            held[i] = Create(boss.Object.Position);
            held[i].Follow(places[i]);
            yield return boss.WaitForSeconds(timeBetween);
        }
    }

    public IBossUnderlingController Create(Vector2 position)
    {
        var helper = Pools.Of(Constant.poolNameBoss).Spawn<IBossUnderlingController>(prefabMiniBee, position);
        helper.Install(boss.hpLevel, boss.atkLevel, helpers.Count);
        helper.callbackOnDestroy = Forget;
        helpers.Add(helper);
        helper.Run();
        return helper;
    }

    /// <summary>Those at their places.</summary>
    public void Shoot()
    {
        foreach (var helper in held)
            helper?.Shoot();
    }

    /// <summary>They belong to the frame no longer.</summary>
    public List<IBossUnderlingController> TakeAll()
    {
        var taken = held.Where(helper => helper != null).ToList();
        Array.Clear(held);
        return taken;
    }

    /// <summary>Flings the whole frame at the ship; what is left at its places goes with it.</summary>
    public override IEnumerator Play()
    {
        yield return Fill();
        yield return boss.MoveTo(boss.standing, 0.3f);
        boss.myAnimator.Trigger("Charge");
        yield return boss.WaitForSeconds(0.9f);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossAtk);
        isAway = true;
        var direction = -Vector2.UnitY;
        var corner = Constant.CameraTopRight() + new Vector2(OutOfView);
        while (Object.Position is var at && at.Y > -corner.Y && MathF.Abs(at.X) < corner.X)
        {
            if (boss.transformPlayer is { } ship && ship.Position.Y < at.Y)
                direction = Angles.Direction(Angles.Towards(Angles.Of(direction), Angles.Of(ship.Position - at), turnSpeed * Time.Delta));
            Object.Position += direction * speed * boss.bulletSpeedMultiplierThisLevel * boss.pace * Time.Delta;
            yield return null;
        }
        foreach (var helper in TakeAll())
            helper.DestroyEnemy();
        Return();
        yield return boss.WaitForSeconds(0.5f);
    }

    public override void CleanUp()
    {
        while (helpers.Count > 0)
            helpers[^1].DestroyEnemy();
        Return();
    }

    protected override void OnCreated()
    {
        home = Object.LocalPosition;
        places.AddRange(Object.Children);
        held = new IBossUnderlingController[places.Count];
    }

    protected override void OnFrame()
    {
        if (boss != null)
            Object.Rotation += boss.ByDamage(rotationEarly, rotationLate) * (isAway ? 6 : 1) * Time.Delta;
    }

    private void Return()
    {
        isAway = false;
        Object.LocalPosition = home;
    }

    private void Forget(IBossUnderlingController helper)
    {
        helpers.Remove(helper);
        int place = Array.IndexOf(held, helper);
        if (place >= 0)
            held[place] = null;
    }
}

/// <summary>Gathers the helpers below the boss and sends them after the ship, left and right in turn.</summary>
public class BossSkillSwarm : BossSkill
{
    public BossFrame frame;

    // Pairs that are sent, unhurt and nearly dead.
    public int repeatCountEarly = 2;
    public int repeatCountLate = 6;

    public Vector2 gatheringPoint = new(0, -1.9f);
    public float gatherDuration = 0.5f;
    public float timeBetweenPairs = 0.8f;

    public override IEnumerator Play()
    {
        yield return frame.Fill();
        yield return boss.MoveTo(boss.standing, 0.4f);
        boss.myAnimator.Trigger("Charge");
        var point = boss.Object.Position + gatheringPoint;
        var waiting = frame.TakeAll();
        foreach (var helper in waiting)
            helper.Gather(point, gatherDuration);
        yield return boss.WaitForSeconds(gatherDuration + 0.3f);
        for (int pair = CountByDamage(repeatCountEarly, repeatCountLate); pair > 0; pair--)
        {
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossAtk);
            for (int side = -1; side <= 1; side += 2)
            {
                // Those that were shot meanwhile are replaced.
                waiting.RemoveAll(helper => !frame.Helpers.Contains(helper) || helper.IsHunting);
                var next = waiting.Count > 0 ? waiting[0] : frame.Create(point);
                waiting.Remove(next);
                next.Hunt(side, boss.transformPlayer);
            }
            yield return boss.WaitForSeconds(timeBetweenPairs);
        }
        foreach (var helper in waiting)
            helper.Hunt(0, boss.transformPlayer);
        yield return boss.WaitForSeconds(0.6f);
    }
}

/// <summary>Lifts something heavy over its head and throws it at the ship.</summary>
public class BossSkillThrow : BossSkill
{
    public Template prefabBeehive;

    // How many, unhurt and nearly dead.
    public int repeatCountEarly = 1;
    public int repeatCountLate = 3;

    public Vector2 holdingPoint = new(0, 1.5f);
    public float speed = 4;
    public float timeToThrow = 0.8f;

    private readonly List<IBossUnderlingController> thrown = [];

    public override IEnumerator Play()
    {
        yield return boss.MoveTo(boss.standing - new Vector2(0, 0.4f), 0.4f);
        for (int left = CountByDamage(repeatCountEarly, repeatCountLate); left > 0; left--)
        {
            var hive = Pools.Of(Constant.poolNameBoss).Spawn<IBossUnderlingController>(prefabBeehive, boss.Object.Position + holdingPoint);
            hive.Install(boss.hpLevel, boss.atkLevel, 0);
            hive.callbackOnDestroy = gone => thrown.Remove(gone);
            thrown.Add(hive);
            hive.Run();
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossChargeEnergy);
            boss.myAnimator.Trigger("Throw");
            yield return boss.WaitForSeconds(timeToThrow);
            if (thrown.Contains(hive))
                hive.ThrowAt(boss.transformPlayer, speed);
            yield return boss.WaitForSeconds(0.5f);
        }
    }

    public override void CleanUp()
    {
        while (thrown.Count > 0)
            thrown[^1].DestroyEnemy();
    }
}
