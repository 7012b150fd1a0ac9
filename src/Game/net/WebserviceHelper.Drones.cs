namespace Cindertide.Game;

// Operations on drones. They work out the reply; the drones' own records put it in force.
public partial class WebserviceHelper
{
    private static PetData Drones => DataManager.Instance.petData;

    private static PlayerData Player => DataManager.Instance.playerData;

    /// <summary>Position 0 is the left one.</summary>
    public void EquipPet(string petId, int pos, ServiceAnswer<WSBaseDataResponse> onFinished)
    {
        onFinished?.Invoke(true, null, null);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnEquipDrone);
    }

    public void UnEquipPet(string petId, int pos, ServiceAnswer<WSBaseDataResponse> onFinished) => EquipPet(petId, pos, onFinished);

    /// <summary>Locks it, or sets it free.</summary>
    public void LockPet(string petId, ServiceAnswer<WSLockPet> onFinished)
    {
        if (Drones.GetPetDetail(petId) is not { } pet)
            return;
        onFinished?.Invoke(true, null, new() { isLocked = !pet.isLocked });
        ApplicationManager.enableSave = true;
    }

    public void GetGlimmerDex(ServiceAnswer<WSGetGlimmerDexResponse> onFinished) =>
        onFinished?.Invoke(true, null, new() { glimmerdex = DataManager.Instance.glimmerdexData.myGlimmerdex });

    /// <summary>Makes a drone from shards. The caller takes it in and pays.</summary>
    public void SummonPet(IPetInfo.PetType petType, ServiceAnswer<WSSummonPet> onFinished)
    {
        DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.AssembleOrEvolvePet, 1);
        onFinished?.Invoke(true, null, SummonPetInstantly(petType));
    }

    public WSSummonPet SummonPetInstantly(IPetInfo.PetType petType) =>
        new() { pet = UtilitiesForWebserviceOffline.CreateNewPetDetail(petType, petType == IPetInfo.PetType.PetFoodSkill ? 5 : -1, null) };

    public void ExtendPetSlot(ServiceAnswer<WSExtendPetSlot> onFinished)
    {
        var (slots, gold, diamond) = BuySlots(GameInformation.instance.extendSlotPetInfo, ref Drones.countTimeExtendSlotPet, "buy_slot_drone");
        onFinished?.Invoke(true, null, new() { basicSlotPetInfo = slots, gold = gold, diamond = diamond });
        ApplicationManager.enableSave = true;
    }

    public void LevelingPet(string petId, List<string> listIdPetSacrifice, ServiceAnswer<WSLevelingPetResponse> onFinished)
    {
        Drones.GetPetDetail(petId)?.CheckLeveling(Find(listIdPetSacrifice), result =>
        {
            if (result.status != LevelingPetResult.Status.Successful)
            {
                onFinished?.Invoke(false, new((int)result.status), null);
                return;
            }
            onFinished?.Invoke(true, null, new() { level = result.newLevel, exp = result.newExp, gold = Player.gold - result.goldNeedToLeveling });
            LogSpent("gold", result.goldNeedToLeveling, "level_up_drone");
        });
    }

    /// <summary>Every star brings a skill that the drone does not have.</summary>
    public void EvolvePet(string petId, List<string> listIdPetSacrifice, ServiceAnswer<WSEvolvePetResponse> onFinished)
    {
        var pet = Drones.GetPetDetail(petId);
        pet?.CheckEvolve(Find(listIdPetSacrifice), result =>
        {
            if (result.status != EvolvePetResult.Status.Successful)
            {
                onFinished?.Invoke(false, new((int)result.status), null);
                return;
            }
            int price = pet.goldNeedToEvolve;
            onFinished?.Invoke(true, null, new()
            {
                level = result.newLevel,
                levelEvolution = result.newLevelEvolution,
                gold = Player.gold - price,
                newPassiveSkill = UtilitiesForWebserviceOffline.Draw(pet.SkillsToLearn(), 1, null) is [var type] ? new() { type = type, level = 1 } : null,
            });
            LogSpent("gold", price, "evolve_drone");
        });
    }

    public void UpgradePassiveSkillPet(string petId, int indexSkill, List<string> listIdPetSacrifice, ServiceAnswer<WSUpgradePassiveSkillPetResponse> onFinished)
    {
        var pet = Drones.GetPetDetail(petId);
        if (pet?.passiveSkills.Find(skill => skill.myIndex == indexSkill) is not { } skill)
            return;
        pet.CheckUpgradePassiveSkill(skill, Find(listIdPetSacrifice), result =>
        {
            if (result.status != UpgradePassiveSkillPetResult.Status.Successful)
            {
                onFinished?.Invoke(false, new((int)result.status), null);
                return;
            }
            int price = PetData.GoldNeedToUpgradePassiveSkill(skill.level);
            onFinished?.Invoke(true, null, new() { level = result.newLevel, gold = Player.gold - price });
            LogSpent("gold", price, "upgrade_skill_drone");
        });
    }

    /// <summary>Asks for new skills in place of those at the given places. It is the one step of a drone's growth that the service decides; the caller takes it in and pays.</summary>
    public ServiceCall RerollPassiveSkillPet(PetDetail petDetail, List<int> passiveSkillIndexNeedToReroll, List<string> listIdPetSacrifice,
        ServiceAnswer<WSRerollPassiveSkillPetResponse> onFinished)
    {
        List<KeyValuePair<string, string>> form = [new("petId", petDetail.id)];
        if (listIdPetSacrifice is { Count: > 0 })
            form.Add(new("foods", GameJson.Write(listIdPetSacrifice)));
        if (passiveSkillIndexNeedToReroll is { Count: > 0 })
            form.Add(new("passiveSkillIndexNeedToReroll", GameJson.Write(passiveSkillIndexNeedToReroll)));
        return PostWS($"{serviceBaseURL}/glimmerkin/reroll", form, onFinished, enableRetry: true, handleDefaultError: true);
    }

    private static List<PetDetail> Find(List<string> ids) => [.. (ids ?? []).Select(Drones.GetPetDetail).OfType<PetDetail>()];

    private static void LogSpent(string currency, int amount, string reason, string placement = "drone_details") =>
        TallyHiveController.Instance.LogResourcesSpend(currency, "currency", amount, "null", placement, "null", reason);

    /// <summary>One more step of a storage, paid in the currency that its price names.</summary>
    private static (BasicSlotInfo Slots, int Gold, int Diamond) BuySlots(List<BasicSlotInfo> steps, ref int count, string source)
    {
        var price = steps[Math.Clamp(count, 0, steps.Count - 1)].priceInfoNeedToExtend;
        bool isGold = price.currency == PriceInfo.Currency.gold;
        count = Math.Min(count + 1, steps.Count - 1);
        var slots = new BasicSlotInfo();
        slots.Init(steps[count]);
        LogSpent(isGold ? "gold" : "diamond", price.price, source, "storage");
        if (!isGold)
            ApplicationManager.LogSpendDiamond(source, price.price);
        return (slots, Player.gold - (isGold ? price.price : 0), Player.diamond - (isGold ? 0 : price.price));
    }
}
