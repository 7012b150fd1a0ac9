using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Shows pictures in turn. After a hitch it is where it would be without one.</summary>
public sealed class SimpleSpriteAnimation : Component
{
    public Sprite spriteRenderer;

    /// <summary>Pictures a second.</summary>
    public float speed = 10;

    public List<Picture> sprites = [];
    public float speedMultiplier = 1;

    private float time;
    private int currentIndex;

    /// <summary>It goes on with the picture at which it was put away.</summary>
    protected override void OnEnabled() => time = 0;

    protected override void OnFrame()
    {
        for (float delay = 1 / speed; time > delay; time -= delay)
            spriteRenderer.Picture = sprites[currentIndex = (currentIndex + 1) % sprites.Count];
        time += Time.Delta * speedMultiplier;
    }
}
