using System.Globalization;

namespace Cindertide.Game;

/// <summary>What the operators decide for all enemies, read once for each run of the game.</summary>
public sealed class EnemyRules
{
    public bool ShowsBars { get; } = Number(FirebaseRemoteConfigKey.kMonsterHpBar) == 1;

    /// <summary>Otherwise the plain ones.</summary>
    public bool HasRichExplosions { get; } = Number(FirebaseRemoteConfigKey.kMonsterExplosion) == 1;

    /// <summary>Of monsters' drops; more than a certain drop means more of them.</summary>
    public float GoldDropMultiplier { get; } = RemoteTables.Read(FirebaseRemoteConfigKey.kGoldDropMultiplier, 1f);

    /// <summary>Too small for a bar.</summary>
    public HashSet<IEnemyController.TypeEnemy> TypesWithoutBar { get; } =
        [.. RemoteTables.Read(FirebaseRemoteConfigKey.kEnemyDisableHPBar, "").Split(',')
            .Select(text => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? (IEnemyController.TypeEnemy)number : default)
            .Where(type => type != default)];

    /// <summary>A text that is no number counts as the built-in value.</summary>
    private static int Number(string key) => RemoteTables.Read(key, 1);
}
