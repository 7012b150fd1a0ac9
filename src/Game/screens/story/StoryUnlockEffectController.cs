using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A new piece of the logbook flies to its place, in a bow.</summary>
public sealed class StoryUnlockEffectController : Component
{
    private Image storyPiece;

    /// <summary>Shows that much of it.</summary>
    private SceneObject window;

    /// <summary>Told when it has arrived. It lies there until <see cref="Stop"/>.</summary>
    public Action? onFinished;

    /// <summary>Seconds of real time.</summary>
    private float timeMove = 2;

    private Ease easeType = Ease.InOutSine;

    /// <summary>Where the bow is widest, as a share of the way, and by how much it may leave the straight line.</summary>
    private float midPoint = 0.5f;

    private RandomValue midPointDeltaX = new(-1, 1);

    // At the start, a third of the time later, and at the end.
    private float scale1 = 0.2f, scale2 = 0.4f, scale3 = 0.1f;

    /// <param name="part">Where the piece lies in the whole picture, from its middle.</param>
    public void ShowUnlockEffect(Picture icon, Vector2 fromPosition, Vector2 toPosition, Vector2 part)
    {
        var piece = window;
        storyPiece.Object.LocalPosition = -part;
        Tween.KillAll(piece);
        Object.Active = true;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.storyPieceFly);
        storyPiece.Picture = icon;
        piece.Position = fromPosition;
        piece.LocalScale = new(scale1);
        var middle = Vector2.Lerp(fromPosition, toPosition, Math.Clamp(midPoint, 0, 1)) + new Vector2(World.Random.Range(midPointDeltaX.min, midPointDeltaX.max), 0);
        var way = new Spline(SplineKind.CatmullRom, fromPosition, middle, toPosition);
        Tween.Value(0, 1, timeMove, share => piece.Position = way.At(share)).Eased(easeType).InRealTime().LinkTo(piece).OnComplete(OnMoveFinished);
        Tween.Scale(piece, scale2, timeMove / 3).Eased(easeType).InRealTime().OnComplete(OnScaleToFinished1);
    }

    /// <summary>Nobody waits for it any more.</summary>
    public void Stop()
    {
        Tween.KillAll(window);
        Object.Active = false;
    }

    private void OnScaleToFinished1() => Tween.Scale(window, scale3, timeMove * 2 / 3).Eased(easeType).InRealTime();

    private void OnMoveFinished()
    {
        Tween.KillAll(window);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.storyPieceReach);
        onFinished?.Invoke();
    }
}
