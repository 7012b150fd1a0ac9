using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Makes the battle templates of all drones, "battle/drones/pip" for one: the common drone with that drawing, the gun of its
/// attack and the parts that say what it does besides. What is seen of it is a template of its own, "battle/drones/looks/pip",
/// for the screens. A file at such a path takes its place.
/// </summary>
public sealed class DroneModels : IAssetSource
{
    private const string Folder = "battle/drones/", Looks = Folder + "looks/";

    private static IEnumerable<RosterEntry> Drones => Roster.Instance.Drones;

    public static string PathOf(RosterEntry drone) => Folder + drone.Name.ToLowerInvariant();

    public static string LookOf(RosterEntry drone) => Looks + drone.Name.ToLowerInvariant();

    public object? Make(Type type, string path)
    {
        if (type != typeof(Template) || !path.StartsWith(Folder, StringComparison.Ordinal))
            return null;
        return path.StartsWith(Looks, StringComparison.Ordinal)
            ? Drones.FirstOrDefault(drone => LookOf(drone) == path) is { } seen ? MakeLook(seen) : null
            : Drones.FirstOrDefault(drone => PathOf(drone) == path) is { } entry ? Make(entry) : null;
    }

    private static DataNode MakeLook(RosterEntry entry) => new DataFields { ["extends"] = "battle/drones/look", ["children"] = [.. Seen(entry)] };

    private static IEnumerable<DataNode> Seen(RosterEntry entry) =>
    [
        new DataFields { ["name"] = "Figure", ["components"] = new DataFields { ["Figure"] = new DataFields { ["picture"] = $"{entry.Picture}@{entry.Element}" } } },
        new DataFields { ["name"] = "Jet", ["components"] = new DataFields { ["Sprite"] = new DataFields { ["palette"] = entry.Element.ToString() } } },
    ];

    private static DataNode Make(RosterEntry entry)
    {
        var attack = DroneCatalogue.AttackOf(entry);
        var controller = new DataFields { ["element"] = entry.Element.ToString(), ["easeOfBullets"] = attack.ease.ToString() };
        List<DataNode> children = [.. Seen(entry)];
        if (attack.gun != "")
        {
            controller["gunController"] = $"#Gun:{WeaponModels.KindOf(attack)}";
            children.Add(WeaponModels.MakeGun(attack, 0, "Gun"));
        }
        children.AddRange(attack.parts.Select(part => MakePart(Folder + "parts/" + part, attack.share)));
        return new DataFields
        {
            ["extends"] = "battle/drones/drone",
            ["components"] = new DataFields { ["IPetController"] = controller },
            ["children"] = [.. children],
        };
    }

    private static DataNode MakePart(string path, float share)
    {
        var part = new DataFields { ["name"] = path[(path.LastIndexOf('/') + 1)..], ["extends"] = path };
        if (share > 0)
            part["components"] = new DataFields { [Assets.Load<Template>(path)!.Get<DroneBehaviour>()!.GetType().Name] = new DataFields { ["share"] = share } };
        return part;
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(Template) ? Drones.SelectMany(drone => new[] { PathOf(drone), LookOf(drone) }) : [];
}
