/*
 * Drives the battle display without a battle. OnStarted hides the panels and fills the bars, and
 * the public methods then change one thing each: hits, a new boss, pickups, warnings, a pause or a
 * revival. The ways to finish all lead to End, which writes a made-up tally into the collection
 * info and the save, and then to ShowEnd, which plays the closing panels. The health of boss and
 * ship is kept here, and the bars are told each new value.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The display of a battle with made-up values, and everything that can open above it.</summary>
public sealed class HudShow : GamePlayManager
{
    private const float BossHp = 9000;

    public GameplayConsumableMiniIcon boughtShield;

    private float bossHp;
    private float shipHp = 3;
    private bool hasTwoLives;
    private bool isBigBoss, hasLevel;

    /// <summary>
    /// Takes a tenth of the full health, and fills the bar again when less than that is left. From
    /// 7020 seven hits lead to 720, and the eighth brings back 9000.
    /// </summary>
    public void HitBoss() => bossHealthBar.SetCurrentHp(bossHp = bossHp < 900 ? BossHp : bossHp - 900, true);

    /// <summary>The first hit takes the shield.</summary>
    public void HitShip()
    {
        // Goes 3, 2, 1, 0 and then back to 3.
        mountHealthBar.SetHp(shipHp = shipHp < 1 ? 3 : shipHp - 1, false);
        boughtShield.SetDisable();
    }

    public void NextBoss()
    {
        // Turned before the boss is shown, so the first call brings one with two lives and the
        // next one with a single life.
        hasTwoLives = !hasTwoLives;
        ShowBoss();
    }

    public void Collect()
    {
        collectionInfo.gold += 50;
        btnSkill.IncreaseStack();
        btnSkill.CollectSpecialSkillItem();
        // The gun goes round from 1 to 5 with the gold. From 1284 the first pickup makes 1334, and
        // 26 % 5 + 1 gives gun 2; the next gives gun 3.
        collectObject.SwitchToGun(0, 1 + collectionInfo.gold / 50 % 5);
    }

    /// <summary>Two at once.</summary>
    public void TellBoosters()
    {
        ShowCollectBoosterNoti(EBoosterType.DROP_DRONE, $"{(int)IPetInfo.PetType.Pet_01}:3");
        ShowCollectBoosterNoti(EBoosterType.SHIELD, "");
    }

    public void Warn() => StartRoutine(Announce());

    public void Pause() => panelPause.Show();

    /// <summary>With the packs for beginners, once the time is over.</summary>
    public void Revive()
    {
        var offers = DataManager.Instance.specialOfferPackData;
        // Added only if there is none yet, so opening the panel again does not pile up starter
        // offers. It holds the items whose package id begins with "loginpack" and runs out in a
        // day.
        if (offers.Of(SpecialOfferPackType.Starter) == null)
        {
            offers.specialOffers.Add(new()
            {
                type = SpecialOfferPackType.Starter, countLeft = 3, expireTime = DateTimeHelper.Instance.GetTimeNow().AddDays(1),
                packs = GameInformation.instance.specialOfferInfo.specialOfferItems.FindAll(item => item.packageId.StartsWith("loginpack", StringComparison.Ordinal))
                    .ConvertAll(item => new WSSpecialOfferPackItem { packageId = item.PackageIdFull }),
            });
        }
        panelAskForRevive.Show();
    }

    public void Win() => End(GamePlayMode.StoryMode, isWon: true);

    public void Lose() => End(GamePlayMode.StoryMode, isWon: false);

    /// <summary>With a new record, a higher league, a full gift box and a chest.</summary>
    public void EndEndless() => End(GamePlayMode.Endless, isWon: false);

    public void EndEvent() => End(GamePlayMode.SurvivalDodging, isWon: false);

    public void EndDive() => End(GamePlayMode.ShipDungeon, isWon: true);

    protected override void OnStarted()
    {
        boughtShield.Load(ItemInfo.ItemID.Shield_In_Gameplay, ConsumableItemInfo.Type.Shield);
        panelVictory.SetActive(false);
        handGuide.Hide(true);
        panelPause.Hide(true);
        panelAskForRevive.Hide(true);
        fightBossProgressBar.Hide(true);
        mountHealthBar.Install(shipHp);
        btnSkill.Install(1);
        btnSkill.StartRegenerateManaFirstTime();
        collectionInfo.gold = 1284;
        collectObject.SwitchToGun(0, 3);
        ShowBoss();
        // A second after the full bar is shown, the boss drops to 7020, so the fall can be seen.
        // The field is set along with the bar, and HitBoss goes on from there.
        Tween.Call(1, () => bossHealthBar.SetCurrentHp(bossHp = BossHp * 0.78f, true)).LinkTo(this);
    }

    private void ShowBoss()
    {
        bossHealthBar.Announce("Kilnfather", ICharacterController.Element.fire);
        // Resets the field too, so hits on a new boss count from full health.
        bossHealthBar.Install(bossHp = BossHp, BossHp, hasTwoLives);
        bossHealthBar.Show();
    }

    /// <summary>A big boss and a smaller one in turn, with a level at first.</summary>
    private IEnumerator Announce()
    {
        isBigBoss = !isBigBoss;
        // Changes only when a big boss comes, so the calls repeat after four: big with level 42,
        // small with it, big without, small without.
        hasLevel ^= isBigBoss;
        var warning = isBigBoss ? bigBossWarning : bossWarning;
        warning.Show(ICharacterController.Element.fire, isBigBoss ? "Kilnfather" : "Gapecockle", hasLevel ? 42 : null);
        yield return Wait.Seconds(2.5f);
        yield return warning.Hide();
    }

    private void End(GamePlayMode mode, bool isWon)
    {
        // Set before anything below asks BattleMode.Current about the battle.
        GameSetting.gamePlayMode = mode;
        isWin = isWon;
        var save = DataManager.Instance;
        // Whoever has looked at the story's map since the last battle has none chosen.
        if (save.storyModeData.currentMapSelected < 0)
            save.storyModeData.Select(HomePanelController.NextMap);
        // The basic gold is four fifths of what was collected, so 1284 gives 1027.
        var tally = collectionInfo;
        (tally.numEnemiesKilled, tally.numWaveCleared, tally.totalWave, tally.basicGold) = (132, 9, 16, tally.gold * 4 / 5);
        (tally.score, tally.highScore, tally.hasBestScore, tally.bonusScore) = (184_250, 171_850, true, 12_400);
        // This and the next two lines give event items, a word or a chest only in the mode they
        // belong to, and clear what an earlier ending may have left.
        tally.totalEventItemCollected = BattleMode.Current.IsEvent ? 12 : 0;
        tally.wordEventCollected = BattleMode.Current.IsStory ? "TREE" : "";
        tally.numberOfAdditionalRewardChest = BattleMode.Current.IsLeague ? 1 : 0;
        // Nobody gives it a nest here.
        (tally.numberOfEgg, tally.eggType) = (isWon ? 0 : 1, ItemInfo.ItemID.goldEgg);
        tally.listPetJoinBattle = [Learned(IPetInfo.PetType.Pet_03, 18, 0), Learned(IPetInfo.PetType.Pet_05, 21, 1)];
        // The story's gift box stands at 9 of 16. The endless one below goes from 31 to its limit
        // of 50, so it is full.
        save.dataSubmitScoreStoryMode = new() { isWin = isWon, giftBoxLimitPoint = 16, giftBoxEndPoint = 9 };
        save.dataSubmitScoreEndlessMode = new()
        {
            leagueRankChanged = new() { rankMe = 4, rankBefore = 4, passed = 8, me = WSLeaderBoardItem.OfPlayer(tally.score) },
            response = new()
            {
                rewardData = new()
                {
                    canGetCurrentReward = true, limitPoint = 50, startPoint = 31, endPoint = 50, canGetMoreReward = true,
                    rewards = [new(new StackableItemData(ItemInfo.ItemID.diamond, 25)), new(new StackableItemData(ItemInfo.ItemID.SoulStone_Pombrel_02, 8))],
                },
            },
        };
        // Makes this run the best of the week, bonus included: 184,250 + 12,400 = 196,650.
        if (BattleMode.Current.IsLeague)
            save.bestScoreInWeek2 = tally.score + tally.bonusScore;
        // Replaces the scores set above, so it has to come after them. A dive is measured by its
        // marks: the old record is the first mark, and the new score lies 1.3 times as high as the
        // second.
        if (mode == GamePlayMode.ShipDungeon)
            (tally.score, tally.highScore, tally.bonusScore) = (BattleMode.Current.Marks[1] * 1.3f, BattleMode.Current.Marks[0], 0);
        // Called once the tally and the save are complete, and before the closing panels start.
        panelResult!.Remember();
        StartRoutine(ShowEnd());
    }

    private IEnumerator ShowEnd()
    {
        if (isWin)
        {
            // The story shows a fixed row with the middle one missing; other modes work theirs out
            // from this battle.
            panelVictory.Init(BattleMode.Current.IsStory ? [true, false, true] : BattleMode.Current.Stars(this));
            yield return panelVictory.Show();
        }
        // The victory panel stays up behind the result until this is over, and only then are both
        // cleared away.
        yield return panelResult!.Ask(this, _ => { });
        panelVictory.SetActive(false);
        panelResult.Object.Destroy();
    }

    /// <summary>
    /// Builds a drone as it stands after the battle, with its earlier level and experience for
    /// comparison. Level 18 with nothing gained goes from a twelfth to a third of the need. Level
    /// 21 with one gained goes from half of that level's need to a third of level 22's. The
    /// experience is set first, as the earlier value may be a quarter of it.
    /// </summary>
    private static PetDetail Learned(IPetInfo.PetType type, int level, int levelsGained)
    {
        var drone = new PetDetail(type, "", 3, isNew: false) { level = level + levelsGained };
        drone.exp = PetData.ExpNeedToUpLevel(drone.level) / 3;
        (drone.LastLevel, drone.LastExp) = (level, levelsGained == 0 ? drone.exp / 4 : PetData.ExpNeedToUpLevel(level) / 2);
        return drone;
    }
}
