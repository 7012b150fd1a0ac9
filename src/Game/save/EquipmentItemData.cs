namespace Cindertide.Game;

/// <summary>One weapon, suit or jewel that the player owns.</summary>
public class EquipmentItemData : ItemData
{
    public bool isNew;

    /// <summary>Given by the inventory; the slots of the ships refer to it.</summary>
    public string id;

    /// <summary>0 for a new piece, 18 at most.</summary>
    public int level;

    public Rarity rarity;
    public EquipmentItemStatData primaryStat = new();
    public List<EquipmentItemStatData> substats = [];

    public EquipmentItemData() => isNew = true;

    public EquipmentItemData(ItemInfo.ItemID infoId, Rarity rarity) : this()
    {
        this.infoId = infoId;
        this.rarity = rarity;
    }
}

public class EquipmentItemStatData
{
    public EquipmentItemStatId id;
    private float _value;

    /// <summary>As drawn when the piece was made; upgrades add shares of it.</summary>
    public float baseValue;

    /// <summary>Belongs to a set of which too few pieces are worn.</summary>
    public bool isDisable;

    public float value { get => _value; set => _value = value; }

    public override string ToString() => FormattableString.Invariant($"{id} - {_value}");
}

public class UpgradeEquipmentResult
{
    public enum Status
    {
        Unknown,
        Successful,
        ErrorFromServer,
        MaxLevel,
        NotEnoughGold,
        NotEnoughDiamond,
        NotEnoughEquipmentSacrifice,
        EquipmentSacrificeIsBeingEquipped,
    }

    public Status status;

    /// <summary>The piece gained a level; a lost draw is a successful request without it.</summary>
    public bool upgradeSuccessfully;

    public WSError error;

    public void Init(Status _status, bool _upgradeSuccessfully, WSError _error)
    {
        status = _status;
        upgradeSuccessfully = _upgradeSuccessfully;
        error = _error;
    }
}
