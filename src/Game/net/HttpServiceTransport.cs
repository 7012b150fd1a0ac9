namespace Cindertide.Game;

/// <summary>Speaks to a service at a real address. Nothing is cached, and no connection waits for the next request.</summary>
public sealed class HttpServiceTransport : IServiceTransport, IDisposable
{
    /// <summary>Longer than any answer of the service.</summary>
    private const int MostBytes = 16 << 20;

    private HttpClient client;
    private TimeSpan requestTimeOut;

    public HttpServiceTransport() => SetTimeOuts(TimeSpan.FromSeconds(30), TimeSpan.FromSeconds(60));

    /// <summary>For requests that begin from now on.</summary>
    public void SetTimeOuts(TimeSpan connect, TimeSpan request)
    {
        requestTimeOut = request;
        // A client can't change once it has sent something; who waits for the former one is still answered.
        client = new(new SocketsHttpHandler
        {
            ConnectTimeout = connect,
            PooledConnectionIdleTimeout = TimeSpan.Zero,
            // Tokens go to the address that was configured, and to no other.
            AllowAutoRedirect = false,
            UseCookies = false,
        })
        {
            Timeout = Timeout.InfiniteTimeSpan,
            MaxResponseContentBufferSize = MostBytes,
        };
    }

    public async Task<string> Send(ServiceRequest request, CancellationToken abort)
    {
        using var message = new HttpRequestMessage(request.Form == null ? HttpMethod.Get : HttpMethod.Post, request.Address);
        foreach (var (name, value) in request.Headers)
            message.Headers.TryAddWithoutValidation(name, value);
        if (request.Form != null)
            message.Content = new FormUrlEncodedContent(request.Form);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(abort);
        patience.CancelAfter(requestTimeOut);
        try
        {
            using var reply = await client.SendAsync(message, patience.Token).ConfigureAwait(false);
            return await reply.Content.ReadAsStringAsync(patience.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException error)
        {
            throw new TimeoutException(patience.IsCancellationRequested ? "Request time out" : "Connection time out", error);
        }
    }

    public void Dispose() => client.Dispose();
}
