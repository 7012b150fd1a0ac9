using System.ComponentModel;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// How far the player has come in the story, and what he was taught.
public sealed partial class DebugOptions
{
    private const int MostStars = 3;

    /// <summary>Where nothing is left to be learned.</summary>
    private const int MapAfterLessons = 8;

    [Category("Utils"), Sort(5)] public int TargetChapter { get; set; } = 10;

    [Category("Utils"), Sort(5)] public int cheatStageWithStar { get; set; } = MostStars;

    /// <summary>Counted from 0.</summary>
    public int targetCurrentMap { get; set; }

    /// <summary>Ways to side isles are not shown, for pictures of the world map.</summary>
    public bool isBlockShowRoad { get => UIExtraPath.isBlockShowRoad; set => UIExtraPath.isBlockShowRoad = value; }

    private static StoryModeData Story => Save.storyModeData;

    private int Chapters => TargetChapter = Math.Clamp(TargetChapter, 1, GameInformation.instance.mapStoryModeInfo.listStageInfo.Count);

    private int Stars => cheatStageWithStar = Math.Clamp(cheatStageWithStar, 0, MostStars);

    /// <summary>The first chapters are won with so many stars, all others are still to come.</summary>
    [Category("Utils"), Sort(5), DisplayName("CheatStage/Chapter")]
    public void CheatStage()
    {
        ClearChapters(Chapters, Stars);
        GoHome();
    }

    /// <summary>The same for the stages beside their maps.</summary>
    [Category("Utils"), Sort(5)]
    public void CheatStarBonusStage()
    {
        int maps = MapsIn(Chapters);
        for (int map = 0; map < maps; map++)
        {
            int count = Story.MapInfoAt(map)?.MapExtraInfos.Count ?? 0;
            if (count == 0)
                continue;
            var record = Story.ListExtraStage.Find(extra => extra.parentMapIndex == map);
            if (record == null)
                Story.ListExtraStage.Add(record = new() { parentMapIndex = map });
            record.extraStageStarsData = [.. Enumerable.Range(0, count).Select(_ => new StoryModeStarData(Stars))];
            record.currentExtraStage = Stars > 0 ? count : 0;
        }
        GoHome();
    }

    /// <summary>On the open world map: the squad flies to the next map and on, with whom it will meet there and something that fell.</summary>
    [ClosesConsole]
    public void TestMoveNode()
    {
        if (MainMenuScreenController.instance?.Object.GetInChildren<UIStoryMode_WorldMap_Controller>() is not { } map)
            return;
        int first = Math.Max(Story.MapToPlay - 2, 0);
        map.TestMoveNode(first, Math.Min(first + 3, StoryModeData.TotalMaps - 1), itemDrop: ItemInfo.Of(ItemInfo.ItemID.diamond).icon);
    }

    /// <summary>On the open world map: presses each gate that can open.</summary>
    [ClosesConsole]
    public void CheckAutoUnlock()
    {
        var gates = new List<UIStoryMode_WorldMap_StageLocker_Controller>();
        MainMenuScreenController.instance?.Object.GetAllInChildren(gates);
        gates.FindAll(gate => gate.CanAutoUnlock).ForEach(gate => gate.OnClick());
    }

    /// <summary>Chests of the first chapter that were claimed wait again.</summary>
    public void ResetOpened() => Story.ListChapterRewardUnlockData.FirstOrDefault()?.ResetOpened();

    public void CheatCurrentMap()
    {
        Story.currentMap = targetCurrentMap = Math.Clamp(targetCurrentMap, 0, StoryModeData.TotalMaps);
        Story.lastCurrentStage = Story.currentStage;
        Story.Select(Math.Min(Story.currentMap, StoryModeData.TotalMaps - 1));
        GoHome();
    }

    /// <summary>As somebody who has learned all: the first maps are won.</summary>
    [Category("Utils"), Sort(5)]
    public void FinishAllTutorial()
    {
        InitEventNewbieQuest();
        Player.PlayerName = FormattableString.Invariant($"GUEST{World.Current.Random.Range(0, 100_000)}");
        Save.stepByStepTutorialStageV2 = StepByStepTutorialStageV2.None;
        if (Player.level <= 1)
            (Player.exp, Player.Level) = (1, 3);
        ClearMaps(MapAfterLessons, MostStars);
        SaveAll();
        SceneLoader.Instance.LoadLevelAfterFirstTutorial(Constant.SCENENAME_MainMenu);
    }

    public void ResetElementDialogTuto() =>
        (Player.showedDialogTutorialElemenet, Player.showedDialogTutorialIncreaseDmg, Player.showedDialogTutorialDecreaseDmg) = (false, false, false);

    private static int MapsIn(int chapters) => GameInformation.instance.mapStoryModeInfo.listStageInfo.Take(chapters).Sum(chapter => chapter.listMapInfo.Count);

    private static void ClearChapters(int chapters, int stars)
    {
        ClearMaps(MapsIn(chapters), stars);
        // The gate to the next one opens at home.
        Story.lastCurrentStage = chapters - 1;
    }

    private static void ClearMaps(int maps, int stars)
    {
        for (int map = 0; map < Story.stars.Count; map++)
        {
            Story.listStarData[map] = new(map < maps ? stars : 0);
            Story.stars[map] = map < maps ? stars : 0;
        }
        Story.currentMap = maps;
        Story.Select(Math.Min(maps, StoryModeData.TotalMaps - 1));
        Story.lastCurrentStage = Story.currentStage;
        // What begins with a map begins here too: the missions of the season.
        Save.OnIncreaseMap();
    }
}
