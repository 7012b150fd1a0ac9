namespace Cindertide.Game;

/// <summary>The bag or the hangar, what can be done when nothing more fits in, and the words for it.</summary>
/// <param name="Title">A term, as the reason.</param>
/// <param name="Things">Pieces or drones that may go, the weakest first.</param>
/// <param name="IsDear">It was found weaker than it is, or the ship wants it: nobody gives it away without a thought.</param>
/// <param name="Free">Places; below 0 when there is more than fits in.</param>
/// <param name="Question">A term that takes the price of more room.</param>
/// <param name="Limit">A term for who has all the room there is.</param>
public sealed record FullStore(
    string Title, string Reason, Func<List<object>> Things, Predicate<object> IsDear, Func<List<object>, Deal> Sale, Func<Deal> MoreRoom, Func<int> Free, string Question, string Limit)
{
    private static DataManager Save => DataManager.Instance;

    public static FullStore Bag => new(
        "Gear/Full", "Error/FullEquipmentSlot",
        () =>
        {
            var wearers = Save.mountData.Wearers();
            return [.. Save.inventoryData.equipments.FindAll(piece => !wearers.ContainsKey(piece.id)).In(GearOrder.WeakestFirst)];
        },
        piece => piece is EquipmentItemData { level: > 0 }, pieces => EquipmentItemData.SaleOf([.. pieces.Cast<EquipmentItemData>()]), () => Save.inventoryData.MoreRoom, () => Save.inventoryData.totalEquipmentSlotsEmpty,
        "MountPetDetail/DialogueExpandEquipmentList", "Error/EquipmentSlotReachedLimit");

    /// <summary>Food comes last: it is worth more as that.</summary>
    public static FullStore Hangar => new(
        "MountPetDetail/Full", "Error/FullPetSlot",
        () => [.. Save.petData.listPetDetail.Where(drone => drone.IsFree).OrderBy(drone => drone.IsFood).ThenBy(drone => drone.levelEvolution).ThenBy(drone => drone.level)],
        drone => drone is PetDetail own && (own.IsRaised || ShipPartners.Needs(own)), drones => PetDetail.SaleOf([.. drones.Cast<PetDetail>()]), () => Save.petData.MoreRoom, () => Save.petData.totalPetSlotsEmpty,
        "MountPetDetail/DialogueExpandPetList", "Error/PetSlotReachedLimit");
}
