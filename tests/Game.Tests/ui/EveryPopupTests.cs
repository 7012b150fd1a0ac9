using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>All popups of the gallery in the hands of somebody who presses everything at any time, over a paused battle.</summary>
public sealed class EveryPopupTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly List<Opened> seen = [];

    public EveryPopupTests()
    {
        DataManager.ResetToDefault();
        hand = new(world);
    }

    private sealed record Opened(IPopupController Popup, int Life)
    {
        public int Calls;
    }

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Theory]
    [InlineData("popups", 1)]
    [InlineData("popups", 2)]
    [InlineData("popups", 3)]
    [InlineData("popups", 4)]
    [InlineData("failures", 1)]
    [InlineData("failures", 2)]
    public void HoweverAPopupClosesItCallsBackOnce(string page, int seed)
    {
        Scenes.LoadNow($"gallery/{page}");
        hand.Wait(0.1f);
        world.Clock.Scale = 0;
        var random = new Random(seed);
        var openers = world.Root.GetInChildren<GalleryOpeners>().Object.Children
            // They can lead to a battle or to the login, and a change of scene sweeps popups away without a call.
            .Where(opener => !opener.Name.StartsWith("Stage", StringComparison.Ordinal) && opener.Name is not ("Session over" or "Banned" or "Ship, evolved")).ToArray();
        Assert.True(openers.Length > 15);
        foreach (var opener in openers)
        {
            opener.Get<Button>().Click();
            for (int i = 0; i < 8; i++)
            {
                WatchNewOnes();
                PressSomething(random);
            }
            for (int i = 0; i < 100 && Open().LastOrDefault() is { } popup; i++)
            {
                WatchNewOnes();
                popup.Close();
                hand.Wait(0.2f);
                if (i % 10 != 9)
                    continue;
                // Some come again until they are confirmed.
                hand.Wait(0.5f);
                hand.Press(Key.Enter);
                hand.Wait(0.5f);
            }
            Assert.All(seen, popup => Assert.True(popup.Calls == 1, $"{opener.Name}: {popup.Popup} called {popup.Calls} times"));
            Assert.False(PopupManager.Instance.HasActivePopup);
            Assert.Equal("", PressBackKeyController.instance.GetCurrentKeyBackStack());
            seen.Clear();
        }
    }

    private static List<IPopupController> Open()
    {
        var popups = new List<IPopupController>();
        PopupManager.Instance.Object.GetAllInChildren(popups);
        return popups;
    }

    private void WatchNewOnes()
    {
        foreach (var popup in Open())
        {
            int life = popup.Object.LifeNumber;
            if (seen.Exists(known => known.Popup == popup && known.Life == life))
                continue;
            var opened = new Opened(popup, life);
            seen.Add(opened);
            var own = popup.onClose;
            popup.onClose = () =>
            {
                opened.Calls++;
                own?.Invoke();
            };
        }
    }

    private void PressSomething(Random random)
    {
        switch (random.Next(6))
        {
            case 0:
                hand.Press(Key.Escape);
                break;
            case 1:
                hand.Press(Key.Enter);
                break;
            case 2:
                hand.ClickBesideThePopup();
                break;
            case 3:
                Open().LastOrDefault()?.Close();
                break;
            case 4:
                hand.Wait(random.NextSingle());
                break;
            default:
                var buttons = new List<Button>();
                Open().LastOrDefault()?.Object.GetAllInChildren(buttons);
                if (buttons.Count > 0)
                    hand.Click(buttons[random.Next(buttons.Count)].Object);
                break;
        }
    }
}
