using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What bars, walls and grids have in common: they keep clear of each other, carry gold, and wait for the ship. Whatever they
/// made goes with them.
/// </summary>
public abstract class ObstacleBarrier : IObstacleController
{
    private const float TimeToShake = 1;
    private const float ShakeStrength = 0.05f;

    /// <summary>Seconds from grind to grind.</summary>
    private const float GrindPause = 0.5f;

    public Template? itemGoldPrefab;

    /// <summary>What trembles when it begins to move.</summary>
    public SceneObject? look;

    public Template? smokePrefab;

    /// <summary>Units that it keeps from whoever came before it: it waits above the view.</summary>
    public float safeDistanceWithOtherObstacle = 1.5f;

    private readonly List<Held<ItemController>> listItemGold = [];
    private RoutineSlot attack;

    private sealed class Field
    {
        public readonly List<ObstacleBarrier> Obstacles = [];
    }

    /// <summary>Above the view, for room.</summary>
    protected bool isWaiting { get; private set; }

    /// <summary>Tokens in one, where it carries tokens.</summary>
    protected int goldBonus { get; set; } = 1;

    /// <summary>The room that it takes.</summary>
    protected virtual Bounds Extent => Needed(mainCollider).Bounds;

    /// <summary>It has something to do when the ship is near.</summary>
    protected virtual bool hasAttack => false;

    public override void Run()
    {
        World.Get<Field>().Obstacles.Add(this);
        isWaiting = true;
        base.Run();
        if (hasAttack)
            attack.Restart(this, Attack());
    }

    public override void ResetData()
    {
        World.Get<Field>().Obstacles.Remove(this);
        attack.Stop();
        ClearGold();
        base.ResetData();
    }

    public override void DestroyEnemy()
    {
        ClearGold();
        base.DestroyEnemy();
    }

    protected virtual IEnumerator Attack()
    {
        yield break;
    }

    /// <summary>One blast in the middle of a wall would not show where the rest of it has gone.</summary>
    protected override void BeganToDie()
    {
        base.BeganToDie();
        var bars = new List<TileBar>();
        Object.GetAllInChildren(bars);
        foreach (var bar in bars)
            bar.Burst();
    }

    /// <summary>No more than so many units above the ship, or past it already.</summary>
    protected bool IsNearShip(float distance, float height = 0) =>
        Battle?.playerManager?.GetMount() is { } ship && Object.Position.Y + height - ship.Position.Y <= distance;

    /// <summary>It stays there until somebody flies to it. In the volcano it is what the event collects.</summary>
    protected void AddGold(Vector2 place, SceneObject? holder = null)
    {
        bool isToken = Battle is { currentGamePlayInfo: SubmarineVolcanoModeInfo, dropItemPrefab: not null };
        var template = isToken ? GamePlayManager.Current.dropItemPrefab : itemGoldPrefab;
        if (template != null)
            Hold(template, place, holder ?? Object);
    }

    /// <summary>A pickup that has its place on the obstacle, and goes with it.</summary>
    protected internal void Hold(Template template, Vector2 place, SceneObject holder)
    {
        var item = Pools.Of(Constant.poolNameItem).Spawn<ItemController>(template, holder.ToWorld(place), 0, holder);
        if (item is ItemEventToken token)
        {
            token.SetTokenData(ItemInfo.ItemID.EVENT_TOKEN_01);
            token.amount = goldBonus;
        }
        item.Install();
        item.KeepPlace();
        listItemGold.Add(new(item));
    }

    /// <summary>It trembles for some seconds, the shorter the higher its level.</summary>
    public void Shake(float time, float strength, int vibrato = 50)
    {
        if (look.Alive())
            Tween.Shake(look, time / attackSpeedMulplierThisLevel, strength, vibrato).LinkTo(this);
    }

    /// <summary>Of the cells of a row, counted from 1 at the left edge of the view, the one that holds that place.</summary>
    public static int GetColumn(Vector2 pos) => (int)MathF.Ceiling((pos.X + Constant.HalfSizeOfCamera().X) / TileBar.Tile);

    /// <summary>Smoke and trembling where it begins to move.</summary>
    protected void ShowStart(Vector2 place)
    {
        Battle?.effectManager?.CreateEffectPoolOfEnemy(smokePrefab, place);
        Shake(TimeToShake, ShakeStrength);
    }

    protected static IEnumerator Grind()
    {
        for (; ; )
        {
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.obstacleAttack);
            yield return Wait.Seconds(GrindPause);
        }
    }

    protected bool IsFree(Vector2 place, float distance)
    {
        foreach (var other in World.Get<Field>().Obstacles)
        {
            if (other != this && Vector2.Distance(Vector2.Clamp(place, other.Extent.Min, other.Extent.Max), place) < distance)
                return false;
        }
        return true;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!isWaiting || !IsFighting)
            return;
        isWaiting = !HasRoomBelow();
        if (isWaiting)
            splineMove.Pause();
        else
            splineMove.Resume();
    }

    private bool HasRoomBelow()
    {
        var mine = Extent;
        foreach (var other in World.Get<Field>().Obstacles)
        {
            // Those that come after it wait for it.
            if (other == this)
                return true;
            var room = other.Extent;
            if (room.Min.X < mine.Max.X && room.Max.X > mine.Min.X && room.Max.Y + safeDistanceWithOtherObstacle > mine.Min.Y)
                return false;
        }
        return true;
    }

    private void ClearGold()
    {
        foreach (var coin in listItemGold)
            coin.Current?.SelfDestruction();
        listItemGold.Clear();
    }
}

/// <summary>Tiles in a row, from its object's place along its x axis. Picture, collider and tip follow one length.</summary>
public class TileBar : Component
{
    /// <summary>Units; twelve go into the view.</summary>
    public const float Tile = 0.48f;

    private const float TipOverhang = 0.25f;

    /// <summary>Units from puff to puff when it bursts.</summary>
    private const float BetweenPuffs = 2 * Tile;

    public Template? puffPrefab;
    public Sprite tiles;
    public BoxCollider hull;
    public SceneObject? tip;

    /// <summary>Units that the collider is thick.</summary>
    public float thickness = 0.36f;

    private float length;

    public float Length
    {
        get => length;
        set
        {
            length = value;
            tiles.Size = new(value, tiles.Picture!.Size.Y / View.PixelsPerUnit);
            tiles.Object.LocalPosition = hull.Object.LocalPosition = new(value / 2, 0);
            hull.Size = new(MathF.Max(value, 0.01f), thickness);
            if (tip.Alive())
                tip.LocalPosition = new(value + TipOverhang, 0);
        }
    }

    /// <summary>Puffs all along it, at the moment in which it goes.</summary>
    public void Burst()
    {
        int puffs = (int)MathF.Ceiling(length / BetweenPuffs);
        for (int i = 0; i < puffs; i++)
            GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(puffPrefab, Object.ToWorld(new((i + 0.5f) * length / puffs, 0)));
    }
}
