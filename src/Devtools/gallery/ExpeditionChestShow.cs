using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The chests of an expedition in all their states: taken, ready, short of stars, far away.</summary>
public sealed class ExpeditionChestShow : Component
{
    /// <summary>Maps won so far, with two stars each.</summary>
    private int won;

    private List<UIEvent01ShipShardChestUnlock> chests = [];
    private List<int> places = [];

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        BattleSetup.OpenEvents();
        var run = DataManager.Instance.eventExpeditionaryData!;
        run.Prepare();
        run.currentMap = won;
        run.listStarData.Take(won).ToList().ForEach(stars => stars.AddWin(withoutHit: true, killedMost: false));
        run.claimedChestIndex = [places[0]];
        for (int i = 0; i < chests.Count; i++)
            chests[i].SetData(places[i]);
    }
}
