using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

public enum TutorialStep
{
    TurnOnTheLight = 1,
    PlayerEnter,
    Dialogue_1,
    BuyConsumableItem,
    Dialogue_2,
    ShowHandGuideAndStartMove,
    Dialogue_3,
    CreateWaveDropTeamLevelUp1 = 9,
    CreateSecondWaveMonster,
    ActiveButtonSkill,
    Dialogue_4,
    LetPlayerPressButtonSkill,
    CreateWaveMagicChest,
    Dialogue_5,
    LetPlayerCollectEgg,
    Dialogue_6,
    EndGame,
    CreateWaveDropSuperShot,
    PlayerShoot,
    CreateWaveBoss,
    CreateWaveDropTeamLevelUp2,
    DestroyBossAfterSkillPressed,
    CreateWaveBeforeSummonPet,
    CreateWaveAfterSummonPet,
    SummonPet,
}

/// <summary>
/// The script of the first battle: one step after the other, each of which asks for the next one. What is fought in them is in
/// GamePlayTutorialController.Fights.cs.
/// </summary>
public sealed partial class GamePlayTutorialController : Component
{
    private const float TimeToLighten = 2;

    /// <summary>Special skills that the player takes home.</summary>
    private const int SkillsForTheRoad = 5;

    /// <summary>The steps in playing order. The fall of the boss leads to Dialogue_6 from wherever it is; the last one ends the battle.</summary>
    public List<TutorialStep> listTutorialStep = [];

    public Dictionary<TutorialStep, DataDialogueList> dialogues = [];
    public GameplayTutorialManager manager;

    /// <summary>Lies over the whole view, at the beginning and at the end.</summary>
    public CanvasGroup imgShadowCanvas;

    /// <summary>Points at what shall be pressed.</summary>
    public ForcedTutorialController focus;

    private int currentStepIndex;

    /// <summary>With the press that ended the words about it.</summary>
    private bool hasPressedWhatWasMeant;

    /// <summary>Whatever the script names first, it begins in the dark.</summary>
    public TutorialStep currentStep => currentStepIndex == 0 ? TutorialStep.TurnOnTheLight : listTutorialStep[currentStepIndex];

    public void StartPlay(float delay)
    {
        manager.letsMrTolvikHelpToRevive = true;
        Play(0, delay);
    }

    /// <summary>A late wish at the end of the script changes nothing.</summary>
    public void PlayNextScene(float delay)
    {
        if (currentStepIndex < listTutorialStep.Count - 1)
            Play(currentStepIndex + 1, delay);
    }

    public void PlaySceneAfterBossDie(float delay)
    {
        if (currentStepIndex < listTutorialStep.Count - 1)
            Play(listTutorialStep.IndexOf(TutorialStep.Dialogue_6), delay);
    }

    /// <summary>Nothing else can be pressed until it is done, by a click or by whatever key does it.</summary>
    public IEnumerator PointAt(RectFrame? target, Action press, Func<bool> isDone)
    {
        focus.onFocusOnRectClicked = press;
        focus.NamesKey = true;
        Routine? shown = null;
        var input = World.Get<Input>();
        while (!isDone())
        {
            if (shown is not { IsRunning: true })
                shown = StartRoutine(focus.ShowFocusOnRectTransform(target));
            else if (focus.Object.Active && (input.IsPressed(Key.Space) || input.RightButtonPressed))
                focus.OnFocusedRectClicked();
            yield return null;
        }
        focus.Hide();
    }

    public IEnumerator FadeShade(float from, float to, float duration)
    {
        imgShadowCanvas.Object.Active = true;
        yield return Tween.Value(from, to, duration, alpha => imgShadowCanvas.Alpha = alpha).LinkTo(this);
        imgShadowCanvas.Object.Active = to > 0;
    }

    private static void Report(string name, params ReadOnlySpan<(string, object)> values) => ApplicationManager.LogEvent(name, values);

    /// <summary>The time between steps passes in real time: some of them begin while the battle stands still. None begins behind the pause screen.</summary>
    private void Play(int index, float delay)
    {
        currentStepIndex = index;
        var step = currentStep;
        Tween.Call(delay, () => StartRoutine(Begin(step))).InRealTime().LinkTo(this);
    }

    private IEnumerator Begin(TutorialStep step)
    {
        while (manager.IsPauseGame)
            yield return null;
        World.Log.Info($"ActionWithIndexScene: {step}");
        yield return RoutineOf(step);
    }

    private IEnumerator RoutineOf(TutorialStep step) => step switch
    {
        TutorialStep.TurnOnTheLight => TurnOnTheLight(),
        TutorialStep.PlayerEnter => PlayerEnter(),
        TutorialStep.BuyConsumableItem => BuyConsumableItem(),
        TutorialStep.ShowHandGuideAndStartMove => ShowHandGuideAndStartMove(),
        TutorialStep.PlayerShoot => PlayerShoot(),
        TutorialStep.Dialogue_4 => TalkAboutSkill(),
        TutorialStep.Dialogue_5 => TalkAboutEgg(),
        TutorialStep.Dialogue_6 => LastWords(),
        TutorialStep.LetPlayerCollectEgg => LetPlayerCollectEgg(),
        TutorialStep.SummonPet => SummonPet(),
        TutorialStep.CreateWaveBoss => CreateWaveBoss(),
        TutorialStep.ActiveButtonSkill => ActiveButtonSkill(),
        TutorialStep.LetPlayerPressButtonSkill => LetPlayerPressButtonSkill(),
        TutorialStep.DestroyBossAfterSkillPressed => DestroyBossAfterSkillPressed(),
        TutorialStep.EndGame => EndGame(),
        _ => dialogues.ContainsKey(step) ? Talk(step) : PlayWaves(step),
    };

    private IEnumerator TurnOnTheLight()
    {
        Report("tutorial_begin");
        yield return FadeShade(1, 0, TimeToLighten);
        PlayNextScene(0);
    }

    private IEnumerator PlayerEnter()
    {
        manager.playerManager.SetUpIntro(() => PlayNextScene(0));
        yield break;
    }

    private IEnumerator Talk(TutorialStep step)
    {
        yield return Dialogue_Manager.StartShowDialogueList(dialogues[step]);
        PlayNextScene(0);
    }

    private IEnumerator TalkAboutEgg()
    {
        yield return KeepEgg();
        yield return WaitForShip();
        using (TimeScaleManager.Instance.StandStill(this))
            yield return TalkAbout(TutorialStep.Dialogue_5, placeOfEgg, focus.ShowFocusOnRect(placeOfEgg));
        focus.Hide();
        PlayNextScene(0);
    }

    /// <summary>The battle goes on standing still, and the ring stays, until the skill is pressed.</summary>
    private IEnumerator TalkAboutSkill()
    {
        yield return WaitForShip();
        StandStill();
        manager.btnSkill.Show(true);
        var button = manager.btnSkill.Object.Frame;
        yield return TalkAbout(TutorialStep.Dialogue_4, button!.WorldMiddle, focus.ShowFocusOnRectTransform(button));
        PlayNextScene(0);
    }

    /// <summary>What is meant stands out of the dark, with a ring round it.</summary>
    private IEnumerator TalkAbout(TutorialStep step, Vector2 place, IEnumerator show)
    {
        hasPressedWhatWasMeant = false;
        focus.NamesKey = step == TutorialStep.Dialogue_4;
        StartRoutine(show);
        var talk = Dialogue_Manager.StartShowDialogueList(dialogues[step], about: place);
        var input = World.Get<Input>();
        do
        {
            yield return null;
            if (input.Pointers.Find(static pointer => pointer.IsNew) is { } pointer)
                hasPressedWhatWasMeant = focus.Contains(pointer.Position);
            else if (input.IsPressed(Key.Space))
                hasPressedWhatWasMeant = true;
        }
        while (!talk.IsDone);
    }

    private IEnumerator BuyConsumableItem()
    {
        manager.ForceBuyConsumableItem(() =>
        {
            Report("tutorial_step_buy_specialskill");
            PlayNextScene(0);
        });
        yield break;
    }

    private IEnumerator ShowHandGuideAndStartMove()
    {
        manager.SetUpStartMoveToMount(() =>
        {
            Report("tutorial_step_control");
            PlayNextScene(2);
        });
        yield break;
    }

    private IEnumerator PlayerShoot()
    {
        Ship.SetUpFly();
        PlayNextScene(0);
        yield break;
    }

    private IEnumerator LastWords()
    {
        yield return Wait.Seconds(4);
        yield return Dialogue_Manager.StartShowDialogueList(dialogues[TutorialStep.Dialogue_6], _autoClose: 3.5f);
        PlayNextScene(0);
    }

    private IEnumerator EndGame()
    {
        Report("tutorial_step_gameplay", ("heath_lost", manager.collectionInfo.healthLost));
        DataManager.Instance.playerData.specialSkillItem = SkillsForTheRoad;
        yield return Wait.Seconds(2.5f);
        manager.SetUpEndGame(true);
    }
}
