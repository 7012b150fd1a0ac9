using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A wave on the way through a battle; the boss's is larger.</summary>
public sealed class WaveProgressDot : Component
{
    private const float SizeOfBoss = 1.15f;

    private SceneObject activeImg;
    private List<Image> dotImg = [];

    public void Show(bool isShow) => activeImg.Active = isShow;

    /// <summary>Without a boss only the mark of the present wave is seen.</summary>
    public void SetSprite(Picture sprite, bool isBoss)
    {
        Object.LocalScale = new(isBoss ? SizeOfBoss : 1);
        foreach (var image in dotImg)
        {
            image.Picture = sprite;
            image.Object.Active = isBoss;
        }
        if (isBoss)
            activeImg.Active = true;
    }
}
