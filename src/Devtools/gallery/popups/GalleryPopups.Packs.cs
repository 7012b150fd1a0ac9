/*
 * Opens the popups for offers and packs on a save that has been prepared for them. AddPack covers
 * those that open as a feature: at the click it calls Far, then opens the popup with an optional
 * setUp that gets both the save and the popup. The other two buttons call Far themselves. Whatever
 * a click changes stays in the running save for the next one.
 */
namespace Cindertide.Devtools;

public sealed partial class GalleryPopups
{
    private void AddPacks()
    {
        AddPack<SpecialOfferListController>("Special offers", "popups/offers", (save, _) => save.specialOfferPackData.GenerateSpecialOffer());
        Add("Special offer, one", () =>
        {
            // The offers are generated before the popup opens, because Of must find the weekly
            // one: its result is passed on as not null.
            var offers = Far().specialOfferPackData;
            offers.GenerateSpecialOffer();
            PopupManager.Instance.Open<SpecialOfferDetailController>("popups/offer-detail", popup => popup.Init(offers.Of(SpecialOfferPackType.WeeklyOffer)!, isAutoPopup: false));
        });
        AddPack<PopupNewStarterPack>("Gifts", "popups/offer-starter");
        AddPack<PopupNewStarterPack>("Gift with a ship", "popups/offer-starter", (_, popup) => popup.FirstKey = "wing");
        AddPack<PopupEvolveLevelUpOffer>("Offer for a ship", "popups/offer-growth", (save, _) =>
        {
            // Also when one was taken or ran out before, and for whoever lacks nothing.
            var ship = save.mountData.currentMountDetail;
            (ship.level, ship.levelEvolution, ship.soulStone, save.playerData.genericShipPart) = (1, ship.myInfo.basicLevelEvolution, 20, 0);
            // Old offers and the time of the last purchase are cleared before the two Get calls.
            // Cleared after them, the new offers would be lost.
            save.playerData.currentEvolveShipOffer.Clear();
            save.playerData.currentLevelShipOffer.Clear();
            save.playerData.lastTimeBuyLevelShipOffer = default;
            save.playerData.GetEvolveShipOffer(ship, canCreateNew: true);
            save.playerData.GetLevelupShipOffer(ship, canCreateNew: true);
        });
        AddPack<ChapterPackPopup>("Chapter packs", "popups/chapter-packs");
        // Takes the first pack, so the list must not be empty. Far has raised the map by then.
        AddPack<ChapterPackPopup>("Chapter pack, one", "popups/chapter-packs", (save, popup) => popup.Only = save.shopData.GetCurrentChapterPacks()[0]);
        Add("Soul stones and a pack", () => ApplicationManager.PromptForSoulStones(Far().mountData.currentMountDetail, 5, 30, evolves: false));
    }

    /// <summary>
    /// A null setUp leaves the popup as it opens. As the method has parameters, OnStarted does not
    /// take it for a group of buttons.
    /// </summary>
    private void AddPack<T>(string name, string template, Action<DataManager, T>? setUp = null) where T : IPopupController => Add(name, () =>
    {
        var save = Far();
        PopupManager.Instance.OpenFeature<T>(template, setUp: popup => setUp?.Invoke(save, popup));
    });

    /// <summary>The player has come some chapters far.</summary>
    private static DataManager Far()
    {
        var save = DataManager.Instance;
        // Raises the map but never lowers it: 7 becomes 20, 35 stays 35.
        save.storyModeData.currentMap = Math.Max(save.storyModeData.currentMap, 20);
        return save;
    }
}
