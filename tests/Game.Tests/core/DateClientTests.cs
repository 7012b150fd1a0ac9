/*
 * Sets up a small TLS site on this machine and asks it for the date through DateClient. Each case
 * issues a certificate from a home-made authority, starts Answer to serve one caller, and then
 * sends a HEAD request that should either bring the date or fail.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Cindertide.Game.Tests;

/// <summary>A site that is asked by a device whose date is wrong by years: its certificate seems to be out of force.</summary>
public sealed class DateClientTests : IDisposable
{
    /// <summary>
    /// One moment for all offsets, so that midnight passing during a test cannot shift the days
    /// compared.
    /// </summary>
    private static readonly DateTimeOffset now = DateTimeOffset.UtcNow;

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly X509Certificate2 authority = Authority("An authority");

    public DateClientTests() => listener.Start();

    public void Dispose()
    {
        listener.Dispose();
        authority.Dispose();
    }

    /// <summary>
    /// A certificate lasts 90 days from its first number on. One from day -900 ended at -810: told
    /// day -850 it fits and is believed, told day 0 it does not. A wrong site name or an unknown
    /// authority is refused even when the date fits.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, "localhost", true, true)]
    [InlineData(-900, -850, "localhost", true, true)]
    [InlineData(900, 950, "localhost", true, true)]
    [InlineData(-900, 0, "localhost", true, false)]
    [InlineData(-900, -850, "elsewhere.test", true, false)]
    [InlineData(-900, -850, "localhost", false, false)]
    public async Task ADateIsBelievedWhateverDayThisDeviceHas(int validSince, int told, string site, bool isTrusted, bool isBelieved)
    {
        using var key = RSA.Create(2048);
        var names = new SubjectAlternativeNameBuilder();
        names.AddDnsName(site);
        var wish = new CertificateRequest($"CN={site}", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        wish.CertificateExtensions.Add(names.Build());
        using var signed = wish.Create(authority, now.AddDays(validSince), now.AddDays(validSince + 90), [1, 2, 3]);
        using var owned = signed.CopyWithPrivateKey(key);
        // Exported and loaded again because TLS on Windows cannot serve with a key that exists
        // only in memory.
        using var certificate = X509CertificateLoader.LoadPkcs12(owned.Export(X509ContentType.Pkcs12), null);
        // Not awaited yet, since it has to listen while the client asks; awaiting it at the end
        // brings out its own failures.
        var answer = Answer(certificate, now.AddDays(told));

        using var stranger = Authority("Another one");
        // Only the root added below counts, not those of the machine, and revocation is not asked
        // for, as this authority publishes none.
        var trust = new X509ChainPolicy { TrustMode = X509ChainTrustMode.CustomRootTrust, RevocationMode = X509RevocationMode.NoCheck };
        trust.CustomTrustStore.Add(isTrusted ? authority : stranger);
        using var client = new DateClient(DateClient.Sites(trust));
        using var question = new HttpRequestMessage(HttpMethod.Head, $"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}");
        if (isBelieved)
        {
            using var reply = await client.SendAsync(question);
            Assert.Equal(now.AddDays(told).Date, reply.Headers.Date?.Date);
        }
        else
            await Assert.ThrowsAsync<HttpRequestException>(() => client.SendAsync(question));
        await answer;
    }

    private static X509Certificate2 Authority(string name)
    {
        using var key = RSA.Create(2048);
        var wish = new CertificateRequest($"CN={name}", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        wish.CertificateExtensions.Add(new X509BasicConstraintsExtension(certificateAuthority: true, false, 0, critical: true));
        // Five years each way enclose the furthest certificate, which ends at day 990; one
        // reaching beyond its issuer could not be made.
        return wish.CreateSelfSigned(now.AddYears(-5), now.AddYears(5));
    }

    private async Task Answer(X509Certificate2 certificate, DateTimeOffset date)
    {
        using var caller = await listener.AcceptTcpClientAsync();
        await using var line = new SslStream(caller.GetStream());
        try
        {
            await line.AuthenticateAsServerAsync(certificate);
            // Waits for the question before answering. A caller who refuses the certificate may
            // show it only here, after the server's side of the handshake is done, so the handler
            // below covers both steps.
            await line.ReadAtLeastAsync(new byte[1024], 1);
            await line.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nDate: {date:R}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"));
        }
        catch (Exception error) when (error is IOException or System.Security.Authentication.AuthenticationException)
        {
            // The caller did not believe it, and has hung up.
        }
    }
}
