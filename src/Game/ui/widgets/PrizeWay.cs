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
    private int shownRound;

    /// <summary>What stands here once the former round has run full.</summary>
    private (IReadOnlyList<Prize> Prizes, float Reached)? next;

    /// <summary>A press on a prize that is ready, by its place.</summary>
    public Action<int>? Claimed;

    public IReadOnlyList<PrizeStep> Steps => steps;

    /// <summary>Something that has come still runs in.</summary>
    public bool IsFilling => filling.IsRunning;

    /// <param name="round">Rises when the way is full and begins anew with other prizes.</param>
    public void Show(IReadOnlyList<Prize> prizes, float reached, int round = 0)
    {
        bool isNewRound = shown >= 0 && round > shownRound;
        shownRound = round;
        if (isNewRound || next != null)
        {
            next = (prizes, reached);
            if (isNewRound)
                Run(shown, needs[^1], BeginAnew);
            return;
        }
        float from = shown;
        bool areSame = Lay(prizes);
        shown = reached;
        if (from >= 0 && (from != reached || !areSame))
            Run(areSame ? from : 0, reached);
        else if (!filling.IsRunning)
            Tell(reached);
    }

    protected override void OnDisabled()
    {
        filling.Kill();
        (shown, next) = (-1, null);
    }

    /// <summary>False for other prizes than those before.</summary>
    private bool Lay(IReadOnlyList<Prize> prizes)
    {
        steps.Show(prizes.Count, prefab, holder, (step, i) =>
        {
            step.Object.Frame!.X = holder.Frame!.Width * Place(i, prizes.Count);
            float room = holder.Frame.Width * Place(0, prizes.Count);
            step.Object.LocalScale = new(Math.Min(room / LeastRoom, 1));
            step.Show(prizes[i], () => Claimed?.Invoke(i), Math.Max(room, LeastRoom));
        });
        List<float> wanted = [.. prizes.Select(prize => prize.Need)];
        bool areSame = needs.SequenceEqual(wanted);
        needs = wanted;
        return areSame;
    }

    private void BeginAnew()
    {
        if (next is not { } begun)
            return;
        next = null;
        Lay(begun.Prizes);
        shown = begun.Reached;
        Run(0, begun.Reached);
    }

    /// <summary>What comes while the player looks on runs in, and prizes that it reaches beat.</summary>
    private void Run(float from, float reached, Action? then = null)
    {
        filling.Kill();
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.soundProgress);
        filling = Tween.Sequence().InRealTime().LinkTo(this)
            .Append(Tween.Value(from, reached, TimeToFill, Tell).Eased(Ease.OutQuad))
            .Append(() => Beat(from, reached))
            .Interval(needs.Exists(need => need > from && need <= reached) ? PrizeStep.TimeToBeat : 0);
        if (then != null)
            filling.OnComplete(then);
    }

    private void Beat(float from, float reached)
    {
        for (int i = 0; i < needs.Count; i++)
        {
            if (needs[i] > from && needs[i] <= reached)
                steps[i].Beat();
        }
    }

    private void Tell(float reached)
    {
        bar.NormalizedValue = Fill(needs, reached);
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
    /// <summary>Seconds of all its beats.</summary>
    internal const float TimeToBeat = 2 * Beats * TimeOfBeat;

    private const int Beats = 3;
    private const float TimeOfBeat = 0.15f;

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

    /// <summary>The player has come so far.</summary>
    public void Beat()
    {
        Tween.KillAll(prize.Object, complete: true);
        Tween.Scale(prize.Object, 1.2f, TimeOfBeat).Eased(Ease.InOutQuart).PingPong(Beats).InRealTime();
    }
}
