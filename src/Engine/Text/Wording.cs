namespace Cindertide.Engine;

/// <summary>
/// What a text says. Numbers that change all the time are written into it letter by letter, as each would be a string of
/// its own otherwise.
/// </summary>
internal struct Wording
{
    private string? text;
    private char[]? letters;
    private int count;

    public string Text => text ??= new(Letters);

    public readonly ReadOnlySpan<char> Letters => text != null ? text : letters.AsSpan(0, count);

    public readonly bool IsWritten => text == null;

    /// <summary>False when it said so already.</summary>
    public bool Set(string value)
    {
        if (Letters.SequenceEqual(value))
            return false;
        (text, count) = (value, 0);
        return true;
    }

    /// <summary>False when it said so already.</summary>
    public bool Write(ReadOnlySpan<char> value)
    {
        if (Letters.SequenceEqual(value))
            return false;
        if (letters == null || value.Length > letters.Length)
            letters = new char[Math.Max(value.Length, 16)];
        value.CopyTo(letters);
        (text, count) = (null, value.Length);
        return true;
    }
}
