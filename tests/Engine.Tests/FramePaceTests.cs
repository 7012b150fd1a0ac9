using Cindertide.Engine.Desktop;

namespace Cindertide.Engine.Tests;

/// <summary>The window's loop on displays and machines that are only reckoned, so that no load of this one decides how a test ends.</summary>
public sealed class FramePaceTests
{
    [Theory]
    [InlineData(50, 60)]
    [InlineData(59.94, 60)]
    [InlineData(144, 60)]
    [InlineData(30, 60)]
    [InlineData(18, 60)]
    [InlineData(15, 60)]
    [InlineData(12.5, 60)]
    [InlineData(10, 50)]
    public void LogicKeepsItsPaceHoweverFewPicturesThereAre(double pictures, double frames) =>
        Assert.InRange(Play(pictures, refreshes: 1).FramesASecond, frames * 0.985, frames * 1.01);

    [Theory]
    [InlineData(60, 60, 1)]
    [InlineData(59.94, 30, 2)]
    [InlineData(119.88, 60, 2)]
    [InlineData(120, 30, 4)]
    [InlineData(240, 60, 4)]
    public void EachPictureStaysEquallyLong(double rate, int pictures, int refreshes)
    {
        Assert.Equal(refreshes, FramePace.RefreshesFor((float)rate, pictures));
        Assert.Equal(0, Play(rate, refreshes, isHalf: pictures == 30).Uneven);
        Assert.Equal(0, Play(rate, refreshes, isHalf: pictures == 30, waitsForOne: true).Uneven);
    }

    /// <summary>Showing the last picture again must not hold up the next one.</summary>
    [Fact]
    public void ASlowMachineShowsNoFewerPicturesWhereTheDriverWaitsForOneRefresh() =>
        Assert.InRange(Play(rate: 240, refreshes: 4, waitsForOne: true, drawing: 0.011).PicturesASecond, 59, 61);

    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    [InlineData(75)]
    [InlineData(144)]
    public void DisplaysThatDoNotFitShowAPictureAsSoonAsItIsThere(float rate) => Assert.Equal(1, FramePace.RefreshesFor(rate, 60));

    /// <param name="rate">Refreshes a second.</param>
    /// <param name="refreshes">That each picture stays at least.</param>
    /// <param name="waitsForOne">The driver waits for no more refreshes than one, and each picture is shown again.</param>
    /// <returns>Logic frames and pictures a second, and the pictures that stayed for another time than the others, once it has settled.</returns>
    private static (double FramesASecond, double PicturesASecond, int Uneven) Play(double rate, int refreshes, bool isHalf = false, bool waitsForOne = false, double drawing = 0.0025)
    {
        const double settled = 20, end = 120, logic = 0.0015;
        var chance = new Random(1);
        var pace = new FramePace();
        double now = 0.0037, began = 0, shown = 0;
        int frames = 0, drawn = 0, pictures = 0, uneven = 0;
        while (now < end)
        {
            if (!pace.Begin(now))
            {
                now += 0.00105 + 0.00095 * chance.NextDouble();
                continue;
            }
            bool isLast;
            do
            {
                isLast = pace.TakeFrame();
                frames++;
                now += logic * (0.8 + 0.4 * chance.NextDouble());
            }
            while (!isLast);
            if (isHalf && frames - drawn < 2)
                continue;
            drawn = frames;
            now += drawing * (0.9 + 0.2 * chance.NextDouble());
            pictures++;
            Show(waitsForOne ? 1 : refreshes);
            if (now > settled && shown - began != refreshes)
                uneven++;
            began = shown;
            for (int showing = 1; waitsForOne && showing < refreshes && !pace.IsDue(now - (isHalf ? Clock.FrameLength : 0)); showing++)
                Show(1);
        }
        return (frames / end, pictures / end, uneven);

        // At the first refresh after it is ready, when the one before has had its time; one picture may wait for that.
        void Show(int least)
        {
            shown = Math.Floor(Math.Max(now * rate, shown + least - 1 + 1e-5)) + 1;
            now = Math.Max(now, (shown - 1) / rate);
        }
    }
}
