namespace Cindertide.Game;

// Levels by experience, stars by sacrifice. Screens ask with Check, show what would come of it, and then act.
public partial class PetDetail
{
    /// <summary>
    /// From a battle. What is left at the last level, or where more stars are needed, is lost. Whoever compares the squad's power later has
    /// recorded it, for all who learn.
    /// </summary>
    public void AddExp(int expBonus, Action? onExpUp = null, Action? onLevelUp = null, Action? onCanEvolve = null, bool ignoreCheckUpdateDPS = false)
    {
        if (!ignoreCheckUpdateDPS)
            CalculateDps.Record();
        var (newLevel, newExp, lost) = Feed(expBonus);
        while (level < newLevel)
        {
            level++;
            exp = 0;
            onLevelUp?.Invoke();
        }
        if (lost > 0)
        {
            if (!PetData.IsMaxLevel(level))
                onCanEvolve?.Invoke();
        }
        else if (newExp > exp)
        {
            exp = newExp;
            onExpUp?.Invoke();
        }
        IsDirty = true;
        CalculateDps.ignoreCheckUpdate = ignoreCheckUpdateDPS;
        CalculateDps.CheckUpdate(false, true);
    }

    /// <summary>What it brings the drone that eats it.</summary>
    public int ExpAsFood => PetData.TotalExpEarned(level, exp) is var earned && petType == IPetInfo.PetType.PetFoodExp ? earned : (1000 << levelEvolution) + earned / 2;

    /// <summary>What the drones are worth as food.</summary>
    public int CalculateExpLeveling(List<PetDetail> listPetSacrifice)
    {
        int food = (listPetSacrifice ?? []).Sum(pet => pet.ExpAsFood);
        return food + (int)(food * PercentEventData.PercentOf(IEventData.Type.MetaEvent_09) / 100);
    }

    public void CheckLeveling(List<PetDetail> listPetSacrifice, Action<LevelingPetResult> result)
    {
        var answer = new LevelingPetResult { newLevel = level, newExp = exp };
        if (listPetSacrifice is not { Count: > 0 })
            answer.status = LevelingPetResult.Status.NotEnoughPetSacrifice;
        else if (PetData.CanEvolve(levelEvolution, level))
            answer.status = LevelingPetResult.Status.CanEvolve;
        else if (PetData.IsMaxLevel(level))
            answer.status = LevelingPetResult.Status.MaxLevel;
        else
        {
            int food = CalculateExpLeveling(listPetSacrifice);
            (answer.newLevel, answer.newExp, _) = Feed(food);
            answer.goldNeedToLeveling = food / 10;
            answer.status = DataManager.Instance.playerData.gold < answer.goldNeedToLeveling
                ? LevelingPetResult.Status.NotEnoughGold
                : LevelingPetResult.Status.Successful;
        }
        result?.Invoke(answer);
    }

    public void Leveling(List<PetDetail> listPetSacrifice, Action<LevelingPetResult.Status, WSError?>? result)
    {
        CalculateDps.Record();
        var food = FreeAmong(listPetSacrifice);
        IsDirty = true;
        WebserviceHelper.Instance.LevelingPet(id, Ids(food), (isSuccess, error, reply) =>
        {
            if (!isSuccess || reply == null)
            {
                result?.Invoke(LevelingPetResult.Status.ErrorFromServer, error);
                return;
            }
            int gained = reply.level - level;
            level = reply.level;
            exp = reply.exp;
            DataManager.Instance.playerData.Gold = reply.gold;
            food.ForEach(DataManager.Instance.petData.RemovePet);
            var missions = DataManager.Instance.missionData;
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.FeedPet, food.Count);
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.LevelUpPet, gained);
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.LevelUpPetBySacrifice, 1);
            if (level == 30)
                missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.Pet30Level, 1);
            result?.Invoke(LevelingPetResult.Status.Successful, null);
            DataManager.Save(true, false);
            CalculateDps.CheckUpdate(false, true);
        });
    }

    /// <summary>There are enough drones to evolve with, be they locked or in use.</summary>
    public bool CanEvolve() => isSummoned && !IsFood && !PetData.IsMaxLevel(level) && level == 10 * levelEvolution
        && (DataManager.Instance.petData.listPetDetail is not { } owned || owned.Count(pet => pet.uId != uId && pet.levelEvolution == levelEvolution) >= levelEvolution);

    public void CheckEvolve(List<PetDetail> listPetSacrifice, Action<EvolvePetResult> result)
    {
        bool isComplete = PetData.IsMaxLevelEvolution(levelEvolution);
        result?.Invoke(new()
        {
            status = isComplete ? EvolvePetResult.Status.CanNotEvolve : StatusToEvolve(listPetSacrifice),
            newLevel = isComplete ? level : 1,
            newLevelEvolution = isComplete ? levelEvolution : levelEvolution + 1,
            newLevelCap = isComplete ? levelCap : LevelCapAt(levelEvolution + 1),
        });
    }

    /// <summary>The calling screen sees to it that the save is written.</summary>
    public void Evolve(List<PetDetail> listPetSacrifice, Action<EvolvePetResult>? result)
    {
        CalculateDps.Record();
        var food = FreeAmong(listPetSacrifice);
        WebserviceHelper.Instance.EvolvePet(id, Ids(food), (isSuccess, error, reply) =>
        {
            var answer = new EvolvePetResult { status = EvolvePetResult.Status.ErrorFromServer, error = error };
            if (isSuccess && reply != null)
            {
                answer.status = EvolvePetResult.Status.Successful;
                levelEvolution = reply.levelEvolution;
                level = reply.level;
                exp = 0;
                if (levelEvolution == 5)
                    DataManager.Instance.achievementData.AddValueToAchievement(AchievementValueType.Pet5Stars, 1);
                DataManager.Instance.playerData.Gold = reply.gold;
                answer.listPassiveSkillUnlocked = reply.newPassiveSkill == null ? [] : [Learn(reply.newPassiveSkill.type)];
                food.ForEach(DataManager.Instance.petData.RemovePet);
                DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.EvolvePet, 1);
                DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.AssembleOrEvolvePet, 1);
            }
            answer.newLevel = level;
            answer.newLevelEvolution = levelEvolution;
            answer.newLevelCap = levelCap;
            result?.Invoke(answer);
            // It begins at level 1 again, as its page has said: no red number follows the new star.
            CalculateDps.CheckUpdate(false, showToast: false);
        });
    }

    private static List<string> Ids(List<PetDetail> pets) => pets.ConvertAll(pet => pet.id);

    /// <summary>Nobody can eat itself, a drone twice, one that is locked or flies in the squad.</summary>
    private List<PetDetail> FreeAmong(List<PetDetail> pets)
    {
        var data = DataManager.Instance.petData;
        return [.. (pets ?? []).Distinct().Where(pet => pet != null && pet != this && pet.IsFree && data.listPetDetail.Contains(pet))];
    }

    private EvolvePetResult.Status StatusToEvolve(List<PetDetail> food)
    {
        if (!PetData.CanEvolve(levelEvolution, level))
            return EvolvePetResult.Status.CanNotEvolve;
        if (food?.Count != PetData.PetsSacrificeNeedToEvolve(levelEvolution))
            return EvolvePetResult.Status.NotEnoughPetSacrifice;
        if (DataManager.Instance.playerData.gold < goldNeedToEvolve)
            return EvolvePetResult.Status.NotEnoughGold;
        foreach (var pet in food)
        {
            if (pet.isLocked)
                return EvolvePetResult.Status.PetSacrificeIsBeingLocked;
            if (DataManager.Instance.petData.IsEquipped(pet))
                return EvolvePetResult.Status.PetSacrificeIsBeingEquipped;
            if (pet.levelEvolution != levelEvolution)
                return EvolvePetResult.Status.PetSacrificeIsNotEqualLevelEvolution;
        }
        return EvolvePetResult.Status.Successful;
    }

    /// <summary>Where so much experience leads, and how much of it finds no use.</summary>
    private (int Level, int Exp, int Lost) Feed(int gained)
    {
        int newLevel = level, newExp = exp;
        while (gained > 0 && !PetData.IsMaxLevel(newLevel) && !PetData.CanEvolve(levelEvolution, newLevel))
        {
            int missing = PetData.ExpNeedToUpLevel(newLevel) - newExp;
            if (gained < missing)
                return (newLevel, newExp + gained, 0);
            gained -= missing;
            newLevel++;
            newExp = 0;
        }
        return (newLevel, newExp, gained);
    }
}
