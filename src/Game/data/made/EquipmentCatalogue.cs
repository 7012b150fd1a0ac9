/*
 * Builds equipment pieces, set bonuses and stat descriptions from one sheet, with the texts for
 * them. The pieces reach the game through ItemCatalogue, which calls MakeItems, while sets and
 * stat descriptions are served by path through Make. A piece has no id in the sheet: its id and
 * picture follow from its place in its list. Pieces and sets both get their stats from MakeStat,
 * which looks up the range by stat id.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/equipment.json.</summary>
public sealed class EquipmentSheet : DataAsset
{
    /// <summary>The range of each stat's value and what it is called.</summary>
    public List<Stat> stats = [];

    /// <summary>Stats that the pieces can have besides their main one.</summary>
    public Dictionary<string, List<EquipmentItemStatId>> pools = [];

    /// <summary>The pieces in the order of their pictures.</summary>
    public List<Piece> weapons = [], clothes = [], jewelry = [];

    public List<Set> sets = [];

    public sealed class Stat
    {
        /// <summary>
        /// MakeStat takes the range from the first line with this id.
        /// </summary>
        public EquipmentItemStatId id;
        public float min, max;

        /// <summary>Below ui/icons.</summary>
        public string icon = "";

        /// <summary>With a place {0} for the value.</summary>
        public string text = "";
    }

    public sealed class Piece
    {
        public string name = "", about = "";

        /// <summary>
        /// A key of the sheet's pools. MakeItems leaves the piece out if there is no such pool.
        /// </summary>
        public string pool = "";

        /// <summary>Worth twice the usual range.</summary>
        public EquipmentItemStatId main;
    }

    public sealed class Set
    {
        /// <summary>
        /// The id becomes part of the term "Item/Set_{id}_Name", under which Texts files the name.
        /// </summary>
        public string id = "", name = "";
        public ICharacterController.Element element;
        /// <summary>
        /// Item ids as numbers, not places in the lists of pieces. Reordering those lists therefore
        /// changes which pieces a set means.
        /// </summary>
        public List<int> pieces = [];

        /// <summary>Raise it when the bonus changes: who wears the set gets the new one.</summary>
        public int version = 1;

        /// <summary>The stat and the pieces that it needs.</summary>
        public Dictionary<EquipmentItemStatId, int> bonus = [];
    }
}

/// <summary>Makes the equipment of the item catalogue, its sets and the descriptions of its stats.</summary>
public sealed class EquipmentCatalogue : IAssetSource
{
    private const string StatPath = "DataObject/Equipment/EquipmentStatInfo";
    private const string TermFolder = "EquipmentStat";

    private static EquipmentSheet Sheet => Assets.Load<EquipmentSheet>("equipment")!;

    /// <summary>All pieces with their item id and the name of their picture.</summary>
    private static IEnumerable<(ItemInfo.ItemID Id, string Picture, EquipmentSheet.Piece Piece)> Pieces =>
    [
        .. Sheet.weapons.Select((piece, i) => (ItemInfo.ItemID.Equipment_Weapon_00 + i, $"weapon-{i + 1:00}", piece)),
        .. Sheet.clothes.Select((piece, i) => (ItemInfo.ItemID.Equipment_Clothes_00 + i, $"clothes-{i + 1:00}", piece)),
        .. Sheet.jewelry.Select((piece, i) => (ItemInfo.ItemID.Equipment_Jewelry_00 + i, $"jewel-{i + 1:00}", piece)),
    ];

    /// <summary>
    /// Runs only as the result is enumerated, so errors in the sheet are logged then, and again on
    /// another pass.
    /// </summary>
    public static IEnumerable<EquipmentInfo> MakeItems()
    {
        // Holds plain numbers as the sets do, hence the cast of the id to int further down.
        var inSets = Sheet.sets.SelectMany(set => set.pieces).ToHashSet();
        foreach (var (id, picture, piece) in Pieces)
        {
            // Skipping a piece does not shift the ids of those after it, because Pieces has
            // numbered them already. Its texts are still handed out.
            if (!Sheet.pools.TryGetValue(piece.pool, out var pool))
            {
                World.Current.Log.Error($"equipment.json: {piece.name} has a pool \"{piece.pool}\" that does not exist");
                continue;
            }
            var main = MakeStat(piece.main);
            // A usual range of 10 to 20 becomes 20 to 40. MakeStat returns a new object on each
            // call, so neither the sheet nor the same stat as a secondary one on other pieces is
            // doubled.
            main.rdValue = new(main.rdValue.min * 2, main.rdValue.max * 2);
            // The main stat is taken out of the pool, so that a piece does not offer it a second
            // time among its secondary ones.
            yield return new()
            {
                id = id,
                pathIcon = "ui/icons/equipment/" + picture,
                nameTerm = $"Item/{id}_Name",
                descriptionTerm = $"Item/{id}_Description",
                primaryStat = main,
                poolSecondaryStats = [.. pool.Where(stat => stat != piece.main).Select(stat => MakeStat(stat))],
                isSetEquipment = inSets.Contains((int)id),
            };
        }
    }

    /// <summary>
    /// Only the path decides; the requested type is not looked at. Any other path gives null.
    /// </summary>
    public object? Make(Type type, string path) => path switch
    {
        DOListEquipmentSetBonus.PATH_FILE => new DOListEquipmentSetBonus { ListDefines = [.. Sheet.sets.Select(MakeSet)] },
        StatPath => new EquipmentStatDescription
        {
            statDescriptions = [.. Sheet.stats.Select(stat => new StatDescription { statId = stat.id, descriptionTerm = $"{TermFolder}/{stat.id}", iconPath = "ui/icons/" + stat.icon })],
        },
        _ => null,
    };

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [DOListEquipmentSetBonus.PATH_FILE, StatPath] : [];

    /// <summary>
    /// The keys lack the folder, which the terms put in front: "Item" and "Set_x_Name" here answer
    /// "Item/Set_x_Name" in MakeSet. ItemCatalogue gives texts for the folder "Item" as well, so
    /// keys must not clash with its own.
    /// </summary>
    public IEnumerable<KeyValuePair<string, string>> Texts(string folder) => folder switch
    {
        TermFolder => Sheet.stats.Select(stat => new KeyValuePair<string, string>(stat.id.ToString(), stat.text)),
        "Item" => Pieces.SelectMany(entry => new KeyValuePair<string, string>[]
        {
            new($"{entry.Id}_Name", entry.Piece.name),
            new($"{entry.Id}_Description", entry.Piece.about),
        }).Concat(Sheet.sets.Select(set => new KeyValuePair<string, string>($"Set_{set.id}_Name", set.name))),
        _ => [],
    };

    /// <summary>
    /// The number of pieces is what a set bonus requires; stats of a single piece leave it at 0.
    /// </summary>
    private static EquipmentItemStatInfo MakeStat(EquipmentItemStatId id, int pieces = 0)
    {
        var line = Sheet.stats.Find(stat => stat.id == id);
        // A stat without a line is logged but still made, with a range of 0 to 0, so the piece or
        // set stays in the catalogue.
        if (line == null)
            World.Current.Log.Error($"equipment.json: the list of stats lacks {id}");
        return new() { id = id, rdValue = new(line?.min ?? 0, line?.max ?? 0), numSetReq = pieces };
    }

    private static SetBonusInfo MakeSet(EquipmentSheet.Set set) => new()
    {
        ID = set.id,
        nameTerm = $"Item/Set_{set.id}_Name",
        Version = set.version,
        ElementRequired = set.element,
        EquipmentRequired = [.. set.pieces.Select(piece => (ItemInfo.ItemID)piece)],
        bonusStats = [.. set.bonus.Select(bonus => MakeStat(bonus.Key, bonus.Value))],
    };
}
