namespace Cindertide.Game;

/// <summary>What the shop remembers. Its chests keep their guarantees; there are no daily goods yet.</summary>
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

    public void InitData(Random randomizer) => ValidateGuarantee();

    public void ValidateData()
    {
        ValidateGuarantee();
        GameInformation.instance.shopInfo.SyncRemoteConfig();
    }

    public void CheckAndFixDateTimeBug()
    {
    }
}
