using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What pickups do for the ship.
public partial class IMountController
{
    /// <summary>What may widen the ship's magnet; it reaches across the view while any of them does.</summary>
    [Flags]
    public enum Pull
    {
        None = 0,
        Magnet = 1,
        Dash = 2,
        Rush = 4,
    }

    private const float SizeOfMagnet = 2.5f;
    private const float SizeOfBigMagnet = 20;

    private Pull pull;
    private bool hasDualGun;
    private float tmpTimeUseDualGun;
    private float tmpTimeUseDoubleScore;
    private RoutineSlot actionUseDualGun;
    private RoutineSlot actionUseDoubleScore;

    public int itemLevelUpCollected { get; private set; }

    public bool isUsingDoubleScore => tmpTimeUseDoubleScore > 0;

    private TimeDurationOfMountState Lengths => Squad?.timeDurationOfState ?? new();

    /// <summary>Another gun takes over; the one in use makes all guns stronger.</summary>
    public void GetItemGun(int gunIndex)
    {
        if (gunIndex < 0 || gunIndex >= listGunController.Count)
            return;
        if (gunIndex == CurrentIndexGun)
        {
            if (currentActiveGun.currentLevel >= currentActiveGun.TotalNormalLevel() - 1)
                Squad?.ShowEffect(Squad.effects.overclockNotice, this);
            foreach (var gun in listGunController)
                gun.IncreaseLevel();
        }
        else
        {
            // It shall not announce a super level and be gone.
            currentActiveGun.Object.Active = false;
            if (RemoteTables.Read(FirebaseRemoteConfigKey.kIncreaseLvlDiffGun, 1) == 1)
            {
                foreach (var gun in listGunController)
                {
                    if (gun.currentLevel < gun.TotalNormalLevel())
                        gun.IncreaseLevel();
                }
            }
            SwitchGun(gunIndex);
        }
        if (isSilent)
            currentActiveGun.PauseShot();
        Battle?.btnSkill?.IncreaseStack();
        Battle?.collectObject?.SwitchToGun(gunIndex, CurrentLevelGun);
    }

    public void SwitchGun(int index)
    {
        if (index == CurrentIndexGun)
            return;
        TakeGun(index);
        currentActiveGun.SetUpShot();
        currentActiveGun.shotState = IGunController.ShotState.NORMAL;
    }

    /// <summary>It fires when the ship does.</summary>
    public void TakeGun(int index)
    {
        if (index < 0 || index >= listGunController.Count)
            return;
        currentActiveGun.Object.Active = false;
        currentActiveGun = listGunController[index];
        currentActiveGun.Object.Active = true;
    }

    /// <summary>All guns, from level 0 up.</summary>
    public void InstallGunWithLevel(int level)
    {
        foreach (var gun in listGunController)
        {
            gun.currentLevel = -1;
            for (int i = 0; i <= level; i++)
                gun.IncreaseLevel();
        }
    }

    public virtual void GetItemDualGun()
    {
        if (!isInstalled || !CheckLogicGamePlay.CheckCanGetItemPowerUpAttack(this))
            return;
        if (!hasDualGun)
        {
            myCallbackManager.onStopUseOtherTempoGun?.Invoke();
            aura.ShowAttack(aura.atkPowerUpAuraYellowController);
            myCallbackManager.onStopUseOtherTempoGun = EndDualGun;
            hasDualGun = true;
            myCallbackManager.onBeginUseDualGun?.Invoke();
        }
        tmpTimeUseDualGun = Longer(Lengths.basicTimeUseDualGun, parameterBonus.percentTimeUseAtkPowerUpBonus);
        actionUseDualGun.StartUnlessRunning(this, UseDualGun);
    }

    public virtual void GetItemDoubleScore()
    {
        if (!isInstalled)
            return;
        tmpTimeUseDoubleScore = Longer(Lengths.basicTimeUseDoubleScore, parameterBonus.percentTimeUseDoubleScoreBonus);
        if (actionUseDoubleScore.IsRunning)
            return;
        aura.doubleScoreAuraController?.SetVisible();
        actionUseDoubleScore.Restart(this, UseDoubleScore());
    }

    public virtual void GetItemPombrelSpecialSkill() => Battle?.callbackManager.callbackGetSpecialSkillItem?.Invoke();

    public virtual void GetItemLevelUp(int level, int times)
    {
        if (!isInstalled || itemLevelUpCollected >= mountDetail.myInfo.maxItemLevelUpCanCollect)
            return;
        itemLevelUpCollected += times;
        for (int i = 0; i < level; i++)
            myCallbackManager?.onCollectItemLevelUp?.Invoke();
        Squad?.ShowEffect(effects.effCollectItemLevelUp, this);
    }

    /// <summary>Only where life burns away.</summary>
    public virtual void GetItemHpBonus(float hpBonus)
    {
        if (!isInstalled || Battle is not { currentGamePlayInfo.canBurningLife: true } battle)
            return;
        hp += hpBonus;
        battle.mountHealthBar?.SetHp(hp, true);
    }

    public void SetupBigmagnet(Pull reason) => ResizeMagnet(pull | reason);

    public void RefreshMagnet(Pull reason) => ResizeMagnet(pull & ~reason);

    private static float Longer(float time, float percent) => time + time * percent / 100;

    private void ResizeMagnet(Pull pull)
    {
        this.pull = pull;
        float size = pull == Pull.None ? SizeOfMagnet : SizeOfBigMagnet;
        if (myMagnetAura != null)
            myMagnetAura.rect = myMagnetAura.rect with { Width = size, Height = size };
    }

    private IEnumerator UseDualGun()
    {
        while ((tmpTimeUseDualGun -= DoGunsRest ? 0 : Time.PhysicsStep) > 0)
            yield return Wait.PhysicsStep;
        EndDualGun();
    }

    /// <summary>Whoever ends it: its time, another weapon, a fall.</summary>
    private void EndDualGun()
    {
        if (!hasDualGun)
            return;
        hasDualGun = false;
        actionUseDualGun.Stop();
        myCallbackManager.onStopUseOtherTempoGun = null;
        myCallbackManager.onFinishUseDualGun?.Invoke();
        aura.HideAttack();
    }

    private IEnumerator UseDoubleScore()
    {
        while ((tmpTimeUseDoubleScore -= CheckLogicGamePlay.IsFighting ? Time.PhysicsStep : 0) > 0)
            yield return Wait.PhysicsStep;
        tmpTimeUseDoubleScore = 0;
        aura.doubleScoreAuraController?.Hide();
    }

    /// <summary>All at once, as the ship goes, and where nothing may be fired: some of them ignore silence.</summary>
    public void EndPickups()
    {
        foreach (var weapon in weapons.Values)
            weapon?.End();
        EndDualGun();
        tmpTimeUseDoubleScore = 0;
        actionUseDoubleScore.Stop();
        aura.Reset();
    }
}
