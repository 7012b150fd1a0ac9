using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public enum INTERNET_STATUS
{
    NONE,
    OFFLINE,
    ONLINE,
}

/// <summary>Who wants to know whether there is a connection.</summary>
public enum CHECK_INTERNET_SOURCE
{
    /// <summary>Always looks.</summary>
    NONE,

    /// <summary>Never looks: the story needs no connection.</summary>
    STORY_MODE,

    /// <summary>Looks now and then, where the operators want it.</summary>
    OTHER_FEATURES,
}

// Whether the services can be reached.
public partial class ApplicationManager
{
    private const float TimeBetweenProbes = 30;

    private double _lastReachedInternet = double.NegativeInfinity;
    private PopupMessageController? popupMsgNoInternet;

    /// <summary>Of the last look; none before the first.</summary>
    public INTERNET_STATUS InternetStatus { get; private set; }

    /// <summary>Before an operation that needs the service. Who is offline is told so.</summary>
    /// <param name="callback">Told whether to go on.</param>
    public static void CheckInternetGameAction(Action<bool> callback, CHECK_INTERNET_SOURCE sourceCheck, bool showLoading)
    {
        int seconds = RemoteTables.Read<int>(FirebaseRemoteConfigKey.kCheckInternetInterval);
        bool isSkipped = sourceCheck == CHECK_INTERNET_SOURCE.STORY_MODE || sourceCheck == CHECK_INTERNET_SOURCE.OTHER_FEATURES
            && (!GameInformation.instance.CheckInternetConfig.CheckInternetAllFeatures || Time.Now - instance._lastReachedInternet < (seconds < 1 ? 60 : seconds));
        if (isSkipped)
        {
            callback(true);
            return;
        }
        if (showLoading)
            LoadingCanvas.Instance.Show();
        CheckInternet.IsOnline(PopupManager.Instance, isOnline =>
        {
            if (showLoading)
                LoadingCanvas.Instance.Hide();
            if (isOnline)
                instance._lastReachedInternet = Time.Now;
            else
                PopupManager.Instance.CreatePopupMessage(Constant.kNotice, Terms.Get("Setting/Setting_SaveFailedNoInternet"), Constant.kOk);
            callback(isOnline);
        });
    }

    /// <summary>Where the operators want it. One message at a time.</summary>
    public static void CheckInternetDuringBattle(Action<bool> callback)
    {
        if (!GameInformation.instance.CheckInternetConfig.CheckNetworkDuringBattle)
        {
            callback(true);
            return;
        }
        CheckInternet.IsOnline(PopupManager.Instance, isOnline =>
        {
            if (!isOnline && instance.popupMsgNoInternet is not { Object.ActiveInScene: true })
                instance.popupMsgNoInternet = PopupManager.Instance.CreatePopupMessage(Constant.kError, Terms.Get("Setting/Setting_SaveFailedNoInternet"), Constant.kOk);
            callback(isOnline);
        });
    }

    /// <summary>Nobody outside is asked unless the operators want a connection: else it is enough to know whether there is a network.</summary>
    private IEnumerator IELoopCheckInternet()
    {
        while (true)
        {
            if (GameInformation.instance.CheckInternetConfig is { CheckInternetAllFeatures: false, CheckNetworkDuringBattle: false })
            {
                var look = World.Current.Get<BackgroundWork>().Run(DateTimeHelper.Instance.InternetReachability);
                while (!look.IsCompleted)
                    yield return null;
                Note(look is { IsCompletedSuccessfully: true, Result: true });
            }
            else
            {
                CheckInternet.IsOnline(PopupManager.Instance, Note);
            }
            yield return Wait.Seconds(TimeBetweenProbes);
        }

        void Note(bool isOnline)
        {
            InternetStatus = isOnline ? INTERNET_STATUS.ONLINE : INTERNET_STATUS.OFFLINE;
            TallyHiveController.Instance.SetProperty("connection_type", isOnline ? "online" : "offline");
        }
    }
}
