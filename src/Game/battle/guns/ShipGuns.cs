using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/battle/ship-guns.json: the three guns of each ship.</summary>
public sealed class ShipGunSheet : DataAsset
{
    public const int GunsOfAShip = 3;

    /// <summary>By the ship's name, in small letters.</summary>
    public Dictionary<string, List<Gun>> ships = [];

    public override IEnumerable<string> Problems()
    {
        foreach (var (ship, guns) in ships)
        {
            if (guns.Count != GunsOfAShip)
                yield return $"gives {ship} {guns.Count} guns";
            if (guns.Any(gun => gun.barrels.Count != DOStraightGun.NormalLevels + 1))
                yield return $"has a gun of {ship} without barrels for five levels and the super level";
        }
    }

    public sealed class Gun
    {
        /// <summary>What players call it.</summary>
        public string name = "";

        /// <summary>The template below battle/guns that it extends: a particle gun, or one that sends objects and knows its own levels.</summary>
        public string kind = "ship";

        /// <summary>A gun of objects below battle/guns that fires beside the barrels.</summary>
        public string with = "";

        /// <summary>Of battle/shot-ally-..., which also names its sound, or any other picture of battle.</summary>
        public string shot = "";

        public string sound = "";

        /// <summary>How it flies.</summary>
        public GunBullet bullet = new();

        /// <summary>What its shots count as: those of shotguns push straight up.</summary>
        public IBulletInfo.BulletStyle style;

        /// <summary>Of the barrels beside the middle ones, outwards; the last one also of all further out.</summary>
        public List<GunBullet> sides = [];

        /// <summary>Barrels at each level, the last number is the super level's.</summary>
        public List<int> barrels = [1, 2, 3, 4, 5, 6];

        /// <summary>Units between two neighbours, to the side and back, and the degrees between them.</summary>
        public float gap = 0.24f, back = 0.05f, angle;

        /// <summary>Each barrel fires to both sides of the middle, like a mirror; the first pair has the whole angle.</summary>
        public bool twins;

        /// <summary>Of the ship's rate.</summary>
        public float rate = 1;

        /// <summary>Seconds from one barrel to the next, if they take turns.</summary>
        public float turns;

        /// <summary>Every second barrel fires while the others wait.</summary>
        public bool alternates;

        public int shots = 1;
        public float timeBetweenShots = 0.06f;

        /// <summary>
        /// A burst in half of its turn: left and right take turns as well, and each shot leaves at the angle of any of them.
        /// </summary>
        public bool oneByOne;

        /// <summary>Barrels besides; their damageRatio is the share that they have of the gun's damage.</summary>
        public List<Beside> besides = [];

        /// <summary>Seconds, drawn twice for each shot: it stutters.</summary>
        public RandomValue pauses;

        /// <summary>Seconds between its turns, however fast the ship shoots: faster ones hit harder instead.</summary>
        public float leastPause;

        /// <summary>Pairs of helpers at each level, and what they fire.</summary>
        public List<int> helpers = [];

        public GunBullet helperBullet;

        /// <summary>Each of their shots has a twin that sways to the other side.</summary>
        public bool helpersWeave;

        /// <summary>Of their turns, one after the other; they take as many turns less.</summary>
        public int helperShots = 1;

        /// <summary>What beams, blades and helpers have of its damage.</summary>
        public float along;

        /// <summary>Seconds that its super level lasts.</summary>
        public float timeSuper = GamePlayManager.GeneralOverClockTime;

        /// <summary>Evens out what its way of flying makes of its damage.</summary>
        public float strength = 1;
    }

    public sealed class Beside : DOStraightGunElement
    {
        /// <summary>From 1; the one after the last normal level is the super level.</summary>
        public int fromLevel = 1, toLevel = DOStraightGun.NormalLevels + 1;
    }
}

/// <summary>
/// Makes "battle/guns/ship/ashkite-1" and the levels "battle/guns/ashkite-1" for each gun of the sheet: barrels side by side,
/// one more and all of them larger with each level. A file at such a path takes its place.
/// </summary>
public sealed class ShipGuns : IAssetSource
{
    public const string Folder = "battle/guns/ship/";

    private const string Levels = "battle/guns/";

    private const float TimeBetweenShotsOfHelpers = 0.15f;

    /// <summary>Of their size, by which bullets grow with a level that brings no other barrel.</summary>
    private const float Swells = 0.12f;

    /// <summary>Of the ship's damage in a second, at each level and in the super level.</summary>
    public static readonly float[] Strengths = [1, 1.2f, 1.5f, 1.8f, 2.1f, 3];

    private static readonly float[] sizes = [1, 1.06f, 1.13f, 1.2f, 1.3f, 1.5f];

    private static ShipGunSheet Sheet => Assets.Load<ShipGunSheet>("battle/ship-guns")!;

    public static List<ShipGunSheet.Gun> GunsOf(string ship) => Sheet.ships.GetValueOrDefault(ship.ToLowerInvariant()) ?? [];

    /// <summary>Their templates; the first one is in use at first.</summary>
    public static IEnumerable<string> Of(string ship) => GunsOf(ship).Select((_, i) => $"{Folder}{ship.ToLowerInvariant()}-{i + 1}");

    public static ShipGunSheet.Gun? Find(string name) =>
        name.Split('-') is [var ship, var number] && Sheet.ships.TryGetValue(ship, out var guns) && int.TryParse(number, out int place) && place >= 1 && place <= guns.Count
            ? guns[place - 1] : null;

    public object? Make(Type type, string path) =>
        type == typeof(Template) && path.StartsWith(Folder, StringComparison.Ordinal) && Find(path[Folder.Length..]) is { } gun ? MakeTemplate(path[Folder.Length..], gun)
        : type == typeof(DOStraightGun) && path.StartsWith(Levels, StringComparison.Ordinal) && Find(path[Levels.Length..]) is { } table ? MakeLevels(table)
        : null;

    public IEnumerable<string> Paths(Type type) =>
        type != typeof(Template) ? [] : Sheet.ships.Keys.SelectMany(Of);

    /// <summary>The gun of a template below "battle/guns" that a line of data names.</summary>
    public static IGunController Original(string name, string owner) =>
        Assets.Load<Template>("battle/guns/" + name)?.Get<IGunController>() ?? throw new InvalidDataException($"{owner} is made from \"{name}\", which is no gun in templates/battle/guns");

    private static DataNode MakeTemplate(string name, ShipGunSheet.Gun gun)
    {
        string parent = "battle/guns/" + gun.kind;
        var controller = Original(gun.kind, name);
        if (controller is not GunParticleController)
            return new DataFields { ["extends"] = parent };
        var size = PictureOf(gun)!.Size;
        string sound = gun.sound != "" ? gun.sound : "shot-" + gun.shot;
        var shooter = new DataFields { ["gunData"] = Levels + name, ["sfxShot"] = "battle/" + sound };
        if (gun.style != IBulletInfo.BulletStyle.normal)
            shooter["styleOfBullet"] = gun.style.ToString();
        var components = new DataFields { ["GunParticleController"] = shooter };
        if (gun.with != "")
        {
            var other = Original(gun.with, name);
            (shooter["parts"], shooter["sprIconItemGun"]) = (["#:GunsAlong"], other.IconOfShot?.Path);
            components["GunsAlong"] = new DataFields
            {
                ["guns"] = [$"#Other:{other.GetType().Name}"], ["counts"] = [1], ["shares"] = [gun.along * gun.strength],
            };
        }
        else if (gun.along > 0 && gun.helperBullet == null)
            components["GunsAlong"] = new DataFields { ["shares"] = [.. Strengths.Select(strength => strength * gun.strength * gun.along)] };
        return new DataFields
        {
            ["extends"] = parent,
            ["components"] = components,
            // A long bullet hits as wide as it is.
            ["children"] =
            [
                .. gun.with == "" ? [] : new DataNode[] { new DataFields { ["name"] = "Other", ["extends"] = "battle/guns/" + gun.with } },
                new DataFields
                {
                    ["name"] = "Shots",
                    ["components"] = new DataFields { ["BulletEmitter"] = new DataFields { ["hitShare"] = Math.Clamp(MathF.Min(size.X, size.Y) / MathF.Max(size.X, size.Y), 0.35f, 0.85f) } },
                },
            ],
        };
    }

    /// <summary>Without colours: the element gives them.</summary>
    public static string PathOfPicture(ShipGunSheet.Gun? gun) =>
        gun is not { shot: not "" } ? ""
        : gun.shot.StartsWith("fx-", StringComparison.Ordinal) || gun.shot.StartsWith("beam-", StringComparison.Ordinal) ? "battle/" + gun.shot
        : "battle/shot-ally-" + gun.shot;

    private static Picture? PictureOf(ShipGunSheet.Gun gun) => Assets.Load<Picture>(PathOfPicture(gun));

    private static DOStraightGun MakeLevels(ShipGunSheet.Gun gun)
    {
        gun.bullet.picture ??= PictureOf(gun);
        foreach (var side in gun.sides)
            side.picture ??= gun.bullet.picture;
        return new()
        {
            bullet = gun.bullet,
            timeSuper = gun.timeSuper,
            randomDelayTimeShot = gun.pauses ?? new(),
            listLevel = [.. Enumerable.Range(0, DOStraightGun.NormalLevels).Select(level => MakeLevel(gun, level))],
            listGunSuperLevel = MakeLevel(gun, DOStraightGun.NormalLevels),
            listEscort = [[Escort(1, 2)], [Escort(1, 3), Escort(2, 2)]],
        };
    }

    private static List<DOStraightGunElement> MakeLevel(ShipGunSheet.Gun gun, int level)
    {
        var row = new List<DOStraightGunElement>();
        int count = gun.barrels[level];
        int helpers = gun.helpers.Count > 0 ? gun.helpers[Math.Min(level, gun.helpers.Count - 1)] : 0;
        float strength = Strengths[level] * gun.strength / gun.rate / gun.shots, size = sizes[level] * (1 + Swells * LevelsAlike(gun, level));
        var besides = BesidesAt(gun, level).ToList();
        float each = strength * (1 - gun.along - besides.Sum(barrel => barrel.damageRatio)) / (gun.twins ? count * 2 : count);
        // Steps from the middle: 0, 1, 2 for an odd number, 0.5, 1.5 for an even one.
        for (float step = gun.twins || count % 2 == 1 ? 0 : 0.5f; step <= (gun.twins ? count - 1 : (count - 1) / 2f); step++)
        {
            row.Add(new()
            {
                damageRatio = each,
                shotSpeedRatio = gun.rate,
                gunPosition = new((gun.twins ? step + 0.5f : step) * gun.gap, -step * gun.back),
                mirrored = gun.twins || step > 0,
                rotation = (gun.twins ? 1 + step / 2 : step) * gun.angle,
                delayTime = row.Count * gun.turns,
                share = gun.alternates && row.Count % 2 == 1 ? 0.5f : 0,
                shots = gun.shots,
                timeBetweenShots = gun.timeBetweenShots,
                leastPause = gun.leastPause,
                size = size,
                bullet = step >= 1 && gun.sides.Count > 0 ? gun.sides[Math.Min((int)step, gun.sides.Count) - 1] : null,
            });
        }
        if (gun.oneByOne)
        {
            row = [.. row.SelectMany(static barrel => barrel.OneByOne())];
            for (int i = 0; i < row.Count; i++)
                row[i].share = 0.5f * i / row.Count;
        }
        GunBullet[] woven = gun.helpersWeave ? [gun.helperBullet, gun.helperBullet.Twin()] : [gun.helperBullet];
        for (int pair = 1; pair <= helpers && gun.helperBullet != null; pair++)
        {
            row.AddRange(woven.Select(bullet => new DOStraightGunElement
            {
                damageRatio = strength * gun.along / (helpers * 2 * woven.Length), shotSpeedRatio = gun.rate / gun.helperShots, mirrored = true, delayTime = 0.05f * pair,
                shots = gun.shots * gun.helperShots, timeBetweenShots = TimeBetweenShotsOfHelpers,
                helper = pair, size = size, bullet = bullet,
            }));
        }
        float total = Strengths[level] * gun.strength;
        row.AddRange(besides.Select(barrel => barrel.With(total * barrel.damageRatio / barrel.shotSpeedRatio / barrel.shots / (barrel.mirrored ? 2 : 1), sizes[level])));
        return row;
    }

    /// <summary>Those up to this one that send no more shots than the one before.</summary>
    private static int LevelsAlike(ShipGunSheet.Gun gun, int level) => Enumerable.Range(1, level).Count(i => ShotsAt(gun, i) <= ShotsAt(gun, i - 1));

    private static int ShotsAt(ShipGunSheet.Gun gun, int level) =>
        gun.barrels[level] * (gun.twins ? 2 : 1) + BesidesAt(gun, level).Sum(static barrel => barrel.mirrored ? 2 : 1);

    private static IEnumerable<ShipGunSheet.Beside> BesidesAt(ShipGunSheet.Gun gun, int level) =>
        gun.besides.Where(barrel => barrel.fromLevel <= level + 1 && barrel.toLevel > level);

    /// <summary>Light shots at the outer sides of a grander ship.</summary>
    private static DOStraightGunElement Escort(int place, int bolt) => new()
    {
        isEscort = true, damageRatio = 0.03f, gunPosition = new(0.2f + 0.3f * place, -0.15f * place), mirrored = true, delayTime = 0.04f * place,
        bullet = new() { picture = Assets.Load<Picture>($"battle/shot-ally-bolt-{bolt}"), speed = 13 },
    };
}
