using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The boss hides under one of three shells and shuffles them. Who shoots the right one hurts him badly; a wrong one shoots back,
/// and after the second he has won.
/// </summary>
public class BossSkillShellGame : BossSkillWithHelpers
{
    private const int Shells = 3;

    /// <summary>Units by which a shell that is swapped passes above or below the others.</summary>
    private const float HeightOfSwap = 1;

    /// <summary>Nobody aims there.</summary>
    private static readonly Vector2 outOfReach = new(0, 20);

    /// <summary>What shows outside of the right shell when it stands still.</summary>
    public string betrayedBy = "Figure/feet";

    public Vector2 middle = new(0, 2.3f);
    public float distance = 1.9f;

    // Swaps while he is unhurt, and when he is nearly dead.
    public int swapsEarly = 5;
    public int swapsLate = 8;

    /// <summary>Seconds that a swap takes.</summary>
    public float swapDuration = 0.32f;

    /// <summary>Seconds between two swaps.</summary>
    public float delay = 0.12f;

    /// <summary>Seconds in which the shells can be shot at.</summary>
    public float timeWait = 7;

    public int mostMisses = 1;

    /// <summary>Share of his hit points that the right shell costs him.</summary>
    public float damageRate = 0.2f;

    public string trigger = "Summon";

    public AudioClip sfxCall;
    public AudioClip sfxShuffle;
    public AudioClip sfxOpen;

    private readonly List<IBossUnderlingController> shells = [];
    private IBossUnderlingController? right;
    private Vector2 ownSize;
    private bool isFound;
    private int misses;

    public BossSkillShellGame() => protects = true;

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabHelper, Shells)];

    public override IEnumerator Play()
    {
        (isFound, misses) = (false, 0);
        shells.Clear();
        yield return boss.MoveTo(boss.standing, 0.4f);
        yield return boss.Act(trigger);
        Sound(sfxCall);
        for (int i = 0; i < Shells; i++)
        {
            var shell = Create(boss.Object.Position);
            shell.isUntouchable = true;
            shells.Add(shell);
            Betray(shell, false);
            shell.Do(shell.MoveTo(PlaceOf(i), 0.35f));
        }
        (right, ownSize) = (shells[Shells / 2], boss.Object.LocalScale);
        yield return boss.WaitForSeconds(0.7f);
        yield return Hide();
        for (int left = CountByDamage(swapsEarly, swapsLate); left > 0; left--)
            yield return Swap();
        Open();
        for (float left = timeWait; left > 0 && !isFound && misses <= mostMisses && shells.Exists(shell => Helpers.Contains(shell)); left -= Time.Delta)
            yield return null;
        bool hasLost = isFound;
        ComeBack();
        if (hasLost)
            Suffer();
        yield return boss.MoveTo(boss.standing, 0.4f);
        yield return boss.WaitForSeconds(0.5f);
    }

    /// <summary>Broken off in the middle he comes out where he was.</summary>
    public override void Stop() => ComeBack();

    protected override void Forget(IBossUnderlingController shell)
    {
        base.Forget(shell);
        if (shell.isUntouchable || !shells.Contains(shell))
            return;
        Sound(sfxOpen);
        isFound |= shell == right;
        if (shell == right)
            return;
        misses++;
        Needed(gun).Object.Position = shell.Object.Position;
        gun.SetUpShot();
    }

    private Vector2 PlaceOf(int index) => middle + new Vector2((index - Shells / 2) * distance, 0);

    private void Betray(IBossUnderlingController shell, bool shows)
    {
        if (shell.Object.Find(betrayedBy) is { } sign)
            sign.Active = shows;
    }

    private IEnumerator Hide()
    {
        var from = boss.Object.Position;
        for (float way = 0; way < 1; way += Time.Delta / 0.35f)
        {
            boss.Object.Position = Vector2.Lerp(from, right!.Object.Position, way);
            boss.Object.LocalScale = ownSize * (1 - way * 0.8f);
            yield return null;
        }
        boss.Object.LocalScale = ownSize;
        boss.Object.Position = outOfReach;
        right!.Clips.Trigger("Tip");
        Betray(right!, true);
        yield return boss.WaitForSeconds(0.6f);
        Betray(right, false);
    }

    private IEnumerator Swap()
    {
        int first = World.Random.Range(0, Shells), second = (first + World.Random.Range(1, Shells)) % Shells;
        float side = World.Random.Chance(0.5f) ? 1 : -1;
        // A blow that clears the view takes shells along.
        if (!shells[first].IsThere() || !shells[second].IsThere())
            yield break;
        Sound(sfxShuffle);
        float duration = boss.ByDamage(swapDuration, swapDuration * 0.7f);
        shells[first].Do(shells[first].MoveTo(PlaceOf(second), duration, HeightOfSwap * side));
        yield return shells[second].Do(shells[second].MoveTo(PlaceOf(first), duration, -HeightOfSwap * side));
        (shells[first], shells[second]) = (shells[second], shells[first]);
        yield return boss.WaitForSeconds(delay);
    }

    private void Open()
    {
        foreach (var shell in shells)
            shell.isUntouchable = false;
        Betray(right!, true);
    }

    /// <summary>Shells that are left go without a shot.</summary>
    private void ComeBack()
    {
        if (right == null)
            return;
        if (boss.Object.Position == outOfReach)
            boss.Object.Position = right.Object.Position;
        boss.Object.LocalScale = ownSize;
        foreach (var shell in shells)
        {
            if (!Helpers.Contains(shell))
                continue;
            shell.isUntouchable = true;
            shell.SetUpDie();
        }
        shells.Clear();
        right = null;
    }

    private void Suffer()
    {
        boss.TakeDamage(null, damageRate * boss.maxHp);
        GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(0.3f, 0.08f);
        if (boss.hp <= 0)
            boss.SetUpDie();
    }
}
