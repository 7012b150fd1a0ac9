using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class HomePanelController
{
    /// <summary>Ways whose first day is reported, by the names of the reports.</summary>
    private static readonly Dictionary<ScreenID, string> reportedWays = new() { [ScreenID.BattlePass] = "Battle_pass", [ScreenID.ShipPatrol] = "Patrol" };

    private UnlockItemAnimation newWay;

    /// <inheritdoc cref="PlayerData.willShowPiggyBank"/>
    public static bool WILL_SHOW_PIGGY_UI { get => DataManager.Instance.playerData.willShowPiggyBank; set => DataManager.Instance.playerData.willShowPiggyBank = value; }

    /// <summary>Special offers wait until somebody looks for them.</summary>
    public static bool PAUSE_FEATURE_AUTO_POPUP_SPECIAL_PACKS => !GameSetting.OffersOpenUnasked;

    /// <inheritdoc cref="PlayerData.hasReadPiggyBank"/>
    public static bool HAS_READ_PIGGY_BANK { get => DataManager.Instance.playerData.hasReadPiggyBank; set => DataManager.Instance.playerData.hasReadPiggyBank = value; }

    /// <summary>
    /// What has opened flies to its place, one a visit; it and all others that are new wear a badge until they are looked at.
    /// Null when there is nothing of that kind.
    /// </summary>
    /// <param name="first">Goes before all others.</param>
    public Routine? TellNewWays(ScreenID first = ScreenID.NONE)
    {
        var player = DataManager.Instance.playerData;
        // Of a new player, and of one whose game did not remember it yet: all that is there is known.
        bool isFirstLook = !player.KnowsWay(ScreenTable.Of(ScreenID.Home)!.Template);
        var fresh = Columns().Concat(tabBar.Places).Concat(besideBattle).Where(way => way.Exists && way.IsOpen && way.Row is { Event: not IGreatEvent } row && !player.KnowsWay(row.Template)).ToList();
        foreach (var way in fresh)
        {
            player.RememberWay(way.Row!.Template, hasLooked: isFirstLook);
            if (!isFirstLook && reportedWays.TryGetValue(way.Screen, out string? name))
                TallyHiveController.Instance.LogFeatureFistShow(name, "home_popup");
            player.playedTutorialUnlockBattlePass |= way.Screen == ScreenID.BattlePass;
            player.playedTutorialUnlockPatrol |= way.Screen == ScreenID.ShipPatrol;
        }
        if (isFirstLook || fresh.FindAll(way => way.Object.ActiveInScene).MaxBy(way => way.Screen == first) is not { } shown)
            return null;
        return StartRoutine(Tell());

        IEnumerator Tell()
        {
            yield return newWay.PlayAnimUnlock(shown.Icon, shown.Name, shown.Object.Frame, opens: true);
            CalculateNotificationBadge();
        }
    }

    /// <summary>A great event that the player has not met since it came; null when there is none. It flies to the way that leads there.</summary>
    public Routine? TellEvent()
    {
        var record = DataManager.Instance.ActiveEvents.FirstOrDefault(record => record is IGreatEvent { HasWelcomed: false } && record.Info?.eventDetailPrefab != null);
        var ways = Columns().FindAll(way => way.Object.Active);
        if (record == null || (ways.Find(way => way.Row?.Event == record) ?? ways.Find(way => way.Screen == ScreenID.Events)) is not { } way)
            return null;
        return newWay.PlayAnimUnlock(record.Info!.eventIcon, record.Name, CollapseMenu.PlaceOf(way.Object).Frame, pressed: () =>
        {
            ((IGreatEvent)record).HasWelcomed = true;
            ApplicationManager.enableSave = true;
        });
    }
}
