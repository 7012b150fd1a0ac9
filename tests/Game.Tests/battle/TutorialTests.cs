using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A new player who does nothing but what the screen points at.</summary>
public sealed class TutorialTests : IDisposable
{
    private const int LongestBattle = 8 * 60 * Clock.FramesPerSecond;

    private readonly string folder = TestFolder.New();
    private World world;
    private Hand hand;

    public TutorialTests() => StartProgram();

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

    /// <summary>Whoever leaves before there is a name begins again, and gets as far as everybody else.</summary>
    [Theory]
    [InlineData(TutorialStep.BuyConsumableItem)]
    [InlineData(TutorialStep.SummonPet)]
    [InlineData(TutorialStep.LetPlayerPressButtonSkill)]
    [InlineData(TutorialStep.EndGame)]
    public void AClosedProgramBeginsTheBattleAgain(TutorialStep last)
    {
        PassLogin(Constant.SCENENAME_GamePlay_Tutorial);
        PlayUntil(() => GameplayTutorialManager.instance.tutorialController.currentStep == last);
        hand.Wait(1);
        StartAgain();
        PassLogin(Constant.SCENENAME_GamePlay_Tutorial);
        PlayUntil(() => DataManager.Instance.playerData.hasCreatedAccount);
        Assert.Empty(world.Log.Errors);
    }

    private void StartProgram()
    {
        world = new(seed: 1);
        hand = new(world);
        DataManager.Init(folder);
    }

    private void StartAgain()
    {
        DataManager.Save(saveInBackground: false, forceSave: true);
        Assert.Empty(world.Log.Errors);
        world.Dispose();
        StartProgram();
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
