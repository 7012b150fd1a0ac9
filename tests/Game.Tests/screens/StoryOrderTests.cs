using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The story for who does things in another order than the lessons and the golden buttons have them.</summary>
public sealed class StoryOrderTests : IDisposable
{
    private readonly World world = new(seed: 1);

    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Who has left the lesson, and done alone what it was about.</summary>
    [Theory]
    [InlineData(1, StepByStepTutorialStageV2.FeedPombrel2)]
    [InlineData(2, StepByStepTutorialStageV2.EquipPet3)]
    public void WhatIsKnownIsNotTaughtAgain(int map, StepByStepTutorialStageV2 stage)
    {
        DataManager.ResetToDefault();
        Save.playerData.name = "Maro";
        Save.dayCounts[DayCounts.GiftShown]++;
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2, Save.playerData.Gold) = (map, stage, 0);
        Save.mountData.currentMountDetail.level = 6;
        Save.petData.currentPetOnLeftDetail = Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_06, 1, 1);
        Save.petData.currentPetOnRightDetail = Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_03, 1, 1);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        for (int frame = 0; frame < 5 * Clock.FramesPerSecond; frame++)
        {
            world.Frame();
            Assert.False(StepByStepTutorialController.isPlaying);
        }
    }

    /// <summary>They teach what is new there, also to who never looks at the map; once.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ANewChapterHasItsSayBeforeTheFirstFlight(bool isNew)
    {
        DataManager.ResetToDefault();
        BattleSetup.Story(5, level: 30);
        Save.dayCounts[DayCounts.GiftShown]++;
        Save.playerData.staminaInfo.stamina = 90;
        Save.currentDialogStoryMode = isNew ? 0 : 6;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.Frames(60);
        PopupManager.Instance.CloseAll();
        MainMenuScreenController.Current.Object.GetInChildren<HomePanelController>().OnButtonBattleClicked();
        world.Frames(60);
        Assert.Equal((isNew, !isNew), (Dialogue_Manager.isShow, GamePlayManager.instance != null || SceneLoader.Instance.isLoading));
        var hand = new Hand(world);
        while (Scenes.Current != Constant.SCENENAME_GamePlay)
        {
            hand.Press(Key.Escape);
            world.Frames(30);
        }
    }

    [Fact]
    public void AShipThatAnIsleAsksForIsUpToIt()
    {
        DataManager.ResetToDefault();
        var isles = Enumerable.Range(0, StoryModeData.TotalMaps).SelectMany(static map => Save.storyModeData.KnownMap(map).MapExtraInfos.Select((isle, i) => (map, i, isle.ShipRequired)))
            .Where(static isle => isle.ShipRequired != IMountInfo.MountType.None).ToList();
        Assert.NotEmpty(isles);
        Assert.All(isles, static isle =>
        {
            var ship = Save.mountData.GetMountDetail(isle.ShipRequired);
            ship.ForcedSummon();
            Assert.True(ship.level >= StoryBattle.OfferOf(isle.map, isle.i).AdvisedLevel);
        });
    }

    [Fact]
    public void ABossSpeaksOnce()
    {
        TestBattle.Begin(world, 4);
        var words = Enumerable.Range(0, 3).Select(_ => BattleMode.Current.TakeWordsOfBoss(isBeaten: false)).ToList();
        Assert.NotNull(words[0]);
        Assert.Equal([null, null], words.Skip(1));
    }

    /// <summary>He was there for a star. The stage behind it has all of them.</summary>
    [Fact]
    public void WhoHasFlownBackIsLedToTheNewestStage()
    {
        const int newest = 37, old = 6;
        DataManager.Instance = new();
        BattleSetup.Story(newest, level: 400, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06]);
        var story = Save.storyModeData;
        for (int map = 0; map < newest; map++)
            (story.listStarData[map], story.stars[map]) = (new(3), 3);
        story.CheckForRewardChestCanUnlock();
        foreach (var record in story.ListChapterRewardUnlockData)
        {
            for (int i = 0; i < record.IsOpened.Count; i++)
                record.ForceOpenAt(i);
        }
        foreach (var ship in Save.mountData.listMountDetail.Where(ship => !ship.hasSummoned))
            ship.ForcedSummon();
        Save.playerData.Gold = 0;
        story.Select(old);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var battle = GamePlayManager.instance;
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.StartsWith(Terms.Get("Battle/NextStage"), battle.panelResult.btnMain.Caption);
        battle.panelResult.btnMain.Click();
        world.RunUntil(() => !battle.Alive());
        Assert.Equal(newest, story.currentMapSelected);
    }
}
