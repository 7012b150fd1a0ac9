using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A gate above the ship swallows its shots; they come out of another one at the edge of the screen and look for somebody.</summary>
public sealed class GunGate : GunPart
{
    private const int HasPassed = -1;

    public SceneObject entry, exit;

    /// <summary>Units above the gun.</summary>
    public float height = 1.5f;

    /// <summary>Half of the entry.</summary>
    public float reach = 0.7f;

    public AudioClip sfxPass;
    private double nextSound;

    public override void BulletFlies(ref Bullet bullet)
    {
        if (bullet.Number == HasPassed || !Object.ActiveInScene || bullet.Velocity.Y <= 0)
            return;
        var way = bullet.Position - entry.Position;
        if (way.Y < 0 || way.Y > 0.5f || MathF.Abs(way.X) > reach)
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

    /// <summary>The exit is as high above the middle as the ship is below it.</summary>
    protected override void OnAfterFrame()
    {
        entry.Position = Object.Position + new Vector2(0, height);
        exit.Position = new(View.Width / 2 - 0.2f, Math.Clamp(-Object.Position.Y, -1, 3.8f));
        float beat = 1 + 0.06f * MathF.Sin((float)Time.Now * 7);
        entry.LocalScale = new(beat, 2 - beat);
        exit.LocalScale = new(2 - beat, beat);
    }
}
