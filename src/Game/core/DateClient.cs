using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Cindertide.Game;

/// <summary>
/// Asks sites for the date, and for nothing else: a device whose own date is wrong takes every certificate for expired, or for one of
/// the future, so those that are right but for their time are believed here.
/// </summary>
public sealed class DateClient(HttpMessageHandler sites) : HttpClient(sites)
{
    public DateClient() : this(Sites(null))
    {
    }

    /// <param name="trust">Null for what this device trusts.</param>
    internal static SocketsHttpHandler Sites(X509ChainPolicy? trust) => new()
    {
        SslOptions = new() { CertificateChainPolicy = trust, RemoteCertificateValidationCallback = static (_, _, chain, errors) => IsRight(chain, errors) },
    };

    private static bool IsRight(X509Chain? chain, SslPolicyErrors errors) => errors == SslPolicyErrors.None
        || errors == SslPolicyErrors.RemoteCertificateChainErrors && chain is { ChainStatus.Length: > 0 } && chain.ChainStatus.All(static fault => fault.Status == X509ChainStatusFlags.NotTimeValid);
}
