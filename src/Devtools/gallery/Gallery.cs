using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Opens a scene when a button asks for it.</summary>
public sealed class OpenScene : Component
{
    private string scene = "";

    public void Open() => Go(scene);

    /// <summary>In the next frame, without the picture that the game shows between scenes. What the former one has opened or slowed down ends with it.</summary>
    public static void Go(string scene)
    {
        World.Current.Routines.Start(Change());

        IEnumerator Change()
        {
            yield return null;
            Pools.DespawnAll();
            PopupManager.Instance.UnActiveAllPopups();
            if (Dialogue_Manager.isShow)
                Dialogue_Manager.HideDialogueList();
            PressBackKeyController.instance.ClearAllCallback();
            TimeScaleManager.ResetTimeScaleSystem();
            Scenes.LoadNow(scene);
        }
    }
}

/// <summary>A button for each page of the gallery: every scene below scenes/gallery is one. The console leads back from those that have no way of their own.</summary>
public sealed class GalleryIndex : Component
{
    public const string Scene = "gallery/index";

    private Template button;

    /// <summary>Pages that work on the player's own game.</summary>
    private readonly List<string> benches = [];

    protected override void OnStarted()
    {
        DebugConsole.Install();
        MovedClock.GoTo(null);
        GameSetting.isTestMode = false;
        foreach (string name in Scenes.NamesIn("gallery"))
        {
            if (name == Scenes.Current)
                continue;
            var made = button.Instantiate<Button>(Object);
            made.Object.Name = name;
            string page = name["gallery/".Length..].Replace('-', ' ');
            made.Caption = char.ToUpperInvariant(page[0]) + page[1..];
            made.Click = () => Open(name);
        }
    }

    private void Open(string page)
    {
        // The others make up players: the game on disk stays as it is for the rest of this run.
        if (!benches.Contains(page))
        {
            DataManager.Save(saveInBackground: false, forceSave: true);
            DataManager.SuspendSaving(typeof(GalleryIndex));
        }
        OpenScene.Go(page);
    }
}

/// <summary>A thousand rows, to see that long lists scroll smoothly.</summary>
public sealed class GalleryList : Component
{
    private static readonly string[] icons = ["battle", "weapon", "hangar", "chat", "shop", "gift", "medal", "key"];

    private int count = 1000;

    protected override void OnStarted()
    {
        var refresh = Get<PullToRefresh>();
        refresh!.onRefreshTriggered = () => Tween.Call(1.5f, refresh.FinishRefresh);
        var pictures = World.Find<PictureSource>();
        Get<RecycledList>()!.Show(count, (row, index) =>
        {
            int done = index * 7 % 31;
            row.Find("Icon")!.Get<Image>()!.Picture = pictures?.Get("ui/icons/" + icons[index % icons.Length]);
            row.Find("Title")!.Get<Text>()!.Content = $"Row {index + 1}";
            row.Find("Progress")!.Get<Slider>()!.Value = done / 30f;
            row.Find("Count")!.Get<Text>()!.Content = $"{done}/30";
            row.Find("Go")!.Get<Button>()!.Role = done == 30 ? "confirm" : "secondary";
            row.Find("Go")!.Get<Button>()!.Caption = done == 30 ? "Claim" : "Go";
        });
    }
}
