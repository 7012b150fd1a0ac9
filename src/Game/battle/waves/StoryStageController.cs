using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Waves that come together in a stage that is written by hand.</summary>
public class ScriptedWaves
{
    /// <summary>Names below "battle/waves/".</summary>
    public List<string> waves = [];

    /// <summary>Units that the script has scrolled when they come. They may also come later, never earlier.</summary>
    public float height;

    /// <summary>Nobody follows before they are over.</summary>
    public bool waitUntilFinish;

    public IEnumerable<WaveController> Originals => GamePlayModeInfo.LoadWaves(waves.Select(static name => "battle/waves/" + name));
}

/// <summary>
/// Plays a stage that is written by hand in place of one that is drawn: it scrolls on, brings its waves in their order, holds where
/// one has to be over first, and reports when all are.
/// </summary>
public sealed class StoryStageController : Component
{
    /// <summary>Units a second.</summary>
    public float scrollSpeed = 2;

    private List<ScriptedWaves> script = [];
    private int startWaveIndexOfStage;
    private int running;
    private int heldBy;

    /// <summary>Called for each wave just before it runs.</summary>
    public Action<WaveController> waveWillActive { get; set; }

    /// <summary>Called once, at the end of the stage.</summary>
    public Action? OnFinished { get; set; }

    public int numberOfWave => script.Count;

    public void Install(List<ScriptedWaves> script, int startWaveIndexOfStage) =>
        (this.script, this.startWaveIndexOfStage) = (script, startWaveIndexOfStage);

    public void Run() => StartRoutine(Play());

    private static bool IsAway(IMountController? ship) => ship == null || ship.currentState == IMountController.State.waitToRevive;

    private IEnumerator Play()
    {
        var battle = GamePlayManager.Current;
        float way = 0;
        for (int i = 0; i < script.Count && !battle.IsEnding; i++)
        {
            while (heldBy > 0 || way < script[i].height || IsAway(battle.Mount))
            {
                yield return null;
                if (battle.IsEnding)
                    yield break;
                // Held up it scrolls on as far as to the next waves.
                if (!IsAway(battle.Mount))
                    way = MathF.Min(way + scrollSpeed * Time.Delta, MathF.Max(script[i].height, way));
            }
            battle.waveManager.BeginWave(startWaveIndexOfStage + i + 1);
            foreach (var original in script[i].Originals)
                yield return Begin(original, script[i].waitUntilFinish);
        }
        yield return Wait.Until(() => running == 0);
        var finished = OnFinished;
        OnFinished = null;
        finished?.Invoke();
        Object.Destroy();
    }

    private IEnumerator Begin(WaveController original, bool holds)
    {
        var waves = GamePlayManager.Current.waveManager;
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(original.Object.Template!, default(System.Numerics.Vector2));
        yield return wave.InstallMe(waves.waveHpLevel, waves.waveAttackLevel, 0);
        running++;
        heldBy += holds ? 1 : 0;
        wave.Membership.OnFinished = _ =>
        {
            running--;
            WaveManager.CountCleared();
            heldBy -= holds ? 1 : 0;
        };
        waveWillActive?.Invoke(wave);
        wave.Run();
    }
}
