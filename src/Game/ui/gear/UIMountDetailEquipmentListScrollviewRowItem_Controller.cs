using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One piece of gear, with its level, its set and the ship that wears it; or an empty place.</summary>
public class UIMountDetailEquipmentListScrollviewRowItem_Controller : AppearingCell
{
    private static readonly string[] levels = [.. Enumerable.Range(0, EquipmentItemData.levelMax + 1).Select(level => level == 0 ? "" : $"+{level}")];

    public Action<UIMountDetailEquipmentListScrollviewRowItem_Controller>? callbackOnClick;

    private RewardCellController_v2 look;
    private Button button;
    private SceneObject place;
    private SceneObject empty;
    private SceneObject imageNew;
    private SceneObject pnlOwner;
    private Image imgsOwner;

    /// <summary>A click on an empty place means something too.</summary>
    private bool isUsedEmpty;

    /// <summary>Null for an empty place.</summary>
    public EquipmentItemData? equipmentDetail { get; private set; }

    /// <summary>Where its picture lies, for what flies to it or from it.</summary>
    public SceneObject Place => place;

    /// <param name="delay">Seconds until it fades in; below 0 it is there at once.</param>
    public virtual void Show(EquipmentItemData? piece, MountDetail? wearer = null, float delay = -1)
    {
        equipmentDetail = piece;
        look.Object.Active = piece != null;
        empty.Active = piece == null && Head == null;
        button.Interactable = piece != null || isUsedEmpty;
        Appear(delay);
        if (piece == null)
            return;
        look.LoadEquipmentData(piece);
        look.SetTextQuantity(levels[Math.Clamp(piece.level, 0, EquipmentItemData.levelMax)]);
        imageNew.Active = piece.isNew;
        pnlOwner.Active = wearer != null;
        imgsOwner.Picture = wearer?.GetCurrentModelInfo().icon;
    }

    public void SetTick(bool isTicked) => look.SetTick(isTicked);

    public void OnClick() => callbackOnClick?.Invoke(this);
}
