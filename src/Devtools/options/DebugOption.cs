/*
 * Turns the public members of DebugOptions into lines that can be listed, pressed and set from
 * text. All is built once by reflection from the properties and the void methods without
 * parameters declared there; attributes on each member give its name, category, order and flags.
 * Press needs an option with IsAction, while ToString and Set need one without, because they cast
 * the member. They act on whatever DebugOptions.Current is at the time of the call.
 */
using System.ComponentModel;
using System.Globalization;
using System.Reflection;

namespace Cindertide.Devtools;

/// <summary>One line of the console: an action, or a value that actions read.</summary>
public sealed class DebugOption
{
    private const string UsualCategory = "General";

    private readonly MemberInfo member;

    private DebugOption(MemberInfo member) => this.member = member;

    public string Name => member.GetCustomAttribute<DisplayNameAttribute>()?.DisplayName ?? member.Name;

    public string Category => member.GetCustomAttribute<CategoryAttribute>()?.Category ?? UsualCategory;

    public bool IsAction => member is MethodInfo;

    public bool IsSwitch => member is PropertyInfo property && property.PropertyType == typeof(bool);

    public bool IsReadOnly => member is PropertyInfo { CanWrite: false };

    public bool ClosesConsole => member.IsDefined(typeof(DebugOptions.ClosesConsoleAttribute));

    private int Priority => member.GetCustomAttribute<DebugOptions.SortAttribute>()?.Priority ?? 0;

    /// <summary>By their categories, in the order in which the console shows them.</summary>
    public static IReadOnlyList<DebugOption> All { get; } =
    [
        .. typeof(DebugOptions).GetMembers(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Where(member => member is PropertyInfo or MethodInfo { IsSpecialName: false, ReturnType.Name: "Void" } && (member as MethodInfo)?.GetParameters().Length is null or 0)
            .Select(member => new DebugOption(member))
            .OrderBy(option => option.Category, StringComparer.OrdinalIgnoreCase).ThenBy(option => option.Priority).ThenBy(option => option.IsAction),
    ];

    /// <summary>
    /// DoNotWrapExceptions lets an error in the action reach the caller as itself, not inside a
    /// TargetInvocationException.
    /// </summary>
    public void Press() => ((MethodInfo)member).Invoke(DebugOptions.Current, BindingFlags.DoNotWrapExceptions, null, null, null);

    public override string ToString() => Convert.ToString(((PropertyInfo)member).GetValue(DebugOptions.Current), CultureInfo.InvariantCulture) ?? "";

    /// <summary>False for a text that is no value of its kind; nothing is changed then.</summary>
    public bool Set(string text)
    {
        // Ask IsReadOnly first: a property without a setter makes SetValue throw.
        var property = (PropertyInfo)member;
        if (Read(text.Trim(), property.PropertyType) is not { } value)
            return false;
        property.SetValue(DebugOptions.Current, value);
        return true;
    }

    private static object? Read(string text, Type type)
    {
        // TryParse also takes bare numbers, so IsDefined is needed: for values 0 to 2, "7" would
        // parse but is refused.
        if (type.IsEnum)
            return Enum.TryParse(type, text, ignoreCase: true, out object? chosen) && Enum.IsDefined(type, chosen) ? chosen : null;
        if (type == typeof(int))
            return int.TryParse(text, CultureInfo.InvariantCulture, out int whole) ? whole : null;
        // NaN and infinity parse as floats too, and are refused here.
        if (type == typeof(float))
            return float.TryParse(text, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : null;
        if (type == typeof(bool))
            return bool.TryParse(text, out bool isOn) ? isOn : null;
        // Any other type gets the trimmed text itself, so such a property has to accept a string.
        // Empty text is a value here, not a refusal.
        return text;
    }
}
