/*
 * Spawns pickups from pools, singly, in scattered groups or as timed bursts. Weighted lists go
 * through a draw, then Spawn turns a holder into one concrete pickup and takes it from the pool,
 * and Install gives it its first point; some ways of dropping add a force after that. Delayed
 * drops run as routines of this component. Bursts are reusable step objects, shared between a list
 * of running ones and a stack of spare ones, so that DropTheRest can finish the running ones at
 * once.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where all drops come from.</summary>
public class ItemManager : Component
{
    private static readonly RandomValue nearby = new(-2, 2);

    // Of a burst: heavy things that are thrown high.
    private const float MassOfBurst = 9;
    private const float GravityOfBurst = 0.8f;
    private static readonly RandomValue burstAside = new(-0.8f, 0.8f), richBurstAside = new(-1.5f, 1.5f);
    private static readonly RandomValue burstUp = new(5, 9);

    /// <summary>Taken in whole frames, so that there are few different waits.</summary>
    private static readonly RandomValue pauseInBurst = new(0.05f, 0.12f), pauseInRichBurst = new(0.025f, 0.06f);

    /// <summary>Drops that spring out together.</summary>
    private const int AtOnceInBurst = 3, AtOnceInRichBurst = 6;

    private const float PauseInTurn = 0.05f;

    /// <summary>
    /// Both stay null until the first burst. A burst returns to the spares only if it still finds
    /// itself in the running list when it ends.
    /// </summary>
    [NotCopied] private Stack<Burst> spareBursts;
    [NotCopied] private List<Burst> bursts;

    /// <summary>The level is the dropper's hit-point level. Null without a template.</summary>
    public ItemController? CreateItem(Template? item, Vector2 position, Vector2 moveToFirstPoint = default, int itemLevel = 1)
    {
        // Null also when a holder draws nothing at this level; the steps below then do nothing.
        var dropped = Spawn(item, position, itemLevel);
        dropped?.Install(moveToFirstPoint);
        if (dropped is { canAddForce: true })
            dropped.AddForceDefault();
        return dropped;
    }

    /// <summary>One that is drawn by weight.</summary>
    public void CreateItem(List<ItemTypeDrop> drops, Vector2 position, int itemLevel = 1, RandomValue? forceX = null) =>
        CreateItems(drops, 1, position, itemLevel, forceX: forceX);

    /// <summary>Draws by weight. Gold and tokens may come again and again, of all else one.</summary>
    /// <param name="forceX">With it they spring from the very place, at speeds from these ranges.</param>
    public void CreateItems(
        List<ItemTypeDrop> drops, int amount, Vector2 position, int itemLevel = 1, RandomValue? offsetX = null, RandomValue? offsetY = null,
        RandomValue? forceX = null, RandomValue? forceY = null)
    {
        // Shared by all draws of this call, so the limit of one holds for the whole group and
        // starts afresh with the next call.
        bool hasTreasure = false;
        for (int i = 0; i < amount; i++)
        {
            // A refused draw is not repeated, so fewer than the amount can drop: gold, power-up,
            // power-up, gold gives three pickups.
            if (Spawn(Draw(drops, ref hasTreasure, manyTokens: true), position, itemLevel) is not { } dropped)
                continue;
            // Judged by the spawned pickup, not by its template, because a holder has become its
            // real item by now.
            bool springs = amount == 1 || forceX != null || dropped is ItemTreasureController;
            dropped.Install(springs ? default : position + new Vector2((offsetX ?? nearby).Random(), (offsetY ?? nearby).Random()));
            if (!dropped.canAddForce)
                continue;
            // A forceY without forceX has no effect; forceX alone gives a vertical speed of 0.
            if (forceX == null)
                dropped.AddForceDefault();
            else
                dropped.AddForce(new(forceX.Random(), forceY?.Random() ?? 0));
        }
    }

    /// <summary>The same as a fountain, a few at a time. A rich one is wider, and twice as fast.</summary>
    public void CreateItemsWithDelay(List<ItemTypeDrop> drops, int amount, Vector2 position, int itemLevel = 1, bool isRich = false)
    {
        // One drop needs no pauses and takes the direct way, with the default force instead of the
        // burst's; zero drops nothing.
        if (amount > 1)
        {
            spareBursts ??= [];
            if (!spareBursts.TryPop(out var burst))
                burst = new(this);
            burst.Begin(drops, amount, position, itemLevel, isRich);
            (bursts ??= []).Add(burst);
            // Started only when its values are set and it is in the list, since its last step
            // looks for itself there.
            RunSteps(burst);
        }
        else
            CreateItems(drops, amount, position, itemLevel);
    }

    /// <summary>Of all fountains, in this call.</summary>
    public void DropTheRest()
    {
        // The swap also keeps the loop below from walking a list that its own bursts remove
        // themselves from.
        var running = bursts;
        // Their routines ask once more: none of them serves again.
        bursts = [];
        foreach (var burst in running ?? [])
        {
            // Runs through the steps without reading Current, so no pause is kept.
            while (burst.MoveNext())
            {
            }
        }
    }

    /// <summary>One of each, scattered around the place.</summary>
    public void CreateItems(List<Template> items, Vector2 position, int itemLevel = 1, RandomValue? offsetX = null, RandomValue? offsetY = null)
    {
        foreach (var item in items)
            CreateItem(item, position, position + new Vector2((offsetX ?? nearby).Random(), (offsetY ?? nearby).Random()), itemLevel);
    }

    /// <summary>One after the other, each to its own place nearby.</summary>
    public Routine CreateItems(List<Template> items, Vector2 position, RandomValue offsetX, RandomValue offsetY) =>
        StartRoutine(InTurn(items, position, offsetX, offsetY));

    public Routine CreateItemAfterTimeDelay(
        Template item, Vector2 position, int itemLevel = 1, float timeDelayToCreate = 0, RandomValue? offsetX = null, RandomValue? offsetY = null) =>
        StartRoutine(Later(item, position, itemLevel, timeDelayToCreate, offsetX, offsetY));

    /// <summary>They rain in from above.</summary>
    public void CreateItemsAfterWaveLeaderFinished(
        List<ItemTypeDrop> drops, int amount, int itemLevel = 1, float timeDelayToCreate = 0, RandomValue? offsetX = null, RandomValue? offsetY = null) =>
        StartRoutine(Rain(drops, amount, itemLevel, timeDelayToCreate, offsetX ?? nearby, offsetY ?? nearby));

    /// <summary>Null for a second treasure.</summary>
    private static Template? Draw(List<ItemTypeDrop> drops, ref bool hasTreasure, bool manyTokens = false)
    {
        var item = Weightable.Draw(drops, static drop => drop.weight)?.item;
        // Gold passes without touching the flag. Bursts leave manyTokens off, so there a token
        // uses up the single place like a power-up or a diamond.
        if (item == null || IsGold(item) || manyTokens && item.Get<ItemEventToken>() != null)
            return item;
        bool isSecond = hasTreasure;
        hasTreasure = true;
        return isSecond ? null : item;
    }

    /// <summary>
    /// A holder counts as gold whatever it may turn into, as this is asked before it is resolved.
    /// </summary>
    private static bool IsGold(Template item) => item.Get<ItemGoldController>() != null || item.Get<ItemHolderController>() != null;

    private static ItemController? Spawn(Template? item, Vector2 position, int itemLevel)
    {
        // The level matters only here. An entry with base weight 1, bonus 0.5 and fromHpLevel 3
        // weighs 1 + 0.5 * 2 = 2 at level 5.
        if (item?.Get<ItemHolderController>() is { } holder)
            item = holder.GetCurrentPrefab(itemLevel);
        return item == null ? null : Pools.Of(Constant.poolNameItem).Spawn<ItemController>(item, position);
    }

    private IEnumerator InTurn(List<Template> items, Vector2 position, RandomValue offsetX, RandomValue offsetY)
    {
        foreach (var item in items)
        {
            Spawn(item, position, 1)?.Install(position + new Vector2(offsetX.Random(), offsetY.Random()));
            yield return Wait.Seconds(PauseInTurn);
        }
    }

    private IEnumerator Later(Template item, Vector2 position, int itemLevel, float delay, RandomValue? offsetX, RandomValue? offsetY)
    {
        yield return Wait.Seconds(delay);
        // Without offsets the first point is the position itself, not a random one nearby.
        CreateItem(item, position, position + new Vector2(offsetX?.Random() ?? 0, offsetY?.Random() ?? 0), itemLevel);
    }

    private IEnumerator Rain(List<ItemTypeDrop> drops, int amount, int itemLevel, float delay, RandomValue offsetX, RandomValue offsetY)
    {
        yield return Wait.Seconds(delay);
        float top = Constant.HalfSizeOfCamera().Y;
        for (int i = 0; i < amount; i++)
        {
            // Draws directly, without the limit of one treasure, so power-ups can repeat. With top
            // 5, an offsetY of -2 and a random value of 0.3, the first point is max(4.5, 5.8) =
            // 5.8, still above the top.
            if (Weightable.Draw(drops, static drop => drop.weight) is { } drawn)
                Spawn(drawn.item, new(0, top + 1.5f), itemLevel)?.Install(new(offsetX.Random(), MathF.Max(top + 1.5f + offsetY.Random(), top + 0.5f + World.Random.Value)));
        }
    }

    /// <summary>Several drops spring out of one place. Many enemies end so: ended ones serve again.</summary>
    private sealed class Burst(ItemManager items) : IEnumerator
    {
        private List<ItemTypeDrop> drops;
        private Vector2 position;
        private int amount, itemLevel, next;
        private bool hasTreasure, isRich;

        public object Current { get; private set; }

        public void Begin(List<ItemTypeDrop> drops, int amount, Vector2 position, int itemLevel, bool isRich)
        {
            (this.drops, this.amount, this.position, this.itemLevel, this.isRich) = (drops, amount, position, itemLevel, isRich);
            Reset();
        }

        /// <summary>
        /// Keeps the list, amount and place; only the count and the treasure limit start again.
        /// </summary>
        public void Reset() => (next, hasTreasure) = (0, false);

        public bool MoveNext()
        {
            while (next < amount)
            {
                if (Spawn(Draw(drops, ref hasTreasure), position, itemLevel) is { } dropped)
                {
                    dropped.Install(dropped is ItemTreasureController ? default : position + new Vector2(nearby.Random(), nearby.Random()));
                    dropped.SetGravityValue(MassOfBurst, GravityOfBurst);
                    dropped.AddForce(new((isRich ? richBurstAside : burstAside).Random(), burstUp.Random()));
                }
                // Pauses after indexes 0, 3, 6 and so on: seven drops come as 1, 3 and 3. Refused
                // draws count too, so the rhythm stays and the loop ends.
                if (next++ % (isRich ? AtOnceInRichBurst : AtOnceInBurst) != 0)
                    continue;
                // Rounded up to whole frames: at 60 frames per second, 0.07 s is 4.2 frames and
                // becomes 5.
                Current = Wait.SteadySeconds(MathF.Ceiling((isRich ? pauseInRichBurst : pauseInBurst).Random() * Clock.FramesPerSecond) / Clock.FramesPerSecond);
                return true;
            }
            // False after DropTheRest has swapped the list. The finished burst then keeps next at
            // amount, so a late call from its routine drops nothing.
            if (items.bursts.Remove(this))
                items.spareBursts.Push(this);
            return false;
        }
    }
}
