using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// Somebody who has had enough of whatever is on the screen, and wants to stand at home with free hands: closes, leaves and answers what
/// comes. <see cref="Newcomer"/> goes on from there.
/// </summary>
public sealed class Homecomer(World world)
{
    private const int FramesToLook = 45, FramesOfPress = 3;

    private readonly Input input = world.Get<Input>();
    private readonly Pointer finger = new() { Number = 0 };
    private int answersGiven;
    private bool hasJustAnswered;

    /// <summary>It takes this many on the longest way, with a talk and a few popups.</summary>
    public const int Patience = 40;

    /// <summary>Presses so far.</summary>
    public int Presses { get; private set; }

    private static PressBackKeyController Back => PressBackKeyController.instance;

    /// <summary>At home, and a finger finds the way into a battle.</summary>
    public static bool IsFree => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading
        && Back is { enableCheckBackKey: true } && Back.IsOnHomeScreen() && !PopupManager.Instance.HasActivePopup && !Dialogue_Manager.isShow && !StepByStepTutorialController.isPlaying
        && MainMenuScreenController.Current.Object.GetInChildren<HomePanelController>()?.ButtonBattle is { } battle && Hand.Reaches(battle);

    /// <summary>What a player at home with free hands still misses: somebody has not given it back.</summary>
    public static IEnumerable<string> Missing(World world)
    {
        if (!IsFree)
            yield break;
        if (ScreenOverlayCanvasManager.Instance.IsVisible || LoadingCanvas.Instance.IsShowing())
            yield return "the screens";
        if (Time.Scale != 1)
            yield return $"time, which runs at {Time.Scale}";
        var ways = new List<HomeEntry>();
        MainMenuScreenController.Current.Object.GetAllInChildren(ways);
        foreach (var way in ways.FindAll(way => way.Get<CanvasGroup>() is { Alpha: < 0.1f }))
            yield return $"the way to {way.Screen}";
        // What covers home belongs to it, or can be closed.
        var pictures = new List<Graphic>();
        world.Root.GetAllInChildren(pictures);
        var home = MainMenuScreenController.Current.Object.GetInChildren<HomePanelController>()!.Object;
        foreach (var sheet in pictures.FindAll(picture => picture.IsRunning && picture.Object.Frame is { Width: > 700, Height: > 1200 } && !picture.Object.IsChildOf(home) && Strength(picture) > 0.1f))
            yield return $"light, below {sheet.Object.PathInScene}";
    }

    /// <summary>Until he is free, or has pressed in vain for long.</summary>
    public static void ComeHome(World world)
    {
        var (homecomer, hand) = (new Homecomer(world), new Hand(world));
        do
        {
            hand.Until(() => IsFree || homecomer.Presses > Patience, float.PositiveInfinity, homecomer.Step);
            // The next news may follow.
            hand.Wait(0.5f);
        }
        while (!IsFree && homecomer.Presses <= Patience);
        // The way back leads out of home as well.
        world.Get<Display>().QuitWanted = false;
    }

    /// <summary>Takes everything away without an answer, so that nothing is bought or taken on the way.</summary>
    public static void LeaveAll(World world)
    {
        const int attempts = 30;
        var hand = new Hand(world);
        // The last press can have led into a battle.
        for (int i = 0; i < attempts && MainMenuScreenController.instance is { } home && !IsFree; i++)
        {
            PopupManager.Instance.UnActiveAllPopups();
            home.GoHome();
            if (Dialogue_Manager.isShow)
                hand.Press(Key.Escape);
            hand.Wait(0.5f);
        }
    }

    /// <summary>Before each frame.</summary>
    public void Step()
    {
        switch (world.Clock.FrameNumber % FramesToLook)
        {
            case 0 when !SceneLoader.Instance.isLoading && !IsFree:
                Press();
                break;
            case FramesOfPress:
                finger.IsReleased = true;
                input.Release(Key.Escape);
                break;
        }
    }

    private static float Strength(Graphic picture)
    {
        float alpha = picture.Color.A;
        for (var place = picture.Object; place != null; place = place.Parent)
            alpha *= place.Get<CanvasGroup>()?.Alpha ?? 1;
        return alpha;
    }

    private void Press()
    {
        // "Are you sure?" after an answer: he is.
        bool isAsked = hasJustAnswered && PopupManager.Instance.Object.GetInChildren<PopupDialogController>() != null;
        hasJustAnswered = false;
        // After two of them and after three in turn: the second Escape may call back what the first one has closed.
        if (++Presses % 7 is not (3 or 0) && !isAsked)
        {
            input.Press(Key.Escape);
            return;
        }
        // A question wants one of its answers, perhaps after a choice; somebody's words want any press.
        var answers = Hand.Choices(PopupManager.Instance.Object);
        // What else can be pressed there only explains.
        if (answers.FindAll(static answer => answer.Object.Parent?.Name == "Buttons") is { Count: > 0 } row)
            answers = row;
        int turn = answers.Count > 0 && !isAsked ? answersGiven++ : 0;
        hasJustAnswered = answers.Count > 0;
        var answer = turn % 2 == 0 && answers.Find(answer => answer is Button { IsMain: true }) is { } main ? main : answers.ElementAtOrDefault(turn / 2 % Math.Max(answers.Count, 1));
        (finger.Position, finger.IsNew, finger.IsReleased) = (answer?.Object.Frame!.WorldMiddle ?? Vector2.Zero, true, false);
        input.Pointers.Add(finger);
    }
}
