/*
 * Builds a bench of cheats that write straight into the player's save. Actions holds those for the
 * player as a whole, Lines one row for each part of the game, and Of makes a row from a name, an
 * icon and its actions. Building the lists changes nothing: the work sits in delegates that run
 * when an action is chosen and read Save and Pass at that moment. What they share is the save
 * itself, so the actions add up when they are run one after another.
 */
#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Brings a player forward, or back to the beginning: one line for each part of the game.</summary>
public sealed partial class ProgressBench : ListBench
{
    /// <summary>
    /// The common measure of the gifts: 10 * 1000 gold and diamonds, 1000 fuel, 1000 soul stones
    /// for each ship. "A good flight" doubles the week's best score and adds this, so even a score
    /// of 0 grows: 0, 1000, 3000, 7000.
    /// </summary>
    private const int plenty = 1000;
    private const int mailTime = 2_592_000;

    private static readonly ItemInfo.ItemID[] eggs = [ItemInfo.ItemID.silverEgg, ItemInfo.ItemID.goldEgg, ItemInfo.ItemID.MagicalEgg, ItemInfo.ItemID.SuperMagicalEgg];

    /// <summary>Numbers of the drones that were never made.</summary>
    private static readonly int[] missingDrones = [90, 91, 96, 97, 98, 99];

    protected override string Summary => $"Level {Save.playerData.level}, stage {FBUtils.StageLabel(Save.storyModeData.currentMap)}, pass {Pass.ID} step {Pass.currentStep}";

    /// <summary>
    /// DebugOptions.Current is read while this list is built, unlike Save, which the lambdas read
    /// only when they run.
    /// </summary>
    protected override IEnumerable<BenchAction> Actions =>
    [
        Act("Level up", () => Save.playerData.Level++),
        Act("Riches", () =>
        {
            // Gold and diamonds go through UpdateBalance, whose last four arguments here are the
            // word "null", not missing values. Fuel below is written to its field directly.
            DataHelper.UpdateBalance(Save.playerData, PriceInfo.Currency.gold, 10 * plenty, "null", "null", "null", "null");
            DataHelper.UpdateBalance(Save.playerData, PriceInfo.Currency.diamond, 10 * plenty, "null", "null", "null", "null");
            Save.playerData.staminaInfo.stamina += plenty;
            Save.playerData.timeToRegainStamina = PlayerData.zeroTime;
        }),
        Act("Boosters", () => (Save.playerData.specialSkillItem, Save.playerData.petDoubleExpItem) = (Save.playerData.specialSkillItem + 666, Save.playerData.petDoubleExpItem + 666)),
        Act("Sign in", SignIn),
        Act("Show adverts", DebugOptions.Current.InitAds),
        Act("New player", () =>
        {
            // The login is dropped as well as the save data; neither call stands in for the other.
            ApplicationManager.ClearLoginInfo();
            DataManager.ResetToDefault();
        }),
    ];

    /// <summary>
    /// Looked up at each use and not kept in a field, so that actions and reports work on the
    /// season data that the save holds at that moment, even after a reset has put other data there.
    /// </summary>
    private static SeasonPassData Pass => Save.playerData.seasonPassData;

    protected override IEnumerable<Line> Lines() =>
    [
        Of("Ships", "ui/icons/hangar",
            Act("All at their best", () => Save.mountData.listMountDetail.ForEach(ship =>
            {
                // levelMax is read only after the evolution has reached its top. Keep this order,
                // so that a maximum that depends on evolution is the final one.
                ship.levelEvolution = ship.levelEvolutionMax;
                ship.level = ship.levelMax;
                ship.ForcedSummon();
            })),
            Act("Soul stones", () => Save.mountData.listMountDetail.ForEach(ship => ship.soulStone += plenty))),
        Of("Drones", "ui/icons/drone-shard",
            Act("One of each", () =>
            {
                // Numbers 1 to 99 without the six in missingDrones: 93 calls of AddNewPet. Drones
                // already owned are not looked for first.
                for (int number = 1; number < 100; number++)
                {
                    // A cast from int to an enum accepts any number, so this test is what keeps
                    // numbers without a drone from reaching AddNewPet.
                    if (!missingDrones.Contains(number))
                        Save.petData.AddNewPet((IPetInfo.PetType)number, 5);
                }
            }),
            Act("Shards", () =>
            {
                foreach (var shard in new[] { ItemInfo.ItemID.Shard_Glimmerkin_PetFoodSkill, ItemInfo.ItemID.Shard_Glimmerkin_00, ItemInfo.ItemID.Shard_Glimmerkin_PetFoodExp })
                    Save.inventoryData.AddStackableItem(shard, plenty);
            }),
            Act("None", () => Save.petData.listPetDetail.Clear())),
        Of("Eggs", "ui/icons/egg-drone", Act("Empty nests", EmptyNests), Act("Fill nests", () =>
        {
            // Emptying first makes all nests get a new egg, not just the free ones. The loop ends
            // because each added egg takes an empty slot; it relies on AddEgg lowering
            // numberOfEmptySlot.
            EmptyNests();
            while (Save.inventoryData.eggStoreData.numberOfEmptySlot > 0)
                Save.inventoryData.eggStoreData.AddEgg(World.Random.Pick(eggs), IMountInfo.MountType.None);
        })),
        Of("Season pass", "ui/icons/battle-pass",
            Act("Next season", () => ApplicationManager.ResetSeasonPass(forceReset: true)),
            Act("First season", () =>
            {
                Pass.ID = 0;
                ApplicationManager.ResetSeasonPass(forceReset: false);
            }),
            Act("Step up", () => Pass.AddPoints(Pass.maxPoint, true)),
            Act("Step down", () => Pass.AddPoints(-Pass.maxPoint, true)),
            Act("All steps", () => (Pass.paid, Pass.currentStep, Pass.currentPoint) = (true, Pass.maxStep, Pass.maxPoint)),
            Act("All perks", () => DOListItem.Instance.ListItemData.FindAll(item => ItemInfo.IsItemAPerk(item.id)).ForEach(perk => Save.playerData.UnlockPerk(perk.id))),
            Act("Pass by mail", () => Save.mailBoxData.CreateAndAddNewMail("Reward", MailDetail.MailType.SeasonPassReward, new WSRewardData(new StackableItemData(ItemInfo.ItemID.battlePass, 1)), mailTime)),
            Act("Write to log", () => World.Log.Info(AboutPass()))),
        Of("League", "ui/icons/league-cup",
            Act("A good flight", () => Save.bestScoreInWeek2 = Save.bestScoreInWeek2 * 2 + plenty),
            Act("End the week", () =>
            {
                // The order counts: the week is closed, then its prize paid, and only then does
                // the league turn.
                Save.leaderboardDataV2.EndWeek();
                Save.leaderboardDataV2.PayPrize();
                ApplicationManager.TurnLeague();
            }),
            Act("Next element", () => LeagueSeasonMetaData.SeasonOverride = (int)LeagueSeasonMetaData.CurrentSeason + 1)),
        Of("Missions", "ui/icons/missions", Act("Complete today's", () => Save.missionData.dailyMissions.ForEach(mission => mission.ForceComplete())),
            Act("Write to log", () => World.Log.Info(AboutMissions()))),
        Of("Better chances", "ui/icons/egg-drone", Act("Count anew", CountChancesAnew)),
        Of("Story", "ui/icons/world", Act("Clear it", () => (Save.storyModeData.currentMap, Save.storyModeData.lastCurrentStage) = (100, 20))),
        Of("Mail", "ui/icons/mail", Act("Empty the box", () => Save.mailBoxData.listMails.Clear())),
    ];

    /// <summary>
    /// The name is handed over twice, and the captions are joined into one text, such as "Empty
    /// nests, Fill nests" for the eggs.
    /// </summary>
    private static Line Of(string name, string icon, params BenchAction[] actions) => new(name, Assets.Load<Picture>(icon), 1, name, string.Join(", ", actions.Select(action => action.Caption)), actions);

    /// <summary>
    /// The slots stay in the list, so their number does not change. Status and egg are both reset:
    /// Possessions, for one, counts an egg only where the status is not Empty.
    /// </summary>
    private static void EmptyNests() => Save.inventoryData.eggStoreData.slots.ForEach(nest => (nest.status, nest.egg) = (EggStatus.Empty, default));
}
