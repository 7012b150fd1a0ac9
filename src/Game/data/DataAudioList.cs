/*
 * Names the game's sounds by slot, so that code and templates ask for a slot while the file behind
 * it can change. DataAudioList is the loaded table and holds one object for the screens and one
 * for the battle, whose public fields are the slots and whose strings are sound paths. SoundSlots
 * turns a template path such as "ui/switchTab" into a clip: the prefix picks the object, the rest
 * is looked up by reflection as a field name, and the string found there is loaded. Field names
 * are therefore part of the data format, and renaming one breaks the templates and the JSON that
 * use it.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The sounds that have a name of their own: each slot holds a path of assets/sound, and assets/data/Data/ListAudio.json can change it.
/// Code plays them by their slots, and so do templates: "battle/darkHole", "ui/switchTab".
/// </summary>
public class DataAudioList : DataAsset
{
    /// <summary>
    /// Path of the asset that Instance loads; it has to agree with the place of ListAudio.json
    /// below assets/data.
    /// </summary>
    public const string PATH_FILE = "Data/ListAudio";

    /// <summary>
    /// Starts with the built-in paths, so a table made without any data already has a sound path in
    /// each slot. TableRules reports the object as missing if it is null when the whole table is
    /// checked.
    /// </summary>
    public ListAudioInUi listAudioInUi = new();
    public ListAudioInGamePlay listAudioInGamePlay = new();

    /// <summary>
    /// Asks Assets again on each use and keeps no reference of its own. The exclamation mark only
    /// quiets the compiler: a load that gives null would show up at the caller's first access.
    /// </summary>
    public static DataAudioList Instance => Assets.Load<DataAudioList>(PATH_FILE)!;
}

/// <summary>Gives templates what lies in a slot.</summary>
public sealed class SoundSlots : IAssetSource
{
    /// <summary>
    /// These prefixes name the two slot objects, not folders of sounds. Make and Paths share them,
    /// so what Paths offers is what Make understands.
    /// </summary>
    private const string Ui = "ui/", Battle = "battle/";

    /// <summary>
    /// Answers only for AudioClip. Another type, an unknown prefix, an unknown slot or a slot that
    /// is not a single string gives null instead of an exception.
    /// </summary>
    public object? Make(Type type, string path)
    {
        // The list itself is an asset; nobody has to ask it for other things.
        if (type != typeof(AudioClip))
            return null;
        // The comparison is ordinal and includes the slash, so "UI/switchTab" or "uiswitchTab"
        // matches neither prefix and leaves the list null, which ends the lookup below.
        object? list = path.StartsWith(Ui, StringComparison.Ordinal) ? DataAudioList.Instance.listAudioInUi
            : path.StartsWith(Battle, StringComparison.Ordinal) ? DataAudioList.Instance.listAudioInGamePlay : null;
        // Cuts after the first slash: "battle/darkHole" gives the field darkHole, whose value
        // "battle/dark-hole" is then loaded as a clip. Field names are matched with their case.
        // The string pattern also keeps out lists such as listHit, which code has to index itself.
        // The value is read at each call, so a path changed in the table counts from the next call
        // on.
        return list?.GetType().GetField(path[(path.IndexOf('/') + 1)..])?.GetValue(list) is string sound ? Assets.Load<AudioClip>(sound) : null;
    }

    /// <summary>
    /// Offers the slot names with their prefixes, not the sound paths behind them: "ui/switchTab"
    /// is in it, "ui/switch-tab" is not.
    /// </summary>
    public IEnumerable<string> Paths(Type type) => type != typeof(AudioClip) ? []
        : [.. SlotsOf(typeof(ListAudioInUi)).Select(slot => Ui + slot), .. SlotsOf(typeof(ListAudioInGamePlay)).Select(slot => Battle + slot)];

    /// <summary>
    /// GetFields without flags sees public fields only, so a slot turned into a property or made
    /// private would vanish from here and from Make alike. The type filter drops the lists, which
    /// Make could not resolve either.
    /// </summary>
    private static IEnumerable<string> SlotsOf(Type list) => list.GetFields().Where(field => field.FieldType == typeof(string)).Select(field => field.Name);
}

/// <summary>
/// The slots under "ui/". A new public string field is a new slot at once, without being registered
/// anywhere else.
/// </summary>
public class ListAudioInUi
{
    /// <summary>
    /// Its slot is "ui/bgmLogin" although the file lies under music/, since the prefix comes from
    /// the class and not from the value.
    /// </summary>
    public string bgmLogin = "music/login";
    public string bgmHome = "music/home";
    public string bgmHomeNight = "music/home-night";
    public string cloudFly = "ui/cloud-fly";
    public string sfxTitleLand = "ui/title-land";
    public string sfxTitleGlow = "ui/title-glow";
    public string sfxTitleWind = "ui/title-wind";
    public string soundProgress = "ui/progress";
    public string missionProgress = "ui/mission-progress";
    public string missionSuccess = "ui/mission-success";
    public string missionSuccessRewardBox = "ui/mission-success-reward-box";
    public string collectReward = "ui/collect-reward";
    /// <summary>
    /// The underscore belongs to the slot name: a template has to write "ui/mission_collectExp".
    /// </summary>
    public string mission_collectExp = "ui/mission-collect-exp";
    public string showRewardPanel = "ui/show-reward-panel";
    public string showFlyStar = "ui/show-fly-star";
    public string finishedFlyStar = "ui/finished-fly-star";
    /// <summary>
    /// Slot and file need not be named alike; here only the value says which sound is played, so
    /// look up the field and don't derive the path from its name.
    /// </summary>
    public string sfxMountLevelUp = "ui/ship-level";
    public string sfxMountEvolution = "ui/mount-evolution";
    public string sfxSkillUpgrade = "ui/skill-upgrade";
    public string petSacrifice = "ui/pet-sacrifice";
    public string sfxEquipPetVsMount = "ui/equip-pet-vs-mount";
    public string sfxEquipEquipment = "ui/equip-equipment";
    public string sfxUnequipEquipment = "ui/unequip-equipment";
    /// <summary>
    /// The spelling is part of the slot name, so correcting it here means changing each template
    /// and table that uses it.
    /// </summary>
    public string sfxEquipmentUpgradeSuccessfull = "ui/equipment-upgrade-successfull";
    public string sfxEquipmentUpgradeFailed = "ui/equipment-upgrade-failed";
    public string shopCoin = "ui/shop-coin";
    public string shopDiamond = "ui/shop-diamond";
    public string shopWing = "ui/shop-wing";
    public string popupToast = "ui/popup-toast";
    public string popupMessage = "ui/popup-message";
    public string dialoguePopup = "ui/dialogue-popup";
    public string buttonClicked = "ui/button-clicked";
    public string levelProgress = "ui/level-progress";
    public string levelUp = "ui/level-up";
    public string storyPieceFly = "ui/story-piece-fly";
    public string storyPieceReach = "ui/story-piece-reach";
    public string storyPieceUnlock = "ui/story-piece-unlock";
    public string rankUp = "ui/rank-up";
    public string switchTab = "ui/switch-tab";
    public string luckyWheelRolling = "ui/lucky-wheel-rolling";
    /// <summary>
    /// Begins with "luck", unlike luckyWheelRolling above; the lookup is exact, so the two cannot
    /// be written by one pattern.
    /// </summary>
    public string luckWheelSuccess = "ui/luck-wheel-success";
    public string fireWorkFire = "ui/fire-work-fire";
    public string fireWorkExplode = "ui/fire-work-explode";
    public string fireWorkLittleExplode = "ui/fire-work-little-explode";
}

/// <summary>
/// The slots under "battle/", with some lists among them that are chosen from by index. Those lists
/// are reachable from code only, as SoundSlots handles single strings.
/// </summary>
public class ListAudioInGamePlay
{
    public string BGMBonusStage = "music/bonus-stage";
    public string BGMTutorial = "music/tutorial";
    /// <summary>
    /// Another slot whose name and file differ: "battle/BGMHalloween" leads to "music/event-dusk".
    /// </summary>
    public string BGMHalloween = "music/event-dusk";

    /// <summary>For each chapter of the story, in order.</summary>
    public List<string> listBGMGamePlay =
    [
        "music/battle-1", "music/battle-2", "music/battle-3", "music/battle-4", "music/battle-5", "music/battle-1", "music/battle-6", "music/battle-7", "music/battle-2", "music/battle-4",
        "music/battle-3", "music/battle-7", "music/battle-2", "music/battle-1", "music/battle-5", "music/battle-8", "music/battle-6", "music/battle-4", "music/battle-3", "music/battle-8",
    ];

    /// <summary>For those that have no music of their own.</summary>
    public List<string> listBGMFightBoss = ["music/boss-1", "music/boss-2"];
    /// <summary>
    /// Templates have to use this spelling, "battle/collectCoint", as the field name is the key.
    /// </summary>
    public string collectCoint = "battle/collect-coint";
    public string collectPowerUp = "battle/collect-power-up";
    public string collectItem = "battle/collect-item";
    public string collectItemEvent = "battle/collect-item-event";
    public string usingSkillCauldronBurst = "battle/using-skill-cauldron-burst";
    public string usingSkillEmberClaw = "battle/using-skill-ember-claw";
    public string usingSkillFireLeviathan = "battle/using-skill-fire-leviathan";
    public string usingSkillFrostBurst = "battle/using-skill-frost-burst";
    public string usingSkillCharmBurst = "battle/using-skill-charm-burst";
    public string usingSkillMarchOfTheFlock = "battle/using-skill-march-of-the-flock";
    public string usingSkillMindStorm = "battle/using-skill-mind-storm";
    public string usingSkillGreatCrunch = "battle/using-skill-great-crunch";
    public string usingSkillSwitchElement = "battle/using-skill-switch-element";
    public string usingSkillTriBlast = "battle/using-skill-tri-blast";
    public string usingSkillGaleSlashes = "battle/using-skill-gale-slashes";
    public string usingSkillFireworksFest = "battle/using-skill-fireworks-fest";
    public string breakShield = "battle/break-shield";
    public string createShield = "battle/create-shield";
    /// <summary>
    /// The prefix sfx is in the slot name but not in the file name, as with several slots below.
    /// </summary>
    public string sfxTurtleShieldShoot = "battle/turtle-shield-shoot";
    public string sfxChainsawBlade = "battle/chainsaw-blade";
    public string sfxLasers = "battle/lasers";
    public string sfxSuperSquadronShipSamurai = "battle/super-squadron-ship-samurai";
    public string sfxUltiMount23Paladin = "battle/ulti-mount23-paladin";
    public string sfxExplosionSquadroneMount23Paladin = "battle/explosion-squadrone-mount23-paladin";
    public string sfxPassiveMount23Paladin = "battle/passive-mount23-paladin";
    public string usingPowerUpIceBall = "battle/using-power-up-ice-ball";
    public string usingPowerUpIcePierce = "battle/using-power-up-ice-pierce";
    public string usingPowerUpHomingLeaf = "battle/using-power-up-homing-leaf";
    public string usingPowerUpThorn = "battle/using-power-up-thorn";
    public string usingPowerUpFireStorm = "battle/using-power-up-fire-storm";
    public string usingPowerUpFireAir = "battle/using-power-up-fire-air";
    public string usingPowerUpFlyingLeaf = "battle/using-power-up-flying-leaf";
    public string usingPowerUpLaser = "battle/using-power-up-laser";
    public string playerHit = "battle/player-hit";
    public string playerDie = "battle/player-die";
    public string explosionBomb = "battle/explosion-bomb";
    public string lightning = "battle/lightning";
    public string darkHole = "battle/dark-hole";
    public string frozenOrb = "battle/frozen-orb";
    public string fullMana = "battle/full-mana";
    public string createMinion = "battle/create-minion";
    public string pet100Shot = "battle/pet100-shot";
    public string pet101ShotFire = "battle/pet101-shot-fire";
    public string pet101ShotWater = "battle/pet101-shot-water";
    public string pet101ShotWood = "battle/pet101-shot-wood";
    public string pet102ShotBubble = "battle/pet102-shot-bubble";
    public string pet103ShotFire = "battle/pet103-shot-fire";
    public string mountMoveOverScreen = "battle/mount-move-over-screen";
    public string monsterDie = "battle/monster-die";
    public string monster59Attack = "battle/monster59-attack";
    public string obstacleAttack = "battle/obstacle-attack";
    public string obstacleStopAttack = "battle/obstacle-stop-attack";
    public string bossWarning = "battle/boss-warning";
    public string bossComing = "battle/boss-coming";
    public string bossAtk = "battle/boss-atk";
    public string bossSummon = "battle/boss-summon";
    public string bossDie = "battle/boss-die";
    public string bossSmallExplosion = "battle/boss-small-explosion";
    public string bossMove = "battle/boss-move";
    public string bossChargeEnergy = "battle/boss-charge-energy";
    public string bossMetalImpact = "battle/boss-metal-impact";
    public string bossHeat = "battle/boss-heat";
    public string bossFire = "battle/boss-fire";
    public string miniboss37Jump = "battle/miniboss37-jump";
    public string miniboss37LandImpact = "battle/miniboss37-land-impact";

    /// <summary>For each element of the shot, in the order of <see cref="ICharacterController.Element"/>.</summary>
    public List<string> listHit = ["battle/hit", "battle/hit-fire", "battle/hit-wood", "battle/hit-water"];
    public string critical = "battle/critical";
    public string hitShield = "battle/hit-shield";
    public string throwItem = "battle/throw-item";
    public string freezeStart = "battle/freeze-start";
    public string freezeFinish = "battle/freeze-finish";
    public string throughTheCloud = "battle/through-the-cloud";
    public string hitUp = "battle/hit-up";
    /// <summary>
    /// "battle/sfxVictory" is the slot and "battle/victory" the sound; given the latter, SoundSlots
    /// finds no field and returns null.
    /// </summary>
    public string sfxVictory = "battle/victory";
    public string sfxStarSuccess = "battle/star-success";
    public string sfxStarFailed = "battle/star-failed";
    public string showResult = "battle/show-result";
    public string showResultFail = "battle/show-result-fail";
    public string soundGiftBoxCharge = "battle/gift-box-charge";
    public string soundBeginShowGiftBox = "battle/begin-show-gift-box";
    public string soundGiftBoxLane = "battle/gift-box-lane";
    public string soundGiftBoxJump = "battle/gift-box-jump";
    public string soundPetLevelUp = "battle/pet-level-up";
    public string soundRewardAppear = "battle/reward-appear";
    public string soundNewBest = "battle/new-best";
}
