using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>So much of a currency for nothing, now and then.</summary>
public sealed class FreeMoneyUi : Component
{
    private Image picture;
    private Text txtAmount;
    private RvAdButton button;

    /// <param name="place">Where it flies to.</param>
    public void Load(FreeOffer offer, Func<ItemInfo.ItemID, SceneObject?> place, Action whenTaken)
    {
        button.Refreshed = () =>
        {
            var goods = offer.Deal().Goods;
            Object.Active = goods.Count > 0;
            txtAmount.Content = goods is [{ item.quantity: var amount }, ..] ? AbbrevationUtility.AbbreviateAmount(amount) : "";
        };
        button.Load(offer, () => GoodsFlight.Take(offer.Deal(), picture.Object, place, _ => whenTaken()));
    }
}
