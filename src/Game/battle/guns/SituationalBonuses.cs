/*
 * Turns battle events and a gun's own callbacks into temporary bonus totals on the host's record.
 * For is the way in: it finds or creates the component for the gun's host, Subscribe hooks the
 * battle callbacks whose bonuses the host has, and Join hooks the gun. Handlers then change
 * totals, mostly through Set, which makes the joined guns recompute when a value really changes.
 * OnFrame polls what is measured over time or by position: standing still, nearby enemies, and a
 * boss already present. Clear zeroes most totals when a gun stops adding bonuses, and the last gun
 * to leave destroys the component, which unhooks it from the battle.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Watches for the situations in which a ship or drone is stronger: after a miss, while it stands still, on every third turn.
/// What holds at the moment stands in its record, where all its guns read it. However many guns it has, it earns once: with
/// those that may add bonuses, as only the gun in use does on a ship.
/// </summary>
public sealed class SituationalBonuses : Component
{
    /// <summary>
    /// Ceiling of the summed critical chance for misses, in the same unit as the host's bonus per
    /// miss.
    /// </summary>
    private const float MostForMisses = 100;
    private const float TimeToStandStill = 0.7f;
    private const int KillsToBerserk = 30;
    /// <summary>
    /// Seconds a blood thirst streak outlives its latest kill.
    /// </summary>
    private const float TimeBetweenKills = 1;
    private const float TimeAfterSkill = 15;
    private const float TimeOfBleeding = 30;
    private const float SurroundedRadius = 4;

    private readonly List<IGunController> guns = [];
    /// <summary>
    /// Set once in Subscribe, so OnFrame looks for a boss only for a host with a boss bonus.
    /// </summary>
    private bool wantsBosses;
    /// <summary>
    /// Null when the gun has no shooter; the berserk effects are then left unhooked.
    /// </summary>
    private ICharacterController? fighter;
    private CharactorParameterBonus host;
    private CallbackInGamePlay battle;
    /// <summary>
    /// Seconds since the last reported move. It grows only while some gun may earn and the host has
    /// the standing bonus.
    /// </summary>
    private float stillFor;
    /// <summary>
    /// Bleedings still running, each with its own timer.
    /// </summary>
    private int wounds;
    /// <summary>
    /// Place in the cycle of three: 0 before the first turn, then 1, 2, 3, 1 and so on.
    /// </summary>
    private int turns;
    /// <summary>
    /// The gun whose turns are being counted, so that guns firing side by side don't advance the
    /// cycle together.
    /// </summary>
    private IGunController counted;
    private Tween endOfCombo;

    private bool CanEarn
    {
        get
        {
            foreach (var gun in guns)
            {
                if (gun.IsThere() && gun.canAddParameterBonus)
                    return true;
            }
            return false;
        }
    }

    /// <summary>That of the gun's host, who has only one. Null for a host without any such bonus.</summary>
    public static SituationalBonuses? For(IGunController gun)
    {
        // Guns of enemies, guns without a host record and guns outside a battle get null, so
        // callers must expect it.
        var host = gun.parameterBonusFromHost;
        if (host == null || gun.whoShot is IEnemyController || GamePlayManager.instance == null)
            return null;
        if (!host.situations.Alive())
        {
            var bonuses = new SituationalBonuses { fighter = gun.whoShot, host = host, battle = GamePlayManager.instance.callbackManager };
            // Subscribing comes before attaching and storing. A host without a matching bonus has
            // hooked nothing at this point, so the new component can simply be dropped.
            if (!bonuses.Subscribe())
                return null;
            (gun.whoShot.Alive() ? gun.whoShot.Object : gun.Object).Add(bonuses);
            // Later guns of the same host find this one through the record and share its counters.
            host.situations = bonuses;
        }
        host.situations.Join(gun);
        return host.situations;
    }

    /// <summary>The gun has forgotten its host. What that one has earned stays.</summary>
    public void Leave(IGunController gun)
    {
        // Remove is false for a gun that never joined, so a stray call cannot destroy the
        // component.
        if (guns.Remove(gun) && guns.Count == 0 && this.Alive())
            Destroy();
    }

    protected override void OnDestroyed()
    {
        // Taking off a handler that was never added does nothing, so the list needn't repeat the
        // conditions of Subscribe. A handler added there must be taken off here, or the battle
        // would go on calling a destroyed component.
        battle.callbackFightBoss -= FightBoss;
        battle.callbackFinishBoss -= FinishBoss;
        battle.callbackDestroyEnemy -= ForgetTarget;
        battle.callbackMountMoved -= Move;
        battle.callbackEnemyDie -= CountToBerserk;
        battle.callbackEnemyDie -= AddBloodThirst;
        battle.callbackWhenHaveManyEnemiesInScreen -= MeetMany;
        battle.callbackWhenHaveNotMuchEnemiesInScreen -= MeetFew;
        battle.callbackActiveSkillFinished -= GrowForAMoment;
        battle.callbackActiveSkillFinished -= GrowForGood;
        battle.callbackMountIsBleeding -= Bleed;
    }

    protected override void OnFrame()
    {
        if (!CanEarn)
            return;
        // Whoever comes, or comes back, in the middle of the fight.
        if (wantsBosses && !host._tmpCheckFightingBoss && GamePlayManager.instance is { waveManager.IsBossThere: true })
            FightBoss();
        // Time is added inside the condition, so it runs only for hosts with this bonus. With
        // frames of 0.25 seconds the sum goes 0.25, 0.5, 0.75, and the third frame grants it.
        // Later frames set the same value, which Set ignores.
        if (host.criticalBonusWhenMountStandStill > 0 && (stillFor += Time.Delta) >= TimeToStandStill)
            Set(ref host._tmpTotalCriticalBonusWhenMountStandStill, host.criticalBonusWhenMountStandStill);
        // Scales with the crowd: 5 percent and three enemies in range give 15. Guns are refreshed
        // only when the product changes.
        if (host.percentDamageBonusWhenBeSurrounded > 0)
            Set(ref host._tmpTotalPercentDamageBonusWhenBeSurrounded, host.percentDamageBonusWhenBeSurrounded * CountAround());
    }

    private bool Subscribe()
    {
        bool any = false;
        // No battle callback is needed for these; Join and OnFrame serve them. They are still
        // asked about so that a host with nothing else gets its component.
        Wants(host.criticalChanceBonusWhenShootMiss, host.percentStatusEffectAppearBonusWhenMissBefore, host.percentDamageBonusWhenBeSurrounded);
        Wants(host.percentDamageBonusAfterThreeTimesShot, host.criticalChanceBonusAfterThreeTimesShot);
        // The assignment inside the condition is intended: OnFrame needs the answer later.
        if (wantsBosses = Wants(host.criticalChanceBonusWhenFightBoss, host.percentDamageBonusWhenFightBoss))
        {
            battle.callbackFightBoss += FightBoss;
            battle.callbackFinishBoss += FinishBoss;
        }
        if (Wants(host.comboStrikeValueDetail.percentDamageBonus))
            battle.callbackDestroyEnemy += ForgetTarget;
        if (Wants(host.criticalBonusWhenMountStandStill))
            battle.callbackMountMoved += Move;
        if (Wants(host.berserkValueDetail.percentAtkSpeedBonus))
        {
            battle.callbackEnemyDie += CountToBerserk;
            if (fighter != null)
            {
                // Assigned rather than added, so a later component for the same host replaces the
                // pair instead of doubling it.
                host.berserkValueDetail.callbackBerserk = fighter.SetUpEffectStatusBerserk;
                host.berserkValueDetail.callbackFinishBerserk = fighter.SetUpFinishEffectStatusBerserk;
            }
        }
        if (Wants(host.bloodThirstyValueDetail.percentDamageBonus))
            battle.callbackEnemyDie += AddBloodThirst;
        if (Wants(host.percentDamageBonusWhenHaveManyEnemiesInScreen))
        {
            GamePlayManager.Current.enemyContainer?.RegisterActionCheckQuantityEnemiesInScreen();
            battle.callbackWhenHaveManyEnemiesInScreen += MeetMany;
            battle.callbackWhenHaveNotMuchEnemiesInScreen += MeetFew;
        }
        if (Wants(host.percentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill, host.criticalChanceBonusInTheMomentAfterUsingSpecialSkill))
            battle.callbackActiveSkillFinished += GrowForAMoment;
        if (Wants(host.criticalChanceBonusAfterUsingSpecialSkill, host.percentAtkSpeedBonusAfterUsingSpecialSkill, host.percentDamageBonusAfterUsingSpecialSkill))
            battle.callbackActiveSkillFinished += GrowForGood;
        if (Wants(host.percentAtkSpeedBonusWhenBeBleeding))
            battle.callbackMountIsBleeding += Bleed;
        return any;

        // One positive value is enough; zero and negative ones count as not having the bonus. Each
        // positive answer is also gathered in any, which decides whether the component is kept.
        bool Wants(float value, float second = 0, float third = 0)
        {
            bool wants = value > 0 || second > 0 || third > 0;
            any |= wants;
            return wants;
        }
    }

    private void Join(IGunController gun)
    {
        guns.Add(gun);
        // The totals belong to the host, so one gun's stop clears them for all its guns.
        gun.callbackStopAddParameterBonus += Clear;
        if (host.criticalChanceBonusWhenShootMiss > 0)
        {
            // Misses pile up until a hit puts the total back to zero.
            gun.callbackShotMiss += AddForMiss;
            gun.callbackHitEnemy += (_, _) => Set(ref host._tmpTotalCriticalChanceBonusWhenShootMiss, 0);
        }
        if (host.comboStrikeValueDetail.percentDamageBonus > 0)
            gun.callbackHitEnemy += (target, _) => HitTarget(target);
        if (host.percentStatusEffectAppearBonusWhenMissBefore > 0)
        {
            // Two different callbacks feed this total, and only the effect condition being met
            // empties it.
            gun.callbackShotMiss += AddForMissedEffect;
            gun.callbackShotMissEffectConditionBefore += AddForMissedEffect;
            gun.callbackShotHitEffectConditionBefore += () => Set(ref host._tmpTotalPercentStatusEffectAppearBonusWhenMissBefore, 0);
        }
        if (host.percentDamageBonusAfterThreeTimesShot > 0 || host.criticalChanceBonusAfterThreeTimesShot > 0)
        {
            // The gun is captured because CountTurn must know whose turn began.
            gun.callbackStartWaveShot += () => CountTurn(gun);
        }
    }

    /// <summary>The host may earn nothing for now. What the special skill and crowds gave stays.</summary>
    private void Clear()
    {
        // Most totals are zeroed directly, without a refresh for each; only the boss and berserk
        // steps go through Set.
        host._tmpTotalCriticalChanceBonusWhenShootMiss = host._tmpTotalPercentStatusEffectAppearBonusWhenMissBefore = 0;
        FinishBoss();
        host.comboStrikeValueDetail.lastTarget = null;
        host.comboStrikeValueDetail.totalPercentDamageBonus = host.bloodThirstyValueDetail.totalPercentDamageBonus = 0;
        host._tmpTotalCriticalBonusWhenMountStandStill = host._tmpTotalPercentDamageBonusWhenBeSurrounded = 0;
        host._tmpTotalCriticalChanceBonusInTheMomentAfterUsingSpecialSkill = host._tmpPercentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill = 0;
        host._tmpTotalPercentAtkSpeedBonusWhenBeBleeding = 0;
        host._tmpTotalPercentDamageBonusAfterThreeTimesShot = host._tmpTotalCriticalChanceBonusAfterThreeTimesShot = 0;
        stillFor = wounds = turns = 0;
        // Ends the state and its speed bonus, but kills already counted towards the next berserk
        // remain.
        EndBerserk();
        // Pending timers must go with the totals. Otherwise the end of a bleeding from before the
        // clear would take away a wound received after it.
        Tween.KillAll(this);
    }

    /// <summary>Bullets to come take the new values.</summary>
    private void Set(ref float total, float value)
    {
        // Callers may set the same value every frame or every hit; this check keeps the guns from
        // recomputing each time.
        if (total == value)
            return;
        total = value;
        Refresh();
    }

    private void Refresh()
    {
        foreach (var gun in guns)
        {
            // A gun that may not add bonuses is passed over, though it stays joined.
            if (!gun.canAddParameterBonus)
                continue;
            gun.SetInfoAgain();
            gun.ApplyAttackSpeedMultiplier();
        }
    }

    /// <summary>
    /// With 30 per miss the total runs 30, 60, 90, then stops at 100.
    /// </summary>
    private void AddForMiss() => Set(
        ref host._tmpTotalCriticalChanceBonusWhenShootMiss, MathF.Min(host._tmpTotalCriticalChanceBonusWhenShootMiss + host.criticalChanceBonusWhenShootMiss, MostForMisses));

    /// <summary>
    /// Unlike the critical chance, this sum has no ceiling here.
    /// </summary>
    private void AddForMissedEffect() => Set(
        ref host._tmpTotalPercentStatusEffectAppearBonusWhenMissBefore,
        host._tmpTotalPercentStatusEffectAppearBonusWhenMissBefore + host.percentStatusEffectAppearBonusWhenMissBefore);

    private void FightBoss()
    {
        // The flag keeps OnFrame from starting the same fight again each frame. FinishBoss lowers
        // it, so a boss still present after a clear is picked up anew.
        host._tmpCheckFightingBoss = true;
        Set(ref host._tmpTotalCriticalChanceBonusWhenFightBoss, host.criticalChanceBonusWhenFightBoss);
        Set(ref host._tmpTotalPercentDamageBonusWhenFightBoss, host.percentDamageBonusWhenFightBoss);
    }

    private void FinishBoss()
    {
        host._tmpCheckFightingBoss = false;
        Set(ref host._tmpTotalCriticalChanceBonusWhenFightBoss, 0);
        Set(ref host._tmpTotalPercentDamageBonusWhenFightBoss, 0);
    }

    private void HitTarget(SceneObject? target)
    {
        // The first hit on a new target gives nothing and only starts the streak. With 5 per hit
        // and a limit of 12, hits on one target give 0, 5, 10, 12.
        var combo = host.comboStrikeValueDetail;
        bool isSame = combo.lastTarget == target;
        combo.lastTarget = target;
        Set(ref combo.totalPercentDamageBonus, isSame ? MathF.Min(combo.totalPercentDamageBonus + combo.percentDamageBonus, combo.limitPercentDamageBonus) : 0);
    }

    private void ForgetTarget(IEnemyController enemy)
    {
        // Only the loss of the current target breaks the streak; other enemies' ends leave it
        // alone.
        if (host.comboStrikeValueDetail.lastTarget == enemy.Object)
            HitTarget(null);
    }

    private void Move(Vector2 place)
    {
        stillFor = 0;
        Set(ref host._tmpTotalCriticalBonusWhenMountStandStill, 0);
    }

    private void CountToBerserk()
    {
        var berserk = host.berserkValueDetail;
        // The order of the tests matters: the count rises only when a gun may earn and no berserk
        // is running. Kills 1 to 29 return here, the 30th goes on.
        if (!CanEarn || berserk.isBerserk || ++berserk.totalEnemyKilled < KillsToBerserk)
            return;
        berserk.totalEnemyKilled = 0;
        ForceBerserk();
    }

    /// <summary>Without the kills.</summary>
    public void ForceBerserk()
    {
        var berserk = host.berserkValueDetail;
        // A call during a berserk neither restarts nor lengthens it.
        if (berserk.isBerserk)
            return;
        berserk.isBerserk = true;
        Set(ref berserk.totalpercentAtkSpeedBonus, berserk.percentAtkSpeedBonus);
        Tween.Call(berserk.timeDuration, EndBerserk).LinkTo(this);
    }

    private void EndBerserk()
    {
        host.berserkValueDetail.isBerserk = false;
        Set(ref host.berserkValueDetail.totalpercentAtkSpeedBonus, 0);
    }

    private void AddBloodThirst()
    {
        if (!CanEarn)
            return;
        var thirst = host.bloodThirstyValueDetail;
        // With 10 per kill and a limit of 25, quick kills give 10, 20, 25.
        Set(ref thirst.totalPercentDamageBonus, MathF.Min(thirst.totalPercentDamageBonus + thirst.percentDamageBonus, thirst.limitPercentDamageBonus));
        // The old timer must stop first, or it would end the streak too early. Kills at 0 and 0.8
        // seconds keep the bonus until 1.8, not 1.0.
        endOfCombo.Kill();
        endOfCombo = Tween.Call(TimeBetweenKills, () => Set(ref thirst.totalPercentDamageBonus, 0)).LinkTo(this);
    }

    private void MeetMany() => Set(ref host._tmpTotalPercentDamageBonusWhenHaveManyEnemiesInScreen, host.percentDamageBonusWhenHaveManyEnemiesInScreen);

    private void MeetFew() => Set(ref host._tmpTotalPercentDamageBonusWhenHaveManyEnemiesInScreen, 0);

    private void GrowForAMoment()
    {
        if (!CanEarn)
            return;
        // Each use adds a share and takes it back 15 seconds later. Uses at 0 and 10 seconds give
        // a double bonus from 10 to 15 and a single one until 25.
        Grow(1);
        Tween.Call(TimeAfterSkill, () => Grow(-1)).LinkTo(this);

        void Grow(int times)
        {
            Set(ref host._tmpTotalCriticalChanceBonusInTheMomentAfterUsingSpecialSkill, MathF.Max(0,
                host._tmpTotalCriticalChanceBonusInTheMomentAfterUsingSpecialSkill + times * host.criticalChanceBonusInTheMomentAfterUsingSpecialSkill));
            Set(ref host._tmpPercentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill, MathF.Max(0,
                host._tmpPercentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill + times * host.percentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill));
        }
    }

    private void GrowForGood()
    {
        if (!CanEarn)
            return;
        // These two are added without Set, and Set refreshes only if the critical chance changed.
        // The Refresh at the end makes them count for a host that has no critical bonus here.
        host._tmpTotalPercentDamageBonusAfterUsingSpecialSkill += host.percentDamageBonusAfterUsingSpecialSkill;
        host._tmpTotalPercentAtkSpeedBonusAfterUsingSpecialSkill += host.percentAtkSpeedBonusAfterUsingSpecialSkill;
        Set(ref host._tmpTotalCriticalChanceBonusAfterUsingSpecialSkill,
            host._tmpTotalCriticalChanceBonusAfterUsingSpecialSkill + host.criticalChanceBonusAfterUsingSpecialSkill);
        Refresh();
    }

    private void Bleed()
    {
        if (!CanEarn)
            return;
        // Bleedings overlap rather than replace each other: with 8 percent each, two give 16, and
        // 8 again once the first has run its 30 seconds.
        Count(1);
        Tween.Call(TimeOfBleeding, () => Count(-1)).LinkTo(this);

        void Count(int more)
        {
            wounds = Math.Max(0, wounds + more);
            Set(ref host._tmpTotalPercentAtkSpeedBonusWhenBeBleeding, host.percentAtkSpeedBonusWhenBeBleeding * wounds);
        }
    }

    /// <summary>Those of one gun, as long as it shoots.</summary>
    private void CountTurn(IGunController gun)
    {
        // Another gun's turn is ignored while the counted one exists, may add bonuses, is shooting
        // and is still joined. As soon as one of these fails, the new gun takes over and continues
        // the count where it stood.
        if (gun != counted && counted.IsThere() && counted is { canAddParameterBonus: true, currentState: IGunController.State.shot } && guns.Contains(counted))
            return;
        counted = gun;
        // The third turn sets the bonus and the fourth, counted as 1 again, removes it.
        turns = turns % 3 + 1;
        Set(ref host._tmpTotalPercentDamageBonusAfterThreeTimesShot, turns == 3 ? host.percentDamageBonusAfterThreeTimesShot : 0);
        Set(ref host._tmpTotalCriticalChanceBonusAfterThreeTimesShot, turns == 3 ? host.criticalChanceBonusAfterThreeTimesShot : 0);
    }

    private int CountAround()
    {
        int count = 0;
        var place = Object.Position;
        // Without a battle or an enemy container the list is empty and the count is 0.
        foreach (var enemy in GamePlayManager.instance?.enemyContainer?.listEnemies ?? [])
        {
            // Squared distances spare a root, and the edge counts: an enemy 3 across and 2 up
            // gives 13, within 16, while 3 and 3 gives 18 and is left out. Enemies outside the
            // play area don't count however near.
            if (enemy.Object.IsThere() && !Constant.IsOutOfSceneGamePlay(enemy.bodyCentre) && Vector2.DistanceSquared(enemy.Object.Position, place) <= SurroundedRadius * SurroundedRadius)
                count++;
        }
        return count;
    }
}
