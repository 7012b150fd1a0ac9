namespace Cindertide.Game;

/// <summary>The Relay: one ship after the other.</summary>
public sealed class DungeonEvent_01_Data : FlightEventData
{
    private const int Places = 5;

    /// <summary>Those that wait while the first one flies, as the player has chosen them; nobody is a choice, too. Null until then, anew each time that the game begins.</summary>
    [NotSaved] public List<MountDetail>? listMountInterChange;

    /// <summary>Who flew in front when they were chosen.</summary>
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
            return listMountInterChange is { } chosen
                ? [.. chosen.Select(ship => ship == ships.currentMountDetail ? leader : ship).OfType<MountDetail>()]
                : [.. ships.listMountDetail.Where(ship => ship.hasSummoned && ship != ships.currentMountDetail).OrderByDescending(CalculateDps.GetBaseDps).Take(Places)];
        }
    }

    /// <summary>Behind the ship that flies in front now.</summary>
    public void LetWait(List<MountDetail> ships) => (listMountInterChange, leader) = (ships, DataManager.Instance.mountData.currentMountDetail);
}
