using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An egg that the battle has brought while all nests were taken: it can be opened here, or is left behind.</summary>
public sealed class EggDetailController_OpenNowOnly : IPopupController
{
    private Text title;
    private Image picture;
    private Button btnOpenNow;

    /// <summary>For who has the season's perk.</summary>
    private Button btnInstantHatch;

    private EggInfo egg;
    private Action<List<WSRewardData>> opened;

    public void Init(EggInfo egg, Action<List<WSRewardData>> opened)
    {
        (this.egg, this.opened) = (egg, opened);
        title.Content = egg.myName;
        picture.Picture = egg.sprFull;
        btnOpenNow.Caption = Markup.Priced(Terms.Get("Battle/OpenChest"), Markup.Price(EggStoreData.OpenNow(egg, withPerk: false)));
        int free = WebserviceHelper.EggsOfPerk;
        btnInstantHatch.Object.Active = free > 0;
        btnInstantHatch.Caption = Markup.Priced(Terms.Get("Battle/OpenChest"), string.Format(Terms.Get("Battle/FreeLeftToday"), free));
        TakeBackKey("EggDetailController_OpenNowOnly_Close", Close);
        Show();
    }

    public void OnOpenNowClicked()
    {
        if (EggStoreData.OpenNow(egg, withPerk: false).Missing is { } missing)
            Purchase.PromptFor(missing);
        else
            Open(withPerk: false);
    }

    public void OnInstantHatchClicked() => Open(withPerk: true);

    private void Open(bool withPerk)
    {
        if (!IsOpen || WebserviceHelper.Instance.OpenEggNotInInventory(egg, withPerk) is not { } rewards)
            return;
        Close();
        PopupManager.Instance.CreatePopupRewardsSummary(rewards, () => opened(rewards), egg.myName);
    }
}
