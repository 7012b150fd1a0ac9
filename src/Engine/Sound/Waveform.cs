using System.Runtime.InteropServices;

namespace Cindertide.Engine;

/// <summary>A stereo sound while it is made and measured, left and right in turn. What is played are <see cref="Samples"/>.</summary>
public sealed class Waveform(int length) : IDisposable
{
    private readonly NativeBlock<float> block = new(length * 2);

    public static Waveform Of(ReadOnlySpan<float> data)
    {
        var wave = new Waveform(data.Length / 2);
        data.CopyTo(wave.Data);
        return wave;
    }

    /// <summary>In samples of each side.</summary>
    public int Length { get; private set; } = length;

    public float Seconds => Length / (float)Samples.Rate;

    public Span<float> Data => block.Span[..(Length * 2)];

    /// <summary>Leaves the end out.</summary>
    public void Cut(int length) => Length = Math.Min(Length, length);

    /// <summary>As it is played.</summary>
    public short[] Pack()
    {
        short[] packed = GC.AllocateUninitializedArray<short>(Length * 2);
        Pack(Data, packed);
        return packed;
    }

    /// <summary>The same to a file, without a second copy of a long piece.</summary>
    public void Save(Stream file)
    {
        short[] part = new short[1 << 14];
        for (int at = 0; at < Length * 2; at += part.Length)
        {
            var from = Data[at..Math.Min(at + part.Length, Length * 2)];
            Pack(from, part);
            file.Write(MemoryMarshal.AsBytes(part.AsSpan(0, from.Length)));
        }
    }

    public void Dispose() => block.Dispose();

    private static void Pack(ReadOnlySpan<float> from, Span<short> to)
    {
        for (int i = 0; i < from.Length; i++)
            to[i] = (short)MathF.Round(Math.Clamp(from[i], -1, 1) * Samples.Loudest);
    }
}
