using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A part of a <see cref="Moment"/>, on its object or below it.</summary>
public abstract class MomentPart : Component
{
    protected internal Moment Moment { get; internal set; }

    protected internal virtual void OnBegin() { }

    /// <summary>Each frame, after clips have moved what they move.</summary>
    protected internal virtual void OnAdvance() { }

    /// <summary>Gives back what it has changed; what was borrowed goes back by itself.</summary>
    protected internal virtual void OnEnd() { }
}

/// <summary>What lies on it is drawn for a subject of this frame's size.</summary>
public sealed class MomentStage : MomentPart
{
    protected internal override void OnBegin()
    {
        var scale = Moment.Object.Frame!.Size / Object.Frame!.Size;
        float smaller = Math.Min(scale.X, scale.Y);
        Object.LocalScale = new(float.IsFinite(smaller) && smaller > 0 ? smaller : 1);
    }
}

/// <summary>Its image shows one of the moment's pictures, or what the subject shows.</summary>
public sealed class MomentPicture : MomentPart
{
    /// <summary>Which of the moment's pictures it shows; below 0 the subject's.</summary>
    private int number = -1;

    /// <summary>One of a row: without a picture of its own all of its parent stays away.</summary>
    private bool isOneOfMany;

    protected internal override void OnBegin()
    {
        Get<Image>()!.Picture = (number < 0 ? null : Moment.PictureOf(number)) ?? Moment.PictureOf(Moment.Subject);
        if (isOneOfMany)
            Object.Parent!.Active = number < Moment.PictureCount;
    }
}

/// <summary>Many of a kind in rows, one for each picture after the first. A row that is not full stands in the middle.</summary>
public sealed class MomentRows : MomentPart
{
    private List<SceneObject> things = [];

    private int perRow = 5;

    /// <summary>From one to the next.</summary>
    private float step;

    protected internal override void OnBegin()
    {
        int present = Math.Clamp(Moment.PictureCount - 1, 0, things.Count);
        for (int i = 0; i < present; i++)
        {
            int inRow = Math.Min(perRow, present - i / perRow * perRow);
            var frame = things[i].Frame!;
            frame.AnchoredPosition = frame.AnchoredPosition with { X = (i % perRow - (inRow - 1) / 2f) * step };
        }
    }
}

/// <summary>Its image or emitter takes the colours of the first picture, else of the subject, else its own.</summary>
public sealed class MomentPalette : MomentPart
{
    /// <summary>Colours by the moment's count, in place of its own.</summary>
    private string[] steps = [];

    private string own = "";

    protected internal override void OnBegin()
    {
        string palette = steps.Length > 0 ? steps[Math.Clamp(Moment.Count, 1, steps.Length) - 1]
            : Moment.PictureOf(0)?.Palette is { Length: > 0 } first ? first
            : Moment.PictureOf(Moment.Subject)?.Palette is { Length: > 0 } subject ? subject
            : own;
        if (Get<Image>() is { } image)
            image.Palette = palette;
        if (Get<ParticleEmitter>() is { } emitter)
            emitter.Palette = palette;
    }

    protected override void OnCreated() => own = Get<Image>()?.Palette ?? Get<ParticleEmitter>()?.Palette ?? "";
}

/// <summary>Escape closes no screen below; the button on it takes touches and Enter.</summary>
public sealed class MomentCover : MomentPart
{
    private string? backKey;

    protected internal override void OnBegin()
    {
        Moment.TakesTouches = true;
        backKey = PressBackKeyController.instance.RegisterAnother(this, "Moment_Wait", static () => { });
    }

    protected internal override void OnEnd()
    {
        if (backKey != null)
            PressBackKeyController.instance.RemoveCallback(backKey);
        backKey = null;
    }
}
