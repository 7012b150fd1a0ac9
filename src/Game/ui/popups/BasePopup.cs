namespace Cindertide.Game;

/// <summary>
/// A panel of an event. There is one of each kind, kept with all it holds: the next opening finds it as it was left.
/// <see cref="PopupManager.OpenPanel"/> opens it.
/// </summary>
public abstract class BasePopup : IPopupController
{
    /// <summary>Called when it has gone.</summary>
    public Action? onBack;

    /// <summary>What the panel is about. Called before it is shown.</summary>
    public virtual void Load(params object[] args)
    {
    }

    public override void Show()
    {
        TakeBackKey($"{GetType().Name}_OnCloseClicked", OnCloseClicked);
        base.Show();
    }

    public void OnCloseClicked() => Hide();

    public override void Close() => OnCloseClicked();

    protected override bool IsKept => true;

    protected override void OnClosed() => onBack?.Invoke();
}
