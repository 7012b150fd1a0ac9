namespace Cindertide.Game;

// What the service sells. Balances are worked out here and put in force by the game.
public sealed partial class LocalService
{
    private const int CannotBePaid = 3001, NotForSale = 709;

    private static WSBuyFrameResponse Sell(Values asked, Func<FrameItemInfo, PriceInfo> price)
    {
        if (FrameInfo.Instance.GetFrameInfoWithId((FrameId)DataHelper.ReadInt(asked["frameId"])) is not { enabled: true } frame)
            throw new ServiceRefusal(NotForSale);
        var player = DataManager.Instance.playerData;
        var cost = price(frame);
        var reply = new WSBuyFrameResponse { gold = player.gold, diamond = player.diamond };
        if (cost.currency == PriceInfo.Currency.gold)
            reply.gold -= cost.price;
        else
            reply.diamond -= cost.price;
        return reply is { gold: >= 0, diamond: >= 0 } ? reply : throw new ServiceRefusal(CannotBePaid);
    }
}
