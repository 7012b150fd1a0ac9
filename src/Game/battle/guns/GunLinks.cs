using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A bolt, a thread or a vine between each right shot and its left twin. It hurts whoever is in between. It lies on the
/// emitter: shots and links fly on when the gun is put away.
/// </summary>
public sealed class GunLinks : GunPart
{
    private const float TimeBetweenHits = 0.12f;

    /// <summary>More than can be in the air.</summary>
    private const int MostPairs = 64;

    public Template link;

    /// <summary>Share of the gun's damage that each hit does.</summary>
    public float damageRatio = 0.15f;

    /// <summary>The shots of the gun itself have none.</summary>
    public bool onlyHelpers;

    /// <summary>It tears when one of the two ends. Otherwise the half of the other stays, from where the gun was.</summary>
    public bool tears = true;

    private readonly Collider[] found = new Collider[20];
    private readonly Ends[] ends = new Ends[MostPairs];
    private readonly List<Line> lines = [];
    private int lastOnRight, lastOnLeft;
    private float untilHits;

    /// <summary>Those that can be seen.</summary>
    public int Count { get; private set; }

    /// <summary>Each side counts for itself: a barrel sends its whole row to the right, then the same to the left.</summary>
    public override void BulletSent(ref Bullet bullet, DOStraightGunElement barrel, float side)
    {
        if (!barrel.mirrored || barrel.isEscort || onlyHelpers && barrel.helper == 0)
            return;
        bullet.Number = side > 0 ? ++lastOnRight : ++lastOnLeft;
        ends[bullet.Number % MostPairs] = new() { Number = bullet.Number, Middle = gun.Object.Position.X };
    }

    public override void BulletFlies(ref Bullet bullet)
    {
        if (bullet.Number == 0)
            return;
        ref var pair = ref ends[bullet.Number % MostPairs];
        if (pair.Number != bullet.Number)
            pair = new() { Number = bullet.Number };
        if (pair.Count++ == 0)
            pair.First = bullet.Position;
        else
            pair.Second = bullet.Position;
    }

    protected override void OnDisabled() => HideFrom(0);

    /// <summary>After the bullets have told where they are.</summary>
    protected override void OnAfterFrame()
    {
        if (Time.Delta <= 0)
            return;
        // Slower shots are there longer.
        bool hurts = (untilHits -= Time.Delta * gun.speedOfBulletMultiplier) <= 0;
        if (hurts)
            untilHits += TimeBetweenHits;
        int count = 0;
        foreach (ref var pair in ends.AsSpan())
        {
            if (pair.Count == 2)
                Link(count++, pair.First, pair.Second, hurts);
            else if (pair.Count == 1 && !tears)
                Link(count++, new(pair.Middle, pair.First.Y), pair.First, hurts);
            pair.Count = 0;
        }
        // In the super level they also reach from the gun to each helper.
        if (gun.Helpers is { } helpers && gun.shotState == IGunController.ShotState.SUPER_LEVEL && IsFiring)
        {
            foreach (var helper in helpers.helpers)
            {
                if (helper.Active)
                    Link(count++, gun.Object.Position, helper.Position, hurts);
            }
        }
        HideFrom(count);
    }

    private void Link(int index, Vector2 from, Vector2 to, bool hurts)
    {
        if (index == lines.Count)
            lines.Add(Make());
        var line = lines[index];
        line.Enabled = true;
        line.Set(from, to);
        if (hurts)
            gun.HurtAlong(from, to, line.Width, damageRatio, found);
    }

    private Line Make()
    {
        var line = link.Instantiate<Line>(Object);
        line.InWorldSpace = true;
        line.Picture = line.Picture?.In(gun.currentElementOfBullet.Palette());
        return line;
    }

    private void HideFrom(int count)
    {
        Count = count;
        for (int i = count; i < lines.Count; i++)
            lines[i].Enabled = false;
    }

    private struct Ends
    {
        public int Number, Count;
        public float Middle;
        public Vector2 First, Second;
    }
}
