using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A part of a price, with what there is of it.</summary>
public sealed class CostRow : Component
{
    private Image icon;
    private Text title;
    private Text count;
    private Slider bar;
    private Image fill;

    public SceneObject Picture => icon.Object;

    /// <param name="words">What it is, or what it is for.</param>
    /// <param name="need">0 where nothing is asked for: then it just tells what there is.</param>
    public void Show(Picture newIcon, string words, int held, int need, string palette = "primary")
    {
        icon.Picture = newIcon;
        title.Content = words;
        string has = Amount(held);
        count.Content = need == 0 ? has : $"{Markup.Coloured(has, held < need ? Markup.Lack : Markup.Gain)}/{Amount(need)}";
        bar.Object.Active = need > 0;
        bar.NormalizedValue = need > 0 ? held / (float)need : 0;
        fill.Palette = palette;
    }

    private static string Amount(int amount) => amount < 10_000 ? Constant.FormatMoneyDisplay(amount) : AbbrevationUtility.AbbreviateAmount(amount);
}
