using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Asks a service outside of this machine for a sign of life. Without one in the world the game needs no network.</summary>
public interface IConnectionProbe
{
    Task<bool> Answers();
}

/// <summary>One of the sites that also tell the date, taken at random, answers with a header or does not.</summary>
public sealed class WebProbe : IConnectionProbe
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(3);

    public async Task<bool> Answers()
    {
        using var end = new CancellationTokenSource(patience);
        try
        {
            return await DateTimeHelper.AskForHeader(World.Current.Random.Pick(DateTimeHelper.TimeCheckUrls), end.Token) != null;
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException)
        {
            return false;
        }
    }
}

public static class CheckInternet
{
    private const float TimeOut = 4;

    /// <summary>Whether the world outside can be reached. Answers once, unless the object is gone before.</summary>
    public static void IsOnline(Component obj, Action<bool> onCompleteCheck) => obj.StartRoutine(Check(onCompleteCheck));

    private static IEnumerator Check(Action<bool> onCompleteCheck)
    {
        bool answers = true;
        if (World.Current.Find<IConnectionProbe>() is { } probe)
        {
            var task = probe.Answers();
            double end = Time.RealNow + TimeOut;
            while (!task.IsCompleted && Time.RealNow < end)
                yield return null;
            answers = task.IsCompletedSuccessfully && task.Result;
        }
        onCompleteCheck(answers);
    }
}
