using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Asks the player something that takes one answer.</summary>
public sealed class PopupDialogController : IPopupController
{
    // The main answer is the larger one.
    private static readonly Vector2 mainSize = new(300, 104);
    private static readonly Vector2 calmSize = new(236, 88);

    private Text textTitle;
    private Text textMessage;

    /// <summary>What the question is about.</summary>
    private RewardCellController_v2 rewardCell;

    private Button buttonSubmit;
    private Button buttonCancel;

    private Action? onSubmit;
    private Action? onCancel;
    private Action? onXClicked;
    private bool removeOnSubmit;
    private bool takesTapOutside;

    /// <summary>What the dialog says and which ways lead out of it.</summary>
    public sealed record Content(string Title, string Message, string Submit, string? Cancel)
    {
        public Action? OnSubmit, OnCancel, OnX;

        /// <summary>Whether an answer closes it; else only the X does.</summary>
        public bool RemoveOnSubmit = true;

        public bool HasX, HasSubmit = true, HasCancel = true, IgnoresTapOutside;

        /// <summary>Shown above the message.</summary>
        public WSRewardData Reward;

        /// <summary>Gives the message anew every so many seconds, also over a paused battle; null when there is nothing to ask any more, and the dialog closes.</summary>
        public Func<string?>? UpdateText;

        public float UpdateTextInterval = 1;

        /// <summary>"red", "green" or "blue".</summary>
        public string CancelButtonType = "red", OkayButtonType = "blue";
    }

    /// <summary>Who goes on has answered.</summary>
    protected internal override bool ComesBack => false;

    public void Init(Content content)
    {
        if (!string.IsNullOrEmpty(content.Title))
            textTitle.Content = StringHelper.Title(content.Title);
        textMessage.Content = content.Message;
        rewardCell.Object.Parent!.Active = content.Reward != null;
        rewardCell.SetData(content.Reward);
        Prepare(buttonSubmit, content.HasSubmit, content.Submit, Constant.kYes, content.OkayButtonType switch
        {
            "red" => "danger",
            "green" => "confirm",
            _ => "primary",
        });
        // The way back is calm; only what is lost or gained by it gets a colour of its own.
        bool isDangerous = content.OkayButtonType == "red";
        Prepare(buttonCancel, content.HasCancel, content.Cancel, Constant.kNo, isDangerous ? "primary" : content.CancelButtonType == "green" ? "confirm" : "secondary");
        // Enter never does what cannot be undone.
        (buttonSubmit.IsMain, buttonCancel.IsMain) = (!isDangerous, isDangerous);
        (buttonSubmit.Object.Frame!.Size, buttonCancel.Object.Frame!.Size) = isDangerous ? (calmSize, mainSize) : (mainSize, calmSize);
        // Nor does a hand that presses on: the way back lies on its side then.
        buttonCancel.Object.SiblingIndex = isDangerous && World.Get<Touches>().PressesOnAt?.X > Object.Frame!.WorldMiddle.X ? 1 : 0;
        buttonBack!.Object.Active = content.HasX;
        (onSubmit, onCancel, onXClicked) = (content.OnSubmit, content.OnCancel, content.OnX);
        removeOnSubmit = content.RemoveOnSubmit;
        bool leadsOut = content.HasX && !content.HasCancel;
        takesTapOutside = leadsOut && !content.IgnoresTapOutside;
        if (leadsOut)
            TakeBackKey("PopupDialogController_OnButtonNoClicked", OnXButtonClicked);
        else
            TakeBackKey("PopupDialogController_OnBlockBackKey", () => { });
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.popupMessage);
        Show();
        if (content.UpdateText != null)
            StartRoutine(KeepTextUpToDate(content.UpdateText, content.UpdateTextInterval));
    }

    /// <summary>Lets the back key give the negative answer.</summary>
    public void SetEnableBackKey(bool value)
    {
        if (value)
            TakeBackKey("PopupDialogController_OnButtonNoClicked", OnButtonNoClicked);
    }

    public void OnButtonYesClicked()
    {
        if (onSubmit != null)
        {
            onSubmit();
            ApplicationManager.enableSave = true;
        }
        if (removeOnSubmit)
            Close();
    }

    public void OnButtonNoClicked()
    {
        onCancel?.Invoke();
        if (removeOnSubmit)
            Close();
    }

    public void OnXButtonClicked()
    {
        onXClicked?.Invoke();
        Close();
    }

    protected override void OnTapOutside()
    {
        if (takesTapOutside && !isClosing)
            OnXButtonClicked();
    }

    private static void Prepare(Button button, bool isShown, string? caption, string usualCaption, string role)
    {
        button.Object.Active = isShown;
        button.Caption = string.IsNullOrEmpty(caption) ? usualCaption : caption;
        button.Role = role;
    }

    private IEnumerator KeepTextUpToDate(Func<string?> text, float interval)
    {
        while (text() is { } message)
        {
            textMessage.Content = message;
            yield return Wait.RealSeconds(interval);
        }
        if (IsOpen)
            OnXButtonClicked();
    }
}
