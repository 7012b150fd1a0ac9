using System.Numerics;

namespace Cindertide.Engine.Tests;

public sealed class TooltipPlateTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    // middle of a target of 80 x 80 in canvas units; then the plate's middle, 300 x 200
    [Theory]
    [InlineData(0, 0, 0, 142)]
    [InlineData(350, 0, 226, 142)]
    [InlineData(-384, 100, -226, 242)]
    [InlineData(0, 600, 0, 458)]
    [InlineData(384, -680, 226, -538)]
    public void APlateStandsBesideItsTargetAndInsideTheScreen(float x, float y, float plateX, float plateY)
    {
        var plate = new SceneObject("Plate", Canvas.Create("Canvas").Object).Add<TooltipPlate>();
        var frame = plate.Object.GetOrAdd<RectFrame>();
        frame.Size = new(300, 200);
        frame.Pivot = new(0.5f, 0);
        var target = new Vector2(x, y);
        plate.PointAt(new((target - new Vector2(40)) / View.CanvasScale, (target + new Vector2(40)) / View.CanvasScale));
        var middle = frame.WorldMiddle * View.CanvasScale;
        Assert.Equal((plateX, plateY), (MathF.Round(middle.X), MathF.Round(middle.Y)));
    }
}
