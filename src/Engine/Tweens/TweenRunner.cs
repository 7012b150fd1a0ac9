namespace Cindertide.Engine;

/// <summary>Moves all tweens of a world, in the order in which they were made.</summary>
internal sealed class TweenRunner : WorldSystem
{
    private readonly List<TweenState> running = [];
    private readonly Stack<TweenState> pool = [];

    public override FramePhase Phase => FramePhase.Tweens;

    public override void Run()
    {
        long frame = World.Clock.FrameNumber;
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            var state = running[i];
            if (state.IsOver || state.IsPart || state.IsPaused || state.MadeInFrame >= frame && !state.WasInstant)
                continue;
            Guard(state, static state =>
            {
                if (state.HasLostTarget)
                    state.Abandon();
                else
                    state.Advance();
            });
        }
        Sweep();
    }

    public TweenState Rent(TweenKind kind, Pace pace)
    {
        if (!pool.TryPop(out var state))
            state = new TweenState(World);
        state.Reset(kind, pace);
        running.Add(state);
        return state;
    }

    public void KillAll(object target, bool complete)
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            if (!running[i].IsPart && running[i].Has(target))
                running[i].Kill(complete);
        }
    }

    public bool MovesAnythingOf(SceneObject pooled) => running.Exists(state => !state.IsOver && state.LifeHolder == pooled);

    private void Guard(TweenState state, Action<TweenState> step)
    {
        try
        {
            step(state);
        }
        catch (Exception error)
        {
            World.Log.Error("A tween failed", error);
            state.Abandon();
        }
    }

    private void Sweep()
    {
        int kept = 0;
        for (int i = 0; i < running.Count; i++)
        {
            var state = running[i];
            if (state.IsPart)
                continue;
            if (state.IsOver)
                state.Release(pool);
            else
                running[kept++] = state;
        }
        running.RemoveRange(kept, running.Count - kept);
    }
}
