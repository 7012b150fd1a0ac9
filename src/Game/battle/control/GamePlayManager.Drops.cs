using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class GamePlayManager
{
    /// <summary>Lives as long as the program: patterns that came often come less.</summary>
    private sealed class AppearanceRates : Dictionary<int, float>;

    private Dictionary<IEnemyController.TypeEnemy, float> enemyDropItemRate;
    private KeyValuePair<long, float>[] scoreOffsets;

    private static AppearanceRates Rates => World.Current.Get<AppearanceRates>();

    public static float GetSpanwedAppranceRate(int waveId) => Rates.GetValueOrDefault(waveId);

    public static void AddSpawnedAppreanceRate(int waveId, float rate) => Rates[waveId] = GetSpanwedAppranceRate(waveId) + rate;

    public static void ResetSpawnRate(int waveId) => Rates.Remove(waveId);

    /// <summary>A kill is worth less the more points the player has.</summary>
    public float GetScoreOffset(float totalScore)
    {
        scoreOffsets ??= [.. RemoteTables.Read<Dictionary<long, float>>(FirebaseRemoteConfigKey.kBattleOffsetScore, []).OrderBy(pair => pair.Key)];
        foreach (var (threshold, factor) in scoreOffsets)
        {
            if (threshold > totalScore)
                return factor;
        }
        return scoreOffsets.Length > 0 ? scoreOffsets[^1].Value : 1;
    }

    /// <summary>The operators' share of this kind's drops, 0 to 1; -1 leaves the enemy's own.</summary>
    public float GetDropRateRemote(IEnemyController.TypeEnemy enemy) =>
        (enemyDropItemRate ??= ReadDropRates(RemoteTables.Read(FirebaseRemoteConfigKey.kEnemyDropItem, ""))).GetValueOrDefault(enemy, -1);

    /// <summary>Kind and rate, "11:0.2,40:0.2"; what cannot be read is left out.</summary>
    private static Dictionary<IEnemyController.TypeEnemy, float> ReadDropRates(string text)
    {
        var rates = new Dictionary<IEnemyController.TypeEnemy, float>();
        foreach (string entry in text.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split(':') is [var kind, var rate] && int.TryParse(kind, CultureInfo.InvariantCulture, out int number)
                && float.TryParse(rate, CultureInfo.InvariantCulture, out float share))
                rates[(IEnemyController.TypeEnemy)number] = share;
        }
        return rates;
    }
}
