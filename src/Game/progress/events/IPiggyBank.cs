namespace Cindertide.Game;

/// <summary>A bank that fills with diamonds and can be opened once it is full.</summary>
public interface IPiggyBank
{
    string Title { get; }

    /// <summary>Of the bank among its kind, from 1; null for one that stands alone.</summary>
    int? Number { get; }

    /// <summary>Where its diamonds come from.</summary>
    string How { get; }

    DateTime Ends { get; }

    /// <summary>Diamonds. They come in fractions, and are paid in whole ones.</summary>
    float Saved { get; }

    /// <summary>What it holds, and those that follow it or came before it.</summary>
    IReadOnlyList<int> Limits { get; }

    /// <summary>Which of them it is; past the last one when all are open.</summary>
    int Place { get; }

    /// <summary>What operators say that its diamonds are worth, as a multiple of what it costs; up to 1 says nothing.</summary>
    float Worth { get; }

    /// <summary>Of the store, which opens it.</summary>
    string Product { get; }

    /// <summary>Diamonds that come for nothing, some times a day.</summary>
    FreeOffer Gift { get; }

    int GiftSize { get; }

    /// <summary>Gifts that one press brings: no more than it can hold.</summary>
    int GiftsAtOnce => Math.Clamp((int)MathF.Ceiling((Limit - Saved) / Math.Max(GiftSize, 1)), 1, Math.Max(Gift.AtOnce, 1));

    bool IsOver => Place >= Limits.Count;

    int Limit => Limits.ElementAtOrDefault(Place);

    bool IsFull => !IsOver && Saved >= Limit;

    /// <summary>The diamonds in it, in round numbers. The last one is told only when it is there.</summary>
    int Told => IsFull ? Limit : Math.Min((int)MathF.Round(Saved), Limit - 1);

    /// <summary>False when the day's are used up.</summary>
    bool TakeGifts(int times);

    public static Deal GiftOf(IPiggyBank bank)
    {
        int times = bank.GiftsAtOnce;
        return new("piggy-gift", bank.Product)
        {
            Changes = [new("Events/PiggyBank_Title", () => bank.Saved, Math.Min(bank.Saved + times * bank.GiftSize, bank.Limit))],
            Left = () => bank.IsOver || bank.IsFull ? 0 : bank.Gift.LeftFor(times),
            Next = () => bank.Gift.Next,
            Ends = bank.Ends,
            Mark = () => bank.TakeGifts(times),
        };
    }

    /// <summary>What the store gives for a full one, for whoever has not opened it in time. Where the store takes money nobody has paid for it.</summary>
    public static Deal Opening(IPiggyBank bank, Action open) => new("piggy-bank", bank.Product)
    {
        Goods = StoreGoods.Find(bank.Product)?.Goods ?? [],
        Left = () => bank.IsFull && LocalStore.Current.PriceOf(bank.Product) <= 0 ? 1 : 0,
        Mark = open,
    };

    /// <summary>Red when it can be opened or has not been looked at today, green while it can have more for nothing.</summary>
    NoticeBadgeType NoticeAs(RewardAd_Type kind) =>
        IsFull ? NoticeBadgeType.Red : IsOver || !Gift.IsOpen ? NoticeBadgeType.None : DotNotifyManager.IsWatched(kind) ? NoticeBadgeType.Green_2 : NoticeBadgeType.Red;
}
