using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Takes the announcer's arguments, in the order the event's name stands for.</summary>
public delegate void EventCallback(object[] args);

/// <summary>
/// The string-keyed event bus. A callback built anew from the same method and object equals the registered one, so
/// listeners pass their own methods; a lambda that captures something can never be removed again.
/// </summary>
public static class EventSystemServiceStatic
{
    private sealed class Listeners : Dictionary<string, List<EventBatchStatic>>;

    private readonly record struct EventBatchStatic(object Target, EventCallback Callback)
    {
        public bool Matches(object target, EventCallback callback) => ReferenceEquals(Target, target) && Callback == callback;
    }

    private static Listeners All => World.Current.Get<Listeners>();

    public static void AddListener(object obj, string eventName, EventCallback action)
    {
        var all = All;
        if (!all.TryGetValue(eventName, out var list))
            all[eventName] = list = [];
        if (list.Exists(listener => listener.Matches(obj, action)))
        {
            World.Current.Log.Error("Duplicate Add found event name " + eventName);
            return;
        }
        list.Add(new(obj, action));
    }

    public static void RemoveListener(object obj, string eventName, EventCallback action)
    {
        if (!All.TryGetValue(eventName, out var list))
            return;
        int index = list.FindIndex(listener => listener.Matches(obj, action));
        if (index >= 0)
            list.RemoveAt(index);
    }

    /// <summary>Calls the listeners from the last registered to the first, over the live list.</summary>
    public static void DispatchAll(string eventName, params object[] args)
    {
        if (!All.TryGetValue(eventName, out var list))
            return;
        for (int i = list.Count - 1; i >= 0; i--)
        {
            if (i < list.Count)
                list[i].Callback?.Invoke(args);
        }
    }

    /// <summary>As <see cref="DispatchAll"/>, for the listeners of one owner and those without any.</summary>
    public static void Dispatch(object obj, string eventName, params object[] args)
    {
        if (!All.TryGetValue(eventName, out var list))
            return;
        for (int i = list.Count - 1; i >= 0; i--)
        {
            if (i < list.Count && (list[i].Target == null || ReferenceEquals(list[i].Target, obj)))
                list[i].Callback?.Invoke(args);
        }
    }

    public static void RemoveAll(params string[] listKeys)
    {
        foreach (string key in listKeys)
        {
            if (All.TryGetValue(key, out var list))
                list.Clear();
        }
    }

    /// <summary>The name of an event that is a value of an enumeration.</summary>
    public static string GetEventString(Enum value) => "E_" + value;

    public static void AddListenerEnum(object obj, Enum value, EventCallback action) => AddListener(obj, GetEventString(value), action);

    public static void RemoveListenerEnum(object obj, Enum value, EventCallback action) => RemoveListener(obj, GetEventString(value), action);

    public static void DispatchEnum(object obj, Enum value, params object[] args) => Dispatch(obj, GetEventString(value), args);

    public static void DispatchAllEnum(Enum value, params object[] args) => DispatchAll(GetEventString(value), args);

    /// <summary>True once anybody has ever listened to that name.</summary>
    public static bool CheckHasEvent(string eventName) => All.ContainsKey(eventName);
}
