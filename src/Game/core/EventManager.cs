/*
 * Static methods raise the delegate fields of the current world's instance, and do nothing while a
 * field is null; followers attach with +=, since a plain assignment drops the others.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Notifications without arguments for the few happenings that several features follow.</summary>
public sealed class EventManager
{
    public Action? onShipSummmon;
    public Action? onShipEvolve;
    public Action? onPlayerLevelUp;

    public static EventManager Instance => World.Current.Get<EventManager>();

    public static void OnShipSummon() => Instance.onShipSummmon?.Invoke();

    public static void OnShipEvolve() => Instance.onShipEvolve?.Invoke();

    public static void OnPlayerLevelUp() => Instance.onPlayerLevelUp?.Invoke();
}
