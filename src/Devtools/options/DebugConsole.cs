using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// The options over whatever scene is shown. F12 opens and closes them; a battle stands still meanwhile. F11 takes a picture, and one
/// after another while it is held. Slow moments of battles are noted.
/// </summary>
public sealed class DebugConsole : Component
{
    /// <summary>Seconds until a press is no longer a short one.</summary>
    private const double TimeToHold = 0.4;

    private SceneObject panel;
    private Text focus, fetched;
    private double? heldSince;
    private PictureRow? row;
    private Hold? standstill;

    /// <summary>From now on, in all scenes.</summary>
    public static void Install()
    {
        _ = AppWide<DebugConsole>.Get("gallery/console");
        DebugOptions.RecallLog();
        SceneLoader.Instance.loadSceneEvent = static seconds => World.Current.Log.Info(string.Create(CultureInfo.InvariantCulture, $"Loading took {seconds:0.0} s"));
    }

    public void Turn()
    {
        panel.Active = !panel.Active;
        standstill?.Dispose();
        // An option may set another pace for later, or open what stands still by itself.
        standstill = panel.Active ? TimeScaleManager.Instance.StandStill(this) : null;
    }

    /// <summary>Many a page of it is a screen of the game, from which no way leads back.</summary>
    private void ToGallery()
    {
        Turn();
        OpenScene.Go(GalleryIndex.Scene);
    }

    protected override void OnFrame()
    {
        var input = World.Get<Input>();
        if (input.IsPressed(Key.F12))
            Turn();
        TakePictures(World.Get<Display>(), input);
        GamePlayManager.instance?.Object.GetOrAdd<PerformanceTracker>();
        focus.Object.Active = DebugOptions.Current.ShowEventSystemDebug;
        if (focus.Object.Active)
            focus.Content = $"EventSystem : {NameOf(World.Get<KeyFocus>().Current)}, {input.Pointers.Count} pointers";

        fetched.Content = FirebaseInit.Instance.Source.Progress;
        fetched.Object.Active = fetched.Content != "";

        static string NameOf(Selectable? chosen) => chosen?.Object.Name ?? "nothing";
    }

    private void TakePictures(Display display, Input input)
    {
        if (!input.IsHeld(Key.F11))
            (heldSince, row) = (null, row?.End() == false ? row : null);
        else if (heldSince == null)
            (heldSince, display.PictureWanted) = (Time.RealNow, NewName() + ".png");
        else if (Time.RealNow - heldSince > TimeToHold)
            (row ??= new(display, NewName())).Take();

        static string NewName() => Path.Combine(ProgramFolders.Data, FormattableString.Invariant($"capture-{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}"));
    }
}
