/*
 * Answers the operations that cost something: rerolling a drone's passive skills, and hiring or
 * buying a frame. The operation table calls both handlers with the request's values. Each works
 * out the balance left after payment and returns it in the reply, or throws a ServiceRefusal that
 * Send turns into a coded refusal.
 */
namespace Cindertide.Game;

// What the service sells. Balances are worked out here and put in force by the game.
public sealed partial class LocalService
{
    private const int CannotBePaid = 3001, NotForSale = 709;

    /// <summary>New skills for a drone.</summary>
    private static WSRerollPassiveSkillPetResponse Reroll(Values asked)
    {
        var drones = DataManager.Instance.petData;
        List<int> places = ListOf<int>("passiveSkillIndexNeedToReroll");
        var food = ListOf<string>("foods").Select(drones.GetPetDetail).OfType<PetDetail>().ToList();
        // Starts as a failure, so an unknown drone, for which the check is skipped, is refused
        // below and never reaches the dereference in the reply.
        var status = RerollPassiveSkillPetResult.Status.IndexSkillIsWrong;
        var drone = drones.GetPetDetail(asked["petId"]);
        drone?.CheckRerollPassiveSkill(places, food, result => status = result.status);
        if (status != RerollPassiveSkillPetResult.Status.Successful)
            throw new ServiceRefusal(status == RerollPassiveSkillPetResult.Status.NotEnoughDiamond ? CannotBePaid : NotForSale);
        // The price is asked for the skills that are kept: with 4 known and 1 given up, for 3.
        return new()
        {
            listPassiveSkillAfterRerolling = drone!.DrawNewSkills(places),
            diamond = DataManager.Instance.playerData.diamond - PetData.DiamondNeedToRerollPassiveSkill(drone.passiveSkills.Count - places.Count),
        };

        // A missing or empty value and a JSON null all give an empty list.
        List<T> ListOf<T>(string name) => asked[name] is { Length: > 0 } text ? GameJson.Read<List<T>>(text) ?? [] : [];
    }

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
        // Spending the last coin is allowed: 100 at a price of 100 leaves 0 and passes, while a
        // price of 101 leaves -1 and is refused.
        return reply is { gold: >= 0, diamond: >= 0 } ? reply : throw new ServiceRefusal(CannotBePaid);
    }
}
