using Cindertide.Engine;

namespace Cindertide.Game;

public enum EquipmentItemStatId
{
    ShootDancingSabre, ShootMagicalBolts, ShootPiercingSword,
    IncreaseMountAttack = 20, IncreaseMountCriticalRate, IncreaseMountAttackSpeed,
    IncreasePetAttack, IncreasePetCriticalRate, IncreasePetAttackSpeed,
    IncreaseMountDamageVSBoss, IncreaseMountCriticalRateVSBoss, IncreaseMountFlatAttack,
    IncreaseDamageVsFireMonster, IncreaseDamageVsWaterMonster, IncreaseDamageVsWoodMonster,
    IncreaseCriticalRateVsFireMonster, IncreaseCriticalRateVsWaterMonster, IncreaseCriticalRateVsWoodMonster,
    SlowEnemyWhenAttack, BurnEnemyWhenAttack, PoisonEnemyWhenAttack,
    IncreaseScore = 50, IncreaseGold, IncreasePetExp, Immune, DropEggEarlier, DecreaseMagicalChestCountdown,
    IncreaseChangeToDropSpecialSkill, MonsterNumberIncrease, IncreasePercentTimeUseDoubleScore, IncreasePercentTimeUseDoubleGun,
    IncreasePercentDamageBonusWhenUseSpecialSkill,
    IncreaseMiningPowerOnEveryLand, IncreaseMiningPowerOnFireLand, IncreaseMiningPowerOnWaterLand, IncreaseMiningPowerOnWoodLand,
    DecreaseMiningTimeByPercent, DecreaseMiningTimeByMinune,
    IncreaseShipPercentCriticalDamage, IncreaseDronePercentCriticalDamage,
    IncreaseShipCriticalDamageFireMonster, IncreaseShipCriticalDamageWaterMonster, IncreaseShipCriticalDamageWoodMonster,
    ShootFireBomb, ShootIceBomb, ShootPoisonBomb,
    IncreaseAtk_FireShip, IncreaseAtk_WaterShip, IncreaseAtk_WoodShip,
}

/// <summary>Of equipment.</summary>
public enum Rarity
{
    Common,
    Uncommon,
    Magical,
    Rare,
    Legendary,
    Legendary_1,
    Legendary_2,
}

/// <summary>A stat that a piece of equipment can carry, and the range of its value.</summary>
public class EquipmentItemStatInfo
{
    public EquipmentItemStatId id;
    public RandomValue rdValue = new();

    /// <summary>Only for the bonus of a set: the pieces that must be worn.</summary>
    public int numSetReq;
}

/// <summary>A piece of equipment in the item catalogue.</summary>
public class EquipmentInfo : ItemInfo
{
    public EquipmentItemStatInfo primaryStat = new();

    /// <summary>A new piece draws as many different ones as its rarity says; nothing can be made from fewer than four.</summary>
    public List<EquipmentItemStatInfo> poolSecondaryStats = [];

    public bool isSetEquipment;
}

/// <summary>What the stats are called.</summary>
public class EquipmentStatDescription : DataAsset
{
    public List<StatDescription> statDescriptions = [];

    public StatDescription? GetStatDescriptionWithId(EquipmentItemStatId id) => statDescriptions.Find(stat => stat.statId == id);
}

public class StatDescription
{
    public EquipmentItemStatId statId;
    public string descriptionTerm = "";

    [PathOf<Picture>]
    public string iconPath = "";

    public string description => Terms.Get(descriptionTerm);

    public Picture? icon => Assets.Load<Picture>(iconPath);
}

/// <summary>Equipment that gives more when it is worn together.</summary>
public class SetBonusInfo : DataAsset
{
    public string ID = "";

    /// <summary>Of the ship that wears the set; unknown for any ship.</summary>
    public ICharacterController.Element ElementRequired;

    public List<ItemInfo.ItemID> EquipmentRequired = [];
    public List<EquipmentItemStatInfo> bonusStats = [];
    public string nameTerm = "";
    public int Version = 1;

    public string myName => Terms.Get(nameTerm);

    /// <summary>The pieces that give the first bonus.</summary>
    public int MinSetRequire => bonusStats.Count == 0 ? 0 : bonusStats.Min(stat => stat.numSetReq);
}

public class DOListEquipmentSetBonus : DataAsset
{
    public const string PATH_FILE = "DataObject/ListEquipmentSetBonus";

    public List<SetBonusInfo> ListDefines = [];

    public static DOListEquipmentSetBonus Instance => Assets.Load<DOListEquipmentSetBonus>(PATH_FILE)!;

    public SetBonusInfo? GetSetBonus(string id)
    {
        var set = ListDefines.Find(set => set.ID == id);
        if (set == null)
            World.Current.Log.Error($"GetSetBonus > Cant Get: {id}");
        return set;
    }

    /// <summary>Null for a piece of no set.</summary>
    public SetBonusInfo? GetSetBonusFromEquipment(ItemInfo.ItemID equipmentId) => ListDefines.Find(set => set.EquipmentRequired.Contains(equipmentId));

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var set in ListDefines)
        {
            flaws.Text(set.nameTerm, $"set {set.ID}");
            flaws.Expect(set.MinSetRequire >= 2, $"set {set.ID} gives its bonus for a single piece");
            flaws.Expect(set.EquipmentRequired.TrueForAll(piece => DOListItem.Instance.GetItemInfo(piece) is EquipmentInfo), $"set {set.ID} names a piece that does not exist");
        }
        return flaws;
    }
}
