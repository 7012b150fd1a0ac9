using Cindertide.Engine;

namespace Cindertide.Game;

public enum TreasureLandV2State
{
    /// <summary>Nothing can be found there.</summary>
    Locked,
    ReadyToHunt,
    Hunting,

    /// <summary>The drones are home, and what they found waits.</summary>
    Completed,
}

/// <summary>An isle where drones look for treasure.</summary>
public sealed class TreasureLandV2Data
{
    /// <summary>Which of the player's places it has, from 0 on.</summary>
    public int LandID;

    public int LocationID;
    public ItemInfo.ItemID ShipPartsType;
    public TreasureLandV2State State;
    public DateTime TimeEnd;
    public List<HuntRequirementData> RequirementData = [];

    /// <summary>Who is sent, in the order of the places. They stay here until the treasure is collected.</summary>
    public List<LightweightDroneInfo> Drones = [];

    /// <summary>The day has turned meanwhile: when it is done, its place has a new one at once.</summary>
    public bool AutoRefreshMarker;

    public TreasureLandV2Data()
    {
    }

    /// <summary>Ready for drones.</summary>
    public TreasureLandV2Data(int place, TreasureHuntV2LocationData location)
    {
        (LandID, LocationID) = (place, location.ID);
        var element = World.Current.Random.Pick(location.PoolShipParts);
        if (element == ICharacterController.Element.unknown)
        {
            World.Current.Log.Error($"{location.Name} gives soul stones of no element");
            return;
        }
        ShipPartsType = ItemInfo.RandomShipPartByElement(element);
        RequirementData = HuntRequirementData.Draw(location);
        State = TreasureLandV2State.ReadyToHunt;
    }

    public TreasureHuntV2LocationData Location => Tables.ListLocations.Find(location => location.ID == LocationID) ?? Tables.ListLocations[0];

    public TimeSpan Duration => TimeSpan.FromSeconds(Tables.ListRules.Find(rule => rule.Difficulty == Location.Difficulty)!.Duration);

    public TimeSpan TimeLeft => IsOver ? TimeSpan.Zero : TimeEnd - DateTimeHelper.Instance.GetTimeNow();

    /// <summary>Drones are away.</summary>
    public bool IsHunting => State == TreasureLandV2State.Hunting && DateTimeHelper.Instance.GetTimeNow() < TimeEnd;

    /// <summary>The treasure can be collected.</summary>
    public bool IsOver => State == TreasureLandV2State.Completed || State == TreasureLandV2State.Hunting && !IsHunting;

    public List<WSRewardData> Goods
    {
        get
        {
            var rewards = Location.Rewards;
            return [new(ItemInfo.ItemID.diamond, rewards.Diamonds), new(ItemInfo.ItemID.gold, rewards.Gold), new(ShipPartsType, rewards.ShipParts)];
        }
    }

    private static TreasureHuntTables Tables => GameInformation.instance.treasureHuntV2Data;

    public void StartHunt(List<LightweightDroneInfo> drones)
    {
        if (State != TreasureLandV2State.ReadyToHunt)
        {
            World.Current.Log.Error($"Nobody can be sent to {Location.Name}: it is {State}");
            return;
        }
        (State, TimeEnd, Drones) = (TreasureLandV2State.Hunting, DateTimeHelper.Instance.GetTimeNow() + Duration, drones);
    }

    /// <summary>The drones come home without a treasure.</summary>
    public void StopHunt()
    {
        if (IsHunting)
            (State, Drones) = (TreasureLandV2State.ReadyToHunt, []);
    }

    public void FinishHunt()
    {
        if (State == TreasureLandV2State.Hunting)
            State = TreasureLandV2State.Completed;
    }

    /// <summary>In diamonds, to end the hunt now. The last hour costs nothing.</summary>
    public int GetRefreshCost()
    {
        var rules = GameInformation.instance;
        int cost = (int)MathF.Ceiling((float)TimeLeft.TotalMinutes / rules.timeFor1DiamondInTreasureHuntV2);
        return cost > rules.costThresholdForFreeRefreshInTreasureHuntV2 ? cost : 0;
    }

    /// <summary>No hunt lasts longer than one that begins now.</summary>
    public void CheckAndFixDateTimeBug()
    {
        var latest = DateTimeHelper.Instance.GetTimeNow() + Duration;
        if (TimeEnd > latest)
            TimeEnd = latest;
    }
}
