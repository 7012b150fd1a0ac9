using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The shards of one drone: how many of them, or how many are still missing.</summary>
public sealed class PetShardRowItemController : AppearingCell
{
    /// <summary>Of drones whose shards are all still missing.</summary>
    private static readonly Color faint = Color.Parse("#FFFFFF90");

    public Action<PetShardEntry>? callbackOnClickItem;

    private RewardCellController_v2 look;
    private Button button;
    private SceneObject well;
    private Image? element;

    /// <summary>Missing where only the number counts.</summary>
    private Slider? shardProgressBar;
    private Text? txtShardProgress;
    private Image? progressBarImg;

    /// <summary>The drone can be built now.</summary>
    private SceneObject? notifyCraft;

    /// <summary>Null for an empty place.</summary>
    public PetShardEntry? petShard { get; private set; }

    /// <param name="delay">Seconds until it fades in; below 0 it is there at once.</param>
    public void Show(PetShardEntry? entry, IPetInfo.PetType selected, float delay)
    {
        petShard = entry;
        look.Object.Active = entry != null;
        well.Active = entry == null && Head == null;
        button.Interactable = entry != null;
        Appear(delay);
        if (entry == null)
            return;
        look.LoadDroneData(entry.Drone);
        look.Picture.Color = entry.Shard.quantity > 0 ? Color.White : faint;
        look.SetSelected(entry.Shard.petType == selected);
        element?.Picture = GameInformation.instance.commonSprites.IconOf(entry.Drone.element);
        look.ShowStars(0);
        look.SetTextQuantity(shardProgressBar == null ? entry.Progress : "");
        if (shardProgressBar == null)
            return;
        shardProgressBar.SetSilently(entry.Share);
        txtShardProgress!.Content = entry.Progress;
        progressBarImg!.Palette = entry.Share < 1 ? "primary" : "confirm";
        notifyCraft!.Active = entry.CanCraft;
    }

    public void OnClickItem() => callbackOnClickItem?.Invoke(petShard!);
}
