using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player chooses the great prize of the fireworks. There is no way out but a choice.</summary>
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
        TakeBackKey("Event_Firework_PopupChangeReward", () => { });
        Show();
    }

    public void OnConfirmButtonClick() => PopupManager.Instance.CreatePopupDialog(
        Terms.Get("Events/GreatPrizeTitle"), FBUtils.SafeStringFormat(Terms.Get("Events/EventFirework_ConfirmSelectShip"), Markup.Coloured(Selected.myInfo.mountName, "#FFDC00")),
        Constant.kOk, Constant.kCancel, onSubmit: Choose)?.SetEnableBackKey(true);

    protected override void OnTapOutside()
    {
    }

    private void Select(int index)
    {
        selectedIndex = index;
        for (int i = 0; i < cells.Count; i++)
            cells[i].SetSelected(i == index);
        chosen.Active = buttonConfirm.Interactable = true;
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
