namespace Cindertide.Game;

// The table of the features' popups: one creator each.
public partial class PopupManager
{
    // Account and mail
    public UIPopupChangeNameInviteController? CreatePopupChangeNameInvite(Action? onClose = null, Action<UIPopupChangeNameInviteController>? setUp = null) =>
        OpenFeature("popups/change-name-invite", onClose, setUp);

    public UIChangeNameController? CreatePopupChangeName(Action? onClose = null, Action<UIChangeNameController>? setUp = null) =>
        OpenFeature("popups/change-name", onClose, setUp, isSingle: true);

    public PopupChangeAvatar? CreatePopupChangeAvatar(Action? onClose = null) => OpenFeature<PopupChangeAvatar>("popups/change-avatar", onClose);

    public PopupLoginController? CreatePopupLogin(Action onLoginSuccess, Action? onLoginDone = null) =>
        OpenFeature<PopupLoginController>("popups/login", onLoginDone, popup => popup.onSuccess = onLoginSuccess);

    public MailSupportPanel? CreatePopupMailSupport(Action? onClose, Action? onSubmit) =>
        OpenFeature<MailSupportPanel>("popups/mail-support", onClose, popup => popup.OnSubmit = onSubmit, isSingle: true);

    public PopupMailDetail? CreatePopupMailDetail(MailDetail data, Action<bool> onClaimed, Action? onClose = null) =>
        OpenFeature<PopupMailDetail>("popups/mail-detail", onClose, popup => (popup.Data, popup.OnClaimed) = (data, onClaimed), otherwise: () => onClaimed?.Invoke(false));

    // Offers and videos
    public PopupUseSkipAdTicket? ShowPopupUseSkipAdTicket(Action<bool> cb, Action? onClose = null) =>
        OpenFeature<PopupUseSkipAdTicket>("popups/skip-ad-ticket", onClose, popup => popup.finish = cb, otherwise: () => cb?.Invoke(false));

    public PopupWarningBeforeInterstitial? CreatePopupWarningBeforeInterstitial(Action? onClose = null, Action<PopupWarningBeforeInterstitial>? setUp = null) =>
        OpenFeature("popups/video-warning", onClose, setUp);

    public PopupWarningBeforeInterstitial_Block? CreatePopupWarningBeforeInterstitial_Block(
        Action? onClose = null, Action<PopupWarningBeforeInterstitial_Block>? setUp = null) =>
        OpenFeature("popups/video-warning-block", onClose, setUp);

    // Ranks and events
    public NavyRank_PopupMain? CreatePopup_NavyRankMain(bool runAnimText, Action? onHide = null) =>
        OpenFeature<NavyRank_PopupMain>("popups/navy-rank", onHide, popup => popup.runAnimText = runAnimText);

    public NavyRank_PopupInfo? CreatePopup_NavyRankInfo(Action? onHide = null) => OpenFeature<NavyRank_PopupInfo>("popups/navy-rank-info", onHide);

    public NavyRank_PopupRankUp? CreatePopup_NavyRankRankUp(bool autoPopupNavyMain, Action? onHide = null) =>
        OpenFeature<NavyRank_PopupRankUp>("popups/navy-rank-up", onHide, popup => popup.autoPopupNavyRankMain = autoPopupNavyMain);

    /// <summary>A better place on a board, after a battle.</summary>
    public EndlessModeRankUpController? CreatePopupRankUp(EndlessModeRankUpController.RankUpType type, WSRankChanged? change, Action? onClose = null) =>
        OpenFeature<EndlessModeRankUpController>("popups/rank-up", onClose, popup => (popup.type, popup.change) = (type, change));

    /// <summary>The week's best flight has reached a higher league; see <see cref="LeaderboardDataV2.IsLeagueUp"/>.</summary>
    public EndlessModeLeagueUpPanelController? CreatePopupLeagueUp(Action? onClose = null) => OpenFeature<EndlessModeLeagueUpPanelController>("popups/league-up", onClose);

    public GachaWheel_PopupAskQuit? CreatePopup_GachaWheel_AskQuit(List<WSRewardData> rewards, Action? onConfirm = null, Action? onClose = null) =>
        OpenFeature<GachaWheel_PopupAskQuit>("popups/gacha-wheel-quit", onClose, popup => (popup.rewards, popup.onConfirm) = (rewards, onConfirm));

    /// <summary>An event's panel, loaded with what it is about.</summary>
    public T? OpenPanel<T>(string template, Action? onBack, params object[] args) where T : BasePopup =>
        OpenFeature<T>(template, null, panel =>
        {
            panel.onBack = onBack;
            panel.Load(args);
        }, isSingle: true, otherwise: onBack);

    /// <summary>
    /// Opens a feature's popup: <paramref name="setUp"/> hands it what it needs, then it fills itself and appears
    /// (<see cref="IPopupController.StartShow"/>).
    /// </summary>
    /// <param name="isSingle">While one is open, that one is the answer and nothing changes.</param>
    /// <param name="otherwise">Called in place of <paramref name="onClose"/> when it cannot be opened.</param>
    public T? OpenFeature<T>(string template, Action? onClose = null, Action<T>? setUp = null, bool isSingle = false, Action? otherwise = null) where T : IPopupController
    {
        if (isSingle && popupsActive.Find(popup => popup is T { IsOpen: true }) is T open)
            return open;
        return Open<T>(template, popup =>
        {
            popup.onClose = onClose;
            setUp?.Invoke(popup);
            popup.StartShow();
        }, otherwise ?? onClose);
    }
}
