/*
 * Offers the options of a reward as cells and passes the picked one to a callback. Init fills the
 * cells and makes each press call Select, which only marks an option. CollectSoulstone closes the
 * popup and sends the marked option. If the popup goes away without that, OnDespawned sends null.
 * Both ways end in Answer, which lets only the first one through.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player picks what a reward becomes. Whoever asked hears it exactly once, or null.</summary>
public sealed class PopupRewardSelect : IPopupController
{
    private const int Columns = 4;
    private const float MostRows = 3.4f;
    private const float RowHeight = 146;

    private Template rewardCellPrefab;
    private SceneObject cellContainer;

    /// <summary>The list, as high as its rows, up to the point where it scrolls.</summary>
    private LayoutElement list;

    private Text textSelectedNotification;
    private Button buttonBuy;
    private List<RewardCellController_v2> cells = [];
    private RewardChoice choice;
    private RewardChoice.Option? selected;
    /// <summary>
    /// Who still waits for the choice. Null once it has been told.
    /// </summary>
    private Action<RewardChoice.Option?>? answer;

    public RewardChoice Choice => choice;

    public bool HasChosen => selected != null;

    public void Init(RewardChoice newChoice, Action<RewardChoice.Option?> newAnswer)
    {
        (choice, answer, selected) = (newChoice, newAnswer, null);
        RewardCellController_v2.ShowAll([.. choice.Options.Select(option => new WSRewardData(new StackableItemData(option.Item, option.Quantity)))], cells, rewardCellPrefab, cellContainer);
        for (int i = 0; i < choice.Options.Count; i++)
        {
            var option = choice.Options[i];
            // The option is declared inside the loop, so each press keeps its own. Assigning Click
            // also replaces what a reused cell did for an earlier choice.
            cells[i].Get<Button>()!.Click = () => Select(option);
        }
        // The whole-number division rounds up to full rows: 5 options give 8 / 4 = 2 rows and a
        // height of 292. From 14 options on it is 4 rows or more, and the height stays at 3.4
        // rows, 496.4.
        list.PreferredHeight = RowHeight * Math.Min(MostRows, (choice.Options.Count + Columns - 1) / Columns);
        ShowSelection();
        TakeBackKey("PopupRewardSelectSoul_Close", Close);
        Show();
    }

    public void Select(RewardChoice.Option option)
    {
        selected = option;
        ShowSelection();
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
        // The receiver is told after Close has been called. OnDespawned must not run before Close
        // returns, or its null would be the answer.
        Close();
        Answer(selected);
    }

    /// <summary>A change of scene is an answer too.</summary>
    protected override void OnDespawned()
    {
        base.OnDespawned();
        Answer(null);
    }

    private void Answer(RewardChoice.Option? option)
    {
        // Cleared before the call, so that a despawn during or after it finds nobody left to tell.
        var told = answer;
        answer = null;
        told?.Invoke(option);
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
