using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SettingsTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;

    public SettingsTests()
    {
        DataManager.ResetToDefault();
        hand = new(world);
    }

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void TheSkillButtonGoesWhereThePlayerWantsIt()
    {
        int moves = 0;
        GameSetting.OnChangePositionButtonSkill += () => moves++;
        var places = Open().Object.Find("Panel/Sheet/Play/Skill places");
        Assert.True(places.Find("Middle left").Get<Toggle>().On);
        foreach (var place in Enum.GetValues<PositionOfButtonSkillInGame>())
        {
            hand.Click(places.Find(place switch
            {
                PositionOfButtonSkillInGame.BottomLeft => "Bottom left",
                PositionOfButtonSkillInGame.MiddleLeft => "Middle left",
                PositionOfButtonSkillInGame.BottomRight => "Bottom right",
                _ => "Middle right",
            }));
            Assert.Equal(place, DataManager.Instance.positionOfButtonSkillInGame);
        }
        Assert.Equal(4, moves);
    }

    [Fact]
    public void WhoWantsNoRequestsTurnsTheDateOfTheWebOff()
    {
        world.Set(new SettingsStore(Path.Combine(TestFolder.New(), "settings.json")));
        var settings = Open().Object;
        hand.Click(settings.Find("Panel/Sheet/Tabs/Screen"));
        hand.Wait(0.3f);
        hand.Click(settings.Find("Panel/Sheet/Screen/Date/Toggle"));
        Assert.False(DateTimeHelper.Instance.MayAskWeb);
    }

    /// <summary>The list greets in the new language for a moment. Who closes it meanwhile has chosen; who only looks has not.</summary>
    [Theory]
    [InlineData(3, false, "vi")]
    [InlineData(3, true, "vi")]
    [InlineData(0, true, "")]
    public void AChosenLanguageComesHoweverTheListCloses(int row, bool closes, string expected)
    {
        string chosen = "";
        UILanguageController.Open(restarts: false, code => chosen += code);
        hand.Wait(0.6f);
        var list = PopupManager.Instance.Object.GetInChildren<UILanguageController>()!.Object;
        if (row > 0)
            hand.Click(list.Find("Panel/Rows/Content").Children[row]);
        if (closes)
            hand.Press(Key.Escape);
        hand.Wait(2);
        Assert.Equal((expected, false), (chosen, PopupManager.Instance.HasActivePopup));
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData(23.9, false)]
    [InlineData(24.1, true)]
    public void ThereIsOneCopyADay(double? hoursSinceTheLast, bool isOffered)
    {
        if (hoursSinceTheLast is { } hours)
            DataManager.Instance.lastSaveTime = DateTimeHelper.Instance.GetTimeNow().AddHours(-hours);
        var settings = Open();
        hand.Click(settings.Object.Find("Panel/Sheet/Tabs/Account"));
        var button = settings.Object.Find("Panel/Sheet/Account/Copy/Button").Get<Button>();
        Assert.Equal((isOffered, isOffered), (button.Interactable, button.Caption == Terms.Get("Setting/BackUp")));
    }

    [Theory]
    [InlineData(2.5f, false)]
    [InlineData(3.5f, true)]
    public void AnAccountGoesOnlyWhenTheButtonIsHeld(float seconds, bool isGone)
    {
        int deletions = 0;
        var question = PopupManager.Instance.Open<PopupDeleteAccount>("popups/delete-account", popup => popup.Init(() => deletions++));
        hand.Wait(1);
        var finger = new Pointer { Position = question.Object.Find("Panel/Delete").Frame!.WorldMiddle, IsNew = true };
        world.Get<Input>().Pointers.Add(finger);
        hand.Wait(seconds);
        finger.IsReleased = true;
        hand.Wait(1);
        Assert.Equal((isGone ? 1 : 0, !isGone), (deletions, PopupManager.Instance.HasActivePopup));
    }

    [Fact]
    public void ThePlayerWalksToTheFolderOfCopies()
    {
        string shared = Path.Combine(TestFolder.New(), "shared");
        Directory.CreateDirectory(Path.Combine(shared, "games"));
        world.Get<SettingsStore>().Set(CloudFolder.FolderKey, shared);
        var popup = PopupManager.Instance.Open<PopupCopyFolder>("popups/copy-folder", popup => popup.StartShow());
        hand.Wait(1);
        var list = popup.Object.Find("Panel/Folders/List").Get<RecycledList>();
        hand.Click(list.RowOf(1));
        hand.Wait(0.1f);
        Assert.Equal(1, list.Count);
        // As Windows copies it.
        var field = popup.Object.GetInChildren<TextField>()!;
        field.Content = $"\"{field.Content}\"";
        popup.Use();
        Assert.Equal(Path.Combine(shared, "games"), CloudFolder.Chosen);
    }

    private UISetting_Controller Open()
    {
        var settings = PopupManager.Instance.Open<UISetting_Controller>("popups/settings", popup => popup.StartShow());
        hand.Wait(1);
        return settings;
    }
}
