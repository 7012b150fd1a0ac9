namespace Cindertide.Game;

/// <summary>A request as it goes to the service.</summary>
/// <param name="Form">Null for a request that only reads.</param>
public sealed record ServiceRequest(string Address, IReadOnlyList<KeyValuePair<string, string>> Headers, IReadOnlyList<KeyValuePair<string, string>>? Form)
{
    /// <summary>For the log: what follows can name a player or hold a token.</summary>
    public string Path => PathOf(Address);

    public static string PathOf(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri.AbsolutePath : "(no address)";
}

/// <summary>Carries requests to the service and brings its answers.</summary>
public interface IServiceTransport
{
    /// <summary>The answer's text, whatever its status. Ends in any case: throws when no answer comes in time.</summary>
    Task<string> Send(ServiceRequest request, CancellationToken abort);
}

/// <summary>A request under way.</summary>
public sealed class ServiceCall
{
    private readonly CancellationTokenSource abort = new();

    public bool IsDone { get; internal set; }

    internal CancellationToken Aborted => abort.Token;

    /// <summary>Nobody is called back.</summary>
    public void Abort()
    {
        IsDone = true;
        abort.Cancel();
    }
}
