using System.Reflection;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What designers and operators can set and what changes nothing: fields of templates and tables, and operators' keys. And what nothing calls.</summary>
internal static partial class UnreadValues
{
    public static List<string> Run(AssetCheck check)
    {
        string[] texts = [.. StringsInAssets.Of()];
        var words = WordsOf(texts);
        // Templates name methods that they call, and developers' options are found by themselves.
        var code = new ProgramCode(method => method.Module.Assembly != typeof(DataManager).Assembly || words.Contains(method.Name));
        // Some tables have no file: they are made, or come from the operators.
        var tables = new[] { typeof(RemoteTables).GetMethod(nameof(RemoteTables.Get))!, typeof(RemoteTables).GetMethod(nameof(RemoteTables.Read))!, typeof(Assets).GetMethod(nameof(Assets.Load))! }
            .SelectMany(code.TypesGivenTo).Where(type => type != typeof(Template) && type != typeof(Picture));
        return
        [
            .. UnreadFields.Unfilled(check.Filled, code, typeof(DataManager).Assembly),
            .. UnreadFields.Run(check.Filled, tables, code, field => IsSlot(field) && words.Contains(field.Name)),
            .. UnreadFields.Keys(typeof(FirebaseRemoteConfigKey), code, texts.ToHashSet()),
            .. UncalledMembers.Run(code, words.Union(WordsOf(Tests())).Union(code.Texts), IsFound),
        ];
    }

    /// <summary>The console shows whatever the options have, the gallery runs whatever adds popups.</summary>
    private static bool IsFound(MethodBase method) =>
        method.DeclaringType == typeof(DebugOptions) && method.IsPublic || method.DeclaringType == typeof(GalleryPopups) && method.Name.StartsWith("Add", StringComparison.Ordinal);

    /// <summary>As they are written: this program does not know them.</summary>
    private static IEnumerable<string> Tests() =>
        Directory.EnumerateFiles(Path.Combine(World.Current.Get<AssetStore>().Root, "..", "tests"), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText);

    private static HashSet<string> WordsOf(IEnumerable<string> texts) => [.. texts.SelectMany(text => Word().Matches(text)).Select(match => match.Value)];

    /// <summary>Of a sound, which templates play by that name.</summary>
    private static bool IsSlot(FieldInfo field) => field.DeclaringType == typeof(ListAudioInUi) || field.DeclaringType == typeof(ListAudioInGamePlay);

    [GeneratedRegex("[A-Za-z_][A-Za-z_0-9]+")]
    private static partial Regex Word();
}
