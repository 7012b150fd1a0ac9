using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Over each shot of the middle barrel stands a beam of its own colour. It opens step by step while the shot climbs, stays
/// over the gun, hurts whoever is in it, and fades with the shot.
/// </summary>
public sealed class GunColumns : GunPart
{
    private const int Steps = 4;
    private const float TimeBetweenHits = 0.25f;
    private const float TimeToFade = 0.24f;

    /// <summary>Of its width, with each level.</summary>
    private const float Growth = 0.12f;

    /// <summary>As many as can stand at once.</summary>
    public List<Line> lines = [];

    /// <summary>Of the gun's damage at the first level, for each hit.</summary>
    public float damageRatio = 0.035f;

    public float width = 0.4f;

    public AudioClip sfxOpen;

    private static readonly ICharacterController.Element[] colours =
        [ICharacterController.Element.fire, ICharacterController.Element.water, ICharacterController.Element.wood];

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

    protected override void OnStarted() => lines.ForEach(static line => line.InWorldSpace = true);

    protected override void OnDisabled() => Hide();

    /// <summary>After the bullets have told where they are.</summary>
    protected override void OnAfterFrame()
    {
        if (Time.Delta <= 0)
            return;
        for (int i = 0; i < columns.Length; i++)
        {
            ref var column = ref columns[i];
            lines[i].Enabled = column.Light > 0;
            if (column.Light > 0)
                Stand(ref column, lines[i]);
        }
    }

    private void Stand(ref Column column, Line line)
    {
        float top = Constant.CameraTopRight().Y;
        float climbed = Math.Clamp((column.Shot - column.Start) / MathF.Max(top - column.Start, 0.1f), 0, 1);
        float open = MathF.Min(MathF.Floor(climbed * Steps) + 1, Steps) / Steps;
        var foot = gun.Object.Position;
        var head = new Vector2(foot.X, float.Lerp(foot.Y, top, open));
        line.Set(foot, head);
        line.Color = Color.White with { A = column.Light };
        column.Light -= Time.Delta / TimeToFade;
        if ((column.UntilHits -= Time.Delta) > 0)
            return;
        column.UntilHits += TimeBetweenHits;
        gun.HurtAlong(foot, head, line.Width, damageRatio * ShipGuns.Strengths[Level], found);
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

        public float UntilHits;
    }
}
