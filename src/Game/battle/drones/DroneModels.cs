using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Makes the battle templates of all drones, "battle/drones/pip" for one: the common drone with that drawing and the gun of
/// its attack. A file at such a path takes its place.
/// </summary>
public sealed class DroneModels : IAssetSource
{
    private const string Folder = "battle/drones/";

    private static IEnumerable<RosterEntry> Drones => Assets.Load<Roster>("roster").Drones;

    public object Make(Type type, string path)
    {
        if (type != typeof(Template) || !path.StartsWith(Folder, StringComparison.Ordinal) || Drones.FirstOrDefault(drone => PathOf(drone) == path) is not { } entry)
            return null;
        string gun = DOListPet.Instance.GetPetInfo((IPetInfo.PetType)entry.Type).basicAttackInfo.pathGunPrefab;
        string class_ = Assets.Load<Template>(gun)?.Get<IGunController>()?.GetType().Name ?? nameof(GunNormalController);
        return (DataNode)new DataFields
        {
            ["extends"] = "battle/drones/drone",
            ["components"] = new DataFields
            {
                ["IPetController"] = new DataFields { ["element"] = entry.Element.ToString(), ["gunController"] = $"#Gun:{class_}" },
            },
            ["children"] =
            [
                new DataFields { ["name"] = "Figure", ["components"] = new DataFields { ["Figure"] = new DataFields { ["picture"] = $"{entry.Picture}@{entry.Element}" } } },
                new DataFields { ["name"] = "Gun", ["extends"] = gun, ["at"] = new Vector2(0, 0.2f) },
                new DataFields { ["name"] = "Jet", ["components"] = new DataFields { ["Sprite"] = new DataFields { ["palette"] = entry.Element.ToString() } } },
            ],
        };
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(Template) ? Drones.Select(PathOf) : [];

    private static string PathOf(RosterEntry drone) => Folder + drone.Name.ToLowerInvariant();
}
