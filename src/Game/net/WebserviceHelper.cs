using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Answers an operation: whether it succeeded, why not, and the reply; null where there is none.</summary>
public delegate void ServiceAnswer<in T>(bool isSuccess, WSError? error, T? reply) where T : WSBaseDataResponse;

/// <summary>
/// What the game asks of its service. Most operations are answered on this device, from the save and the tables, before
/// the call returns. The others go through <see cref="GetWS"/> and <see cref="PostWS"/>: to the address in the settings,
/// or without one to the <see cref="LocalService"/>. The caller is always answered, on the world's thread.
/// </summary>
public partial class WebserviceHelper
{
    /// <summary>The setting that names a real service: "https://play.example".</summary>
    public const string AddressKey = "SERVICE_ADDRESS";

    /// <summary>The setting that names the developers' own service, where <see cref="CheatLoginOnline"/> signs in.</summary>
    public const string TestAddressKey = "TEST_SERVICE_ADDRESS";

    public WebserviceHelper()
    {
        string address = World.Current.Get<SettingsStore>().GetText(AddressKey).TrimEnd('/');
        if (address != "" && !FBUtils.IsValidUrl(address))
        {
            World.Current.Log.Warning($"The setting {AddressKey} is no address of the web; the game answers itself");
            address = "";
        }
        serviceCheckVersionURL = serviceBaseURL = (address == "" ? LocalService.Address : address) + "/api";
    }

    /// <summary>The game answers itself.</summary>
    public bool IsLocal => serviceCheckVersionURL.StartsWith(LocalService.Address, StringComparison.Ordinal);

    public static WebserviceHelper Instance => World.Current.Get<WebserviceHelper>();

    /// <summary>Sent along when a version check has named it.</summary>
    public string server { get; set; } = "";

    /// <summary>Of versions, the league and the support; never changes.</summary>
    public string serviceCheckVersionURL { get; }

    /// <summary>Of everything else; a version check can name another.</summary>
    public string serviceBaseURL { get; set; }

    public string chatSocketUrl { get; set; } = "";

    /// <summary>Null before the login.</summary>
    public string? accessToken { get; set; }

    /// <summary>Comes with the login and goes back with every request.</summary>
    public string? qv { get; set; }
}
