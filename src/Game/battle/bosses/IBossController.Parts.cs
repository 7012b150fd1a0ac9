using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A part of a boss's drawing that can break off.</summary>
public class BossPart
{
    /// <summary>Its group in the drawing.</summary>
    public string name = "";

    public Picture picture;

    /// <summary>The share of hit points at which it goes; 0 falls with the boss.</summary>
    public float breaksAt;
}

// Parts break off with the hit points, so that everybody sees how the fight stands.
public partial class IBossController
{
    /// <summary>Parts that break off, in the order in which they go.</summary>
    public List<BossPart> parts = [];

    public Figure? figure;

    /// <summary>The piece that flies off with each part.</summary>
    public Template? prefabScrap;

    /// <summary>Shown where the part was.</summary>
    public Template? prefabBreakEffect;

    private int brokenParts;

    private void InstallParts()
    {
        brokenParts = 0;
        foreach (var part in parts)
        {
            if (PlaceOf(part) is { } place)
                place.Active = true;
        }
    }

    private void BreakParts()
    {
        while (brokenParts < parts.Count && ratioCurrentHp <= parts[brokenParts].breaksAt)
            BreakNextPart();
    }

    private void BreakNextPart()
    {
        var part = parts[brokenParts++];
        if (PlaceOf(part) is not { Active: true } place)
            return;
        place.Active = false;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossMetalImpact);
        Battle?.shakeController?.SetUpShakeLocalPoint(0.2f, 0.06f);
        Battle?.effectManager?.CreateEffect(prefabBreakEffect, place.Position);
        if (prefabScrap != null)
            Pools.Of(Constant.poolNameEffect).Spawn<Scrap>(prefabScrap, place.Position).Fly(part.picture.In(element.Palette()), place, Object.Position);
    }

    private SceneObject? PlaceOf(BossPart part) => figure?.Object.Find(part.name);
}

/// <summary>A piece that was torn off: it flies away from the body, turns, and falls out of the view.</summary>
public class Scrap : Component
{
    private const float Gravity = 7;
    private const float OutOfView = 1.5f;

    public Sprite look;

    private Vector2 velocity;
    private float spin;

    public void Fly(Picture picture, SceneObject place, Vector2 from)
    {
        look.Picture = picture;
        Object.Rotation = place.Rotation;
        Object.LocalScale = place.Scale;
        float side = place.Position.X < from.X ? -1 : 1;
        velocity = new(side * World.Random.Range(0.8f, 2.2f), World.Random.Range(1.5f, 3.2f));
        spin = -side * World.Random.Range(120, 300);
    }

    protected override void OnFrame()
    {
        velocity.Y -= Gravity * Time.Delta;
        Object.Position += velocity * Time.Delta;
        Object.Rotation += spin * Time.Delta;
        if (Object.Position.Y < -Constant.CameraTopRight().Y - OutOfView)
            Object.Despawn();
    }
}
