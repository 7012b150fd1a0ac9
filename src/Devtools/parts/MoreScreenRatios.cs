/*
 * Fits objects to the shape of the screen, which each component tests through ScreenShape.IsAtMost
 * with its own limit. The first two change something only when the test passes, and a flag lets
 * that happen once. The other two write a fixed value for either outcome, so their public methods
 * can be called again.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Another height on short screens.</summary>
public sealed class CustomHeightLowRatio : Component
{
    private float height;
    private float lowRatio = 1.8f;
    private bool didCustom;

    public void SetHeight()
    {
        // A limit of zero or below turns the change off. A refused call leaves didCustom unset, so
        // a later one can still take effect.
        if (didCustom || lowRatio <= 0 || !ScreenShape.IsAtMost(lowRatio))
            return;
        didCustom = true;
        if (Get<LayoutElement>() is { } layout)
            layout.PreferredHeight = height;
        else
            Object.Frame!.Height = height;
    }

    protected override void OnStarted() => SetHeight();
}

/// <summary>Smaller parts and another place on short screens.</summary>
public sealed class ScaleScreenLowRatio : Component
{
    private float scaleRatio = 0.9f;
    private List<SceneObject> listTransScale = [];

    /// <summary>World units.</summary>
    private Vector2 offset;
    private float lowRatio = 1.8f;
    private bool didScale;

    public void ScaleLowRatio()
    {
        if (didScale || !ScreenShape.IsAtMost(lowRatio))
            return;
        // The changes below multiply and add, so a second run would shrink a part from 0.9 to 0.81
        // and shift the object again.
        didScale = true;
        foreach (var part in listTransScale)
            part.LocalScale *= scaleRatio;
        Object.Position += offset;
    }

    protected override void OnStarted() => ScaleLowRatio();
}

/// <summary>One place on short screens, another one on tall ones.</summary>
public sealed class ChangeAnchorPositionByScreenRatio : Component
{
    private float compareRatio = 16 / 9f;
    private Vector2 largerPos;
    private Vector2 smallerPos;

    public void ForceUpdate()
    {
        Object.Frame!.AnchoredPosition = ScreenShape.IsAtMost(compareRatio) ? smallerPos : largerPos;
        // Sent after the move, so that it carries the new height in the world, not the anchored
        // one.
        EventSystemServiceStatic.DispatchAll(GameConstant.OnChangePosBtnDrone, Object.Position.Y);
    }

    protected override void OnCreated() => ForceUpdate();
}

/// <summary>Scales a panel by the first profile that the screen is short enough for: list them from the smallest ratio up.</summary>
public sealed class ScreenRatioScaler : Component
{
    private List<ScreenScaleProfile> profiles = [];
    private float defaultScale = 1;
    private float defaultBottomStretch;

    public void ApplyScaleAndStretch()
    {
        // At a ratio of 1.6, limits of 1.5 and 1.8 give the second profile. Without a match the
        // defaults apply.
        var profile = profiles.Find(profile => ScreenShape.IsAtMost(profile.screenAspectThreshold));
        Object.LocalScale = new(profile?.targetScale ?? defaultScale);
        Object.Frame!.SetBottom(profile?.bottomStretch ?? defaultBottomStretch);
        Object.Frame!.SetTop(0);
    }

    protected override void OnStarted() => ApplyScaleAndStretch();
}
