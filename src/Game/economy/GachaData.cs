namespace Cindertide.Game;

/// <summary>The weeks of the egg kiln, each with drones that come out more often, as the player has them.</summary>
public partial class GachaData : IHomeFeature, IDeals
{
    /// <summary>The built-in weeks follow each other from here on, again and again.</summary>
    private static readonly DateTime firstWeek = new(2026, 1, 5);

    private static readonly string[] keys =
    [
        FirebaseRemoteConfigKey.kRotatingBanner01, FirebaseRemoteConfigKey.kRotatingBanner02, FirebaseRemoteConfigKey.kRotatingBanner03, FirebaseRemoteConfigKey.kRotatingBanner04,
        FirebaseRemoteConfigKey.kRotatingBanner05, FirebaseRemoteConfigKey.kRotatingBanner06, FirebaseRemoteConfigKey.kRotatingBanner07,
    ];

    /// <summary>Weeks that are remembered, whatever the date: a clock that is ahead ends none of them.</summary>
    private const int MostWeeks = 60;

    /// <summary>In the order in which the player met them.</summary>
    private List<BannerData> _listAllBanner = [];

    /// <summary>The last one whose drones the player has seen.</summary>
    private DateTime seenWeek;

    /// <summary>Other drones come than when the player was there last.</summary>
    public bool HasNewWeek => Current is { } week && week.StartTime != seenWeek;

    /// <summary>The first week that runs now; null between two.</summary>
    public BannerData? Current => ActiveBanners.FirstOrDefault();

    public bool IsOnHome => Current != null;

    public DateTime? Ends => Current?.ExpiredTime;

    public NoticeBadgeType Notice => HasNewWeek ? NoticeBadgeType.Red : NoticeBadgeType.None;

    /// <summary>What the player has baked in each week stays counted until that week ends, whatever the operators do meanwhile.</summary>
    public IEnumerable<BannerData> ActiveBanners
    {
        get
        {
            var now = DateTimeHelper.Instance.GetTimeNow();
            var weeks = WeeksAt(now);
            _listAllBanner.RemoveRange(0, Math.Max(_listAllBanner.Count - MostWeeks, 0));
            foreach (var (design, start) in weeks)
            {
                var known = _listAllBanner.FindAll(banner => banner.BannerID == design.bannerId);
                var banner = known.Find(banner => banner.StartTime == start) ?? known.Find(banner => banner.StartTime <= now && now < banner.ExpiredTime && !weeks.Exists(week => week.Start == banner.StartTime));
                if (banner == null)
                    _listAllBanner.Add(banner = new() { BannerID = design.bannerId, StartTime = start });
                else if (banner.StartTime != start)
                    Move(banner, start);
                banner.Design = design;
                yield return banner;
            }
        }
    }

    /// <summary>The operators have given the week that runs another beginning.</summary>
    private void Move(BannerData banner, DateTime start)
    {
        if (seenWeek == banner.StartTime)
            seenWeek = start;
        banner.StartTime = start;
    }

    public void SeeWeek()
    {
        if (!HasNewWeek)
            return;
        seenWeek = Current!.StartTime;
        ApplicationManager.enableSave = true;
    }

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.GachaData.ActiveBanners.SelectMany(banner => new[] { banner.Bake(1), banner.Bake(BannerData.Many) });

    /// <summary>Those that operators have dated for now; when all of theirs have passed, the weeks take turns.</summary>
    private static List<(FirebaseBannerValue Design, DateTime Start)> WeeksAt(DateTime now)
    {
        List<FirebaseBannerValue> designs = [.. keys.Select(key => RemoteTables.Get<FirebaseBannerValue>(key)).Where(design => design is { expiredDays: > 0, listDrones.Count: > 0 })];
        var dated = designs.ConvertAll(design => (Design: design, Start: DateTimeUtils.Read(design.timeStart)));
        if (designs.Count == 0 || dated.Exists(week => now < week.Start.AddDays(week.Design.expiredDays)))
            return dated.FindAll(week => week.Start <= now && now < week.Start.AddDays(week.Design.expiredDays));
        int days = designs.Sum(design => design.expiredDays);
        var start = firstWeek.AddDays(Math.Floor((now - firstWeek).TotalDays / days) * days);
        var current = designs.Find(design => now < (start = start.AddDays(design.expiredDays)))!;
        return [(current, start.AddDays(-current.expiredDays))];
    }
}

/// <summary>One week of the kiln, as operators describe it.</summary>
public class FirebaseBannerValue
{
    public string bannerId = "";

    [Date]
    public string timeStart = "";

    [Limits(0, 3650)]
    public int expiredDays;

    /// <summary>So many eggs have a drone of five stars among them for sure.</summary>
    public int maxPityCount;

    /// <summary>The picture behind the kiln. Empty for the usual one.</summary>
    public string bannerPath = "";

    // In diamonds. A price that somebody forgets would give away drones without end.
    [Limits(1, 100_000_000)]
    public int price;

    [Limits(1, 100_000_000)]
    public int priceX10;

    // Weights of the drones' stars.
    public float droprate1, droprate2, droprate3, droprate4;

    /// <summary>Never 0, as the kiln promises such a drone.</summary>
    [Limits(0.001, 100_000_000)]
    public float droprate5;

    public List<BannerDroneData> listDrones = [];

    public float[] GroupWeight => [droprate1, droprate2, droprate3, droprate4, droprate5];
}

public class BannerDroneData
{
    /// <summary>In the operators' count, which begins with 0.</summary>
    public int drone_id;

    /// <summary>Among drones of as many stars.</summary>
    public float custom_weight;

    public bool show_on_banner;

    public IPetInfo.PetType Type => (IPetInfo.PetType)(drone_id + 1);
}
