using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/battle/weapons.json: what skills and equipment fire beside the ship's guns.</summary>
public sealed class WeaponSheet : DataAsset
{
    public Dictionary<string, Shot> shots = [];

    /// <summary>Of passive skills.</summary>
    public Dictionary<string, Weapon> skills = [];

    /// <summary>Of equipment, and the super shots of the ships.</summary>
    public Dictionary<string, Weapon> weapons = [];

    /// <summary>A bullet.</summary>
    public sealed class Shot
    {
        /// <summary>Otherwise the ally's shot of the same name.</summary>
        public string picture = "";

        /// <summary>Of the picture.</summary>
        public float scale = 1;

        /// <summary>Degrees a second that it turns after its target, and for how many seconds.</summary>
        public float follows;

        public float followsFor = 3;

        /// <summary>Degrees a second about itself.</summary>
        public float spins;

        public bool pierces;

        /// <summary>Shots of enemies vanish on it, and it flies on.</summary>
        public bool wipes;

        /// <summary>The explosion in which it ends.</summary>
        public string bursts = "";

        /// <summary>It also hurts whom it hits, for explosions that do no such harm.</summary>
        public bool hits;
    }

    /// <summary>Guns of one kind, one at each place.</summary>
    public class Weapon
    {
        public string gun = "ally-normal";

        /// <summary>One of the sheet, or any other of battle/bullets. Beams have none.</summary>
        public string shot = "";
        public List<Vector2> at = [new(0, 0.3f)];

        /// <summary>Degrees of each gun, in the order of the places.</summary>
        public List<float> angles = [];

        /// <summary>Bullets of a turn from each gun: side by side, and one row after the other.</summary>
        public int count = 1;

        public int rows = 1;
        public float rowsApart = 0.12f;

        /// <summary>Degrees between the bullets of a fan.</summary>
        public float fan;

        /// <summary>After so many turns it stops by itself; 0 is never.</summary>
        public int turns;

        public float speed = 8;

        /// <summary>Turns a second, where nobody else sets them.</summary>
        public float pace = 1;

        /// <summary>Seconds for which whoever is hit is slow, burns or is poisoned.</summary>
        public float slows, burns, poisons;

        /// <summary>Of the damage, for each dose of the poison.</summary>
        public float shareOfPoison = 0.02f;

        public string sound = "";

        /// <summary>The sound with which it begins, besides that of its guns.</summary>
        public string begins = "";

        /// <summary>Seconds for which the ship draws itself together before it fires.</summary>
        public float gathers;

        /// <summary>All bullets of a turn together do this share of what the skill promises.</summary>
        public float strength = 1;

        /// <summary>Of pickups: percent of the ship's bullet for each bullet of a turn, and whose colours they have.</summary>
        public float percent;

        public ICharacterController.Element aura;

        /// <summary>Of the ship's wings meanwhile, where it is not that of the element.</summary>
        public GlowColor glow;

        /// <summary>Seconds for which a pickup gives it; 0 is as long as the others.</summary>
        public float seconds;

        /// <summary>Seconds in which it goes out.</summary>
        public float fades;

        /// <summary>Seconds until guns that end by themselves fire again.</summary>
        public float pause;

        /// <summary>Seconds between the first shot of the ship that it stays with and its own.</summary>
        public float lead = 1;

        /// <summary>What circles the ship instead of flying off: so many of the shot, on one ring or two.</summary>
        [Limits(0, 100)]
        public int circling;

        public float ring = 1.15f, farRing;

        /// <summary>Seconds that they circle; 0 is always.</summary>
        public float lasts;

        /// <summary>Seconds until they have their ring.</summary>
        public float opens = 1;

        /// <summary>A great move in place of the drones, and the sound that goes on as long as they are away.</summary>
        public bool hidesDrones;

        public string soundWhile = "";

        /// <summary>What a warden shows at the hand that throws, one of battle/effects.</summary>
        public string flash = "";

        /// <summary>Smooth ways that its shots take, from the gun.</summary>
        public List<List<Vector2>> ways = [];

        /// <summary>How its beams burn, where that is not left to the gun.</summary>
        public Beam beam;

        /// <summary>Guns of other kinds that fire along, each as strong as it says itself.</summary>
        public List<Weapon> with = [];

        /// <summary>What is to be seen at the ship while it shoots, one of battle/skills/parts.</summary>
        public string shows = "";

        /// <summary>
        /// The next shot waits at the ship's nose, for each of its stars so many units above its middle; the last one also for
        /// all further stars.
        /// </summary>
        public List<float> heights = [];

        /// <summary>They keep upright.</summary>
        public bool upright;

        /// <summary>It goes on while the ship is silent.</summary>
        public bool ignoresSilence;

        /// <summary>The skill whose weapon gives way to this one.</summary>
        public string replaces = "";

        /// <summary>The skill whose weapon has the other side of the ship. Without it this one keeps to the middle.</summary>
        public string besides = "";

        /// <summary>What flies beside the ship and carries the guns. Each of several, with spaces between them, has its own.</summary>
        public string carrier = "";

        public string[] Carriers => carrier.Split(' ', StringSplitOptions.RemoveEmptyEntries);

        /// <summary>Its guns fire from the shots that are announced by this name, or where these burst.</summary>
        public string rides = "";

        public bool waitsForBurst;

        /// <summary>The class of the weapon, where it is more than guns.</summary>
        public string kind = nameof(TemporaryWeapon);
    }

    /// <summary>Beams that burn until they are stopped.</summary>
    public sealed class Beam
    {
        /// <summary>Units from which they grow, and to which, in so many seconds.</summary>
        public float from = 0.8f;

        public float to = 15;
        public float time = 0.8f;

        /// <summary>Smooth ways from each gun, in the order of the places; those without one are straight.</summary>
        public List<List<Vector2>> curves = [];

        /// <summary>Where these ways break.</summary>
        public List<List<Vector2>> kinks = [];
    }
}

/// <summary>
/// Makes "battle/skills/NAME" and "battle/weapons/NAME" for every weapon of the sheet, and "battle/bullets/NAME" for every
/// shot. A file at such a path takes its place.
/// </summary>
public sealed class WeaponModels : IAssetSource
{
    private const string Skills = "battle/skills/", Weapons = "battle/weapons/", Bullets = "battle/bullets/";

    private static WeaponSheet Sheet => Assets.Load<WeaponSheet>("battle/weapons")!;

    public object? Make(Type type, string path)
    {
        if (type != typeof(Template))
            return null;
        if (path.StartsWith(Bullets, StringComparison.Ordinal))
            return Sheet.shots.ContainsKey(path[Bullets.Length..]) ? MakeShot(path[Bullets.Length..]) : null;
        return path.StartsWith(Skills, StringComparison.Ordinal) && Sheet.skills.TryGetValue(path[Skills.Length..], out var weapon)
            || path.StartsWith(Weapons, StringComparison.Ordinal) && Sheet.weapons.TryGetValue(path[Weapons.Length..], out weapon) ? Make(weapon) : null;
    }

    public IEnumerable<string> Paths(Type type) =>
        type != typeof(Template) ? [] :
        [
            .. Sheet.shots.Keys.Select(name => Bullets + name), .. Sheet.skills.Keys.Select(name => Skills + name), .. Sheet.weapons.Keys.Select(name => Weapons + name),
        ];

    private static DataNode MakeShot(string name)
    {
        var shot = Sheet.shots[name];
        var (picture, size) = LookOf(name);
        float width = MathF.Min(size.X, size.Y);
        var bullet = new DataFields
        {
            ["bodyInfo"] = new DataFields { ["bodySize"] = size, ["sizeOnCamera"] = new Vector2(MathF.Max(size.X, size.Y)) },
            ["bulletInfo"] = new DataFields { ["canPenetrated"] = shot.pierces, ["canExplode"] = shot.bursts != "", ["damagedBeforeExploding"] = shot.hits },
        };
        if (shot.follows > 0)
            (bullet["rotSpeed"], bullet["timeFollowTarget"]) = (shot.follows, shot.followsFor);
        if (shot.bursts != "")
            bullet["explosionBonus"] = "battle/explosions/" + shot.bursts;
        if (shot.wipes)
            (bullet["class"], bullet["outlastsShots"]) = (nameof(BulletDestroyBulletController), true);
        var components = new DataFields
        {
            ["Sprite"] = new DataFields { ["picture"] = picture, ["size"] = size },
            ["BulletController"] = bullet,
        };
        if (shot.spins != 0)
            components["RotateSelf"] = new DataFields { ["speed"] = shot.spins };
        return new DataFields
        {
            ["extends"] = "battle/bullets/ally",
            ["components"] = components,
            ["children"] =
            [
                new DataFields
                {
                    ["name"] = "Hit",
                    ["layer"] = shot.wipes ? BattleLayers.Skill : null,
                    ["components"] = new DataFields { ["CapsuleCollider"] = new DataFields { ["size"] = new Vector2(width * 0.75f, MathF.Max(size.Y, width) * 0.8f) } },
                },
            ],
        };
    }

    /// <summary>
    /// What a shown ship has of its skills: nothing of those that nobody sees before they act. Helpers have a place beside the
    /// ship, the rest circles it.
    /// </summary>
    public static IEnumerable<(Picture Look, Vector2? Place)> MarksOf(IEnumerable<IPassiveSkillInfo.Type> skills)
    {
        var weapons = skills.Select(skill => (Name: skill.ToString(), Weapon: Sheet.skills.GetValueOrDefault(skill.ToString()))).Where(static skill => skill.Weapon != null).ToList();
        foreach (var (name, weapon) in weapons)
        {
            if (weapon!.kind != nameof(TemporaryWeapon) || weapons.Exists(other => other.Weapon!.replaces == name))
                continue;
            var shot = weapon.shot == "" ? null : PictureOf(Assets.Load<Template>(Bullets + weapon.shot));
            foreach (string carrier in weapon.Carriers)
            {
                var helper = Assets.Load<Template>(Skills + "parts/" + carrier);
                yield return (weapon.circling > 0 ? shot! : PictureOf(helper)!, helper!.Prototype.LocalPosition);
            }
            for (int i = 0; shot != null && weapon.Carriers.Length == 0 && i < Math.Max(weapon.circling, weapon.at.Count); i++)
                yield return (shot, null);
        }
    }

    private static Picture? PictureOf(Template? template) => template?.Prototype.GetInChildren<Sprite>(includeInactive: true)?.Picture;

    /// <summary>One of the weapon's guns, as a child of whoever carries it.</summary>
    public static DataFields MakeGun(WeaponSheet.Weapon weapon, int index, string name)
    {
        string gun = "battle/guns/" + weapon.gun, kind = KindOf(weapon);
        var values = new DataFields { ["damageRatio"] = weapon.percent > 0 ? weapon.strength : weapon.strength / (weapon.at.Count * weapon.count * weapon.rows * Math.Max(weapon.Carriers.Length, 1)) };
        if (weapon.circling > 0)
        {
            values["bodies"] = [.. Enumerable.Range(0, weapon.circling).Select(i => $"#Body{i}")];
            (values["radius"], values["farRadius"], values["speed"]) = (weapon.ring, weapon.farRing, weapon.speed);
            (values["timeToCircle"], values["timeToOpen"], values["turnsAlong"]) = (weapon.lasts, weapon.opens, !weapon.upright);
        }
        else if (weapon.shot != "")
        {
            (values["speedOfBullet"], values["numerOfBulletPerWave"]) = (weapon.speed, weapon.count);
            (values["numWavePerShot"], values["timeDelayForEachWave"]) = (weapon.rows, weapon.rowsApart);
        }
        var table = new DataFields { ["atkSpeed"] = weapon.pace };
        if (weapon.shot != "" && weapon.circling == 0)
            table["gunsLevelDetail"] = [new DataFields { ["bulletPrefab"] = Bullets + weapon.shot }];
        if (weapon.slows > 0)
            table["freezeStatusEffect"] = new DataFields { ["basicSlowChance"] = 100, ["basicPercentSpeedSlow"] = 40, ["basicTimeSlow"] = weapon.slows };
        if (weapon.burns > 0)
            table["burnStatusEffect"] = new DataFields { ["basicBurnChance"] = 100, ["basicPercentDamageBonusWhenBurn"] = 20, ["basicTimeBurn"] = weapon.burns };
        if (weapon.poisons > 0)
            table["poisonStatusEffect"] = new DataFields { ["basicPoisonChance"] = 100, ["basicTimePoison"] = weapon.poisons };
        // A gun that keeps its own shot keeps its table, too.
        if (weapon.shot != "" || kind == nameof(GunLaserController))
            values["gunValueDetail"] = table;
        List<DataNode> children = [.. Enumerable.Range(0, weapon.circling).Select(body => Circling(weapon.shot, body))];
        if (weapon.beam is { } beam)
            children.AddRange(Burn(beam, index, values));
        if (weapon.ways.Count > 0)
            values["listBezier"] = [.. weapon.ways.Select(Points)];
        if (weapon.turns > 0 && weapon.circling == 0)
            values["numberOfShot"] = weapon.turns;
        if (weapon.fan > 0)
            values["dDegree"] = weapon.fan;
        if (weapon.sound != "")
            values["sfxShot"] = "battle/" + weapon.sound;
        return new DataFields
        {
            ["name"] = name, ["extends"] = gun, ["at"] = weapon.at[index], ["rotation"] = index < weapon.angles.Count ? weapon.angles[index] : 0,
            ["components"] = new DataFields { [kind] = values },
            ["children"] = [.. children],
        };
    }

    /// <summary>A beam that bends needs an edge to hit with.</summary>
    private static IEnumerable<DataNode> Burn(WeaponSheet.Beam beam, int index, DataFields values)
    {
        (values["readyTime"], values["timeToBurn"], values["sweep"]) = (0f, 0f, 0f);
        (values["startLength"], values["length"], values["timeToGrow"]) = (beam.from, beam.to, beam.time);
        if (index >= beam.curves.Count || beam.curves[index].Count == 0)
            yield break;
        values["curve"] = Points(beam.curves[index]);
        if (index < beam.kinks.Count)
            values["kinks"] = Points(beam.kinks[index]);
        yield return new DataFields
        {
            ["name"] = "Beam",
            ["components"] = new DataFields { ["PulseAmmoController"] = new DataFields { ["bulletInfo"] = new DataFields { ["mainCollider"] = "#Way:EdgeCollider" } } },
            ["children"] =
            [
                new DataFields { ["name"] = "Hit", ["remove"] = true },
                new DataFields { ["name"] = "Way", ["layer"] = BattleLayers.BulletOfPlayer, ["components"] = new DataFields { ["EdgeCollider"] = new DataFields() } },
            ],
        };
    }

    private static DataNode Points(List<Vector2> points) => [.. points.Select(point => (DataNode)point)];

    public static string KindOf(WeaponSheet.Weapon weapon) => ShipGuns.Original(weapon.gun, "a line of battle/weapons.json").GetType().Name;

    private static DataNode Make(WeaponSheet.Weapon weapon)
    {
        var names = new List<DataNode>();
        var children = weapon.carrier == "" ? MakeGuns(weapon, "", names) : [];
        foreach (string carrier in weapon.Carriers)
        {
            string name = children.Count == 0 ? "Carrier" : $"Carrier{children.Count}";
            children.Add(new DataFields { ["name"] = name, ["extends"] = "battle/skills/parts/" + carrier, ["children"] = [.. MakeGuns(weapon, name + "/", names)] });
        }
        var root = new DataFields { ["guns"] = [.. names], ["pause"] = weapon.pause, ["lead"] = weapon.lead, ["timeToGather"] = weapon.gathers, ["shareOfPoison"] = weapon.shareOfPoison };
        if (weapon.hidesDrones)
            root["hidesDrones"] = true;
        if (weapon.soundWhile != "")
            root["sfxWhile"] = "battle/" + weapon.soundWhile;
        if (weapon.glow != GlowColor.ofElement)
            root["glow"] = weapon.glow.ToString();
        if (weapon.percent > 0)
            (root["percentDamageFromHost"], root["aura"], root["timeToUse"], root["timeToFade"]) = (weapon.percent, weapon.aura.ToString(), weapon.seconds, weapon.fades);
        if (weapon.besides != "")
            root["besides"] = weapon.besides;
        if (weapon.ignoresSilence)
            root["ignoresSilence"] = true;
        if (weapon.replaces != "")
            root["replaces"] = weapon.replaces;
        if (weapon.begins != "")
            root["sfxBegin"] = "battle/" + weapon.begins;
        if (weapon.flash != "")
            root["effectShot"] = "battle/effects/" + weapon.flash;
        if (weapon.shows != "")
        {
            root["shown"] = "#Shown";
            children.Add(new DataFields { ["name"] = "Shown", ["extends"] = "battle/skills/parts/" + weapon.shows, ["active"] = false });
        }
        if (weapon.heights.Count > 0)
        {
            var (picture, size) = LookOf(weapon.shot);
            (root["fireBallVisual"], root["fireBallPosition"]) = ("#Ball", [.. weapon.heights.Select(static height => (DataNode)height)]);
            children.Add(new DataFields
            {
                ["name"] = "Ball", ["components"] = new DataFields { ["Sprite"] = new DataFields { ["picture"] = picture, ["size"] = size, ["sortingLayer"] = "Player", ["order"] = 4 } },
            });
        }
        if (weapon.rides != "")
            (root["rides"], root["waitsForBurst"]) = (weapon.rides, weapon.waitsForBurst);
        return new DataFields { ["components"] = new DataFields { [weapon.rides != "" ? nameof(RidingWeapon) : weapon.heights.Count > 0 ? nameof(BallWeapon) : weapon.kind] = root }, ["children"] = [.. children] };
    }

    private static List<DataNode> MakeGuns(WeaponSheet.Weapon weapon, string parent, List<DataNode> names)
    {
        var guns = new List<DataNode>();
        foreach (var part in weapon.with.Prepend(weapon))
        {
            for (int i = 0; i < part.at.Count; i++)
            {
                string name = $"Gun{guns.Count}";
                guns.Add(MakeGun(part, i, name));
                names.Add($"#{parent}{name}:{KindOf(part)}");
            }
        }
        return guns;
    }

    private static DataNode Circling(string name, int number)
    {
        var (picture, size) = LookOf(name);
        return new DataFields
        {
            ["name"] = $"Body{number}",
            ["extends"] = "battle/bullets/ally-circling",
            ["components"] = new DataFields
            {
                ["Sprite"] = new DataFields { ["picture"] = picture, ["size"] = size },
                ["PulseAmmoController"] = new DataFields { ["bulletInfo"] = new DataFields { ["mainCollider"] = "#Hit" } },
            },
            ["children"] = [new DataFields { ["name"] = "Hit", ["components"] = new DataFields { ["CircleCollider"] = new DataFields { ["radius"] = MathF.Max(size.X, size.Y) * 0.45f } } }],
        };
    }

    private static (string Picture, Vector2 Size) LookOf(string name)
    {
        var shot = Sheet.shots[name];
        string picture = $"battle/{(shot.picture == "" ? "shot-ally-" + name : shot.picture)}@fire";
        return (picture, Assets.Load<Picture>(picture)!.Size / View.PixelsPerUnit * shot.scale);
    }
}
