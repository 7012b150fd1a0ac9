/*
 * Carries a request from GetWS or PostWS to the caller's callback. Both pack their arguments into
 * an Exchange, which Send completes with token and time and hands to a transport. The Await
 * routine polls the transport's task frame by frame, then gives Judge either the answer that
 * ReadAnswer parsed or an error in its place. Judge turns the data into the caller's type and ends
 * in Exchange.Finish, unless the general error check takes over. These steps share Call.IsDone,
 * which keeps the callback from running twice.
 */
using System.Collections;
using System.Text.Json;
using Cindertide.Engine;

namespace Cindertide.Game;

// The frame of all requests that leave this class.
public partial class WebserviceHelper
{
    /// <summary>No answer came.</summary>
    public static readonly WSError nullResponseError = new(Constant.kErrorCodeCantConnectToServer);

    /// <summary>An answer came that cannot be read.</summary>
    public static readonly WSError serverResponseError = new(Constant.kErrorCodeServerError);

    private const int InvalidSession = 1001, InvalidSignIn = 1101, InvalidRequest = 8002, Misunderstood = 501, UnderRepair = 9000;

    /// <summary>Old services write some numbers of items in these ways.</summary>
    private static readonly (string Sent, string Meant)[] repairs = [("\"quantity\":null", "\"quantity\":1"), ("\"infoId\":\"300\"", "\"infoId\":300"), ("\"infoId\":null", "\"infoId\":0")];

    /// <summary>Reads from the service.</summary>
    /// <param name="enableRetry">Without an answer the player is asked whether to try again.</param>
    /// <param name="handleDefaultError">Errors that end the session lead to the login in place of a call back.</param>
    /// <param name="accessToken">In place of the player's own.</param>
    public ServiceCall GetWS<T>(string uri, ServiceAnswer<T> onFinished, bool enableRetry = false, bool handleDefaultError = false, string? accessToken = null) where T : WSBaseDataResponse =>
        Send(new Exchange<T>(uri, null, onFinished, enableRetry, handleDefaultError, accessToken));

    /// <summary>Sends a form. For the other arguments see <see cref="GetWS"/>.</summary>
    public ServiceCall PostWS<T>(string uri, List<KeyValuePair<string, string>> fields, ServiceAnswer<T>? onFinished,
        bool enableRetry = false, bool handleDefaultError = false, string? accessToken = null) where T : WSBaseDataResponse =>
        Send(new Exchange<T>(uri, fields ?? [], onFinished, enableRetry, handleDefaultError, accessToken));

    /// <summary>One value of an address: no id or text can add another.</summary>
    private static string Query(string name, string value) => $"{name}={Uri.EscapeDataString(value ?? "")}";

    private ServiceCall Send<T>(Exchange<T> exchange) where T : WSBaseDataResponse
    {
        string kind = exchange.Form == null ? "GetWS" : "PostWS";
        World.Current.Log.Info($"{kind}: {ServiceRequest.PathOf(exchange.Address)}");
        // Only null falls back to the player's token. An empty string counts as given: it yields
        // no accessToken header, yet a form still carries the empty field.
        string? token = exchange.Token ?? accessToken;
        // A read gets the current ticks as "?t=", or "&t=" after an existing query, so reads at
        // different times differ in address. A form gets the token as a field besides the header.
        if (exchange.Form == null)
            exchange.Address += FormattableString.Invariant($"{(exchange.Address.Contains('?') ? '&' : '?')}t={DateTimeHelper.Instance.GetTimeNow().Ticks}");
        else if (token != null)
            exchange.Form.Add(new("accessToken", token));
        var headers = new List<KeyValuePair<string, string>>();
        foreach (var (name, value) in new[] { ("accessToken", token), ("server", server), ("qv", qv), ("hl", Terms.Language) })
        {
            // Before the login accessToken and qv are null, and server starts empty; such headers
            // are left out, not sent blank.
            if (!string.IsNullOrEmpty(value))
                headers.Add(new(name, value));
        }
        // A registered transport wins over both others. Otherwise the address decides anew for
        // each request, because serviceBaseURL can change while the game runs.
        var transport = World.Current.Find<IServiceTransport>()
            ?? (exchange.Address.StartsWith(LocalService.Address, StringComparison.Ordinal) ? World.Current.Get<LocalService>() : World.Current.Get<HttpServiceTransport>());
        World.Current.Routines.Start(Await(exchange, transport.Send(new(exchange.Address, headers, exchange.Form), exchange.Call.Aborted)));
        return exchange.Call;
    }

    private IEnumerator Await<T>(Exchange<T> exchange, Task<string> reply) where T : WSBaseDataResponse
    {
        // At least a frame, as with a service far away: whoever asks has the handle before the answer.
        do
            yield return null;
        while (!reply.IsCompleted);
        // A call that is already done drops its reply here: no parsing, no callback and no
        // question about a retry.
        if (exchange.Call.IsDone)
            yield break;
        // Failed and cancelled tasks both fall through to the branches below. A cancelled one has
        // no Exception, hence the null checks there.
        if (reply.IsCompletedSuccessfully)
            Judge(exchange, ReadAnswer(exchange, reply.Result));
        else if (exchange.EnableRetry)
            AskToTryAgain(exchange);
        else
            Judge(exchange, NoAnswer(exchange, reply.Exception?.InnerException));
    }

    private static WSRootResponse NoAnswer<T>(Exchange<T> exchange, Exception? error) where T : WSBaseDataResponse
    {
        LogError(exchange.Address, $"no answer: {error?.Message}");
        ApplicationManager.LogEvent("bug_9001_connection_error");
        return new() { error = nullResponseError };
    }

    /// <summary>
    /// Repairs touch only reads, which have no form, and work on the raw text before parsing. They
    /// match exactly: "infoId":"300" becomes "infoId":300, while "infoId":"3001" or a space after
    /// the colon stays as it was.
    /// </summary>
    private static WSRootResponse ReadAnswer<T>(Exchange<T> exchange, string text) where T : WSBaseDataResponse
    {
        try
        {
            if (exchange.Form == null)
                text = repairs.Aggregate(text, (repaired, repair) => repaired.Replace(repair.Sent, repair.Meant, StringComparison.Ordinal));
            return WSRootResponse.Read(text);
        }
        catch (JsonException error)
        {
            LogError(exchange.Address, $"the answer is not valid: {error.Message}");
            ApplicationManager.LogEvent("bug_9002_server_error");
            return new() { error = serverResponseError };
        }
    }

    private static void Judge<T>(Exchange<T> exchange, WSRootResponse answer) where T : WSBaseDataResponse
    {
        T? reply;
        try
        {
            // Runs for answers with an error too. If the data does not fit, serverResponseError
            // replaces whatever error the answer held.
            reply = answer.Parse<T>();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or NotSupportedException or FormatException)
        {
            LogError(exchange.Address, $"the data does not fit: {error.Message}");
            ApplicationManager.LogEvent("bug_9003_data_error");
            // Here the caller is answered before the general check, so the check's result is not
            // needed; further down the check comes first and can suppress the callback.
            exchange.Finish(false, serverResponseError, null);
            if (exchange.HandleDefaultError)
                CheckValidForGeneralError(new() { error = serverResponseError });
            return;
        }
        if (answer.error?.code is InvalidRequest or Misunderstood)
            LogError(exchange.Address, "invalid request");
        // False means that the general handling has taken the error over. The call is then marked
        // done without a callback.
        if (exchange.HandleDefaultError && !CheckValidForGeneralError(answer))
        {
            exchange.Call.IsDone = true;
            return;
        }
        // The flag belongs to the root answer, so it is copied before the callback, where the
        // caller sees only the reply.
        reply!.isLoadedFromCache = answer.isLoadedFromCache;
        exchange.Finish(answer.IsSuccess, answer.error, reply);
    }

    /// <summary>Names the operation only: addresses, forms and answers hold tokens and ids.</summary>
    private static void LogError(string address, string what) => World.Current.Log.Warning($"{ServiceRequest.PathOf(address)}: {what}");

    /// <summary>A request with everything that is needed to send it again.</summary>
    private sealed class Exchange<T>(string address, List<KeyValuePair<string, string>>? form, ServiceAnswer<T>? onFinished,
        bool enableRetry, bool handleDefaultError, string? token) where T : WSBaseDataResponse
    {
        public readonly ServiceCall Call = new();
        /// <summary>
        /// Null marks a read, and Send and ReadAnswer branch on it. PostWS therefore turns a
        /// missing list into an empty one.
        /// </summary>
        public readonly List<KeyValuePair<string, string>>? Form = form;
        public readonly bool EnableRetry = enableRetry;
        public string Address = address;
        public bool HandleDefaultError = handleDefaultError;
        public string? Token = token;

        public void Finish(bool isSuccess, WSError? error, T? reply)
        {
            if (Call.IsDone)
                return;
            // Set before the callback, so code that runs inside it already finds the call done.
            Call.IsDone = true;
            // An exception from the callback is logged and goes no further, so Judge can still run
            // its general check afterwards.
            try
            {
                onFinished?.Invoke(isSuccess, error, reply);
            }
            catch (Exception fault)
            {
                World.Current.Log.Error($"{ServiceRequest.PathOf(Address)}: whoever asked failed", fault);
            }
        }
    }
}
