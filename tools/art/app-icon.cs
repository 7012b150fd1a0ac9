// Draws the icon that Windows shows for the program. Run it in the root of the repository after a change of the drawing:
//
//   dotnet run tools/art/app-icon.cs
#:package Svg.Skia
#:package SkiaSharp.NativeAssets.Linux.NoDependencies
using SkiaSharp;
using Svg.Skia;

const string Source = "assets/art/ui/icons/app-icon.svg", Target = "src/Desktop/Package/Cindertide.ico";

int[] sizes = [16, 24, 32, 48, 64, 128, 256];
using var svg = new SKSvg();
var drawing = svg.Load(Source)!;
byte[][] pictures = [.. sizes.Select(Draw)];
using var file = new BinaryWriter(File.Create(Target));
file.Write((short)0);
file.Write((short)1);
file.Write((short)sizes.Length);
int place = 6 + 16 * sizes.Length;
for (int i = 0; i < sizes.Length; i++)
{
    // 256 is written as 0.
    file.Write((byte)sizes[i]);
    file.Write((byte)sizes[i]);
    file.Write((short)0);
    file.Write((short)1);
    file.Write((short)32);
    file.Write(pictures[i].Length);
    file.Write(place);
    place += pictures[i].Length;
}
foreach (byte[] picture in pictures)
    file.Write(picture);

byte[] Draw(int size)
{
    using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
    surface.Canvas.Clear(SKColors.Transparent);
    surface.Canvas.Scale(size / drawing.CullRect.Width, size / drawing.CullRect.Height);
    surface.Canvas.Translate(-drawing.CullRect.Left, -drawing.CullRect.Top);
    surface.Canvas.DrawPicture(drawing);
    using var image = surface.Snapshot();
    using var data = image.Encode(SKEncodedImageFormat.Png, 100);
    return data.ToArray();
}
