using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Between the program's start and the game: damaged saves, accounts, and the choice between two games.</summary>
public sealed class LoginTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private readonly World world = new(1);
    private readonly Hand hand;

    public LoginTests()
    {
        hand = new(world);
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        world.Set<ICloudStore>(new CloudFolder(Path.Combine(folder, "cloud")));
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void WithBothSavesDamagedThePlayerDecidesAndNothingIsLost()
    {
        string save = Path.Combine(folder, DataManager.fileName);
        File.WriteAllText(save, "not a save");
        File.WriteAllText(Path.ChangeExtension(save, ".bak"), "nor this");
        world.Get<SettingsStore>().Set(Constant.kFirstSesssion, 1);
        Assert.Throws<UnreadableSaveException>(() => DataManager.Init(folder));
        Scenes.LoadNow(Constant.SCENENAME_SPLASH);

        Press("Again");
        Assert.False(DataManager.isInited);
        Press("BeginAnew");
        Press("Buttons/Submit");
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_Login);
        DataManager.Save(saveInBackground: false, forceSave: true);

        Assert.Equal(["nor this", "not a save"], Directory.GetFiles(folder, "*.damaged-*").Order().Select(File.ReadAllText));
        // Somebody who begins anew is no stranger.
        Press("Play");
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_Register);
    }

    [Theory]
    [InlineData("There", 30, 5)]
    [InlineData("Here", 5, 30)]
    public void OfTwoGamesTheOtherOneIsKept(string choice, int played, int kept)
    {
        DataManager.Init(folder);
        var player = DataManager.Instance.playerData;
        player.PlayerName = "Maro";
        player.Level = 30;
        CloudStorageHelper.Upload("SaveData/account-maro_V3", SaveFile.Pack(System.Text.Encoding.UTF8.GetBytes(DataManager.GenerateDataJsonString())), null);
        player.Level = 5;

        PopupManager.Instance.CreatePopupLogin(null);
        Press("SignIn");
        Press($"{choice}/Play");
        hand.Wait(1);

        Assert.Equal((played, "account-maro"), (DataManager.Instance.playerData.level, DataManager.Instance.playerData.socialId));
        var other = DataManager.Load(System.Text.Encoding.UTF8.GetString(SaveFile.Unpack(File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder, "*.other-*"))))));
        Assert.Equal(kept, other.playerData.level);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void AChoiceThatWasBrokenOffLeavesAGuestWithTheirName()
    {
        DataManager.Init(folder);
        DataManager.Instance.playerData.PlayerName = "Maro";
        ApplicationManager.Account.SignIn("Maro");
        world.Get<SettingsStore>().Set("RESOLVING_EXISTS_CLOUD_SAVE", 1);
        Scenes.LoadNow(Constant.SCENENAME_SPLASH);
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_Login);
        Assert.Equal(("Maro", null), (DataManager.Instance.playerData.name, ApplicationManager.Account.SignedIn));
    }

    /// <summary>The button of a popup or screen, once it is there.</summary>
    private void Press(string name)
    {
        SceneObject button = null;
        world.RunUntil(() => (button = Find(world.Root, name.Split('/'))) != null);
        hand.Wait(0.5f);
        hand.Click(button);
        hand.Wait(0.5f);
    }

    private static SceneObject Find(SceneObject place, string[] path)
    {
        foreach (var child in place.Children.Where(child => child.Active))
        {
            if (child.Name == path[0] && (path.Length == 1 ? child.Get<Button>() == null ? null : child : Find(child, path[1..])) is { } here)
                return here;
            if (Find(child, path) is { } deeper)
                return deeper;
        }
        return null;
    }
}
