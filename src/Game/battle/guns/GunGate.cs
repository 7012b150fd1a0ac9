using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A gate above the ship swallows its shots; they come out of another one at the edge of the screen and look for somebody.</summary>
public sealed class GunGate : GunPart
{
    private const int HasPassed = -1;

    /// <summary>Units that a shot can be above the entry and still go in.</summary>
    private const float Depth = 0.5f;

    /// <summary>Units beside the outer barrels.</summary>
    private const float Margin = 0.15f;

    /// <summary>Shots do not live higher.</summary>
    private const float Highest = 7;

    private const float FromEdge = 0.25f;

    /// <summary>Seen from the side the gate is narrow.</summary>
    private static readonly Vector2 fromAside = new(0.35f, 1.8f);

    public SceneObject entry, exit;

    /// <summary>Units above the gun, at each level; the last number is the super level's.</summary>
    public List<float> heights = [1.2f];

    /// <summary>Half of the entry; it widens where barrels stand further apart.</summary>
    public float leastReach = 0.64f;

    public AudioClip sfxPass;
    private double nextSound;
    private float reach, height;

    public override void LevelChanged()
    {
        height = heights[Math.Min(Level, heights.Count - 1)];
        reach = leastReach;
        foreach (var barrel in gun.Barrels)
            reach = MathF.Max(reach, MathF.Abs(barrel.gunPosition.X) + Margin);
    }

    public override void BulletFlies(ref Bullet bullet)
    {
        if (bullet.Number == HasPassed || !Object.ActiveInScene || bullet.Velocity.Y <= 0)
            return;
        var way = bullet.Position - entry.Position;
        if (way.Y < 0 || way.Y > Depth || MathF.Abs(way.X) > reach)
            return;
        bullet.Number = HasPassed;
        bullet.Position = exit.Position + new Vector2(0, way.X);
        bullet.Velocity = new(-bullet.Velocity.Length(), 0);
        bullet.Acceleration = Vector2.Zero;
        if (sfxPass == null || Time.Now < nextSound)
            return;
        nextSound = Time.Now + 0.4;
        AudioManager.PlaySound(sfxPass);
    }

    /// <summary>The exit is as high above the middle as the ship is below it, and the other way round.</summary>
    protected override void OnAfterFrame()
    {
        var place = Object.Position;
        entry.Position = new(place.X, MathF.Min(place.Y + height, Highest));
        exit.Position = new(View.Width / 2 - FromEdge, -place.Y);
        float width = reach / leastReach;
        float beat = 1 + 0.06f * MathF.Sin((float)Time.Now * 7);
        entry.LocalScale = new(width * beat, 2 - beat);
        exit.LocalScale = fromAside * new Vector2(2 - beat, width * beat);
    }
}
