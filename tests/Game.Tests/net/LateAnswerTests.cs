/*
 * Checks that answers which come late or out of order do no harm to letters and weekly scores.
 * SlowService takes the place of the transport and keeps each request open in Asked until the test
 * picks one by its place and answers it. Answer then runs the world for some frames, so the game
 * can react and ask more before the next step.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A service far away answers when the player has gone on, and not in the order in which it was asked.</summary>
public sealed class LateAnswerTests : IDisposable
{
    private readonly World world = new(1);
    private readonly SlowService service = new();
    private DateTime now = new(2026, 3, 15, 23, 59, 0);

    public LateAnswerTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        world.Set<IServiceTransport>(service);
        DataManager.ResetToDefault();
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>Home asks for them each time, and a short battle is over sooner than a slow request.</summary>
    [Fact]
    public void LettersComeOnce()
    {
        LeagueRewards.Fetch();
        LeagueRewards.Fetch();
        // Both requests may have gone out with version 0, so the same prize can arrive twice and
        // must be kept once.
        while (service.Asked.Count > 0)
            Answer(0, service.Asked[0].Address.Contains("version=0", StringComparison.Ordinal)
                ? """{ "version": 1, "mails": [{ "id": "prize", "kind": 0, "reward": { "item": { "infoId": 1, "quantity": 5 } } }] }""" : """{ "version": 1 }""");
        Assert.Single(Save.mailBoxData.listMails, mail => mail.id == "prize");
    }

    [Fact]
    public void AnAnswerOfLastWeekEndsNoOther()
    {
        Ask();
        Answer(0, Week("old", 60));
        Ask();
        // The old week had 60 seconds left at 23:59, so at 00:01 it is over, while a request from
        // before is perhaps still open.
        now = now.AddMinutes(2);
        Ask();
        Answer(service.Asked.Count - 1, Week("new", 600_000));
        Save.bestScoreInWeek2 = 900;
        // The game may have aborted the older request, which takes it off the list; if not, its
        // answer arrives after that of the new week and must not reset the 900.
        if (service.Asked.Count > 0)
            Answer(0, Week("old", 60));
        Ask();
        Answer(0, Week("new", 600_000));
        Assert.Equal(900, Save.bestScoreInWeek2);

        // The end is reckoned from the moment of answering and in trusted time, so it agrees with
        // timeLeft.
        string Week(string id, int left) => $$"""{ "leagueId": "{{id}}", "timeLeft": {{left}}, "end": {{new DateTimeOffset(now.AddHours(4).AddSeconds(left), TimeSpan.Zero).ToUnixTimeSeconds()}} }""";
    }

    private static void Ask() => ApplicationManager.instance.CheckAndLoadLeaderboard(null);

    private void Answer(int place, string data)
    {
        var answer = service.Asked[place].Answer;
        // Taken off first, because the code that waits may run inside SetResult and change the
        // list.
        service.Asked.RemoveAt(place);
        answer.SetResult($$"""{ "s": 200, "data": {{data}} }""");
        world.Frames(60);
        // Who is banned is another question.
        foreach (var asked in service.Asked.FindAll(asked => asked.Address.Contains("checkban", StringComparison.Ordinal)))
        {
            service.Asked.Remove(asked);
            asked.Answer.SetResult("""{ "s": 200, "data": {} }""");
        }
        world.Frames(60);
    }

    private sealed class SlowService : IServiceTransport
    {
        public readonly List<(string Address, TaskCompletionSource<string> Answer)> Asked = [];

        public Task<string> Send(ServiceRequest request, CancellationToken abort)
        {
            var answer = new TaskCompletionSource<string>();
            var asked = (request.Address, answer);
            Asked.Add(asked);
            abort.Register(() => Asked.Remove(asked));
            return answer.Task;
        }
    }
}
