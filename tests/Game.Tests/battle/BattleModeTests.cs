/*
 * Checks that what differs between game modes stays with the modes and has the expected values.
 * One test reads the game's sources as text and finds comparisons of the current mode outside the
 * modes' own folder. The others look at revives, rules, kinds of story map and the strength of the
 * tower. These first make a World and a new DataManager, because mode, map and save are reached
 * through static members.
 */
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
        // Comparing, matching and switching on the mode are found, while a plain assignment with a
        // single equals sign is not.
        var compared = new Regex(@"GameSetting\.gamePlayMode\s*(==|!=|is\b|switch\b)|switch\s*\(GameSetting\.gamePlayMode");
        var files = Directory.EnumerateFiles(game, "*.cs", SearchOption.AllDirectories).Where(file => !file.Contains(Path.Combine("battle", "modes"))).ToList();
        // Without this, a search that found no files would pass the check below with nothing
        // examined.
        Assert.True(files.Count > 100);
        Assert.Empty(files.Where(file => compared.IsMatch(File.ReadAllText(file))).Select(Path.GetFileName));
    }

    [Theory]
    [InlineData(GamePlayMode.StoryMode, 2, 10, true)]
    [InlineData(GamePlayMode.Endless, 1, 10, true)]
    [InlineData(GamePlayMode.TowerOfTrials, 1, 10, false)]
    [InlineData(GamePlayMode.SubmarineVolcano, 2, 20, false)]
    public void AFallenShipComesBackAsItsModeSays(GamePlayMode mode, int times, int price, bool canBeFree)
    {
        using var world = new World(1);
        DataManager.Instance = new();
        BattleSetup.Story(0);
        var revives = BattleMode.Of(mode).Revives;
        Assert.Equal((times, price, canBeFree), (revives.Times, revives.Prices[0], revives.CanBeFree));
    }

    /// <summary>
    /// An extra map of -1 means none is chosen. 0 is already a real extra stage, so it must not be
    /// taken for "none".
    /// </summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, -1, true, false)]
    [InlineData(GamePlayMode.StoryMode, 0, false, true)]
    [InlineData(GamePlayMode.Endless, -1, false, false)]
    public void AnExtraStageIsNoMapOfTheStory(GamePlayMode mode, int extraMap, bool isStory, bool isExtra)
    {
        using var world = new World(1);
        DataManager.Instance = new();
        GameSetting.gamePlayMode = mode;
        DataManager.Instance.storyModeData.currentExtraMapSelected = extraMap;
        Assert.Equal((isStory, isExtra), (GameSetting.IsPlayingStoryMode(), GameSetting.IsPlayingStoryExtraStage()));
    }

    [Fact]
    public void EachModeHasRulesOfItsOwn()
    {
        using var world = new World(1);
        DataManager.Instance = new();
        // Modes are listed by what is left out, so a new enum value is tested at once and needs
        // rules that name it. Two modes cannot share one asset, since it holds a single mode.
        foreach (var mode in Enum.GetValues<GamePlayMode>().Except([GamePlayMode.None, GamePlayMode.SubStoryMap, GamePlayMode.TestGamePlay]))
            Assert.Equal(mode, Assets.Load<GamePlayModeInfo>(BattleMode.Of(mode).Rules).gameplayMode);
        Assert.Throws<InvalidOperationException>(() => BattleMode.Of(GamePlayMode.None));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Its foes keep up with the player, and each floor has tougher ones.</summary>
    [Fact]
    public void TheTowerIsTougherFromFloorToFloor()
    {
        using var world = new World(1);
        DataManager.Instance = new();
        BattleSetup.Story(40);
        GameSetting.gamePlayMode = GamePlayMode.TowerOfTrials;
        float won = LevelOf(DataManager.Instance.storyModeData.MapInfoAt(39));
        var tower = GameInformation.instance.mapTowerOfTrialsInfo;
        // The first map of a floor stands for the whole floor. Dividing by the level of story map
        // 39 keeps the order and lets the first floor be compared with 1.
        var shares = tower.poolIdInfo.ConvertAll(floor => LevelOf(tower.listMapInfo[floor.mapId[0]]) / won);
        Assert.True(shares[0] > 1);
        // This holds only if the shares rise strictly: 1.2, 1.2, 1.5 would lose a value, and 1.5,
        // 1.2 would change places.
        Assert.Equal(shares.Distinct().Order(), shares);

        static float LevelOf(MapInfo map) => map.mapDetail.hpLevelGenerator.GetCurrentHpLevelRemote(1);
    }
}
