using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's picture in the frame that is worn.</summary>
public sealed class PlayerPortrait : Component
{
    private Image picture;
    private Image frame;

    public void Show()
    {
        WebserviceHelper.Instance.GetAvatarImage(DataManager.Instance.playerData.CurrentSelectingAvatar, this, loaded => picture.Picture = loaded ?? picture.Picture);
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
