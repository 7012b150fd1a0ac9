namespace Cindertide.Game;

/// <summary>The Relay: one ship after the other.</summary>
public sealed class DungeonEvent_01_Data : FlightEventData
{
    private const int Places = 5;

    /// <summary>Those that wait while the first one flies, as the player wants them; nobody is a choice, too. Null until he has chosen, anew each time that the game begins.</summary>
    [NotSaved] public List<MountDetail>? listMountInterChange;

    /// <summary>Who flew in front of them.</summary>
    [NotSaved] private MountDetail? leader;

    public DungeonEvent_01_Data()
    {
    }

    public DungeonEvent_01_Data(WSEventData description) : base(description)
    {
    }

    /// <summary>The player has flown it this time, or has said who waits. Until then nobody is meant yet.</summary>
    public bool IsTakenUp => highScore > 0 || listMountInterChange != null;

    /// <summary>At first the strongest. Whoever flies in front now has left his place to the one who did.</summary>
    public List<MountDetail> Waiting
    {
        get
        {
            var ships = DataManager.Instance.mountData;
            if (listMountInterChange is not { } chosen)
                return [.. ships.listMountDetail.Where(ship => ship.hasSummoned && ship != ships.currentMountDetail).OrderByDescending(CalculateDps.GetBaseDps).Take(Places)];
            if (chosen.IndexOf(ships.currentMountDetail) is >= 0 and var place)
            {
                chosen.RemoveAt(place);
                if (leader != null)
                    chosen.Insert(place, leader);
            }
            leader = ships.currentMountDetail;
            return chosen;
        }
    }
}
