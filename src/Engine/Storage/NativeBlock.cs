using System.Runtime.InteropServices;

namespace Cindertide.Engine;

/// <summary>
/// Room for pixels and samples beside the collected memory: blocks of many megabytes that are needed for a moment would
/// stay there for minutes. Whoever lets go of it without disposing it leaves that to the collector; a span alone
/// does not hold it.
/// </summary>
public sealed unsafe class NativeBlock<T>(int length) : IDisposable where T : unmanaged
{
    private T* data = (T*)NativeMemory.AllocZeroed((nuint)length, (nuint)sizeof(T));

    ~NativeBlock() => Free();

    public int Length => length;

    public Span<T> Span => data != null ? new(data, length) : throw new ObjectDisposedException(nameof(NativeBlock<T>));

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        NativeMemory.Free(data);
        data = null;
    }
}
