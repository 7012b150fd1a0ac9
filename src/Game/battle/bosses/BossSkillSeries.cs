using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One shot after the other, each with its own clip, while it drifts, hops from place to place, or keeps above the ship.</summary>
public class BossSkillSeries : BossSkillWithGuns
{
    public enum Where
    {
        /// <summary>It never stands still.</summary>
        Drift,

        /// <summary>A series at each of its places; across the middle of its room where none are named.</summary>
        Hop,

        /// <summary>To the ship's column before each shot.</summary>
        AboveShip,

        /// <summary>It keeps its stand.</summary>
        Here,
    }

    public enum Order
    {
        All,
        InTurn,
        Drawn,

        /// <summary>Each once before one comes again.</summary>
        Shuffled,
    }

    public Where where;
    public Order order;

    public Vector2 positionMin = new(-1.4f, 1.6f);
    public Vector2 positionMax = new(1.4f, 3);

    /// <summary>Places to hop to, in this order.</summary>
    public List<Vector2> places = [];

    /// <summary>Hops without named places.</summary>
    public int hops = 1;

    /// <summary>Shots in a series; the greater number is not drawn.</summary>
    public RandomValue shots = new(3, 5);

    /// <summary>Above the ship: units to its right for each shot in turn; without them it is straight above.</summary>
    public List<float> besideShip = [];

    /// <summary>A clip for each gun; without them all share <see cref="BossSkillWithGuns.trigger"/>.</summary>
    public List<string> triggers = [];

    /// <summary>Clip of a hop; empty for none.</summary>
    public string moveTrigger = "";

    /// <summary>The clip goes with the first shot, and the others follow while it plays.</summary>
    public bool hasOneClip;

    /// <summary>Seconds after each shot.</summary>
    public float pause = 0.4f;

    /// <summary>Units a second; to the ship's column it is four times as fast.</summary>
    public float moveSpeed = 1.4f;

    public float hopDuration = 0.5f;

    /// <summary>Seconds of drifting at the end.</summary>
    public float rest = 1;

    private const float Hurry = 4;

    private readonly List<int> deck = [];
    private int nextGun;

    public override IEnumerator Play()
    {
        if (where == Where.Drift)
            boss.Beside(boss.Drift(positionMin, positionMax, moveSpeed));
        int series = where != Where.Hop ? 1 : places.Count > 0 ? places.Count : hops;
        for (int i = 0; i < series; i++)
        {
            if (where == Where.Hop)
            {
                if (moveTrigger != "")
                    boss.Clips.Trigger(moveTrigger);
                yield return boss.MoveTo(places.Count > 0 ? places[i] : boss.NextPlace(positionMin, positionMax), hopDuration);
            }
            int count = World.Random.Range((int)shots.min, (int)shots.max);
            for (int shot = 0; shot < count; shot++)
                yield return Shoot(shot);
        }
        yield return boss.WaitForGuns(guns);
        boss.Relax();
        if (where is Where.Hop or Where.AboveShip)
            boss.Beside(boss.Drift(positionMin, positionMax, moveSpeed));
        yield return boss.WaitForSeconds(rest);
    }

    private IEnumerator Shoot(int shot)
    {
        if (where == Where.AboveShip)
        {
            float beside = besideShip.Count > 0 ? besideShip[shot % besideShip.Count] : 0;
            yield return boss.MoveAtSpeed(boss.PlaceAboveShip(positionMin with { Y = positionMax.Y }, positionMax, beside), moveSpeed * Hurry);
        }
        int gun = order switch
        {
            Order.Drawn => World.Random.Range(0, guns.Count),
            Order.Shuffled => FromDeck(),
            _ => nextGun++ % guns.Count,
        };
        if (shot == 0 || !hasOneClip)
        {
            if (order == Order.All)
            {
                foreach (var one in guns)
                    ShowCharge(one);
            }
            else
                ShowCharge(guns[gun]);
            Sound(sfxCharge);
            yield return boss.Act(triggers.Count > 0 ? triggers[gun % triggers.Count] : trigger);
        }
        Sound(sfxShot);
        if (order == Order.All)
        {
            foreach (var one in guns)
                one.SetUpShot();
            yield return boss.WaitForGuns(guns);
        }
        else
            guns[gun].SetUpShot();
        yield return boss.WaitForSeconds(pause);
    }

    private int FromDeck()
    {
        if (deck.Count == 0)
        {
            deck.AddRange(Enumerable.Range(0, guns.Count));
            World.Random.Shuffle(deck);
        }
        int drawn = deck[^1];
        deck.RemoveAt(deck.Count - 1);
        return drawn;
    }
}

/// <summary>Off like a ball, back from every edge of the view.</summary>
public class BossSkillBounce : BossSkillWithGuns
{
    /// <summary>Between its middle and the edge.</summary>
    private const float Margin = 0.6f;

    public float bouncingAttackDuration = 6;

    /// <summary>Units a second.</summary>
    public float bouncingAttackMoveSpeed = 4;

    /// <summary>Seconds in which everybody sees what is coming.</summary>
    public float timeToAim = 0.7f;

    /// <summary>Direction in which it flies off for the first time; later it goes on as it ended.</summary>
    public Vector2 compass = new(0.8f, -0.6f);

    public Template prefabLane;

    public override IEnumerator Play()
    {
        var room = Constant.HalfSizeOfCamera() - new Vector2(Margin);
        compass = Vector2.Normalize(compass);
        DangerLane.Show(prefabLane, boss.Object.Position, boss.Object.Position + compass, boss.bodyCharInfo.bodySize.X * 0.7f, timeToAim);
        Sound(sfxCharge);
        boss.Clips.Trigger(trigger);
        yield return boss.WaitForSeconds(timeToAim);
        boss.Beside(KeepFiring());
        yield return boss.Bounce(compass, bouncingAttackMoveSpeed, bouncingAttackDuration, -room, room);
        compass = boss.Heading;
        Stop();
        yield return boss.MoveTo(boss.standing, 0.9f);
    }

    public override void Stop()
    {
        base.Stop();
        boss.Clips.Trigger("Idle");
    }

    private IEnumerator KeepFiring()
    {
        while (guns.Count > 0)
        {
            foreach (var gun in guns)
                gun.SetUpShot();
            yield return boss.WaitForGuns(guns);
            yield return null;
        }
    }
}
