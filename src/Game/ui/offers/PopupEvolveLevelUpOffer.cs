/*
 * Offers up to two pages for one ship, a star page and a levels page, from offers that the
 * player's data already holds. The base class reads Offers when the popup opens, at each refresh
 * and in its look each second, and runs a page's Show action to fill the ship models, the words
 * and the rows of needs. Ship has to be set before the popup opens, since the first reading of
 * Offers already depends on it, and closing clears it again.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship lacks, for diamonds: for its next star on the first page, for as many levels as it has crystals for on the second. Offers are made elsewhere.</summary>
public sealed class PopupEvolveLevelUpOffer : OfferPopup
{
    private FormationPrefabHolder shipNow, shipThen;
    private UIStarListV3 starsNow, starsThen;
    private Text txtNow, txtThen, txtWords;
    private Image rays;
    private Template needPrefab;
    private SceneObject needHolder;
    private List<NeedRow> needs = [];

    /// <summary>The ship it is about; null for the one that flies.</summary>
    public MountDetail? Ship { private get; set; }

    protected override List<Page> Offers
    {
        get
        {
            List<Page> pages = [];
            if (Player.GetEvolveShipOffer(Mount, canCreateNew: false) is { } star)
                pages.Add(new("star", Terms.Get("Offer/Growth"), star.endTime, () => PlayerData.StarOffer(star), () => ShowStar(star)));
            if (Player.GetLevelupShipOffer(Mount, canCreateNew: false) is { } levels)
                pages.Add(new("levels", Terms.Get("Offer/Levels"), levels.endTime, () => PlayerData.LevelOffer(levels), () => ShowLevels(levels)));
            return pages;
        }
    }

    private static PlayerData Player => DataManager.Instance.playerData;

    /// <summary>
    /// Worked out anew at each use: while Ship is null it follows the current ship, even if that
    /// changes while the popup is open.
    /// </summary>
    private MountDetail Mount => Ship ?? DataManager.Instance.mountData.currentMountDetail;

    /// <summary>
    /// A saving is told only if both price lists hold exactly one item and the earlier amount is
    /// larger; else the line is empty. The division drops its fraction, so the percentage is
    /// rounded up: from 300 to 200 gives 100 - 66 = 34.
    /// </summary>
    protected override string Condition(Deal deal) => deal is { PriceBefore: [{ item: var before }], Price: [{ item: var now }] } && before.quantity > now.quantity
        ? FBUtils.SafeStringFormat(Terms.Get("Offer/Cheaper"), 100 - 100 * now.quantity / before.quantity) : "";

    /// <summary>The player can use it at once.</summary>
    protected override void Taken(List<WSRewardData> given)
    {
        // Without the menu the base class refreshes the pages, which closes the popup once no
        // offer is left.
        if (MainMenuScreenController.instance is { } menu)
            menu.GoToMountDetail(Mount);
        else
            base.Taken(given);
    }

    protected override void OnClosed()
    {
        // Cleared before the base class announces the closing, so a listener that sets Ship for
        // another opening does not have it wiped afterwards.
        Ship = null;
        base.OnClosed();
    }

    private void ShowStar(OfferSaveData offer)
    {
        var ship = Mount;
        ShowShips(ship.levelEvolution + 1, "Offer/GrowthAbout", "", "");
        // The shard differs from ship to ship, so it needs a guard in place of a constant. The
        // last arm takes whatever is neither gold nor that shard and counts it as soul stones; a
        // new kind of gift needs its own arm above it.
        ShowNeeds(offer, gift => gift.infoId switch
        {
            ItemInfo.ItemID.gold => (Player.gold, ship.goldNeedToEvolve),
            _ when gift.infoId == ship.GetShardEvolve().item.infoId => (Player.GetStackableItemNum(gift.infoId), ship.GetShardEvolve().item.quantity),
            _ => (ship.SoulStoneCanUseToEvolve(), ship.numSoulStoneNeedToEvolve),
        });
    }

    private void ShowLevels(OfferSaveData offer)
    {
        var ship = Mount;
        ShowShips(ship.levelEvolution, "Offer/LevelsAbout", LevelText(ship.level), LevelText(ship.LevelWithinReach));
        // The gold is for all the levels together: from level 10 with 14 within reach, it asks for
        // 4 levels starting at 10.
        ShowNeeds(offer, _ => (Player.gold, ship.goldNeedToUpManyLevel(ship.level, ship.LevelWithinReach - ship.level)));
    }

    private static string LevelText(int level) => FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), level);

    /// <summary>Levels stand where the stars would not change.</summary>
    private void ShowShips(int starsAfter, string words, string levelNow, string levelThen)
    {
        var ship = Mount;
        shipNow.Show(ship.GetCurrentModelInfo());
        shipThen.Show(ship.GetModelInfo(starsAfter));
        rays.Palette = ship.element.ToString();
        // An empty levelNow is what chooses stars over levels.
        starsNow.Object.Active = starsThen.Object.Active = levelNow == "";
        starsNow.StartShow(ship.levelEvolution);
        starsThen.StartShow(starsAfter);
        (txtNow.Content, txtThen.Content) = (levelNow, levelThen);
        txtWords.Content = FBUtils.SafeStringFormat(Terms.Get(words), ship.myInfo.mountName, ship.LevelWithinReach);
    }

    private void ShowNeeds(OfferSaveData offer, Func<StackableItemData, (int Have, int Need)> stateOf)
    {
        var gifts = offer.offerData.rewards.ConvertAll(reward => reward.item);
        // stateOf runs twice for each row, so it must only read. A need of 0 hides the row's bar
        // and count.
        needs.Show(gifts.Count, needPrefab, needHolder, (row, i) => row.Show(gifts[i], stateOf(gifts[i]).Have, stateOf(gifts[i]).Need));
    }
}
