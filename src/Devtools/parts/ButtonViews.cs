using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>An on/off button that screens can set without being told.</summary>
public sealed class UIToggleButtonController : Toggle
{
    public Action<bool>? callbackOnClick
    {
        get => Changed;
        set => Changed = value;
    }

    public bool IsOn
    {
        get => On;
        set => SetSilently(value);
    }
}

/// <summary>Carries the look of a button that cannot be used over to pictures and texts around it.</summary>
public sealed class DisabledButtonView : Component
{
    private List<Drawable> listImg = [];

    public void SetUpView()
    {
        var color = Get<Selectable>() is { Interactable: false } ? GameInformation.instance.colorButtonDisable : Color.White;
        listImg.ForEach(part => part.Color = color);
    }
}
