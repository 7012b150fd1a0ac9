using Cindertide.Engine;

namespace Cindertide.Game;

public enum PrizeState
{
    Ahead,
    Ready,
    Taken,
}

/// <param name="Need">How far the player has to come; rising from prize to prize.</param>
/// <param name="Words">Below it: the number, or what is missing.</param>
public sealed record Prize(float Need, List<WSRewardData> Rewards, PrizeState State, string Words);

/// <summary>Prizes along a bar. They stand in equal steps, however far they lie apart; the bar fills in proportion between them.</summary>
public sealed class PrizeWay : Component
{
    /// <summary>Of the way, so that the last prize still stands on it.</summary>
    private const float LastPlace = 0.943f;

    /// <summary>Seconds that the bar runs for what has come.</summary>
    private const float TimeToFill = 0.8f;

    /// <summary>Between two prizes; more than the way has room for stand closer.</summary>
    private const float LeastRoom = 88;

    private Slider bar;
    private SceneObject holder;
    private Template prefab;
    private List<PrizeStep> steps = [];

    /// <summary>How far the player has come, in numbers.</summary>
    private Text? txtReached;

    private Tween filling;
    private List<float> needs = [];
    private float shown = -1;

    /// <summary>A press on a prize that is ready, by its place.</summary>
    public Action<int>? Claimed;

    public IReadOnlyList<PrizeStep> Steps => steps;

    public void Show(IReadOnlyList<Prize> prizes, float reached)
    {
        steps.Show(prizes.Count, prefab, holder, (step, i) =>
        {
            step.Object.Frame!.X = holder.Frame!.Width * Place(i, prizes.Count);
            float room = holder.Frame.Width * Place(0, prizes.Count);
            step.Object.LocalScale = new(Math.Min(room / LeastRoom, 1));
            step.Show(prizes[i], () => Claimed?.Invoke(i), Math.Max(room, LeastRoom));
        });
        List<float> wanted = [.. prizes.Select(prize => prize.Need)];
        // Other prizes begin at the foot of the way, after the former ones have been filled.
        bool areSame = needs.SequenceEqual(wanted);
        needs = wanted;
        Run(areSame, reached);
    }

    protected override void OnDisabled() => shown = -1;

    /// <summary>What has come while the player looks on runs in; all else stands there at once.</summary>
    private void Run(bool areSame, float reached)
    {
        float from = shown, fill = Fill(needs, reached);
        shown = reached;
        if (from < 0 || from == reached && areSame)
        {
            if (!filling.IsRunning)
                Tell(reached, fill);
            return;
        }
        filling.Kill();
        if (!areSame)
            from = 0;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.soundProgress);
        filling = Tween.Value(from, reached, TimeToFill, now => Tell(now, Fill(needs, now))).Eased(Ease.OutQuad).InRealTime().LinkTo(this);
    }

    private void Tell(float reached, float fill)
    {
        bar.NormalizedValue = fill;
        txtReached?.Content = Markup.Number((int)reached);
    }

    /// <summary>How much of the bar is full: 0 to 1.</summary>
    public static float Fill(IReadOnlyList<float> needs, float reached)
    {
        int next = 0;
        while (next < needs.Count && needs[next] <= reached)
            next++;
        if (next == needs.Count)
            return needs.Count == 0 ? 0 : 1;
        float before = next > 0 ? needs[next - 1] : 0, from = next > 0 ? Place(next - 1, needs.Count) : 0;
        return from + (Place(next, needs.Count) - from) * Math.Max(reached - before, 0) / (needs[next] - before);
    }

    private static float Place(int step, int count) => LastPlace * (step + 1) / count;
}

public sealed class PrizeStep : Component
{
    /// <summary>That its words ever are.</summary>
    private const float Widest = 150;

    private PrizeCell prize;
    private Text txtNeed;
    private SceneObject badge, taken;

    /// <param name="room">From one prize to the next.</param>
    public void Show(Prize shown, Action onClaim, float room)
    {
        txtNeed.Object.Frame!.Width = Math.Min(room, Widest);
        prize.Show(shown.Rewards, shown.State == PrizeState.Ready ? onClaim : null);
        prize.Get<CanvasGroup>()!.Alpha = shown.State == PrizeState.Taken ? 0.45f : 1;
        (taken.Active, badge.Active) = (shown.State == PrizeState.Taken, shown.State == PrizeState.Ready);
        txtNeed.Content = shown.State == PrizeState.Ready ? Markup.Coloured(shown.Words, Markup.Gain) : shown.Words;
    }
}
