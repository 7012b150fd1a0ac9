using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells this installation from others.</summary>
public static class DeviceInfo
{
    private const string SettingKey = "device_id";

    /// <summary>Drawn at the first start and kept with the device's settings.</summary>
    public static string UniqueIdentifier
    {
        get
        {
            var settings = World.Current.Get<SettingsStore>();
            if (!settings.Has(SettingKey))
                settings.Set(SettingKey, Guid.NewGuid().ToString("N"));
            return settings.GetText(SettingKey);
        }
    }

#pragma warning disable RS0030
    /// <summary>On the player's own clock, for people to read: names of files, logs, day and night. No rule goes by it.</summary>
    public static DateTime Time => World.Current.Clock.Device();
#pragma warning restore RS0030
}
