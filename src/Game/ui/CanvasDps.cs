using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells over every screen how the squad's power has changed. It waits while a popup is open or somebody talks, and gives way to both.</summary>
public sealed class CanvasDps : Component
{
    private DpsChangeUI dpsChangeUI;

    /// <summary>In the head of the screen, between the way back and the purses.</summary>
    private Vector2 rest = new(-127, 604);

    /// <summary>From above.</summary>
    private const float Slide = 50, SlideTime = 0.5f;

    /// <summary>What is still to be told, from the first of several changes to the last, and at which height: null for the head of the screen.</summary>
    private (float From, float To, float? Height)? waiting;

    public static CanvasDps Instance => AppWide<CanvasDps>.Get("app/canvas-dps");

    /// <summary>A ship screen that shows the power itself takes the change over, unless it is covered. Null while another ship is looked at.</summary>
    public Func<DpsChangeUI?>? ownDisplay;

    public bool IsTelling => dpsChangeUI.Object.Active;

    private static bool IsCovered => PopupManager.Instance is { HasActivePopup: true } or { IsToasting: true } || Dialogue_Manager.isShow;

    public void Show(float currentDps, float newDps, bool forceUseOverlayCanvas)
    {
        if (!forceUseOverlayCanvas && ownDisplay?.Invoke() is { } display && display.Alive() && display.Object.Parent!.ActiveInScene)
            display.Show(currentDps, newDps);
        else
            Tell(currentDps, newDps, null);
    }

    /// <summary>At this height, without the slide.</summary>
    public void ShowWithTargetPos(float currentDps, float newDps, float screenPosition_x, float screenPosition_y) => Tell(currentDps, newDps, screenPosition_y);

    protected override void OnFrame()
    {
        // Nobody asks for it in a battle that has begun meanwhile.
        if (SceneLoader.Instance.isLoading)
            waiting = null;
        if (IsCovered)
            dpsChangeUI.GiveWay();
        else if (waiting is var (from, to, height))
            Tell(from, to, height);
    }

    private void Tell(float from, float to, float? height)
    {
        from = waiting?.From ?? from;
        waiting = IsCovered ? (from, to, height) : null;
        if (waiting != null || from == to)
            return;
        InGameNotiController.Instance?.GiveWay();
        var toast = dpsChangeUI.Object.Frame!;
        if (height is { } place)
        {
            toast.AnchoredPosition = new(0, place);
            dpsChangeUI.Show(from, to);
            return;
        }
        // It comes to light where the slide begins.
        if (!dpsChangeUI.Object.Active)
            toast.AnchoredPosition = rest with { Y = rest.Y + Slide };
        dpsChangeUI.Show(from, to, () => Tween.Value(Slide, 0, SlideTime, way => toast.AnchoredPosition = rest with { Y = rest.Y + way }).LinkTo(toast.Object));
    }
}
