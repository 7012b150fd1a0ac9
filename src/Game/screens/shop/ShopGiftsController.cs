using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One button for several things that cost nothing now, and one show for all that they bring.</summary>
public abstract class ShopTakeAllController : ShopTabController
{
    private Button btnTake;

    /// <summary>Videos are watched one by one.</summary>
    public override bool Exists => !QvAdsHelper.HasAdverts && Waiting.Count > 1;

    protected abstract List<Deal> Waiting { get; }

    /// <summary>The same, and what they open.</summary>
    protected virtual IEnumerable<Deal> InTurn => Waiting;

    /// <summary>Takes how many there are.</summary>
    protected abstract string Caption { get; }

    public override void RefreshList() => btnTake.Caption = FBUtils.SafeStringFormat(Caption, CountOf(Waiting));

    public virtual void OnTakeClicked() => Purchase.Together(() =>
    {
        CalculateDps.Record();
        var waiting = Waiting;
        // What comes into a piggy bank is nothing to hold: a word tells of it.
        var filled = waiting.Where(deal => deal.Goods.Count == 0).SelectMany(deal => deal.Changes).Select(change => (change.Term, change.Now, Former: change.Now())).ToList();
        var given = Deal.TakeAll(InTurn);
        Shop.RefreshList();
        CalculateDps.CheckUpdate(false, true);
        ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(given, null);
        foreach (var (term, now, former) in filled.Where(bank => bank.Now() > bank.Former))
            PopupManager.Instance.CreateToast($"{Terms.Get(term)} +{now() - former:0.#}");
    });

    protected virtual int CountOf(List<Deal> deals) => deals.Count;
}

/// <summary>All that the shop gives away today.</summary>
public sealed class ShopGiftsController : ShopTakeAllController
{
    protected override List<Deal> Waiting => DataManager.Instance.shopData.Gifts;

    protected override IEnumerable<Deal> InTurn => DataManager.Instance.shopData.GiftsInTurn;

    protected override string Caption => $"{Terms.Get("Mail/ClaimAll")} ({{0}})";
}

/// <summary>All eggs and chests that wait to be opened.</summary>
public sealed class ShopChestsController : ShopTakeAllController
{
    protected override List<Deal> Waiting => ShopChest.Waiting;

    protected override string Caption => Terms.Get(ShopChest.IsMoreHeld ? "Shop/Open" : "Shop/OpenAll");

    public override void OnTakeClicked() => WithRoom(WSRewardData.RewardType.pet, () => WithRoom(WSRewardData.RewardType.equipment, base.OnTakeClicked));

    /// <summary>Several of a kind are one deal.</summary>
    protected override int CountOf(List<Deal> deals) => deals.Sum(deal => Math.Max(deal.Price.Sum(part => part.item?.quantity ?? 0), 1));

    /// <summary>A full bag keeps nobody from his drones.</summary>
    private static void WithRoom(WSRewardData.RewardType kind, Action goOn)
    {
        if (ShopChest.IsWaiting(kind))
            PopupManager.Instance.WithRoom(kind, goOn);
        else
            goOn();
    }
}
