/*
 * Answers HTTP requests on a free local port with the bytes a test chooses, and keeps what was
 * asked. Listen accepts connections until Dispose closes the listener, and Serve handles each on
 * its own, so one left hanging does not hold up the rest.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Cindertide.Game.Tests;

/// <summary>A service on this machine that answers as a test tells it, also badly.</summary>
internal sealed class LoopbackServer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly List<Request> requests = [];

    public LoopbackServer()
    {
        listener.Start();
        // The system picks the port when the listener starts, so the address cannot be read
        // earlier.
        Address = $"http://{listener.LocalEndpoint}";
        _ = Task.Run(Listen);
    }

    public sealed record Request(string Method, string Target, IReadOnlyDictionary<string, string> Headers, string Body);

    public string Address { get; }

    /// <summary>The next answers' bytes; null hangs up without one.</summary>
    public Func<Request, byte[]> Answer { get; set; } = _ => null;

    /// <summary>Takes requests and never answers.</summary>
    public bool IsSilent { get; set; }

    public IReadOnlyList<Request> Requests
    {
        get
        {
            // Requests are added on other threads while a test reads, so the caller gets a copy
            // made under the lock.
            lock (requests)
                return [.. requests];
        }
    }

    public static byte[] Page(string text, string status = "200 OK") => Page(Encoding.UTF8.GetBytes(text), status);

    public static byte[] Page(byte[] body, string status = "200 OK") =>
        [.. Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"), .. body];

    public void Dispose() => listener.Dispose();

    private async Task Listen()
    {
        try
        {
            while (true)
                _ = Serve(await listener.AcceptTcpClientAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    private async Task Serve(TcpClient client)
    {
        using (client)
        {
            var stream = client.GetStream();
            using var reader = new StreamReader(stream, Encoding.ASCII);
            string[] first = (await reader.ReadLineAsync() ?? "").Split(' ');
            // A connection closed without a request line is not recorded.
            if (first.Length < 2)
                return;
            var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
            // An empty line ends the headers. Each is cut at its first colon, so a value may
            // contain more of them.
            while (await reader.ReadLineAsync() is { Length: > 0 } line)
                headers[line[..line.IndexOf(':')]] = line[(line.IndexOf(':') + 1)..].Trim();
            // The length is in bytes, and ASCII makes one character of each, so the count fits
            // even where a character is not readable.
            char[] body = new char[int.Parse(headers.GetValueOrDefault("Content-Length", "0"))];
            // Asked for nothing, the reader would wait for more.
            if (body.Length > 0)
                await reader.ReadBlockAsync(body);
            var request = new Request(first[0], first[1], headers, new(body));
            // Recorded before any answer, so a test can see a request that is still waiting for
            // one.
            lock (requests)
                requests.Add(request);
            if (IsSilent)
                await Task.Delay(Timeout.Infinite);
            // Without an answer the method ends here, and disposing the client closes the
            // connection.
            if (Answer(request) is { } answer)
                await stream.WriteAsync(answer);
        }
    }
}
