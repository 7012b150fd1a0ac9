using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Before the wheel is left: how many prizes go with it, and all that it has brought this time.</summary>
public partial class GachaWheel_PopupAskQuit
{
    private const int Columns = 4;
    private const int MostRows = 4;
    private const int RowHeight = 146;

    private Template rewardCellPrefab;
    private SceneObject rewardHolder;
    private LayoutElement list;
    private Text txtAbout;
    private List<RewardCellController_v2> rewardItems = [];

    public override void StartShow()
    {
        int count = rewards?.Count ?? 0;
        txtAbout.Content = count > 0 ? FBUtils.SafeStringFormat(Terms.Get("UI/WheelQuitAbout"), DataManager.Instance.GachaWheelData.PrizesLeft) : Terms.Get("UI/WheelQuitNothing");
        list.Object.Active = count > 0;
        list.PreferredHeight = 18 + RowHeight * Math.Min(MostRows, (count + Columns - 1) / Columns);
        RewardCellController_v2.ShowAll(rewards ?? [], rewardItems, rewardCellPrefab, rewardHolder);
        TakeBackKey("GachaWheel_PopupAskQuit", Close);
        Show();
    }

    public void OnConfirmClicked()
    {
        if (isClosing)
            return;
        onConfirm?.Invoke();
        Close();
    }
}
