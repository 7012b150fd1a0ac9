/*
 * Answers which drones exist and which passive skills they can carry, from two separately loaded
 * catalogues. Game lookups go through a filtered list that is built once from the raw one, while
 * the lookup for data checks reads the raw list, so a drone without rarity is found by the second
 * only. Problems examines the filtered drones; the passive skills are checked along with those of
 * the ships.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The drone catalogue.</summary>
public class DOListPet : DataAsset
{
    public const string PATH_FILE = "DataObject/Pet/List Pet Data";

    public List<IPetInfo> listPetData = [];
    /// <summary>
    /// Filled on first use and kept, so a later change to listPetData or to a rarity does not show
    /// here. Null entries are dropped as well.
    /// </summary>
    private List<IPetInfo> listPetDataValidated;

    public static DOListPet Instance => Assets.Load<DOListPet>(PATH_FILE)!;

    /// <summary>Without the drones that have no rarity yet.</summary>
    public List<IPetInfo> ListPetData => listPetDataValidated ??= listPetData.FindAll(pet => pet is { rarityValue: > 0 });

    /// <summary>Null, with an error line, for a drone that is not in the game.</summary>
    public IPetInfo? GetPetInfo(IPetInfo.PetType droneType)
    {
        // Of two entries for one type the last wins here, whereas GetPetInfoForDataCheck returns
        // the first.
        var found = ListPetData.FindLast(pet => pet.petType == droneType);
        if (found == null)
            World.Current.Log.Error($"GetPetInfo error: {droneType}");
        return found;
    }

    /// <summary>Whatever its rarity.</summary>
    public IPetInfo? GetPetInfoForDataCheck(IPetInfo.PetType droneType) => listPetData.Find(pet => pet?.petType == droneType);

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var drone in ListPetData)
        {
            flaws.Text(drone.petNameTerm, $"drone {drone.petType}");
            flaws.Text(drone.descriptionTerm, $"drone {drone.petType}");
            flaws.Text(drone.basicAttackInfo.myNameTerm, $"drone {drone.petType}");
            flaws.Expect(Assets.Exists<Picture>(drone.models[0].modelSpritePath), $"drone {drone.petName} has no picture \"{drone.models[0].modelSpritePath}\"");
            string gun = drone.basicAttackInfo.pathGunPrefab;
            flaws.Expect(gun == "" || Assets.Exists<Template>(gun), $"drone {drone.petName} has no gun \"{gun}\"");
            // Repeats in the pool count once, and the number must exceed the star limit: with a
            // limit of 5, five different skills fail and six pass. Food drones are exempt.
            flaws.Expect(drone.IsFood || drone.poolSkill.Distinct().Count() > PetData.levelEvolutionMax,
                $"drone {drone.petName} can learn no more than {PetData.levelEvolutionMax} skills: it has one for each star, and none is left to change them for");
        }
        return flaws;
    }
}

/// <summary>The passive skills that drones can carry.</summary>
public class DOListPetPassiveSkill : DataAsset
{
    public const string PATH_FILE = "DataObject/Pet/List Pet Passive Skill Data";

    public List<IPassiveSkillInfo> listPetPassiveSkill = [];

    public static DOListPetPassiveSkill Instance => Assets.Load<DOListPetPassiveSkill>(PATH_FILE)!;

    public List<IPassiveSkillInfo> ListPetPassiveSkill => listPetPassiveSkill;

    public IPassiveSkillInfo? GetPetPassiveSkillInfo(IPassiveSkillInfo.Type typeSkill) => listPetPassiveSkill.Find(skill => skill.myType == typeSkill);
}

/// <summary>The drones of one rarity and the stars that they start with.</summary>
public class DODroneRarity
{
    public List<IPetInfo.PetType> listPetId = [];
    public int baseEvolution;
}
