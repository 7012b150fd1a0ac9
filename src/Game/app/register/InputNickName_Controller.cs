using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Asks for a name that others may read.</summary>
public sealed class InputNickName_Controller : Component
{
    private RectFrame panelContent;
    private Image imageBackground;
    private TextField inputFieldName;

    private bool isAnswered;

    /// <summary>As it was accepted.</summary>
    public string Name { get; private set; } = "";

    public IEnumerator Ask()
    {
        isAnswered = false;
        Object.Active = true;
        yield return CommonTweenFunction.Show(this, panelContent, imageBackground);
        inputFieldName.Focus();
        while (!isAnswered)
            yield return null;
        yield return CommonTweenFunction.Hide(this, panelContent, imageBackground);
        // Whoever waits lives elsewhere.
        panelContent.Object.Active = false;
    }

    public void OnClickButtonSubmit()
    {
        string name = inputFieldName.Content.Trim();
        if (isAnswered)
            return;
        if (name == "")
        {
            PopupManager.Instance.CreateToast(Terms.Get("LoginIntroRegister/Input your name"));
            return;
        }
        if (PlayerData.MayBeRead(name))
            (Name, isAnswered) = (name, true);
        else
            PopupManager.Instance.CreateToast(Terms.Get("LoginIntroRegister/InvalidName"));
    }

    protected override void OnCreated() => inputFieldName.Submitted = _ => OnClickButtonSubmit();
}
