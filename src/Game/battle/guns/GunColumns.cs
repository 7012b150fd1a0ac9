using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Over each shot of the middle barrel stands a beam of its own colour. It opens step by step while the shot climbs, stays
/// over the gun, hurts whoever is in it, and fades with the shot. Together they are one beam, which takes the newest colour.
/// </summary>
public sealed class GunColumns : GunPart
{
    private const int Steps = 4;
    private const float TimeBetweenHits = 0.25f;
    private const float TimeToFade = 0.24f;

    private const float TimeToTakeColour = 0.16f;

    /// <summary>Of its width, with each level.</summary>
    private const float Growth = 0.2f;

    /// <summary>Who stands in it can be seen.</summary>
    private const float Opacity = 0.7f;

    /// <summary>Of its length, where its head begins to pale, so that it has no edge.</summary>
    private const float SoftFrom = 0.9f;

    /// <summary>The columns; as many as can stand at once.</summary>
    public List<Line> lines = [];

    /// <summary>Share of the gun's damage at the first level that each hit does.</summary>
    public float damageRatio = 0.035f;

    public float width = 0.4f;

    /// <summary>A column hurts once, when it has faded, instead of as long as it stands.</summary>
    public bool CheckHitByRaycast;

    public AudioClip sfxOpen;

    private static readonly ICharacterController.Element[] colours =
        [ICharacterController.Element.fire, ICharacterController.Element.water, ICharacterController.Element.wood];

    private static readonly Color[] softHead = [.. Enumerable.Repeat(Color.White, 10), Color.White with { A = 0 }];

    private readonly Collider[] found = new Collider[20];
    private Column[] columns = [];
    private int last;

    public override void BulletSent(ref Bullet bullet, DOStraightGunElement barrel, float side)
    {
        if (barrel.mirrored || lines.Count == 0)
            return;
        bullet.Number = ++last;
        string palette = colours[last % colours.Length].Palette();
        bullet.Picture = bullet.Picture?.In(palette);
        int place = last % lines.Count;
        lines[place].Picture = lines[place].Picture?.In(palette);
        lines[place].Width = width * (1 + Growth * Level);
        if (sfxOpen != null)
            AudioManager.PlaySound(sfxOpen);
        columns[place] = new() { Number = last, Start = bullet.Position.Y, Shot = bullet.Position.Y, Light = 1 };
    }

    public override void BulletFlies(ref Bullet bullet)
    {
        if (bullet.Number == 0)
            return;
        ref var column = ref columns[bullet.Number % columns.Length];
        if (column.Number == bullet.Number)
            (column.Shot, column.Light) = (bullet.Position.Y, 1);
    }

    protected override void OnCreated()
    {
        columns = new Column[lines.Count];
        Hide();
    }

    protected override void OnStarted() => lines.ForEach(static line => (line.InWorldSpace, line.Colors) = (true, softHead));

    protected override void OnDisabled() => Hide();

    /// <summary>After the bullets have told where they are.</summary>
    protected override void OnAfterFrame()
    {
        if (Time.Delta <= 0)
            return;
        float highest = 0;
        for (int i = 0; i < columns.Length; i++)
        {
            if (columns[i].Light > 0)
                highest = MathF.Max(highest, Stand(ref columns[i], lines[i].Width));
        }
        for (int i = 0; i < columns.Length; i++)
        {
            lines[i].Enabled = columns[i].Light > 0;
            if (columns[i].Light > 0)
                Show(ref columns[i], lines[i], highest);
        }
    }

    /// <summary>Its height.</summary>
    private float Stand(ref Column column, float width)
    {
        float top = Constant.CameraTopRight().Y;
        float climbed = Math.Clamp((column.Shot - column.Start) / MathF.Max(top - column.Start, 0.1f), 0, 1);
        float open = MathF.Min(MathF.Floor(climbed * Steps) + 1, Steps) / Steps;
        var foot = gun.Object.Position;
        float height = (top - foot.Y) * open;
        column.Light -= Time.Delta / TimeToFade;
        if (CheckHitByRaycast ? column.Light > 0 : (column.UntilHits -= Time.Delta) > 0)
            return height;
        column.UntilHits += TimeBetweenHits;
        gun.HurtAlong(foot, foot + new Vector2(0, height), width, damageRatio * ShipGuns.Strengths[Level], found);
        return height;
    }

    private void Show(ref Column column, Line line, float height)
    {
        float change = Time.Delta / TimeToTakeColour;
        column.Colour = Math.Clamp(column.Colour + (column.Number == last ? change : -change), 0, 1);
        line.Color = Color.White with { A = Math.Clamp(column.Light, 0, 1) * column.Colour * Opacity };
        line.Points.Clear();
        var foot = gun.Object.Position;
        line.Points.Add(foot);
        line.Points.Add(foot + new Vector2(0, height * SoftFrom));
        line.Points.Add(foot + new Vector2(0, height));
    }

    private void Hide()
    {
        Array.Clear(columns);
        foreach (var line in lines)
            line.Enabled = false;
    }

    private struct Column
    {
        public int Number;

        /// <summary>Heights at which its shot began and is now.</summary>
        public float Start, Shot;

        /// <summary>1 as long as the shot flies, then less and less.</summary>
        public float Light;

        /// <summary>How much of the beam has its colour.</summary>
        public float Colour;

        public float UntilHits;
    }
}
