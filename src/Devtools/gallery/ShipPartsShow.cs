/*
 * Connects pickers, slots and flight animations of ship screens, with one method for each button
 * of the page. Choosing a drone stores it in the flight helper and opens the chooser, whose Equip
 * callback, set at the start, fills the chosen side. Choosing gear opens the slot chooser, and the
 * slot is filled when the flight reports back. Both ways record an image in the same field, which
 * TakeOff later clears.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Parts of ship screens that stand by themselves: tabs that unfold, choosers of sides, small helpers.</summary>
public sealed class ShipPartsShow : Component
{
    private UIPanelChooseDroneController droneChooser;
    private DroneEquipAnimHelper droneFlight;
    private Image leftDrone, rightDrone;

    private UIPanelChooseEquipmentSlot gearChooser;
    private EquipmentAnimHelper gearFlight;

    private Button switched;
    private FormationUINoti mark;
    private FollowObjectScrollView follower;
    private SceneObject list;
    private MaskedObject masked;
    private RectFrame window;

    /// <summary>
    /// Shared by drones and gear, so a newer choice replaces the older one. Null means there is
    /// nothing to take off.
    /// </summary>
    private Image? taken;

    /// <summary>Made when it is first asked for.</summary>
    private PanelNameTagController? tag;

    public void PickPip() => Pick("Pip");

    public void PickPebble() => Pick("Pebble");

    public void PickWeapon() => PickGear("Weapon", ItemInfo.ItemID.Equipment_Weapon_03);

    public void PickClothes() => PickGear("Clothes", ItemInfo.ItemID.Equipment_Clothes_03);

    public void PickJewel() => PickGear("Jewel", ItemInfo.ItemID.Equipment_Jewelry_03);

    /// <summary>What was put on last.</summary>
    public void TakeOff()
    {
        if (taken == null)
            return;
        // The animation is started while the image still has its picture, since the next line
        // empties it.
        gearFlight.RunAnimUnEquip(taken);
        Put(taken, null);
        // Forgetting the image makes a second press do nothing.
        taken = null;
    }

    /// <summary>The player goes on: what folds by itself does so.</summary>
    public void GoOn()
    {
        EventSystemServiceStatic.DispatchAll(GameConstant.OnClickShipCloseSkill);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnClickShipCloseBonusEffect);
    }

    public void Switch() => switched.Interactable = !switched.Interactable;

    public void Beat() => mark.Play();

    public void Rest() => mark.Stop();

    public void Follow()
    {
        // The follower itself holds the state, so this button stays right even if following ends
        // some other way. The list needs at least two children.
        if (follower.Following)
            follower.StopFollow();
        else
            follower.SetFollow(list.Children[1]);
    }

    /// <summary>
    /// The panel handed back is kept in the field and passed in again on the next call. The data is
    /// set each time the callback runs, so the tag shows the ship current at that moment.
    /// </summary>
    public void ShowName() => HomePanelController.CheckAndPreloadHUD<PanelNameTagController>(tag!, "ui/name-tag", Object.Find("Late")!, panel =>
    {
        tag = panel;
        panel.SetData(DataManager.Instance.mountData.currentMountDetail);
    });

    protected override void OnStarted()
    {
        // With no drone picked the picture is null, and Put then makes the side transparent.
        droneChooser.Equip = isLeft => Put(isLeft ? leftDrone : rightDrone, droneFlight.Picked?.Picture);
        masked.Initialize(window);
    }

    private void Pick(string name)
    {
        taken = droneFlight.Picked = Object.Find(name)!.Get<Image>();
        droneChooser.SetPosButtonsChoose(leftDrone, rightDrone);
        droneChooser.Object.Active = true;
    }

    private void PickGear(string name, ItemInfo.ItemID kind)
    {
        var picture = Object.Find(name)!.Get<Image>()!;
        // The slot is known only once the player chooses it, and it is filled in the last
        // callback, so picture and taken change together after the flight.
        gearChooser.Show(new(kind, Rarity.Common), (_, slot) => gearFlight.RunAnimEquip(picture, slot, () =>
        {
            Put(slot, picture.Picture);
            taken = slot;
        }));
    }

    /// <summary>An empty place shows nothing.</summary>
    private static void Put(Image place, Picture? thing) => (place.Picture, place.Color) = (thing, thing == null ? Color.Clear : Color.White);
}
