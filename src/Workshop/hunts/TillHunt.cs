using System.Globalization;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Somebody presses what he cannot pay, and goes on with whatever is offered to him then. No press takes more than its button says; once he has
/// what he lacked, nobody sells him more of it; and then he can have what he wanted.
/// </summary>
internal sealed partial class TillHunt : TriesHunt
{
    private const int LongestWay = 10;

    /// <summary>Short numbers are cut after the third digit.</summary>
    private const double CutOff = 1.011;

    private static readonly ItemInfo.ItemID[] money = [ItemInfo.ItemID.gold, ItemInfo.ItemID.diamond, ItemInfo.ItemID.medal, ItemInfo.ItemID.stamina, ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO];

    public override string Name => "till";

    public override string Help => "what the player cannot pay, and what is sold to him then";

    protected override int Tries => 12;

    protected override SamplePlayer MakePlayer() => new() { map = Random.Next(4, 100), hasEvents = Random.Next(3) > 0, isRich = Random.Next(3) > 0, eggs = Random.Next(8), decks = Random.Next(4) };

    protected override IEnumerable<string> Try()
    {
        GoHome();
        Homecomer.LeaveAll(World);
        Home.GoToScreen(ChooseScreen());
        Settle();
        if (!IsHome || Hand.Choices(World.Root).FindAll(static choice => choice is Button && PriceOn(choice).Count > 0) is not { Count: > 0 } goods)
            yield break;
        var wanted = goods[Random.Next(goods.Count)];
        var price = PriceOn(wanted);
        // Diamonds buy whatever else is missing, and are there or not.
        Set(ItemInfo.ItemID.diamond, Random.Next(2) * 50_000);
        foreach (var (item, amount) in price)
            Set(item, Random.Next(amount));
        Home.LookAgain();
        Hand.Wait(0.5f);
        price = PriceOn(wanted);
        int popups = Popups.Count;
        Steps.Add($"{Purse.Of(ItemInfo.ItemID.diamond)} diamonds");
        foreach (string fault in Press(wanted))
            yield return fault;
        for (int left = LongestWay; left > 0 && IsHome && Popups.Count > popups; left--)
        {
            var popup = Popups[^1];
            var choices = Hand.Choices(popup.Object).FindAll(static choice => choice is Button);
            bool isPrompt = popup is PromptForMoneyController or PromptForResourceController;
            if ((isPrompt ? choices.Find(static choice => choice.Object.Name == "Take") : choices.Find(static choice => choice is Button { IsMain: true })) is not { } next)
                break;
            if (isPrompt && PriceOn(next).Count > 0 && price.Count > 0 && price.All(Holds))
                yield return $"{NameOf(next)} goes on selling, and {NameOf(wanted)} can be paid";
            foreach (string fault in Press(next))
                yield return fault;
        }
        if (!IsHome || Popups.Count != popups || price.Count == 0 || !price.All(Holds) || !wanted.Alive() || !wanted.IsUsable || !Hand.Reaches(wanted.Object) || !PriceOn(wanted).SequenceEqual(price))
            yield break;
        int changes = DataManager.Changes;
        foreach (string fault in Press(wanted))
            yield return fault;
        if (IsHome && Popups.Count == popups && DataManager.Changes == changes)
            yield return $"{NameOf(wanted)} can be paid by now, and does nothing";
    }

    /// <summary>Tells of what was taken beyond the price.</summary>
    private IEnumerable<string> Press(Selectable button)
    {
        string name = NameOf(button);
        var price = PriceOn(button);
        bool isPriced = price.Count > 0 || button.Caption.Contains(Terms.Get("UI/Free"), StringComparison.Ordinal);
        int[] had = Array.ConvertAll(money, Purse.Of);
        Steps.Add(name);
        Hand.Click(button.Object);
        Settle();
        if (!isPriced || !IsHome)
            yield break;
        foreach (var (item, before) in money.Zip(had))
        {
            if (before - Purse.Of(item) > price.Where(part => part.Item == item).Sum(static part => part.Amount * CutOff))
                yield return $"{name} takes {before - Purse.Of(item)} {item}";
        }
    }

    private static bool Holds((ItemInfo.ItemID Item, int Amount) part) => Purse.Of(part.Item) >= part.Amount * CutOff;

    private static void Set(ItemInfo.ItemID item, int amount) => Purse.Change(item, amount - Purse.Of(item));

    private static List<(ItemInfo.ItemID Item, int Amount)> PriceOn(Selectable button) =>
    [
        .. Amounts().Matches(button.Caption).Select(static match => (Item: Array.Find(money, item => ItemInfo.Of(item).icon.Path == match.Groups["icon"].Value), Amount: Number(match.Groups["number"].Value)))
            .Where(static part => part.Item != ItemInfo.ItemID.none && part.Amount > 0),
    ];

    private static int Number(string text) => (int)(double.Parse(text.TrimEnd('K', 'M'), NumberStyles.Number, CultureInfo.InvariantCulture) * (text[^1] switch { 'K' => 1e3, 'M' => 1e6, _ => 1 }));

    [GeneratedRegex("<icon=(?<icon>[^>]+)> *(<color=[^>]*>)?(?<number>[0-9][0-9.,]*[KM]?)")]
    private static partial Regex Amounts();
}
