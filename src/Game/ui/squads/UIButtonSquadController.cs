using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The tab of a squad. It lies beside the toggle that gives it its looks, and hears presses also while that is locked.</summary>
public sealed class UIButtonSquadController : UIButtonController, IClickTarget
{
    /// <summary>Takes the squad.</summary>
    public Action<int>? OnClickButton;

    private Text textSquad;
    private SceneObject objLock;
    private Toggle toggle;

    public int IndexSquad { get; set; }

    public void SetTextSquad(int index) => textSquad.Content = $"{Terms.Get("UI/Squad")} {index + 1}";

    public void OnClick() => OnClickButton?.Invoke(IndexSquad);

    public void OnPointerClick(PointerEvent pointer) => OnClick();

    public void Locked() => ShowLock(true);

    public void UnLocked() => ShowLock(false);

    public override void SetEnable()
    {
        base.SetEnable();
        toggle.SetSilently(true);
    }

    public override void SetDisable()
    {
        base.SetDisable();
        toggle.SetSilently(false);
    }

    private void ShowLock(bool isLocked)
    {
        objLock.Active = isLocked;
        toggle.Interactable = !isLocked;
    }
}
