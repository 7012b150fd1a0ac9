using System.Numerics;
using System.Text;

namespace Cindertide.Engine.Tests;

public class UiTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Canvas canvas = Canvas.Create("Canvas");

    public void Dispose() => world.Dispose();

    private Input Input => world.Get<Input>();

    private RectFrame Frame(string name, RectFrame parent, float x, float y, float width, float height)
    {
        var frame = new SceneObject(name, parent?.Object ?? canvas.Object).Add<RectFrame>();
        frame.Size = new(width, height);
        frame.AnchoredPosition = new(x, y);
        return frame;
    }

    private Button ButtonAt(float x, float y, float width = 100, float height = 100, RectFrame parent = null)
    {
        var frame = Frame("Button", parent, x, y, width, height);
        frame.Object.Add<Image>();
        return frame.Object.Add<Button>();
    }

    private void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            world.Frame();
            Input.EndFrame();
        }
    }

    /// <summary>Canvas units from the middle; several points are a drag.</summary>
    private void Touch(Vector2 start, params Vector2[] way)
    {
        var pointer = new Pointer { Position = start / View.CanvasScale, IsNew = true };
        Input.Pointers.Add(pointer);
        Input.HasMouse = true;
        Input.Mouse = pointer.Position;
        Step();
        foreach (var place in way)
        {
            pointer.Position = Input.Mouse = place / View.CanvasScale;
            Step();
        }
        pointer.IsReleased = true;
        Step();
    }

    // anchors, pivot, anchored position, size; then the lower left and upper right corners in a parent of 200 x 100 around 0,0
    [Theory]
    [InlineData(0.5, 0.5, 0.5, 0.5, 0.5, 0.5, 0, 0, 40, 20, -20, -10, 20, 10)]
    [InlineData(0, 1, 0, 1, 0, 1, 10, -5, 40, 20, -90, 25, -50, 45)]
    [InlineData(1, 0, 1, 0, 0.5, 0.5, 0, 0, 40, 20, 80, -60, 120, -40)]
    [InlineData(0, 0, 1, 1, 0.5, 0.5, 0, 0, -20, -10, -90, -45, 90, 45)]
    [InlineData(0, 1, 1, 1, 0.5, 1, 0, -10, -40, 30, -80, 10, 80, 40)]
    [InlineData(0.25, 0, 0.75, 0.5, 0, 0, 5, 5, 0, 0, -45, -45, 55, 5)]
    public void AFrameFollowsItsAnchors(
        float minX, float minY, float maxX, float maxY, float pivotX, float pivotY, float x, float y, float width, float height,
        float left, float bottom, float right, float top)
    {
        var parent = Frame("Parent", null, 0, 0, 300, 300);
        var frame = Frame("Child", parent, 0, 0, 1, 1);
        frame.SetAnchors(new(minX, minY), new(maxX, maxY));
        frame.Pivot = new(pivotX, pivotY);
        frame.Size = new Vector2(width, height) + parent.Size * (frame.AnchorMax - frame.AnchorMin);
        frame.AnchoredPosition = new(x, y);

        parent.Size = new(200, 100);

        Assert.Equal(new Vector2(left, bottom), frame.Object.LocalPosition + frame.Min);
        Assert.Equal(new Vector2(right, top), frame.Object.LocalPosition + frame.Max);
    }

    [Fact]
    public void MovingTheObjectMovesTheFrameAndKeepsItsAnchors()
    {
        var parent = Frame("Parent", null, 0, 0, 200, 200);
        var frame = Frame("Child", parent, 0, 0, 20, 20);
        frame.SetAnchors(Vector2.One, Vector2.One);
        frame.Object.Position = parent.Object.ToWorld(new(90, 90));
        Assert.Equal(-10, frame.X, 0.01f);
        parent.Size = new(400, 200);
        Assert.Equal(190, frame.Object.LocalPosition.X, 0.01f);
    }

    [Theory]
    [InlineData(ChildSize.Own, ChildSize.Own, Align.TopLeft, "10,10 50x20 | 70,10 30x40")]
    [InlineData(ChildSize.Own, ChildSize.Own, Align.Center, "105,50 50x20 | 165,40 30x40")]
    [InlineData(ChildSize.Asked, ChildSize.Asked, Align.TopLeft, "10,10 60x25 | 80,10 210x40")]
    [InlineData(ChildSize.Stretched, ChildSize.Stretched, Align.TopLeft, "10,10 115x100 | 135,10 155x100")]
    public void ARowPlacesItsChildren(ChildSize widths, ChildSize heights, Align align, string expected)
    {
        var parent = Frame("Row", null, 0, 0, 300, 120);
        var first = Frame("A", parent, 0, 0, 50, 20);
        var second = Frame("B", parent, 0, 0, 30, 40);
        Frame("Hidden", parent, 0, 0, 500, 500).Object.Active = false;
        var wish = first.Object.Add<LayoutElement>();
        (wish.PreferredWidth, wish.PreferredHeight) = (60, 25);
        var other = second.Object.Add<LayoutElement>();
        (other.PreferredWidth, other.PreferredHeight) = (100, 40);
        if (widths == ChildSize.Asked)
            other.FlexibleWidth = 1;
        var row = parent.Object.Add<Row>();
        (row.Padding, row.Spacing, row.Align) = (new(10), new(10), align);
        (row.ChildWidth, row.ChildHeight) = (widths, heights);

        parent.RebuildNow();

        Assert.Equal(expected, $"{Describe(first)} | {Describe(second)}");

        string Describe(RectFrame frame)
        {
            var corner = frame.Object.LocalPosition + new Vector2(frame.Min.X, frame.Max.Y) - new Vector2(parent.Min.X, parent.Max.Y);
            return FormattableString.Invariant($"{corner.X},{-corner.Y} {frame.Width}x{frame.Height}");
        }
    }

    [Fact]
    public void StretchedTabsStayEqualWhenOneIsAdded()
    {
        var parent = Frame("Tabs", null, 0, 0, 300, 70);
        parent.Object.Add<Row>().ChildWidth = ChildSize.Stretched;
        var first = Frame("A", parent, 0, 0, 50, 20);
        Frame("B", parent, 0, 0, 90, 20);
        Step();
        Assert.Equal(150, first.Width);
        var third = Frame("C", parent, 0, 0, 200, 20);
        Step();
        Assert.Equal((100, 100), (first.Width, third.Width));
    }

    [Fact]
    public void AFrameThatFitsItsContentGrowsWithItThroughAllLayoutsAbove()
    {
        var outer = Frame("Outer", null, 0, 0, 100, 10);
        outer.Object.Add<Column>().Spacing = new(5);
        outer.Object.Add<FitToContent>();
        var grid = Frame("Grid", outer, 0, 0, 100, 10);
        var cells = grid.Object.Add<Grid>();
        (cells.CellSize, cells.Spacing) = (new(30), new(5));
        grid.Object.Add<FitToContent>();
        Frame("Foot", outer, 0, 0, 100, 20);
        for (int i = 0; i < 4; i++)
            Frame("Cell", grid, 0, 0, 1, 1);
        Step();
        Assert.Equal(65, grid.Height);
        Assert.Equal(90, outer.Height);
        grid.Object.Children[0].Destroy();
        Step(2);
        Assert.Equal(55, outer.Height);
    }

    [Fact]
    public void TouchesReachTheTopmostAndStopAtWhatCoversIt()
    {
        var clicked = new List<string>();
        var low = ButtonAt(0, 0);
        low.Click = () => clicked.Add("low");
        var popup = Canvas.Create("Popup", "Popup");
        var cover = new SceneObject("Cover", popup.Object).Add<Image>();
        cover.Frame.Size = new(50, 50);
        Touch(new(10, 10));
        Assert.Empty(clicked);
        Touch(new(40, 40));
        Assert.Equal(["low"], clicked);
        popup.TakesTouches = false;
        Step(30);
        Touch(new(10, 10));
        Assert.Equal(["low", "low"], clicked);

        // On the same canvas the later sibling lies above.
        ButtonAt(0, 0).Click = () => clicked.Add("high");
        Step(30);
        Touch(new(10, 10));
        Assert.Equal("high", clicked[^1]);
        low.Object.MoveToFront();
        Step(30);
        Touch(new(10, 10));
        Assert.Equal("low", clicked[^1]);
    }

    [Fact]
    public void ASmallButtonCanBeHitBesideItsPictureButNotInsideItsNeighbour()
    {
        var clicked = new List<string>();
        ButtonAt(0, 0, 20, 20).Click = () => clicked.Add("small");
        ButtonAt(40, 0, 40, 40).Click = () => clicked.Add("neighbour");
        ButtonAt(-40, 0, 40, 40).Click = () => clicked.Add("other");
        Touch(new(0, 28));
        Touch(new(24, 0));
        Touch(new(-24, 0));
        Touch(new(0, 40));
        Assert.Equal(["small", "neighbour", "other"], clicked);
    }

    [Fact]
    public void WhatHasStillToGrowIsNotTouched()
    {
        int pressed = 0;
        ButtonAt(0, 0).Click = () => pressed++;
        var growing = ButtonAt(200, 300);
        growing.Object.LocalScale = Vector2.Zero;
        Step();
        Touch(Vector2.Zero);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void APressActsOnReleaseOverTheSameButtonOnly()
    {
        int clicks = 0;
        var button = ButtonAt(0, 0);
        button.Click = () => clicks++;
        Touch(Vector2.Zero, new(30, 0), new(200, 0));
        Assert.Equal(0, clicks);
        Touch(Vector2.Zero, new Vector2(30, 0));
        Assert.Equal(1, clicks);
        button.Interactable = false;
        Touch(Vector2.Zero);
        Assert.Equal(1, clicks);
        Assert.False(button.IsPressed);
    }

    /// <summary>A cell takes the colours of what it shows, also while it is switched off.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AButtonGetsItsColoursBack(bool changesMeanwhile)
    {
        var button = ButtonAt(0, 0);
        button.Image.Palette = "fire";
        world.Frame();
        button.Image.Palette = "water";
        button.Interactable = false;
        Assert.Equal("disabled", button.Image.Palette);
        if (changesMeanwhile)
            button.Image.Palette = "wood";
        button.Interactable = true;
        Assert.Equal(changesMeanwhile ? "wood" : "water", button.Image.Palette);
    }

    [Fact]
    public void OnAScreenThatGoesAwayButtonsKeepTheirColoursAndCannotBeUsed()
    {
        int clicks = 0;
        var button = ButtonAt(0, 0);
        button.Click = () => clicks++;
        button.Image.Palette = "fire";
        button.Object.Add<CanvasGroup>().Interactable = false;
        world.Frame();
        Touch(Vector2.Zero);
        Assert.Equal(("fire", false, 0), (button.Image.Palette, button.IsUsable, clicks));
    }

    // How the first button is pressed, then the second time, and how many frames lie between.
    [Theory]
    [InlineData("click", "click", 2, false)]
    [InlineData("click", "click", 15, false)]
    [InlineData("click", "click", 22, true)]
    [InlineData("long press", "click", 10, false)]
    [InlineData("click", "unsteady click", 10, false)]
    [InlineData("click", "click elsewhere", 2, false)]
    [InlineData("click", "click elsewhere", 20, true)]
    [InlineData("click", "Enter", 10, false)]
    [InlineData("Enter", "Enter", 10, false)]
    [InlineData("Enter", "Enter", 22, true)]
    [InlineData("Enter", "click", 10, false)]
    [InlineData("Enter", "arrow and Enter", 10, false)]
    [InlineData("click", "quick clicks", 2, true)]
    [InlineData("Enter", "quick Enters", 2, true)]
    public void TheSecondOfTwoQuickPressesBelongsToWhatTheFirstOneHit(string first, string second, int pause, bool expected)
    {
        int bought = 0;
        var below = ButtonAt(0, 0, 300);
        below.IsMain = true;
        below.Click = () => bought++;
        var above = ButtonAt(0, 0, 300);
        above.Click = () => above.Object.Active = false;
        above.IsMain = true;
        Step();
        Do(first);
        Assert.False(above.Object.Active);
        Step(pause);
        Do(second);
        Assert.Equal(expected ? 1 : 0, bought);
        Assert.False(below.IsPressed);
        Step(60);
        Do(second);
        Assert.True(bought > 0);

        void Do(string what)
        {
            switch (what)
            {
                case "click":
                    Touch(new(10, 0));
                    break;
                case "unsteady click":
                    Touch(new(25, 15));
                    break;
                case "click elsewhere":
                    Touch(new(-100, 0));
                    break;
                case "quick clicks":
                    for (int i = 0; i < 4; i++, Step(5))
                        Touch(new(10, 0));
                    break;
                case "long press":
                    Touch(new(10, 0), [.. Enumerable.Repeat(new Vector2(10, 0), 60)]);
                    break;
                case "arrow and Enter":
                    Press(Key.Down);
                    Press(Key.Enter);
                    break;
                case "Enter":
                    Press(Key.Enter);
                    break;
                case "quick Enters":
                    for (int i = 0; i < 4; i++, Step(6))
                        Press(Key.Enter);
                    break;
            }
        }
    }

    /// <summary>Three buttons in a row. The first one takes away, moves or covers others, and the next press was on its way already.</summary>
    [Theory]
    [InlineData("nothing changes", 4, "third")]
    [InlineData("another comes", 4, "")]
    [InlineData("another comes", 20, "new")]
    [InlineData("the row moves up", 4, "")]
    [InlineData("the row moves up", 20, "second")]
    [InlineData("the third one says something else", 4, "")]
    [InlineData("a cover goes", 4, "")]
    public void APressHitsOnlyWhatWasThereWhenTheHandSetOut(string change, int pause, string expected)
    {
        string hit = "";
        var row = Frame("Row", null, 0, 0, 10, 10);
        var buttons = Enumerable.Range(0, 3).Select(i => ButtonAt(200 * i - 200, 0, parent: row)).ToArray();
        buttons[1].Click = () => hit = "second";
        buttons[2].Click = () => hit = "third";
        Frame("Label", buttons[2].Object.Frame, 0, 0, 90, 40).Object.Add<Text>().Content = "Later";
        var other = ButtonAt(200, 0, 300, 300);
        other.Click = () => hit = "new";
        other.Object.Active = change == "a cover goes";
        buttons[0].Click = () =>
        {
            switch (change)
            {
                case "another comes" or "a cover goes":
                    other.Object.Active ^= true;
                    break;
                case "the row moves up":
                    row.X += 200;
                    break;
                case "the third one says something else":
                    buttons[2].Caption = "Buy";
                    break;
            }
        };
        Step();
        Touch(new(-200, 0));
        Step(pause);
        Touch(new(200, 0));
        Assert.Equal(expected, hit);
    }

    /// <summary>Another number is no other meaning.</summary>
    [Theory]
    [InlineData("Upgrade", "Upgrade", 6)]
    [InlineData("Upgrade<br>990 gold", "Upgrade<br>1.2K gold", 6)]
    [InlineData("Free", "100 diamonds", 1)]
    [InlineData("Hatch", "Hatch at once", 1)]
    public void AButtonThatStaysItselfCanBePressedAsFastAsAHandCan(string says, string saysThen, int expected)
    {
        int clicks = 0;
        var button = ButtonAt(0, 0);
        Frame("Label", button.Object.Frame, 0, 0, 90, 40).Object.Add<Text>();
        button.Caption = says;
        button.Click = () =>
        {
            clicks++;
            button.Caption = saysThen;
        };
        for (int i = 0; i < 5; i++)
            Touch(Vector2.Zero);
        Press(Key.Enter);
        Assert.Equal(expected, clicks);
    }

    [Fact]
    public void ADragTakesThePressFromAButtonInAScrollView()
    {
        var (view, content) = ScrollingView();
        int clicks = 0;
        var button = ButtonAt(0, 400, parent: content);
        button.Click = () => clicks++;
        Step();
        Touch(Vector2.Zero, new Vector2(0, 6));
        Assert.Equal(1, clicks);
        Touch(Vector2.Zero, new(0, 20), new(0, 60), new(0, 60));
        Assert.Equal(1, clicks);
        Assert.InRange(content.Y, 30, 200);
        Assert.False(button.IsPressed);
        Assert.False(view.IsDragged);
    }

    /// <summary>A slow machine looks at the hand seldom: several frames pass with all that it did meanwhile in the first of them.</summary>
    [Theory]
    [InlineData(0.08, 1)]
    [InlineData(0.08, 2)]
    [InlineData(0.08, 3)]
    [InlineData(0.08, 5)]
    [InlineData(0.15, 3)]
    public void AShortFlickMovesAListOnEveryMachine(double seconds, int framesOfLook)
    {
        const float speed = 1500;
        for (int phase = 0; phase < framesOfLook; phase++)
        {
            var (view, content) = ScrollingView();
            content.Height = 20000;
            Step();
            Pointer finger = null;
            for (int frame = 0; frame < 120; frame++)
            {
                double time = (frame - phase) / (double)Clock.FramesPerSecond;
                if (frame % framesOfLook == 0 && time >= 0 && finger is null or { IsReleased: false })
                {
                    var start = new Vector2(0, -80) / View.CanvasScale;
                    if (finger == null)
                        Input.Pointers.Add(finger = new() { Position = start, IsNew = true });
                    var place = start + new Vector2(0, speed * (float)Math.Min(time, seconds)) / View.CanvasScale;
                    finger.Delta = place - finger.Position;
                    finger.Position = place;
                    finger.IsReleased = time >= seconds;
                }
                Step();
            }
            Assert.True(finger.IsReleased);
            Assert.InRange(content.Y, 500, 900);
            view.Object.DestroyNow();
        }
    }

    [Theory]
    [InlineData("wheel", false, 1, 0)]
    [InlineData("wheel", true, 0, 130)]
    [InlineData("keys", true, 0, 0)]
    [InlineData("press while it turns", true, 1, 0)]
    public void PagesNeverRestBetweenTwo(string way, bool isInList, int page, float listMoves)
    {
        var list = isInList ? ScrollingView().Content : null;
        var frame = Frame("Pages", list, 0, isInList ? 400 : 0, 200, 200);
        frame.Object.Add<Image>();
        var view = frame.Object.Add<ScrollView>();
        (view.Horizontal, view.Vertical, view.Content) = (true, false, Frame("Content", frame, 200, 0, 600, 200));
        var pages = frame.Object.Add<PageSnap>();
        ButtonAt(-200, 0, parent: view.Content);
        (Input.HasMouse, Input.Mouse) = (true, Vector2.Zero);
        Step();
        switch (way)
        {
            case "wheel":
                Input.Wheel = -1;
                break;
            case "keys":
                Press(Key.Right);
                Press(Key.Right);
                break;
            default:
                pages.Show(1);
                Touch(Vector2.Zero);
                break;
        }
        Step(120);
        Assert.Equal(page, pages.Page);
        Assert.Equal(200 - 200 * page, view.Content.X, 0.01f);
        Assert.Equal(listMoves, list?.Y ?? 0, 0.01f);
    }

    [Fact]
    public void AThrowEndsExactlyAtTheEndOfTheContent()
    {
        var (view, content) = ScrollingView();
        Step();
        Assert.Equal(1, view.VerticalNormalizedPosition);
        view.Velocity = new(0, 8000);
        float farthest = 0;
        for (int i = 0; i < 300; i++)
        {
            Step();
            farthest = Math.Max(farthest, content.Y);
        }
        Assert.InRange(farthest, 810, 1200);
        Assert.Equal(800, content.Y, 0.01f);
        Assert.Equal(0, view.VerticalNormalizedPosition, 0.001f);
        Assert.False(view.IsMoving);

        Touch(Vector2.Zero, new(0, 50), new(0, 150));
        Step(120);
        Assert.Equal(800, content.Y, 0.01f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AListMakesRowsOnlyForWhatIsInSight(bool isHorizontal)
    {
        var (view, content) = ScrollingView();
        var list = view.Object.Add<RecycledList>();
        list.IsHorizontal = isHorizontal;
        int made = 0;
        list.MakeRow = () =>
        {
            made++;
            return Frame("Row", content, 0, 0, 10, 10).Object;
        };
        list.Show(1000, (row, index) => row.Name = index.ToString());
        Step();
        for (int i = 0; i <= 50; i++)
        {
            view.NormalizedPosition = new(i / 50f, 1 - i / 50f);
            Step();
        }
        // Without a width of their own they lie close together.
        Assert.InRange(made, 2, isHorizontal ? 30 : 8);
        var last = list.RowOf(999);
        Assert.Equal("999", last?.Name);
        Assert.Equal(isHorizontal ? view.Viewport.WorldBounds.Max.X : view.Viewport.WorldBounds.Min.Y, isHorizontal ? last.Frame!.WorldBounds.Max.X : last.Frame!.WorldBounds.Min.Y, 0.001f);
        list.ScrollTo(500);
        Step(120);
        Assert.Equal(Middle(view.Viewport), Middle(list.RowOf(500)?.Frame), 0.5f);

        float Middle(RectFrame frame) => isHorizontal ? frame.WorldBounds.Center.X : frame.WorldBounds.Center.Y;
    }

    [Fact]
    public void ATextFieldIsWrittenSelectedAndCut()
    {
        string clipboard = "";
        Input.WriteClipboard = text => clipboard = text;
        Input.ReadClipboard = () => clipboard;
        var field = ButtonAt(0, 0).Object.Add<TextField>();
        field.MaxLength = 12;
        field.Kind = TextKind.Name;
        field.Focus();

        Type("\U0001F525\U00020BB7");
        Assert.Equal("\U00020BB7", field.Content);
        Press(Key.Backspace);
        Type("Maro\t the <b>");
        Assert.Equal("Maro the b", field.Content);
        Press(Key.Home);
        Press(Key.LeftControl, Key.Right);
        Press(Key.LeftShift, Key.End);
        Assert.Equal("the b", field.Selection);
        Press(Key.LeftControl, Key.X);
        Assert.Equal(("Maro ", "the b"), (field.Content, clipboard));
        Press(Key.Backspace);
        Press(Key.LeftControl, Key.V);
        Press(Key.LeftControl, Key.V);
        Assert.Equal("Marothe bthe", field.Content);
        Press(Key.LeftControl, Key.A);
        Press(Key.Delete);
        Assert.Equal("", field.Content);

        field.Kind = TextKind.Any;
        Type("a\U0001F525b");
        Press(Key.Left);
        Press(Key.Backspace);
        Assert.Equal("ab", field.Content);
    }

    // '<' is the Backspace key; all of it comes in one frame
    [Theory]
    [InlineData("Hie", "<ê", "Hiê")]
    [InlineData("Tieengs", "<<<<<ếng", "Tiếng")]
    [InlineData("Hiê", "\u0301", "Hiế")]
    [InlineData("", "A\u0309nh Tu\u00E2\u0301n", "Ảnh Tuấn")]
    [InlineData("Bx", "\u0301", "Bx")]
    [InlineData("twelve lette", "\u0303", "twelve lettẽ")]
    public void WhatHelpsToWriteVietnameseReachesTheField(string before, string typed, string expected)
    {
        var field = ButtonAt(0, 0).Object.Add<TextField>();
        (field.MaxLength, field.Kind, field.Content) = (12, TextKind.Name, before);
        field.Focus();
        Press(Key.End);
        foreach (char letter in typed)
        {
            if (letter == '<')
                Input.Press(Key.Backspace);
            else
                Input.Text += letter;
        }
        Step();
        Assert.Equal(expected, field.Content);
    }

    [Theory]
    [InlineData(TextKind.Digits, "１２０", "120")]
    [InlineData(TextKind.Email, "ｍａｒｏ＠sky．org", "maro@sky.org")]
    [InlineData(TextKind.Name, "風　Ｍ", "風 M")]
    [InlineData(TextKind.Any, "船！", "船！")]
    public void BroadLettersCountAsOthers(TextKind kind, string typed, string expected)
    {
        var field = ButtonAt(0, 0).Object.Add<TextField>();
        field.Kind = kind;
        field.Focus();
        Type(typed);
        Assert.Equal(expected, field.Content);
    }

    [Fact]
    public void ASyllableThatIsStillGrowingBelongsToTheNameWhenThePlayerClicksElsewhere()
    {
        int forgotten = 0;
        Input.ForgetDraft = () => forgotten++;
        var field = ButtonAt(0, 200).Object.Add<TextField>();
        var other = ButtonAt(0, -200).Object.Add<TextField>();
        field.Content = "Maro";
        field.Focus();
        field.Select(0, 4);
        Assert.Equal("ㅎ 하 한 한ㄱ 한글 한 한ㄱ", string.Join(' ', Compose("", "ㅎ"), Compose("", "하"), Compose("", "한"), Compose("한", "ㄱ"), Compose("", "글"), Compose("", ""), Compose("", "ㄱ")));
        Assert.Equal("한ㄱㄱ", Compose("ㄱ", "ㄱ"));
        Touch(new(0, -200));
        Step();
        Assert.Equal(("한ㄱㄱ", "", "", 1), (field.Content, other.Content, Input.Draft, forgotten));

        string Compose(string text, string draft)
        {
            (Input.Text, Input.Draft) = (text, draft);
            Step();
            return field.Content;
        }
    }

    [Fact]
    public void ArrowsMoveTheFocusAndEnterPresses()
    {
        var clicked = new List<string>();
        var left = ButtonAt(-100, 0);
        left.Click = () => clicked.Add("left");
        ButtonAt(100, 0).Click = () => clicked.Add("right");
        var main = ButtonAt(0, -200);
        main.Click = () => clicked.Add("main");
        main.IsMain = true;
        Step();
        Press(Key.Enter);
        world.Get<KeyFocus>().Set(left);
        Press(Key.Right);
        Press(Key.Space);
        Press(Key.Left);
        Press(Key.Enter);
        // After a click there is no mark that would say where the keys are.
        Touch(new(-100, 0));
        Step(30);
        Press(Key.Enter);
        Assert.Equal(["main", "right", "left", "left", "main"], clicked);
    }

    /// <summary>The second button is pale and says so; the third one is pale and silent.</summary>
    [Fact]
    public void TabLeadsToAllThatAnswersAlsoWhileItMoves()
    {
        var buttons = Enumerable.Range(0, 5).Select(i => ButtonAt(100 * i - 200, 0, 80)).ToArray();
        string said = "";
        buttons[1].Interactable = buttons[2].Interactable = false;
        buttons[1].Object.Add<Explanation>().Say = () => said = "not yet";
        Step();
        var reached = new List<Selectable>();
        for (int i = 0; i < 4; i++)
        {
            Press(Key.Tab);
            reached.Add(world.Get<KeyFocus>().Marked);
            if (i == 1)
                Press(Key.Enter);
            // The next one leaps over this one.
            buttons[3].Object.Frame!.AnchoredPosition = new(i % 2 == 0 ? -150 : 100, i % 2 * 60);
            Step();
        }
        Assert.Equal([buttons[0], buttons[1], buttons[3], buttons[4]], reached);
        Assert.Equal("not yet", said);
    }

    /// <summary>Each place of a map that the keys come to is moved into full sight, and brings up the next one.</summary>
    [Fact]
    public void TabLeadsOutOfALongMapToTheButtonBelow()
    {
        var (view, content) = ScrollingView();
        view.Object.Add<ClipArea>();
        for (int i = 0; i < 20; i++)
            ButtonAt(i % 2 * 100 - 50, 475 - i * 30, 60, 60, content);
        var below = ButtonAt(0, -130, 60, 40);
        Step();
        int presses = 0;
        for (; presses < 20 && world.Get<KeyFocus>().Marked != below; presses++)
        {
            Press(Key.Tab);
            Step(30);
        }
        Assert.Equal(7, presses);
        Press(Key.Tab);
        Assert.True(world.Get<KeyFocus>().Marked.Object.IsChildOf(content.Object));
    }

    /// <summary>As a reward that was taken: the next arrow and the next Tab begin there, not at the top.</summary>
    [Theory]
    [InlineData(Key.Down)]
    [InlineData(Key.Tab)]
    public void TheKeysGoOnBesideWhatHasGone(Key key)
    {
        var rows = Enumerable.Range(0, 5).Select(i => ButtonAt(0, 200 - 100 * i)).ToArray();
        rows[3].Click = () => rows[3].Object.Active = false;
        ButtonAt(200, 200).IsMain = true;
        Step();
        for (int i = 0; i < 5; i++)
            Press(Key.Tab);
        Press(Key.Enter);
        Assert.Null(world.Get<KeyFocus>().Marked);
        rows[2].Object.Active = false;
        Press(key);
        Assert.Same(rows[4], world.Get<KeyFocus>().Marked);
    }

    /// <summary>The main button led on to another screen, which is new to him.</summary>
    [Fact]
    public void TheKeysBeginANewScreenAtItsTop()
    {
        var taken = ButtonAt(0, -200);
        taken.Click = () => taken.Object.Active = false;
        Step();
        Press(Key.Tab);
        Press(Key.Enter);
        canvas.Object.Active = false;
        var next = Canvas.Create("Next");
        var rows = Enumerable.Range(0, 5).Select(i => ButtonAt(0, 200 - 100 * i, parent: next.Object.Frame)).ToArray();
        Step();
        Press(Key.Tab);
        Assert.Same(rows[0], world.Get<KeyFocus>().Marked);
    }

    private sealed class Explanation : Component, IClickTarget
    {
        public Action Say;

        public void OnPointerClick(PointerEvent pointer) => Say();
    }

    [Fact]
    public void AHeldKeyMovesOnAndWritesButPressesOnce()
    {
        int clicks = 0;
        var first = ButtonAt(-200, 0);
        first.Click = () => clicks++;
        ButtonAt(0, 0);
        var last = ButtonAt(200, 0);
        Step();
        world.Get<KeyFocus>().Set(first);
        foreach (var key in (Key[])[Key.Enter, Key.Right])
        {
            for (int i = 0; i < 60; i++)
            {
                if (i is 0 or > 35)
                    Input.Press(key);
                Step();
            }
            Input.Release(key);
            Step();
        }
        Assert.Equal((1, last), (clicks, world.Get<KeyFocus>().Current));
    }

    [Theory]
    [InlineData(Key.Right, "start")]
    [InlineData(Key.Down, "wide")]
    [InlineData(Key.Up, "above")]
    [InlineData(Key.Left, "start")]
    public void AnArrowTakesWhatLiesItsWay(Key key, string expected)
    {
        var start = ButtonAt(0, 0);
        start.Object.Name = "start";
        ButtonAt(-20, 250).Object.Name = "above";
        var wide = ButtonAt(150, -100);
        wide.Object.Name = "wide";
        wide.Object.Frame!.Size = new(500, 40);
        ButtonAt(0, -400).Object.Name = "far below";
        Step();
        world.Get<KeyFocus>().Set(start);
        Press(key);
        Assert.Equal(expected, world.Get<KeyFocus>().Current?.Object.Name);
    }

    [Fact]
    public void ArrowsGoThroughALongListAndLeaveItAtItsEnd()
    {
        var (view, content) = ScrollingView();
        var below = ButtonAt(0, -200);
        var list = view.Object.Add<RecycledList>();
        list.MakeRow = () => ButtonAt(0, 0, parent: content).Object;
        list.Show(30, (row, index) => row.Name = index.ToString());
        Step();
        var focus = world.Get<KeyFocus>();
        focus.Set(list.RowOf(0)!.Get<Button>());
        for (int i = 1; i < 30; i++)
        {
            Press(Key.Down);
            Step(30);
            Assert.Equal(i.ToString(), focus.Current?.Object.Name);
        }
        Press(Key.Down);
        Assert.Same(below, focus.Current);
    }

    [Fact]
    public void AShipThatLeavesAFadedAndClippedPanelIsWholeAgain()
    {
        var panel = Frame("Panel", null, 0, 0, 100, 100);
        panel.Object.Add<ClipArea>();
        panel.Object.Add<CanvasGroup>().Alpha = 0.5f;
        var ship = new SceneObject("Ship", panel.Object).Add<Sprite>();
        Step();
        Assert.Equal((0.5f, panel.WorldBounds.Min), (ship.Fade, ship.Clip.Min));
        ship.Object.SetParent(null);
        Step();
        Assert.Equal((1f, (ClipRect)null), (ship.Fade, ship.Clip));
    }

    /// <summary>A frame without a size is a point that the letters stand around.</summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(-70, 0, true)]
    [InlineData(-2000, 4000, true)]
    [InlineData(-2000, 40, false)]
    public void TextsFarDownAListAreNotDrawn(float y, float size, bool isDrawn)
    {
        world.Set<GlyphSource>(new DrawnGlyphs());
        var list = Frame("List", null, 0, 0, 100, 100);
        list.Object.Add<ClipArea>();
        Frame("Row", list, 0, y, size, size).Object.Add<Text>().Content = "Battle";
        var painter = world.Get<Painter>();
        Step();
        Assert.Equal(isDrawn, painter.List.QuadCount > 0);
    }

    /// <summary>Letters with pictures, as in a window.</summary>
    private sealed class DrawnGlyphs : FontGlyphs
    {
        private readonly TextureRegion region = new(new Sheet(), Vector2.Zero, Vector2.One);

        public override Glyph Get(FontFace face, float size, float outline, Rune letter) => base.Get(face, size, outline, letter) with { Region = region };

        private sealed class Sheet : Texture;
    }

    [Fact]
    public void AScreenOverABattleAllocatesNothing()
    {
        var (_, content) = ScrollingView();
        for (int i = 0; i < 20; i++)
            ButtonAt(0, i * 40, parent: content).Object.Add<Text>().Content = "Battle";
        world.Get<Painter>();
        Input.HasMouse = true;
        var moving = new SceneObject("Bullet");
        Play();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Play();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Play()
        {
            for (int i = 0; i < 200; i++)
            {
                Input.Mouse = new(0, i / 200f);
                moving.MoveToBack();
                Step();
            }
        }
    }

    private void Type(string text)
    {
        Input.Text = text;
        Step();
    }

    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
            Input.Press(key);
        Step();
        foreach (var key in keys)
            Input.Release(key);
    }

    /// <summary>A view of 200 x 200 over a content of 200 x 1000.</summary>
    private (ScrollView View, RectFrame Content) ScrollingView()
    {
        var frame = Frame("View", null, 0, 0, 200, 200);
        frame.Object.Add<Image>();
        var content = Frame("Content", frame, 0, 0, 200, 1000);
        content.SetAnchors(new(0.5f, 1), new(0.5f, 1));
        content.Pivot = new(0.5f, 1);
        content.AnchoredPosition = Vector2.Zero;
        var view = frame.Object.Add<ScrollView>();
        view.Content = content;
        return (view, content);
    }
}
