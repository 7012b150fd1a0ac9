using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DroneGridTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly SceneObject screen;
    private readonly UIPetScrollViewController grid;

    public DroneGridTests()
    {
        DataManager.ResetToDefault();
        hand = new(world);
        screen = Canvas.Create("Screen").Object;
        grid = Assets.Load<Template>("ui/drone-grid").Instantiate<UIPetScrollViewController>(screen);
        hand.Wait(0.1f);
    }

    private static PetData Drones => DataManager.Instance.petData;

    private RecycledList List => grid.Get<RecycledList>();

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Theory]
    [InlineData(6, 4, 20, true, 5)]
    [InlineData(20, 4, 20, true, 6)]
    [InlineData(2, 4, 20, false, 3)]
    [InlineData(13, 4, 20, false, 4)]
    [InlineData(0, 5, 20, false, 4)]
    public void ThereIsRoomForWhatThePlayerMayKeep(int drones, int columns, int limit, bool hasExpandButton, int rows) =>
        Assert.Equal(rows, UIPetScrollViewController.RowCount(drones, columns, limit, hasExpandButton));

    [Fact]
    public void TheExpandButtonMovesTheDronesByOne()
    {
        AddDrones(6);
        var clicked = new List<string>();
        grid.callbackOnClickPet = (drone, _) => clicked.Add(drone?.id ?? "empty");
        grid.callbackOnClickExpand = () => clicked.Add("expand");
        grid.StartShow(Drones.listPetDetail, showExpandButton: true);
        hand.Wait(2);
        foreach (int place in new[] { 0, 1, 6, 7 })
            hand.Click(List.RowOf(place));
        grid.StartShow(Drones.listPetDetail);
        hand.Wait(2);
        hand.Click(List.RowOf(0));
        Assert.Equal(["expand", "0", "5", "empty", "0"], clicked);
    }

    [Fact]
    public void DronesInUseCannotBeChosenAndThoseAwayAreCovered()
    {
        AddDrones(3);
        Drones.currentPetOnLeftDetail = Drones.listPetDetail[0];
        var isle = new TreasureLandV2Data(0, GameInformation.instance.treasureHuntV2Data.ListLocations[0]);
        isle.StartHunt([new(Drones.listPetDetail[1])]);
        DataManager.Instance.treasureHuntV2Data.TreasureLandDatas.Add(isle);
        var clicked = new List<string>();
        grid.callbackOnClickPet = (drone, _) => clicked.Add(drone.id);
        grid.StartShow(Drones.listPetDetail);
        hand.Wait(2);
        for (int i = 0; i < 3; i++)
            hand.Click(List.RowOf(i));
        Assert.Equal(["2"], clicked);
    }

    [Fact]
    public void APlayerWithoutDronesIsShownTheWayToOne()
    {
        grid.StartShow([], showAddMoreBtn: true);
        Assert.Single(Heads());
        AddDrones(1);
        grid.StartShow(Drones.listPetDetail, showAddMoreBtn: true);
        Assert.Empty(Heads());

        List<UIPetExpandButtonController> Heads()
        {
            var heads = new List<UIPetExpandButtonController>();
            grid.Object.GetAllInChildren(heads);
            return heads;
        }
    }

    [Fact]
    public void TwoHundredDronesScrollWithoutLeavingGarbage()
    {
        AddDrones(200);
        grid.StartShow(Drones.listPetDetail);
        Scroll();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Scroll();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);

        void Scroll()
        {
            for (int i = 0; i < 600; i++)
            {
                List.View.VerticalNormalizedPosition = 1 - MathF.Abs(i - 300) / 300f;
                world.Frame();
            }
        }
    }

    [Fact]
    public void SacrificesLeaveTheirPlacesAndFlyIntoTheDrone()
    {
        AddDrones(3);
        var strip = Assets.Load<Template>("ui/sacrifices").Instantiate<UIPetSelectionListController>(screen);
        (strip.maxAmount, strip.petDetailMain) = (5, Drones.listPetDetail[0]);
        strip.listPetSelected.AddRange(Drones.listPetDetail.Skip(1));
        strip.StartRefresh();
        Assert.Equal((5, 2), Places());
        var flight = strip.SacrificePet("drone-fed", grid.Object);
        Assert.Equal((5, 0), Places());
        hand.Wait(0.3f);
        Assert.False(flight.IsDone);
        hand.Wait(0.9f);
        Assert.True(flight.IsDone);
        strip.maxAmount = 1;
        strip.StartReset();
        Assert.Equal((1, 0), Places());

        (int Shown, int Filled) Places()
        {
            var places = strip.Object.Children.Where(place => place.Active).ToList();
            return (places.Count, places.Count(place => place.Find("Drone").Active));
        }
    }

    private static void AddDrones(int count)
    {
        var kinds = DOListPet.Instance.ListPetData;
        for (int i = 0; i < count; i++)
            Drones.listPetDetail.Add(new(kinds[i % kinds.Count].petType, $"{i}", 1 + i % 7, isNew: false));
    }
}
