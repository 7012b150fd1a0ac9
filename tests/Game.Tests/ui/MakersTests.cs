using System.ComponentModel;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Ways to the game's makers: only where the settings name them, and a letter is sent when a mail program has opened.</summary>
public sealed class MakersTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public MakersTests()
    {
        DataManager.ResetToDefault();
        // All tests share the settings.
        Set("", "");
    }

    public void Dispose()
    {
        Set("", "");
        world.Dispose();
    }

    [Theory]
    [InlineData("", "", false, false)]
    [InlineData("help@harbour.org", "https://harbour.org/privacy", true, true)]
    [InlineData("no address", "file:///etc", false, false)]
    public void ButtonsNeedAnAddress(string support, string privacy, bool hasHelp, bool hasPrivacy)
    {
        Set(support, privacy);
        Scenes.LoadNow("Login");
        var buttons = world.Root.FindDeep("Buttons")!;
        buttons.Active = true;
        world.Frames(2);
        Assert.Equal((hasHelp, hasPrivacy), (buttons.FindDeep("Help")!.Active, buttons.FindDeep("Privacy")!.Active));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALetterIsKeptUntilAMailProgramOpens(bool opens)
    {
        Set("help@harbour.org", "");
        string letter = "";
        world.Get<Display>().OpenLink = link => letter = opens ? link : throw new Win32Exception("No program");
        bool isSent = false;
        var panel = PopupManager.Instance.CreatePopupMailSupport(null, () => isSent = true);
        world.Frames(30);
        var fields = new List<TextField>();
        panel.Object.GetAllInChildren(fields);
        (fields[0].Content, fields[1].Content) = ("maro@sky.org", "My ship is upside down");
        panel.OnButtonSendClicked();
        world.Frames(30);
        Assert.Equal((opens, !opens), (isSent, panel.IsOpen));
        Assert.Equal(opens, letter.StartsWith("mailto:help@harbour.org") && letter.Contains(Uri.EscapeDataString("My ship is upside down")));
        // Who answers can find a guest, too.
        Assert.Equal(opens, letter.Contains(Uri.EscapeDataString($"Player: {DataManager.Instance.playerData.userId}")));
        Assert.Equal("My ship is upside down", fields[1].Content);
        // What was not sent is still there, however often it is put away.
        panel.Close();
        world.Frames(30);
        PopupManager.Instance.CreatePopupMailSupport(null, null);
        Assert.Equal(("maro@sky.org", opens ? "" : "My ship is upside down"), (fields[0].Content, fields[1].Content));
    }

    [Fact]
    public void ALetterThatNoSystemHandsOnWholeWaitsOnTheClipboard()
    {
        Set("help@harbour.org", "");
        string link = "", clipboard = "", issue = new('船', 300);
        world.Get<Display>().OpenLink = opened => link = opened;
        world.Get<Input>().WriteClipboard = text => clipboard = text;
        DevUtils.SendSupportEmail(issue);
        Assert.Equal((issue, true, true), (clipboard, link.Length < 2000, link.Contains(Uri.EscapeDataString(Terms.Get("UI/SupportTooLong")))));
    }

    /// <summary>Its gift comes once, and only when the page has opened.</summary>
    [Fact]
    public void TheFirstVisitOfAGroupBringsAGift()
    {
        var settings = world.Get<SettingsStore>();
        settings.Set(Makers.KeyOf(ENUM_COMMUNITY.FANPAGE), "https://harbour.org/news");
        try
        {
            bool opens = false;
            int visits = 0, diamonds = DataManager.Instance.playerData.diamond;
            world.Get<Display>().OpenLink = _ => visits += opens ? 1 : throw new Win32Exception("No program");
            var popup = PopupManager.Instance.Open<UISetting_Controller>("popups/settings", panel => panel.StartShow());
            world.Frames(30);
            var channels = popup.Object.FindDeep("Channels")!;
            Assert.Equal([false, true, false], channels.Children.Select(channel => channel.Active));
            var button = channels.Children[1].Get<Button>();
            Visit(0);
            opens = true;
            Visit(10);
            Visit(10);
            Assert.Equal(2, visits);

            void Visit(int gift)
            {
                button.Click!();
                world.Frames(60);
                Assert.Equal(diamonds + gift, DataManager.Instance.playerData.diamond);
            }
        }
        finally
        {
            settings.Set(Makers.KeyOf(ENUM_COMMUNITY.FANPAGE), "");
        }
    }

    private void Set(string support, string privacy)
    {
        var settings = world.Get<SettingsStore>();
        settings.Set(Makers.SupportKey, support);
        settings.Set(Makers.PrivacyKey, privacy);
        settings.Set(GameConstant.LAST_SEND_SUPPORT_TICKET, "");
    }
}
