/*
 * Sells wing packs: ExchangeDiamondToWing checks the balance and takes the diamonds, then
 * GiveWings adds the wings as stamina, logs them and saves.
 */
namespace Cindertide.Game;

// Fuel for diamonds and for free.
public partial class WebserviceHelper
{
    /// <summary>
    /// Names the source in the logs of both the payment and the gain.
    /// </summary>
    private const string wings = "promp-wings";

    /// <summary>Refuses who cannot pay.</summary>
    public virtual bool ExchangeDiamondToWing(WSWingPack pack)
    {
        var player = DataManager.Instance.playerData;
        if (!DataHelper.IsEnoughBalance(player, PriceInfo.Currency.diamond, pack.diamond))
            return false;
        DataHelper.UpdateBalance(player, PriceInfo.Currency.diamond, -pack.diamond, wings, $"wing-pack-{pack.packageId}", "purchase", "null");
        GiveWings(pack.wing, $"wing-pack-{pack.packageId}", "purchase");
        return true;
    }

    private static void GiveWings(int amount, string detail, string reason)
    {
        DataManager.Instance.playerData.AddStamina(amount);
        TallyHiveController.Instance.LogResourcesEarn("stamina", "currency", amount, "null", wings, detail, reason);
        // Saving comes last, so one save covers the diamonds taken by the caller and the stamina
        // added here.
        DataManager.Save(saveInBackground: true, forceSave: false);
    }
}
