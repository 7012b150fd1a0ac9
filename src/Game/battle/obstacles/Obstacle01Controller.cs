using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A bar of tiles from one side, which may grow when the ship comes near; the carrier has a second bar.</summary>
public class Obstacle01Info : ObstacleInfo
{
    // Shares of the view's width.
    public RandomValue percentLength = new();
    public RandomValue percentLengthWhenAttack = new();

    /// <summary>Degrees.</summary>
    public RandomValue angleZ = new();

    public bool hasAttack;

    /// <summary>Units above the ship.</summary>
    public RandomValue atkDistance = new();

    /// <summary>Seconds.</summary>
    public RandomValue attackTimeOfOneTile = new(0.1f, 0.1f);

    // Units that stay free.
    public RandomValue safeDistanceWithOtherObstacle = new(1.5f, 1.5f);
    public RandomValue safeDistanceWithSide = new(1.5f, 1.5f);

    public bool hasGold = true;

    /// <summary>Units from the bar to its gold.</summary>
    public float distanceGold = 0.5f;

    /// <summary>Tiles of the second bar.</summary>
    public RandomValue numTile2 = new(1, 1);

    /// <summary>The second bar points up otherwise.</summary>
    public bool isDown;

    /// <summary>Who rides on it walks along the first bar; otherwise along the second one.</summary>
    public bool moveX = true;

    /// <summary>Who rides on it stands still.</summary>
    public bool notMove;
}

/// <summary>
/// A bar from the side on which its wave placed it. Close above the ship it grows to the other side, tile by tile, and uncovers
/// the gold there.
/// </summary>
public class Obstacle01Controller : ObstacleBarrier
{
    public TileBar bar;

    private Obstacle01Info info;
    private int numTile;
    private int numTileWhenAttack;
    private float atkDistance;
    private float timeOfOneTile;
    private float safeDistanceWithSide;

    protected override bool hasAttack => info is { hasAttack: true } && numTileWhenAttack > numTile;

    /// <summary>Where it grows: 1 to the right.</summary>
    protected int Side { get; private set; }

    public override void SetData(ObstacleInfo info)
    {
        this.info = (Obstacle01Info)info;
        goldBonus = info.goldBonus;
        Side = Object.Position.X < 0 ? 1 : -1;
        float view = Constant.SizeOfCamera().X;
        safeDistanceWithSide = MathF.Max(this.info.safeDistanceWithSide.Random(), 0);
        safeDistanceWithOtherObstacle = MathF.Max(this.info.safeDistanceWithOtherObstacle.Random(), 0);
        atkDistance = this.info.atkDistance.Random();
        timeOfOneTile = MathF.Max(this.info.attackTimeOfOneTile.Random(), 0);
        numTile = Tiles(this.info.percentLength.Random() * view, view - safeDistanceWithSide);
        numTileWhenAttack = Math.Max(numTile, Tiles(this.info.percentLengthWhenAttack.Random() * view, view));
        Object.Rotation = this.info.angleZ.Random() * Side;
        bar.Object.LocalScale = new(Side, 1);
        bar.Length = numTile * TileBar.Tile;
        for (int i = 0; i < numTile; i++)
            AddGoldAbove(i);
    }

    protected override IEnumerator Attack()
    {
        while (!IsNearShip(atkDistance))
            yield return null;
        Routine? noise = null;
        for (int tiles = numTile; tiles < numTileWhenAttack && HasRoomToGrow(); tiles++)
        {
            if (noise == null)
            {
                noise = StartRoutine(Grind());
                ShowStart(Object.Position);
            }
            float from = bar.Length, time = timeOfOneTile / MathF.Max(attackSpeedMulplierThisLevel, 0.1f);
            for (float way = 0; way < 1;)
            {
                way = MathF.Min(way + Time.Delta / MathF.Max(time, 0.01f), 1);
                bar.Length = from + TileBar.Tile * way;
                yield return null;
            }
            AddGoldAbove(tiles);
        }
        if (noise == null)
            yield break;
        noise.Stop();
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.obstacleStopAttack);
    }

    private static int Tiles(float length, float most) => Math.Max((int)(MathF.Min(length, most) / TileBar.Tile), 1);

    private void AddGoldAbove(int tile)
    {
        if (info.hasGold)
            AddGold(new(Side * (tile + 0.5f) * TileBar.Tile, info.distanceGold));
    }

    private bool HasRoomToGrow()
    {
        var end = bar.Object.ToWorld(new(bar.Length, 0));
        return end.X * Side + safeDistanceWithSide < Constant.HalfSizeOfCamera().X && IsFree(end, safeDistanceWithOtherObstacle);
    }
}

/// <summary>A bar with a second one at its end. Whoever rides on it walks to and fro along one of them.</summary>
public class Obstacle02Controller : Obstacle01Controller
{
    /// <summary>Between a rider's middle and the ends.</summary>
    private const float Margin = 0.4f;

    private const float Corner = 0.2f;

    public TileBar bar2;
    public SceneObject corner;

    /// <summary>Units a second.</summary>
    public float monsterChildSpeed = 1;

    private readonly List<int> directions = [];
    private Vector2 way;
    private float length;

    protected override bool hasAttack => false;

    protected override Bounds Extent
    {
        get
        {
            var (first, second) = (bar.hull.Bounds, bar2.hull.Bounds);
            return new(Vector2.Min(first.Min, second.Min), Vector2.Max(first.Max, second.Max));
        }
    }

    public override void SetData(ObstacleInfo info)
    {
        base.SetData(info);
        var data = (Obstacle01Info)info;
        corner.LocalPosition = new(Side * (bar.Length + Corner), 0);
        bar2.Object.LocalPosition = corner.LocalPosition;
        bar2.Object.LocalRotation = data.isDown ? -90 : 90;
        bar2.Length = (int)MathF.Round(data.numTile2.Random()) * TileBar.Tile + Corner;
        destroyOffset = data.isDown ? 0.6f : bar2.Length + 0.6f;
        directions.Clear();
        way = data.notMove ? Vector2.Zero : data.moveX ? new(Side, 0) : new(0, data.isDown ? -1 : 1);
        length = data.moveX ? bar.Length : bar2.Length;
    }

    public override void AddRider(IMonsterController rider, Vector2 offset)
    {
        base.AddRider(rider, offset with { X = offset.X * Side });
        directions.Add(1);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        for (int i = 0; i < riders.Count && IsFighting && way != Vector2.Zero; i++)
        {
            var rider = riders[i];
            if (!Leads(rider))
                continue;
            float place = Vector2.Dot(rider.Object.LocalPosition, way);
            if (place > length - Margin)
                directions[i] = -1;
            else if (place < Margin)
                directions[i] = 1;
            rider.Object.LocalPosition += way * directions[i] * monsterChildSpeed * rider.pace * Time.Delta;
        }
    }
}
