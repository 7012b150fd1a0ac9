/*
 * Ties each mission type to the screen where its work is done, and takes the player there. The
 * table is written by screen, because that is easier to read, and is turned round once into a
 * lookup by mission type. A request passes through three steps: the plain lookup, the detour to
 * the story while the league is closed, and the move through the main menu. The mission row on the
 * home screen uses the second step too, to leave out missions whose place does not exist or is not
 * open, so a change in the table alters both what is offered there and where "Go" leads.
 */
using static Cindertide.Game.MissionInfomation;

namespace Cindertide.Game;

// Where the work of each mission is done.
public partial class HomePanelController
{
    /// <summary>All others are done in any battle: home leads into one.</summary>
    private static readonly Dictionary<ScreenID, MissionValueType[]> missionPlaces = new()
    {
        [ScreenID.PombrelDetail] =
        [
            MissionValueType.FeedPombrelTillUpLevel, MissionValueType.EvolvePombrel, MissionValueType.SummonOrEvolvePombrel, MissionValueType.LevelUpPombrel,
            MissionValueType.Pombrel10Level, MissionValueType.Pombrel30Level,
        ],
        [ScreenID.PombrelDetailSkill] = [MissionValueType.UpgrageSkillPombrel],
        [ScreenID.PombrelDetailEquipment] = [MissionValueType.UpgradeEquipmentSuccess, MissionValueType.UpgradeEquipment],
        [ScreenID.PetList] =
        [
            MissionValueType.FeedPet, MissionValueType.EvolvePet, MissionValueType.UpgradeSkillPet, MissionValueType.EquipPet, MissionValueType.LevelUpPet,
            MissionValueType.AssembleOrEvolvePet, MissionValueType.Pet30Level, MissionValueType.LevelUpPetBySacrifice,
        ],
        [ScreenID.ShopSoulStoneEvolveScreen] = [MissionValueType.BuySoulstone, MissionValueType.BuyInDailyShop],
        [ScreenID.ShopPet] = [MissionValueType.BuyPet, MissionValueType.BuyInGachaShop, MissionValueType.OpenFreeGacha, MissionValueType.SpendDiamond],
        [ScreenID.ShopEquipment] = [MissionValueType.BuyEquipment],
        [ScreenID.LeaderboardFriend] = [MissionValueType.InviteFriend, MissionValueType.SendEnergy],
        [ScreenID.LeaderboardLeague] =
        [
            MissionValueType.PlayEndless, MissionValueType.UseSpecialSkill, MissionValueType.CollectGold, MissionValueType.CollectPowerUp, MissionValueType.CollectSpecialSkill,
            MissionValueType.CollectTeamPowerUp, MissionValueType.CollectDualShotPowerUp, MissionValueType.CollectDoubleScorePowerUp, MissionValueType.OpenGameChest,
            MissionValueType.BuyConsumableItem, MissionValueType.KillMonster, MissionValueType.KillBoss, MissionValueType.GetHighScore, MissionValueType.UseFriendHelp,
            MissionValueType.KillXTypeOfMonster, MissionValueType.KillMacicalChest, MissionValueType.Revive, MissionValueType.KillBoss01Bee, MissionValueType.KillBoss02Owl,
            MissionValueType.KillBoss03Cat, MissionValueType.KillBoss04Crap, MissionValueType.KillBoss05Dragon, MissionValueType.KillBoss06Splitter, MissionValueType.KillBoss07Rabbit,
            MissionValueType.KillBoss08Ox, MissionValueType.LevelUpPetInBattle, MissionValueType.KillMonsterWithSuperShot, MissionValueType.KillBossWithSpecialSkill,
            MissionValueType.KillMonstersWithMeleeX3, MissionValueType.KillIronhide, MissionValueType.DoPoison, MissionValueType.KillMonsterWithSpecialSkill,
            MissionValueType.KillMonsterWithPet, MissionValueType.LeaveEnemiesAlive, MissionValueType.CollectDuringDoubleScore, MissionValueType.KillBossWithoutPowerUp,
            MissionValueType.CollectEggDuringEndless, MissionValueType.KillMonsterWith1SpecialSkillPerSession, MissionValueType.KillMagicalChestInLeague,
            MissionValueType.KillMonstersWithMonster21Bomb, MissionValueType.KillBossWithPet, MissionValueType.LeaveChestsAlive,
        ],
        [ScreenID.TreasureHunt] = [MissionValueType.StartTreasureHunt, MissionValueType.FinishTreasureHunt],
        [ScreenID.LuckyWheel] = [MissionValueType.RollLuckyWheel],
        [ScreenID.CashShop] = [MissionValueType.WatchAd],
        [ScreenID.Dungeon] =
        [
            MissionValueType.PlayTowerTrialModeXTime, MissionValueType.PassTowerTrialModeFloor4, MissionValueType.ResetTowerTrialByDiamond,
            MissionValueType.KillMonsterWithSuperShot_TowerTrial, MissionValueType.KillBoss_TowerTrial,
        ],
        [ScreenID.StoryMode] =
        [
            MissionValueType.DestroyEnemyBullets, MissionValueType.PassStage, MissionValueType.CollectStars, MissionValueType.UseConsumableItem, MissionValueType.PassStageCount,
            MissionValueType.KillMonstersInAnyMode, MissionValueType.PassStoryModeStageX, MissionValueType.PlayStoryModeXTime,
        ],
        [ScreenID.Settings] = [MissionValueType.BackupData, MissionValueType.BindAccount],
        [ScreenID.ShipDungeonV2] =
        [
            MissionValueType.PlayDungeonModeXTime, MissionValueType.PassStage2Dungeon, MissionValueType.KillBoss_Dungeon, MissionValueType.CollectPowerUp_Dungeon,
            MissionValueType.KillXTypeOfMonster_Dungeon,
        ],
        [ScreenID.ShipPatrol] = [MissionValueType.SpeedUpPatrol, MissionValueType.ClaimPatrol],
        [ScreenID.ShopGold] = [MissionValueType.BuyGold, MissionValueType.BuyGoldTime],
        [ScreenID.ShopDiamond] = [MissionValueType.BuyDiamond, MissionValueType.BuyDiamondTime],
        [ScreenID.TimeBox] = [MissionValueType.OpenEgg, MissionValueType.HatchEgg],
        [ScreenID.TimeboxSlotDetail] = [MissionValueType.HireBoxOpener],
    };

    /// <summary>
    /// Static fields are filled in the order they are written, so this one has to stay below
    /// missionPlaces; above it, the table would still be null and the class would fail to load.
    /// Each pair is turned round: LuckyWheel with RollLuckyWheel becomes RollLuckyWheel with
    /// LuckyWheel. ToDictionary throws on a repeated key, so a mission type may stand under one
    /// screen only. A type in no list causes no error here and is sent home by the lookup.
    /// </summary>
    private static readonly Dictionary<MissionValueType, ScreenID> placeOfMission =
        missionPlaces.SelectMany(place => place.Value.Select(mission => (mission, place.Key))).ToDictionary(entry => entry.mission, entry => entry.Key);

    /// <summary>Home for what is done in any battle.</summary>
    public static ScreenID GetScreenIdFromMissionType(MissionValueType missionType) => placeOfMission.GetValueOrDefault(missionType, ScreenID.Home);

    /// <summary>Where it can be done now. Until the league opens, battles of the story do as well for all that is no matter of endless flights.</summary>
    public static ScreenID PlaceOfMission(MissionValueType type) => GetScreenIdFromMissionType(type) is var place && place == ScreenID.LeaderboardLeague
        && !MainMenuScreenController.IsOpen(place)
        && type is not (MissionValueType.PlayEndless or MissionValueType.OpenGameChest or MissionValueType.GetHighScore or MissionValueType.KillMagicalChestInLeague)
            ? ScreenID.StoryMode
            : place;

    /// <summary>What the "Go" of a mission does. A place that is not there yet gives way to home.</summary>
    public static void GoToMissionType(MissionValueType type)
    {
        // With no main menu nothing happens, and the caller is not told.
        if (MainMenuScreenController.instance is not { } menu)
            return;
        // The place can still be a closed one. While the league is closed, KillBoss turns from
        // LeaderboardLeague into StoryMode, but PlayEndless keeps LeaderboardLeague, since no
        // story battle can fulfil it.
        var place = PlaceOfMission(type);
        // The order of the conditions matters: the tutorial is asked last, so it is called only
        // for a mission that leads to the league and is a reason to tell of it. If it answers
        // true, it has taken over and the menu must not move as well. KillBoss comes this far only
        // once the league is open; before that its place is already StoryMode. Revive goes to the
        // league without this step.
        if (place == ScreenID.LeaderboardLeague && CanMissionTypeTriggersIntroduction(type) && menu.stepByStepTutorialController.ShowWayToEndless())
            return;
        // HasScreen is a different question from IsOpen, so a closed place is not caught here. The
        // id is handed on as it is, because several ids can share one screen: the hangar turns
        // PetList into its drone tab, and PombrelDetailEquipment into the gear tab or, without
        // gear, the ship tab.
        menu.GoToScreen(MainMenuScreenController.HasScreen(place) ? place : ScreenID.Home, forceSetTab: true);
    }

    /// <summary>Missions that are a reason to tell of endless flights.</summary>
    public static bool CanMissionTypeTriggersIntroduction(MissionValueType type) => type is MissionValueType.PlayEndless or MissionValueType.CollectGold
        or MissionValueType.CollectPowerUp or MissionValueType.KillMonster or MissionValueType.KillBoss or MissionValueType.KillXTypeOfMonster
        or MissionValueType.LevelUpPetInBattle or MissionValueType.CollectGoldPerSession or MissionValueType.CollectEggDuringEndless;
}
