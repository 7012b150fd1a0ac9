using System.Runtime.InteropServices;
using System.Text.Json;

namespace Cindertide.Engine;

/// <summary>Rendered sounds of former runs, by their recipes. Without a folder all are rendered anew and kept in memory.</summary>
public sealed class SoundCache(CacheFolder? folder)
{
    /// <summary>Longer pieces are read from the disk as they play.</summary>
    private const int LongestInMemory = 20 * Samples.Rate;

    private static readonly JsonSerializerOptions wording = new() { IncludeFields = true };

    public bool HasFolder => folder != null;

    public Samples Get(AudioClip clip)
    {
        if (folder == null)
        {
            using var heard = clip.Render();
            return new(heard.Pack());
        }
        string path = PathOf(clip);
        if (CacheFolder.Read(path, Open) is { } known)
            return known;
        using var wave = clip.Render();
        bool isOnDisk = folder.Write(path, wave.Save);
        return wave.Length > LongestInMemory && CacheFolder.Read(path, Open) is { } kept ? kept : new(wave.Pack()) { IsOnDisk = isOnDisk };
    }

    /// <summary>Renders what is not in the folder yet. Gives the samples only when the folder does not take them.</summary>
    public Samples? Prepare(AudioClip clip)
    {
        string path = PathOf(clip);
        if (File.Exists(path))
            return null;
        using var wave = clip.Render();
        return folder!.Write(path, wave.Save) ? null : new(wave.Pack());
    }

    private static Samples Open(FileStream file)
    {
        int length = (int)(file.Length / 4);
        if (length > LongestInMemory)
            return new StoredSamples(File.OpenHandle(file.Name, share: FileShare.Read | FileShare.Delete), length);
        short[] data = GC.AllocateUninitializedArray<short>(length * 2);
        file.ReadExactly(MemoryMarshal.AsBytes(data.AsSpan()));
        return new(data) { IsOnDisk = true };
    }

    /// <summary>Another build of the engine can sound different.</summary>
    private string PathOf(AudioClip clip) =>
        folder!.PathOf($"{typeof(AudioClip).Module.ModuleVersionId} {JsonSerializer.Serialize(clip, clip.GetType(), wording)}");
}
