using Cindertide.Engine;

namespace Cindertide.Game;

public static partial class DataHelper
{
    /// <summary>Until it expires.</summary>
    public static bool IsPurchasedCardAndAvailable(DataManager data, string cardId) =>
        HeldCard(data, cardId) is { } card && (!card.IsSubscription || DateTimeHelper.Instance.GetInternetTimeNow() < card.SubcriptionExpireDate);

    public static bool IsPurchasedSuperCard(DataManager data) => IsPurchasedCardAndAvailable(data, GameConstant.CARD_SUPER_PREMIUM_ID);

    /// <summary>The rewards of videos come without the videos.</summary>
    public static bool ShouldRemoveAllRV(DataManager data) => IsPurchasedSuperCard(data);

    /// <summary>Null, with an error line, for a card that is not held.</summary>
    public static PremiumCardDataElement? GetPremiumCardData(DataManager data, string cardId)
    {
        var card = HeldCard(data, cardId);
        if (card == null)
            World.Current.Log.Error($"cant find: {cardId}");
        return card;
    }

    /// <summary>Drops expired cards, and all regular gifts whose time is over. Only when the date is known for sure: they were paid for.</summary>
    public static void ValidatePremiumCardData(DataManager data)
    {
        if (data == null)
            return;
        var now = DateTimeHelper.Instance.GetInternetTimeNow();
        data.PremiumCardData.PurchasedCards?.RemoveAll(IsOver);
        data.ListCronJobs.RemoveAll(job => job.ExpiredDate <= now);
    }

    /// <summary>
    /// Grants a card that was paid for; a held one starts anew. Call it before the card's rewards are granted: the daily
    /// ones are a regular gift, and those of a former card are dropped here.
    /// </summary>
    public static void PurchasePremiumCard(DataManager data, string cardId)
    {
        if (GameInformation.instance.GetCardInfo(cardId) is not { } info)
            return;
        var now = DateTimeHelper.Instance.GetTimeNow();
        RemovePremiumCard(data, cardId);
        (data.PremiumCardData.PurchasedCards ??= []).Add(new()
        {
            cardId = cardId,
            PurchaseDate = now,
            ExpiredDate = now.AddSeconds(info.ActiveDuration).AddDays(1).Date,
            QuickClaimPatrolBonus = info.Rewards.Find(reward => reward.itemId == ItemInfo.ItemID.SPEED_UP_PATROL_LIMIT)?.quantity ?? 0,
        });
        EventSystemServiceStatic.DispatchAll(GameConstant.OnBuyMonthlyCard);
        var player = data.playerData;
        double left = Math.Clamp((player.timeToRegainStamina - now).TotalSeconds, 0, GameInformation.instance.levelUpInfos.timeFor1Stamina);
        player.timeToRegainStamina = now.AddSeconds(left);
        data.PremiumCardData.AddCounter(cardId);
        DataManager.Save(true, true);
    }

    public static void RemovePremiumCard(DataManager data, string cardId)
    {
        if (GameInformation.instance.GetCardInfo(cardId) == null)
        {
            World.Current.Log.Error($"cant find card info: {cardId}");
            return;
        }
        data.PremiumCardData.PurchasedCards?.RemoveAll(card => card.cardId == cardId);
        data.ListCronJobs.RemoveAll(job => job.ExtentData == cardId);
    }

    /// <summary>What all cards add to the patrol's quick claims of a day.</summary>
    public static int GetAllQuickClaimPatrolBonus(DataManager data) =>
        data?.PremiumCardData.PurchasedCards?.Where(card => !IsOver(card)).Sum(card => card.QuickClaimPatrolBonus) ?? 0;

    public static bool IsOver(PremiumCardDataElement card) => !card.IsSubscription && card.ExpiredDate <= DateTimeHelper.Instance.GetInternetTimeNow();

    private static PremiumCardDataElement? HeldCard(DataManager data, string cardId) =>
        data?.PremiumCardData.PurchasedCards?.Find(card => card.cardId == cardId && !IsOver(card));
}
