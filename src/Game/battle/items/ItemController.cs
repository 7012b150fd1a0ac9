using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An upright rectangle around its object; pickups and the ship's reach use these instead of contacts.</summary>
public class MyCollider2D : Component
{
    /// <summary>X and Y lead to its middle.</summary>
    public Rect rect = new(0, 0, 1, 1);

    public bool IsOverLap(MyCollider2D other) => Constant.IsOverLap(Object.Position, rect, other.Object.Position, other.rect);
}

/// <summary>
/// A pickup from the pool "Items". It springs out, falls between the sides of the view, is drawn in by the ship's magnet and
/// collected by its body; below the view it is lost. What it gives is up to the kinds.
/// </summary>
public abstract class ItemController : Component
{
    private const float SecondsPerUnit = 0.125f;

    /// <summary>Degrees a second that one turns which finds the ship by itself.</summary>
    private const float TurnToShip = 720;

    /// <summary>The share of the way to the ship that it flies each second, once the magnet has it.</summary>
    public float SpeedAbsorted = 12;

    public MyCollider2D myCollider;
    public Template effectCollectedPrefab;

    /// <summary>Words over the place where it was collected.</summary>
    public Template? notificationController;

    /// <summary>Units a second squared.</summary>
    public float gravity = 1;

    // Speeds at which it springs out.
    public RandomValue speedAside = new(-1, 1);
    public RandomValue speedUp = new(2, 5);

    /// <summary>Seconds, also in a dash, in which nobody can collect it, so that one sees what came.</summary>
    public float leastImmortalTime = 0.5f;

    public bool isInstalled;
    public bool canBeCollected;

    /// <summary>Raised once when it is gone, collected or lost.</summary>
    public Action? onDestroy;

    private Vector2 velocity;
    private float pull;
    private Tween glide;
    private float immortalTime;
    private bool isAbsorbed;
    private bool isFollowing;
    private bool keepsPlace;

    /// <summary>Its upper side shows where a following one flies.</summary>
    [NotCopied] private SceneObject? compass;

    public bool canAddForce => true;

    /// <summary>The ship's magnet has power over it.</summary>
    protected internal virtual bool canBeDrawnIn => !keepsPlace;

    /// <summary>How far from the middle it can be and still be seen whole.</summary>
    private float Side => (Constant.sizeOfSceneGamePlay.X - myCollider.rect.Width) / 2;

    /// <summary>The same downwards.</summary>
    private float Foot => (myCollider.rect.Height - Constant.sizeOfSceneGamePlay.Y) / 2;

    /// <summary>Where the ship's reach waits for it.</summary>
    protected abstract ItemContainerController? Container { get; }

    protected static GamePlayManager? Battle => GamePlayManager.instance;

    /// <summary>Without a first point it begins where it is; in any case inside the view's sides. One that is thrown comes down where it is seen.</summary>
    public virtual void Install(Vector2 moveToFirstPoint = default, float timeImmortal = 0)
    {
        if (isInstalled)
            return;
        isInstalled = canBeCollected = true;
        pull = gravity;
        immortalTime = MathF.Max(timeImmortal, leastImmortalTime);
        var place = Object.Position;
        var target = moveToFirstPoint == default ? place : moveToFirstPoint with { Y = MathF.Max(moveToFirstPoint.Y, Foot) };
        target.X = Math.Clamp(target.X, -Side, Side);
        if (target != place)
            glide = Tween.Move(Object, target, Vector2.Distance(place, target) * SecondsPerUnit).Eased(Ease.OutCubic).LinkTo(this);
        Container?.listItem.Add(this);
    }

    public void AddForce(Vector2 speed) => velocity = speed;

    /// <summary>A heavier fall than its own, for this life.</summary>
    public void SetGravityValue(float mass, float gravity) => pull = mass * gravity;

    /// <summary>For this life it neither falls nor follows a magnet: whoever wants it flies there.</summary>
    public void KeepPlace() => (pull, keepsPlace) = (0, true);

    public void AddForceDefault() => velocity = new(speedAside.Random(), speedUp.Random());

    /// <summary>Gives the ship what the pickup is. False while nobody may collect it.</summary>
    public bool HandleTakenItem(IMountController ship)
    {
        if (HasToWait || !CheckLogicGamePlay.CanCollectItem(this))
            return false;
        canBeCollected = false;
        AudioManager.PlaySound(SoundOf(DataAudioList.Instance.listAudioInGamePlay));
        GamePlayManager.Current.effectManager?.CreateEffect(effectCollectedPrefab, Object.Position);
        if (GamePlayManager.Current.effectManager?.CreateEffect(notificationController, Object.Position) is { } notice && Words is { } words)
            notice.Object.Get<BattleNotice>()!.Words = words;
        Give(ship);
        SelfDestruction();
        return true;
    }

    public virtual void SelfDestruction() => Object.Despawn();

    /// <summary>It flies to the ship from wherever it is.</summary>
    public void SetUpAbsorbed()
    {
        if (!isInstalled || !canBeCollected)
            return;
        glide.Kill();
        isAbsorbed = true;
    }

    /// <summary>It sets out upwards and turns to the ship, the faster the closer it is. Without a ship it leaves at the bottom.</summary>
    public void SetUpAutoFollowCurrentMount()
    {
        if (!isInstalled || isFollowing)
            return;
        glide.Kill();
        (isFollowing, isAbsorbed) = (true, false);
        StartRoutine(Follow());
    }

    /// <summary>It stays at the ship for a moment: the one before it is still being counted.</summary>
    protected virtual bool HasToWait => false;

    protected abstract void Give(IMountController ship);

    /// <summary>For its notice; null for those that the notice brings.</summary>
    protected virtual string? Words => null;

    protected virtual string SoundOf(ListAudioInGamePlay sounds) => sounds.collectItem;

    protected override void OnFrame()
    {
        if (!isInstalled)
            return;
        immortalTime -= Time.SteadyDelta;
        // A ship that has fallen waits below the view: who followed it there would be lost.
        if (isAbsorbed && Battle?.Mount is { currentState: not IMountController.State.waitToRevive } ship)
            Object.Position += (ship.Object.Position - Object.Position) * Math.Clamp(SpeedAbsorted * Time.Delta, 0, 1);
        else if (!isFollowing && !glide.IsRunning)
            Fall();
        if (IsLost())
            SelfDestruction();
        else if (immortalTime <= 0)
            LookForShip();
    }

    protected override void OnDespawned()
    {
        Container?.listItem.Remove(this);
        glide.Kill();
        isInstalled = canBeCollected = isAbsorbed = isFollowing = keepsPlace = false;
        velocity = default;
        var gone = onDestroy;
        onDestroy = null;
        gone?.Invoke();
    }

    /// <summary>A side of the view ends the way aside for good.</summary>
    protected virtual void Fall()
    {
        velocity.Y -= pull * Time.Delta;
        var place = Object.Position + velocity * Time.Delta;
        if (MathF.Abs(place.X) > Side)
        {
            velocity.X = 0;
            place.X = Math.Clamp(place.X, -Side, Side);
        }
        Object.Position = place;
    }

    private IEnumerator Follow()
    {
        float height = Constant.sizeOfSceneGamePlay.Y;
        var below = new Vector2(Object.Position.X, -height);
        compass ??= new("Compass", Object);
        compass.Rotation = 0;
        while (isFollowing)
        {
            yield return Wait.PhysicsStep;
            var target = Battle?.Mount?.Object.Position ?? below;
            float distance = Vector2.Distance(target, Object.Position);
            Constant.TweenLookAt(compass, target, TurnToShip);
            // Never past the ship.
            Constant.TweenMoveAtObjBaseOnCompass(Object, compass, MathF.Min(height / MathF.Max(distance, 0.1f), distance / Time.PhysicsStep));
        }
    }

    /// <summary>Who drops it outside of the view sends it in from there.</summary>
    private bool IsLost() => !glide.IsRunning && Object.Position.Y < -Constant.sizeOfSceneGamePlay.Y / 2 - 1;

    /// <summary>Asks whether the ship has it.</summary>
    protected virtual void LookForShip()
    {
        var reach = Container?.colliderNeedToCheck;
        for (int i = (reach?.Count ?? 0) - 1; i >= 0; i--)
        {
            if (!reach![i].Alive())
            {
                reach.RemoveAt(i);
                continue;
            }
            if (!reach[i].Object.ActiveInScene || !myCollider.IsOverLap(reach[i]))
                continue;
            if (Battle?.Mount is not { } ship)
                continue;
            if (reach[i] == ship.myMagnetAura)
            {
                if (canBeDrawnIn && !isFollowing)
                    SetUpAbsorbed();
                continue;
            }
            // While a friend flies, the player's own ship waits below the view.
            if (reach[i] != ship.myVirtualCollider)
                continue;
            HandleTakenItem(ship);
            return;
        }
    }
}

/// <summary>The pickups of one family that are out, and the ship's reach that they test themselves against.</summary>
public class ItemContainerController : Component
{
    public List<ItemController> listItem { get; } = [];

    /// <summary>The ship's body and magnet.</summary>
    public List<MyCollider2D> colliderNeedToCheck { get; } = [];

    public void AddToColliderNeedToCheck(MyCollider2D collider) => colliderNeedToCheck.Add(collider);

    public void RemoveColliderNeedToCheck(MyCollider2D collider) => colliderNeedToCheck.Remove(collider);

    /// <summary>All that a magnet has power over flies to the ship.</summary>
    public void DrawInAll()
    {
        foreach (var item in listItem)
        {
            if (item.canBeDrawnIn)
                item.SetUpAbsorbed();
        }
    }

    /// <summary>The first pickup that the box touches, or null.</summary>
    public ItemController? ItemIsOverLap(MyCollider2D collider)
    {
        foreach (var item in listItem)
        {
            if (item.myCollider.IsOverLap(collider))
                return item;
        }
        return null;
    }
}
