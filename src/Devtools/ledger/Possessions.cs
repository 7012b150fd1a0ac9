namespace Cindertide.Devtools;

/// <summary>Everything that a player owns, counted, in the mail box too: the difference tells what a step has done.</summary>
public sealed class Possessions
{
    private readonly SortedDictionary<string, int> counts = new(StringComparer.Ordinal);

    /// <summary>Letters and eggs that the player has now: each holds something that is still to come.</summary>
    public static HashSet<string> Unopened =>
        [.. DataManager.Instance.mailBoxData.listMails.Select(NameOf), .. Nests.Where(nest => nest.Slot.status != EggStatus.Empty).Select(nest => nest.Name)];

    private static IEnumerable<(string Name, EggSlotData Slot)> Nests => DataManager.Instance.inventoryData.eggStoreData.slots.Select((slot, i) => ($"nest {i}", slot));

    /// <param name="opened">Letters and eggs that do not count: whoever opens one has less of them, but what they held.</param>
    public static Possessions Now(HashSet<string> opened)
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
        foreach (var reward in save.mailBoxData.listMails.Where(mail => mail.kind != MailDetail.MailType.VipDaily && !opened.Contains(NameOf(mail))).SelectMany(mail => mail.Rewards))
            all.Add(reward, 1);
        foreach (var nest in Nests.Where(nest => nest.Slot.status != EggStatus.Empty && !opened.Contains(nest.Name)))
            all.Add(nest.Slot.egg.ToString(), 1);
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

    private static string NameOf(MailDetail mail) => $"letter {mail.id}";

    /// <summary>Some things have two names, and some are counted where they lie.</summary>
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
            ItemInfo.ItemID.exp => save.playerData.exp + Enumerable.Range(1, save.playerData.level - 1).Sum(GameInformation.instance.GetExpForLevel),
            _ when ItemInfo.IsRewardPetItem(item) || ItemInfo.IsItemTimeEggChest(item) => 0,
            _ => Purse.Of(item),
        };
    }

    private void Add(WSRewardData thing, int times) => Add(thing.GetItemTypeStr, times * (thing.type == WSRewardData.RewardType.item ? thing.item.quantity : 1));

    private void Add(string name, int count) => counts[name] = counts.GetValueOrDefault(name) + count;
}
