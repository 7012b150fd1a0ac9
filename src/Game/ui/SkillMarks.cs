using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship's skills bring along circles it on the screens as well. There it fires nothing.</summary>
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

    private readonly List<Image> marks = [];
    private (IMountInfo.MountType Ship, int Stars) shown;
    private float age;

    /// <summary>The skills that its stars unlock.</summary>
    public void Show(MountDetail ship)
    {
        if (shown == (ship.mountType, ship.levelEvolution))
            return;
        shown = (ship.mountType, ship.levelEvolution);
        foreach (var old in marks)
            old.Object.Destroy();
        marks.Clear();
        foreach (var skill in ship.passiveSkills.Where(skill => skill.levelCanBeUnlocked <= ship.levelEvolution))
        {
            if (WeaponModels.MarkOf(skill.myType) is not ({ } look, var count))
                continue;
            for (int i = 0; i < count && marks.Count < Most; i++)
            {
                var made = mark.Instantiate<Image>(Object);
                (made.Picture, made.Palette) = (look, ship.element.ToString());
                marks.Add(made);
            }
        }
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
        for (int i = 0; i < marks.Count; i++)
        {
            var frame = marks[i].Frame;
            frame.Size = new(width * Size);
            marks[i].Object.LocalScale = new(grown);
            frame.AnchoredPosition = Angles.Direction(90 + 360f * i / marks.Count - age * DegreesPerSecond) * (width * Radius * grown);
        }
    }
}
