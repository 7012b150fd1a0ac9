using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player chooses the great prize of the fireworks. The first time there is no way out but a choice; later he can leave it at the one that he has.</summary>
public sealed class Event_Firework_PopupChangeReward : IPopupController
{
    private FormationPrefabHolder hull;
    private Image glow;

    /// <summary>Whoever is chosen, in the sky.</summary>
    private SceneObject chosen;

    private Text txtSelected;
    private Template rewardCellPrefab;
    private SceneObject cellContainer;
    private Button buttonConfirm;
    private List<RewardCellController_v2> cells = [];

    private MetaEvent_FireworksData fireworks;
    private Action changed;
    private int selectedIndex;

    private EventFireworksSlotData Place => fireworks.SlotDatas[0];

    /// <summary>His choice so far; -1 before there is any.</summary>
    private int Current => fireworks.isChangedReward ? Place.WishlistRewards.FindIndex(wish => wish.ShipOrStones == fireworks.MainMount) : -1;

    private MountDetail Selected => DataManager.Instance.mountData.ShipOf(Place.WishlistRewards[selectedIndex].ShipOrStones);

    /// <param name="whenChanged">Called once; the choice is saved.</param>
    public void Init(MetaEvent_FireworksData board, Action whenChanged)
    {
        (fireworks, changed) = (board, whenChanged);
        RewardCellController_v2.ShowAll(Place.WishlistRewards.ConvertAll(Place.ForPlayer), cells, rewardCellPrefab, cellContainer);
        for (int i = 0; i < cells.Count; i++)
        {
            int index = i;
            cells[i].Get<RewardCellClickController>()!.OverwriteOnClicked = () => Select(index);
            cells[i].SetSelected(false);
        }
        chosen.Active = buttonConfirm.Interactable = false;
        buttonBack!.Object.Active = board.isChangedReward;
        TakeBackKey("Event_Firework_PopupChangeReward", OnTapOutside);
        Show();
        if (Current >= 0)
            Select(Current);
    }

    public void OnConfirmButtonClick() => PopupManager.Instance.CreatePopupDialog(
        Terms.Get("Events/GreatPrizeTitle"), FBUtils.SafeStringFormat(Terms.Get("Events/EventFirework_ConfirmSelectShip"), Markup.Coloured(Selected.myInfo.mountName, "#FFDC00")),
        Constant.kOk, Constant.kCancel, onSubmit: Choose)?.SetEnableBackKey(true);

    protected override void OnTapOutside()
    {
        if (fireworks.isChangedReward)
            Close();
    }

    private void Select(int index)
    {
        selectedIndex = index;
        for (int i = 0; i < cells.Count; i++)
            cells[i].SetSelected(i == index);
        chosen.Active = true;
        buttonConfirm.Interactable = index != Current;
        hull.Show(Selected.GetCurrentModelInfo());
        glow.Palette = Selected.element.ToString();
        txtSelected.Content = Markup.Named(Selected.element, Selected.myInfo.mountName);
        Moment.Play("cells-pop", chosen);
    }

    private void Choose()
    {
        fireworks.UseWishList(selectedIndex);
        Close();
        changed();
    }
}
