/*
 * Looks up components by name through reflection and prints their fillable members with kind,
 * default value and the comment found in the source. Run picks the types: several matches are
 * listed with a summary each, a single one goes to Show. Show walks up the base classes, lets
 * IsFilled choose the members, and words them with NameOf, Say and SummaryOf. The texts of sources
 * and templates are read from disk once, on first use, and that has to happen while Run's world is
 * open, since Read finds the folders through the current world's asset store.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Tells authors what a template can say of a component, in the words of its source.</summary>
internal static partial class SwitchesCommand
{
    private const string Usage =
        """
        usage: workshop switches WORD
          WORD     a component, "MonsterShooter": each field that a template can fill, its kind, and what stands when nothing is said;
                   or a part of the name of several, which are listed
        """;

    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Holds whole file texts, because SummaryOf matches across several lines.
    /// </summary>
    private static readonly Lazy<string[]> sources = new(() => Read(Path.Combine("..", "src"), "*.cs"));

    /// <summary>
    /// Searched only for fields that are not public, to see whether a template names them.
    /// </summary>
    private static readonly Lazy<string[]> templates = new(() => [.. Read("templates", "*.json"), .. Read("scenes", "*.json")]);

    public static int Run(string[] args)
    {
        string word = new Words(args, Usage).Name;
        if (word == "")
            throw new UsageException(Usage);
        using var world = new World(seed: 1);
        var components = new[] { typeof(Component), typeof(DataManager), typeof(GalleryCatalogue) }.SelectMany(type => type.Assembly.GetTypes()).Where(type => type.IsSubclassOf(typeof(Component))).ToList();
        // An exact name wins over a partial one; otherwise a component whose name is contained in
        // another's could only ever be listed, not shown.
        var named = components.FindAll(type => type.Name.Equals(word, StringComparison.OrdinalIgnoreCase));
        if (named.Count == 0)
            named = components.FindAll(type => type.Name.Contains(word, StringComparison.OrdinalIgnoreCase));
        if (named.Count == 0)
            throw new UsageException($"There is no component with \"{word}\" in its name.");
        if (named.Count > 1)
            named.OrderBy(type => type.Name, StringComparer.Ordinal).ToList().ForEach(type => Console.WriteLine($"{type.Name,-40}{SummaryOf(type)}"));
        else
            Show(named[0]);
        return 0;
    }

    private static void Show(Type component)
    {
        // A new instance carries the values that field initialisers and the constructor set, and
        // these are what stands when a template says nothing. An abstract component can't be
        // created, so its defaults stay blank.
        object? fresh = component.IsAbstract ? null : Activator.CreateInstance(component, nonPublic: true);
        // Goes from the component up to, but not including, Component. Each level asks only for
        // its own declared members, so an inherited field appears once, under the class that
        // declares it.
        for (var type = component; type != null && type != typeof(Component); type = type.BaseType)
        {
            Console.WriteLine($"{type.Name}: {SummaryOf(type)}");
            // The component shown is passed along, not the level: a private field of a base class
            // counts only if a template file mentions this very component and the field.
            foreach (var member in type.GetMembers(Declared).Where(member => IsFilled(member, component)))
            {
                // Properties get no default, so none of their getters runs here.
                var (kind, value) = member is FieldInfo field
                    ? (field.FieldType, fresh == null ? null : field.GetValue(fresh))
                    : (((PropertyInfo)member).PropertyType, null);
                Console.WriteLine($"  {member.Name,-32}{NameOf(kind),-40}{Say(value)}");
                if (SummaryOf(member) is { Length: > 0 } summary)
                    Console.WriteLine($"      {summary}");
            }
        }
    }

    /// <summary>Private fields are mostly the component's own affair: those count that a template fills.</summary>
    private static bool IsFilled(MemberInfo member, Type component) => member switch
    {
        FieldInfo field when field.IsInitOnly || field.IsDefined(typeof(CompilerGeneratedAttribute)) || typeof(Delegate).IsAssignableFrom(field.FieldType) => false,
        FieldInfo { IsPublic: true } or PropertyInfo { SetMethod.IsPublic: true } => true,
        FieldInfo => Array.Exists(templates.Value, template => template.Contains($"\"{component.Name}\"") && template.Contains($"\"{member.Name}\":")),
        _ => false,
    };

    /// <summary>
    /// Nullable kinds are named by what they wrap, and generic ones by their arguments in turn:
    /// List&lt;float&gt; becomes "List of number". An enum lists its first eight names and then
    /// "|..." if there are more.
    /// </summary>
    private static string NameOf(Type kind) =>
        Nullable.GetUnderlyingType(kind) is { } inner ? NameOf(inner)
        : kind.IsEnum ? string.Join('|', Enum.GetNames(kind).Take(8)) + (Enum.GetNames(kind).Length > 8 ? "|..." : "")
        : kind.IsGenericType ? $"{kind.Name.Split('`')[0]} of {string.Join(", ", kind.GenericTypeArguments.Select(NameOf))}"
        : kind == typeof(float) ? "number" : kind == typeof(int) ? "whole number" : kind == typeof(bool) ? "true|false" : kind == typeof(string) ? "text" : kind.Name;

    /// <summary>
    /// Text is handled before sequences because a string is itself a sequence of characters. A
    /// value whose ToString gives just its type's name is written as its fields in brackets, each
    /// through Say again.
    /// </summary>
    private static string Say(object? value) => value switch
    {
        null => "",
        string text => $"\"{text}\"",
        IEnumerable items => $"[{string.Join(", ", items.Cast<object?>().Select(Say))}]",
        // As a file says it.
        _ when value.ToString() == value.GetType().ToString() && value is not Component => $"[{string.Join(", ", value.GetType().GetFields(Declared).Select(field => Say(field.GetValue(value))))}]",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// <summary>What stands above it. A plain comment above a row of fields speaks of each of them.</summary>
    private static string SummaryOf(MemberInfo member)
    {
        const string Modifiers = @"[ \t]*(?:public|internal|protected|private|sealed|abstract|partial)\b.*";
        // A type is found by its keyword and name without the generic arity, a member by its name
        // followed by "=", ";" or "{", which leaves out most mere uses of it.
        string place = member is Type type ? $@"\b(?:class|record)\s+{type.Name.Split('`')[0]}\b" : $@"\b{member.Name}\b\s*(?:=|;|\{{)";
        // Takes the block of /// lines directly above the declaration; lines with attributes may
        // stand between the two.
        string own = $@"(?<said>(?:^[ \t]*///.*\n)+)(?:^[ \t]*\[.*\n)*^{Modifiers}?{place}";
        // Takes a block of // lines, then as many whole declaration lines as needed before the
        // member's own. A blank line ends the row, so the comment doesn't reach past it.
        string ofItsRow = $@"(?<said>(?:^[ \t]*// .*\n)+)(?:^{Modifiers}\n)*?^{Modifiers}?{place}";
        // Members of different classes can share a name, so only files that declare the owner are
        // searched. A type without an owner is looked for in all of them.
        var files = member.DeclaringType is { } owner ? sources.Value.Where(source => Regex.IsMatch(source, $@"\bclass\s+{owner.Name}\b")) : sources.Value;
        // The first form is tried on all files before the second, so a member's own summary wins
        // over a comment for its row. The search stops at the first match.
        string said = new[] { own, ofItsRow }.SelectMany(form => files.Select(source => Regex.Match(source, form, RegexOptions.Multiline)))
            .FirstOrDefault(match => match.Success)?.Groups["said"].Value ?? "";
        // The slashes go first, because they are recognised at line starts, and the last
        // replacement joins the lines into one.
        return Spaces().Replace(Tags().Replace(Slashes().Replace(said, ""), "$1"), " ").Trim();
    }

    private static string[] Read(string folder, string files) =>
        [.. Directory.EnumerateFiles(Path.Combine(World.Current.Get<AssetStore>().Root, folder), files, SearchOption.AllDirectories)
            .Where(file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}")).Select(File.ReadAllText)];

    /// <summary>Leaves the name that a reference shows.</summary>
    [GeneratedRegex("""<(?:see|paramref|inheritdoc)?[^">]*(?:"([^"]*)")?[^>]*>""")]
    private static partial Regex Tags();

    /// <summary>
    /// Takes two slashes or three, since both kinds of comment arrive here.
    /// </summary>
    [GeneratedRegex(@"^\s*///?", RegexOptions.Multiline)]
    private static partial Regex Slashes();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}
