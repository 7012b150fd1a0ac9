using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A section that has one currency: some for nothing, and packs.</summary>
public abstract class MoneyTabController : ShopTabController
{
    /// <param name="Amount">What is in it as a rule.</param>
    /// <param name="Points">Of the player's VIP level, as a rule.</param>
    protected sealed record Pack(int Amount, Func<Deal> Offer, int Points = 0);

    private FreeMoneyUi free;
    private Template packPrefab;
    private SceneObject packHolder;
    private List<PackItemUi> packs = [];

    /// <summary>The smallest first.</summary>
    private List<Picture> icons = [];

    protected abstract FreeOffer Free { get; }

    /// <summary>As many as there are pictures, null for one that is gone for good.</summary>
    protected abstract IEnumerable<Pack?> Packs { get; }

    public override IEnumerable<Action> Preparation => packs.Making(Packs.Count(pack => pack != null), packPrefab, packHolder);

    public override void RefreshList()
    {
        free.Load(Free, Shop.PlaceOf, Shop.RefreshList);
        var shown = Packs.Zip(icons).Where(pack => pack.First != null).ToList();
        packs.Show(shown.Count, packPrefab, packHolder, (row, i) => row.Load(shown[i].Second, shown[i].First!.Amount, shown[i].First!.Offer, _ => Shop.RefreshList(), Shop.PlaceOf, shown[i].First!.Points));
    }
}

/// <summary>Gold, for diamonds.</summary>
public sealed class BuyCoinController : MoneyTabController
{
    protected override FreeOffer Free => FreeOffers.Gold;

    protected override IEnumerable<Pack?> Packs => CashShop.GoldOnSale.Select(pack => new Pack(pack.GoldNow, () => CashShop.Gold(pack)));
}

/// <summary>Diamonds. Nothing costs money: each pack is there now and then, or once.</summary>
public sealed class BuyDiamondController : MoneyTabController
{
    protected override FreeOffer Free => FreeOffers.Diamonds;

    protected override IEnumerable<Pack?> Packs => CashShop.DiamondsOnSale.Select(pack => StoreGoods.Find(pack.packageId) is { IsOpen: false, Next: null } ? null
        : new Pack(pack.rewards.Find(reward => reward.item?.infoId == ItemInfo.ItemID.diamond)?.item.quantity ?? 0, () => StoreGoods.Find(pack.packageId)!, PackItemUi.PointsIn(pack.rewards)));
}
