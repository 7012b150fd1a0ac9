using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Somebody goes on pressing while one scene gives way to another: the next one knows nothing of it.</summary>
internal sealed class HastyHunt : Hunt
{
    private const int Flights = 8, LongestLoad = 60;

    private readonly List<string> steps = [];
    private Random random = null!;
    private World world = null!;
    private Hand hand = null!;

    public override string Name => "hasty";

    public override string Help => "presses while a scene gives way to another one";

    public override bool KnowsWindow => true;

    private static bool IsLoading => SceneLoader.Instance.isLoading;

    public override IEnumerable<string> Play(int seed)
    {
        random = new(seed);
        using (world = Furnish(new(seed), seed))
        {
            hand = new(world);
            DataManager.ResetToDefault();
            new SceneObject("Player").Add(new SamplePlayer { map = random.Next(10, 100), hasEvents = random.Next(2) == 0, isRich = random.Next(2) == 0 });
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(1);
            int errors = 0;
            for (int flight = 0; flight < Flights; flight++)
            {
                steps.Clear();
                foreach (string fault in Fly().Concat(world.Log.Errors.Skip(errors)))
                    yield return $"{fault}, after {string.Join(", ", steps)}";
                errors = world.Log.Errors.Count;
            }
        }
    }

    /// <summary>From home into a battle, out of it and home again.</summary>
    private IEnumerable<string> Fly()
    {
        if (Scenes.Current != Constant.SCENENAME_MainMenu)
            SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        WaitForScene();
        Homecomer.ComeHome(world);
        if (!Homecomer.IsFree)
        {
            yield return $"home is locked below {world.Get<Screens>().At(Vector2.Zero)?.Object.PathInScene}, keys {PressBackKeyController.instance.GetCurrentKeyBackStack()}";
            yield break;
        }
        DataManager.Instance.playerData.ResetStaminaInfo();
        // A screen may lie open.
        if (random.Next(2) == 0)
            Do();
        hand.Wait(random.NextSingle());
        if (Scenes.Current != Constant.SCENENAME_MainMenu || IsLoading)
            yield break;
        var button = MainMenuScreenController.Current.Object.GetInChildren<HomePanelController>()?.ButtonBattle;
        steps.Add("[into battle]");
        if (random.Next(3) > 0 && button != null && Hand.Reaches(button))
            hand.Click(button);
        else
            BattleStart.Story(DataManager.Instance.storyModeData.currentMap, -1);
        for (int press = random.Next(1, 5); press > 0; press--)
        {
            Wait(random.Next(6));
            Do();
        }
        WaitForScene();
        if (Scenes.Current != Constant.SCENENAME_GamePlay)
            yield break;
        hand.Wait(0.5f);
        string keys = PressBackKeyController.instance.GetCurrentKeyBackStack();
        if (keys.Contains("MainMenu", StringComparison.Ordinal) || PopupManager.Instance.HasActivePopup && GamePlayManager.Current.currentState == GamePlayManager.State.play)
            yield return $"over the battle lies {keys}";
        hand.Wait(random.NextSingle() * 6);
        steps.Add("[the end]");
        GamePlayManager.Current.SetUpEndGame(random.Next(2) == 0);
        for (int i = 0; i < LongestLoad * Clock.FramesPerSecond && !IsLoading && Scenes.Current == Constant.SCENENAME_GamePlay; i++)
        {
            if (i % 40 == 39)
                Do();
            hand.Frame();
        }
        for (int press = random.Next(1, 5); press > 0; press--)
        {
            Wait(random.Next(20));
            Do();
        }
        WaitForScene();
    }

    private void Do()
    {
        switch (random.Next(6))
        {
            case 0:
                Press(random.Next(4) switch { 0 => Key.Escape, 1 => Key.Enter, 2 => Key.Tab, _ => Key.Down });
                break;
            case 1:
                Press(Key.Enter);
                break;
            case 2:
                var place = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * View.Size;
                steps.Add($"{place:0.0}");
                hand.Click(place);
                break;
            default:
                if (Hand.Choices(world.Root) is { Count: > 0 } choices && choices[random.Next(choices.Count)] is var chosen)
                {
                    steps.Add($"{chosen.Object.Parent?.Name}/{chosen.Object.Name}");
                    hand.Click(chosen.Object);
                }
                break;
        }
    }

    private void Press(Key key)
    {
        steps.Add($"{key}");
        hand.Press(key);
    }

    private void Wait(int frames)
    {
        for (int i = 0; i < frames; i++)
            hand.Frame();
    }

    private void WaitForScene() => hand.Until(static () => !IsLoading, LongestLoad);
}
