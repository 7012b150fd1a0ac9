using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Now and then a line crosses the fireworks' sky: who of the people that one meets on the way dreams of the great prize.</summary>
public sealed class Event_Firework_BroadcastCreator : Component
{
    /// <summary>Seconds from one line to the next.</summary>
    private const float MinDelayShowTime = 30, MaxDelayShowTime = 90;

    /// <summary>Between two looks at the clock.</summary>
    private const float Pause = 10;

    private const float Fade = 0.3f;
    private const int Crossings = 2;

    /// <summary>Shared by all visits, so that nobody is heard twice in a row.</summary>
    private sealed class News
    {
        public double Next = double.NegativeInfinity;
        public List<string> Names = [];
    }

    private Text broadCastText;

    /// <summary>Seconds for the way across.</summary>
    private float flyTime = 9;

    /// <summary>Of the way, from the middle to either side.</summary>
    private float halfWay = 760;

    private static MetaEvent_FireworksData? Fireworks => DataManager.Instance.metaEvent_Fireworks;

    private bool isDue;

    /// <summary>The next line comes now.</summary>
    public void CreatePodCast() => isDue = true;

    protected override void OnEnabled()
    {
        isDue = false;
        Object.GetOrAdd<CanvasGroup>().Alpha = 0;
        var news = World.Get<News>();
        if (Time.RealNow > news.Next)
            news.Next = Time.RealNow + World.Random.Range(5, 30);
        StartRoutine(Watch());
    }

    private IEnumerator Watch()
    {
        double look = 0;
        while (true)
        {
            // Newcomers have enough to read.
            if (isDue || Time.RealNow >= look && Fireworks is { givedFirstReward: true } && Time.RealNow > World.Get<News>().Next)
            {
                isDue = false;
                yield return StartRoutine(Tell());
            }
            if (Time.RealNow >= look)
                look = Time.RealNow + Pause;
            yield return null;
        }
    }

    private IEnumerator Tell()
    {
        var news = World.Get<News>();
        news.Next = Time.RealNow + World.Random.Range(MinDelayShowTime, MaxDelayShowTime);
        if (news.Names.Count == 0)
            news.Names = [.. Assets.Load<DialogueSheet>("dialogues")!.speakers.Values.Select(speaker => speaker.name)];
        string name = World.Random.Pick(news.Names);
        news.Names.Remove(name);
        broadCastText.Content = FBUtils.SafeStringFormat(Terms.Get("UI/GachaBroadcast"), Markup.Coloured(Terms.Get(name), "#63F7FF"),
            Markup.Coloured(Fireworks!.MainName, "#FFF355"));
        var group = Object.GetOrAdd<CanvasGroup>();
        Tween.Value(0, 1, Fade, alpha => group.Alpha = alpha).InRealTime().LinkTo(this);
        var line = broadCastText.Object;
        for (int i = 0; i < Crossings; i++)
        {
            line.LocalPosition = new(halfWay, 0);
            Tween.MoveLocal(line, new(-halfWay, 0), flyTime).Eased(Ease.Linear).InRealTime();
            yield return Wait.RealSeconds(flyTime + Fade);
        }
        Tween.Value(1, 0, Fade, alpha => group.Alpha = alpha).InRealTime().LinkTo(this);
    }
}
