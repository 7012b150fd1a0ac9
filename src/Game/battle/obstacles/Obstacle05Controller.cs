using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where a grid halts.</summary>
public class ObstacleCellStop
{
    /// <summary>Units above the grid's lower edge: it halts when that comes to the top of the view.</summary>
    public float posStop;

    /// <summary>Times its own speed from then on; 0 is that speed.</summary>
    public float multiplySpeed;

    /// <summary>Seconds; 0 waits until the ship flies to the arrow. With its last monster gone it moves on at once.</summary>
    public float delayStart;
}

/// <summary>Monsters of a grid that walk the same way through it, one after the other.</summary>
public class MonsterGroupInfoForObstacle
{
    /// <summary>How many of the grid's riders they are.</summary>
    public int count = 1;

    /// <summary>In cells from the grid's lower left corner.</summary>
    public List<Vector2> movePath = [];

    /// <summary>Units a second.</summary>
    public float monsterSpeed = 1;

    /// <summary>For each of them in turn, times that speed; who has none keeps it.</summary>
    public List<float> multiSpeed = [];

    /// <summary>Seconds from one to the next.</summary>
    public float spawnMonsterTime = 0.5f;

    /// <summary>At the end they turn back. Without this and <see cref="loop"/> they stay there.</summary>
    public bool pingPong = true;

    /// <summary>At the end they go straight to the beginning.</summary>
    public bool loop;

    /// <summary>They look where they go.</summary>
    public bool LookAtTarget;
}

/// <summary>What lies in a cell of a grid.</summary>
public enum TypeObstacleCell
{
    none,
    obstacle,
    gold,
    destroyableObstacle,
    destroyableObstacleHasGold,
}

/// <summary>A wall of cells, row by row from above, twelve in each.</summary>
public class Obstacle05Info : ObstacleInfo
{
    /// <summary>In the order of <see cref="TypeObstacleCell"/>.</summary>
    private const string Signs = ".#obB";

    /// <summary># a cell, b a block that breaks, B one that leaves gold, o gold, anything else is free.</summary>
    public List<string> rows = [];

    public List<ObstacleCellStop> cellStops = [];

    /// <summary>Of its riders, in their order; who belongs to none stays where it is.</summary>
    public List<MonsterGroupInfoForObstacle> listMonsterGroup = [];

    /// <summary>Below the grid, where the arrow waits.</summary>
    public Vector2 triggerZone = new(0, -3);

    /// <summary>All free, one cell at least.</summary>
    public void GenerateGrid(int rows, int columns) => this.rows = [.. Enumerable.Repeat(new string(Signs[0], Math.Max(columns, 1)), Math.Max(rows, 1))];

    /// <summary>Counted from the lower left corner; null outside of the grid.</summary>
    public TypeObstacleCell? GetCell(int row, int column) =>
        row >= 0 && row < rows.Count && column >= 0 && column < rows[^(row + 1)].Length ? TypeOf(rows[^(row + 1)][column]) : null;

    /// <summary>Outside of the grid it does nothing.</summary>
    public void SetCellType(int row, int column, TypeObstacleCell type)
    {
        if (GetCell(row, column) != null)
            rows[^(row + 1)] = string.Concat(rows[^(row + 1)].AsSpan(0, column), [Signs[(int)type]], rows[^(row + 1)].AsSpan(column + 1));
    }

    internal static TypeObstacleCell TypeOf(char sign) => (TypeObstacleCell)Math.Max(Signs.IndexOf(sign), 0);
}

/// <summary>
/// A wall of cells, of which some break and some hide gold. It halts now and then until the ship has come closer or its monsters
/// are gone.
/// </summary>
public class Obstacle05Controller : ObstacleBarrier
{
    /// <summary>Seconds in which nobody has to find the arrow.</summary>
    private const float Patience = 12;

    /// <summary>Seconds in which its monsters turn to their next way.</summary>
    private const float TimeToTurn = 0.3f;

    public Template cellsPrefab;
    public Template decorationPrefab;
    public Template destroyableObstaclePrefab;
    public SceneObject cellHolder;
    public Sprite lattice;
    public ObstacleTriggerZone obstacleTriggerZone;

    /// <summary>Cells that get a decoration.</summary>
    public float percentNumExtraSprite = 0.2f;

    private readonly List<TileBar> pieces = [];
    private readonly List<SceneObject> decorations = [];
    private readonly List<Held<DestroyableObstacleController>> blocks = [];
    private Obstacle05Info info;
    private int usedPieces;
    private int usedDecorations;
    private bool isCalled;

    protected override Bounds Extent
    {
        get
        {
            var half = Constant.HalfSizeOfCamera();
            float bottom = Object.Position.Y;
            return new(new(-half.X, bottom), new(half.X, bottom + (info?.rows.Count ?? 0) * TileBar.Tile));
        }
    }

    public override void SetData(ObstacleInfo info)
    {
        this.info = (Obstacle05Info)info;
        goldBonus = info.goldBonus;
        float height = this.info.rows.Count * TileBar.Tile;
        destroyOffset = height;
        lattice.Size = new(Constant.SizeOfCamera().X, height);
        lattice.Object.LocalPosition = new(0, height / 2);
        usedPieces = usedDecorations = 0;
        for (int row = 0; row < this.info.rows.Count; row++)
            Build(this.info.rows[row], (this.info.rows.Count - row - 0.5f) * TileBar.Tile);
        for (int i = usedPieces; i < pieces.Count; i++)
            pieces[i].Object.Active = false;
        for (int i = usedDecorations; i < decorations.Count; i++)
            decorations[i].Active = false;
    }

    /// <summary>The offset counts in cells from the lower left corner.</summary>
    public override void AddRider(IMonsterController rider, Vector2 offset) => base.AddRider(rider, PlaceOf(offset));

    public override void Run()
    {
        base.Run();
        foreach (var block in blocks)
            block.Current?.Run();
        int next = 0;
        foreach (var group in info.listMonsterGroup)
        {
            for (int i = 0; i < group.count && next < riders.Count; i++)
                StartRoutine(Patrol(riders[next++], group, i));
        }
        if (info.cellStops.Count > 0)
            StartRoutine(CheckPosStop());
    }

    public override void DestroyEnemy()
    {
        foreach (var block in blocks)
        {
            if (block.Current is not { } left || left.Object.Parent != Object)
                continue;
            if (state == State.die)
                left.ShowDeath();
            left.DestroyEnemy();
        }
        blocks.Clear();
        base.DestroyEnemy();
    }

    private static Vector2 PlaceOf(Vector2 cell) => new((cell.X + 0.5f) * TileBar.Tile - Constant.HalfSizeOfCamera().X, (cell.Y + 0.5f) * TileBar.Tile);

    private void Build(string row, float height)
    {
        for (int column = 0; column < row.Length; column++)
        {
            var place = PlaceOf(new(column, 0)) with { Y = height };
            switch (Obstacle05Info.TypeOf(row[column]))
            {
                case TypeObstacleCell.obstacle:
                    int first = column;
                    while (column + 1 < row.Length && Obstacle05Info.TypeOf(row[column + 1]) == TypeObstacleCell.obstacle)
                        column++;
                    AddCells(place - new Vector2(TileBar.Tile / 2, 0), column - first + 1);
                    break;
                case TypeObstacleCell.gold:
                    AddGold(place);
                    break;
                case TypeObstacleCell.destroyableObstacle:
                    AddBlock(place, hasGold: false);
                    break;
                case TypeObstacleCell.destroyableObstacleHasGold:
                    AddBlock(place, hasGold: true);
                    break;
            }
        }
    }

    private void AddCells(Vector2 place, int count)
    {
        if (usedPieces == pieces.Count)
            pieces.Add(cellsPrefab.Instantiate<TileBar>(cellHolder));
        var piece = pieces[usedPieces++];
        piece.Object.Active = true;
        piece.Object.LocalPosition = place;
        piece.Length = count * TileBar.Tile;
        for (int i = 0; i < count; i++)
        {
            if (!World.Random.Chance(percentNumExtraSprite))
                continue;
            if (usedDecorations == decorations.Count)
                decorations.Add(decorationPrefab.Instantiate(cellHolder));
            var decoration = decorations[usedDecorations++];
            decoration.Active = true;
            decoration.LocalPosition = place + new Vector2((i + 0.5f) * TileBar.Tile, 0);
        }
    }

    private void AddBlock(Vector2 place, bool hasGold)
    {
        var block = Pools.Of(Constant.poolNameMonster).Spawn<DestroyableObstacleController>(destroyableObstaclePrefab, Object.ToWorld(place), 0, Object);
        block.hpMultiplierFromWave = hpMultiplierFromWave;
        block.Install(hpLevel, atkLevel, 0);
        block.hasDropItemForObstacle = hasGold;
        blocks.Add(new(block));
    }

    /// <summary>One halt after the other, the lowest first.</summary>
    private IEnumerator CheckPosStop()
    {
        float speed = splineMove.Speed;
        foreach (var stop in info.cellStops.OrderBy(stop => stop.posStop))
        {
            while (isWaiting || Object.Position.Y + stop.posStop > Constant.HalfSizeOfCamera().Y)
                yield return null;
            splineMove.Pause();
            yield return Halt(stop.delayStart);
            splineMove.ChangeSpeed(speed * (stop.multiplySpeed > 0 ? stop.multiplySpeed : 1));
            splineMove.Resume();
        }
    }

    private IEnumerator Halt(float duration)
    {
        isCalled = false;
        if (duration <= 0)
            obstacleTriggerZone.Arm(Object.ToWorld(info.triggerZone), () => isCalled = true);
        // Who was shot on the way here need not be waited for.
        bool hadMonsters = riders.Count > 0;
        for (float left = duration > 0 ? duration : Patience; left > 0 && !isCalled && (!hadMonsters || HasMonsters()); left -= Time.Delta)
            yield return null;
        obstacleTriggerZone.Disarm();
    }

    /// <summary>Asked in each frame of a halt.</summary>
    private bool HasMonsters()
    {
        foreach (var rider in riders)
        {
            if (IsStillHere(rider))
                return true;
        }
        return false;
    }

    private IEnumerator Patrol(IMonsterController rider, MonsterGroupInfoForObstacle group, int place)
    {
        var way = group.movePath;
        yield return Wait.Seconds(group.spawnMonsterTime * place);
        if (way.Count == 0 || !IsStillHere(rider))
            yield break;
        rider.Object.LocalPosition = PlaceOf(way[0]);
        float speed = group.monsterSpeed * (group.multiSpeed.ElementAtOrDefault(place) is > 0 and var own ? own : 1);
        int next = 0, step = 1;
        while (IsStillHere(rider))
        {
            if (!Leads(rider))
            {
                yield return null;
                continue;
            }
            var target = PlaceOf(way[next]) - rider.Object.LocalPosition;
            float most = speed * rider.pace * Time.Delta;
            if (target.Length() > most)
                rider.Object.LocalPosition += Vector2.Normalize(target) * most;
            else
            {
                rider.Object.LocalPosition += target;
                bool isAtEnd = next + step < 0 || next + step >= way.Count;
                if (isAtEnd && (way.Count == 1 || !group.pingPong && !group.loop))
                    yield break;
                if (isAtEnd && !group.loop)
                    step = -step;
                next = (next + step) % way.Count;
                if (group.LookAtTarget)
                    Tween.Rotate(rider.Object, Angles.Of(PlaceOf(way[next]) - rider.Object.LocalPosition) + 90, TimeToTurn).Eased(Ease.InOutSine).LinkTo(rider);
            }
            yield return null;
        }
    }
}

/// <summary>A block that breaks in stages, and may hide something. It counts for nobody's wave: its grid puts it up and takes it away.</summary>
public class DestroyableObstacleController : IObstacleController
{
    public Sprite sprRenderer;

    /// <summary>Its pictures from whole to nearly gone.</summary>
    public List<Picture> arrSprites = [];

    public Template itemPrefab;
    public AudioClip sfxCrack;
    public AudioClip sfxBreak;

    private int idxSpr;

    public bool hasDropItemForObstacle { get; set; }

    public override void Install(int hpLevel, int atkLevel, int index)
    {
        base.Install(hpLevel, atkLevel, index);
        idxSpr = 1;
        sprRenderer.Picture = arrSprites[0];
    }

    public override void TakeDamage(IBulletInfo? bulletInfo, float hpLost)
    {
        base.TakeDamage(bulletInfo, hpLost);
        int stage = (int)MathF.Ceiling((1 - ratioCurrentHp) * arrSprites.Count);
        if (stage <= idxSpr)
            return;
        idxSpr = stage;
        sprRenderer.Picture = arrSprites[stage - 1];
        if (sfxCrack != null && hp > 0)
            AudioManager.PlaySound(sfxCrack);
    }

    protected override void PlaySoundWhenDie() => AudioManager.PlaySound(sfxBreak);

    /// <summary>What it hid stays where it was, as all gold of the grid does.</summary>
    protected override bool DropItemWhenDie(bool forceGolden)
    {
        if (hasDropItemForObstacle && Object.Parent?.Get<ObstacleBarrier>() is { } grid)
            grid.Hold(itemPrefab, Object.LocalPosition, grid.Object);
        return hasDropItemForObstacle;
    }
}

/// <summary>A place that the ship is asked to fly to: an arrow bobs there until it comes.</summary>
public class ObstacleTriggerZone : Component
{
    /// <summary>Width and height around its middle, in units.</summary>
    public Vector2 size = new(2.4f, 1.2f);

    public SceneObject transArrow;

    private Action? callbackTriggerZone;

    public void Arm(Vector2 place, Action entered)
    {
        Object.Position = place;
        callbackTriggerZone = entered;
        transArrow.Active = true;
    }

    public void Disarm()
    {
        callbackTriggerZone = null;
        transArrow.Active = false;
    }

    protected override void OnCreated() => transArrow.Active = false;

    protected override void OnFrame()
    {
        if (callbackTriggerZone == null || GamePlayManager.instance?.Mount is not { } ship)
            return;
        var way = Vector2.Abs(ship.Object.Position - Object.Position);
        if (way.X > size.X / 2 || way.Y > size.Y / 2)
            return;
        var entered = callbackTriggerZone;
        Disarm();
        entered();
    }
}
