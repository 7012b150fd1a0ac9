using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A new player who does nothing but what the screen points at.</summary>
public sealed class TutorialTests : IDisposable
{
    private const int LongestBattle = 8 * 60 * Clock.FramesPerSecond;

    private readonly string folder = TestFolder.New();
    private World world;
    private Hand hand;

    public TutorialTests() => StartProgram(folder);

    public void Dispose() => world.Dispose();

    [Fact]
    public void FromTheLoginThroughTheFirstBattleToHome()
    {
        PassLogin(Constant.SCENENAME_GamePlay_Tutorial);
        var script = GameplayTutorialManager.instance.tutorialController;
        var steps = new List<TutorialStep>();
        PlayUntil(() =>
        {
            if (script.Alive() && (steps.Count == 0 || steps[^1] != script.currentStep))
                steps.Add(script.currentStep);
            return Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading;
        });
        Assert.Equal(script.listTutorialStep, steps);
        Assert.Equal(5, DataManager.Instance.playerData.specialSkillItem);

        StartAgain();
        PassLogin(Constant.SCENENAME_MainMenu);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Whoever leaves before there is a name begins again, with what a new player has.</summary>
    [Fact]
    public void AProgramClosedAtAnyStepBeginsTheBattleAgain()
    {
        PassLogin(Constant.SCENENAME_GamePlay_Tutorial);
        var script = GameplayTutorialManager.instance.tutorialController;
        var saves = new Dictionary<TutorialStep, string>();
        PlayUntil(() =>
        {
            if (DataManager.Instance.playerData.hasCreatedAccount)
                return true;
            if (saves.ContainsKey(script.currentStep))
                return false;
            DataManager.Save(saveInBackground: false, forceSave: true);
            string copy = saves[script.currentStep] = TestFolder.New();
            foreach (string file in Directory.GetFiles(folder))
                File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
            return false;
        });
        Assert.Equal(script.listTutorialStep.Distinct(), saves.Keys);
        var first = default((int, int, int, int));
        foreach (var (step, save) in saves)
        {
            world.Dispose();
            StartProgram(save);
            PassLogin(Constant.SCENENAME_GamePlay_Tutorial);
            var player = DataManager.Instance.playerData;
            var belongings = (player.gold, player.diamond, player.specialSkillItem, DataManager.Instance.petData.listPetDetail.Count);
            if (first == default)
                first = belongings;
            Assert.True(belongings == first, $"{step}: {belongings} in place of {first}");
            PlayUntil(() => GameplayTutorialManager.instance.tutorialController.currentStep == TutorialStep.BuyConsumableItem);
            Assert.Empty(world.Log.Errors);
        }
        // Who has signed in meanwhile goes by that name.
        ApplicationManager.SignIn("Maro", player => ApplicationManager.Link(player, _ => { }), null);
        PlayUntil(() => DataManager.Instance.playerData.hasCreatedAccount);
        Assert.Equal("Maro", DataManager.Instance.playerData.PlayerName);
    }

    private void StartProgram(string save)
    {
        world = new(seed: 1);
        hand = new(world);
        DataManager.Init(save);
    }

    private void StartAgain()
    {
        DataManager.Save(saveInBackground: false, forceSave: true);
        Assert.Empty(world.Log.Errors);
        world.Dispose();
        StartProgram(folder);
    }

    private void PassLogin(string next)
    {
        Scenes.LoadNow(Constant.SCENENAME_Login);
        hand.Wait(2);
        // Who comes for the first time is led on without a question.
        if (world.Root.Find("Login/Buttons/Play") is { ActiveInScene: true } play)
            hand.Click(play);
        world.RunUntil(() => Scenes.Current != Constant.SCENENAME_Login && !SceneLoader.Instance.isLoading);
        Assert.Equal(next, Scenes.Current);
    }

    private void PlayUntil(Func<bool> isSo)
    {
        world.Get<AutoPilot>();
        for (int i = 0; !isSo(); i++)
        {
            Assert.True(i < LongestBattle, $"The battle hangs at {GameplayTutorialManager.instance?.tutorialController.currentStep}");
            if (GameplayTutorialManager.instance?.tutorialController.focus is { Object.ActiveInScene: true } focus)
                hand.Click(focus.Object.Find("Focus"));
            else if (Dialogue_Manager.isShow)
                hand.Click(default(System.Numerics.Vector2));
            else
                hand.Wait(0.01f);
        }
    }
}
