using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One thing for sale or free, with all that its <see cref="Deal"/> says. It draws itself anew when that is taken, and while it counts down.</summary>
public class ShopItemUi : Component, ILooksAgain
{
    private const float Pale = 0.55f;

    /// <summary>The player does not want to be asked before a trade, until the program ends.</summary>
    private sealed class Trust
    {
        public bool IsGiven;
    }

    private RewardCellController_v2? cell;
    private Text? txtName;

    /// <summary>What the player lacks, the price before a discount, or how many are left.</summary>
    private Text? txtNote;

    private ShopBuyButton shopBuyButton;
    private SceneObject ribbon;
    private Text txtRibbon;
    private SceneObject sold;
    private Text txtSold;

    /// <summary>A light for each pack, in place of the note.</summary>
    private SceneObject? packs;
    private Template? packPrefab;
    private List<Image> lights = [];

    private Func<Deal>? make;
    private Deal deal;
    private Action<List<WSRewardData>?>? done;
    private bool isConfirmed;
    private Func<ItemInfo.ItemID, SceneObject?>? placeOf;

    protected Deal Deal => deal;

    /// <summary>The screen shows by itself what came.</summary>
    protected virtual bool IsToldElsewhere => false;

    /// <summary>Empty for none.</summary>
    protected virtual string Ribbon => Discount() is > 0 and var percent ? string.Create(CultureInfo.InvariantCulture, $"−{percent}%") : "";

    /// <summary>On the button, where it is not the price.</summary>
    protected virtual string? Caption => null;

    /// <summary>Title and words of what the player is asked first, where there is no way back.</summary>
    protected virtual (string Title, string Words)? Question => null;

    /// <summary>It was never had: something else comes first.</summary>
    protected virtual bool IsYetToCome => false;

    /// <summary>Stands where the price stood.</summary>
    protected virtual string Gone => Terms.Get(deal.IsFree ? "Offer/Taken" : "Events/SoldOut");

    /// <param name="offer">Makes the deal; asked again after each time it was taken.</param>
    /// <param name="whenTaken">What else changes on the screen.</param>
    /// <param name="confirms">Shows the goods and the price once more before it is paid. What is free needs no such question.</param>
    /// <param name="place">Where things of a kind fly to. What has no place on the screen is told in a popup.</param>
    public void Load(Func<Deal> offer, Action<List<WSRewardData>?>? whenTaken = null, bool confirms = true, Func<ItemInfo.ItemID, SceneObject?>? place = null)
    {
        (make, done, isConfirmed, placeOf) = (offer, whenTaken, confirms, place);
        Refresh();
    }

    public void Refresh()
    {
        deal = make!();
        ShowGoods();
        ShowState();
    }

    /// <summary>The next day can have it for another price.</summary>
    public void LookAgain()
    {
        if (make != null)
            Refresh();
    }

    protected virtual void ShowGoods()
    {
        cell!.SetData(deal.Goods.FirstOrDefault());
        if (txtName != null)
            txtName.Content = cell.Name;
    }

    protected override void OnEnabled() => StartRoutine(Count());

    private void ShowState()
    {
        string? wait = ShopBuyButton.TimeUntil(deal);
        bool isGone = !deal.IsOpen && wait == null;
        shopBuyButton.Load(deal, Buy, Caption);
        shopBuyButton.Object.Active = !isGone;
        sold.Active = isGone;
        txtSold.Content = Gone;
        cell?.SetTick(isGone && !IsYetToCome);
        cell?.SetGrayScale(isGone);
        Object.Get<CanvasGroup>()!.Alpha = isGone ? Pale : 1;
        txtRibbon.Content = Ribbon;
        ribbon.Active = txtRibbon.Content != "" && !isGone;
        txtNote?.Content = isGone ? "" : Note();
        if (packs != null)
            ShowPacks();
        ShowLook(isGone);
    }

    /// <summary>Of what has colours of its own.</summary>
    protected virtual void ShowLook(bool isGone) { }

    private void Buy()
    {
        // Of a pack all is shown at once.
        bool isPack = deal.Goods.Count > 1, canFly = placeOf != null && deal.Goods.TrueForAll(good => good.item is { } item && placeOf(item.infoId) != null);
        // Tokens are there to be traded; diamonds and the like are always asked for.
        var trust = deal.Price.TrueForAll(part => part.item is { } item && ItemInfo.IsEventToken(item.infoId)) ? World.Get<Trust>() : null;
        bool shows = !canFly && !isPack && !IsToldElsewhere;
        if (Question is { } question)
            PopupManager.Instance.CreatePopupDialog(question.Title, question.Words, Caption ?? "", Constant.kCancel, okayBtnType: "red", onSubmit: () => Purchase.Start(deal, Finish, shows))?.SetEnableBackKey(true);
        else if (isConfirmed && !deal.IsFree && trust is not { IsGiven: true })
            Purchase.Confirm(deal, Finish, dontAskAgain: trust == null ? null : isGiven => trust.IsGiven = isGiven, shows: shows);
        else
            Purchase.Start(deal, Finish, shows);

        void Finish(List<WSRewardData>? given)
        {
            if (canFly && given != null)
                GoodsFlight.Play(given, Object, placeOf!);
            else if (isPack && given != null)
                ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(deal.WithoutSent(given), null);
            Refresh();
            done?.Invoke(given);
        }
    }

    /// <summary>How many are left, which nothing else tells; else what its colour or the ribbon hint at.</summary>
    protected virtual string Note()
    {
        if (packs == null && deal.Left?.Invoke() is > 1 and var left)
            return FBUtils.SafeStringFormat(Terms.Get("Events/Left"), left);
        if (deal.Missing is { item: { myInfo: { } info } part })
        {
            string missing = $"{AbbrevationUtility.AbbreviateAmount(part.quantity - Purse.Of(info.id))} <icon={info.icon.Path}>";
            return Markup.Coloured(FBUtils.SafeStringFormat(Terms.Get("Shop/Short"), missing), Markup.Lack);
        }
        return Discount() > 0 ? FBUtils.SafeStringFormat(Terms.Get("Shop/Before"), deal.PriceBefore![0].item.quantity) : "";
    }

    /// <summary>Percent.</summary>
    private int? Discount() => deal is { PriceBefore: [{ item: { quantity: > 0 } before }], Price: [{ item: { } now }] } && before.infoId == now.infoId
        ? 100 * (before.quantity - now.quantity) / before.quantity
        : null;

    private void ShowPacks()
    {
        int left = deal.Left?.Invoke() ?? 0;
        int all = Math.Max(deal.Stock, left);
        lights.Show(all > 1 ? all : 0, packPrefab!, packs!, (light, i) => light.Picture = Assets.Load<Picture>(i < left ? "ui/marks/pack" : "ui/marks/pack-gone"));
    }

    private IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            if (deal?.Next != null)
                ShowState();
            else if (txtNote is { Content: not "" })
                txtNote.Content = Note();
        }
    }
}
