using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A moment in which the battle was drawn too slowly.</summary>
public sealed record SpikeState(int fps, int timeInBattle, int timeInGame, int totalMonsterRunning, List<IEnemyController.TypeEnemy> totalMonsterType);

public sealed class PlayerPerformanceReport
{
    public string playerID = "";
    public string operatingSystem = "";
    public string gameMode = "";
    public IPetInfo.PetType petLeftID;
    public IPetInfo.PetType petRightID;
    public string pombrel = "";
    public List<SpikeState> spikeStates = [];
}

/// <summary>Watches how many pictures a second a battle has. What it has noted is written down at the battle's end.</summary>
public sealed class PerformanceTracker : Component
{
    public const int targetFPS = 20;

    private const float TimeToNextReport = 10;
    private const int TotalTimesCanPush = 3;

    private float pause = TimeToNextReport;
    private float timeInBattle;
    private int noted;
    private int drawn;
    private double countedSince;

    public PlayerPerformanceReport Report { get; private set; } = new();

    public void InitReport()
    {
        var save = DataManager.Instance;
        Report = new()
        {
            playerID = save.playerData.socialId, operatingSystem = Environment.OSVersion.ToString(), gameMode = $"{GameSetting.gamePlayMode}", pombrel = $"{save.mountData.currentMountType}",
            petLeftID = save.petData.currentPetOnLeftDetail?.petType ?? default, petRightID = save.petData.currentPetOnRightDetail?.petType ?? default,
        };
    }

    /// <summary>So many pictures were drawn in the last second. Three slow ones are noted in a battle, some time apart, and only while there are enemies.</summary>
    public void Count(int fps)
    {
        if (fps > targetFPS || pause > 0 || noted == TotalTimesCanPush)
            return;
        pause = TimeToNextReport;
        var running = GamePlayManager.instance?.enemyContainer.listEnemies.FindAll(enemy => enemy.IsFighting) ?? [];
        if (running.Count == 0)
            return;
        noted++;
        Report.spikeStates.Add(new(fps, (int)timeInBattle, (int)Time.RealNow, running.Count, [.. running.Select(enemy => enemy.typeEnemy).Distinct()]));
    }

    /// <summary>What could not be written stays for the next time.</summary>
    public void PushReport()
    {
        if (Report.spikeStates.Count > 0 && ReportFile.Write("FPSReport", string.Create(CultureInfo.InvariantCulture, $"{Report.playerID}_{DateTime.Now:yyyy-MM-dd HH.mm.ss}"), Report))
            Report.spikeStates.Clear();
    }

    protected override void OnStarted()
    {
        InitReport();
        countedSince = Time.RealNow;
    }

    protected override void OnFrame()
    {
        timeInBattle += Time.Delta;
        pause -= Time.Delta;
        if (World.Get<Painter>().Enabled)
            drawn++;
        if (Time.RealNow - countedSince < 1)
            return;
        // A window that nobody sees draws nothing.
        if (drawn > 0)
            Count((int)(drawn / (Time.RealNow - countedSince)));
        (drawn, countedSince) = (0, Time.RealNow);
    }

    protected override void OnDestroyed() => PushReport();
}
