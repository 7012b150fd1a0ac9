using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The book of drones: every kind that can be collected. Those that were ever the player's stand in colour.</summary>
public sealed class Glimmerdex_Controller : PanelController
{
    private GlimmerdexDetail_Controller glimmerdexDetailController;
    private RecycledList scrollrectPetList;
    private Text textCollectedAmount;

    private IPetInfo.PetType selectedPetType;
    private List<GlimmerdexEntry> listPetCanShow = [];

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        selectedPetType = IPetInfo.PetType.None;
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        ApplicationManager.LogEvent("glimmerdex_view");
        var book = DataManager.Instance.glimmerdexData;
        listPetCanShow =
        [
            .. book.globalGlimmerdexInfo.Select(DOListPet.Instance.GetPetInfoForDataCheck).Where(info => info is { rarityValue: > 0 })
                .Select(info => new GlimmerdexEntry(info, info!.element.ToString(), book.myGlimmerdex.Contains(info.petType))),
        ];
        textCollectedAmount.Content = string.Create(CultureInfo.InvariantCulture, $"{book.CollectedCount}/{listPetCanShow.Count}");
        if (!listPetCanShow.Exists(entry => entry.Info!.petType == selectedPetType))
            selectedPetType = (listPetCanShow.Find(entry => entry.IsKnown) ?? listPetCanShow.FirstOrDefault())?.Info!.petType ?? IPetInfo.PetType.None;
        Soon(() => glimmerdexDetailController.StartShow(selectedPetType));
        Soon(() => scrollrectPetList.Show(listPetCanShow.Count, Fill));
    }

    public void ButtonCloseOnClick() => MainMenuScreenController.Current.GoBack();

    private void Fill(SceneObject row, int index)
    {
        var cell = row.Get<GlimmerdexListItem_Controller>()!;
        cell.callbackOnClickItem ??= OnClickItem;
        cell.StartShow(listPetCanShow[index], listPetCanShow[index].Info!.petType == selectedPetType);
    }

    private void OnClickItem(GlimmerdexEntry entry)
    {
        selectedPetType = entry.Info!.petType;
        glimmerdexDetailController.StartChangePet(selectedPetType);
        scrollrectPetList.Refresh();
    }
}

/// <param name="Palette">Of its element.</param>
/// <param name="IsKnown">It was the player's once.</param>
public sealed record GlimmerdexEntry(IPetInfo? Info, string Palette, bool IsKnown);

/// <summary>One kind of drone in the book.</summary>
public sealed class GlimmerdexListItem_Controller : Component
{
    public Action<GlimmerdexEntry>? callbackOnClickItem;

    private Image imagePetAvatar;
    private Image imageItemFrame;
    private SceneObject imageItemSelect;

    private GlimmerdexEntry? entry;

    public void StartShow(GlimmerdexEntry newEntry, bool isSelected)
    {
        entry = newEntry;
        imagePetAvatar.Picture = entry.Info!.Icon;
        imagePetAvatar.Tint = entry.IsKnown ? default : FormationPrefabHolder.UnknownTint;
        imageItemFrame.Palette = entry.Palette;
        imageItemSelect.Active = isSelected;
    }

    public void OnClickItem() => callbackOnClickItem?.Invoke(entry!);
}
