using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The author's lines of assets/data/battle/formations.json: how monsters come, and which kinds come how. Places and ways
/// are in units from the middle of the view, which is 5.76 wide and 10.24 high. Ways are written for the left side.
/// </summary>
public sealed class FormationSheet : DataAsset
{
    public const string Path = "battle/formations";

    /// <summary>By names that squads use.</summary>
    public Dictionary<string, List<Vector2>> ways = [];

    public Dictionary<string, Formation> formations = [];

    /// <summary>Drawings of coins, row by row from the top; each one is a wave, "battle/waves/gold-heart".</summary>
    public Dictionary<string, List<string>> golds = [];

    /// <summary>The waves of all drawings of gold.</summary>
    public static IEnumerable<string> GoldPaths => Assets.Load<FormationSheet>(Path)!.golds.Keys.Select(shape => $"battle/waves/gold-{shape}");

    /// <summary>By the name of the monster's template.</summary>
    public Dictionary<string, Kind> kinds = [];

    /// <summary>How hard a formation is to keep up with. Harder ones take more of a wave's room, so they come later.</summary>
    public enum Grace
    {
        Gentle,
        Nimble,
        Wild,
    }

    /// <summary>Seconds from one formation of a sequence to the next.</summary>
    private const float Beat = 2.4f;

    /// <summary>Maps show who flies there.</summary>
    public override IEnumerable<string> Problems() =>
        from name in kinds.Keys
        let monster = Assets.Load<Template>($"battle/monsters/{name}")?.Get<IMonsterController>()
        where monster is { element: not ICharacterController.Element.unknown, kind: < IEnemyController.TypeEnemy.Boss01 } && GameInformation.instance.monsterInfos.FindByMonsterID(monster.kind) == null
        select $"the {name} has no face: give it a \"kind\" of its own, and that one a line in DataObject/Monster/Portraits.json";

    /// <summary>"row", or several that follow each other: "row+snake". Null when there is none.</summary>
    public Formation? Find(string name)
    {
        if (formations.TryGetValue(name, out var single))
            return single;
        string[] names = name.Split('+');
        var parts = names.Select(part => formations.GetValueOrDefault(part)).OfType<Formation>().ToList();
        return names.Length < 2 || parts.Count < names.Length ? null : new()
        {
            grace = parts.Max(part => part.grace),
            stay = parts.Exists(part => part.stay > 0) ? parts.Max(part => part.stay) + Beat * (parts.Count - 1) : 0,
            toughness = parts.Max(part => part.toughness),
            alone = parts.Exists(part => part.alone),
            NewPattern = parts.Exists(part => part.NewPattern),
            linked = parts.Exists(part => part.linked),
            zone = parts.Find(part => part.zone != "")?.zone ?? "",
            squads = [.. parts.SelectMany((part, i) => part.squads.Select(squad => squad.After(i * Beat)))],
        };
    }

    /// <summary>How much of a wave's room a formation of a kind takes.</summary>
    public float WeightOf(string formation, Kind kind)
    {
        var line = Find(formation);
        return kind.weight * line!.Count * (1 + 0.35f * (int)line.grace);
    }

    public sealed class Formation
    {
        public Grace grace;

        public List<Squad> squads = [];

        /// <summary>Seconds until those who are left go away; 0 is never.</summary>
        public float stay = 14;

        /// <summary>How many times as long its monsters stand: a picture of small ones wants to be seen before it falls apart.</summary>
        public float toughness = 1;

        /// <summary>It wants the field for itself.</summary>
        public bool alone = true;

        /// <summary>Not drawn where operators keep the older design of waves.</summary>
        public bool NewPattern;

        /// <summary>Each monster knows the next one: a chain.</summary>
        public bool linked;

        /// <summary>A field that comes with them, of "battle/zones".</summary>
        public string zone = "";

        public int Count => squads.Sum(squad => squad.Count * (squad.mirrored ? 2 : 1));
    }

    /// <summary>Monsters that come one after another in the same way: to their places, or through the view and away.</summary>
    public sealed class Squad
    {
        /// <summary>One for each monster. Empty for those that only pass.</summary>
        public List<Vector2> places = [];

        /// <summary>In place of single places: middle x, middle y, radius.</summary>
        public Vector3 ring;

        /// <summary>How many pass, or how many make the ring.</summary>
        public int count;

        public float start;

        /// <summary>Seconds from one to the next.</summary>
        public float every = 0.2f;

        /// <summary>The way to the places.</summary>
        public string enter = "";

        /// <summary>What each does at its place, to and fro.</summary>
        public string sway = "";

        /// <summary>What all do there as one body: a template of <see cref="FormationDance"/>.</summary>
        public string dance = "";

        /// <summary>Nobody goes on before all have reached their places.</summary>
        public bool waits;

        /// <summary>The way through the view; then they are gone.</summary>
        public string pass = "";

        /// <summary>Where those who pass come to rest instead of leaving, one place for each. There they sway.</summary>
        public List<Vector2> goals = [];

        /// <summary>At those places: so far to each side, to and fro, from when all of the wave are there.</summary>
        public Vector2 rocks;

        /// <summary>Seconds that they stay when the others go.</summary>
        public float lingers;

        /// <summary>Nobody follows one of them before somebody has fallen, or left.</summary>
        public bool holds;

        /// <summary>Of their haste, in place of the map's; -1 keeps that.</summary>
        public int level = -1;

        /// <summary>After one sway they rush at the ship.</summary>
        public bool dives;

        /// <summary>They fly side by side, each from its own place: the ways count from there.</summary>
        public bool together;

        /// <summary>The same again from the other side.</summary>
        public bool mirrored;

        /// <summary>A sign shows where they will come from.</summary>
        public bool warned;

        /// <summary>Units a second at full speed; 0 is what such squads usually have.</summary>
        public float speed;

        /// <summary>Another monster than the formation's.</summary>
        public string monster = "";

        public int Count => Math.Max(places.Count, count);

        public Squad After(float seconds)
        {
            var later = (Squad)MemberwiseClone();
            later.start += seconds;
            return later;
        }

        /// <summary>Null where the monster only passes.</summary>
        public Vector2? PlaceOf(int index) =>
            places.Count > 0 ? places[index]
            : ring.Z > 0 ? new Vector2(ring.X, ring.Y) + Angles.Direction(90 + 360f * index / count) * ring.Z
            : null;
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
