using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The logbook: a page for each chapter, whose picture is put together from four pieces, one for each of the player's levels.</summary>
public sealed class StoryBookController : IPopupController
{
    private const int PiecesOfPage = 4;
    private const float TimeOfWords = 0.6f;

    /// <summary>Nobody has a piece before this level.</summary>
    public const int FirstLevel = 2;

    private List<Picture> pages = [];
    private Image imgPage;

    /// <summary>Covers over the pieces that are still missing.</summary>
    private List<CanvasGroup> pieceCtrls = [];

    private StoryUnlockEffectController newPiece;
    private Text txtContent;
    private Text txtPageIndex;
    private Button btnPrevious, btnNext;
    private int page;

    /// <summary>Where the player has left it.</summary>
    private sealed class Memory
    {
        public int Page = -1;
    }

    /// <summary>The player's, as far as there are pieces.</summary>
    public static int Level => Math.Min(DataManager.Instance.playerData.level, LevelOfLastPiece(GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode));

    /// <param name="showUnlockEffect">The newest piece comes to light while the player looks.</param>
    public void Init(bool showUnlockEffect)
    {
        TakeBackKey("StoryBookController_OnButtonCloseClicked", Close);
        // Another player may have left it further on.
        int left = World.Get<Memory>().Page, latest = LatestPageIndexForLevel(Level, pages.Count);
        ShowPage(left < 0 || showUnlockEffect ? latest : Math.Min(left, latest));
        Show();
        if (showUnlockEffect && Level >= FirstLevel)
            performance.Restart(this, Unlock(pieceCtrls[LatestPieceIndexForLevel(Level)]));
    }

    public void OnClickButtonPrevious() => ShowPage(page - 1);

    /// <summary>Pages behind the newest one are still blank.</summary>
    public void OnClickButtonNext()
    {
        if (page < LatestPageIndexForLevel(Level, pages.Count))
            ShowPage(page + 1);
        else
            PopupManager.Instance.CreateToast(Terms.Get("Mission/PageNotUnlock"));
    }

    public static int LatestPageIndexForLevel(int level, int pages) => Math.Min(pages - 1, Math.Max(level - FirstLevel, 0) / PiecesOfPage);

    public static int LevelOfLastPiece(int pages) => FirstLevel + pages * PiecesOfPage - 1;

    public static int LatestPieceIndexForLevel(int level) => (level - FirstLevel) % PiecesOfPage;

    public static bool IsPieceUnlocked(int level, int page, int piece) => level - FirstLevel >= page * PiecesOfPage + piece;

    private void ShowPage(int number)
    {
        // It belongs to the page that the player leaves, and lies there when he comes back.
        performance.Stop();
        newPiece.Stop();
        Tween.KillAll(txtContent);
        txtContent.Color = txtContent.Color with { A = 1 };
        World.Get<Memory>().Page = page = number;
        imgPage.Picture = pages[page];
        for (int i = 0; i < pieceCtrls.Count; i++)
        {
            Tween.KillAll(pieceCtrls[i]);
            pieceCtrls[i].Object.Active = !IsPieceUnlocked(Level, page, i);
            pieceCtrls[i].Alpha = 1;
        }
        txtContent.Content = IsPieceUnlocked(Level, page, PiecesOfPage - 1) ? GameInformation.instance.mapStoryModeInfo.listStageInfo[page].description : Terms.Get("UI/StoryBook Collect All");
        txtPageIndex.Content = FBUtils.SafeStringFormat(Terms.Get("Mission/Page"), page + 1, pages.Count);
        btnPrevious.Object.Active = page > 0;
        btnNext.Object.Active = page < pages.Count - 1;
    }

    private IEnumerator Unlock(CanvasGroup cover)
    {
        cover.Object.Active = true;
        // What the whole page tells comes with its last piece.
        bool isLast = LatestPieceIndexForLevel(Level) == PiecesOfPage - 1;
        if (isLast)
            txtContent.Color = txtContent.Color with { A = 0 };
        yield return Wait.RealSeconds(0.5f);
        bool isThere = false;
        newPiece.onFinished = () => isThere = true;
        newPiece.ShowUnlockEffect(imgPage.Picture!, txtPageIndex.Object.Position, cover.Object.Position, cover.Object.LocalPosition);
        while (!isThere)
            yield return null;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.storyPieceUnlock);
        if (isLast)
            Tween.Value(0, 1, TimeOfWords, alpha => txtContent.Color = txtContent.Color with { A = alpha }).InRealTime().LinkTo(txtContent);
        Tween.Value(1, 0, 0.3f, alpha => cover.Alpha = alpha).InRealTime().LinkTo(cover).OnComplete(() =>
        {
            cover.Object.Active = false;
            newPiece.Stop();
        });
    }
}
