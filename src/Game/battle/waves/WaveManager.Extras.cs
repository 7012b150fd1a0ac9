using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// After the last boss of a map that was not won before: waves that give more than they take, and a rush through gold.
public partial class WaveManager
{
    private const string Bonus = "Battle/Bonus";

    private const float TimeToReadBanner = 1.2f;

    /// <summary>Seconds in which the wings shine as the rush begins.</summary>
    private const float TimeOfWingGlow = 1;

    /// <summary>Units from one formation of gold to the next.</summary>
    private const float GapInGold = 1;

    /// <summary>The lines of a rush: those that fly past the whole view, and those at the ship.</summary>
    public Template psHighSpeed;

    public Template psHighSpeedOfShip;

    private readonly List<EffectAuraController> linesOfSpeed = [];
    private IMountController? shipInRush;

    /// <summary>The map is won: nobody hurts the ship any more, and who gets away costs no star.</summary>
    public bool isGivingBonus { get; private set; }

    /// <summary>Nobody could shoot any more at a chest that comes now.</summary>
    private bool isEndNear;

    private IEnumerator ExtraStages()
    {
        if (Map is not { } map || !BattleMode.Current.HasExtraStages)
            yield break;
        var golden = map.goldCollectConfig.Enable && Mode.canSummonGoldCollect ? GamePlayModeInfo.LoadWaves(Mode.GetGoldCollectWave() ?? []) : [];
        if (Mode.canSummonBonusStage && Mode.canSummonWaveBonus)
        {
            isGivingBonus = true;
            Battle.Mount?.Protect(IMountController.Protection.Scripted);
            var gifts = Mode.GetBonusWave();
            yield return ChangeSkyForExtra(isRush: false, gifts);
            foreach (var wave in gifts)
            {
                bool isOver = false, isLast = wave == gifts[^1] && golden.Count == 0;
                currentState = State.CreateWaveMonster;
                var leader = Guest(WaveLeaderController.TypePattern.bonus_stage, [wave], () => isOver = true, PauseAfterBoss);
                yield return Wait.Until(() =>
                {
                    isEndNear = isLast && leader is { HasBroughtAll: true };
                    return isOver || leader is not { IsAtWork: true };
                });
            }
            Battle.Mount?.Unprotect(IMountController.Protection.Scripted);
            isGivingBonus = false;
        }
        if (golden.Count > 0)
        {
            yield return ChangeSkyForExtra(isRush: true, golden);
            yield return RushThroughGold(map.goldCollectConfig, golden);
        }
        else
        {
            Battle.backgroundManager?.SetSpeedNormal(0);
        }
        currentState = State.ChangeStage;
        yield return TakePickups();
    }

    /// <summary>Done when the clouds are gone and everything is shown again. The waves are made ready behind them.</summary>
    private IEnumerator ChangeSkyForExtra(bool isRush, List<WaveController> waves)
    {
        bool isThere = false;
        var needs = new StageNeeds();
        needs.Add(waves);
        needs.AddLateOnes(0);
        Func<IEnumerator> makeReady = () => MakeReady(needs);
        IEnumerator Arrive()
        {
            AudioManager.PlayMusic(DataAudioList.Instance.listAudioInGamePlay.BGMBonusStage);
            AudioManager.FadeMusic(0.5f, 1);
            yield return null;
            Battle.btnPause?.Show();
            Battle.btnSkill?.Show();
            Battle.callbackManager.callbackFinishChangeStage?.Invoke();
            isThere = true;
        }
        var first = Map!.listStagesInfo[0];
        if (Battle.backgroundManager is not { } sky)
            yield return Arrive();
        else if (isRush)
            sky.SetUpChangeBackgroundForGoldCollect(first.pathBg, makeReady, Arrive);
        else
            sky.SetUpChangeBackground(first.pathBg, first.backgroundDecorParticleType, makeReady, Arrive);
        yield return AfterClouds(() => isThere);
        if (Battle.bonusStage is not { } banner)
            yield break;
        banner.Show(default, Terms.Get(Bonus), level: null);
        yield return Wait.Seconds(TimeToReadBanner);
        yield return banner.Hide();
    }

    /// <summary>One formation after another streams past. The ship's magnet is as wide as it gets.</summary>
    private IEnumerator RushThroughGold(MapDetail.GoldCollectConfig config, List<WaveController> formations)
    {
        currentState = State.CreateWaveMonster;
        float speed = config.speed > 0 ? config.speed : 1;
        StartRoutine(IEAnimMountHighSpeed());
        var coming = new List<WaveController>();
        var bag = new List<WaveController>();
        float top = Constant.CameraTopRight().Y;
        var start = new Vector2(0, config.ratioStartY > 0 ? config.ratioStartY * top : top + GapInGold);
        for (int i = 0; i < config.TotalWaveGold && !Battle.IsEnding; i++)
        {
            if (bag.Count == 0)
                bag.AddRange(formations);
            var drawn = World.Random.Pick(bag);
            bag.Remove(drawn);
            isEndNear = i == config.TotalWaveGold - 1;
            float height = ((WaveControllerMoveVertically)drawn).height;
            var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveControllerMoveVertically>(drawn.Object.Template!, start);
            wave.WaveMoveSpeed = speed;
            yield return wave.InstallMe(waveHpLevel, waveAttackLevel, 10);
            coming.Add(wave);
            wave.Run();
            yield return Wait.Seconds((height + GapInGold) / speed);
        }
        yield return Wait.Until(() => Battle.IsEnding || !coming.Exists(static wave => wave.IsAtWork));
        if (shipInRush.Alive())
            shipInRush.RefreshMagnet(IMountController.Pull.Rush);
        PlayVFXWindSpeed(false);
    }

    /// <summary>Lines of wind all over the view, until they are turned off.</summary>
    public void PlayVFXWindSpeed(bool enable)
    {
        if (!enable)
        {
            foreach (var lines in linesOfSpeed)
                lines.ForcedToDisappear();
            linesOfSpeed.Clear();
        }
        else if (Battle.effectManager?.CreateEffect(psHighSpeed, default) is EffectAuraController everywhere)
            linesOfSpeed.Add(everywhere);
    }

    /// <summary>What a rush does to the ship, without the rush. Its wind blows until <see cref="PlayVFXWindSpeed"/> ends it.</summary>
    public void TestAnimHighSpeed() => StartRoutine(IEAnimMountHighSpeed());

    /// <summary>Ships grow with their stars.</summary>
    private static float SizeOfAir(int stars) => stars switch
    {
        < 3 => 1,
        3 => 1.1f,
        4 => 1.2f,
        _ => 1.5f,
    };

    private IEnumerator IEAnimMountHighSpeed()
    {
        if (Battle.Mount is not { } ship)
            yield break;
        shipInRush = ship;
        ship.SetupBigmagnet(IMountController.Pull.Rush);
        PlayVFXWindSpeed(true);
        if (Battle.playerManager.ShowEffect(psHighSpeedOfShip, ship) is EffectAuraController ofShip)
        {
            ofShip.Object.LocalScale *= SizeOfAir(ship.mountDetail.levelEvolution);
            linesOfSpeed.Add(ofShip);
        }
        ship.PlayAnimWingAura(true);
        yield return Wait.Seconds(TimeOfWingGlow);
        if (ship.Alive())
            ship.PlayAnimWingAura(false);
    }
}

/// <summary>A formation that comes down the view as one body, with all its members at once.</summary>
public sealed class WaveControllerMoveVertically : WaveController
{
    /// <summary>Units from its lowest member to its highest.</summary>
    public float height = 5;

    public float WaveMoveSpeed { get; set; }

    protected override void OnFrame()
    {
        float step = WaveMoveSpeed * Time.Delta;
        Object.Position -= new Vector2(0, step);
        foreach (var container in monsters)
        {
            if (container is { IsReleased: true, IsFinished: false, HasMember: true })
                container.MemberObject.Position -= new Vector2(0, step);
        }
        base.OnFrame();
    }
}
