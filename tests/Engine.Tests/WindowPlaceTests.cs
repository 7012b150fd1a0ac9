/*
 * Checks where a window opens and what is remembered when it closes. Fit turns a remembered place,
 * or none, into one that the present screens can show; Wish compares that with the place at
 * closing and decides what to keep. The text in a row is compared too, so that a failure names its
 * case.
 */
using Cindertide.Engine.Desktop;

namespace Cindertide.Engine.Tests;

public class WindowPlaceTests
{
    /// <summary>
    /// The second screen begins at x = 1280, where the first ends. In the middle of the laptop, 612
    /// is 85% of 720, the width is 612 * 9 / 16 cut to 344, and half of what remains gives 468 and
    /// 54.
    /// </summary>
    private static readonly PixelArea laptop = new(0, 0, 1280, 720), right = new(1280, 0, 2560, 1440);

    /// <summary>A place that was remembered, and what becomes of it on a laptop with a larger screen at its right.</summary>
    [Theory]
    [InlineData("as it was", 100, 60, 360, 640, 100, 60, 360, 640)]
    [InlineData("as it was, to the last pixel", 0, 30, 380, 690, 0, 30, 380, 690)]
    [InlineData("on the other screen", 1500, 100, 720, 1280, 1500, 100, 720, 1280)]
    [InlineData("too large: smaller, in its proportions", 200, 100, 900, 1600, 200, 40, 382, 680)]
    [InlineData("beyond the lower edge: moved up", 100, 300, 360, 640, 100, 80, 360, 640)]
    [InlineData("its screen is gone: in the middle of the first", 4000, 100, 720, 1280, 468, 54, 344, 612)]
    [InlineData("title bar above the screen: in the middle", 100, -50, 360, 640, 468, 54, 344, 612)]
    public void AWindowOpensWhereAllOfItIsSeen(string what, int x, int y, int width, int height, int newX, int newY, int newWidth, int newHeight) =>
        Assert.Equal((what, new WindowPlace(newX, newY, newWidth, newHeight)), (what, WindowPlace.Fit(new(x, y, width, height), [laptop, right])));

    /// <summary>Left as 900 x 1600 at 200, 100, and shown on a laptop as 382 x 680 at 200, 40.</summary>
    [Theory]
    [InlineData("only closed again", 204, 62, 382, 680, 200, 100, 900, 1600)]
    [InlineData("moved", 700, 40, 382, 680, 700, 40, 900, 1600)]
    [InlineData("made smaller", 200, 40, 350, 620, 200, 40, 350, 620)]
    public void ASmallScreenForgetsNoSize(string what, int x, int y, int width, int height, int newX, int newY, int newWidth, int newHeight)
    {
        var wished = new WindowPlace(200, 100, 900, 1600);
        var shown = WindowPlace.Fit(wished, [laptop]);
        // A shift of 4 and 22 pixels at the same size still counts as unmoved and keeps the whole
        // wish; a real move keeps the wished size, and a new size replaces everything.
        Assert.Equal((what, new WindowPlace(newX, newY, newWidth, newHeight)), (what, WindowPlace.Wish(wished, shown, new(x, y, width, height))));
    }

    [Theory]
    [InlineData(1024, 600)]
    [InlineData(1280, 720)]
    [InlineData(1366, 768)]
    [InlineData(3840, 2160)]
    public void TheFirstWindowIsWhollyOnItsScreen(int width, int height)
    {
        var place = WindowPlace.Fit(null, [new(0, 0, width, height)]);
        // At least 40 pixels stay free above the window, and its lower edge may not pass the
        // screen's.
        Assert.InRange(place.Y, 40, height - place.Height);
        Assert.Equal(9f / 16, (float)place.Width / place.Height, 2);
    }
}
