using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Several eggs in one place: the one that asks for the player first, its time, and how many there are.</summary>
public sealed class ButtonDroneEggsController : Component
{
    private Image iconChest;
    private CDTimeView txtCountdown;

    /// <summary>One of them can be opened, or begin to hatch.</summary>
    private SceneObject ready;

    /// <summary>How many lie behind the one that is shown.</summary>
    private Text txtCount;

    public void Show(List<EggSlotData> eggs, Action<EggSlotData> look, Action changed)
    {
        var first = DataManager.Instance.inventoryData.eggStoreData.Foremost(eggs)!;
        iconChest.Picture = first.Info?.sprFull;
        txtCount.Content = $"+{eggs.Count - 1}";
        ready.Active = first.status == EggStatus.Hatched || DataManager.Instance.inventoryData.eggStoreData.canHatchEgg && first.status == EggStatus.NewEgg;
        Object.Get<Button>()!.Click = () => look(first);
        txtCountdown.Object.Active = first.status == EggStatus.Hatching;
        if (first.status != EggStatus.Hatching)
            return;
        txtCountdown.Load(first.endTime, changed);
        txtCountdown.Play();
    }
}
