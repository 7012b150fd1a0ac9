/*
 * Writes the choice of mode, ship, drones and stage straight into the game settings and the save
 * data, where a battle's start can read it. Story, SideIsle, Dive and Endless set the mode and let
 * Squad fit out the ship and up to two drones; all but Endless then pick a stage. OpenEvents and
 * OpenEvent only fill in event records and need save data that already exists, which Squad creates
 * if there is none.
 */
namespace Cindertide.Game;

/// <summary>Chooses what the next battle plays where no screen has done it: tests, tools, and a start in mid-game.</summary>
public static class BattleSetup
{
    public const IMountInfo.MountType DefaultShip = IMountInfo.MountType.Pombrel_00;

    /// <summary>A map of the story, counted from 0.</summary>
    public static void Story(int map, IMountInfo.MountType ship = DefaultShip, int level = 1, params ReadOnlySpan<IPetInfo.PetType> drones)
    {
        GameSetting.gamePlayMode = GamePlayMode.StoryMode;
        // Must come before the save data is read below, because Squad creates it when it is
        // missing.
        Squad(ship, level, drones);
        var story = DataManager.Instance.storyModeData;
        if (story.currentMap < map)
            story.currentMap = map;
        // Whoever flies the newest map has opened its gate.
        if (story.currentMap == map)
            story.lastCurrentStage = story.currentStage;
        // Comes last, when the progress above already reaches this map.
        story.Select(map);
    }

    /// <summary>The stage beside a map that was won.</summary>
    public static void SideIsle(int map, IMountInfo.MountType ship = DefaultShip, int level = 1, params ReadOnlySpan<IPetInfo.PetType> drones)
    {
        // Sets mode, squad and progress; the lines below then move the progress on and replace the
        // selected stage.
        Story(map, ship, level, drones);
        var story = DataManager.Instance.storyModeData;
        // A map counts as won once the progress is past it: map 2 needs at least 3, and a save
        // that is already at 5 stays there.
        story.currentMap = Math.Max(story.currentMap, map + 1);
        story.Select(map, 0);
    }

    /// <summary>A deck of a wreck, both counted from 0.</summary>
    public static void Dive(int wreck, int deck, IMountInfo.MountType ship = DefaultShip, int level = 1, params ReadOnlySpan<IPetInfo.PetType> drones)
    {
        GameSetting.gamePlayMode = GamePlayMode.ShipDungeon;
        Squad(ship, level, drones);
        var data = ShipDungeonV2Storage.Instance.Data;
        (data.CurrentDungeonIndex, data.CurrentDungeonStageIndex) = (wreck, deck);
    }

    public static void Endless(IMountInfo.MountType ship = DefaultShip, int level = 1, params ReadOnlySpan<IPetInfo.PetType> drones)
    {
        GameSetting.gamePlayMode = GamePlayMode.Endless;
        Squad(ship, level, drones);
    }

    /// <summary>All events run, and their records are there; the expedition has the present squad.</summary>
    public static void OpenEvents()
    {
        // Not created here, and the ship and drones are read from it further down, so the squad
        // has to be set up first.
        var save = DataManager.Instance;
        var end = DateTimeHelper.Instance.GetTimeNow().AddDays(3);
        // A record that the save already has is kept with its own end; the three days apply to a
        // new one only.
        save.SubmarineVolcanoData ??= new() { myType = IEventData.Type.DungeonEvent_SubmarineVolcano, timeToInActive = end, givedFirstReward = true };
        save.SubmarineVolcanoData.Prepare();
        save.eventExpeditionaryData ??= new() { myType = IEventData.Type.EventInGame_Expedition, timeToInActive = end };
        // Replaced at each call by one entry; an empty drone place gives a null id.
        save.eventExpeditionaryData.listSquadInterchange =
            [new() { mountType = save.mountData.currentMountType, leftPetuID = save.petData.currentPetOnLeftDetail?.uId, rightPetuID = save.petData.currentPetOnRightDetail?.uId }];
    }

    /// <summary>The event that a mode belongs to, as if it ran now.</summary>
    public static void OpenEvent(GamePlayMode mode)
    {
        var save = DataManager.Instance;
        // Each arm stores a fresh record in the save and hands the same object to run, so what is
        // set on it below reaches both. Earlier progress of that event is lost.
        FlightEventData? run = mode switch
        {
            GamePlayMode.SurvivalDodging => save.dungeonEvent_00_Data = new(),
            GamePlayMode.InterChange => save.dungeonEvent_01_Data = new(),
            GamePlayMode.ElementalLand => save.dungeonEvent_02_Data = new(),
            GamePlayMode.TourDeSky => save.dungeonEvent_03_Data = new(),
            _ => null,
        };
        // Modes without such an event leave the save as it was.
        if (run == null)
            return;
        // Relies on the four event types following one another in the enum, in this order. Only
        // SurvivalDodging is left for the default of 0, since other modes have returned above.
        run.myType = IEventData.Type.DungeonEvent_00 + (mode switch { GamePlayMode.InterChange => 1, GamePlayMode.ElementalLand => 2, GamePlayMode.TourDeSky => 3, _ => 0 });
        run.timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(3);
        save.currentDungeonEventData = run;
    }

    private static void Squad(IMountInfo.MountType ship, int level, ReadOnlySpan<IPetInfo.PetType> drones)
    {
        var save = DataManager.Instance ??= new();
        var stars = DOListShip.Instance.GetMountInfo(ship)?.basicLevelEvolution ?? 1;
        var detail = save.mountData.GetMountDetail(ship);
        // A ship that the save already holds is not added twice; its level and evolution are
        // overwritten, even by lower ones.
        if (detail == null)
            save.mountData.listMountDetail.Add(detail = new() { mountType = ship });
        detail.level = level;
        // The ship never falls below the evolution it starts with, nor below what its level calls
        // for.
        detail.levelEvolution = Math.Max(stars, StorySheet.Instance.FittingStars(level));
        detail.hasSummoned = true;
        save.mountData.currentMountDetail = detail;
        // The first drone goes left and the second right. A missing one empties its place, and
        // further ones are ignored.
        save.petData.currentPetOnLeftDetail = Drone(save.petData, drones, 0, level);
        save.petData.currentPetOnRightDetail = Drone(save.petData, drones, 1, level);
    }

    /// <summary>As good as a player's drones are who has a ship of this level.</summary>
    private static PetDetail? Drone(PetData data, ReadOnlySpan<IPetInfo.PetType> drones, int place, int level)
    {
        if (place >= drones.Length)
            return null;
        // One star more for every 16 ship levels, and seven tenths of the ship's level, at most 10
        // per star. A ship of level 40 gives 1 + 40 / 16 = 3 stars, if the maximum allows it, and
        // level 28.
        int stars = Math.Min(1 + level / 16, PetData.levelEvolutionMax);
        var drone = new PetDetail(drones[place], $"battle-{place}", stars, isNew: false) { level = Math.Clamp(level * 7 / 10, 1, 10 * stars) };
        // Removes entries with this id first, so that repeated setups do not pile them up.
        data.listPetDetail.RemoveAll(old => old.id == drone.id);
        data.listPetDetail.Add(drone);
        return drone;
    }
}
