/*
 * Checks how the squad on show is chosen, by loading gallery scenes into a fresh World and
 * pressing their controls through a Hand. The first test compares the index in
 * SquadSwitchController with the one toggle that is on after a click; the second watches the
 * hangar follow a change of squad. Dispose then fails a test that left errors in the log.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SquadTabTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public SquadTabTests() => hand = new(world);

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void ArrowsGoRoundWhileLockedTabsIgnorePresses()
    {
        Open("gallery/squads");
        var page = world.Root.GetInChildren<GallerySquads>()!.Object;
        var switcher = SquadSwitchController.Instance!;
        string[] tabs = ["Squad 1", "Squad 2", "Squad 3"];
        Assert.Equal([false, true, true], tabs.Select(tab => page.Find($"Tabs/{tab}/Lock").Active));
        Assert.Equal(tabs, tabs.Select(tab => page.Find($"Tabs/{tab}/Label").Get<Text>()!.Content));

        Assert.Equal((0, "Squad 1"), Click("Tabs/Squad 2"));
        Assert.Equal((0, "Squad 1"), Click("Tabs/Squad 3"));
        int ships = DataManager.Instance.mountData.TotalShipUnlocked;
        List<Text> words = [];
        world.Root.GetAllInChildren(words);
        // The message asks for one ship more than the save has unlocked, so the expected text
        // follows the save.
        Assert.Contains($"Own {ships + 1} ships first.", words.Select(text => text.Content));
        // From 0 the arrow wraps back to 2 and stops there although that tab is locked; only a
        // press on a locked tab itself is refused.
        Assert.Equal((2, "Squad 3"), Click("Previous"));
        Assert.Equal((2, "Squad 3"), Click("Tabs/Squad 2"));
        Assert.Equal((0, "Squad 1"), Click("Next"));
        Assert.Equal((1, "Squad 2"), Click("Next"));
        Assert.Equal((0, "Squad 1"), Click("Tabs/Squad 1"));

        (int, string) Click(string name)
        {
            hand.Click(page.Find(name));
            return (switcher.selectedSquad, Assert.Single(tabs, tab => page.Find($"Tabs/{tab}").Get<Toggle>()!.On));
        }
    }

    [Fact]
    public void TheHangarShowsTheShipOfTheSquad()
    {
        Open("gallery/hangar");
        var hangar = world.Root.GetInChildren<UIMountDetail_Controller>()!;
        var switcher = new SceneObject("Squads", hangar.Object).Add<SquadSwitchController>();
        // The hangar must first show another ship, or the last assertion would hold even if
        // NextSquad did nothing.
        hangar.OnChangeNextMount();
        var current = DataManager.Instance.mountData.currentMountDetail;
        Assert.NotEqual(current, hangar.mountDetail);
        switcher.NextSquad();
        Assert.Equal(current, hangar.mountDetail);
    }

    private void Open(string scene)
    {
        Scenes.LoadNow(scene);
        hand.Wait(1);
    }
}
