using System.Numerics;

namespace Cindertide.Engine;

public enum MaskUse
{
    None,

    /// <summary>Shown only where a mask lies.</summary>
    Inside,

    /// <summary>Shown only where no mask lies.</summary>
    Outside,
}

/// <summary>
/// A rectangle that shows or hides the sprites that ask for masks. It is exact for sprites that are turned like it.
/// </summary>
public sealed class SpriteMask : Component
{
    public Vector2 Size = Vector2.One;

    public Vector2 Offset;

    /// <summary>Only sprites below this object are masked; nothing stands for all.</summary>
    public SceneObject? Scope;

    protected internal override void OnEnabled() => World.Get<SpriteMasks>().All.Add(this);

    protected internal override void OnDisabled() => World.Get<SpriteMasks>().All.Remove(this);
}

internal sealed class SpriteMasks
{
    private Bounds[] boxes = new Bounds[16];

    public List<SpriteMask> All { get; } = [];

    public void Draw(Sprite sprite, DrawList list, Bounds box, float unit, in PictureFit fit, in Look look)
    {
        ref readonly var matrix = ref sprite.Object.Matrix;
        var masks = Gather(sprite, matrix, box);
        if (sprite.Mask == MaskUse.Outside)
        {
            PictureQuads.Draw(list, sprite.Picture!, matrix, box.Min, box.Max, unit, fit, look, sprite.Blend, masks);
            return;
        }
        // One after the other, each without what the former ones already showed.
        for (int i = 0; i < masks.Length; i++)
            PictureQuads.Draw(list, sprite.Picture!, matrix, box.Min, box.Max, unit, fit, look, sprite.Blend, masks[..i], masks[i]);
    }

    /// <summary>The masks that touch the sprite, in its own space.</summary>
    private ReadOnlySpan<Bounds> Gather(Sprite sprite, in Matrix3x2 matrix, Bounds box)
    {
        if (!Matrix3x2.Invert(matrix, out var toSprite))
            return default;
        int count = 0;
        foreach (var mask in All)
        {
            if (mask.Scope != null && mask.Scope != sprite.Object && !sprite.Object.IsChildOf(mask.Scope))
                continue;
            var covered = Bounds.Around(mask.Offset, mask.Size).Moved(mask.Object.Matrix * toSprite);
            if (covered.Overlap(box).IsEmpty)
                continue;
            if (count == boxes.Length)
                Array.Resize(ref boxes, count * 2);
            boxes[count++] = covered;
        }
        return boxes.AsSpan(0, count);
    }
}
