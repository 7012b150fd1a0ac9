using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All places where there is more of something, the nearest one in gold; in words where none can be seen.</summary>
public sealed class WayRows : Component, ILooksAgain
{
    private Text words;
    private Template row;
    private readonly List<WayRow> rows = [];
    private Action? fill;

    /// <param name="going">Called before the player is led there: closes what he shall not find again on the way back.</param>
    /// <param name="other">Serves as well.</param>
    public void Show(ItemInfo.ItemID item, Action? going = null, ItemInfo.ItemID? other = null)
    {
        fill = () => Show(item, going, other);
        var ways = MainMenuScreenController.instance == null ? [] : WayToMore.Of(item, other);
        Object.Active = true;
        words.Content = ways.Count > 0 ? Terms.Get("UI/FoundHere") : ItemInfo.Of(item).description;
        rows.Show(ways.Count, row, Object, (place, i) => place.Show(ways[i], isNearest: i == 0, going));
    }

    /// <summary>Wrecks and shops have other goods each day.</summary>
    public void LookAgain() => fill?.Invoke();
}

/// <summary>A place where there is more of something.</summary>
public sealed class WayRow : Component
{
    private const float ClosedAlpha = 0.45f;

    private Image icon;
    private Text title;
    private Text line;
    private Button go;
    private SceneObject locked;

    public void Show(WayToMore way, bool isNearest, Action? going)
    {
        icon.Picture = Assets.Load<Picture>("ui/icons/" + way.Icon);
        icon.Color = Color.White.Faded(way.IsOpen ? 1 : ClosedAlpha);
        title.Content = way.Title;
        line.Content = way.IsOpen ? way.Line : way.Row.WhatOpens;
        locked.Active = !way.IsOpen;
        go.Object.Active = way.IsOpen;
        go.IsMain = isNearest;
        go.Role = isNearest ? "primary" : "secondary";
        go.Click = () =>
        {
            going?.Invoke();
            way.Choose?.Invoke();
            MainMenuScreenController.instance?.GoToScreen(way.Place);
        };
    }
}
