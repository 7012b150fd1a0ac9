using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Calls waves of helpers. When the boss falls, nobody follows those who are there.</summary>
public class BossSkillCall : BossSkill
{
    /// <summary>Paths of waves; one of them comes.</summary>
    public List<string> waves = [];

    public string trigger = "Roar";

    /// <summary>Share of the boss's attack level that the called ones have.</summary>
    public float minionSpeedRatio = 0.8f;

    /// <summary>Seconds until it goes on.</summary>
    public float rest = 1;

    private Held<WaveLeaderController> helpers;

    public override IEnumerator Play()
    {
        if (helpers.Current != null)
            yield break;
        yield return boss.Act(trigger);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossSummon);
        if (GamePlayManager.instance?.waveManager is { } manager && GamePlayModeInfo.LoadWave(World.Random.Pick(waves)) is { } wave)
            helpers = new(manager.CreateWaveMinionWhenInitFromBoss([wave], null, minionSpeedRatio)!);
        yield return boss.WaitForSeconds(rest);
    }

    public override void CleanUp()
    {
        helpers.Current?.EndWaves();
    }
}
