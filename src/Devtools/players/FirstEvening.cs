using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// Somebody plays from the first start on and does only what the screen suggests. Written down is where that leads astray: back to an
/// old stage, to a door that stays closed, past the place or the chest that a result has promised or the words of a new chapter, or nowhere at all.
/// </summary>
public sealed class FirstEvening(World world)
{
    private const int LongestStay = 4 * 60 * Clock.FramesPerSecond, LongestBattle = 15 * 60 * Clock.FramesPerSecond;

    /// <summary>A refusal comes with the press.</summary>
    private const int FramesOfPress = 15;

    private readonly Newcomer newcomer = new(world);
    private readonly Dictionary<int, int> flights = [];
    private readonly List<string> faults = [];
    private GamePlayManager? battle;
    private ScreenRow? promised;
    private Button? pressed;
    private long pressedAt, cameAt;
    private string scene = "";

    /// <summary>Open when a result led to another one; -1 otherwise.</summary>
    private int chestsBefore = -1;

    /// <summary>How often each map was flown.</summary>
    public IReadOnlyDictionary<int, int> Flights => flights;

    public IReadOnlyList<string> Faults => faults;

    /// <summary>An old stage that the player has chosen himself, and may fly again; -1 for none.</summary>
    public int Chosen { get; set; } = -1;

    /// <summary>Nothing on the screen leads on any more.</summary>
    public bool IsStuck { get; private set; }

    /// <summary>Null for a ring or somebody's words.</summary>
    public Button? Pressed => newcomer.LastButton;

    private long Now => world.Clock.FrameNumber;

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    /// <summary>Before each frame.</summary>
    public void Step()
    {
        newcomer.Step();
        if (newcomer.LastButton is { } button && button != pressed)
        {
            (pressed, pressedAt) = (button, Now);
            if (button.Caption == Terms.Get("Battle/ToChest"))
                chestsBefore = ChestsOpened;
            else if (Scenes.Current == Constant.SCENENAME_GamePlay)
                // The result held him up with a gift, and leads elsewhere now.
                chestsBefore = -1;
        }
        if (Scenes.Current != scene || GamePlayManager.instance is { canShowScene: true } began && began != battle)
        {
            (scene, cameAt) = (Scenes.Current, Now);
            pressed = null;
        }
        LookAtBattle();
        LookAtPromise();
        LookAtDoors();
        if (Now - cameAt < (scene == Constant.SCENENAME_MainMenu ? LongestStay : LongestBattle) || IsStuck)
            return;
        IsStuck = true;
        Blame($"nothing leads on from {Place}");
    }

    private static int ChestsOpened => Story.ListChapterRewardUnlockData.Concat(Story.ListChapterRewardExtraUnlockData).Sum(static chapter => chapter.CountClaimed());

    private static string Place => Scenes.Current != Constant.SCENENAME_MainMenu ? Scenes.Current : MainMenuScreenController.instance?.Place?.Name ?? "home";

    /// <summary>Old stages are for those who lack stars.</summary>
    private void LookAtBattle()
    {
        if (Scenes.Current != Constant.SCENENAME_GamePlay || GamePlayManager.instance is not { canShowScene: true } now || now == battle)
            return;
        battle = now;
        if (chestsBefore == ChestsOpened)
            Blame($"\"{Terms.Get("Battle/ToChest")}\" has led to no chest");
        chestsBefore = -1;
        int map = Story.currentMapSelected;
        flights[map] = flights.GetValueOrDefault(map) + 1;
        if (map > 0 && map == Story.currentMap && Story.subCurrentMap == 0 && DataManager.Instance.currentDialogStoryMode <= map)
            Blame($"{FBUtils.StageLabel(map)} begins without the words of its chapter");
        if (map != Chosen && map < Story.currentMap && (Story.IsStageUnlocked(Story.currentStage) || Story.IsGateReady))
            Blame($"{FBUtils.StageLabel(map)} is flown again, while {FBUtils.StageLabel(Story.currentMap)} waits");
    }

    /// <summary>The button of a result names a screen: that comes first.</summary>
    private void LookAtPromise()
    {
        if (MainMenuScreenController.OpensWithShip != null)
            promised = ScreenTable.Of(ScreenID.PombrelDetail);
        else if (MainMenuScreenController.OpensWith != ScreenID.Home)
            promised = ScreenTable.Of(MainMenuScreenController.OpensWith);
        else if (promised != null && MainMenuScreenController.instance is { } menu && !SceneLoader.Instance.isLoading)
        {
            if (menu.Place?.Template != promised.Template)
                Blame($"a result has promised {promised.Name}, and {Place} came");
            promised = null;
        }
    }

    private void LookAtDoors()
    {
        if (pressed == null || Now - pressedAt > FramesOfPress || world.Root.GetInChildren<ToastController>() is not { } toast || !IsRefusal(toast.Words))
            return;
        Blame($"\"{pressed.Caption}\" leads from {Place} to a closed door: {toast.Words}");
        pressed = null;
    }

    private static bool IsRefusal(string words) => new[] { "Error/StageIsLocked", "Battle/NotNow", "UI/ComingSoon", "UI/NoEventUnlockShip" }.Any(term => Terms.Get(term) == words)
        || Enumerable.Range(0, StoryModeData.TotalMaps).Any(map => FBUtils.GetUnlockAtStageText(map) == words);

    private void Blame(string fault)
    {
        if (!faults.Contains(fault))
            faults.Add(fault);
    }
}
