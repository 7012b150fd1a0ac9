using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One letter with its gifts. Whoever opened it is told whether the player takes them.</summary>
public partial class PopupMailDetail
{
    private Text txtTitle;
    private Text txtWords;
    private Text txtLeft;
    private Button btnClaim;
    private Template cellPrefab;
    private SceneObject holder;
    private List<RewardCellController_v2> cells = [];
    private bool isTaken;

    private bool HasGift => Data.kind != MailDetail.MailType.Message && Data.Rewards.Any();

    public override void StartShow()
    {
        isTaken = false;
        txtTitle.Content = MailWords.TitleOf(Data);
        txtWords.Content = MailWords.TextOf(Data);
        ShowChanges();
        RewardCellController_v2.ShowAll([.. Data.Rewards], cells, cellPrefab, holder);
        btnClaim.Caption = Terms.Get(!HasGift ? "Mail/Close" : MailWords.WantsPlayer(Data) ? "Mail/Open" : "Mail/Claim");
        AudioManager.PlaySound("ui/mail-open");
        TakeBackKey("PopupMailDetail_Close", Close);
        Show();
    }

    public void OnButtonClaimClicked()
    {
        isTaken = HasGift;
        Close();
    }

    protected override void ShowChanges() => txtLeft.Content = $"<icon=ui/marks/timer> {FBUtils.SafeStringFormat(Terms.Get("Mail/DaysLeft"), MailWords.TimeOf(Data))}";

    protected override void OnClosed()
    {
        var answer = OnClaimed;
        OnClaimed = null;
        answer?.Invoke(isTaken);
    }
}
