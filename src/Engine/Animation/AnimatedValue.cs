using System.Reflection;
using System.Reflection.Emit;

namespace Cindertide.Engine;

/// <summary>Something that tracks of an animator change, and how it was before.</summary>
internal abstract class AnimatedValue
{
    public abstract void Apply(Track track, float time);

    /// <summary>Back to what it was, unless somebody else has changed it since.</summary>
    public abstract void Restore();

    /// <summary>Adds all that a track changes; nothing when there is no such thing.</summary>
    public static void Find(SceneObject target, Track track, List<AnimatedValue> found)
    {
        switch (track.Property)
        {
            case "x":
                found.Add(Added(() => target.LocalPosition.X, value => target.LocalPosition = target.LocalPosition with { X = value }));
                return;
            case "y":
                found.Add(Added(() => target.LocalPosition.Y, value => target.LocalPosition = target.LocalPosition with { Y = value }));
                return;
            case "rotation":
                found.Add(Added(() => target.LocalRotation, value => target.LocalRotation = value));
                return;
            case "scaleX":
                found.Add(Multiplied(() => target.LocalScale.X, value => target.LocalScale = target.LocalScale with { X = value }));
                return;
            case "scaleY":
                found.Add(Multiplied(() => target.LocalScale.Y, value => target.LocalScale = target.LocalScale with { Y = value }));
                return;
            case "active":
                found.Add(new AnimatedValue<bool>(() => target.Active, value => target.Active = value, static (_, track, time) => track.NumberAt(time) > 0.5f));
                return;
            case "alpha" when target.Get<CanvasGroup>() is { } group:
                found.Add(Multiplied(() => group.Alpha, value => group.Alpha = value));
                return;
            case "alpha":
                var drawables = new List<Drawable>();
                target.GetAllInChildren(drawables, includeInactive: true);
                foreach (var drawable in drawables)
                    found.Add(Multiplied(() => drawable.Color.A, value => drawable.Color = drawable.Color with { A = value }));
                return;
        }
        foreach (var component in target.Components)
        {
            if ((track.Component == "" || component.GetType().Name == track.Component) && Of(component, track.Property) is { } value)
            {
                found.Add(value);
                return;
            }
        }
    }

    private static AnimatedValue<float> Added(Func<float> get, Action<float> set) =>
        new(get, set, static (rest, track, time) => rest + track.NumberAt(time));

    private static AnimatedValue<float> Multiplied(Func<float> get, Action<float> set) =>
        new(get, set, static (rest, track, time) => rest * track.NumberAt(time));

    private static AnimatedValue? Of(Component component, string name) =>
        Make<float>(component, name, static (_, track, time) => track.NumberAt(time))
        ?? Make<int>(component, name, static (_, track, time) => (int)MathF.Round(track.NumberAt(time)))
        ?? Make<bool>(component, name, static (_, track, time) => track.NumberAt(time) > 0.5f)
        ?? Make<Color>(component, name, static (rest, track, time) => rest * track.ColorAt(time))
        ?? Make<Picture?>(component, name, (rest, track, time) => component.World.Find<PictureSource>()?.Get(track.TextAt(time), rest?.Palette ?? ""));

    private static AnimatedValue? Make<T>(Component component, string name, Func<T, Track, float, T> mix)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.IgnoreCase | BindingFlags.DeclaredOnly;
        for (var type = component.GetType(); type != typeof(object); type = type!.BaseType)
        {
            if (type!.GetProperty(name, Own) is { GetMethod: not null, SetMethod: not null } property && property.PropertyType == typeof(T))
                return new AnimatedValue<T>(property.GetMethod.CreateDelegate<Func<T>>(component), property.SetMethod.CreateDelegate<Action<T>>(component), mix);
            if (type.GetField(name, Own) is { } field && field.FieldType == typeof(T))
            {
                var place = PlaceOf<T>(field);
                return new AnimatedValue<T>(() => place(component), value => place(component) = value, mix);
            }
        }
        return null;
    }

    private delegate ref T FieldPlace<T>(Component component);

    private static FieldPlace<T> PlaceOf<T>(FieldInfo field)
    {
        var method = new DynamicMethod(field.Name, typeof(T).MakeByRefType(), [typeof(Component)], typeof(AnimatedValue).Module, skipVisibility: true);
        var code = method.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldflda, field);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<FieldPlace<T>>();
    }
}

internal sealed class AnimatedValue<T>(Func<T> get, Action<T> set, Func<T, Track, float, T> mix) : AnimatedValue
{
    private T rest = default!;
    private T written = default!;
    private bool isAnimated;

    public override void Apply(Track track, float time)
    {
        var now = get();
        // What somebody else set meanwhile is the new rest: a body that grew, a turret that turned.
        if (!isAnimated || !EqualityComparer<T>.Default.Equals(now, written))
            rest = now;
        isAnimated = true;
        written = mix(rest, track, time);
        if (!EqualityComparer<T>.Default.Equals(now, written))
            set(written);
    }

    public override void Restore()
    {
        if (isAnimated && EqualityComparer<T>.Default.Equals(get(), written))
            set(rest);
        isAnimated = false;
    }
}
