using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Lessons of the first evening, for somebody who presses what has a ring round it.</summary>
public sealed class FirstStepsTests : IDisposable
{
    private const int LongestLesson = 40 * Clock.FramesPerSecond;

    private readonly World world = new(seed: 1);
    private readonly Newcomer newcomer;

    public FirstStepsTests()
    {
        newcomer = new(world);
        DataManager.ResetToDefault();
        (Save.playerData.name, Save.playerData.Gold) = ("Maro", 1000);
        Save.dayCounts[DayCounts.GiftShown]++;
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Whoever leaves in the middle gets the lesson again.</summary>
    [Theory]
    [InlineData(0, StepByStepTutorialStageV2.GoToBattle1, StepByStepTutorialStageV2.PlayStage1_1)]
    [InlineData(1, StepByStepTutorialStageV2.FeedPombrel2, StepByStepTutorialStageV2.PlayStage1_2)]
    [InlineData(2, StepByStepTutorialStageV2.EquipPet3, StepByStepTutorialStageV2.StarterMission)]
    [InlineData(3, StepByStepTutorialStageV2.StarterMission, StepByStepTutorialStageV2.END)]
    [InlineData(11, StepByStepTutorialStageV2.END, StepByStepTutorialStageV2.None)]
    public void EachLessonIsLearntByPressingWhatIsMeant(int map, StepByStepTutorialStageV2 stage, StepByStepTutorialStageV2 next)
    {
        Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_06, 1, 1);
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (map, stage);
        int level = Save.mountData.currentMountDetail.level;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => StepByStepTutorialController.isPlaying);
        Assert.Equal(stage, Save.stepByStepTutorialStageV2);
        // The battle has led past home.
        MainMenuScreenController.OpensWith = map >= 3 ? ScreenID.StoryMode : ScreenID.Home;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => Save.stepByStepTutorialStageV2 == next);
        Follow(() => !StepByStepTutorialController.isPlaying);
        Assert.True(PressBackKeyController.instance.enableCheckBackKey);
        Assert.Equal(stage == StepByStepTutorialStageV2.FeedPombrel2 ? level + 2 : level, Save.mountData.currentMountDetail.level);
        Assert.Equal(map >= 2 && stage == StepByStepTutorialStageV2.EquipPet3, Save.petData.currentPetOnLeftDetail != null);
    }

    /// <summary>The golden buttons lead past the harbour: what was missed is not taught any more, and what comes next is.</summary>
    [Theory]
    [InlineData(2, StepByStepTutorialStageV2.FeedPombrel2, StepByStepTutorialStageV2.EquipPet3)]
    [InlineData(8, StepByStepTutorialStageV2.GoToBattle1, StepByStepTutorialStageV2.StarterMission)]
    [InlineData(30, StepByStepTutorialStageV2.GoToBattle1, StepByStepTutorialStageV2.None)]
    public void WhoHasFlownOnGetsTheNextLesson(int map, StepByStepTutorialStageV2 stage, StepByStepTutorialStageV2 next)
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (map, stage);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => Save.stepByStepTutorialStageV2 == next);
    }

    /// <summary>With what was earned in the mail.</summary>
    [Fact]
    public void TheFirstWeekClosesWhenItIsOver()
    {
        Scenes.LoadNow("gallery/first-week");
        Follow(() => MainMenuScreenController.instance.Object.GetInChildren<EventNewbieQuest_Popupmain>() is { isVisible: true });
        foreach (int days in new[] { 8, 1 })
        {
            MovedClock.GoTo(Save.metaEvent_NewbieQuest.timeToInActive.AddDays(1 - days).AddHours(1));
            for (int frame = 0; frame < 3 * Clock.FramesPerSecond; frame++)
                world.Frame();
            Assert.Equal(days == 1, PressBackKeyController.instance.IsOnHomeScreen());
        }
        Assert.Contains(Save.mailBoxData.listMails, mail => mail.kind == MailDetail.MailType.EventNewbie);
    }

    /// <summary>A ship that never grew, and a card of a later stage: Pell pays for two levels, once.</summary>
    [Fact]
    public void WhoForgetsTheShipIsRemindedOnce()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2, Save.playerData.Gold) = (4, StepByStepTutorialStageV2.None, 0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => MainMenuScreenController.instance.completedStartIe);
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        Follow(() => MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>() is { isVisible: true });
        int level = Save.mountData.currentMountDetail.level;
        MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>().OnClickButtonShowMap(4);
        Assert.True(StepByStepTutorialController.isPlaying);
        Follow(() => !StepByStepTutorialController.isPlaying);
        Assert.Equal(level + 2, Save.mountData.currentMountDetail.level);
        PopupManager.Instance.CloseAll();
        Save.mountData.currentMountDetail.level = 1;
        MainMenuScreenController.instance.stepByStepTutorialController.CheckToShowTutorialRemindUpgradeShip(4);
        Assert.False(StepByStepTutorialController.isPlaying);
    }

    private void Follow(Func<bool> isThere)
    {
        for (int frame = 0; !isThere(); frame++)
        {
            Assert.True(frame < LongestLesson, $"Nothing leads on from {Save.stepByStepTutorialStageV2}");
            newcomer.Step();
            world.Frame();
            world.Get<Input>().EndFrame();
        }
    }
}
