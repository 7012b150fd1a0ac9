/*
 * Holds the state of the features as fields of one DataManager, most of them private and reached
 * through a property. A getter passes its field by reference to Section, which makes the object on
 * the first read, stores it and runs the set-up given, if any. A section that is already there,
 * loaded or assigned, is returned without that set-up. Reading a property can therefore change the
 * save, while reading the field shows whether the section exists yet. The Sections query walks
 * these fields by reflection, so it passes over what is still null.
 */
namespace Cindertide.Game;

// One section for each feature. A section is made, and set up, when it is first asked for.
public partial class DataManager
{
    /// <summary>
    /// These can be null although their types do not say so. Go through the property unless null is
    /// what you want to find out.
    /// </summary>
    private StoryModeData _storyModeData;
    private MissionData _missionData;
    private AchievementData _achievementData;
    private PlayerData _playerData;
    private InventoryData _inventoryData;
    private FrameData _frameData;
    private MountData _mountData;
    private PetData _petData;
    private GlimmerdexData _glimmerdexData;

    // Timed events, null until they first run; see InitEventData.
    public EventInGame_04_Data? eventInGame_04_Data;
    /// <summary>
    /// No getter makes these events, so whoever reads one must be ready for null.
    /// </summary>
    public MetaEvent_04_Data? metaEvent_04_Data;
    public MetaEvent_05_Data? metaEvent_05_Data;
    public MetaEvent_06_Data? metaEvent_06_Data;
    public MetaEvent_13_Data? metaEvent_13_Data;
    public MetaEvent_18_Data? metaEvent_18_Data;
    public MetaEvent_19_Data? metaEvent_19_Data;
    public MetaEvent_20_Data? metaEvent_20_Data;
    public MetaEvent_21_Data? metaEvent_21_Data;
    public MetaEvent_22_Data? metaEvent_22_Data;
    public MetaEvent_DoubleFirstBuyDiamond? metaEvent_DoubleFirstBuyDiamond;
    public MetaEvent_ShipShardChest? metaEvent_ShipShardChest;
    public MetaEvent_ShipShardChest? metaEvent_RefinedShipShardChest;
    /// <summary>
    /// A list begins empty rather than null, unlike the single events around it.
    /// </summary>
    public List<MetaEvent_PiggyBank_Stage> metaEvent_PiggyBankStages = [];
    public MetaEvent_RoadGiftData? metaEvent_RoadGift;
    public MetaEvent_FireworksData? metaEvent_Fireworks;
    public MetaEvent_GachaWheelData? metaEvent_GachWheel;
    public MetaEvent_NewbieQuest? metaEvent_NewbieQuest;
    public bool activatedEventNewbieQuest;
    public List<EventLaidAside> eventsLaidAside = [];
    public EventExpeditionData? eventExpeditionaryData;
    /// <summary>
    /// Private, unlike its neighbours, because its property makes it on demand.
    /// </summary>
    private DungeonEvent_04_Data _dungeonTowerOfTrialsData;
    public DungeonEvent_SubmarineVolcano_Data? SubmarineVolcanoData;
    public DungeonEvent_00_Data? dungeonEvent_00_Data;
    public DungeonEvent_01_Data? dungeonEvent_01_Data;
    public DungeonEvent_02_Data? dungeonEvent_02_Data;
    public DungeonEvent_03_Data? dungeonEvent_03_Data;

    /// <summary>
    /// Made on demand too, and the set-up of shopData draws on it.
    /// </summary>
    private RandomProvider _randomProvider;

    private GamePlayAdditionalRewardData _gamePlayAdditionalRewardData;
    private MailBoxData _mailBoxDataData;
    private ApplicationUpdateData _appUpdateData;
    private ShopData _shopData;
    private VideoAdData _videoAdData;
    private PremiumCardData _premiumCardData;
    private List<CronJobData> _listCronJobs;
    private TreasureHuntData _treasureHuntData;
    private TreasureHuntV2Data _treasureHuntV2Data;
    private LuckyWheelData _luckyWheelData;
    private WSGetCashShopDataResponse _cashShopData;
    private SpecialOfferPackData _specialOfferPackData;
    private EndlessModeRewardData _endlessModeRewardData;
    private DailyLoginRewardData _dailyLoginRewardData;
    private GachaData _gachaData;
    private List<RewardGeneratedTracker> _listRewardGenerated;
    private GachaWheelData _gachaWheelData;
    private PersonalizedData _personalizedData;
    private ThankYouLetterHistory _compensationData;
    private DayCounts _dayCounts;
    private SeenNews _seenNews;

    /// <summary>
    /// InitData runs only for a section made here. The setter runs no set-up, and after null is
    /// assigned the next read makes a new section and sets it up.
    /// </summary>
    public StoryModeData storyModeData { get => Section(ref _storyModeData, data => data.InitData()); set => _storyModeData = value; }

    public MissionData missionData { get => Section(ref _missionData); set => _missionData = value; }

    public AchievementData achievementData { get => Section(ref _achievementData); set => _achievementData = value; }

    public PlayerData playerData { get => Section(ref _playerData, data => data.InitData()); set => _playerData = value; }

    public InventoryData inventoryData { get => Section(ref _inventoryData, data => data.InitData()); set => _inventoryData = value; }

    public FrameData frameData { get => Section(ref _frameData); set => _frameData = value; }

    public MountData mountData { get => Section(ref _mountData, data => data.InitData()); set => _mountData = value; }

    public PetData petData { get => Section(ref _petData, data => data.InitData()); set => _petData = value; }

    public GlimmerdexData glimmerdexData { get => Section(ref _glimmerdexData, data => data.InitData()); set => _glimmerdexData = value; }

    public DungeonEvent_04_Data dungeonTowerOfTrialsData
    {
        get => Section(ref _dungeonTowerOfTrialsData, data => data.InitOfflineData());
        set => _dungeonTowerOfTrialsData = value;
    }

    /// <summary>
    /// Without a setter, code outside this class can change the provider's content but cannot put
    /// another in its place.
    /// </summary>
    public RandomProvider randomProvider => Section(ref _randomProvider);

    public GamePlayAdditionalRewardData gamePlayAdditionalRewardData => Section(ref _gamePlayAdditionalRewardData);

    public MailBoxData mailBoxData { get => Section(ref _mailBoxDataData); set => _mailBoxDataData = value; }

    public ApplicationUpdateData appUpdateData { get => Section(ref _appUpdateData); set => _appUpdateData = value; }

    public ShopData shopData
    {
        // The set-up needs this object's randomProvider, so its lambda captures this and costs a
        // new delegate each time it is evaluated. Testing the field first spares that on every
        // read after the first. Asking for randomProvider inside the lambda also means that it is
        // made only when a new shop needs it.
        get => (_shopData ?? Section(ref _shopData!, data => data!.InitData(randomProvider.GetOrCreateNewRandomObject(RandomProvider.DailyShop))))!;
        set => _shopData = value;
    }

    public VideoAdData videoAdData { get => Section(ref _videoAdData, data => data.InitData()); set => _videoAdData = value; }

    public PremiumCardData PremiumCardData { get => Section(ref _premiumCardData, data => data.InitData()); set => _premiumCardData = value; }

    /// <summary>
    /// The new list is stored as well as returned, so that what a caller adds to it is kept.
    /// </summary>
    public List<CronJobData> ListCronJobs { get => _listCronJobs ??= []; set => _listCronJobs = value; }

    public TreasureHuntData treasureHuntData { get => Section(ref _treasureHuntData, data => data.InitData()); set => _treasureHuntData = value; }

    public TreasureHuntV2Data treasureHuntV2Data
    {
        get => Section(ref _treasureHuntV2Data, data => data.Initialize());
        set => _treasureHuntV2Data = value;
    }

    /// <summary>
    /// ResetOnNewDay reads this only to have it made, as its walk over the fields would skip a null
    /// one. Making it must therefore stay a part of the getter.
    /// </summary>
    public LuckyWheelData luckyWheelData { get => Section(ref _luckyWheelData, data => data.InitData()); set => _luckyWheelData = value; }

    public WSGetCashShopDataResponse cashShopData
    {
        get
        {
            // The packs on sale can change at any time.
            var data = Section(ref _cashShopData);
            // Runs at every read, for loaded data too, and not just when the section is made. It
            // works on the object already in hand; if it asked for cashShopData, this getter would
            // call it again.
            data.InitSpecialPackIfNeeded();
            return data;
        }
        set => _cashShopData = value;
    }

    public SpecialOfferPackData specialOfferPackData { get => Section(ref _specialOfferPackData); set => _specialOfferPackData = value; }

    public EndlessModeRewardData endlessModeRewardData { get => Section(ref _endlessModeRewardData); set => _endlessModeRewardData = value; }

    public DailyLoginRewardData dailyLoginRewardData
    {
        get => Section(ref _dailyLoginRewardData, data => data.Init());
        set => _dailyLoginRewardData = value;
    }

    public GachaData GachaData { get => Section(ref _gachaData); set => _gachaData = value; }

    /// <summary>
    /// GenerateRewardOnce searches this list without a null check and relies on the getter for
    /// that. AddRewardGenerated keeps it to 250: when it is full, one is dropped from the front
    /// before the new one goes to the end, so the order is oldest first.
    /// </summary>
    public List<RewardGeneratedTracker> ListRewardGenerated { get => _listRewardGenerated ??= []; set => _listRewardGenerated = value; }

    public GachaWheelData GachaWheelData => Section(ref _gachaWheelData);

    public PersonalizedData PersonalizedData { get => Section(ref _personalizedData); set => _personalizedData = value; }

    public ThankYouLetterHistory CompensationData
    {
        get => Section(ref _compensationData, data => data.InitData());
        set => _compensationData = value;
    }

    /// <summary>
    /// TakeFormerCounts writes the counts of older saves in here by name.
    /// </summary>
    public DayCounts dayCounts => Section(ref _dayCounts);

    public SeenNews seenNews => Section(ref _seenNews);

    public LeaderboardDataV2 leaderboardDataV2
    {
        get
        {
            var data = Section(ref _leaderboardDataV2);
            // Checked at every read, because a section that was loaded or assigned can come
            // without its list. Callers may use leaderboards without a null check.
            data.leaderboards ??= [];
            return data;
        }
        set => _leaderboardDataV2 = value;
    }

    public RemindRatingData remindRatingData { get => Section(ref _remindRatingData); set => _remindRatingData = value; }

    public List<CommunityProgress> CommunityProgress { get => _communityProgress ??= []; set => _communityProgress = value; }

    /// <summary>The section is in its place before its set-up runs, because the set-up may ask for it.</summary>
    private static T Section<T>(ref T section, Action<T>? setUp = null) where T : class, new()
    {
        // The parameter is the field itself and no copy, so the assignment below fills the field.
        // Without ref each read would make another object, and changes to the one before would be
        // lost.
        if (section == null)
        {
            // The field is still null while the constructor runs. A constructor that asked for its
            // own section would come back here without end, so such work belongs in the set-up.
            section = new T();
            // If the set-up of A reads B, and that of B reads A, B gets the A that is already
            // stored, though perhaps half set up. A set-up that throws leaves the section in
            // place, and later reads return it without trying again.
            setUp?.Invoke(section);
        }
        return section;
    }
}
