using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The one place through which the game reaches its tables and tunable numbers. Tables are loaded when they are first
/// asked for. The values stand in assets/data/GameInformation.json; remote values replace some of them for the run.
/// </summary>
public partial class GameInformation : DataAsset
{
    public const string PATH_FILE = "GameInformation";

    // Records that stand in the hub's own file.
    public EquipmentInfos equipmentInfos = new();
    public SlotSteps slotSteps = new();
    public SellPriceInfo salePriceInfo = new();
    public List<ConsumableItemInfo> consumableItemInfos = [];

    [MayBeEmpty]
    public List<ShipVipPointData> shipVipPointDatas = [];

    public CommonSprites commonSprites = new();

    // Tunable numbers.
    /// <summary>How often a day adverts offer it, see <see cref="interstitialCountToPopupMonthlyCard"/>.</summary>
    public int autoPopupPremiumPackForInterstitialPerDay = 1;

    /// <summary>Spins of the wheel for which the super card spares a video.</summary>
    public int freeAdsLuckyWheelPerDay = 3;

    public int freeAdsRevivePerDay = 2;
    public float EnemyArmourRatio = 30;
    public int maxTimeInstanceOpenChestPerk = 2;
    public int firefliesUnlockLevel = 11;
    public int tourTheSkyUnlockLevel = 13;
    public int dataBackupUnlockLevel = 5;

    /// <summary>Diamonds for the first and for every later change of name.</summary>
    public List<int> diamondChangeNames = [20, 200];

    /// <summary>Seconds of waiting that a diamond skips.</summary>
    [Limits(1, 100_000_000)]
    public int timeFor1Diamond = 360, timeFor1DiamondInTreasureHunt = 600;

    /// <summary>The same in minutes.</summary>
    [Limits(1, 100_000_000)]
    public int timeFor1DiamondInTreasureHuntV2 = 6;

    public int costThresholdForFreeRefreshInTreasureHuntV2 = 10;
    public int destroyEggPrice = 5;
    public int StageShowAppUpdateInfo = 15;
    public double eggHatchPerkDelay;
    public float petEXPIncreaseMultiplier;
    public float upgradeRateIncreasePercentage;
    public int dailyShopFreeRefreshCount;

    // When two ships come out, in seconds since 1970; the second one has no date yet.
    [Limits(0, long.MaxValue)]
    public long unixTSEnableBlueFin = 1697155200;

    [Limits(0, long.MaxValue)]
    public long unixTSEnableJadeTurtle = 9999999999;

    /// <summary>Item ids with their weights: "11:10,12:10".</summary>
    public string GeneralWeigghtRandomSoulStone = "";

    public EventInfo eventInfo = new();

    // Looks.
    public Color colorButtonDisable;

    private List<BasicSlotInfo> petSlots, equipmentSlots;

    public static GameInformation instance => Assets.Load<GameInformation>(PATH_FILE)!;

    /// <summary>Entry k describes the storage of drones after k extensions.</summary>
    public List<BasicSlotInfo> extendSlotPetInfo => petSlots ??= slotSteps.Make();

    /// <summary>Entry k describes the storage of equipment after k extensions.</summary>
    public List<BasicSlotInfo> extendSlotEquipmentInfo => equipmentSlots ??= slotSteps.Make();

    public IAPMapper IAPMapper => Assets.Load<IAPMapper>("DataObject/Shop/IAPMapper")!;

    public PlayerAvatarSO PlayerAvatarSO => Assets.Load<PlayerAvatarSO>("DataObject/PlayerAvatarSO")!;

    public StarEvolutionSO StarEvolutionSO => Assets.Load<StarEvolutionSO>("DataObject/Ship/StarEvolutionSO")!;

    public UnlockShipDataSO unlockShipDataSO => Assets.Load<UnlockShipDataSO>("DataObject/UnlockShipDataSO")!;

    public LeagueInfo leagueInfo { get; } = new();

    public EvolveUpgradeCostData evolveUpgradeCostData => Assets.Load<EvolveUpgradeCostData>(EvolveUpgradeCostData.PATH_FILE)!;

    public WordFilterInfo wordFilterInfo => Assets.Load<WordFilterInfo>("DataObject/WordFilterInfo")!;

    public DataDialogueList dialogueMrTolvikHelpToRevive => Assets.Load<DataDialogueList>("DataObject/Dialogues/MrTolvikHelpToRevive")!;

    public DataDialogueList dialogueLeagueTutorial => Assets.Load<DataDialogueList>("DataObject/Dialogues/LeagueTutorial")!;

    public DialogueMission dialogueNewStarterMission => new(DialogueMission.TabName.home, "NewStarterMission");

    public ConsumableItemInfo? GetConsumableItemInfo(ConsumableItemInfo.Type type) => consumableItemInfos.Find(item => item.myType == type);

    /// <summary>The soul-stone item of a ship, or none. <see cref="ItemInfo.ItemIdFromMountType"/> always names one.</summary>
    public ItemInfo.ItemID GetMountShardId(IMountInfo.MountType mountType) =>
        (ItemInfo.ItemID)(Roster.Instance.ShipOf(mountType)?.Stone ?? (int)ItemInfo.ItemID.none);

    public IMountInfo? GetMountInfoByItemId(ItemInfo.ItemID itemId) =>
        Roster.Instance.ShipOf(itemId) is { } ship ? DOListShip.Instance.GetMountInfo((IMountInfo.MountType)ship.Type) : null;

    public int GetChangeNamePrice(int changeNameCount) =>
        diamondChangeNames.Count == 0 ? 0 : diamondChangeNames[Math.Min(changeNameCount, diamondChangeNames.Count - 1)];

    public int GetShipVipPoint(IMountInfo.MountType type) => shipVipPointDatas.Find(data => data.mountType == type)?.vipPoint ?? 0;

    public EggInfo? GetEggInfo(ItemInfo.ItemID id) => DOListItem.Instance.GetItemInfo(id) as EggInfo;

    public string GetIAPMapString(string id) => IAPMapper.IAPMapList.Find(element => element.Id == id)?.IAPPackGetter ?? "";

    public StarEvolutionDefine? GetStarDefine(int levelEvolution) => StarEvolutionSO.GetStarDefine(levelEvolution);

    public int GetLevelEvolutionRatio(int levelEvolution) => StarEvolutionSO.GetLevelEvolutionRatio(levelEvolution);
}

public class ShipVipPointData
{
    public IMountInfo.MountType mountType;
    public int vipPoint;
}
