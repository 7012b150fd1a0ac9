using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Brings out shades of the boss: all at once, or one at each place to which it goes, and then every shade throws along. They stay
/// until a <see cref="BossSkillShades"/> sends them off.
/// </summary>
public class BossShades : BossSkillWithHelpers
{
    internal const int MostShades = 10;

    // Places, unhurt and nearly dead.
    public int countEarly = 6;
    public int countLate = 9;

    public Vector2 positionMin = new(-2, 1.6f);
    public Vector2 positionMax = new(2, 3);
    public float moveDuration = 0.3f;
    public string trigger = "Shot";
    public string summonTrigger = "Summon";
    public AudioClip sfxShot;
    public AudioClip sfxWhisper;

    private readonly List<IBossUnderlingController> waiting = [];
    private bool scatters;

    /// <summary>Those that nobody has sent off yet, the oldest first.</summary>
    public IReadOnlyList<IBossUnderlingController> Waiting => waiting;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, MostShades)];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        waiting.Clear();
        scatters = World.Random.Chance(0.5f);
    }

    /// <summary>Only before they are sent off.</summary>
    public override bool IsOpen => false;

    /// <summary>One way and the other in turn.</summary>
    public IEnumerator BringOut()
    {
        scatters = !scatters;
        return scatters ? Scatter() : Play();
    }

    public override IEnumerator Play()
    {
        for (int left = CountByDamage(countEarly, countLate); left > 0; left--)
        {
            Leave(boss.Object.Position);
            yield return boss.MoveTo(boss.NextPlace(positionMin, positionMax), moveDuration);
            foreach (var shade in waiting)
                shade.StartShot();
            if (sfxWhisper != null && waiting.Count > 0)
                AudioManager.PlaySound(sfxWhisper);
            yield return boss.Act(trigger);
            Sound(sfxShot);
            Needed(gun).SetUpShot();
            yield return boss.WaitForSeconds(1);
        }
        yield return boss.WaitForSeconds(1);
    }

    /// <summary>All at once, out of the boss to places of their own.</summary>
    private IEnumerator Scatter()
    {
        yield return boss.Act(summonTrigger);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossSummon);
        for (int left = CountByDamage(countEarly, countLate) - waiting.Count; left > 0; left--)
        {
            if (Leave(boss.Object.Position) is { } shade)
                shade.Do(shade.MoveTo(new(World.Random.Range(positionMin.X, positionMax.X), World.Random.Range(positionMin.Y, positionMax.Y)), 0.3f));
            yield return boss.WaitForSeconds(0.08f);
        }
        yield return boss.WaitForSeconds(0.4f);
    }

    /// <summary>The oldest one that still waits; null when there is none.</summary>
    public IBossUnderlingController? Take()
    {
        if (waiting.Count == 0)
            return null;
        var taken = waiting[0];
        waiting.RemoveAt(0);
        return taken;
    }

    protected override void Forget(IBossUnderlingController shade)
    {
        base.Forget(shade);
        waiting.Remove(shade);
    }

    private IBossUnderlingController? Leave(Vector2 place)
    {
        if (waiting.Count >= MostShades)
            return null;
        var shade = Create(place);
        waiting.Add(shade);
        return shade;
    }
}

/// <summary>Has the shades brought out, and sends them off.</summary>
public class BossSkillShades : BossSkill
{
    public enum Way
    {
        /// <summary>In pairs out of the boss, who stays above the ship.</summary>
        Pairs,

        /// <summary>One after the other where the ship is.</summary>
        Aimed,

        /// <summary>All straight down, from where they are.</summary>
        Rain,

        /// <summary>Each bursts into two small ones that hunt.</summary>
        Split,

        /// <summary>All come back to the boss, and stay.</summary>
        Gather,
    }

    public Way way;
    public BossShades shades;

    /// <summary>Small ones into which the shades split, and which hunt the ship.</summary>
    public Template? prefabShadelet;

    /// <summary>Units a second, faster with every second.</summary>
    public float shadowAttackMoveAcceleration = 8;

    /// <summary>Seconds until the next deed.</summary>
    public float rest = 1;

    public string trigger = "Shot";
    public string summonTrigger = "Summon";
    public AudioClip sfxShot;

    private const float TimeToTurn = 0.5f;

    public override IEnumerable<(Template? Helper, int Count)> Needs => prefabShadelet == null ? [] : [(prefabShadelet, 2 * BossShades.MostShades)];

    public override IEnumerator Play()
    {
        yield return shades.BringOut();
        yield return way switch
        {
            Way.Pairs => Pairs(),
            Way.Aimed => Aimed(),
            Way.Rain => Rain(),
            Way.Gather => Gather(),
            _ => Split(),
        };
        yield return boss.WaitForSeconds(rest);
    }

    private IEnumerator Pairs()
    {
        while (shades.Waiting.Count > 0)
        {
            yield return boss.MoveTo(boss.PlaceAboveShip(new(-2, 2.8f), new(2, 2.8f)), 0.35f);
            foreach (var shade in shades.Waiting)
                shade.Do(shade.MoveTo(boss.Object.Position, 0.25f));
            yield return boss.WaitForSeconds(0.3f);
            yield return boss.Act(trigger);
            Sound(sfxShot);
            float drawn = World.Random.Range(0f, 1);
            if (shades.Waiting.Count == 1 || drawn > 0.7f)
                Send(shades.Take(), -Vector2.UnitY);
            else
            {
                for (int side = -1; side <= 1; side += 2)
                    Send(shades.Take(), new(side * (drawn <= 0.4f ? 0.3f : 0.1f), -1));
            }
            yield return boss.WaitForSeconds(1);
        }
    }

    private IEnumerator Aimed()
    {
        while (shades.Waiting.Count > 0)
        {
            boss.Beside(boss.MoveTo(boss.NextPlace(new(-2, 2), new(2, 3)), 0.4f));
            yield return boss.Act(trigger);
            Sound(sfxShot);
            if (shades.Take() is not { } shade)
                yield break;
            var way = boss.DirectionToShip(shade.Object.Position);
            shade.Do(shade.TurnTo(Angles.Difference(-90, Angles.Of(way)), TimeToTurn));
            yield return boss.WaitForSeconds(TimeToTurn);
            // A skill may have blown it away.
            if (shades.Helpers.Contains(shade))
                Send(shade, way);
        }
    }

    private IEnumerator Rain()
    {
        yield return boss.Act(trigger);
        foreach (var shade in shades.Waiting)
            shade.Clips.Trigger("Stab");
        yield return boss.WaitForSeconds(0.6f);
        while (shades.Take() is { } shade)
        {
            Sound(sfxShot);
            Send(shade, -Vector2.UnitY);
            yield return boss.WaitForSeconds(0.2f);
        }
    }

    private IEnumerator Split()
    {
        yield return boss.Act(summonTrigger);
        while (shades.Take() is { } shade)
        {
            Sound(sfxShot);
            // Away from the ship first, to either side, and then back in a curve.
            float away = Angles.Of(-boss.DirectionToShip(shade.Object.Position));
            for (int side = -1; side <= 1; side += 2)
                shades.Create(Needed(prefabShadelet), shade.Object.Position).Hunt(Angles.Direction(away + side * World.Random.Range(0f, 90)), boss.transformPlayer);
            shade.SetUpDie();
            yield return boss.WaitForSeconds(0.1f);
        }
    }

    private IEnumerator Gather()
    {
        Sound(sfxShot);
        foreach (var shade in shades.Waiting)
            shade.Do(shade.MoveTo(boss.Object.Position, 0.1f));
        yield return boss.WaitForSeconds(2);
    }

    private void Send(IBossUnderlingController? shade, Vector2 direction)
    {
        if (shade == null)
            return;
        shade.Clips.Trigger("Stab");
        shade.ThrowAt(shade.Object.Position + direction, 0.1f, shadowAttackMoveAcceleration);
    }
}
