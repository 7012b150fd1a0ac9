using System.Numerics;

namespace Cindertide.Engine;

public enum TextKind
{
    Any,
    Digits,
    Number,

    /// <summary>Letters, digits, blanks and the signs that names have.</summary>
    Name,
    Email,

    /// <summary>Shown as dots, never copied.</summary>
    Password,
}

/// <summary>A line, or several, that the player writes.</summary>
public sealed class TextField : Selectable, IDragTarget, IClickTarget
{
    public Action<string>? Changed;

    /// <summary>Enter was pressed.</summary>
    public Action<string>? Submitted;

    /// <summary>The player went on to something else.</summary>
    public Action<string>? Ended;

    public TextKind Kind;

    /// <summary>The most characters that it takes; 0 is any length.</summary>
    public int MaxLength;

    public bool SeveralLines;

    /// <summary>Has the last word on each character.</summary>
    public Func<char, bool>? Filter;

    private Text? written;

    /// <summary>What it shows while nothing is written.</summary>
    private SceneObject? hint;

    private string content = "";
    private int caret;
    private int anchor;

    /// <summary>It is part of the content, and selected, so that what comes next takes its place.</summary>
    private string draft = "";

    private TextMarks? marks;
    private double caretSince;

    public string Content
    {
        get => content;
        set => Write(Clean(value), tell: true);
    }

    public bool IsFocused => World.Get<KeyFocus>().Current == this;

    public int Caret => caret;

    public string Selection => content[Math.Min(caret, anchor)..Math.Max(caret, anchor)];

    internal override bool WantsText => true;

    internal (int From, int To) Selected => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    internal bool ShowsCaret => IsFocused && (World.Clock.RealNow - caretSince) % 1 < 0.55;

    internal TextLayout? Layout => written?.Arranged();

    public void SetSilently(string value) => Write(Clean(value), tell: false);

    public void Focus() => World.Get<KeyFocus>().Set(this);

    public void Select(int from, int to)
    {
        anchor = Math.Clamp(from, 0, content.Length);
        MoveCaret(to, keepAnchor: true);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (written != null && marks == null)
        {
            var place = new SceneObject("Marks", written.Object.Parent);
            place.SiblingIndex = written.Object.SiblingIndex;
            marks = new TextMarks(this, written.Object);
            place.Add(marks);
            marks.Frame.Fill();
        }
        Show();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!IsUsable)
            return;
        SettleDraft();
        int index = IndexAt(pointer.Position);
        if (pointer.Clicks == 2)
            Select(WordEdge(index, -1), WordEdge(index, 1));
        else if (pointer.Clicks > 2)
            Select(0, content.Length);
        else
            MoveCaret(index, keepAnchor: World.Get<Input>() is var input && (input.IsHeld(Key.LeftShift) || input.IsHeld(Key.RightShift)));
    }

    public void OnPointerClick(PointerEvent pointer) { }

    public void OnBeginDrag(PointerEvent pointer) { }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsFocused)
            MoveCaret(IndexAt(pointer.Position), keepAnchor: true);
    }

    public void OnEndDrag(PointerEvent pointer) { }

    internal override void GainFocus() => caretSince = World.Clock.RealNow;

    internal override void LoseFocus()
    {
        SettleDraft();
        anchor = caret;
        Ended?.Invoke(content);
    }

    internal override bool TakeKey(Key key) => key is Key.Left or Key.Right || SeveralLines;

    internal override void Activate()
    {
        if (SeveralLines)
            Insert("\n");
        else
            Submitted?.Invoke(content);
    }

    internal override void TakeText(Input input)
    {
        bool shift = input.IsHeld(Key.LeftShift) || input.IsHeld(Key.RightShift);
        bool control = input.IsHeld(Key.LeftControl) || input.IsHeld(Key.RightControl);
        if (control)
            TakeShortcut(input);
        string[] typed = input.Text.Split(Input.Back);
        for (int i = 0; i < typed.Length; i++)
        {
            if (i > 0)
                Erase(control ? WordEdge(caret, -1) : caret - 1);
            if (control || typed[i].Length == 0)
                continue;
            Insert(typed[i]);
            draft = "";
        }
        if (input.Draft != draft)
        {
            int from = Selected.From;
            Insert(draft = input.Draft);
            Select(draft == "" ? caret : from, caret);
        }
        if (input.IsTyped(Key.Delete))
            Erase(control ? WordEdge(caret, 1) : caret + 1);
        if (input.IsTyped(Key.Left))
            MoveCaret(!shift && caret != anchor ? Selected.From : control ? WordEdge(caret, -1) : caret - 1, shift);
        if (input.IsTyped(Key.Right))
            MoveCaret(!shift && caret != anchor ? Selected.To : control ? WordEdge(caret, 1) : caret + 1, shift);
        if (input.IsTyped(Key.Home))
            MoveCaret(0, shift);
        if (input.IsTyped(Key.End))
            MoveCaret(content.Length, shift);
        if (SeveralLines && (input.IsTyped(Key.Up) || input.IsTyped(Key.Down)) && Layout is { } layout)
        {
            var place = layout.CaretAt(caret);
            MoveCaret(layout.IndexAt(place.Center + new Vector2(0, input.IsTyped(Key.Up) ? place.Size.Y : -place.Size.Y)), shift);
        }
    }

    private protected override void ShowRole(string shown) { }

    private void TakeShortcut(Input input)
    {
        if (input.IsPressed(Key.A))
            Select(0, content.Length);
        bool cuts = input.IsPressed(Key.X);
        if ((cuts || input.IsPressed(Key.C)) && caret != anchor && Kind != TextKind.Password)
            input.WriteClipboard(Selection);
        if (cuts)
            Insert("");
        if (input.IsPressed(Key.V))
            Insert(input.ReadClipboard());
    }

    private void SettleDraft()
    {
        if (draft == "")
            return;
        anchor = caret;
        var input = World.Get<Input>();
        input.ForgetDraft();
        input.Draft = draft = "";
    }

    /// <summary>In place of what is selected.</summary>
    private void Insert(string text)
    {
        var (from, to) = Selected;
        if (from > 0 && text.Length > 0 && VietnameseTones.Join(content[from - 1], text[0]) is { } joined)
        {
            text = joined + text[1..];
            from--;
        }
        string added = Clean(text, content.Length - (to - from));
        if (added.Length == 0 && (text.Length > 0 || from == to))
            return;
        caret = anchor = from + added.Length;
        Write(string.Concat(content.AsSpan(0, from), added, content.AsSpan(to)), tell: true);
    }

    private void Erase(int to)
    {
        if (caret == anchor)
            anchor = Math.Clamp(to, 0, content.Length);
        // Both halves of a letter outside the basic plane go together.
        if (anchor > 0 && anchor < content.Length && char.IsLowSurrogate(content[anchor]))
            anchor += Math.Sign(anchor - caret);
        Insert("");
    }

    private string Clean(string? text, int alreadyWritten = 0)
    {
        var clean = new System.Text.StringBuilder();
        for (int i = 0; i < text?.Length; i++)
        {
            char letter = Kind is TextKind.Any or TextKind.Password ? text[i] : Narrow(text[i]);
            if (clean.Length > 0 && VietnameseTones.Join(clean[^1], letter) is { } joined)
            {
                clean[^1] = joined;
                continue;
            }
            if (MaxLength > 0 && alreadyWritten + clean.Length >= MaxLength)
                break;
            if (IsAllowed(letter, isLetter: char.IsLetterOrDigit(text, i > 0 && char.IsSurrogatePair(text, i - 1) ? i - 1 : i)) && Filter?.Invoke(letter) != false)
                clean.Append(letter);
        }
        if (clean.Length > 0 && char.IsHighSurrogate(clean[^1]))
            clean.Length--;
        return clean.ToString();
    }

    /// <summary>Japanese and Chinese keyboards write digits, Latin letters and blanks as broad as their own letters.</summary>
    private static char Narrow(char letter) => letter switch
    {
        >= '\uFF01' and <= '\uFF5E' => (char)(letter - '\uFF01' + '!'),
        '\u3000' => ' ',
        _ => letter,
    };

    /// <param name="isLetter">With the other half, where it is one. Small pictures are none: not every system can draw them.</param>
    private bool IsAllowed(char letter, bool isLetter) => Kind switch
    {
        _ when letter == '\n' => SeveralLines,
        _ when char.IsControl(letter) => false,
        TextKind.Digits => char.IsAsciiDigit(letter),
        TextKind.Number => char.IsAsciiDigit(letter) || letter is '.' or '-',
        TextKind.Name => isLetter || letter is ' ' or '_' or '-' or '.' or '\'',
        TextKind.Email => char.IsAsciiLetterOrDigit(letter) || "@.!#$%&'*+/=?^_`{|}~-".Contains(letter),
        _ => true,
    };

    private void Write(string value, bool tell)
    {
        if (content != value)
        {
            content = value;
            caret = Math.Min(caret, content.Length);
            anchor = Math.Min(anchor, content.Length);
            Show();
            if (tell)
                Changed?.Invoke(content);
        }
        MoveCaret(caret, keepAnchor: true);
    }

    private void MoveCaret(int index, bool keepAnchor)
    {
        int before = caret;
        caret = Math.Clamp(index, 0, content.Length);
        if (caret > 0 && caret < content.Length && char.IsLowSurrogate(content[caret]))
            caret += caret > before ? 1 : -1;
        if (!keepAnchor)
            anchor = caret;
        caretSince = World.Clock.RealNow;
        KeepCaretInSight();
    }

    private int WordEdge(int index, int direction)
    {
        index = Math.Clamp(index, 0, content.Length);
        if (direction < 0)
        {
            while (index > 0 && char.IsWhiteSpace(content[index - 1]))
                index--;
            while (index > 0 && !char.IsWhiteSpace(content[index - 1]))
                index--;
        }
        else
        {
            while (index < content.Length && !char.IsWhiteSpace(content[index]))
                index++;
            while (index < content.Length && char.IsWhiteSpace(content[index]))
                index++;
        }
        return index;
    }

    private int IndexAt(Vector2 world) => written == null ? 0 : Math.Min(content.Length, Layout!.IndexAt(written.Object.ToLocal(world)));

    private void Show()
    {
        if (hint != null)
            hint.Active = content.Length == 0;
        if (written == null)
            return;
        written.IsWritten = true;
        written.Wrap = SeveralLines;
        written.Content = Kind == TextKind.Password ? new string('•', content.Length) : content;
    }

    /// <summary>A line that is longer than its room moves sideways below the caret.</summary>
    private void KeepCaretInSight()
    {
        if (written == null || SeveralLines || written.Object.Parent?.Frame is not { } room)
            return;
        float at = Layout!.CaretAt(caret).Min.X + written.Object.LocalPosition.X;
        float shift = Math.Max(0, room.Min.X - at) + Math.Min(0, room.Max.X - 2 - at);
        written.Object.LocalPosition += new Vector2(shift, 0);
        if (content.Length == 0)
            written.Frame.X = 0;
    }
}

/// <summary>The caret and what is selected, drawn behind the text of a field.</summary>
internal sealed class TextMarks(TextField field, SceneObject text) : Graphic
{
    private static readonly Color selectionColor = Color.Parse("#6C58C8");
    private static readonly Color caretColor = Color.Parse("#FFD65A");

    protected internal override void Draw(DrawList list)
    {
        TakesTouches = false;
        if (!field.IsFocused || field.Layout is not { } layout || World.Find<PictureSource>()?.Get(Image.Plain) is not { } plain)
            return;
        var (from, to) = field.Selected;
        for (int start = from; start < to;)
        {
            // One box for each line that the selection touches.
            var first = layout.CaretAt(start);
            int end = start + 1;
            var last = layout.CaretAt(end);
            while (end < to && layout.CaretAt(end + 1) is var next && next.Min.Y == first.Min.Y)
            {
                last = next;
                end++;
            }
            if (last.Min.Y == first.Min.Y)
                Fill(list, plain, new(first.Min, last.Max), selectionColor);
            start = end;
        }
        if (!field.ShowsCaret)
            return;
        var caret = layout.CaretAt(field.Caret);
        Fill(list, plain, new(caret.Min - new Vector2(1.5f, 0), caret.Max + new Vector2(1.5f, 0)), caretColor);
    }

    private void Fill(DrawList list, Picture plain, Bounds box, Color color) =>
        PictureQuads.Draw(list, plain, text.Matrix, box.Min, box.Max, 1, new(Amount: 1), new(color), Blend.Normal);
}
