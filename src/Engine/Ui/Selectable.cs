namespace Cindertide.Engine;

/// <summary>
/// Something that answers the pointer and the keys. It lightens and grows under the mouse, sinks while pressed and
/// takes the disabled colours when it is switched off.
/// </summary>
public abstract class Selectable : Component, IHoverTarget, IPressTarget
{
    public const string DisabledRole = "disabled";

    private static readonly Color hoverTint = Color.White.Faded(0.08f);
    private static readonly Color pressedTint = Color.Parse("#3A1030").Faded(0.18f);

    private bool interactable = true;

    /// <summary>Shows the state; the one on the same object if nothing is set.</summary>
    private Image? image;

    private Text? label;

    /// <summary>Written on the label when the object is made: a term, which follows the language, or letters that are the same in all. Empty leaves the label's own text.</summary>
    private string caption = "";

    /// <summary>Colours while it can be used; the image's own palette if nothing is set.</summary>
    private string role = "";

    /// <summary>Large plates move less.</summary>
    private float hoverScale = 1.04f;
    private float pressedScale = 0.96f;
    private float pressedDrop = 4;

    /// <summary>How strongly the picture lightens and darkens, 0 to 1.</summary>
    private float glow = 1;

    private bool groupsAllow = true;
    [NotCopied] private bool hovered;
    [NotCopied] private bool pressed;
    private bool looksDisabled;

    /// <summary>While it cannot be used: those that it gets back.</summary>
    private string usualColours = "";

    private Feel from = Feel.Rest;
    private Feel to = Feel.Rest;
    private float progress = 1;
    private float length;

    private readonly record struct Feel(float Scale, float Drop, Color Tint)
    {
        public static readonly Feel Rest = new(1, 0, Color.Clear);
    }

    /// <summary>Its own switch; the groups above have a say too, see <see cref="IsUsable"/>.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            if (IsRunning)
                ShowState();
        }
    }

    public bool IsUsable => interactable && groupsAllow && IsRunning;

    /// <summary>Also while it cannot be used, if something beside it says why.</summary>
    internal bool Answers => groupsAllow && IsRunning && (interactable || HasListenerBeside());

    public bool IsPressed => pressed;

    /// <summary>Whether the keys may come here.</summary>
    public bool TakesKeys { get; private set; } = true;

    /// <summary>Its colours while it can be used: "primary", "secondary", "confirm" or "danger".</summary>
    public string Role
    {
        get => role != "" ? role : Image is not { } shown ? "" : shown.Palette == DisabledRole ? usualColours : shown.Palette;
        set
        {
            role = value;
            looksDisabled = false;
            if (Image != null)
                ShowRole(role);
            if (IsRunning)
                ShowState();
        }
    }

    public Image? Image => image ??= Object.Get<Image>();

    public Text? Label => label ??= Object.GetInChildren<Text>(includeInactive: true);

    public string Caption
    {
        get => Label?.Content ?? caption;
        set
        {
            caption = value;
            if (Label != null)
                Label.Content = value;
        }
    }

    protected internal override void OnCreated()
    {
        if (caption != "" && Label != null && Terms.Has(caption))
            Label.Term = caption;
        else if (caption != "")
            Caption = caption;
    }

    protected internal override void OnEnabled()
    {
        from = to = Feel.Rest;
        ShowState();
        progress = 1;
        Apply(to);
        World.Get<Screens>().MarkChanged();
    }

    protected internal override void OnDisabled()
    {
        hovered = pressed = false;
        progress = 1;
        from = to = Feel.Rest;
        Apply(to);
        World.Get<KeyFocus>().Left(this);
    }

    protected internal override void OnFrame()
    {
        if (progress >= 1)
            return;
        progress = Math.Min(1, progress + World.Clock.RealDelta / length);
        float share = to.Scale < from.Scale ? progress : Overshoot(progress);
        Apply(new(from.Scale + (to.Scale - from.Scale) * share, from.Drop + (to.Drop - from.Drop) * share, Color.Lerp(from.Tint, to.Tint, progress)));
    }

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        hovered = true;
        ShowState();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        hovered = false;
        ShowState();
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        pressed = true;
        ShowState();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        pressed = false;
        ShowState();
    }

    /// <summary>The colours it shows now.</summary>
    internal string ShownRole => looksDisabled ? DisabledRole : Role;

    /// <summary>Whether typed letters, the space among them, go here.</summary>
    internal virtual bool WantsText => false;

    internal virtual void TakeText(Input input) { }

    internal virtual void GainFocus() { }

    internal virtual void LoseFocus() { }

    /// <summary>A key while it has the focus; true when it made use of it.</summary>
    internal virtual bool TakeKey(Key key) => false;

    /// <summary>Enter or space while it has the focus.</summary>
    internal virtual void Activate()
    {
        from = new(pressedScale, pressedDrop, pressedTint);
        to = Feel.Rest;
        progress = 0;
        length = 0.14f;
        World.Get<Touches>().Click(Object);
    }

    internal void TakeFromGroups(bool allowed, bool takesKeys)
    {
        TakesKeys = takesKeys;
        if (groupsAllow == allowed)
            return;
        groupsAllow = allowed;
        ShowState();
    }

    private protected virtual void ShowRole(string shown)
    {
        Image!.Palette = shown;
        foreach (var child in Object.Children)
            ShowRole(child, shown);
    }

    private static void ShowRole(SceneObject place, string shown)
    {
        if (place.Get<Text>() is { } text)
            text.Role = shown;
        if (place.Get<Selectable>() != null)
            return;
        foreach (var child in place.Children)
            ShowRole(child, shown);
    }

    /// <summary>Quick to answer, softer on the way back.</summary>
    private static float Overshoot(float t)
    {
        const float strength = 1.7f;
        t -= 1;
        return t * t * ((strength + 1) * t + strength) + 1;
    }

    private bool HasListenerBeside()
    {
        for (int i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is IClickTarget and not Selectable && Object.Components[i].IsRunning)
                return true;
        }
        return false;
    }

    private void ShowState()
    {
        if (looksDisabled == interactable)
        {
            looksDisabled = !interactable;
            if (Image != null && !interactable)
            {
                usualColours = Role;
                ShowRole(DisabledRole);
            }
            else if (Image != null)
            {
                // It may have been given others meanwhile.
                ShowRole(Image.Palette == DisabledRole ? usualColours : Image.Palette);
            }
        }
        var wanted = !interactable || !groupsAllow ? Feel.Rest
            : pressed ? new(pressedScale, pressedDrop, pressedTint.Faded(glow))
            : hovered ? new(hoverScale, 0, hoverTint.Faded(glow))
            : Feel.Rest;
        if (wanted == to)
            return;
        from = Now();
        length = pressed ? 0.06f : to.Scale < 1 ? 0.14f : 0.09f;
        to = wanted;
        progress = 0;
    }

    private Feel Now() => new(Object.Frame?.Squeeze.Scale ?? 1, Object.Frame?.Squeeze.Drop ?? 0, Image?.Tint ?? Color.Clear);

    private void Apply(Feel feel)
    {
        Object.Frame?.SetSqueeze(feel.Scale, feel.Drop);
        if (Image != null)
            Image.Tint = feel.Tint;
    }
}
