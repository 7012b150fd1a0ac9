using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Who takes over in the Relay, with the mouse on its screen.</summary>
public sealed class RelayTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public RelayTests() => hand = new(world);

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void ThePlayerSaysWhoFollowsWhom()
    {
        Scenes.LoadNow("gallery/relay");
        hand.Wait(1.5f);
        var relay = DataManager.Instance.EventRecords.OfType<DungeonEvent_01_Data>().Single();
        var strongest = relay.Waiting;
        // The second one goes, those behind him move up, and a full row takes nobody else.
        ClickIn("Place 3", strongest[1]);
        var next = DataManager.Instance.mountData.listMountDetail.First(ship => ship.hasSummoned && ship != DataManager.Instance.mountData.currentMountDetail && !strongest.Contains(ship));
        ClickIn("List", next);
        ClickIn("List", strongest[1]);
        hand.Click(world.Root.FindDeep("Ready", includeInactive: false));
        Assert.Equal([strongest[0], .. strongest.Skip(2), next], relay.Waiting);
        Assert.Equal(relay.Waiting, BattleMode.Of(GamePlayMode.InterChange).WaitingSquads.Select(squad => squad.mountDetail));
    }

    /// <summary>Whether the player comes back to the screen, or opens it anew.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ANewLeaderChangesPlacesWithTheFormerOne(bool byHome)
    {
        Scenes.LoadNow("gallery/relay");
        hand.Wait(1.5f);
        var ships = DataManager.Instance.mountData;
        var relay = DataManager.Instance.EventRecords.OfType<DungeonEvent_01_Data>().Single();
        ClickIn("Place 3", relay.Waiting[1]);
        var (leader, waiting) = (ships.currentMountDetail, relay.Waiting.ToList());
        var menu = MainMenuScreenController.instance;
        menu.GoToScreen(ScreenID.PetList);
        hand.Wait(1);
        ships.currentMountDetail = waiting[2];
        if (byHome)
            menu.GoHome();
        else
            menu.GoBack();
        hand.Wait(1);
        if (byHome)
            menu.GoToScreen(ScreenID.Relay);
        hand.Wait(1);
        Assert.Equal([.. waiting.Take(2), leader, waiting[3]], BattleMode.Of(GamePlayMode.InterChange).WaitingSquads.Select(squad => squad.mountDetail));
        Assert.NotNull(world.Root.FindDeep("Place 4", includeInactive: false).FindDeep(leader.myInfo.mountName, includeInactive: false));
    }

    /// <summary>Whoever has two ships sees the second one in its place, and an empty hangar below.</summary>
    [Fact]
    public void AnEmptyListSaysWhy()
    {
        Scenes.LoadNow("gallery/relay");
        var ships = DataManager.Instance.mountData;
        var next = ships.listMountDetail.First(ship => ship.hasSummoned && ship != ships.currentMountDetail);
        ships.listMountDetail.RemoveAll(ship => ship != ships.currentMountDetail && ship != next);
        hand.Wait(1.5f);
        Assert.NotNull(world.Root.FindDeep("Place 2", includeInactive: false).FindDeep(next.myInfo.mountName, includeInactive: false));
        Assert.NotNull(world.Root.FindDeep("Alone", includeInactive: false));
    }

    [Fact]
    public void BoughtTicketsAreThereToSee()
    {
        Scenes.LoadNow("gallery/relay");
        hand.Wait(1.5f);
        var relay = DataManager.Instance.EventRecords.OfType<DungeonEvent_01_Data>().Single();
        (relay.currentKey, relay.timeToRegainKey) = (0, DateTimeHelper.Instance.GetTimeNow().AddHours(5));
        var screen = world.Root.GetInChildren<InterchangeEventPanelController>();
        screen.Show();
        Assert.Contains("0/3", Words());
        hand.Wait(0.5f);
        hand.Press(Key.Enter);
        hand.Wait(1);
        hand.Press(Key.Enter);
        hand.Wait(0.1f);
        Assert.Contains("3/3", Words());

        List<string> Words()
        {
            var texts = new List<Text>();
            screen.Object.GetAllInChildren(texts);
            return texts.ConvertAll(text => text.Content);
        }
    }

    private void ClickIn(string place, MountDetail ship)
    {
        hand.Click(world.Root.FindDeep(place, includeInactive: false).FindDeep(ship.myInfo.mountName, includeInactive: false));
        hand.Wait(0.2f);
    }
}
