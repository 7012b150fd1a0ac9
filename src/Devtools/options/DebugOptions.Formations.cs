/*
 * Computes the places of a formation, shows them as stars in the scene and copies them to the
 * clipboard. The properties pass their values on to two generators, a box and a set of rings,
 * which both keep their settings. IsRound decides which one Points asks, and Bake draws and copies
 * what comes out, in the given or the reversed order.
 */
using System.ComponentModel;
using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Places for a new formation: marks show them in the scene, and the clipboard has them as the table of formations wants them.
public sealed partial class DebugOptions
{
    private readonly BoxFormation box = new();
    private readonly RadialFormation rings = new();

    [Category("Formation"), Sort(1)] public bool IsRound { get; set; }

    /// <summary>
    /// Written to both generators and read from the box, so the two stay equal when the shape is
    /// switched. Kept from 0 to 1.
    /// </summary>
    [Category("Formation"), Sort(1)] public float Noise { get => box.Noise; set => box.Noise = rings.Noise = Math.Clamp(value, 0, 1); }

    [Category("Formation"), Sort(1)] public float Spread { get => box.Spread; set => box.Spread = rings.Spread = value; }

    [Category("Formation"), Sort(2)] public int BoxWidth { get => box.Width; set => box.Width = Math.Clamp(value, 1, MostInLine); }

    [Category("Formation"), Sort(2)] public int BoxDepth { get => box.Depth; set => box.Depth = Math.Clamp(value, 1, MostInLine); }

    [Category("Formation"), Sort(2)] public bool BoxIsHollow { get => box.IsHollow; set => box.IsHollow = value; }

    [Category("Formation"), Sort(2)] public float BoxOffset { get => box.Offset; set => box.Offset = value; }

    /// <summary>
    /// Up to 30 * 30 = 900 points, as many as the largest box has places.
    /// </summary>
    [Category("Formation"), Sort(3)] public int RingAmount { get => rings.Amount; set => rings.Amount = Math.Clamp(value, 1, MostInLine * MostInLine); }

    [Category("Formation"), Sort(3)] public float RingRadius { get => rings.Radius; set => rings.Radius = value; }

    [Category("Formation"), Sort(3)] public float RingGrowth { get => rings.RadiusGrowth; set => rings.RadiusGrowth = value; }

    [Category("Formation"), Sort(3)] public float RingRotations { get => rings.Rotations; set => rings.Rotations = value; }

    [Category("Formation"), Sort(3)] public int Rings { get => rings.Rings; set => rings.Rings = Math.Clamp(value, 1, MostInLine); }

    [Category("Formation"), Sort(3)] public float RingDistance { get => rings.RingOffset; set => rings.RingOffset = value; }

    [Category("Formation"), Sort(3)] public float RingOffset { get => rings.Offset; set => rings.Offset = value; }

    /// <summary>
    /// Keeps a mistyped number from filling the scene with marks.
    /// </summary>
    private const int MostInLine = 30;

    [Category("Formation")] public void GeneratePositions() => Bake("Formation", Points());

    /// <summary>The last one comes first.</summary>
    [Category("Formation")] public void GeneratePositionsReverse() => Bake("Formation-Reverse", Points().Reverse());

    /// <summary>
    /// The cast gives both branches one common type, without which the choice would not compile.
    /// </summary>
    private IEnumerable<Vector2> Points() => (IsRound ? (FormationBase)rings : box).EvaluatePoints();

    private static void Bake(string name, IEnumerable<Vector2> points)
    {
        // The points are read once into a list, so that marks, clipboard and count agree even if
        // the generator adds noise.
        List<Vector2> places = [.. points];
        // Removes the former marks of this name before new ones are made. The reversed set has its
        // own name, so both can stand side by side.
        World.Current.Root.Children.FirstOrDefault(former => former.Name == name)?.Destroy();
        var marks = new SceneObject(name, World.Current.Root);
        for (int i = 0; i < places.Count; i++)
        {
            // The number in the name is the place in the order, so p-0 of the reversed set is the
            // last point.
            var mark = new SceneObject($"p-{i}", marks) { Position = places[i] };
            mark.Add(new Sprite { Picture = Assets.Load<Picture>("ui/marks/star-full"), Size = new(0.3f), SortingLayer = "Overlay" });
        }
        // Invariant culture keeps the decimal point, as a decimal comma would mix with the
        // separators. Two decimals at most: (1.5, -0.256) becomes [1.5, -0.26].
        World.Current.Get<Input>().WriteClipboard(string.Join(", ", places.Select(place => string.Create(CultureInfo.InvariantCulture, $"[{place.X:0.##}, {place.Y:0.##}]"))));
        Tell($"{places.Count} places are in the clipboard");
    }
}
