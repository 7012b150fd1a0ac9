namespace Cindertide.Game;

/// <summary>Whether a storage has grown by a step.</summary>
public abstract class ExtendSlotResult : SquadResult<ExtendSlotResult.Status>
{
    public enum Status
    {
        Unknown,
        Successful,
        NotEnoughGold,
        NotEnoughDiamond,
        MaximumSlot,
        ErrorFromServer,
    }

    /// <summary>Successful when the player can pay for the next step.</summary>
    public static Status Check(BasicSlotInfo slots)
    {
        if (slots?.priceInfoNeedToExtend is not { price: >= 0 } price)
            return Status.MaximumSlot;
        var player = DataManager.Instance.playerData;
        return price.currency == PriceInfo.Currency.gold
            ? player.gold < price.price ? Status.NotEnoughGold : Status.Successful
            : player.diamond < price.price ? Status.NotEnoughDiamond : Status.Successful;
    }
}

public class ExtendPetSlotResult : ExtendSlotResult;

public class ExtendEquipmentSlotResult : ExtendSlotResult;
