using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Two cards side by side that bring something every day.</summary>
public sealed class PremiumCardPanel : PanelController
{
    /// <summary>What has led here, as reports count it.</summary>
    public enum Way
    {
        Player,
        ClosedBanner,
        SpecialPack,
        NoticeOfAdvert,
    }

    private sealed class LastWay
    {
        public Way From;
    }

    /// <summary>Set by whoever opens it unasked; the player's own way else.</summary>
    public static Way OpenedFrom { get => World.Current.Get<LastWay>().From; set => World.Current.Get<LastWay>().From = value; }

    /// <summary>In the order of the catalogue.</summary>
    private List<PremiumCardView> CardViews = [];

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Load();
    }

    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        OpenedFrom = Way.Player;
    }

    protected override void ShowChanges() => Load();

    public void OnCloseClicked() => MainMenuScreenController.Current.GoBack();

    public void Load()
    {
        var cards = GameInformation.instance.PremiumCardInfo.CardInfos;
        for (int i = 0; i < CardViews.Count; i++)
            CardViews[i].Load(GameInformation.instance.GetCardInfo(cards[i].CardId)!, Load);
    }
}
