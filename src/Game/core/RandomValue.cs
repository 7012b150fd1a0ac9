/*
 * Draws a float between two stored bounds from the current world's generator, reading both bounds
 * anew at each call.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A range to draw a number from.</summary>
public class RandomValue
{
    public float min;
    public float max;

    public RandomValue()
    {
    }

    public RandomValue(float min, float max)
    {
        this.min = min;
        this.max = max;
    }

    public float Random() => World.Current.Random.Range(min, max);
}
