using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One button for several things that cost nothing now, and one show for all that they bring.</summary>
public abstract class ShopTakeAllController : ShopTabController
{
    private Button btnTake = null!;

    /// <summary>Videos are watched one by one.</summary>
    public override bool Exists => !QvAdsHelper.HasAdverts && Waiting.Count > 1;

    protected abstract List<Deal> Waiting { get; }

    /// <summary>Takes how many there are.</summary>
    protected abstract string Caption { get; }

    public override void RefreshList() => btnTake.Caption = FBUtils.SafeStringFormat(Caption, CountOf(Waiting));

    public virtual void OnTakeClicked()
    {
        CalculateDps.Record();
        var given = Deal.TakeAll(Waiting);
        Shop.RefreshList();
        CalculateDps.CheckUpdate(false, true);
        ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(given, null);
    }

    protected virtual int CountOf(List<Deal> deals) => deals.Count;
}

/// <summary>All that the shop gives away today.</summary>
public sealed class ShopGiftsController : ShopTakeAllController
{
    protected override List<Deal> Waiting => DataManager.Instance.shopData.Gifts;

    protected override string Caption => $"{Terms.Get("Mail/ClaimAll")} ({{0}})";
}

/// <summary>All eggs and chests that wait to be opened.</summary>
public sealed class ShopChestsController : ShopTakeAllController
{
    protected override List<Deal> Waiting => ShopChest.Waiting;

    protected override string Caption => Terms.Get(ShopChest.IsMoreHeld ? "Shop/Open" : "Shop/OpenAll");

    public override void OnTakeClicked() => PopupManager.Instance.WithRoom(WSRewardData.RewardType.pet, () => PopupManager.Instance.WithRoom(WSRewardData.RewardType.equipment, base.OnTakeClicked));

    /// <summary>Several of a kind are one deal.</summary>
    protected override int CountOf(List<Deal> deals) => deals.Sum(deal => Math.Max(deal.Price.Sum(part => part.item?.quantity ?? 0), 1));
}
