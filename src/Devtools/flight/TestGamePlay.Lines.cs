/*
 * Makes the lines that the screen lists, from the game's own tables: ships, drones, their growth,
 * skills and destinations. Show asks for one of these lists according to the page, and each line
 * carries the actions for its row. Those for ships, drones and skills change the squad at the
 * chosen place and end in Show or Open, so that the screen follows. Destinations first store what
 * the battle will read, and then take off.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Who can fly, what they can learn, and where it goes.
public sealed partial class TestGamePlay
{
    private const int PlacesOfSquad = 3;

    /// <summary>
    /// Six places in two groups of three, each led by its ship: 0 and 3 are ships, 1, 2, 4 and 5
    /// are drones.
    /// </summary>
    private static bool IsShip(int place) => place % PlacesOfSquad == 0;

    /// <summary>
    /// Meant for ship places: whatever is not 0 gives the partner.
    /// </summary>
    private MountDetail ShipAt(int place) => place == 0 ? Squad.Ship : Squad.Partner;

    private PetDetail? DroneAt(int place) => Squad.Drones[IndexOfDrone(place)];

    /// <summary>
    /// Leaves out the ships in the count: places 1, 2, 4 and 5 become 0, 1, 2 and 3, which are
    /// Left, Right, PartnersLeft and PartnersRight of the TestSquad. It holds for drone places
    /// only.
    /// </summary>
    private static int IndexOfDrone(int place) => place < PlacesOfSquad ? place - 1 : place - 2;

    private IEnumerable<Line> Ships() => DOListShip.Instance.listShip.Where(ship => ship.canEnable)
        .Select(ship => new Line(ship.AvatarIcon, ship.mountName, $"{ship.mountType}", () => Take(ship)));

    private void Take(IMountInfo ship)
    {
        // The same one again keeps what it has learned.
        if (ShipAt(chosen).mountType != ship.mountType)
            (Squad.Ship, Squad.Partner) = chosen == 0 ? (TestSquad.New(ship.mountType), Squad.Partner) : (Squad.Ship, TestSquad.New(ship.mountType));
        Show();
    }

    /// <summary>
    /// The first line empties the place. Its null needs the cast, since it would fit both methods
    /// named Take.
    /// </summary>
    private IEnumerable<Line> Drones() =>
    [
        new(null, "None", "", () => Take((IPetInfo?)null)),
        .. DOListPet.Instance.ListPetData.Where(drone => drone is { IsFood: false, canAddGlobalGlimmerdex: true })
            .Select(drone => new Line(drone.Icon, $"{drone.petName}_{drone.petType}", "", () => Take(drone))),
    ];

    private void Take(IPetInfo? drone)
    {
        // Two nulls are equal as well, so "None" on an empty place changes nothing, and the same
        // drone keeps its skills.
        if (DroneAt(chosen)?.petType != drone?.petType)
            Squad.Drones[IndexOfDrone(chosen)] = drone == null ? null : TestSquad.New(drone.petType);
        Show();
    }

    /// <summary>
    /// The Write actions only store the number within its limits. Whoever calls them must call Show
    /// afterwards, as Fill does.
    /// </summary>
    private IEnumerable<Line> Growth()
    {
        if (IsShip(chosen))
        {
            var ship = ShipAt(chosen);
            return
            [
                new(null, "Level", $"Up to {ship.levelMax}", Value: ship.level, Write: level => ship.level = Math.Clamp(level, 1, ship.levelMax)),
                new(null, "Stars", $"Up to {ship.levelEvolutionMax}", Value: ship.levelEvolution, Write: stars =>
                {
                    ship.levelEvolution = Math.Clamp(stars, ship.myInfo.basicLevelEvolution, ship.levelEvolutionMax);
                    // levelMax is read again once the stars are set, so that a level above the new
                    // limit comes down with them.
                    ship.level = Math.Min(ship.level, ship.levelMax);
                    DebugOptions.LockBeyondStars(ship);
                }),
                .. ship.activeSkills.Select(skill => LineOf(skill, skill.myInfo!.spriteAvatar, skill.myInfo.myName)),
                .. ship.passiveSkills.Where(skill => skill.unLocked).Select(skill => LineOf(skill, skill.myInfo!.avatar, skill.myInfo.myName)),
            ];
        }
        // Nothing can grow at a place where no drone flies.
        if (DroneAt(chosen) is not { } drone)
            return [];
        // The way to a further skill is offered while the drone has fewer skills than stars: with
        // 3 stars and 2 skills it is there, with 3 skills it is gone.
        return
        [
            new(null, "Level", $"Up to {drone.levelMax}", Value: drone.level, Write: level => drone.level = Math.Clamp(level, 1, drone.levelMax)),
            new(null, "Stars", $"Up to {drone.levelEvolutionMax}", Value: drone.levelEvolution, Write: stars => drone.levelEvolution = Math.Clamp(stars, 1, drone.levelEvolutionMax)),
            .. drone.passiveSkills.Select(skill => LineOf(skill, skill.myInfo!.avatar, skill.myInfo.myName) with
            {
                Remove = () =>
                {
                    drone.passiveSkills.Remove(skill);
                    Show();
                },
            }),
            .. drone.passiveSkills.Count < drone.levelEvolution ? (Line[])[new(null, "One more skill", "", () => Open(Page.Skills))] : [],
        ];
    }

    /// <summary>
    /// Value is the level at the time the line is made, while Write changes the skill itself. Lines
    /// must be made anew to show it.
    /// </summary>
    private static Line LineOf<T>(HostSkill<T> skill, Picture icon, string name) where T : DataAsset =>
        new(icon, name, $"Up to {skill.levelMax}", Value: skill.level, Write: level => skill.level = Math.Clamp(level, 1, skill.levelMax));

    private IEnumerable<Line> Skills() => DOListPetPassiveSkill.Instance.ListPetPassiveSkill.Select(skill => new Line(skill.avatar, skill.myName, "", () =>
    {
        // A new skill starts at level 1 and is raised on the page of growth, which opens next.
        DroneAt(chosen)?.AddNewPassiveSkill(new("", skill, 1));
        Open(Page.Growth);
    }));

    private IEnumerable<Line> Places() =>
    [
        To("One target", () => SceneLoader.Instance.LoadLevel("gallery/weapons")),
        To("Endless", () => Squad.TakeOff(GamePlayMode.Endless)),
        To("Tutorial", () => Squad.TakeOff(GamePlayMode.Tutorial)),
        // The chosen map with its waves in their order; it leads back by itself like any other.
        To("Test Game Play", () => Squad.TakeOff(GamePlayMode.TestGamePlay)),
        To("Dodging", () =>
        {
            BattleSetup.OpenEvent(GamePlayMode.SurvivalDodging);
            Squad.TakeOff(GamePlayMode.SurvivalDodging);
        }),
        .. from chapter in GameInformation.instance.mapStoryModeInfo.listStageInfo.Index()
           from map in chapter.Item.listMapInfo.Index()
           select To($"Map Story Mode {chapter.Index + 1:00}_{map.Index + 1:00}", () =>
           {
               // The story counts its maps through all chapters, so those of the former chapters
               // are added. After a chapter of 10 maps, the line "02_03" selects 10 + 2 = 12.
               DataManager.Instance.storyModeData.Select(GameInformation.instance.mapStoryModeInfo.listStageInfo.Take(chapter.Index).Sum(former => former.listMapInfo.Count) + map.Index);
               Squad.TakeOff(GamePlayMode.StoryMode);
           }),
        .. GameInformation.instance.mapTowerOfTrialsInfo.listMapInfo.Select((map, index) => To($"Map Tower Of Trials {index + 1:00}", () =>
        {
            var tower = DataManager.Instance.dungeonTowerOfTrialsData;
            tower.Prepare();
            // Set after Prepare, so that the choice made here has the last word.
            tower.mapInfoSelected = map;
            DataManager.Instance.currentDungeonEventData = tower;
            Squad.TakeOff(GamePlayMode.TowerOfTrials);
        })),
        .. from dungeon in Assets.Load<ShipDungeonV2Info>(ShipDungeonV2Info.PATH_FILE)!.ListDungeonTypeInfo.Index()
           from stage in dungeon.Item.ListStageDetail.Index()
           select To($"Map Ship Dungeon {dungeon.Index + 1:00}_{stage.Index + 1:00}", () =>
           {
               // The battle finds its dungeon and stage in this shared data, counted from 0, while
               // the title counts from 1.
               var data = ShipDungeonV2Storage.Instance.Data;
               (data.CurrentDungeonIndex, data.CurrentDungeonStageIndex) = (dungeon.Index, stage.Index);
               Squad.TakeOff(GamePlayMode.ShipDungeon);
           }),
    ];

    private static Line To(string name, Action takeOff) => new(Assets.Load<Picture>("ui/icons/battle"), name, "", takeOff);
}
