using System.Globalization;
using System.Numerics;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The author's lines of assets/data/battle/formations.json: how monsters come, and which kinds come how. Places and ways
/// are in units from the middle of the view, which is 5.76 wide and 10.24 high.
/// </summary>
public sealed class FormationSheet : DataAsset
{
    public const string Path = "battle/formations";

    public Dictionary<string, Formation> formations = [];

    /// <summary>By the name of the monster's template.</summary>
    public Dictionary<string, Kind> kinds = [];

    public sealed class Formation
    {
        public List<Squad> squads = [];

        /// <summary>Seconds until those who are left go away; 0 is never.</summary>
        public float stay = 14;

        /// <summary>It wants the field for itself.</summary>
        public bool alone = true;
    }

    /// <summary>Monsters that come one after another in the same way.</summary>
    public sealed class Squad
    {
        /// <summary>One for each monster. Empty for those that only pass.</summary>
        public List<Vector2> places = [];

        /// <summary>How many pass.</summary>
        public int count;

        public float start;

        /// <summary>Seconds from one to the next.</summary>
        public float every = 0.2f;

        /// <summary>The way to the places; all fly it side by side.</summary>
        public List<Vector2> enter = [];

        /// <summary>What they do there, to and fro, from their own place.</summary>
        public List<Vector2> sway = [];

        /// <summary>From outside to outside; then they are gone.</summary>
        public List<Vector2> pass = [];

        /// <summary>The same again from the other side.</summary>
        public bool mirrored;

        /// <summary>Units a second at full speed; 0 is what such squads usually have.</summary>
        public float speed;

        /// <summary>Another monster than the formation's.</summary>
        public string monster = "";
    }

    public sealed class Kind
    {
        /// <summary>How much of a wave's room one of them takes.</summary>
        public float weight = 0.3f;

        public List<string> comes = [];

        /// <summary>Templates that take turns, where it has more than one face.</summary>
        public List<string> faces = [];
    }
}

/// <summary>
/// Makes every wave of monsters, "battle/waves/pincer-capnut" for one, from a formation and a kind, and the list of waves of
/// each kind, "battle/kinds/capnut". A file at such a path takes its place.
/// </summary>
public sealed class WaveFormations : IAssetSource
{
    private const string WaveFolder = "battle/waves/";
    private const string KindFolder = "battle/kinds/";

    // Units a second at full speed.
    private const float EnterSpeed = 4.5f;
    private const float PassSpeed = 3.2f;

    /// <summary>They hurry to their places and take their time there.</summary>
    private const float SwayFactor = 0.3f;

    private static FormationSheet Sheet => Assets.Load<FormationSheet>(FormationSheet.Path);

    public object Make(Type type, string path)
    {
        if (type == typeof(Template) && path.StartsWith(WaveFolder, StringComparison.Ordinal) && path[WaveFolder.Length..].Split('-', 2) is [var shape, var kind]
            && Sheet.formations.TryGetValue(shape, out var formation) && Sheet.kinds.TryGetValue(kind, out var line))
            return MakeWave(formation, line.faces.Count > 0 ? line.faces : [kind]);
        return path.StartsWith(KindFolder, StringComparison.Ordinal) && Sheet.kinds.TryGetValue(path[KindFolder.Length..], out var listed)
            ? MakeKind(path[KindFolder.Length..], listed) : null;
    }

    public IEnumerable<string> Paths(Type type) =>
        type == typeof(Template) ? Sheet.kinds.SelectMany(kind => kind.Value.comes.Select(shape => $"{WaveFolder}{shape}-{kind.Key}"))
        : type == typeof(DataAsset) ? Sheet.kinds.Keys.Select(kind => KindFolder + kind) : [];

    private static MonsterTypeInfo MakeKind(string name, FormationSheet.Kind line) => new()
    {
        typeEnemy = Assets.Load<Template>($"battle/monsters/{name}")?.Get<IEnemyController>()?.typeEnemy ?? default,
        listWavePatternInfo = line.comes.ConvertAll(shape => new WavePatternInfo
        {
            wavePatternPath = $"{WaveFolder}{shape}-{name}",
            wavePatternWeight = line.weight * Sheet.formations[shape].squads.Sum(squad => Math.Max(squad.places.Count, squad.count) * (squad.mirrored ? 2 : 1)),
            PreventWaveOverlap = Sheet.formations[shape].alone,
        }),
    };

    private static string MakeWave(FormationSheet.Formation formation, List<string> faces)
    {
        var parts = new StringBuilder();
        var names = new List<string>();
        int number = 0;
        foreach (var squad in formation.squads)
        {
            AddSquad(squad, 1);
            if (squad.mirrored)
                AddSquad(squad, -1);
        }
        return FormattableString.Invariant($$"""
            {
              "components": {
                "WaveController": { "retreatTime": {{formation.stay}}, "PreventWaveOverlap": {{(formation.alone ? "true" : "false")}}, "monsters": [{{string.Join(", ", names)}}] }
              },
              "children": [{{parts}}]
            }
            """);

        void AddSquad(FormationSheet.Squad squad, int side)
        {
            string ways = $"Ways{number++}";
            bool passes = squad.pass.Count > 0;
            parts.Append(FormattableString.Invariant($$"""
                {
                  "name": "{{ways}}",
                  "children": [{{Way("Enter", squad.enter)}}{{Way("Sway", squad.sway, SwayFactor)}}{{Way("Pass", squad.pass)}}]
                },
                """));
            int count = Math.Max(squad.places.Count, squad.count);
            for (int i = 0; i < count; i++)
            {
                string member = $"Member{names.Count}";
                string monster = squad.monster != "" ? squad.monster : faces[names.Count % faces.Count];
                // Those that pass without places of their own follow each other on the same line.
                var place = squad.places.Count > 0 ? squad.places[i] : squad.pass[0];
                names.Add($"\"#{member}:WaveContainer\"");
                parts.Append(FormattableString.Invariant($$"""
                    {
                      "name": "{{member}}", "at": [{{place.X * side}}, {{place.Y}}],
                      "components": {
                        "WaveContainer": {
                          "defaultPrefab": "battle/monsters/{{monster}}", "time": {{squad.start + squad.every * i}},
                          "route": {
                            {{Link("introPath", "Enter", squad.enter)}}{{Link("idlePath", "Sway", squad.sway)}}{{Link("movePath", "Pass", squad.pass)}}
                            "isRelativeMove": true, "destroyMonsterWhenFinished": {{(passes ? "true" : "false")}}, "overideMonsterSpeed": {{(squad.speed > 0 ? squad.speed : passes ? PassSpeed : EnterSpeed)}}
                          }
                        }
                      }
                    },
                    """));
            }

            string Way(string name, List<Vector2> points, float speed = 1) => points.Count == 0 ? "" : string.Create(CultureInfo.InvariantCulture,
                $$"""{ "name": "{{name}}", "components": { "WaypointPath": { "speedFactor": {{speed}}, "points": [{{string.Join(", ", points.Select(point => Point(point, side)))}}] } } }, """);

            string Link(string field, string name, List<Vector2> points) => points.Count == 0 ? "" : $"\"{field}\": \"#{ways}/{name}:WaypointPath\", ";
        }
    }

    private static string Point(Vector2 point, int side) => string.Create(CultureInfo.InvariantCulture, $"[{point.X * side}, {point.Y}]");
}
