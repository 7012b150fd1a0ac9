/*
 * Keeps which drone flies on the left and which on the right. Each side has a saved id, a detail
 * looked up from it on demand, and a flag that says the detail is only lent. Equipping and
 * unequipping ask the server first, and Finish then applies the change; the property setters and
 * the fake service apply it directly through Fly. Both ways end in Put, which writes id and detail
 * together. Lending changes only detail and flag, so ResetTempPet can bring the squad back from
 * the ids.
 */
namespace Cindertide.Game;

// The two drones that fly with the ship.
public partial class PetData
{
    private const string NoPet = "-1";

    public PetDetail? currentPetOnLeftDetail
    {
        // While the side is lent the held detail is returned even if it is null; a lookup would
        // put the squad's own drone into a place lent as empty.
        get => isLeftLent || petOnLeftId == NoPet ? _currentPetOnLeftDetail : _currentPetOnLeftDetail ??= GetPetDetail(petOnLeftId);
        set => Fly(value, isLeft: true);
    }

    public PetDetail? currentPetOnRightDetail
    {
        get => isRightLent || petOnRightId == NoPet ? _currentPetOnRightDetail : _currentPetOnRightDetail ??= GetPetDetail(petOnRightId);
        set => Fly(value, isLeft: false);
    }

    /// <summary>
    /// Compares the saved ids, so a lent drone does not count as equipped, while the one it covers
    /// still does.
    /// </summary>
    public bool IsEquipped(PetDetail pet) => pet.id == petOnLeftId || pet.id == petOnRightId;

    /// <summary>The best first, food last.</summary>
    public IEnumerable<PetDetail> IdleDrones => listPetDetail.Where(drone => !IsEquipped(drone)).In(DroneOrder.BestFirst);

    /// <summary>Null while both sides are taken, or when nobody is left.</summary>
    public PetDetail? DroneForEmptySide => currentPetOnLeftDetail == null || currentPetOnRightDetail == null ? IdleDrones.FirstOrDefault(drone => !drone.IsFood && !drone.IsAway) : null;

    /// <summary>On an empty side, or in place of a weaker one.</summary>
    public bool MakesStronger(PetDetail drone) =>
        new[] { currentPetOnLeftDetail, currentPetOnRightDetail }.Any(flying => flying == null || CalculateDps.GetDps(flying) < CalculateDps.GetDps(drone));

    /// <summary>Food is never put into the squad. With isFakeService the player is not asked to wait for anything.</summary>
    public void SetPetOnLeftSlot(PetDetail petDetail, Action? onEquipPetSuccessfully = null, bool isFakeService = false) =>
        Equip(petDetail, true, onEquipPetSuccessfully, isFakeService);

    public void SetPetOnRightSlot(PetDetail petDetail, Action? onEquipPetSuccessfully = null, bool isFakeService = false) =>
        Equip(petDetail, false, onEquipPetSuccessfully, isFakeService);

    public void SetUnEquipPetOnLeft(Action? onUnEquipPetSuccessfully = null) => UnEquip(true, onUnEquipPetSuccessfully);

    public void SetUnEquipPetOnRight(Action? onUnEquipPetSuccessfully = null) => UnEquip(false, onUnEquipPetSuccessfully);

    /// <summary>Lends a drone to a demo battle, or an empty place; the squad itself stays as it is.</summary>
    public void SetTempPet(PetDetail? petDetail, bool isLeft)
    {
        if (isLeft)
            (_currentPetOnLeftDetail, isLeftLent) = (petDetail, true);
        else
            (_currentPetOnRightDetail, isRightLent) = (petDetail, true);
    }

    public void ResetTempPet()
    {
        // With the details cleared, the next read of each side looks its drone up by id again.
        _currentPetOnLeftDetail = _currentPetOnRightDetail = null;
        isLeftLent = isRightLent = false;
    }

    /// <summary>
    /// The recording sits here and not in Put, so that Finish can move two drones within one Record
    /// and CheckUpdate pair.
    /// </summary>
    private void Fly(PetDetail? pet, bool isLeft)
    {
        CalculateDps.Record();
        Put(pet, isLeft);
        CalculateDps.CheckUpdate(false, true);
    }

    private void Put(PetDetail? pet, bool isLeft)
    {
        if (isLeft)
            (_currentPetOnLeftDetail, petOnLeftId) = (pet, pet?.id ?? NoPet);
        else
            (_currentPetOnRightDetail, petOnRightId) = (pet, pet?.id ?? NoPet);
        IsDirty = true;
        if (pet == null)
            return;
        pet.isNew = false;
        // One entry per drone type; an entry that exists stays as it is.
        if (!ListTrackingNewDrones.Exists(tracked => tracked.type == pet.petType))
            ListTrackingNewDrones.Add(new(pet.petType, false));
    }

    private void Equip(PetDetail pet, bool isLeft, Action? onDone, bool isFakeService)
    {
        if (isFakeService)
        {
            Fly(pet, isLeft);
            onDone?.Invoke();
            return;
        }
        // Food ends here without a request, and onDone is not run.
        if (pet.IsFood)
            return;
        WebserviceHelper.Instance.EquipPet(pet.id, isLeft ? 0 : 1, (isSuccess, error, _) => Finish(isSuccess, error, isLeft, pet, onDone));
    }

    private void UnEquip(bool isLeft, Action? onDone)
    {
        // An empty side has nothing to take off, so neither the request nor onDone follows.
        var pet = isLeft ? currentPetOnLeftDetail : currentPetOnRightDetail;
        if (pet == null)
            return;
        WebserviceHelper.Instance.UnEquipPet(pet.id, isLeft ? 0 : 1, (isSuccess, error, _) => Finish(isSuccess, error, isLeft, null, onDone));
    }

    private void Finish(bool isSuccess, WSError? error, bool isLeft, PetDetail? pet, Action? onDone)
    {
        // After a refusal the squad stays as it was and onDone is not run.
        if (!isSuccess)
        {
            WebserviceHelper.TellRefusal(error);
            return;
        }
        CalculateDps.Record();
        // A drone that flies on the other side changes places.
        var (here, there) = isLeft ? (currentPetOnLeftDetail, currentPetOnRightDetail) : (currentPetOnRightDetail, currentPetOnLeftDetail);
        // Both sides were read before the first Put, which would overwrite one of them. With A on
        // the left and B on the right, equipping B on the left puts A on the right and then B on
        // the left. If the left was empty, the right becomes empty.
        if (pet != null && there == pet)
            Put(here, !isLeft);
        Put(pet, isLeft);
        CalculateDps.CheckUpdate(false, true);
        // A null pet means unequipping, which does not count for the mission.
        if (pet != null)
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.EquipPet, 1);
        onDone?.Invoke();
        ApplicationManager.enableSave = true;
    }
}
