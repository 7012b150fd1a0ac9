namespace Cindertide.Game;

/// <summary>The Relay: one ship after the other.</summary>
public sealed class DungeonEvent_01_Data : FlightEventData
{
    private const int Places = 5;

    /// <summary>Those that wait while the first one flies, as the player wants them; nobody is a choice, too. Null until he has chosen, anew each time that the game begins.</summary>
    [NotSaved] public List<MountDetail>? listMountInterChange;

    public DungeonEvent_01_Data()
    {
    }

    public DungeonEvent_01_Data(WSEventData description) : base(description)
    {
    }

    /// <summary>At first the strongest.</summary>
    public List<MountDetail> Waiting => listMountInterChange
        ?? [.. DataManager.Instance.mountData.listMountDetail.Where(ship => ship.hasSummoned && ship != DataManager.Instance.mountData.currentMountDetail)
            .OrderByDescending(ship => ship.currentAtkPower).Take(Places)];
}
