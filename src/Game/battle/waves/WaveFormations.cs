using System.Globalization;
using System.Numerics;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Makes every wave of monsters, "battle/waves/pincer-capnut" for one, from a formation and a kind, and the list of waves of
/// each kind, "battle/kinds/capnut". A file at such a path takes its place.
/// </summary>
public sealed class WaveFormations : IAssetSource
{
    private const string WaveFolder = "battle/waves/";
    private const string KindFolder = "battle/kinds/";

    private static FormationSheet Sheet => Assets.Load<FormationSheet>(FormationSheet.Path);

    public object Make(Type type, string path)
    {
        if (type == typeof(Template) && path.StartsWith(WaveFolder, StringComparison.Ordinal) && path[WaveFolder.Length..].Split('-', 2) is [var shape, var kind]
            && Sheet.Find(shape) is { } formation && Sheet.kinds.TryGetValue(kind, out var line))
            return new Drawing(Sheet, formation, line.faces.Count > 0 ? line.faces : [kind]).Text();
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
            wavePatternWeight = Sheet.WeightOf(shape, line),
            PreventWaveOverlap = Sheet.Find(shape).alone,
            grace = Sheet.Find(shape).grace,
        }),
    };

    /// <summary>
    /// Writes one wave's template: for each squad an object, mirrored where it stands for the other side, with the ways and,
    /// below the object that dances, the members' containers.
    /// </summary>
    private sealed class Drawing(FormationSheet sheet, FormationSheet.Formation formation, List<string> faces)
    {
        // Units a second at full speed.
        private const float EnterSpeed = 4.5f;
        private const float PassSpeed = 3.2f;
        private const float DiveSpeed = 5;

        /// <summary>Seconds in which who dives can still be stopped.</summary>
        private const float TimeToDive = 1.4f;

        /// <summary>They hurry to their places and take their time there.</summary>
        private const float SwayFactor = 0.3f;

        /// <summary>Units from the edge of the view to a warning.</summary>
        private const float EdgeOfSigns = 0.5f;

        private readonly StringBuilder parts = new();
        private readonly List<string> members = [];
        private readonly List<string> warnings = [];

        public string Text()
        {
            for (int i = 0; i < formation.squads.Count; i++)
            {
                AddSquad(formation.squads[i], $"Squad{i}", 1);
                if (formation.squads[i].mirrored)
                    AddSquad(formation.squads[i], $"Squad{i}Mirrored", -1);
            }
            return Invariant($$"""
                {
                  "components": {
                    "WaveController": {
                      "retreatTime": {{formation.stay}}, "PreventWaveOverlap": {{Flag(formation.alone)}}, "comesFromEitherSide": true,
                      "monsters": [{{string.Join(", ", members)}}], "monsterWarnings": [{{string.Join(", ", warnings)}}]
                    }
                  },
                  "children": [{{parts}}]
                }
                """);
        }

        private void AddSquad(FormationSheet.Squad squad, string name, int side)
        {
            var middle = squad.dance == "" ? Vector2.Zero : Middle(squad);
            parts.Append(Invariant($$"""{ "name": "{{name}}", "scale": [{{side}}, 1], "children": ["""));
            if (squad.warned)
                AddWarning(squad, name);
            if (squad.PlaceOf(0) == null)
                parts.Append(Invariant($$"""{ "name": "Way", {{Way(Points(squad.pass))}} }, """));
            for (int i = 0; i < squad.Count; i++)
            {
                if (squad.enter != "" && squad.PlaceOf(i) is { } place)
                    parts.Append(Invariant($$"""{ "name": "Enter{{i}}", {{Way(squad.together ? Points(squad.enter).Select(point => point + place) : Points(squad.enter).Append(place))}} }, """));
            }
            string dance = squad.dance == "" ? "" : $"\"extends\": \"battle/dances/{squad.dance}\", ";
            parts.Append(Invariant($$"""{ "name": "Places", {{dance}}"at": {{Text(middle)}}, "children": ["""));
            for (int i = 0; i < squad.Count; i++)
                AddMember(squad, name, i, middle);
            parts.Append("] } ] }, ");
        }

        private void AddMember(FormationSheet.Squad squad, string owner, int index, Vector2 middle)
        {
            string name = $"Member{index}";
            string own = $"#{owner}/Places/{name}:WaypointPath";
            string monster = squad.monster != "" ? squad.monster : faces[members.Count % faces.Count];
            var place = squad.PlaceOf(index);
            bool passes = squad.pass != "";
            float speed = squad.speed > 0 ? squad.speed : passes ? PassSpeed : EnterSpeed;
            string route = (squad.enter == "" ? "" : $"\"introPath\": \"#{owner}/Enter{index}:WaypointPath\", ")
                + (squad.dance != "" ? "\"FollowEndPositionWhenFinishedIntro\": true, "
                : place == null ? $"\"movePath\": \"#{owner}/Way:WaypointPath\", "
                : passes ? $"\"movePath\": \"{own}\", "
                : squad.dives ? Invariant($$"""
                    "movePaths": [{ "path": "{{own}}", "speed": {{EnterSpeed}}, "delay": {{TimeToDive}} }, { "path": "#{{owner}}/Places/{{name}}/Dive:WaypointPath", "speed": {{DiveSpeed}}, "aimToPlayer": true }], 
                    """)
                : squad.sway != "" ? $"\"idlePath\": \"{own}\", " : "");
            string ownWay = place == null || squad.dance != "" ? "" : passes ? $", {Path(Points(squad.pass))}" : squad.sway != "" ? $", {Path(Points(squad.sway), SwayFactor)}" : "";
            string dive = squad.dives ? $", \"children\": [{{ \"name\": \"Dive\", {Way([Vector2.Zero, new(0, 0.5f), new(0, -1)])} }}]" : "";
            members.Add($"\"#{owner}/Places/{name}:WaveContainer\"");
            parts.Append(Invariant($$"""
                {
                  "name": "{{name}}", "at": {{Text((place ?? Points(squad.pass)[0]) - middle)}},
                  "components": {
                    "WaveContainer": {
                      "defaultPrefab": "battle/monsters/{{monster}}", "time": {{TimeOf(squad, index)}},
                      "route": { {{route}}"destroyMonsterWhenFinished": {{Flag(passes || squad.dives)}}, "overideMonsterSpeed": {{speed}} }
                    }{{ownWay}}
                  }{{dive}}
                },
                """));
        }

        /// <summary>Where their way crosses the edge of the view, its lower side ahead.</summary>
        private void AddWarning(FormationSheet.Squad squad, string owner)
        {
            var way = Points(squad.pass != "" ? squad.pass : squad.enter);
            var room = new Vector2(View.Width / 2 - EdgeOfSigns, View.Height / 2 - EdgeOfSigns);
            parts.Append(Invariant($$"""
                {
                  "name": "Warning", "extends": "battle/effects/approach", "at": {{Text(Vector2.Clamp(way[0], -room, room))}}, "rotation": {{Angles.Of(way[1] - way[0]) + 90}},
                  "components": { "MonsterWarning": { "StartDelay": {{TimeOf(squad, 0)}} } }
                },
                """));
            warnings.Add($"\"#{owner}/Warning:MonsterWarning\"");
        }

        private static float TimeOf(FormationSheet.Squad squad, int index) => squad.start + squad.every * index;

        private static Vector2 Middle(FormationSheet.Squad squad)
        {
            var sum = Vector2.Zero;
            for (int i = 0; i < squad.Count; i++)
                sum += squad.PlaceOf(i) ?? default;
            return sum / squad.Count;
        }

        private List<Vector2> Points(string way) =>
            sheet.ways.GetValueOrDefault(way) ?? throw new InvalidDataException($"formations.json has no way \"{way}\"");

        private static string Way(IEnumerable<Vector2> points) => $"\"components\": {{ {Path(points)} }}";

        private static string Path(IEnumerable<Vector2> points, float speed = 1) =>
            Invariant($$"""
                "WaypointPath": { "speedFactor": {{speed}}, "points": [{{string.Join(", ", points.Select(Text))}}] }
                """);

        private static string Text(Vector2 point) => string.Create(CultureInfo.InvariantCulture, $"[{point.X:0.###}, {point.Y:0.###}]");

        private static string Flag(bool value) => value ? "true" : "false";

        private static string Invariant(FormattableString text) => FormattableString.Invariant(text);
    }
}
