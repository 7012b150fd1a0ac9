using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A booster at work: a template that hangs on the ship until it ends.</summary>
public abstract class Booster : Component
{
    public BoosterConfig Config { get; private set; }

    public IMountController MainMount { get; private set; }

    /// <summary>Seconds of game time: a pause holds it.</summary>
    public float timeRemaining { get; protected set; }

    public bool HasEnded { get; private set; }

    public virtual void Apply(IMountController ship, BoosterConfig config)
    {
        (MainMount, Config) = (ship, config);
        timeRemaining = config.duration;
    }

    /// <summary>It shall end, and may take a moment for that.</summary>
    public virtual void CleanUp() => End();

    /// <summary>The one end, now, whoever calls for it: its time, a hit, a boss, another booster or another ship.</summary>
    public void End()
    {
        if (HasEnded)
            return;
        HasEnded = true;
        Undo();
        Object.Destroy();
    }

    /// <summary>Ship and battle are as they were before.</summary>
    protected virtual void Undo()
    {
    }

    public virtual void UpdateBooster(float deltaTime)
    {
        if (Config.duration <= 0 || (timeRemaining -= deltaTime) > 0)
            return;
        AudioManager.PlaySound("battle/booster-end");
        CleanUp();
    }
}

/// <summary>The next hit costs it instead of a point.</summary>
public sealed class ShieldBooster : Booster
{
    /// <summary>Bursts around the ship when it ends.</summary>
    public Template psExplode;

    protected override void Undo()
    {
        if (MainMount.currentState == IMountController.State.fly)
            GamePlayManager.Current.effectManager?.CreateEffect(psExplode, MainMount.Object.Position);
    }
}

/// <summary>Everything that lies about flies to the ship.</summary>
public sealed class MagnetBooster : Booster
{
    public override void Apply(IMountController ship, BoosterConfig config)
    {
        base.Apply(ship, config);
        ship.SetupBigmagnet(IMountController.Pull.Magnet);
    }

    protected override void Undo() => MainMount.RefreshMagnet(IMountController.Pull.Magnet);
}
