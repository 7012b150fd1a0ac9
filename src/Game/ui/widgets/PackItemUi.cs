using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A pack of one currency: its picture, how much is in it, and what an event or the first time adds.</summary>
public class PackItemUi : ShopItemUi
{
    private Image picture;
    private Text txtAmount;

    /// <summary>In a single one, without what is added.</summary>
    private int usualInOne;

    private int usualPoints;

    private int Usual => usualInOne * Deal.Count;

    private int Added => Deal.Goods[0].item.quantity - Usual;

    protected override string Ribbon => Added <= 0 ? base.Ribbon : Added == Usual ? Terms.Get("Shop/FirstTime") : $"+{100 * Added / Usual}%";

    /// <param name="points">Of the player's VIP level, that come with it as a rule.</param>
    public void Load(Picture? shown, int usualAmount, Func<Deal> offer, Action<List<WSRewardData>?> whenTaken, Func<ItemInfo.ItemID, SceneObject?> place, int points = 0)
    {
        (picture.Picture, usualInOne, usualPoints) = (shown, usualAmount, points);
        Load(offer, whenTaken, place: place);
    }

    protected override void ShowGoods() => txtAmount.Content = AbbrevationUtility.AbbreviateAmount(Usual)
        + (Added > 0 ? Markup.Small(Markup.Coloured($" +{AbbrevationUtility.AbbreviateAmount(Added)}", Markup.Gain)) : "");

    protected override string Note() => PointsIn(Deal.Goods) is > 0 and var points ? Points(points, usualPoints) : base.Note();

    internal static int PointsIn(List<WSRewardData> goods) => goods.Find(good => good.item?.infoId == ItemInfo.ItemID.vipPoint)?.item.quantity ?? 0;

    /// <summary>"+3 +2": what an event adds stands apart.</summary>
    /// <param name="usual">0 where nothing can add to them.</param>
    internal static string Points(int all, int usual) => all == 0 ? ""
        : $"{Markup.Icon("vip-point")} +{(usual > 0 ? Math.Min(usual, all) : all)}" + (usual > 0 && all > usual ? Markup.Coloured($" +{all - usual}", Markup.Gain) : "");
}
