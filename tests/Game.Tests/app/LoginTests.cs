using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Between the program's start and the game: damaged saves, accounts, and the choice between two games.</summary>
public sealed class LoginTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private World world;
    private Hand hand;

    public LoginTests() => StartProgram();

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

    /// <summary>Closed while a name and a ship are asked for, and again in the first battle: each time the player goes on there, and in the end has what a stranger has.</summary>
    [Fact]
    public void WhoBeginsAnewFliesTheFirstBattleToo()
    {
        world.Get<SettingsStore>().Set(Constant.kFirstSesssion, 1);
        DataManager.Init(folder, beginAnew: true);
        ComeTo(Constant.SCENENAME_Register);
        RestartProgram();
        ComeTo(Constant.SCENENAME_Register);
        var name = world.Root.GetInChildren<InputNickName_Controller>()!;
        Assert.True(hand.Until(() => name.Object.GetInChildren<TextField>() is { IsRunning: true }, 30, new Newcomer(world).Step));
        name.Object.GetInChildren<TextField>()!.Content = "Vela";
        Press("Ok");
        var ships = new List<ChoosePombrelSelectionItem_Controller>();
        world.Root.GetAllInChildren(ships);
        Assert.Single(ships.Select(ship => IMountInfo.Of(ship.mountType)).Select(ship => (ship.basicLevel, ship.basicLevelEvolution, ship.basicRarity)).Distinct());
        hand.Click(ships[^1].Object);
        Press("Take");
        world.RunUntil(() => GameplayTutorialManager.instance != null);

        RestartProgram();
        ComeTo(Constant.SCENENAME_GamePlay_Tutorial);
        var battle = GameplayTutorialManager.instance!;
        (battle.collectionInfo.gold, battle.collectionInfo.numberOfEgg, battle.collectionInfo.eggType) = (90, 1, ItemInfo.ItemID.MagicalEgg);
        battle.SetUpEndGame(isWin: true);
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading);
        var (player, ship, nest) = (DataManager.Instance.playerData, DataManager.Instance.mountData.currentMountDetail, DataManager.Instance.inventoryData.eggStoreData.slot1);
        Assert.Equal(("Vela", 90, ships[^1].mountType, EggStatus.NewEgg, ship.mountType), (player.name, player.gold, ship.mountType, nest.status, nest.mountType));
        RestartProgram();
        ComeTo(Constant.SCENENAME_MainMenu);
    }

    /// <summary>Home keeps some things for the second visit. Who chooses his language on the first evening was never away.</summary>
    [Fact]
    public void AnotherLanguageIsNoOtherVisit()
    {
        DataManager.Init(folder);
        (DataManager.Instance.playerData.name, DataManager.Instance.firstSteps) = ("Maro", FirstSteps.Done);
        world.Get<SettingsStore>().Set(Constant.kFirstSesssion, 1);
        ComeTo(Constant.SCENENAME_MainMenu);
        UISetting_Controller.JustChangeLanguage = true;
        ComeTo(Constant.SCENENAME_MainMenu);
        Assert.Equal(1, DataManager.Instance.loginCount);
        RestartProgram();
        ComeTo(Constant.SCENENAME_MainMenu);
        Assert.Equal(2, DataManager.Instance.loginCount);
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

    /// <summary>Their old game could not be read; the account is known on this device, but keeps nothing of the new one.</summary>
    [Fact]
    public void ANewGameCanBeBoundToTheAccountOfTheOldOne()
    {
        ApplicationManager.Account.SignIn("Maro");
        world.Get<SettingsStore>().Set(Constant.kLoginType, (int)LoginType.GooglePlay);
        DataManager.Init(folder, beginAnew: true);
        PopupManager.Instance.CreatePopupLogin(null);
        Press("SignIn");
        hand.Wait(1);
        Assert.Equal("account-maro", DataManager.Instance.playerData.socialId);
    }

    /// <summary>Also when the player goes on with another game, whose screens come first.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("Here")]
    [InlineData("There")]
    public void ASocialNetworkRewardsTheFirstSignInOnce(string choice)
    {
        DataManager.Init(folder);
        world.Set<IIdentityProvider>(new Network());
        DataManager.Instance.playerData.PlayerName = "Maro";
        if (choice != null)
            CloudStorageHelper.Upload("SaveData/net-7_V3", SaveFile.Pack(System.Text.Encoding.UTF8.GetBytes(DataManager.GenerateDataJsonString())), null);
        int before = Riches();
        for (int time = 0; time < 2; time++)
        {
            ApplicationManager.SignIn("", player => ApplicationManager.Link(player, _ => { }), null);
            if (choice != null && time == 0)
                Press($"{choice}/Play");
            hand.Wait(1);
            if (choice == "There" && time == 0)
            {
                world.RunUntil(() => Scenes.Current == Constant.SCENENAME_Login);
                Press("Play");
            }
            hand.Wait(1);
            world.Find<ICloudStore>().Delete("SaveData/net-7_V3");
            Assert.Equal(before + 50, Riches());
        }
        Assert.Equal(("Vela", "net-7"), (DataManager.Instance.playerData.name, DataManager.Instance.playerData.socialId));
        var heard = new Listener();
        world.Set<IAnalyticsSink>(heard);
        ApplicationManager.LogEvent("anything");
        Assert.Equal(("Facebook", "net-7"), (heard.Player["SocialType"], heard.Player["SocialId"]));
        Assert.Empty(world.Log.Errors);

        static int Riches() => DataManager.Instance.playerData.diamond
            + DataManager.Instance.mailBoxData.listMails.Where(mail => mail.MultipleRewards != null).Sum(mail => mail.MultipleRewards.Sum(reward => reward.item.quantity));
    }

    /// <summary>The service can refuse the name: then the same ship can be taken again.</summary>
    [Fact]
    public void AChosenShipStaysChosen()
    {
        DataManager.Init(folder);
        Scenes.LoadNow("Register");
        var ships = world.Root.GetInChildren<ChoosePombrel_Controller>(includeInactive: true)!;
        var button = ships.Object.FindDeep("Take", includeInactive: true)!.Get<Button>()!;
        world.Routines.Start(ships.Ask());
        hand.Wait(1);
        Assert.False(button.Interactable);
        ships.Object.GetInChildren<ChoosePombrelSelectionItem_Controller>()!.OnPointerClick(null!);
        ships.OnClickButtonSubmit();
        hand.Wait(1);
        world.Routines.Start(ships.Ask());
        hand.Wait(1);
        Assert.True(button.Interactable);
        var ship = ships.Object.FindDeep("Ship", includeInactive: true)!;
        float height = ship.Position.Y;
        hand.Wait(0.2f);
        Assert.NotEqual(height, ship.Position.Y);
    }

    [Fact]
    public void WhoIsSignedOutKeepsTheirDronesInTheIndex()
    {
        DataManager.Init(folder);
        var save = DataManager.Instance;
        var drone = save.petData.AddNewPet(DOListPet.Instance.ListPetData[0].petType, 1);
        save.glimmerdexData.AddToMyGlimmerDex(DOListPet.Instance.ListPetData[1].petType);
        save.leaderboardDataV2.currentLeagueId = "league 7";
        ApplicationManager.ClearLoginInfo();
        Assert.Equal([drone.petType], save.glimmerdexData.myGlimmerdex);
        Assert.Equal("", save.leaderboardDataV2.currentLeagueId);
    }

    private sealed class Network : IIdentityProvider
    {
        public LoginType Kind => LoginType.Facebook;

        public Identity SignedIn { get; private set; }

        public Task<Identity> SignIn(string name) => Task.FromResult(SignedIn = new("net-7", "Vela"));

        public void SignOut() => SignedIn = null;
    }

    private void StartProgram()
    {
        world = new(1);
        hand = new(world);
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        world.Set<ICloudStore>(new CloudFolder(Path.Combine(folder, "cloud")));
    }

    private void RestartProgram()
    {
        world.Notify(AppNotice.Quitting);
        Assert.Empty(world.Log.Errors);
        world.Dispose();
        StartProgram();
        DataManager.Init(folder);
    }

    /// <summary>From the title.</summary>
    private void ComeTo(string scene)
    {
        Scenes.LoadNow(Constant.SCENENAME_Login);
        Press("Play");
        world.RunUntil(() => Scenes.Current == scene && !SceneLoader.Instance.isLoading);
    }

    /// <summary>The button of a popup or screen, once it is there.</summary>
    private void Press(string name)
    {
        SceneObject button = null;
        world.RunUntil(() => (button = Find(world.Root, name.Split('/'))) != null);
        hand.Wait(0.7f);
        hand.Click(button);
        hand.Wait(1);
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
