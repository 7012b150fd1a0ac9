using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The questions that every actor of a battle asks before it acts. They change nothing.</summary>
public static class CheckLogicGamePlay
{
    /// <summary>Before each shot.</summary>
    public static bool CanAttack(IGunController gun) =>
        Scenes.Current == Constant.SCENENAME_MainMenu || gun.Alive() && gun.currentState == IGunController.State.shot && gun.canShot && IsFighting;

    /// <summary>Guns rest between two stages and after the battle. On the home screen everything may fire.</summary>
    public static bool IsFighting =>
        Scenes.Current == Constant.SCENENAME_MainMenu
        || GamePlayManager.instance is { } battle && !IsChangingStage(battle) && battle.currentState != GamePlayManager.State.endgame;

    public static bool CanCollectItem(ItemController item) =>
        item.IsThere() && item.canBeCollected && GamePlayManager.instance is { } battle
        && (battle.currentState == GamePlayManager.State.play || BattleMode.Current.IsLesson) && IsFlying(battle.Mount);

    /// <summary>
    /// Where time stands still already, somebody else sets it going again; a script does not want to be disturbed while it slows time down
    /// either. The scripted battle has no button for it, but Escape, and a window that can be left.
    /// </summary>
    public static bool CheckCanPause(GamePlayManager gameplay) =>
        gameplay.currentState == GamePlayManager.State.play && !gameplay.IsPauseGame && gameplay.btnPause is not { canBeTouched: false, IsDisabledForever: false } && !IsChangingStage(gameplay)
        && gameplay.panelPause.Alive() && IsFlying(gameplay.Mount)
        && TimeScaleManager.timeScale > 0 && !(BattleMode.Current.IsScripted && gameplay.timeScaleManager.IsTweeningTimeScale());

    public static bool CheckIncreaseTimeScaleNow(GamePlayManager gameplay) =>
        !gameplay.timeScaleManager.IsTweeningTimeScale() && IsPlaying(gameplay) && !IsChangingStage(gameplay) && IsFlying(gameplay.Mount);

    /// <summary>Whether a new finger steers the ship, and does not press one of the battle's buttons.</summary>
    public static bool CheckCanLetTouchDownInGame(GamePlayManager gameplay, Vector2 finger) =>
        !(gameplay.btnSkill is { canBeTouched: true } skill && IsOver(finger, skill.myCollider))
        && !(gameplay.btnSuperSquadrone is { canBeTouched: true } squadron && IsOver(finger, squadron.myCollider))
        && !(gameplay.btnPause is { canBeTouched: true } pause && IsOver(finger, pause.myCollider))
        && gameplay.currentSubState == GamePlayManager.SubState.none && !IsChangingStage(gameplay);

    public static bool CheckCanAddScoreBonus(GamePlayManager gameplay) =>
        gameplay.currentState != GamePlayManager.State.endgame && gameplay.Mount is { } mount
        && (mount.isPartner || mount.isMountInterChange || mount.currentState != IMountController.State.die);

    public static bool CanBeSetUpSkill(IMountController mount) =>
        mount.isInstalled && mount.canTouch && IsFlying(mount) && GamePlayManager.instance is { } battle && IsPlaying(battle) && !IsChangingStage(battle);

    public static bool CheckCanBeCollided(IMountController mount) =>
        !mount.immortal && GamePlayManager.instance is { IsPauseGame: false } battle && battle.currentState != GamePlayManager.State.endgame && !IsChangingStage(battle)
        && battle.waveManager is not ({ subState: WaveManager.SubState.BossIsDying } or { IsTalking: true }) && IsFlying(mount);

    /// <summary>Goes on in a pause, where time stands still, and after the end of the battle. Who is protected at the last moment is asked again.</summary>
    public static bool CheckCanBurningLife(IMountController mount) =>
        IsFlying(mount) && GamePlayManager.instance is { } battle
        && (battle.currentState == GamePlayManager.State.play || battle.currentSubState == GamePlayManager.SubState.none) && !IsChangingStage(battle);

    public static bool CheckCanCountDownTimeOfPartner(IMountController mount) =>
        IsAtWork(mount) && GamePlayManager.Current.waveManager is not { IsTalking: true };

    public static bool CheckCanGetItemPowerUpAttack(IMountController mount) =>
        IsAtWork(mount) && GamePlayManager.Current.currentState != GamePlayManager.State.endgame;

    private static bool IsAtWork(IMountController mount) => IsFlying(mount) && GamePlayManager.instance is { } battle && !IsChangingStage(battle);

    private static bool IsFlying([NotNullWhen(true)] IMountController? mount) => mount.Alive() && mount.currentState == IMountController.State.fly;

    private static bool IsPlaying(GamePlayManager battle) =>
        battle.currentState == GamePlayManager.State.play && battle.currentSubState == GamePlayManager.SubState.none;

    private static bool IsChangingStage(GamePlayManager battle) => battle.waveManager?.currentState == WaveManager.State.ChangeStage;

    private static bool IsOver(Vector2 finger, MyCollider2D button) =>
        button.Alive() && Constant.IsOverLap(finger, button.Object.Position, button.rect);
}
