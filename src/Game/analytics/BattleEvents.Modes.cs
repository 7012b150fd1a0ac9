/*
 * Builds the events of event maps, the tower, the volcano, road events, the expedition and the
 * dungeon. Each method gathers pairs of key and value from small helpers and hands them to Send.
 * The Judged methods put Outcome into the event's name, so the battle's win and quit flags must be
 * settled before they are called. SetOut is static because it runs on the save and the road's
 * data, without a battle.
 */
using Value = (string Key, object Value);

namespace Cindertide.Game;

// What each mode tells besides the frame that all share.
public sealed partial class BattleEvents
{
    /// <summary>A map of an event: how often it is tried, by whom, and how it ends.</summary>
    public void StartedMap(string name, int floor, bool withSquad) =>
        Send(name, [.. Player(), ("floor_id", floor), .. withSquad ? Squad() : [DayActive(), Sessions()]]);

    /// <summary>
    /// A win sends tower_of_trials_complete with the day and session counts. Other endings leave
    /// those two keys out rather than sending zeros, because an empty array spreads to nothing.
    /// </summary>
    public void JudgedTower(int floor)
    {
        Value[] activity = battle.isWin ? [DayActive(), Sessions()] : [];
        Send($"tower_of_trials_{Outcome}", [.. Player(), ("floor_id", floor), HealthLost(), VideoBox(), .. activity, .. Squad()]);
    }

    /// <summary>
    /// Shares its event name with JudgedExpedition, so only event_id tells the two apart in
    /// reports.
    /// </summary>
    public void JudgedVolcano(int floor) =>
        Send($"event_{Outcome}", [("event_id", "odyssey_thalvane"), .. Player(), ("floor_id", floor), HealthLost(), VideoBox(), .. Squad()]);

    /// <summary>A battle of such an event is paid for. The first one of a day is told besides.</summary>
    public static void SetOut(RoadEventData road, int map)
    {
        Value id = ("event_id", road.ReportId);
        // The flag must be read before it is cleared below, or the first battle of a day would
        // never be told. A second call finds it false and sends only the start events.
        if (road.FirstDailyBattle)
            Send("event_first_battle_in_day", id);
        road.FirstDailyBattle = false;
        // An expedition sends one event more, and its ships and drones come from its own squads
        // instead of those now chosen in the save.
        var expedition = road as EventExpeditionData;
        if (expedition != null)
            Send("event_start_battle", id);
        // Maps count from 0 and floors from 1: map 0 is told as the text "1".
        Send("event_start_floor", [id, ("floor_id", $"{map + 1}"), .. expedition != null ? Living(expedition.listSquadInterchange) : Squad()]);
    }

    public void JudgedExpedition(List<ExpeditionSquadData> squads)
    {
        // The floor is told only after a win; otherwise the key is missing.
        Value[] floor = battle.isWin ? [("floor_id", GameSetting.CurrentMapExpedition)] : [];
        Send($"event_{Outcome}", [("event_id", "expedition"), .. Player(), .. floor, HealthLost(), VideoBox(), .. Living(squads)]);
    }

    public void StartedDungeon(int dungeon, ICharacterController.Element element, int stage)
    {
        Send("dungeon_start",
        [
            ("player_level", Save.playerData.level), ("player_vip_level", Save.playerData.vipData?.vipLevel ?? 0), ("dungeon_id", element), ("stage_id", stage),
            .. SquadOfDungeon(), DayActive(), Sessions(),
        ]);
        // The flag lives in the save, so this event goes out once for each save, and it names the
        // story map reached, not the dungeon's stage.
        if (!Save.dungeon_first_start)
        {
            Save.dungeon_first_start = true;
            Send("dungeon_first_start", [("stage_id", Story.currentMap)]);
        }
        Send($"dungeon_start_{stage}", [.. ElementsOfDungeon(), TeamPower()]);
    }

    /// <summary>Who gives up has failed, too.</summary>
    public void JudgedDungeon(int dungeon, DOShipDungeonV2StageDetail detail, ICharacterController.Element element, int stage, int stars)
    {
        Value score = ("score", Rounded(Tally.score));
        // The drones as they came: the battle may have taught them meanwhile.
        Value[] head =
        [
            ("dungeon_id", element), ("stage_id", stage), .. SquadOfDungeon((Tally.lastLvOfPetOnLeft, Tally.lastLvOfPetOnRight)),
            HealthLost(), ("time_played", (int)battle.SecondsPlayed), score,
        ];
        // Only a plain defeat lacks the key; a win and a quit both carry the stars.
        Value[] starred = Outcome == "fail" ? [] : [("star_achieved", stars)];
        Value[] tail = [("wave", battle.waveManager.indexWave), ("gun_id", battle.Mount?.CurrentIndexGun ?? 0), ("gun_level", battle.Mount?.CurrentLevelGun ?? 0)];
        Value[] activity = battle.isWin ? [DayActive(), Sessions()] : [];
        Send($"dungeon_{Outcome}", [.. head, .. starred, .. tail, .. activity]);
        if (battle.isWin)
        {
            Send($"dungeon_complete_{stage}", [.. ElementsOfDungeon(), TeamPower(), HealthLost(), score, DayActive(), Sessions()]);
            return;
        }
        // The recommended level takes the place of the ship's own, which the range cuts off.
        Value[] elements = [("ship_level_recommended", detail.RecommendedShipLevel), .. ElementsOfDungeon()[1..]];
        Value diamonds = ("current_diamond", Save.playerData.diamond);
        // Giving up sends three events: dungeon_quit above, dungeon_quit_ with the dungeon's
        // number, then dungeon_fail_ with the stage's.
        if (battle.didQuitByUser)
            Send($"dungeon_quit_{dungeon}", [.. elements, TeamPower(), HealthLost(), diamonds]);
        Send($"dungeon_fail_{stage}", [.. elements, HealthLost(), TeamPower(), diamonds]);
    }

    /// <summary>Coarser for high scores, so that reports can be grouped.</summary>
    public static float Rounded(float score)
    {
        // The limits belong to the finer step: 10,000 still counts in 500s, 10,001 in 5,000s.
        float step = score <= 10_000 ? 500 : score <= 100_000 ? 5_000 : 50_000;
        // 7,300 / 500 = 14.6 becomes 15 and gives 7,500; 12,345 / 5,000 = 2.469 becomes 2 and
        // gives 10,000. Halves go up: 250 gives 500, where rounding to even would give 0.
        return step * MathF.Round(score / step, MidpointRounding.AwayFromZero);
    }

    /// <summary>Everybody who is not lost yet, each followed by a comma.</summary>
    private static Value[] Living(List<ExpeditionSquadData> squads) =>
    [
        ("ship_id", string.Concat(squads.Where(squad => squad.mountDetail is { IsExpeditionDie: false }).Select(squad => $"{squad.mountType},"))),
        ("drone_left_id", string.Concat(squads.Where(squad => squad.leftPet is { IsExpeditionDie: false }).Select(squad => $"{squad.leftPet!.petType},"))),
        ("drone_right_id", string.Concat(squads.Where(squad => squad.rightPet is { IsExpeditionDie: false }).Select(squad => $"{squad.rightPet!.petType},"))),
    ];

    /// <summary>
    /// Needs a chosen ship, while either drone may be missing. Without levels the drones' present
    /// ones are told, as at the start of a dungeon.
    /// </summary>
    private static Value[] SquadOfDungeon((int Left, int Right)? levels = null)
    {
        var ship = Save.mountData.currentMountDetail;
        return
        [
            ("ship_id", ship.mountType), ("ship_level", ship.level), ("ship_rank", ship.levelEvolution), ("ship_element", ship.myInfo.element),
            .. Drone("drone_left", Save.petData.currentPetOnLeftDetail, levels?.Left), .. Drone("drone_right", Save.petData.currentPetOnRightDetail, levels?.Right),
        ];

        // A missing drone keeps its four keys, with None, 0, 0 and unknown. Its level is 0 even if
        // one was passed in.
        static Value[] Drone(string side, PetDetail? drone, int? level) =>
        [
            ($"{side}_id", drone?.petType ?? IPetInfo.PetType.None), ($"{side}_level", drone == null ? 0 : level ?? drone.level), ($"{side}_rank", drone?.levelEvolution ?? 0),
            ($"{side}_element", ElementOf(drone)),
        ];
    }

    /// <summary>
    /// The ship's level must stay first: JudgedDungeon drops the first entry by its position.
    /// </summary>
    private static Value[] ElementsOfDungeon()
    {
        var ship = Save.mountData.currentMountDetail;
        return
        [
            ("ship_level", ship.level), ("ship_element", ship.myInfo.element),
            ("drone_left_element", ElementOf(Save.petData.currentPetOnLeftDetail)), ("drone_right_element", ElementOf(Save.petData.currentPetOnRightDetail)),
        ];
    }

    private static ICharacterController.Element ElementOf(PetDetail? drone) => drone?.element ?? ICharacterController.Element.unknown;
}
