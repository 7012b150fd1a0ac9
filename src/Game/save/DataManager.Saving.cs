using System.Globalization;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

// The life of the save file. Features mark that something changed; when to write is decided here.
public partial class DataManager
{
    public const string fileName = "PlayerInfo3.dat";

    /// <summary>Seconds of real time between two saves that nobody forces.</summary>
    private const double Pause = 1;

    /// <summary>Each save that fails doubles the pause, up to about a minute.</summary>
    private const int MostDoublings = 6;

    /// <summary>One alone can be a scanner that holds the file for a moment.</summary>
    private const int FailuresThatLast = 2;

    /// <summary>Something changed since the last save was begun.</summary>
    public static bool unsavedChanges
    {
        get => Now.UnsavedChanges;
        set
        {
            Now.UnsavedChanges = value;
            Now.Changes += value ? 1 : 0;
        }
    }

    /// <summary>Counts them. Who has seen as many knows all that the player has.</summary>
    public static int Changes => Now.Changes;

    /// <summary>Nothing is written, for instance while a sign-in covers the game or a test battle runs. Changes stay marked.</summary>
    public static bool savingSuspended => Now.Suspensions.Count > 0;

    /// <summary>
    /// Loads the save, or sets up a new player when there is none. Throws an <see cref="UnreadableSaveException"/> when there
    /// is one that cannot be read. Until this was called nothing is ever written.
    /// </summary>
    /// <param name="beginAnew">Does not look at the save; its files are kept aside.</param>
    /// <param name="copy">Takes the place of a save that cannot be read; its files are kept aside.</param>
    public static void Init(string? folder = null, bool beginAnew = false, DataManager? copy = null)
    {
        if (isInited)
            return;
        folder ??= ProgramFolders.Data;
        Now.File ??= new(Path.Combine(folder, fileName));
        World.Current.Get<SaveKeeper>();
        CalculateDps.ignoreRecord = true;
        DataManager? save;
        try
        {
            save = copy ?? (beginAnew ? null : Now.File.Read<DataManager>(mark: nameof(saveVersionCode)));
            if (save != null && copy == null)
                FinishLoading(save);
        }
        finally
        {
            CalculateDps.ignoreRecord = false;
        }
        if (save is { IsOfNewerVersion: true })
            KeepForNewerVersion(save);
        StorageHelper.Instance.LoadData(folder, Now.File, save?.storageStates);
        // From here on the game counts as loaded: whatever can fail comes before.
        Instance = save!;
        if (save == null)
        {
            ResetToDefault(beginAnew ? FirstSteps.Introduction : FirstSteps.Battle);
            return;
        }
        ShipDungeonV2Storage.Instance.LeaveToOthers();
        save.ValidateDataAfterLoading(false);
    }

    /// <summary>A save that came as text, for instance from another device. It is not put in force.</summary>
    public static DataManager Load(string json)
    {
        var save = SaveFormat.ReadWhatFits<DataManager>(Encoding.UTF8.GetBytes(json), () => null,
            static (part, error) => World.Current.Log.Error($"{part} of a save from elsewhere cannot be read", error));
        FinishLoading(save);
        return save;
    }

    /// <summary>Puts a loaded save in force, in this run and all that follow. The one before it stays in the folder.</summary>
    public static void GoOnWith(DataManager copy)
    {
        if (isInited)
        {
            KeepAside(Instance);
            Instance = copy;
            copy.ValidateDataAfterLoading(true);
        }
        else
        {
            Init(copy: copy);
        }
        Now.File?.BeginAnother();
    }

    /// <summary>Writes a save that the player does not go on with beside the others.</summary>
    public static void KeepAside(DataManager save)
    {
        if (Now.File != null)
            SafeFile.Write(Path.Combine(Now.File.Folder!, $"{fileName}.other-{DeviceInfo.Time:yyyyMMdd-HHmmss}"), SaveFile.Pack(SaveFormat.Write(save)));
    }

    public static string GenerateDataJsonString() => Encoding.UTF8.GetString(SaveFormat.Write(Instance));

    /// <summary>
    /// Asks for a save. In the background it is written at the end of a frame, when nothing is half done: of this one with force,
    /// otherwise of one that does not come too soon after the save before. In the foreground all is on disk when this returns: that
    /// is for whoever closes the game.
    /// </summary>
    public static void Save(bool saveInBackground, bool forceSave)
    {
        var session = Now;
        unsavedChanges = session.IsSaveWanted = true;
        session.IsSaveUrgent |= forceSave;
        if (!saveInBackground)
            WriteWhatIsDue(inBackground: false);
    }

    /// <summary>No save is written until <see cref="ResumeSaving"/>, whoever else holds them back or lets them go.</summary>
    public static void SuspendSaving(object owner) => Now.Suspensions.Add(owner);

    public static void ResumeSaving(object owner) => Now.Suspensions.Remove(owner);

    private static void WriteWhatIsDue(bool inBackground)
    {
        var session = Now;
        if (session.File == null || session.Root == null || savingSuspended)
            return;
        bool isTooSoon = session.File.IsWriting || Time.RealNow - session.LastSave < Pause * (1 << Math.Min(session.FailedSaves, MostDoublings));
        if (!session.IsSaveUrgent && isTooSoon)
            return;
        session.LastSave = Time.RealNow;
        // From here on a change belongs to the next save.
        session.UnsavedChanges = session.IsSaveWanted = session.IsSaveUrgent = false;
        // They come first. If the program ends before the player's own file is written, those before them are taken.
        session.Root.storageStates = StorageHelper.SaveChanged(inBackground);
        byte[] text = SaveFormat.Write(session.Root, session.Root.IsOfNewerVersion);
        if (inBackground)
        {
            session.File.Write(text, OnWritten);
        }
        else
        {
            try
            {
                session.File.WriteNow(text);
                OnWritten(null);
            }
            catch (Exception error)
            {
                OnWritten(error);
            }
        }
        World.Current.Find<ISaveWitness>()?.OnSaved(session.File.Folder);
    }

    public static void WaitForWriting() => Now.File?.Wait();

    /// <summary>Tells the developers, and the player when it will not pass by itself.</summary>
    public static void ReportSavingError(Exception error)
    {
        World.Current.Log.Error("The save cannot be written", error);
        ApplicationManager.LogEvent("error_cant_save_data");
        bool isFull = error is IOException && IsDiskFull(error);
        if (Now.IsToldOfFailure || !isFull && Now.FailedSaves < FailuresThatLast)
            return;
        Now.IsToldOfFailure = true;
        PlayerNotices.Tell(isFull ? Terms.Get("Error/PhoneNotEnoughStorage") : string.Format(CultureInfo.InvariantCulture, Terms.Get("Error/CantSave"), Now.File?.Folder));
    }

    /// <summary>Sends all save files to the support, under a name that the ticket carries.</summary>
    public static void UploadDataForUserReport(string folderPath)
    {
        foreach (string file in (Now.File?.Files ?? []).Concat(StorageHelper.ListAllStorage.SelectMany(storage => storage.Files)))
            CloudStorageHelper.UploadFileBytesForUserMailReport(Path.GetFileName(file), folderPath, file, null);
    }

    /// <summary>Deletes what this device keeps of the player, former games too.</summary>
    public static void DeleteFiles()
    {
        if (Now.File is not { } file)
            return;
        file.Delete();
        foreach (string former in Directory.GetFiles(file.Folder!, $"{Path.GetFileNameWithoutExtension(fileName)}.*"))
            SafeFile.Delete(former);
    }

    /// <summary>For the developers: the player keeps the files as well.</summary>
    public static void UploadUnreadableSave()
    {
        foreach (string file in Now.File?.Files ?? [])
            CloudStorageHelper.UploadFileBytesForStackTrace(Path.GetFileName(file), DeviceInfo.UniqueIdentifier, file, null);
    }

    /// <summary>By the numbers of Linux and macOS, and of Windows.</summary>
    private static bool IsDiskFull(Exception error) => (error.HResult & 0xFFFF) is 28 or 39 or 112;

    private static void OnWritten(Exception? error)
    {
        if (error == null)
        {
            if (Now.FailedSaves > 0)
                Now.IsToldOfFailure = false;
            Now.FailedSaves = 0;
            return;
        }
        Now.FailedSaves++;
        Now.UnsavedChanges = Now.IsSaveWanted = true;
        ReportSavingError(error);
    }

    /// <summary>This version would lose what only a newer one knows how to use.</summary>
    private static void KeepForNewerVersion(DataManager save)
    {
        string copy;
        try
        {
            copy = Now.File.KeepCopy(FormattableString.Invariant($"version-{save.saveVersionCode}"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // No reason to keep anybody from a game that can be read.
            World.Current.Log.Error("The save of a newer version cannot be copied", error);
            return;
        }
        World.Current.Log.Warning($"The save is of a newer version; a copy lies at {copy}");
        PlayerNotices.Tell(string.Format(CultureInfo.InvariantCulture, Terms.Get("Error/SaveOfNewerVersion"), copy), Terms.Get("UI/Notice"));
    }

    private static void FinishLoading(DataManager save)
    {
        save.missionData.completedOldStarterMissions = save.missionData.finishedMainMissionDate != DateTime.MinValue;
        save.leftAt = save.LastMoment;
    }

    /// <summary>Writes what was asked for and what is marked, and everything when the player leaves.</summary>
    private sealed class SaveKeeper : WorldSystem
    {
        public override FramePhase Phase => FramePhase.Drawing;

        public override void Run()
        {
            if (Now is { IsSaveWanted: true } or { UnsavedChanges: true, ContinuousSave: true })
                WriteWhatIsDue(inBackground: true);
        }

        /// <summary>A pause can be the last that is heard of this run, and after the end no worker goes on.</summary>
        public override void OnAppNotice(AppNotice notice)
        {
            if (notice == AppNotice.Quitting)
                SaveFile.BeginTheEnd();
            if (notice is not (AppNotice.Resumed or AppNotice.FocusGained))
                Save(saveInBackground: false, forceSave: true);
        }
    }
}
