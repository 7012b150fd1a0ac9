using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Finds gaps in the catalogues that no file check can see: texts, pictures and rows that a rule asks for.</summary>
public sealed class CatalogueCheck
{
    private readonly List<string> problems = [];

    private CatalogueCheck()
    {
    }

    public static List<string> Run()
    {
        var check = new CatalogueCheck();
        check.Items();
        check.Ships();
        check.Drones();
        check.Equipment();
        check.Missions();
        return check.problems;
    }

    private void Items()
    {
        var seen = new HashSet<ItemInfo.ItemID>();
        foreach (var item in DOListItem.Instance.listItemData)
        {
            Expect(seen.Add(item.id), $"item {item} stands in the catalogue twice");
            Text(item.nameTerm, $"item {item}");
            Text(item.descriptionTerm, $"item {item}");
            Expect(Assets.Exists<Picture>(item.pathIcon), $"item {item} has no icon \"{item.pathIcon}\"");
        }
    }

    private void Ships()
    {
        foreach (var type in Enum.GetValues<IMountInfo.MountType>())
        {
            if (GameInformation.instance.GetMountShardId(type) != ItemInfo.ItemID.none)
                Expect(DOListShip.Instance.GetMountInfo(type) != null, $"there is no ship {type}, but its soul stones exist");
        }
        foreach (var ship in DOListShip.Instance.ListShipData)
        {
            Text(ship.mountNameTerm, $"ship {ship.mountType}");
            Text(ship.descriptionTerm, $"ship {ship.mountType}");
            Expect(ship.activeSkill.skillsInfo.Count == 1, $"ship {ship.mountName} needs exactly one special skill");
            Expect(ship.gunInfo is { basicDamage: > 0, AtkSpeed: > 0, shipDifficulty: > 0 }, $"ship {ship.mountName} has a gun without damage, speed or difficulty");
            foreach (var model in ship.models)
                Expect(Assets.Exists<Picture>(model.modelSpritePath), $"ship {ship.mountName} has no picture \"{model.modelSpritePath}\"");
        }
    }

    private void Drones()
    {
        foreach (var drone in DOListPet.Instance.ListPetData)
        {
            Text(drone.petNameTerm, $"drone {drone.petType}");
            Text(drone.basicAttackInfo.myNameTerm, $"drone {drone.petType}");
            Expect(Assets.Exists<Picture>(drone.models[0].modelSpritePath), $"drone {drone.petName} has no picture \"{drone.models[0].modelSpritePath}\"");
            Expect(drone.poolSkill.Distinct().Count() >= 7, $"drone {drone.petName} can learn fewer than 7 skills");
        }
    }

    private void Equipment()
    {
        foreach (var piece in DOListItem.Instance.listItemData.OfType<EquipmentInfo>())
            Expect(piece.poolSecondaryStats.Count >= 7, $"{piece.myName} can have fewer than 7 other stats, too few for the rarest pieces");
        foreach (var set in DOListEquipmentSetBonus.Instance.ListDefines)
        {
            Text(set.nameTerm, $"set {set.ID}");
            Expect(set.MinSetRequire >= 2, $"set {set.ID} gives its bonus for a single piece");
            Expect(set.EquipmentRequired.TrueForAll(piece => DOListItem.Instance.GetItemInfo(piece) is EquipmentInfo), $"set {set.ID} names a piece that does not exist");
        }
    }

    private void Missions()
    {
        var list = DOListMission.Instance;
        var ids = new HashSet<int>();
        foreach (var mission in list.ListStarterMissionData.Concat(list.ListDailyBattlePassMissionData).Concat(list.ListEventSVMissions).Concat(MissionCatalogue.QuestDays().SelectMany(day => day)))
        {
            Expect(ids.Add(mission.id), $"two missions have the id {mission.id}");
            Expect(mission.valueTarget > 0 && mission.DailyLoop > 0 && mission.rewards.Count > 0, $"mission {mission.id}, {mission.type}, needs a target, a loop and a reward");
            Text(mission.nameTerm, $"mission {mission.type}");
            Text(mission.descriptionTerm, $"mission {mission.type}");
        }
        foreach (var achievement in DOListAchievement.Instance.ListAchievementData)
        {
            Text(achievement.nameTerm, $"achievement {achievement.type}");
            Text(achievement.descriptionTerm, $"achievement {achievement.type}");
            int[] targets = [.. achievement.sequenceTask.Select(step => step.valueTarget)];
            Expect(targets.SequenceEqual(targets.Distinct().Order()), $"the targets of achievement {achievement.type} must rise");
        }
    }

    private void Text(string term, string owner) => Expect(Terms.Has(term) && Terms.Get(term) != "", $"{owner} has no text \"{term}\"");

    private void Expect(bool isRight, string problem)
    {
        if (!isRight)
            problems.Add(problem);
    }
}
