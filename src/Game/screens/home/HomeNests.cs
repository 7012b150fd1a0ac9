using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The nests below the squad: a press hatches an egg, opens it when it is ready, and leads to it while it takes its time.</summary>
public sealed class HomeNests : HomePart
{
    /// <summary>Nests in the row. Eggs beyond it share its last place.</summary>
    private const int Usual = 5;

    /// <summary>Maps won, after which everybody sees where eggs go.</summary>
    private const int MapsToKnowThem = 7;

    private Template nest;
    private SceneObject row;

    /// <summary>The last place of a full row.</summary>
    private ButtonDroneEggsController others;

    private readonly List<EggController> views = [];

    /// <summary>At first there is only the egg of the first battle.</summary>
    public override bool IsSmall => LastEgg < 1 && DataManager.Instance.storyModeData.currentMap < MapsToKnowThem;

    private static EggStoreData Store => DataManager.Instance.inventoryData.eggStoreData;

    private static int LastEgg => Store.slots.FindLastIndex(static nest => nest.status != EggStatus.Empty);

    public override bool Refresh()
    {
        Store.ReCalculateHatchTime();
        var player = DataManager.Instance.playerData;
        player.activatedDroneBoxIcon |= LastEgg >= 0 || DataManager.Instance.storyModeData.currentMap >= MapsToKnowThem;
        if (!player.activatedDroneBoxIcon)
            return false;
        var nests = Store.slots;
        if (LastEgg >= Usual)
            nests = [.. nests.OrderBy(nest => nest.status == EggStatus.Empty)];
        bool isFull = nests[Usual].status != EggStatus.Empty, canHatch = Store.canHatchEgg;
        views.Show(IsSmall ? 1 : isFull ? Usual - 1 : Usual, nest, row, (view, i) => view.SetData(nests[i], canHatch, () => Press(view, nests[i]), () => { }, Refill));
        others.Object.Active = isFull;
        others.Object.MoveToFront();
        if (isFull)
            others.Show(nests.FindAll(nest => nest.status != EggStatus.Empty)[(Usual - 1)..], Look, Refill);
        return true;
    }

    private void Press(EggController view, EggSlotData egg)
    {
        if (egg.status == EggStatus.Empty)
            view.Explain();
        else if (egg.status == EggStatus.Hatched)
            EggSteps.OpenAllLike(egg, Refill);
        else if (egg.status == EggStatus.NewEgg && EggSteps.Hatch(egg))
            Refill();
        else
            Look(egg);
    }

    private static void Look(EggSlotData egg) => MainMenuScreenController.Current.Open<UIPanelDroneBox>("screens/egg-nest", panel => panel.Choose(egg));

    /// <summary>What is done here can be a mission, too.</summary>
    private void Refill() => Object.GetInParents<HomePanelController>()!.RefreshEntries();
}
