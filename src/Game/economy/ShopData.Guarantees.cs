using Cindertide.Engine;

namespace Cindertide.Game;

public partial class ShopData
{
    public List<ChestGuaranteeByStarData> chestGuaranteeByStarDatas = [];

    /// <summary>What the operators have once said stays here, slips too: one that cannot be kept would let nobody open the egg any more.</summary>
    public List<ChestGuaranteeByStarData> GetGuaranteeData(ItemInfo.ItemID chestId) => chestGuaranteeByStarDatas.FindAll(entry => entry.itemID == chestId && entry.CanBeKept);

    /// <summary>Takes over what the operators guarantee. Openings that were counted stay counted.</summary>
    public void ValidateGuarantee()
    {
        chestGuaranteeByStarDatas ??= [];
        // Rules of former days are in the save.
        chestGuaranteeByStarDatas.ForEach(static held => held.KeepWithinStars());
        var rules = RemoteTables.Read<List<ChestGuaranteeByStarData>>(FirebaseRemoteConfigKey.kShopChestGuaranteeByStar, []);
        foreach (var rule in rules)
        {
            int named = rule.star;
            rule.KeepWithinStars();
            if (rule.star != named)
                World.Current.Log.Error($"{FirebaseRemoteConfigKey.kShopChestGuaranteeByStar}: {rule.itemID} cannot have {named} stars, {rule.star} count");
            // A chest of soul stones has one guarantee. Another grade of ships takes over what was counted.
            if (rule.rarity > 0 && chestGuaranteeByStarDatas.Find(entry => entry.itemID == rule.itemID
                && !rules.Exists(other => other.itemID == entry.itemID && other.rarity == entry.rarity)) is { } former)
                former.rarity = rule.rarity;
            var held = chestGuaranteeByStarDatas.Find(entry => entry.itemID == rule.itemID && entry.star == rule.star && entry.rarity == rule.rarity);
            if (held == null)
                chestGuaranteeByStarDatas.Add(rule);
            else
                held.openNeed = rule.openNeed;
        }
    }
}
