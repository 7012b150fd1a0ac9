namespace Cindertide.Game;

/// <summary>The Relay: one ship after the other.</summary>
public sealed class DungeonEvent_01_Data : FlightEventData
{
    private const int Places = 5;

    /// <summary>Those that wait while the first one flies, as the player wants them. Chosen anew each time that the game begins.</summary>
    [NotSaved] public List<MountDetail> listMountInterChange = [];

    public DungeonEvent_01_Data()
    {
    }

    public DungeonEvent_01_Data(WSEventData description) : base(description)
    {
    }

    /// <summary>Whoever has chosen nobody flies with the strongest.</summary>
    public List<MountDetail> Waiting => listMountInterChange.Count > 0 ? listMountInterChange
        : [.. DataManager.Instance.mountData.listMountDetail.Where(ship => ship.hasSummoned && ship != DataManager.Instance.mountData.currentMountDetail)
            .OrderByDescending(ship => ship.currentAtkPower).Take(Places)];
}
