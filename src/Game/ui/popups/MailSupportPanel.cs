using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A letter to the support, at most one an hour.</summary>
public partial class MailSupportPanel
{
    private static readonly TimeSpan pause = TimeSpan.FromHours(1);

    private TextField fieldEmail, fieldIssue;
    private Button btnSend;
    private bool isSent;

    private static SettingsStore Settings => World.Current.Get<SettingsStore>();

    /// <summary>What was written and not sent is still there.</summary>
    protected override bool IsKept => true;

    public override void StartShow()
    {
        if (isSent)
            fieldIssue.SetSilently("");
        isSent = false;
        btnSend.Interactable = true;
        TakeBackKey("MailSupportPanelr_OnClickButtonBack", Close);
        Show();
        ApplicationManager.DemandUpdate();
    }

    public void OnButtonSendClicked()
    {
        string email = fieldEmail.Content.Trim(), issue = fieldIssue.Content.Trim();
        if (!FBUtils.IsValidEmail(email))
            Say("UI/SupportNeedsEmail");
        else if (issue == "")
            Say("UI/SupportNeedsWords");
        else if (MinutesToWait() is > 0 and var minutes)
            PopupManager.Instance.CreateToast(FBUtils.SafeStringFormat(Terms.Get("UI/SupportWait"), minutes));
        else
            Send(issue, email);
    }

    private static void Say(string term) => PopupManager.Instance.CreateToast(Terms.Get(term));

    /// <summary>None when the clock has gone back since.</summary>
    private static int MinutesToWait()
    {
        if (!long.TryParse(Settings.GetText(GameConstant.LAST_SEND_SUPPORT_TICKET), CultureInfo.InvariantCulture, out long ticks))
            return 0;
        var passed = TimeSpan.FromTicks(DateTimeHelper.Instance.GetTimeNow().Ticks - ticks);
        return passed < TimeSpan.Zero ? 0 : (int)Math.Ceiling((pause - passed).TotalMinutes);
    }

    private void Send(string issue, string email)
    {
        // Without a service the letter waits in the player's own mail program. Where none opens, nothing is lost.
        if (WebserviceHelper.Instance.IsLocal)
        {
            if (DevUtils.SendSupportEmail(issue))
                Finish("UI/SupportInYourMail");
            return;
        }
        btnSend.Interactable = false;
        WebserviceHelper.Instance.PostMailSupport(issue, email, (isSuccess, error, _) =>
        {
            btnSend.Interactable = true;
            if (!isSuccess)
            {
                PopupManager.Instance.CreatePopupError(error);
                return;
            }
            Finish("UI/SupportSent");
        });
    }

    private void Finish(string words)
    {
        isSent = true;
        Settings.Set(GameConstant.LAST_SEND_SUPPORT_TICKET, DateTimeHelper.Instance.GetTimeNow().Ticks.ToString(CultureInfo.InvariantCulture));
        Say(words);
        OnSubmit?.Invoke();
        Close();
    }
}
