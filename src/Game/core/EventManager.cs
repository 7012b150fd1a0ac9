using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Notifications without arguments for the few happenings that several features follow.</summary>
public sealed class EventManager
{
    public Action onShipSummmon;
    public Action onShipEvolve;
    public Action onPlayerLevelUp;
    public Action onTreasureHuntUnlocked;
    public Action onTreasureHuntRefreshed;
    public Action onTreasureHuntSlotUnlocked;

    public static EventManager Instance => World.Current.Get<EventManager>();

    public static void OnShipSummon() => Instance.onShipSummmon?.Invoke();

    public static void OnShipEvolve() => Instance.onShipEvolve?.Invoke();

    public static void OnPlayerLevelUp() => Instance.onPlayerLevelUp?.Invoke();

    public static void OnTreasureHuntUnlocked() => Instance.onTreasureHuntUnlocked?.Invoke();

    public static void OnTreasureHuntRefreshed() => Instance.onTreasureHuntRefreshed?.Invoke();

    public static void OnTreasureHuntSlotUnlocked() => Instance.onTreasureHuntSlotUnlocked?.Invoke();
}
