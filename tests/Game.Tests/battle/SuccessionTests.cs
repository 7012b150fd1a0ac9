/*
 * Drives whole battles in a simulated world and checks what follows when the flying ship falls: a
 * partner, the next ship of the squad or a bought return takes its place. Each test calls Begin
 * first, which builds a new save, starts the mode and sets `battle`; Squad and the other helpers
 * read from that running battle. Fall then takes the ship out of play, and the test runs the world
 * until the state it waits for is reached. The random battles mix such steps in Act, and Settle
 * checks after some of them that ships, drones and listeners fit together.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Ships fall, follow each other, are helped and come back.</summary>
public sealed class SuccessionTests : IDisposable
{
    /// <summary>
    /// Bounds the random part of one battle. A battle that outlives these turns is ended by falls
    /// without a return, so each seed comes to its end.
    /// </summary>
    private const int MostTurns = 60;

    /// <summary>
    /// Nine kinds: SuperShot and the eight values that follow each other from ThunderBall on. The
    /// casts go by the numbers of the enum, so a value put in between changes what is drawn here.
    /// </summary>
    private static readonly TypePowerUp[] weapons = [TypePowerUp.SuperShot, .. Enumerable.Range((int)TypePowerUp.ThunderBall, 8).Select(type => (TypePowerUp)type)];

    /// <summary>
    /// Not readonly, because the random battles replace it for each seed. Dispose then frees the
    /// last one.
    /// </summary>
    private World world = new(seed: 1);
    private GamePlayManager battle;

    /// <summary>A third of the drones that do more than fire, in turn.</summary>
    private IPetInfo.PetType[] tricksters;

    /// <summary>
    /// Drones handed out so far. It runs on over the seeds, which tells the loop there when each
    /// trickster has had its turn.
    /// </summary>
    private int met;

    /// <summary>
    /// Looked up anew at each use, so it follows the battle that Begin has just opened and must not
    /// be read before one exists.
    /// </summary>
    private static PlayerManager Squad => GamePlayManager.instance.playerManager;

    public void Dispose() => world.Dispose();

    /// <summary>Whatever happens in whatever order: somebody flies on, and when nobody is left the battle is lost, with nothing left behind.</summary>
    [Theory]
    [InlineData(GamePlayMode.Endless, 0)]
    [InlineData(GamePlayMode.InterChange, 1)]
    [InlineData(GamePlayMode.Expeditionary, 2)]
    public void ABattleGoesOnAsLongAsSomebodyCanFly(GamePlayMode mode, int third)
    {
        var all = Assets.Load<Roster>("roster").Drones.Where(drone => DroneCatalogue.AttackOf(drone).parts.Count > 0);
        // The index modulo 3 splits the drones among the three cases, so that together they take
        // in all of them: of seven, case 0 gets the indexes 0, 3 and 6, case 1 gets 1 and 4, case
        // 2 gets 2 and 5.
        tricksters = [.. all.Where((_, i) => i % 3 == third).Select(drone => (IPetInfo.PetType)drone.Type)];
        // At least four seeds, and more until each trickster has flown. Begin takes two per seed,
        // so ten tricksters need a fifth seed if none was picked up on the way: eight after four
        // seeds, ten after five.
        for (int seed = 1; seed <= 4 || met < tricksters.Length; seed++)
        {
            world.Dispose();
            world = new(seed);
            // The same seed feeds the world and the choices of Act, so the seed named in a failing
            // message brings the same course again.
            var random = new Random(seed);
            Begin(mode, NextTrickster(), NextTrickster());
            var told = new List<IMountController>();
            // Only possible after Begin, since the squad belongs to the new battle. The ship that
            // starts is therefore not among those told.
            Squad.OnMountChanged += told.Add;
            for (int turn = 0; turn < MostTurns && !battle.IsEnding; turn++)
                Act(random);
            // Fall does nothing while nobody flies, and Settle declines each return, so every
            // round brings the battle closer to its end.
            while (!battle.IsEnding)
            {
                Fall();
                Settle(revives: false);
            }
            Assert.False(battle.isWin);
            // In Endless the partner takes over and then the player's own ship takes the place
            // again, which makes two changes. The other modes need one at least, for the next
            // ship.
            Assert.True(told.Count >= (mode == GamePlayMode.Endless ? 2 : 1), $"{mode} {seed}: {told.Count} changes");
            // No ship may be announced twice, not even one that was called back in between.
            Assert.Equal(told.Count, told.Distinct().Count());
            world.RunUntil(() => battle.panelResult.IsAsking);
            Assert.Equal((1f, GamePlayManager.SubState.none), (Time.Scale, battle.currentSubState));
            // With no ship and no drones to allow, a gun that still shoots fails here unless its
            // whoShot is null, and so does any part of a drone that still listens.
            AssertOnlyTheSquadActs(null, []);
            // Wheels, guards and decoys last longest.
            world.Frames(60 * 11);
            // Joining the names instead of counting makes a failure say which bullets were left in
            // the pool.
            Assert.Equal("", string.Join(' ', Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.Where(pool => pool.Spawned.Count > 0).Select(pool => pool.Template.Name)));
            Assert.Empty(Squad.listPuppet);
            Assert.Empty(world.Log.Errors);
        }
    }

    /// <summary>He wins the battle, and his time no longer runs: it does not stand behind the result.</summary>
    [Fact]
    public void TheTimeOfAPartnerIsGoneAtTheEnd()
    {
        Languages.Speak("vi");
        Begin(GamePlayMode.Endless);
        FallAndBeHelped();
        world.Frames(60);
        var time = world.Root.GetInChildren<PanelPartnerAppearController>();
        // Must hold first: if the panel had never appeared, the check that it is gone would pass
        // for nothing.
        Assert.True(time.IsShown);
        Assert.Equal(Squad.partnerInfo.myName, time.txtName.Content);
        battle.SetUpEndGame(isWin: true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.False(time.IsShown);
    }

    /// <summary>His time is up in the middle of it, and some take theirs: the sky must not stay dark behind him.</summary>
    [Fact]
    public void APartnerEndsHisSpecialSkillBeforeHeLeaves()
    {
        Begin(GamePlayMode.Endless);
        FallAndBeHelped();
        // The partner has a single point. Without protection an enemy could fell him early, and he
        // would not leave because his time is up.
        battle.Mount.Protect(IMountController.Protection.Scripted);
        world.RunUntil(() => battle.Mount.TimeAsPartner < 0.3f);
        int ended = 0;
        battle.callbackManager.callbackActiveSkillFinished += () => ended++;
        // Longer than the time he has left, 2 against less than 0.3, so the skill is still going
        // on when he must leave.
        battle.Mount.currentActiveSkill.delayAfterShot = 2;
        battle.btnSkill.FillNow();
        battle.btnSkill.OnBtnSkillClicked();
        Assert.Equal(1, battle.collectionInfo.specialSkillUsedCount);
        world.RunUntil(() => battle.panelAskForRevive.IsShown);
        DataManager.Instance.playerData.diamond = 1000;
        battle.panelAskForRevive.OnButtonReviveByDiamondClicked();
        world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
        world.Frames(60);
        // Exactly one end: 0 would mean that the skill was cut off without a word, 2 that both his
        // leaving and the skill itself reported it.
        Assert.Equal((0f, 1), (battle.backgroundManager.darkness.Color.A, ended));
    }

    /// <summary>Nobody has hit anybody: the edges of the view must not turn red when the player's own, fallen ship takes the place again.</summary>
    [Fact]
    public void ThePartnerWhoLeavesIsNotShownAsALostPoint()
    {
        Begin(GamePlayMode.Endless);
        FallAndBeHelped();
        // A real hit would turn the edges red with good reason, so hits have to be kept away until
        // he leaves.
        battle.Mount.Protect(IMountController.Protection.Scripted);
        world.RunUntil(() => battle.panelAskForRevive.IsShown);
        Assert.False(battle.mountHealthBar.hurt.Object.Active);
    }

    /// <summary>The player's own ship waits there.</summary>
    [Fact]
    public void WhatFallsBelowTheViewIsLostToAPartner()
    {
        Begin(GamePlayMode.Endless);
        FallAndBeHelped();
        battle.Mount.Protect(IMountController.Protection.Scripted);
        // Away from the path of the coin, which starts at the height of -4 in the middle. If the
        // partner caught it himself, the test would say nothing about the ship that waits below.
        battle.Mount.Object.Position = new(-2, 2);
        var coin = battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/coin-300"), new(0, -4));
        coin.AddForce(default);
        world.RunUntil(() => !coin.isInstalled);
        // A range and not zero, since other gold may come in meanwhile. The 300 of this coin alone
        // would already break it.
        Assert.InRange(battle.collectionInfo.gold, 0, 299);
    }

    /// <summary>Where one of the squad was missing, another has joined. The partner's own drone has the place now.</summary>
    [Fact]
    public void NoTwoDronesFlyInOnePlace()
    {
        Begin(GamePlayMode.Endless, right: IPetInfo.PetType.None);
        // Begin left the right side empty, so the newcomer gets that place. The conflict arises
        // when the partner arrives with a drone of his own.
        var joined = Squad.AddPetFromDropDroneItem(new() { petType = IPetInfo.PetType.Pet_03, levelEvolution = 1 });
        Assert.Equal(battle.Mount.slotPetOnRight, joined.objFollow);
        FallAndBeHelped();
        Assert.Equal(3, battle.Mount.myPets.Count);
        Assert.Contains(joined, battle.Mount.myPets);
        // Two drones that follow the same object would count once, giving 2 instead of 3.
        Assert.Equal(3, battle.Mount.myPets.Select(static drone => drone.objFollow).Distinct().Count());
    }

    /// <summary>Nobody has to steer it first.</summary>
    [Fact]
    public void TheNextShipFiresItsSkillAtTheFirstPress()
    {
        Begin(GamePlayMode.InterChange);
        Fall();
        // Waiting for any flying ship would not do: isMountInterChange makes sure that it is the
        // next one and not the first.
        world.RunUntil(() => battle.Mount is { isMountInterChange: true, currentState: IMountController.State.fly });
        battle.btnSkill.CollectSpecialSkillItem();
        world.RunUntil(() => battle.btnSkill.canBeTouched);
        int used = battle.collectionInfo.specialSkillUsedCount;
        // The key is the only input the new ship gets. Steering it before would hide a skill that
        // waits for a first touch.
        new Hand(world).Press(Key.Space);
        world.Frames(30);
        Assert.Equal(used + 1, battle.collectionInfo.specialSkillUsedCount);
    }

    /// <summary>A partner comes once, stays for a while, and then the player's own ship is asked for.</summary>
    [Fact]
    public void APartnerFliesForAWhileAndGivesBackTheHelm()
    {
        Begin(GamePlayMode.Endless);
        var own = battle.Mount;
        FallAndBeHelped();
        Assert.NotEqual(own, battle.Mount);
        Assert.Equal(1, battle.Mount.hp);
        Assert.All(Squad.petControllers, drone => Assert.Contains(drone, battle.Mount.myPets));
        // What they do and learn is the partner's.
        Assert.All(Squad.petControllers, drone => Assert.True(drone.isPartner));
        // The drones that joined the battle stay the player's two; the partner's own must not get
        // into this list.
        Assert.Equal([IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02], battle.collectionInfo.listPetJoinBattle.Select(drone => drone.petType));
        world.RunUntil(() => battle.panelAskForRevive.IsShown);
        // The own ship is back in its place while the panel still asks, before anybody has paid
        // and before it flies.
        Assert.Equal(own, battle.Mount);
        DataManager.Instance.playerData.diamond = 1000;
        // The key of the special skill buys no return.
        world.Get<Input>().Press(Key.Space);
        world.Frames(2);
        Assert.True(battle.panelAskForRevive.IsShown);
        battle.panelAskForRevive.OnButtonReviveByDiamondClicked();
        world.RunUntil(() => own.currentState == IMountController.State.fly);
        Assert.True(Squad.hasCalledPartner);
        // The partner has been called and the return is used up. This fall must therefore end the
        // battle with nobody answering a panel.
        Fall();
        world.RunUntil(() => battle.IsEnding);
    }

    /// <summary>Enemies follow the mean of the squads, each with its drones, but at least half of the best.</summary>
    [Fact]
    public void OneStrongSquadAmongWeakOnesCountsHalf()
    {
        Begin(GamePlayMode.Expeditionary);
        SquadData first = Squad.listMountInBattle[0], second = Squad.listMountInBattle[1];
        float strong = TeamPower.OfSquads([first]), equal = TeamPower.OfSquads([second]);
        Assert.Equal(TeamPower.OfShip(first.mountDetail) + TeamPower.OfDrone(first.leftPet) + TeamPower.OfDrone(first.rightPet), strong);
        // Keeps the sum above honest: it would also hold if both drones counted nothing.
        Assert.True(strong > TeamPower.OfShip(first.mountDetail));
        // The mean of two is never below half of the better one, so the lower bound plays no part
        // yet.
        Assert.Equal((strong + equal) / 2, TeamPower.OfSquads([first, second]), 0.01f);
        second.mountDetail.level = 1;
        // Below a quarter, two such squads beside the strong one pull the mean under the bound.
        // With 100 for the strong one and less than 25 for each other, the mean is less than 150 /
        // 3 = 50, so the expected half of the best can only come from the bound.
        Assert.True(TeamPower.OfSquads([second]) < strong / 4);
        Assert.Equal(strong / 2, TeamPower.OfSquads([first, second, second]), 0.01f);
    }

    /// <summary>
    /// When all three squads have fallen, one of them can be chosen to return. Only that one comes
    /// back, with one point and the gun it had, and the others stay fallen.
    /// </summary>
    [Fact]
    public void AnySquadOfTheExpeditionCanBeCalledBack()
    {
        Begin(GamePlayMode.Expeditionary);
        var first = battle.Mount.mountDetail;
        Assert.Equal(3, Squad.listMountInBattle.Count);
        battle.Mount.SwitchGun(2);
        // Together with the switch before it, this leads to index 2 and level 2, which the ship
        // must still have after its return.
        battle.Mount.GetItemGun(2);
        for (int i = 0; i < 3; i++)
        {
            Fall();
            // After the first two falls the next squad flies on; after the third nobody is left
            // and the panel comes up. Either ends the wait.
            world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly || battle.panelAskForRevive.IsShown);
        }
        Assert.All(Squad.listMountInBattle, squad => Assert.True(squad.mountDetail.IsExpeditionDie));
        var choices = new List<SquadChoice>();
        battle.panelAskForRevive.Object.GetAllInChildren(choices);
        // The later click has to replace this one. If the first choice stuck, the third squad
        // would come back instead of the first.
        choices[2].OnClick();
        choices[0].OnClick();
        battle.panelAskForRevive.OnButtonReviveFree();
        world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
        Assert.Equal((first, 1f, 2, 2, false), (battle.Mount.mountDetail, battle.Mount.hp, battle.Mount.CurrentIndexGun, battle.Mount.CurrentLevelGun, first.IsExpeditionDie));
        Assert.Equal((1, true), (first.ExpeditionData.RemainHP, Squad.listMountInBattle[1].mountDetail.IsExpeditionDie));
        // Grey 0 marks a ship that can fly, so only the first of the three icons has its colour
        // again.
        Assert.Equal([true, false, false], battle.mountHealthBar.ships.Children.Select(ship => ship.Get<Image>().Grey == 0));
    }

    /// <summary>"For one battle": whoever flies on has it too, and who comes back has it once.</summary>
    [Fact]
    public void ABoosterLastsWhoeverFlies()
    {
        Begin(GamePlayMode.Endless, prepare: () =>
        {
            DataManager.Instance.playerData.SetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_1, 1);
            // Runs from Begin before the first touch, as the item has to be chosen by then to work
            // in this battle.
            var items = GamePlayManager.instance.consumableItems;
            items.items.Find(item => item.myType == ConsumableItemInfo.Type.BoostDmg1).OnButtonBuyClicked();
        });
        var own = battle.Mount;
        Assert.Equal(10, own.parameterBonus.percentDamageBonusFromPowerUp);
        FallAndBeHelped();
        Assert.Equal(10, battle.Mount.parameterBonus.percentDamageBonusFromPowerUp);
        world.RunUntil(() => battle.panelAskForRevive.IsShown);
        // 10 and not 20: taking the place again must not add the booster a second time.
        Assert.Equal((own, 10), (battle.Mount, own.parameterBonus.percentDamageBonusFromPowerUp));
    }

    /// <summary>The bar says so from the beginning, and nothing looks like a hit.</summary>
    [Fact]
    public void AShipOfTheExpeditionBeginsWithWhatItHasLeft()
    {
        Begin(GamePlayMode.Expeditionary, hpLeft: 2);
        Assert.Equal(2f, battle.Mount.hp);
        // Two points left of three: the first two marks keep their colour and the third is grey.
        Assert.Equal([true, true, false], battle.mountHealthBar.marks.Children.Take(3).Select(point => point.Get<Image>().Grey == 0));
        Assert.False(battle.mountHealthBar.hurt.Object.Active);
    }

    /// <summary>Each of them from the points that were made while it flew; who stayed at home learns nothing.</summary>
    [Fact]
    public void DronesOfTheExpeditionLearnFromTheirOwnFlight()
    {
        Begin(GamePlayMode.Expeditionary);
        var save = DataManager.Instance;
        var home = save.petData.AddNewPet(IPetInfo.PetType.Pet_05, 1);
        // Put on the slot only after the battle began. It is equipped at the end without having
        // flown, so whoever taught the drones on the slots would teach this one by mistake.
        save.petData.SetPetOnLeftSlot(home, isFakeService: true);
        var flown = Squad.petControllers.ConvertAll(drone => drone.petDetail);
        Assert.Equal(2, flown.Count);
        // Copies with the same level and experience serve as a yardstick. They get the 1000 points
        // directly, and the real drones must end up equal to them.
        PetDetail[] taught = [.. flown.Select(drone => new PetDetail(drone.petType, "", drone.levelEvolution, isNew: false) { level = drone.level, exp = drone.exp })];
        battle.collectionInfo.score = 1000;
        Fall();
        world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
        // Raised only once the second ship flies, so the further 49,000 points belong to its
        // flight and must not reach the first two drones.
        battle.collectionInfo.score = 50_000;
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.All(taught, drone => drone.AddExp(1000, ignoreCheckUpdateDPS: true));
        Assert.Equal(taught.Select(drone => (drone.level, drone.exp)), flown.Select(drone => (drone.level, drone.exp)));
        Assert.Equal((1, 0), (home.level, home.exp));
    }

    /// <summary>Who falls again and again on the first maps gets stronger, so that every battle can be won. At the first fall the friend says that it was him.</summary>
    [Fact]
    public void TheFriendOfNewPilotsDoesMoreWithEachReturn()
    {
        Begin(GamePlayMode.StoryMode);
        var bonuses = new List<float>();
        for (int i = 0; i < 4; i++)
        {
            Fall();
            world.Frames(120);
            Assert.Equal(i == 0, Dialogue_Manager.IsSpeaking);
            if (i == 0)
            {
                world.Frames(600);
                // Even after 600 frames time stands still and the ship waits: the talk ends by a
                // key and not by itself. Without the press below, the ship would never fly again.
                Assert.Equal((0f, IMountController.State.waitToRevive), (Time.Scale, battle.Mount.currentState));
                world.Get<Input>().Press(Key.Space);
            }
            world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
            // The first entry is the bonus itself, the later ones are the difference to it.
            // Bonuses of 10, 10, 60 and 110 would give 10, 0, 50 and 100, so the second return
            // adds nothing yet.
            bonuses.Add(battle.Mount.parameterBonus.percentDamageBonus - (bonuses.Count > 0 ? bonuses[0] : 0));
        }
        Assert.Equal([0, 50, 100], bonuses[1..]);
    }

    /// <summary>
    /// Starts a battle and returns when its ship has had the first touch. The whole save is
    /// replaced, so changes to an earlier DataManager are lost, and the setup must be finished
    /// before Play. None for `right` leaves that side empty, an `hpLeft` of 0 leaves the ship as it
    /// is, and `prepare` runs when the battle exists but has not been touched.
    /// </summary>
    private void Begin(GamePlayMode mode, IPetInfo.PetType left = IPetInfo.PetType.Pet_01, IPetInfo.PetType right = IPetInfo.PetType.Pet_02, int hpLeft = 0, Action prepare = null)
    {
        DataManager.Instance = new();
        BattleSetup.Story(0, level: 30, drones: right == IPetInfo.PetType.None ? [left] : [left, right]);
        var save = DataManager.Instance;
        save.mountData.currentMountDetail.cacheListWeapon = [new() { primaryStat = new() { id = EquipmentItemStatId.ShootPoisonBomb, value = 20 }, substats = [] }, null];
        save.playerData.staminaInfo.stamina = 99;
        MountDetail[] others = [Ship(IMountInfo.MountType.Pombrel_01), Ship(IMountInfo.MountType.Pombrel_02)];
        BattleSetup.OpenEvents();
        BattleSetup.OpenEvent(mode);
        // Two squads beside the current ship make the three that the expedition tests count on.
        save.eventExpeditionaryData.listSquadInterchange.AddRange(others.Select(ship => new ExpeditionSquadData { mountType = ship.mountType }));
        // Depends on the event opened just before. In a mode whose event is of another type the
        // pattern does not match, and nothing is set.
        if (save.currentDungeonEventData is DungeonEvent_01_Data interchange)
            interchange.listMountInterChange = [.. others];
        if (hpLeft > 0)
            save.mountData.currentMountDetail.ExpeditionData = new() { RemainHP = hpLeft };
        world.Frames(60);
        Assert.True(BattleStart.Play(mode));
        battle = world.WaitForBattle();
        ListPartnerInfo.Init();
        // The squad exists only once the battle does, and a partner must be known before the first
        // fall.
        Squad.SetDataForPartner(ListPartnerInfo.masterTolvikInfo);
        prepare?.Invoke();
        battle.Mount.myCallbackManager.RaiseFirstTouch();

        // Takes the ship from the save or adds a new one, so that no kind is in the list twice.
        MountDetail Ship(IMountInfo.MountType type)
        {
            var ship = save.mountData.GetMountDetail(type);
            if (ship == null)
                save.mountData.listMountDetail.Add(ship = new(type, 1));
            ship.hasSummoned = true;
            return ship;
        }
    }

    /// <summary>
    /// One random turn. Each draw shifts all that follow, so another case or another call to
    /// `random` gives every seed a different battle.
    /// </summary>
    private void Act(Random random)
    {
        // Called in every turn, so that a listener left behind by a drone that is gone gets a
        // chance to act and be noticed.
        battle.callbackManager.callbackTap?.Invoke(default);
        battle.callbackManager.callbackActiveSkillFinished?.Invoke();
        switch (random.Next(8))
        {
            case 0:
                Fall();
                break;
            // When nobody flies, the guard sends this draw to the default, which just lets time
            // pass.
            case 1 when battle.Mount is { currentState: IMountController.State.fly }:
                Squad.AddPetFromDropDroneItem(new() { petType = NextTrickster(), levelEvolution = 1 });
                break;
            case 2:
                battle.OpenPauseScreen();
                world.Frames(random.Next(30));
                battle.ClosePauseScreen();
                break;
            case 3:
                battle.Mount?.GetItemGun(0);
                break;
            case 4:
                battle.Mount?.GetItemWeapon(weapons[random.Next(weapons.Length)]);
                world.Frames(random.Next(60));
                break;
            case 5:
                FallSilent(random);
                break;
            default:
                world.Frames(random.Next(120));
                break;
        }
        // Half of the turns end without settling, so the next one may strike in the middle of a
        // succession, while a ship is still falling or a panel asks.
        if (random.Next(2) == 0)
            Settle(revives: random.Next(2) == 0);
    }

    /// <summary>In a cloud of gas, and perhaps to its end.</summary>
    private void FallSilent(Random random)
    {
        // There may be no ship at all between two of them, hence the null check here and below.
        battle.Mount?.SetUpSilent(false);
        Squad.petControllers.ForEach(drone => drone.SetUpSilent());
        world.Frames(random.Next(60));
        if (random.Next(2) == 0)
            Fall();
        // Reaches whoever has the place by now, which after a fall need not be the ship that was
        // silenced.
        battle.Mount?.SetUpFinishSilent();
        Squad.petControllers.ForEach(drone => drone.SetUpFinishSilent());
    }

    /// <summary>Hits that nothing keeps away.</summary>
    private void Fall()
    {
        // Covers both no ship and one that does not fly, so calling it again during a fall changes
        // nothing.
        if (battle.Mount is not { currentState: IMountController.State.fly } ship)
            return;
        // The complement of None lifts all protections together, also the Scripted one that some
        // tests set.
        ship.Unprotect(~IMountController.Protection.None);
        ship.hp = 0;
        ship.SetUpDie();
    }

    /// <summary>A partner flies on.</summary>
    private void FallAndBeHelped()
    {
        Fall();
        world.RunUntil(() => battle.Mount is { isPartner: true, currentState: IMountController.State.fly });
    }

    /// <summary>Until somebody flies or the battle is over, with one ship in play and its drones around it.</summary>
    private void Settle(bool revives)
    {
        // The condition acts as well as asks: whenever the panel shows up during the wait, it is
        // answered at once, since nobody would fly on otherwise.
        world.RunUntil(() =>
        {
            if (battle.panelAskForRevive.IsShown)
            {
                // Filled up each time, so that a return never fails for want of diamonds, however
                // many were bought before.
                DataManager.Instance.playerData.diamond = 1000;
                if (revives)
                    battle.panelAskForRevive.OnButtonReviveByDiamondClicked();
                else
                    battle.panelAskForRevive.OnButtonNext();
            }
            return battle.IsEnding || battle.Mount is { currentState: IMountController.State.fly };
        });
        if (battle.IsEnding)
            return;
        Assert.All(Squad.petControllers, drone => Assert.True(drone is { isSilent: false } && drone.Alive() && battle.Mount.myPets.Contains(drone)));
        AssertOnlyTheSquadActs(battle.Mount, Squad.petControllers);
        // Cadets belong to a column that flies, and every holder is only turned by a drone that circles there.
        var cadets = new List<DroneCadet>();
        Pools.Of(Constant.poolNameBulletsOfPlayer).Root.GetAllInChildren(cadets);
        // A drone without a column counts 0. More cadets than the sum would be left over from a
        // drone that is gone.
        Assert.Equal(Squad.petControllers.Sum(drone => drone.Object.GetInChildren<DroneColumn>()?.Count ?? 0), cadets.Count);
        Assert.All(Squad.listPuppet, decoy => Assert.True(decoy.Object.IsSpawned));
        // While a ship is kept in tempMountController beside the flying one, there are two,
        // otherwise one. Each brings two colliders, so the container below must hold 4 or 2; a
        // fallen ship that was not cleared away makes it more.
        int ships = Squad.tempMountController == null ? 1 : 2;
        Assert.Equal(ships, Squad.Object.Children.Count(child => child.Get<IMountController>() != null));
        Assert.Equal(2 * ships, battle.itemContainer.colliderNeedToCheck.Count);
    }

    /// <summary>Whoever has fallen or left holds its fire, and hears nothing of the battle.</summary>
    private void AssertOnlyTheSquadActs(IMountController ship, List<IPetController> drones)
    {
        var calls = battle.callbackManager;
        var heard = new Delegate[] { calls.callbackTap, calls.callbackEnemyDie, calls.callbackActiveSkillFinished, calls.callbackChangeStage };
        // Looks at the object behind each subscribed call. An event without listeners is null and
        // adds none, and listeners that are not parts of drones are passed over.
        Assert.All(heard.SelectMany(call => call?.GetInvocationList() ?? []).Select(call => call.Target).OfType<DroneBehaviour>(), part => Assert.Contains(part.drone, drones));
        var guns = new List<IGunController>();
        // Inactive ones too, since a gun on a ship that was switched off could still be in the
        // state of shooting.
        Squad.Object.GetAllInChildren(guns, includeInactive: true);
        Assert.All(guns.Where(gun => gun.currentState == IGunController.State.shot), gun => Assert.True(gun.whoShot == ship || drones.Contains(gun.whoShot), $"{gun.Object.Parent.Name}/{gun.Object.Name} still shoots"));
    }

    /// <summary>
    /// Walks through the list and starts again at its end: with three drones the indexes are 0, 1,
    /// 2, 0. The list must be filled and not empty, or the modulo throws.
    /// </summary>
    private IPetInfo.PetType NextTrickster() => tricksters[met++ % tricksters.Length];
}
