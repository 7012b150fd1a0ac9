using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// The steps that all skills are made of. They run at the boss's own pace: slow effects lengthen them, its level and its rage
// shorten them.
public partial class IBossController
{
    /// <summary>Its own seconds. After that a clip that never strikes, or a gun that never ends, holds nothing up.</summary>
    private const float Patience = 6;

    private const float LeastStep = 0.25f;

    private bool hasStruck;

    public IEnumerator WaitForSeconds(float duration)
    {
        for (float left = duration; left > 0; left -= OwnDelta)
            yield return null;
    }

    /// <summary>Eased, in a given time.</summary>
    public IEnumerator MoveTo(Vector2 place, float duration)
    {
        var from = Object.Position;
        for (float way = 0; way < 1;)
        {
            way = MathF.Min(way + Time.Delta * pace * moveSpeedMultiplierThisLevel / MathF.Max(duration, 0.01f), 1);
            Object.Position = Vector2.Lerp(from, place, way * way * (3 - 2 * way));
            yield return null;
        }
    }

    /// <summary>Straight there, in units a second.</summary>
    public IEnumerator MoveAtSpeed(Vector2 place, float speed)
    {
        while (Object.Position != place)
        {
            var way = place - Object.Position;
            float step = speed * Time.Delta * pace * moveSpeedMultiplierThisLevel;
            Object.Position = way.Length() <= step ? place : Object.Position + Vector2.Normalize(way) * step;
            yield return null;
        }
    }

    /// <summary>Plays the clip of an attack up to the moment when it strikes.</summary>
    public IEnumerator Act(string trigger)
    {
        hasStruck = false;
        myAnimator.Trigger(trigger);
        for (float left = Patience; !hasStruck && left > 0; left -= OwnDelta)
            yield return null;
    }

    /// <summary>Called by clips. The end of a clip calls it too, so that one cut short holds nobody up.</summary>
    public void Strike() => hasStruck = true;

    public IEnumerator WaitForGuns(List<IGunController> guns)
    {
        for (float left = Patience; left > 0 && guns.Exists(static gun => gun.currentState == IGunController.State.shot); left -= OwnDelta)
            yield return null;
    }

    /// <summary>Somewhere in the half of a room where it is not.</summary>
    public Vector2 NextPlace(Vector2 min, Vector2 max)
    {
        var middle = (min + max) / 2;
        var at = Object.Position;
        return new(
            at.X > middle.X ? World.Random.Range(min.X, middle.X - LeastStep) : World.Random.Range(middle.X + LeastStep, max.X),
            at.Y > middle.Y ? World.Random.Range(min.Y, middle.Y) : World.Random.Range(middle.Y, max.Y));
    }

    /// <summary>As near to the ship's column as the room allows.</summary>
    public Vector2 PlaceAboveShip(Vector2 min, Vector2 max) =>
        new(Math.Clamp(transformPlayer?.Position.X ?? 0, min.X, max.X), World.Random.Range(min.Y, max.Y));
}
