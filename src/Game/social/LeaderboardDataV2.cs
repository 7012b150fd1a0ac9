using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's league: the board of this week, and the rivals who fill it.</summary>
public partial class LeaderboardDataV2 : IHomeFeature
{
    /// <summary>As long as no service has named the week.</summary>
    public const string defaultLeagueId = "league_id";

    /// <summary>When the first season ended, in seconds since 1970: a Monday, midnight in the server's zone.</summary>
    public const long startEndTime = 1616385600;

    /// <summary>Seconds of a season.</summary>
    public const long offsetEndTime = 604800;

    private const int NumberOfRivals = 50;

    public List<WSLeaderBoardItem> leaderboards = [];

    /// <summary>The player has never flown for it.</summary>
    public NoticeBadgeType Notice => BattleMode.Of(GamePlayMode.Endless).IsNew ? NoticeBadgeType.Red : NoticeBadgeType.None;

    /// <summary>The player's id on that board. Whoever signs in or out goes on under another.</summary>
    public string ownId = "";

    public string currentLeagueId = "";

    /// <summary>In the server's time.</summary>
    public DateTime leagueEndDate;

    public LeagueV2 currentLeagueRank;

    /// <summary>From the strongest down.</summary>
    public List<WSLeaderBoardItem> npcs = [];

    /// <summary>The prize of a finished week waits.</summary>
    public bool hasReward;

    /// <summary>The best of that week.</summary>
    public float scoreOfLastLeague;

    /// <summary>Where the player stood on its board; 0 without one.</summary>
    public int placeInLastLeague;

    /// <summary>Of the season, in seconds since 1970.</summary>
    public long endTimeFromServer;

    public long lastEndTime;

    /// <summary>Battles that were begun from the league's screen.</summary>
    public int playIndex;

    public bool hasNewVersion;
    public bool isRankedUp;

    [NotSaved] private Dictionary<string, List<WSLeaderBoardItem>> _eventLeaderboards;

    /// <summary>The boards of events, by their ids.</summary>
    public Dictionary<string, List<WSLeaderBoardItem>> eventLeaderboards => _eventLeaderboards ??= [];

    /// <summary>The end of the season that runs now, in seconds since 1970.</summary>
    public static long EndOfSeason()
    {
        long now = new DateTimeOffset(DateTime.SpecifyKind(DateTimeHelper.Instance.UniversalNow, DateTimeKind.Utc)).ToUnixTimeSeconds();
        return startEndTime + ((now - startEndTime) / offsetEndTime + 1) * offsetEndTime;
    }

    public void SetEndTimeFromServer(long value)
    {
        if (value != endTimeFromServer)
            lastEndTime = endTimeFromServer;
        endTimeFromServer = value;
    }

    /// <summary>The number of the season that ends at <see cref="endTimeFromServer"/>.</summary>
    public long GetSeasonPassedFromStart(bool showLog = false)
    {
        if (showLog)
            World.Current.Log.Info($"Current season end {endTimeFromServer}");
        return SeasonOf(endTimeFromServer);
    }

    public long GetLastSeasonPassedFromStart() => SeasonOf(lastEndTime);

    /// <summary>A first week, for who has not heard from the service yet.</summary>
    public void InitValueOfflineIfNeeded()
    {
        if (!string.IsNullOrEmpty(currentLeagueId))
            return;
        currentLeagueId = defaultLeagueId;
        leagueEndDate = Constant.GetFirstDayOfWeek(DateTimeHelper.Instance.GetTimeNow()).Date.AddDays(7);
        SetEndTimeFromServer(EndOfSeason());
        EventSystemServiceStatic.DispatchAll(GameConstant.OnChangeSeasonEndTime);
        currentLeagueRank = LeagueV2.Noob;
        GenerateNPC();
    }

    /// <summary>New rivals of rising strength. Who has flown before is known by the face.</summary>
    public void GenerateNPC()
    {
        var random = World.Current.Random;
        var avatars = GameInformation.instance.PlayerAvatarSO.Avatars;
        var ships = DOListShip.Instance.ListShipData.FindAll(ship => ship.canEnable);
        var drones = DOListPet.Instance.ListPetData.FindAll(drone => drone.canAddGlobalGlimmerdex && !drone.IsFood);
        var known = npcs;
        npcs = [];
        int lower = 50, upper = 100, last = 0;
        for (int i = 0; i < NumberOfRivals; i++)
        {
            last = random.Range(Math.Max(last, lower), upper);
            int stars = i / 20 + 1;
            string name = FormattableString.Invariant($"NPC{1001 + i}");
            npcs.Insert(0, new()
            {
                name = name,
                playerId = name,
                score = last,
                level = i / 10 + 1,
                currentSelectingAvatar = known.Find(pilot => pilot.playerId == name)?.currentSelectingAvatar ?? (avatars.Count > 0 ? random.Pick(avatars).Id : ""),
                pombrelType = random.Pick(ships.FindAll(ship => ship.basicLevelEvolution <= stars)).mountType,
                pombrelLevelEvolution = stars,
                pombrelLevel = Level(i),
                leftPetType = random.Pick(drones).petType,
                leftPetLevelEvolution = stars,
                leftPetLevel = Level(i),
                rightPetType = random.Pick(drones).petType,
                rightPetLevelEvolution = stars,
                rightPetLevel = Level(i),
            });
            lower = 100 * (int)MathF.Round((lower * 1.1f + 50) / 100);
            upper = 2 * lower;
        }

        int Level(int place) => Math.Max(place / 2 + 1 + random.Range(-2, 3), 1);
    }

    private static long SeasonOf(long end) => Math.Abs((end - startEndTime) / offsetEndTime);
}
