using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// One formation of enemies: a template whose children are its members' containers. It comes from the pool "Waves", makes
/// its members, sends them out one after another, and ends when enough of them are done. A wave can be another's member.
/// </summary>
public class WaveController : Component, IWaveController
{
    private const float TimeToFirstMember = 0.2f;

    public List<WaveContainer> monsters = [];

    /// <summary>The share of members that may be left when the wave counts as finished, 0 to 1. Not before all have come.</summary>
    public float percentMonsterToFinishedWave;

    /// <summary>It wants the field for itself: no other such wave begins while it lasts.</summary>
    public bool PreventWaveOverlap;

    /// <summary>Each monster knows the next one.</summary>
    public bool linkNextMonster;

    /// <summary>Seconds until everybody leaves; 0 is never.</summary>
    public float retreatTime;

    /// <summary>Seconds that it goes on when only those are left who rode on its obstacles; 0 is until they are done.</summary>
    public float timeForLeftRiders;

    /// <summary>Each shows when the members of its time come.</summary>
    public List<MonsterWarning> monsterWarnings = [];

    /// <summary>Now and then it comes mirrored.</summary>
    public bool comesFromEitherSide;

    /// <summary>Raised each time it begins.</summary>
    public Action? onInstallCallback;

    public float monsterHpMultiplier = 1;
    public float monsterMoveSpeedMultiplier = 1;
    public float monsterAttackSpeedMultiplier = 1;
    public float monsterBulletSpeedMultiplier = 1;

    /// <summary>Element of its monsters; without one the wave draws it each time it comes.</summary>
    public ICharacterController.Element element;

    /// <summary>Raised once when the wave ends, then emptied.</summary>
    public Action? OnSelfDestroy;

    /// <summary>Raised once when all have come and no more than so many are left, unless the wave ends first.</summary>
    public Action<WaveController>? OnNearlyFinished;

    public int fewMonsters;

    /// <summary>The places whose members have been made, in the order in which they come.</summary>
    private readonly List<WaveContainer> members = [];
    private readonly Dictionary<int, Group> groups = [];
    private readonly List<WaveRandomizer> randomizers = [];
    private Action<IWaveController> memberFinished;
    private Action<IWaveController> memberArrived;
    private Action<SceneObject> memberReachedDestination;
    private int nextMember;
    private int countFinished;
    private RoutineSlot lastRiders;
    private float clock;
    private bool isRunning;
    private bool isHeld;

    public WaveMembership Membership { get; } = new();

    /// <summary>All members are made.</summary>
    public bool waitInstall { get; private set; }

    /// <summary>The boss among the members, or null.</summary>
    public IEnemyController? Boss { get; private set; }

    public ICharacterController.Element ElementOfMembers { get; private set; }

    /// <summary>Seconds since it began.</summary>
    public float Age { get; private set; }

    /// <summary>Somebody in it can be fought.</summary>
    public bool HasFoes => members.Exists(static member => member.Member is not IEnemyController { PreventAddToListEnemy: true });

    /// <summary>Somebody of it is there or comes by himself.</summary>
    public bool IsAtWork => isRunning && (nextMember < members.Count && !isHeld || members.Exists(static member => member is { IsReleased: true, IsFinished: false, HasMember: true }));

    public bool HasAllCome => nextMember >= members.Count;

    /// <summary>All have come, and nobody fights any more.</summary>
    public bool IsSpent => HasAllCome && members.TrueForAll(static member => member.IsFinished || member.Member switch
    {
        WaveController inner => inner.IsSpent,
        IEnemyController enemy => !enemy.IsFighting || enemy.PreventAddToListEnemy,
        _ => true,
    });

    public void Install(int hpLevel, int atkLevel, int index) => StartRoutine(InstallMe(hpLevel, atkLevel, index));

    /// <summary>Makes the members, two a frame.</summary>
    public IEnumerator InstallMe(int hpLevel, int atkLevel, int index)
    {
        IMonsterController? former = null;
        if (comesFromEitherSide)
            Object.LocalScale = new(World.Random.Range(0, 2) == 0 ? 1 : -1, 1);
        foreach (var randomizer in randomizers)
            randomizer.Run();
        ElementOfMembers = element != default ? element : World.Random.Pick(GamePlayManager.instance?.currentGamePlayInfo?.ElementsOfEnemies ?? ICharacterController.Elements);
        for (int i = 0; i < monsters.Count; i++)
        {
            var container = monsters[i];
            if (container.CreateMonster() is not { } monster)
                continue;
            bool isWave = container.prefabPoolName == Constant.poolNameWave;
            int order = container.prefabPoolName == Constant.poolNameMonster ? 1000 - 10 * i - 100 * index : (index + i) * 10;
            if (isWave)
                monster.Active = true;
            var member = container.InstallMonster(hpLevel, atkLevel, order, monster, this);
            if (member == null)
            {
                monster.Despawn();
                continue;
            }
            if (isWave)
            {
                yield return WaitForInstall((WaveController)member);
                monster.Active = false;
            }
            if (container.prefabPoolName == Constant.poolNameBoss)
                Boss = member as IEnemyController;
            if (member is IEnemyController met && MapResumeData.Current?.Find(met.typeEnemy) is { } left)
                met.hp = left.remainHP;
            if (linkNextMonster && former != null)
                former.nextMonster = member as IMonsterController;
            former = member as IMonsterController;
            container.Take(member, monster);
            members.Add(container);
            if (i % 2 == 1 || isWave)
                yield return null;
        }
        members.Sort(static (a, b) => a.Due != b.Due
            ? a.Due.CompareTo(b.Due) : a.Object.SiblingIndex.CompareTo(b.Object.SiblingIndex));
        waitInstall = true;
    }

    public virtual void Run()
    {
        Object.Active = true;
        isRunning = true;
        clock = -TimeToFirstMember;
        Age = 0;
        onInstallCallback?.Invoke();
        if (members.Count == 0)
            SelfDestroy();
    }

    /// <summary>Everybody leaves the field.</summary>
    public virtual void Retreat()
    {
        for (int i = 0; i < nextMember && i < members.Count; i++)
        {
            var member = members[i];
            if (!member.IsFinished)
                member.TimeToRetreat = member.Member.Membership.WaveExtraData?.DelayRetreat ?? 0;
        }
    }

    /// <summary>Ends the wave whatever its members do; they go on by themselves.</summary>
    public void SelfDestroy()
    {
        if (!isRunning)
            return;
        isRunning = false;
        var (finished, destroyed) = (Membership.OnFinished, OnSelfDestroy);
        Object.Despawn();
        finished?.Invoke(this);
        destroyed?.Invoke();
    }

    /// <summary>Enemies in sight die and leave their drops.</summary>
    public void TurnAllMonstersToGold()
    {
        for (int i = nextMember - 1; i >= 0 && i < members.Count; i--)
        {
            if (members[i] is { IsFinished: false, Member: IEnemyController { isBoss: false, cannotTurnToGold: false } enemy } && !Constant.IsOutOfCamera(enemy.Object.Position))
                enemy.SetUpDieForceDrop();
        }
    }

    /// <summary>A boss's helpers move and shoot at another pace.</summary>
    public void InstallMinionSpeedRatioWhenInitFromBoss(float ratio)
    {
        foreach (var member in members)
        {
            if (member.Member is IEnemyController { isBoss: false } enemy)
                enemy.InstallMinionSpeedRatioWhenInitFromBoss(ratio);
        }
    }

    public T? Find<T>() where T : class
    {
        foreach (var member in members)
        {
            if (member.Member is T found)
                return found;
        }
        return null;
    }

    protected override void OnCreated()
    {
        members.EnsureCapacity(monsters.Count);
        Object.GetAllInChildren(randomizers, includeInactive: true);
        memberFinished = OnRunningMonsterFinished;
        memberArrived = OnRunningMonsterReachedEndPosIntroPath;
        memberReachedDestination = OnRunningMonsterReachedDestination;
    }

    protected override void OnFrame()
    {
        if (!isRunning)
            return;
        Age += Time.Delta;
        if (!isHeld)
            clock += Time.Delta;
        // Who was due when the clock stopped still comes.
        while (isRunning && nextMember < members.Count && members[nextMember].Due <= clock)
            Release(members[nextMember++]);
        if (retreatTime > 0 && Age >= retreatTime && Age - Time.Delta < retreatTime)
            Retreat();
        for (int i = 0; isRunning && i < nextMember; i++)
        {
            var member = members[i];
            if (member.TimeToRetreat >= 0 && !member.IsFinished && (member.TimeToRetreat -= Time.Delta) < 0)
                member.Member.Retreat();
        }
    }

    protected override void OnDespawned()
    {
        // Who is left belongs to no wave any more.
        foreach (var member in members)
        {
            if (member.IsFinished || !member.HasMember)
                continue;
            member.Member.Membership.Leave();
            if (member.IsReleased)
                continue;
            (member.Member as IEnemyController)?.LeaveBattle();
            member.MemberObject.Despawn();
        }
        members.Clear();
        groups.Clear();
        nextMember = countFinished = 0;
        isRunning = isHeld = waitInstall = false;
        Boss = null;
        Membership.Leave();
        OnSelfDestroy = null;
        OnNearlyFinished = null;
    }

    private static Wait WaitForInstall(WaveController inner) => Wait.Until(() => inner.waitInstall);

    private WaveContainer? Running(IWaveController monster)
    {
        foreach (var member in members)
        {
            if (member.Member == monster && !member.IsFinished)
                return member;
        }
        return null;
    }

    private void Release(WaveContainer member)
    {
        member.IsReleased = true;
        var controller = member.Member;
        controller.Membership.OnFinished = memberFinished;
        controller.Membership.OnReachedDestination = memberReachedDestination;
        controller.Membership.OnReachedEndPosMovePath = memberArrived;
        if (controller.Membership.syncReachEndPosIntroPath)
            GroupOf(controller).Released++;
        isHeld |= member.waitUntilThisWaveFinish;
        controller.Run();
        foreach (var warning in monsterWarnings)
        {
            if (warning.StartDelay == member.time)
                warning.Play(instantly: true);
        }
    }

    private void OnRunningMonsterFinished(IWaveController monster)
    {
        isHeld = false;
        if (Running(monster) is not { } finished)
            return;
        finished.IsFinished = true;
        countFinished++;
        if (monster.Membership.syncReachEndPosIntroPath && !monster.Membership.didCountMoveIdlePath)
            Count(monster);
        RockTogether();
        float needed = HasAllCome ? (1 - Math.Clamp(percentMonsterToFinishedWave, 0, 1)) * members.Count : members.Count;
        if (countFinished >= needed)
            SelfDestroy();
        else if (HasAllCome)
        {
            CheckFew();
            if (timeForLeftRiders > 0 && members.TrueForAll(static member => member.IsFinished || member is RiderContainer))
                lastRiders.StartUnlessRunning(this, EndWithoutRiders);
        }
    }

    private IEnumerator EndWithoutRiders()
    {
        yield return Wait.Seconds(timeForLeftRiders);
        SelfDestroy();
    }

    private void CheckFew()
    {
        if (OnNearlyFinished == null || members.Count - countFinished > fewMonsters)
            return;
        var told = OnNearlyFinished;
        OnNearlyFinished = null;
        told(this);
    }

    private void OnRunningMonsterReachedDestination(SceneObject monster)
    {
        foreach (var member in members)
            member.HasArrived |= member.MemberObject == monster && !member.IsFinished;
        RockTogether();
    }

    /// <summary>When the last one has arrived, or nobody is on the way any more. Who leaves the field goes on.</summary>
    private void RockTogether()
    {
        foreach (var member in members)
        {
            if (member is { IsReleased: true, IsFinished: false, HasArrived: false })
                return;
        }
        foreach (var member in members)
        {
            if (member is { IsReleased: true, IsFinished: false, Member: not IEnemyController { state: IEnemyController.State.retreat }, Member.Membership.WaveExtraData.IdleTween: { IsPlaying: false } sway })
                sway.PlayTween();
        }
    }

    private void OnRunningMonsterReachedEndPosIntroPath(IWaveController monster)
    {
        if (monster.Membership.syncReachEndPosIntroPath && !monster.Membership.didCountMoveIdlePath)
            Count(monster);
    }

    /// <summary>Who dies on the way counts as arrived: the others must not wait for ever.</summary>
    private void Count(IWaveController monster)
    {
        monster.Membership.didCountMoveIdlePath = true;
        var group = GroupOf(monster);
        if (++group.Arrived < group.Released)
            return;
        EventSystemServiceStatic.DispatchAll(GameConstant.OnSyncGroupIntroPath, monster.Membership.syncGroupID, this);
        foreach (var member in members)
        {
            if (member is { IsReleased: true, IsFinished: false, Member.Membership: { syncReachEndPosIntroPath: true } other } && other.syncGroupID == monster.Membership.syncGroupID)
                other.startMoveIdlePath = true;
        }
    }

    private Group GroupOf(IWaveController monster)
    {
        if (!groups.TryGetValue(monster.Membership.syncGroupID, out var group))
            groups[monster.Membership.syncGroupID] = group = new();
        return group;
    }

    private sealed class Group
    {
        public int Released;
        public int Arrived;
    }
}
