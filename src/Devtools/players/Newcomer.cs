using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// Plays as somebody who has never seen the game: presses what has a ring round it, lets people finish, flies, and else presses
/// the main button, if it is gold or green or the whole screen. Of several rewards it takes the first one. From a screen of the harbour without
/// a main button it goes back. It knows nothing of what comes: where it gets stuck, the screen has not said what to do.
/// </summary>
public sealed class Newcomer(World world)
{
    private const int FramesToLook = 50, FramesOfPress = 6;
    private const int LooksBeforeGoingBack = 3;

    private readonly Input input = world.Get<Input>();
    private readonly Pointer finger = new() { Number = 0 };
    private readonly List<ForcedTutorialController> rings = [];
    private readonly List<Button> buttons = [];
    private int looksInVain;

    /// <summary>What was pressed last; null for a ring or somebody's words.</summary>
    public Button? LastButton { get; private set; }

    /// <summary>Is told of each press, before it comes.</summary>
    public Action? Pressing { get; init; }

    /// <summary>Before each frame.</summary>
    public void Step()
    {
        world.Get<AutoPilot>();
        switch (world.Clock.FrameNumber % FramesToLook)
        {
            case 0:
                Look();
                break;
            case FramesOfPress:
                finger.IsReleased = true;
                input.Release(Key.Escape);
                break;
        }
    }

    private void Look()
    {
        if (WhatToPress() is { } place)
        {
            Pressing?.Invoke();
            (finger.Position, finger.IsNew, finger.IsReleased) = (place, true, false);
            input.Pointers.Add(finger);
            looksInVain = 0;
        }
        else if (Scenes.Current == Constant.SCENENAME_MainMenu && ++looksInVain == LooksBeforeGoingBack)
        {
            input.Press(Key.Escape);
            looksInVain = 0;
        }
    }

    private Vector2? WhatToPress()
    {
        rings.Clear();
        world.Root.GetAllInChildren(rings);
        LastButton = null;
        if (rings.Find(static ring => ring.Object.ActiveInScene) is { } ring)
            return ring.Object.Find("Focus")!.Position;
        if (Dialogue_Manager.isShow)
            return Vector2.Zero;
        if (world.Root.GetInChildren<PopupRewardSelect>() is { HasChosen: false } question && question.Object.GetInChildren<RewardCellController_v2>() is { } reward && Hand.Reaches(reward.Object))
            return reward.Object.Frame!.WorldMiddle;
        buttons.Clear();
        world.Root.GetAllInChildren(buttons);
        LastButton = buttons.Find(LeadsOn);
        return LastButton?.Object.Frame!.WorldMiddle;
    }

    private static bool LeadsOn(Button button) =>
        button is { IsMain: true, IsUsable: true, Role: "" or "primary" or "confirm" } && button.Object.ActiveInScene && Hand.Reaches(button.Object);
}
