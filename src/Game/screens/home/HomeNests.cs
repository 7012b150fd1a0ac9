using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The nests below the squad: a press hatches an egg, and opens it when it is ready.</summary>
public sealed class HomeNests : HomePart
{
    /// <summary>Nests at full size.</summary>
    private const int usual = 5;

    /// <summary>Maps won, after which everybody sees where eggs go.</summary>
    private const int mapsToKnowThem = 7;

    private Template nest;
    private SceneObject row;

    private readonly List<NestView> views = [];

    /// <summary>At first there is only the egg of the first battle.</summary>
    public override bool IsSmall => LastEgg < 1 && DataManager.Instance.storyModeData.currentMap < mapsToKnowThem;

    private static EggStoreData Eggs => DataManager.Instance.inventoryData.eggStoreData;

    private static int LastEgg => Eggs.slots.FindLastIndex(static slot => slot.status != EggStatus.Empty);

    public override bool Refresh()
    {
        Eggs.ReCalculateHatchTime();
        var player = DataManager.Instance.playerData;
        player.activatedDroneBoxIcon |= LastEgg >= 0 || DataManager.Instance.storyModeData.currentMap >= mapsToKnowThem;
        if (!player.activatedDroneBoxIcon)
            return false;
        int count = IsSmall ? 1 : Math.Max(LastEgg + 1, usual);
        views.Show(count, nest, row, (view, i) => view.Show(Eggs.slots[i], () => Press(i), Refill));
        row.LocalScale = new(MathF.Min(1, (float)usual / count));
        return true;
    }

    private void Press(int index)
    {
        var slot = Eggs.slots[index];
        switch (slot.status)
        {
            case EggStatus.NewEgg when Eggs.StartHatching(index):
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundGiftBoxLane);
                Refill();
                break;
            case EggStatus.NewEgg:
                PopupManager.Instance.CreateToast(Terms.Get("EggDetail/Busy"));
                break;
            case EggStatus.Hatched:
                var egg = slot.egg;
                Purchase.Start(EggStoreData.Open(slot), given =>
                {
                    Refill();
                    if (given != null)
                        PopupManager.Instance.ShowOpening(new(given, egg));
                }, shows: false);
                break;
            default:
                views[index].Explain(slot);
                break;
        }
    }

    private void Refill()
    {
        Refresh();
        Object.GetInParents<HomePanelController>()?.CalculateNotificationBadge();
    }
}

/// <summary>One nest, empty or with its egg.</summary>
public sealed class NestView : Component
{
    private Image egg;
    private SceneObject glow;
    private SceneObject ready;
    private SceneObject hatch;
    private CDTimeView time;
    private Button button;
    private List<Image> straw = [];

    /// <param name="changed">Its time has come.</param>
    public void Show(EggSlotData slot, Action press, Action changed)
    {
        egg.Object.Active = slot.status != EggStatus.Empty;
        egg.Picture = GameInformation.instance.GetEggInfo(slot.egg)?.sprFull;
        glow.Active = ready.Active = slot.status == EggStatus.Hatched;
        hatch.Active = slot.status == EggStatus.NewEgg;
        time.Object.Active = slot.status == EggStatus.Hatching;
        foreach (var part in straw)
            part.Color = Color.White.Faded(slot.status == EggStatus.Empty ? 0.55f : 1);
        button.Click = press;
        if (slot.status != EggStatus.Hatching)
            return;
        time.Load(slot.endTime, changed);
        time.Play();
    }

    /// <summary>What lies here, or can.</summary>
    public void Explain(EggSlotData slot) => PopupManager.Instance.CreatePopupInfoAutoPosition(
        slot.status != EggStatus.Empty && DOListItem.Instance.GetItemInfo(slot.egg) is { } item ? new(item.myName, Description: item.description)
            : new TooltipText(Terms.Get("UI/Egg Nest"), Description: Terms.Get("UI/Egg Nest Description")), Object.Frame);
}
