using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// One thing that the player can get now: a purchase, a claim, a draw, a free offer, an upgrade. A screen shows it and starts
/// it with <see cref="Purchase"/>, and the workshop's ledger tries the very same ones. It is made for one look and can be
/// taken once: who shows it again makes a new one.
/// </summary>
public sealed record Deal
{
    private bool isTaken;
    private object? seen;

    /// <param name="kind">"frame-hire": a line of the ledger, and where reports say that it was got.</param>
    /// <param name="id">Which one of its kind.</param>
    public Deal(string kind, object? id = null) => (Kind, Id) = (kind, FormattableString.Invariant($"{id}"));

    public string Kind { get; }

    public string Id { get; }

    /// <summary>All of it is paid: balances, items, pieces of equipment, drones. Free without any.</summary>
    public List<WSRewardData> Price { get; init => field = Some(value); } = [];

    /// <summary>Of its event, besides the price: the <see cref="Mark"/> takes them.</summary>
    public int Keys { get; init; }

    /// <summary>What the player sees and gets. Of a draw: all that can come. What the player has no room for is left out.</summary>
    public List<WSRewardData> Goods
    {
        get;
        init
        {
            var things = Some(value);
            field = Some(things.ConvertAll(Fitting));
            IsNeedless = field.Count < things.Count && field.Count == 0;
        }
    } = [];

    /// <summary>The player is full of all that it would bring.</summary>
    public bool IsNeedless { get; private init; }

    /// <summary>Chance decides what comes. It is asked once, before anything is paid.</summary>
    public Func<List<WSRewardData>>? Draw { get; init; }

    /// <summary>Which of the goods come as a letter, also when there is room for them.</summary>
    public Predicate<WSRewardData> IsSent { get; init; } = _ => false;

    /// <summary>What kind of letter that is.</summary>
    public MailDetail.MailType SentAs { get; init; } = MailDetail.MailType.Event;

    /// <summary>What becomes another one, without goods: the stars of a ship, the name of the player.</summary>
    public List<Change> Changes { get; init; } = [];

    /// <summary>How often it can still be had: 1 for a reward that waits, what is left of a stock or of a day. Without it always.</summary>
    public Func<int>? Left { get; init; }

    /// <summary>So many of those that are left are the same for the same price: they can be had at once. A change is made once, the very drone or piece goes once, and a video pays for one.</summary>
    public int Alike { get => Goods.Count == 0 || Price.Exists(part => part.item == null) || Film != null && QvAdsHelper.HasAdverts ? 1 : field; init; } = int.MaxValue;

    /// <summary>It is so many of the same, had at once.</summary>
    public int Count { get; private init; } = 1;

    /// <summary>How many there were at first, where that is shown.</summary>
    public int Stock { get; init; }

    /// <summary>It comes only when it was asked for so many times.</summary>
    public int Steps { get; init; } = 1;

    /// <summary>Counts them, and begins anew when it has come.</summary>
    public ShopItemTracker? Tracker { get; init; }

    /// <summary>The next time is not the last one.</summary>
    public bool IsStep => Tracker?.NumAdsWatched + 1 < Steps;

    /// <summary>What else was there when the player looked: a board, a number that the price follows. With another one the deal is closed.</summary>
    public Func<object?>? StandsOn { get; init => (field, seen) = (value, value?.Invoke()); }

    /// <summary>When a closed one can be had again. Null for never, as when what it belongs to <see cref="Ends"/> before.</summary>
    public Func<DateTime>? Next { get => field is { } next && next() < (Ends ?? DateTime.MaxValue) ? field : null; init; }

    /// <summary>Of an event or a season.</summary>
    public DateTime? Ends { get; init; }

    /// <summary>The store takes what it costs: see <see cref="IStore"/>.</summary>
    public string? Product { get; init; }

    /// <summary>The store has taken it: the player gets the goods, also when the offer has ended meanwhile.</summary>
    public bool IsPaid { get; set; }

    /// <summary>What it cost before a discount.</summary>
    public List<WSRewardData>? PriceBefore { get; init; }

    /// <summary>Writes down that it was had, and makes the changes. It is saved together with the payment and the goods.</summary>
    public Action? Mark { get; init; }

    /// <summary>The mark takes the price itself: upgrades work out both in one.</summary>
    public bool IsPaidByMark { get; init; }

    /// <summary>For reports that want other words than the kind and the id.</summary>
    public ResourceLogParams? Log { get; init; }

    /// <summary>As reports call what diamonds were spent on, if not by the kind.</summary>
    public string? SpentOn { get; init; }

    /// <summary>The video that can stand before it; see <see cref="RewardAdHelper.ShowRv"/>.</summary>
    public Film? Film { get; init; }

    /// <summary>Nobody pays for nothing: what has a price is closed while it would bring nothing. And nobody gets what he has not seen.</summary>
    public bool IsOpen => !isTaken && (IsPaid || IsOffered);

    private bool IsOffered => Left?.Invoke() is null or > 0 && (IsFree || BringsSomething && Goods.TrueForAll(static good => Fitting(good) == good && Purse.CanTake(good))) && IsAsSeen && !Price.Exists(IsBelowZero) && !Goods.Exists(IsBelowZero);

    /// <summary>No table, whoever wrote it, lets players pay for a gift, or pays them for a purchase.</summary>
    private static bool IsBelowZero(WSRewardData part) => part is { item.quantity: < 0 } or { petCount: < 0 } or { equipmentCount: < 0 };

    /// <summary>Nothing has come between the look and the press.</summary>
    private bool IsAsSeen => Equals(StandsOn?.Invoke(), seen) && Changes.TrueForAll(change => change.Flows || change.Now() == change.From);

    public bool IsFree => Price.Count == 0;

    /// <summary>It waits to be taken, and nobody asks for anything: no goods, and no store for money. Marks and whatever takes several at once go by this.</summary>
    public bool IsGift => IsFree && (Product == null || LocalStore.Current is LocalStore) && IsOpen;

    /// <summary>Goods, or a number that becomes another one.</summary>
    public bool BringsSomething => Goods.Count > 0 || Draw != null || Changes.Exists(change => change.Now() != change.Then);

    /// <summary>The first thing of the price of which the player has too little.</summary>
    public WSRewardData? Missing => Purse.Sum(Price).Find(part => !Purse.Holds(part));

    /// <summary>
    /// A deal to which its player gives what he likes. Whatever makes no difference is no part of the price: the last ones that were given
    /// go back first.
    /// </summary>
    /// <param name="of">The deal for some of them.</param>
    public static Deal For<T>(List<T> given, Func<List<T>, Deal> of)
    {
        var deal = of(given);
        for (int i = given.Count - 1; i >= 0 && deal.IsOpen; i--)
        {
            List<T> fewer = [.. given.Where((_, place) => place != i)];
            if (of(fewer) is { IsOpen: true } same && same.Changes.Zip(deal.Changes).All(pair => (pair.First.Then, pair.First.Chance) == (pair.Second.Then, pair.Second.Chance)))
                (given, deal) = (fewer, same);
        }
        return deal;
    }

    /// <summary>The same with what its player has chosen for it.</summary>
    public Deal With(List<WSRewardData> goods) => this with { Goods = goods, Draw = null };

    /// <summary>The same for as many videos as its price says, and at least for one. Where there are none it costs nothing; another currency changes nothing.</summary>
    public Deal ForVideos(PriceInfo? price, Film film)
    {
        if (price is not { currency: PriceInfo.Currency.ads })
            return this;
        bool areSeveral = price.price > 1 && QvAdsHelper.HasAdverts;
        string uid = $"{this}";
        return this with { Film = film, Steps = areSeveral ? price.price : 1, Tracker = areSeveral ? DataManager.Instance.GetShopItemTracker(uid) ?? new() { UID = uid } : null };
    }

    /// <summary>The same several times at once.</summary>
    public Deal Times(int count) => count == 1 ? this : this with
    {
        Count = Count * count,
        Price = Many(Price, count),
        Keys = Keys * count,
        PriceBefore = PriceBefore is { } before ? Many(before, count) : null,
        Goods = Draw == null ? Many(Goods, count) : Goods,
        Draw = Draw is { } draw ? () => [.. Enumerable.Range(0, count).SelectMany(_ => draw())] : null,
        Left = Left is { } left ? () => Math.Min(left(), Alike) / count : null,
        Changes = Changes.ConvertAll(change => change with { Then = change.Now() + (change.Then - change.Now()) * count }),
        Mark = () =>
        {
            for (int i = 0; i < count; i++)
                Mark?.Invoke();
        },
    };

    /// <summary>All that are left, where they cost nothing and no video stands before each. When none is, all that will come again.</summary>
    public Deal AllIfFree => !IsFree || QvAdsHelper.HasAdverts ? this : Left?.Invoke() switch
    {
        > 1 and var left => Times(Math.Min(left, Alike)),
        0 when Stock > 1 => Times(Stock),
        _ => this,
    };

    /// <summary>
    /// Pays, marks, gives and saves, all in one step. Gives what came, or null when it is gone or cannot be paid: then nothing
    /// has changed. A step on the way gives an empty list. It shows nothing: that is for <see cref="Purchase"/> and the screens.
    /// </summary>
    public List<WSRewardData>? Take()
    {
        if (!IsOpen || Missing != null)
        {
            if (this is { IsFree: false, BringsSomething: false, IsNeedless: false, Changes.Count: 0 })
                World.Current.Log.Error($"{this} has a price and says nothing about what it brings: nobody gets it");
            return null;
        }
        if (IsStep)
        {
            isTaken = true;
            Tracker!.NumAdsWatched++;
            DataManager.Instance.AddShopItemTracker(Tracker);
            DataManager.Save(saveInBackground: true, forceSave: false);
            return [];
        }
        var coming = Draw?.Invoke() ?? Some(Goods.ConvertAll(Fitting));
        if (Draw != null && coming.Count == 0)
        {
            World.Current.Log.Error($"Nothing was drawn for {this}; it is not paid");
            return null;
        }
        isTaken = true;
        var log = Log ?? new(Kind, Id == "" ? "null" : Id, IsFree ? "claim" : "buy", "null");
        // First of all: what fails here costs nothing.
        Mark?.Invoke();
        Tracker?.NumAdsWatched = 0;
        if (!IsPaidByMark)
            Purse.Pay(Price, SpentOn ?? Kind, log);
        if (Tracker != null && coming is [{ item: { } item }, ..])
            ApplicationManager.LogEvent("ad_complete", ("placement", FormattableString.Invariant($"shop_ad_{item.infoId}_{item.quantity}")));
        var sent = coming.FindAll(IsSent);
        sent.ForEach(thing => DataManager.Instance.mailBoxData.CreateAndAddNewMail(Constant.productName, SentAs, thing, GameConstant.expireMailTime));
        // Missions count what is bought, not the gold for what is sold.
        bool isSold = Price.Exists(part => part.type != WSRewardData.RewardType.item);
        List<WSRewardData> given = [.. ClaimRewardHelper.Instance.StartClaimReward(WithoutSent(coming), onlyReceive: isSold, null, log), .. sent];
        ClaimRewardHelper.Instance.Sent.AddRange(sent);
        DataManager.Save(saveInBackground: true, forceSave: !IsFree || Draw != null);
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
        return given;
    }

    /// <summary>Of what comes: a letter shows the rest when it is opened.</summary>
    public List<WSRewardData> WithoutSent(List<WSRewardData> coming) => coming.FindAll(thing => !IsSent(thing));

    /// <summary>To whoever has not taken it in time: all of it in one letter.</summary>
    /// <param name="title">Of the letter, see <see cref="MailDetail.name"/>.</param>
    /// <param name="seconds">For which the letter lies there.</param>
    public void Send(string title, int seconds = GameConstant.expireMailTime)
    {
        if (!IsOpen)
            return;
        isTaken = true;
        Mark?.Invoke();
        DataManager.Instance.mailBoxData.CreateAndAddNewMail(title, SentAs, Goods, seconds);
        DataManager.Save(saveInBackground: true, forceSave: false);
    }

    /// <summary>
    /// All that are open, one after the other. Gives what the player holds now; what went to the mail box is left out, and
    /// <see cref="ClaimRewardHelper.CheckStatusMailChanged"/> tells of it.
    /// </summary>
    public static List<WSRewardData> TakeAll(IEnumerable<Deal> deals)
    {
        var helper = ClaimRewardHelper.Instance;
        List<WSRewardData> given = [];
        foreach (var deal in deals)
        {
            if (deal.Take() is { } come)
                given.AddRange(helper.WithoutSent(come));
        }
        return given;
    }

    public override string ToString() => Id == "" ? Kind : $"{Kind}/{Id}";

    /// <summary>Tables can say 0 of something, or promise experience to who has learnt all.</summary>
    private static List<WSRewardData> Some(List<WSRewardData> things) =>
        things.FindAll(thing => thing.item is not { quantity: 0 } && DataManager.Instance?.playerData.HasNoUseFor(thing) != true);

    private static WSRewardData Fitting(WSRewardData thing) =>
        thing.item is { } item && Purse.RoomFor(item.infoId) is var room && room < item.quantity ? new(item.infoId, room) : thing;

    private static List<WSRewardData> Many(List<WSRewardData> things, int count) =>
        [.. things.SelectMany(thing => thing.item is { } item ? [new(new StackableItemData(item.infoId, DataHelper.Times(item.quantity, count), item.extent))] : Enumerable.Repeat(thing, count))];
}

/// <summary>A number that a deal moves: "Stars 3 › 4".</summary>
/// <param name="Chance">Below 1 it can fail; the price is gone all the same.</param>
public sealed record Change(string Term, Func<float> Now, float Then, float Chance = 1)
{
    /// <summary>When the player looked at it.</summary>
    public float From { get; } = Now();

    /// <summary>Time moves it too, and that changes nothing about the deal.</summary>
    public bool Flows { get; init; }
}
