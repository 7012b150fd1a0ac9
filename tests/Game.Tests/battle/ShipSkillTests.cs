/*
 * Plays short scenes of a battle and checks how skills, drones and helpers behave when the ship
 * levels up, is silenced, falls, revives or wins. Most tests build a plan, often through Only, and
 * hand it to ShootingRange.Watch with a function that acts on the running range; what the function
 * returns is asserted afterwards. Time moves when World.Current.Frame is called, directly or
 * through Pass, and the tests count sixty frames as a second. Some tests also hook into the plan
 * with Frame or Begin and gather what they see in captured locals. Two tests need no battle and
 * open a World of their own.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Skills that fire, shield and turn the ship, on the range.</summary>
public sealed class ShipSkillTests
{
    /// <summary>The end of a special skill does not wake drones that a great move has taken along.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.RotateKatana)]
    [InlineData(IPassiveSkillInfo.Type.BlizzWarden)]
    public void DronesThatAreAwayHoldTheirFire(IPassiveSkillInfo.Type move)
    {
        var plan = new RangePlan { Skill = move, Drones = [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02] };
        float seconds = ShootingRange.Watch(plan, 2, range =>
        {
            // The order matters: the move has to be under way, and its drones gone, before the
            // battle is set to play and the special skill is set up.
            SquadronMove.Of(range.Ship).Call();
            Pass(0.8f);
            range.Battle.currentState = GamePlayManager.State.play;
            range.Ship.SetUpSkill();
            var drone = range.Ship.myPets[0];
            float firing = 0;
            // A hundred looks of 0.05 s each cover five seconds. The sum grows by 0.05 for each
            // look that finds the first drone hidden and yet able to attack, so a single slip
            // already spoils the exact zero.
            for (int i = 0; i < 100; i++)
            {
                Pass(0.05f);
                if (drone.IsHidden && CheckLogicGamePlay.CanAttack(drone.gunController))
                    firing += 0.05f;
            }
            return firing;
        });
        Assert.Equal(0, seconds);
    }

    /// <summary>
    /// Follows one weapon through level-up, silence, fall and revival. Each state is read right
    /// after the call that causes it, before the next call can cover it up.
    /// </summary>
    [Fact]
    public void AWeaponThatStaysWithTheShipTakesItsDamageAndItsFate()
    {
        // What the ship learns with a level-up counts for it at once.
        var plan = Only(IPassiveSkillInfo.Type.Fireball) with { Carrier = IPassiveSkillInfo.Type.QuickLearner };
        var (before, after, silenced, dead, revived) = ShootingRange.Watch(plan, 1, range =>
        {
            var ship = range.Ship;
            var gun = ship.Object.GetInChildren<TemporaryWeapon>().guns[0];
            // The quotient compares the weapon with the gun the ship has in use, so the test needs
            // no damage figures: 1 means both deal the same. It is taken again after the level-up,
            // where a weapon that kept its old damage would no longer match a stronger gun.
            float first = gun.basicDamage / ship.currentActiveGun.currentDamageOfBullet;
            ship.GetItemLevelUp(5, 1);
            float second = gun.basicDamage / ship.currentActiveGun.currentDamageOfBullet;
            ship.SetUpSilent(false);
            bool silent = !gun.canShot;
            ship.SetUpFinishSilent();
            ship.HideAndWaitToRevive();
            var state = gun.currentState;
            ship.SetUpRevive();
            // The revived ship gets 240 frames, four seconds, to come back and set its weapon
            // shooting again.
            for (int i = 0; i < 240; i++)
                World.Current.Frame();
            return (first, second, silent, state, gun.currentState);
        });
        Assert.Equal(1, before, 3);
        Assert.Equal(before, after, 3);
        Assert.True(silenced);
        Assert.Equal(IGunController.State.none, dead);
        Assert.Equal(IGunController.State.shot, revived);
    }

    /// <summary>A shark has to be at its victim, and a whale that rests does no harm.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.SharkBite)]
    [InlineData(IPassiveSkillInfo.Type.SharkHead)]
    public void WhatHuntsBesideTheShipHurtsWhereItIs(IPassiveSkillInfo.Type skill)
    {
        // Judge keeps its tally in these locals from frame to frame. The range's Damage is a
        // running total, so a hit shows as a rise over the value of the frame before.
        float before = 0;
        int hits = 0, wrong = 0;
        // The ship holds its fire because Judge puts every rise in damage down to the beast. The
        // result of the function is not used; the findings are in hits and wrong.
        ShootingRange.Watch(Only(skill) with { HoldsFire = true, Frame = Judge }, 12, static _ => 0);
        // Without this, a beast that never hurt anything would pass, as wrong would stay at zero.
        Assert.True(hits > 1);
        Assert.Equal(0, wrong);

        void Judge(ShootingRange range)
        {
            var beast = range.Ship.Object.GetInChildren<Companion>();
            // The two kinds are judged differently: a bouncing companion may hurt while its aura
            // is active, wherever the targets are, and another one needs some target less than 1
            // away from it.
            bool mayHurt = beast is BouncingCompanion whale
                ? whale.aura.Active : range.Targets.Any(target => System.Numerics.Vector2.Distance(target.Object.Position, beast.Object.Position) < 1);
            if (range.Damage > before)
            {
                hits++;
                wrong += mayHurt ? 0 : 1;
            }
            // Has to come last, or the comparison above would find no rise.
            before = range.Damage;
        }
    }

    /// <summary>It flies home, and then out of view behind its ship: nobody is gone from one frame to the next.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.SharkHead)]
    [InlineData(IPassiveSkillInfo.Type.SharkBite)]
    [InlineData(IPassiveSkillInfo.Type.BodyDivision)]
    public void ACompanionLeavesWithItsShipWhenTheBattleIsWon(IPassiveSkillInfo.Type skill)
    {
        var (way, place) = ShootingRange.Watch(Only(skill), 6, range =>
        {
            var companion = range.Ship.Object.GetInChildren<Companion>();
            range.Battle.SetUpEndGame(true);
            // Keeps the longest way covered in a single frame over five seconds. A step counts if
            // it began in view, so a leap from the scene to somewhere outside is caught, while one
            // that begins out of sight is let pass.
            float longest = 0;
            for (int i = 0; i < 60 * 5; i++)
            {
                var before = companion.Object.Position;
                World.Current.Frame();
                if (!Constant.IsOutOfSceneGamePlay(before))
                    longest = MathF.Max(longest, System.Numerics.Vector2.Distance(before, companion.Object.Position));
            }
            return (longest, System.Numerics.Vector2.Distance(companion.Object.Position, range.Ship.Object.Position));
        });
        // Half a unit in a frame is 30 units a second: room for a fast flight home, but not for a
        // jump across the scene. The second check wants the companion within 1.5 of its ship at
        // the end.
        Assert.InRange(way, 0, 0.5f);
        Assert.InRange(place, 0, 1.5f);
    }

    /// <summary>Souls know no silence.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.WanderingSouls, true)]
    [InlineData(IPassiveSkillInfo.Type.MeleeBlade, false)]
    public void WhatCirclesTheShipIsThereAfterASilence(IPassiveSkillInfo.Type skill, bool isThereMeanwhile)
    {
        var seen = ShootingRange.Watch(Only(skill), 3, range =>
        {
            var body = range.Ship.Object.GetInChildren<GunOrbitController>().bodies[0].Object;
            // Gathers three answers in order: before the silence, during it and after it.
            var states = new List<bool> { body.Active };
            foreach (Action change in (Action[])[() => range.Ship.SetUpSilent(false), () => range.Ship.SetUpFinishSilent()])
            {
                change();
                // A second and a half for the change to take effect, so that a body still on its
                // way out or in does not count in the look that follows.
                for (int i = 0; i < 90; i++)
                    World.Current.Frame();
                // Some of them rest for a second now and then.
                bool wasSeen = false;
                // One sighting within these 90 frames is enough; a single look could fall into a
                // rest and report a body as gone.
                for (int i = 0; i < 90; i++)
                {
                    World.Current.Frame();
                    wasSeen |= body.Active;
                }
                states.Add(wasSeen);
            }
            return states;
        });
        Assert.Equal([true, isThereMeanwhile, true], seen);
    }

    /// <summary>Also when the ship was silenced before their first shot. Helpers do not fall silent with it.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.Fireball, false)]
    [InlineData(IPassiveSkillInfo.Type.MeleeBlade, false)]
    [InlineData(IPassiveSkillInfo.Type.BodyDivision, true)]
    [InlineData(IPassiveSkillInfo.Type.SharkBite, true)]
    public void ASilenceHoldsTheWeaponsOfAShip(IPassiveSkillInfo.Type skill, bool firesMeanwhile)
    {
        var (meanwhile, afterwards) = ShootingRange.Watch(Only(skill), 1, range =>
        {
            var gun = range.Ship.Object.GetInChildren<TemporaryWeapon>().guns[0];
            // The fall and the revival put the weapon back to a time before its first shot. The
            // silence then starts as soon as the ship is in its fly state, ahead of that shot.
            range.Ship.HideAndWaitToRevive();
            range.Ship.SetUpRevive();
            while (range.Ship.currentState != IMountController.State.fly)
                World.Current.Frame();
            range.Ship.SetUpSilent(false);
            // Has to be kept before the silence ends, since Fires itself lets three seconds pass
            // and looks at the gun as it is during them.
            bool fires = Fires(gun);
            range.Ship.SetUpFinishSilent();
            return (fires, Fires(gun));
        });
        Assert.Equal(firesMeanwhile, meanwhile);
        Assert.True(afterwards);

        static bool Fires(IGunController gun)
        {
            bool hasFired = false;
            for (int i = 0; i < 180; i++)
            {
                World.Current.Frame();
                // Both have to hold in the same frame: a gun may stand in its shot state while a
                // silence keeps canShot false, and that is no firing.
                hasFired |= gun is { currentState: IGunController.State.shot, canShot: true };
            }
            return hasFired;
        }
    }

    /// <summary>
    /// The pickup comes after the silence has begun, so the new weapon was not there when the ship
    /// was told to be silent and has to learn of it on joining.
    /// </summary>
    [Fact]
    public void ThunderPickedUpInASilenceWaitsForItsEnd()
    {
        var fires = ShootingRange.Watch(new(), 1, range =>
        {
            range.Ship.SetUpSilent(false);
            range.Ship.GetItemWeapon(TypePowerUp.ThunderBall);
            var weapons = new List<TemporaryWeapon>();
            range.Ship.Object.GetAllInChildren(weapons);
            // The ship may carry several weapons; the one wanted is the one that is shooting. It
            // counts as shooting even in the silence, which is why CanAttack is asked for the
            // answer.
            var gun = weapons.Find(static weapon => weapon.IsShooting)!.guns[0];
            bool meanwhile = CheckLogicGamePlay.CanAttack(gun);
            range.Ship.SetUpFinishSilent();
            return (meanwhile, CheckLogicGamePlay.CanAttack(gun));
        });
        Assert.Equal((false, true), fires);
    }

    /// <summary>A tap sends souls to the other ring in half a second; only there do they take up its pace.</summary>
    [Theory]
    [InlineData(0, 1.1f, 90)]
    [InlineData(1, 2.2f, 180)]
    [InlineData(2, 1.1f, 90)]
    public void SoulsHaveTheReachAndThePaceOfTheirRing(int taps, float reach, float pace)
    {
        var calm = Only(IPassiveSkillInfo.Type.WanderingSouls) with { Frame = null };
        var (radius, degrees) = ShootingRange.Watch(calm, 1, range =>
        {
            var soul = range.Ship.Object.GetInChildren<GunOrbitController>().bodies[0].Object;
            for (int tap = 0; tap < taps; tap++)
            {
                range.Battle.callbackManager.callbackTap(default);
                // Six frames between taps are fewer than the souls need for the way, so with two
                // taps the second one turns them back before they have arrived.
                Pass(0.1f);
            }
            // Lets the souls reach their ring before anything is measured; on the way both reach
            // and pace would be off.
            Pass(0.5f);
            float before = Angles.Of(soul.LocalPosition);
            Pass(0.5f);
            // The angle falls as the souls circle, and adding 360 before the remainder keeps the
            // difference positive across the turn of the circle. From 20 to 335 degrees gives 20 -
            // 335 + 360 = 45 in half a second, doubled to 90 a second.
            return (soul.LocalPosition.Length(), (before - Angles.Of(soul.LocalPosition) + 360) % 360 * 2);
        });
        Assert.Equal(reach, radius, 0.01f);
        Assert.Equal(pace, degrees, 1f);
    }

    /// <summary>A level-up that comes in a silence opens their fire when that ends.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ExtraGunsOpenFireWithTheFirstLevelUp(bool isSilent)
    {
        var (before, after) = ShootingRange.Watch(Only(IPassiveSkillInfo.Type.ExtraGuns), 1, range =>
        {
            var gun = range.Ship.Object.GetInChildren<ExtraGunsWeapon>().guns[0];
            var state = gun.currentState;
            if (isSilent)
                range.Ship.SetUpSilent(false);
            range.Ship.GetItemLevelUp(1, 1);
            // Called in both cases. In the silent one it is what lets the fire open; in the other
            // there is no silence to end, and the level-up alone has to do it.
            range.Ship.SetUpFinishSilent();
            return (state, gun.currentState);
        });
        Assert.Equal((IGunController.State.none, IGunController.State.shot), (before, after));
    }

    /// <summary>A drone that joins for the battle may wear more than a body and a jet.</summary>
    [Fact]
    public void NothingIsSeenOfADroneThatAGreatMoveTakesAlong()
    {
        RangePlan plan;
        // The roster is read in a short-lived world that is gone again before the range is set up.
        // Single makes the test fail loudly if there is no drone of that name, or more than one.
        using (new World(1))
            plan = Only(IPassiveSkillInfo.Type.RotateKatana) with { Drones = [(IPetInfo.PetType)Roster.Instance.Drones.Single(static drone => drone.Name == "Umber").Type] };
        var seen = ShootingRange.Watch(plan, 1, range =>
        {
            SquadronMove.Of(range.Ship).Call();
            Pass(0.8f);
            var looks = new List<Drawable>();
            range.Ship.myPets[0].Object.GetAllInChildren(looks);
            // Makes sure that this drone has more than two drawables; with fewer the test would
            // miss the extra parts it is about.
            Assert.True(looks.Count > 2);
            // Returns the paths of the parts still seen rather than a count, so that a failure
            // names them.
            return looks.Where(static look => !IsHidden(look.Object)).Select(static look => look.Object.PathInScene).ToList();
        });
        Assert.Empty(seen);

        // A part is out of sight when it or anything above it is hidden, so the search climbs to
        // the root. Hiding the drone alone therefore covers all its parts.
        static bool IsHidden(SceneObject place) => place.IsHidden || place.Parent != null && IsHidden(place.Parent);
    }

    /// <summary>
    /// The picture of the ball and the gun that fires it have to rise together with the stars, or
    /// the shot would start beside the ball that is seen. No ship is needed: the weapon is made
    /// from its template and asked directly.
    /// </summary>
    [Theory]
    [InlineData(0, 0.46f)]
    [InlineData(3, 0.5f)]
    [InlineData(20, 0.6f)]
    public void AFireballWaitsAtTheNoseOfItsShip(int star, float height)
    {
        using var world = new World(1);
        var weapon = Assets.Load<Template>("battle/skills/Fireball").Instantiate<BallWeapon>();
        weapon.UpdateFireballVisualPosition(star);
        Assert.Equal((height, height), (weapon.fireBallVisual.Object.LocalPosition.Y, weapon.guns[0].Object.LocalPosition.Y));
    }

    /// <summary>As many lights as the level says, and shots as fast as it says.</summary>
    [Fact]
    public void ALevelCanChangeHowASkillFires()
    {
        var (lights, speed, share) = ShootingRange.Watch(Only(IPassiveSkillInfo.Type.Alchemy), 1, range =>
        {
            var weapon = Assets.Load<Template>("battle/skills/Brothercall").Instantiate<CallRing>(range.Ship.Object);
            // Read before Join, which applies the level. The later ratio is divided by this one,
            // so the test holds whatever ratio the template comes with.
            float before = ((GunController)weapon.guns[0]).damageRatio;
            weapon.Join(range.Ship, new() { value = 100, cooldown = 1, volley = new() { lights = 7, speed = 11, count = 6 } });
            range.Ship.Shoot();
            // Longer than the cooldown of 1 given above, so the ring has had time to open and set
            // up its gun before lights and speed are read.
            Pass(1.6f);
            var gun = (GunController)weapon.guns[0];
            // The holder can have more dots than are lit, so the active ones are counted: 7, as in
            // the volley.
            return (weapon.Object.GetInChildren<RingOfLights>().dotHolder.Children.Count(static dot => dot.Active), gun.currentSpeedOfBullet, gun.damageRatio / before);
        });
        Assert.Equal((7, 11, 0.5f), (lights, speed, share));
    }

    /// <summary>
    /// Three hits fall at 0, 5 and 30 seconds. The health lost is noted right after each hit, and
    /// the look of the fleece after the wait that follows it.
    /// </summary>
    [Fact]
    public void AFleeceTakesOneHitAndGrowsAgain()
    {
        var pale = new List<float>();
        var lost = ShootingRange.Watch(Only(IPassiveSkillInfo.Type.TheGoldenFleece), 1, range =>
        {
            // With this protection still on, a hit that costs nothing would say nothing about the
            // fleece.
            range.Ship.Unprotect(IMountController.Protection.Scripted);
            var tally = range.Battle.collectionInfo;
            var counts = new List<int>();
            foreach (float wait in (float[])[5, 25, 1])
            {
                range.Ship.SetUpHitByEnemy();
                counts.Add(tally.healthLost);
                for (int i = 0; i < wait * 60; i++)
                    World.Current.Frame();
                pale.Add(range.Ship.Object.GetInChildren<FleeceShield>().fleece.Color.A);
            }
            return counts;
        });
        // The second hit finds it gone, the third finds a new one.
        Assert.Equal([0, 1, 1], lost);
        // Five seconds after the first hit the fleece is just faintly visible; 25 seconds after
        // the second it is back at full strength.
        Assert.InRange(pale[0], 0.05f, 0.3f);
        Assert.Equal(1, pale[1]);
    }

    /// <summary>Nobody pays for a shield that such a ship would not ask.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.TheGoldenFleece, 0)]
    [InlineData(IPassiveSkillInfo.Type.Fireball, 1)]
    public void AShipWithAFleeceTakesNoShieldAlong(IPassiveSkillInfo.Type skill, int taken)
    {
        int chosen = ShootingRange.Watch(Only(skill), 1, range =>
        {
            // Two in stock, so that an empty store cannot be the reason why none is chosen.
            DataManager.Instance.playerData.SetStackableItemNum(ItemInfo.ItemID.Shield_In_Gameplay, 2);
            var panel = range.Battle.consumableItems;
            panel.Show(setNow: true);
            var shield = panel.items.Find(item => item.myType == ConsumableItemInfo.Type.Shield);
            shield.OnButtonBuyClicked();
            return shield.quantitySelected;
        });
        Assert.Equal(taken, chosen);
    }

    /// <summary>
    /// Each round adds two elements to the list, first that of the gun and then that of the special
    /// skill's bullet. Even places thus belong to the guns and odd ones to the skill, which is how
    /// the checks below take them apart.
    /// </summary>
    [Fact]
    public void ATapTurnsTheShipToTheNextElementOnce()
    {
        var signs = new List<string>();
        var elements = ShootingRange.Watch(Only(IPassiveSkillInfo.Type.ElementSwitch), 1, range =>
        {
            var seen = new List<ICharacterController.Element>();
            for (int tap = 0; tap < 3; tap++)
            {
                range.Battle.callbackManager.callbackTap(default);
                // The second tap comes in the same frame and must not count. If it did, the first
                // round would skip water and end at wood.
                range.Battle.callbackManager.callbackTap(default);
                seen.Add(range.Ship.listGunController[^1].currentElementOfBullet);
                signs.Add(range.Battle.collectObject.uiIconGun.Object.GetInChildren<Image>().Palette);
                range.Ship.currentActiveSkill.SetUpShot();
                // The skill has to have fired first: its bullet is the last one spawned in the
                // pool whose template is the skill's current prefab.
                var great = Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.Single(pool => pool.Template == range.Ship.currentActiveSkill.CurrentBulletPrefab);
                seen.Add(great.Spawned[^1].Get<BulletController>().bulletInfo.valueDetail.element);
                // Gives the turn a second and a half to finish, so that the tap of the next round
                // is accepted.
                for (int i = 0; i < 90; i++)
                    World.Current.Frame();
            }
            return seen;
        });
        Assert.Equal([ICharacterController.Element.water, ICharacterController.Element.wood, ICharacterController.Element.fire], elements.Where((_, i) => i % 2 == 0));
        // So do the special skill, and the signs of the guns.
        Assert.Equal(elements.Where((_, i) => i % 2 == 0), elements.Where((_, i) => i % 2 == 1));
        Assert.Equal(["water", "wood", "fire"], signs);
    }

    /// <summary>
    /// Counts the turns the guns take in the 50 frames after a tap. That the element has changed by
    /// then shows that those frames really held the switch.
    /// </summary>
    [Fact]
    public void TheGunsFireOnWhileTheShipTurnsToItsNextElement()
    {
        var (isSwitched, turns) = ShootingRange.Watch(Only(IPassiveSkillInfo.Type.ElementSwitch) with { Frame = null, HoldsFire = false }, 1, range =>
        {
            var own = range.Ship.element;
            range.Battle.callbackManager.callbackTap(default);
            int before = range.Turns;
            for (int i = 0; i < 50; i++)
                World.Current.Frame();
            return (range.Ship.element != own, range.Turns - before);
        });
        Assert.True(isSwitched);
        Assert.True(turns > 0);
    }

    /// <summary>
    /// The ship turns undisturbed in one case and is silenced from frame 10 to frame 20 in the
    /// other. A bullet of the player in any of the 90 frames counts as the burst.
    /// </summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void ASilenceWhileTheShipTurnsToItsNextElementSparesTheBurst(bool isSilenced, bool hasBurst)
    {
        bool fired = ShootingRange.Watch(Only(IPassiveSkillInfo.Type.ElementSwitch) with { Frame = null }, 1, range =>
        {
            range.Battle.callbackManager.callbackTap(default);
            bool isSeen = false;
            for (int frame = 0; frame < 90; frame++)
            {
                if (isSilenced && frame == 10)
                    range.Ship.SetUpSilent(false);
                // The silence is over long before the watch ends. The 70 frames left would also
                // show a burst that had merely been put off.
                if (isSilenced && frame == 20)
                    range.Ship.SetUpFinishSilent();
                World.Current.Frame();
                isSeen |= Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned > 0;
            }
            return isSeen;
        });
        Assert.Equal(hasBurst, fired);
    }

    /// <summary>The button of the great move is there for a ship with both favourites only; the drones are back after each call.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AGreatMoveNeedsTheFavouriteDrones(bool hasFavourites)
    {
        RangePlan plan;
        using (new World(1))
        {
            var collection = GameInformation.instance.bonusCollectionDataSO.datas.Find(collection => collection.dataLevels[0].mountDataRequire.mountType == IMountInfo.MountType.Pombrel_22);
            var drones = collection.petPassiveBonus.Select(drone => drone.petType);
            // The favourites come from the game's own collection data for this ship. The other
            // case takes just the last of them, so the ship flies with a single drone that is
            // right in itself but not enough.
            plan = new(IMountInfo.MountType.Pombrel_22) { Level = 80, Skill = IPassiveSkillInfo.Type.RotateKatana, Drones = [.. hasFavourites ? drones : drones.Reverse().Take(1)] };
        }
        var (isThere, isSilent, isBack) = ShootingRange.Watch(plan, 1, range =>
        {
            var squad = range.Battle.playerManager;
            // The next ship may come while a boss is announced.
            var (skill, button) = (range.Battle.btnSkill, range.Battle.btnSuperSquadrone);
            foreach (bool isShown in (bool[])[false, true])
            {
                if (isShown)
                    skill.Show();
                else
                    skill.Hide();
                // Asked once with the skill button hidden and once with it shown: even a ship with
                // both favourites must not bring up the button of the great move while the other
                // one is away.
                squad.CheckButtonSuperSquadrone(squad.mainMountDetail, squad.mainPetLeftDetail, squad.mainPetRightDetail);
                Assert.Equal(hasFavourites && isShown, button.Object.Active && button.IsShown);
            }
            // Both make room for what is announced.
            skill.Hide();
            Assert.False(button.Object.Active && button.IsShown);
            skill.Show();
            Assert.Equal(hasFavourites, button.Object.Active && button.IsShown);
            var drone = squad.petControllers[0];
            // The move is called directly, not through its button, so silence and return of the
            // drone are also checked for the squad that has no button.
            SquadronMove.Of(range.Ship).Call();
            bool silent = !drone.gunController.canShot;
            range.Ship.HideAndWaitToRevive();
            return (range.Battle.btnSuperSquadrone.Object.Active, silent, !drone.IsHidden);
        });
        Assert.Equal(hasFavourites, isThere);
        Assert.True(isSilent);
        Assert.True(isBack);
    }

    /// <summary>Whatever a great move has begun, a ship that falls leaves nothing of it, and its drones are where they belong.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.RotateKatana, 0.3f)]
    [InlineData(IPassiveSkillInfo.Type.BlizzWarden, 0.3f)]
    [InlineData(IPassiveSkillInfo.Type.BlizzWarden, 2)]
    [InlineData(IPassiveSkillInfo.Type.SuperSquadroneMount22Arcade, 2)]
    public void AFallInTheMiddleOfAGreatMoveLeavesNothingOfIt(IPassiveSkillInfo.Type type, float after)
    {
        var plan = Only(type) with { Drones = [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02] };
        var (wasBusy, isIdle, dronesAreBack) = ShootingRange.Watch(plan, 1, range =>
        {
            var move = SquadronMove.Of(range.Ship);
            move.Call();
            for (int i = 0; i < after * 60; i++)
                World.Current.Frame();
            // Noted before the fall. If nothing had begun by then, the idle state afterwards would
            // prove nothing.
            bool busy = IsBusy(move);
            range.Ship.HideAndWaitToRevive();
            // No frame runs between the fall and this look, so the move has to be cleared away
            // within the call itself.
            return (busy, !IsBusy(move), range.Ship.myPets.TrueForAll(static drone => drone is { canFollow: true, isSilent: false, IsHidden: false }));
        });
        Assert.True(wasBusy);
        Assert.True(isIdle);
        Assert.True(dronesAreBack);

        // Busy means that the warden or the ring is active, or that some drone is still silent. A
        // move without one of these objects gives null there, which counts as not active.
        static bool IsBusy(SquadronMove move) => move.Object.Find("Carrier/Warden")?.Active == true || move.Object.Find("Carrier/Ring")?.Active == true
            || GamePlayManager.instance.Mount.myPets.Exists(drone => drone.isSilent);
    }

    /// <summary>The antlers fly from each stag at the upper edge, twice, and never from the ship.</summary>
    [Fact]
    public void ASecondSkillFiresFromTheShotsOfTheFirst()
    {
        var plan = Only(IPassiveSkillInfo.Type.SkillMount20Deer_02) with { Carrier = IPassiveSkillInfo.Type.SkillMount20Deer_01 };
        var heights = new List<float>();
        int stags = 0;
        // Listen is handed over as Begin, so that it hears the waves from the start. A stag it
        // missed would upset the count below.
        ShootingRange.Watch(plan with { Begin = Listen }, 10, _ => 0);
        Assert.True(stags > 1);
        // Two volleys for each stag, but the last stag may have fired just one when time runs out:
        // three stags allow 5 or 6.
        Assert.InRange(heights.Count, stags * 2 - 1, stags * 2);
        Assert.All(heights, height => Assert.True(height > 3));

        void Listen(ShootingRange range)
        {
            var rider = range.Ship.Object.GetInChildren<RidingWeapon>();
            // The height is taken at the moment of the wave, because the weapon moves from stag to
            // stag. Waves of the carrier's own gun are counted apart, as stags.
            rider.guns[0].callbackStartWaveShot += () => heights.Add(rider.Object.Position.Y);
            range.Ship.Object.Find(plan.Carrier.ToString()).Get<TemporaryWeapon>().guns[0].callbackStartWaveShot += () => stags++;
        }
    }

    /// <summary>The time from one call to the next is that of the text, however long the ring of the last one stands.</summary>
    [Fact]
    public void TheHerdIsCalledAsOftenAsItsTextSays()
    {
        var opened = new List<float>();
        bool isOpen = false;
        float promised = ShootingRange.Watch(Only(IPassiveSkillInfo.Type.Brothercall) with { Frame = Watch }, 26, _ => SkillCatalogue.Passive(IPassiveSkillInfo.Type.Brothercall).GetLevel(1).cooldown);
        // Needs two openings within the watch. The time is measured from opening to opening, so
        // how long a ring stays does not enter into it.
        Assert.Equal(promised, opened[1] - opened[0], 0.1f);

        void Watch(ShootingRange range)
        {
            bool wasOpen = isOpen;
            isOpen = range.Ship.Object.GetInChildren<RingOfLights>().effectHolder.Active;
            // Notes the frame in which the ring goes from closed to open; a ring that stays open
            // adds nothing more.
            if (isOpen && !wasOpen)
                opened.Add(range.Seconds);
        }
    }

    /// <summary>On the screens helpers have sides of their own, and a skill that takes another one's place also does so there.</summary>
    [Fact]
    public void AShownShipHasWhatItsSkillsBringAlong()
    {
        using var world = new World(1);
        var helpers = WeaponModels.MarksOf([IPassiveSkillInfo.Type.SharkHead, IPassiveSkillInfo.Type.SharkBite, IPassiveSkillInfo.Type.SharkBite2, IPassiveSkillInfo.Type.SharkHead2]).ToList();
        // Four helpers have to stand in four different places, though they share two looks between
        // them. Reading Value also demands that each one has a place at all.
        Assert.Equal(4, helpers.Select(helper => helper.Place!.Value).Distinct().Count());
        Assert.Equal(2, helpers.Select(helper => helper.Look).Distinct().Count());
        // Two skills go in and one mark comes out, as one of them takes the other's place.
        Assert.Single(WeaponModels.MarksOf([IPassiveSkillInfo.Type.JellyDance, IPassiveSkillInfo.Type.JellyDance02]));
    }

    /// <summary>
    /// Runs the current world for this many seconds at sixty frames each. A broken frame is rounded
    /// up and zero runs none: 0.05 gives 3 frames, 1.6 gives 96.
    /// </summary>
    private static void Pass(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Current.Frame();
    }

    /// <summary>
    /// A plan with this one skill and everything else at its defaults; tests that need more change
    /// the copy through a with expression.
    /// </summary>
    private static RangePlan Only(IPassiveSkillInfo.Type skill) => new() { Skill = skill };
}
