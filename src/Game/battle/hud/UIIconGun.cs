using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The guns of a ship by what they shoot: the one in use is large, in the light of the ship's element.</summary>
public sealed class UIIconGun : Component
{
    private const float RestingScale = 0.65f;
    private const float SwitchTime = 0.5f;

    private static readonly Color restingColor = Color.White.Faded(0.7f);

    /// <summary>The light behind each gun.</summary>
    private List<Image> listImageFrameIconGun = [];
    private List<Image> listImageIconGun = [];

    /// <param name="icons">Null for guns that have none.</param>
    public void SetGunIcon(ICharacterController.Element element, IReadOnlyList<Picture?> icons)
    {
        for (int i = 0; i < listImageIconGun.Count; i++)
        {
            listImageIconGun[i].Object.Active = i < icons.Count && icons[i] != null;
            if (i < icons.Count && icons[i] != null)
                listImageIconGun[i].Picture = icons[i];
            listImageIconGun[i].Palette = listImageFrameIconGun[i].Palette = element.ToString();
        }
    }

    public void SwitchToGun(int gunIndex)
    {
        for (int i = 0; i < listImageIconGun.Count; i++)
        {
            bool isUsed = i == gunIndex;
            Tween.Scale(listImageIconGun[i].Object, isUsed ? 1 : RestingScale, SwitchTime);
            Tween.Recolor(listImageIconGun[i], isUsed ? Color.White : restingColor, SwitchTime);
            Tween.Fade(listImageFrameIconGun[i], isUsed ? 1 : 0, SwitchTime);
        }
    }
}
