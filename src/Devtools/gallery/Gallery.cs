using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Opens a scene when a button asks for it.</summary>
public sealed class OpenScene : Component
{
    private string scene = "";

    public void Open() => Scenes.Load(scene);
}

/// <summary>A button for each page of the gallery: every scene below scenes/gallery is one.</summary>
public sealed class GalleryIndex : Component
{
    private Template button;

    protected override void OnStarted()
    {
        foreach (string name in Scenes.NamesIn("gallery"))
        {
            if (name == Scenes.Current)
                continue;
            var made = button.Instantiate<Button>(Object);
            made.Object.Name = name;
            string page = name["gallery/".Length..].Replace('-', ' ');
            made.Caption = char.ToUpperInvariant(page[0]) + page[1..];
            made.Click = () => Scenes.Load(name);
        }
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
