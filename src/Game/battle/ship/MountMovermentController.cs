using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Steers the ship with the first finger or the held mouse button, by how far it is dragged and not by where it lies, and
/// with the keys. The ship has moved before the frame is drawn.
/// </summary>
public class MountMovermentController : Component
{
    private const float DistanceToEdge = 0.28f;

    // By key.
    private const float TopSpeed = 6.5f;
    private const float TimeToTopSpeed = 0.07f;

    private const float TimeBetweenReports = 0.05f;
    private const float SmallestMove = 0.05f;

    public IMountController mountController;

    /// <summary>The button or panel on which the finger began, and where. Once nothing takes touches there, as after the picture between two scenes, the finger steers.</summary>
    private SceneObject? touchedScreen;
    private Vector2 touchedAt;

    private Vector2 keySpeed;
    private Vector2 reported;
    private float sinceReport;

    /// <summary>The player has touched since the ship appeared. From here on its moves are reported.</summary>
    public bool FirstTouch
    {
        get;
        set
        {
            field = value;
            reported = Object.Position;
        }
    }

    /// <summary>Dizzy: everything goes the other way.</summary>
    public bool InverseControl { get; set; }

    protected override void OnFrame()
    {
        var input = World.Get<Input>();
        foreach (var pointer in input.Pointers)
        {
            if (pointer is { IsNew: true, Number: 0 })
                (touchedScreen, touchedAt) = (World.Get<Touches>() is var touches && touches.Holds(pointer) ? touches.Main.Over : null, pointer.Position);
        }
        if (GamePlayManager.instance is not { } battle || !CanSteer())
        {
            keySpeed = default;
            return;
        }
        for (int i = 0; i < input.Pointers.Count; i++)
            Follow(battle, input.Pointers[i]);
        FollowKeys(battle, input);
        // Who reads on with the space bar, or ends a pause, does not want to fire.
        if (FirstTouch && (input.RightButtonPressed || input.IsPressed(Key.Space) && !Dialogue_Manager.IsSpeaking && World.Get<KeyFocus>().Held == null))
            PressSkill(battle);
        if (FirstTouch && input.IsPressed(Key.Q))
            battle.btnSuperSquadrone?.OnBtnSkillClicked();
        if (FirstTouch && input.IsPressed(Key.E))
            Tap(battle, Object.Position);
        ReportMove(battle);
    }

    private bool CanSteer() =>
        mountController is { isInstalled: true, canTouch: true, currentState: not (IMountController.State.die or IMountController.State.waitToRevive) }
        && Time.Scale > 0;

    private void Follow(GamePlayManager battle, Pointer pointer)
    {
        if (pointer.Number > 0)
        {
            if (pointer.IsNew && FirstTouch && DataManager.Instance.canUseDoubleFinger && CheckLogicGamePlay.CheckCanLetTouchDownInGame(battle, pointer.Position))
                PressSkill(battle);
            return;
        }
        if (touchedScreen.Alive() && touchedScreen.ActiveInScene && World.Get<Screens>().IsTouched(touchedAt))
            return;
        // A finger that was already down when the ship came counts from now on.
        if (!FirstTouch)
        {
            if (!TryBegin(battle, pointer.Position))
                return;
        }
        else if (pointer.IsNew)
            Tap(battle, pointer.Position);
        Move(battle, pointer.Delta * DataManager.Instance.sensitivity);
    }

    private void FollowKeys(GamePlayManager battle, Input input)
    {
        var way = new Vector2(
            Held(Key.Right, Key.D) - Held(Key.Left, Key.A),
            Held(Key.Up, Key.W) - Held(Key.Down, Key.S));
        if (way != default)
        {
            if (!FirstTouch && !TryBegin(battle, new(float.PositiveInfinity)))
                return;
            way = Vector2.Normalize(way);
        }
        var change = way * TopSpeed - keySpeed;
        float most = TopSpeed / TimeToTopSpeed * Time.RealDelta;
        keySpeed += change.Length() <= most ? change : Vector2.Normalize(change) * most;
        Move(battle, keySpeed * Time.RealDelta);

        int Held(Key one, Key other) => input.IsHeld(one) || input.IsHeld(other) ? 1 : 0;
    }

    /// <summary>The first touch sets the battle going.</summary>
    private bool TryBegin(GamePlayManager battle, Vector2 finger)
    {
        if (!CheckLogicGamePlay.CheckCanLetTouchDownInGame(battle, finger))
            return false;
        FirstTouch = true;
        mountController.myCallbackManager?.RaiseFirstTouch();
        return true;
    }

    private static void Tap(GamePlayManager battle, Vector2 finger)
    {
        if (CheckLogicGamePlay.CheckCanLetTouchDownInGame(battle, finger))
            battle.callbackManager.callbackTap?.Invoke(finger);
    }

    private void Move(GamePlayManager battle, Vector2 way)
    {
        if (way == default)
            return;
        if (InverseControl)
            way = -way;
        var from = Object.Position;
        float limit = Constant.HalfSizeOfCamera().X - DistanceToEdge;
        var to = new Vector2(
            Math.Clamp(from.X + way.X, -limit, limit),
            Math.Clamp(from.Y + way.Y, mountController.bound.yBottom + QvAdsHelper.RoomOfBanner, mountController.bound.yTop));
        Object.Position = to;
        battle.backgroundManager?.SetSpeedAtHorizontalAgain(to.X - from.X);
    }

    private void PressSkill(GamePlayManager battle)
    {
        if (battle.btnSkill is { canBeTouched: true } button && CheckLogicGamePlay.CanBeSetUpSkill(mountController))
            button.OnBtnSkillClicked();
    }

    private void ReportMove(GamePlayManager battle)
    {
        if (!FirstTouch || mountController.currentState != IMountController.State.fly || battle.callbackManager.callbackMountMoved is not { } moved)
            return;
        sinceReport += Time.Delta;
        if (sinceReport < TimeBetweenReports)
            return;
        sinceReport = 0;
        var way = Object.Position - reported;
        reported = Object.Position;
        if (MathF.Abs(way.X) > SmallestMove || MathF.Abs(way.Y) > SmallestMove)
            moved(way);
    }
}
