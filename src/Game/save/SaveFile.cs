#nullable disable
using System.Collections;
using System.IO.Compression;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>No copy of a saved record can be read, though there are some. They are kept.</summary>
public sealed class UnreadableSaveException(string path, Exception cause) : Exception($"{path} cannot be read, nor can its backup", cause);

/// <summary>
/// A saved record on disk, compressed, with the one before it as a backup. One worker writes at a time. Whatever breaks
/// off, one of the two files is whole; a file that cannot be read is renamed before anything takes its place.
/// </summary>
public sealed class SaveFile(string path)
{
    private readonly string backup = Path.ChangeExtension(path, ".bak");
    private readonly List<string> unreadable = [];
    private readonly BackgroundWork background = World.Current.Get<BackgroundWork>();
    private Task writing = Task.CompletedTask;
    private byte[] onDisk = [];

    /// <summary>The file as it was last written is being written still.</summary>
    public bool IsWriting => !writing.IsCompleted;

    public string Folder => Path.GetDirectoryName(path);

    public IEnumerable<string> Files => new[] { path, backup }.Where(File.Exists);

    /// <summary>Null when there is no file at all. Throws an <see cref="UnreadableSaveException"/> when none of them can be read.</summary>
    /// <param name="mark">A field that each such record has. A file without it is something else.</param>
    public T Read<T>(string mark = null) where T : class
    {
        Exception fault = null;
        unreadable.Clear();
        foreach (string candidate in Files)
        {
            try
            {
                bool isWhole = true;
                byte[] text = Unpack(File.ReadAllBytes(candidate));
                if (mark != null && text.AsSpan().IndexOf(Encoding.UTF8.GetBytes($"\"{mark}\"")) < 0)
                    throw new InvalidDataException($"It has no {mark}");
                var record = SaveFormat.ReadWhatFits<T>(text, () => candidate == path ? FormerText() : null, (part, error) =>
                {
                    isWhole = false;
                    World.Current.Log.Error($"{part} of {candidate} cannot be read", error);
                });
                if (!isWhole)
                    unreadable.Add(candidate);
                return record;
            }
            catch (Exception error)
            {
                fault = error;
                unreadable.Add(candidate);
                World.Current.Log.Error($"{candidate} is damaged", error);
            }
        }
        return fault == null ? null : throw new UnreadableSaveException(path, fault);
    }

    /// <summary>Keeps the file as it is now under another name, once and whole.</summary>
    public string KeepCopy(string mark)
    {
        string copy = $"{path}.{mark}";
        if (File.Exists(path) && !File.Exists(copy))
            SafeFile.Write(copy, File.ReadAllBytes(path));
        return copy;
    }

    /// <summary>Starts writing, unless the disk holds the same. <paramref name="finished"/> comes on the world's thread, with the error if there was one.</summary>
    public void Write(byte[] text, Action<Exception> finished)
    {
        var former = writing;
        writing = background.Run(() =>
        {
            WaitFor(former);
            Store(text);
        });
        World.Current.Routines.Start(Report(writing, finished));
    }

    /// <summary>Waits for the worker and writes at once; throws what went wrong.</summary>
    public void WriteNow(byte[] text)
    {
        Wait();
        Store(text);
    }

    /// <summary>Until the worker has nothing left to do.</summary>
    public void Wait() => WaitFor(writing);

    public void Delete()
    {
        Wait();
        onDisk = [];
        foreach (string file in Files.ToList())
            File.Delete(file);
    }

    public static byte[] Pack(byte[] text)
    {
        using var packed = new MemoryStream();
        using (var packing = new GZipStream(packed, CompressionLevel.Fastest))
            packing.Write(text);
        return packed.ToArray();
    }

    public static byte[] Unpack(byte[] content)
    {
        using var text = new MemoryStream();
        using (var packed = new GZipStream(new MemoryStream(content), CompressionMode.Decompress))
            packed.CopyTo(text);
        return text.ToArray();
    }

    /// <summary>Well or not.</summary>
    private static void WaitFor(Task work) => Task.WhenAny(work).Wait();

    private static IEnumerator Report(Task writing, Action<Exception> finished)
    {
        while (!writing.IsCompleted)
            yield return null;
        finished?.Invoke(writing.Exception?.InnerException);
    }

    private byte[] FormerText()
    {
        try
        {
            return File.Exists(backup) ? Unpack(File.ReadAllBytes(backup)) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return null;
        }
    }

    private void Store(byte[] text)
    {
        if (text.AsSpan().SequenceEqual(onDisk))
            return;
        foreach (string damaged in unreadable.Where(File.Exists))
            SafeFile.SetAside(damaged);
        unreadable.Clear();
        SafeFile.Write(path, Pack(text), backup);
        onDisk = text;
    }
}
