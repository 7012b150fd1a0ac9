#nullable disable
namespace Cindertide.Game;

// Eggs that are opened before they have hatched.
public partial class WebserviceHelper
{
    /// <summary>Openings with the season's perk that are left now.</summary>
    public static int EggsOfPerk => DataManager.Instance.playerData.HasPerk(ItemInfo.ItemID.EggHatchPerk) ? FreeOffers.EggOfPerk.Left : 0;

    /// <summary>In diamonds, for seconds of hatching.</summary>
    public static int PriceToOpen(int seconds) => (int)Math.Ceiling(Math.Max(seconds, 0) / (double)GameInformation.instance.timeFor1Diamond);

    /// <summary>One that has found no nest. It is paid for, and what was in it is the player's, in one save. Null when the player cannot pay.</summary>
    public virtual List<WSRewardData> OpenEggNotInInventory(EggInfo egg, bool withPerk)
    {
        var given = EggStoreData.OpenNow(egg, withPerk).Take();
        if (given != null)
            ApplicationManager.LogEvent("egg_hatching_complete", ("egg_type", egg.id.ToString()), ("price", withPerk ? 0 : PriceToOpen(egg.hatchTime)));
        return given;
    }
}
