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
        var screens = Files(game, "screens").SelectMany(file => Regex.Matches(File.ReadAllText(file), @"^(?:public |internal )(?:\w+ )*class (\w+)", RegexOptions.Multiline)).Select(found => found.Groups[1].Value).ToHashSet();
        Assert.Contains(nameof(HomePanelController), screens);
        Assert.Empty(
            from folder in (string[])["core", "economy", "net", "progress", "save", "social", "squad"]
            from file in Files(game, folder)
            from line in File.ReadLines(file)
            let code = line.Split("//")[0]
            from Match word in Regex.Matches(code, @"\w+")
            where screens.Contains(word.Value)
            select $"{Path.GetFileName(file)}: {line.Trim()}");
    }

    private static string[] Files(string game, string folder) => Directory.GetFiles(Path.Combine(game, folder), "*.cs", SearchOption.AllDirectories);
}
