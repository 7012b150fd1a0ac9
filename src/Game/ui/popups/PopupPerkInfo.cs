using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the perks of a pass do.</summary>
public sealed class PopupPerkInfo : IPopupController
{
    private Template row;
    private SceneObject holder;
    private List<RectFrame> listPerkPreviewers = [];

    public void Init(List<ItemInfo> perks)
    {
        listPerkPreviewers.Show(perks.Count, row, holder, (shown, i) =>
        {
            shown.Object.Find("Icon")!.Get<Image>()!.Picture = perks[i].icon;
            shown.Object.Find("Title")!.Get<Text>()!.Content = perks[i].myName;
            shown.Object.Find("Words")!.Get<Text>()!.Content = Describe(perks[i]);
        });
        TakeBackKey("PopupPerkInfo_Close", Close);
        Show();
    }

    /// <summary>The one for eggs says how many it can still open.</summary>
    private static string Describe(ItemInfo perk) => perk.id == ItemInfo.ItemID.EggHatchPerk
        ? FBUtils.SafeStringFormat(Terms.Get("UI/Season Perk Egg Hatch New"), $"{FreeOffers.EggOfPerk.Left}/{GameInformation.instance.maxTimeInstanceOpenChestPerk}")
        : perk.description;
}
