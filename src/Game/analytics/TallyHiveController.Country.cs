/*
 * Finds the player's country. With a valid address in the settings, Ask fetches the answer in a
 * task, and the routine Await watches that task and passes the result on. If there is no valid
 * address, or the request fails or answers with nothing, Region takes its place.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;
using Cindertide.Engine;

namespace Cindertide.Game;

// Where the player is: what the service says that the setting names, else the region of this device.
public sealed partial class TallyHiveController
{
    public const string CountryKey = "COUNTRY_ADDRESS";

    /// <summary>
    /// A longer reply makes the buffering in Ask throw, which ends in Region like any other
    /// failure.
    /// </summary>
    private const int MostBytes = 10_000;
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(5);

    /// <summary>Where the player was when the program started; null until that is known.</summary>
    public string? CachedCountryCode { get; private set; }

    /// <param name="done">Told two letters, once.</param>
    public void GetCountryCode(Action<string>? done)
    {
        string address = World.Current.Get<SettingsStore>().GetText(CountryKey).Trim();
        // Without a valid address done runs before this method returns; with one, the routine
        // calls it when the request is over.
        if (FBUtils.IsValidUrl(address))
            World.Current.Routines.Start(Await(Ask(World.Current.Get<HttpClient>(), address), done));
        else
            done?.Invoke(Region);
    }

    private static string Region
    {
        get
        {
            try
            {
                return RegionInfo.CurrentRegion.TwoLetterISORegionName;
            }
            catch (ArgumentException)
            {
                return "US";
            }
        }
    }

    /// <summary>
    /// Throws on a timeout, an error status, a body that is too long or JSON without "country";
    /// Await turns all of these into Region.
    /// </summary>
    private static async Task<string> Ask(HttpClient client, string address)
    {
        using var patient = new CancellationTokenSource(patience);
        // Returns once the headers are there, so that the body is read below under the size limit.
        using var reply = await client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, patient.Token).ConfigureAwait(false);
        reply.EnsureSuccessStatusCode();
        await reply.Content.LoadIntoBufferAsync(MostBytes, patient.Token).ConfigureAwait(false);
        using var answer = JsonDocument.Parse(await reply.Content.ReadAsStringAsync(patient.Token).ConfigureAwait(false));
        return answer.RootElement.GetProperty("country").GetString() ?? "";
    }

    private static IEnumerator Await(Task<string> asked, Action<string>? done)
    {
        // Waiting here keeps done in the routine instead of on the thread that finished the
        // request.
        while (!asked.IsCompleted)
            yield return null;
        // A timeout cancels the task and leaves no exception, hence "no answer".
        if (!asked.IsCompletedSuccessfully)
            World.Current.Log.Warning($"Nobody tells the country: {asked.Exception?.InnerException?.Message ?? "no answer"}");
        done?.Invoke(asked.IsCompletedSuccessfully && asked.Result != "" ? asked.Result : Region);
    }
}
