#nullable disable
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The drones that are given up for an upgrade, in the order in which they were chosen. The screen fills the list, says how
/// many places there are, and starts the sacrifice when it is time.
/// </summary>
public sealed class UIPetSelectionListController : Component
{
    /// <summary>Places; set before <see cref="StartRefresh"/>.</summary>
    public int maxAmount;

    /// <summary>The drone that gets better.</summary>
    public PetDetail petDetailMain;

    /// <summary>Its picture: where the others fly.</summary>
    public RectFrame imageAvatar;

    /// <summary>Bursts there after each of them.</summary>
    public ParticleEmitter particleSacrifice;

    /// <summary>Nothing for an empty place.</summary>
    public Action<PetDetail> callbackOnClickPet;

    private Template prefabItemController;
    private List<UIPetSelectionController> listItemController = [];

    public List<PetDetail> listPetSelected { get; } = [];

    public void StartReset()
    {
        listPetSelected.Clear();
        StartRefresh();
    }

    public void StartRefresh()
    {
        while (listItemController.Count < maxAmount)
        {
            var made = prefabItemController.Instantiate<UIPetSelectionController>(Object);
            made.callbackOnClick = drone => callbackOnClickPet?.Invoke(drone);
            listItemController.Add(made);
        }
        for (int i = 0; i < listItemController.Count; i++)
        {
            listItemController[i].Object.Active = i < maxAmount;
            if (i < maxAmount)
                listItemController[i].Show(petDetailMain, i < listPetSelected.Count ? listPetSelected[i] : null);
        }
    }

    /// <summary>One after another they fly into the drone. Their places stay empty until the next <see cref="StartReset"/>.</summary>
    public Routine SacrificePet() => StartRoutine(Sacrifice());

    private IEnumerator Sacrifice()
    {
        for (int i = 0; i < Math.Min(listPetSelected.Count, listItemController.Count); i++)
        {
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.petSacrifice);
            yield return listItemController[i].SacrificePet(imageAvatar);
            particleSacrifice?.Play();
        }
    }
}
