using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Takes a new player by the hand where something is to be learnt: the first battle, the first level, the first drone, the first
/// week, the season. One lesson a visit; <see cref="DataManager.stepByStepTutorialStageV2"/> says which one is next. Between them the golden buttons lead on.
/// </summary>
public sealed partial class StepByStepTutorialController : Component
{
    /// <summary>Seconds. What never comes must not keep the player waiting: after the first he can leave, after the second the lesson is given another time.</summary>
    private const float Patience = 1, LongestWait = 10;

    /// <summary>From the ring to the middle of the words, in canvas units; whoever says them stands above.</summary>
    private const float RoomAbove = 190, RoomBelow = 460, EdgeOfView = 500;

    /// <summary>Takes all touches while a lesson goes on.</summary>
    private SceneObject blockInteractionMask;

    private ForcedTutorialController forcedClickController;

    /// <summary>Says something as long as the ring is there.</summary>
    private Dialogue_Controller words;

    /// <summary>Stands there as long as the ring, or a long wait for it: whoever wants to look round alone presses it, or Escape.</summary>
    private SceneObject buttonLeave;

    private RoutineSlot escape;

    /// <summary>All touches and Escape, but for what the lesson points at.</summary>
    private Hold? grip;

    private HomePanelController homePanel;

    private sealed class Lesson
    {
        public bool IsGoingOn;
    }

    /// <summary>What it waited for did not come, or the player has left: the rest of the lesson is not given.</summary>
    private bool isLost;

    /// <summary>For a lesson that would come again with every visit.</summary>
    private Action? whenLeft;

    /// <summary>Nothing else may open by itself.</summary>
    public static bool isPlaying { get => World.Current.Get<Lesson>().IsGoingOn; private set => World.Current.Get<Lesson>().IsGoingOn = value; }

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    private static StageUnlockFeatureController Gates => StageUnlockFeatureController.Instance;

    private static StepByStepTutorialStageV2 Stage { get => Save.stepByStepTutorialStageV2; set => Save.stepByStepTutorialStageV2 = value; }

    public bool IsShowingForcedTutorial => forcedClickController.Object.ActiveInScene || blockInteractionMask.ActiveInScene;

    /// <summary>Null when there is nothing to learn now.</summary>
    /// <param name="isAtHome">Else the player has come to a screen, straight from a battle. In the hangar he can learn at once; elsewhere something waits for him.</param>
    public Routine? Show(HomePanelController home, bool isAtHome)
    {
        homePanel = home;
        SkipWhatIsPast();
        return Next(isAtHome) is { } lesson ? StartRoutine(Play(lesson)) : null;
    }

    private IEnumerator? Next(bool isAtHome) => Stage switch
    {
        _ when !isAtHome && (Hangar == null || PopupManager.Instance.HasActivePopup) => null,
        StepByStepTutorialStageV2.FeedPombrel2 when Gates.IsExactStageOrLevel(UnlockFeatureType.Tutorial_upgrade_ship) => FeedPombrel2(),
        StepByStepTutorialStageV2.EquipPet3 when Gates.IsExactStageOrLevel(UnlockFeatureType.Tutorial_equip_drone) => EquipPet3(),
        _ when !isAtHome => null,
        StepByStepTutorialStageV2.GoToBattle1 when Save.firstSteps == FirstSteps.Done && Save.storyModeData.currentMap == 0 => GoToBattle1(),
        StepByStepTutorialStageV2.StarterMission or StepByStepTutorialStageV2.FinalizeTutorial when StandsAtHome(ScreenID.FirstWeek) => TutorialNewbieQuest(),
        StepByStepTutorialStageV2.END when StandsAtHome(ScreenID.BattlePass) => UnlockBattlePass(),
        StepByStepTutorialStageV2.END when IsFirstPrizeDue => TakeFirstPrize(),
        _ => null,
    };

    /// <summary>What is open may be over, or not have come yet.</summary>
    private static bool StandsAtHome(ScreenID screen) => MainMenuScreenController.CanGoTo(screen) && ScreenTable.Of(screen) is { IsOnHome: true };

    /// <summary>Whoever has flown on without a lesson knows it by now, and gets the next one.</summary>
    private static void SkipWhatIsPast()
    {
        int map = Save.storyModeData.currentMap;
        if (Stage is StepByStepTutorialStageV2.GoToBattle1 or StepByStepTutorialStageV2.PlayStage1_1 && map > 0 && Save.firstSteps == FirstSteps.Done)
            Stage = StepByStepTutorialStageV2.FeedPombrel2;
        // So does whoever has found out alone.
        if (Stage == StepByStepTutorialStageV2.FeedPombrel2 && Save.mountData.currentMountDetail.level > 1)
            Stage = StepByStepTutorialStageV2.PlayStage1_2;
        if (Stage is StepByStepTutorialStageV2.FeedPombrel2 or StepByStepTutorialStageV2.PlayStage1_2 && map > Gates.GetUnlockStage(UnlockFeatureType.Tutorial_upgrade_ship))
            Stage = StepByStepTutorialStageV2.EquipPet3;
        if (Stage == StepByStepTutorialStageV2.EquipPet3
            && (map > Gates.GetUnlockStage(UnlockFeatureType.Tutorial_equip_drone) || Save.petData is { DroneForEmptySide: null, currentPetOnLeftDetail: not null }))
            Stage = StepByStepTutorialStageV2.StarterMission;
        // The first week has come and gone without it.
        if (Stage == StepByStepTutorialStageV2.StarterMission && Save.activatedEventNewbieQuest && ScreenTable.Of(ScreenID.FirstWeek) is { IsOnHome: false })
            Stage = StepByStepTutorialStageV2.END;
        // The first run ends with the season: it is introduced to who has come all the way.
        if (Stage != StepByStepTutorialStageV2.END && Gates.IsUnlocked(UnlockFeatureType.Battle_pass))
            Stage = StepByStepTutorialStageV2.None;
    }

    private IEnumerator Play(IEnumerator lesson)
    {
        using var whole = new Hold(this, () => isPlaying = true, End);
        // With all that it holds, also when it is left in the middle.
        using var given = lesson as IDisposable;
        (isLost, whenLeft) = (false, null);
        TakeGrip();
        while (!isLost && lesson.MoveNext())
            yield return lesson.Current;
    }

    private void TakeGrip() => grip = new(this, () => SetFree(false), () => SetFree(true));

    private void SetFree(bool isFree)
    {
        PressBackKeyController.instance.enableCheckBackKey = isFree;
        blockInteractionMask.Active = !isFree;
    }

    /// <summary>Nobody has to learn. Most lessons are offered once more on the next visit.</summary>
    public void Leave()
    {
        isLost = true;
        whenLeft?.Invoke();
        forcedClickController.Hide();
    }

    private void End()
    {
        isPlaying = words.Object.Active = false;
        grip?.Dispose();
        KeepHere();
        forcedClickController.Hide();
        ApplicationManager.enableSave = true;
    }

    /// <summary>The lesson is learnt, and will not come again.</summary>
    private static void Finish(StepByStepTutorialStageV2 next)
    {
        Stage = next;
        ApplicationManager.enableSave = true;
    }

    /// <summary>A screen that has just opened is looked at when it is filled.</summary>
    private IEnumerator WaitFor(Func<bool> isThere)
    {
        for (float waited = 0; !isLost && (Menu.HasComing || !isThere()); waited += Time.RealDelta)
        {
            if (waited > LongestWait)
            {
                World.Log.Warning($"The lesson {Stage} has found nothing to point at");
                Leave();
            }
            if (waited > Patience)
                LetLeave();
            yield return null;
        }
        KeepHere();
    }

    private void LetLeave()
    {
        buttonLeave.Active = true;
        escape.StartUnlessRunning(this, LeaveByKey);
    }

    private void KeepHere()
    {
        buttonLeave.Active = false;
        escape.Stop();
    }

    /// <summary>Everything is dark but one thing, which waits for so many presses.</summary>
    /// <param name="find">Null as long as it is not there.</param>
    /// <param name="press">What a press does: the ring keeps it from the thing itself.</param>
    /// <param name="line">Name of a list with one line, which stands as long as the ring. None where it explains itself.</param>
    private IEnumerator Press(Func<SceneObject?> find, Action press, string? line = null, int times = 1)
    {
        yield return WaitFor(() => find() is { ActiveInScene: true });
        if (isLost)
            yield break;
        var target = find()!;
        LetLeave();
        // Screens slide in.
        yield return Wait.RealSeconds(0.35f);
        if (isLost)
            yield break;
        InGameNotiController.Instance?.GiveWay();
        int pressed = 0;
        forcedClickController.onFocusOnRectClicked = () =>
        {
            if (find() is not { ActiveInScene: true })
            {
                // It has gone meanwhile.
                Leave();
                return;
            }
            press();
            if (++pressed >= times)
                forcedClickController.Hide();
        };
        if (line != null)
            Say(line, target);
        yield return forcedClickController.ShowFocusOnRectTransform(target.Frame!, animated: true, hideOnClick: false);
        KeepHere();
        forcedClickController.onFocusOnRectClicked = null;
        words.Object.Active = false;
    }

    private IEnumerator LeaveByKey()
    {
        // The press that has led here is over first. In a talk the key goes on with that.
        do
            yield return null;
        while (!World.Get<Input>().IsReleased(Key.Escape) || Dialogue_Manager.IsSpeaking);
        Leave();
    }

    /// <summary>Above what it is about, or below it where there is more room.</summary>
    private void Say(string line, SceneObject about)
    {
        words.Object.Active = true;
        var place = blockInteractionMask.Frame!;
        float y = (about.Frame!.WorldMiddle.Y - place.WorldMiddle.Y) / place.Object.Scale.Y, half = about.Frame.Height / 2;
        words.Object.Frame!.AnchoredPosition = new(0, Math.Clamp(y > 0 ? y - half - RoomBelow : y + half + RoomAbove, -EdgeOfView, EdgeOfView));
        words.StopRoutines();
        words.StartRoutine(words.ShowDialogue(ListOf(line).listDialogue[0], 0, new(StopAnimText: false, DelaySkip: 0, AutoClose: 0, PlaySound: true, About: null)));
    }

    private static Routine Talk(string list) => Dialogue_Manager.StartShowDialogueList(ListOf(list));

    private static DataDialogueList ListOf(string name) => Assets.Load<DataDialogueList>("DataObject/Dialogues/" + name)!;
}
