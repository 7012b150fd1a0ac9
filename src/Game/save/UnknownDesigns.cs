namespace Cindertide.Game;

/// <summary>Ships, drones and equipment of designs that this version of the game does not have, perhaps because a newer one was played. They wait until it does.</summary>
internal static class UnknownDesigns
{
    public static void Sort<T>(List<T> used, List<T> waiting, Func<T, bool> isKnown) where T : class
    {
        used.RemoveAll(record => record == null);
        used.AddRange(waiting.Where(isKnown));
        waiting.RemoveAll(record => isKnown(record));
        waiting.AddRange(used.Where(record => !isKnown(record)));
        used.RemoveAll(record => !isKnown(record));
    }
}
