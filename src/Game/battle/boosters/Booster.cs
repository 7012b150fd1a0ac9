using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A booster at work: a template that hangs on the ship until its time is over.</summary>
public abstract class Booster : Component
{
    /// <summary>Raised once, when it has ended.</summary>
    public Action? OnCleanup { get; set; }

    public BoosterConfig Config { get; private set; }

    public IMountController MainMount { get; private set; }

    /// <summary>Seconds of game time: a pause holds it.</summary>
    public float timeRemaining { get; protected set; }

    public virtual void Apply(IMountController ship, BoosterConfig config)
    {
        (MainMount, Config) = (ship, config);
        timeRemaining = config.duration;
    }

    public virtual void CleanUp()
    {
        var ended = OnCleanup;
        OnCleanup = null;
        ended?.Invoke();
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

    public override void CleanUp()
    {
        if (MainMount.Alive())
            GamePlayManager.instance?.effectManager?.CreateEffect(psExplode, MainMount.Object.Position);
        base.CleanUp();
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

    protected override void OnDestroyed()
    {
        if (MainMount.Alive())
            MainMount.RefreshMagnet(IMountController.Pull.Magnet);
    }
}
