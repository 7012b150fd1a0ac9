namespace Cindertide.Engine;

/// <summary>A short explanation that appears above its object when the mouse rests on it.</summary>
public sealed class Hint : Component, IHoverTarget
{
    private const float Delay = 0.35f;

    /// <summary>A term, or the text itself.</summary>
    private string text = "";

    [NotCopied] private SceneObject? shown;
    [NotCopied] private float rest;
    [NotCopied] private float left;

    public string Text
    {
        get => text;
        set
        {
            if (text == value)
                return;
            text = value;
            if (shown == null)
                return;
            // What it said is over. The mouse still rests there.
            Hide();
            rest = text == "" ? 0 : Delay;
        }
    }

    /// <summary>At once, without the mouse: for somebody who has pressed on it.</summary>
    public void ShowFor(float seconds)
    {
        Hide();
        Show();
        left = seconds;
    }

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (World.Get<Input>().HasMouse && text != "")
            rest = Delay;
    }

    public void OnPointerExit(PointerEvent pointer) => Hide();

    protected internal override void OnDisabled() => Hide();

    protected internal override void OnFrame()
    {
        if (left > 0 && (left -= World.Clock.RealDelta) <= 0)
            Hide();
        if (left <= 0 && (shown != null || rest > 0) && !IsNearest)
        {
            Hide();
            rest = Delay;
        }
        if (rest <= 0)
            return;
        rest -= World.Clock.RealDelta;
        if (rest <= 0)
            Show();
    }

    /// <summary>What lies on the object can have a hint of its own, which speaks while the mouse is there.</summary>
    private bool IsNearest
    {
        get
        {
            for (var place = World.Get<Touches>().Main.Over; place != null; place = place.Parent)
            {
                if (place.Get<Hint>() is { IsRunning: true, text: not "" } hint)
                    return hint == this;
            }
            return true;
        }
    }

    private void Show()
    {
        var canvas = Canvas.Create("Hint", "Overlay", 900);
        canvas.TakesTouches = false;
        shown = canvas.Object;
        if (Assets.Load<Template>("ui/tooltip")?.Instantiate(shown) is not { } made)
            return;
        var label = made.GetInChildren<Text>()!;
        label.Content = Terms.Has(text) ? Terms.Get(text) : text;
        made.Get<TooltipPlate>()?.PointAt(Object.Frame!.WorldBounds);
    }

    private void Hide()
    {
        rest = left = 0;
        shown?.Destroy();
        shown = null;
    }
}
