using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The special offers that run, a tab for each. Every pack of an offer can be had once.</summary>
public sealed class SpecialOfferListController : IPopupController
{
    /// <summary>The first of them that runs is open.</summary>
    private static readonly SpecialOfferPackType[] first = [SpecialOfferPackType.Starter, SpecialOfferPackType.PlayGameOffer, SpecialOfferPackType.DailyOffer, SpecialOfferPackType.WeeklyOffer];

    private Dictionary<SpecialOfferPackType, Toggle> tabs = [];
    private CDTimeView timeLeft = null!;
    private Template rowTemplate = null!;
    private SceneObject rowContainer = null!;
    private List<PackCardUi> rows = [];
    private SpecialOfferPackType? chosen;

    private static SpecialOfferPackData Offers => DataManager.Instance.specialOfferPackData;

    public override void StartShow()
    {
        chosen = null;
        foreach (var offer in Offers.specialOffers)
            offer.canPopUp = false;
        TakeBackKey("SpecialOfferListController_OnCloseClick", Close);
        Refresh();
        base.StartShow();
    }

    protected override void OnClosed() => EventSystemServiceStatic.DispatchAll(GameConstant.EVENT_POPUP_SPECIAL_OFFER_CLOSED);

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var (type, tab) in tabs)
        {
            tab.Changed = isOn =>
            {
                if (!isOn)
                    return;
                chosen = type;
                Refresh();
            };
        }
    }

    /// <summary>An offer can end while the player looks at it.</summary>
    private void Refresh()
    {
        var open = first.Select(Offers.Of).OfType<WSSpecialOfferPack>().Where(offer => TimeLeft.Until(offer.expireTime) > TimeSpan.Zero).ToList();
        if (open.Count == 0)
        {
            Close();
            return;
        }
        var shown = open.Find(offer => offer.type == chosen) ?? open[0];
        chosen = shown.type;
        var badges = Object.GetOrAdd<NoticeBadgeManager>();
        foreach (var (type, tab) in tabs)
        {
            tab.Object.Active = open.Exists(offer => offer.type == type);
            tab.SetSilently(type == chosen);
            badges.Mark(tab.Object.Frame!, open.Exists(offer => offer.type == type && offer.HasGift));
        }
        timeLeft.Load(shown.expireTime, Refresh);
        timeLeft.Play();
        var packs = shown.InOrder.Select(PackCard.Of).OfType<PackCard>().ToList();
        rows.Show(packs.Count, rowTemplate, rowContainer, (row, i) => row.Load(packs[i], _ => Refresh()));
    }
}
