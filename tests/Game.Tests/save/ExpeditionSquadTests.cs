/*
 * Checks the rules by which DataHelper puts ships and drones into the squads of an expedition,
 * with some for repairs and nodes. The constructor gives DataManager.Instance the same data that
 * the tests hand over, so helpers that take no data see the same squads. Assign and AssignDrone
 * pass on Answer, which gathers the messages in the order of the calls. Spelling counts there: a
 * ship that takes a free squad gets another answer than one that takes its turn.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ExpeditionSquadTests : IDisposable
{
    private readonly World world = new(1);
    private readonly EventExpeditionData data = new();
    private readonly List<string> answers = [];
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public ExpeditionSquadTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.Instance = new() { eventExpeditionaryData = data };
        // Types run from 1 to 5 while Ship counts from 0, so Ship(3) has type 4. Ship(4) is the
        // one not summoned.
        DataManager.Instance.mountData.listMountDetail = [.. Enumerable.Range(1, 5).Select(type => new MountDetail { mountType = (IMountInfo.MountType)type, hasSummoned = type < 5 })];
        DataManager.Instance.petData.listPetDetail = [.. Enumerable.Range(0, 8).Select(i => new PetDetail { id = $"{i}", uId = $"drone {i}" })];
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ShipsTakeFreeSquadsAndThenTurns()
    {
        for (int i = 0; i < 3; i++)
            Assign(i);
        Assign(0);
        // Turn 4 over three squads falls on squad 1 (4 = 3 + 1). Ship 3 replaces ship 1 there,
        // which is available again. The refused ship 4 leaves the counter at 5.
        EventExpeditionData.ShipCounterIndex = 4;
        Assign(3);
        Assign(4);
        Assert.Equal(["sucess", "sucess", "sucess", "duplicate mount", "success", "error"], answers);
        Assert.Equal("1 4 3", string.Join(' ', data.listSquadInterchange.Select(squad => (int)squad.mountType)));
        Assert.Equal((5, UnitExpeditionData.STATUS.AVAILABLE), (EventExpeditionData.ShipCounterIndex, Ship(1).ExpeditionData.Status));
    }

    [Fact]
    public void ALostShipWaitsOrIsRepaired()
    {
        Ship(0).ExpeditionData = new() { IsDie = true, NextRepair = now.AddMinutes(5) };
        Assign(0);
        // The wait is over at NextRepair itself, not only after it.
        now = now.AddMinutes(5);
        Assign(0);
        Assert.Equal(["mount die!", "sucess"], answers);

        Ship(0).ExpeditionData.IsDie = true;
        DataHelper.Repair(Ship(0), null);
        // The ship is whole by now, so this call must not count as a second repair.
        DataHelper.Repair(Ship(0), null);
        Assert.Equal((false, 1, 3), (Ship(0).ExpeditionData.IsDie, Ship(0).ExpeditionData.TimeRepair, Ship(0).ExpeditionData.RemainHP));
    }

    [Fact]
    public void SwappingNeedsTwoShipsButOnlyOneDrone()
    {
        Assign(0);
        DataHelper.SwapMount(data, Ship(0), 1, Answer);
        AssignDrone(0);
        AssignDrone(1);
        // Drones 0 and 1 are left and right in squad 0, and this exchanges them. The next call
        // moves drone 0 to the empty left side of squad 1 and leaves null behind, the third finds
        // it there already, and drone 5 is in no squad.
        DataHelper.SwapDrone(data, Drone(0), 0, false, Answer);
        DataHelper.SwapDrone(data, Drone(0), 1, true, Answer);
        DataHelper.SwapDrone(data, Drone(0), 1, true, Answer);
        DataHelper.SwapDrone(data, Drone(5), 1, true, Answer);
        Assert.Equal(["sucess", "slot are empty!!!", "success", "success", "success", "success", "same index do not swap!", "error"], answers);
        Assert.Equal(("drone 1", null, "drone 0"), (data.listSquadInterchange[0].leftPetuID, data.listSquadInterchange[0].rightPetuID, data.listSquadInterchange[1].leftPetuID));
    }

    [Fact]
    public void DronesTakeTurnsOverBothSidesOfAllSquads()
    {
        for (int i = 0; i < 8; i++)
            AssignDrone(i);
        Assert.All(answers, answer => Assert.Equal("success", answer));
        // Three squads with two sides hold drones 0 to 5, so 6 and 7 begin again at squad 0, left
        // side first.
        Assert.Equal(("drone 6", "drone 7"), (data.listSquadInterchange[0].leftPetuID, data.listSquadInterchange[0].rightPetuID));
        DataHelper.DiscardDrone(data, Drone(7), Answer);
        Assert.Equal((null, UnitExpeditionData.STATUS.AVAILABLE), (data.listSquadInterchange[0].rightPetuID, Drone(7).ExpeditionData.Status));
    }

    [Fact]
    public void ASquadIsIncompleteOnlyWhileSomethingFitsIn()
    {
        // Without a ship the squads do not count as incomplete, though they have no drones either.
        Assert.False(DataHelper.IsSquadNotFilled(data));
        for (int i = 0; i < 3; i++)
            Assign(i);
        Assert.True(DataHelper.IsSquadNotFilled(data));
        for (int i = 0; i < 6; i++)
            AssignDrone(i);
        Assert.False(DataHelper.IsSquadNotFilled(data));
        Assert.True(DataHelper.IsAnyFreeMount(false));
        Assert.False(DataHelper.IsAnyFreeMount(true));
    }

    [Fact]
    public void NodesOpenWhenTheirMapIsDone()
    {
        data.NodePurchaseTracker = [new() { MapId = 1 }, new() { MapId = 2, Status = MetaEvent_RoadGiftData.STATUS.PURCHASED }, new() { MapId = 2 }, new() { MapId = 3 }];
        data.claimedChestIndex = [1, 2];
        DataHelper.ResetNodeStatus(data);
        DataHelper.ResetNodeStatus(data);
        Assert.False(DataHelper.IsPreviousNodePurchased(data, 2, 0));
        // Map 1 is among the claimed chests, so the next reset has to make this node AVAILABLE.
        // Map 3 is not, and its node ends as LOCKED.
        data.NodePurchaseTracker[0].Status = MetaEvent_RoadGiftData.STATUS.LOCKED;
        DataHelper.ResetNodeStatus(data);
        Assert.Equal("AVAILABLE PURCHASED NONE LOCKED", string.Join(' ', data.NodePurchaseTracker.Select(node => node.Status)));
    }

    [Fact]
    public void ThereIsNoSecondSquadToPayFor()
    {
        DataManager.Instance.playerData.Diamond = 5000;
        Assert.False(DataHelper.QuickUnlockNewSquad());
        Assert.Equal(5000, DataManager.Instance.playerData.diamond);
        Assert.Equal("AVAILABLE WAITING_UNLOCK LOCKED", string.Join(' ', Enumerable.Range(0, 3).Select(DataHelper.GetSquadStatus)));
    }

    private static MountDetail Ship(int index) => DataManager.Instance.mountData.listMountDetail[index];

    private static PetDetail Drone(int index) => DataManager.Instance.petData.listPetDetail[index];

    /// <summary>
    /// With -1 the helper picks the squad itself.
    /// </summary>
    private void Assign(int ship) => DataHelper.AssignMount(data, Ship(ship), -1, Answer);

    private void AssignDrone(int drone) => DataHelper.AssignDrone(data, Drone(drone), -1, true, Answer);

    private void Answer(bool isSuccess, string message) => answers.Add(message);
}
