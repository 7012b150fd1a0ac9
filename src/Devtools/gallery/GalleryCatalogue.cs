/*
 * Lists the game's catalogues in one recycled list, one kind at a time. Each handler turns its
 * source into Entry rows and hands them to Show, which gives the list their count and a callback
 * that fills a row from an index. The ships are shown at the start; the other kinds wait until
 * their handler is called with true.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Shows every ship, drone, piece of equipment, item, skill and event as the player will read of it.</summary>
public sealed class GalleryCatalogue : Component
{
    private readonly record struct Entry(string Name, string About, Picture? Icon, int Rarity, ICharacterController.Element Element, int Number);

    protected override void OnStarted() => ShowShips(true);

    private void ShowShips(bool isOn) => Show(isOn, DOListShip.Instance.ListShipData.Select(ship =>
        new Entry(ship.mountName, ship.description, ship.GetBigAvatar(), ship.basicRarity * 2, ship.element, (int)ship.mountType)));

    private void ShowDrones(bool isOn) => Show(isOn, DOListPet.Instance.ListPetData.Select(drone =>
        new Entry(drone.petName, drone.IsFood ? drone.description : $"{drone.basicAttackInfo.myName}. {drone.basicAttackInfo.description}",
            drone.Icon, drone.rarityValue, drone.element, (int)drone.petType)));

    private void ShowEquipment(bool isOn) => Show(isOn, DOListItem.Instance.ListItemData.OfType<EquipmentInfo>().Select(AsEntry));

    private void ShowItems(bool isOn) => Show(isOn, DOListItem.Instance.ListItemData.Where(item => item is not EquipmentInfo).Select(AsEntry));

    /// <summary>
    /// Active skills come first, then the passive ones. GetValues sorts by value, so Skip(1) leaves
    /// out the lowest passive type, and Passive is not asked for it.
    /// </summary>
    private void ShowSkills(bool isOn) => Show(isOn, SkillCatalogue.AllActive()
        .Select(skill => new Entry(skill.myName, skill.description, skill.spriteAvatar, 5, default, (int)skill.myType))
        .Concat(Enum.GetValues<IPassiveSkillInfo.Type>().Skip(1).Select(SkillCatalogue.Passive)
            .Select(skill => new Entry(skill.myName, skill.description, skill.avatar, 1, default, (int)skill.myType))));

    private void ShowEvents(bool isOn) => Show(isOn, EventCatalogue.Events()
        .Select(info => new Entry($"{info.myName}: {info.mySlogan}", info.myDescription, info.eventIcon, 3, default, (int)info.eventType)));

    /// <summary>
    /// Border rarities take every second cell picture: 0 gives 1, 1 gives 3, 3 gives 7. Anything
    /// higher is cut to 7 when the row is filled.
    /// </summary>
    private static Entry AsEntry(ItemInfo item) => new(item.myName, item.description, item.icon, 1 + 2 * (int)item.borderRarity, default, (int)item.id);

    private void Show(bool isOn, IEnumerable<Entry> all)
    {
        if (!isOn)
            return;
        // The query is run once here, as the list needs a count and the callback reads by index
        // whenever a row is filled.
        List<Entry> entries = [.. all];
        Get<RecycledList>()!.Show(entries.Count, (row, index) =>
        {
            var entry = entries[index];
            row.Find("Cell")!.Get<Image>()!.Picture = Assets.Load<Picture>($"ui/cells/cell-{Math.Clamp(entry.Rarity, 1, 7)}");
            row.Find("Cell/Icon")!.Get<Image>()!.Picture = entry.Icon;
            row.Find("Title")!.Get<Text>()!.Content = entry.Name;
            row.Find("About")!.Get<Text>()!.Content = entry.About;
            row.Find("Number")!.Get<Text>()!.Content = entry.Number.ToString();
            var element = row.Find("Element");
            // Set either way, so that a row used again does not keep the element of its previous
            // entry.
            element!.Active = entry.Element != ICharacterController.Element.unknown;
            if (element.Active)
                element.Get<Image>()!.Picture = Assets.Load<Picture>($"ui/icons/{entry.Element}");
        });
    }
}
