using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A short list that unfolds from its button, below it where there is room: one of it is chosen.</summary>
public sealed class PopupChoice : IPopupController
{
    private const float UnfoldTime = 0.16f;

    private Template row;
    private SceneObject list;
    private readonly List<PopupChoiceRow> rows = [];

    public void Init(RectFrame button, IReadOnlyList<string> names, int chosen, Action<int> choose)
    {
        rows.Show(names.Count, row, list, (made, i) => made.Show(names[i], i == chosen, () =>
        {
            if (isClosing)
                return;
            Close();
            if (i != chosen)
                choose(i);
        }));
        Panel.Object.LocalScale = Vector2.One;
        Panel.RebuildNow();
        var (place, screen, size) = (button.WorldBounds, Object.Frame!.WorldBounds, Panel.WorldBounds.Size);
        bool isBelow = place.Min.Y - size.Y > screen.Min.Y;
        Panel.Pivot = new(0, isBelow ? 1 : 0);
        Panel.Object.Position = new(Math.Min(place.Min.X, screen.Max.X - size.X), isBelow ? Math.Min(place.Min.Y, screen.Max.Y) : Math.Max(place.Max.Y, screen.Min.Y));
        Panel.Object.LocalScale = new(1, 0.01f);
        Tween.Scale(Panel.Object, Vector2.One, UnfoldTime).Eased(Ease.OutQuart).InRealTime();
        TakeBackKey("PopupChoice_Close", Close);
    }

    public override void Close() => Finish();
}

public sealed class PopupChoiceRow : Component
{
    private Text label;
    private TextStyle styleOn;
    private TextStyle styleOff;
    private SceneObject plate;

    public void Show(string name, bool isChosen, Action choose)
    {
        label.Content = name;
        label.Style = isChosen ? styleOn : styleOff;
        plate.Active = isChosen;
        Object.Get<Button>()!.Click = choose;
        Object.Get<Button>()!.IsMain = isChosen;
    }
}
