using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// Fuel comes back by itself, and every display of it follows.
public sealed partial class MainMenuScreenController
{
    private RoutineSlot coroutineCountdownEnergy;

    /// <summary>Shows the fuel as it is now, and counts on. After every change of it.</summary>
    public void StartCountDownEnergy() => coroutineCountdownEnergy.Restart(this, CountDownEnergyGainTime());

    private static IEnumerator CountDownEnergyGainTime()
    {
        while (true)
        {
            var player = DataManager.Instance.playerData;
            player.reCaculateStamina();
            int stamina = player.staminaInfo.stamina, max = player.maxStamina;
            EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_STAMINA, ItemInfo.ItemID.stamina, stamina, max, player.TimeUntilStamina(stamina + 1));
            foreach (var run in DataManager.Instance.ActiveEvents.OfType<DungeonEventData>())
            {
                if (run.EventStamina.StaminaID == ItemInfo.ItemID.none)
                    continue;
                run.ReCaculateStamina();
                var air = run.EventStamina;
                EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_STAMINA, air.StaminaID, air.stamina, air.maxStamina, run.TimeUntilStamina(air.stamina + 1));
            }
            yield return Wait.Seconds(1);
        }
    }
}
