namespace Cindertide.Engine;

public static class Tags
{
    public const string Untagged = "Untagged";
}

/// <summary>The collision layers of a world, by name, and which of them meet.</summary>
public sealed class Layers
{
    public const int Count = 32;

    private readonly string?[] names = new string?[Count];
    private readonly uint[] meets = new uint[Count];

    public Layers()
    {
        names[0] = "Default";
        Array.Fill(meets, uint.MaxValue);
    }

    /// <summary>The number of a layer; an unknown name takes the next free number.</summary>
    public int this[string name]
    {
        get
        {
            for (int i = 0; i < Count; i++)
            {
                if (names[i] == name)
                    return i;
                if (names[i] == null)
                {
                    names[i] = name;
                    return i;
                }
            }
            throw new InvalidOperationException($"There is no room for another layer: {name}");
        }
    }

    public string NameOf(int layer) => names[layer] ?? layer.ToString();

    public uint Mask(params ReadOnlySpan<string> layerNames)
    {
        uint mask = 0;
        foreach (string name in layerNames)
            mask |= 1u << this[name];
        return mask;
    }

    /// <summary>All layers that a layer meets.</summary>
    public uint MaskOf(int layer) => meets[layer];

    public bool Meet(int a, int b) => (meets[a] & 1u << b) != 0;

    public void SetMeet(string a, string b, bool meet)
    {
        int first = this[a], second = this[b];
        if (meet)
        {
            meets[first] |= 1u << second;
            meets[second] |= 1u << first;
        }
        else
        {
            meets[first] &= ~(1u << second);
            meets[second] &= ~(1u << first);
        }
    }
}
