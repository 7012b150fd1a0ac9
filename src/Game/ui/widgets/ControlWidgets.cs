using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A slider that says its value: "70%".</summary>
public sealed class UILabelSlider : Component
{
    /// <summary>Told what the player chose, in the label's unit.</summary>
    public Action<float>? callbackOnChangeValue;

    /// <summary>Told when the player turns it on or off.</summary>
    public Action<bool>? callbackOnClickToggleButton;

    private Slider slider;
    private Text textValue;

    /// <summary>A switch beside the slider.</summary>
    private Toggle? toggle;

    /// <summary>How much of the label one unit of the slider is.</summary>
    private float valuePerUnit = 10;
    private string pattern = "{0}%";

    /// <summary>What the label says.</summary>
    private float written;

    public float TotalValue => slider.Value * valuePerUnit;

    /// <summary>Without a call back.</summary>
    public void Refresh(float totalValue)
    {
        slider.SetSilently(totalValue / valuePerUnit);
        Write();
    }

    public void OnClickToggleButton(bool isOn)
    {
        slider.Interactable = isOn;
        callbackOnClickToggleButton?.Invoke(isOn);
    }

    /// <summary>Others may set the slider, too.</summary>
    protected override void OnFrame()
    {
        if (written != slider.Value)
            Write();
    }

    protected override void OnCreated()
    {
        toggle?.Changed += OnClickToggleButton;
        slider.Changed += _ =>
        {
            Write();
            callbackOnChangeValue?.Invoke(TotalValue);
        };
        Write();
    }

    private void Write()
    {
        written = slider.Value;
        textValue.Content = FBUtils.SafeStringFormat(pattern, MathF.Round(TotalValue));
    }
}

/// <summary>Hears the taps on a button that cannot be used.</summary>
public sealed class DisabledButtonClickEvent : Component, IClickTarget
{
    private Action? eventOnClick;

    public void Add(Action action) => eventOnClick += action;

    public void Remove(Action action) => eventOnClick -= action;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!pointer.IsAnswered && Get<Selectable>() is { Interactable: false })
            eventOnClick?.Invoke();
    }
}

/// <summary>The two looks of a button that still takes touches while it cannot do its work.</summary>
public class UIButtonController : Component
{
    public bool interactable = true;

    private List<SceneObject> listObjectEnable = [];
    private List<SceneObject> listObjectDisable = [];
    private List<Image> listUIEffect = [];
    private List<Text> listText = [];
    private List<Color> listColorCache = [];

    public virtual void SetEnable() => Show(true);

    public virtual void SetDisable() => Show(false);

    protected override void OnCreated() => listColorCache = listText.ConvertAll(text => text.Color);

    private void Show(bool enabled)
    {
        listObjectEnable.ForEach(part => part.Active = enabled);
        listObjectDisable.ForEach(part => part.Active = !enabled);
        listUIEffect.ForEach(image => image.Grey = enabled ? 0 : 1);
        for (int i = 0; i < listText.Count; i++)
            listText[i].Color = enabled && i < listColorCache.Count ? listColorCache[i] : Color.White;
    }
}
