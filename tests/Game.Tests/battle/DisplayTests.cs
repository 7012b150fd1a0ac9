/*
 * Checks the display of a battle: rising numbers, the skill button, plates for pickups, the gift
 * panel and the pause with its dialogs. Some tests instantiate just one template below the world's
 * root and call it directly; others begin a whole battle with TestBattle and work it through its
 * controllers or, with Hand, through keys. After each action they let frames pass, so that
 * movements, fades and popups can finish, and then read the scene objects.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What a player reads and presses during a battle.</summary>
public sealed class DisplayTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0, 0, 1, 30)] // two shots of one volley
    [InlineData(0, 20, 2, 20)] // the next volley: a number of its own, above the first one's place
    [InlineData(2, 0, 2, 20)] // somebody else
    public void HitsOnOnePlaceCountTogetherForAMoment(float aside, int framesBetween, int numbers, long newest)
    {
        // The first hit shows 10. A second hit of 20 at once and on the same place turns it into
        // 30, so one number is left; after 20 frames, or 2 units aside, it gets a number of its
        // own that reads 20.
        var texts = Assets.Load<Template>("battle/parts/effects").Instantiate<FloatingTextManager>();
        texts.Object.SetParent(world.Root);
        texts.ShowDamage(Vector2.Zero, 10, isCritical: false);
        world.Frames(framesBetween);
        texts.ShowDamage(new(aside, 0), 20, isCritical: false);

        var shown = new List<MyFloatingText>();
        world.Root.GetAllInChildren(shown);
        Assert.Equal(numbers, shown.Count);
        Assert.Contains(shown, number => number.Amount == newest);
        // Only a new number on an occupied place has to start higher. One that stands aside keeps
        // the height at which it was asked for.
        Assert.Equal(aside == 0 && numbers > 1, shown.Exists(number => number.From.Y > 0));
    }

    /// <summary>Flying close pays, and the player can read how much.</summary>
    [Theory]
    [InlineData(1, "+8")]
    [InlineData(3, "+8\n<color=#7CFF23>x3</color>")]
    public void AKillTellsItsScoreAndTheFactorForBeingClose(int factor, string words)
    {
        var texts = Assets.Load<Template>("battle/parts/effects").Instantiate<FloatingTextManager>();
        texts.Object.SetParent(world.Root);
        // The score is shown as it is passed, not multiplied: 8 with a factor of 3 reads +8 and
        // x3, never +24. A factor of 1 adds no second line.
        texts.ShowScore(Vector2.Zero, 8, factor);
        Assert.Equal(words, world.Root.GetInChildren<MyFloatingText>().tmPro.Text);
    }

    /// <summary>Its letters are the same.</summary>
    [Fact]
    public void NoNumberRunsThroughTheCountOfCoins()
    {
        var texts = Assets.Load<Template>("battle/parts/effects").Instantiate<FloatingTextManager>();
        texts.Object.SetParent(world.Root);
        texts.ShowDamage(new(-2.4f, 4.9f), 10, isCritical: false);
        // The number was asked for at a height of 4.9 and no frame has run, so it must be moved
        // down as it is shown, not later on its way.
        Assert.True(world.Root.GetInChildren<MyFloatingText>().Object.Position.Y < 4.5f);
    }

    /// <summary>With as many ships as can wait, the most lives and what was taken along; the player can move the button in a pause.</summary>
    [Fact]
    public void TheSkillButtonCoversNothingWhereverItIs()
    {
        var battle = TestBattle.Begin(world, prepare: save =>
        {
            // Adds each ship that the save lacks and then marks all as summoned, so that the row
            // of waiting ships is as long as it can get.
            foreach (var ship in DOListShip.Instance.listShip.Where(ship => save.mountData.GetMountDetail(ship.mountType) == null))
                save.mountData.listMountDetail.Add(new() { mountType = ship.mountType });
            save.mountData.listMountDetail.ForEach(ship => ship.hasSummoned = true);
            // The argument is an assignment: it sets the static mode and hands the same value to
            // OpenEvent.
            BattleSetup.OpenEvent(GameSetting.gamePlayMode = GamePlayMode.InterChange);
        });
        battle.Mount.myCallbackManager.onFirstTouch();
        battle.Mount.Protect(IMountController.Protection.Scripted);
        battle.mountHealthBar.Install(6);
        battle.consumableItems.shieldIcon.Object.Active = true;
        battle.boosterManager.ApplyBooster(EBoosterType.SHIELD, "");
        // Guards the check below: with an empty row of ships there would be nothing to cover and
        // the test would pass for no reason.
        Assert.Equal(6, battle.mountHealthBar.ships.Children.Count);
        foreach (var place in Enum.GetValues<PositionOfButtonSkillInGame>().Reverse())
        {
            DataManager.Instance.positionOfButtonSkillInGame = place;
            // Setting the place alone tells nobody; this raises the change, and the 60 frames give
            // the parts time to reach their new places.
            GameSetting.FireOnChangePositionButtonSkill();
            world.Frames(60);
            var ring = world.Root.GetInChildren<BoosterRing>();
            Assert.True(ring.IsShown);
            SceneObject[] parts = [battle.btnSkill.Object, ring.Object, battle.consumableItems.shieldIcon.Object, .. battle.mountHealthBar.marks.Children, .. battle.mountHealthBar.ships.Children];
            // Takes each pair once, by comparing a part only with those after it. Children of one
            // row are not compared with each other, but siblings of the skill button are. Each hit
            // becomes a text with the button's place and both names, so a failure tells what to
            // move.
            var covered = parts.SelectMany((one, i) => parts.Skip(i + 1).Where(other => other.Parent != one.Parent || one.Parent == battle.btnSkill.Object.Parent)
                .Where(other => !one.Frame!.WorldBounds.Overlap(other.Frame!.WorldBounds).IsEmpty).Select(other => $"{place}: {one.Name} and {other.Name}"));
            Assert.Empty(covered);
        }
    }

    /// <summary>Like the special skill: who flies by keys has no hand at the mouse.</summary>
    [Fact]
    public void TheGreatMoveHasAKey()
    {
        var hand = new Hand(world);
        var battle = TestBattle.Begin(world, prepare: save =>
        {
            // The great move belongs to a ship together with its drones, so the battle is begun
            // with the ship that the collection asks for and with each drone listed in its bonus.
            var collection = GameInformation.instance.bonusCollectionDataSO.datas.Find(collection => collection.dataLevels[0].mountDataRequire.mountType == IMountInfo.MountType.Pombrel_22);
            BattleSetup.Story(0, IMountInfo.MountType.Pombrel_22, 80, [.. collection.petPassiveBonus.Select(drone => drone.petType)]);
        });
        hand.Press(Key.Up);
        battle.Mount.Protect(IMountController.Protection.Scripted);
        // Until returns whether the button began to glow in time. Pressing Q earlier would prove
        // nothing, as the move would not be ready.
        Assert.True(hand.Until(() => battle.btnSuperSquadrone.Glows, 60));
        hand.Press(Key.Q);
        // That the button can no longer be touched is the sign that the key has set off the move.
        Assert.False(battle.btnSuperSquadrone.canBeTouched);
    }

    /// <summary>What flies under a button would come out right before the ship.</summary>
    [Fact]
    public void TheSkillButtonHidesNoDanger()
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.Object.Position = new(2, -4);
        var button = world.Root.GetInChildren<ButtonSkillController>().Object;
        // Shown at once, so that a fade of the button's own cannot be mistaken for the one that
        // the danger causes.
        button.Get<HudPart>().Show(setNow: true);
        var alphas = new List<float>();
        var danger = TestBattle.AddTarget<MonsterWithCustomPathController>(new(0, 3));
        // Away, under the button, and away again: the last place checks that the button becomes
        // opaque once more and does not stay at 0.3.
        foreach (var place in new Vector2[] { new(0, 3), button.Frame!.WorldMiddle, new(0, 3) })
        {
            danger.Object.Position = place;
            world.Frames(60);
            alphas.Add(button.Get<CanvasGroup>().Alpha);
        }
        Assert.Equal([1, 0.3f, 1], alphas.Select(alpha => MathF.Round(alpha, 2)));
    }

    /// <summary>Numbers over monsters, and the words that rise from a ship.</summary>
    [Fact]
    public void NoWordsInTheSkyHideAShot()
    {
        var labels = new List<Label>();
        foreach (var template in Assets.LoadFolder<Template>("battle/effects"))
            template.Instantiate(world.Root).GetAllInChildren(labels, includeInactive: true);
        // Assert.All passes on an empty list, so a folder without labels must fail here.
        Assert.NotEmpty(labels);
        // A lower number is drawn first, so each label has to lie below the layer of the enemy's
        // bullets. Inactive labels are included, as they may be switched on later.
        Assert.All(labels, label => Assert.True(SortingLayers.NumberOf(label.SortingLayer) < SortingLayers.NumberOf("BulletOfEnemy"), label.Object.PathInScene));
    }

    /// <summary>A drone has a plate of its own.</summary>
    [Fact]
    public void WhoPausesCanStillReadWhatHeHasPickedUp()
    {
        var battle = TestBattle.Begin(world);
        // The value for a drone holds the number of its type and, after the colon, a 3. The shield
        // takes no value and uses the other plate.
        battle.ShowCollectBoosterNoti(EBoosterType.DROP_DRONE, $"{(int)IPetInfo.PetType.Pet_01}:3");
        battle.ShowCollectBoosterNoti(EBoosterType.SHIELD, "");
        CollectBoosterNoti[] plates = [battle.collectBoosterNoti, battle.collectBoosterDropDroneNoti];
        world.Frames(60);
        // With the scale at 0 game time stands still while frames go on. The 300 frames of the
        // pause are more than the 180 that are enough afterwards, so plates that counted frames or
        // real time would be gone by the first check.
        Time.Scale = 0;
        world.Frames(300);
        Assert.All(plates, plate => Assert.True(plate.Object.Active));
        Time.Scale = 1;
        world.Frames(180);
        Assert.All(plates, plate => Assert.False(plate.Object.Active));
    }

    /// <summary>Before the first touch. A map that is won has no gift left, and a day has only so many boxes.</summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, 3, 3, 0, "GamePlay/Clear stage to get reward")]
    [InlineData(GamePlayMode.StoryMode, 2, 3, 0, "")]
    [InlineData(GamePlayMode.Endless, 0, 3, 0, "GamePlay/Shoot {0} enemies to open")]
    [InlineData(GamePlayMode.Endless, 0, 3, 99, "Battle/NextBoxIn")]
    public void TheGiftThatABattleCanBringIsShown(GamePlayMode mode, int map, int reached, int boxesToday, string term)
    {
        // The save has to be in place before the panel is made and shown, because the panel's
        // words depend on it. Map 3 with 3 reached is still to be won and promises its gift; map 2
        // is behind the player and shows nothing.
        var save = DataManager.Instance = new();
        (save.storyModeData.currentMapSelected, save.storyModeData.currentMap, GameSetting.gamePlayMode) = (map, reached, mode);
        save.dayCounts[DayCounts.GiftBox] = boxesToday;
        var gift = Assets.Load<Template>("battle/hud/stage-goals").Instantiate(world.Root).GetInChildren<PanelGiftBox_StartGameplay_Controller>(includeInactive: true);
        gift.Show();
        Assert.Equal(term != "", gift.Object.Active);
        if (term != "")
            Assert.StartsWith(Terms.Get(term).Split('{')[0], gift.textDescription.Content);
    }

    [Theory]
    [InlineData(Key.Enter, false)] // the golden answer
    [InlineData(Key.Escape, false)]
    [InlineData(null, true)]
    public void GivingUpAsksFirst(Key? key, bool hasEnded)
    {
        var hand = new Hand(world);
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(2);
        battle.OpenPauseScreen();
        battle.panelPause.OnButtonQuitClicked();
        hand.Wait(1);
        // The click on quit only opens the question; nothing is given up until it is answered.
        Assert.False(battle.didQuitByUser);

        // Both keys mean no, so that a hasty Enter does not lose the battle. Yes is reached in the
        // case without a key, by calling the button's handler.
        if (key is { } pressed)
            hand.Press(pressed);
        else
            PopupManager.Instance.Object.GetInChildren<PopupDialogController>().OnButtonYesClicked();
        hand.Wait(1);
        Assert.Null(PopupManager.Instance.Object.GetInChildren<PopupDialogController>());
        // After a no the battle goes on being paused, and after a yes it is quit and no longer
        // paused, so the two flags are always opposite here.
        Assert.Equal((hasEnded, !hasEnded), (battle.didQuitByUser, battle.IsPauseGame));
        Assert.Equal(hasEnded, UIStoryMode_Controller.battleStatus == UIStoryMode_Controller.BattleStatus.quit);
    }

    [Fact]
    public void EscapeLeavesTheSettingsBeforeThePause()
    {
        var hand = new Hand(world);
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(2);
        battle.OpenPauseScreen();
        battle.panelPause.OnButtonSettingClicked();
        hand.Wait(1);
        // The first Escape closes the settings and leaves the pause; the second ends the pause.
        // The loop variable is what IsPauseGame should be after each press.
        foreach (bool isPaused in (bool[])[true, false])
        {
            hand.Press(Key.Escape);
            hand.Wait(1);
            Assert.Equal((false, isPaused), (battle.panelPause.panelSetting.Active, battle.IsPauseGame));
        }
    }
}
