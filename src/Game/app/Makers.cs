using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where the game's makers can be reached, as the settings name it. Without an address no button leads there.</summary>
public static class Makers
{
    public const string SupportKey = "SUPPORT_MAIL", PrivacyKey = "PRIVACY_PAGE", UpdateKey = "UPDATE_PAGE", StoreKey = "STORE_PAGE";

    /// <summary>A mail address; empty without one.</summary>
    public static string Support => Named(SupportKey) is var address && FBUtils.IsValidEmail(address) ? address : "";

    public static string Privacy => PageOf(PrivacyKey);

    /// <summary>Where new versions are.</summary>
    public static string Update => PageOf(UpdateKey);

    /// <summary>Where players can rate the game. While it is in no store, nobody is asked.</summary>
    public static string Store => PageOf(StoreKey);

    /// <summary>Groups and pages about the game.</summary>
    public static string PageOf(ENUM_COMMUNITY channel) => PageOf(KeyOf(channel));

    public static string KeyOf(ENUM_COMMUNITY channel) => $"COMMUNITY_{channel}";

    /// <summary>A service of the game's own takes letters as well.</summary>
    public static bool TakeLetters => Support != "" || !WebserviceHelper.Instance.IsLocal;

    private static string PageOf(string key) => Named(key) is var page && FBUtils.IsValidUrl(page) ? page : "";

    private static string Named(string key) => World.Current.Get<SettingsStore>().GetText(key).Trim();
}

/// <summary>On a button that leads to the makers: it stands there only with an address.</summary>
public sealed class MakersButton : Component
{
    private enum Place
    {
        Support,
        Privacy,
    }

    private Place leadsTo;

    protected override void OnEnabled()
    {
        if ((leadsTo == Place.Support ? Makers.Support : Makers.Privacy) == "")
            Object.Active = false;
    }
}
