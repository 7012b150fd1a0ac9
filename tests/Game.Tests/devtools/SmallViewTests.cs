using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The pages that show small parts: each does there what it says.</summary>
public sealed class SmallViewTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;

    public SmallViewTests() => hand = new(world);

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    private SceneObject Part(string name) => world.Root.FindDeep(name);

    [Fact]
    public void SmallPartsOfScreensWork()
    {
        Scenes.LoadNow("gallery/small-views");
        hand.Wait(0.5f);
        var panel = Part("Leaves").Find("Panel");
        hand.Click(Part("Open"));
        hand.Wait(0.1f);
        Assert.True(panel.Active);
        hand.Click(panel);
        Assert.True(panel.Active);
        hand.Click(Part("Peaceful"));
        Assert.False(panel.Active);

        var rows = Part("Rows").Get<ScrollView>();
        hand.Drag(rows.Object, new(0, 0.5f));
        Assert.Equal(1, rows.VerticalNormalizedPosition, 0.01f);
        hand.Click(Part("Next"));
        Assert.InRange(rows.VerticalNormalizedPosition, 0.5f, 0.8f);

        hand.Click(Part("Switch"));
        Assert.False(Part("Switched").Get<Button>().Interactable);
        Assert.Equal(GameInformation.instance.colorButtonDisable, Part("Mark").Get<Image>().Color);

        Assert.InRange((Part("Needle").Position - Part("Copy").Position).Length(), 0, 0.001f);
        Assert.Equal(0.6f, Part("Small").LocalScale.X);
        Assert.Single(Part("Holder").Children);
        var card = Part("Card").Get<Canvas>();
        hand.Click(Part("Lift"));
        Assert.Equal((true, 5), (card.Sorts, card.Order));
        hand.Click(Part("Lift"));
        Assert.False(card.Sorts);
    }

    /// <summary>The third map of the chapter is the next one.</summary>
    [Fact]
    public void MapsOfAChapterAreFlownAgainFromTheirList()
    {
        Scenes.LoadNow("gallery/chapter-list");
        hand.Wait(0.8f);
        var rows = new List<UIMapListItem_Controller>();
        world.Root.GetAllInChildren(rows);
        Assert.Equal([true, true, false, false, false], rows.Select(row => row.Object.Find("Body/Closed/Stars").ActiveInScene));
        hand.Click(rows[1].Object.Find("Body/Closed/Again"));
        Assert.Equal("Fly 14-2", Part("Last").Get<Text>().Content);
        hand.Click(rows[2].Object.Find("Body/Open/Battle"));
        Assert.Equal("Fly 14-3", Part("Last").Get<Text>().Content);
    }

    [Fact]
    public void AFrameTakesPlaceAndSizeOfAnother()
    {
        var screen = Canvas.Create("Screen").Object;
        var (target, frame) = (new SceneObject("Target", screen).Add<RectFrame>(), new SceneObject("Frame", new SceneObject("Aside", screen) { LocalPosition = new(50, 0) }).Add<RectFrame>());
        (target.Size, target.AnchoredPosition) = (new(120, 40), new(-70, 30));
        var match = frame.Object.Add<MatchRectransform>();
        match.target = target;
        match.Run();
        Assert.Equal((target.Size, target.Object.Position), (frame.Size, frame.Object.Position));
        target.Size = new(10, 20);
        world.Frames(1);
        Assert.Equal(target.Size, frame.Size);
    }

    [Fact]
    public void TrialsFindAnEnd()
    {
        Scenes.LoadNow("gallery/trials");
        world.Frames(600);
        var beam = Part("Laser").Get<Line>();
        float longest = 0, shortest = float.MaxValue;
        for (int frame = 0; frame < 240; frame++)
        {
            world.Frame();
            float length = (beam.Points[1] - beam.Points[0]).Length();
            (longest, shortest) = (Math.Max(longest, length), Math.Min(shortest, length));
        }
        Assert.Equal(3, longest, 0.01f);
        Assert.InRange(shortest, 1.5f, 2.2f);
        Assert.InRange(Pools.Of(Constant.poolNameEffect).CountSpawned, 10, 60);
        hand.Click(Part("Spawn"));
        hand.Click(Part("Spawn"));
        hand.Wait(1);
        hand.Click(Part("Spawn"));
        hand.Click(Part("Despawn"));
        world.Frame();
        Assert.EndsWith("1 wait", Part("State").Get<Label>().Text);
    }
}
