#nullable disable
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
    public Action OnSubmit;
}

public partial class PopupMailDetail : IPopupController
{
    public MailDetail Data;
    public Action<bool> OnClaimed;
}

public partial class PremiumCardPanel : IPopupController;

public partial class PopupUseSkipAdTicket : IPopupController
{
    public Action<bool> finish;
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

public partial class EventNewbieQuest_Popupmain : IPopupController;

public partial class GachaWheel_PopupMain : IPopupController;

public partial class GachaWheel_PopupAskQuit : IPopupController
{
    public List<WSRewardData> rewards;
    public Action onConfirm;
}

public partial class Event_Firework_PopupEventFirework : IPopupController
{
    /// <summary>Its explanation opens on top at once.</summary>
    public bool showInfo;
}

public partial class PopupEventFireworksInfoData;

public partial class Event_Firework_PopupInfo : BasePopup
{
    public PopupEventFireworksInfoData Data;

    public override void Load(params object[] args) => Data = args is [PopupEventFireworksInfoData data] ? data : null;
}

public partial class Event_Firework_PopupGetToken : IPopupController;

public partial class Event_Firework_PopupChangeReward : IPopupController
{
    public WSRewardData currentReward;
    public List<WSRewardData> rewards;

    /// <summary>Told the place of the chosen one.</summary>
    public Action<int> onChangeReward;
}
