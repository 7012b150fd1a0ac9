using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Claims something, and what comes flies to its place on the screen: diamonds to their purse, season points to the season's bar.</summary>
public static class GoodsFlight
{
    private const double TimeToLetGo = 1;

    private sealed class LastClaim
    {
        public double At = double.NegativeInfinity;
    }

    /// <summary>A quick second press is still meant for "Claim", though "Go" may stand in its place by now.</summary>
    public static bool HasJustTaken => Time.RealNow - World.Current.Get<LastClaim>().At < TimeToLetGo;

    /// <param name="placeOf">Where things of a kind go. If anything has no place here, all is told in a popup.</param>
    /// <param name="done">Told whether anything came. It is the player's already, and on its way.</param>
    public static void Take(Deal deal, SceneObject from, Func<ItemInfo.ItemID, SceneObject?>? placeOf, Action<bool> done)
    {
        bool canFly = deal.Goods.TrueForAll(good => good.item is { } item && placeOf?.Invoke(item.infoId) != null);
        World.Current.Get<LastClaim>().At = Time.RealNow;
        Purchase.Start(deal, given =>
        {
            if (canFly && given != null)
                Play(given, from, placeOf!);
            done(given != null);
        }, shows: !canFly);
    }

    /// <summary>The purses of the screen on which something lies.</summary>
    public static Func<ItemInfo.ItemID, SceneObject?> PursesBeside(SceneObject thing)
    {
        var purses = new List<CurrencyBinder>();
        thing.GetInParents<PanelController>()?.Object.GetAllInChildren(purses);
        return item => purses.Find(purse => purse.Item == item)?.Object;
    }

    /// <summary>The purses of the screen do not tell yet what is still to be found before the player's eyes.</summary>
    public static Hold KeepBack(Component owner, List<WSRewardData> goods)
    {
        var purses = PursesBeside(owner.Object);
        var hidden = goods.Where(good => good.item != null).Select(good => (Purse: purses(good.item.infoId)?.Get<GoodsCounter>(), Amount: good.item.quantity))
            .Where(part => part.Purse != null).ToList();
        return new(owner, () => hidden.ForEach(part => part.Purse!.Coming += part.Amount), () => hidden.ForEach(part => part.Purse!.Coming -= part.Amount));
    }

    public static void Play(List<WSRewardData> goods, SceneObject from, Func<ItemInfo.ItemID, SceneObject?> placeOf)
    {
        foreach (var kind in goods.Where(good => good.item != null).GroupBy(good => good.item.infoId))
        {
            if (placeOf(kind.Key) is not { } place || DOListItem.Instance.GetItemInfo(kind.Key) is not { } item)
                continue;
            int amount = kind.Sum(good => good.item.quantity), left = 0;
            var purse = place.Get<GoodsCounter>();
            Await(amount);
            bool isCoin = kind.Key is ItemInfo.ItemID.gold or ItemInfo.ItemID.diamond;
            var flight = Moment.Play(isCoin ? "goods" : "points", from, to: place.Find("Icon") ?? place, count: isCoin ? Math.Clamp(amount / 5, 4, 12) : Math.Clamp(amount / 10, 4, 35),
                pictures: [item.icon], arrived: share => Await(amount - (int)(amount * share)));
            if (kind.Key == ItemInfo.ItemID.diamond && flight.IsRunning)
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.shopDiamond);
            if (!flight.IsRunning)
                Await(0);

            void Await(int now)
            {
                if (purse.Alive())
                    purse!.Coming += now - left;
                left = now;
            }
        }
    }
}
