using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;

namespace Cindertide.Engine;

/// <summary>
/// Nothing stands for a JSON null that is written out. A field that is absent has no node at all.
/// </summary>
public enum DataKind
{
    Nothing,
    Text,
    Number,
    Flag,
    List,
    Fields,
}

/// <summary>
/// A value of a JSON file that knows its file and line, so that a mistake can be shown where it was made. Comments and
/// trailing commas are welcome. Code can write one too: texts, numbers, flags and points are taken as they are, [a, b] is a
/// list, <see cref="DataFields"/> an object.
/// </summary>
[CollectionBuilder(typeof(DataNode), nameof(ListOf))]
public sealed class DataNode
{
    private static readonly JsonReaderOptions options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private DataNode(DataKind kind, string file, int line)
    {
        Kind = kind;
        File = file;
        Line = line;
    }

    public DataKind Kind { get; }

    public string File { get; private set; }

    public int Line { get; }

    /// <summary>Of a text, a number (as written) or a flag.</summary>
    public string Text { get; private init; } = "";

    public IReadOnlyList<DataNode> Items { get; private init; } = [];

    /// <summary>In the order of the file.</summary>
    public IReadOnlyList<KeyValuePair<string, DataNode>> Fields { get; private init; } = [];

    /// <summary>
    /// Compares exactly, upper and lower case included, and walks the list from the start. A
    /// missing name gives null, as does any name on a node that is not an object, because its
    /// Fields are empty; a field written as null gives a node of kind Nothing.
    /// </summary>
    public DataNode? this[string name]
    {
        get
        {
            foreach (var (key, value) in Fields)
            {
                if (key == name)
                    return value;
            }
            return null;
        }
    }

    public string Place => $"{File}:{Line}";

    /// <summary>Throws a <see cref="FormatException"/> that names file and line.</summary>
    public static DataNode Parse(string file, ReadOnlySpan<byte> json)
    {
        // The reader refuses a byte order mark, so it is cut off first. Token positions then count
        // from the shortened span, which is the one that Read also gets.
        if (json.StartsWith(Encoding.UTF8.Preamble))
            json = json[Encoding.UTF8.Preamble.Length..];
        var reader = new Utf8JsonReader(json, options);
        var lines = new LineCounter();
        try
        {
            reader.Read();
            var node = Read(ref reader, file, json, ref lines);
            // One more step past the value makes the reader complain about anything that follows
            // it, such as a second object.
            reader.Read();
            return node;
        }
        catch (JsonException error)
        {
            string reason = error.Message.Split(" LineNumber:")[0];
            throw new FormatException($"{file}:{error.LineNumber + 1}: {reason}");
        }
    }

    public static DataNode Parse(string file, string json) => Parse(file, Encoding.UTF8.GetBytes(json));

    /// <summary>
    /// A null text becomes no node, and DataFields leaves out a field that is set to null.
    /// </summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static implicit operator DataNode?(string? text) => text == null ? null : new(DataKind.Text, "", 0) { Text = text };

    public static implicit operator DataNode(bool flag) => new(DataKind.Flag, "", 0) { Text = flag ? "true" : "false" };

    /// <summary>
    /// The invariant culture keeps the point as decimal sign on every machine: 1.5 is always "1.5",
    /// as JSON writes it.
    /// </summary>
    public static implicit operator DataNode(float number) => new(DataKind.Number, "", 0) { Text = number.ToString(CultureInfo.InvariantCulture) };

    public static implicit operator DataNode(Vector2 point) => [point.X, point.Y];

    /// <summary>
    /// The node holds the same list as the DataFields, so a field set there later shows up here
    /// too.
    /// </summary>
    public static implicit operator DataNode(DataFields fields) => new(DataKind.Fields, "", 0) { Fields = fields.All };

    /// <summary>
    /// Collection expressions such as [a, b] end here. The items are copied because the span may
    /// not outlive the call.
    /// </summary>
    public static DataNode ListOf(ReadOnlySpan<DataNode> items) => new(DataKind.List, "", 0) { Items = items.ToArray() };

    public IEnumerator<DataNode> GetEnumerator() => Items.GetEnumerator();

    /// <summary>Tells where a node that code wrote comes from.</summary>
    internal DataNode From(string origin)
    {
        // Changes the nodes in place and overwrites the file of the whole subtree, while lines
        // stay as they are. A node used in two trees bears the origin that was set last.
        File = origin;
        foreach (var item in Items)
            item.From(origin);
        foreach (var (_, value) in Fields)
            value.From(origin);
        return this;
    }

    /// <summary>A value that stands within a text of this node.</summary>
    public DataNode Part(string text)
    {
        // Guesses the kind from the spelling: "true" is a flag, "2.5" a number, "Red" and also
        // "True" a text.
        var kind = text is "true" or "false" ? DataKind.Flag
            : double.TryParse(text, CultureInfo.InvariantCulture, out _) ? DataKind.Number
            : DataKind.Text;
        return new(kind, File, Line) { Text = text };
    }

    /// <summary>The same place in the file with other fields.</summary>
    public DataNode With(List<KeyValuePair<string, DataNode>> fields) => new(DataKind.Fields, File, Line) { Fields = fields };

    public DataNode With(List<DataNode> items) => new(DataKind.List, File, Line) { Items = items };

    public override string ToString() => Kind switch
    {
        DataKind.Text => $"\"{Text}\"",
        DataKind.Number or DataKind.Flag => Text,
        DataKind.List => "a list",
        DataKind.Fields => "an object",
        _ => "null",
    };

    private static DataNode Read(ref Utf8JsonReader reader, string file, ReadOnlySpan<byte> json, ref LineCounter lines)
    {
        // Taken before any child is read, since the reader moves on and the counter cannot go
        // back.
        int line = lines.At(json, (int)reader.TokenStartIndex);
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var fields = new List<KeyValuePair<string, DataNode>>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    string name = reader.GetString()!;
                    int nameLine = lines.At(json, (int)reader.TokenStartIndex);
                    // Exact comparison: "Size" next to "size" passes. The report names the line of
                    // the second one.
                    if (fields.Exists(field => field.Key == name))
                        throw new FormatException($"{file}:{nameLine}: \"{name}\" stands here twice");
                    // Steps from the name to its value. Read expects the reader on the first token
                    // of a value and leaves it on the last, so the loop's next step finds the
                    // following name or the end.
                    reader.Read();
                    fields.Add(new(name, Read(ref reader, file, json, ref lines)));
                }
                return new(DataKind.Fields, file, line) { Fields = fields };
            case JsonTokenType.StartArray:
                var items = new List<DataNode>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    items.Add(Read(ref reader, file, json, ref lines));
                return new(DataKind.List, file, line) { Items = items };
            case JsonTokenType.String:
                return new(DataKind.Text, file, line) { Text = reader.GetString()! };
            case JsonTokenType.Number:
                // Kept as written, so 1.50 stays "1.50" and nothing is rounded before the wanted
                // type is known.
                return new(DataKind.Number, file, line) { Text = Encoding.ASCII.GetString(reader.ValueSpan) };
            case JsonTokenType.True or JsonTokenType.False:
                return new(DataKind.Flag, file, line) { Text = reader.TokenType == JsonTokenType.True ? "true" : "false" };
            default:
                return new(DataKind.Nothing, file, line);
        }
    }

    /// <summary>Tokens come in order, so the line breaks between two of them are counted once.</summary>
    private struct LineCounter
    {
        private int counted;
        private int line;

        public int At(ReadOnlySpan<byte> json, int position)
        {
            // Counts only the stretch since the last call, so a position before the previous one
            // would throw. With two line breaks before a token the result is 3.
            line += json[counted..position].Count((byte)'\n');
            counted = position;
            return line + 1;
        }
    }
}
