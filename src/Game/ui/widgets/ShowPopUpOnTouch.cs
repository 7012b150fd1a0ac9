using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Explains its object when it is touched, by a toast or beside it.</summary>
public class ShowPopUpOnTouch : Component, IClickTarget
{
    public enum PopUpType
    {
        Toast,
        InfoBox,
    }

    public enum TextType
    {
        RawText,
        LocalizedTerm,
    }

    public string title = "";
    public string message = "";
    public PopUpType type;
    public TextType textType;

    /// <summary>The explanation stands beside its object; else in the middle of the screen.</summary>
    public bool ShowPopupInfoAutoPosition = true;

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        string text = Read(message), heading = Read(title);
        if (text == "")
            return;
        if (type == PopUpType.Toast)
            PopupManager.Instance.CreateToast(text);
        else if (heading == "" && ShowPopupInfoAutoPosition)
            PopupManager.Instance.CreatePopupInfoAutoPosition(new TooltipText(text), Object.Frame);
        else if (ShowPopupInfoAutoPosition)
            PopupManager.Instance.CreatePopupInfoAutoPosition(new TooltipText(heading, Description: text), Object.Frame);
        else
            PopupManager.Instance.CreatePopupInfo(new TooltipText(heading, Description: text));
    }

    private string Read(string written) => textType == TextType.LocalizedTerm && written != "" ? Terms.Get(written) : written;
}

/// <summary>Says why the button or toggle beside it cannot be used.</summary>
public sealed class ShowPopUpIfButtonIsDisable : ShowPopUpOnTouch
{
    public override void OnPointerClick(PointerEvent pointer)
    {
        if (!pointer.IsAnswered && Get<Selectable>() is { Interactable: false })
            base.OnPointerClick(pointer);
    }
}
