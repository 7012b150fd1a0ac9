using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The packs of the chapters, outside the shop: all of them, or one.</summary>
public sealed class ChapterPackPopup : IPopupController
{
    private PackPages pages;

    /// <summary>The one pack to show; null for all.</summary>
    public ChapterPackInfo? Only { private get; set; }

    private List<ChapterPackInfo> Packs => DataManager.Instance.shopData.GetCurrentChapterPacks().FindAll(pack => Only == null || pack.chapter == Only.chapter);

    public override void StartShow()
    {
        TakeBackKey("ChapterPackPopup_OnCloseClicked", Close);
        Refresh();
        base.StartShow();
    }

    /// <summary>Who leaves a single one is told where it waits.</summary>
    protected override void OnClosed()
    {
        if (Only != null && Packs.Count > 0)
            PopupManager.Instance.CreateToast(Terms.Get("UI/ChapterPackBuyLater"));
        Only = null;
    }

    private void Refresh()
    {
        if (Packs.Count == 0)
            Close();
        else
            ChapterPackShopController.Show(pages, Packs, _ => Refresh());
    }
}
