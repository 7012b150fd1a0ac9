using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Somebody who waits for a picture, and is told null when none can be had.</summary>
public sealed record WebserviceImageCallbackItem(object? target, string imageUrl, Action<Picture?> callback);

/// <summary>
/// Brings pictures from the web, each once in a run however many rows of a list want it. Addresses come from other
/// players: only pictures of a sensible size are taken, and only from the web.
/// </summary>
public sealed class WebserviceImageLoader : IDisposable
{
    private const int MostBytes = 4 << 20, MostPixels = 2048;

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    private readonly Dictionary<string, Picture?> imageStore = [];
    private readonly List<WebserviceImageCallbackItem> callbacks = [];
    private readonly Dictionary<string, ServiceCall> currentLoadingImages = [];

    /// <summary>Windows draw pictures from files, anew whenever their size changes.</summary>
    private DirectoryInfo folder;

    /// <summary>Answers at once with a picture that is here already, and with null when there is none to be had.</summary>
    /// <returns>The request, when this call has started one.</returns>
    public ServiceCall? LoadImage(string uri, Action<Picture?> onFinished, object? target = null)
    {
        if (uri == null)
            return null;
        if (GetImageFromStore(uri) is { } known)
        {
            onFinished?.Invoke(known);
            return null;
        }
        SaveCallBack(uri, onFinished, target);
        if (currentLoadingImages.ContainsKey(uri))
            return null;
        var call = currentLoadingImages[uri] = new();
        World.Current.Routines.Start(Await(uri, call, Download(World.Current.Get<HttpClient>(), uri, call.Aborted)));
        return call;
    }

    public void StoreImage(string uri, Picture? image) => imageStore[uri] = image;

    public Picture? GetImageFromStore(string uri) => imageStore.GetValueOrDefault(uri);

    public void DeleteImage(string uri) => imageStore.Remove(uri);

    public void ClearStore() => imageStore.Clear();

    public void SaveCallBack(string uri, Action<Picture?> onFinished, object? target) => callbacks.Add(new(target, uri, onFinished));

    public void DeleteCallBack(string uri) => callbacks.RemoveAll(waiting => waiting.imageUrl == uri);

    /// <summary>For a row that shows somebody else before the picture came.</summary>
    public void DeleteCallBack(string uri, object target)
    {
        if (target != null)
            callbacks.RemoveAll(waiting => waiting.target == target && waiting.imageUrl == uri);
    }

    /// <summary>Whoever asks for another picture does not want the former one any more.</summary>
    public void DeleteCallBacksOf(object target) => callbacks.RemoveAll(waiting => waiting.target == target);

    public void InvokeCallBack(string uri, Picture? image)
    {
        var told = callbacks.FindAll(waiting => waiting.imageUrl == uri);
        DeleteCallBack(uri);
        foreach (var waiting in told)
        {
            try
            {
                waiting.callback?.Invoke(image);
            }
            catch (Exception error)
            {
                World.Current.Log.Error("Whoever waited for a picture failed", error);
            }
        }
    }

    /// <summary>Ends all requests; nobody is called.</summary>
    public void ClearCallback()
    {
        callbacks.Clear();
        foreach (var call in currentLoadingImages.Values)
            call.Abort();
        currentLoadingImages.Clear();
    }

    public void Dispose()
    {
        ClearCallback();
        try
        {
            folder?.Delete(recursive: true);
        }
        catch (IOException)
        {
            // Somebody looks at a picture at this moment; the system clears its temporary folder by itself.
        }
    }

    private static async Task<byte[]> Download(HttpClient client, string uri, CancellationToken abort)
    {
        if (!FBUtils.IsValidUrl(uri))
            throw new HttpRequestException("This is no address of the web");
        using var patient = CancellationTokenSource.CreateLinkedTokenSource(abort);
        patient.CancelAfter(patience);
        using var reply = await client.GetAsync(uri, HttpCompletionOption.ResponseHeadersRead, patient.Token).ConfigureAwait(false);
        reply.EnsureSuccessStatusCode();
        await using var body = await reply.Content.ReadAsStreamAsync(patient.Token).ConfigureAwait(false);
        byte[] content = new byte[MostBytes + 1];
        int length = await body.ReadAtLeastAsync(content, content.Length, throwOnEndOfStream: false, patient.Token).ConfigureAwait(false);
        return length <= MostBytes ? content[..length] : throw new HttpRequestException("The picture is too large");
    }

    private IEnumerator Await(string uri, ServiceCall call, Task<byte[]> download)
    {
        do
            yield return null;
        while (!download.IsCompleted);
        if (call.IsDone)
        {
            _ = download.Exception;
            yield break;
        }
        Picture? image = null;
        try
        {
            image = download.IsCompletedSuccessfully ? Keep(uri, download.Result) : throw download.Exception?.InnerException ?? new TimeoutException();
            StoreImage(uri, image);
        }
        catch (Exception error)
        {
            World.Current.Log.Warning($"Response is not valid: {error.Message}");
        }
        call.IsDone = true;
        currentLoadingImages.Remove(uri);
        InvokeCallBack(uri, image);
    }

    private Picture? Keep(string uri, byte[] content)
    {
        if (BitmapHeader.SizeOf(content) is not { X: > 0 and <= MostPixels, Y: > 0 and <= MostPixels })
            throw new FormatException("no picture of a sensible size");
        folder ??= Directory.CreateTempSubdirectory("cindertide-portraits-");
        string place = Path.Combine(folder.FullName, FBUtils.CalculateMD5(uri));
        File.WriteAllBytes(place + ".png", content);
        return World.Current.Find<PictureSource>()?.Get(place);
    }
}
