using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What only flies by to be shot open. The battle numbers its chests, of whatever kind.</summary>
public abstract class ChestController : MonsterWithCustomPathController
{
    private EnemyDrops? ownDrops;

    protected int myIndex { get; private set; }

    public override bool EnableHPBar => true;

    protected override GamePlayManager.DropSource SourceOfTokens => GamePlayManager.DropSource.magicChest;

    public override void Install(int hpLevel, int atkLevel, int index)
    {
        if (isInstalled)
            return;
        base.Install(hpLevel, atkLevel, index);
        if (Battle?.waveManager is { } waves)
            myIndex = waves.indexMagicChest++;
        FitDrops();
    }

    public override void Escape()
    {
        if (state != State.die && Battle is { } battle)
            battle.collectionInfo.numMonsterMagicChestAlived++;
        base.Escape();
    }

    protected override void CountTotalEnemiesKilled()
    {
        base.CountTotalEnemiesKilled();
        if (Battle is not { } battle)
            return;
        battle.collectionInfo.numMonsterMagicChestKilled++;
        if (BattleMode.Current.IsLeague)
            battle.collectionInfo.numMonsterMagicChestKilledInLeague++;
    }

    /// <summary>A map can have power-ups of its own; null for most.</summary>
    protected static List<ItemTypeDrop>? ItemsOfMap =>
        (Battle?.currentGamePlayInfo as LimitedModeInfo)?.myMapDetail?.listPowerUpCanDropFromMagicChest is { Count: > 0 } ofMap ? ofMap : null;

    /// <summary>Some equipment makes special skills likelier.</summary>
    protected float WeightOf(ItemTypeDrop drop)
    {
        var type = drop.item.Get<PowerUpController>()?.typePowerUp ?? TypePowerUp.Unknown;
        float skills = 1 + (Battle?.Mount?.parameterBonus?.percentIncreaseChangeToDropSpecialSkillPowerUp ?? 0) / 100;
        return WeightOf(drop, type) * (type == TypePowerUp.PombrelSpecialSkill ? skills : 1);
    }

    protected virtual float WeightOf(ItemTypeDrop drop, TypePowerUp type) => drop.weight;

    private void FitDrops()
    {
        ownDrops ??= drops;
        if (ownDrops == null || Battle == null)
            return;
        drops = new()
        {
            itemDropRate = ownDrops.itemDropRate,
            numItemCanDrop = ownDrops.numItemCanDrop,
            listItemCanDrop = (ItemsOfMap ?? ownDrops.listItemCanDrop).ConvertAll(drop => new ItemTypeDrop { item = drop.item, weight = WeightOf(drop) }),
        };
    }
}

/// <summary>On wings: it gives one of the ship's guns, or something as good; one of them holds an egg, another one a chest.</summary>
public class MagicChestController : ChestController
{
    private const float Spread = 0.2f;

    /// <summary>What it drops where the stage has no table.</summary>
    public DODroprateItemGun dataDropRateForNewGunSystem;

    /// <summary>Drops of a chest that is unlike the others, in place of the stage's; it holds nothing else.</summary>
    public DODroprateItemGun dropRateConfig;

    /// <summary>What it drops in place of whatever its table would give.</summary>
    public Template? forceItem;

    public Template itemSuperPower;
    public Template eggItem;

    /// <summary>A chest for the time after the battle.</summary>
    public Template additionalRewardChestItem;

    /// <summary>The next death drops a super shot.</summary>
    public bool forceDropSuperShot;

    private bool isOrdinary;

    public MagicChestController() => SkipCountEnemyKilled = true;

    public override TypeEnemy typeEnemy => TypeEnemy.Monster_MagicChest;

    /// <summary>Not beside an egg, a chest, or whatever was put into it for a purpose.</summary>
    protected override bool GivesTokens => isOrdinary;

    public override void ResetData()
    {
        base.ResetData();
        forceDropSuperShot = isOrdinary = false;
    }

    protected override float WeightOf(ItemTypeDrop drop, TypePowerUp type) => GamePlayManager.Current.EventRules?.weightDropPowerUpInfoOfMagicChest?.Of(type, drop.weight) ?? drop.weight;

    protected override bool DropItemWhenDie(bool forceGolden)
    {
        if (Battle is not { itemManager: { } items, Mount: { } ship } battle)
            return false;
        if (battle.OpenChest(this))
            return true;
        var place = Object.Position + new System.Numerics.Vector2(World.Random.Range(-Spread, Spread), World.Random.Range(-Spread, Spread));
        bool isCommon = dropRateConfig == null;
        bool holdsEgg = isCommon && eggItem != null && battle.currentGamePlayInfo.canDropEgg && battle.waveManager.indexOfMagicChestContainEgg == myIndex
            && !GameSetting.IsDemoShip && battle.currentGamePlayInfo.Eggs.Count > 0;
        var table = dropRateConfig ?? battle.waveManager.GetCurrentDropRateConfig() ?? dataDropRateForNewGunSystem;
        if (forceDropSuperShot && itemSuperPower != null)
            items.CreateItem(itemSuperPower, Object.Position);
        else if (holdsEgg)
            items.CreateItem(eggItem, Object.Position, place);
        else if (isCommon && additionalRewardChestItem != null && battle.waveManager.indexOfMagicChestContainAdditionalRewardChest < myIndex
            && battle.collectionInfo.numberOfAdditionalRewardChest == 0 && battle.waveManager.hasAdditionReward)
        {
            battle.waveManager.FirstHasAdditionalReward = true;
            items.CreateItem(additionalRewardChestItem, Object.Position, place);
        }
        else
        {
            isOrdinary = isCommon;
            if (ship.CurrentLevelGun < 1 || table == null)
                return base.DropItemWhenDie(forceGolden);
            items.CreateItem(
                forceItem ?? table.GetItemDrop(ship.CurrentIndexGun, ship.CurrentLevelGun, isCommon ? ItemsOfMap : null, WeightOf), Object.Position, place, hpLevel);
        }
        return true;
    }
}

/// <summary>On jets: it holds a booster.</summary>
public class BoostersChestController : ChestController
{
    /// <summary>Always this one, whatever the table would draw.</summary>
    public EBoosterType forceDrop;

    protected override bool GivesTokens => false;

    /// <summary>Not while the player learns.</summary>
    protected override bool DropItemWhenDie(bool forceGolden)
    {
        var table = DOBoostersDroprateConfig.Instance;
        if (BattleMode.Current.IsLesson
            || (forceDrop == EBoosterType.NONE ? table.GetItemDrop(GameSetting.gamePlayMode) : table.GetConfigs().Find(row => row.Type == forceDrop)) is not { } drop)
            return false;
        (Battle?.itemManager?.CreateItem(drop.dropItemPrefab, Object.Position) as ItemBoosterDrop)?.SetBoosterType(drop.Type, drop.Extent);
        return true;
    }
}
