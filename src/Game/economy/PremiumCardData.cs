namespace Cindertide.Game;

/// <summary>The premium cards that the player holds, one of each kind at most.</summary>
public partial class PremiumCardData : IHomeFeature, IHasDates
{
    public List<PremiumCardDataElement> PurchasedCards = [];
    public List<PremiumCardBoughtCounter> PurchasedCardsCounter = [];

    public IEnumerable<Deal> Gifts => GameInformation.instance.PremiumCardInfo.CardInfos.Select(static card => StoreGoods.Find(card.IapPackId)!);

    public void InitData() => PurchasedCards = [];

    /// <summary>A card, and what it brings each day, run from today on.</summary>
    public void CheckAndFixDateTimeBug()
    {
        foreach (var card in PurchasedCards ?? [])
        {
            var early = card.PurchaseDate.DaysAhead();
            (card.PurchaseDate, card.ExpiredDate, card.SubcriptionExpireDate) = (card.PurchaseDate - early, card.ExpiredDate - early, card.SubcriptionExpireDate.AddSafely(-early.TotalSeconds));
        }
        foreach (var job in DataManager.Instance.ListCronJobs)
        {
            var early = job.StartDate.DaysAhead();
            (job.StartDate, job.ExpiredDate) = (job.StartDate - early, job.ExpiredDate - early);
        }
    }

    /// <summary>How often the card was ever bought.</summary>
    public void AddCounter(string cardId)
    {
        PurchasedCardsCounter ??= [];
        var counter = PurchasedCardsCounter.Find(counter => counter.cardId == cardId);
        if (counter == null)
            PurchasedCardsCounter.Add(counter = new() { cardId = cardId });
        counter.count++;
    }

    public int GetCounter(string cardId) => PurchasedCardsCounter?.Find(counter => counter.cardId == cardId)?.count ?? 0;
}

public class PremiumCardDataElement
{
    public DateTime PurchaseDate;
    public DateTime ExpiredDate;
    public string cardId;

    /// <summary>Extra quick claims of the patrol.</summary>
    public int QuickClaimPatrolBonus;

    public string ExtentData = "";
    public bool IsSubscription;
    public int DaySubscription;
    public int SubcriptionCounter;
    public DateTime SubcriptionExpireDate;

    public DateTime DisplayExpireDate => DateTimeHelper.Instance.ShownEnd(IsSubscription ? SubcriptionExpireDate : ExpiredDate);
}

public class PremiumCardBoughtCounter
{
    public string cardId;
    public int count;
}
