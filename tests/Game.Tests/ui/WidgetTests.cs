/*
 * Checks single widgets of the game's interface by the numbers, texts and pictures that they end
 * up with. The constructor puts an empty canvas into a new World, and the tests build their
 * widgets below it, from templates or from bare SceneObjects. Tests of layouts and clocks let time
 * pass through the Hand before they read the results. Dispose fails a test that logged an error,
 * even if its own assertions held.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly World world = new(1);
    private readonly SceneObject screen;
    private readonly Hand hand;

    public WidgetTests()
    {
        screen = Canvas.Create("Screen").Object;
        hand = new(world);
    }

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <param name="side">Where the frame is anchored, and by which of its own sides it is placed: 0 is the left one.</param>
    [Theory]
    [InlineData(100, 0.5f, 20, 20)]
    [InlineData(100, 0.5f, -1000, -334)]
    [InlineData(100, 0.5f, 1000, 334)]
    [InlineData(100, 0, -50, 0)]
    [InlineData(100, 0, 1000, 668)]
    [InlineData(1000, 0.5f, 0, 116)]
    [InlineData(1000, 0.5f, 200, -116)]
    public void AFrameIsMovedBackOntoTheScreen(float width, float side, float place, float expected)
    {
        var frame = new SceneObject("Card", screen).GetOrAdd<RectFrame>();
        (frame.AnchorMin, frame.AnchorMax, frame.Pivot) = (new(side), new(side), new(side));
        (frame.Size, frame.AnchoredPosition) = (new(width, 200), new(place, 0));
        // The cases fit a canvas 768 units wide. Centred, a card of 100 stops at 384 - 50 = 334;
        // placed by its left side, it stops at 768 - 100 = 668. A card of 1000 cannot fit: at 0 it
        // sticks out on both sides and the left edge is brought in (116 - 500 = -384), at 200 only
        // the right edge is outside and is brought in (-116 + 500 = 384).
        frame.KeepFullyOnScreen(screen.Get<Canvas>());
        Assert.Equal(expected, frame.AnchoredPosition.X, 0.01f);
    }

    [Fact]
    public void TheBattleClockWarnsOnceAndEndsASecondAfterZero()
    {
        var clock = Make<UITimer>("timer");
        var told = new List<string>();
        clock.On15sLeftCallBack = () => told.Add(TextOf(clock, "Time"));
        clock.OnFinishedCallBack = () => told.Add("over");
        clock.ShowCountdown(17, @"mm\:ss");
        // This goes past the mark of 15 seconds and past zero, yet only the warning has come. The
        // end is told within the next second, when 18 seconds have been counted and the text has
        // stayed at 00:00.
        hand.Wait(17.5f);
        Assert.Equal(["00:15"], told);
        hand.Wait(1);
        Assert.Equal(["00:15", "over"], told);
        Assert.Equal((18, "00:00"), (clock.TimeCounted, TextOf(clock, "Time")));
    }

    /// <summary>
    /// The limits are not the same for all three parts. At a ratio of exactly 1.8, as with 1000 by
    /// 1800, the bar is still 40 high, but Scaled has its full size and Moved already stands at 20.
    /// </summary>
    [Theory]
    [InlineData(1536, 2048, 40, 0.8f, 30)]
    [InlineData(1080, 1920, 40, 0.9f, 50)]
    [InlineData(1000, 1800, 40, 1, 0)]
    [InlineData(1080, 2040, 10, 1, 0)]
    [InlineData(1080, 2400, 10, 1, 0)]
    public void LayoutsFollowTheShapeOfTheScreen(float width, float height, float barHeight, float scale, float free)
    {
        world.Get<ScreenShape>().Size = new(width, height);
        var panel = Assets.Load<Template>("gallery/screen-ratios").Instantiate(screen);
        hand.Wait(0.1f);
        Assert.Equal(barHeight, panel.Find("Bar").Frame.Height);
        Assert.Equal((scale, free), (panel.Find("Scaled").LocalScale.X, panel.Find("Scaled").Frame.OffsetMin.Y));
        Assert.Equal(height / width < 1.8f ? 5 : 20, panel.Find("Moved").Frame.X);
    }

    /// <summary>
    /// More children mean lower cells: 195 for five, 95 for twenty. An empty grid gets a height
    /// too, 245, so a count of zero must not break the layout.
    /// </summary>
    [Theory]
    [InlineData(5, 195)]
    [InlineData(0, 245)]
    [InlineData(20, 95)]
    public void RowsOfAGridShareTheHeight(int children, float cellHeight)
    {
        var grid = Assets.Load<Template>("gallery/screen-ratios").Instantiate(screen).Find("Rows");
        for (int i = 0; i < children; i++)
            new SceneObject("Cell", grid).Add<RectFrame>();
        hand.Wait(0.1f);
        Assert.Equal(cellHeight, grid.Get<Grid>().CellSize.Y);
    }

    /// <summary>
    /// Cells are 1.2 times as high as they are wide: 333.33 gives 400, 306.67 gives 368. With five
    /// offers instead of three the cells shrink, and the grid's own height shrinks with them.
    /// </summary>
    [Theory]
    [InlineData("Columns", 3, 306.67f, 368)]
    [InlineData("Offers", 3, 333.33f, 400)]
    [InlineData("Offers", 5, 306.67f, 368)]
    public void CellsAreAsWideAsTheColumnsAllow(string name, int children, float width, float height)
    {
        var grid = Assets.Load<Template>("gallery/screen-ratios").Instantiate(screen).Find(name);
        for (int i = 0; i < children; i++)
            new SceneObject("Cell", grid).Add<RectFrame>();
        hand.Wait(0.1f);
        var size = grid.Get<Grid>().CellSize;
        Assert.Equal((width, height), (MathF.Round(size.X, 2), MathF.Round(size.Y, 2)));
        Assert.Equal(children > 4 ? 368 : 400, MathF.Round(grid.Frame.Height));
    }

    /// <summary>
    /// The ends are where the two strips stop, as shares of the bar: 12 own shards of 30 end at
    /// 0.4, and 18 more reach 1. A strip in use stays visible: 1 of 1,000 ends at 0.01 instead of
    /// 0.001, and 999 stop at 0.99 to leave room for the one after them. If nothing is required,
    /// nothing is used and both ends are 0.
    /// </summary>
    [Theory]
    [InlineData(12, 40, 30, 12, 18, 0.4f, 1)]
    [InlineData(30, 5, 30, 30, 0, 1, 1)]
    [InlineData(1, 1, 1000, 1, 1, 0.01f, 0.02f)]
    [InlineData(999, 5, 1000, 999, 1, 0.99f, 1)]
    [InlineData(0, 0, 30, 0, 0, 0, 0)]
    [InlineData(5, 5, 0, 0, 0, 0, 0)]
    public void ShardsOfTheShipComeFirst(int own, int any, int required, int ownUsed, int anyUsed, float ownEnd, float anyEnd)
    {
        var bar = Make<UIEstimateShipPartController>("bar-shards");
        bar.FillInProgressBar(own, any, required);
        // The label counts what is owned, not what is used: 12 and 40 shards for a price of 30
        // read 52/30.
        Assert.Equal((ownUsed, anyUsed, $"{own + any:N0}/{required:N0}"), (bar.totalSpecificUse, bar.totalGenericUse, TextOf(bar, "Bar/Label")));
        var ends = PercentUIModifierValue.CalculatePercentage(ownUsed, anyUsed, required);
        Assert.Equal((ownEnd, anyEnd), (MathF.Round(ends.FirstElement, 4), MathF.Round(ends.SecondElement, 4)));
        Assert.Equal((ownUsed > 0, anyUsed > 0), (bar.Object.Find("Marks/Own").Active, bar.Object.Find("Marks/Any").Active));
    }

    /// <summary>
    /// The five places are used again from the sixth level on, with another picture: 5 lights all
    /// of them, 7 lights two blue ones and 10 lights five blue ones.
    /// </summary>
    [Theory]
    [InlineData(0, 5, 0, "star-full")]
    [InlineData(5, 5, 5, "star-full")]
    [InlineData(7, 5, 2, "star-blue")]
    [InlineData(10, 5, 5, "star-blue")]
    public void StarsComeInGroups(int level, int places, int lit, string picture)
    {
        var row = Make<UIStarListV3>("star-levels");
        // Nine is shown first, so the second call has to undo its four blue stars. The count of
        // places also fails if the new stars are added to the old ones.
        row.StartShow(9);
        row.StartShow(level);
        var stars = new List<UIStarItem>();
        row.Object.GetAllInChildren(stars);
        Assert.Equal((places, lit), (stars.Count, stars.Count(star => star.isActive)));
        Assert.EndsWith(picture, stars[0].StarImage.Path);
    }

    [Fact]
    public void EdgesAreMeasuredInwards()
    {
        var frame = new SceneObject("Frame", screen).Add<RectFrame>();
        (frame.AnchorMin, frame.AnchorMax) = (Vector2.Zero, Vector2.One);
        frame.SetLeft(10);
        frame.SetRight(20);
        frame.SetTop(30);
        frame.SetBottom(40);
        // Left and bottom go into OffsetMin as they are, right and top into OffsetMax with a minus
        // sign, since those edges move back towards the middle. The size loses both sides: 10 + 20
        // in width, 30 + 40 in height.
        Assert.Equal((new(10, 40), new(-20, -30), screen.Frame.Size - new Vector2(30, 70)), (frame.OffsetMin, frame.OffsetMax, frame.Size));
    }

    [Fact]
    public void PursesAreFoundByWhatTheyHold()
    {
        var holder = new SceneObject("Purses", screen) { Active = false };
        // The object is named Gold but shows diamonds, and it stays inactive itself: it must be
        // found by its currency, even while it is hidden.
        var purse = new SceneObject("Gold", holder) { Active = false }.Add<CurrencyBinder>();
        purse.Show(ItemInfo.ItemID.diamond);
        var purses = holder.Add<CurrencyProfileHolder>();
        holder.Active = true;
        world.Frames(1);
        Assert.Same(purse, purses.GetBinder(ItemInfo.ItemID.diamond));
        Assert.Null(purses.GetBinder(ItemInfo.ItemID.gold));
    }

    [Fact]
    public void AControlHasOneBadge()
    {
        var badges = screen.Add<NoticeBadgeManager>();
        RectFrame first = new SceneObject("A", screen).Add<RectFrame>(), second = new SceneObject("B", screen).Add<RectFrame>();
        var green = badges.ShowBadgeOnPanel(first, NoticeBadgeType.Green);
        // A panel that has a badge refuses another with null, and the first keeps its colour. Only
        // after HideAllBadgeOnPanel can the red one with its number be shown.
        Assert.Null(badges.ShowBadgeOnPanel(first, NoticeBadgeType.Red, 3));
        Assert.Equal(NoticeBadgeType.Green, green.currentType);
        badges.HideAllBadgeOnPanel(first);
        Assert.Equal("3", TextOf(badges.ShowBadgeOnPanel(first, NoticeBadgeType.Red, 3, default, isRight: false), "Dot/Number"));
        // The panel is destroyed while it has a badge. HideAllBadges below must get through that
        // without an error in the log, which Dispose would report.
        first.Object.DestroyNow();
        badges.ShowBadgeOnPanel(second, NoticeBadgeType.Red);
        badges.HideAllBadges();
        var last = badges.ShowBadgeOnPanel(second, NoticeBadgeType.Green);
        // A popup that closes gives it back, and is opened again.
        last.Despawn();
        // The badge was despawned without going through the manager, and Mark must still end with
        // exactly one child on the panel.
        badges.Mark(second, waits: true);
        Assert.Single(second.Object.Children);
    }

    [Theory]
    [InlineData(200, 30, true)]
    [InlineData(30, 200, false)]
    public void PagesAndTheListsInThemShareOneDrag(float x, float y, bool turnsPage)
    {
        var pages = Assets.Load<Template>("ui/scroll-view").Instantiate<ScrollView>(screen);
        (pages.Horizontal, pages.Vertical) = (true, false);
        var list = Assets.Load<Template>("ui/scroll-view").Instantiate<ScrollView>(pages.Content.Object);
        // FitToContent would compete with the fixed size set next, and the pages need those 2000
        // units to have somewhere to scroll.
        pages.Content.Object.RemoveComponent(pages.Content.Object.Get<FitToContent>());
        pages.Content.Size = new(2000, 800);
        new SceneObject("High", list.Content.Object).Add<RectFrame>().Size = new(100, 3000);
        hand.Wait(0.1f);
        Vector2 page = pages.Content.AnchoredPosition, row = list.Content.AnchoredPosition;
        // Both drags start on the inner list and move along both axes. The longer axis decides
        // which of the two scrolls, and the other must stay exactly where it was.
        hand.Drag(list.Object, -new Vector2(x, -y) / View.CanvasScale);
        Assert.Equal((turnsPage, !turnsPage), (pages.Content.AnchoredPosition != page, list.Content.AnchoredPosition != row));
    }

    [Fact]
    public void AButtonThatCannotBeUsedSaysWhy()
    {
        var button = Assets.Load<Template>("ui/button-small").Instantiate<Button>(screen);
        var reason = button.Object.Add<ShowPopUpIfButtonIsDisable>();
        (reason.message, reason.type) = ("Too early", ShowPopUpOnTouch.PopUpType.InfoBox);
        hand.Wait(0.1f);
        hand.Click(button.Object);
        Assert.False(PopupManager.Instance.HasActivePopup);
        button.Interactable = false;
        // The same click as before, now on a disabled button: only this one may open the popup.
        hand.Click(button.Object);
        Assert.True(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>Nothing is chosen yet, or the screen still comes into view: then it cannot be used.</summary>
    [Theory]
    [InlineData(true, "primary")]
    [InlineData(false, "secondary")]
    public void AButtonThatGotItsPriceTooEarlyHasItsColoursAfterwards(bool isEnough, string colours)
    {
        var button = Make<Button>("button-primary");
        button.Interactable = false;
        hand.Wait(0.1f);
        button.ShowPrice("Merge", "1,000", isEnough);
        Assert.Equal("disabled", button.Image.Palette);
        button.Interactable = true;
        // The same price is given once more, now to a usable button. This call must not be skipped
        // as unchanged, because the colours depend on Interactable as well as on the price.
        button.ShowPrice("Merge", "1,000", isEnough);
        Assert.Equal(colours, button.Image.Palette);
    }

    private static string TextOf(Component widget, string path) => widget.Object.Find(path).Get<Text>().Content;

    private T Make<T>(string template) where T : class => Assets.Load<Template>("ui/" + template).Instantiate<T>(screen);
}
