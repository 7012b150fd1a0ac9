using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Somebody who is at home tries things, one after the other. Each fault is told with what he did in that try.</summary>
internal abstract class TriesHunt : Hunt
{
    protected const int LongestLoad = 60;

    public override bool KnowsWindow => true;

    protected static MainMenuScreenController Home => MainMenuScreenController.Current;

    protected static bool IsLoading => SceneLoader.Instance.isLoading;

    protected static bool IsHome => Scenes.Current == Constant.SCENENAME_MainMenu && !IsLoading;

    protected static List<IPopupController> Popups
    {
        get
        {
            var popups = new List<IPopupController>();
            PopupManager.Instance.Object.GetAllInChildren(popups);
            return popups.FindAll(static popup => popup.IsOpen);
        }
    }

    protected abstract int Tries { get; }

    protected List<string> Steps { get; } = [];

    protected Random Random { get; private set; } = null!;

    protected World World { get; private set; } = null!;

    protected Hand Hand { get; private set; } = null!;

    public override IEnumerable<string> Play(int seed)
    {
        Random = new(seed);
        using (World = Furnish(new(seed), seed))
        {
            Hand = new(World);
            DataManager.ResetToDefault();
            new SceneObject("Player").Add(MakePlayer());
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            Hand.Wait(1);
            int errors = 0;
            for (int i = 0; i < Tries; i++)
            {
                Steps.Clear();
                foreach (string fault in Try().Concat(World.Log.Errors.Skip(errors)))
                    yield return $"{fault}, after {string.Join(", ", Steps)}";
                errors = World.Log.Errors.Count;
            }
        }
    }

    protected abstract SamplePlayer MakePlayer();

    protected abstract IEnumerable<string> Try();

    /// <returns>False if no way leads there.</returns>
    protected bool GoHome()
    {
        WaitForScene();
        if (!IsHome)
            SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        return Hand.Until(static () => IsHome, LongestLoad);
    }

    protected void WaitForScene() => Hand.Until(static () => !IsLoading, LongestLoad);

    /// <summary>Any that this player has.</summary>
    protected ScreenID ChooseScreen()
    {
        ScreenID[] screens = [.. Enum.GetValues<ScreenID>().Where(static id => MainMenuScreenController.CanGoTo(id))];
        var screen = screens[Random.Next(screens.Length)];
        Steps.Add($"{screen}");
        return screen;
    }

    /// <summary>What a press has begun comes to its end.</summary>
    protected void Settle()
    {
        Hand.Wait(0.9f);
        Hand.Until(static () => !ScreenOverlayCanvasManager.Instance.IsVisible, 3);
    }

    protected static string NameOf(Selectable control) => $"{control.Object.Parent?.Name}/{control.Object.Name}{(control.Caption == "" ? "" : $" \"{control.Caption}\"")}";
}
