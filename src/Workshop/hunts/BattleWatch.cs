using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Looks in each frame of a battle whether everything has its turn and its end.</summary>
internal sealed class BattleWatch
{
    private const int FramesToSearch = 15;

    private readonly BattleSession session;
    private readonly GamePlayManager battle;
    private readonly Passing[] passing;
    private readonly List<BulletController> shots = [];
    private WaveManager.State former;
    private bool hadGuardian, wasDashing;
    private BoosterRing? ring;
    private int bossesBefore, guardiansBefore;

    public BattleWatch(BattleSession session, GamePlayManager battle)
    {
        (this.session, this.battle) = (session, battle);
        session.Moment = () => string.Create(System.Globalization.CultureInfo.InvariantCulture,
            $"at {battle.SecondsPlayed:0.0} s, wave {battle.waveManager.indexWave} of {battle.waveManager.indexWaveToFightBoss}, ");
        passing =
        [
            new("time stands still", 10, () => Time.Scale == 0 && !battle.IsPauseGame && !Dialogue_Manager.isShow && battle.panelAskForRevive is not { IsShown: true }),
            new("time is slow", 10, () => IsPlaying && Time.Scale is > 0 and < 0.95f),
            new("the sky is empty", 30, () => IsPlaying && !battle.enemyContainer.listEnemies.Exists(static enemy => enemy.IsInsideView)),
            new("the ship does not steer", 8, () => IsFlying && !Ship!.canTouch && !IsDashing),
            new("nobody can pause", 14, () => IsFlying && battle.btnPause is { canBeTouched: false }),
            new("there is no music", 14, () => IsFlying && (!Music.IsPlaying || AudioManager.instance.musicVolumeScale < 0.99f)),
            new("the ship is silent", 20, () => IsFlying && Ship!.isSilent && !IsDashing),
            new("its gun is dead", 8, () => IsFlying && battle.currentGamePlayInfo.canAttack && !Ship!.isSilent && !IsDashing
                && Ship.currentActiveGun is not { currentState: IGunController.State.shot, canShot: true }),
            new("a drone is silent", 20, () => IsFlying && !Ship!.isSilent && !IsDashing && battle.playerManager.petControllers.Exists(static drone => drone is { isSilent: true })),
            new("the ship cannot be hurt", 20, () => IsFlying && Ship!.immortal && !IsDashing && !battle.waveManager.isGivingBonus),
            new("its steering is turned round", 20, () => IsFlying && Ship!.Get<MountMovermentController>()!.InverseControl),
            new("it is in a bubble", 20, () => IsFlying && Ship!.hasShotSlowly),
            new("it is bent out of shape", 20, () => IsFlying && (Ship!.Object.LocalScale != Vector2.One || Ship.Object.LocalRotation != 0)),
            new("it cannot be seen", 2, () => IsFlying && Ship!.Object.GetInChildren<ShipLook>() is { Object.LocalScale: var size } && !float.IsFinite(size.X + size.Y)),
            new("no enemy shows its hit points", 20, () => IsFlying && GamePlayManager.HideAllEnemyHPBar && !IsDashing),
            new("its skill looks ready, and a press does nothing", 0.1f, () => battle.btnSkill is { IsShown: true, Glows: true } && (Ship == null || !CheckLogicGamePlay.CanBeSetUpSkill(Ship))),
            new("the ring tells of another booster", 0.1f, () => ring is { IsShown: true } && Booster is { } booster && ring.icon.Picture != booster.Config.icon),
            new("another level of its gun is shown", 1, () => IsFlying && battle.collectObject is { } shown && shown.gunLevels.Count(static mark => mark.Color.A > 0.5f) != Ship!.CurrentLevelGun),
        ];
        battle.callbackManager.callbackDestroyEnemy += Leaves;
        ring = session.World.Root.GetInChildren<BoosterRing>(includeInactive: true);
    }

    private IMountController? Ship => battle.Mount;

    private bool IsPlaying => battle.currentState == GamePlayManager.State.play && !battle.IsEnding && !battle.IsPauseGame;

    private bool IsFlying => IsPlaying && battle.waveManager.currentState != WaveManager.State.ChangeStage && Ship is { currentState: IMountController.State.fly };

    private Booster? Booster => battle.boosterManager.activeBooster;

    private bool IsDashing => Booster is HyperDashBooster;

    public void Look()
    {
        foreach (var state in passing)
        {
            if (state.Lasts())
                session.Tell(state.Name);
        }
        WatchBosses();
        // It stands amid those who were to be run over.
        if (wasDashing && !IsDashing && IsFlying && !Ship!.immortal)
            session.Tell("a dash leaves the ship bare");
        wasDashing = IsDashing;
        if (session.World.Clock.FrameNumber % FramesToSearch == 0 && IsPlaying)
            SearchInvisibleHarm();
    }

    public void End()
    {
        if (battle is { isWin: true, currentGamePlayInfo.myType: GamePlayModeInfo.TypeGamePlay.Limited } && BattleMode.Current.TimeLimit <= 0
            && battle.enemyContainer.listEnemies.Find(static enemy => enemy is { isBoss: true, hp: > 0 }) is { } left)
            session.Tell("won with a boss alive", $"{left.Object.Name}");
        session.Moment = static () => "";
    }

    /// <summary>Who is announced fights and falls before the next thing comes.</summary>
    private void WatchBosses()
    {
        var waves = battle.waveManager;
        int beaten = battle.collectionInfo.numBossesKilled;
        if (waves.currentState != former && !battle.IsEnding)
        {
            if (waves.currentState == WaveManager.State.CreateWaveBoss)
                bossesBefore = beaten;
            else if (former == WaveManager.State.CreateWaveBoss && beaten == bossesBefore)
                session.Tell("a boss is passed over",
                    string.Join(", ", battle.enemyContainer.listEnemies.Where(static enemy => enemy.isBoss).Select(static boss => $"{boss.Object.Name} with {boss.ratioCurrentHp:P0}")));
            former = waves.currentState;
        }
        if (waves.isSpawnedMiniBoss && !hadGuardian)
            (hadGuardian, guardiansBefore) = (true, beaten);
        if (waves.isMiniBossDied && hadGuardian && beaten == guardiansBefore)
            session.Tell("a guardian is passed over");
    }

    private void Leaves(IEnemyController enemy)
    {
        if (enemy is { isBoss: true, hp: > 0 } && enemy.state != IEnemyController.State.die && IsPlaying)
            session.Tell("a boss leaves unbeaten", $"{enemy.Object.Name} with {enemy.ratioCurrentHp:P0}");
    }

    /// <summary>Shots that nobody has fired, and beams that are dark.</summary>
    private void SearchInvisibleHarm()
    {
        int layer = session.World.Layers[BattleLayers.BulletOfEnemy];
        shots.Clear();
        session.World.Root.GetAllInChildren(shots);
        foreach (var shot in shots)
        {
            if (!shot.isInstalled && shot.bulletInfo?.mainCollider is { Enabled: true, Object: { ActiveInScene: true } hull } && hull.Layer == layer)
                session.Tell("something invisible hurts", $"{shot.Object.Name} of {shot.Object.GetInParents<IEnemyController>()?.Object.Name ?? "nobody"}");
        }
    }

    /// <summary>Something that happens, but not for so many seconds.</summary>
    private sealed class Passing(string name, float seconds, Func<bool> isSo)
    {
        private float lasted;

        public string Name => name;

        public bool Lasts() => (lasted = isSo() ? lasted + Clock.FrameLength : 0) > seconds;
    }
}
