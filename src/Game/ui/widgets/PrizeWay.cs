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

    private Slider bar;
    private SceneObject holder;
    private Template prefab;
    private List<PrizeStep> steps = [];

    /// <summary>A press on a prize that is ready, by its place.</summary>
    public Action<int>? Claimed;

    public IReadOnlyList<PrizeStep> Steps => steps;

    public void Show(IReadOnlyList<Prize> prizes, float reached)
    {
        steps.Show(prizes.Count, prefab, holder, (step, i) =>
        {
            step.Object.Frame!.X = holder.Frame!.Width * Place(i, prizes.Count);
            step.Show(prizes[i], () => Claimed?.Invoke(i), holder.Frame.Width * Place(0, prizes.Count));
        });
        bar.NormalizedValue = Fill([.. prizes.Select(prize => prize.Need)], reached);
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
