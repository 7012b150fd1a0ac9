#nullable disable
namespace Cindertide.Game;

// Eggs that are opened before they have hatched.
public partial class WebserviceHelper
{
    private static readonly ResourceLogParams eggReward = new("time-chest", "null", "open-time-chest");

    /// <summary>Openings with the season's perk that are left now.</summary>
    public static int EggsOfPerk => DataManager.Instance.playerData.HasPerk(ItemInfo.ItemID.EggHatchPerk) ? FreeOffers.EggOfPerk.Left : 0;

    /// <summary>In diamonds, for seconds of hatching.</summary>
    public static int PriceToOpen(int seconds) => (int)Math.Ceiling(Math.Max(seconds, 0) / (double)GameInformation.instance.timeFor1Diamond);

    /// <summary>One that has found no nest. It is paid for, and what was in it is the player's, in one save. Null when the player cannot pay.</summary>
    public virtual List<WSRewardData> OpenEggNotInInventory(EggInfo egg, bool withPerk)
    {
        var save = DataManager.Instance;
        int price = withPerk ? 0 : PriceToOpen(egg.hatchTime);
        if (withPerk ? EggsOfPerk < 1 : !DataHelper.IsEnoughBalance(save.playerData, PriceInfo.Currency.diamond, price))
            return null;
        var given = ClaimRewardHelper.Instance.StartClaimReward(UtilitiesForWebserviceOffline.CreateRewardsWhenOpenEgg(egg.id), onlyReceive: false, Pay, eggReward);
        ApplicationManager.LogEvent("egg_hatching_complete", ("egg_type", egg.id.ToString()), ("price", price));
        return given;

        void Pay()
        {
            save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenEgg, 1);
            if (withPerk)
            {
                FreeOffers.EggOfPerk.Use();
                return;
            }
            DataHelper.UpdateBalance(save.playerData, PriceInfo.Currency.diamond, -price, "battle", "null", "open_egg_now_end_battle", "null");
            ApplicationManager.LogSpendDiamond("time_box_open_now", price);
        }
    }
}
