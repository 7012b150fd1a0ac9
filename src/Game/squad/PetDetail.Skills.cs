namespace Cindertide.Game;

// A drone learns a skill with every star. Skills are raised and exchanged by feeding it drones of its own kind, or skill food.
public partial class PetDetail
{
    /// <summary>Fewer make no choice.</summary>
    public const int SmallestPool = 5;

    /// <summary>What the drone could still learn.</summary>
    public List<IPassiveSkillInfo.Type> SkillsToLearn() => [.. (myInfo?.poolSkill ?? []).Except(passiveSkills.Select(skill => skill.myType))];

    /// <summary>Whom it can be given for its skills: its own kind, and food for skills.</summary>
    public bool LearnsFrom(PetDetail other) => other != this && (other.petType == petType || other.petType == IPetInfo.PetType.PetFoodSkill);

    /// <summary>Somebody who can be given is there, and the gold.</summary>
    public bool CanUpgradeNow(PassiveSkillDetail skill) => !skill.IsMaxLevel() && DataManager.Instance.playerData.gold >= PetData.GoldNeedToUpgradePassiveSkill(skill.level)
        && DataManager.Instance.petData.listPetDetail.Exists(other => LearnsFrom(other) && other.IsFree);

    public void AddNewPassiveSkill(PassiveSkillDetail skill)
    {
        skill.ForcedUnlock();
        skill.myIndex = passiveSkills.Count;
        passiveSkills.Add(skill);
        IsDirty = true;
    }

    public void CheckUpgradePassiveSkill(PassiveSkillDetail? passiveSkillDetail, List<PetDetail> listPetSacrifice, Action<UpgradePassiveSkillPetResult> result)
    {
        var answer = new UpgradePassiveSkillPetResult { newLevel = -1 };
        if (passiveSkills.Count == 0)
            answer.status = UpgradePassiveSkillPetResult.Status.PassiveSkillIsNull;
        else if (!passiveSkills.Contains(passiveSkillDetail!))
            answer.status = UpgradePassiveSkillPetResult.Status.IndexSkillIsWrong;
        else if (!passiveSkillDetail!.unLocked)
            answer.status = UpgradePassiveSkillPetResult.Status.IndexSkillIsNotUnlocked;
        else if (passiveSkillDetail.IsMaxLevel() || PetData.GoldNeedToUpgradePassiveSkill(passiveSkillDetail.level) < 0)
            answer.Init(UpgradePassiveSkillPetResult.Status.IndexSkillIsMax, passiveSkillDetail.level, null);
        else
            answer.Init(StatusToUpgrade(passiveSkillDetail, listPetSacrifice), passiveSkillDetail.level + 1, null);
        result?.Invoke(answer);
    }

    public void UpgradePassiveSkill(PassiveSkillDetail? passiveSkillDetail, List<PetDetail> listPetSacrifice, Action<UpgradePassiveSkillPetResult>? result)
    {
        var food = FreeAmong(listPetSacrifice);
        IsDirty = true;
        CalculateDps.Record();
        WebserviceHelper.Instance.UpgradePassiveSkillPet(id, passiveSkillDetail!.myIndex, Ids(food), (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                passiveSkillDetail.level = reply.level;
                DataManager.Instance.playerData.Gold = reply.gold;
                if (passiveSkills.TrueForAll(skill => skill.IsMaxLevel()))
                    DataManager.Instance.achievementData.AddValueToAchievement(AchievementValueType.PetMaxSkill, 1);
                food.ForEach(DataManager.Instance.petData.RemovePet);
                DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.UpgradeSkillPet, 1);
                ApplicationManager.enableSave = true;
            }
            result?.Invoke(new()
            {
                status = isSuccess ? UpgradePassiveSkillPetResult.Status.Successful : UpgradePassiveSkillPetResult.Status.ErrorFromServer,
                newLevel = passiveSkillDetail.level,
                error = error,
            });
            CalculateDps.CheckUpdate(false, true);
        });
    }

    /// <summary>The indexes are places in <see cref="passiveSkills"/>; the other skills are kept, which has its price.</summary>
    public void CheckRerollPassiveSkill(List<int> passiveSkillIndexNeedToReroll, List<PetDetail> listPetSacrifice, Action<RerollPassiveSkillPetResult> result) =>
        result?.Invoke(new() { status = StatusToReroll(passiveSkillIndexNeedToReroll, listPetSacrifice) });

    /// <summary>The service draws them.</summary>
    public void RerollPassiveSkill(List<int> passiveSkillIndexNeedToReroll, List<PetDetail> listPetSacrifice, Action<RerollPassiveSkillPetResult>? result)
    {
        var food = FreeAmong(listPetSacrifice);
        WebserviceHelper.Instance.RerollPassiveSkillPet(this, passiveSkillIndexNeedToReroll, Ids(food), (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
                TakeNewSkills(passiveSkillIndexNeedToReroll, food, reply.listPassiveSkillAfterRerolling, reply.diamond);
            result?.Invoke(new() { status = isSuccess ? RerollPassiveSkillPetResult.Status.Successful : RerollPassiveSkillPetResult.Status.ErrorFromServer, error = error });
        });
    }

    /// <summary>For those at the given places; none of them is one that the drone has. Where fewer others are left than are given up, the rest stays as it is.</summary>
    internal List<IPassiveSkillInfo.Type> DrawNewSkills(List<int> givenUp)
    {
        var others = UtilitiesForWebserviceOffline.Draw(SkillsToLearn(), givenUp.Count, null);
        var places = UtilitiesForWebserviceOffline.Draw(givenUp, others.Count, null);
        return givenUp.ConvertAll(place => places.IndexOf(place) is >= 0 and var i ? others[i] : passiveSkills[place].myType);
    }

    /// <param name="drawn">In the order of the places.</param>
    /// <param name="diamonds">That the player has left.</param>
    private void TakeNewSkills(List<int> places, List<PetDetail> food, List<IPassiveSkillInfo.Type> drawn, int diamonds)
    {
        var player = DataManager.Instance.playerData;
        int price = player.diamond - diamonds;
        IsDirty = true;
        CalculateDps.Record();
        player.Diamond = diamonds;
        food.ForEach(DataManager.Instance.petData.RemovePet);
        foreach (var (place, type) in places.Zip(drawn).Where(pair => passiveSkills[pair.First].myType != pair.Second))
            passiveSkills[place].Reroll(type);
        TallyHiveController.Instance.LogResourcesSpend("diamond", "currency", price, "null", "drone_details", "null", "reroll_skill_drone");
        ApplicationManager.LogSpendDiamond("reroll_skill_drone", price);
        ApplicationManager.enableSave = true;
        CalculateDps.CheckUpdate(false, true);
    }

    /// <summary>As many skills as stars.</summary>
    internal void LearnMissingSkills()
    {
        if (IsFood || myInfo?.poolSkill is not { Count: >= SmallestPool })
            return;
        foreach (var type in UtilitiesForWebserviceOffline.Draw(SkillsToLearn(), levelEvolution - passiveSkills.Count, null))
            Learn(type);
    }

    private PassiveSkillDetail Learn(IPassiveSkillInfo.Type type)
    {
        var skill = new PassiveSkillDetail(id, new WSPassiveSkillDetail { type = type, level = 1 }, passiveSkills.Count);
        passiveSkills.Add(skill);
        return skill;
    }

    private UpgradePassiveSkillPetResult.Status StatusToUpgrade(PassiveSkillDetail skill, List<PetDetail> food)
    {
        if (food?.Count != PetData.PetsSacrificeNeedToUpgradePassiveSkill())
            return UpgradePassiveSkillPetResult.Status.NotEnoughPetSacrifice;
        if (DataManager.Instance.playerData.gold < PetData.GoldNeedToUpgradePassiveSkill(skill.level))
            return UpgradePassiveSkillPetResult.Status.NotEnoughGold;
        return StatusOfFood(food, UpgradePassiveSkillPetResult.Status.PetSacrificeIsBeingLocked, UpgradePassiveSkillPetResult.Status.PetSacrificeIsBeingEquipped,
            UpgradePassiveSkillPetResult.Status.PetSacrificeIsNotSameType, UpgradePassiveSkillPetResult.Status.Successful);
    }

    private RerollPassiveSkillPetResult.Status StatusToReroll(List<int> indexes, List<PetDetail> food)
    {
        if (passiveSkills.Count == 0)
            return RerollPassiveSkillPetResult.Status.PassiveSkillIsNull;
        if (indexes is not { Count: > 0 } || indexes.Distinct().Count() < indexes.Count || indexes.Exists(index => index < 0 || index >= passiveSkills.Count))
            return RerollPassiveSkillPetResult.Status.IndexSkillIsWrong;
        if (food == null || food.Count < PetData.PetsSacrificeNeedToRerollPassiveSkill())
            return RerollPassiveSkillPetResult.Status.NotEnoughPetSacrifice;
        int price = PetData.DiamondNeedToRerollPassiveSkill(passiveSkills.Count - indexes.Count);
        if (price < 0 || SkillsToLearn().Count == 0)
            return RerollPassiveSkillPetResult.Status.IndexSkillIsWrong;
        if (DataManager.Instance.playerData.diamond < price)
            return RerollPassiveSkillPetResult.Status.NotEnoughDiamond;
        return StatusOfFood(food, RerollPassiveSkillPetResult.Status.PetSacrificeIsBeingLocked, RerollPassiveSkillPetResult.Status.PetSacrificeIsBeingEquipped,
            RerollPassiveSkillPetResult.Status.PetSacrificeIsNotSameType, RerollPassiveSkillPetResult.Status.Successful);
    }

    /// <summary>The first drone that cannot be fed to this one's skills decides.</summary>
    private T StatusOfFood<T>(List<PetDetail> food, T locked, T equipped, T otherKind, T fine)
    {
        foreach (var drone in food)
        {
            if (drone.isLocked)
                return locked;
            if (DataManager.Instance.petData.IsEquipped(drone))
                return equipped;
            if (!LearnsFrom(drone))
                return otherKind;
        }
        return fine;
    }
}
