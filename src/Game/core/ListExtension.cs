/*
 * Draws from the current world's Random; GetRandom needs a list with at least one entry.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

public static class ListExtension
{
    public static T GetRandom<T>(this IList<T> list) => list[list.GetRandomIndex()];

    public static int GetRandomIndex<T>(this IList<T> list) => World.Current.Random.Range(0, list.Count);
}
