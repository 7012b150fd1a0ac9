using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The ship gathers strength and rushes through a crowd of monsters, at double speed, untouchable and behind a beam. Whatever
/// ends it, the battle is afterwards as it was before.
/// </summary>
public sealed class HyperDashBooster : Booster
{
    private const float Speed = 2;
    private const float TimeToGather = 1;

    private static readonly Vector2 placeToGather = new(0, -2), placeInRush = new(0, 2), placeAfter = new(0, -3);

    public TemporaryWeapon beam;
    public SceneObject psCharge;
    public SceneObject psDash;

    /// <summary>Share of the beam's damage that is left as long as a boss is there: he loses little more than the guns would cost him.</summary>
    public float shareAtBosses = 0.08f;

    /// <summary>The largest share of a boss's life that a dash takes. The closer it comes to that, the less it bites.</summary>
    public float mostFromBosses = 0.45f;

    /// <summary>Groups of monsters that come to be run over.</summary>
    public int numRandomWaveToSpawn = 3;

    private bool isRushing;
    private float strength;

    /// <summary>What the bosses in the battle have left, in whole lives, and the most since the dash began.</summary>
    private float lifeOfBosses, mostLifeOfBosses;

    private RoutineSlot flight;
    private Tween way;

    private static GamePlayManager Battle => GamePlayManager.Current;

    /// <summary>The pickup may lie about until he has come; nobody is rushed over who took a whole stage to reach.</summary>
    private static bool IsBossThere => Battle.waveManager.IsBossThere;

    private float StrengthNow => IsBossThere ? shareAtBosses * Bite : 1;

    private float Bite => MathF.Max(1 - (mostLifeOfBosses - lifeOfBosses) / mostFromBosses, 0);

    public override void Apply(IMountController ship, BoosterConfig config)
    {
        base.Apply(ship, config);
        mostLifeOfBosses = 0;
        GamePlayManager.HideAllEnemyHPBar = true;
        ship.SetUpSilent(shouldNoti: false, ICharacterController.Silence.Booster);
        ship.TakeHelm(IMountController.Helm.Booster);
        ship.Protect(IMountController.Protection.Booster);
        flight.Restart(this, Fly());
        if (!IsBossThere)
            Battle.waveManager.CreateWavesForDash(numRandomWaveToSpawn);
    }

    /// <summary>The rush has its own end.</summary>
    public override void UpdateBooster(float deltaTime)
    {
        WatchBosses();
        // A guardian may come in the middle of it.
        if (beam.IsShooting && strength != StrengthNow)
            beam.ChangeDamage(MainMount, strength = StrengthNow);
        if (isRushing)
            timeRemaining = MathF.Max(timeRemaining - deltaTime / Speed, 0);
    }

    public override void CleanUp() => flight.Restart(this, Return());

    private IEnumerator Fly()
    {
        var ship = MainMount.Object;
        psDash.Active = false;
        psCharge.Active = true;
        yield return way = Tween.Move(ship, placeToGather, 0.4f);
        yield return Wait.Seconds(TimeToGather);
        psCharge.Active = false;
        psDash.Active = true;
        beam.Begin(MainMount, float.PositiveInfinity, null, strength = StrengthNow);
        MainMount.SetupBigmagnet(IMountController.Pull.Dash);
        MainMount.PlayAnimWingAura(true);
        yield return way = Tween.Move(ship, placeInRush, 0.3f);
        Battle.backgroundManager?.SetSpeedWhenGoldCollect(1.5f, 1.5f);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.mountMoveOverScreen);
        TimeScaleManager.timeScaleMultiplier = Speed;
        isRushing = true;
        yield return Wait.Until(() => timeRemaining <= 0);
        MainMount.SetUpExplodeWhenRevive(0, IsBossThere ? IMountController.SweepStrength * Bite : IMountController.DeadlyStrength);
        yield return null;
        CleanUp();
    }

    private IEnumerator Return()
    {
        // Behind the pause screen nothing moves.
        yield return Wait.While(() => Battle.IsPauseGame);
        SlowDown();
        yield return way = Tween.Move(MainMount.Object, placeAfter, 0.5f).Eased(Ease.OutQuad);
        yield return Wait.Seconds(0.3f);
        End();
    }

    private void WatchBosses()
    {
        lifeOfBosses = 0;
        foreach (var enemy in Battle.enemyContainer.listEnemies)
            lifeOfBosses += enemy is IBossController ? enemy.ratioCurrentHp : 0;
        // One more may come meanwhile.
        mostLifeOfBosses = MathF.Max(mostLifeOfBosses, lifeOfBosses);
    }

    private void SlowDown()
    {
        isRushing = false;
        beam.End();
        psCharge.Active = psDash.Active = false;
        GamePlayManager.HideAllEnemyHPBar = false;
        TimeScaleManager.timeScaleMultiplier = 1;
        Battle.backgroundManager?.EndRush(0.5f);
        MainMount.RefreshMagnet(IMountController.Pull.Dash);
        MainMount.PlayAnimWingAura(false);
    }

    protected override void Undo()
    {
        flight.Stop();
        SlowDown();
        // Its own move alone: the end of the ship's protection after a hit hangs there as well.
        way.Kill();
        MainMount.Unprotect(IMountController.Protection.Booster);
        MainMount.SetUpFinishSilent(ICharacterController.Silence.Booster);
        MainMount.LeaveHelm(IMountController.Helm.Booster);
        // Another booster ends it amid the crowd that came to be run over.
        MainMount.SetImmortalAndEffect();
    }
}
