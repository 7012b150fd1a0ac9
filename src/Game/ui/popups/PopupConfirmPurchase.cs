using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The last look at a <see cref="Deal"/> before it is paid. Of what is there several times the player says how many.</summary>
public sealed class PopupConfirmPurchase : IPopupController
{
    private Text txtName;

    /// <summary>Shown for one thing alone: what it is, how much of it is there already, how many are left.</summary>
    private SceneObject about;

    private RewardCellController_v2 rewardCell;
    private Text txtAbout;
    private Text txtStock;

    /// <summary>Holds the cells of a pack of several things.</summary>
    private SceneObject rewardHolder;

    private Template rewardCellPrefab;
    private List<RewardCellController_v2> cells = [];

    private QuantityInput count;
    private Text txtPurse;
    private SceneObject again;
    private Toggle toggleDontShow;
    private Button btnBuy;

    private Deal deal;
    private Action<Deal?>? answered;

    /// <summary>Of what never runs out one is bought at a time.</summary>
    private int Stock => Math.Min(deal.Left?.Invoke() is { } left and not int.MaxValue ? left : 1, deal.Alike);

    /// <param name="answer">Told once what to buy, or null for nothing, however the popup closes.</param>
    /// <param name="dontAskAgain">Told when the player wants to be asked, or not, the next time. Without it there is no such switch.</param>
    public void Load(Deal offered, string? title, Action<Deal?> answer, Action<bool>? dontAskAgain)
    {
        (deal, answered) = (offered, answer);
        about.Active = deal.Goods.Count == 1;
        rewardHolder.Active = deal.Goods.Count > 1;
        if (about.Active)
            ShowAbout(deal.Goods[0]);
        else
            RewardCellController_v2.ShowAll(deal.Goods, cells, rewardCellPrefab, rewardHolder);
        txtName.Content = title ?? (about.Active ? rewardCell.Name : Terms.Get("UI/Buy"));
        count.Object.Active = Stock > 1;
        again.Active = dontAskAgain != null;
        toggleDontShow.Changed = null;
        toggleDontShow.SetSilently(false);
        toggleDontShow.Changed = dontAskAgain;
        count.onQuantityChange = ShowPrice;
        count.Load(Stock, atLeast: 1);
        TakeBackKey("PopupConfirmPurchase_OnCancel", Close);
        Show();
    }

    public void OnClickedBuy()
    {
        if (isClosing)
            return;
        Answer(deal.Times(count.currentQuantity));
        Close();
    }

    protected override void OnClosed() => Answer(null);

    /// <summary>What is asked about stays as it was shown, or is gone with its day.</summary>
    protected override void ShowChanges()
    {
        if (deal.IsOpen)
            ShowPrice(count.currentQuantity);
        else
            Close();
    }

    private void ShowPrice(int amount)
    {
        var chosen = deal.Times(amount);
        btnBuy.ShowPrice(Terms.Get("UI/Buy"), chosen);
        txtPurse.Object.Active = !chosen.IsFree;
        txtPurse.Content = string.Join("   ", chosen.Price.Select(Markup.Payment));
    }

    private void ShowAbout(WSRewardData thing)
    {
        rewardCell.SetData(thing);
        var text = thing.type switch
        {
            WSRewardData.RewardType.item => ItemTooltip.Of(thing.item),
            WSRewardData.RewardType.equipment => new(Description: ItemTooltip.OfStats(thing.equipment)),
            WSRewardData.RewardType.mount => new(Description: IMountInfo.Of(thing.rewardMount).description),
            WSRewardData.RewardType.pet when IPetInfo.Of(thing.pet.petType) is var drone => new(Description: drone.IsFood ? drone.description : drone.basicAttackInfo.description),
            _ => new(),
        };
        txtAbout.Content = text.Description;
        string have = text.YouHaveValue == "" ? "" : FBUtils.SafeStringFormat(Terms.Get("UI/YouHave"), text.YouHaveValue);
        string left = Stock > 1 ? string.Create(CultureInfo.InvariantCulture, $"{Terms.Get("UI/In stock:")} {Markup.Coloured($"{Stock}", "#FFFB45")}") : "";
        txtStock.Content = string.Join("   ", new[] { have, left }.Where(part => part != ""));
    }

    private void Answer(Deal? chosen)
    {
        var answer = answered;
        answered = null;
        answer?.Invoke(chosen);
    }
}
