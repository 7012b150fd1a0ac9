using System.Net;
using System.Text.Json;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>A bucket of operators who are more generous each day than the game's own tables, and have turned its switches round.</summary>
internal sealed partial class OperatorsBucket : HttpMessageHandler
{
    private const string Place = "https://bucket.test/";

    private Dictionary<string, string> files = [];

    public bool IsAway { get; set; }

    /// <summary>In a running game: with the events of its day.</summary>
    public void Fill() => files = OperatorValues.Today().Where(static value => value.Value != "" && value.Key != FirebaseRemoteConfigKey.kVersion)
        .ToDictionary(static value => value.Key, static value => value.Value switch { "0" => "1", "1" => "0", var text => DailyNumber().Replace(text, "${0}0") });

    /// <summary>Before the program starts.</summary>
    public void Serve(World world, string folder)
    {
        world.Set(new HttpClient(this, disposeHandler: false));
        world.Get<SettingsStore>().Set(CDNConfigManager.ListingKey, Place + "list");
        world.Get<SettingsStore>().Set(CDNConfigManager.FilesKey, Place);
        FirebaseInit.Instance.Source = new CDNConfigManager(folder);
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        string name = Uri.UnescapeDataString(request.RequestUri!.AbsolutePath[1..]);
        string text = name == "list" ? JsonSerializer.Serialize(new { items = files.Keys.Select(static name => new { name }) }) : files.GetValueOrDefault(name, "");
        return Task.FromResult(new HttpResponseMessage(IsAway ? HttpStatusCode.ServiceUnavailable : HttpStatusCode.OK) { Content = new StringContent(text) });
    }

    [GeneratedRegex("""(?<="(?!percent)\w*[dD]aily\w*": ?)[1-9]\d*""")]
    private static partial Regex DailyNumber();
}
