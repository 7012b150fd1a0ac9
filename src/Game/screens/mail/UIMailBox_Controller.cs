using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What has come for the player, the newest on top. A row opens its letter.</summary>
public sealed class UIMailBox_Controller : PanelController
{
    private ScrollView scrollView;
    private Template rowPrefab;
    private Button btnClaimAll;
    private SceneObject panelEmpty;
    private readonly List<MailRow> rows = [];

    private static MailBoxData Box => DataManager.Instance.mailBoxData;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Box.hasNews = false;
        Box.ValidateData();
        StartChange();
        scrollView.NormalizedPosition = new(0, 1);
    }

    protected override void ShowChanges()
    {
        Box.ValidateData();
        StartChange();
    }

    /// <summary>After mails have come or gone.</summary>
    public void StartChange()
    {
        var mails = Box.listMails;
        List<MailDetail>[] heaps = [.. mails.GroupBy(HeapOf).Select(heap => heap.ToList())];
        rows.Show(heaps.Length, rowPrefab, scrollView.Content.Object, (row, i) => row.SetData(heaps[i], _ => Open(heaps[i]), heaps[i].Count > 1 ? _ => Purchase.Together(() => Show(TakeAll(heaps[i]))) : Claim));
        panelEmpty.Active = mails.Count == 0;
        btnClaimAll.Interactable = mails.Exists(CanBeTakenAtOnce);
    }

    /// <summary>The first letter of that kind, if there is one.</summary>
    public void OpenMailWithType(MailDetail.MailType kind)
    {
        if (Box.listMails.Find(mail => mail.kind == kind) is { } found)
            Open([found]);
    }

    public void OnButtonClaimAllClicked() => Purchase.Together(ClaimAll);

    public void OnButtonCloseClicked() => MainMenuScreenController.Current.GoBack();

    /// <summary>Nothing in it wants a choice or a place, or is worth a moment of its own.</summary>
    private static bool CanBeTakenAtOnce(MailDetail mail) => mail.kind != MailDetail.MailType.Message && mail.Rewards.Any() && !MailWords.WantsPlayer(mail)
        && mail.Rewards.All(static reward => reward.type == WSRewardData.RewardType.item || MailBoxData.CountsForClaimAll(reward) && ClaimRewardHelper.HasRoom(reward));

    /// <summary>Letters that say and bring the same share a row: some packs send one for each of their days.</summary>
    private static object HeapOf(MailDetail mail) => CanBeTakenAtOnce(mail) && mail.reward?.item is { } item
        ? (mail.kind, MailWords.TitleOf(mail), MailWords.NoteOf(mail), mail.message, MailWords.TimeOf(mail), item.infoId, item.extent, item.quantity) : mail;

    private void ClaimAll()
    {
        List<WSRewardData> given = [];
        Box.ClaimAllMails(result => given = result.rewards is { } come ? ClaimRewardHelper.Instance.WithoutSent(come) : []);
        // Letters with several gifts come one by one.
        given.AddRange(TakeAll([.. Box.listMails]));
        Show(given);
    }

    /// <summary>As long as there is room: each letter can take the last place.</summary>
    private static List<WSRewardData> TakeAll(List<MailDetail> mails) => Deal.TakeAll(mails.Where(CanBeTakenAtOnce).Select(Box.ContentOf));

    private void Show(List<WSRewardData> given)
    {
        StartChange();
        ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(given, null);
    }

    /// <summary>Who has read one of a heap has read all.</summary>
    private void Open(List<MailDetail> heap)
    {
        var mail = heap[0];
        heap.ForEach(each => each.hasSeen = true);
        ApplicationManager.enableSave = true;
        if (mail.kind == MailDetail.MailType.ServerRestoreAccount)
        {
            StartChange();
            ApplicationManager.RestoreUserAccount(StartChange);
            return;
        }
        if (ApplicationUpdateData.ToldBy(mail) is { status: AppUpdateContentInfo.STATUS.LIVE, updatePanel: { } panel } update)
        {
            PopupManager.Instance.Open<ContentUpdatePanel>(panel.Path, popup =>
            {
                popup.onClose = StartChange;
                popup.Init(update);
            });
            return;
        }
        PopupManager.Instance.CreatePopupMailDetail(mail, isClaimed =>
        {
            if (isClaimed)
                Claim(mail);
        }, StartChange);
    }

    private void Claim(MailDetail mail)
    {
        mail.hasSeen = true;
        Box.ClaimAndShow(mail, _ => StartChange());
        StartChange();
    }
}

public sealed class MailRow : Component
{
    private const float ReadAlpha = 0.55f;

    private Image from;
    private Text txtTitle;
    private Text txtNote;
    private Button btnClaim;
    private SceneObject read;
    private SceneObject badge;
    private Template cellPrefab;
    private SceneObject holder;

    /// <summary>How many gifts do not fit into the row.</summary>
    private SceneObject more;
    private Text txtMore;
    private int giftsShown = 2;
    private readonly List<RewardCellController_v2> cells = [];

    /// <param name="heap">Letters that are all the same.</param>
    public void SetData(List<MailDetail> heap, Action<MailDetail> open, Action<MailDetail> claim)
    {
        var mail = heap[0];
        bool hasGift = mail.kind != MailDetail.MailType.Message && mail.Rewards.Any(), isDone = !hasGift && mail.hasSeen;
        from.Picture = MailWords.PictureOf(mail);
        txtTitle.Content = heap.Count > 1 ? $"{MailWords.TitleOf(mail)}  x{heap.Count}" : MailWords.TitleOf(mail);
        txtNote.Content = $"{MailWords.NoteOf(mail)}  <color=#FFD97A>{MailWords.TimeOf(mail)}</color>".Trim();
        RewardCellController_v2.ShowAll([.. mail.Rewards.Take(giftsShown)], cells, cellPrefab, holder);
        int hidden = mail.Rewards.Count() - giftsShown;
        more.Active = hidden > 0;
        txtMore.Content = $"+{hidden}";
        btnClaim.Object.Active = !isDone;
        btnClaim.Caption = Terms.Get(!hasGift ? "Mail/Read" : MailWords.WantsPlayer(mail) ? "Mail/Open" : "Mail/Claim");
        btnClaim.Click = () => (hasGift ? claim : open)(mail);
        read.Active = isDone;
        badge.Active = heap.Exists(each => !each.hasSeen);
        Object.GetOrAdd<CanvasGroup>().Alpha = isDone ? ReadAlpha : 1;
        Object.Get<Button>()!.Click = () => open(mail);
    }
}
