using System.Collections;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What reading a copy can end with, beside 0 for success.</summary>
public static class CloudCopy
{
    public const int Failed = -1;
    public const int Damaged = -2;
    public const int NotFound = -13010;
}

// The copy of the whole game that lies under the player's account, where other devices find it.
public partial class ApplicationManager
{
    private const int MostKnownCopies = 10;

    /// <summary>
    /// Writes the copy and tells the player how it went. A copy that another device has played on since is replaced only
    /// when the player says so.
    /// </summary>
    public static IEnumerator UploadToFirebaseStorage(Action? onSuccess)
    {
        World.Current.Log.Info("UploadToFirebaseStorage!");
        yield return null;
        yield return null;
        LoadingCanvas.Instance.Show();
        string? problem = null;
        try
        {
            yield return Upload(text => problem = text);
        }
        finally
        {
            LoadingCanvas.Instance.Hide();
        }
        if (problem == "")
            yield break;
        bool isCopied = problem == null;
        PopupManager.Instance.CreatePopupMessage(
            isCopied ? Terms.Get("Setting/Setting_SaveSuccessTitle") : Constant.kError, isCopied ? Terms.Get("Setting/Setting_SaveSuccessDescription") : problem, Constant.kOk);
        if (!isCopied)
            yield break;
        DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.BackupData, 1);
        onSuccess?.Invoke();
    }

    /// <summary>Reads the copy that lies under an account and puts nothing in force. Tells the player of failures, but not that there is no copy.</summary>
    /// <param name="onFinished">Called once, with 0 and a save, or with the reason why there is none (<see cref="CloudCopy"/>).</param>
    public static void DownloadFromFirebaseStorageWithStream(string fileName, Action<int, DataManager?> onFinished)
    {
        LoadingCanvas.Instance.Show();
        ReadCopy(fileName, (code, save) =>
        {
            LoadingCanvas.Instance.Hide();
            if (code is CloudCopy.Failed or CloudCopy.Damaged)
                PopupManager.Instance.CreatePopupMessage(Constant.kError, Terms.Get("Setting/CantLoadSavedData"), Constant.kOk);
            onFinished(code, save);
        });
    }

    /// <summary>Looks whether another device has played on since this one last saw the copy. Tells the player nothing.</summary>
    /// <param name="answer">Gets null when there is nothing to choose.</param>
    public static void FindNewerCopy(Action<DataManager?> answer)
    {
        if (DataManager.Instance is not { playerData.isGuest: false } save)
            answer(null);
        else
            LookAtCopy(save.playerData.socialId, (_, copy) => answer(copy));
    }

    /// <summary>Deletes all that lies under an account. Answers whether nothing is left.</summary>
    public static void DeleteCopy(string account, Action<bool> answer) => StorageHelper.Instance.DeleteAllStorageFromCloud(account, areGone =>
        CloudStorageHelper.Delete(PlaceOf(account), isGone => answer(isGone && areGone)));

    /// <summary>This game knows the copy: the next one may take its place.</summary>
    public static void Settle(DataManager copy)
    {
        var known = DataManager.Instance.knownCopies;
        known.Remove(copy.lastDateOnline);
        known.Add(copy.lastDateOnline);
        if (known.Count > MostKnownCopies)
            known.RemoveAt(0);
        enableSave = true;
    }

    /// <summary>
    /// Each copy carries the moment when it was made. A game knows those that it has written or seen, and the one that it was about to
    /// write when it was last heard of.
    /// </summary>
    private static bool IsOfAnotherGame(DataManager copy) =>
        !DataManager.Instance.knownCopies.Contains(copy.lastDateOnline) && (copy.lastDateOnline == default || copy.lastDateOnline != DataManager.Instance.lastDateOnline);

    /// <summary>What lies under the account now decides whether this game has a copy there.</summary>
    /// <param name="copy">Null when there is none.</param>
    private static void NoteCopy(DataManager? copy)
    {
        var save = DataManager.Instance;
        if (copy != null && !IsOfAnotherGame(copy))
            Settle(copy);
        // The program may have ended before the game knew that its copy was written.
        bool isOwn = copy != null && (copy.lastDateOnline == save.lastSaveTime || copy.lastDateOnline == save.lastDateOnline);
        save.lastSaveTime = isOwn ? copy!.lastDateOnline : default;
        enableSave = true;
    }

    /// <param name="answer">Told how reading went (<see cref="CloudCopy"/>), and the copy only when it is of another game.</param>
    private static void LookAtCopy(string account, Action<int, DataManager?> answer) => ReadCopy(account, (code, copy) =>
    {
        if (code != CloudCopy.Failed)
            NoteCopy(copy);
        answer(code, copy != null && IsOfAnotherGame(copy) ? copy : null);
    });

    private static string PlaceOf(string account) => $"SaveData/{account}_V3";

    /// <param name="answer">Told what went wrong: null for nothing, an empty text when the player thought better of it.</param>
    private static IEnumerator Upload(Action<string?> answer)
    {
        var save = DataManager.Instance;
        if (save.playerData.isGuest || !FirebaseInit.isFirebaseInitialized)
        {
            answer(Terms.Get("Setting/Setting_SaveFailedDescription"));
            yield break;
        }
        bool? isOnline = CloudStorageHelper.IsOutside ? null : true;
        if (isOnline == null)
            CheckInternet.IsOnline(StorageHelper.Instance, isThere => isOnline = isThere);
        while (isOnline == null)
            yield return null;
        if (isOnline == false)
        {
            answer(Terms.Get("Setting/Setting_SaveFailedNoInternet"));
            yield break;
        }

        bool? mayReplace = null;
        bool isThere = true, isFirst = false;
        LookAtCopy(save.playerData.socialId, (code, copy) =>
        {
            isFirst = code != CloudCopy.NotFound && save.lastSaveTime == default;
            // Nobody knows what would be replaced.
            isThere = code != CloudCopy.Failed;
            if (copy == null)
                mayReplace = true;
            else
                AskToReplace(copy, isWanted => mayReplace = isWanted);
        });
        while (mayReplace == null)
            yield return null;
        if (!isThere)
        {
            answer(Terms.Get("Setting/Setting_SaveFailedDescription"));
            yield break;
        }
        if (mayReplace == false)
        {
            answer("");
            yield break;
        }

        World.Current.Log.Info("UploadToFirebaseStorage > start saving!");
        // As dates are written, so that the copy's can be compared later.
        var now = DateTimeHelper.Instance.GetTimeNow();
        save.lastDateOnline = now.AddTicks(-(now.Ticks % TimeSpan.TicksPerSecond));
        // Whatever ends the program now, the next start knows its own copy.
        DataManager.Save(saveInBackground: false, forceSave: true);
        byte[] content = SaveFile.Pack(Encoding.UTF8.GetBytes(DataManager.GenerateDataJsonString()));
        bool? isStored = true;
        // The store keeps the file before each. What lay there may be another game's, so the first copy is its own backup.
        for (int times = isFirst ? 2 : 1; times > 0 && isStored == true; times--)
        {
            isStored = null;
            StorageHelper.Instance.UploadDataToCloud(isWhole => isStored = isWhole);
            while (isStored == null)
                yield return null;
            if (isStored == false)
                break;
            isStored = null;
            CloudStorageHelper.Upload(PlaceOf(save.playerData.socialId), content, isWritten => isStored = isWritten);
            while (isStored == null)
                yield return null;
        }
        if (isStored == true)
        {
            save.lastSaveTime = save.lastDateOnline;
            Settle(save);
        }
        answer(isStored == true ? null : Terms.Get("Setting/Setting_SaveFailedDescription"));
    }

    private static void AskToReplace(DataManager copy, Action<bool> answer)
    {
        LoadingCanvas.Instance.Hide();
        string question = FBUtils.SafeStringFormat(Terms.Get("Setting/ReplaceCopy"), copy.playerData.level);
        if (PopupManager.Instance.CreatePopupDialogWithXAsCancel(Constant.kWarning, question, Constant.kYes, Constant.kNo, Replace, () => answer(false)) == null)
            answer(false);

        void Replace()
        {
            LoadingCanvas.Instance.Show();
            DataManager.KeepAside(copy);
            answer(true);
        }
    }

    /// <summary>The copy, and what the features keep beside it: that waits until the copy is put in force.</summary>
    private static void ReadCopy(string account, Action<int, DataManager?> answer)
    {
        CloudStorageHelper.Download(PlaceOf(account), null, (state, content, error) =>
        {
            if (state == CloudFileState.Absent)
                CloudStorageHelper.Download($"SaveData/{account}", null, (oldState, old, oldError) => Read(oldState, old, oldError, isPacked: false));
            else
                Read(state, content, error, isPacked: true);
        });

        void Read(CloudFileState state, byte[]? content, Exception? error, bool isPacked)
        {
            DataManager? save = null;
            try
            {
                if (content != null)
                    save = DataManager.Load(Encoding.UTF8.GetString(isPacked ? SaveFile.Unpack(content) : content));
            }
            catch (Exception fault)
            {
                World.Current.Log.Error("The copy of the game cannot be read", fault);
            }
            if (error != null)
                World.Current.Log.Warning($"The copy of the game cannot be fetched: {error.Message}");
            if (save == null)
                answer(state switch { CloudFileState.Absent => CloudCopy.NotFound, CloudFileState.Exists => CloudCopy.Damaged, _ => CloudCopy.Failed }, null);
            else
                StorageHelper.Instance.PredownloadFromCloud(account, save.storageStates, () => answer(0, save));
        }
    }
}
