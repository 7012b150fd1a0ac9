using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Goes from place to place and fires there.</summary>
public class BossSkillVolleys : BossSkillWithGuns
{
    public enum Where
    {
        /// <summary>Always across the middle of its room.</summary>
        Drift,

        AboveShip,

        /// <summary>As near as a blade.</summary>
        BesideShip,

        /// <summary>From where it is.</summary>
        Here,
    }

    public Where where;

    public Vector2 positionMin = new(-1.1f, 2);
    public Vector2 positionMax = new(1.1f, 2.9f);

    /// <summary>Moves; the greater number is not drawn.</summary>
    public RandomValue moveCount = new(2, 5);

    /// <summary>He moves as often as his phase says instead: once more with each.</summary>
    public bool oneForEachPhase;

    public float moveDuration = 0.7f;

    /// <summary>When he is nearly beaten; 0 is always the same.</summary>
    public float moveDurationLate;

    /// <summary>So many volleys before it goes on to the next place.</summary>
    public int volleysAtPlace = 1;

    /// <summary>He keeps his stand instead of moving.</summary>
    public bool staysThere;

    /// <summary>Seconds until it goes on.</summary>
    public float rest = 0.6f;

    /// <summary>It goes on to the next place while its guns still fire.</summary>
    public bool firesOnTheWay;

    /// <summary>Way from the ship to the place from which he strikes.</summary>
    public Vector2 besideShip;

    /// <summary>Units by which each volley throws him back.</summary>
    public float recoil;

    /// <summary>Units a second by which he is driven back, trembling, while his guns fire.</summary>
    public float driftWhileFiring;

    /// <summary>Its face looks the other way after each volley.</summary>
    public SceneObject? mirrored;

    /// <summary>So many of the guns fire at one place, in turn; 0 is all.</summary>
    public int gunsAtOnce;

    /// <summary>Its helpers fire too.</summary>
    public BossFrame? frame;

    private const float TimeOfRecoil = 0.2f;
    private const float StrengthOfTremble = 0.1f;

    private int nextGun;

    private int CountAtOnce => gunsAtOnce > 0 ? gunsAtOnce : guns.Count;

    public override IEnumerator Play()
    {
        if (frame != null)
            yield return frame.Fill();
        var pushed = Routine.Ended;
        int moves = oneForEachPhase ? boss.phase : World.Random.Range((int)moveCount.min, (int)moveCount.max);
        for (int i = 0; i < moves; i++)
        {
            if (where != Where.Here && i % volleysAtPlace == 0)
            {
                pushed.Stop();
                yield return boss.MoveTo(staysThere ? boss.standing : NextPlace(), boss.ByDamage(moveDuration, moveDurationLate > 0 ? moveDurationLate : moveDuration));
            }
            if (firesOnTheWay)
                yield return boss.WaitForGuns(guns);
            for (int gun = 0; gun < CountAtOnce; gun++)
                ShowCharge(guns[(nextGun + gun) % guns.Count]);
            Sound(sfxCharge);
            yield return boss.Act(trigger);
            Sound(sfxShot);
            frame?.Shoot();
            for (int gun = 0; gun < CountAtOnce; gun++)
                guns[nextGun++ % guns.Count].SetUpShot();
            if (recoil > 0)
                pushed = boss.Beside(boss.MoveTo(boss.Object.Position + new Vector2(0, recoil), TimeOfRecoil));
            else if (driftWhileFiring > 0)
                pushed = boss.Beside(BeDriven());
            if (!firesOnTheWay)
            {
                yield return boss.WaitForGuns(guns);
                boss.Relax();
                if (driftWhileFiring > 0)
                    pushed.Stop();
            }
            if (mirrored != null)
                mirrored.LocalScale *= new Vector2(-1, 1);
            yield return boss.WaitForSeconds(rest);
        }
        if (firesOnTheWay)
            yield return boss.WaitForGuns(guns);
        boss.Relax();
    }

    public override void Stop()
    {
        base.Stop();
        if (mirrored != null)
            mirrored.LocalScale = Vector2.Abs(mirrored.LocalScale);
    }

    private IEnumerator BeDriven()
    {
        for (var place = boss.Object.Position; ; place.Y += driftWhileFiring * boss.MoveDelta)
        {
            if (boss.MoveDelta > 0)
                boss.Object.Position = place + new Vector2(World.Random.Range(-StrengthOfTremble, StrengthOfTremble), World.Random.Range(-StrengthOfTremble, StrengthOfTremble));
            yield return null;
        }
    }

    private Vector2 NextPlace() => where switch
    {
        Where.AboveShip => boss.PlaceAboveShip(positionMin, positionMax),
        Where.BesideShip => Vector2.Clamp((boss.transformPlayer?.Position ?? default) + besideShip, positionMin, positionMax),
        _ => boss.NextPlace(positionMin, positionMax),
    };
}
