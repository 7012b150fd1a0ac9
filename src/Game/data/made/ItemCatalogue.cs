/*
 * Merges the item sheet, the equipment and the items derived from the roster's ships and drones
 * into one list, and supplies texts for part of them. WithTerms derives an item's terms from its
 * id, and Texts writes its keys from the same ids, so the two must change together. Soul stones
 * and ships point to shared or foreign terms instead, and equipment brings its own terms and texts
 * from EquipmentCatalogue.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/items.json: every item that is neither equipment nor belongs to a ship or a drone.</summary>
public sealed class ItemSheet : DataAsset
{
    public List<Line> items = [];

    public sealed class Line
    {
        /// <summary>
        /// Its enum name becomes the key of the texts, and its number the picture if no icon is
        /// given.
        /// </summary>
        public ItemInfo.ItemID id;
        public string name = "", about = "";

        /// <summary>Below assets/art/ui/icons; without one, the picture with the item's number.</summary>
        public string icon = "";

        public ItemInfo.BorderRarity border;

        /// <summary>What stands in place of {0} in the texts.</summary>
        public string value = "";

        /// <summary>Hours that an egg takes to hatch. Only eggs have them.</summary>
        public float? hatchHours;
    }
}

/// <summary>Puts the item catalogue together: the lines of the sheet, the equipment, and what every ship and drone brings along.</summary>
public sealed class ItemCatalogue : IAssetSource
{
    private const string Icons = "ui/icons/";

    private static ItemSheet Sheet => Assets.Load<ItemSheet>("items")!;

    /// <summary>
    /// Ships and drones whose own item is none are filtered out, or they would enter the list under
    /// the id none. Soul stones and shards are made for all of them.
    /// </summary>
    public object? Make(Type type, string path) => path != DOListItem.PATH_FILE ? null : new DOListItem
    {
        listItemData =
        [
            .. Sheet.items.Select(MakeItem),
            .. Roster.Instance.Ships.Select(MakeSoulStone),
            .. Roster.Instance.Ships.Where(ship => ShipItemOf(ship) != ItemInfo.ItemID.none).Select(MakeShip),
            .. Enumerable.Range(0, 26).Select(MakeLetter),
            .. EquipmentCatalogue.MakeItems(),
            .. Roster.Instance.Drones.Select(MakeShard),
            .. Roster.Instance.Drones.Where(drone => RewardOf(drone) != ItemInfo.ItemID.none).Select(MakeRewardDrone),
        ],
    };

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [DOListItem.PATH_FILE] : [];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder)
    {
        if (folder != "Item")
            yield break;
        foreach (var line in Sheet.items)
        {
            // The id prints as its enum name: an item "gold" gets the key "gold_Name", which
            // WithTerms asks for as "Item/gold_Name".
            yield return new($"{line.id}_Name", line.name);
            yield return new($"{line.id}_Description", line.about);
        }
        foreach (var drone in Roster.Instance.Drones)
        {
            var shard = ItemInfo.ItemIdFromPetType((IPetInfo.PetType)drone.Type);
            yield return new($"{shard}_Name", $"{drone.Name} Shard");
            yield return new($"{shard}_Description", $"Collect enough of them to build the drone {drone.Name}.");
            // Skips the same drones as Make does, which keeps a key "none_Name" out of the texts.
            if (RewardOf(drone) is var reward and not ItemInfo.ItemID.none)
            {
                yield return new($"{reward}_Name", drone.Name);
                yield return new($"{reward}_Description", $"The drone {drone.Name}, ready to fly.");
            }
        }
        // Covers the 26 letters that Make creates. The key is spelled out here but comes from the
        // enum name in MakeLetter, so both must read alike, as in "EventItemB".
        for (char letter = 'A'; letter <= 'Z'; letter++)
        {
            yield return new($"EventItem{letter}_Name", $"Letter {letter}");
            yield return new($"EventItem{letter}_Description", "Collect letters and spell the word of the event.");
        }
    }

    private static ItemInfo.ItemID RewardOf(RosterEntry drone) => ItemInfo.RewardItemOf((IPetInfo.PetType)drone.Type);

    /// <summary>
    /// The id must be set before the call, because both terms are built from it. The item is
    /// changed in place and returned.
    /// </summary>
    private static T WithTerms<T>(T item) where T : ItemInfo
    {
        item.nameTerm = $"Item/{item.id}_Name";
        item.descriptionTerm = $"Item/{item.id}_Description";
        return item;
    }

    private static ItemInfo MakeItem(ItemSheet.Line line)
    {
        // Hatching hours decide first, even for the id of an equipment egg. Zero hours still make
        // an egg; only a missing value does not. The time is stored in whole seconds, so 1.5 hours
        // become 5400 and fractions are cut off.
        var item = line.hatchHours is { } hours
            ? new EggInfo { hatchTime = (int)(hours * 3600), sprFull = Assets.Load<Picture>(Icons + IconOf(line)) }
            : ItemInfo.IsItemAnEquipmentEgg(line.id) ? new ChestInfo() : new ItemInfo();
        item.id = line.id;
        item.borderRarity = line.border;
        item.pathIcon = Icons + IconOf(line);
        item.FormatDescValue = line.value;
        return WithTerms(item);
    }

    /// <summary>
    /// Without an icon, an item of number 12 gets "items/12".
    /// </summary>
    private static string IconOf(ItemSheet.Line line) => line.icon != "" ? line.icon : $"items/{(int)line.id}";

    /// <summary>
    /// All soul stones share one name and one description, so they bypass WithTerms; the picture
    /// differs by element only.
    /// </summary>
    private static ItemInfo MakeSoulStone(RosterEntry ship) => new()
    {
        id = ItemInfo.ItemIdFromMountType((IMountInfo.MountType)ship.Type),
        nameTerm = "Item/SoulStone_Pombrel_General_Name",
        descriptionTerm = "Item/SoulStone_Pombrel_General_Desc",
        pathIcon = $"{Icons}soul-stone-{ship.Element}",
        borderRarity = ItemInfo.BorderRarity.Rare,
    };

    private static ItemInfo.ItemID ShipItemOf(RosterEntry ship) => ItemInfo.ShipItemOf((IMountInfo.MountType)ship.Type);

    /// <summary>
    /// Takes the ship's own name and description from the folder "MountInfo", which is why Texts
    /// has no lines for these items.
    /// </summary>
    private static ItemInfo MakeShip(RosterEntry ship) => new()
    {
        id = ShipItemOf(ship),
        nameTerm = $"MountInfo/{(IMountInfo.MountType)ship.Type}_Info_Name",
        descriptionTerm = $"MountInfo/{(IMountInfo.MountType)ship.Type}_Info_Description",
        pathIcon = $"{ship.Picture}-1@{ship.Element}",
        borderRarity = ItemInfo.BorderRarity.SuperRare,
    };

    /// <summary>
    /// Number 0 is A and number 2 is C, which relies on the letters having consecutive ids.
    /// </summary>
    private static ItemInfo MakeLetter(int number) => WithTerms(new ItemInfo { id = ItemInfo.ItemID.EventItemA + number, pathIcon = Icons + "letter-tile" });

    /// <summary>
    /// The icon is the same for all drones, so the border is what shows the rarity.
    /// </summary>
    private static ItemInfo MakeShard(RosterEntry drone) => WithTerms(new ItemInfo
    {
        id = ItemInfo.ItemIdFromPetType((IPetInfo.PetType)drone.Type),
        pathIcon = Icons + "drone-shard",
        borderRarity = BorderOf(drone),
    });

    private static ItemInfo MakeRewardDrone(RosterEntry drone) => WithTerms(new ItemInfo
    {
        id = RewardOf(drone),
        pathIcon = $"{drone.Picture}@{drone.Element}",
        borderRarity = BorderOf(drone),
    });

    /// <summary>
    /// The cases are tried from the top: 5 and above is SuperRare, 3 and 4 are Rare, and anything
    /// lower is Normal. Putting 3 first would swallow the higher ones.
    /// </summary>
    private static ItemInfo.BorderRarity BorderOf(RosterEntry drone) => drone.Rarity switch
    {
        >= 5 => ItemInfo.BorderRarity.SuperRare,
        >= 3 => ItemInfo.BorderRarity.Rare,
        _ => ItemInfo.BorderRarity.Normal,
    };
}
