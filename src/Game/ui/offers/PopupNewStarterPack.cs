/*
 * Makes one page of each starter pack that is available, with the pack's nodeId as its key. The
 * base class runs ShowPack whenever it shows a page, on turning as well as on refreshing. ShowPack
 * splits the goods into a ship, the drones that come with it and the rest, which goes into cells.
 * All pages share the same parts, so each run has to set or hide every one of them, or something
 * of the pack before would stay in view.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The gifts for beginners that are open; see <see cref="NewStartPackSaveData"/>. A ship and its drones are the picture, and tell about themselves when they are pressed; all else stands in cells.</summary>
public sealed class PopupNewStarterPack : OfferPopup
{
    private FormationPrefabHolder ship;
    private UIStarListV3 stars;
    private List<FormationPrefabHolder> drones = [];

    /// <summary>The gift for those without a ship.</summary>
    private SceneObject gift;

    private WorthTag worth;

    private List<Image> lights = [];
    private Text txtName, txtWords;
    private Template cellPrefab;
    private SceneObject cellHolder;
    private List<RewardCellController_v2> cells = [];

    private static NewStartPackSaveData Save => DataManager.Instance.playerData.newStarterPackData;

    /// <summary>
    /// Only a pack that ends is looked up among the processing nodes, and it must have one there.
    /// The deal is found anew each time the page is asked for it.
    /// </summary>
    protected override List<Page> Offers => Save.GetAvailablesPacks().ConvertAll(pack => new Page(
        pack.nodeId, pack.Name, pack.IsForever ? null : Save.GetProcessingNode(pack.nodeId)!.EndTime, () => StoreGoods.Find(pack.androidPackId)!, () => ShowPack(pack)));

    protected override string Condition(Deal deal) => Terms.Get("Offer/Once");

    /// <summary>
    /// Takes the place of the base class's own set, which is emptied at each opening; these keys
    /// outlast the popup, so a pack once shown earns no badge later.
    /// </summary>
    protected override bool IsNew(string key) => !Save.seenNodeIds.Contains(key);

    /// <summary>Who has won a ship wants to see it.</summary>
    protected override void Taken(List<WSRewardData> given)
    {
        if (given.Find(thing => thing.type == WSRewardData.RewardType.mount) is { } won && MainMenuScreenController.instance is { } menu)
            menu.GoToMountDetail(DataManager.Instance.mountData.ShipOf(won.rewardMount));
        else
            base.Taken(given);
    }

    private void ShowPack(NewStarterPackNodeDesign pack)
    {
        // Comes before the base class marks the next arrow, so going back a page does not badge
        // this pack as new.
        Save.AddSeenNode(pack.nodeId);
        var goods = pack.GetReward();
        var won = goods.Find(thing => thing.type == WSRewardData.RewardType.mount);
        var info = won == null ? null : DOListShip.Instance.GetMountInfo(won.rewardMount);
        // Pets count as drones only beside a known ship; without one they stay among the others
        // and get cells.
        var with = info == null ? [] : goods.FindAll(thing => thing.type == WSRewardData.RewardType.pet);
        gift.Active = info == null;
        var promised = won == null ? null : Promised(won);
        // The action uses promised unchecked: when it is null, Place hides the ship together with
        // its button.
        Place(ship, promised?.GetCurrentModelInfo(), () => PopupManager.Instance.CreatePopupShipInfo(promised!));
        stars.Object.Active = promised != null;
        stars.StartShow(promised?.levelEvolution ?? 0);
        // Runs over the places, not the pets, so that spare ones are emptied: with three places
        // and one pet, the second and third are hidden. The drone is declared inside the loop, so
        // each button keeps its own.
        for (int i = 0; i < drones.Count; i++)
        {
            var drone = i < with.Count ? new PetDetail(with[i].pet, isNew: true) : null;
            Place(drones[i], drone?.GetCurrentModelInfo(), () => PopupManager.Instance.CreatePopupPetInfo(drone!));
        }
        lights.ForEach(light => light.Palette = info?.element.ToString() ?? "primary");
        worth.Show(pack.Sale > 0 ? FormattableString.Invariant($"{pack.Sale}%") : "");
        txtName.Content = info == null ? "" : $"{Markup.Named(info.element, info.mountName)} {Markup.Small(Markup.ShortLevel(promised!.level))}";
        // The words for a ship with drones need every place filled; two pets for three places
        // still read as a ship alone.
        txtWords.Content = Terms.Get(info == null ? "Offer/InIt" : with.Count == drones.Count ? "Offer/ShipOffer" : "Offer/ShipAlone");
        var others = goods.FindAll(thing => thing != won && !with.Contains(thing));
        cells.Show(others.Count, cellPrefab, cellHolder, (cell, i) => cell.SetData(others[i]));
    }

    /// <summary>As it will come.</summary>
    private static MountDetail Promised(WSRewardData ship) => new(ship.rewardMount, DataHelper.ReadInt(ship.extendData))
    {
        level = Math.Max(DataManager.Instance.mountData.ShipOf(ship.rewardMount).LevelToComeAt, DataHelper.ReadInt(ship.extendData2)),
    };

    /// <summary>Empty places take no touches.</summary>
    private static void Place(FormationPrefabHolder place, ModelInfo? model, Action tell)
    {
        place.Object.Active = model != null;
        place.Show(model);
        // Assigned, not added, so a press tells about the pack in view and not about one shown
        // earlier.
        place.Object.Get<Button>()!.Click = tell;
    }
}
