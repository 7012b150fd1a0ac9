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
        var zone = TimeZoneInfo.Local.GetUtcOffset(World.Current.Clock.Device());
        onFinished(true, null, new() { timezoneOffset = (float)zone.TotalHours });
    }
}
