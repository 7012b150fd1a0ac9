using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Packs side by side, one in view: a drag and the arrows turn the pages, and outside of a list the wheel of the mouse.</summary>
public sealed class PackPages : Component
{
    /// <summary>Told the place of the pack in view, when the player has come to it.</summary>
    public Action<int>? Looked;

    /// <summary>What the arrow wears that leads to the pack of that place.</summary>
    public Func<int, NoticeBadgeType>? MarkOf;

    private PageSnap pages;
    private SceneObject content;
    private Template packPrefab;
    private List<PackCardUi> packs = [];

    /// <summary>The page before the packs.</summary>
    private SceneObject? firstPage;

    private SceneObject dotHolder;
    private Template dotPrefab;
    private List<Image> dots = [];
    private Button btnPrevious, btnNext;

    private int Others => firstPage is { Active: true } ? 1 : 0;

    /// <summary>The player stays at the page where he is, if it is still there.</summary>
    public void Show(IReadOnlyList<PackCard> cards, Action<List<WSRewardData>?> whenTaken)
    {
        packs.Show(cards.Count, packPrefab, content, (page, i) => page.Load(cards[i], whenTaken));
        content.Frame!.RebuildNow();
        pages.Show(pages.Page, atOnce: true);
        dots.Show(cards.Count + Others is > 1 and var count ? count : 0, dotPrefab, dotHolder, (_, _) => { });
        ShowPlace(pages.Page);
    }

    /// <inheritdoc cref="TemplateRows.Making"/>
    public IEnumerable<Action> Making(int count) => packs.Making(count, packPrefab, content);

    protected override void OnCreated()
    {
        pages.PageChanged = ShowPlace;
        btnPrevious.Click = () => pages.Show(pages.Page - 1);
        btnNext.Click = () => pages.Show(pages.Page + 1);
    }

    private void ShowPlace(int page)
    {
        for (int i = 0; i < dots.Count; i++)
            dots[i].Picture = Assets.Load<Picture>(i == page ? "ui/marks/stone-lit" : "ui/marks/stone");
        // The keys stay on the page in view; the arrows lead on.
        foreach (var (shown, i) in content.Children.Where(child => child.Active).Select((child, i) => (child, i)).ToList())
            shown.GetOrAdd<CanvasGroup>().TakesTouches = i == page;
        btnPrevious.Object.Active = page > 0;
        btnNext.Object.Active = page < pages.PageCount - 1;
        // A shop that is made ready behind home shows it to nobody.
        if (Object.ActiveInScene)
            Looked?.Invoke(page - Others);
        if (MarkOf != null)
        {
            var marks = Enumerable.Range(page - Others + 1, Math.Max(pages.PageCount - 1 - page, 0)).Select(MarkOf);
            Object.GetOrAdd<NoticeBadgeManager>().Mark(btnNext.Object.Frame!, marks.FirstOrDefault(static mark => mark != NoticeBadgeType.None, NoticeBadgeType.None));
        }
    }
}
