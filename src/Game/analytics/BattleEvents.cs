/*
 * Follows one battle from entering to its end and reports it in two layers. The current mode sends
 * its own events when Started and Judged hand it this object, and SendLevel sends a level_ event
 * in one shared frame. The order is Entered, Started, any number of Left, Judged, Ended; isOn is
 * true between Started and Ended, and Left is silent outside that span. Create the object when the
 * battle begins, because it keeps the player's level from that moment. Nearly everything else is
 * read from the save and the battle when an event is sent.
 */
using Cindertide.Engine;
using Value = (string Key, object Value);

namespace Cindertide.Game;

/// <summary>
/// What those who tune the game learn of a battle: how it began, when it was left, how it ended. Each mode chooses what it
/// tells.
/// </summary>
public sealed partial class BattleEvents(GamePlayManager battle)
{
    /// <summary>Early maps have events of their own besides.</summary>
    private const int LastWatchedMap = 19;

    /// <summary>Those who read these reports count by maps: the place is there, and nothing is in it.</summary>
    private const int NoChapter = 0;

    /// <summary>
    /// Compared for equality with a count that grows by one, so each number matches once as it is
    /// passed: the 10th start also sends league_game_start_10, the 11th does not.
    /// </summary>
    private static readonly int[] leagueMilestones = [1, 3, 10, 50, 100];

    /// <summary>As the battle began: its result may bring the next one.</summary>
    private readonly int levelOfPlayer = Save.playerData.level;

    /// <summary>How often the player left this battle.</summary>
    private int exitIndex;

    /// <summary>From its beginning to its end: who leaves the result leaves no battle.</summary>
    private bool isOn;

    /// <summary>
    /// Looked up at each use, so events tell the save as it is when they are sent.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    private static StoryModeData Story => Save.storyModeData;

    /// <summary>
    /// A negative selection counts as map 0, which keeps event names and lookups by map at 0 or
    /// above.
    /// </summary>
    private static int Map => Math.Max(Story.currentMapSelected, 0);

    private static bool IsStory => BattleMode.Current.IsStory;

    /// <summary>
    /// Holds back only the shared level_ events; what a mode tells by itself does not pass this
    /// test.
    /// </summary>
    private static bool IsTold => BattleMode.Current.IsReported;

    private CollectionInfo Tally => battle.collectionInfo;

    /// <summary>
    /// Becomes part of event names, as in story_level_complete, so changing a word renames events.
    /// A win goes before a quit if both flags are set.
    /// </summary>
    private string Outcome => battle.isWin ? "complete" : battle.didQuitByUser ? "quit" : "fail";

    /// <summary>Called before the battle is installed, as soon as the visit is counted.</summary>
    public static void Entered()
    {
        if (IsTold && !GameSetting.IsDemoShip)
            SendLevel("enter");
    }

    public void Started()
    {
        // Stays 0 when no watch was started. The watch is stopped before anything is sent, so the
        // time spent on reporting is not counted as loading.
        long loading = 0;
        if (GameSetting.enterLevelStopWatch is { } watch)
        {
            watch.Stop();
            loading = watch.ElapsedMilliseconds;
        }
        BattleMode.Current.TellStart(this);
        if (IsTold)
            SendLevel("start", ("duration_stage_load", loading));
        // Set last, so that no exit is told before the start. It is set for modes that are not
        // told as well; Left tests both.
        isOn = true;
    }

    public void StartedStory()
    {
        // A bonus stage sends this one event and neither the plain ones nor those of early maps.
        if (GameSetting.IsPlayingStoryExtraStage())
        {
            Send("story_bonus_level_start", [.. Player(), BonusStage()]);
            return;
        }
        StartedPlainly();
        Send("story_level_start", [.. Player(), ("stage_id", Map), .. Waves(), .. Squad()]);
        // Maps 0 to 19 get this second event: map 5 sends story_level_start and then
        // story_level_start_5.
        if (Map <= LastWatchedMap)
            Send($"story_level_start_{Map}", [PlayCount(), Sessions(), LifetimeSpent(), CurrentStar(), TeamPower(), .. Waves()]);
    }

    /// <summary>The window went to the background, or came back.</summary>
    public void Left(bool isBack)
    {
        // The first exit carries 0 and raises the count afterwards, so the return from it carries
        // 1, the next exit 1 and its return 2.
        if (IsTold && isOn)
            SendLevel(isBack ? "reopen" : "exit", isBack ? exitIndex : exitIndex++, Course());
    }

    /// <summary>The result is known, but not yet applied to the story.</summary>
    public void Judged(bool hasNewLevel)
    {
        // Tells the level now in the save, not the one kept from the beginning of the battle.
        if (hasNewLevel && IsStory)
            ApplicationManager.LogLevelUp(Save.playerData.level);
        BattleMode.Current.TellResult(this);
    }

    public void JudgedLeague()
    {
        JudgedPlainly();
        // Outcome does not fit here: whatever is not a quit is told as "over".
        string outcome = battle.didQuitByUser ? "quit" : "over";
        Send($"league_game_{outcome}", [TimePlayed(), .. Player(), ("score", battle.RoundedUpScore()), HealthLost(), ("wave", battle.waveManager.indexWave), VideoBox(), .. Squad()]);
        SendWithGun(battle.didQuitByUser ? "league_quit_with_gun" : "league_game_over_with_gun", ("league_stage_id", battle.waveManager.indexStage));
    }

    /// <summary>After a defeat has been counted.</summary>
    public void Ended()
    {
        // Cleared before the test below, so the battle is closed even in modes that are not told.
        isOn = false;
        if (!IsTold)
            return;
        // "null" is text on purpose of the key: lose_by is there after a win, too.
        var (result, loseBy) = battle.isWin ? ("win", "null") : battle.didQuitByUser ? ("quit", "quit") : ("lose", "out_of_live");
        // Only the league is flown for points. Those of a dive stand in its own report.
        int points = BattleMode.Current.IsLeague ? (int)(Tally.score + MathF.Max(Tally.bonusScore, 0)) : 0;
        // A dungeon leaves the key out altogether, while the other modes without points send 0.
        Value[] score = BattleMode.Current is DungeonBattle ? [] : [("score", points)];
        // Course cuts the time to whole seconds before it turns them into milliseconds: 12.7
        // seconds are told as 12000.
        SendLevel("end", [.. Course(), ("result", result), ("lose_by", loseBy), .. score]);
    }

    public void StartedLeague()
    {
        StartedPlainly();
        // Raised before the comparison, so the very first start counts as 1 and meets the first
        // milestone.
        int count = ++CountAdjustStorage.Instance.Data.countLeagueGameStart;
        if (leagueMilestones.Contains(count))
            Send($"league_game_start_{count}", Player());
        Send("league_game_start", [.. Player(), .. Squad(), DayActive(), Sessions()]);
    }

    public void JudgedStory()
    {
        // A bonus stage skips the plain events, but goes on to the gun and early map events below.
        if (GameSetting.IsPlayingStoryExtraStage())
            Send($"story_bonus_level_{Outcome}", [.. Player(), BonusStage(), HealthLost(), VideoBox()]);
        else
        {
            JudgedPlainly();
            Value[] activity = battle.isWin ? [DayActive(), Sessions()] : [];
            Send($"story_level_{Outcome}", [.. Player(), ("stage_id", Map), HealthLost(), VideoBox(), .. activity, .. Waves(), .. Squad()]);
        }
        // The gun comes before what early maps tell after a victory, else behind it.
        if (battle.isWin)
            SendWithGun("story_complele_with_gun", ("stage_id", Map));
        JudgedEarlyMap();
        if (!battle.isWin)
            SendWithGun($"story_{Outcome}_with_gun", ("stage_id", Map));
    }

    private void JudgedEarlyMap()
    {
        if (Map > LastWatchedMap)
            return;
        Value skills = ("special_skill_used_count", Tally.specialSkillUsedCount), gun = ("gun_level", battle.Mount?.CurrentLevelGun ?? 0);
        // The two lists differ: only a battle that was not won tells the current wave, diamonds,
        // the video box and the time played. Both end with the skills used, the gun and the waves,
        // apart from the time between them after a loss.
        Send($"story_level_{Outcome}_{Map}", battle.isWin
            ? [PlayCount(), Sessions(), LifetimeSpent(), CurrentStar(), TeamPower(), HealthLost(), skills, gun, .. Waves()]
            : [PlayCount(), CurrentStar(), TeamPower(), HealthLost(), ("current_wave", battle.waveManager.indexWave), ("current_diamond", Save.playerData.diamond),
                VideoBox(), skills, TimePlayed(), gun, .. Waves()]);
    }

    /// <summary>
    /// The caller passes the whole stage pair because its key differs: league_stage_id in the
    /// league, stage_id in the story. Without a ship the keys remain, with an empty id and level 0.
    /// </summary>
    private void SendWithGun(string name, Value stage)
    {
        var ship = battle.playerManager.mainMountDetail;
        Send(name, [("ship_id", ship?.mountType.ToString() ?? ""), ("gun_index", battle.Mount?.CurrentIndexGun ?? 0), ("gun_level", battle.Mount?.CurrentLevelGun ?? 0),
            ("ship_level", ship?.level ?? 0), stage]);
    }

    /// <summary>
    /// For events that have no exit index: null leaves the key out.
    /// </summary>
    private static void SendLevel(string kind, params ReadOnlySpan<Value> values) => SendLevel(kind, null, values);

    /// <summary>The same head and the same squad frame whatever happened.</summary>
    private static void SendLevel(string kind, int? exitIndex, params ReadOnlySpan<Value> values)
    {
        // Without a sink the frame is not put together, which spares reading the ship, its
        // equipment and the drones.
        if (World.Current.Find<IAnalyticsSink>() == null)
            return;
        var (stage, plays, losses) = BattleMode.Current.Position;
        // Tests for null and not for zero, since 0 is the index of the first exit.
        Value[] exit = exitIndex is { } index ? [("exit_index", index)] : [];
        Send($"level_{kind}",
        [
            ("stage", stage), ("chapter", NoChapter), ("play_index", plays), ("lose_index", losses), .. exit,
            ("is_replay_after_win", IsStory && Story.IsPassedMap(Map) ? "yes" : "no"), ("mode", GameSetting.gamePlayMode.ToString()),
            .. values, .. ShipInFull(), .. DroneInFull("drone_left", Save.petData.currentPetOnLeftDetail), .. DroneInFull("drone_right", Save.petData.currentPetOnRightDetail),
        ]);
    }

    /// <summary>
    /// Every event built in this class leaves through here, apart from the level up. It is static
    /// so that Entered and SetOut can use it without a battle.
    /// </summary>
    private static void Send(string name, params ReadOnlySpan<Value> values) => ApplicationManager.LogEvent(name, values);

    /// <summary>
    /// Pairs the level from the beginning with the team's power, so a level gained through the
    /// result does not show.
    /// </summary>
    private Value[] Player() => [("player_lv", levelOfPlayer), TeamPower()];

    private Value[] Waves() =>
    [
        ("ldVersion", FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kLdVersion)), ("wave_cleared", battle.waveManager.indexWave),
        ("wave_total", battle.currentGamePlayInfo.GetTotalWaveThisStage()),
    ];

    /// <summary>How far the battle has come.</summary>
    private Value[] Course() =>
    [
        ("duration_play", (long)battle.SecondsPlayed * 1000), ("wave_cleared", battle.waveManager.indexWave),
        ("wave_total", battle.currentGamePlayInfo.GetTotalWaveThisStage()), ("live_remain", (int)(battle.Mount?.hp ?? 0)),
    ];

    /// <summary>
    /// Whoever is missing leaves no key at all, unlike in SquadOfDungeon, which fills in defaults.
    /// </summary>
    private static Value[] Squad()
    {
        var squad = new List<Value>();
        if (Save.mountData.currentMountDetail is { } ship)
            squad.Add(("ship_id", ship.mountType));
        if (Save.petData.currentPetOnLeftDetail is { } left)
            squad.Add(("drone_left_id", left.petType));
        if (Save.petData.currentPetOnRightDetail is { } right)
            squad.Add(("drone_right_id", right.petType));
        return [.. squad];
    }

    /// <summary>
    /// Without a ship none of these keys is sent.
    /// </summary>
    private static Value[] ShipInFull()
    {
        if (Save.mountData.currentMountDetail is not { } ship)
            return [];
        return [("ship_id", ship.mountType), ("ship_level", ship.level), ("ship_rank", ship.levelEvolution), ("ship_element", ship.myInfo.element.ToString()),
            ("info_equipment", ship.LogEquipments())];
    }

    /// <summary>
    /// The side is the prefix of each key: "drone_left" gives drone_left_id, drone_left_level and
    /// so on.
    /// </summary>
    private static Value[] DroneInFull(string side, PetDetail? drone) => drone == null ? [] :
        [($"{side}_id", drone.petType), ($"{side}_level", drone.level), ($"{side}_rank", drone.levelEvolution), ($"{side}_element", drone.myInfo.element.ToString())];

    /// <summary>
    /// Map 4 with extra map 2 gives "4_2".
    /// </summary>
    private static Value BonusStage() => ("stage_bonus_id", $"{Map}_{Story.currentExtraMapSelected}");

    private static Value PlayCount() => ("play_count", Story.GetEnterLevelCounter(Map));

    private static Value CurrentStar() => ("current_star", Story.GetTotalStarAtIndexMap(Map));

    private static Value DayActive() => ("day_active", Save.playerData.DayActiveCount);

    private static Value Sessions() => ("session_count", Save.playerData.sessionCount);

    /// <summary>
    /// Time since the first login, grouped into a block; it is not money.
    /// </summary>
    private static Value LifetimeSpent() => ("lifetime_spent", FBUtils.ToTimeBlock(DateTimeHelper.Instance.GetTimeNow() - Save.playerData.firstLoginTime));

    private Value TeamPower() => ("team_power", battle.CachedTotalTeamPower);

    private Value HealthLost() => ("health_lost", Tally.healthLost);

    /// <summary>
    /// A flag and not a count: three additional chests still give 1.
    /// </summary>
    private Value VideoBox() => ("video_reward_box", Tally.numberOfAdditionalRewardChest > 0 ? 1 : 0);

    private Value TimePlayed() => ("time_played", battle.RoundedUpTimePlayed());
}
