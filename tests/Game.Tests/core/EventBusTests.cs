using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class EventBusTests
{
    private readonly List<string> heard = [];

    [Fact]
    public void ListenersAreCalledFromTheLastRegisteredAndMayLeaveMeanwhile()
    {
        using var world = new World(1);
        EventSystemServiceStatic.AddListener(this, "a", First);
        EventSystemServiceStatic.AddListener(this, "a", Leaving);
        EventSystemServiceStatic.AddListener(null, "a", Last);
        EventSystemServiceStatic.DispatchAll("a", 7);
        EventSystemServiceStatic.DispatchAll("a", 8);
        Assert.Equal(["last 7", "leaving", "first 7", "last 8", "first 8"], heard);
    }

    [Fact]
    public void ASecondRegistrationIsRefusedAndReported()
    {
        using var world = new World(1);
        EventSystemServiceStatic.AddListener(this, "OnChangeGold", First);
        EventSystemServiceStatic.AddListener(this, "OnChangeGold", First);
        EventSystemServiceStatic.DispatchAll("OnChangeGold", 1);
        Assert.Equal(["first 1"], heard);
        Assert.Equal(["Duplicate Add found event name OnChangeGold"], world.Log.Errors);
    }

    [Fact]
    public void AnOwnersDispatchReachesItsOwnListenersAndThoseWithoutOwner()
    {
        using var world = new World(1);
        EventSystemServiceStatic.AddListener(this, "a", First);
        EventSystemServiceStatic.AddListener(null, "a", Last);
        EventSystemServiceStatic.Dispatch("somebody else", "a", 1);
        Assert.Equal(["last 1"], heard);
    }

    [Fact]
    public void ANameWhoseListenersWereRemovedIsStillKnown()
    {
        using var world = new World(1);
        EventSystemServiceStatic.AddListener(this, "a", First);
        EventSystemServiceStatic.RemoveAll("a", "b");
        EventSystemServiceStatic.DispatchAll("a", 1);
        Assert.Empty(heard);
        Assert.Equal((true, false), (EventSystemServiceStatic.CheckHasEvent("a"), EventSystemServiceStatic.CheckHasEvent("b")));
    }

    [Fact]
    public void AnEventCanBeAValueOfAnEnumeration()
    {
        using var world = new World(1);
        Assert.Equal("E_Friday", EventSystemServiceStatic.GetEventString(DayOfWeek.Friday));
        EventSystemServiceStatic.AddListenerEnum(this, DayOfWeek.Friday, First);
        EventSystemServiceStatic.DispatchAll("E_Friday", 1);
        EventSystemServiceStatic.DispatchAllEnum(DayOfWeek.Friday, 2);
        EventSystemServiceStatic.DispatchAllEnum(DayOfWeek.Monday, 3);
        EventSystemServiceStatic.DispatchEnum(this, DayOfWeek.Friday, 4);
        EventSystemServiceStatic.DispatchEnum("somebody else", DayOfWeek.Friday, 5);
        EventSystemServiceStatic.RemoveListenerEnum(this, DayOfWeek.Friday, First);
        EventSystemServiceStatic.DispatchAllEnum(DayOfWeek.Friday, 6);
        Assert.Equal(["first 1", "first 2", "first 4"], heard);
    }

    private void First(object[] args) => heard.Add("first " + args[0]);

    private void Last(object[] args) => heard.Add("last " + args[0]);

    private void Leaving(object[] args)
    {
        heard.Add("leaving");
        EventSystemServiceStatic.RemoveListener(this, "a", Leaving);
    }
}
