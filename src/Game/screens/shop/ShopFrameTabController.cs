using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way to frames for the player's picture.</summary>
public sealed class ShopFrameTabController : ShopTabController
{
    private Image portrait, border;
    private Text txtOwned;

    public override void RefreshList()
    {
        var own = DataManager.Instance.frameData;
        portrait.ShowFace(DataManager.Instance.playerData.CurrentSelectingAvatar);
        border.Picture = own.Worn() ?? FrameInfo.Instance.frames[0].sprFrame;
        txtOwned.Content = FBUtils.SafeStringFormat(Terms.Get("Shop/FramesOwned"),
            own.frames.Count(frame => frame.availableState != FrameAvailableState.None), FrameInfo.Instance.frames.Count(frame => frame.enabled));
    }

    public void OnButtonFramesClicked() => PopupManager.Instance.OpenFeature<PopupFrames>("popups/frames", Shop.RefreshList);
}
