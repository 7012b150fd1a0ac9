using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Gold and diamonds: however many drop together, they spring out where they were dropped and rain down.</summary>
public abstract class ItemTreasureController : ItemController
{
    protected override ItemContainerController? Container => Battle?.itemGoldContainer;

    protected override string SoundOf(ListAudioInGamePlay sounds) => sounds.collectCoint;

    protected override void OnCreated() => gravity *= World.Get<TreasureFall>().Gravity;

    private sealed class TreasureFall
    {
        public float Gravity { get; } = RemoteTables.Read(FirebaseRemoteConfigKey.kGoldGravity, 0.8f);
    }
}

public class ItemGoldController : ItemTreasureController
{
    public int goldBonus = 1;

    /// <summary>The name by which the operators give it another worth.</summary>
    public string ItemId = "";

    /// <summary>Part of a tower's scene: no magnet draws it, and once collected it is only hidden.</summary>
    public bool isGoldTower;

    private int? finalGoldBonus;

    public int FinalGoldBonus => finalGoldBonus ??= StageOverrides.GoldOfCoin(ItemId) ?? goldBonus;

    protected internal override bool canBeDrawnIn => !isGoldTower && base.canBeDrawnIn;

    protected override void Give(IMountController ship) => GamePlayManager.Current.collectionInfo.CountCoin(FinalGoldBonus);

    public override void SelfDestruction()
    {
        if (isGoldTower)
            Object.Active = false;
        else
            base.SelfDestruction();
    }

    protected override void OnCreated()
    {
        if (!isGoldTower)
            base.OnCreated();
    }
}

/// <summary>One diamond, the player's at once.</summary>
public class ItemDiamondController : ItemTreasureController
{
    protected override void Give(IMountController ship)
    {
        GamePlayManager.Current.collectionInfo.diamond++;
        if (!GameSetting.IsDemoShip)
            DataHelper.UpdateBalance(PriceInfo.Currency.diamond, 1, "null", "null", "null", "null");
        ApplicationManager.enableSave = true;
    }
}

/// <summary>A token that an event collects; the player's after the battle.</summary>
public class ItemEventToken : ItemController
{
    public Sprite mainRenderer;

    /// <summary>Of which event; who lets it drop may say another one.</summary>
    public ItemInfo.ItemID itemId;

    /// <summary>How many tokens it is in this life.</summary>
    public int amount { get; set; } = 1;

    protected override ItemContainerController? Container => Battle?.itemContainer;

    public void SetTokenData(ItemInfo.ItemID token)
    {
        itemId = token;
        mainRenderer.Picture = DOListItem.Instance.GetItemInfo(token)?.icon ?? mainRenderer.Picture;
    }

    protected override void Give(IMountController ship)
    {
        var collected = GamePlayManager.Current.collectionInfo.DictEventTokenCollected;
        collected[itemId] = collected.GetValueOrDefault(itemId) + amount;
        EventSystemServiceStatic.DispatchAll(GameConstant.COLLECT_EVENT_TOKEN, itemId, amount);
    }

    protected override void OnDespawned()
    {
        base.OnDespawned();
        amount = 1;
    }
}

public enum TypePowerUp
{
    Unknown,
    DualGun,
    DoubleScore,
    PombrelSpecialSkill,
    TeamLevelUp,
    ThunderBall,
    IceBall,
    IcePierce,
    HomingLeaf,
    Thorn,
    FireStorm,
    FireAir,
    FlyingLeaf,
    SuperShot,
    HpBonus = 100,
}

/// <summary>Makes the squad stronger, for a while or for the rest of the battle.</summary>
public class PowerUpController : ItemController
{
    private const float HeightInTutorial = -3;

    public TypePowerUp typePowerUp;

    public float hpBonus;

    /// <summary>Term of its notice, where several kinds share one.</summary>
    public string wordsTerm = "";

    /// <summary>In the tutorial it hangs low until the player has it.</summary>
    public bool waitsInTutorial;

    /// <summary>It springs no higher than the player can see: who has opened a chest wants what is in it.</summary>
    public PowerUpController() => speedUp = new(1, 2);

    protected override ItemContainerController? Container => Battle?.powerUpContainer;

    protected override string? Words => wordsTerm == "" ? null : Terms.Get(wordsTerm);

    protected override bool HasToWait => typePowerUp == TypePowerUp.PombrelSpecialSkill && Battle?.btnSkill is { HasJustCollected: true };

    protected override string SoundOf(ListAudioInGamePlay sounds) => sounds.collectPowerUp;

    protected override void Fall()
    {
        if (!waitsInTutorial || !BattleMode.Current.IsLesson || Object.Position.Y > HeightInTutorial)
            base.Fall();
    }

    protected override void Give(IMountController ship)
    {
        var tally = GamePlayManager.Current.collectionInfo;
        switch (typePowerUp)
        {
            case TypePowerUp.DualGun:
                tally.CountDualShot();
                ship.GetItemDualGun();
                break;
            case TypePowerUp.DoubleScore:
                tally.doubleScoreCollectedCount++;
                ship.GetItemDoubleScore();
                break;
            case TypePowerUp.PombrelSpecialSkill:
                tally.specialSkillCollectedCount++;
                ship.GetItemPombrelSpecialSkill();
                break;
            case TypePowerUp.TeamLevelUp:
                tally.teamPowerUpCollectedCount++;
                ship.GetItemLevelUp(1, 1);
                foreach (var drone in GamePlayManager.Current.playerManager.petControllers)
                    drone.GetItemLevelUp();
                break;
            case TypePowerUp.HpBonus:
                ship.GetItemHpBonus(hpBonus);
                break;
            case TypePowerUp.SuperShot:
                tally.CountDualShot();
                ship.GetItemWeapon(TypePowerUp.SuperShot);
                return;
            default:
                ship.GetItemWeapon(typePowerUp);
                return;
        }
        if (typePowerUp is TypePowerUp.DoubleScore or TypePowerUp.PombrelSpecialSkill or TypePowerUp.TeamLevelUp)
            tally.dualShotContinuouslyCollectedCount = 0;
    }
}

/// <summary>An egg for the player's store. It counts when the result of the battle is in.</summary>
public class ItemEggController : ItemController
{
    public Sprite mainRenderer;
    private ItemInfo.ItemID eggType;

    protected override ItemContainerController? Container => Battle?.itemContainer;

    protected override string? Words => DOListItem.Instance.GetItemInfo(eggType)?.myName;

    public override void Install(System.Numerics.Vector2 moveToFirstPoint = default, float timeImmortal = 0)
    {
        base.Install(moveToFirstPoint, timeImmortal);
        eggType = Weightable.Randomize(GamePlayManager.Current.currentGamePlayInfo.Eggs)?.eggId is { } drawn && ItemInfo.IsItemTimeEggChest(drawn) ? drawn : ItemInfo.ItemID.silverEgg;
        if (DOListItem.Instance.GetItemInfo(eggType)?.icon is { } icon)
            mainRenderer.Picture = icon;
        if (BattleMode.Current.IsStory)
            DataManager.Instance.storyModeData.lastTimeClaimTimebox = DateTimeHelper.Instance.GetTimeNow();
    }

    protected override void Give(IMountController ship)
    {
        GamePlayManager.Current.collectionInfo.numberOfEgg++;
        GamePlayManager.Current.collectionInfo.eggType = eggType;
    }
}

/// <summary>A chest that can be opened when the result of the battle is in.</summary>
public class ItemAddtionalRewardChestController : ItemController
{
    protected override ItemContainerController? Container => Battle?.itemContainer;

    protected override void Give(IMountController ship) => GamePlayManager.Current.collectionInfo.numberOfAdditionalRewardChest++;
}

/// <summary>
/// One of the ship's guns out of a magic chest: the gun in use grows, another one is taken up. Its badge shows which.
/// </summary>
public class ItemGunDrop : PowerUpController
{
    /// <summary>Place in the order of the ship's guns.</summary>
    public int gunIndex;

    public Sprite mainRenderer;

    /// <summary>Shown while it is the gun in use.</summary>
    public Picture badgeOfGrowth;

    /// <summary>Shown with the other gun's shot on it.</summary>
    public Picture badgeOfChange;

    public Sprite shotRenderer;

    public override void Install(System.Numerics.Vector2 moveToFirstPoint = default, float timeImmortal = 0)
    {
        base.Install(moveToFirstPoint);
        if (Battle?.Mount is { } ship && gunIndex >= ship.listGunController.Count)
            World.Log.Error($"A gun drop has the index {gunIndex}, but the ship has {ship.listGunController.Count} guns");
        ShowGun();
    }

    protected override void Give(IMountController ship)
    {
        GamePlayManager.Current.collectionInfo.doubleScoreCollectedCount++;
        GamePlayManager.Current.collectionInfo.dualShotContinuouslyCollectedCount = 0;
        ship.GetItemGun(gunIndex);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (isInstalled)
            ShowGun();
    }

    /// <summary>Another pickup may have changed the gun meanwhile.</summary>
    private void ShowGun()
    {
        if (Battle?.Mount is not { } ship || gunIndex >= ship.listGunController.Count)
            return;
        bool grows = gunIndex == ship.CurrentIndexGun;
        mainRenderer.Picture = grows ? badgeOfGrowth : badgeOfChange;
        shotRenderer.Picture = grows ? null : ship.listGunController[gunIndex].IconOfShot;
    }
}
