namespace Cindertide.Game;

// Popups that belong to one feature each, with what their creators hand them. The feature adds the template and, in its
// own folder, the rest of the class: StartShow fills it in and opens it, onClose tells whoever asked for it.

public partial class UIPopupChangeNameInviteController : IPopupController;

public partial class UIChangeNameController : IPopupController;

public partial class PopupChangeAvatar : IPopupController;

public partial class PopupLoginController : IPopupController
{
    public Action onSuccess;
}

public partial class MailSupportPanel : IPopupController
{
    public Action? OnSubmit;
}

public partial class PopupMailDetail : IPopupController
{
    public MailDetail Data;
    public Action<bool>? OnClaimed;
}

public partial class PopupUseSkipAdTicket : IPopupController
{
    public Action<bool>? finish;
}

public partial class PopupWarningBeforeInterstitial : IPopupController;

public partial class PopupWarningBeforeInterstitial_Block : IPopupController;

public partial class PopupRewardInterstitial : IPopupController
{
    public Action<bool> finish;
}

public partial class PopupRewardInterstitial_Block : PopupRewardInterstitial;

public partial class NavyRank_PopupMain : IPopupController
{
    public bool runAnimText;
}

public partial class NavyRank_PopupInfo : IPopupController;

public partial class NavyRank_PopupRankUp : Celebration
{
    /// <summary>The rank list opens when it closes.</summary>
    public bool autoPopupNavyRankMain;
}

public partial class GachaWheel_PopupAskQuit : IPopupController
{
    public List<WSRewardData> rewards;
    public Action? onConfirm;
}
