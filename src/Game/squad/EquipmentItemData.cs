namespace Cindertide.Game;

/// <summary>One weapon, suit or jewel that the player owns.</summary>
public partial class EquipmentItemData : ItemData
{
    public const int levelMax = 18;
    public const int mostSacrifices = 5;

    private const int DiamondsToUpgrade = 5;
    private const int SalePriceDefault = 100;

    // By the level that the piece has.
    private static readonly int[] goldNeedToUpgrade = [500, 600, 700, 800, 900, 1000, 1200, 1400, 1600, 1800, 2000, 2500, 3000, 4000, 5000, 6000, 8000, 10000];
    private static readonly int[] basicUpgradeSuccessRate = [90, 80, 70, 60, 50, 40, 30, 20, 10, 6, 3, 1, 1, 1, 1, 1, 1, 1];

    public bool isNew;

    /// <summary>Given by the inventory; the slots of the ships refer to it.</summary>
    public string id;

    /// <summary>0 for a new piece, <see cref="levelMax"/> at most.</summary>
    public int level;

    public Rarity rarity;
    public EquipmentItemStatData primaryStat = new();
    public List<EquipmentItemStatData> substats = [];

    /// <summary>Whether it made a ship stronger when that last tried it on, see <see cref="MountDetail.Preferred"/>.</summary>
    [NotSaved] internal (int Inputs, bool IsStronger)? triedOn;

    public EquipmentItemData() => isNew = true;

    public EquipmentItemData(ItemInfo.ItemID infoId, Rarity rarity) : this()
    {
        this.infoId = infoId;
        this.rarity = rarity;
    }

    /// <summary>Pieces of other versions are set aside when a save is loaded, so who has one can rely on its design.</summary>
    public new EquipmentInfo myInfo => base.myInfo as EquipmentInfo ?? throw new InvalidOperationException($"{infoId} is no piece of equipment");

    public bool IsKnown => base.myInfo is EquipmentInfo;

    /// <summary>In gold.</summary>
    public int GetSalePrice() =>
        GameInformation.instance.salePriceInfo?.equipments is { } prices && (int)rarity < prices.Count ? prices[(int)rarity] : SalePriceDefault;

    public bool IsLevelMax() => level >= levelMax;

    /// <summary>-1 at the last level, as the diamonds and the rates.</summary>
    public int GoldNeedToUpgrade() => IsLevelMax() ? -1 : goldNeedToUpgrade[level];

    public int DiamondNeedToUpgrade() => IsLevelMax() ? -1 : DiamondsToUpgrade;

    public float BasicUpgradeSuccessRate() => IsLevelMax() ? -1 : GameSetting.isCheatingEquipmentRateUpgrade ? basicUpgradeSuccessRate[0] : basicUpgradeSuccessRate[level];

    /// <summary>Percent. Without a sacrifice there is no chance; better ones help more.</summary>
    public float UpgradeSuccessRate(List<EquipmentItemData> _listEquipmentSacrifice) =>
        IsLevelMax() ? -1
        : _listEquipmentSacrifice is not { Count: > 0 } ? 0
        : Math.Min(BasicUpgradeSuccessRate() + _listEquipmentSacrifice.Sum(piece => piece.level + 2 * (int)piece.rarity + 2), 100);

    /// <summary>Percentage points that tickets and the perk add to it.</summary>
    public static float ExtraSuccessRate(IEnumerable<ItemInfo.ItemID> tickets) => tickets.Sum(ItemInfo.GetPercentUpgradeEquipmentTicket)
        + (DataManager.Instance.playerData.HasPerk(ItemInfo.ItemID.IncreaseUpgradeEquipmentSuccessRatePerk) ? GameInformation.instance.upgradeRateIncreasePercentage : 0);

    public void CheckUpgrade(List<EquipmentItemData> _listEquipmentSacrifice, Action<UpgradeEquipmentResult> _result) =>
        _result?.Invoke(new() { status = StatusToUpgrade(_listEquipmentSacrifice) });

    /// <summary>The sacrifices are gone whether or not the piece gains a level.</summary>
    public void Upgrade(List<EquipmentItemData> _listEquipmentSacrifice, List<ItemInfo.ItemID> upgradeTickets, Action<UpgradeEquipmentResult>? _result)
    {
        var sacrifices = (_listEquipmentSacrifice ?? []).Distinct().Where(piece => piece != this).ToList();
        if (StatusToUpgrade(sacrifices) is var status and not UpgradeEquipmentResult.Status.Successful)
        {
            _result?.Invoke(new() { status = status });
            return;
        }
        CalculateDps.Record();
        WebserviceHelper.Instance.UpgradeEquipment(this, sacrifices.ConvertAll(piece => piece.id), upgradeTickets, (isSuccess, error, reply) =>
        {
            if (!isSuccess || reply == null)
            {
                _result?.Invoke(new() { status = UpgradeEquipmentResult.Status.ErrorFromServer, error = error });
                return;
            }
            var save = DataManager.Instance;
            save.playerData.Gold = reply.gold;
            save.playerData.Diamond = reply.diamond;
            sacrifices.ForEach(save.inventoryData.RemoveEquipment);
            save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.UpgradeEquipment, 1);
            if (reply.newEquipment is { } better)
            {
                (rarity, level, primaryStat, substats) = (better.rarity, better.level, better.primaryStat, better.substats);
                save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.UpgradeEquipmentSuccess, 1);
                save.achievementData.ValidateDataForMount();
            }
            _result?.Invoke(new() { status = UpgradeEquipmentResult.Status.Successful, upgradeSuccessfully = reply.newEquipment != null });
            CalculateDps.CheckUpdate(false, true);
        });
    }

    public string ToLog() => FormattableString.Invariant($"{infoId}:{level}:{(int)rarity}");

    /// <summary>By a ship that the player owns.</summary>
    public bool IsWorn => DataManager.Instance.mountData.listMountDetail?.Exists(ship => ship.hasSummoned && ship.IsEquipEquipment(id)) ?? false;

    private UpgradeEquipmentResult.Status StatusToUpgrade(List<EquipmentItemData> sacrifices)
    {
        var player = DataManager.Instance.playerData;
        return IsLevelMax() ? UpgradeEquipmentResult.Status.MaxLevel
            : sacrifices is not { Count: >= 1 and <= mostSacrifices } ? UpgradeEquipmentResult.Status.NotEnoughEquipmentSacrifice
            : player.gold < GoldNeedToUpgrade() ? UpgradeEquipmentResult.Status.NotEnoughGold
            : player.diamond < DiamondNeedToUpgrade() ? UpgradeEquipmentResult.Status.NotEnoughDiamond
            : sacrifices.Exists(piece => piece.IsWorn) ? UpgradeEquipmentResult.Status.EquipmentSacrificeIsBeingEquipped
            : UpgradeEquipmentResult.Status.Successful;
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

    public WSError? error;
}
