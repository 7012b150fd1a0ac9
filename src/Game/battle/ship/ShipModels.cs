#nullable disable
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Makes the battle templates of all ships, "battle/ships/ashkite-2" for one: the common ship with the drawing, jets and
/// muzzles of that model. A file at such a path takes its place.
/// </summary>
public sealed class ShipModels : IAssetSource
{
    private const string Folder = "battle/ships/";

    public static string PathOf(RosterEntry ship, int step) => $"{Folder}{ship.Name.ToLowerInvariant()}-{step}";

    public object Make(Type type, string path)
    {
        if (type != typeof(Template) || !path.StartsWith(Folder, StringComparison.Ordinal))
            return null;
        foreach (var ship in Assets.Load<Roster>("roster").Ships)
        {
            for (int step = 1; step <= ship.Steps; step++)
            {
                if (PathOf(ship, step) == path)
                    return Make(ship, step);
            }
        }
        return null;
    }

    public IEnumerable<string> Paths(Type type) =>
        type != typeof(Template) ? [] : Assets.Load<Roster>("roster").Ships.SelectMany(ship => Enumerable.Range(1, ship.Steps).Select(step => PathOf(ship, step)));

    private static DataNode Make(RosterEntry ship, int step)
    {
        string picture = $"{ship.Picture}-{step}";
        Assets.Load<Picture>(picture);
        var drawings = World.Current.Find<PictureSource>();
        var muzzles = drawings.PointsOf(picture, "muzzles");
        var nose = muzzles.Count == 0 ? new Vector2(0, 0.4f) : new(0, muzzles.Max(muzzle => muzzle.Y));
        var jets = drawings.PointsOf(picture, "jets");
        DataNode colours = new DataFields { ["Sprite"] = new DataFields { ["palette"] = ship.Element.ToString() } };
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
                new DataFields
                {
                    ["name"] = "Look",
                    ["components"] = new DataFields
                    {
                        ["Figure"] = new DataFields { ["picture"] = $"{picture}@{ship.Element}" },
                        ["ShipLook"] = new DataFields { ["jets"] = [.. jets.Select((_, i) => $"#Look/Jet{i}")], ["rocks"] = ship.Rocks },
                    },
                    ["children"] =
                    [
                        .. jets.Select((jet, i) => new DataFields
                        {
                            ["name"] = $"Jet{i}", ["extends"] = "battle/ships/jet", ["at"] = jet,
                            ["components"] = colours, ["children"] = [new DataFields { ["name"] = "Glow", ["components"] = colours }],
                        }),
                    ],
                },
            ],
        };
    }
}
