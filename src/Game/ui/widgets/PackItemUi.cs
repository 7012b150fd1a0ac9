using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A pack of one currency: its picture, how much is in it, and what an event or the first time adds.</summary>
public class PackItemUi : ShopItemUi
{
    private Image picture;
    private Text txtAmount;

    /// <summary>In a single one, without what is added.</summary>
    private int usualInOne;

    private WSRewardData? VipPoints => Deal.Goods.Find(good => good.item?.infoId == ItemInfo.ItemID.vipPoint);

    private int Usual => usualInOne * Deal.Count;

    private int Added => Deal.Goods[0].item.quantity - Usual;

    protected override string Ribbon => Added <= 0 ? base.Ribbon : Added == Usual ? Terms.Get("Shop/FirstTime") : $"+{100 * Added / Usual}%";

    public void Load(Picture? shown, int usualAmount, Func<Deal> offer, Action<List<WSRewardData>?> whenTaken, Func<ItemInfo.ItemID, SceneObject?> place)
    {
        (picture.Picture, usualInOne) = (shown, usualAmount);
        Load(offer, whenTaken, place: place);
    }

    protected override void ShowGoods() => txtAmount.Content = AbbrevationUtility.AbbreviateAmount(Usual)
        + (Added > 0 ? Markup.Small(Markup.Coloured($" +{AbbrevationUtility.AbbreviateAmount(Added)}", Markup.Gain)) : "");

    protected override string Note() => VipPoints is { item.quantity: var points } ? $"{Markup.Icon("vip-point")} +{points}" : base.Note();
}
