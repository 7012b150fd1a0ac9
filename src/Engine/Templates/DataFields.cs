using System.Collections;

namespace Cindertide.Engine;

/// <summary>The fields of an object of a template that code writes: new DataFields { ["extends"] = "battle/ships/ship", ["at"] = place }.</summary>
public sealed class DataFields : IEnumerable<KeyValuePair<string, DataNode>>
{
    internal readonly List<KeyValuePair<string, DataNode>> All = [];

    /// <summary>Null leaves the field out.</summary>
    public DataNode? this[string name]
    {
        set
        {
            All.RemoveAll(field => field.Key == name);
            if (value != null)
                All.Add(new(name, value));
        }
    }

    public IEnumerator<KeyValuePair<string, DataNode>> GetEnumerator() => All.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
