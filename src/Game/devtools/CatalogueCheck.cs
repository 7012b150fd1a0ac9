/*
 * Walks the catalogues in one pass and returns a sentence for each gap it meets; an empty list
 * means that all the checks held. Run makes an instance and calls one section after another, and
 * the sections share nothing but the list of problems. Each section asks its questions through
 * Expect, directly or by way of the helpers Text, Effect, Pool and Rewards, which hold the rules
 * that several sections have in common. Only the guns bring their own sentences. A failed check
 * does not stop the run, so the result shows many gaps at once.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Finds gaps in the catalogues that no file check can see: texts, pictures and rows that a rule asks for.</summary>
public sealed class CatalogueCheck
{
    /// <summary>
    /// Filled in the order in which Run calls the sections, and by catalogue order within a
    /// section.
    /// </summary>
    private readonly List<string> problems = [];

    /// <summary>
    /// Private, so that a check can only be made by Run and begins with an empty list.
    /// </summary>
    private CatalogueCheck()
    {
    }

    /// <summary>
    /// The order of the calls only decides the order of the problems, as no section reads what
    /// another has found. A new section has no effect until it is called here.
    /// </summary>
    public static List<string> Run()
    {
        var check = new CatalogueCheck();
        check.Items();
        check.Ships();
        check.Skills();
        check.NavyRanks();
        check.Drones();
        check.Equipment();
        check.Missions();
        check.Events();
        check.GachaWheel();
        check.Fireworks();
        check.FortuneTree();
        check.Enemies();
        check.Guns();
        return check.problems;
    }

    private void Items()
    {
        var seen = new HashSet<ItemInfo.ItemID>();
        foreach (var item in DOListItem.Instance.listItemData)
        {
            // Add returns false for an id that is in the set already, so three rows with one id
            // bring two problems.
            Expect(seen.Add(item.id), $"item {item} stands in the catalogue twice");
            Text(item.nameTerm, $"item {item}");
            Text(item.descriptionTerm, $"item {item}");
            Expect(Assets.Exists<Picture>(item.pathIcon), $"item {item} has no icon \"{item.pathIcon}\"");
        }
    }

    private void Ships()
    {
        // Starts from the enum and not from the catalogue, because a ship that is missing from the
        // list cannot be found by walking the list. Types without soul stones are passed over.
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
            // Each model is the look at one evolution level, so the count must match the highest
            // level exactly.
            Expect(ship.models.Count == MountData.levelEvolutionMax, $"ship {ship.mountName} can reach {ship.models.Count} stars only");
            foreach (var effect in ship.bonusEffectData.effectsInfo)
                Effect(effect.info, $"ship {ship.mountName}");
            // The pattern wants all three numbers above 0, and it also fails for a gun that is
            // null.
            Expect(ship.gunInfo is { basicDamage: > 0, AtkSpeed: > 0, shipDifficulty: > 0 }, $"ship {ship.mountName} has a gun without damage, speed or difficulty");
            foreach (var model in ship.models)
                Expect(Assets.Exists<Picture>(model.modelSpritePath), $"ship {ship.mountName} has no picture \"{model.modelSpritePath}\"");
        }
    }

    private void Guns()
    {
        // The gun is put in front as the subject, so the sentences from Problems must read on from
        // "gun X".
        foreach (var gun in Assets.LoadFolder<DOStraightGun>("battle/guns"))
            problems.AddRange(gun.Problems().Select(problem => $"gun {gun} {problem}"));
    }

    private void Skills()
    {
        var ships = DOListShip.Instance.ListShipData;
        // Distinct keeps a skill that several ships share from being reported once for each of
        // them.
        foreach (var skill in ships.SelectMany(ship => ship.activeSkill.skillsInfo).Select(skill => skill.info).Distinct())
        {
            Text(skill.myNameTerm, $"skill {skill.myType}");
            Text(skill.descriptionTerm, $"skill {skill.myType}");
            // TrueForAll holds for an empty list, so the count has to be asked for separately.
            Expect(skill.levelInfo.Count > 0 && skill.levelInfo.TrueForAll(level => level.cooldown > 0), $"skill {skill.myType} has no levels, or one without a pause");
        }
        // Skills of ships and drones go through the same checks, once each. No pause is asked for
        // here, because a passive level with a cooldown of 0 takes its turns from atkSpeed
        // instead.
        foreach (var skill in ships.SelectMany(ship => ship.passiveSkill.skillsInfo).Select(skill => skill.info).Concat(DOListPetPassiveSkill.Instance.ListPetPassiveSkill).Distinct())
        {
            Text(skill.myNameTerm, $"skill {skill.myType}");
            Text(skill.descriptionTerm, $"skill {skill.myType}");
            Expect(Assets.Exists<Picture>(skill.pathAvatar), $"skill {skill.myType} has no picture \"{skill.pathAvatar}\"");
            Expect(skill.levelInfo.Count > 0, $"skill {skill.myType} has no levels");
        }
    }

    private void NavyRanks()
    {
        var ranks = NavyRankInfo.Instance.list;
        Expect(ranks.Count > 0 && ranks[0].pointRequire == 0, "the first navy rank asks for something");
        // Pairs each rank with the next. Points of 0, 100, 100 fail at the second pair, since
        // equal thresholds are not allowed; a single rank has no pair and passes.
        Expect(ranks.Zip(ranks.Skip(1)).All(pair => pair.First.pointRequire < pair.Second.pointRequire), "the navy ranks do not ask for more and more");
        foreach (var rank in ranks)
        {
            Text(rank.rankNameLocalizeId, $"the navy rank of {rank.pointRequire} points");
            Effect(rank.bonusEffectInfo, $"the navy rank of {rank.pointRequire} points");
        }
    }

    private void Drones()
    {
        foreach (var drone in DOListPet.Instance.ListPetData)
        {
            Text(drone.petNameTerm, $"drone {drone.petType}");
            Text(drone.basicAttackInfo.myNameTerm, $"drone {drone.petType}");
            // The first model is the one that Icon shows. A drone must have at least one, as it is
            // read for the check and for the message.
            Expect(Assets.Exists<Picture>(drone.models[0].modelSpritePath), $"drone {drone.petName} has no picture \"{drone.models[0].modelSpritePath}\"");
            Expect(Assets.Exists<Template>(drone.basicAttackInfo.pathGunPrefab), $"drone {drone.petName} has no gun \"{drone.basicAttackInfo.pathGunPrefab}\"");
            // Repeated skills count once: a pool of 8 entries in which one skill stands twice
            // still offers 7 and passes.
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
            // Fails for an unknown id, which gives null, and also for the id of an item that is
            // not equipment.
            Expect(set.EquipmentRequired.TrueForAll(piece => DOListItem.Instance.GetItemInfo(piece) is EquipmentInfo), $"set {set.ID} names a piece that does not exist");
        }
    }

    private void Missions()
    {
        var list = DOListMission.Instance;
        // One set for all the lists below, so an id must be unique across starter, daily, event
        // and quest missions, not just within its own list.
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
            // Equal only if the targets rise strictly: 5, 10, 10 shrinks to 5, 10 and 5, 20, 10 is
            // sorted to 5, 10, 20, so both are reported.
            Expect(targets.SequenceEqual(targets.Distinct().Order()), $"the targets of achievement {achievement.type} must rise");
        }
    }

    private void Events()
    {
        foreach (var info in EventCatalogue.Events())
        {
            Text(info.nameTerm, $"event {info.eventType}");
            Text(info.descriptionTerm, $"event {info.eventType}");
            Text(info.sloganTerm, $"event {info.eventType}");
            Expect(info.eventIcon != null, $"event {info.eventType} has no icon");
        }
    }

    private void GachaWheel()
    {
        foreach (var (level, number) in GameInformation.instance.GachaWheelConfig.GachaWheelLevels.Select((level, i) => (level, i + 1)))
        {
            // Lets the level produce a result and counts it; null fails the pattern just as a
            // wrong count does.
            Expect(level.GenerateGachaResult() is { Count: GachaWheelLevelDefine.TotalSlot }, $"level {number} of the gacha wheel cannot fill its {GachaWheelLevelDefine.TotalSlot} places");
            Rewards(level.WheelPools.SelectMany(pool => pool.Rewards).Select(reward => reward.ConvertToWSReward()), $"level {number} of the gacha wheel");
            foreach (var milestone in level.MilestoneConfig)
                Rewards(milestone.Rewards, $"level {number} of the gacha wheel");
        }
    }

    private void Fireworks()
    {
        // Seasons above 12 stay unchecked until this bound is raised.
        for (int season = 1; season <= 12; season++)
        {
            var board = GameJson.Read<FireBase_MetaEvent_Fireworks_Value>(GameInformation.instance.EventFireworksSeasonConfig.GetSeasonTreeConfig(season));
            string owner = $"the fireworks of season {season}";
            Expect(DOListShip.Instance.GetMountInfo(board.MainMount) != null, $"{owner} have no ship to win");
            foreach (var slot in board.SlotConfigs)
                Pool(slot.randomPools, owner);
            // A slot may go without a wish list, so empty texts are left out before parsing;
            // randomPools is parsed for each slot.
            foreach (var wishes in board.SlotConfigs.Select(slot => slot.wishList_v2).Where(text => text != ""))
                Pool(wishes, owner);
            Rewards(board.DailyMilestone.Concat(board.TotalMilestone).SelectMany(milestone => milestone.Rewards).Concat(board.eventPackInfo.SelectMany(pack => pack.rewards)), owner);
        }
    }

    private void FortuneTree()
    {
        var board = GameJson.Read<FireBase_MetaEvent_RoadGift_Value>(GameInformation.instance.MiniFortuneTreeConfig.GetSeasonTreeConfig(1));
        foreach (var (tree, number) in board.PathConfig.Select((tree, i) => (tree, i + 1)))
        {
            string owner = $"fortune tree {number}";
            // The first entry is the root. A node counts as reached once an entry before it leads
            // there, so the list must name parents before children: with 1 to 2 and 2 to 3, the
            // order 1, 3, 2 reports node 3.
            var reached = new HashSet<int> { tree[0].node };
            foreach (var fruit in tree)
            {
                Expect(reached.Contains(fruit.node), $"{owner} has no way to node {fruit.node}");
                // Being marked as the end, standing last and leading nowhere must agree. A node in
                // the middle without a next node is reported even if it is not marked.
                Expect(fruit.isEnd == (fruit == tree[^1]) && fruit.isEnd == (fruit.nextNode.Count == 0), $"{owner} must end with its last node and no other, see {fruit.node}");
                Expect(fruit.nextNode.TrueForAll(next => tree.Exists(other => other.node == next)), $"node {fruit.node} of {owner} leads to one that does not exist");
                // A price that converts to null compares as unequal and is reported too.
                Expect(DataHelper.Convert(fruit.price)?.Count == RewardPool.Parse(fruit.randomPools).Count, $"node {fruit.node} of {owner} needs one price for each entry of its pool");
                Pool(fruit.randomPools, owner);
                // Comes after the check, so that a node cannot reach itself, and also runs for a
                // node that was not reached: only the start of a loose branch is reported, not all
                // that follows it.
                reached.UnionWith(fruit.nextNode);
            }
        }
        Rewards(board.eventPackInfo.levels.SelectMany(level => level.rewards), "the fortune tree");
        Expect(board.exchangeShop.GenerateListFeaturedItemData() != null, "the fortune tree has a broken shop");
    }

    /// <summary>
    /// Turns the text of a pool into rewards, so that what can be drawn meets the same rule as what
    /// is given outright.
    /// </summary>
    private void Pool(string text, string owner) => Rewards(RewardPool.Parse(text).SelectMany(row => RewardPool.ToRewards(row, null, 0, givesShips: true)), owner);

    private void Rewards(IEnumerable<WSRewardData> rewards, string owner)
    {
        // Only items are looked into, since && binds tighter than ||; other types of reward pass.
        // An item needs a quantity above 0 and a row in the catalogue, and either lack brings the
        // same sentence.
        foreach (var reward in rewards)
            Expect(reward.type != WSRewardData.RewardType.item || reward.item.quantity > 0 && DOListItem.Instance.GetItemInfo(reward.item.infoId) != null, $"{owner} gives {reward}, which does not exist");
    }

    /// <summary>
    /// The terms are put together from the names of the enum values, so renaming a target or type,
    /// or using a new pair of them, calls for matching texts.
    /// </summary>
    private void Effect(IBonusEffectInfo effect, string owner)
    {
        Text($"BonusEffectInfo/Type_{effect.myType}", owner);
        Text($"BonusEffectInfo/Bonus_{effect.myTarget}_{effect.myType}_Description", owner);
        Expect(effect.Avatar != null, $"{owner} has an effect without a picture, {effect.myTarget} {effect.myType}");
    }

    private void Enemies()
    {
        foreach (var monster in GameInformation.instance.monsterInfos.monsterInfos)
            Expect(Assets.Exists<Picture>(monster.avatarPath), $"{monster.monsterType} has no picture \"{monster.avatarPath}\"");
    }

    /// <summary>
    /// A term that is missing and one whose text is empty give the same problem; Get is only asked
    /// when the term exists.
    /// </summary>
    private void Text(string term, string owner) => Expect(Terms.Has(term) && Terms.Get(term) != "", $"{owner} has no text \"{term}\"");

    /// <summary>
    /// Notes the problem and lets the run go on. Callers build the sentence before the call, even
    /// when the check holds, so it must not read through a value that the check allows to be null.
    /// </summary>
    private void Expect(bool isRight, string problem)
    {
        if (!isRight)
            problems.Add(problem);
    }
}
