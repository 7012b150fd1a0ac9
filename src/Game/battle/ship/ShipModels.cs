using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Makes the battle templates of all ships, "battle/ships/ashkite-2" for one: the common ship with the drawing, jets and
/// muzzles of that model. What is seen of it is a template of its own, "battle/ships/looks/ashkite-2", for the screens. A
/// file at such a path takes its place.
/// </summary>
public sealed class ShipModels : IAssetSource
{
    private const string Folder = "battle/ships/", Looks = Folder + "looks/";

    public static string PathOf(RosterEntry ship, int step) => Folder + NameOf(ship, step);

    public static string LookOf(RosterEntry ship, int step) => Looks + NameOf(ship, step);

    public object? Make(Type type, string path)
    {
        if (type != typeof(Template) || !path.StartsWith(Folder, StringComparison.Ordinal))
            return null;
        foreach (var ship in Roster.Instance.Ships)
        {
            for (int step = 1; step <= ship.Steps; step++)
            {
                if (PathOf(ship, step) == path)
                    return Make(ship, step);
                if (LookOf(ship, step) == path)
                    return MakeLook(ship, step);
            }
        }
        return null;
    }

    public IEnumerable<string> Paths(Type type) =>
        type != typeof(Template) ? [] : Roster.Instance.Ships.SelectMany(ship => Enumerable.Range(1, ship.Steps).SelectMany(step => new[] { PathOf(ship, step), LookOf(ship, step) }));

    private static string NameOf(RosterEntry ship, int step) => $"{ship.Name.ToLowerInvariant()}-{step}";

    private static DataNode Make(RosterEntry ship, int step)
    {
        string picture = $"{ship.Picture}-{step}";
        Assets.Load<Picture>(picture);
        var drawings = World.Current.Find<PictureSource>();
        var muzzles = drawings!.PointsOf(picture, "muzzles");
        var nose = muzzles.Count == 0 ? new Vector2(0, 0.4f) : new(0, muzzles.Max(muzzle => muzzle.Y));
        return new DataFields
        {
            ["extends"] = "battle/ships/ship",
            ["components"] = new DataFields
            {
                ["IMountController"] = new DataFields { ["element"] = ship.Element.ToString(), ["model"] = step, ["listGunPrefab"] = [.. ShipGuns.Of(ship.Name)] },
            },
            ["children"] =
            [
                new DataFields { ["name"] = "Nose", ["at"] = nose },
                new DataFields { ["name"] = "Look", ["extends"] = LookOf(ship, step) },
            ],
        };
    }

    private static DataNode MakeLook(RosterEntry ship, int step)
    {
        string picture = $"{ship.Picture}-{step}";
        Assets.Load<Picture>(picture);
        var jets = World.Current.Find<PictureSource>()!.PointsOf(picture, "jets");
        DataNode colours = new DataFields { ["Sprite"] = new DataFields { ["palette"] = ship.Element.ToString() } };
        return new DataFields
        {
            ["extends"] = "battle/ships/look",
            ["components"] = new DataFields
            {
                ["Figure"] = new DataFields { ["picture"] = $"{picture}@{ship.Element}" },
                ["ShipLook"] = new DataFields { ["jets"] = [.. jets.Select((_, i) => $"#Jet{i}")], ["rocks"] = ship.Rocks },
            },
            ["children"] =
            [
                .. jets.Select((jet, i) => new DataFields
                {
                    ["name"] = $"Jet{i}", ["extends"] = "battle/ships/jet", ["at"] = jet,
                    ["components"] = colours, ["children"] = [new DataFields { ["name"] = "Glow", ["components"] = colours }],
                }),
            ],
        };
    }
}
