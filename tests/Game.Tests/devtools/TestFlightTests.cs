using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class TestFlightTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public TestFlightTests()
    {
        hand = new(world);
        DataManager.ResetToDefault();
    }

    private TestSquad Squad => world.Get<TestSquad>();

    public void Dispose() => world.Dispose();

    [Fact]
    public void AShipThatWasLockedSinceItsLastFlightFliesAgain()
    {
        Squad.Prepare(GamePlayMode.StoryMode);
        DebugOptions.Current.LockAllShips();
        Assert.False(Squad.Ship.hasSummoned);
        Squad.Prepare(GamePlayMode.StoryMode);
        Assert.True(Squad.Ship.hasSummoned);
    }

    [Fact]
    public void TheBattleHasTheChosenSquadAndLeadsBack()
    {
        Scenes.LoadNow(Constant.SCENENAME_TestGamePlay);
        hand.Wait(0.5f);
        Squad.Ship = TestSquad.New(IMountInfo.MountType.Pombrel_03);
        Squad.Ship.level = 7;
        Squad.Drones[TestSquad.Right] = TestSquad.New(IPetInfo.PetType.Pet_04);
        var page = world.Root.GetInChildren<TestGamePlay>().Object;
        hand.Click(page.Find("Tabs/Where"));
        hand.Click(page.Find("List").Get<RecycledList>().RowOf(4));
        var battle = world.WaitForBattle();
        Assert.Equal((IMountInfo.MountType.Pombrel_03, 7), (battle.Mount.mountDetail.mountType, battle.Mount.mountDetail.level));
        Assert.Equal([IPetInfo.PetType.Pet_04, IPetInfo.PetType.Pet_00, IPetInfo.PetType.Pet_01], DataManager.Instance.petData.listPetDetail.ConvertAll(drone => drone.petType));
        Assert.True(DataManager.savingSuspended);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.SetUpEndGame(isWin: true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        battle.panelResult.GoHome();
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_TestGamePlay && !SceneLoader.Instance.isLoading);
        Assert.Equal(IMountInfo.MountType.Pombrel_03, Squad.Ship.mountType);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Also by the ways without a result. Who then flies from home gets back there.</summary>
    [Theory]
    [InlineData("Endless", false)]
    [InlineData("Tutorial", true)]
    public void EachWayOutLeadsBack(string place, bool wins)
    {
        Scenes.LoadNow(Constant.SCENENAME_TestGamePlay);
        hand.Wait(0.5f);
        var page = world.Root.GetInChildren<TestGamePlay>().Object;
        hand.Click(page.Find("Tabs/Where"));
        hand.Click(page.Find("List").Get<RecycledList>().RowOf(place == "Endless" ? 1 : 2));
        world.WaitForBattle();
        hand.Wait(3);
        if (wins)
            GamePlayManager.instance.SetUpEndGame(isWin: true);
        else
            hand.Press(Key.Escape);
        world.RunUntil(() => Scenes.Current != Constant.SCENENAME_GamePlay && Scenes.Current != Constant.SCENENAME_GamePlay_Tutorial && !SceneLoader.Instance.isLoading);
        Assert.Equal((Constant.SCENENAME_TestGamePlay, false), (Scenes.Current, GameSetting.isTestMode));
    }

    /// <summary>The test squad never lands in the developer's own save.</summary>
    [Fact]
    public void NothingIsSavedAfterATestFlightNorAfterASignIn()
    {
        Squad.Prepare(GamePlayMode.Endless);
        bool isDone = false;
        ApplicationManager.SignIn("Maro", _ => isDone = true, _ => isDone = true);
        world.RunUntil(() => isDone);
        Assert.True(DataManager.savingSuspended);
    }

    [Fact]
    public void ATargetTellsWhatAHitWasWorth()
    {
        Scenes.LoadNow("gallery/weapons");
        world.Frames(300);
        GamePlayManager.instance.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(30);
        var target = world.Root.GetInChildren<MonsterTestController>();
        target.SetUpBurned(10, 20);
        GamePlayManager.instance.Mount.currentActiveGun.SetUpStopShot();
        world.Frames(120);
        target.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = 100, element = target.element } }, target.Object.Position);
        var labels = target.Labels;
        float bonus = float.Parse(labels.txtDamageBonusByBurned.Content), all = float.Parse(labels.txtTotalDamage.Content);
        Assert.Equal(("100", "20"), (labels.txtBasicDamage.Content, labels.txtTotalPercentDamageBonusByBurned.Content));
        Assert.Equal(all / 6, bonus, 0.1f);
    }
}
