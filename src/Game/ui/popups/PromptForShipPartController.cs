using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something is missing that cannot be bought by the pack, above all for a ship. It says how much, and where there is more. Who is short of a ship's star may be offered it.</summary>
public sealed class PromptForShipPartController : IPopupController
{
    private Text textTitle;
    private CostRow need;
    private WayRows ways;

    private SceneObject layoutOffer;
    private FormationPrefabHolder formationUiLoader;
    private Image rays;
    private UIStarListV3 stars;
    private Text txtOldPrice;
    private Row cellHolder;
    private Template cellPrefab;
    private readonly List<RewardCellController_v2> cellControllers = [];
    private CDTimeView offerCdTimeView;
    private ShopBuyButton buttonBuy;

    /// <summary>The pack of a chapter, with soul stones in it.</summary>
    private PackCardUi chapterPack;

    /// <summary>Who goes on looks for it elsewhere.</summary>
    protected internal override bool ComesBack => false;

    /// <param name="purpose">What it is for.</param>
    /// <param name="needed">0 when the player just looks.</param>
    /// <param name="ship">Who needs it, if it is a ship.</param>
    /// <param name="evolves">For its next star.</param>
    public void Init(ItemInfo.ItemID item, int held, int needed, string purpose, MountDetail? ship = null, bool evolves = false)
    {
        var info = ItemInfo.Of(item);
        textTitle.Content = ItemInfo.IsShipShardItem(item) ? Terms.Get("MountPetDetail/ShipPartName") : info.myName;
        need.Show(info.icon, purpose, held, needed, ship?.element.ToString() ?? "primary");
        // Parts that fit every ship pay for stars, not for skills nor for the ship itself.
        ways.Show(item, Close, evolves ? ItemInfo.ItemID.GenericShipPart : null);
        ShowOffer(evolves ? ship : null);
        ShowChapterPack(ship != null && !layoutOffer.Active);
        TakeBackKey("PromptForResourceController_OnButtonBackClicked", Close);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.popupMessage);
        Show();
    }

    private void ShowChapterPack(bool isWanted)
    {
        var pack = isWanted ? DataManager.Instance.shopData.GetCurrentChapterPacks().Select(PackCard.Of).FirstOrDefault() : null;
        chapterPack.Object.Active = pack != null;
        if (pack != null)
            chapterPack.Load(pack, given => chapterPack.Object.Active &= given == null);
    }

    private void ShowOffer(MountDetail? ship)
    {
        var offer = ship == null ? null : DataManager.Instance.playerData.GetEvolveShipOffer(ship, canCreateNew: true);
        var deal = offer == null ? null : PlayerData.StarOffer(offer);
        layoutOffer.Active = deal is { IsOpen: true };
        if (!layoutOffer.Active)
            return;
        int next = ship!.levelEvolution + 1;
        formationUiLoader.Show(ship.GetModelInfo(next));
        rays.Palette = ship.element.ToString();
        stars.StartShow(next);
        txtOldPrice.Content = deal!.PriceBefore == null ? "" : FBUtils.SafeStringFormat(Terms.Get("Shop/Before"), deal.PriceBefore[0].item.quantity);
        cellControllers.Show(offer!.offerData.rewards.Count, cellPrefab, cellHolder.Object, (cell, i) => cell.SetData(offer.offerData.rewards[i]));
        offerCdTimeView.Load(offer.endTime, () =>
        {
            layoutOffer.Active = false;
            ShowChapterPack(true);
        });
        offerCdTimeView.Play();
        buttonBuy.Load(deal, () => Purchase.Start(PlayerData.StarOffer(offer), given =>
        {
            if (given != null)
                Close();
        }));
    }
}
