using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's picture in the frame that is worn.</summary>
public sealed class PlayerPortrait : Component
{
    private Image picture;
    private Image frame;

    public void Show()
    {
        var player = DataManager.Instance.playerData;
        if (player.Portrait() is { } portrait)
            picture.Picture = portrait;
        else if (FBUtils.IsValidUrl(player.CurrentSelectingAvatar))
            World.Get<WebserviceImageLoader>().LoadImage(player.CurrentSelectingAvatar, loaded => picture.Picture = loaded ?? picture.Picture, this);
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
