using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's state of one feature in a file of its own, with a copy in the cloud when the player has an account.</summary>
public abstract class BaseUserStorage
{
    /// <summary>Without its extension.</summary>
    public abstract string FileName3 { get; }

    private (string Account, CloudFileState State, byte[]? Content) predownloaded;

    private bool isLoaded;

    /// <summary>Where the storage lies; null while nothing may be written.</summary>
    protected SaveFile? File { get; private set; }

    /// <summary>The record that it keeps.</summary>
    public abstract object Content { get; }

    public IEnumerable<string> Files => File?.Files ?? [];

    /// <summary>By the player, when it is lost.</summary>
    protected virtual bool IsMissed => true;

    /// <summary>As it was last saved, by its text.</summary>
    public string? State { get; private set; }

    /// <summary>Reads the storage. What cannot be read is reported and kept aside; the storage then begins anew.</summary>
    /// <param name="player">The save that it belongs to.</param>
    /// <param name="state">In which that save was made; null if nobody knows.</param>
    public void Load(string folder, SaveFile player, string? state)
    {
        if (isLoaded)
            return;
        File ??= new(Path.Combine(folder, $"{FileName3}.dat"), player);
        State = state;
        try
        {
            Read();
            isLoaded = true;
        }
        // The whole game waits for it. Without a game there is nothing to wait for.
        catch (UnreadableSaveException error) when (!error.IsHeld || state == null)
        {
            isLoaded = true;
            FirebaseInit.CrashlyticLogException(error);
            ResetToDefaultValue();
            if (IsMissed)
                PlayerNotices.Tell(string.Format(CultureInfo.InvariantCulture, Terms.Get("Error/PartUnreadable"), File.Folder));
        }
    }

    /// <summary>Always answers, with the error if there was one.</summary>
    public void Save(bool saveOnBackground, Action<Exception?>? finished = null)
    {
        if (File == null || DataManager.savingSuspended)
        {
            finished?.Invoke(new InvalidOperationException("Nothing is saved at the moment"));
            return;
        }
        byte[] text = Text();
        State = SaveFile.StateOf(text);
        if (saveOnBackground)
        {
            File.Write(text, Answer);
            return;
        }
        try
        {
            File.WriteNow(text);
            finished?.Invoke(null);
        }
        catch (Exception error)
        {
            Answer(error);
        }

        void Answer(Exception error)
        {
            if (error != null)
                DataManager.ReportSavingError(error);
            finished?.Invoke(error);
        }
    }

    public void WaitForWriting() => File?.Wait();

    public void ResetData() => ResetToDefaultValue();

    public void ClearData()
    {
        ResetData();
        Save(true);
    }

    public virtual void ResetOnNewDay()
    {
    }

    /// <summary>Answers whether the copy is stored.</summary>
    public void UploadToCloud(Action<bool> finished)
    {
        string socialId = DataManager.Instance.playerData.socialId;
        if (string.IsNullOrEmpty(socialId))
            finished(false);
        else
            CloudStorageHelper.Upload(PlaceOf(socialId), SaveFile.Pack(Text()), finished);
    }

    /// <summary>Fetches the cloud's copy, so that it is here when the player decides for it.</summary>
    /// <param name="wanted">The state that goes with the player's own file; null if nobody knows.</param>
    public void PreDownloadFromCloudV3(string socialId, string? wanted, Action<bool> finished)
    {
        predownloaded = default;
        CloudStorageHelper.Download(PlaceOf(socialId), wanted, (state, content, _) =>
        {
            predownloaded = (socialId, state, content);
            finished(state != CloudFileState.Unknown);
        });
    }

    public void DeleteFromCloud(string socialId, Action<bool> finished) => CloudStorageHelper.Delete(PlaceOf(socialId), finished);

    /// <summary>
    /// Puts the copy in force that was fetched with the player's own file: at once, as the two belong together. Without one the cloud
    /// is asked. A game that was copied before there was this feature begins it anew; false when the cloud did not answer or the copy is
    /// damaged.
    /// </summary>
    public void DownloadFromCloud(string socialId, Action<bool> finished)
    {
        if (predownloaded.Account == socialId)
            finished(TryInstall(predownloaded.State, predownloaded.Content));
        else
            CloudStorageHelper.Download(PlaceOf(socialId), null, (state, content, _) => finished(TryInstall(state, content)));
    }

    protected abstract void ResetToDefaultValue();

    protected abstract void Read();

    protected abstract void Install(byte[] text);

    protected abstract byte[] Text();

    private string PlaceOf(string socialId) => $"SaveData/{socialId}/{FileName3}";

    private bool TryInstall(CloudFileState state, byte[]? content)
    {
        if (state == CloudFileState.Absent)
            ResetToDefaultValue();
        if (content == null)
            return state == CloudFileState.Absent;
        try
        {
            Install(SaveFile.Unpack(content));
            return true;
        }
        catch (Exception error)
        {
            World.Current.Log.Error($"The cloud's copy of {FileName3} is damaged", error);
            return false;
        }
    }
}

public abstract class UserStorage<T> : BaseUserStorage where T : class, new()
{
    public T Data { get; private set; } = new();

    public override object Content => Data;

    protected override void ResetToDefaultValue() => Data = new();

    protected override void Read() => Data = File?.Read<T>(state: State) ?? new();

    protected override void Install(byte[] text) => Data = SaveFormat.Read<T>(text) ?? new();

    protected override byte[] Text() => SaveFormat.Write(Data);
}
