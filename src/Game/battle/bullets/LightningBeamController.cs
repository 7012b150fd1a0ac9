/*
 * Shows a short-lived flash between two places and lets the collider at its far end do the
 * hitting. Install takes the gun's values, the destination and the width; SetUpLightning must
 * follow it, because it scales that damage, finds the ends and starts the clock. From then on
 * OnFrame moves both ends with their anchors, fades the lines and calls SelfDestruction when the
 * time is up or the ends are too far apart. OnDespawned puts everything back to rest, so that the
 * same object can be installed again.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A flash from one place to another that follows both while it lasts. It hits once, with the collider at its far end. Without
/// an end it strikes the first thing ahead of it.
/// </summary>
public class LightningBeamController : IBulletController
{
    /// <summary>
    /// Both ends count, so a bolt has seven pieces and six inner points that can stray.
    /// </summary>
    private const int PointsOfBolt = 8;
    private const float TimeBetweenBolts = 0.05f;

    /// <summary>Straight, and the jagged ones over it.</summary>
    public Line lightningAhead;

    public List<Line> listLighting = [];

    /// <summary>Units to both sides.</summary>
    public float radius = 0.18f;

    /// <summary>
    /// Seconds that the flash lasts, and the divisor from which Draw gets its opacity.
    /// </summary>
    public float timeToFade = 0.15f;
    public SceneObject effStartAnchor;
    public SceneObject effEndAnchor;
    public Template effectHit;
    public Template effectCritical;

    /// <summary>Share of damage and width that is left at the distance, and beyond.</summary>
    public float minDamageRatio = 1;

    public float maxDistanceForMinDamage = 5;

    /// <summary>Longer than that it breaks.</summary>
    public float minDistance = 20;

    private SceneObject? startAnchor;
    private SceneObject? endAnchor;
    private Vector2 destinationOfLightning;
    private float width;
    private float left;
    private float nextBolt;
    /// <summary>
    /// Widths as they were at creation, by place in listLighting; the list must keep its length and
    /// order after that.
    /// </summary>
    [NotCopied] private float[] ownWidths;
    [NotCopied] private Action endHit;
    [NotCopied] private Action<SceneObject?, Vector2, IEnemyController?> showHit;
    [NotCopied] private Action<SceneObject?, Vector2, IEnemyController?> showCritical;

    public bool isBulletOfEnemy { get; set; }

    /// <summary>A width of -1 is the template's own.</summary>
    public void Install(GunController gun, Vector2 destination, float widthLightning)
    {
        bulletInfo.Init(gun);
        bulletInfo.style = gun.styleOfBullet ?? IBulletInfo.BulletStyle.lightning;
        // Whatever ends the bullet through this callback only switches the collider off; the flash
        // itself stays visible until it has faded.
        bulletInfo.callbackSelfDestruction = endHit;
        bulletInfo.callbackShowEffectHit = showHit;
        bulletInfo.callbackShowEffectCritical = showCritical;
        JoinListOfGun();
        isBulletOfEnemy = gun.isGunOfEnemy;
        // Holds only as long as no end anchor is there: Follow overwrites it with the anchor's
        // place.
        destinationOfLightning = destination;
        width = widthLightning;
        string palette = bulletInfo.valueDetail.element.Palette();
        foreach (var bolt in listLighting)
            bolt.Picture = bolt.Picture?.In(palette);
        lightningAhead.Picture = lightningAhead.Picture?.In(palette);
        Colour(effStartAnchor, palette);
        Colour(effEndAnchor, palette);
    }

    /// <summary>Either may be missing.</summary>
    public void SetUpLightning(SceneObject? start, SceneObject? end)
    {
        (startAnchor, endAnchor, left, nextBolt) = (start, end, timeToFade, 0);
        // The ray starts where the object stands and goes where it points, before Follow moves it
        // to the start anchor, so the object must be placed and turned beforehand.
        if (end == null && FindAhead() is { } hit)
            endAnchor = hit;
        // Sets both ends, which the distance below is measured between.
        Follow();
        float distance = Vector2.Distance(From, destinationOfLightning);
        // Falls evenly with the distance. With minDamageRatio 0.4 and maxDistanceForMinDamage 5, a
        // distance of 2.5 gives 1 - 0.6 * 0.5 = 0.7, and 5 or more gives 0.4.
        float damageRatio = 1 + (minDamageRatio - 1) * Math.Clamp(distance / maxDistanceForMinDamage, 0, 1);
        bulletInfo.valueDetail.damageBasic *= damageRatio;
        // A given width shrinks with the damage; for zero or less the template's width is restored
        // unscaled, since an earlier shot may have changed it.
        for (int i = 0; i < listLighting.Count; i++)
            listLighting[i].Width = width > 0 ? width * damageRatio : ownWidths[i];
        // A flash with no anchor at either end is only seen and hits nothing.
        bulletInfo.mainCollider.Enabled = startAnchor != null || endAnchor != null;
        ShowEnds(true);
        Draw();
    }

    public override void SelfDestruction()
    {
        if (!Object.ActiveInScene)
            return;
        // Comes before Despawn, because OnDespawned forgets the shot.
        TellEnd();
        Object.Despawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ownWidths = [.. listLighting.Select(static bolt => bolt.Width)];
        endHit = () => bulletInfo.mainCollider.Enabled = false;
        // The element is read at the moment of the hit, so one delegate serves shots of different
        // elements.
        showHit = (target, place, enemy) => HitEffects.ShowHit(effectHit, bulletInfo.valueDetail.element, target, place, enemy);
        showCritical = (target, place, enemy) => HitEffects.ShowCritical(effectCritical, bulletInfo.valueDetail.element, target, place, enemy);
        // A new object starts in the same resting state as one that has been used.
        OnDespawned();
    }

    protected override void OnDespawned()
    {
        ForgetShot();
        bulletInfo.mainCollider.Enabled = false;
        startAnchor = endAnchor = null;
        left = 0;
        foreach (var bolt in listLighting)
            bolt.Points.Clear();
        lightningAhead.Points.Clear();
        ShowEnds(false);
    }

    protected override void OnFrame()
    {
        if (left <= 0 || Time.Delta <= 0)
            return;
        left -= Time.Delta;
        nextBolt -= Time.Delta;
        Follow();
        // Checked after Follow, so that movement of this frame counts.
        if (left <= 0 || Vector2.Distance(From, destinationOfLightning) > minDistance)
            SelfDestruction();
        else
            Draw();
    }

    private static void Colour(SceneObject end, string palette)
    {
        if (end?.Get<Sprite>() is { } sprite)
            sprite.Palette = palette;
    }

    private Vector2 From => Object.Position;

    private void Follow()
    {
        // When an anchor is gone, its end stays at the last known place.
        if (startAnchor.IsThere())
            Object.Position = startAnchor!.PlaceToHit();
        if (endAnchor.IsThere())
            destinationOfLightning = endAnchor!.PlaceToHit();
        bulletInfo.mainCollider.Object.Position = destinationOfLightning;
        if (effStartAnchor != null)
            effStartAnchor.Position = From;
        if (effEndAnchor != null)
            effEndAnchor.Position = destinationOfLightning;
    }

    private SceneObject? FindAhead()
    {
        // Shots of enemies look for the player only; others also stop at obstacles.
        uint mask = isBulletOfEnemy ? World.Layers.Mask(BattleLayers.Player) : World.Layers.Mask(BattleLayers.Enemy, BattleLayers.Obstacle);
        float length = Vector2.Distance(From, destinationOfLightning);
        return Contacts.Ray(From, Object.Up, length, mask, out var hit) ? hit.Collider.BodyObject : null;
    }

    private void ShowEnds(bool areShown)
    {
        if (effStartAnchor != null)
            effStartAnchor.Active = areShown;
        if (effEndAnchor != null)
            effEndAnchor.Active = areShown;
    }

    private void Draw()
    {
        float alpha = left / timeToFade;
        lightningAhead.Set(From, destinationOfLightning);
        lightningAhead.Color = lightningAhead.Color with { A = alpha };
        // SetUpLightning sets nextBolt to 0, so the first drawing lays fresh bolts at once.
        bool isNew = nextBolt <= 0;
        if (isNew)
            nextBolt = TimeBetweenBolts;
        foreach (var bolt in listLighting)
        {
            // Bolts stay opaque for the first half of the time and fade in the second, while the
            // straight line fades from the start.
            bolt.Color = bolt.Color with { A = MathF.Min(1, alpha * 2) };
            if (isNew || bolt.Points.Count == 0)
                Lay(bolt);
            else
                (bolt.Points[0], bolt.Points[^1]) = (From, destinationOfLightning);
        }
    }

    private void Lay(Line bolt)
    {
        bolt.Points.Clear();
        var way = destinationOfLightning - From;
        // At right angles to the way and as long as radius. Normalizing a zero vector would give
        // NaN, so ends that coincide get no sideways shift.
        var aside = way == default ? default : Vector2.Normalize(new(way.Y, -way.X)) * radius;
        for (int i = 0; i < PointsOfBolt; i++)
        {
            float jitter = i is 0 or PointsOfBolt - 1 ? 0 : World.Random.Range(-1f, 1f);
            bolt.Points.Add(From + way * (i / (PointsOfBolt - 1f)) + aside * jitter);
        }
    }
}
