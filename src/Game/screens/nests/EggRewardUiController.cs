/*
 * Lists what an egg may hold, with a row for each pot and an item for each possible reward. Init
 * finds the design by the egg's id, has each TimeboxPoolRowItem fill itself and then fits the
 * height of the list to the rows. An egg without a design gets no rows and a pot count of 0.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All that may be in an egg: a card for each pot, from which one thing comes, with the chance of each thing.</summary>
public sealed class EggRewardUiController : IPopupController
{
    /// <summary>Then the list scrolls.</summary>
    private const float MostHeight = 860;

    private Image imgEgg;
    private Text txtName, txtReward;
    private Template poolRowTemplate;
    private SceneObject poolRowHolder;
    private LayoutElement list;
    private List<TimeboxPoolRowItem> createdPoolRows = [];

    public void Init(EggInfo egg)
    {
        var design = GameInformation.instance.listResourceInfo.GetTimeBoxDesign(egg.id);
        imgEgg.Picture = Opening.ShellOf(egg.id);
        txtName.Content = egg.myName;
        int pots = design?.pool.Count ?? 0;
        txtReward.Content = FBUtils.SafeStringFormat(Terms.Get("UI/ReceiveRewardFromeEachPool"), pots);
        // Pots and names are matched by index; a pot beyond the end of the names gets an empty
        // one.
        createdPoolRows.Show(pots, poolRowTemplate, poolRowHolder, (row, i) => row.Load(design!.pool[i], design.poolName.ElementAtOrDefault(i) ?? ""));
        // The height read next is right only after the new rows are laid out. Rows of 500 give a
        // list of 500, rows of 1200 one of 860.
        Object.Frame!.RebuildNow();
        list.PreferredHeight = Math.Min(poolRowHolder.Frame!.Size.Y, MostHeight);
        TakeBackKey("EggRewardUiController", Close);
        Show();
    }
}

/// <summary>One pot.</summary>
public sealed class TimeboxPoolRowItem : Component
{
    private Text poolText;
    private Template percentItemTemplate;
    private SceneObject rewardHolder;
    private List<RectFrame> createdItems = [];

    public void Load(TimeBoxPoolRewardData pool, string name)
    {
        poolText.Content = name == "" ? "" : Terms.Get(name);
        // Taken per pot, so a chance is the share within its own pot, not within the whole egg.
        float total = pool.GetTotalWeight();
        createdItems.Show(pool.rewards.Count, percentItemTemplate, rewardHolder, (item, i) =>
        {
            var entry = pool.rewards[i];
            item.Object.GetInChildren<RewardCellController_v2>()!.SetData(entry.GetCurrentReward());
            // A weight of 1 in a total of 4 shows as 25 percent with two decimals; a total of 0
            // shows zero instead of dividing by it.
            item.Object.Find("Chance")!.Get<Text>()!.Content = string.Create(Terms.Culture, $"{(total > 0 ? entry.WeightGetter / total * 100 : 0):F2}%");
        });
    }
}
