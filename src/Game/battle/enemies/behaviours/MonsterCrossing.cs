using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Crosses the view through the ship's line again and again, and turns back in a wide curve beyond its edges. It only leaves when it is sent away.</summary>
public class MonsterCrossing : MonsterBehaviour
{
    // Units above and below the middle: where a dash ends, where the curve begins, and its farthest point.
    private const float EndOfDash = 3, BeginOfCurve = 4, FarthestOfCurve = 5;

    /// <summary>From the middle, on the side where it comes back.</summary>
    private static readonly RandomValue turnPoint = new(2, 2.5f);

    private const float MostAside = 2.5f;

    public PathMover mover;

    [NotCopied] private Action nextLeg;
    private Vector2 placeOnWay;
    private WaypointPath path;
    private Vector2 lastWay;

    public override void Run()
    {
        // Monsters outlive a scene, what stands in it does not.
        path = path.Alive() ? path : new SceneObject("Course").Add<WaypointPath>();
        nextLeg ??= StartMove;
        lastWay = default;
        StartMove();
    }

    public override void Stop()
    {
        mover.Stop();
        if (monster.state == IEnemyController.State.retreat)
            Fly([Object.Position, Object.Position with { Y = Constant.CameraTopRight().Y + monster.bodyCharInfo.sizeOnCamera.Y }]);
    }

    public override void Reset() => mover.Stop();

    public override void PaceChanged() => mover.TimeScale = monster.pace * monster.moveSpeedMultiplierThisLevel;

    protected override void OnDestroyed() => path?.Object.Destroy();

    protected override void OnFrame()
    {
        if (monster.IsHeld && !mover.IsPaused)
        {
            placeOnWay = Object.Position;
            mover.Pause();
        }
        else if (!monster.IsHeld && mover.IsPaused)
        {
            mover.Resume();
            if (Object.Position != placeOnWay)
                Fly([Object.Position, path.Points[^1]]);
        }
    }

    private void StartMove()
    {
        if (!CanAct)
            return;
        if (monster.state == IEnemyController.State.retreat)
        {
            monster.Escape();
            return;
        }
        var from = Object.Position;
        bool isAbove = from.Y > 0;
        float side = isAbove ? 1 : -1;
        if (lastWay == default)
            Fly([from, Aim(from, -side * EndOfDash)]);
        else
        {
            // On past the end of the dash, round, and back on the other side.
            float on = from.X + (lastWay.Y == 0 ? 0 : lastWay.X * (side * BeginOfCurve - from.Y) / lastWay.Y);
            float back = turnPoint.Random() * (on > 0 ? -1 : 1);
            var turned = new Vector2(back, side * BeginOfCurve);
            Fly([from, new(on, side * BeginOfCurve), new((on + back) / 2, side * FarthestOfCurve), turned, Aim(turned, -side * EndOfDash)]);
        }
    }

    private void Fly(Vector2[] points)
    {
        path.Points = points;
        if (points[^1] != points[^2])
            lastWay = Vector2.Normalize(points[^1] - points[^2]);
        mover.StartMove(path);
        mover.OnEnd(nextLeg);
    }

    /// <summary>Where the line through the ship meets a height.</summary>
    private static Vector2 Aim(Vector2 from, float height)
    {
        if (GamePlayManager.instance?.Mount is not { } ship || MathF.Abs(ship.Object.Position.Y - from.Y) < 0.1f)
            return new(0, height);
        var way = ship.Object.Position - from;
        return new(Math.Clamp(from.X + way.X * (height - from.Y) / way.Y, -MostAside, MostAside), height);
    }
}
