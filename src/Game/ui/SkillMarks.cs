using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship's skills bring along is there on the screens as well: helpers beside it, the rest on a ring around it. It fires nothing.</summary>
public sealed class SkillMarks : Component
{
    private const int Fewest = 2, Most = 8;

    // Of the ship's width. The ring is seen from slightly above.
    private const float Radius = 0.56f, Size = 0.17f, Flatness = 0.3f;

    /// <summary>How much smaller the farthest one is than the nearest.</summary>
    private const float Distance = 0.2f;

    private const float DegreesPerSecond = 24;

    /// <summary>Seconds until they come out, so that they do not flicker while the player leafs through the ships.</summary>
    private const float TimeToAppear = 0.5f;

    // Before and behind the ship and its jets.
    private const int Front = 20, Back = 0;

    /// <summary>One of them, a sprite.</summary>
    private Template mark;

    private readonly List<(Sprite Look, Vector2? Side)> marks = [];
    private (IMountInfo.MountType Ship, int Stars, bool IsThere) shown;
    private float age;
    private int circling;

    /// <summary>The skills that its stars unlock.</summary>
    /// <param name="isThere">None for a ship that is only a shape yet.</param>
    public void Show(MountDetail ship, bool isThere)
    {
        if (shown == (ship.mountType, ship.levelEvolution, isThere))
            return;
        shown = (ship.mountType, ship.levelEvolution, isThere);
        foreach (var (old, _) in marks)
            old.Object.Destroy();
        marks.Clear();
        if (!isThere)
            return;
        // A single one would hang beside the ship as if it had got lost.
        var skills = ship.passiveSkills.Where(skill => skill.levelCanBeUnlocked <= ship.levelEvolution).Select(static skill => skill.myType);
        float size = Object.Frame!.Width * Size;
        var looks = WeaponModels.MarksOf(skills).Take(Most).ToList();
        if (looks.Count < Fewest)
            return;
        foreach (var (look, place) in looks)
        {
            var made = mark.Instantiate<Sprite>(Object);
            (made.Picture, made.Palette) = (look, ship.element.ToString());
            made.Size = look.Size * (size / MathF.Max(look.Size.X, look.Size.Y));
            look.In(made.Palette).ShowAtWidth(made.Size.X);
            // Drones have the sides below.
            marks.Add((made, place is { } side ? Vector2.Normalize(new(side.X, MathF.Abs(side.Y))) : null));
        }
        circling = marks.Count(static mark => mark.Side == null);
        age = 0;
        Place();
    }

    protected override void OnFrame() => Place();

    private void Place()
    {
        if (marks.Count == 0)
            return;
        age += Time.RealDelta;
        float radius = Object.Frame!.Width * Radius;
        float grown = Ease.OutBack.At(Math.Clamp((age - TimeToAppear) / TimeToAppear, 0, 1));
        // The first one comes out in front.
        float angle = 250 - age * DegreesPerSecond;
        foreach (var (look, side) in marks)
        {
            var way = side ?? Angles.Direction(angle);
            look.Object.LocalPosition = new Vector2(way.X, side == null ? way.Y * Flatness : way.Y) * (radius * grown);
            look.Object.LocalScale = new(grown * (side == null ? 1 - Distance * (way.Y + 1) / 2 : 1));
            look.Order = side == null && way.Y > 0 ? Back : Front;
            if (side == null)
                angle += 360f / circling;
        }
    }
}
