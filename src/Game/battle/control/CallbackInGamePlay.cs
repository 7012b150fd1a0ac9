using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What happens in a battle, for whoever wants to hear of it. Listeners add and remove themselves.</summary>
public class CallbackInGamePlay
{
    public Action? callbackFightBoss;
    public Action? callbackFinishBoss;

    /// <summary>Once for each death, whatever killed the enemy.</summary>
    public Action? callbackEnemyDie;

    public Action? callbackWhenHaveManyEnemiesInScreen;
    public Action? callbackWhenHaveNotMuchEnemiesInScreen;

    /// <summary>A monster's or boss's object leaves the battle, dead or not.</summary>
    public Action<IEnemyController>? callbackDestroyEnemy;

    // Raised once by the end of the battle, then emptied.
    public Action? callbackBonusExpToPet;
    public Action? callbackBonusScore;
    public Action? callbackBonusGold;

    public Action? callbackActiveSkillFinished;
    public Action? callbackSpecialSkillIsReady;
    public Action? callbackSpecialSkillIsNotReady;

    /// <summary>The field is swept clean.</summary>
    public Action? callbackClearAllObject;

    public Action<Vector2>? callbackMountMoved;

    /// <summary>A new touch on the open field, or the key for it. The first touch of a battle, which starts it, is none.</summary>
    public Action<Vector2>? callbackTap;

    public Action? callbackMountIsBleeding;
    public Action? callbackGetSpecialSkillItem;
    public Action? callbackChangeStage;
    public Action? callbackFinishChangeStage;
    public Action? callbackEndGame;

    // For the developers' displays.
    public Action<float>? callbackAddDamage;
    public Action<float, float>? callbackShowDamageEfficient;

    /// <summary>What a shot costs an enemy, no more than it had left.</summary>
    public Action<IBulletInfo, float>? callbackHurtEnemy;

    public void Destroy()
    {
        callbackFightBoss = callbackFinishBoss = callbackEnemyDie = callbackWhenHaveManyEnemiesInScreen = callbackWhenHaveNotMuchEnemiesInScreen = null;
        callbackDestroyEnemy = null;
        callbackBonusExpToPet = callbackBonusScore = callbackBonusGold = null;
        callbackActiveSkillFinished = callbackSpecialSkillIsReady = callbackSpecialSkillIsNotReady = callbackClearAllObject = null;
        callbackMountMoved = callbackTap = null;
        callbackMountIsBleeding = callbackGetSpecialSkillItem = callbackChangeStage = callbackFinishChangeStage = callbackEndGame = null;
        callbackAddDamage = null;
        callbackShowDamageEfficient = null;
        callbackHurtEnemy = null;
    }
}

/// <summary>What happens to one ship. Drones, skills and temporary weapons listen here.</summary>
public class IMountCallbackManager : Component
{
    public IMountController controller;
    public Action? onBreakShield;
    public Action? onFirstTouch;
    public Action? onInstallGun;
    public Action? onShot;
    public Action? onBeginSilent;
    public Action? onFinishSilent;
    public Action? onBeginShotSlowly;
    public Action? onFinishShotSlowly;
    public Action? onBeginUseDualGun;
    public Action? onFinishUseDualGun;
    public Action? onHideAndWaitToRevive;
    public Action? onRevive;
    public Action? onDestroy;

    /// <summary>Raised once when the ship starts to die, then emptied.</summary>
    public Action? onStartSetUpDie;

    /// <summary>The same moment, for those who stay.</summary>
    public Action? onStartSetUpDieNonReset;

    public Action? onCollectItemLevelUp;

    /// <summary>Ends the temporary weapon in use.</summary>
    public Action? onStopUseOtherTempoGun;

    public Action? onStopShooting;

    /// <summary>The battle begins, once.</summary>
    public void RaiseFirstTouch()
    {
        var begin = onFirstTouch;
        onFirstTouch = null;
        begin?.Invoke();
    }

    public void RemoveAllCallback()
    {
        onBreakShield = onFirstTouch = onInstallGun = onShot = onBeginSilent = onFinishSilent = onBeginShotSlowly = onFinishShotSlowly = null;
        onBeginUseDualGun = onFinishUseDualGun = onHideAndWaitToRevive = onRevive = onDestroy = onStartSetUpDie = null;
        onCollectItemLevelUp = onStopUseOtherTempoGun = onStopShooting = null;
    }
}
