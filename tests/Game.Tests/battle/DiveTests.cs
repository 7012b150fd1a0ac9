/*
 * Plays dives into the wrecks and checks their clock, stars, ending, result and damage bonus.
 * Begin sets up a dive, loads the battle scene and raises the first touch; most tests then write
 * the score straight into collectionInfo instead of shooting for it. DungeonBattle.Stage gives the
 * marks of the chosen deck, and Data holds the saved stars and the kinds of the day. These are
 * static, so a test that changes them before the battle must choose the same wreck and deck that
 * Begin will choose.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Dives into the wrecks: a battle against time, for stars that a player can come back for.</summary>
public sealed class DiveTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    private static ShipDungeonV2Data Data => ShipDungeonV2Storage.Instance.Data;

    [Fact]
    public void TheDisplayShowsTheTimeThatIsLeftAndTheWayToTheStars()
    {
        var battle = Begin();
        // A fall would slow down time.
        battle.Mount.Protect(IMountController.Protection.Scripted);
        var marks = DungeonBattle.Stage.StarChallenge;
        world.Frames(61);
        Assert.Equal("1:29", Find("Time").Get<Text>().Content);
        Assert.False(battle.fightBossProgressBar.Object.ActiveInScene);
        battle.collectionInfo.score = marks[1];
        // White means won. A score equal to a mark is enough, so the second mark is lit and the
        // third is not.
        Assert.Equal([true, true, false], ((string[])["Mark 1", "Mark 2", "Mark 3"]).Select(mark => Find(mark).Get<Image>().Color == Color.White));
        // The bar is full at the third star, not at the end of some fixed scale.
        Assert.Equal(marks[1] / marks[2], Find("Marks").Get<Slider>().NormalizedValue, 0.001f);
        // The clock and the battle end together.
        while (!battle.IsEnding)
        {
            // Written anew in each frame so that hits cannot lift it to the third star, which
            // would end the dive before the clock does.
            battle.collectionInfo.score = marks[1];
            world.Frames(1);
        }
        world.Frames(2);
        // Time running out is not a defeat: with two stars the dive counts as won.
        Assert.Equal((true, "0:00"), (battle.isWin, Find("Time").Get<Text>().Content));
    }

    [Fact]
    public void TheLastStarEndsADive()
    {
        var battle = Begin();
        world.Frames(60);
        // One point below the last star nothing happens, and the next point ends the dive at once.
        // No frame runs in between, so the change of the score itself must set off the end.
        battle.collectionInfo.score = DungeonBattle.Stage.StarChallenge[^1] - 1;
        Assert.False(battle.IsEnding);
        battle.collectionInfo.score++;
        Assert.Equal((true, true), (battle.IsEnding, battle.isWin));
    }

    /// <summary>A ship that comes back needs time to do something with it.</summary>
    [Theory]
    [InlineData(12, true)]
    [InlineData(3, false)]
    public void NobodyPaysForAReturnAtTheVeryEnd(int secondsLeft, bool isOffered)
    {
        // Chosen here first because Stage depends on the chosen deck. Begin then chooses the same
        // deck again, and the changed limit has to be still there.
        BattleSetup.Dive(0, 0);
        DungeonBattle.Stage.timeLimit = secondsLeft;
        var battle = Begin();
        battle.Mount.hp = 0;
        battle.Mount.SetUpDie();
        // Waits for whichever comes first, the offer or the end, so that a wrong outcome shows up
        // in the comparison below.
        world.RunUntil(() => battle.panelAskForRevive.IsShown || battle.IsEnding);
        Assert.Equal((isOffered, !isOffered), (battle.panelAskForRevive.IsShown, battle.IsEnding));
    }

    /// <summary>Just below a star, where the squad's bonus would reach it.</summary>
    [Fact]
    public void TheResultShowsTheScoreThatWinsTheStars()
    {
        var battle = Begin();
        // 100 points below the second star. The bonus is checked to be more than 100, so adding it
        // would give two stars, yet the page and the save must both say one.
        float score = DungeonBattle.Stage.StarChallenge[1] - 100;
        (battle.collectionInfo.score, battle.collectionInfo.percentScoreBonus) = (score, 3);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        world.Frames(5 * Clock.FramesPerSecond);
        var page = (ControlUIGameOver_ShipDungeonV2)battle.panelResult;
        Assert.True(battle.collectionInfo.bonusScore > 100);
        Assert.Equal((score.ToString("N0", Terms.Culture), 1, 1), (page.panelResult.textScore.Content, page.way.Show(score), Data.CurrentShipDungeonV2DungeonStageData.Star));
        Assert.Equal(score, Data.CurrentShipDungeonV2DungeonStageData.highScore);
    }

    /// <summary>When the day turns in the middle of a dive, others fly in the wreck from then on: what was asked at the beginning holds.</summary>
    [Fact]
    public void StarsAskForWhatTheKindsOfTheDayBring()
    {
        BattleSetup.Dive(0, 1);
        Data.CheckForRefreshDungeonOnNewDay();
        var stage = DungeonBattle.Stage;
        // Leaves out each kind of foe in turn and notes what the first star then costs.
        float[] marks = [.. Enumerable.Range(0, stage.scoresWithout.Count).Select(MarkWithout)];
        // The marks have to differ, or the last check of this test could not notice a mark that
        // changed during the battle.
        Assert.Equal(marks.Length, marks.Distinct().Count());
        // The kind whose absence has the lowest score in scoresWithout must also give the lowest
        // mark.
        Assert.Equal(stage.scoresWithout.Index().MinBy(score => score.Item).Index, marks.Index().MinBy(mark => mark.Item).Index);

        int least = marks.Index().MinBy(mark => mark.Item).Index;
        MarkWithout(least);
        var battle = Begin(deck: 1);
        // The day turns after the battle has begun: another kind is missing now, and the remainder
        // wraps from the last kind to the first. The battle must keep the mark from its beginning.
        MarkWithout((least + 1) % marks.Length);
        battle.collectionInfo.score = marks[least];
        Assert.Equal((marks[least], true), (BattleMode.Current.Marks[0], BattleMode.Current.Stars(battle)[0]));

        float MarkWithout(int kind)
        {
            // Writes a day with one group that holds all kinds but the given one: of three kinds,
            // leaving out 1 gives 0 and 2. Stage is then read again, because its marks follow the
            // saved list.
            Data.CurrentShipDungeonV2DungeonStageData.ListMonsterTypeIndexGenerated = [[.. Enumerable.Range(0, stage.scoresWithout.Count).Where(other => other != kind)]];
            return DungeonBattle.Stage.StarChallenge[0];
        }
    }

    [Fact]
    public void WhoGivesUpADiveHasNotWonIt()
    {
        var battle = Begin();
        // Enough for a star, so only the giving up can be the reason why the dive is not won.
        battle.collectionInfo.score = DungeonBattle.Stage.StarChallenge[0] + 1;
        battle.OpenPauseScreen();
        world.Frames(30);
        battle.Quit();
        Assert.Equal((true, false), (battle.IsEnding, battle.isWin));
    }

    /// <summary>What is left is swept away three times while time stands nearly still, and nothing hurts the ship any more.</summary>
    [Fact]
    public void AWonDiveEndsInAFinale()
    {
        var battle = Begin();
        world.Frames(60 * 12);
        battle.collectionInfo.score = DungeonBattle.Stage.StarChallenge[0];
        int sweeps = 0, swept = 0;
        float slowest = 1;
        // The counters are attached before the end is set up, so that they miss none of its calls.
        battle.callbackManager.callbackClearAllObject += () => swept++;
        battle.callbackManager.callbackActiveSkillFinished += () => sweeps++;
        battle.SetUpEndGame(true);
        // Steps frame by frame to catch the lowest time scale on the way. The limit of 600 frames
        // keeps the test from hanging if the victory panel never comes.
        for (int i = 0; i < 60 * 10 && !battle.panelVictory.Object.ActiveInScene; i++)
        {
            world.Frame();
            slowest = MathF.Min(slowest, Time.Scale);
        }
        // Everything is cleared exactly once, time slows down to 0.15, and it is back at full
        // speed when the panel appears.
        Assert.Equal((1, 0.15f, 1f), (swept, MathF.Round(slowest, 2), Time.Scale));
        Assert.True(sweeps > 0);
        Assert.True(battle.Mount.immortal);
        // Enemies may remain in the list, but none that is both in view and attacking.
        Assert.DoesNotContain(battle.enemyContainer.listEnemies, enemy => enemy is { IsInsideView: true, state: IEnemyController.State.attack });
        // The sweep has dropped them.
        Assert.Empty(battle.itemGoldContainer.listItem.Concat(battle.itemContainer.listItem));
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>On the deck that used to have the dearest third star, and on the poorest one.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, 8)]
    public void AGoodPilotWithAPlayersSquadWinsAllStars(int wreck, int deck)
    {
        var stage = GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[wreck].ListStageDetail[deck];
        var stars = new List<int>();
        // One flight with three stars is enough, so the loop stops there and tries at most three
        // seeds. Each try has its own world, which is disposed before the next begins.
        for (int seed = 1; seed <= 3 && !stars.Contains(3); seed++)
        {
            using var sky = new World(seed);
            BattleSetup.Dive(wreck, deck);
            PlayersSquads.Instance.WithLevel(stage.RecommendedShipLevel, seed).Board();
            sky.Get<AutoPilot>();
            Scenes.LoadNow("GamePlay");
            var hand = new Hand(sky);
            while (!GamePlayManager.instance.IsEnding)
                hand.Wait(1);
            stars.Add(stage.StarsOf(GamePlayManager.instance.collectionInfo.score));
        }
        Assert.Contains(3, stars);
    }

    /// <summary>Attacks of the element that beats a wreck's foes count more there, and nowhere else.</summary>
    [Fact]
    public void AWreckFavoursTheElementThatBeatsIt()
    {
        var battle = Begin();
        var gun = battle.Mount.currentActiveGun;
        // The gun's element is changed before each reading. The spread runs the query at once, so
        // each boost belongs to its own element; only the third one in Elements gets 0.3.
        float[] boosts = [.. ICharacterController.Elements.Select(element =>
        {
            gun.currentElementOfBullet = element;
            return battle.currentGamePlayInfo.GetDamageBoost(gun);
        })];
        Assert.Equal([0, 0, 0.3f], boosts);
        Assert.Equal([ICharacterController.Element.fire], battle.currentGamePlayInfo.ElementsOfEnemies);
    }

    /// <summary>Also with guns that let others fire in turn.</summary>
    [Fact]
    public void ADroneWhoseGunsTakeTurnsIsFavouredToo()
    {
        var battle = Begin();
        var type = (IPetInfo.PetType)Assets.Load<Roster>("roster").Drones.First(static drone => drone.Name == "Bub").Type;
        var drone = TestBattle.AddDrone(battle, new() { petType = type, level = 10, levelEvolution = 1 });
        var guns = ((OddsGunNormalController)drone.Gun).gunControllers;
        // The last gun in the list does the check, for a bonus given only to the first would go
        // unnoticed otherwise. Its damage counts only once it is shooting, hence the wait for that
        // state.
        var drops = guns[^1];
        drone.SetUpFly();
        world.RunUntil(() => drops.currentState == IGunController.State.shot);
        // The 1.3 is the basic damage with the bonus of 0.3 for the favoured element.
        Assert.Equal(drops.basicDamage * 1.3f, drops.currentDamageOfBullet, drops.basicDamage * 0.01f);
    }

    /// <summary>A deck that was won with two stars can be dived to for the third one.</summary>
    [Fact]
    public void StarsThatLackCanBeWonLater()
    {
        var hand = new Hand(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        DataManager.Instance.storyModeData.currentMap = 60;
        Data.CheckForRefreshDungeonOnNewDay();
        // Three decks are cleared, with 3, 2 and 1 stars, so the next one has index 3 and the deck
        // at index 1 lacks a star.
        Data.ListDungeon = [new() { CurrentClearedStageIndex = 3, listStage = [new() { Star = 3 }, new() { Star = 2 }, new() { Star = 1 }] }];
        Data.ChooseNextDeck(0);
        MainMenuScreenController.instance.GoToScreen(ScreenID.Wreck);
        hand.Wait(0.5f);
        hand.Click(Find("Deck 5"));
        // A click on a deck beyond the next one must not lead there: index 3 is as far as the
        // player may go.
        Assert.Equal(3, Data.CurrentDungeonStageIndex);
        // The row begins with the second deck.
        hand.Click(Find("Deck 1"));
        Assert.Equal(1, Data.CurrentDungeonStageIndex);
        hand.Click(Find("Dive"));
        var battle = world.WaitForBattle();
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.collectionInfo.score = DungeonBattle.Stage.StarChallenge[2];
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // The old deck gets its third star, while the count of cleared decks stays at 3, since
        // winning an earlier deck again opens nothing new.
        Assert.Equal((3, 3), (Data.CurrentShipDungeonV2DungeonStageData.Star, Data.CurrentShipDungeonV2DungeonData.CurrentClearedStageIndex));
    }

    private GamePlayManager Begin(int deck = 0)
    {
        BattleSetup.Dive(0, deck, level: 90);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        GamePlayManager.instance.Mount.myCallbackManager.RaiseFirstTouch();
        return GamePlayManager.instance;
    }

    /// <summary>
    /// Finds only what is active, so a hidden part gives null and the test fails where it uses the
    /// result.
    /// </summary>
    private SceneObject Find(string name) => world.Root.FindDeep(name, includeInactive: false)!;
}
