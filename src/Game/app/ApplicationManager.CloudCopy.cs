using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the cloud store answers.</summary>
public static class CloudCopy
{
    public const int Failed = -1;
    public const int NotFound = -13010;
}

public partial class ApplicationManager
{
    /// <summary>Reads the copy that lies under an account and puts nothing in force. Tells the player of failures, but not that there is no copy.</summary>
    /// <param name="onFinished">Gets 0 and a save, or why there is none.</param>
    public static void DownloadFromFirebaseStorageWithStream(string fileName, Action<int, DataManager> onFinished)
    {
        LoadingCanvas.Instance.Show();
        CloudStorageHelper.Download($"SaveData/{fileName}_V3", (state, content) =>
        {
            LoadingCanvas.Instance.Hide();
            if (state == CloudFileState.Absent)
            {
                onFinished(CloudCopy.NotFound, null);
                return;
            }
            DataManager save = null;
            string reason = "";
            try
            {
                save = content == null ? null : DataManager.Load(System.Text.Encoding.UTF8.GetString(SaveFile.Unpack(content)));
            }
            catch (Exception error)
            {
                World.Current.Log.Error("The copy cannot be read", error);
                reason = error.Message;
            }
            onFinished(save == null ? CloudCopy.Failed : 0, save);
            if (save == null)
                PopupManager.Instance.CreatePopupMessage(Constant.kError, FBUtils.SafeStringFormat(Terms.Get("Setting/CantLoadSavedData"), reason), Constant.kOk);
        });
    }
}
