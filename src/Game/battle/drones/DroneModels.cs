#nullable disable
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Makes the battle templates of all drones, "battle/drones/pip" for one: the common drone with that drawing, the gun of its
/// attack and the parts that say what it does besides. A file at such a path takes its place.
/// </summary>
public sealed class DroneModels : IAssetSource
{
    private const string Folder = "battle/drones/";

    private static IEnumerable<RosterEntry> Drones => Assets.Load<Roster>("roster").Drones;

    public object Make(Type type, string path)
    {
        if (type != typeof(Template) || !path.StartsWith(Folder, StringComparison.Ordinal) || Drones.FirstOrDefault(drone => PathOf(drone) == path) is not { } entry)
            return null;
        var attack = DroneCatalogue.AttackOf(entry);
        var controller = new DataFields { ["element"] = entry.Element.ToString(), ["easeOfBullets"] = attack.ease.ToString() };
        List<DataNode> children =
        [
            new DataFields { ["name"] = "Figure", ["components"] = new DataFields { ["Figure"] = new DataFields { ["picture"] = $"{entry.Picture}@{entry.Element}" } } },
            new DataFields { ["name"] = "Jet", ["components"] = new DataFields { ["Sprite"] = new DataFields { ["palette"] = entry.Element.ToString() } } },
        ];
        if (attack.gun != "")
        {
            controller["gunController"] = $"#Gun:{WeaponModels.KindOf(attack)}";
            children.Add(WeaponModels.MakeGun(attack, 0, "Gun"));
        }
        children.AddRange(attack.parts.Select(part => MakePart(Folder + "parts/" + part, attack.share)));
        return (DataNode)new DataFields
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
            part["components"] = new DataFields { [Assets.Load<Template>(path).Get<DroneBehaviour>().GetType().Name] = new DataFields { ["share"] = share } };
        return part;
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(Template) ? Drones.Select(PathOf) : [];

    private static string PathOf(RosterEntry drone) => Folder + drone.Name.ToLowerInvariant();
}
