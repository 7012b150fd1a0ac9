using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A button over each of the ship's two drones: which of them gives way?</summary>
public sealed class UIPanelChooseDroneController : Component
{
    private Button btnChooseDroneLeft, btnChooseDroneRight;
    private DroneEquipAnimHelper? equipAnimHelper;

    // The drones that the buttons lie over.
    private Image leftImg, rightImg;

    /// <summary>Puts the drone on that side; true for the left one.</summary>
    public Action<bool>? Equip;

    public Action? callbackOnFinishChoose;

    public void SetPosButtonsChoose(Image left, Image right)
    {
        (leftImg, rightImg) = (left, right);
        (btnChooseDroneLeft.Object.Position, btnChooseDroneRight.Object.Position) = (left.Object.Position, right.Object.Position);
    }

    public void OnClickedButtonChooseDroneLeft() => Choose(leftImg, isLeft: true);

    public void OnClickedButtonChooseDroneRight() => Choose(rightImg, isLeft: false);

    public void OnClickedClose() => Object.Active = false;

    /// <summary>Gone at once; the drone is on its side when it has landed there.</summary>
    private void Choose(Image side, bool isLeft)
    {
        equipAnimHelper ??= World.Root.GetInChildren<DroneEquipAnimHelper>();
        Object.Active = false;
        if (equipAnimHelper == null)
            Finish();
        else
            equipAnimHelper.RunAnimEquip(equipAnimHelper.Picked, side, Finish);

        void Finish()
        {
            Equip?.Invoke(isLeft);
            callbackOnFinishChoose?.Invoke();
        }
    }
}

/// <summary>A button over each of the two places for a piece of gear.</summary>
public sealed class UIPanelChooseEquipmentSlot : Component
{
    private Button btnChooseLeft, btnChooseRight;

    /// <summary>Weapon, clothes and jewel of the left side, then of the right one.</summary>
    private List<Image> slots = [];

    private Image leftItem, rightItem;
    private Action<bool, Image> callbackOnFinishChoose;
    private Action? onCancel;

    /// <param name="callback">Told whether it is the left one, and the place itself.</param>
    public void Show(EquipmentItemData equipment, Action<bool, Image> callback, Action? cancel = null)
    {
        int kind = equipment.myInfo.ItemType switch { ItemType.Weapon => 0, ItemType.Clothes => 1, _ => 2 };
        (callbackOnFinishChoose, onCancel) = (callback, cancel);
        (leftItem, rightItem) = (slots[kind], slots[kind + slots.Count / 2]);
        SetPosButtonsChoose(leftItem.Object.Position, rightItem.Object.Position);
        Object.Active = true;
    }

    public void SetPosButtonsChoose(Vector2 left, Vector2 right) => (btnChooseLeft.Object.Position, btnChooseRight.Object.Position) = (left, right);

    public void OnClickedButtonChooseLeft() => Choose(leftItem, isLeft: true);

    public void OnClickedButtonChooseRight() => Choose(rightItem, isLeft: false);

    public void OnClickedClose()
    {
        Object.Active = false;
        onCancel?.Invoke();
    }

    private void Choose(Image slot, bool isLeft)
    {
        Object.Active = false;
        callbackOnFinishChoose(isLeft, slot);
    }
}
