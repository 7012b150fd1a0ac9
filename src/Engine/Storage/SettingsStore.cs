/*
 * Keeps settings as texts in a dictionary and mirrors them to a JSON file. The constructor loads
 * the file; Set and Delete change only memory and note the time. Run, meant to be called again and
 * again, starts a write once the pause is over and tries failed ones again, while Save and Dispose
 * write at once and wait. Workers get finished bytes, never the dictionary. A file that was held
 * at the start is read again whenever the values are needed, until that works or a write sets it
 * aside.
 */
using System.Globalization;
using System.Text.Json;

namespace Cindertide.Engine;

/// <summary>
/// Small values that belong to this device and not to the player's save. Changes reach the disk within a second.
/// </summary>
public sealed class SettingsStore : WorldSystem, IDisposable
{
    /// <summary>People write the file as well.</summary>
    private static readonly JsonSerializerOptions options = new() { WriteIndented = true, AllowTrailingCommas = true, ReadCommentHandling = JsonCommentHandling.Skip };

    /// <summary>Worlds that run side by side share the file: one writes at a time.</summary>
    private static readonly Lock turn = new();

    /// <summary>Seconds from a change to the file. Each time that it cannot be written doubles them.</summary>
    private const double Pause = 1, LongestPause = 60;

    private readonly Dictionary<string, string> values;
    private readonly string path;
    private readonly Log log = World.Current.Log;
    private readonly BackgroundWork background = World.Current.Get<BackgroundWork>();

    /// <summary>Whether it went well.</summary>
    private Task<bool> writing = Task.FromResult(true);
    /// <summary>
    /// Changed at is in the clock's real seconds and belongs to the first change not yet handed to
    /// a write.
    /// </summary>
    private double changedAt, pause = Pause;
    private bool isChanged;

    /// <summary>Another program had the file at the start. What is in it comes as soon as that lets go.</summary>
    private bool isUnread;

    public SettingsStore() : this(Path.Combine(ProgramFolders.Data, "settings.json"))
    {
    }

    public SettingsStore(string path)
    {
        this.path = path;
        values = Read(SafeFile.Patience);
    }

    public override FramePhase Phase => FramePhase.Drawing;

    public bool Has(string key) => Values.ContainsKey(key);

    public string GetText(string key, string otherwise = "") => Values.GetValueOrDefault(key, otherwise);

    /// <summary>
    /// A missing key and a text that is no whole number, such as 1.5, both give the fallback.
    /// </summary>
    public int GetInt(string key, int otherwise = 0) =>
        Values.TryGetValue(key, out string? text) && int.TryParse(text, CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) =>
        Values.TryGetValue(key, out string? text) && float.TryParse(text, CultureInfo.InvariantCulture, out float value) ? value : otherwise;

    public void Set(string key, string value)
    {
        // An equal value is no change and causes no write.
        if (values.TryGetValue(key, out string? former) && former == value)
            return;
        values[key] = value;
        Change();
    }

    /// <summary>
    /// The invariant culture here and in the getters keeps the file readable under any language of
    /// the system.
    /// </summary>
    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Delete(string key)
    {
        if (values.Remove(key))
            Change();
    }

    /// <summary>Writes now and returns when it is done.</summary>
    public void Save()
    {
        // Asking for the result waits for a write under way. One that failed is repeated even if
        // nothing has changed since.
        if (!writing.Result || isChanged)
            StartWriting().Wait();
    }

    public override void Run()
    {
        // One write at a time; reading the result below would otherwise hold up the frame.
        if (!writing.IsCompleted)
            return;
        if (writing.Result)
        {
            pause = Pause;
        }
        else if (!isChanged)
        {
            // Change sets isChanged, so the frames that follow don't double again for the same
            // failure. The waits go 2, 4, 8, 16, 32, 60 seconds.
            pause = Math.Min(pause * 2, LongestPause);
            Change();
        }
        if (isChanged && World.Clock.RealNow >= changedAt + pause)
            StartWriting();
    }

    public void Dispose() => Save();

    /// <summary>With what the file has to add.</summary>
    private Dictionary<string, string> Values
    {
        get
        {
            if (isUnread)
            {
                // No patience, as this may happen in any getter. Values set in the meantime win
                // over those in the file.
                foreach (var (key, value) in Read(patience: 0))
                    values.TryAdd(key, value);
            }
            return values;
        }
    }

    private Dictionary<string, string> Read(int patience)
    {
        // Remembered so that repeated attempts log the error only once.
        bool wasUnread = isUnread;
        isUnread = false;
        if (!File.Exists(path))
            return [];
        try
        {
            // A file with just the word null gives no dictionary and counts as damaged.
            var read = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(SafeFile.ReadText(path, patience), options) ?? throw new JsonException("The file holds nothing.");
            // People may write 5 or "5": both become the text 5.
            return read.ToDictionary(pair => pair.Key, pair => pair.Value.ToString());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isUnread = true;
            if (!wasUnread)
                log.Error($"The settings cannot be read yet: {error.Message}");
            return [];
        }
        catch (JsonException error)
        {
            // Building this message also moves the damaged file away, before a later write could
            // replace it. As isUnread stays false, it is not read again.
            log.Error($"The settings are damaged ({error.Message}). They start anew; {KeepDamaged()}");
            return [];
        }
    }

    private string KeepDamaged()
    {
        try
        {
            return $"the old file is kept as {SafeFile.SetAside(path)}";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return $"the old file stays where it is: {error.Message}";
        }
    }

    private void Change()
    {
        // Later changes don't push the write back: with a pause of 1, changes at 5.0 and 5.9 are
        // both due at 6.0.
        if (!isChanged)
            changedAt = World?.Clock.RealNow ?? 0;
        isChanged = true;
    }

    private Task<bool> StartWriting()
    {
        // Cleared before the content is taken, so that a change made during the write counts as
        // new and gets its own.
        isChanged = false;
        // Turned into bytes in the caller's thread, as the dictionary may change while a worker
        // writes. Values gives a held file one more chance to be merged in.
        byte[] content = JsonSerializer.SerializeToUtf8Bytes(Values, options);
        return writing = background.Run(() =>
        {
            try
            {
                lock (turn)
                {
                    // What is in the file was never merged, so it gets another name instead of
                    // being overwritten. If that fails, nothing is written and isUnread stays set.
                    if (isUnread && File.Exists(path))
                        SafeFile.SetAside(path);
                    isUnread = false;
                    SafeFile.Write(path, content);
                }
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The failure becomes a result instead of an exception, so that Run and Save can
                // ask for it and try again.
                log.Error("The settings cannot be written", error);
                return false;
            }
        });
    }
}
