#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player picks what a reward becomes and gets it at once. Whoever asked hears exactly once whether it was given.</summary>
public sealed class PopupRewardSelect : IPopupController
{
    private const int columns = 4;
    private const float mostRows = 3.4f;
    private const float rowHeight = 146;

    private Template rewardCellPrefab;
    private SceneObject cellContainer;

    /// <summary>As high as its rows, up to the point where it scrolls.</summary>
    private LayoutElement list;

    private Text textSelectedNotification;
    private Button buttonBuy;
    private List<RewardCellController_v2> cells = [];
    private RewardChoice choice;
    private RewardChoice.Option selected;
    private RewardInfo reward;
    private Action<bool> onReceiveReward;

    public void Init(RewardChoice newChoice, RewardInfo newReward, Action<bool> answer)
    {
        (choice, reward, onReceiveReward, selected) = (newChoice, newReward, answer, null);
        RewardCellController_v2.ShowAll([.. choice.Options.Select(option => new WSRewardData(new StackableItemData(option.Item, option.Quantity)))], cells, rewardCellPrefab, cellContainer);
        for (int i = 0; i < choice.Options.Count; i++)
        {
            var option = choice.Options[i];
            cells[i].Get<Button>().Click = () => Select(option);
        }
        list.PreferredHeight = rowHeight * Math.Min(mostRows, (choice.Options.Count + columns - 1) / columns);
        ShowSelection();
        TakeBackKey("PopupRewardSelectSoul_Close", Close);
        Show();
    }

    public void CollectSoulstone()
    {
        if (isClosing)
            return;
        if (selected == null)
        {
            PopupManager.Instance.CreateToast(Terms.Get("UI/SelectableSoulstonePopUpTitle"));
            return;
        }
        DataManager.Instance.inventoryData.AddStackableItem(selected.Item, selected.Quantity, choice.Log);
        reward.claim = true;
        ApplicationManager.enableSave = true;
        Close();
        PopupManager.Instance.CreatePopupReward(new StackableItemData(selected.Item, selected.Quantity));
        Answer(true);
    }

    /// <summary>A change of scene is an answer too.</summary>
    protected override void OnDespawned()
    {
        base.OnDespawned();
        Answer(false);
    }

    private void Answer(bool isGiven)
    {
        var answer = onReceiveReward;
        onReceiveReward = null;
        answer?.Invoke(isGiven);
    }

    private void Select(RewardChoice.Option option)
    {
        selected = option;
        ShowSelection();
    }

    private void ShowSelection()
    {
        for (int i = 0; i < choice.Options.Count; i++)
            cells[i].SetSelected(choice.Options[i] == selected);
        textSelectedNotification.Content = selected == null
            ? Terms.Get("UI/SelectableSoulstonePopUpTitle")
            : FBUtils.SafeStringFormat(Terms.Get(choice.ConfirmTerm), AbbrevationUtility.AbbreviateAmount(selected.Quantity), $"<color=#FFDC00>{selected.Name}</color>");
        buttonBuy.Role = selected == null ? "secondary" : "primary";
    }
}
