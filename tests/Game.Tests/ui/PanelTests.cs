using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PanelTests : IDisposable
{
    private readonly World world = new(1);
    private readonly List<string> told = [];
    private readonly PanelNavigationController stack;

    public PanelTests()
    {
        world.Clock.Scale = 0;
        stack = new SceneObject("Stack", Canvas.Create("Canvas").Object).Add<PanelNavigationController>();
        stack.Object.GetOrAdd<RectFrame>().Size = new(768, 1000);
        world.Frame();
        world.Frames(2);
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PanelsOfAStackAreToldWhenTheyComeAndGo(bool animated)
    {
        var (a, b) = (Panel("a"), Panel("b"));
        stack.pushPanelController(a, false);
        told.Clear();
        stack.pushPanelController(b, animated, () => told.Add("done"));
        stack.pushPanelController(b, animated, () => told.Add("never"));
        world.Frames(60);
        Assert.Equal(["b will appear", "a will disappear", "b did appear", "a did disappear", "done"], told);
        Assert.False(a.Object.Active);

        told.Clear();
        stack.PopPanelController(animated);
        world.Frames(60);
        stack.PopPanelController(animated);
        Assert.Equal(["b will disappear", "a will appear", "b did disappear", "a did appear"], told);
        Assert.True(a.isVisible && b.IsDestroyed);
        Assert.Same(a, stack.topPanel);
    }

    [Fact]
    public void PoppingToThePanelAtTheBottomTakesOutTheOnesBetweenWithoutAWord()
    {
        PanelController[] panels = [Panel("a"), Panel("b"), Panel("c"), Panel("d")];
        foreach (var panel in panels)
            stack.pushPanelController(panel, false);
        told.Clear();
        stack.PopToPanelController(panels[0], false);
        world.Frame();
        Assert.Equal(["d will disappear", "a will appear", "d did disappear", "a did appear"], told);
        Assert.Same(stack.rootPanel, stack.topPanel);
        Assert.True(panels[1].IsDestroyed && panels[2].IsDestroyed);
    }

    [Fact]
    public void APanelThatComesBackWhileItFadesAwayCanBeUsed()
    {
        var (host, guest) = (Panel("host"), Panel("guest"));
        host.PresentPanel(guest, false);
        host.DismissPanel(true);
        world.Frames(3);
        host.PresentPanel(guest, true);
        world.Frames(30);
        Assert.Equal((true, 1f), (guest.canvasGroup.Interactable, guest.canvasGroup.Alpha));
    }

    /// <summary>In a window. What a step leaves for later comes before the next step, and a greeting comes with the panel.</summary>
    [Fact]
    public void APanelIsFilledBeforeItIsSeen()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        var (host, guest) = (Panel("host"), Panel("guest"));
        guest.onPanelWillAppear = () =>
        {
            PanelController.OnceSeen(() => told.Add($"greets {guest.canvasGroup.Alpha > 0.05f}"));
            PanelController.Soon(() =>
            {
                told.Add("page");
                PanelController.Soon(() => told.Add("its row"));
            });
            PanelController.Soon(() => told.Add($"next page {guest.canvasGroup.Alpha}"));
        };
        host.PresentPanel(guest, animated: true);
        Assert.True(host.HasComing);
        world.RunUntil(() => !host.HasComing);
        Assert.Equal(["page", "its row", "next page 0", "greets True"], told.Where(word => !word.StartsWith("guest", StringComparison.Ordinal)));

        // Who turns back at once does not see it flash up.
        host.DismissPanel(false);
        host.PresentPanel(guest, animated: true);
        world.Frame();
        host.DismissPanel(animated: true);
        world.Frame();
        Assert.InRange(guest.canvasGroup.Alpha, 0, 0.05f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APanelFillsTheFrameThatItIsShownIn(bool animated)
    {
        var place = new SceneObject("Place", stack.Object).Add<RectFrame>();
        place.Size = new(300, 200);
        var panel = Panel("guest");
        panel.Object.Active = false;
        panel.ShowOnPanel(place, animated, () => told.Add("open"));
        world.Frames(30);
        Assert.Equal(["guest will appear", "guest did appear", "open"], told);
        Assert.Equal((place.Object, true, place.Size), (panel.Object.Parent, panel.Object.Active, panel.Object.Frame.Size));
    }

    [Fact]
    public void APresentedPanelLiesOverItsPresenterUntilItIsDismissed()
    {
        var (host, guest) = (Panel("host"), Panel("guest"));
        stack.pushPanelController(host, false);
        told.Clear();
        host.PresentPanel(guest, true, () => told.Add("open"));
        world.Frames(30);
        Assert.Same(host, guest.presentingPanel);
        host.DismissPanel(true, () => told.Add("closed"));
        world.Frames(30);
        Assert.Equal(
            ["guest will appear", "guest did appear", "open", "host will appear", "guest will disappear", "guest did disappear", "host did appear", "closed"], told);
        Assert.False(guest.Object.Active);
    }

    /// <summary>A list that fills itself begins at its top, but stays where it was for who comes back.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoComesBackFindsListsWhereHeLeftThem(bool animated)
    {
        var (host, guest) = (Panel("host"), Panel("guest"));
        var view = new SceneObject("View", guest.Object).Add<ScrollView>();
        view.Object.GetOrAdd<RectFrame>().Size = new(768, 1000);
        view.Content = new SceneObject("Content", view.Object).Add<RectFrame>();
        (view.Content.Size, view.Content.Pivot) = (new(768, 5000), new(0.5f, 1));
        guest.onPanelWillAppear = () => view.VerticalNormalizedPosition = 1;
        host.PresentPanel(guest, animated);
        view.VerticalNormalizedPosition = 0.25f;
        host.DismissPanel(false);
        host.PresentPanel(guest, animated, isBack: true);
        Assert.Equal(0.25f, view.VerticalNormalizedPosition, 0.001f);
        host.DismissPanel(false);
        host.PresentPanel(guest, animated);
        Assert.Equal(1, view.VerticalNormalizedPosition, 0.001f);
    }

    /// <summary>Else it would lie over everything, and nobody could close it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APanelThatFailsAsItAppearsCanBeClosed(bool animated)
    {
        var (host, guest) = (Panel("host"), Panel("guest"));
        guest.onPanelWillAppear = () => throw new InvalidOperationException("no such board");
        host.PresentPanel(guest, animated);
        world.Frames(30);
        Assert.Equal(1, guest.canvasGroup.Alpha);
        Assert.Contains("no such board", Assert.Single(world.Log.Errors));
        host.DismissPanel(animated);
        world.Frames(30);
        Assert.Null(guest.presentingPanel);
        Assert.Equal(["guest did appear", "host will appear", "guest will disappear"], told.Take(3));
    }

    /// <summary>Texts are there at once. They wait for the pictures, but not for ever.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APanelAppearsWithItsPictures(bool areDrawn)
    {
        Assets.Load<Picture>("ui/icons/gold");
        var pictures = world.Find<PictureSource>()!;
        pictures.IsBusy = true;
        var (host, guest) = (Panel("host"), Panel("guest"));
        host.PresentPanel(guest, true);
        world.Frames(10);
        Assert.InRange(guest.canvasGroup.Alpha, 0, 0.01f);
        pictures.IsBusy = !areDrawn;
        world.Frames(areDrawn ? 15 : 40);
        Assert.Equal(1, guest.canvasGroup.Alpha);
    }

    private PanelController Panel(string name)
    {
        var panel = new SceneObject(name, stack.Object).Add<PanelController>();
        panel.Object.GetOrAdd<RectFrame>();
        panel.onPanelWillAppear = () => told.Add($"{name} will appear");
        panel.onPanelDidAppear = () => told.Add($"{name} did appear");
        panel.onPanelWillDissappear = () => told.Add($"{name} will disappear");
        panel.onPanelDidDissappear = () => told.Add($"{name} did disappear");
        return panel;
    }
}
