/*
 * Checks that items chosen before a battle take effect in it, and that drones learn the right
 * amount from its points. Each test prepares a new save first and then loads the GamePlay scene,
 * which works with that save, and lets it run for 240 frames before it touches
 * GamePlayManager.instance. Items are clicked before RaiseFirstTouch, which settles the choice.
 * The results are then read from the ship, the save or the result panel.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class TakeAlongTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    /// <summary>What was chosen before the first touch is spent and works; what was put back, or is not held, is not.</summary>
    [Fact]
    public void WhatIsTakenAlongWorksInThisBattle()
    {
        DataManager.Instance = new();
        var player = DataManager.Instance.playerData;
        player.specialSkillItem = 2;
        player.SetStackableItemNum(ItemInfo.ItemID.Shield_In_Gameplay, 1);
        player.SetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_1, 3);
        player.SetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_2, 1);
        BattleSetup.Story(0);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var battle = GamePlayManager.instance;
        var ship = battle.Mount;
        // Taken before anything is chosen, as the base for the comparisons after the first touch.
        float damage = ship.currentActiveGun.currentDamageOfBullet;
        int charges = battle.btnSkill.totalQuantitySpecialSkillPotion;
        foreach (var item in battle.consumableItems.items)
        {
            // Clicks on all items, also on those the save holds none of, which must have no
            // effect.
            item.OnButtonBuyClicked();
            if (item.myType == ConsumableItemInfo.Type.BoostDmg2)
                item.OnButtonBuyClicked();
        }
        ship.myCallbackManager.RaiseFirstTouch();
        // Ten percent from BoostDmg1 alone; the one put back would raise it further.
        Assert.Equal(damage * 1.1f, ship.currentActiveGun.currentDamageOfBullet, 0.5f);
        Assert.Equal(charges + 1, battle.btnSkill.totalQuantitySpecialSkillPotion);
        // Of 2, 1, 3 and 1 held, the first three lose one each and the last, which was put back,
        // stays.
        Assert.Equal((1, 0, 2, 1), (player.specialSkillItem, player.GetStackableItemNum(ItemInfo.ItemID.Shield_In_Gameplay),
            player.GetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_1), player.GetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_2)));
        // The shield takes this hit, so no health is lost.
        ship.SetUpHitByEnemy();
        Assert.Equal(0, battle.collectionInfo.healthLost);
    }

    /// <summary>There each drone learns from its own points: what makes drones learn faster counts for these, too.</summary>
    [Fact]
    public void DronesOfTheExpeditionLearnTwiceAsFast()
    {
        var learned = new List<int>();
        // The same battle twice, differing only in the bonus, so the difference in experience
        // comes from it alone.
        foreach (float bonus in (float[])[0, 100])
        {
            DataManager.Instance = new();
            BattleSetup.Story(40, level: 90, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06]);
            BattleSetup.OpenEvents();
            GameSetting.gamePlayMode = GamePlayMode.Expeditionary;
            Assert.True(BattleMode.Current.Pay());
            Scenes.LoadNow("GamePlay");
            world.Frames(240);
            var battle = GamePlayManager.instance;
            var drone = battle.collectionInfo.listPetJoinBattle[0];
            (drone.level, drone.exp, drone.TotalGainScore) = (30, 0, 10);
            (battle.collectionInfo.score, battle.collectionInfo.percentExpBonus) = (10, bonus);
            // Called directly, without playing the battle to its end, so no further points can
            // change the numbers set above.
            UtilitiesForGamePlayManager.SetDataEndGame(battle);
            learned.Add(drone.exp);
        }
        // A bonus of 100 percent doubles the gain: 142 * 2 = 284.
        Assert.Equal([142, 284], learned);
    }

    /// <summary>The squad of the tour is lent, the player's own drones learn: what helps them is refused when they are full, and the result tells of them below those that flew.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoFliesALentSquadTeachesHisOwnDrones(bool areFull)
    {
        DataManager.Instance = new();
        BattleSetup.Story(40, level: 40, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_06]);
        BattleSetup.OpenEvent(GamePlayMode.TourDeSky);
        var save = DataManager.Instance;
        PetDetail[] own = [save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail];
        foreach (var drone in own)
            (drone.level, drone.exp) = (areFull ? drone.levelCap : 1, 0);
        // The lent drones are full just when the player's own are not. Whoever asked the wrong
        // pair would get the opposite answer in both cases.
        var tour = save.dungeonEvent_03_Data;
        tour.mount = new(IMountInfo.MountType.Pombrel_03, levelEvolution: 4) { level = 40, hasSummoned = true };
        (tour.leftPet, tour.rightPet) = (Lent(IPetInfo.PetType.Pet_21, !areFull), Lent(IPetInfo.PetType.Pet_22, !areFull));
        (save.playerData.petDoubleExpItem, save.playerData.staminaInfo.stamina) = (1, 90);
        GameSetting.gamePlayMode = GamePlayMode.TourDeSky;
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var battle = GamePlayManager.instance;
        battle.consumableItems.items.Find(static item => item.myType == ConsumableItemInfo.Type.GlimmerkinExpBoost).OnButtonBuyClicked();
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        // Refused when the own drones are full, so the one item is still there; otherwise it is
        // spent.
        Assert.Equal(areFull ? 1 : 0, save.playerData.petDoubleExpItem);
        battle.collectionInfo.score = 2000;
        battle.Mount.ForceToDie(isQuit: true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        var told = new List<PetView>();
        battle.panelResult.panelPetResult.Object.GetAllInChildren(told, includeInactive: false);
        Assert.Equal([tour.leftPet.GetCurrentModelInfo().modelSprite, tour.rightPet.GetCurrentModelInfo().modelSprite], told.Select(static view => view.imgHull.Picture));
        // The list is used again, and the pictures of the lent drones must not count among the
        // learners.
        told.Clear();
        ((ControlUIGameOver_DungeonEventMode)battle.panelResult).panelLearners.Object.GetAllInChildren(told, includeInactive: false);
        // Full drones are still named, but with an empty gain.
        Assert.Equal(own.Select(drone => (drone.myInfo.petName, !areFull)), told.Select(static view => (view.txtName.Content, view.txtGain.Content != "")));

        static PetDetail Lent(IPetInfo.PetType kind, bool isFull)
        {
            var drone = new PetDetail(kind, $"lent-{kind}", 4, isNew: false);
            // Any level below the cap would do for one that is not full; 20 leaves it room to
            // learn.
            drone.level = isFull ? drone.levelCap : 20;
            return drone;
        }
    }
}
