using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One cell for several rewards: a tap lists them.</summary>
public sealed class NestedRewardItemView : Component
{
    private PopupRewardList? info;

    public List<WSRewardData> Data { get; private set; } = [];

    public void Load(List<WSRewardData> list)
    {
        Data = list;
        HideInfo();
    }

    public void OnClick()
    {
        if (info == null)
            ShowInfo();
    }

    public void ShowInfo() => info = PopupManager.Instance.Open<PopupRewardList>("popups/reward-list", popup =>
    {
        popup.Init(Data);
        popup.onClose = () => info = null;
    });

    public void HideInfo() => info?.Close();
}

/// <summary>What a bundle or a closed chest holds.</summary>
public sealed class PopupRewardList : IPopupController
{
    private Template rewardCellPrefab;
    private SceneObject rewardHolder;
    private Text txtHint;
    private List<RewardCellController_v2> _listRewards = [];

    /// <param name="hint">How to get it, if that needs words.</param>
    public void Init(List<WSRewardData> rewards, string hint = "")
    {
        txtHint.Content = hint;
        txtHint.Object.Active = hint != "";
        RewardCellController_v2.ShowAll(Purse.Sum(rewards), _listRewards, rewardCellPrefab, rewardHolder);
        TakeBackKey("NestedRewardItemView_Hide", Close);
        Show();
    }
}
