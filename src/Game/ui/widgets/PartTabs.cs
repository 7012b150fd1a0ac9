using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A tab with an arrow that unfolds a part of a screen, and folds it again.</summary>
public class UITabShipPart : Component
{
    // One for each state.
    private SceneObject imageActive, imageDeActive;
    private SceneObject transArrow;

    public Action? callBackOnClick;

    public bool IsActive { get; private set; }

    public virtual void OnButtonClicked()
    {
        SetTab();
        callBackOnClick?.Invoke();
    }

    public void SetTab()
    {
        IsActive = !IsActive;
        (imageActive.Active, imageDeActive.Active) = (IsActive, !IsActive);
        transArrow.LocalScale = new(1, IsActive ? -1 : 1);
    }

    /// <summary>Folds it.</summary>
    public virtual void ResetTab()
    {
        if (IsActive)
            SetTab();
    }
}

/// <summary>Two of them, of which one is open at most.</summary>
public class UITabShipPartController : Component
{
    protected UITabShipPart tabLeft, tabRight;

    public virtual void OnClickTabLeft() => tabRight.ResetTab();

    public virtual void OnClickTabRight() => tabLeft.ResetTab();

    protected override void OnCreated()
    {
        tabLeft.callBackOnClick += OnClickTabLeft;
        tabRight.callBackOnClick += OnClickTabRight;
    }

    protected override void OnDestroyed()
    {
        tabLeft.callBackOnClick -= OnClickTabLeft;
        tabRight.callBackOnClick -= OnClickTabRight;
    }
}

/// <summary>Folds when the player goes on elsewhere, but never under the pointer.</summary>
public abstract class TabThatFoldsItself : UITabShipPart, IHoverTarget
{
    public Action? callbackOnClickExit;

    private bool isExit = true;

    /// <summary>Of the bus: the player goes on.</summary>
    protected abstract string Closing { get; }

    public void OnPointerEnter(PointerEvent pointer) => isExit = false;

    public void OnPointerExit(PointerEvent pointer) => isExit = true;

    public override void ResetTab()
    {
        if (!isExit)
            return;
        if (IsActive)
            callbackOnClickExit?.Invoke();
        base.ResetTab();
    }

    protected override void OnCreated() => EventSystemServiceStatic.AddListener(this, Closing, OnClosing);

    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, Closing, OnClosing);

    private void OnClosing(object[] args) => ResetTab();
}
