using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Bosses and mini-bosses. One routine serves all: it enters, then plays one <see cref="BossSkill"/> of its template after
/// the other, more of them and faster the fewer hit points are left. What a boss can do is its template.
/// </summary>
public partial class IBossController : BossFighter
{
    private const float TimeToFloat = 0.5f;

    /// <summary>Of its hit points.</summary>
    private const float RestOfNeeded = 0.1f;

    private static readonly (Vector2 Min, Vector2 Max) roomToDrift = (new(-2, 1.5f), new(2, 3.5f));

    public TypeEnemy kind;

    /// <summary>Of the two fighters of its kind this is the one that modes draw for beginners: somebody else, with a face of its own.</summary>
    public bool isEasyForm;

    /// <summary>The place where it takes its stand.</summary>
    public Vector2 standing = new(0, 3);

    /// <summary>Seconds from above the view to its stand.</summary>
    public float timeToEnter = 1;

    /// <summary>Seconds in which it only looks at the ship, once it is there.</summary>
    public float timeToCompose;

    /// <summary>Clip of its arrival; empty for none.</summary>
    public string entryTrigger = "";

    /// <summary>Its own music; null takes one of those that all share.</summary>
    public AudioClip? music;

    /// <summary>A way of coming of its own, in place of the usual one.</summary>
    public BossSkill? entrance;

    /// <summary>Heard when it has come.</summary>
    public AudioClip? sfxCall;

    /// <summary>Heard with each phase, not with each hit.</summary>
    public AudioClip? sfxHurt;

    public int numPhase = 3;

    /// <summary>The shares of its hit points at which its phases begin, from the second on; without them all are equal.</summary>
    public List<float> phasesAt = [];

    /// <summary>Its last phase is so much faster.</summary>
    public float multiplySpeed = 1;

    /// <summary>Shares of the hit points at which it breaks off whatever it does for its <see cref="ultimate"/>.</summary>
    public List<float> listForceSkill = [];

    public BossSkill? ultimate;

    /// <summary>What it does first once it has left phase 1, in this order: the player shall see what is new.</summary>
    public List<BossSkill> forceAction = [];

    /// <summary>It does everything in the order of its template, again and again, instead of drawing.</summary>
    public bool keepsOrder;

    /// <summary>It may draw what it has just done.</summary>
    public bool mayRepeat;

    /// <summary>Seconds of its own between two deeds. What is ordered does not wait for them.</summary>
    public float delayBetweenBehaviors;

    /// <summary>The first thing it does; null draws that too.</summary>
    public BossSkill? opening;

    private readonly List<BossSkill> skills = [];
    private readonly List<IGunOfBossController> guns = [];
    private BossSkill? ordered;
    private int nextForced;
    private int idxForceAction;
    [NotCopied] private Wait untilTarget;

    public IReadOnlyList<BossSkill> Skills => skills;

    /// <summary>From 1; only ever raised.</summary>
    public int phase { get; private set; } = 1;

    /// <summary>A story goes on with him: hits leave him a rest that his bar still shows.</summary>
    public bool isNeeded { get; set; }

    /// <summary>From the moment that calls for the ultimate skill to its end.</summary>
    public bool isUltiMode { get; private set; }

    /// <summary>What it does at the moment.</summary>
    public BossSkill? CurrentSkill { get; private set; }

    public override TypeEnemy typeEnemy => kind;

    public override TypeEnemy TypeOnCards => isEasyForm ? EasyFormOf(kind) : kind;

    public override bool isBoss => true;

    /// <summary>It has a bar of its own at the top.</summary>
    public override bool EnableHPBar => false;

    /// <summary>It is hit all the time.</summary>
    protected override Color HitFlash => new(1, 0.85f, 0.55f, 0.16f);

    /// <summary>0 unhurt, 1 dead.</summary>
    public float damageProgress => 1 - ratioCurrentHp;

    /// <summary>From the first value to the second as it loses hit points.</summary>
    public float ByDamage(float early, float late) => early + (late - early) * damageProgress;

    public override void Install(int hpLevel, int atkLevel, int index)
    {
        if (isInstalled)
            return;
        base.Install(hpLevel, atkLevel, index);
        phase = 1;
        isNeeded = false;
        nextForced = idxForceAction = 0;
        ordered = CurrentSkill = null;
        isUltiMode = false;
        InstallForms();
        Object.Position = new(standing.X, Constant.CameraTopRight().Y + bodyCharInfo.sizeOnCamera.Y);
        InstallRage();
        InstallParts();
        InstallLimbs();
        foreach (var skill in skills)
            skill.Install(this);
    }

    public override void Run()
    {
        base.Run();
        canBeDamaged = false;
        HpToShare = hp;
        foreach (var limb in limbs)
            limb.Run();
        StartRoutine(Fight());
    }

    /// <summary>It breaks off what it does and does that.</summary>
    public void Order(BossSkill skill) => ordered = skill;

    public override void TakeDamage(IBulletInfo? bulletInfo, float hpLost)
    {
        if (isChangingForm)
            return;
        float before = hp;
        int formerPhase = phase;
        if (isNeeded)
            hpLost = Math.Clamp(hpLost, 0, MathF.Max(hp - RestOfNeeded * maxHp, 0));
        base.TakeDamage(bulletInfo, mostLostAtOnce < 1 ? MathF.Min(hpLost, mostLostAtOnce * maxHp - 1) : hpLost);
        phase = Math.Max(phase, phasesAt.Count > 0 ? 1 + phasesAt.Count(share => ratioCurrentHp <= share) : (int)MathF.Ceiling(damageProgress * numPhase));
        Battle?.bossHealthBar?.SetCurrentHp(hp, true);
        if (hp <= 0)
        {
            if (before > 0)
                CountFall(bulletInfo);
            // A dying boss starts nothing new.
            return;
        }
        if (phase > formerPhase)
            BeginPhase();
        BreakParts();
        CheckBossAngry();
        CheckUltiState();
        CheckForm();
    }

    /// <summary>A special skill that reaches him puts out all that his own guns have in the air.</summary>
    public override void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        bool isSkill = IsFighting && bulletInfo is { isInstalled: true, style: IBulletInfo.BulletStyle.skill };
        base.SetUpHit(bulletInfo, posOfHit);
        if (isSkill)
            ClearShots(Alchemy);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        untilTarget = Wait.Until(() => transformPlayer != null);
        Object.GetAllInChildren(skills, includeInactive: true);
        Object.GetAllInChildren(guns, includeInactive: true);
        forms.AddRange(skills.OfType<BossForm>().OrderBy(form => form.fromPhase));
    }

    /// <summary>His own, and those of helpers with guns like his.</summary>
    internal void ClearShots(CauldronBurstController? alchemy)
    {
        foreach (var gun in guns)
            gun.StartClearAllBullets(alchemy);
        foreach (var skill in skills)
        {
            foreach (var helper in (skill as BossSkillWithHelpers)?.Helpers ?? [])
            {
                foreach (var gun in helper.guns)
                    (gun as IGunOfBossController)?.StartClearAllBullets(alchemy);
            }
        }
    }

    /// <summary>Called by clips: his bar flashes as if he had healed.</summary>
    public void PlayAnimIncreaseHP() => Battle?.bossHealthBar?.PlayAnimIncreaseHP();

    private void BeginPhase()
    {
        if (sfxHurt != null)
            AudioManager.PlaySound(sfxHurt);
        if (phase < numPhase || multiplySpeed == 1)
            return;
        attackSpeedMulplierThisLevel *= multiplySpeed;
        PaceChanged();
        foreach (var skill in skills)
            skill.TemperChanged();
    }

    private IEnumerator Fight()
    {
        yield return untilTarget;
        yield return Enter();
        ShowHealthBar();
        state = State.attack;
        isChangingForm = false;
        canBeDamaged = bodies.Count == 0;
        foreach (var skill in skills)
            skill.Begin();
        for (; ; )
        {
            yield return untilTarget;
            CurrentSkill = ordered ?? Choose();
            ordered = null;
            if (CurrentSkill != null)
            {
                canBeDamaged = !CurrentSkill.protects && bodies.Count == 0;
                yield return Play(CurrentSkill);
                isChangingForm &= ordered is BossForm;
                canBeDamaged = !isChangingForm && bodies.Count == 0;
                if (delayBetweenBehaviors > 0 && CurrentSkill is not BossForm)
                    yield return Pause();
            }
            isUltiMode &= ordered == ultimate;
            yield return null;
        }
    }

    /// <summary>From where he is.</summary>
    private IEnumerator ComeToPlace(float duration, Ease ease)
    {
        var from = Object.Position;
        for (float way = 0; way < 1; way += Time.Delta / duration)
        {
            Object.Position = Vector2.Lerp(from, standing, ease.At(way));
            yield return null;
        }
        Object.Position = standing;
    }

    private IEnumerator Enter()
    {
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossMove);
        if (entrance != null)
            yield return entrance.Play();
        else
            yield return ComeToPlace(timeToEnter, Ease.OutBack);
        if (sfxCall != null)
            AudioManager.PlaySound(sfxCall);
        yield return Wait.Seconds(timeToCompose);
        if (entryTrigger == "")
            yield break;
        Battle?.shakeController?.SetUpShakeLocalPoint(TimeToFloat, 0.08f);
        yield return Act(entryTrigger);
    }

    private IEnumerator Play(BossSkill skill)
    {
        if (skill.sfxBegin != null)
            AudioManager.PlaySound(skill.sfxBegin);
        var acting = StartRoutine(skill.Play());
        while (!acting.IsDone && (ordered == null || !skill.CanBeBrokenOff))
            yield return null;
        EndBeside();
        if (acting.IsDone)
            yield break;
        acting.Stop();
        skill.Stop();
    }

    private IEnumerator Pause()
    {
        if (Form is { moveSpeed: > 0 } form)
            Beside(Drift(roomToDrift.Min, roomToDrift.Max, form.moveSpeed));
        for (float left = delayBetweenBehaviors; left > 0 && ordered == null; left -= OwnDelta)
            yield return null;
        EndBeside();
    }

    /// <summary>Never the same twice, unless it may or there is no other.</summary>
    private BossSkill? Choose()
    {
        if (skills.Find(static skill => skill.IsDue) is { } due)
            return due;
        if (phase > 1 && idxForceAction < forceAction.Count)
            return forceAction[idxForceAction++];
        if (CurrentSkill == null && opening != null)
            return opening;
        if (CurrentSkill is BossForm && skills.Find(static skill => skill.opens && skill.IsOpen) is { } first)
            return first;
        var open = skills.FindAll(skill => skill != ultimate && skill.IsOpen && (mayRepeat || skill != CurrentSkill));
        if (open.Count == 0)
            return CurrentSkill;
        return keepsOrder ? open.Find(skill => skills.IndexOf(skill) > skills.IndexOf(CurrentSkill!)) ?? open[0] : World.Random.Pick(open);
    }

    /// <summary>One at a time: a share that is passed meanwhile counts with the first hit afterwards.</summary>
    private void CheckUltiState()
    {
        if (isUltiMode || ultimate == null || state != State.attack || nextForced >= listForceSkill.Count || ratioCurrentHp > listForceSkill[nextForced])
            return;
        nextForced++;
        isUltiMode = true;
        Order(ultimate);
    }

    private void ShowHealthBar()
    {
        if (Battle?.bossHealthBar is not { } bar)
            return;
        bar.ResetData();
        bar.Install(hp, maxHp, hasSeveralLives);
        bar.Show();
    }
}
