namespace Cindertide.Game;

/// <summary>One week of the kiln: what the player has baked in it, and what its eggs hold.</summary>
public class BannerData
{
    /// <summary>Eggs that are baked at once, for a little less.</summary>
    public const int Many = 10;

    private const int Best = 5;

    public string BannerID = "";

    /// <summary>Eggs since the last drone of five stars.</summary>
    public int CurrentPityPoint;

    public List<IPetInfo.PetType> List5StarDroneCollected = [];

    private DateTime _startTime;
    private int _numberOfTries;

    /// <summary>Also known without the operators, for as long as the week runs.</summary>
    private int _expiredDays;

    [NotSaved] private FirebaseBannerValue design = new();

    public DateTime StartTime { get => _startTime; set => _startTime = value; }

    public DateTime ExpiredTime => _startTime.AddDays(_expiredDays);

    public FirebaseBannerValue Design { get => design; set => (design, _expiredDays) = (value, value.expiredDays); }

    /// <summary>Those that come more often.</summary>
    public List<BannerDroneData> ListDronesBannerWillShow => design.listDrones.FindAll(drone => drone.show_on_banner);

    /// <summary>The best first. The guarantee comes on top.</summary>
    public List<OddsOfRank> Odds => Game.Odds.OfDrones(Pool);

    /// <summary>So many eggs, and the last of them has five stars, if none has them before.</summary>
    public int SureIn => Math.Max(design.maxPityCount - CurrentPityPoint, 1);

    /// <summary>As reports count the weeks that are left, from 1 to 4.</summary>
    private int TimeLeftForAnalytic => (int)(ExpiredTime - DateTimeHelper.Instance.GetTimeNow()).TotalDays switch { > 21 => 4, > 14 => 3, > 7 => 2, _ => 1 };

    private List<GachaControllerV2.GroupPetGacha> Pool => new GachaControllerV2().CreatePoolGachaForTLDBBanner(design);

    public Deal Bake(int count) => new("kiln", $"{BannerID}-{count}")
    {
        Price = [new(ItemInfo.ItemID.diamond, MetaEvent_05_Data.PriceOf(count == Many ? design.priceX10 : design.price * count, static sale => sale.percentDecreasePetEgg))],
        Goods = [.. Pool.Select(group => new WSRewardData(ItemInfo.ItemID.Random_Drone_1_Star + group.Star - 1, 1))],
        Draw = () => Draw(count),
        Left = () => DateTimeHelper.Instance.GetTimeNow() < ExpiredTime ? int.MaxValue : 0,
        Mark = () =>
        {
            var player = DataManager.Instance.playerData;
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.BuyPet, count);
            MetaEvent_04_Data.CountEgg(ItemInfo.ItemID.petEgg2, count);
            if (player.justBoughtIAPPackage)
                ApplicationManager.LogEvent("iap_to_gacha_drone_banner", ("banner_id", BannerID), ("iap_id", player.idIAPPackageBoughtRecent),
                    ("banner_time_left", TimeLeftForAnalytic), ("banner_pity_count", CurrentPityPoint), ("player_lv", player.level));
        },
        Log = new("time-limited-drone-box", "null", "open-chest", "null"),
        SpentOn = $"event_egg_premium_{count}_{BannerID}",
    };

    private List<WSRewardData> Draw(int count)
    {
        var (gacha, pool) = (new GachaControllerV2(), Pool);
        var drawn = new List<WSRewardData>();
        // Nothing is baked, and nothing paid, where the operators have left no drone that can keep the promise.
        for (int i = 0; i < count && pool.Exists(group => group.Star == Best); i++)
        {
            _numberOfTries++;
            bool isSure = CurrentPityPoint + 1 >= design.maxPityCount;
            ApplicationManager.LogEvent("banner_drone_buy", ("banner_id", BannerID),
                ("first_acquire", ListDronesBannerWillShow.Count(shown => !List5StarDroneCollected.Contains(shown.Type))),
                ("banner_time_left", TimeLeftForAnalytic), ("banner_pity_count", (CurrentPityPoint + 9) / 10 * 10));
            var drone = gacha.GachaLimitedDroneBoxBanner(pool, isSure);
            if (drone.pet.levelEvolution >= Best)
            {
                ApplicationManager.LogEvent("banner_drone_got_5stars", ("banner_id", BannerID), ("off_rate", ListDronesBannerWillShow.Exists(shown => shown.Type == drone.pet.petType) ? 0 : 1),
                    ("at_max_pity", isSure ? 1 : 0), ("number_of_tries", _numberOfTries), ("total_5_stars_earned", List5StarDroneCollected.Count));
                List5StarDroneCollected.Add(drone.pet.petType);
                CurrentPityPoint = 0;
            }
            else
                CurrentPityPoint++;
            if (UtilitiesForWebserviceOffline.CreateRewardPet(drone.pet.petType, drone.pet.levelEvolution, null) is { } reward)
                drawn.Add(reward);
        }
        return drawn;
    }
}
