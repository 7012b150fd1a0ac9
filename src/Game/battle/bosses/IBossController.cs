using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Bosses and mini-bosses. One routine serves all: it enters, then plays one <see cref="BossSkill"/> of its template after
/// the other, more of them and faster the fewer hit points are left. What a boss can do is its template.
/// </summary>
public partial class IBossController : IEnemyController
{
    private const float TimeToEnter = 0.9f;

    public TypeEnemy kind;

    /// <summary>Where it takes its stand.</summary>
    public Vector2 standing = new(0, 3);

    public int numPhase = 3;

    /// <summary>Shares of the hit points at which <see cref="ultimate"/> is next.</summary>
    public List<float> listForceSkill = [];

    public BossSkill ultimate;
    public FindTargetController findTargetController;

    private readonly List<BossSkill> skills = [];
    private int nextForced;
    private bool isUltimateDue;

    /// <summary>From 1; only ever raised.</summary>
    public int phase { get; private set; } = 1;

    public bool isUltiMode { get; private set; }

    public override TypeEnemy typeEnemy => kind;

    public override bool isBoss => true;

    /// <summary>It has a bar of its own at the top.</summary>
    public override bool EnableHPBar => false;

    /// <summary>It is hit all the time.</summary>
    protected override Color HitFlash => new(1, 1, 1, 0.2f);

    /// <summary>0 unhurt, 1 dead.</summary>
    public float damageProgress => 1 - ratioCurrentHp;

    /// <summary>The ship in play; a fallen one that waits to return is no target.</summary>
    public SceneObject transformPlayer =>
        Battle?.Mount is { } ship && ship.Object.ActiveInScene && ship.currentState != IMountController.State.waitToRevive ? ship.Object : null;

    /// <summary>From the first value to the second as it loses hit points.</summary>
    public float ByDamage(float early, float late) => early + (late - early) * damageProgress;

    public override void Install(int hpLevel, int atkLevel, int index)
    {
        if (isInstalled)
            return;
        base.Install(hpLevel, atkLevel, index);
        phase = 1;
        nextForced = 0;
        isUltimateDue = isUltiMode = false;
        Object.Position = new(standing.X, Constant.CameraTopRight().Y + bodyCharInfo.sizeOnCamera.Y);
        InstallRage();
        foreach (var skill in skills)
            skill.Install(this);
    }

    public override void Run()
    {
        base.Run();
        canBeDamaged = false;
        StartRoutine(Fight());
    }

    public override void TakeDamage(IBulletInfo bulletInfo, float hpLost)
    {
        base.TakeDamage(bulletInfo, hpLost);
        phase = Math.Max(phase, (int)MathF.Ceiling(damageProgress * numPhase));
        Battle?.bossHealthBar?.SetCurrentHp(hp, true);
        // A dying boss starts nothing new.
        if (hp <= 0)
            return;
        CheckBossAngry();
        if (nextForced < listForceSkill.Count && ratioCurrentHp <= listForceSkill[nextForced])
        {
            nextForced++;
            isUltimateDue = ultimate != null;
        }
    }

    public override void SetUpFreeze(float time, bool hasStunnedEffect)
    {
    }

    /// <summary>At the boss's own pace: slow effects lengthen it, its level and its rage shorten it.</summary>
    public IEnumerator WaitForSeconds(float duration)
    {
        for (float left = duration; left > 0; left -= Time.Delta * pace * attackSpeedMulplierThisLevel)
            yield return null;
    }

    public IEnumerator MoveTo(Vector2 place, float duration)
    {
        var from = Object.Position;
        for (float way = 0; way < 1;)
        {
            way = MathF.Min(way + Time.Delta * pace * moveSpeedMultiplierThisLevel / MathF.Max(duration, 0.01f), 1);
            Object.Position = Vector2.Lerp(from, place, way * way * (3 - 2 * way));
            yield return null;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        findTargetController ??= Object.GetOrAdd<FindTargetController>();
        Object.GetAllInChildren(skills, includeInactive: true);
    }

    private IEnumerator Fight()
    {
        yield return Wait.Until(() => transformPlayer != null);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossMove);
        var from = Object.Position;
        for (float way = 0; way < 1; way += Time.Delta / TimeToEnter)
        {
            Object.Position = Vector2.Lerp(from, standing, Ease.OutBack.At(way));
            yield return null;
        }
        Object.Position = standing;
        ShowHealthBar();
        state = State.attack;
        canBeDamaged = true;
        for (BossSkill last = null; ;)
        {
            yield return Wait.Until(() => transformPlayer != null);
            isUltiMode = isUltimateDue;
            isUltimateDue = false;
            last = isUltiMode ? ultimate : Choose(last);
            if (last != null)
                yield return last.Play();
            isUltiMode = false;
            yield return null;
        }
    }

    /// <summary>Never the same twice, unless there is no other.</summary>
    private BossSkill Choose(BossSkill last)
    {
        var open = skills.FindAll(skill => skill != ultimate && skill.fromPhase <= phase && skill != last);
        return open.Count > 0 ? World.Random.Pick(open) : last;
    }

    private void ShowHealthBar()
    {
        if (Battle?.bossHealthBar is not { } bar)
            return;
        bar.ResetData();
        bar.Install(hp, maxHp, false);
        bar.Show();
    }
}
