using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's picture in the frame that is worn.</summary>
public sealed class PlayerPortrait : Component
{
    private Image picture;
    private Image frame;

    public void Show()
    {
        picture.ShowFace(DataManager.Instance.playerData.CurrentSelectingAvatar);
        ShowFrame();
    }

    /// <summary>One that the player only looks at.</summary>
    public void Show(Picture other)
    {
        picture.Picture = other;
        ShowFrame();
    }

    protected override void OnEnabled() => EventSystemServiceStatic.AddListener(this, GameConstant.OnChangedPlayerAvatar, ShowFrame);

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.OnChangedPlayerAvatar, ShowFrame);

    private void ShowFrame(params object[] args)
    {
        var worn = DataManager.Instance.frameData.Worn();
        frame.Object.Active = worn != null;
        frame.Picture = worn ?? frame.Picture;
    }
}

public static class Faces
{
    /// <summary>Somebody's portrait, wherever it is shown. One that is still on its way, was lost or cannot be had leaves the usual one there.</summary>
    /// <param name="usual">The first of those that come with the game, if nobody says another.</param>
    public static void ShowFace(this Image image, string avatar, Picture? usual = null)
    {
        image.Picture = usual ?? GameInformation.instance.PlayerAvatarSO.Avatars[0].Sprite;
        WebserviceHelper.Instance.GetAvatarImage(avatar, image, picture =>
        {
            if (picture != null && image.Alive())
                image.Picture = picture;
        });
    }
}
