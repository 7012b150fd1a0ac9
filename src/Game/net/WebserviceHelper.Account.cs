using Cindertide.Engine;

namespace Cindertide.Game;

public partial class WebserviceHelper
{
    /// <summary>A start needs no connection: where the services are is known here.</summary>
    public void CheckVersion(string gameVersion, string os, ServiceAnswer<WSCheckVersionResponse> onFinished) =>
        onFinished(true, null, new() { api = serviceBaseURL, chatSocket = chatSocketUrl, server = server });

    /// <summary>Counts a login. The day itself begins with <see cref="ApplicationManager.SetServerDate"/>.</summary>
    public void Login(string kind, string loginToken, string deviceId, ServiceAnswer<WSLoginResponse> onFinished)
    {
        DataManager.Instance.loginCount++;
        var zone = TimeZoneInfo.Local.GetUtcOffset(DeviceInfo.Time);
        onFinished(true, null, new() { timezoneOffset = (float)zone.TotalHours });
    }

    public virtual ServiceCall CheckVersionOnline(string gameVersion, string os, ServiceAnswer<WSCheckVersionResponse> onFinished) =>
        GetWS($"{serviceCheckVersionURL}/game/version?{Query("v", gameVersion)}&{Query("os", os)}", onFinished);

    /// <summary>Where the service asks for patience, requests may take longer.</summary>
    public void Apply(WSCheckVersionResponse reply)
    {
        (serviceBaseURL, chatSocketUrl, server) = (reply.api, reply.chatSocket, reply.server);
        bool isPatient = reply.connectTimeOutConfig == 0;
        World.Current.Get<HttpServiceTransport>().SetTimeOuts(TimeSpan.FromSeconds(isPatient ? 30 : 15), TimeSpan.FromSeconds(isPatient ? 60 : 20));
    }

    /// <summary>The token stands in the form alone: addresses end up in the logs of those who pass them on.</summary>
    public ServiceCall LoginOnline(string kind, string loginToken, string deviceId, ServiceAnswer<WSLoginResponse> onFinished) =>
        LoginAt(serviceBaseURL, kind, loginToken, deviceId, onFinished);

    /// <summary>As a guest of the developers' own service; null when no setting names one.</summary>
    public ServiceCall? CheatLoginOnline(ServiceAnswer<WSLoginResponse> onFinished)
    {
        string address = World.Current.Get<SettingsStore>().GetText(TestAddressKey).TrimEnd('/');
        return FBUtils.IsValidUrl(address) ? LoginAt($"{address}/api", "guest", GuestManager.accessToken, DeviceInfo.UniqueIdentifier, onFinished) : null;
    }

    /// <summary>Nobody has two accounts to merge here: the device only remembers how the player signs in.</summary>
    public void MergeFBAccount(ServiceAnswer<WSBaseDataResponse>? onFinished)
    {
        World.Current.Get<SettingsStore>().Set(Constant.kLoginType, (int)LoginType.Facebook);
        onFinished?.Invoke(true, null, new());
    }

    private ServiceCall LoginAt(string address, string kind, string loginToken, string deviceId, ServiceAnswer<WSLoginResponse> onFinished) => PostWS(
        $"{address}/user/login", [new("kind", kind), new("loginToken", loginToken), new("deviceId", deviceId)], onFinished);

    public ServiceCall RefreshFBAccessToken(string socialToken, ServiceAnswer<WSBaseDataResponse> onFinished) =>
        PostWS($"{serviceBaseURL}/user/facebook", [new("facebookAccesstoken", socialToken)], onFinished, enableRetry: true, handleDefaultError: true);

    /// <summary>A new player's. The caller keeps the name and the ship.</summary>
    public virtual void ChooseName(string name, IMountInfo.MountType mountType, ServiceAnswer<WSSelectNameResponse> onFinished) =>
        onFinished(true, null, new() { accessToken = accessToken });

    /// <summary>Whether the name can be had. The caller pays and takes it.</summary>
    public virtual void ChangeName(string name, ServiceAnswer<WSChangeNameResponse> onFinished)
    {
        int price = GameInformation.instance.GetChangeNamePrice(Player.changeNameCount);
        onFinished?.Invoke(true, null, new() { accessToken = accessToken, diamond = Player.diamond - price });
    }

    /// <summary>
    /// Forgets the player: first the copies that lie elsewhere, then the game here. When the copies cannot be reached, nothing
    /// is forgotten and the player can try again.
    /// </summary>
    public void DeleteAccount(ServiceAnswer<WSBaseDataResponse> onFinished)
    {
        if (Player.isGuest)
            Forget(true);
        else
            ApplicationManager.DeleteCopy(Player.socialId, Forget);

        void Forget(bool isGone)
        {
            if (isGone)
            {
                ApplicationManager.QuickLogoutSocial();
                DataManager.DeleteFiles();
                DataManager.ResetToDefault();
                StorageHelper.Instance.ClearData();
                ApplicationManager.ApplySettings();
            }
            onFinished?.Invoke(isGone, isGone ? null : nullResponseError, isGone ? new() : null);
        }
    }
}
