/*
 * Checks how the tally of a battle becomes achievement progress, shares of beaten foes and
 * statistics for events. The constructor begins a battle for each case, but nothing is fought: the
 * tests write the counters in collectionInfo themselves. They then call
 * UtilitiesForGamePlayManager or read the shares, and compare the result with the save or the
 * returned records.
 */
using Cindertide.Engine;
using Enemy = Cindertide.Game.IEnemyController.TypeEnemy;

namespace Cindertide.Game.Tests;

/// <summary>What a finished battle tells achievements and events of itself.</summary>
public sealed class BattleRecordTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly GamePlayManager battle;

    /// <summary>
    /// Field initialisers run before the constructor's body, so the world already exists when the
    /// battle begins in it.
    /// </summary>
    public BattleRecordTests() => battle = TestBattle.Begin(world);

    /// <summary>
    /// Looked up at each use, so it follows whichever instance is current.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(AchievementValueType.KillBossIn1Game, true, 3)]
    [InlineData(AchievementValueType.KillBossWithoutPet, true, 0)]
    [InlineData(AchievementValueType.KillBossWithoutPet, false, 3)]
    public void DeedsOfABattleCountForAchievements(AchievementValueType deed, bool hasDrone, int reached)
    {
        Save.achievementData.Init();
        // Who flew counts, lent or not, and not who waits at home.
        Save.petData.currentPetOnLeftDetail = hasDrone ? null : new(IPetInfo.PetType.Pet_02, "home", 1, isNew: false);
        // The pet at home and the one in flight are set to opposites. Had the wrong one been
        // asked, the two cases without a pet would swap their 0 and 3.
        battle.playerManager.mainPetLeftDetail = hasDrone ? new(IPetInfo.PetType.Pet_02, "left", 1, isNew: false) : null;
        battle.collectionInfo.numBossesKilled = 3;
        UtilitiesForGamePlayManager.AddValueToAchievementData(battle);
        Assert.Equal(reached, Save.achievementData.achievements.Find(achievement => achievement.GetAchievementInfoFromListAll().type == deed).currentValue);
    }

    /// <summary>Of monsters, and of all who came.</summary>
    [Theory]
    [InlineData(3, 4, 0.75f, 0.75f)]
    [InlineData(0, 0, 0, 1)]
    public void WhoWasBeatenIsAShareOfWhoCame(int beaten, int came, float monsters, float all)
    {
        // Both pairs get the same numbers, so only the empty case tells them apart: 3 of 4 gives
        // 0.75 twice, while 0 of 0 gives 0 for monsters and 1 for all.
        var tally = battle.collectionInfo;
        (tally.numMonstersKilled, tally.totalNumberOfMonster) = (tally.numEnemiesKilled, tally.totalNumberOfEnemies) = (beaten, came);
        Assert.Equal((monsters, all), (tally.percentMonsterKilled, tally.percentEnemiesKilled));
    }

    [Fact]
    public void EventsLearnWhomTheBattleHasBeaten()
    {
        GameSetting.gamePlayMode = GamePlayMode.Endless;
        // With nothing to count for an event the answer is null, not an empty list.
        Assert.Null(UtilitiesForGamePlayManager.GenerateEventInGameStatistic(battle));
        var events = Save.eventInGameData = new([]);
        events.listTypeEnemyCheckToAddEventCurrency.AddRange([Enemy.Monster_05, Enemy.Monster_60, Enemy.Monster_52, Enemy.Boss09]);
        events.listTypeSpecialEnemyAppear.Add(new() { typeEnemy = Enemy.EventMonster_01 });
        // Monsters are counted at the index of their number, so entry 5 belongs to Monster_05. The
        // event monster has a counter of its own.
        var tally = battle.collectionInfo;
        (tally.numMonsterKilled[5], tally.numMonsterKilled[52], tally.numEventMonster01Killed) = (4, 9, 2);
        var records = UtilitiesForGamePlayManager.GenerateEventInGameStatistic(battle);
        // The ordinary foes come first and the special ones second, and the indices below rely on
        // that order. Monster_60 is listed with 0 kills, while Monster_52 is left out in spite of
        // its nine.
        Assert.Equal([IEventData.Type.EventInGame_01, IEventData.Type.EventInGame_00], records.Select(record => record.eventType));
        // Nobody counts the others.
        Assert.Equal([new Event_KillEnemies_Statistic_Detail(Enemy.Monster_05, 4), new Event_KillEnemies_Statistic_Detail(Enemy.Monster_60, 0)], records[0].listEventStatisticDetail);
        Assert.Equal([new Event_KillEnemies_Statistic_Detail(Enemy.EventMonster_01, 2)], records[1].listEventStatisticDetail);
    }
}
