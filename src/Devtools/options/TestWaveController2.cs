using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Sends single waves into the battle in play, beside those that come by themselves.</summary>
public sealed class TestWaveController2 : Component
{
    private const int AttackLevel = 1;

    public void Spawn(WaveController wave, int hpScale) => StartRoutine(Run(wave.Object.Template!, Math.Max(hpScale, 1)));

    private IEnumerator Run(Template template, int hpLevel)
    {
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(template, Vector2.Zero);
        yield return wave.InstallMe(hpLevel, AttackLevel, 0);
        wave.Membership.OnFinished = _ => World.Log.Info("WaveController Finished");
        wave.Run();
    }
}
