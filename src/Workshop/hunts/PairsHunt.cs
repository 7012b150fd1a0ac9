using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Two things happen to a squad, one soon after the other. What works for a while works as long as it does alone, unless the other one takes
/// its place, and afterwards the squad is as it would be after either.
/// </summary>
internal sealed class PairsHunt : Hunt
{
    private const int FramesToLook = 29 * Clock.FramesPerSecond;

    /// <summary>Of the seconds that a thing works alone.</summary>
    private const float Least = 0.85f;

    private const string Weapon = "weapon", Boost = "booster", Hit = "hit", Silence = "silence";

    /// <summary>Seconds between the two: the longer one leads into the middle of a dash.</summary>
    private static readonly float[] gaps = [1, 2.5f];

    private static readonly Happening[] happenings =
    [
        new("twin guns", static _ => Take("dual"), static battle => Fires(battle) && battle.Mount!.aura.currentAtkPowerUpAuraController != null, Weapon),
        new("a super shot", static _ => Take("super"), HasWeapon, Weapon),
        new("thunder balls", static _ => Take("thunder-ball"), HasWeapon, Weapon),
        new("a burning beam", static _ => Take("fire-air"), HasWeapon, Weapon),
        new("double score", static _ => Take("score"), static battle => battle.Mount!.isUsingDoubleScore),
        new("a level", static _ => Take("level")),
        new("a gun", static _ => Take("gun-1")),
        new("another gun", static _ => Take("gun-2")),
        new("a shield", static _ => Take("booster-shield"), static battle => battle.boosterManager.activeBooster is ShieldBooster, Boost),
        new("a magnet", static _ => Take("booster-magnet"), static battle => battle.boosterManager.activeBooster is MagnetBooster, Boost),
        new("a dash", static _ => Take("booster-dash"), static battle => battle.boosterManager.activeBooster is HyperDashBooster, Boost),
        new("gold touch", static _ => Take("booster-alchemy"), null, Boost),
        new("a drone", static _ => Take("booster-drone"), null, Boost),
        new("the boss", static battle => battle.boosterManager.ClearAllBoosters(), null, Boost),
        new("the special skill", static battle => battle.btnSkill.OnBtnSkillClicked()),
        new("a bought shield", static battle => battle.consumableItems.shield.Instantiate<FleeceShield>(battle.Mount!.Object).JoinOnce(battle.Mount),
            static battle => battle.Mount!.Object.GetInChildren<FleeceShield>() is { isReady: true }),
        new("a hit", static battle => battle.Mount!.SetUpHitByEnemy(), null, Hit),
        new("a jolt", static battle => battle.Mount!.BeParalysed(new() { canParalysed = true, paralysedTime = 2, canPenetrated = true }), null, Silence),
        new("a bubble", static battle => battle.Mount!.SetUpShotSlowly()),
        new("dizziness", static battle => battle.Mount!.ApplyEffect(new DizzyEffect(3))),
    ];

    private static readonly Dictionary<string, Result> alone = [];

    public override string Name => "pairs";

    public override string Help => "two things that happen to a squad, one soon after the other";

    public override IEnumerable<string> Play(int seed)
    {
        var dice = new Rng(seed);
        var (first, second) = (dice.Pick(happenings), dice.Pick(happenings));
        float gap = dice.Pick(gaps);
        var (nothing, afterFirst, afterSecond) = (Alone(), Alone(first), Alone(second));
        var both = Watch(gap, first, second);
        var faults = both.Faults.ToList();
        if (first == second)
            return faults;
        Compare(0, first, second, afterFirst);
        Compare(1, second, first, afterSecond);
        foreach (var (name, value) in both.Squad)
        {
            if (value != nothing.Squad[name] && value != afterFirst.Squad[name] && value != afterSecond.Squad[name])
                faults.Add($"{name} is {value} after {first.Name}, then {second.Name}");
        }
        return faults;

        void Compare(int place, Happening one, Happening other, Result usual)
        {
            if (both.Seconds[place] < usual.Seconds[0] * Least && !(place == 0 && one.GivesWayTo(other)) && other.Group != Silence)
                faults.Add(string.Create(CultureInfo.InvariantCulture, $"{one.Name} works {both.Seconds[place]:0.0} s, not {usual.Seconds[0]:0.0}: {first.Name}, after {gap} s {second.Name}"));
        }
    }

    private static Result Alone(params Happening[] what)
    {
        string name = string.Concat(what.Select(static one => one.Name));
        return alone.TryGetValue(name, out var known) ? known : alone[name] = Watch(0, what);
    }

    private static Result Watch(float gap, params Happening[] what)
    {
        using var world = new World(1);
        DataManager.Instance = new();
        BattleSetup.Story(60, IMountInfo.MountType.Pombrel_03, 70, IPetInfo.PetType.Pet_00, IPetInfo.PetType.Pet_01);
        DataManager.Instance!.petData.listPetDetail.Add(new(IPetInfo.PetType.Pet_02, "spare", 1, isNew: false));
        Scenes.LoadNow(Constant.SCENENAME_GamePlay);
        var session = new BattleSession(world) { Place = string.Join(", then ", what.Select(static one => one.Name)) };
        session.Frames(240);
        var battle = GamePlayManager.Current;
        battle.Mount!.movermentController.FirstTouch = true;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        // Nobody comes but whom a dash calls.
        Tween.KillAll(battle);
        battle.btnSkill!.FillNow();
        session.Frames(60);
        var watch = new BattleWatch(session, battle);
        var seconds = new float[what.Length];
        int begun = 0;
        for (int frame = 0; frame < FramesToLook; frame++)
        {
            if (begun < what.Length && frame >= begun * gap * Clock.FramesPerSecond)
                what[begun++].Begin(battle);
            session.Frames(1);
            watch.Look();
            // Nobody flies out of the way of those whom a dash has left.
            if (battle.boosterManager.activeBooster is not HyperDashBooster)
                battle.enemyContainer.listEnemies.ToList().ForEach(static enemy => enemy.Retreat());
            for (int i = 0; i < begun; i++)
                seconds[i] += what[i].Works?.Invoke(battle) == true ? Time.Delta : 0;
        }
        return new(seconds, Look(battle), session.Faults);
    }

    private static void Take(string item)
    {
        var drop = Pools.Of(Constant.poolNameItem).Spawn<ItemController>(Assets.Load<Template>("battle/items/" + item)!, new(2, 3));
        (drop as ItemBoosterDrop)?.SetBoosterType(((ItemBoosterDrop)drop).BoosterType);
        drop.Install();
        drop.HandleTakenItem(GamePlayManager.Current.Mount!);
    }

    private static bool Fires(GamePlayManager battle) => battle.Mount is { isSilent: false, currentActiveGun.canShot: true };

    private static bool HasWeapon(GamePlayManager battle)
    {
        var weapons = new List<TemporaryWeapon>();
        battle.Mount!.Object.GetAllInChildren(weapons);
        return battle.Mount.aura.currentAtkPowerUpAuraController != null
            && weapons.Exists(static weapon => weapon.IsShooting && weapon.guns.Exists(static gun => gun is { canShot: true, currentState: IGunController.State.shot }));
    }

    private static Dictionary<string, string> Look(GamePlayManager battle)
    {
        var ship = battle.Mount!;
        return new()
        {
            ["points"] = $"{ship.hp}",
            ["steering"] = $"{ship.canTouch}",
            ["protection"] = $"{ship.immortal}",
            ["silence"] = $"{ship.isSilent}",
            ["speed of time"] = $"{TimeScaleManager.timeScale:0.00}",
            ["magnet"] = $"{ship.myMagnetAura.rect.Width}",
            ["gun"] = $"{ship.CurrentIndexGun} {ship.currentActiveGun.canShot} {ship.currentActiveGun.attackSpeedMultiplier}",
            ["glow"] = $"{ship.aura.currentAtkPowerUpAuraController != null}",
            ["sky"] = $"{battle.backgroundManager!.darkness.Color.A:0.00} {battle.backgroundManager.layers[0].Speed:0.00}",
        };
    }

    /// <param name="Works">True as long as the player has something of it.</param>
    /// <param name="Group">Of these the newer one takes the place of the older one.</param>
    private sealed record Happening(string Name, Action<GamePlayManager> Begin, Func<GamePlayManager, bool>? Works = null, string Group = "")
    {
        public bool GivesWayTo(Happening other) => Group != "" && Group == other.Group || other.Group == Hit && Name is "a shield" or "a bought shield";
    }

    private sealed record Result(float[] Seconds, Dictionary<string, string> Squad, List<string> Faults);
}
