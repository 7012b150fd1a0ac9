using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A turning frame by a boss with places for its helpers, one for each child object. It can be flung at the ship.</summary>
public class BossFrame : BossSkillWithHelpers
{
    private const float OutOfView = 2.5f;
    private const float TimeToGrow = 0.5f;

    public Template prefabLane;

    /// <summary>Degrees a second, unhurt and nearly dead.</summary>
    public float rotationEarly = 14;

    public float rotationLate = 40;

    /// <summary>Seconds from one new helper to the next.</summary>
    public float timeBetween = 0.12f;

    /// <summary>Seconds in which it spins up before it is flung.</summary>
    public float timeToFling = 1;

    /// <summary>Units a second of the flight at the ship.</summary>
    public float speed = 4.4f;

    /// <summary>Degrees a second that it can turn on that flight.</summary>
    public float turnSpeed = 10;

    /// <summary>It turns as fast as its owner moves: his level hastens it, cold slows it.</summary>
    public bool turnsAtHisPace;

    /// <summary>It does not turn.</summary>
    public bool isResting { get; set; }

    /// <summary>Nobody rides on it.</summary>
    public bool IsEmpty => Array.TrueForAll(held, static helper => helper == null);

    private readonly List<SceneObject> places = [];
    private IBossUnderlingController?[] held = [];
    private Vector2 home;
    private Vector2 direction;
    private bool isAway;
    private float haste = 1;
    private float grown = 1;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, Object.Children.Count)];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        Array.Clear(held);
        Return();
        foreach (var place in places)
        {
            if (place.Get<Sprite>() is { } cell)
                cell.Palette = boss.element.Palette();
        }
    }

    /// <summary>A helper for each empty place, as soon as the frame is here.</summary>
    public IEnumerator Fill()
    {
        while (isAway)
            yield return null;
        bool isCalled = false;
        for (int i = 0; i < places.Count; i++)
        {
            if (held[i] != null)
                continue;
            if (!isCalled)
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossSummon);
            isCalled = true;
            places[i].Active = true;
            var helper = held[i] = Create(boss.Object.Position);
            helper.Follow(places[i]);
            yield return boss.WaitForSeconds(timeBetween);
        }
    }

    /// <summary>Those at their places.</summary>
    public void Shoot()
    {
        foreach (var helper in held)
            helper?.StartShot();
    }

    /// <summary>They belong to the frame no longer.</summary>
    public List<IBossUnderlingController> TakeAll()
    {
        var taken = held.OfType<IBossUnderlingController>().ToList();
        Array.Clear(held);
        return taken;
    }

    /// <summary>Flings the whole frame at the ship. Only places with a helper fly: all that the player sees come is dangerous.</summary>
    public override IEnumerator Play()
    {
        yield return Fill();
        yield return boss.MoveTo(boss.standing, 0.3f);
        boss.Clips.Trigger("Charge");
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossChargeEnergy);
        var target = boss.transformPlayer?.Position ?? Object.Position - Vector2.UnitY;
        direction = Vector2.Normalize(target - Object.Position);
        DangerLane.Show(prefabLane, Object.Position, target, 2.1f, timeToFling);
        haste = 14;
        yield return boss.WaitForSeconds(timeToFling);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossAtk);
        isAway = true;
        for (int i = 0; i < places.Count; i++)
            places[i].Active = held[i] != null;
        while (isAway)
            yield return null;
        yield return boss.WaitForSeconds(0.5f);
    }

    /// <summary>Once flung it flies on.</summary>
    public override void Stop()
    {
        if (!isAway)
            haste = 1;
    }

    public override void CleanUp()
    {
        base.CleanUp();
        Return();
        foreach (var place in places)
        {
            GamePlayManager.instance?.effectManager?.CreateEffect(boss.prefabBreakEffect, place.Position);
            place.Active = false;
        }
    }

    protected override void OnCreated()
    {
        home = Object.LocalPosition;
        places.AddRange(Object.Children);
        held = new IBossUnderlingController?[places.Count];
    }

    protected override void OnFrame()
    {
        if (boss is not { state: IEnemyController.State.attack })
            return;
        if (!isResting)
            Object.Rotation += boss.ByDamage(rotationEarly, rotationLate) * haste * (turnsAtHisPace ? boss.MoveDelta : Time.Delta);
        if (isAway)
            Fly();
        else if (grown < 1)
            Object.LocalScale = new(Ease.OutBack.At(grown = MathF.Min(grown + Time.Delta / TimeToGrow, 1)));
    }

    private void Fly()
    {
        var at = Object.Position;
        float delta = boss.bulletSpeedMultiplierThisLevel * boss.pace * Time.Delta;
        if (boss.transformPlayer is { } ship && ship.Position.Y < at.Y)
            direction = Angles.Direction(Angles.Towards(Angles.Of(direction), Angles.Of(ship.Position - at), turnSpeed * delta));
        Object.Position = at += direction * speed * delta;
        var corner = Constant.CameraTopRight() + new Vector2(OutOfView);
        if (MathF.Abs(at.Y) < corner.Y && MathF.Abs(at.X) < corner.X)
            return;
        foreach (var helper in TakeAll())
            helper.DestroyEnemy();
        Return();
        // A new one unfolds below him.
        grown = 0;
    }

    private void Return()
    {
        isAway = isResting = false;
        haste = grown = 1;
        Object.LocalPosition = home;
        Object.LocalScale = Vector2.One;
        foreach (var place in places)
            place.Active = true;
    }

    protected override void Forget(IBossUnderlingController helper)
    {
        base.Forget(helper);
        int place = Array.IndexOf(held, helper);
        if (place < 0)
            return;
        held[place] = null;
        places[place].Active = !isAway;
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
    public float timeBetweenPairs = 1;

    private List<IBossUnderlingController> waiting = [];

    public override IEnumerator Play()
    {
        yield return frame.Fill();
        yield return boss.MoveTo(boss.standing, 0.4f);
        boss.Clips.Trigger("Charge");
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossChargeEnergy);
        var point = boss.Object.Position + gatheringPoint;
        waiting = frame.TakeAll();
        for (int i = 0; i < waiting.Count; i++)
            waiting[i].Gather(point + Angles.Direction(i * 360f / waiting.Count) * 0.3f, gatherDuration);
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
        Stop();
        yield return boss.WaitForSeconds(0.6f);
    }

    /// <summary>Those that still wait go too.</summary>
    public override void Stop()
    {
        foreach (var helper in waiting)
        {
            if (frame.Helpers.Contains(helper) && !helper.IsHunting)
                helper.Hunt(0, boss.transformPlayer);
        }
        waiting.Clear();
    }
}
