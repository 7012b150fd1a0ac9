using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Makes the wave of every boss and guardian: "battle/waves/boss/thimblerook" is the one of "battle/bosses/thimblerook",
/// "...-fire" the same in another element. Modes that draw their bosses by number find them here too.
/// </summary>
public sealed partial class BossWaves : IAssetSource
{
    private const string WaveFolder = "battle/waves/boss/";
    private const string FighterFolder = "battle/bosses/";
    private const string Plain = WaveFolder + "boss01";

    /// <summary>Each floor of a tower asks for some of them.</summary>
    private ILookup<IEnemyController.TypeEnemy, Template>? fighters;

    public object? Make(Type type, string path)
    {
        if (type != typeof(Template))
            return null;
        if (path.StartsWith(WaveFolder, StringComparison.Ordinal) && path != Plain)
            return Make(path[WaveFolder.Length..]);
        return NumberedWave().Match(path) is { Success: true } drawn && FindDrawn(drawn) is { } fighter ? Make(fighter) : null;
    }

    /// <summary>They follow from the fighters: nobody needs a list.</summary>
    public IEnumerable<string> Paths(Type type) => [];

    /// <summary>The number by which modes draw whoever fights in the wave of a boss.</summary>
    public static int NumberOf(string wavePath)
    {
        var fighter = GamePlayModeInfo.LoadWave(wavePath)!.monsters[0].defaultPrefab;
        var kind = fighter.Get<IBossController>()!.kind;
        return (int)(IsEasy(fighter) ? IEnemyController.EasyFormOf(kind) : kind);
    }

    /// <summary>The easy one is called so, or says it.</summary>
    private static bool IsEasy(Template fighter) => fighter.Path.EndsWith("-easy", StringComparison.Ordinal) || fighter.Get<IBossController>()!.isEasyForm;

    private static DataNode? Make(string name)
    {
        if (Assets.Exists<Template>(FighterFolder + name))
            return Wave(name, default);
        int end = name.LastIndexOf('-');
        return end > 0 && Enum.TryParse<ICharacterController.Element>(name[(end + 1)..], out var element) && Assets.Exists<Template>(FighterFolder + name[..end])
            ? Wave(name[..end], element) : null;
    }

    private static DataNode Wave(string fighter, ICharacterController.Element element) => new DataFields
    {
        ["extends"] = Plain,
        ["components"] = new DataFields { ["WaveController"] = new DataFields { ["element"] = element.ToString() } },
        ["children"] =
        [
            new DataFields { ["name"] = "Boss", ["components"] = new DataFields { ["WaveContainer"] = new DataFields { ["defaultPrefab"] = FighterFolder + fighter } } },
        ],
    };

    private string? FindDrawn(Match drawn)
    {
        var first = drawn.Groups["mini"].Success ? IEnemyController.TypeEnemy.MiniBoss_01 : IEnemyController.TypeEnemy.Boss01;
        var kind = first + int.Parse(drawn.Groups["number"].Value) - 1;
        fighters ??= Assets.LoadFolder<Template>(FighterFolder.TrimEnd('/')).Where(template => template.Get<IBossController>() != null).ToLookup(template => template.Get<IBossController>()!.kind);
        bool isEasy = drawn.Value.Contains("Easy", StringComparison.Ordinal);
        return (fighters[kind].FirstOrDefault(template => IsEasy(template) == isEasy) ?? fighters[kind].FirstOrDefault())?.Path[FighterFolder.Length..];
    }

    [GeneratedRegex("/Wave(Easy)?(?<mini>Mini)?Boss(?<number>\\d\\d)(Easy)?$")]
    private static partial Regex NumberedWave();
}
