namespace Cindertide.Game;

/// <summary>What the shop remembers.</summary>
public partial class ShopData : IHomeFeature
{
    /// <summary>Chapters whose pack the player has had.</summary>
    public List<int> boughtChapterPack = [];

    public bool BoughtChapterPack(int chapter) => boughtChapterPack.Contains(chapter);

    public void AddBoughtChapterPack(int chapter)
    {
        if (!BoughtChapterPack(chapter))
            boughtChapterPack.Add(chapter);
    }

    public void InitData(Random randomizer)
    {
        dailyShopV2 = new() { refreshTimeLeft = Table.refreshFreeTimeLeft };
        Restock(randomizer);
        ValidateGuarantee();
    }

    public void ValidateData()
    {
        GameInformation.instance.shopInfo.SyncRemoteConfig();
        ValidateToday();
        ValidateGuarantee();
    }

    public void CheckAndFixDateTimeBug() => dailyShopV2.CheckAndFixDateTimeBug();
}
