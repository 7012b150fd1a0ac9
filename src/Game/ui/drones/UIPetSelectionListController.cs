using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The drones that are given up for an upgrade, in the order in which they were chosen. The screen fills the list and says how many places there are.</summary>
public sealed class UIPetSelectionListController : Component
{
    /// <summary>Places; set before <see cref="StartRefresh"/>.</summary>
    public int maxAmount;

    /// <summary>The drone that gets better.</summary>
    public PetDetail petDetailMain;

    /// <summary>Nothing for an empty place.</summary>
    public Action<PetDetail?>? callbackOnClickPet;

    private Template prefabItemController;
    private readonly List<UIPetSelectionController> listItemController = [];

    public List<PetDetail> listPetSelected { get; } = [];

    public IReadOnlyList<UIPetSelectionController> Places => listItemController;

    public void StartReset()
    {
        listPetSelected.Clear();
        StartRefresh();
    }

    public void StartRefresh() => listItemController.Show(maxAmount, prefabItemController, Object, (place, i) =>
    {
        place.callbackOnClick ??= drone => callbackOnClickPet?.Invoke(drone);
        place.Show(petDetailMain, i < listPetSelected.Count ? listPetSelected[i] : null);
    });

    /// <summary>They leave their places and fly into the drone that gets better, as the moment shows it.</summary>
    /// <param name="target">Where it is seen.</param>
    /// <param name="turn">Called when it may be seen as it is now.</param>
    public Routine SacrificePet(string moment, SceneObject target, Action? turn = null)
    {
        List<SceneObject> places = [.. listItemController.Take(listPetSelected.Count).Select(place => place.Object)];
        var show = Moment.Play(moment, target, turn, from: places, pictures: listPetSelected.ConvertAll(drone => drone.GetCurrentModelInfo()?.modelSprite)!);
        StartReset();
        return show;
    }
}
