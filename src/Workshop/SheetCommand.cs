using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;
using CsvHelper;

namespace Cindertide.Workshop;

/// <summary>Takes cells out of a designer's spreadsheet, for the tables below assets/data.</summary>
internal static partial class SheetCommand
{
    private const string Usage =
        """
        usage: workshop sheet SOURCE [--from A1] [--to I100] [--by rows|columns] [-o FILE]
          SOURCE   a table as comma-separated text: a file, or the address (https) at which the spreadsheet publishes it
          --from   the upper left cell, --to the lower right one; without it all that is there
          --by     what each list holds (default rows)
          -o       otherwise the lists are printed, as JSON
        """;

    private static readonly JsonSerializerOptions readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static int Run(string[] args)
    {
        var words = new Words(args, Usage, "--from", "--to", "--by", "-o");
        var from = words.Read("--from", (Column: 0, Row: 0), (text, _) => CellOf(text));
        var to = words.Read("--to", (Column: int.MaxValue, Row: int.MaxValue), (text, _) => CellOf(text));
        string by = words.Text("--by", "rows"), output = words.Text("-o");
        if (words.Name == "" || by is not ("rows" or "columns"))
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        List<string[]> cells;
        try
        {
            using var text = Open(words.Name);
            cells = Cut(Read(text), from, to);
        }
        catch (Exception error) when (error is IOException or HttpRequestException or TaskCanceledException or UnauthorizedAccessException or CsvHelperException)
        {
            Console.Error.WriteLine($"{words.Name} cannot be read: {error.Message}");
            return 1;
        }
        if (by == "columns")
            cells = [.. Enumerable.Range(0, cells.Select(row => row.Length).DefaultIfEmpty().Max()).Select(column => cells.Select(row => row.ElementAtOrDefault(column) ?? "").ToArray())];
        string json = "[\n" + string.Join(",\n", cells.Select(line => "  " + JsonSerializer.Serialize(line, readable))) + "\n]\n";
        if (output == "")
            Console.Write(json);
        else
            File.WriteAllText(output, json);
        return 0;
    }

    private static TextReader Open(string source)
    {
        if (!source.StartsWith("https://", StringComparison.OrdinalIgnoreCase))
            return new StreamReader(source);
        using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(30) };
        return new StringReader(client.GetStringAsync(new Uri(source)).GetAwaiter().GetResult());
    }

    private static IEnumerable<string[]> Read(TextReader text)
    {
        using var parser = new CsvParser(text, CultureInfo.InvariantCulture);
        while (parser.Read())
            yield return parser.Record ?? [];
    }

    private static List<string[]> Cut(IEnumerable<string[]> rows, (int Column, int Row) from, (int Column, int Row) to) =>
        [.. rows.Where((_, row) => row >= from.Row && row <= to.Row).Select(row => row.Where((_, column) => column >= from.Column && column <= to.Column).ToArray())];

    /// <summary>"B3" is the second column of the third row; both count from 0 here.</summary>
    private static (int Column, int Row) CellOf(string name)
    {
        if (Cell().Match(name) is not { Success: true } cell)
            throw new FormatException($"{name} is no cell");
        return (cell.Groups[1].Value.ToUpperInvariant().Aggregate(0, (number, letter) => number * 26 + letter - 'A' + 1) - 1, int.Parse(cell.Groups[2].Value, CultureInfo.InvariantCulture) - 1);
    }

    [GeneratedRegex("^([A-Za-z]{1,3})([1-9][0-9]{0,6})$")]
    private static partial Regex Cell();
}
