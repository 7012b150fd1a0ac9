using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The player's drones in a grid. The screen decides which ones, in which order, and what a click does. Empty cells fill it
/// up to the room that the player has.
/// </summary>
public sealed class UIPetScrollViewController : Component
{
    // Seconds between two rows and between two cells of a row, as they appear.
    private const float RowDelay = 0.05f;
    private const float CellDelay = 0.02f;

    /// <summary>Nothing for an empty cell; and where the cell is.</summary>
    public Action<PetDetail, Vector2> callbackOnClickPet;

    /// <summary>Of the first cell's button, whichever it is.</summary>
    public Action callbackOnClickExpand;

    /// <summary>Ticked.</summary>
    public IReadOnlyCollection<PetDetail> Chosen = [];

    /// <summary>Somebody is looked for who can fly.</summary>
    public bool FoodIsPale;

    private RecycledList scrollRect;
    private CanvasGroup canvasGroup;

    /// <summary>Cells of drones that are away are covered.</summary>
    private bool checkHuntStatus = true;
    private Template prefabExpandButtonController;
    private Template prefabAddDroneButtonController;

    private List<PetDetail> listPetDetail = [];
    private bool isShowExpandButton;
    private bool isShowAddMoreButton;
    private UIPetExpandButtonController expandButtonController;
    private UIPetExpandButtonController addDroneButtonController;

    /// <summary>As the list opens the cells wait for each other. Those that scroll into sight later are there at once.</summary>
    private bool isAppearing;

    /// <summary>The picture of the drone that was clicked last, for what flies on from there.</summary>
    public Image selectDroneImage { get; private set; }

    /// <summary>With the expand button there is always room for all that the player may keep, otherwise for some rows.</summary>
    public static int RowCount(int drones, int columns, int limit, bool hasExpandButton) => hasExpandButton
        ? Math.Max(Rows(drones + 1, columns), Rows(limit, columns))
        : Math.Max(Rows(drones, columns), columns - 1);

    public void StartShow(List<PetDetail> newListPetDetail, bool showExpandButton = false, bool showAddMoreBtn = false)
    {
        Object.Active = true;
        (isShowExpandButton, isShowAddMoreButton) = (showExpandButton, showAddMoreBtn);
        SetShown(true);
        isAppearing = true;
        Fill(newListPetDetail, fromTop: true);
        isAppearing = false;
    }

    /// <summary>Another list in the same place, at once.</summary>
    public void StartChange(List<PetDetail> newListPetDetail) => Fill(newListPetDetail, fromTop: false);

    public void Hide()
    {
        SetShown(false);
        scrollRect.Show(0, FillCell);
    }

    /// <summary>Where a drone can be seen; null while it is out of sight.</summary>
    public SceneObject? PlaceOf(PetDetail drone) =>
        Object.ActiveInScene && listPetDetail.IndexOf(drone) is >= 0 and var index ? scrollRect.RowOf(index + (isShowExpandButton ? 1 : 0)) : null;

    private static int Rows(int cells, int columns) => (cells + columns - 1) / columns;

    private void Fill(List<PetDetail> drones, bool fromTop)
    {
        listPetDetail = drones;
        int rows = RowCount(drones.Count, scrollRect.Columns, DataManager.Instance.petData.limitPetSlot, isShowExpandButton);
        scrollRect.Show(rows * scrollRect.Columns, FillCell, fromTop);
    }

    private void SetShown(bool isShown)
    {
        canvasGroup.Alpha = isShown ? 1 : 0;
        canvasGroup.Interactable = canvasGroup.TakesTouches = isShown;
    }

    private void FillCell(SceneObject row, int index)
    {
        var cell = row.Get<UIPetScrollViewItemController>();
        cell!.callbackOnClickPet ??= OnClickPet;
        cell.ShowInstead(index == 0 ? Head()?.Object : null);
        int place = index - (isShowExpandButton ? 1 : 0);
        var drone = place >= 0 && place < listPetDetail.Count ? listPetDetail[place] : null;
        cell.IsPale = FoodIsPale && drone is { IsFood: true };
        if (isAppearing)
            cell.StartShow(drone, index % scrollRect.Columns * CellDelay + index / scrollRect.Columns * RowDelay);
        else
            cell.StartChange(drone);
        cell.SetTick(drone != null && Chosen.Contains(drone));
        if (checkHuntStatus)
            cell.CheckHuntStatus();
    }

    private UIPetExpandButtonController? Head()
    {
        bool needsDrones = isShowAddMoreButton && DataManager.Instance.petData.totalPetNotUsed == 0;
        if (!needsDrones && !isShowExpandButton)
            return null;
        var head = needsDrones ? addDroneButtonController ??= Make(prefabAddDroneButtonController) : expandButtonController ??= Make(prefabExpandButtonController);
        head.StartRefresh();
        return head;
    }

    private UIPetExpandButtonController Make(Template template)
    {
        var made = template.Instantiate<UIPetExpandButtonController>(Object);
        made.callbackOnClickExpand = () => callbackOnClickExpand?.Invoke();
        return made;
    }

    private void OnClickPet(UIPetScrollViewItemController cell)
    {
        selectDroneImage = cell.Picture;
        callbackOnClickPet?.Invoke(cell.petDetail!, cell.Object.Position);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnTreasureHuntClickPet);
    }
}
