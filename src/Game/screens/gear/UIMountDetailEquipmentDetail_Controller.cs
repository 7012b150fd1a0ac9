/*
 * Shows one piece and compares it with what the chosen ship wears on the chosen side. Init picks
 * the side and draws; RefreshUI finds the wearer, on which the equip button and the comparison
 * depend, and RefreshStats alone is enough when the side changes. Putting on and taking off change
 * the ship, close the popup and then tell the host, while upgrade and sale go through GearSteps.
 * The ship is always the host's, so the popup keeps none of its own.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One piece of gear: what it does, what would change against what is worn now, its set, and all that can be done with it.</summary>
public sealed class UIMountDetailEquipmentDetail_Controller : IPopupController
{
    private Text txtName;
    private RewardCellController_v2 cell;
    private UIStarListV3 _starListV3;
    private Text txtKind;
    private Text textLevel;
    private Slider progressLevel;

    /// <summary>What lies in the place where the piece would go.</summary>
    private SceneObject compare;
    private UIMountDetailEquipmentUsingListItem_Controller wornNow;
    private Text txtWornNow;
    private Toggle toggleLeft;
    private Toggle toggleRight;

    private Template statPrefab;
    private SceneObject statHolder;
    private readonly List<GearStatRow> stats = [];

    private GearSetPanel bonusSetPanel;
    private Button btnSell;
    private Button buttonUpgrade;

    /// <summary>Puts it on, takes it off, or takes it from another ship.</summary>
    private Button btnEquip;

    private EquipmentItemData data;
    private MountDetail? wearer;
    private IGearHost host;

    /// <summary>The one that it is about.</summary>
    public EquipmentItemData Piece => data;

    private bool IsLeft => toggleLeft.On;

    private MountDetail selectedMountDetail => host.Ship;

    public void Init(IGearHost opener, EquipmentItemData? piece)
    {
        (host, data) = (opener, piece!);
        // Opening the piece counts as having seen it, so its mark as new goes.
        data!.isNew = false;
        ApplicationManager.enableSave = true;
        // The empty side, or where less is lost.
        bool isLeft = PieceAt(isLeft: true) is not { } left || PieceAt(isLeft: false) is { } right && (left.level, left.rarity).CompareTo((right.level, right.rarity)) <= 0;
        // If both sides are taken, level decides first, then rarity, and a tie goes left. With
        // level 5 on the left and 3 on the right, the right side is chosen, since less is lost
        // there.
        toggleLeft.SetSilently(isLeft);
        toggleRight.SetSilently(!isLeft);
        RefreshUI();
        TakeBackKey("UIMountDetailEquipmentDetail_Controller_OnClickedButtonBack", Close);
        Show();
    }

    protected override void ShowChanges()
    {
        // It was given up elsewhere.
        if (DataManager.Instance.inventoryData.equipments.Contains(data))
            RefreshUI();
        else
            Close();
    }

    public void OnClickButtonEquip()
    {
        // The wearer is known only as of the last RefreshUI, so a second tap during closing would
        // act on an old state.
        if (isClosing)
            return;
        // True both when nobody wears the piece and when another ship does; either way it goes to
        // the chosen side of this ship.
        if (wearer != selectedMountDetail)
        {
            OnClickButtonEquipFake(IsLeft);
            return;
        }
        selectedMountDetail.UnEquipEquipment(data, true);
        Close();
        host.OnGearChanged();
    }

    /// <summary>Onto one side, without asking anybody.</summary>
    public void OnClickButtonEquipFake(bool isLeft)
    {
        if (isClosing)
            return;
        selectedMountDetail.EquipEquipment(data, isLeft, true);
        Close();
        host.OnGearChanged();
    }

    public void OnClickButtonUpgrade() => host.Upgrade(data);

    public void OnClickButtonSell() => host.Sell(data, Close);

    protected override void OnCreated()
    {
        base.OnCreated();
        wornNow.callbackOnClick = worn => host.Open(worn.equipmentDetail);
        // Of the two sides only the one switched on redraws. Name, wearer and buttons do not
        // depend on the side.
        toggleLeft.Changed = toggleRight.Changed = isOn =>
        {
            if (isOn)
                RefreshStats();
        };
    }

    private static string KindOf(ItemType type) => Terms.Get(type switch
    {
        ItemType.Weapon => "Gear/Weapon",
        ItemType.Clothes => "Gear/Clothes",
        _ => "Gear/Jewel",
    });

    /// <summary>
    /// The ship gives what identifies the piece, the inventory the piece itself; null means that
    /// the side is empty.
    /// </summary>
    private EquipmentItemData? PieceAt(bool isLeft) => DataManager.Instance.inventoryData.GetEquipmentData(selectedMountDetail.GetEquipmentAt(data.myInfo.ItemType, isLeft));

    private void RefreshUI()
    {
        // Has to come first, because RefreshStats and the equip button read the wearer. It is null
        // when nobody wears the piece.
        DataManager.Instance.isEquipmentUsed(data, out wearer);
        cell.LoadEquipmentData(data);
        cell.ShowStars(0);
        txtName.Content = data.myInfo.myName;
        // Rarity counts from 0, stars from 1: a rarity of 2 shows three stars.
        _starListV3.StartShow((int)data.rarity + 1);
        txtKind.Content = KindOf(data.myInfo.ItemType);
        textLevel.Content = Markup.Level(data.level, EquipmentItemData.levelMax);
        progressLevel.NormalizedValue = data.level / (float)EquipmentItemData.levelMax;
        RefreshStats();
        bonusSetPanel.Show(data, selectedMountDetail);
        btnSell.Caption = $"{Terms.Get("UI/Sell")}<br><size=87%>{Markup.Icon("gold")} {Constant.FormatMoneyDisplay(data.GetSalePrice())}</size>";
        buttonUpgrade.Interactable = !data.IsLevelMax();
        btnEquip.Caption = wearer == null ? Terms.Get("UI/Wear")
            : wearer == selectedMountDetail ? Terms.Get("Gear/TakeOff")
            : $"<size=72%>{Terms.Get("Gear/TakeFrom")}</size><br>{wearer.myInfo.mountName}";
        btnEquip.Role = wearer == selectedMountDetail ? "secondary" : "primary";
    }

    private void RefreshStats()
    {
        bool isWornHere = wearer == selectedMountDetail;
        compare.Active = !isWornHere;
        // A piece that this ship wears already is not compared with anything, not even with its
        // neighbour on the other side.
        var other = isWornHere ? null : PieceAt(IsLeft);
        wornNow.ShowKind(data.myInfo.ItemType);
        wornNow.Show(other);
        txtWornNow.Content = other?.myInfo.myName ?? Terms.Get("Gear/NothingThere");

        List<EquipmentItemStatData> own = [data.primaryStat, .. data.substats], theirs = other == null ? [] : [other.primaryStat, .. other.substats];
        // Stats that only the worn piece has would vanish with it, so they get rows of their own
        // below.
        List<EquipmentItemStatData> lost = theirs.FindAll(stat => !own.Exists(mine => mine.id == stat.id));
        stats.Show(own.Count + lost.Count, statPrefab, statHolder, (row, i) =>
        {
            // With three own stats, rows 0 to 2 are theirs and row 3 is the first lost one, with
            // the value 0. If the worn piece has 4 of it, the row shows a change of -4. An own
            // stat that the worn piece lacks gains its whole value, and with nothing worn there is
            // no change to show.
            var stat = i < own.Count ? own[i] : lost[i - own.Count];
            float value = i < own.Count ? stat.value : 0;
            row.Show(stat.id, value, other == null ? null : value - (theirs.Find(worn => worn.id == stat.id)?.value ?? 0), isMain: i == 0);
        });
    }
}
