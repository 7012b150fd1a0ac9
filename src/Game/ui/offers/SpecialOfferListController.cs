using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The special offers that run, a tab for each. Every pack of an offer can be had once.</summary>
public sealed class SpecialOfferListController : IPopupController
{
    /// <summary>The first of them that still has something is open.</summary>
    private static readonly SpecialOfferPackType[] first = [SpecialOfferPackType.Starter, SpecialOfferPackType.PlayGameOffer, SpecialOfferPackType.DailyOffer, SpecialOfferPackType.WeeklyOffer];

    private Dictionary<SpecialOfferPackType, Toggle> tabs = [];
    private CDTimeView timeLeft;

    /// <summary>Pictures that stand with the name of the offer.</summary>
    private Image banner, icon, line;
    private Text txtName, txtAbout;

    private Template rowTemplate;
    private SceneObject rowContainer;
    private List<PackCardUi> rows = [];
    private SpecialOfferPackType? chosen, presented;

    private static SpecialOfferPackData Offers => DataManager.Instance.specialOfferPackData;

    private static SeenNews Seen => DataManager.Instance.seenNews;

    private static string KeyOf(SpecialOfferPackType type) => $"{nameof(SpecialOfferPackData)}.{type}";

    public override void StartShow()
    {
        chosen = presented = null;
        foreach (var offer in Offers.specialOffers)
            offer.canPopUp = false;
        TakeBackKey("SpecialOfferListController_OnCloseClick", Close);
        Refresh();
        base.StartShow();
    }

    protected override void ShowChanges() => Refresh();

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
        var shown = open.Find(offer => offer.type == chosen) ?? open.Find(static offer => offer.Gifts > 0) ?? open[0];
        chosen = shown.type;
        if (presented != chosen)
        {
            presented = chosen;
            TallyHiveController.Instance.LogPresented(shown.type);
            TallyHiveController.Instance.LogIAPShow(shown.type);
        }
        var badges = Object.GetOrAdd<NoticeBadgeManager>();
        foreach (var (type, tab) in tabs)
        {
            tab.Object.Active = open.Exists(offer => offer.type == type);
            tab.SetSilently(type == chosen);
            int gifts = open.Find(offer => offer.type == type)?.Gifts ?? 0;
            if (type == chosen)
                Seen.Look(KeyOf(type), gifts);
            badges.Mark(tab.Object.Frame!, Seen.MarkOf(KeyOf(type), gifts > 0 ? NoticeBadgeType.Red : NoticeBadgeType.None, gifts));
        }
        timeLeft.Load(shown.expireTime, Refresh);
        timeLeft.Play();
        ShowBanner(shown.type);
        var packs = shown.InOrder.Select(pack => PackCard.Of(pack, shown.type)).OfType<PackCard>().ToList();
        rows.Show(packs.Count, rowTemplate, rowContainer, (row, i) => row.Load(packs[i], _ => Refresh()));
    }

    private void ShowBanner(SpecialOfferPackType type)
    {
        txtAbout.Content = GameInformation.instance.specialOfferInfo.specialOfferPacks.Find(info => info.type == type)?.description ?? "";
        if (!GameInformation.instance.commonSprites.specialOfferBorder.TryGetValue(type, out var look))
            return;
        (banner.Picture, icon.Picture, line.Color) = (look.tabBg, look.iconSprite, look.tabLineColor);
        (txtName.Content, txtName.Color) = (Terms.Get(look.tabTitleId), look.titleColor);
    }
}
