using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An egg that the battle has brought while all nests were taken: it can be opened here, or is left behind.</summary>
public sealed class EggDetailController_OpenNowOnly : IPopupController
{
    private Text title;
    private Image picture;
    private Button btnOpenNow;

    /// <summary>Opens at once, for who has the season's perk.</summary>
    private Button btnInstantHatch;

    private EggSlotData egg;
    private Action<List<WSRewardData>> opened;

    public void Init(EggInfo? info, Action<List<WSRewardData>> opened)
    {
        (egg, this.opened) = (EggStoreData.Homeless(info!.id), opened);
        title.Content = info.myName;
        picture.Picture = info.sprFull;
        bool isFree = EggStoreData.LeftOfPerk > 0;
        btnInstantHatch.Object.Active = btnInstantHatch.IsMain = isFree;
        btnOpenNow.IsMain = !isFree;
        btnOpenNow.ShowPrice(Terms.Get("Battle/OpenChest"), EggStoreData.OpenNow(egg), isFree ? "secondary" : "primary");
        btnInstantHatch.Caption = Markup.Priced(Terms.Get("Battle/OpenChest"), FBUtils.SafeStringFormat(Terms.Get("EggDetail/FreeLeft"), EggStoreData.LeftOfPerk));
        TakeBackKey("EggDetailController_OpenNowOnly_Close", Close);
        Show();
    }

    public void OnOpenNowClicked() => Open(EggStoreData.OpenNow(egg));

    public void OnInstantHatchClicked() => Open(EggStoreData.OpenWithPerk(egg));

    private void Open(Deal deal) => Purchase.Start(deal, given =>
    {
        if (given == null)
            return;
        Close();
        PopupManager.Instance.CreatePopupRewardsSummary(given, () => opened(given), title.Content);
    }, shows: false);
}
