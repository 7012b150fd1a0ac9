using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The script of the first battle sends its waves itself: here they only get their levels and their places in the pools.</summary>
public sealed class WaveManagerForTutorialMode : WaveManager
{
    public override void Install()
    {
        base.Install();
        waveAttackLevel = Mode.GetWaveAttackLevelInWaveManager(0);
        waveHpLevel = Mode.GetWaveHpLevelInWaveManager(0, Mode.GetTotalTeamPowerInWaveManager());
    }

    public override IEnumerator CreatePoolOfEnemies(bool isStartGame)
    {
        if (!isStartGame)
            yield break;
        var needs = new StageNeeds();
        foreach (var wave in GameplayTutorialManager.instance!.tutorialController.AllWaves)
            needs.Add([wave.Get<WaveController>()!]);
        foreach (var ((pool, template), count) in needs.Counts)
            yield return Pools.Of(pool).PreloadGradually(template, count);
    }
}
