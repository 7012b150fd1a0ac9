using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class BattleModeTests
{
    /// <summary>Who behaves differently in a mode asks <see cref="BattleMode.Current"/>, so that a new mode is one class and one record.</summary>
    [Fact]
    public void OnlyTheModesKnowTheirNames()
    {
        string game = Path.Combine(Path.GetDirectoryName(ProgramFolders.Assets), "src", "Game");
        var compared = new Regex(@"GameSetting\.gamePlayMode\s*(==|!=|is\b|switch\b)|switch\s*\(GameSetting\.gamePlayMode");
        var files = Directory.EnumerateFiles(game, "*.cs", SearchOption.AllDirectories).Where(file => !file.Contains(Path.Combine("battle", "modes"))).ToList();
        Assert.True(files.Count > 100);
        Assert.Empty(files.Where(file => compared.IsMatch(File.ReadAllText(file))).Select(Path.GetFileName));
    }

    [Fact]
    public void EachModeHasRulesOfItsOwn()
    {
        using var world = new World(1);
        DataManager.Instance = new();
        foreach (var mode in Enum.GetValues<GamePlayMode>().Except([GamePlayMode.None, GamePlayMode.SubStoryMap, GamePlayMode.TestGamePlay]))
            Assert.Equal(mode, Assets.Load<GamePlayModeInfo>(BattleMode.Of(mode).Rules).gameplayMode);
        Assert.Throws<InvalidOperationException>(() => BattleMode.Of(GamePlayMode.None));
        Assert.Empty(world.Log.Errors);
    }
}
