using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Any button that names a price: <c>button.ShowPrice("Open", deal)</c>. Its colours and its caption go together: while the player has too little
/// it is violet, since what is lacking cannot be read on gold or green.
/// </summary>
public sealed class PricedButton : Component, ILooksAgain
{
    /// <summary>On which <see cref="Markup.Lack"/> can be read.</summary>
    private const string Dark = "secondary";

    private Selectable? button;

    /// <summary>Of one that can be paid.</summary>
    private string role = "";

    /// <summary>What it has shown last, if that was a deal's price.</summary>
    private (string Caption, Deal Deal)? priced;

    /// <summary>The player may have more by now, or less.</summary>
    public void LookAgain()
    {
        if (priced is var (caption, deal))
            Show(caption, deal, null);
    }

    internal void Show(string caption, Deal deal, string? colours)
    {
        Show(PricedButtons.Worded(caption, Markup.Price(deal)), deal.Missing == null, colours);
        priced = (caption, deal);
    }

    internal void Show(string caption, bool isEnough, string? colours)
    {
        priced = null;
        button ??= Object.Get<Selectable>()!;
        if (role == "")
            role = button.Role != "" ? button.Role : Dark;
        role = colours ?? role;
        string shown = isEnough ? role : Dark;
        if (button.Role != shown)
            button.Role = shown;
        button.Caption = caption;
    }
}

public static class PricedButtons
{
    /// <param name="caption">What it does, above the price; empty where the price says it all.</param>
    /// <param name="role">Its colours while the price can be paid; the template's if nothing is said.</param>
    public static void ShowPrice(this Selectable button, string caption, Deal deal, string? role = null) =>
        button.Object.GetOrAdd<PricedButton>().Show(caption, deal, role);

    /// <summary>The same for a price that is no deal's.</summary>
    public static void ShowPrice(this Selectable button, string caption, string price, bool isEnough, string? role = null) =>
        button.Object.GetOrAdd<PricedButton>().Show(Worded(caption, price), isEnough, role);

    internal static string Worded(string caption, string price) => caption == "" ? price : price == "" ? caption : Markup.Priced(caption, price);
}
