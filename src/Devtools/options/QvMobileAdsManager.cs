using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// A second, smaller way to adverts, without rules: nothing in the game calls it. Developers see with it what an advert alone does.
/// Where nobody shows adverts, all of it does nothing.
/// </summary>
public sealed class QvMobileAdsManager
{
    public static QvMobileAdsManager Instance => World.Current.Get<QvMobileAdsManager>();

    public bool IsInterstitialShowing { get; private set; }

    private static IQvAdsMediation? Ads => World.Current.Find<IQvAdsMediation>();

    public static bool IsReady(AdKind kind) => Ads?.IsReady(kind) == true;

    /// <summary>A diamond for the player's patience.</summary>
    public void ShowInterstitial()
    {
        if (IsInterstitialShowing || !IsReady(AdKind.Interstitial))
            return;
        IsInterstitialShowing = true;
        QvAdsHelper.Instance.Show(AdKind.Interstitial, "", result =>
        {
            IsInterstitialShowing = false;
            if (result is AdResult.Failed or AdResult.NotReady)
                return;
            ApplicationManager.LogEvent("qv_ad_interstitial_show");
            if (new Deal("advert-alone") { Goods = [new(ItemInfo.ItemID.diamond, 1)] }.Take() is not { } given)
                return;
            PopupManager.Instance.CreatePopupRewardsSummary(given, title: Terms.Get("UI/Reward for watching ads"));
            MainMenuScreenController.instance?.UpdateCashValue();
        });
    }

    /// <param name="rewarded">Called only when it was watched to its end.</param>
    public void ShowRewardedVideo(Action rewarded) => QvAdsHelper.Instance.Show(AdKind.Rewarded, "", result =>
    {
        if (result == AdResult.Rewarded)
            rewarded();
    });
}
