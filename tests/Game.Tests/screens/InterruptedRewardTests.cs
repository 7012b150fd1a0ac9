using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The program is killed somewhere between the end of a battle and the home screen, and started again.</summary>
public sealed class InterruptedRewardTests
{
    private readonly string folder = TestFolder.New();

    /// <summary>What can be won or lost.</summary>
    private static (int, int, int, int, int, int) Belongings
    {
        get
        {
            var save = DataManager.Instance;
            var player = save.playerData;
            return (player.gold, player.diamond, player.level, player.exp, save.petData.listPetDetail.Count, save.storyModeData.currentMap);
        }
    }

    [Fact]
    public void NothingIsLostAndNothingIsPaidTwice()
    {
        var saves = new List<string>();
        var (before, after) = PlayAndKeepSaves(saves);
        Assert.NotEqual(before, after);
        Assert.True(saves.Count >= 2);
        bool isWon = false;
        foreach (string saved in saves)
        {
            var found = Restart(saved);
            isWon |= found != before;
            Assert.Equal(isWon ? after : before, found);
        }
        Assert.True(isWon);
    }

    private ((int, int, int, int, int, int) Before, (int, int, int, int, int, int) After) PlayAndKeepSaves(List<string> saves)
    {
        using var world = new World(seed: 1);
        DataManager.Init(folder);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.RunUntil(() => MainMenuScreenController.instance.completedStartIe);
        var before = Belongings;
        BattleStart.Story(0);
        world.WaitForBattle();
        DataManager.Save(saveInBackground: false, forceSave: true);
        DateTime last = default;

        var battle = GamePlayManager.instance;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.SetUpEndGame(isWin: true);
        RunAndKeep(() => battle.panelResult.IsAsking);
        battle.panelResult.GoHome();
        RunAndKeep(() => Scenes.Current == Constant.SCENENAME_MainMenu && PopupManager.Instance.HasActivePopup);
        PopupManager.Instance.CloseAll();
        RunAndKeep(() => MainMenuScreenController.instance.completedStartIe);
        DataManager.Save(saveInBackground: false, forceSave: true);
        Keep();
        return (before, Belongings);

        void RunAndKeep(Func<bool> until) => world.RunUntil(() =>
        {
            Keep();
            return until();
        });

        void Keep()
        {
            var written = File.GetLastWriteTimeUtc(Path.Combine(folder, DataManager.fileName));
            if (written == last)
                return;
            last = written;
            string copy = TestFolder.New();
            foreach (string file in Directory.GetFiles(folder))
                File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
            saves.Add(copy);
        }
    }

    private static (int, int, int, int, int, int) Restart(string saved)
    {
        using var world = new World(seed: 2);
        DataManager.Init(saved);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        for (int i = 0; i < 300; i++)
        {
            world.Frame();
            if (i % 60 == 59)
                PopupManager.Instance.CloseAll();
        }
        Assert.True(MainMenuScreenController.instance.completedStartIe);
        return Belongings;
    }
}
