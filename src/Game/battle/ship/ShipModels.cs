using System.Numerics;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/battle/ships.json.</summary>
public sealed class ShipModelSheet : DataAsset
{
    public const string Path = "battle/ships";

    /// <summary>The three guns of a ship, by the kind that ships.json gives it.</summary>
    public Dictionary<string, List<string>> guns = [];
}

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

    private static string Make(RosterEntry ship, int step)
    {
        string picture = $"{ship.Picture}-{step}";
        Assets.Load<Picture>(picture);
        var drawings = World.Current.Find<PictureSource>();
        var muzzles = drawings.PointsOf(picture, "muzzles");
        var nose = muzzles.Count == 0 ? new Vector2(0, 0.4f) : new(0, muzzles.Max(muzzle => muzzle.Y));
        var jets = drawings.PointsOf(picture, "jets");
        var look = new StringBuilder();
        for (int i = 0; i < jets.Count; i++)
        {
            look.Append(FormattableString.Invariant($$"""
                {
                  "name": "Jet{{i}}", "extends": "battle/ships/jet", "at": [{{jets[i].X}}, {{jets[i].Y}}],
                  "components": { "Sprite": { "palette": "{{ship.Element}}" } },
                  "children": [{ "name": "Glow", "components": { "Sprite": { "palette": "{{ship.Element}}" } } }]
                },
                """));
        }
        string flames = string.Join(", ", Enumerable.Range(0, jets.Count).Select(i => $"\"#Look/Jet{i}\""));
        string guns = string.Join(", ", GunsOf(ship).Select(gun => $"\"{gun}\""));
        return FormattableString.Invariant($$"""
            {
              "extends": "battle/ships/ship",
              "components": { "IMountController": { "element": "{{ship.Element}}", "listGunPrefab": [{{guns}}] } },
              "children": [
                { "name": "Nose", "at": [{{nose.X}}, {{nose.Y}}] },
                {
                  "name": "Look",
                  "components": { "Figure": { "picture": "{{picture}}@{{ship.Element}}" }, "ShipLook": { "jets": [{{flames}}] } },
                  "children": [{{look}}]
                }
              ]
            }
            """);
    }

    private static List<string> GunsOf(RosterEntry ship)
    {
        string kind = Assets.Load<ShipSheet>("ships").ships.Find(line => (int)line.type == ship.Type)?.gun ?? "";
        return Assets.Load<ShipModelSheet>(ShipModelSheet.Path).guns.GetValueOrDefault(kind, []);
    }
}
