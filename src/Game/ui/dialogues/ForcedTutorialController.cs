using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A bright frame with a hand over something on another screen, and the only thing that can be pressed there. The press
/// does not reach what lies below: whoever shows the frame does the rest.
/// </summary>
public sealed class ForcedTutorialController : Component
{
    private const float TimeToAppear = 0.5f;

    /// <summary>World units.</summary>
    private const float RoomForHand = 1.6f;

    /// <summary>Run by every press that counts.</summary>
    public Action? onFocusOnRectClicked;

    private CanvasGroup canvasGroup;
    private RectFrame focusedRect, focusedArrow;

    /// <summary>The name of a key below the frame.</summary>
    private SceneObject keyHint;

    /// <summary>0 or more: the frame takes its target's size and so much on each side.</summary>
    private float margin = -1;

    private bool isAppearing;
    private bool hideOnClick = true;

    /// <summary>The space bar does the same as a press.</summary>
    public bool NamesKey { set => keyHint.Active = value; }

    /// <summary>The caller runs the routine: it ends when the frame has gone. The frame follows its target from now on.</summary>
    /// <param name="customHeigh">Of the hand above the frame's middle, in canvas units.</param>
    public IEnumerator ShowFocusOnRectTransform(RectFrame? rect, bool animated = false, bool hideOnClick = true, float scale = 1, float customHeigh = 0)
    {
        Object.Active = true;
        StartRoutine(FollowRect(rect));
        return ShowFocusOnRect(rect!.WorldMiddle, animated, hideOnClick, scale, customHeigh);
    }

    public IEnumerator ShowFocusOnRect(Vector2 position, bool animated = false, bool hideOnClick = true, float scale = 1, float customHeigh = 0)
    {
        canvasGroup.Alpha = 0;
        Object.Active = true;
        AudioManager.PlaySound("ui/guide-here");
        this.hideOnClick = hideOnClick;
        // Enter means the frame now, not what was chosen below it.
        World.Get<KeyFocus>().Set(null);
        focusedRect.Object.LocalScale = new(scale);
        focusedRect.Object.Position = position;
        // The hand comes from where there is room for it, out of the middle of the view.
        float side = position.X < RoomForHand - View.Width / 2 ? 1 : -1;
        focusedArrow.AnchoredPosition = new(side * MathF.Abs(focusedArrow.AnchoredPosition.X), customHeigh);
        focusedArrow.Object.LocalScale = new(-side, position.Y > 0 ? -1 : 1);
        if (animated)
        {
            isAppearing = true;
            for (float passed = 0; passed < TimeToAppear; passed += Time.RealDelta)
            {
                canvasGroup.Alpha = passed / TimeToAppear;
                yield return null;
            }
            isAppearing = false;
        }
        canvasGroup.Alpha = 1;
        while (Object.ActiveInScene)
            yield return null;
    }

    /// <summary>Until the frame is hidden.</summary>
    public IEnumerator FollowRect(RectFrame? rect)
    {
        while (rect.Alive())
        {
            focusedRect.Object.Position = rect.WorldMiddle;
            if (margin >= 0)
                focusedRect.Size = rect.Size * rect.Object.Scale / focusedRect.Object.Scale + new Vector2(margin * 2);
            yield return null;
        }
    }

    /// <summary>The frame is around that place.</summary>
    public bool Contains(Vector2 position) => focusedRect.Contains(position);

    public void Hide()
    {
        isAppearing = false;
        Object.Active = false;
    }

    public void OnFocusedRectClicked()
    {
        if (isAppearing)
            return;
        AudioManager.PlaySound("ui/guide-done");
        if (hideOnClick)
            Hide();
        onFocusOnRectClicked?.Invoke();
    }

    protected override void OnCreated() => focusedRect.Get<Button>()!.Click = OnFocusedRectClicked;
}
