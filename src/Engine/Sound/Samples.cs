using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Cindertide.Engine;

/// <summary>Sound as it is played: 16 bits, stereo, left and right in turn.</summary>
public class Samples(short[] data)
{
    public const int Rate = 44100;

    /// <summary>Full loudness.</summary>
    public const float Loudest = short.MaxValue;

    /// <summary>They can be read again at any time.</summary>
    public bool IsOnDisk { get; init; }

    public virtual ReadOnlySpan<short> Data => data;

    /// <summary>Of each side.</summary>
    public virtual int Length => data.Length / 2;

    /// <summary>Fills the target from a place on.</summary>
    public virtual void Read(int from, Span<short> target) => Data.Slice(from * 2, target.Length).CopyTo(target);
}

/// <summary>A long piece that stays on the disk and is read as it plays. A disk that fails is silence.</summary>
internal sealed class StoredSamples(SafeFileHandle file, int length) : Samples([])
{
    private short[]? whole;

    /// <summary>For a piece that is played like an effect after all.</summary>
    public override ReadOnlySpan<short> Data
    {
        get
        {
            if (whole == null)
            {
                short[] data = new short[length * 2];
                Read(0, data);
                whole = data;
            }
            return whole;
        }
    }

    public override int Length => length;

    public override void Read(int from, Span<short> target)
    {
        var bytes = MemoryMarshal.AsBytes(target);
        long place = from * 4L;
        try
        {
            while (bytes.Length > 0 && RandomAccess.Read(file, bytes, place) is > 0 and var read)
            {
                bytes = bytes[read..];
                place += read;
            }
        }
        catch (IOException)
        {
            // What is left of the target stays silent.
        }
        bytes.Clear();
    }
}
