/*
 * Holds a page that drives small widgets and an icon that can be dragged. The page sets up its
 * switch and shadow at the start, then calls Spin once so that the counters begin at turn 1; later
 * presses go on from there. Widgets are found by path below the page, so those names must stay.
 * The icon moves to the shared drag canvas when a drag begins and returns to its remembered parent
 * when it ends.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Presses and fills the small parts of its page.</summary>
public sealed class SmallViewsShow : Component
{
    private static readonly string[] icons = ["gift", "medal", "heart", "key"];

    private int turn;

    public void Open() => Part("Leaves/Panel").Active = true;

    public void Scroll()
    {
        var rows = Part("Scrolls/Rows").Get<ScrollView>()!;
        // Goes down by thirds from 1 to about 0.67, 0.33 and 0, then back to 1. The limit of 0.1
        // catches a last step that rounding leaves slightly off 0.
        rows.VerticalNormalizedPosition = rows.VerticalNormalizedPosition < 0.1f ? 1 : rows.VerticalNormalizedPosition - 1 / 3f;
    }

    public void Lift()
    {
        var card = Part("Lifts/Card");
        // The canvas tells whether the card is lifted, so no flag of its own can fall out of step.
        if (card.Get<Canvas>()!.Sorts)
            card.Get<OrderChanger>()!.ResetToOrigin();
        else
            card.Get<OrderChanger>()!.ChangeToNewOrder();
    }

    /// <summary>Another picture, another number, longer words.</summary>
    public void Spin()
    {
        turn++;
        var goods = Part("Counts/Goods");
        // The icon index wraps around: turn 1 shows the medal with x7, turn 4 the gift with x28.
        goods.Get<ItemNumView>()!.Load(Assets.Load<Picture>($"ui/icons/{icons[turn % icons.Length]}")!, FormattableString.Invariant($"x{turn * 7}"));
        goods.Get<ImageRef>()!.imageRef.Grey = turn % 2;
        Part("Stars/Digit").Get<UIStarList2>()!.SetStar(turn);
        var plate = Part("Refits/Plate");
        // Turns 1, 2 and 3 give two, three and one words, so the plate has to grow as well as
        // shrink.
        plate.Find("Words")!.Get<Text>()!.Content = string.Join(' ', Enumerable.Repeat("more", turn % 3 + 1));
        // Comes after the text is changed, so that the refresh works with the new words.
        plate.Get<SelfReloadUI>()!.Refresh();
    }

    /// <summary>One end goes around the other: each keeps its short piece.</summary>
    protected override void OnFrame() =>
        Part("Warns/Line").Get<LineRenderer_Controller>()!.StartChangePosition(new(-90, 0), new Vector2(70 + 20 * MathF.Cos((float)Time.Now), 24 * MathF.Sin((float)Time.Now)));

    protected override void OnStarted()
    {
        Part("Shadows/Shadow").Get<HideInShadow>()!.Hide();
        var (toggle, button) = (Part("Switches/Switch").Get<UIToggleButtonController>()!, Part("Switches/Switched"));
        // Set before IsOn is switched on below, so the callback is already there should that
        // setter call it.
        toggle.callbackOnClick = isOn =>
        {
            button.Get<Button>()!.Interactable = isOn;
            button.Get<DisabledButtonView>()!.SetUpView();
        };
        toggle.IsOn = true;
        Spin();
    }

    private SceneObject Part(string path) => Object.Find(path)!;
}

/// <summary>While it is dragged it hangs over all other parts; then it is back in its place.</summary>
public sealed class DraggedIcon : Component, IDragTarget
{
    /// <summary>
    /// The parent from before the drag. OnEndDrag relies on OnBeginDrag having filled it.
    /// </summary>
    private SceneObject? home;

    public void OnBeginDrag(PointerEvent pointer)
    {
        home = Object.Parent;
        Object.SetParent(UICanvasDragObject.Instance!.Object);
        // Places the icon under the pointer at once, since its local position now counts from the
        // drag canvas.
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer) => Object.LocalPosition = UICanvasDragObject.Instance!.GetPositionFromScreen(pointer.Position);

    public void OnEndDrag(PointerEvent pointer)
    {
        Object.SetParent(home);
        // A fixed spot within the parent, not the place where the drag began.
        Object.LocalPosition = new(0, 20);
    }
}
