using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Rules decide, screens show: rules that called screens could not be played without them.</summary>
public class LayerTests
{
    [Fact]
    public void RulesNameNoScreen()
    {
        string game = Path.Combine(ProgramFolders.Assets, "..", "src", "Game");
        string[] rules = [.. ((string[])["core", "economy", "net", "progress", "save", "social", "squad"]).SelectMany(folder => Files(game, folder))];
        // What a class of the rules shows can stand beside the screens, in a part of its own. Deals are called "Opening" as well.
        var screens = Classes([.. Files(game, "screens"), .. Files(game, "ui")]).Append(nameof(LoadingCanvas))
            .Except(Classes([.. rules, .. Files(game, "data")])).Except([nameof(Opening)]).ToHashSet();
        Assert.Superset(new HashSet<string> { nameof(HomePanelController), nameof(PopupManager) }, screens);
        Assert.Empty(
            from file in rules
            from line in File.ReadLines(file)
            let code = line.Split("//")[0]
            from Match word in Regex.Matches(code, @"\w+")
            where screens.Contains(word.Value)
            select $"{Path.GetFileName(file)}: {line.Trim()}");
    }

    private static IEnumerable<string> Classes(string[] files) =>
        files.SelectMany(file => Regex.Matches(File.ReadAllText(file), @"^(?:public |internal )(?:\w+ )*class (\w+)", RegexOptions.Multiline)).Select(found => found.Groups[1].Value);

    private static string[] Files(string game, string folder) => Directory.GetFiles(Path.Combine(game, folder), "*.cs", SearchOption.AllDirectories);
}
