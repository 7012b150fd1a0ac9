using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// Text in a frame. What is too long gets condensed letters, then smaller ones. A colour other than white replaces that
/// of the style's letters; its alpha fades the whole text.
/// </summary>
public sealed class Text : Graphic, ISized
{
    private const float LeastShare = 0.7f;

    /// <summary>Canvas units that everybody can read.</summary>
    private const float LeastSize = 21;

    /// <summary>World units: letters can stand outside of their frame, and the pictures among them need time to be drawn.</summary>
    private const float Near = 3;

    private static readonly Color disabledColor = Color.Parse("#C4CAE6");

    private Wording wording;

    /// <summary>A term of the text tables in place of a content of its own; follows the language.</summary>
    private string term = "";

    private TextStyle style = TextStyles.Body;

    /// <summary>0 is the style's size.</summary>
    private float size;

    /// <summary>How small the letters may get to fit; 0 is seven tenths of their size, the size itself forbids it.</summary>
    private float minSize;
    private Align? align;
    private bool wrap = true, breaksEarly;
    private string role = "";
    [NotCopied] private TextLayout? layout;
    [NotCopied] private TextLayout? measure;
    private TextStyle? shown;
    private Color shownColor;

    public Text() => TakesTouches = false;

    public string Content
    {
        get => wording.Text;
        set
        {
            if (wording.Set(value))
                MarkLayout();
        }
    }

    /// <summary>For numbers that change all the time: no string is made.</summary>
    public void Write(ReadOnlySpan<char> letters)
    {
        if (wording.Write(letters))
            MarkLayout();
    }

    public string Term
    {
        get => term;
        set
        {
            if (term == "" && value != "" && IsRunning)
                Terms.Shown.Add(this);
            else if (term != "" && value == "" && IsRunning)
                Terms.Shown.Remove(this);
            term = value;
            ReadTerm();
        }
    }

    public TextStyle Style
    {
        get => style;
        set => Set(ref style, value);
    }

    public float Size
    {
        get => size > 0 ? size : style.Size;
        set => Set(ref size, value);
    }

    public float MinSize
    {
        get => minSize > 0 ? minSize : Math.Min(Size, Math.Max(Size * LeastShare, LeastSize));
        set => Set(ref minSize, value);
    }

    public Align Align
    {
        get => align ?? style.Align;
        set => Set(ref align, value);
    }

    /// <summary>The role of the button it stands on, which gives it: the outline takes the role's dark colour.</summary>
    public string Role
    {
        get => role;
        set => Set(ref role, value);
    }

    /// <summary>The size that the letters have got in the present frame.</summary>
    public float FittedSize => Arranged().FontSize;

    /// <summary>False when letters stand outside of the present frame, however small they were made.</summary>
    public bool Fits => Arranged().Fits;

    /// <summary>Whether long lines go on in the next one.</summary>
    public bool Wrap
    {
        get => wrap;
        set => Set(ref wrap, value);
    }

    /// <summary>A sentence among others: it rather goes on in the next line than with narrow letters.</summary>
    public bool BreaksEarly
    {
        get => breaksEarly;
        set => Set(ref breaksEarly, value);
    }

    /// <summary>A text that is being typed shows so many letters; the others keep their places, so that no word jumps.</summary>
    public int ShownLetters { get; set; } = int.MaxValue;

    /// <summary>As drawn: without tags.</summary>
    public int LetterCount => Arranged().LetterCount;

    /// <summary>Written by the player: tags are letters, and it stays in one size.</summary>
    internal bool IsWritten { get; set; }

    /// <summary>The text as it is shown, after the rules of right-to-left languages.</summary>
    internal ReadOnlySpan<char> ShownContent => wording.IsWritten ? wording.Letters : World.Get<ScreenTexts>().Prepare(wording.Text);

    /// <summary>Draws the letters that it needs, before anybody sees it; while it is empty, those of a number.</summary>
    public void DrawAhead()
    {
        ReadTerm();
        if (Object.Frame is { } frame)
            new TextLayout().Arrange(wording.Letters.Length > 0 ? ShownContent : "0123456789", ShownStyle(), new(frame.Min, frame.Max));
    }

    public Wish Ask(int axis)
    {
        // Measured without a lower size limit: a frame that follows the text has room for it.
        var plain = ShownStyle() with { MinSize = 0 };
        var needed = (measure ??= new()).Measure(ShownContent, plain, axis == 0 ? 0 : Frame.Width);
        return new(-1, MathF.Ceiling(needed[axis]));
    }

    protected internal override void OnCreated()
    {
        if (Object.Frame == null)
            Object.Add<RectFrame>();
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (term != "")
        {
            Terms.Shown.Add(this);
            ReadTerm();
        }
        if (role == "" && Object.GetInParents<Selectable>() is { } owner)
            Role = owner.ShownRole;
    }

    protected internal override void OnDisabled()
    {
        if (term != "")
            Terms.Shown.Remove(this);
        base.OnDisabled();
    }

    protected internal override void Draw(DrawList list)
    {
        if (wording.Letters.Length > 0 && Color.A > 0 && !IsScrolledAway)
            Arranged().Draw(list, Object.Matrix, new(Color.White.Faded(Color.A), Tint));
    }

    internal TextLayout Arranged()
    {
        layout ??= new();
        layout.ShownLetters = ShownLetters;
        layout.Arrange(ShownContent, ShownStyle(), new(Frame.Min, Frame.Max));
        return layout;
    }

    private TextStyle ShownStyle()
    {
        // A text that fades keeps its style.
        var color = Color with { A = 1 };
        if (shown != null && shownColor == color)
            return shown;
        shownColor = color;
        if (color == Color.White)
            color = role == Selectable.DisabledRole && IsOnButton ? disabledColor : style.Color;
        return shown = style with
        {
            Size = Size,
            MinSize = IsWritten ? 0 : MinSize,
            Rich = !IsWritten,
            Wrap = wrap && style.Wrap,
            BreaksEarly = breaksEarly || style.BreaksEarly,
            Align = Align,
            Color = color,
            OutlineColor = IsOnButton && World.Find<PictureSource>()?.ColorOf(role, "dark") is { } dark ? dark : style.OutlineColor,
        };
    }

    private void MarkLayout()
    {
        if (IsRunning)
            Object.Frame?.MarkLayout();
    }

    internal void ReadTerm()
    {
        if (term != "")
            Content = Terms.Get(term);
    }

    /// <summary>A long list holds hundreds that nobody sees: they are set when they come near.</summary>
    private bool IsScrolledAway => Clip is { } clip && new Bounds(clip.Min - new Vector2(Near), clip.Max + new Vector2(Near)).Misses(Frame.WorldBounds);

    private bool IsOnButton => role != "" && (style == TextStyles.ButtonLarge || style == TextStyles.ButtonMedium || style == TextStyles.ButtonSmall);

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        shown = null;
        MarkLayout();
    }
}

/// <summary>What the language of the game does to texts.</summary>
public sealed class ScreenTexts
{
    /// <summary>Puts letters of right-to-left languages in the order and shapes in which they are drawn.</summary>
    public Func<string, string> Prepare { get; set; } = text => text;
}
