using Cindertide.Engine;

namespace Cindertide.Game;

// Reminders of what becomes ready while the player is elsewhere. Whoever comes back needs none.
public partial class ApplicationManager
{
    /// <summary>Seconds between two reminders, unless one of them has to come at its moment.</summary>
    private const float LeastDistance = 600;

    private readonly List<(ENUM_NOTI Kind, float TimeLeft)> scheduledNotifications = [];

    /// <summary>Works all of them out anew.</summary>
    public void ScheduleNotifications()
    {
        scheduledNotifications.Clear();
        CancelAllNotification();
        var save = DataManager.Instance;
        foreach (var nest in save.inventoryData.eggStoreData.slots.Where(nest => nest.status == EggStatus.Hatching))
            Remind(ENUM_NOTI.EGG_HATCHED, "UI/EggHatchedNotificationTitle", "UI/EggHatchedNotificationDescription", nest.endTime, keepsDistance: true);
        ScheduleFreeBoxShop();
        foreach (var land in save.treasureHuntV2Data.TreasureLandDatas.Where(land => land.IsHunting))
            Remind(ENUM_NOTI.TREASURE_HUNT, "UI/TreasureHuntNotificationTitle", "UI/TreasureHuntNotificationDescription", land.TimeEnd, keepsDistance: true);
        if (RemoteTables.IsOn(FirebaseRemoteConfigKey.freeWeeklyOffer) && save.specialOfferPackData.Of(SpecialOfferPackType.WeeklyOffer) is { } weekly)
            Remind(ENUM_NOTI.FREE_WEEKLY_OFFER, "UI/FreeWeeklyOfferNotificationTitle", "UI/FreeEggNotificationDescription", weekly.expireTime, keepsDistance: false);
    }

    /// <param name="timeLeft">Seconds.</param>
    /// <param name="keepsDistance">Left out when another one comes at nearly the same time.</param>
    public void ScheduleNotification(ENUM_NOTI kind, string title, string description, long timeLeft, bool keepsDistance)
    {
        if (keepsDistance && scheduledNotifications.Exists(other => MathF.Abs(timeLeft - other.TimeLeft) < LeastDistance)
            || !GameConstant.AllowMultiNotifications(kind) && scheduledNotifications.Exists(other => other.Kind == kind))
            return;
        QvMobileNotification.Instance.ScheduleNotification(title, description, timeLeft);
        scheduledNotifications.Add((kind, timeLeft));
    }

    /// <summary>Those of a battle stay: the player hears of them after it.</summary>
    public void CancelAllNotification()
    {
        if (GamePlayManager.instance == null && DataManager.isInited)
            QvMobileNotification.Instance.CancelAll();
    }

    /// <summary>Chests that the shop has and that cost nothing then. Nobody is called for a gear chest alone.</summary>
    private void ScheduleFreeBoxShop()
    {
        if (!StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Banner))
            return;
        foreach (var (kind, title, chest) in new[]
        {
            (ENUM_NOTI.DRONE_BOX, "UI/FreeEggNotificationTitle", ShopChest.DroneEgg),
            (ENUM_NOTI.PREMIUM_DRONE_BOX, "UI/FreePremiumDroneNotificationTitle", ShopChest.FineDroneEgg),
            (ENUM_NOTI.PREMIUM_EQUIPMENT_CHEST, "UI/FreePremiumEquipmentNotificationTitle", ShopChest.FineGearChest),
            (ENUM_NOTI.SHIP_SHARD, "UI/FreePremiumDroneNotificationTitle", ShopChest.StoneChest),
        })
        {
            if (chest.NextFree is { } next)
                Remind(kind, title, "UI/FreeEggNotificationDescription", next, keepsDistance: false);
        }
    }

    private void Remind(ENUM_NOTI kind, string titleTerm, string descriptionTerm, DateTime ready, bool keepsDistance)
    {
        long left = (long)Math.Floor(DateTimeUtils.RemainSecs(ready));
        if (left > 0)
            ScheduleNotification(kind, Terms.Get(titleTerm), Terms.Get(descriptionTerm), left, keepsDistance);
    }

    /// <summary>Reminders run while the window is out of sight or out of use.</summary>
    private sealed class ReminderWatch : Component
    {
        protected override void OnCreated() => Object.KeptAcrossScenes = true;

        protected override void OnAppNotice(AppNotice notice)
        {
            if (GamePlayManager.instance != null || !DataManager.isInited)
                return;
            if (notice is AppNotice.Paused or AppNotice.FocusLost)
            {
                // Whoever is being taught has nothing to be reminded of yet.
                if (!StepByStepTutorialController.isPlaying)
                    instance.ScheduleNotifications();
            }
            else if (notice is AppNotice.Resumed or AppNotice.FocusGained)
            {
                instance.CancelAllNotification();
                if (QvMobileNotification.Instance.ShowUnseen())
                    LogEvent("notification_click");
            }
        }
    }
}
