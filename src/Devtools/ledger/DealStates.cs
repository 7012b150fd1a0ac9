/*
 * Puts the running save into extreme states, so that deals can be tried on players at a limit. All
 * pairs a name with an action that changes DataManager.Instance directly. The actions set fixed
 * end values or fill up what is still empty, so they can be run again after a deal has changed
 * something. None of them undoes another: states entered in turn on one save add up.
 */
namespace Cindertide.Devtools;

/// <summary>Players whom the maker of a deal easily forgets: who is full, who has everything, who is at an end.</summary>
public static class DealStates
{
    /// <summary>Each brings the player there, and back there when something has changed.</summary>
    public static readonly IReadOnlyList<(string Name, Action Enter)> All =
    [
        ("no room in bag, hangar and nests", FillUp),
        ("every ship", OwnFleet),
        ("everything complete", Complete),
        ("the story won", WinStory),
        ("the season's last step", () => Season(missing: 0)),
        ("one season point missing", () => Season(missing: 1)),
        ("the pilot's last level", () => (Player.Level, Player.exp) = (GameInformation.instance.maxLevel, 0)),
        ("a purse without an end", () => (Player.Gold, Player.Diamond, Player.medal) = (2_000_000_000, 2_000_000_000, 2_000_000_000)),
    ];

    /// <summary>
    /// Looked up at each use and not kept, so the actions reach whichever save is current when they
    /// run.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    private static PlayerData Player => Save.playerData;

    /// <summary>No place is left in the hangar, the bag and the nests.</summary>
    public static void FillUp()
    {
        var save = DataManager.Instance;
        // This loop and the two below end because each addition takes up a place. When nothing is
        // free they add nothing, so a second call does no harm.
        while (save.petData.totalPetSlotsEmpty > 0)
            save.petData.AddNewPet(IPetInfo.PetType.PetFoodExp, 1);
        while (save.inventoryData.totalEquipmentSlotsEmpty > 0)
            save.inventoryData.AddEquipment(new(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Common), null);
        while (save.inventoryData.eggStoreData.numberOfEmptySlot > 0)
            save.inventoryData.eggStoreData.AddEgg(ItemInfo.ItemID.silverEgg, save.mountData.currentMountType);
    }

    private static void OwnFleet()
    {
        foreach (var ship in Save.mountData.listMountDetail)
            ship.hasSummoned = true;
    }

    private static void Complete()
    {
        // Summons the ships first, so that the best values below belong to ships the player has.
        OwnFleet();
        foreach (var ship in Save.mountData.listMountDetail)
        {
            ship.levelEvolution = MountData.levelEvolutionMax;
            ship.level = ship.levelMax;
            foreach (var skill in ship.activeSkills)
                skill.level = skill.levelMax;
            foreach (var skill in ship.passiveSkills)
                skill.level = skill.levelMax;
        }
        // Food stays as it is, including what FillUp puts into the hangar. Experience goes to 0
        // along with the top level.
        foreach (var drone in Save.petData.listPetDetail.Where(drone => !drone.IsFood))
            (drone.levelEvolution, drone.level, drone.exp) = (PetData.levelEvolutionMax, PetData.levelMax, 0);
        foreach (var piece in Save.inventoryData.equipments)
            piece.level = EquipmentItemData.levelMax;
        (Player.seasonPassData.paid, Player.seasonPassData.paidSuperPremium) = (true, true);
        // Levels count from 0, so the last is one less than their number: with 10 entries it is 9.
        Player.vipData.vipLevel = GameInformation.instance.vipInfo.levels.Count - 1;
    }

    private static void WinStory()
    {
        var story = Save.storyModeData;
        // One past the last map, since the maps below run from 0 to TotalMaps - 1. Each of them
        // gets its own star data and three stars.
        story.currentMap = StoryModeData.TotalMaps;
        for (int map = 0; map < StoryModeData.TotalMaps; map++)
            (story.listStarData[map], story.stars[map]) = (new(3), 3);
    }

    private static void Season(int missing)
    {
        // With a maxStep of 30 and a maxPoint of 100, missing 0 gives step 30 with 100 points, and
        // missing 1 gives step 29 with 99, where a single point completes the count.
        var pass = Player.seasonPassData;
        (pass.currentStep, pass.currentPoint) = missing == 0 ? (pass.maxStep, pass.maxPoint) : (pass.maxStep - 1, pass.maxPoint - missing);
    }
}
