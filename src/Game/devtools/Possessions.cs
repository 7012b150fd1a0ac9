using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Everything that a player owns, counted, in the mail box too: the difference tells what a step has done.</summary>
public sealed class Possessions
{
    private readonly SortedDictionary<string, int> counts = new(StringComparer.Ordinal);

    /// <param name="isOld">Letters that were there before: claiming one brings what it holds.</param>
    public static Possessions Now(Func<MailDetail, bool>? isOld = null)
    {
        var save = DataManager.Instance;
        var all = new Possessions();
        foreach (var item in DOListItem.Instance.ListItemData)
            all.Add(item.id.ToString(), CountOf(item.id));
        foreach (var drone in save.petData.listPetDetail)
            all.Add(drone.petType.ToString(), 1);
        foreach (var piece in save.inventoryData.equipments)
            all.Add(piece.infoId.ToString(), 1);
        foreach (var ship in save.mountData.listMountDetail.Where(ship => ship.hasSummoned))
            all.Add(ship.mountType.ToString(), 1);
        // What a VIP level sends is no part of any deal.
        foreach (var reward in save.mailBoxData.listMails.Where(mail => mail.kind != MailDetail.MailType.VipDaily && isOld?.Invoke(mail) != true).SelectMany(mail => mail.Rewards))
            all.Add(reward, 1);
        return all;
    }

    public Possessions With(IEnumerable<WSRewardData> things, int times)
    {
        var sum = new Possessions();
        foreach (var (name, count) in counts)
            sum.Add(name, count);
        foreach (var thing in things)
            sum.Add(thing, times);
        return sum;
    }

    /// <summary>"gold -30, Pet_03 +1"; nothing for the same.</summary>
    public string Since(Possessions before) => string.Join(", ", counts.Keys.Union(before.counts.Keys)
        .Select(name => (Name: name, Change: counts.GetValueOrDefault(name) - before.counts.GetValueOrDefault(name)))
        .Where(line => line.Change != 0).Select(line => FormattableString.Invariant($"{line.Name} {line.Change:+#;-#}")));

    /// <summary>Some items do not lie in the purse.</summary>
    private static int CountOf(ItemInfo.ItemID item)
    {
        var save = DataManager.Instance;
        return item switch
        {
            // The same purse under another name.
            ItemInfo.ItemID.goldCollected or ItemInfo.ItemID.diamondCollected or ItemInfo.ItemID.originalMountSoulStone => 0,
            not ItemInfo.ItemID.GenericShipPart when ItemInfo.ItemTypeForId(item) == ItemType.MountSoulStone && ItemInfo.ItemIdFromMountType(ItemInfo.MountTypeFromItemId(item)) != item => 0,
            // A VIP level fills the tank by what it adds to it.
            ItemInfo.ItemID.stamina => Purse.Of(item) - VipData.Bonus.staminaLimitBonus,
            ItemInfo.ItemID.vipPoint => save.playerData.vipData.vipPoint,
            ItemInfo.ItemID.SeasonPoint => save.playerData.seasonPassData.TotalPoints,
            ItemInfo.ItemID.battlePass => save.playerData.seasonPassData.paid ? 1 : 0,
            _ when ItemInfo.IsItemAPerk(item) => save.playerData.HasPerk(item) ? 1 : 0,
            _ when ItemInfo.IsItemTimeEggChest(item) => save.inventoryData.eggStoreData.slots.Count(slot => slot.status != EggStatus.Empty && slot.egg == item),
            _ => Purse.Of(item),
        };
    }

    private void Add(WSRewardData thing, int times) => Add(thing.GetItemTypeStr, times * (thing.type == WSRewardData.RewardType.item ? thing.item.quantity : 1));

    private void Add(string name, int count) => counts[name] = counts.GetValueOrDefault(name) + count;
}
