using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>"Loading" with dots that come and go.</summary>
public sealed class AnimLoadingText : Component
{
    private const int States = 4;
    private const float TimeOfDot = 0.1f;

    private static readonly Wait dot = Wait.RealSeconds(TimeOfDot);

    private Text loadingText;

    /// <summary>Goes on where it was when it is shown again.</summary>
    private int dotCount;

    protected override void OnEnabled()
    {
        // The language may be another one since.
        string baseText = Terms.Get("UI/NowLoading");
        StartRoutine(Run([.. Enumerable.Range(0, States).Select(dots => baseText + new string('.', dots))]));
    }

    private System.Collections.IEnumerator Run(string[] texts)
    {
        while (true)
        {
            loadingText.Content = texts[dotCount];
            dotCount = (dotCount + 1) % States;
            yield return dot;
        }
    }
}

/// <summary>A text with a glowing copy behind it, which always says the same in the same size.</summary>
public sealed class GlowText : Component
{
    private Text target;
    private Text source;

    public string text
    {
        get => target.Content;
        set
        {
            target.Content = source.Content = value;
            BindSize();
        }
    }

    public void BindSize() => (source.Size, source.MinSize) = (target.Size, target.MinSize);

    protected override void OnStarted() => text = target.Content;
}

/// <summary>Opens and shuts its height, and can turn round half way. Shut it takes no touches.</summary>
public sealed class UIPanel : Component
{
    private const float TimeToTurn = 0.3f;

    private CanvasGroup canvasGroup;
    private Tween zoom;

    public void StartZoomIn(float duration)
    {
        Object.Active = true;
        Zoom(1, duration);
    }

    public void StartZoomOutAndStop(float duration) => Zoom(0, duration);

    public void StopZoom() => zoom.Kill();

    /// <summary>At once.</summary>
    public void SetCanvasGroupActive(bool isActive)
    {
        StopZoom();
        (canvasGroup.Alpha, canvasGroup.TakesTouches) = (isActive ? 1 : 0, isActive);
    }

    public void Turn()
    {
        if (canvasGroup.TakesTouches)
            StartZoomOutAndStop(TimeToTurn);
        else
            StartZoomIn(TimeToTurn);
    }

    private void Zoom(float height, float duration)
    {
        StopZoom();
        canvasGroup.TakesTouches = height > 0;
        zoom = Tween.Scale(Object, Object.LocalScale with { Y = height }, duration).Eased(Ease.InOutSine).LinkTo(this);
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

/// <summary>Stays over something in a list, and goes when the list uses its row for something else.</summary>
public sealed class FollowObjectScrollView : Component
{
    private SceneObject? target;
    private string parentName = "";

    public bool Following => target != null;

    public void SetFollow(SceneObject newTarget)
    {
        (target, parentName) = (newTarget, newTarget.Parent?.Name ?? "");
        Object.Position = newTarget.Position;
        Object.Active = true;
    }

    public void StopFollow()
    {
        target = null;
        Object.Active = false;
    }

    /// <summary>After the list has moved.</summary>
    protected override void OnAfterFrame()
    {
        if (target == null)
            return;
        if (!target.Alive() || target.Parent?.Name != parentName)
            StopFollow();
        else
            Object.Position = target.Position;
    }
}

/// <summary>Shows of its object only what lies inside another frame, wherever that is.</summary>
public sealed class MaskedObject : Component
{
    public void Initialize(RectFrame mask) => Object.GetOrAdd<ClipArea>().Of = mask;
}

/// <summary>A mark that beats and shines while it has something to say.</summary>
public sealed class FormationUINoti : Component
{
    private const float Beat = 1.2f, TimeOfBeat = 0.5f;

    private List<ShineSweep> uiShiny = [];
    private SceneObject scaleHolder;
    private Vector2 initScale;

    public void Play()
    {
        Stop();
        uiShiny.ForEach(shine => shine.Play());
        Tween.Scale(scaleHolder, initScale * Beat, TimeOfBeat).Eased(Ease.InOutSine).PingPong().InRealTime();
    }

    public void Stop()
    {
        uiShiny.ForEach(shine => shine.Stop());
        Tween.KillAll(scaleHolder);
        scaleHolder.LocalScale = initScale;
    }

    protected override void OnCreated() => initScale = scaleHolder.LocalScale;
}
