using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Another name for the player. Each change costs more than the one before.</summary>
public partial class UIChangeNameController
{
    private TextField fieldName;
    private Text txtRule;
    private Button btnRename;

    /// <summary>Whoever opens it makes a present of this change.</summary>
    public bool isFree;

    private static PlayerData Player => DataManager.Instance.playerData;

    private string Wanted => fieldName.Content.Trim();

    public static string Worded(int price) => price == 0 ? Terms.Get("UI/Free") : $"{Markup.Icon("diamond")} {price}";

    public override void StartShow()
    {
        fieldName.SetSilently(Player.name);
        btnRename.ShowPrice(Terms.Get("UI/Rename"), Player.NewName("", isFree));
        Check(Player.name);
        TakeBackKey("UIChangeNameController_Close", Close);
        Show();
        fieldName.Focus();
        // Whoever types replaces the old name.
        fieldName.Select(0, fieldName.Content.Length);
    }

    public void OnButtonOtherClicked() => fieldName.Content = World.Random.Pick(Terms.Get("LoginIntroRegister/NameIdeas").Split(", "));

    public void OnButtonRenameClicked()
    {
        if (!IsOpen || !btnRename.Interactable)
            return;
        string name = Wanted;
        Purchase.Start(Player.NewName(name, isFree), given =>
        {
            if (given != null)
                Close();
        }, agree: isFree ? null : answer =>
        {
            WebserviceHelper.Instance.ChangeName(name, (isSuccess, error, _) =>
            {
                if (error != null)
                    PopupManager.Instance.CreatePopupMessage(Constant.kWarning, error.message, Constant.kOk);
                answer(isSuccess);
            });
            return null;
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        fieldName.Changed = Check;
        fieldName.Submitted = _ => OnButtonRenameClicked();
    }

    protected override void OnClosed() => isFree = false;

    private void Check(string _)
    {
        txtRule.Content = Terms.Get(PlayerData.MayBeRead(Wanted) ? "LoginIntroRegister/NameRule" : "LoginIntroRegister/InvalidName");
        btnRename.Interactable = PlayerData.MayBeCalled(Wanted) && Wanted != Player.name;
    }
}

/// <summary>Whoever rises for the first time under a drawn name may choose one.</summary>
public partial class UIPopupChangeNameInviteController
{
    public override void StartShow()
    {
        TakeBackKey("UIPopupChangeNameInviteController_Close", Close);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.popupMessage);
        Show();
    }

    public void OnButtonChooseClicked()
    {
        if (!IsOpen)
            return;
        // Whoever waits goes on when the name is there.
        var next = onClose;
        onClose = null;
        PopupManager.Instance.CreatePopupChangeName(next, popup => popup.isFree = true);
        Close();
    }
}
