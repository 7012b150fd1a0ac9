using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A bolt, a thread or a vine between each right shot and its left twin. It hurts whoever is in between, and tears when one of them ends.</summary>
public sealed class GunLinks : GunPart
{
    private const float TimeBetweenHits = 0.12f;

    /// <summary>As many as can be in the air.</summary>
    public List<Line> lines = [];

    /// <summary>Of the gun's damage, for each hit.</summary>
    public float damageRatio = 0.15f;

    /// <summary>In the super level they also reach from the gun to each of them.</summary>
    public GunHelpers helpers;

    /// <summary>The shots of the gun itself have none.</summary>
    public bool onlyHelpers;

    private readonly Collider[] found = new Collider[20];
    private Ends[] ends = [];
    private int lastPair;
    private float untilHits;

    public override void BulletSent(ref Bullet bullet, DOStraightGunElement barrel, float side)
    {
        if (!barrel.mirrored || onlyHelpers && barrel.helper == 0)
            return;
        if (side > 0)
            lastPair++;
        bullet.Number = lastPair;
    }

    public override void BulletFlies(ref Bullet bullet)
    {
        if (bullet.Number == 0 || ends.Length == 0)
            return;
        ref var pair = ref ends[bullet.Number % ends.Length];
        if (pair.Number != bullet.Number)
            pair = new() { Number = bullet.Number };
        if (pair.Count++ == 0)
            pair.First = bullet.Position;
        else
            pair.Second = bullet.Position;
    }

    protected override void OnCreated()
    {
        ends = new Ends[lines.Count];
        foreach (var line in lines)
            line.Enabled = false;
    }

    protected override void OnStarted()
    {
        // With the bullets: they fly on when the gun is put away.
        foreach (var line in lines)
        {
            line.InWorldSpace = true;
            line.Picture = line.Picture?.In(gun.currentElementOfBullet.Palette());
        }
    }

    protected override void OnDisabled()
    {
        foreach (var line in lines)
            line.Enabled = false;
    }

    /// <summary>After the bullets have told where they are.</summary>
    protected override void OnAfterFrame()
    {
        if (Time.Delta <= 0)
            return;
        bool hurts = (untilHits -= Time.Delta) <= 0;
        if (hurts)
            untilHits += TimeBetweenHits;
        for (int i = 0; i < ends.Length; i++)
        {
            ref var pair = ref ends[i];
            lines[i].Enabled = pair.Count == 2;
            if (pair.Count == 2)
                Link(lines[i], pair.First, pair.Second, hurts);
            pair.Count = 0;
        }
        LinkHelpers(hurts);
    }

    private void LinkHelpers(bool hurts)
    {
        if (helpers == null || gun.shotState != IGunController.ShotState.SUPER_LEVEL || !IsFiring)
            return;
        int last = lines.Count;
        foreach (var helper in helpers.helpers)
        {
            if (helper.Active && last > 0)
                Link(lines[--last], Object.Position, helper.Position, hurts);
        }
    }

    private void Link(Line line, Vector2 from, Vector2 to, bool hurts)
    {
        line.Enabled = true;
        line.Set(from, to);
        if (hurts)
            gun.HurtAlong(from, to, line.Width, damageRatio, found);
    }

    private struct Ends
    {
        public int Number, Count;
        public Vector2 First, Second;
    }
}
