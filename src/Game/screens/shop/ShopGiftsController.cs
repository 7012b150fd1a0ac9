using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One button for all that the shop gives away today, as long as there is more than one thing.</summary>
public sealed class ShopGiftsController : ShopTabController
{
    private Button btnTake = null!;

    private static ShopData Save => DataManager.Instance.shopData;

    /// <summary>Videos are watched one by one.</summary>
    public override bool Exists => !QvAdsHelper.HasAdverts && Save.Gifts.Count > 1;

    public override void RefreshList() => btnTake.Caption = $"{Terms.Get("Mail/ClaimAll")} ({Save.Gifts.Count})";

    public void OnTakeClicked()
    {
        var given = Save.TakeGifts();
        Shop.RefreshList();
        ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(given, null);
    }
}
