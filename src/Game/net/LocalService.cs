/*
 * Answers service requests inside the process instead of over a network. Send reduces a request to
 * a key of verb and path, looks up the handler in a table, and gives it the query and form as
 * named values. The handler's result is wrapped as an answer, and a ServiceRefusal or an unknown
 * key becomes a coded refusal, both as JSON. Any other exception is logged and handed back as a
 * failed task.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The service as one player on one machine needs it: answers what the game asks from the tables and the save, in the
/// same words as a service far away. Another operation is another line in <see cref="operations"/>.
/// </summary>
public sealed partial class LocalService : IServiceTransport
{
    public const string Address = "device://service";

    private const int UnknownOperation = 501;

    /// <summary>
    /// Keys are matched exactly, case included, as verb, space and path without the api prefix.
    /// </summary>
    private readonly Dictionary<string, Func<Values, object?>> operations;

    /// <summary>
    /// A handler that returns null still succeeds: the caller gets an answer whose data is null.
    /// </summary>
    public LocalService() => operations = new()
    {
        ["GET /game/version"] = _ => new WSCheckVersionResponse { api = $"{Address}/api" },
        ["GET /game"] = _ => new WSLeagueLeaderboardResponse { timeLeft = SecondsLeft(), end = LeaderboardDataV2.EndOfSeason() },
        ["GET /league"] = _ => League(),
        ["GET /league/checkban"] = asked => new WSCheckBanResponse { player = new() { device = asked["device"] } },
        ["GET /game/league"] = _ => new WSLeagueSeasonPrizeResponse(),
        ["GET /game/reward"] = asked => new WSLeagueRewardResponse { version = int.Parse(asked["version"], CultureInfo.InvariantCulture) },
        ["POST /game"] = _ => null,
        ["POST /user/login"] = _ => new WSLoginResponse(),
        ["POST /user/facebook"] = _ => null,
        ["GET /announcement"] = _ => new WSAnnouncementResponse { announcement = RemoteTables.Get<List<WSAnnouncement>>(FirebaseRemoteConfigKey.kAnnouncements) },
        ["POST /frame/hire"] = asked => Sell(asked, frame => frame.hirePrice),
        ["POST /frame/buy"] = asked => Sell(asked, frame => frame.buyPrice),
        ["POST /frame/hang"] = _ => null,
        ["POST /frame/unhang"] = _ => null,
        ["POST /glimmerkin/reroll"] = Reroll,
    };

    public Task<string> Send(ServiceRequest request, CancellationToken abort)
    {
        var address = new Uri(request.Address);
        string operation = $"{(request.Form == null ? "GET" : "POST")} {address.AbsolutePath.Replace("/api/", "/", StringComparison.Ordinal)}";
        try
        {
            // The handler runs to its end before the task is made, so whatever it throws lands in
            // the catches below.
            return Task.FromResult(operations.TryGetValue(operation, out var answer)
                ? GameJson.Write(new Answer(answer(new(address, request.Form))))
                : GameJson.Write(new Refusal(UnknownOperation)));
        }
        catch (ServiceRefusal refusal)
        {
            return Task.FromResult(GameJson.Write(new Refusal(refusal.Code)));
        }
        catch (Exception error)
        {
            // A reward request without a version ends here: the missing value reads as "", which
            // int.Parse rejects.
            World.Current.Log.Error($"The game cannot answer {operation}", error);
            return Task.FromException<string>(error);
        }
    }

    /// <summary>A week is named by the number of its season.</summary>
    private static WSLeagueLeaderboardV2Response League()
    {
        // With a first end of 1000, a season length of 100 and a current end of 1300, the id is
        // "3". It changes only when the end of the season moves.
        long end = LeaderboardDataV2.EndOfSeason();
        return new()
        {
            leagueId = FormattableString.Invariant($"{(end - LeaderboardDataV2.startEndTime) / LeaderboardDataV2.offsetEndTime}"),
            timeLeft = SecondsLeft(),
            end = end,
        };
    }

    /// <summary>
    /// The cast drops the fraction: 59.9 seconds left are told as 59.
    /// </summary>
    private static int SecondsLeft() => (int)(DateTimeOffset.FromUnixTimeSeconds(LeaderboardDataV2.EndOfSeason()).UtcDateTime - DateTimeHelper.Instance.UniversalNow).TotalSeconds;

    private sealed record Answer(object? data)
    {
        public int s => 200;
    }

    /// <summary>
    /// Shared by refusals of handlers and by unknown operations; only the code tells them apart.
    /// </summary>
    private sealed record Refusal(int code)
    {
        public int s => 500;
    }

    /// <summary>The code is the player's: the texts stand in text/Error.json.</summary>
    private sealed class ServiceRefusal(int code) : Exception
    {
        public int Code => code;
    }

    /// <summary>What the address and the form say.</summary>
    private sealed class Values
    {
        private readonly Dictionary<string, string> values = [];

        public Values(Uri address, IEnumerable<KeyValuePair<string, string>>? form)
        {
            foreach (string part in address.Query.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
            {
                // Splits at the first equals sign only, so a value may contain more of them. A
                // part without one gives a single piece, and its name then serves as its value
                // too.
                string[] pair = part.Split('=', 2);
                values[pair[0]] = Uri.UnescapeDataString(pair[^1]);
            }
            // Form values come second and replace query values of the same name. They are taken as
            // they are, without unescaping.
            foreach (var (name, value) in form ?? [])
                values[name] = value;
        }

        /// <summary>
        /// A name that was not sent reads as "", so handlers can't tell it from one sent empty.
        /// </summary>
        public string this[string name] => values.GetValueOrDefault(name, "");
    }
}
