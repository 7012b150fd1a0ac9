using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How texts show prices, gains and what is beside the point.</summary>
public static class Markup
{
    public const string Gain = "#9BEE7C";
    public const string Lack = "#FF9DB4";

    public const string Star = "<icon=ui/marks/star-full>";

    private const string Pale = "#DCD4FA";

    /// <summary>Long lists ask for them with every row that comes into view.</summary>
    private static readonly string?[] shortLevels = new string?[101];

    private static readonly string[] numbers = [.. Enumerable.Range(0, 101).Select(number => number.ToString(CultureInfo.InvariantCulture))];

    public static string Icon(string name) => $"<icon=ui/icons/{name}>";

    /// <summary>Of a ship, a drone or a foe, behind the sign of its element.</summary>
    public static string Named(ICharacterController.Element element, string name) =>
        GameInformation.instance.commonSprites.IconOf(element) is { } sign ? $"<icon={sign.Path}> {name}" : name;

    /// <summary>Of a ship: R, SR, SSR.</summary>
    public static string Grade(int grade) => $"<icon=ui/marks/grade-{Math.Clamp(grade, 1, 3)}>";

    public static string Coloured(string text, string color) => $"<color={color}>{text}</color>";

    public static string Small(string text) => $"<size=72%>{text}</size>";

    public static string Aside(string text) => Small(Coloured(text, Pale));

    /// <summary>A button's caption with what it costs below.</summary>
    public static string Priced(string caption, string price) => $"{caption}<br>{Small(price)}";

    /// <summary>So much of it, with its picture.</summary>
    public static string Amount(ItemInfo.ItemID item, int amount) => $"<icon={ItemInfo.Of(item).icon.Path}> {Number(amount)}";

    /// <summary>Rewards by their names, one kind below the other; of many only the first.</summary>
    public static string Things(IReadOnlyList<WSRewardData> things)
    {
        const int most = 3;
        var kinds = things.GroupBy(NameOf).ToList();
        return string.Join("<br>", kinds.Take(most).Select(static kind => Times(kind.Key, kind.Sum(static thing => thing.item?.quantity ?? 1)))) + (kinds.Count > most ? " …" : "");
    }

    private static string NameOf(WSRewardData thing) => thing.type switch
    {
        WSRewardData.RewardType.item => ItemInfo.Of(thing.item.infoId) is var item ? $"<icon={item.icon.Path}> {item.myName}" : "",
        WSRewardData.RewardType.pet => IPetInfo.Of(thing.pet.petType).petName,
        WSRewardData.RewardType.mount => IMountInfo.Of(thing.rewardMount).mountName,
        _ => ItemInfo.Of(thing.equipment.infoId).myName,
    };

    /// <summary>An amount of something that the player has too little of stands out.</summary>
    public static string Price(string icon, int price, int balance) =>
        $"{Icon(icon)} {Lacking(AbbrevationUtility.AbbreviateAmount(price), balance < price)}";

    /// <summary>All that a deal takes, what the player has too little of in its colour.</summary>
    public static string Price(Deal deal) => deal switch
    {
        { Keys: > 0 and var keys } => $"{Icon("key")} {Number(keys)}  {Money(deal)}".TrimEnd(),
        { Price.Count: 0 } => RewardAdHelper.SignOf(deal.Film) + Terms.Get("UI/Free"),
        { Price.Count: 1 } => PricePart(deal.Price[0]),
        _ => Small(string.Join("<br>", deal.Price.Select(PricePart))),
    };

    /// <summary>The same, with what it cost before a discount.</summary>
    public static string PriceAndBefore(Deal deal) =>
        deal.PriceBefore is [{ item: { } before }] ? $"{Price(deal)} {Coloured(FBUtils.SafeStringFormat(Terms.Get("Shop/Before"), before.quantity), Pale)}" : Price(deal);

    /// <summary>The same in one line, without the drones and pieces of gear that are given up.</summary>
    public static string Money(Deal deal) => string.Join("  ", deal.Price.Where(part => part.item != null).Select(PricePart));

    /// <summary>What is there of it, and what will be: "3,410 › 3,306".</summary>
    public static string Payment(WSRewardData part)
    {
        if (part.item?.myInfo is not { } info)
            return "";
        int had = Purse.Of(info.id);
        string icon = $"<icon={info.icon.Path}> ";
        return Purse.Holds(part) ? $"{icon}{Number(had)}  {Coloured("›", Pale)}  {icon}{Number(had - part.item.quantity)}" : icon + Coloured(Number(had), Lack);
    }

    private static string PricePart(WSRewardData part) => part.item?.myInfo is { } info
        ? $"<icon={info.icon.Path}> {Lacking(AbbrevationUtility.AbbreviateAmount(part.item.quantity), !Purse.Holds(part))}"
        : "";

    private static string Lacking(string amount, bool isLacking) => isLacking ? Coloured(amount, Lack) : amount;

    private static string ShortLevelText(int level) => FBUtils.SafeStringFormat(Terms.Get("UI/ShortLevel"), level);

    /// <summary>In rows and cells.</summary>
    public static string ShortLevel(int level) => (uint)level < (uint)shortLevels.Length ? shortLevels[level] ??= ShortLevelText(level) : ShortLevelText(level);

    /// <summary>Forgets the texts of the former language.</summary>
    public static void ResetLocalize() => Array.Clear(shortLevels);

    /// <summary>With separators. Small ones cost nothing.</summary>
    public static string Number(int number) => (uint)number < (uint)numbers.Length ? numbers[number] : Constant.FormatMoneyDisplay(number);

    /// <summary>Scores have fractions, and only whole points are shown: nowhere one more than was won.</summary>
    public static string Score(float score) => MathF.Floor(score).ToString("N0", Terms.Culture);

    /// <summary>What one press does so many times. What is left of it is counted one by one, too.</summary>
    public static string Times(string words, int times) => times > 1 ? $"{words} ×{times}" : words;

    /// <summary>"1,511/105".</summary>
    public static string Share(int number, int of) => $"{Number(number)}/{Number(of)}";

    /// <summary>"30 › 40".</summary>
    public static string Step(int now, int then) => Step(Number(now), Number(then), isLess: then < now);

    /// <summary>Of power: "12.8K › 1,158".</summary>
    public static string PowerStep(float now, float then) => Step(AbbrevationUtility.AbbreviateAmount((int)now), AbbrevationUtility.AbbreviateAmount((int)then), isLess: then < now);

    private static string Step(string now, string then, bool isLess) => $"{now} {Coloured("›", Pale)} {Coloured(then, isLess ? Lack : Gain)}";

    /// <summary>"Power 8,523  +614"; no gain is shown where there is none.</summary>
    public static string Power(float power, float gain = 0) =>
        $"{Terms.Get("MountPetDetail/Power")} {AbbrevationUtility.AbbreviateAmount((int)power)}{(gain >= 1 ? "  " + Coloured("+" + AbbrevationUtility.AbbreviateAmount((int)gain), Gain) : "")}";

    /// <summary>"Level 12 of 40".</summary>
    public static string Level(int level, int highest) =>
        $"{FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), level)}  {Aside(FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/Of"), highest))}";
}
