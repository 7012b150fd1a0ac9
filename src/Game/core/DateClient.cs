using System.Collections.Concurrent;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Cindertide.Game;

/// <summary>
/// Asks sites for the date, and for nothing else: a device whose own date is wrong takes every certificate for expired, or for one of
/// the future, so those that are right but for their time are believed here when the date that comes with them lies within it.
/// </summary>
public sealed class DateClient(HttpMessageHandler sites) : HttpClient(sites)
{
    public DateClient() : this(Sites(null))
    {
    }

    /// <param name="trust">Null for what this device trusts.</param>
    internal static HttpMessageHandler Sites(X509ChainPolicy? trust) => new DatedSites(trust);

    private sealed class DatedSites : DelegatingHandler
    {
        /// <summary>By hosts: from when until when their certificates hold, where this device takes them for out of date.</summary>
        private readonly ConcurrentDictionary<string, (DateTime From, DateTime Until)> terms = [];

        public DatedSites(X509ChainPolicy? trust) => InnerHandler = new SocketsHttpHandler
        {
            SslOptions = new() { CertificateChainPolicy = trust, RemoteCertificateValidationCallback = (line, _, chain, errors) => IsRight((SslStream)line, chain, errors) },
        };

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var reply = await base.SendAsync(request, cancellationToken);
            if (terms.TryGetValue(request.RequestUri!.IdnHost, out var term) && (reply.Headers.Date is not { } date || date < term.From || date > term.Until))
            {
                reply.Dispose();
                throw new HttpRequestException($"{request.RequestUri.Host} tells a date that its certificate does not hold for.");
            }
            return reply;
        }

        private bool IsRight(SslStream line, X509Chain? chain, SslPolicyErrors errors)
        {
            if (errors == SslPolicyErrors.None)
                return true;
            if (errors != SslPolicyErrors.RemoteCertificateChainErrors || chain is not { ChainStatus.Length: > 0 } || chain.ChainStatus.Any(static fault => fault.Status != X509ChainStatusFlags.NotTimeValid))
                return false;
            terms[line.TargetHostName] = (chain.ChainElements.Max(static link => link.Certificate.NotBefore), chain.ChainElements.Min(static link => link.Certificate.NotAfter));
            return true;
        }
    }
}
