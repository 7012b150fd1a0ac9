using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DialogueTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly DataDialogueList threeLines;

    public DialogueTests()
    {
        DataManager.Instance = new DataManager();
        hand = new(world);
        var lines = Assets.Load<DataDialogueList>("DataObject/Dialogues/Tutorial_1");
        threeLines = new() { listDialogue = lines.listDialogue };
    }

    private SceneObject Box => Dialogue_Manager.instance.Object.Find("BottomLeft");

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void LinesAreTypedCloseByThemselvesAndTheLastOneStaysLongest()
    {
        int syllables = 0;
        world.Get<AudioMixer>().Played += (clip, _) => syllables += clip.AssetName == "talk" ? 1 : 0;
        var list = Dialogue_Manager.StartShowDialogueList(threeLines);
        var words = Box.Find("Speech/Words").Get<Text>();
        hand.Wait(0.5f);
        Assert.InRange(words.ShownLetters, 5, 30);
        Assert.Equal(words.ShownLetters / 3, syllables);
        // Up to 80 letters take 2.4 s, and then the line stays for two more.
        hand.Wait(4.5f);
        Assert.Equal(threeLines.listDialogue[1].GetMessage, words.Content);
        hand.Wait(4.7f);
        Assert.Equal(threeLines.listDialogue[2].GetMessage, words.Content);
        hand.Wait(6);
        Assert.True(Dialogue_Manager.isShow);
        hand.Wait(4);
        Assert.True(list.IsDone);
        Assert.False(Box.Active);
    }

    [Fact]
    public void AtAStandstillLinesWaitForAPressAndTimeGoesOnAfterwards()
    {
        TimeScaleManager.timeScale = 0.5f;
        var list = Dialogue_Manager.StartShowDialogueList(threeLines, stopTime: true, fromIndex: 1, toIndex: 1, stopAnimText: true);
        hand.Wait(20);
        Assert.Equal(0, world.Clock.Scale);
        Assert.False(list.IsDone);
        hand.Press(Key.Space);
        hand.Wait(0.1f);
        Assert.True(list.IsDone);
        Assert.Equal(0.5f, world.Clock.Scale);
    }

    [Fact]
    public void EscapeClosesTheLineBeforeItLeavesTheScreen()
    {
        int left = 0;
        PressBackKeyController.instance.RegisterCallback("screen", () => left++);
        var list = Dialogue_Manager.StartShowDialogueList(threeLines, toIndex: 0, stopAnimText: true);
        hand.Wait(0.3f);
        hand.Press(Key.Escape);
        hand.Wait(0.3f);
        Assert.Equal((true, 0), (list.IsDone, left));
        hand.Press(Key.Escape);
        Assert.Equal(1, left);
    }

    [Fact]
    public void AListThatIsAskedForMeanwhileComesAfterTheFirst()
    {
        var first = Dialogue_Manager.StartShowDialogueList(threeLines, toIndex: 0, stopAnimText: true);
        var second = Dialogue_Manager.StartShowDialogueList(threeLines, fromIndex: 2, stopAnimText: true, _autoClose: 1);
        hand.Wait(0.5f);
        Assert.Equal(threeLines.listDialogue[0].GetMessage, Box.Find("Speech/Words").Get<Text>().Content);
        hand.Press(Key.Enter);
        hand.Wait(0.2f);
        Assert.True(first.IsDone);
        Assert.Equal(threeLines.listDialogue[2].GetMessage, Box.Find("Speech/Words").Get<Text>().Content);
        hand.Wait(1.5f);
        Assert.True(second.IsDone);
    }

    [Fact]
    public void TheFrameFollowsWhatItPointsAtAndTakesThePressAlone()
    {
        var target = new SceneObject("Button", Canvas.Create("Target").Object).Add<RectFrame>();
        var focus = Assets.Load<Template>("ui/tutorial/focus").Instantiate<ForcedTutorialController>(Canvas.Create("Tutorial", order: 5).Object);
        int presses = 0;
        focus.onFocusOnRectClicked = () => presses++;
        var showing = focus.StartRoutine(focus.ShowFocusOnRectTransform(target, animated: true));
        var frame = focus.Object.Find("Focus");
        hand.Wait(0.2f);
        hand.Click(frame);
        Assert.Equal(0, presses);
        target.AnchoredPosition = new(100, 200);
        hand.Wait(0.5f);
        Assert.Equal(target.WorldMiddle.X, frame.Position.X, 0.01f);
        hand.Click(frame);
        hand.Wait(0.1f);
        Assert.Equal(1, presses);
        Assert.True(showing.IsDone);
    }

    /// <summary>The player had come there with the keys before the lesson began.</summary>
    [Fact]
    public void EnterPressesTheFrameAroundWhatTheKeysHaveChosen()
    {
        Assets.Load<Template>("ui/button-primary").Instantiate(Canvas.Create("Target").Object);
        hand.Wait(0.1f);
        hand.Press(Key.Down);
        var target = world.Get<KeyFocus>().Marked;
        var focus = Assets.Load<Template>("ui/tutorial/focus").Instantiate<ForcedTutorialController>(Canvas.Create("Tutorial", order: 5).Object);
        int presses = 0;
        focus.onFocusOnRectClicked = () => presses++;
        focus.StartRoutine(focus.ShowFocusOnRectTransform(target.Object.Frame, animated: true));
        hand.Wait(1);
        hand.Press(Key.Enter);
        Assert.Equal(1, presses);
    }
}
