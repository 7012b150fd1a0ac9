using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A picture with words in it, which speaks the player's language.</summary>
public sealed class SpriteLocalize : Component
{
    public Picture? spriteEnglish;
    public Picture? spriteVietnamese;

    /// <summary>By default the one of its own object.</summary>
    public Sprite? mySprite;

    protected override void OnCreated()
    {
        mySprite ??= Get<Sprite>();
        if ((Terms.Language == "vi" ? spriteVietnamese : spriteEnglish) is { } picture)
            mySprite?.Picture = picture;
    }
}

/// <summary>Lets the picture of its object run through the frame for ever: water, clouds.</summary>
public sealed class ScrollTextureHandler : Component
{
    /// <summary>Pictures a second, to the right and up.</summary>
    public Vector2 scrollSpeed;

    private RectFrame? running;
    private Vector2 tile;
    private Vector2 way;

    protected override void OnStarted()
    {
        if (Get<Image>() is not { Picture: { } picture } image)
            return;
        tile = picture.Size;
        Object.GetOrAdd<ClipArea>();
        var copy = new SceneObject("Running", Object);
        running = copy.GetOrAdd<RectFrame>();
        running.Size = Object.Frame!.Size + 2 * tile;
        var shown = copy.Add<Image>();
        (shown.Picture, shown.Mode, shown.Color) = (picture, PictureMode.Tiled, image.Color);
        image.Enabled = false;
    }

    protected override void OnFrame()
    {
        if (running == null)
            return;
        way += scrollSpeed * Time.Delta;
        way -= new Vector2(MathF.Floor(way.X), MathF.Floor(way.Y));
        running.Object.LocalPosition = way * tile;
    }
}

/// <summary>A picture that has another size in each language: its frame follows.</summary>
public sealed class SetImageNativeSizeOnLocalized : Component
{
    private const float Delay = 0.1f;

    /// <summary>By default the one of its own object.</summary>
    public Image? image;

    private string language = "";

    protected override void OnFrame()
    {
        if (language == Terms.Language)
            return;
        language = Terms.Language;
        StartRoutine(DelayedOnLocalized());
    }

    private IEnumerator DelayedOnLocalized()
    {
        yield return Wait.RealSeconds(Delay);
        (image ?? Get<Image>())?.TakeOwnSize();
    }
}

/// <summary>Shows of its object only what lies inside another frame, wherever that is.</summary>
public sealed class MaskedObject : Component
{
    public void Initialize(RectFrame mask) => Object.GetOrAdd<ClipArea>().Of = mask;
}
