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

/// <summary>Another picture for a button that cannot be pressed.</summary>
public sealed class ButtonSpriteSwitcher : Component
{
    /// <summary>Without one the button keeps the picture that it has.</summary>
    private Picture? enabledSprite, disabledSprite;

    private Button button;
    private bool lastInteractableState;

    public void UpdateSprite()
    {
        if ((lastInteractableState ? enabledSprite : disabledSprite) is { } sprite && button.Image is { } image)
            image.Picture = sprite;
    }

    protected override void OnCreated()
    {
        button = Get<Button>()!;
        lastInteractableState = button.Interactable;
        UpdateSprite();
    }

    protected override void OnFrame()
    {
        if (button.Interactable == lastInteractableState)
            return;
        lastInteractableState = button.Interactable;
        UpdateSprite();
    }
}
