using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whoever has no keyboard must get out of every popup as well.</summary>
public sealed class ClosedByPointerTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly Random random = new(1);

    public ClosedByPointerTests()
    {
        DataManager.ResetToDefault();
        hand = new(world);
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("popups")]
    [InlineData("failures")]
    public void EveryPopupCanBeClosedWithoutKeys(string page)
    {
        Scenes.LoadNow($"gallery/{page}");
        hand.Wait(0.1f);
        var stuck = new List<string>();
        foreach (var opener in world.Root.GetInChildren<GalleryOpeners>().Object.Children.ToArray())
        {
            opener.Get<Button>().Click();
            hand.Wait(0.6f);
            for (int i = 0; i < 60 && Last() is { } popup; i++)
            {
                hand.ClickBesideThePopup();
                hand.Wait(0.6f);
                if (Last() == popup)
                    PressSomething(popup);
            }
            if (Last() is { } left)
                stuck.Add($"{opener.Name} ({left.GetType().Name})");
            PopupManager.Instance.UnActiveAllPopups();
            hand.Wait(0.3f);
        }
        Assert.True(stuck.Count == 0, $"These stay open: {string.Join(", ", stuck)}");
    }

    private static IPopupController Last()
    {
        var popups = new List<IPopupController>();
        PopupManager.Instance.Object.GetAllInChildren(popups);
        return popups.LastOrDefault();
    }

    private void PressSomething(IPopupController popup)
    {
        var buttons = new List<Button>();
        popup.Object.GetAllInChildren(buttons);
        buttons.RemoveAll(button => !button.Interactable || !button.Object.ActiveInScene);
        if (buttons.Count == 0)
            return;
        hand.Click(buttons[random.Next(buttons.Count)].Object);
        hand.Wait(0.6f);
    }
}
