using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

public static class Number_Extension
{
    /// <summary>Both ends count, whichever is the greater one.</summary>
    public static bool IsBetween(this int thisValue, int valueA, int valueB) => thisValue >= Math.Min(valueA, valueB) && thisValue <= Math.Max(valueA, valueB);
}

public static class Transform_Extension
{
    /// <summary>All pictures and particles of an object go to another layer, and lie so much higher there.</summary>
    public static void SetSortingLayer(this SceneObject transform, string layer, int order)
    {
        var shown = new List<Drawable>();
        transform.GetAllInChildren(shown, includeInactive: true);
        foreach (var part in shown.Where(static part => part is Sprite or ParticleEmitter))
            (part.SortingLayer, part.Order) = (layer, part.Order + order);
    }

    /// <summary>At once, or with the end of the frame.</summary>
    public static void ClearChildren(this SceneObject transform, bool isDestroyImmediate)
    {
        if (!isDestroyImmediate)
            FBUtils.DestroyAllChild(transform);
        while (isDestroyImmediate && transform.Children.Count > 0)
            transform.Children[0].DestroyNow();
    }
}

public static class Animator_Extension
{
    /// <summary>Until a state has begun and played once, or another one has taken over. Without a name it is the present one.</summary>
    public static IEnumerator WaitForFinish(this Animator? animator, string? stateName = null)
    {
        if (!animator.Alive())
            yield break;
        string state = stateName ?? animator.State;
        while (animator.Alive() && animator.State != state)
            yield return null;
        // A loop begins anew.
        for (float before = 0; animator.Alive() && animator.State == state && animator.Progress is < 1 and var now && now >= before; before = now)
            yield return null;
    }
}

public static class SceneObject_Extension
{
    /// <summary>Builds the pictures of the world below an object of a screen, as large as they are there. Where there are none, the object goes.</summary>
    public static void CopyAsImage(this SceneObject obj, SceneObject? source) => obj.CopyAsImage(source, Color.White);

    /// <summary>White leaves the first picture its own colour; those below it always keep theirs.</summary>
    public static void CopyAsImage(this SceneObject obj, SceneObject? source, Color color)
    {
        if (!source.Alive())
            return;
        var frame = obj.Get<RectFrame>() ?? obj.Add<RectFrame>();
        var look = source.Get<Sprite>();
        if (look != null)
            Show(look, frame, color);
        // Those without a picture keep their places among the others.
        foreach (var child in source.Children.Where(static child => child.Children.Count > 0 || child.Get<Sprite>() != null).OrderBy(static child => child.Get<Sprite>()?.Order ?? 0))
            new SceneObject(child.Name, obj).CopyAsImage(child);
        if (look == null && obj.Children.Count == 0)
        {
            obj.DestroyNow();
            return;
        }
        (obj.LocalScale, obj.LocalRotation, obj.LocalPosition) = (source.LocalScale, source.LocalRotation, source.LocalPosition * View.CanvasScale);
    }

    private static void Show(Sprite look, RectFrame frame, Color color)
    {
        var image = frame.Object.Get<Image>() ?? frame.Object.Add<Image>();
        (image.Picture, image.Palette, image.Color) = (look.Picture, look.Palette, color == Color.White ? look.Color : color);
        (image.FlipX, image.FlipY, image.TakesTouches, image.Mode) = (look.FlipX, look.FlipY, false, look.Mode);
        frame.Size = look.DrawnSize * View.CanvasScale;
        frame.Pivot = new Vector2(0.5f) + (look.DrawnSize == default ? default : look.Pivot / View.PixelsPerUnit / look.DrawnSize);
    }
}
