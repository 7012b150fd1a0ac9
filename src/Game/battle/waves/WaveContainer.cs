using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// One member of a wave: what it is, when it comes, which ways it flies. It appears at the container's place; its route's
/// intro ends there.
/// </summary>
public class WaveContainer : Component
{
    /// <summary>A monster, a boss or another wave.</summary>
    public Template defaultPrefab;

    public string prefabPoolName = Constant.poolNameMonster;

    /// <summary>Seconds after the wave's beginning.</summary>
    public float time;

    public MonsterRoute route = new();

    /// <summary>At the end of their intros the members of a group wait for each other.</summary>
    public bool syncReachEndPosIntroPath;

    public int syncGroupID;

    /// <summary>The members' ways to their destinations.</summary>
    public SceneObject? DestinationTrf;

    public TweenHelper? idleTween;

    /// <summary>Seconds that this one stays longer when the wave leaves.</summary>
    public float delayRetreatTime;

    /// <summary>Attack level in place of the wave's; -1 keeps that.</summary>
    public int overideLevel = -1;

    /// <summary>Nobody follows until a member is finished.</summary>
    public bool waitUntilThisWaveFinish;

    public bool LookAtTarget;

    private readonly WaveExtraData extraData = new();
    private int life;

    /// <summary>When the member comes, in seconds after the wave's beginning.</summary>
    public float Due { get; protected set; }

    public IWaveController Member { get; private set; }

    public SceneObject MemberObject { get; private set; }

    /// <summary>The member has been sent out.</summary>
    public bool IsReleased { get; set; }

    public bool IsFinished { get; set; }

    /// <summary>It is at its destination.</summary>
    public bool HasArrived { get; set; }

    /// <summary>Seconds until the member leaves; below 0 it stays.</summary>
    public float TimeToRetreat { get; set; }

    /// <summary>Its object lives the life in which it became the member.</summary>
    public bool HasMember => MemberObject.LifeNumber == life;

    public void Take(IWaveController member, SceneObject monster)
    {
        (Member, MemberObject, life) = (member, monster, monster.LifeNumber);
        IsReleased = IsFinished = HasArrived = false;
        TimeToRetreat = -1;
    }

    /// <summary>The member's object, still asleep; null without a template.</summary>
    public SceneObject? CreateMonster()
    {
        if (defaultPrefab == null)
        {
            World.Log.Error($"{this} has no monster");
            return null;
        }
        var monster = Pools.Of(prefabPoolName).Spawn(defaultPrefab, Object.Position, Object.Rotation);
        monster.Active = false;
        return monster;
    }

    /// <summary>Ready to run. Members of a certain kind get more from their own containers.</summary>
    public virtual IWaveController? InstallMonster(int hpLevel, int atkLevel, int index, SceneObject monster, WaveController wave)
    {
        Due = time;
        var member = monster.Get<IWaveController>();
        if (member == null)
        {
            World.Log.Error($"{monster} is no member for a wave");
            return null;
        }
        if (member is IEnemyController enemy)
        {
            enemy.hpMultiplierFromWave = wave.monsterHpMultiplier;
            enemy.moveSpeedMultiplierFromWave = wave.monsterMoveSpeedMultiplier;
            enemy.attackSpeedMulplierFromWave = wave.monsterAttackSpeedMultiplier;
            enemy.bulletSpeedMultiplierFromWave = wave.monsterBulletSpeedMultiplier;
            if (wave.element != default)
                enemy.element = wave.element;
        }
        if (member is IMonsterController flier)
        {
            route.endPosition ??= Object;
            flier.SetRoute(route);
            if (flier.element != default)
                flier.element = wave.ElementOfMembers;
        }
        idleTween?.SetTargetTransform(monster);
        (extraData.DelayRetreat, extraData.DestinationPos, extraData.IdleTween) = (delayRetreatTime, DestinationTrf, idleTween);
        member.Membership.WaveExtraData = extraData;
        member.Install(hpLevel, overideLevel >= 0 ? overideLevel : atkLevel, index);
        member.Membership.LookAtTarget = LookAtTarget;
        (member.Membership.syncReachEndPosIntroPath, member.Membership.syncGroupID) = (syncReachEndPosIntroPath, syncGroupID);
        return member;
    }
}
