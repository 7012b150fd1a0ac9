using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Finds whom a gun or a bullet aims at.</summary>
public class FindTargetController : Component
{
    public enum TargetType
    {
        player,
        enemy,
        gold,
        powerUp,
    }

    public TargetType targetType;
    public bool lockTargetOnAwake;
    private RoutineSlot locking;
    private int lifeOfTarget;

    public SceneObject? targetLocked { get; private set; }

    /// <summary>It keeps one target until that is gone.</summary>
    public bool HasLockedTarget => locking.IsRunning && targetLocked.Alive();

    /// <summary>Null outside a battle, and when there is nobody.</summary>
    public SceneObject? FindTarget() => GamePlayManager.instance is not { } battle ? null : targetType switch
    {
        TargetType.player => FindPlayer(),
        TargetType.enemy => FindEnemy(battle, Object.Position, float.PositiveInfinity, null),
        TargetType.gold => Nearest(battle.itemGoldContainer?.listItem),
        _ => Nearest(battle.powerUpContainer?.listItem),
    };

    /// <summary>The nearest decoy on the field, else the ship.</summary>
    public SceneObject? FindPlayer()
    {
        var squad = GamePlayManager.instance?.playerManager;
        if (squad == null)
            return null;
        return Nearest(squad.listPuppet) ?? squad.GetMount();
    }

    public void SetUpAutoLockTarget() => locking.StartUnlessRunning(this, Lock);

    /// <summary>The last one is still known.</summary>
    public void StopAutoLockTarget() => locking.Stop();

    /// <summary>The nearest enemy on the screen within a radius, those of a list left out.</summary>
    public static SceneObject? FindEnemyInArea(Vector2 position, float radius, List<SceneObject>? enemyExcept = null) =>
        GamePlayManager.instance is { } battle ? FindEnemy(battle, position, radius, enemyExcept) : null;

    /// <summary>From enemy to enemy, at most that many; those found join the exceptions, and a list that may hold some already.</summary>
    public static List<SceneObject> FindListEnemiesInArea(Vector2 start, int num, float radius, List<SceneObject>? enemyExcept = null, List<SceneObject>? found = null)
    {
        enemyExcept ??= [];
        found ??= [];
        for (int i = 0; i < num && FindEnemyInArea(start, radius, enemyExcept) is { } next; i++)
        {
            found.Add(next);
            enemyExcept.Add(next);
            start = next.PlaceToHit();
        }
        return found;
    }

    /// <summary>It can be seen, and does not fall already.</summary>
    public static bool IsOnField([NotNullWhen(true)] SceneObject? target) =>
        target.IsThere() && !Constant.IsOutOfSceneGamePlay(target.PlaceToHit()) && target.Get<IEnemyController>() is not { state: IEnemyController.State.die };

    protected override void OnEnabled()
    {
        if (lockTargetOnAwake)
            SetUpAutoLockTarget();
    }

    private static SceneObject? FindEnemy(GamePlayManager battle, Vector2 from, float radius, List<SceneObject>? except)
    {
        if (battle.enemyContainer == null)
            return null;
        // Who cannot be hurt at the moment is chosen only where there is nobody else.
        SceneObject? nearest = null, protectedOne = null;
        // Who stands exactly at the edge counts.
        float least = MathF.BitIncrement(radius * radius), leastOfProtected = least;
        var enemies = battle.enemyContainer.listEnemies;
        for (int i = enemies.Count - 1; i >= 0; i--)
        {
            if (!enemies[i].Alive())
                enemies.RemoveAt(i);
        }
        for (int i = 0; i < enemies.Count; i++)
        {
            var enemy = enemies[i];
            if (enemy.state == IEnemyController.State.die || !enemy.Object.ActiveInScene || except?.Contains(enemy.Object) == true || Constant.IsOutOfSceneGamePlay(enemy.bodyCentre))
                continue;
            if (enemy.canBeDamaged)
                Nearer(enemy.Object, from, ref nearest, ref least);
            else
                Nearer(enemy.Object, from, ref protectedOne, ref leastOfProtected);
        }
        return nearest ?? protectedOne;
    }

    private static void Nearer(SceneObject candidate, Vector2 from, ref SceneObject? nearest, ref float least)
    {
        float distance = Vector2.DistanceSquared(candidate.PlaceToHit(), from);
        if (distance < least)
            (nearest, least) = (candidate, distance);
    }

    private SceneObject? Nearest<T>(List<T>? candidates) where T : Component
    {
        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (var candidate in candidates ?? [])
        {
            if (candidate.Alive() && IsOnField(candidate.Object))
                Nearer(candidate.Object, Object.Position, ref nearest, ref least);
        }
        return nearest;
    }

    private IEnumerator Lock()
    {
        while (true)
        {
            // Who has left the view, or fallen and come back as somebody else, is lost.
            if (!IsOnField(targetLocked) || targetLocked.LifeNumber != lifeOfTarget)
            {
                targetLocked = FindTarget();
                lifeOfTarget = targetLocked?.LifeNumber ?? 0;
            }
            yield return null;
        }
    }
}
