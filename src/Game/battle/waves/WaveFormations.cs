/*
 * Builds wave templates and kind lists in memory from the formation sheet whenever an asset is
 * asked for by path. Make matches the path against gold drawings, dialogues, ordinary formations
 * and kinds, in that order, and Paths lists the names that the sheet yields. For a formation, a
 * Drawing turns each squad into an object with its ways and members, gathering references to
 * members and warnings as it goes, and Whole puts these into the WaveController. The parts refer
 * to each other by strings such as "#Squad0/Places/Member0:WaveContainer", so a renamed object or
 * component must be renamed in every string that points to it.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Makes every wave of monsters, "battle/waves/pincer-capnut" for one, from a formation and a kind, and the list of waves of
/// each kind, "battle/kinds/capnut"; drawings of gold, "battle/waves/gold-heart"; and dialogues as waves, "battle/waves/talk-NAME".
/// A file at such a path takes its place.
/// </summary>
public sealed class WaveFormations : IAssetSource
{
    private const string WaveFolder = "battle/waves/";
    private const string KindFolder = "battle/kinds/";

    /// <summary>Units from coin to coin.</summary>
    private const float GridOfGold = 0.6f;

    /// <summary>
    /// Both are tested before the formations, so a formation called "talk" would never be reached,
    /// and one called "gold" only for kinds that share no name with a drawing.
    /// </summary>
    private const string Gold = "gold", Talk = "talk";

    private static FormationSheet Sheet => Assets.Load<FormationSheet>(FormationSheet.Path)!;

    /// <summary>
    /// Null means that the path is none of ours or names something that the sheet does not have.
    /// </summary>
    public object? Make(Type type, string path)
    {
        // "battle/waves/gold-heart" looks up "heart". An unknown drawing falls through to the
        // tests below.
        if (type == typeof(Template) && path.StartsWith($"{WaveFolder}{Gold}-", StringComparison.Ordinal) && Sheet.golds.TryGetValue(path[(WaveFolder.Length + Gold.Length + 1)..], out var rows))
            return GoldOf(rows);
        // Every name is accepted here; whether the dialogue exists is not checked.
        if (type == typeof(Template) && path.StartsWith($"{WaveFolder}{Talk}-", StringComparison.Ordinal))
            return TalkOf(path[(WaveFolder.Length + Talk.Length + 1)..]);
        // Only the first hyphen splits: "pincer-cap-nut" is the shape "pincer" and the kind
        // "cap-nut", so a kind may contain hyphens and a shape may not. A kind without faces is
        // its own only face.
        if (type == typeof(Template) && path.StartsWith(WaveFolder, StringComparison.Ordinal) && path[WaveFolder.Length..].Split('-', 2) is [var shape, var kind]
            && Sheet.Find(shape) is { } formation && Sheet.kinds.TryGetValue(kind, out var line))
            return new Drawing(Sheet, formation, line.faces.Count > 0 ? line.faces : [kind]).Whole();
        return path.StartsWith(KindFolder, StringComparison.Ordinal) && Sheet.kinds.TryGetValue(path[KindFolder.Length..], out var listed)
            ? MakeKind(path[KindFolder.Length..], listed) : null;
    }

    /// <summary>
    /// Make answers for more than is listed: dialogues, and formations paired with kinds that do
    /// not name them in their comes list.
    /// </summary>
    public IEnumerable<string> Paths(Type type) =>
        type == typeof(Template)
            ? [.. Sheet.kinds.SelectMany(kind => kind.Value.comes.Select(shape => $"{WaveFolder}{shape}-{kind.Key}")), .. Sheet.golds.Keys.Select(shape => $"{WaveFolder}{Gold}-{shape}")]
        : type == typeof(DataAsset) ? Sheet.kinds.Keys.Select(kind => KindFolder + kind) : [];

    private static DataNode TalkOf(string dialogue) => new DataFields
    {
        ["components"] = new DataFields { ["WaveController"] = new DataFields { ["monsters"] = ["#Speaker:DialogueContainer"] } },
        ["children"] =
        [
            new DataFields
            {
                // The reference in "monsters" above finds the container by this name.
                ["name"] = "Speaker",
                ["components"] = new DataFields
                {
                    ["DialogueContainer"] = new DataFields { ["defaultPrefab"] = "battle/parts/speaker", ["dialogue"] = $"DataObject/Dialogues/{dialogue}" },
                },
            },
        ],
    };

    /// <summary>
    /// Each character except a space is a coin, so trailing spaces still count towards a row's
    /// width and shift its middle.
    /// </summary>
    private static DataNode GoldOf(List<string> rows)
    {
        var coins = new List<DataNode>();
        for (int row = 0; row < rows.Count; row++)
        {
            for (int i = 0; i < rows[row].Length; i++)
            {
                if (rows[row][i] == ' ')
                    continue;
                // Each row is centred by its own length, and the last row lies at height 0. In a
                // drawing of 3 rows, 5 characters in the first row stand from x -1.2 to 1.2 at y
                // 1.2. The name takes the count before the coin is added, so it equals the coin's
                // index in the list.
                coins.Add(new DataFields
                {
                    ["name"] = $"Coin{coins.Count}", ["at"] = new Vector2(i - (rows[row].Length - 1) / 2f, rows.Count - 1 - row) * GridOfGold,
                    ["components"] = new DataFields { ["WaveContainer"] = new DataFields { ["defaultPrefab"] = "battle/items/coin-rush" } },
                });
            }
        }
        // The height is that of the first row, 1.2 for 3 rows. The references count the coins from
        // 0 just as their names do.
        return new DataFields
        {
            ["components"] = new DataFields
            {
                ["WaveControllerMoveVertically"] = new DataFields
                {
                    ["height"] = (rows.Count - 1) * GridOfGold, ["monsters"] = [.. coins.Select((_, i) => (DataNode)$"#Coin{i}:WaveContainer")],
                },
            },
            ["children"] = [.. coins],
        };
    }

    private static MonsterTypeInfo MakeKind(string name, FormationSheet.Kind line)
    {
        // The type is read from the monster's own template; without the template or its controller
        // it stays the default.
        var info = new MonsterTypeInfo { typeEnemy = Assets.Load<Template>($"battle/monsters/{name}")?.Get<IEnemyController>()?.typeEnemy ?? default };
        foreach (string shape in line.comes)
        {
            // An unknown shape costs the kind only this one pattern; the others are still listed.
            if (Sheet.Find(shape) is not { } formation)
            {
                World.Current.Log.Error($"formations.json: {name} comes in a formation \"{shape}\" that does not exist");
                continue;
            }
            // The path has the form that Make splits again, so the wave itself is made only when
            // somebody asks for it.
            info.listWavePatternInfo.Add(new()
            {
                wavePatternPath = $"{WaveFolder}{shape}-{name}",
                wavePatternWeight = Sheet.WeightOf(shape, line),
                PreventWaveOverlap = formation.alone,
                grace = formation.grace,
                NewPattern = formation.NewPattern,
            });
        }
        return info;
    }

    /// <summary>
    /// Writes one wave's template: for each squad an object, mirrored where it stands for the other side, with the ways and,
    /// below the object that dances, the members' containers.
    /// </summary>
    private sealed class Drawing(FormationSheet sheet, FormationSheet.Formation formation, List<string> faces)
    {
        // Units a second at full speed.
        private const float EnterSpeed = 7;
        /// <summary>
        /// Units a second for squads with a way to pass along, unless the squad sets a speed above
        /// 0.
        /// </summary>
        private const float PassSpeed = 3.2f;
        private const float DiveSpeed = 5;

        /// <summary>Seconds in which who dives can still be stopped.</summary>
        private const float TimeToDive = 1.4f;

        /// <summary>They hurry to their places and take their time there.</summary>
        private const float SwayFactor = 0.3f;

        /// <summary>Seconds from side to side, for those who rock together.</summary>
        private const float TimeToRock = 0.9f;

        /// <summary>Units from the edge of the view to a warning.</summary>
        private const float EdgeOfSigns = 0.5f;

        /// <summary>
        /// Filled while the squads are written and never emptied, so one Drawing is good for one
        /// call of Whole.
        /// </summary>
        private readonly List<DataNode> squads = [], members = [], warnings = [];

        public DataNode Whole()
        {
            for (int i = 0; i < formation.squads.Count; i++)
            {
                // The mirrored copy gets a name of its own, so its references stay within it, and
                // its members are added to the wave: a mirrored squad of 3 brings 6.
                AddSquad(formation.squads[i], $"Squad{i}", 1);
                if (formation.squads[i].mirrored)
                    AddSquad(formation.squads[i], $"Squad{i}Mirrored", -1);
            }
            // The zone is a child of the wave but no member, so the wave does not wait for it.
            if (formation.zone != "")
                squads.Add(new DataFields { ["name"] = "Zone", ["extends"] = $"battle/zones/{formation.zone}" });
            // Comes after the squads, because AddSquad fills the lists of members and warnings.
            return new DataFields
            {
                ["components"] = new DataFields
                {
                    ["WaveController"] = new DataFields
                    {
                        ["retreatTime"] = formation.stay, ["monsterHpMultiplier"] = formation.toughness,
                        ["PreventWaveOverlap"] = formation.alone, ["linkNextMonster"] = formation.linked, ["comesFromEitherSide"] = true,
                        ["monsters"] = [.. members], ["monsterWarnings"] = [.. warnings],
                    },
                },
                ["children"] = [.. squads],
            };
        }

        private void AddSquad(FormationSheet.Squad squad, string name, int side)
        {
            // Places moves to the centre of a dancing squad, so that a dance acts around that
            // point; otherwise it stays at zero.
            var middle = squad.dance == "" ? Vector2.Zero : Middle(squad);
            var parts = new List<DataNode>();
            if (squad.warned)
                parts.Add(Warning(squad, name));
            // The first member speaks for all: a squad without places shares this one way and
            // therefore needs a pass.
            if (squad.PlaceOf(0) == null)
                parts.Add(new DataFields { ["name"] = "Way", ["components"] = new DataFields { ["WaypointPath"] = Way(Points(squad.pass)) } });
            // Member looks for the goal with its own index, so a squad with goals needs one for
            // each member.
            for (int i = 0; i < squad.goals.Count; i++)
            {
                var sway = squad.sway == "" ? null : Way(Points(squad.sway), SwayFactor);
                parts.Add(new DataFields { ["name"] = $"Goal{i}", ["at"] = squad.goals[i], ["components"] = new DataFields { ["WaypointPath"] = sway } });
            }
            for (int i = 0; i < squad.Count; i++)
            {
                if (squad.enter == "" || squad.PlaceOf(i) is not { } place)
                    continue;
                // Together, the whole way is shifted: (0,5), (0,0) with the place (2,1) becomes
                // (2,6), (2,1), which ends at the place only because the way ends at zero.
                // Otherwise all share the way and then part: (0,5), (0,0), (2,1).
                var points = squad.together ? Points(squad.enter).Select(point => point + place) : Points(squad.enter).Append(place);
                parts.Add(new DataFields { ["name"] = $"Enter{i}", ["components"] = new DataFields { ["WaypointPath"] = Way(points) } });
            }
            parts.Add(new DataFields
            {
                ["name"] = "Places", ["extends"] = squad.dance == "" ? null : $"battle/dances/{squad.dance}", ["at"] = middle,
                ["children"] = [.. Enumerable.Range(0, squad.Count).Select(i => Member(squad, name, i, middle))],
            });
            // The negative scale mirrors everything below the squad, so its ways and places are
            // written only for one side.
            squads.Add(new DataFields { ["name"] = name, ["scale"] = new Vector2(side, 1), ["children"] = [.. parts] });
        }

        private DataNode Member(FormationSheet.Squad squad, string owner, int index, Vector2 middle)
        {
            string name = $"Member{index}", own = $"#{owner}/Places/{name}:WaypointPath";
            // Faces take turns over the whole wave, not per squad. With two faces and a first
            // squad of 3, the second squad begins with the second face. Members with a monster of
            // their own use up a turn too.
            string monster = squad.monster != "" ? squad.monster : faces[members.Count % faces.Count];
            var place = squad.PlaceOf(index);
            bool passes = squad.pass != "";
            var route = new DataFields
            {
                ["destroyMonsterWhenFinished"] = passes && squad.goals.Count == 0 || squad.dives,
                ["overideMonsterSpeed"] = squad.speed > 0 ? squad.speed : passes ? PassSpeed : EnterSpeed,
            };
            if (squad.enter != "")
                route["introPath"] = $"#{owner}/Enter{index}:WaypointPath";
            // The first case that fits wins: dance, shared way, own pass, dive, sway. Dancers
            // follow their end position, which WaveContainer sets to the container itself, because
            // the dance moves it.
            if (squad.dance != "")
                route["FollowEndPositionWhenFinishedIntro"] = true;
            else if (place == null)
                route["movePath"] = $"#{owner}/Way:WaypointPath";
            else if (passes)
                route["movePath"] = own;
            else if (squad.dives)
                route["movePaths"] =
                [
                    new DataFields { ["path"] = own, ["speed"] = EnterSpeed, ["delay"] = TimeToDive },
                    new DataFields { ["path"] = $"#{owner}/Places/{name}/Dive:WaypointPath", ["speed"] = DiveSpeed, ["aimToPlayer"] = true },
                ];
            else if (squad.sway != "")
                route["idlePath"] = own;
            string? goal = squad.goals.Count > 0 ? $"#{owner}/Goal{index}" : null;
            // Replaces an idle path set above: who has a goal sways there and not at his place.
            if (goal != null && squad.sway != "")
                route["idlePath"] = goal + ":WaypointPath";
            bool rocks = squad.rocks != default;

            // Puts the points on the member's object for the cases in which the route names its
            // own pass or sway. A pass goes before a sway.
            bool hasOwnWay = place != null && squad.dance == "" && (passes || squad.sway != "");
            var components = new DataFields
            {
                ["WaveContainer"] = new DataFields
                {
                    ["defaultPrefab"] = $"battle/monsters/{monster}", ["time"] = TimeOf(squad, index), ["syncReachEndPosIntroPath"] = squad.waits, ["route"] = route,
                    ["delayRetreatTime"] = squad.lingers, ["waitUntilThisWaveFinish"] = squad.holds, ["overideLevel"] = squad.level, ["DestinationTrf"] = goal,
                    ["idleTween"] = rocks ? $"#{owner}/Places/{name}:TweenHelper" : null,
                },
                ["TweenHelper"] = rocks ? Rocking(squad.rocks) : null,
                ["WaypointPath"] = !hasOwnWay ? null : passes ? Way(Points(squad.pass)) : Way(Points(squad.sway), SwayFactor),
            };
            members.Add($"#{owner}/Places/{name}:WaveContainer");
            // The middle is taken off because Places already stands there: with the middle (0,2),
            // the place (0,4) is written as (0,2). Without a place the member starts at the first
            // point of the pass.
            return new DataFields
            {
                ["name"] = name, ["at"] = (place ?? Points(squad.pass)[0]) - middle, ["components"] = components,
                ["children"] = squad.dives ? [new DataFields { ["name"] = "Dive", ["components"] = new DataFields { ["WaypointPath"] = Way([Vector2.Zero, new(0, 0.5f), new(0, -1)]) } }] : [],
            };
        }

        /// <summary>Where their way crosses the edge of the view, its lower side ahead.</summary>
        private DataNode Warning(FormationSheet.Squad squad, string owner)
        {
            // Needs a way of at least two points, since the first two give the direction.
            var way = Points(squad.pass != "" ? squad.pass : squad.enter);
            // Those with places of their own pass from there.
            var start = way[0] + (squad.pass != "" && squad.PlaceOf(0) is { } place ? place : default);
            // The start is clamped into this rectangle; no crossing is computed. In a view of 10
            // by 16, a start at (2,9) gives a sign at (2,7.5).
            var room = new Vector2(View.Width / 2 - EdgeOfSigns, View.Height / 2 - EdgeOfSigns);
            warnings.Add($"#{owner}/Warning:MonsterWarning");
            return new DataFields
            {
                ["name"] = "Warning", ["extends"] = "battle/effects/approach",
                ["at"] = Vector2.Clamp(start, -room, room), ["rotation"] = Angles.Of(way[1] - way[0]) + 90,
                ["components"] = new DataFields { ["MonsterWarning"] = new DataFields { ["StartDelay"] = TimeOf(squad, 0) } },
            };
        }

        /// <summary>
        /// Start 2 and every 0.5 bring the member with index 3 at 3.5. WaveController plays a
        /// warning only if its delay exactly equals a released container's time, so both must come
        /// from this formula.
        /// </summary>
        private static float TimeOf(FormationSheet.Squad squad, int index) => squad.start + squad.every * index;

        private static Vector2 Middle(FormationSheet.Squad squad)
        {
            var sum = Vector2.Zero;
            for (int i = 0; i < squad.Count; i++)
                sum += squad.PlaceOf(i) ?? default;
            // Needs at least one member, as dividing by zero would give NaN.
            return sum / squad.Count;
        }

        /// <summary>
        /// Hands out the sheet's own list, so callers must not change it. An unknown name stops the
        /// making of the whole wave.
        /// </summary>
        private List<Vector2> Points(string way) =>
            sheet.ways.GetValueOrDefault(way) ?? throw new InvalidDataException($"formations.json has no way \"{way}\"");

        /// <summary>
        /// Swings evenly about the place: a side of (0.4,0) goes from -0.4 to 0.4. WaveController
        /// starts it once nobody is on the way any more.
        /// </summary>
        private static DataNode Rocking(Vector2 side) =>
            new DataFields { ["offsetFrom"] = -side, ["offsetTo"] = side, ["timeTravel"] = TimeToRock, ["tweenEase"] = "InOutSine" };

        private static DataNode Way(IEnumerable<Vector2> points, float speed = 1) =>
            new DataFields { ["speedFactor"] = speed, ["points"] = [.. points] };
    }
}
