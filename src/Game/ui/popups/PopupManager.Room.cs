using Cindertide.Engine;

namespace Cindertide.Game;

// What no longer fits in never ends the player's way.
public partial class PopupManager
{
    /// <summary>Lets the player sell, use up or make room until one more piece or drone fits in.</summary>
    /// <param name="answer">Told once whether there is room now.</param>
    public PopupMakeRoom? MakeRoom(WSRewardData.RewardType kind, Action<bool> answer)
    {
        bool isGear = kind == WSRewardData.RewardType.equipment;
        return Open<PopupMakeRoom>("popups/make-room", popup => popup.Init(StoreOf(kind), isGear ? FeedGear : FeedDrones, answer), otherwise: () => answer(false));
    }

    /// <summary>Goes on at once where one more piece or drone fits in, else when the player has made room for it.</summary>
    /// <param name="deal">That brings it. Who lacks its price gives nothing up for it: he is told so first.</param>
    public void WithRoom(WSRewardData.RewardType kind, Action goOn, Deal? deal = null)
    {
        if (StoreOf(kind).Free() > 0 || deal?.Missing != null)
            goOn();
        else
            MakeRoom(kind, hasRoom =>
            {
                if (hasRoom)
                    goOn();
            });
    }

    /// <summary>Five more places, for a price that rises.</summary>
    /// <param name="done">Called when there are more.</param>
    public void AskForRoom(FullStore store, Action done)
    {
        var deal = store.MoreRoom();
        if (!deal.IsOpen)
        {
            CreatePopupMessage(Constant.kError, Terms.Get(store.Limit), Constant.kOk);
            return;
        }
        var price = deal.Price[0].item;
        string question = FBUtils.SafeStringFormat(Terms.Get(store.Question), price.quantity, ItemInfo.Of(price.infoId).myName);
        Purchase.Ask(Terms.Get(deal.Changes[0].Term), question, deal, given =>
        {
            if (given != null)
                done();
        });
    }

    /// <summary>An egg finds no nest. The answer leads to them.</summary>
    public void ShowNotifyFullTimeBox() =>
        CreatePopupDialog(Constant.kNotice, Terms.Get("UI/FullEggSlot"), Constant.kOk, "", () => MainMenuScreenController.instance?.GoToScreen(ScreenID.TimeBox), hasXBtn: true, hasCancelBtn: false);

    private static FullStore StoreOf(WSRewardData.RewardType kind) => kind == WSRewardData.RewardType.equipment ? FullStore.Bag : FullStore.Hangar;

    /// <summary>For the best piece that the ship wears, or else the first one in the bag that gains by them.</summary>
    private static Action? FeedGear(List<object> things)
    {
        var save = DataManager.Instance;
        List<EquipmentItemData> food = [.. things.Cast<EquipmentItemData>()];
        return save.mountData.currentMountDetail.WornEquipment.Concat(save.inventoryData.equipments.Except(food)).FirstOrDefault(piece => piece.NextLevel(food).IsOpen) is { } eater
            ? () => GearSteps.Upgrade(eater, food) : null;
    }

    /// <summary>To one that flies along, or else to the best at home: whoever grows by them.</summary>
    private static Action? FeedDrones(List<object> things)
    {
        var drones = DataManager.Instance.petData;
        List<PetDetail> food = [.. things.Cast<PetDetail>()];
        return new[] { drones.currentPetOnLeftDetail, drones.currentPetOnRightDetail }.Concat(drones.IdleDrones.Except(food)).OfType<PetDetail>()
            .FirstOrDefault(drone => !drone.IsFood && (drone.LevelUp(food).IsOpen || drone.NextStar(food).IsOpen)) is { } eater
            ? () => DroneSteps.Grow(eater, food) : null;
    }
}
