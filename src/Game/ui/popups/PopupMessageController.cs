using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells the player something. Its one button, the back key and a click beside it all lead on.</summary>
public sealed class PopupMessageController : IPopupController
{
    private Text textTitle;
    private Text textDescription;
    private Text textMessage;
    private Button buttonSubmit;
    private Action? onSubmit;

    /// <summary>It has been read.</summary>
    protected internal override bool ComesBack => false;

    public void Init(string title, string? message, string submitCaption, Action? submitted)
    {
        if (!string.IsNullOrEmpty(title))
            textTitle.Content = StringHelper.Title(title);
        textDescription.Object.Active = false;
        Open(message, submitCaption, submitted);
    }

    /// <summary>With a heading above the message.</summary>
    public void InitNoTitle(string description, string message, string submitCaption, Action? submitted)
    {
        textTitle.Content = Terms.Get("Leaderboard/Info");
        textDescription.Content = description;
        textDescription.Object.Active = true;
        Open(message, submitCaption, submitted);
    }

    public void OnButtonSubmitClicked()
    {
        if (isClosing)
            return;
        onSubmit?.Invoke();
        Close();
    }

    protected override void OnTapOutside() => OnButtonSubmitClicked();

    private void Open(string? message, string submitCaption, Action? submitted)
    {
        textMessage.Content = message!;
        buttonSubmit.Caption = string.IsNullOrEmpty(submitCaption) ? Constant.kOk : submitCaption;
        onSubmit = submitted;
        TakeBackKey("PopupMessageController_OnButtonSubmitClicked", OnButtonSubmitClicked);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.popupMessage);
        Show();
    }
}
