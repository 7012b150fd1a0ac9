using System.Numerics;
using System.Reflection;

namespace Cindertide.Engine;

/// <summary>
/// How a text looks and is set. Sizes are units of the screens' canvas (768 wide), in the world too. A style never
/// changes: make another one with "with".
/// </summary>
[SharedByCopies]
public sealed record TextStyle
{
    public FontFace Face { get; init; } = FontFace.SemiBold;

    /// <summary>With <see cref="MinSize"/> the largest one.</summary>
    public float Size { get; init; } = 25;

    /// <summary>Above 0 the text becomes narrower and then smaller, down to this size, until it fits its room.</summary>
    public float MinSize { get; init; }

    public Color Color { get; init; } = Color.Parse("#FFF3D6");

    /// <summary>The full stroke width behind the letters, as a share of the size; half of it shows.</summary>
    public float Outline { get; init; }

    public Color OutlineColor { get; init; } = Color.Parse("#171A3E");

    /// <summary>Distance of the same letters once more, as a share of the size (y up); zero is no shadow.</summary>
    public Vector2 Shadow { get; init; }

    public Color ShadowColor { get; init; } = Color.Parse("#171A3E");

    public Align Align { get; init; } = Align.Center;

    /// <summary>From line to line, 1 is the face's own distance.</summary>
    public float LineSpacing { get; init; } = 1;

    /// <summary>Long lines go on in the next one.</summary>
    public bool Wrap { get; init; } = true;

    /// <summary>A sentence: it goes on in the next line before its letters get narrow.</summary>
    public bool BreaksEarly { get; init; }

    /// <summary>Tags in the text count: color, b, size, icon, br.</summary>
    public bool Rich { get; init; } = true;

    /// <summary>A style of <see cref="TextStyles"/> by its name.</summary>
    public static TextStyle Parse(string name) =>
        TextStyles.Find(name) ?? throw new FormatException($"There is no text style \"{name}\".");
}

/// <summary>The styles of the screens' guide.</summary>
public static class TextStyles
{
    public static readonly TextStyle Banner = Heavy(104, "#FFF3B0") with
    {
        Outline = 20 / 104f,
        OutlineColor = Color.Parse("#8E2A1E"),
        Shadow = new(0, -8 / 104f),
        ShadowColor = Color.Parse("#3A1030"),
    };

    /// <summary>Of a ship or a place.</summary>
    public static readonly TextStyle Name = Heavy(42, "#FFFFFF") with { Outline = 0.26f };

    /// <summary>On a light plate.</summary>
    public static readonly TextStyle Title = Heavy(40, "#2F2560");

    public static readonly TextStyle Heading = Heavy(31, "#FFF3D6") with { Outline = 0.26f, OutlineColor = Color.Parse("#262258") };

    public static readonly TextStyle ButtonLarge = Heavy(40, "#FFFFFF") with { Outline = 0.2f };

    public static readonly TextStyle ButtonMedium = ButtonLarge with { Size = 30 };

    public static readonly TextStyle ButtonSmall = ButtonLarge with { Size = 24 };

    public static readonly TextStyle Tab = new() { Face = FontFace.Bold, Size = 27, Color = Color.Parse("#DCD4FA") };

    public static readonly TextStyle TabOn = Tab with { Color = Color.Parse("#2F2560") };

    /// <summary>Under the icons of the footer.</summary>
    public static readonly TextStyle Nav = Tab with { Size = 22 };

    public static readonly TextStyle NavOn = Heavy(22, "#FFFFFF") with { Outline = 0.23f, OutlineColor = Color.Parse("#2A2058") };

    public static readonly TextStyle Body = new();

    public static readonly TextStyle RowTitle = new() { Face = FontFace.Bold };

    public static readonly TextStyle Caption = new() { Size = 22, Color = Color.Parse("#DCD4FA") };

    /// <summary>In a pill beside its icon.</summary>
    public static readonly TextStyle Amount = new() { Face = FontFace.CondensedBold, Size = 26 };

    public static readonly TextStyle CellAmount = Heavy(24, "#FFF3D6") with { Outline = 0.26f };

    private static readonly Dictionary<string, TextStyle> byName = typeof(TextStyles)
        .GetFields(BindingFlags.Public | BindingFlags.Static)
        .ToDictionary(field => field.Name, field => (TextStyle)field.GetValue(null)!, StringComparer.OrdinalIgnoreCase);

    public static TextStyle? Find(string name) => byName.GetValueOrDefault(name);

    private static TextStyle Heavy(float size, string color) =>
        new() { Face = FontFace.ExtraBold, Size = size, Color = Color.Parse(color) };
}
