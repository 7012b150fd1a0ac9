using System.Globalization;
using System.Text.Json.Serialization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An entry that a weighted draw can pick.</summary>
public class Weightable
{
    public float weight;

    /// <summary>Above 0 it replaces the weight for one draw; every draw sets it back.</summary>
    [JsonIgnore]
    public float CustomWeight;

    public float WeightGetter => CustomWeight > 0 ? CustomWeight : weight;

    public override string ToString() => string.Format(CultureInfo.InvariantCulture, "Weight: {0}", weight);

    /// <summary>
    /// The first entry that brings the draw down to 0 or below; the first of all where none has any weight. Null for an empty list.
    /// </summary>
    public static T? Randomize<T>(IList<T> items, Random? randomizer = null) where T : Weightable
    {
        float total = 0;
        foreach (var item in items)
            total += item.WeightGetter;
        float left = randomizer.Range(0, total);
        T? pick = null;
        foreach (var item in items)
        {
            left -= item.WeightGetter;
            if (left <= 0 && item.WeightGetter > 0)
            {
                pick = item;
                break;
            }
        }
        // Rounding can leave a rest after the last entry.
        pick ??= items.LastOrDefault(item => item.WeightGetter > 0) ?? items.FirstOrDefault();
        foreach (var item in items)
            item.CustomWeight = 0;
        return pick;
    }

    /// <summary>For entries that have their weight elsewhere: the first one that lifts the sum above the draw; null when none has any weight.</summary>
    public static T? Draw<T>(List<T> items, Func<T, float> weightOf, Random? randomizer = null) where T : class =>
        Draw(items, weightOf, static (item, weightOf) => weightOf(item), randomizer);

    /// <summary>The same for weights that depend on something else.</summary>
    public static T? Draw<T, TContext>(List<T> items, TContext context, Func<T, TContext, float> weightOf, Random? randomizer = null) where T : class
    {
        double total = 0;
        foreach (var item in items)
            total += weightOf(item, context);
        float draw = randomizer.Range(0, (float)total), sum = 0;
        foreach (var item in items)
        {
            sum += weightOf(item, context);
            if (draw < sum)
                return item;
        }
        // A draw of exactly the whole sum is the last entry's.
        for (int i = items.Count - 1; i >= 0; i--)
        {
            if (weightOf(items[i], context) > 0)
                return items[i];
        }
        return null;
    }
}

/// <summary>One weight for each grade; the first is grade 1.</summary>
public class GradeRateInfo
{
    public List<float> levelValue = [];

    public int GetGrade(Random? randomizer = null)
    {
        float total = levelValue.Sum();
        if (total == 0)
            return 1;
        float draw = randomizer.Range(0, total), sum = 0;
        for (int i = 0; i < levelValue.Count; i++)
        {
            sum += levelValue[i];
            if (draw < sum)
                return i + 1;
        }
        return 1;
    }
}

/// <summary>First a range by its weight, then a number in it.</summary>
public class QuantityRewardInfo
{
    /// <summary>At least one.</summary>
    public List<RandomValueWithWeight> value = [];

    /// <summary>The first one where none has any weight.</summary>
    public int GetIndex() => Weightable.Draw(value, static range => range.weight) is { } drawn ? value.IndexOf(drawn) : 0;

    public int Random() => (int)value[GetIndex()].rdValue.Random();
}

public class RandomValueWithWeight
{
    public float weight;
    public RandomValue rdValue = new();
}

public static class RandomExtension
{
    /// <summary>Between two floats: from the seeded generator, or from the world's own when there is none.</summary>
    public static float Range(this Random? randomizer, float a, float b)
    {
        float low = MathF.Min(a, b), high = MathF.Max(a, b);
        return randomizer == null ? World.Current.Random.Range(low, high) : low + (high - low) * (float)randomizer.NextDouble();
    }
}
