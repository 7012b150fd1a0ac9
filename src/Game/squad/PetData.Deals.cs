namespace Cindertide.Game;

// Room for more drones, step by step.
public partial class PetData : IDeals
{
    public Deal MoreRoom => new("buy_slot_drone")
    {
        Price = basicSlotPetInfo.priceInfoNeedToExtend.Things(),
        Changes = [new("MountPetDetail/Glimmerkin Slot Expansion", () => countTimeExtendSlotPet, countTimeExtendSlotPet + 1)],
        Left = () => petSlotHasExtendedMax ? 0 : 1,
        Mark = () => ExtendPetSlot(null),
        IsPaidByMark = true,
    };

    static IEnumerable<Deal> IDeals.All() => [DataManager.Instance.petData.MoreRoom];
}
