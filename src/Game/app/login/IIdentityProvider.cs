using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>As the settings keep it.</summary>
public enum LoginType
{
    Guest,
    Facebook,
    GooglePlay,
    GameCenter,
}

/// <summary>Somebody whom an account service knows.</summary>
/// <param name="Id">Copies of the game lie under it.</param>
public sealed record Identity(string Id, string Name, string AvatarUrl = "");

/// <summary>A service that knows players by an account. The world can hold one; else there is a <see cref="DeviceAccount"/>.</summary>
public interface IIdentityProvider
{
    LoginType Kind { get; }

    /// <summary>Null for a guest. Known without asking anybody.</summary>
    Identity? SignedIn { get; }

    /// <summary>Proves to the game's service who is signed in; empty when nothing does.</summary>
    string AccessToken => "";

    /// <param name="name">What the player wrote; a service with screens of its own does not read it.</param>
    /// <returns>Null when the player thinks better of it. Throws when the service refuses.</returns>
    Task<Identity?> SignIn(string name);

    void SignOut();
}

/// <summary>
/// An account without a service: a name that the player chooses. Whoever writes the same name where the same copies lie
/// finds their game again.
/// </summary>
public sealed class DeviceAccount : IIdentityProvider
{
    private const string SettingKey = "ACCOUNT_NAME";

    private readonly SettingsStore settings = World.Current.Get<SettingsStore>();

    public LoginType Kind => LoginType.GooglePlay;

    public Identity? SignedIn => settings.GetText(SettingKey) is { Length: > 0 } name ? new("account-" + name.ToLowerInvariant(), name) : null;

    public Task<Identity?> SignIn(string name)
    {
        settings.Set(SettingKey, name.Trim());
        return Task.FromResult(SignedIn)!;
    }

    public void SignOut() => settings.Delete(SettingKey);
}
