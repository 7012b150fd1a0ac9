using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The one booster that works on the ship. Another kind takes its place, the same kind changes nothing.</summary>
public sealed class BoosterManager : Component
{
    public Booster? activeBooster { get; private set; }

    private static GamePlayManager Battle => GamePlayManager.Current;

    public void ApplyBooster(EBoosterType type, string extendData)
    {
        if (activeBooster?.Config.boosterType == type)
            return;
        if (ListBoosterConfig.Instance.Find(type) is not { } config)
            return;
        // The stage is over: there is nobody to use it on. A drone joins all the same.
        if (Battle.waveManager.currentState != WaveManager.State.ChangeStage)
        {
            Replace();
            if (config.prefab != null)
                Put(config.prefab.Instantiate<Booster>(Battle.Mount!.Object), config);
        }
        else if (type != EBoosterType.DROP_DRONE)
            return;
        Battle.ShowCollectBoosterNoti(type, extendData);
    }

    /// <summary>Before a boss comes, and when a stage is over.</summary>
    public void ClearAllBoosters() => activeBooster?.CleanUp();

    protected override void OnFrame()
    {
        if (activeBooster == null)
            return;
        // It stays with its ship, whoever flies next.
        if (!activeBooster.Alive() || !activeBooster.MainMount.Alive() || activeBooster.MainMount != Battle.Mount)
            Remove();
        else
            activeBooster.UpdateBooster(Time.Delta);
    }

    protected override void OnDestroyed() => activeBooster = null;

    private void Put(Booster booster, BoosterConfig config)
    {
        activeBooster = booster;
        booster.OnCleanup = Remove;
        booster.Apply(Battle.Mount!, config);
    }

    /// <summary>It has no time for an end of its own.</summary>
    private void Replace()
    {
        if (activeBooster is ShieldBooster shield)
            shield.CleanUp();
        else
            Remove();
    }

    private void Remove()
    {
        var ended = activeBooster;
        activeBooster = null;
        if (ended.Alive())
            ended.Object.Destroy();
    }
}
