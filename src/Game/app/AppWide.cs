using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The one copy of a screen that outlives scenes, made from its template when it is first asked for.</summary>
internal sealed class AppWide<T> where T : Component
{
    private T instance;

    public static T Get(string template)
    {
        var holder = World.Current.Get<AppWide<T>>();
        if (!holder.instance.Alive())
        {
            holder.instance = Assets.Load<Template>(template)!.Instantiate<T>();
            holder.instance.Object.KeptAcrossScenes = true;
        }
        return holder.instance;
    }
}
