namespace Cindertide.Game;

/// <summary>The packs of the chapters, one for each that is won. They stay until they are taken.</summary>
public sealed class ChapterPackShopController : ShopTabController
{
    private PackPages pages;

    private static ShopData Save => DataManager.Instance.shopData;

    public override bool Exists => Save.GetCurrentChapterPacks().Count > 0;

    public override IEnumerable<Action> Preparation => pages.Making(Save.GetCurrentChapterPacks().Count);

    public override void RefreshList() => Show(pages, Save.GetCurrentChapterPacks(), _ => Shop.RefreshList());

    /// <summary>Wherever they are shown: who looks at a pack knows it.</summary>
    public static void Show(PackPages pages, List<ChapterPackInfo> packs, Action<List<WSRewardData>?> whenTaken)
    {
        pages.Looked = place => Save.LookAtChapterPack(packs[place]);
        pages.MarkOf = place => packs[place].chapter > Save.lastSawChapterPack ? NoticeBadgeType.Green : NoticeBadgeType.None;
        pages.Show([.. packs.Select(PackCard.Of).OfType<PackCard>()], whenTaken);
    }
}
