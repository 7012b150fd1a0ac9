using System.Buffers.Binary;
using System.Collections;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>No copy of a saved record can be read, though there are some. They are kept.</summary>
public sealed class UnreadableSaveException(string path, Exception cause) : Exception($"{path} cannot be read, nor can its backup", cause)
{
    /// <summary>Another program has it: it can be read when that lets go.</summary>
    public bool IsHeld => SafeFile.IsHeld(InnerException!);
}

/// <summary>
/// A saved record on disk, compressed, with the one before it as a backup. One worker writes at a time. Whatever breaks
/// off, one of the two files is whole; a file that cannot be read is renamed before anything takes its place.
/// <para>Files are written in the order in which they were handed over, whichever they are.</para>
/// </summary>
public sealed class SaveFile
{
    private sealed class Queue
    {
        public Task Last = Task.CompletedTask;
        public int Patience = SafeFile.Patience;
    }

    /// <summary>Milliseconds for a file that another program holds while this one ends. Windows waits five seconds for all of it.</summary>
    private const int LastPatience = 3000;

    private readonly string path, backup;
    private readonly bool isPart;
    private readonly List<SaveFile> parts = [];
    private readonly List<string> unreadable = [];
    private readonly BackgroundWork background = World.Current.Get<BackgroundWork>();
    private readonly Queue queue = World.Current.Get<Queue>();
    private Task writing = Task.CompletedTask;
    private byte[] onDisk = [];

    /// <summary>What lies there came after the last save of the whole, which goes with the backup.</summary>
    private bool isAhead;

    /// <summary>The backups are of a game that another one has replaced.</summary>
    private bool isAnother;

    /// <param name="whole">The file that is always written after this one, and says in which state this one belongs to it.</param>
    public SaveFile(string path, SaveFile? whole = null)
    {
        (this.path, backup, isPart) = (path, Path.ChangeExtension(path, ".bak"), whole != null);
        whole?.parts.Add(this);
    }

    /// <summary>The file as it was last written is being written still.</summary>
    public bool IsWriting => !writing.IsCompleted;

    /// <summary>The program ends: what cannot be written now is lost.</summary>
    public static void BeginTheEnd() => World.Current.Get<Queue>().Patience = LastPatience;

    public string? Folder => Path.GetDirectoryName(path);

    public IEnumerable<string> Files => new[] { path, backup }.Where(File.Exists);

    /// <summary>Null when there is no file at all. Throws an <see cref="UnreadableSaveException"/> when none of them can be read.</summary>
    /// <param name="mark">A field that each such record has. A file without it is something else.</param>
    /// <param name="state">Of the record that is wanted (see <see cref="StateOf"/>), if there are two of them.</param>
    public T? Read<T>(string? mark = null, string? state = null) where T : class
    {
        Exception? fault = null;
        unreadable.Clear();
        isAhead = state != null && TextOf(path) is { } latest && StateOf(latest) != state && TextOf(backup) is { } former && StateOf(former) == state;
        foreach (string candidate in isAhead ? [backup] : Files)
        {
            try
            {
                bool isWhole = true;
                byte[] text = Unpack(SafeFile.Read(candidate));
                if (mark != null && text.AsSpan().IndexOf(Encoding.UTF8.GetBytes($"\"{mark}\"")) < 0)
                    throw new InvalidDataException($"It has no {mark}");
                var record = SaveFormat.ReadWhatFits<T>(text, () => candidate == path ? TextOf(backup) : null, (part, error) =>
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
                if (SafeFile.IsHeld(error))
                {
                    // It is newer than its backup, and whole.
                    World.Current.Log.Error($"{candidate} is in use", error);
                    break;
                }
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
            SafeFile.Write(copy, SafeFile.Read(path));
        return copy;
    }

    /// <summary>Starts writing, unless the disk holds the same. <paramref name="finished"/> comes on the world's thread, with the error if there was one.</summary>
    public void Write(byte[] text, Action<Exception> finished)
    {
        var former = queue.Last;
        queue.Last = writing = background.Run(() =>
        {
            WaitFor(former);
            Store(text);
        });
        World.Current.Routines.Start(Report(writing, finished));
    }

    /// <summary>Waits for the workers and writes at once; throws what went wrong.</summary>
    public void WriteNow(byte[] text)
    {
        WaitFor(queue.Last);
        Store(text);
    }

    /// <summary>Until the worker has nothing left to do.</summary>
    public void Wait() => WaitFor(writing);

    /// <summary>Another game begins in this file and its parts. With the first save they also get backups of that one, as half of each would be neither.</summary>
    public void BeginAnother()
    {
        Wait();
        isAnother = true;
    }

    public void Delete()
    {
        Wait();
        onDisk = [];
        foreach (string file in Files.ToList())
            SafeFile.Delete(file);
    }

    /// <summary>Tells two texts apart.</summary>
    public static string StateOf(byte[] text) => Convert.ToHexString(SHA256.HashData(text).AsSpan(0, 8));

    public static byte[] Pack(byte[] text)
    {
        using var packed = new MemoryStream();
        using (var packing = new GZipStream(packed, CompressionLevel.Fastest))
            packing.Write(text);
        return packed.ToArray();
    }

    /// <summary>Throws an <see cref="InvalidDataException"/> for what is damaged.</summary>
    public static byte[] Unpack(byte[] content)
    {
        using var text = new MemoryStream();
        using (var packed = new GZipStream(new MemoryStream(content), CompressionMode.Decompress))
            packed.CopyTo(text);
        // Half a file unpacks to half a text without a word; its length stands at the end.
        if (content.Length < sizeof(int) || BinaryPrimitives.ReadInt32LittleEndian(content.AsSpan(^sizeof(int)..)) != text.Length)
            throw new InvalidDataException("Its end is missing");
        return text.ToArray();
    }

    /// <summary>Whole, as <see cref="Pack"/> gives it.</summary>
    public static bool IsPacked(byte[] content)
    {
        try
        {
            return Unpack(content).Length > 0;
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    /// <summary>Well or not.</summary>
    private static void WaitFor(Task work) => Task.WhenAny(work).Wait();

    private static IEnumerator Report(Task writing, Action<Exception> finished)
    {
        while (!writing.IsCompleted)
            yield return null;
        finished?.Invoke(writing.Exception?.InnerException!);
    }

    private static byte[]? TextOf(string file)
    {
        try
        {
            return File.Exists(file) ? Unpack(SafeFile.Read(file)) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return null;
        }
    }

    private void Store(byte[] text)
    {
        // Somebody may have taken the file away.
        if (text.AsSpan().SequenceEqual(onDisk) && File.Exists(path))
            return;
        foreach (string damaged in unreadable.Where(File.Exists))
            SafeFile.SetAside(damaged);
        unreadable.Clear();
        SafeFile.Write(path, Pack(text), isAhead ? null : backup, queue.Patience);
        (onDisk, isAhead) = (text, isPart);
        parts.ForEach(part => part.isAhead = false);
        if (!isAnother)
            return;
        foreach (var file in parts.Append(this).Where(file => File.Exists(file.path)))
            SafeFile.Write(file.backup, SafeFile.Read(file.path));
        isAnother = false;
    }
}
