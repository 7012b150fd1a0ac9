/*
 * Reads rich-text tags one at a time and keeps the look that the open ones add up to. Begin must
 * come first for each text, as it drops tags left open and takes the style's size and face.
 * TryRead then changes Color, Scale and Face, or hands out an icon or a break through its out
 * parameters.
 */
using System.Globalization;

namespace Cindertide.Engine;

/// <summary>
/// The tags of rich text: color (a name or #RRGGBB), b, size (a number, or a share like 120%), icon (a picture's path)
/// and br. What is no such tag stays in the text as it was written.
/// </summary>
internal sealed class TextTags
{
    private readonly Stack<Color?> colors = [];
    private readonly Stack<float> scales = [];
    private float baseSize;
    private FontFace baseFace;
    /// <summary>
    /// A depth, not a flag, so nested b tags end only with the outermost /b.
    /// </summary>
    private int bold;

    public Color? Color { get; private set; }

    public float Scale { get; private set; } = 1;

    public FontFace Face => bold == 0 ? baseFace : baseFace switch
    {
        FontFace.Regular or FontFace.SemiBold => FontFace.Bold,
        FontFace.Bold => FontFace.ExtraBold,
        FontFace.CondensedRegular or FontFace.CondensedSemiBold => FontFace.CondensedBold,
        FontFace.CondensedBold => FontFace.CondensedExtraBold,
        _ => baseFace,
    };

    public void Begin(TextStyle style)
    {
        colors.Clear();
        scales.Clear();
        Color = null;
        Scale = 1;
        baseSize = style.Size;
        baseFace = style.Face;
        bold = 0;
    }

    /// <summary>
    /// Expects the tag's opening bracket at index 0, which is skipped unchecked. On false the look
    /// is unchanged, but length may still be above 0.
    /// </summary>
    public bool TryRead(ReadOnlySpan<char> text, out int length, out Picture? icon, out bool isBreak)
    {
        icon = null;
        isBreak = false;
        length = text.IndexOf('>') + 1;
        // No '>' gives 0 and "<>" gives 2; "<b>" with 3 is the shortest tag.
        if (length < 3)
            return false;
        var tag = text[1..(length - 1)];
        int equals = tag.IndexOf('=');
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim("\"' ");
        switch (equals < 0 ? tag : tag[..equals])
        {
            case "color" when Engine.Color.TryParse(value, out var color):
                colors.Push(Color);
                Color = color;
                return true;
            case "/color":
                // A closing tag without an opening one is still consumed, and leaves no colour.
                Color = colors.TryPop(out var outer) ? outer : null;
                return true;
            case "size" when TryReadScale(value, out float scale):
                scales.Push(Scale);
                Scale = scale;
                return true;
            case "/size":
                Scale = scales.TryPop(out float outerScale) ? outerScale : 1;
                return true;
            case "b":
                bold++;
                return true;
            case "/b":
                bold = Math.Max(0, bold - 1);
                return true;
            case "br":
                return isBreak = true;
            case "icon" when !value.IsEmpty:
                // The tag counts as read even when icon comes out null.
                icon = World.Current.Find<PictureSource>()?.Get(value.ToString());
                return true;
            default:
                return false;
        }
    }

    private bool TryReadScale(ReadOnlySpan<char> value, out float scale)
    {
        bool isShare = value.EndsWith('%');
        if (!float.TryParse(isShare ? value[..^1] : value, NumberStyles.Float, CultureInfo.InvariantCulture, out scale) || scale <= 0)
            return false;
        // Both forms are relative to the style's size, not to an enclosing size tag: at size 25,
        // "50" gives 2 and "120%" gives 1.2.
        scale = isShare ? scale / 100 : scale / baseSize;
        return true;
    }
}
