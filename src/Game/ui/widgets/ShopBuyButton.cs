using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A button that says what a <see cref="Deal"/> takes: green for nothing, violet for a price, the time until it is there again.</summary>
public sealed class ShopBuyButton : Component, ILooksAgain
{
    private Button button;

    /// <summary>What it does, above the price; then it also says how often.</summary>
    private string term = "";

    /// <summary>Colours of a button that takes something.</summary>
    private string role = "secondary";

    private Deal? deal;
    private string? caption;

    private readonly Countdown countdown = new();

    /// <summary>It says how long that takes, second by second, and opens then.</summary>
    private bool IsWaiting => deal is { IsOpen: false, Next: not null };

    public bool IsMain { set => button.IsMain = value; }

    /// <param name="buy">Called by a click while it can be had. Who has too little is told so by the <see cref="Purchase"/>.</param>
    /// <param name="words">In place of the price.</param>
    public void Load(Deal offered, Action buy, string? words = null)
    {
        (deal, caption) = (offered, words);
        button.Click = buy;
        LookAgain();
    }

    public void LookAgain()
    {
        Show();
        if (IsWaiting)
            countdown.Start(this, deal!.Next!(), _ => Show(), Show);
        else
            countdown.Stop();
    }

    protected override void OnEnabled()
    {
        if (IsWaiting)
            LookAgain();
    }

    private void Show()
    {
        if (deal == null)
            return;
        button.Interactable = deal.IsOpen;
        if (caption != null)
        {
            button.ShowPrice("", caption, isEnough: true, role);
            return;
        }
        string price = TimeUntil(deal) ?? (deal.Tracker is { } steps ? Markup.Priced(Markup.Price(deal), $"{steps.NumAdsWatched}/{deal.Steps}") : Markup.Price(deal));
        if (term != "" && deal is { IsOpen: true, Left: { } left })
            price = deal.IsFree ? RewardAdHelper.SignOf(deal.Film) + FBUtils.SafeStringFormat(Terms.Get("Battle/FreeLeft"), left()) : $"{price}, {FBUtils.SafeStringFormat(Terms.Get("Events/Left"), left())}";
        button.ShowPrice(term == "" ? "" : Terms.Get(term), price, deal.Missing == null, deal.IsFree ? "confirm" : role);
    }

    /// <summary>Null for what is there, or never comes again.</summary>
    internal static string? TimeUntil(Deal deal) =>
        !deal.IsOpen && deal.Next is { } next && TimeLeft.Until(next()) is { Ticks: > 0 } left ? TimeLeft.Text(left) : null;
}
