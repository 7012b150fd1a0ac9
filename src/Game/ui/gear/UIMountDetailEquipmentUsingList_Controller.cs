using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship wears, on both sides of it. Whatever has changed since the last look is seen to change.</summary>
public sealed class UIMountDetailEquipmentUsingList_Controller : Component
{
    private const int Kinds = 3;

    public Action<EquipmentItemData>? callbackOnClickEquipment;

    /// <summary>Weapon, clothes and jewel of the left side, then of the right one.</summary>
    private List<UIMountDetailEquipmentUsingListItem_Controller> items = [];

    /// <summary>The pieces of a set send their light here when they have won a bonus.</summary>
    private SceneObject heart;

    private MountDetail? shownShip;

    /// <summary>By the ids of the sets.</summary>
    private Dictionary<string, int> shownBonuses = [];

    /// <param name="placeOf">Where a piece can be seen that is put on.</param>
    public void StartChange(MountDetail ship, Func<EquipmentItemData, SceneObject?> placeOf)
    {
        bool isSame = ship == shownShip;
        List<EquipmentItemData?> former = [.. items.Select(item => item.equipmentDetail)];
        Routine? flight = null;
        for (int i = 0; i < items.Count; i++)
        {
            var (item, piece, place) = (items[i], PieceOf(ship, i), i);
            if (!isSame || piece == former[i])
                Show();
            else if (piece == null)
                Moment.Play("gear-off", item.Place, Show, pictures: [former[i]!.myInfo.icon]);
            else
                flight = Moment.Play("gear-on", former.Contains(piece) ? items[former.IndexOf(piece)].Place : placeOf(piece) ?? heart, Show, to: item.Object, pictures: [piece.myInfo.icon]);

            // As it is when its turn has come.
            void Show() => item.Show(PieceOf(ship, place), ship);
        }
        var bonuses = ship.SetBonusData.ToDictionary(set => set.setID, set => set.Stats.Count(stat => !stat.isDisable));
        if (isSame && ship.SetBonusData.Find(set => bonuses[set.setID] > shownBonuses.GetValueOrDefault(set.setID)) is { } better)
            StartRoutine(TellBonus(DOListEquipmentSetBonus.Instance.GetSetBonus(better.setID), better.Stats.FindLast(stat => !stat.isDisable)!, flight));
        (shownShip, shownBonuses) = (ship, bonuses);
    }

    /// <summary>Null for what the ship does not wear.</summary>
    public SceneObject? PlaceOf(EquipmentItemData piece) => items.Find(item => item.equipmentDetail == piece)?.Place;

    protected override void OnCreated()
    {
        foreach (var item in items)
            item.callbackOnClick = clicked => callbackOnClickEquipment?.Invoke(clicked.equipmentDetail!);
    }

    /// <summary>Who comes back finds everything in its place.</summary>
    protected override void OnDisabled() => shownShip = null;

    private static EquipmentItemData? PieceOf(MountDetail ship, int place) => (place % Kinds) switch
    {
        0 => ship.weaponDatas,
        1 => ship.clothesDatas,
        _ => ship.jewelryDatas,
    } is { } worn ? worn[place / Kinds] : null;

    /// <summary>After all pieces have arrived.</summary>
    private IEnumerator TellBonus(SetBonusInfo? set, EquipmentItemStatData bonus, Routine? flight)
    {
        yield return flight;
        List<SceneObject> pieces = [.. items.Where(item => item.equipmentDetail is { } piece && set!.EquipmentRequired.Contains(piece.infoId)).Select(item => item.Place)];
        Moment.Play("set-bonus", heart, () => PopupManager.Instance.CreateToast($"{set!.myName}: {ItemTooltip.OfStat(bonus)}", hasSfx: false), from: pieces);
    }
}
