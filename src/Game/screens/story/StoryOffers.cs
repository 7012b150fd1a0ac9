using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Beside the story's map: the gifts for beginners, and what the ship that flies is offered.</summary>
public sealed class StoryOffers : Component
{
    private List<HomeEntry> entries = [];

    private static DataManager Save => DataManager.Instance;

    /// <summary>When nothing else is to be told there: a ship that the player has tried out may be among the gifts, and after a defeat its own ship is offered what it lacks.</summary>
    /// <param name="hasLost">The last battle, in the story.</param>
    public static void Tell(bool hasLost)
    {
        string tried = Save.promptIap ?? "";
        Save.promptIap = "";
        var ship = tried == "" ? null : DOListShip.Instance.ListShipData.Find(info => info.iapProductID == tried);
        if (ship != null && Save.playerData.newStarterPackData.GetAvailablesPacks().Find(pack => pack.GetReward().Exists(reward => reward.rewardMount == ship.mountType)) is { } gift)
            PopupManager.Instance.OpenFeature<PopupNewStarterPack>("popups/offer-starter", null, popup => popup.FirstKey = gift.nodeId);
        else if (hasLost && (Save.playerData.GetEvolveShipOffer(Save.mountData.currentMountDetail, canCreateNew: true) != null || ShipOffers.Now != null))
            MainMenuScreenController.Current.GoToScreen(ScreenID.ShipOffer);
    }

    protected override void OnEnabled() => StartRoutine(Follow());

    private IEnumerator Follow()
    {
        while (true)
        {
            entries.ForEach(entry => entry.Refresh());
            HomeEntry.ShowBadges(entries.Where(entry => entry.Object.Active), MainMenuScreenController.Current.noticeBadgeManager);
            yield return Wait.RealSeconds(1);
        }
    }
}
