using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What can happen to a ship or its player at any moment, some of it at nearly the same time, then nothing for a while.</summary>
internal sealed class Mischief
{
    private const int MostAtOnce = 6;

    /// <summary>Seconds after which somebody gives up: some battles have no end.</summary>
    private const float Patience = 200;

    private static readonly string[] pickups =
    [
        "booster-alchemy", "booster-dash", "booster-dash", "booster-drone", "booster-magnet", "booster-shield", "dual", "fire-air", "fire-storm", "flying-leaf", "gun-1", "gun-2", "gun-3",
        "homing-leaf", "ice-ball", "ice-pierce", "level", "score", "skill", "super", "thorn", "thunder-ball", "hp", "coin-100",
    ];

    private readonly BattleSession session;
    private readonly GamePlayManager battle;
    private readonly Rng dice;
    private readonly (string Name, int Weight, Action Do)[] deeds;
    private int wait = 200, left;

    /// <summary>Frames until the player is back, and what the window says then.</summary>
    private int away;

    private AppNotice? back;

    public Mischief(BattleSession session, GamePlayManager battle, Rng dice)
    {
        (this.session, this.battle, this.dice) = (session, battle, dice);
        deeds =
        [
            ("pickup", 9, TakeSomething),
            ("special skill", 4, UseSkill),
            ("great move", 1, () => battle.btnSuperSquadrone?.OnBtnSkillClicked()),
            ("pause", 2, () => Leave(battle.OpenPauseScreen, null)),
            ("lost focus", 1, () => Leave(() => session.World.Notify(AppNotice.FocusLost), AppNotice.FocusGained)),
            ("put aside", 1, () => Leave(() => session.World.Notify(AppNotice.Paused), AppNotice.Resumed)),
            ("asleep", 1, () => Leave(() => session.World.Notify(AppNotice.Slept), null)),
            ("hit", 2, () => Ship?.SetUpHitByEnemy()),
            ("fall", 1, Fall),
            ("jolt", 1, () => Ship?.BeParalysed(new() { canParalysed = true, paralysedTime = 2 })),
            ("bubble", 1, () => Ship?.SetUpShotSlowly()),
            ("giddy", 1, () => Ship?.ApplyEffect(new DizzyEffect(3))),
            ("helper", 1, () => battle.playerManager.AddTemporaryDrone(Assets.Load<Template>("battle/drones/helper-guard")!, 1 + dice.Range(0, 8))),
            ("alchemy", 1, battle.waveManager.TurnAllMonstersToGold),
            ("strong hits", 2, WeakenBosses),
        ];
    }

    private IMountController? Ship => battle.Mount is { currentState: IMountController.State.fly, immortal: false } ship ? ship : null;

    /// <summary>After each frame.</summary>
    public void Go()
    {
        if (away > 0)
        {
            if (--away == 0)
                ComeBack();
            return;
        }
        if (battle.IsPauseGame)
            ComeBack();
        if (battle.currentState != GamePlayManager.State.play || battle.IsEnding)
            return;
        if (battle.SecondsPlayed > Patience)
            battle.OpenPauseScreen();
        if (--wait > 0)
            return;
        if (left <= 0)
            left = dice.Range(1, MostAtOnce + 1);
        Draw();
        wait = --left > 0 ? dice.Range(1, 45) : dice.Range(300, 1400);
    }

    private void Draw()
    {
        int drawn = dice.Range(0, deeds.Sum(static deed => deed.Weight));
        var deed = deeds.First(deed => (drawn -= deed.Weight) < 0);
        session.Did($"{deed.Name} at {battle.SecondsPlayed:0.0}");
        deed.Do();
    }

    private void TakeSomething()
    {
        if (battle.Mount is not { } ship)
            return;
        string name = dice.Pick(pickups);
        session.Did(name);
        var template = Assets.Load<Template>("battle/items/" + name)!;
        if (template.Get<ItemBoosterDrop>() is not { } booster)
        {
            battle.itemManager.CreateItem(template, ship.Object.Position);
            return;
        }
        var gift = Pools.Of(Constant.poolNameItem).Spawn<ItemBoosterDrop>(template, ship.Object.Position);
        gift.SetBoosterType(booster.BoosterType);
        gift.Install();
    }

    private void UseSkill()
    {
        battle.btnSkill?.FillNow();
        if (battle.btnSkill is { canBeTouched: true } skill)
            skill.OnBtnSkillClicked();
    }

    private void Fall()
    {
        if (Ship is not { } ship || Time.Scale == 0)
            return;
        ship.hp = 1;
        ship.SetUpHitByEnemy();
    }

    private void WeakenBosses()
    {
        foreach (var enemy in battle.enemyContainer.listEnemies)
        {
            if (enemy.isBoss && enemy.IsInsideView)
                enemy.hp = MathF.Min(enemy.hp, enemy.maxHp * 0.3f);
        }
    }

    private void Leave(Action leave, AppNotice? back)
    {
        leave();
        (away, this.back) = (1 + dice.Range(0, 150), back);
    }

    private void ComeBack()
    {
        if (back is { } notice)
            session.World.Notify(notice);
        back = null;
        if (!battle.IsPauseGame)
            return;
        if (dice.Chance(0.02f) || battle.SecondsPlayed > Patience)
        {
            session.Did("gives up");
            battle.Quit();
        }
        else
            battle.ClosePauseScreen();
    }
}
