using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something that is needed: how much of it is there, and how much a gift adds.</summary>
public sealed class NeedRow : Component
{
    private Image icon;
    private Text txtWhat, txtCount, txtGives;
    private UIEstimateShipPartController bar;

    /// <summary>Of the words above the bar.</summary>
    private float line;

    public void Show(StackableItemData gift, int have, int need)
    {
        (icon.Picture, txtWhat.Content) = (gift.myInfo?.icon, gift.myInfo?.myName ?? "");
        // Some comes on top of what is needed.
        bar.Object.Active = need > 0;
        var words = txtWhat.Object.Frame!;
        words.AnchoredPosition = words.AnchoredPosition with { Y = need > 0 ? line : 0 };
        txtCount.Content = need == 0 ? "" : FBUtils.SafeStringFormat(Terms.Get("UI/CountOf"), AbbrevationUtility.AbbreviateAmount(have), AbbrevationUtility.AbbreviateAmount(need));
        txtGives.Content = $"+{AbbrevationUtility.AbbreviateAmount(gift.quantity)}";
        bar.FillInProgressBar(have, gift.quantity, need);
    }

    protected override void OnCreated() => line = txtWhat.Object.Frame!.AnchoredPosition.Y;
}
