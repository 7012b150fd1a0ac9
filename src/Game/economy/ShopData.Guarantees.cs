namespace Cindertide.Game;

public partial class ShopData
{
    public List<ChestGuaranteeByStarData> chestGuaranteeByStarDatas = [];

    public List<ChestGuaranteeByStarData> GetGuaranteeData(ItemInfo.ItemID chestId) => chestGuaranteeByStarDatas.FindAll(entry => entry.itemID == chestId);

    /// <summary>Takes over what the operators guarantee. Openings that were counted stay counted.</summary>
    public void ValidateGuarantee()
    {
        chestGuaranteeByStarDatas ??= [];
        foreach (var rule in RemoteTables.Read<List<ChestGuaranteeByStarData>>(FirebaseRemoteConfigKey.kShopChestGuaranteeByStar, []))
        {
            var held = chestGuaranteeByStarDatas.Find(entry => entry.itemID == rule.itemID && entry.star == rule.star && entry.rarity == rule.rarity);
            if (held == null)
                chestGuaranteeByStarDatas.Add(rule);
            else
                held.openNeed = rule.openNeed;
        }
    }
}
