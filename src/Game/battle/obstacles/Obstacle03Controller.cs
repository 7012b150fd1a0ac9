using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A point of a passage; one of its places is drawn.</summary>
public class RandomBezierPoint
{
    public List<RandomPositionPoint> randomPositionPoint = [];
}

/// <summary>Where it may lie, from -1 to 1 over the width and the height of the wall.</summary>
public class RandomPositionPoint
{
    public Vector2 xRange;
    public Vector2 yRange;
}

/// <summary>A wide wall with a way through along a curve.</summary>
public class Obstacle03Info : ObstacleInfo
{
    public float height = 3;

    /// <summary>Along the passage.</summary>
    public int numGold;

    /// <summary>Of the curve, from below; each is drawn anew.</summary>
    public List<RandomBezierPoint> randomedBezierPoints = [];

    /// <summary>Units a second in which the passage slides to and fro.</summary>
    public float moveSpeed;

    /// <summary>It stands open and closes down to its passage when the ship is near.</summary>
    public bool hasAttack;

    /// <summary>It stands closed and opens instead.</summary>
    public bool hasReverse;

    /// <summary>Units above the ship.</summary>
    public float atkDistance = 3;

    /// <summary>The first rider walks up the passage when the ship is near; otherwise it waits inside.</summary>
    public bool monster02CanMove;

    public float monster02Speed = 1;

    /// <summary>Where it waits: from -1 at the lower end of the passage to 1 at the upper.</summary>
    public Vector2 posMonster02;

    public float startMoveMonster02Distance = 3;
}

/// <summary>
/// A wall across the whole view with a winding passage. It is made of rows, each with a piece on either side of the passage, so
/// that ships and shots go through where one sees a hole.
/// </summary>
public class Obstacle03Controller : ObstacleBarrier
{
    private const float HalfPassage = 0.85f;

    /// <summary>Of the way from row to row, to look at the curve.</summary>
    private const int SamplesInRow = 4;

    /// <summary>Rows around a waiting rider that are wider.</summary>
    private const float RoomForRider = 0.5f;

    public Template rowPrefab;
    public SceneObject rowHolder;

    /// <summary>Slides with the passage.</summary>
    public SceneObject goldHolder;

    /// <summary>Units a second in which it opens and closes.</summary>
    public float atkSpeed = 1.8f;

    /// <summary>Heard when both sides have met, or stand open.</summary>
    public AudioClip sfxShut;

    private readonly List<WallRow> rows = [];
    private readonly List<Vector2> line = [];
    private readonly Spline curve = new();
    private Obstacle03Info info;
    private int countRows;
    private float shift;
    private int moveLeft = -1;
    private (float Min, float Max) reach;

    /// <summary>0 as it came, 1 as the attack leaves it.</summary>
    private float change;

    protected override bool hasAttack => info is { hasAttack: true };

    protected override Bounds Extent
    {
        get
        {
            var half = Constant.HalfSizeOfCamera();
            float bottom = Object.Position.Y;
            return new(new(-half.X, bottom), new(half.X, bottom + countRows * TileBar.Tile));
        }
    }

    public override void SetData(ObstacleInfo info)
    {
        this.info = (Obstacle03Info)info;
        goldBonus = info.goldBonus;
        countRows = Math.Max((int)(this.info.height / TileBar.Tile), 1);
        float height = countRows * TileBar.Tile;
        destroyOffset = height;
        (shift, change) = (0, 0);
        goldHolder.LocalPosition = default;
        DrawCurve(height);
        while (rows.Count < countRows)
            rows.Add(rowPrefab.Instantiate<WallRow>(rowHolder));
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Object.Active = i < countRows;
            rows[i].Object.LocalPosition = new(0, (i + 0.5f) * TileBar.Tile);
            rows[i].Gap = GapOf(i);
            rows[i].Decorate();
        }
        Place();
        for (int i = 0; i < this.info.numGold; i++)
            AddGold(curve.AtDistance(curve.Length * (this.info.numGold == 1 ? 0.5f : i / (this.info.numGold - 1f))), goldHolder);
    }

    public override void AddRider(IMonsterController rider, Vector2 offset)
    {
        var place = riders.Count == 0
            ? curve.At(info.monster02CanMove ? 0 : Math.Clamp((World.Random.Range(info.posMonster02.X, info.posMonster02.Y) + 1) / 2, 0, 1))
            // The second one stands on the wall, away from the way out.
            : new(line[^1].X > 0 ? 1 - Constant.HalfSizeOfCamera().X : Constant.HalfSizeOfCamera().X - 1, countRows * TileBar.Tile + 0.6f);
        if (riders.Count == 0 && !info.monster02CanMove)
            Widen(place);
        else if (riders.Count > 0)
            destroyOffset = place.Y + 0.6f;
        base.AddRider(rider, place + offset);
    }

    public override void Run()
    {
        base.Run();
        if (info.monster02CanMove && riders.Count > 0)
            StartRoutine(Walk(riders[0], riders.Count > 1 ? riders[1] : null));
    }

    protected override IEnumerator Attack()
    {
        while (!IsNearShip(info.atkDistance))
            yield return null;
        var noise = StartRoutine(Grind());
        float side = Constant.HalfSizeOfCamera().X, middle = countRows * TileBar.Tile / 2;
        ShowStart(Object.Position + new Vector2(-side, middle));
        ShowStart(Object.Position + new Vector2(side, middle));
        while (change < 1)
        {
            change = MathF.Min(change + atkSpeed * attackSpeedMulplierThisLevel * Time.Delta / side, 1);
            Place();
            yield return null;
        }
        noise.Stop();
        if (sfxShut != null)
            AudioManager.PlaySound(sfxShut);
    }

    /// <summary>Shots in the passage pass its sides by.</summary>
    protected override void OnEventTriggerEnter2D(Collider other)
    {
        if (!BattleLayers.IsInGap(other.Object.Position, other.Bounds.Max - other.Bounds.Min))
            base.OnEventTriggerEnter2D(other);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (info is not { moveSpeed: > 0 } || !IsFighting)
            return;
        float step = moveLeft * info.moveSpeed * attackSpeedMulplierThisLevel * Time.Delta;
        shift += step;
        goldHolder.LocalPosition = new(shift, 0);
        if (riders.Count > 0 && !info.monster02CanMove)
            Carry(0, new(step, 0));
        float side = Constant.HalfSizeOfCamera().X;
        if (reach.Min + shift < -side)
            moveLeft = 1;
        else if (reach.Max + shift > side)
            moveLeft = -1;
        Place();
    }

    private void DrawCurve(float height)
    {
        float side = Constant.HalfSizeOfCamera().X - 1;
        line.Clear();
        foreach (var point in info.randomedBezierPoints)
        {
            var room = World.Random.Pick(point.randomPositionPoint);
            line.Add(new(Draw(room.xRange) * side, (Draw(room.yRange) + 1) / 2 * height));
        }
        // A wall without points opens in its middle.
        if (line.Count < 2)
            line.AddRange([new(0, 0), new(0, height)]);
        curve.Set(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(line), SplineKind.CatmullRom);
    }

    private float Draw(Vector2 range) => World.Random.Range(Math.Clamp(range.X, -1, 1), Math.Clamp(range.Y, -1, 1));

    /// <summary>Wide enough for every bend of the curve in that row, in whole tiles.</summary>
    private (float From, float To) GapOf(int row)
    {
        float bottom = row * TileBar.Tile, top = bottom + TileBar.Tile;
        var gap = (From: float.MaxValue, To: float.MinValue);
        int samples = countRows * SamplesInRow;
        for (int i = 0; i <= samples; i++)
        {
            var point = curve.At(i / (float)samples);
            // The lowest and the highest row also belong to a curve that begins later or ends earlier.
            if (point.Y < bottom && (i > 0 || row > 0) && !(i == samples && row == countRows - 1) || point.Y > top && !(i == 0 && row == 0))
                continue;
            gap = (MathF.Min(gap.From, point.X - HalfPassage), MathF.Max(gap.To, point.X + HalfPassage));
        }
        if (gap.From > gap.To)
            gap = row > 0 ? rows[row - 1].Gap : (-HalfPassage, HalfPassage);
        return (ToTile(gap.From), ToTile(gap.To));
    }

    private static float ToTile(float x) => MathF.Round(x / TileBar.Tile) * TileBar.Tile;

    private void Widen(Vector2 place)
    {
        for (int i = 0; i < countRows; i++)
        {
            if (MathF.Abs(rows[i].Object.LocalPosition.Y - place.Y) < 1.5f * TileBar.Tile)
                rows[i].Gap = (MathF.Min(rows[i].Gap.From, place.X - HalfPassage - RoomForRider), MathF.Max(rows[i].Gap.To, place.X + HalfPassage + RoomForRider));
        }
        Place();
    }

    private void Place()
    {
        float side = Constant.HalfSizeOfCamera().X;
        reach = (float.MaxValue, float.MinValue);
        for (int i = 0; i < countRows; i++)
        {
            var (from, to) = rows[i].Gap;
            reach = (MathF.Min(reach.Min, from), MathF.Max(reach.Max, to));
            (from, to) = (from + shift, to + shift);
            if (info.hasAttack && info.hasReverse)
            {
                float middle = (from + to) / 2;
                (from, to) = (float.Lerp(middle, -side, change), float.Lerp(middle, side, change));
            }
            else if (info.hasAttack)
                (from, to) = (float.Lerp(-side, from, change), float.Lerp(side, to, change));
            rows[i].Open(from, to, side);
        }
    }

    /// <summary>Up through the passage, and then to the other one.</summary>
    private IEnumerator Walk(IMonsterController rider, IMonsterController? other)
    {
        // His wave wakes him a moment after the wall.
        while (IsStillHere(rider) && !IsNearShip(info.startMoveMonster02Distance, rider.Object.LocalPosition.Y))
            yield return null;
        for (float way = 0; way < curve.Length && IsStillHere(rider);)
        {
            if (Leads(rider))
            {
                rider.Object.LocalPosition = curve.AtDistance(way) + new Vector2(shift, 0);
                way += info.monster02Speed * rider.pace * Time.Delta;
            }
            yield return null;
        }
        while (other != null && IsStillHere(rider) && IsStillHere(other))
        {
            var way = other.Object.LocalPosition - rider.Object.LocalPosition;
            if (way.Length() <= 1)
                break;
            if (Leads(rider))
                rider.Object.LocalPosition += Vector2.Normalize(way) * info.monster02Speed * rider.pace * Time.Delta;
            yield return null;
        }
    }
}

/// <summary>One row of a wall: a piece from each side of the view up to its gap.</summary>
public class WallRow : Component
{
    /// <summary>How far an edge reaches into the wall.</summary>
    private const float EdgeInside = 0.04f;

    private const float LeastPiece = 0.02f;

    /// <summary>The wall from the left and, mirrored, the one from the right.</summary>
    public TileBar left;

    public TileBar right;

    /// <summary>The passage: who is in here is safe from both.</summary>
    public BoxCollider way;

    /// <summary>Pictures on whole tiles, here and there.</summary>
    public List<Sprite> decorations = [];

    public List<Picture> decorationPictures = [];
    public float percentNumExtraSprite = 0.3f;

    /// <summary>Ends of the passage, in units, when nothing has changed it.</summary>
    public (float From, float To) Gap { get; set; }

    public void Decorate()
    {
        foreach (var decoration in decorations)
        {
            decoration.Picture = World.Random.Chance(percentNumExtraSprite) ? World.Random.Pick(decorationPictures) : null;
            decoration.Object.LocalPosition = new((World.Random.Range(-6, 6) + 0.5f) * TileBar.Tile, 0);
        }
    }

    public void Open(float from, float to, float side)
    {
        Set(left, from + side);
        Set(right, side - to);
        way.Object.Active = to - from > LeastPiece;
        way.Object.LocalPosition = new((from + to) / 2, 0);
        way.Size = new(MathF.Max(to - from, LeastPiece), TileBar.Tile);
        foreach (var decoration in decorations)
        {
            float x = decoration.Object.LocalPosition.X;
            decoration.Object.Active = decoration.Picture != null && (x + TileBar.Tile / 2 <= from || x - TileBar.Tile / 2 >= to);
        }
    }

    private static void Set(TileBar piece, float length)
    {
        piece.Object.Active = length > LeastPiece;
        if (!piece.Object.Active)
            return;
        piece.Length = length;
        piece.Needed(piece.tip).LocalPosition = new(length - EdgeInside, 0);
    }
}
