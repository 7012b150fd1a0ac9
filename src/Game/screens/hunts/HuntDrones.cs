using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Drones that float in a half circle over what they look for. The more there are, the smaller they get.</summary>
public sealed class HuntDrones : Component
{
    /// <summary>Beyond these they get smaller.</summary>
    private const float Fitting = 5;

    private const float PaceShown = 2.5f;

    private Vector2 radius = new(200, 120);
    private float size = 104;

    /// <summary>Canvas units that they drift up and down.</summary>
    private float wave = 6;

    private int most = 8;
    private Template drone;

    private readonly List<Image> images = [];
    private int count;

    public void Show(IReadOnlyList<PetDetail> team)
    {
        count = Math.Min(team.Count, most);
        images.Show(count, drone, Object, (image, i) =>
        {
            image.Picture = team[i].GetCurrentModelInfo()?.icon;
            image.Object.Frame!.Size = new(size * Math.Min(1, Fitting / count));
        });
        Place();
    }

    protected override void OnFrame() => Place();

    private void Place()
    {
        for (int i = 0; i < count; i++)
        {
            float angle = MathF.PI * (i + 0.5f) / count;
            var place = radius * new Vector2(-MathF.Cos(angle), MathF.Sin(angle));
            images[i].Object.LocalPosition = place with { Y = place.Y + wave * MathF.Sin((float)(Time.RealNow * PaceShown % MathF.Tau) + 1.7f * i) };
        }
    }
}
