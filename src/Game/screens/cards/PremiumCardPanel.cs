namespace Cindertide.Game;

/// <summary>Two cards side by side that bring something every day.</summary>
public sealed class PremiumCardPanel : PanelController
{
    /// <summary>In the order of the catalogue.</summary>
    private List<PremiumCardView> CardViews = [];

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Load();
    }

    public override void LookAgain()
    {
        base.LookAgain();
        Load();
    }

    public void OnCloseClicked() => MainMenuScreenController.Current.GoBack();

    public void Load()
    {
        var cards = GameInformation.instance.PremiumCardInfo.CardInfos;
        for (int i = 0; i < CardViews.Count; i++)
            CardViews[i].Load(GameInformation.instance.GetCardInfo(cards[i].CardId)!, Load);
    }
}
