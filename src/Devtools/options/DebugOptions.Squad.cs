/*
 * Changes ships, drones and gear in the save: their levels, stars, locks and number. The values
 * typed into the console are brought into range when a button reads them, and those for the ship
 * and the gear's stars are written back corrected. Where stars and level are both raised, the
 * stars come first, because the level's cap is read after them. Gear enters through AddPiece and
 * drones through AddDrone, which finishes in the callback of the summoning; LockBeyondStars fits a
 * ship's skills and effects to its stars.
 */
using System.ComponentModel;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Ships, drones and gear.
public sealed partial class DebugOptions
{
    private const int MostStarsOfFood = 5;

    // In pairs: one item of a set each.
    private static readonly ItemInfo.ItemID[] piecesOfSets =
    [
        ItemInfo.ItemID.Equipment_Weapon_21, ItemInfo.ItemID.Equipment_Weapon_20, ItemInfo.ItemID.Equipment_Weapon_19, ItemInfo.ItemID.Equipment_Weapon_22,
        ItemInfo.ItemID.Equipment_Clothes_17, ItemInfo.ItemID.Equipment_Clothes_16, ItemInfo.ItemID.Equipment_Clothes_15, ItemInfo.ItemID.Equipment_Clothes_18,
        ItemInfo.ItemID.Equipment_Jewelry_23, ItemInfo.ItemID.Equipment_Jewelry_22, ItemInfo.ItemID.Equipment_Jewelry_21, ItemInfo.ItemID.Equipment_Jewelry_24,
    ];

    /// <summary>
    /// Does not follow the ship; it is only what SetShipLevel will ask for. Left at 0, it becomes 1
    /// on the press.
    /// </summary>
    [Category("Equipment")] public int ShipLevel { get; set; }

    [Category("Equipment")] public int ShipStar { get; set; }

    /// <summary>From 1 for the plainest to 7.</summary>
    [Category("Equipment")] public int EquipmentStar { get; set; }

    [Category("Equipment")] public int EquipmentID { get; set; }

    [Category("AddDrone")] public IPetInfo.PetType DroneType { get; set; }

    /// <summary>
    /// Clamped in AddDrone, but unlike ShipStar not written back.
    /// </summary>
    [Category("AddDrone")] public int DroneStar { get; set; }

    [Category("AddDrone")] public int DroneLevel { get; set; }

    /// <summary>
    /// The options for one ship act on this one, whichever is current at the press.
    /// </summary>
    private static MountDetail Ship => Save.mountData.currentMountDetail;

    /// <summary>On the drones' own screen.</summary>
    private static PetDetail? ShownDrone => World.Current.Root.GetInChildren<UIPetDetail_Controller>()?.petDetail;

    private static List<MountDetail> Ships => Save.mountData.listMountDetail;

    /// <summary>
    /// Reading this also writes: a number outside 1 to 7 turns EquipmentStar into 1. The enum
    /// counts from 0, so 1 star gives value 0, 7 stars give 6, and 9 is put back to 1 and gives 0.
    /// </summary>
    private Rarity RarityOfStar => (Rarity)((EquipmentStar = EquipmentStar is >= 1 and <= 7 ? EquipmentStar : 1) - 1);

    /// <summary>
    /// Ship and property both get the clamped number: with a levelMax of 120, 500 becomes 120 and 0
    /// becomes 1.
    /// </summary>
    [Category("Equipment")] public void SetShipLevel() => Ship.level = ShipLevel = Math.Clamp(ShipLevel, 1, Ship.levelMax);

    /// <summary>Not below those that the ship is born with.</summary>
    [Category("Equipment")]
    public void SetShipStar()
    {
        // Math.Clamp throws if its lower bound is above the upper, so a ship's basic stars must
        // not exceed its maximum.
        Ship.levelEvolution = ShipStar = Math.Clamp(ShipStar, Ship.myInfo.basicLevelEvolution, Ship.levelEvolutionMax);
        // levelMax is read after the new stars are set; a level above it comes down, a lower one
        // stays.
        Ship.level = Math.Min(Ship.level, Ship.levelMax);
        LockBeyondStars(Ship);
    }

    /// <summary>In play stars only grow, and what they have opened stays open.</summary>
    internal static void LockBeyondStars(MountDetail ship)
    {
        // Shuts as well as opens: at 3 stars a skill that needs 3 is open and one that needs 4 is
        // locked.
        ship.passiveSkills.ForEach(skill => skill.unLocked = ship.levelEvolution >= skill.levelCanBeUnlocked);
        ship.bonusEffects.ForEach(effect => effect.unLocked = ship.levelEvolution >= effect.levelCanBeUnlocked);
    }

    [Category("Event Submarine")]
    public void CheatShip()
    {
        Ship.levelEvolution = 7;
        // 200 is the most, even where the cap is higher; with a levelMax of 150 it is 150.
        Ship.level = Math.Min(200, Ship.levelMax);
        LockBeyondStars(Ship);
    }

    /// <summary>As if none had ever been won.</summary>
    [Category("Equipment")]
    public void LockAllShips()
    {
        foreach (var ship in Ships)
        {
            (ship.hasSummoned, ship.level, ship.levelEvolution) = (false, 1, 1);
            // Has to follow the reset to one star, since it compares with the ship's present
            // stars.
            LockBeyondStars(ship);
        }
    }

    [Category("Equipment")]
    public void MaxAllShips()
    {
        foreach (var ship in Ships)
        {
            (ship.hasSummoned, ship.levelEvolution) = (true, ship.levelEvolutionMax);
            // Kept out of the assignment above: there levelMax would be read before the new stars
            // are written.
            ship.level = ship.levelMax;
        }
        // Sent once after the loop, so that listeners find all ships finished.
        EventSystemServiceStatic.DispatchAll(GameConstant.MOUNT_DATA_CHANGED);
    }

    public void UnlockAllShip() => Ships.ForEach(ship => ship.ForcedSummon());

    public void UnlockAllShipMaxLevel()
    {
        foreach (var ship in Ships)
        {
            ship.ForcedSummon();
            // Stones and elements are laid in before the ship is evolved below.
            Save.inventoryData.AddStackableItem(ship.mySoulStoneInfo.id, 1_000_000);
            CheatAddShardElement();
            // The start is read once and the rounds are counted, so the loop ends even if a call
            // changes nothing: from 2 stars to 7 it makes five calls.
            for (int stars = ship.levelEvolution; stars < ship.levelEvolutionMax; stars++)
                ship.Evolve();
            ship.level = ship.levelMax;
        }
        AddGold(100_000_000);
        Save.achievementData.ValidateDataForMount();
        SaveAll();
    }

    /// <summary>Ready to rise through all ranks.</summary>
    public void CheatNavyRank()
    {
        (Ships[0].levelEvolution, Ships[0].level) = (Ships[0].levelEvolutionMax, 1);
        Save.mountData.navyRankData.lastRank = 0;
        CheatGold();
        // Comes last, because it saves and loads the main menu; a change made after it would miss
        // that save.
        FinishAllTutorial();
    }

    public void ResetNavyRank()
    {
        Save.mountData.navyRankData.lastRank = 0;
        // The earliest date there is, so that any wait counted from it is over.
        Save.mountData.navyRankData.lastReceiveWeeklyRewardTime = DateTime.MinValue;
    }

    public void ShowMountStats()
    {
        var stats = CalculateDps.GetDisplayMountStats(Ship);
        // With two dollar signs, single braces are JSON's own and double ones hold values. The
        // invariant culture keeps the decimal point, without which the JSON would break.
        World.Current.Log.Info(FormattableString.Invariant($$"""{"atk":{{stats.atk}},"atkSpd":{{stats.atkSpd}},"critRate":{{stats.critRate}},"critDmgPercent":{{stats.critDmgPercent}}}"""));
        // The percentage is shown as a factor: 200 reads as x 2.
        Tell(FormattableString.Invariant($"Attack {stats.atk:0}, speed {stats.atkSpd:0.##}, critical {stats.critRate:0.#}% x {stats.critDmgPercent / 100:0.##}"));
    }

    public void ClearSaveNewOffer()
    {
        Player.currentLevelShipOffer.Clear();
        Player.currentEvolveShipOffer.Clear();
    }

    /// <summary>The whole expedition has fallen.</summary>
    public void MakeAllBroke()
    {
        // Ships count only if summoned, drones all do.
        foreach (var unit in Ships.Where(ship => ship.hasSummoned).Select(ship => ship.ExpeditionData).Concat(Save.petData.listPetDetail.Select(drone => drone.ExpeditionData)))
        {
            // A unit without expedition data is left out. The repair lies 100,000 seconds ahead,
            // nearly 28 hours.
            if (unit != null)
                (unit.RemainHP, unit.IsDie, unit.NextRepair) = (0, true, Now.AddSeconds(100_000));
        }
    }

    [Category("AddDrone")]
    public void CheatAddDrone()
    {
        // A kind that the list does not know is ignored without a message.
        if (DOListPet.Instance.ListPetData.Exists(info => info.petType == DroneType))
            AddDrone(DroneType, keepsStars: false);
    }

    /// <summary>One of each kind, with the stars that it is found with or more.</summary>
    [Category("AddDrone")]
    public void CheatAllDrone()
    {
        foreach (var info in DOListPet.Instance.ListPetData)
            AddDrone(info.petType, keepsStars: true);
    }

    [Category("AddDrone")] public void AddAllDroneShard() => AddRange(2000, 2200, 10_000);

    public void AddDroneShardTest() => AddRange(2002, 2003, 210);

    public void RemoveAllPet()
    {
        // The two places beside the ship are cleared too, or they would still hold drones that the
        // list no longer has.
        Save.petData.currentPetOnLeftDetail = Save.petData.currentPetOnRightDetail = null;
        Save.petData.listPetDetail.Clear();
    }

    [Category("Equipment")]
    public void CloneDrone()
    {
        // The copy makes a second drone; the same object added twice would change in both entries
        // at once.
        if (ShownDrone is { } drone)
            Save.petData.AddNewPet(DeepCopy.Of(drone), null);
    }

    /// <summary>
    /// Without an open drone screen nothing happens, and the right side is not evaluated either.
    /// </summary>
    [Category("Equipment")] public void MaxLevelDrone() => ShownDrone?.level = ShownDrone.levelCap;

    [Category("Equipment")]
    public void MaxEvolveDrone()
    {
        ShownDrone?.levelEvolution = ShownDrone.levelEvolutionMax;
        // Follows the new stars, in the same order as in AddDrone.
        ShownDrone?.LearnMissingSkills();
    }

    [Category("Equipment")]
    public void CheatFullEquipment()
    {
        // Gaps in the numbers do no harm, as AddPiece adds nothing where no piece can be made.
        for (int id = 100; id <= 400; id++)
            AddPiece((ItemInfo.ItemID)id);
    }

    [Category("Equipment")]
    public void CheatEquipmentByID()
    {
        // Takes 100 to 399; any other number does nothing.
        if (EquipmentID is >= 100 and < 400)
            AddPiece((ItemInfo.ItemID)EquipmentID);
    }

    [Category("Equipment")] public void CheatAllEquipmentSetBonus() => Array.ForEach(piecesOfSets, AddPiece);

    [Category("Cheat")]
    public void LevelUpAllEquipments()
    {
        foreach (var piece in Save.inventoryData.equipments)
            (piece.level, piece.rarity) = (12, Rarity.Legendary);
    }

    /// <summary>Until <see cref="ResetRateUpgrade"/>.</summary>
    [Category("Equipment")] public void CheatRateUpgrade() => GameSetting.isCheatingEquipmentRateUpgrade = true;

    [Category("Equipment")] public void ResetRateUpgrade() => GameSetting.isCheatingEquipmentRateUpgrade = false;

    private void AddPiece(ItemInfo.ItemID id)
    {
        if (UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(id, RarityOfStar, null) is { } piece)
            Save.inventoryData.AddEquipment(piece, null);
    }

    /// <param name="keepsStars">It has at least those that it comes with.</param>
    private void AddDrone(IPetInfo.PetType type, bool keepsStars) => WebserviceHelper.Instance.SummonPet(type, (isSuccess, _, reply) =>
    {
        // A refusal or an empty reply adds no drone and tells nothing.
        if (!isSuccess || reply == null)
            return;
        var drone = new PetDetail(reply.pet, isNew: true);
        // Food has a limit of its own in place of levelEvolutionMax: 9 asked for gives 5.
        int stars = Math.Clamp(DroneStar, 1, drone.IsFood ? MostStarsOfFood : drone.levelEvolutionMax);
        // Asked for 2, a drone that comes with 3 stars keeps 3 if keepsStars is set and drops to 2
        // if not. Food gets the clamped number either way.
        drone.levelEvolution = keepsStars && !drone.IsFood ? Math.Max(stars, drone.levelEvolution) : stars;
        drone.LearnMissingSkills();
        // levelCap is read only now, when the stars are final.
        drone.level = Math.Clamp(DroneLevel, 1, drone.levelCap);
        Save.petData.AddNewPet(drone, null);
    });
}
