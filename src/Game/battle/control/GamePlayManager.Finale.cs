using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// A battle against time ends in the middle of a fight: what is left of the enemies goes in one last sweep.
public partial class GamePlayManager
{
    private const float SlowestTime = 0.15f;

    /// <summary>Seconds of game time: before the sweep, to slow down and as long again to come back, from sweep to sweep, and until the last one is over.</summary>
    private const float BeforeFinale = 0.5f, TimeToSlowDown = 0.75f, BetweenSweeps = 0.03f, TimeOfSweeps = 2;

    private const int Sweeps = 3;

    private IEnumerator ShowFinale()
    {
        btnPause?.Hide();
        btnSkill?.Hide();
        yield return Wait.Seconds(BeforeFinale);
        boosterManager.EndNow();
        if (Mount is not { currentState: IMountController.State.fly } ship)
            yield break;
        waveManager.indexWaveToFightBoss = 0;
        waveManager.EndWaves();
        callbackManager.callbackClearAllObject?.Invoke();
        ship.Protect(IMountController.Protection.Scripted);
        ship.SetUpBeforeUsingSpecialSkill();
        ship.SetImmune(true);
        ship.currentActiveGun?.SetUpStopShot();
        timeScaleManager.Reset();
        timeScaleManager.TweenTimeScale(1, SlowestTime, TimeToSlowDown, () => timeScaleManager.TweenTimeScale(SlowestTime, 1, TimeToSlowDown));
        yield return Wait.Seconds(TimeToSlowDown);
        if (ship.currentActiveSkill is { } skill)
        {
            skill.onFinished = ship.SetUpAfterUsingSpecialSkill;
            for (int i = 0; i < Sweeps; i++)
            {
                skill.SetUpShot();
                yield return Wait.Seconds(BetweenSweeps);
            }
        }
        yield return Wait.Seconds(TimeOfSweeps);
        foreach (var enemy in enemyContainer.listEnemies.ToArray())
            enemy.Retreat();
        yield return StartRoutine(WaveManager.TakePickups());
        diveProgress?.Hide();
    }
}
