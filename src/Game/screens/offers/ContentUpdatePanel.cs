using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a new version brings. Each version has a template of its own with its words and pictures.</summary>
public sealed class ContentUpdatePanel : IPopupController
{
    private Text txtTitle;

    /// <summary>Tells when the new place opens; only where the template has one.</summary>
    private Text? unlockText;

    private UnlockFeatureType feature;

    public AppUpdateContentInfoElement? Info { get; private set; }

    public void Init(AppUpdateContentInfoElement updateInfo)
    {
        Info = updateInfo;
        txtTitle.Content = Constant.productName;
        unlockText?.Content = FBUtils.SafeStringFormat(Terms.Get("UI/UnlockAtStage"), FBUtils.StageLabel(StageUnlockFeatureController.Instance.GetUnlockStage(feature) - 1));
        TakeBackKey("ContentUpdatePanel_OnCloseClicked", Close);
        Show();
    }
}
