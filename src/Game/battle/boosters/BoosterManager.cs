using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The one booster that works on the ship. Another kind takes its place, the same kind changes nothing.</summary>
public sealed class BoosterManager : Component
{
    private Booster? latest;

    public Booster? activeBooster => latest is { HasEnded: false } ? latest : null;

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
            EndNow();
            if (config.prefab != null)
            {
                latest = config.prefab.Instantiate<Booster>(Battle.Mount!.Object);
                latest.Apply(Battle.Mount!, config);
            }
        }
        else if (type != EBoosterType.DROP_DRONE)
            return;
        Battle.ShowCollectBoosterNoti(type, extendData);
    }

    /// <summary>Before a boss comes, when a stage is over, and when the battle is.</summary>
    public void ClearAllBoosters() => activeBooster?.CleanUp();

    /// <summary>Without the moment that a dash takes to fly back.</summary>
    public void EndNow() => activeBooster?.End();

    protected override void OnFrame() => activeBooster?.UpdateBooster(Time.Delta);
}
