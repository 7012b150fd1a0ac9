using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A stat of a piece of gear: "Ship damage 6.4% +2.1".</summary>
public sealed class GearStatRow : Component
{
    private const string Gain = " +{0}";
    private const string Minus = "−";

    private Image icon;
    private Text name;
    private Text value;
    private Text change;

    /// <summary>The name's, from the right: beside a value, and without one.</summary>
    private float besideValue, alone;

    internal static StatDescription InfoOf(EquipmentItemStatId stat) => GameInformation.instance.equipmentInfos.statDescription.GetStatDescriptionWithId(stat)!;

    /// <summary>"6.4%"; nothing for what a piece has or has not.</summary>
    internal static string ValueOf(EquipmentItemStatId stat, float amount)
    {
        string words = InfoOf(stat).description;
        int place = words.IndexOf("{0}", StringComparison.Ordinal);
        return place < 0 ? "" : Number(amount) + (words.AsSpan(place).StartsWith("{0}%") ? "%" : "");
    }

    /// <param name="difference">To what is worn now; null when there is nothing to compare.</param>
    public void Show(EquipmentItemStatId stat, float amount, float? difference = null, bool isMain = false)
    {
        var info = InfoOf(stat);
        string words = info.description, number = Number(amount);
        // Most end with their value, some tell it on the way.
        int end = words.LastIndexOf(Gain, StringComparison.Ordinal);
        bool isSplit = end > 0 && words.Length - end <= Gain.Length + 1;
        icon.Picture = info.icon;
        name.Content = isSplit ? words[..end] : FBUtils.SafeStringFormat(words, number);
        name.Style = isMain ? TextStyles.RowTitle : TextStyles.Body;
        name.Object.Frame!.OffsetMax = name.Object.Frame.OffsetMax with { X = -(isSplit ? besideValue : alone) };
        value.Content = isSplit ? number + words[(end + Gain.Length)..] : "";
        change.Content = difference is not { } more || MathF.Round(more, 2) == 0 ? "" : Change(more, amount, words.Contains("{0}"));
        change.Color = Color.Parse(difference < 0 ? Markup.Lack : Markup.Gain);
    }

    /// <summary>What a piece has or has not is gained or lost whole: its hidden value says nothing.</summary>
    private static string Change(float more, float amount, bool isCounted) => (isCounted, more > 0) switch
    {
        (true, true) => "+" + Number(more),
        (true, false) => Minus + Number(-more),
        (false, _) when amount == 0 => Minus,
        _ => amount == more ? "+" : "",
    };

    private static string Number(float value) => value.ToString("0.##", Terms.Culture);
}
