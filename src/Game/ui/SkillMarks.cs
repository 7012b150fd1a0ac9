#nullable disable
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship's skills bring along is there on the screens as well: helpers beside it, the rest around it. It fires nothing.</summary>
public sealed class SkillMarks : Component
{
    private const int Most = 8;

    // Of the ship's width.
    private const float Radius = 0.55f, Size = 0.19f;

    private const float DegreesPerSecond = 24;

    /// <summary>Seconds until they come out, so that they do not flicker while the player leafs through the ships.</summary>
    private const float TimeToAppear = 0.5f;

    /// <summary>One of them, a picture.</summary>
    private Template mark;

    private readonly List<(Image Look, Vector2? Side)> marks = [];
    private (IMountInfo.MountType Ship, int Stars) shown;
    private float age;
    private int circling;

    /// <summary>The skills that its stars unlock.</summary>
    public void Show(MountDetail ship)
    {
        if (shown == (ship.mountType, ship.levelEvolution))
            return;
        shown = (ship.mountType, ship.levelEvolution);
        foreach (var (old, _) in marks)
            old.Object.Destroy();
        marks.Clear();
        var skills = ship.passiveSkills.Where(skill => skill.levelCanBeUnlocked <= ship.levelEvolution).Select(static skill => skill.myType);
        foreach (var (look, place) in WeaponModels.MarksOf(skills).Take(Most))
        {
            var made = mark.Instantiate<Image>(Object);
            (made.Picture, made.Palette) = (look, ship.element.ToString());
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
        float width = Object.Frame.Width;
        float grown = Ease.OutBack.At(Math.Clamp((age - TimeToAppear) / TimeToAppear, 0, 1));
        float angle = 90 - age * DegreesPerSecond;
        foreach (var (look, side) in marks)
        {
            var frame = look.Frame;
            frame.Size = new(width * Size);
            look.Object.LocalScale = new(grown);
            frame.AnchoredPosition = (side ?? Angles.Direction(angle)) * (width * Radius * grown);
            if (side == null)
                angle += 360f / circling;
        }
    }
}
