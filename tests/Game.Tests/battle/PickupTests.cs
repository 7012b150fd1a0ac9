/*
 * Plays small scenes in a seeded battle to check pickups: what chests drop, how items are taken,
 * drawn in or lost, and how the skill button counts its charges. Items come from the battle's item
 * manager or straight from the item pool; in the second case the test has to install them itself.
 * Results are read from the player's save, the battle's tally or the item's own state, mostly as a
 * difference to a value noted before. OutOfChests is the shared measure for drops and empties the
 * item pools as it counts.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PickupTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>Equipment, an event and a map can each say what chests hold.</summary>
    [Fact]
    public void ChestsHoldWhatGearEventAndMapWant()
    {
        var battle = TestBattle.Begin(world);
        // Measured before the bonus is set, as the base for the comparison.
        int usual = OutOfChests("skill");
        battle.Mount.parameterBonus.percentIncreaseChangeToDropSpecialSkillPowerUp = 10000;
        // At least 1 is taken as the base, so that a usual count of 0 still demands more than 5. A
        // usual count of 4 demands more than 20.
        Assert.True(OutOfChests("skill") > 5 * Math.Max(usual, 1));

        // The bonus goes back to zero so that the map's own list alone decides the second half. It
        // has a single entry, and nearly each of the 100 chests has to give it.
        battle.Mount.parameterBonus.percentIncreaseChangeToDropSpecialSkillPowerUp = 0;
        DataManager.Instance.storyModeData.mapInfoSelected.mapDetail.listPowerUpCanDropFromMagicChest = [new() { item = Load("battle/items/hp"), weight = 1000 }];
        Assert.InRange(OutOfChests("hp"), 90, 100);
    }

    /// <summary>Two chests burst together, or a magnet brings all at once.</summary>
    [Fact]
    public void WhatPickupsSayAtTheSameTimeCanBeRead()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        var words = new List<BattleNotice>();
        foreach (string kind in (string[])["skill", "thorn", "dual"])
        {
            // The six frames between two pickups are short enough for the earlier notices to be
            // still on show when the later ones appear.
            battle.itemManager.CreateItem(Load("battle/items/" + kind), battle.Mount.Object.Position).HandleTakenItem(battle.Mount);
            world.Frames(6);
        }
        world.Root.GetAllInChildren(words);
        var heights = words.Select(static word => word.label.Object.Position.Y).Order().ToList();
        // The count comes first because the check of the gaps would pass on an empty list.
        Assert.Equal(3, heights.Count);
        // Zipping the sorted heights with themselves shifted by one pairs neighbours: three
        // heights give two pairs, and in both the words must lie more than 0.3 apart.
        Assert.All(heights.Zip(heights.Skip(1)), static pair => Assert.True(pair.Second - pair.First > 0.3f, $"{pair}"));
    }

    /// <summary>Also while it is empty: it is drawn over them all the same.</summary>
    [Fact]
    public void WordsKeepClearOfTheSkillButton()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(60);
        var button = battle.btnSkill!.Object;
        // Makes sure that the button really is empty, which is the case in question.
        Assert.False(battle.btnSkill.canBeTouched);
        // Taken one unit below the button, where words shown at the place of the pickup would come
        // close to it.
        battle.itemManager.CreateItem(Load("battle/items/skill"), button.Position - new System.Numerics.Vector2(0, 1)).HandleTakenItem(battle.Mount);
        world.Frames(2);
        var words = new List<BattleNotice>();
        world.Root.GetAllInChildren(words);
        var label = Assert.Single(words).label;
        // The label's left edge is its middle less half its width. A label 2 wide at x = 0 begins
        // at -1, which clears a button at -2, whose limit is -1.5.
        Assert.True(label.Object.Position.X - label.Size.X / 2 > button.Position.X + 0.5f, $"{label.Object.Position}, {label.Size}, {button.Position}");
    }

    [Fact]
    public void EveryWeaponOfTheSquadIsInAChest()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        var table = Assets.Load<DODroprateItemGun>("battle/chest-guns");
        var found = table.listWeightWeapon.ConvertAll(static drop => drop.item.Get<PowerUpController>().typePowerUp);
        // Both sides are sorted, so order does not matter, but a weapon that is missing from the
        // table or stands in it twice makes the lists differ.
        Assert.Equal(battle.playerManager.weapons.Keys.Order(), found.Order());
        foreach (var drop in table.listWeightWeapon)
        {
            var ship = battle.Mount;
            // Stops the temporary gun of the previous round before the next one is taken; in the
            // first round there may be none, hence the null check.
            ship.myCallbackManager.onStopUseOtherTempoGun?.Invoke();
            Assert.True(battle.itemManager.CreateItem(drop.item, ship.Object.Position).HandleTakenItem(ship), drop.item.Name);
            Assert.NotNull(ship.myCallbackManager.onStopUseOtherTempoGun);
        }
    }

    /// <summary>Flights on trial are not paid.</summary>
    [Theory]
    [InlineData("battle/items/diamond", false, 1)]
    [InlineData("battle/items/diamond", true, 0)]
    [InlineData("battle/items/coin-10", false, 0)]
    public void WhatIsTakenCountsOnce(string kind, bool isTrialFlight, int diamonds)
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        var (player, tally) = (DataManager.Instance.playerData, battle.collectionInfo);
        // The save and the tally may already hold something, so gains are counted from here.
        var (had, coins) = (player.diamond, tally.gold);
        GameSetting.IsDemoShip = isTrialFlight;
        var item = battle.itemManager.CreateItem(Load(kind), battle.Mount.Object.Position);
        // Tuple elements are evaluated from left to right: the first call has to take the item,
        // and the second one on the same item has to be refused.
        Assert.Equal((true, false), (item.HandleTakenItem(battle.Mount), item.HandleTakenItem(battle.Mount)));
        // A diamond goes to the player's save at once, while coins are looked for in the battle's
        // tally, where "coin-10" adds 10.
        Assert.Equal((diamonds, kind.Contains("coin") ? 10 : 0), (player.diamond - had, tally.gold - coins));
    }

    /// <summary>The wave behind it comes nevertheless.</summary>
    [Fact]
    public void AGiftThatIsLostEndsItsWaveToo()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        DataManager.Instance.storyModeData.currentMap = 20;
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(Load("battle/waves/gift"), default);
        bool isOver = false;
        wave.Membership.OnFinished = _ => isOver = true;
        wave.Install(1, 1, 0);
        world.Frames(3);
        wave.Run();
        world.Frames(30);
        // Single also proves that the wave has dropped exactly one gift. Destroying it stands for
        // a gift that nobody took.
        Assert.Single(battle.itemContainer.listItem.OfType<ItemBoosterDrop>()).SelfDestruction();
        world.Frames(10);
        Assert.True(isOver);
    }

    [Fact]
    public void NothingJumpsAtTheSidesOfTheView()
    {
        var battle = TestBattle.Begin(world);
        var item = battle.itemManager.CreateItem(Load("battle/items/level"), new(2.62f, 4));
        float last = item.Object.Position.X, widest = 0;
        for (int frame = 0; frame < 60; frame++)
        {
            world.Frame();
            // Keeps the largest sideways step between two neighbouring frames; a drift may add up
            // over the 60 frames, but no single step may exceed 0.05.
            widest = MathF.Max(widest, MathF.Abs(item.Object.Position.X - last));
            last = item.Object.Position.X;
        }
        Assert.InRange(widest, 0, 0.05f);
    }

    /// <summary>Wherever it lies, and wherever the ship goes; without one it is lost.</summary>
    [Theory]
    [InlineData(-2.4f, 4.5f, true)]
    [InlineData(0, -4.8f, true)]
    [InlineData(1, 2, false)]
    public void APickupFindsTheShipByItself(float x, float y, bool hasShip)
    {
        var battle = TestBattle.Begin(world);
        var ship = battle.Mount;
        ship.myCallbackManager.RaiseFirstTouch();
        var coin = Pools.Of(Constant.poolNameItem).Spawn<ItemController>(Load("battle/items/coin-10"), new(x, y));
        coin.Install();
        coin.SetUpAutoFollowCurrentMount();
        // The ship goes only after the coin has begun to follow it, so the coin loses a target
        // that it already had.
        if (!hasShip)
            ship.Object.Destroy();
        // Ends as soon as the coin is no longer installed, at the latest after 600 frames; the
        // check below tells the two apart.
        for (int frame = 0; frame < 60 * 10 && coin.isInstalled; frame++)
        {
            // The ship swings one unit to either side, about once in 251 frames, so the coin has
            // to chase a moving target.
            if (hasShip)
                ship.Object.Position = new(MathF.Sin(frame / 40f), -3);
            world.Frame();
        }
        Assert.Equal((false, hasShip ? 10 : 0), (coin.isInstalled, (int)battle.collectionInfo.gold));
    }

    /// <summary>What hangs in the gap of a wall is for those who fly through it.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void AMagnetLeavesAloneWhatKeepsItsPlace(bool keepsPlace, bool isTaken)
    {
        var battle = TestBattle.Begin(world);
        var ship = battle.Mount;
        ship.myCallbackManager.RaiseFirstTouch();
        // Half the aura's width is its reach to the side; the coin is put 0.1 inside that border.
        float reach = ship.myMagnetAura.rect.Width / 2;
        var coin = Pools.Of(Constant.poolNameItem).Spawn<ItemController>(Load("battle/items/coin-10"), ship.Object.Position + new Vector2(reach - 0.1f, 0));
        coin.Install();
        // Without gravity the coin does not fall towards or away from the ship, so only the magnet
        // can bring it in.
        coin.SetGravityValue(0, 0);
        if (keepsPlace)
            coin.KeepPlace();
        world.Frames(90);
        Assert.Equal(isTaken, !coin.isInstalled);
    }

    /// <summary>With one drone at home, one on a hunt and one that is tried in this battle, the second pickup has nobody to bring.</summary>
    [Fact]
    public void TwoPickupsNeverHoldTheSameDrone()
    {
        var battle = TestBattle.Begin(world);
        var drones = DataManager.Instance.petData;
        // Leaves only equipped drones, then adds three: Pet_01 at home, Pet_03 tried in this
        // battle and Pet_02 on a hunt that does not end. Pet_01 is the one that a pickup can
        // bring.
        drones.listPetDetail.RemoveAll(drone => !drones.IsEquipped(drone));
        drones.listPetDetail.Add(new() { petType = IPetInfo.PetType.Pet_01, level = 1, levelEvolution = 1 });
        battle.playerManager.mainPetLeftDetail = drones.AddNewPet(IPetInfo.PetType.Pet_03, 1);
        var away = drones.AddNewPet(IPetInfo.PetType.Pet_02, 1);
        DataManager.Instance.treasureHuntV2Data.TreasureLandDatas.Add(new() { State = TreasureLandV2State.Hunting, TimeEnd = DateTime.MaxValue, Drones = [new(away)] });
        ItemBoosterDrop_Drone Drop()
        {
            var pickup = (ItemBoosterDrop_Drone)battle.itemManager.CreateItem(Load("battle/items/booster-drone"), new(0, 3));
            pickup.SetBoosterType(EBoosterType.DROP_DRONE);
            return pickup;
        }
        var first = Drop();
        // The second pickup is made while the first still holds the drone, so it must come up
        // empty.
        Assert.Equal((true, true), (first.petDetail != null, Drop().petDetail == null));
        // Losing the first pickup sets its drone free, and the third one gets it.
        first.SelfDestruction();
        Assert.NotNull(Drop().petDetail);
    }

    /// <summary>Each use costs a charge, it is ready only with one, and a pickup that reports twice is one charge.</summary>
    [Fact]
    public void TheSkillButtonCountsItsCharges()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(60);
        var button = battle.btnSkill;
        int Charges() => button.totalQuantitySpecialSkillPotion;
        button.FillNow();
        // Uses up whatever the battle starts with until one charge is left; the Use after the loop
        // takes the last one. A start without a charge would fail in Use, which expects one less
        // than before.
        while (Charges() > 1)
            Use();
        Use();
        Assert.Equal((0, false), (Charges(), button.canBeTouched));

        // Full, but without a charge.
        world.Frames((int)(button.timeDelay * 60) + 60);
        Assert.False(button.canBeTouched);
        // A press on the button that is full but has no charge must not push the count below zero.
        button.OnBtnSkillClicked();
        Assert.Equal(0, Charges());

        // Both reports arrive within the same frame and have to count as one.
        button.CollectSpecialSkillItem();
        button.CollectSpecialSkillItem();
        Assert.Equal((1, true), (Charges(), button.canBeTouched));

        void Use()
        {
            int had = Charges();
            button.FillNow();
            button.OnBtnSkillClicked();
            Assert.Equal(had - 1, Charges());
        }
    }

    /// <summary>A magnet draws in all that lies about: two charges come at once, and with them the gun that makes a third one.</summary>
    [Fact]
    public void ChargesThatComeTogetherAllCount()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(60);
        int before = battle.btnSkill.totalQuantitySpecialSkillPotion;
        // Three times "gun-1" make one charge, and the two "skill" items bring one each, so the
        // count rises by 3. The row of collected guns must be empty again afterwards.
        foreach (string item in (string[])["gun-1", "gun-1", "skill", "gun-1", "skill"])
            battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/" + item), battle.Mount.Object.Position).SetUpAbsorbed();
        world.Frames(60);
        Assert.Equal((before + 3, 0), (battle.btnSkill.totalQuantitySpecialSkillPotion, battle.powerUpContainer.listItem.Count));
    }

    /// <summary>Wherever it taps, but for what can be pressed there.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void ASecondFingerFiresTheSpecialSkill(bool isOnPause, int uses)
    {
        var battle = TestBattle.Begin(world);
        var input = world.Get<Input>();
        // This finger is the battle's first touch and is not released, so the one added later is a
        // second finger.
        input.Pointers.Add(new() { Number = 0, IsNew = true, Position = battle.Mount.Object.Position });
        world.Frame();
        input.EndFrame();
        world.Frames(60);
        battle.btnSkill.FillNow();
        // The second finger lands either on the pause button, which keeps the tap for itself, or
        // on an open place.
        input.Pointers.Add(new() { Number = 1, IsNew = true, Position = isOnPause ? battle.btnPause.myCollider.Object.Position : new(1, 1) });
        world.Frame();
        Assert.Equal(uses, battle.collectionInfo.specialSkillUsedCount);
    }

    /// <summary>
    /// Counts how many items of one kind come out of 100 chests. A chest is killed right after its
    /// start, gets one frame to drop its goods, and then the item pools are emptied so that nothing
    /// is counted again with the next chest.
    /// </summary>
    private int OutOfChests(string kind)
    {
        int found = 0;
        for (int i = 0; i < 100; i++)
        {
            var chest = Pools.Of(Constant.poolNameMonster).Spawn<MagicChestController>(Load("battle/monsters/magic-chest"), new(0, 3));
            chest.Install(1, 1, 0);
            chest.Run();
            chest.SetUpDie();
            world.Frame();
            foreach (var pool in Pools.Of(Constant.poolNameItem).SubPools)
            {
                // A pool is recognised by its template, which relies on Assets.Load giving a
                // template equal to the pool's own for the same path.
                found += pool.Template == Load("battle/items/" + kind) ? pool.Spawned.Count : 0;
                // Despawning takes items out of the list that is being walked, so a copy is walked
                // instead.
                foreach (var item in pool.Spawned.ToArray())
                    item.Despawn();
            }
        }
        return found;
    }

    private static Template Load(string path) => Assets.Load<Template>(path);
}
