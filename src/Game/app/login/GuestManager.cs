using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a player without an account shows to the service.</summary>
public static class GuestManager
{
    public const string keyDatabase = "AccessTokenPlayAsGuest";
    public const string accessTokenDefault = "guest";

    public static string accessToken
    {
        get => World.Current.Get<SettingsStore>().GetText(keyDatabase, accessTokenDefault);
        set => World.Current.Get<SettingsStore>().Set(keyDatabase, value);
    }
}
