using System.Numerics;
using System.Text;

namespace Cindertide.Engine;

/// <summary>
/// A text set into lines: keep one for each text that is shown. Asked again with the same text, style and room it does
/// nothing. Places are units of the text with y up, in the space of the room it was set into.
/// </summary>
public sealed class TextLayout
{
    private const float IconHeight = 1.3f;
    private const float FullLine = 0.6f;

    /// <summary>As a share of the widest line: a last one that is shorter looks forgotten where lines are centred.</summary>
    private const float LonelyLine = 0.4f;

    /// <summary>As a share of the size.</summary>
    private const float HardlySmaller = 0.9f;

    /// <summary>Lines.</summary>
    private const int Paragraph = 3;

    /// <summary>In letters, where words have no spaces between them.</summary>
    private const int LongestWord = 5;

    private readonly List<Line> lines = [];
    private readonly TextTags tags = new();
    private Letter[] letters = [];
    private char[] source = [];
    private int sourceLength = -1;
    private int count;
    private TextStyle style = TextStyles.Body;
    private Bounds room;
    private GlyphSource? glyphs;
    private int glyphVersion;

    /// <summary>What the lines take, without the room around them.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The others keep their places and are not drawn.</summary>
    public int ShownLetters { get; set; } = int.MaxValue;

    /// <summary>Without tags.</summary>
    public int LetterCount => count;

    /// <summary>The size that fitted.</summary>
    public float FontSize { get; private set; }

    /// <summary>Whether the whole text lies inside its room.</summary>
    public bool Fits { get; private set; }

    /// <summary>
    /// Sets the text into a room. A room without width is a point that the lines are aligned to; they never wrap then.
    /// </summary>
    public void Arrange(ReadOnlySpan<char> text, TextStyle textStyle, Bounds textRoom = default)
    {
        var current = GlyphSource.Current;
        bool sameText = text.Length == sourceLength && text.SequenceEqual(source.AsSpan(0, sourceLength));
        if (sameText && ReferenceEquals(textStyle, style) && textRoom == room && current == glyphs && current.Version == glyphVersion)
            return;
        if (!sameText)
        {
            if (text.Length > source.Length)
                source = new char[Math.Max(text.Length, 16)];
            text.CopyTo(source);
            sourceLength = text.Length;
        }
        style = textStyle;
        room = textRoom;
        glyphs = current;
        glyphVersion = current.Version;
        Read();
        Fit();
        Balance();
        Place();
    }

    /// <summary>The size that a text takes in lines of at most that width; 0 is any width.</summary>
    public Vector2 Measure(ReadOnlySpan<char> text, TextStyle textStyle, float width = 0)
    {
        Arrange(text, textStyle, new(default, new(width, 0)));
        return Size;
    }

    /// <summary>A line without width where the caret stands before the character of that index.</summary>
    public Bounds CaretAt(int index)
    {
        int line = 0;
        while (line + 1 < lines.Count && SourceIndex(lines[line + 1].First) <= index)
            line++;
        if (lines.Count == 0)
            return room;
        var place = lines[line];
        int letter = place.First;
        while (letter < place.End && letters[letter].Index < index)
            letter++;
        float x = place.Start + place.WidthBefore(letters, letter);
        return new(new(x, place.Baseline - place.Descent), new(x, place.Baseline + place.Ascent));
    }

    /// <summary>The index whose caret is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        if (lines.Count == 0)
            return 0;
        int row = 0;
        while (row + 1 < lines.Count && point.Y < lines[row].Baseline - lines[row].Descent)
            row++;
        var line = lines[row];
        float x = line.Start;
        for (int i = line.First; i < line.End; i++)
        {
            if (letters[i].IsBreak || point.X < x + letters[i].Advance * FontSize / 2)
                return letters[i].Index;
            x += letters[i].Advance * FontSize;
        }
        // The space at which a line was broken belongs to it: the caret stays before the space.
        return row + 1 < lines.Count && line.End > line.First ? letters[line.End - 1].Index : SourceIndex(line.End);
    }

    /// <summary>The look is laid over the style: its colour is multiplied, so white shows the text as it is.</summary>
    public void Draw(DrawList list, in Matrix3x2 matrix, in Look look)
    {
        if (style.Shadow != default)
            DrawPass(list, matrix, look with { Color = style.ShadowColor * look.Color }, Pass.Shadow);
        if (style.Outline > 0)
            DrawPass(list, matrix, look with { Color = style.OutlineColor * look.Color }, Pass.Outline);
        DrawPass(list, matrix, look, Pass.Fill);
    }

    private float WidthLimit => room.Size.X > 0 ? room.Size.X + 0.01f : float.MaxValue;

    private int SourceIndex(int letter) => letter < count ? letters[letter].Index : sourceLength;

    private void Read()
    {
        count = 0;
        tags.Begin(style);
        var text = source.AsSpan(0, sourceLength);
        for (int i = 0; i < text.Length;)
        {
            if (style.Rich && text[i] == '<' && tags.TryRead(text[i..], out int length, out var icon, out bool isBreak))
            {
                if (icon != null || isBreak)
                    Add(new() { Rune = new(isBreak ? '\n' : ' '), Index = i, Icon = icon });
                i += length;
                continue;
            }
            if (Rune.DecodeFromUtf16(text[i..], out var rune, out int used) != System.Buffers.OperationStatus.Done)
                rune = Rune.ReplacementChar;
            if (rune.Value != '\r')
                Add(new() { Rune = rune.Value == '\t' ? new(' ') : rune, Index = i });
            i += used;
        }
    }

    private void Add(Letter letter)
    {
        letter.Face = tags.Face;
        letter.Scale = tags.Scale;
        letter.Color = tags.Color;
        if (count == letters.Length)
            Array.Resize(ref letters, Math.Max(16, count * 2));
        letters[count++] = letter;
    }

    private void Fit()
    {
        FontSize = style.Size;
        Measure(condensed: false);
        Fits = BreaksInto(FontSize);
        if (Fits || style.MinSize <= 0 || style.MinSize >= style.Size)
            return;
        int own = 1;
        for (int i = 0; i < count; i++)
            own += letters[i].IsBreak ? 1 : 0;
        // A little smaller is seen by nobody; narrow letters stand out beside their neighbours. A caption rather gets narrow than breaks.
        for (int size = (int)MathF.Ceiling(style.Size) - 1; size >= Math.Max(style.MinSize, style.Size * HardlySmaller); size--)
        {
            if (Fits = BreaksInto(size) && (style.BreaksEarly || lines.Count <= own || lines.Count >= Paragraph))
            {
                FontSize = size;
                return;
            }
        }
        BreaksInto(FontSize);
        // Narrow letters make lines shorter, not lower.
        if (lines.Count <= 1 && Size.X <= WidthLimit)
        {
            Shrink();
            return;
        }
        var faces = new FontFace[count];
        for (int i = 0; i < count; i++)
            faces[i] = letters[i].Face;
        Measure(condensed: true);
        if (!(Fits = BreaksInto(FontSize)))
            Shrink();
        if (!Fits || lines.Count <= own)
            return;
        // It breaks all the same: then rather with the letters that its neighbours have.
        var (narrowSize, narrowLines) = (FontSize, lines.Count);
        for (int i = 0; i < count; i++)
            letters[i].Face = faces[i];
        Measure(condensed: false);
        for (FontSize = narrowSize; FontSize >= Math.Max(style.MinSize, narrowSize * HardlySmaller); FontSize--)
        {
            if (BreaksInto(FontSize) && lines.Count <= narrowLines)
                return;
        }
        Measure(condensed: true);
        FontSize = narrowSize;
        BreaksInto(FontSize);
    }

    /// <summary>A word that stands alone below centred lines gets company: all lines become as short as their number allows.</summary>
    private void Balance()
    {
        int most = lines.Count;
        if (most < 2 || !Fits || style.Align.Shares().X != 0.5f || lines[^1].Width > Size.X * LonelyLine || !letters[lines[^1].First - 1].IsSpace)
            return;
        float tooNarrow = Size.X / most, enough = Size.X + 0.01f;
        while (enough - tooNarrow > FontSize / 2)
        {
            float tried = (enough + tooNarrow) / 2;
            if (BreaksInto(FontSize, tried) && lines.Count <= most)
                enough = tried;
            else
                tooNarrow = tried;
        }
        BreaksInto(FontSize, enough);
    }

    /// <summary>Whole sizes only, so that letters are drawn for few of them.</summary>
    private void Shrink()
    {
        int fitting = (int)MathF.Ceiling(style.MinSize), tooLarge = (int)MathF.Ceiling(style.Size);
        while (tooLarge - fitting > 1)
        {
            int tried = (fitting + tooLarge) / 2;
            if (BreaksInto(tried))
                fitting = tried;
            else
                tooLarge = tried;
        }
        FontSize = fitting;
        Fits = BreaksInto(FontSize);
    }

    private void Measure(bool condensed)
    {
        for (int i = 0; i < count; i++)
        {
            ref var letter = ref letters[i];
            if (condensed)
                letter.Face = letter.Face.Narrow();
            if (letter.Icon != null)
                letter.Advance = IconHeight * letter.Scale * letter.Icon.Size.X / Math.Max(1, letter.Icon.Size.Y);
            else if (letter.IsBreak)
                letter.Advance = 0;
            else
            {
                letter.Advance = glyphs!.Get(letter.Face, style.Size * letter.Scale, 0, letter.Rune).Advance * letter.Scale;
                if (i > 0 && letters[i - 1] is { Icon: null, IsBreak: false } former && former.Face == letter.Face)
                    letters[i - 1].Advance += glyphs.Kerning(letter.Face, former.Rune, letter.Rune) * letter.Scale;
            }
        }
    }

    /// <summary>Makes the lines for a font size; false when they need more than the room or a word had to be cut.</summary>
    private bool BreaksInto(float size) => BreaksInto(size, WidthLimit);

    private bool BreaksInto(float size, float limit)
    {
        lines.Clear();
        bool fits = true;
        int first = 0, lastGap = 0;
        float width = 0, widest = 0, height = 0;
        // A phrase stays whole when its line is full enough without it.
        int phrase = 0;
        for (int i = 0; i < count; i++)
        {
            ref readonly var letter = ref letters[i];
            if (letter.IsBreak)
            {
                Close(i + 1);
                continue;
            }
            if (i > first && IsGap(i))
            {
                lastGap = i;
                if (width > limit * FullLine && LineBreaks.EndsPhrase(letters[i - 1].Rune, letter.Rune))
                    phrase = i;
            }
            width += letter.Advance * size;
            if (width <= limit || !style.Wrap || i == first || letter is { IsSpace: true })
                continue;
            fits &= lastGap > first;
            int next = phrase > first ? phrase : lastGap > first ? lastGap : i;
            Close(next);
            // The start of the new line may already hold several letters of a word, or words that had found room.
            for (int j = next; j <= i; j++)
            {
                width += letters[j].Advance * size;
                if (j > next && IsGap(j))
                    lastGap = j;
            }
        }
        Close(count);
        Size = new(widest, height);
        return fits && widest <= limit && (room.Size.Y <= 0 || height <= room.Size.Y + 0.01f);

        void Close(int end)
        {
            var line = LineOf(first, end, size);
            if (lines.Count > 0)
                height += (line.Ascent + line.Descent) * (style.LineSpacing - 1);
            height += line.Ascent + line.Descent;
            widest = Math.Max(widest, line.Width);
            lines.Add(line);
            first = lastGap = end;
            width = 0;
        }
    }

    /// <summary>Whether a line may end before this letter.</summary>
    private bool IsGap(int i)
    {
        ref readonly var former = ref letters[i - 1];
        ref readonly var letter = ref letters[i];
        return former.IsSpace && !letter.IsSpace && !IsAmountOfIcon(i)
            || former.Rune.Value == '-'
            || !letter.IsSpace && LineBreaks.Allows(former.Rune, letter.Rune) && !IsInWord(i);
    }

    /// <summary>A number stays with the picture of what it counts.</summary>
    private bool IsAmountOfIcon(int i) => i > 1 && letters[i - 2].Icon != null && Rune.IsDigit(letters[i].Rune);

    /// <summary>A few letters that stand by themselves, such as those of a button, rather get smaller than break.</summary>
    private bool IsInWord(int i)
    {
        int from = i, to = i;
        while (from > 0 && i - from <= LongestWord && letters[from - 1] is { IsSpace: false, IsBreak: false })
            from--;
        while (to < count && to - from <= LongestWord && letters[to] is { IsSpace: false, IsBreak: false })
            to++;
        return to - from <= LongestWord;
    }

    private Line LineOf(int first, int end, float size)
    {
        float width = 0, shown = 0, scale = 0;
        for (int i = first; i < end; i++)
        {
            width += letters[i].Advance * size;
            if (letters[i] is { IsSpace: false, IsBreak: false })
                shown = width;
            scale = Math.Max(scale, letters[i].Scale);
        }
        var (ascent, descent) = glyphs!.Metrics(style.Face);
        scale = (scale == 0 ? 1 : scale) * size;
        return new() { First = first, End = end, Width = shown, Ascent = ascent * scale, Descent = descent * scale };
    }

    private void Place()
    {
        var shares = style.Align.Shares();
        float top = room.Min.Y + (room.Size.Y - Size.Y) * shares.Y + Size.Y;
        for (int row = 0; row < lines.Count; row++)
        {
            var line = lines[row];
            float spacing = row == 0 ? 0 : (line.Ascent + line.Descent) * (style.LineSpacing - 1);
            line.Baseline = top - spacing - line.Ascent;
            line.Start = room.Min.X + (room.Size.X - line.Width) * shares.X;
            line.Size = FontSize;
            lines[row] = line;
            top = line.Baseline - line.Descent;
            float x = line.Start;
            for (int i = line.First; i < line.End; i++)
            {
                ref var letter = ref letters[i];
                letter.Pen = new(x, line.Baseline);
                x += letter.Advance * FontSize;
                if (letter.Icon != null || letter.IsBreak || letter.IsSpace)
                    continue;
                float size = FontSize * letter.Scale;
                letter.Fill = glyphs!.Get(letter.Face, size, 0, letter.Rune);
                letter.Back = style.Outline > 0 ? glyphs.Get(letter.Face, size, style.Outline, letter.Rune) : letter.Fill;
            }
        }
    }

    private void DrawPass(DrawList list, in Matrix3x2 matrix, in Look look, Pass pass)
    {
        var shift = pass == Pass.Shadow ? style.Shadow * FontSize : default;
        for (int i = 0; i < Math.Min(count, ShownLetters); i++)
        {
            ref readonly var letter = ref letters[i];
            if (letter.Icon != null)
            {
                if (pass == Pass.Fill)
                    DrawIcon(list, matrix, look, letter);
                continue;
            }
            var glyph = pass == Pass.Fill ? letter.Fill : letter.Back;
            if (glyph?.Region is not { } region)
                continue;
            float size = FontSize * letter.Scale;
            var corner = letter.Pen + shift + glyph.Offset * size;
            var extent = glyph.Size * size;
            var min = new Vector2(corner.X, corner.Y - extent.Y);
            var max = new Vector2(corner.X + extent.X, corner.Y);
            if (pass == Pass.Fill)
                list.Quad(region, matrix, min, max, look with { Color = (letter.Color ?? style.Color) * look.Color });
            else
                list.Quad(region, matrix, min, max, look);
        }
    }

    private void DrawIcon(DrawList list, in Matrix3x2 matrix, in Look look, in Letter letter)
    {
        float size = FontSize * letter.Scale;
        var extent = new Vector2(letter.Advance * FontSize, IconHeight * size);
        // Its middle lies at the middle of the capital letters.
        var min = letter.Pen + new Vector2(0, 0.36f * size - extent.Y / 2);
        PictureQuads.Draw(list, letter.Icon!, matrix, min, min + extent, 1, new(Amount: 1), look);
    }

    private enum Pass
    {
        Shadow,
        Outline,
        Fill,
    }

    private struct Letter
    {
        public Rune Rune;
        public int Index;
        public FontFace Face;
        public float Scale;
        public Color? Color;
        public Picture? Icon;

        /// <summary>As a share of the font size.</summary>
        public float Advance;
        public Vector2 Pen;
        public Glyph? Fill;
        public Glyph? Back;

        public readonly bool IsBreak => Rune.Value == '\n';

        public readonly bool IsSpace => Rune.Value == ' ' && Icon == null;
    }

    private struct Line
    {
        public int First;
        public int End;
        public float Width;
        public float Ascent;
        public float Descent;
        public float Baseline;
        public float Start;
        public float Size;

        public readonly float WidthBefore(Letter[] letters, int letter)
        {
            float width = 0;
            for (int i = First; i < letter; i++)
                width += letters[i].Advance * Size;
            return width;
        }
    }
}
