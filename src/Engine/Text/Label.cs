using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Text in the world: damage numbers, names over heads. Setting the same text again costs nothing.</summary>
public sealed class Label : Drawable
{
    public TextStyle Style = TextStyles.Name;

    /// <summary>Width and height that the text may take, in canvas units like the style's size; zero sets the text around the object's place.</summary>
    public Vector2 Room;

    private Wording wording;
    [NotCopied] private TextLayout? layout;

    public string Text
    {
        get => wording.Text;
        set => wording.Set(value);
    }

    /// <summary>In world units before the object's own scale.</summary>
    public Vector2 Size => Arrange().Size / View.CanvasScale;

    /// <summary>For numbers that change all the time: no string is made.</summary>
    public void Write(ReadOnlySpan<char> letters) => wording.Write(letters);

    protected internal override void Draw(DrawList list)
    {
        if (wording.Letters.Length == 0 || Color.A <= 0)
            return;
        Arrange().Draw(list, Matrix3x2.CreateScale(1 / View.CanvasScale) * Object.Matrix, new(Color, Tint));
    }

    private TextLayout Arrange()
    {
        layout ??= new();
        layout.Arrange(wording.Letters, Style, Bounds.Around(default, Room));
        return layout;
    }
}
