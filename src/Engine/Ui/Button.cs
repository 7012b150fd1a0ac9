namespace Cindertide.Engine;

/// <summary>Acts on release. Other components on its object hear the click even when the button cannot be used.</summary>
public class Button : Selectable, IClickTarget
{
    /// <summary>Called by a click while the button can be used.</summary>
    public Action? Click;

    /// <summary>Played by a click; empty for silence.</summary>
    public string Sound = "ui/button-clicked";

    /// <summary>Enter and space press it while nothing has the focus: a screen's one gold button.</summary>
    public bool IsMain;

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!IsUsable)
            return;
        pointer.IsAnswered = true;
        Sounds.Play(Sound);
        if (Click is not { } click)
            return;
        World.Watch.Begin(click);
        click();
        World.Watch.End();
    }
}

/// <summary>On or off. In a <see cref="ToggleGroup"/> one goes off when another goes on.</summary>
public class Toggle : Selectable, IClickTarget
{
    public Action<bool>? Changed;

    /// <summary>Called by a click on the one that is on and stays so: the way back to where its tab begins.</summary>
    public Action? PressedAgain;

    public string Sound = "ui/button-clicked";

    private bool on;

    /// <summary>Active while it is on: a check, the chosen tab.</summary>
    private SceneObject? shownOn;

    /// <summary>Active while it is off.</summary>
    private SceneObject? shownOff;

    /// <summary>Stands out while it is on: the icon of the footer's chosen place.</summary>
    private RectFrame? lifted;

    /// <summary>The label's style while it is on, if it changes with the state.</summary>
    private TextStyle? styleOn;
    private TextStyle? styleOff;

    /// <summary>The nearest one above if nothing is set.</summary>
    private ToggleGroup? group;

    public ToggleGroup? Group => group;

    public bool On
    {
        get => on;
        set => Set(value, tell: true);
    }

    public void SetSilently(bool value) => Set(value, tell: false);

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        group ??= Object.GetInParents<ToggleGroup>();
        group?.Add(this);
        Show();
    }

    protected internal override void OnDisabled()
    {
        group?.Remove(this);
        base.OnDisabled();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!IsUsable)
            return;
        pointer.IsAnswered = true;
        if (on && group is { AllowsNone: false })
        {
            PressedAgain?.Invoke();
            return;
        }
        Sounds.Play(Sound);
        On = !on;
    }

    private void Set(bool value, bool tell)
    {
        if (on == value)
            return;
        on = value;
        Show();
        if (on)
            group?.TurnOffOthers(this, tell);
        if (tell)
            Changed?.Invoke(on);
    }

    private void Show()
    {
        if (shownOn != null)
            shownOn.Active = on;
        if (shownOff != null)
            shownOff.Active = !on;
        lifted?.SetSqueeze(on ? 1.25f : 1, on ? -20 : 0);
        if (Label != null && (on ? styleOn : styleOff) is { } style)
            Label.Style = style;
    }
}

/// <summary>At most one of its toggles is on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether a click can turn the last one off.</summary>
    public bool AllowsNone;

    [NotCopied] private List<Toggle>? toggles;

    public Toggle? Chosen => toggles?.Find(toggle => toggle.On);

    internal void Add(Toggle toggle) => (toggles ??= []).Add(toggle);

    internal void Remove(Toggle toggle) => toggles?.Remove(toggle);

    internal void TurnOffOthers(Toggle chosen, bool tell)
    {
        for (int i = 0; i < toggles!.Count; i++)
        {
            if (toggles[i] == chosen)
                continue;
            if (tell)
                toggles[i].On = false;
            else
                toggles[i].SetSilently(false);
        }
    }
}
