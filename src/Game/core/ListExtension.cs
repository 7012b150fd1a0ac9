using Cindertide.Engine;

namespace Cindertide.Game;

public static class ListExtension
{
    public static T GetLast<T>(this IList<T> list) => list[^1];

    public static int GetLastIndex<T>(this IList<T> list) => list.Count - 1;

    public static T GetRandom<T>(this IList<T> list) => list[list.GetRandomIndex()];

    public static int GetRandomIndex<T>(this IList<T> list) => World.Current.Random.Range(0, list.Count);

    /// <summary>In place, from the end.</summary>
    public static void Shuffle<T>(this IList<T> list) => World.Current.Random.Shuffle(list);
}

/// <summary>A dictionary with two keys; reading an unknown first key adds an empty inner dictionary.</summary>
public class MultiKeyDictionary<K1, K2, V> : Dictionary<K1, Dictionary<K2, V>>
{
    public new Dictionary<K2, V> this[K1 key]
    {
        get
        {
            if (!TryGetValue(key, out var inner))
                base[key] = inner = [];
            return inner;
        }
        set => base[key] = value;
    }

    public bool ContainsKey(K1 key1, K2 key2) => TryGetValue(key1, out var inner) && inner.ContainsKey(key2);
}
