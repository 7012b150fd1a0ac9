namespace Cindertide.Game;

/// <summary>Whether the strip at the edge of the screen may carry an advert.</summary>
public static class BannerAdHelper
{
    private static DataManager? Save => DataManager.Instance;

    /// <summary>At this point of the story.</summary>
    public static bool CanShow => NewAdsRuleHelper.Banner.canShow == 1;

    public static bool CanShowInBattle => NewAdsRuleHelper.Banner.showInBattle == 1 || RemoteTables.IsOn(FirebaseRemoteConfigKey.kBannerInGameplay);

    /// <summary>It lies at the head of the screen, not at its foot.</summary>
    public static bool IsAtTop => RemoteTables.IsOn(FirebaseRemoteConfigKey.kBannerPosition);

    /// <summary>Where nothing is being loaded, and at the start only if the operators want it there.</summary>
    private static bool IsPlaceReady => !ApplicationManager.IsShowingLoadingScreen
        && (MainMenuScreenController.instance != null || GamePlayManager.instance != null || RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableBannerAtSplashScreen));

    /// <summary>To this player, here and now. The buttons of a battle's result lie where the strip would.</summary>
    public static bool IsAllowed => Save is { } save && !InterstitialAdHelper.HoldsCard && (!save.isPayingUser || IsForced(save)) && CanShow && IsPlaceReady
        && (GamePlayManager.instance is not { } battle || CanShowInBattle && !battle.ShowsResult);

    /// <summary>Closing it leads to the card, and keeps the button away for a while. Newcomers cannot yet, and nobody in a battle.</summary>
    public static bool CanClose => MainMenuScreenController.instance != null && Save is { } save
        && save.storyModeData.currentMap > StageUnlockFeatureController.Instance.GetUnlockStage(UnlockFeatureType.Battle_pass)
        && (DateTimeHelper.Instance.GetTimeNow() - save.playerData.lastTimeClickCloseBannerButton).TotalSeconds > RemoteTables.Read<int>(FirebaseRemoteConfigKey.kDelayShowCloseButtonBanner);

    /// <summary>Purchases of long ago count no longer.</summary>
    private static bool IsForced(DataManager save) =>
        RemoteTables.IsOn(FirebaseRemoteConfigKey.kForceShowBanner) && !save.IsPurchaseAnyFromVersion(RemoteTables.Read(FirebaseRemoteConfigKey.kCheckForceShowBannerVersion, ""));
}
