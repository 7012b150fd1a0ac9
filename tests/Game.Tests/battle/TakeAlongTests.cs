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
        float damage = ship.currentActiveGun.currentDamageOfBullet;
        int charges = battle.btnSkill.totalQuantitySpecialSkillPotion;
        foreach (var item in battle.consumableItems.items)
        {
            item.OnButtonBuyClicked();
            if (item.myType == ConsumableItemInfo.Type.BoostDmg2)
                item.OnButtonBuyClicked();
        }
        ship.myCallbackManager.onFirstTouch();
        Assert.Equal(damage * 1.1f, ship.currentActiveGun.currentDamageOfBullet, 0.5f);
        Assert.Equal(charges + 1, battle.btnSkill.totalQuantitySpecialSkillPotion);
        Assert.Equal((1, 0, 2, 1), (player.specialSkillItem, player.GetStackableItemNum(ItemInfo.ItemID.Shield_In_Gameplay),
            player.GetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_1), player.GetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_2)));
        ship.SetUpHitByEnemy();
        Assert.Equal(0, battle.collectionInfo.healthLost);
    }
}
