using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class ReminderTests
{
    [Fact]
    public void RemindersShowUpWhenTheirTimeComesUnlessTheyAreCancelled()
    {
        using var world = new World(1);
        world.Clock.Device = () => new DateTime(2026, 3, 10).AddSeconds(world.Clock.RealNow);
        var reminders = QvMobileNotification.Instance;
        reminders.ScheduleNotification("Late", "", 20);
        reminders.ScheduleNotification("Soon", "An egg", 3);
        world.Frames(60 * 2);
        Assert.Equal(2, reminders.Pending.Count);
        Assert.Null(Toast());
        world.Frames(60 * 2);
        Assert.Equal(["Late"], reminders.Pending.Select(reminder => reminder.Title));
        Assert.Equal("Soon<br>An egg", Toast());
        // Who looked elsewhere is called, and told again on the way back, once.
        Assert.True(world.Get<Display>().WantsAttention);
        Assert.Equal((true, false), (reminders.ShowUnseen(), reminders.ShowUnseen()));

        // The list is made anew whenever something changes.
        for (int i = 0; i < 10; i++)
        {
            reminders.CancelAll();
            reminders.ScheduleNotification("Late", "", 20);
        }
        world.Frame();
        // One more can belong to the toast.
        Assert.InRange(world.Routines.Count, 1, 2);
        reminders.CancelAll();
        world.Frames(60 * 20);
        Assert.Null(Toast());
        Assert.Equal(0, world.Routines.Count);

        string Toast() => PopupManager.Instance.Object.GetInChildren<ToastController>()?.Object.GetInChildren<Text>().Content;
    }

    /// <summary>Minutes from one visit to the next. Whoever closes the game comes back to it as one who looked elsewhere.</summary>
    [Theory]
    [InlineData(31, true, 1)]
    [InlineData(31, false, 1)]
    [InlineData(29, true, 0)]
    public void ALongBreakEndsAVisit(int minutes, bool closes, int visits)
    {
        using var world = new World(1);
        var now = new DateTime(2026, 3, 10, 12, 0, 0);
        world.Clock.Trusted = () => now;
        DataManager.ResetToDefault();
        new SceneObject("App").Add(new ApplicationManager.QuitWatch());
        world.Notify(AppNotice.FocusGained);
        world.Notify(closes ? AppNotice.Quitting : AppNotice.FocusLost);
        now = now.AddMinutes(minutes);
        // A window that has just opened may have its focus already, or tell of it a moment later.
        if (closes)
            new SceneObject("App").Add(new ApplicationManager.QuitWatch());
        else
            world.Notify(AppNotice.FocusGained);
        Assert.Equal(visits, DataManager.Instance.playerData.sessionCount);
        world.Notify(AppNotice.FocusGained);
        Assert.Equal(visits, DataManager.Instance.playerData.sessionCount);
    }

    /// <summary>Minutes until eggs hatch and until the weekly offer ends, and the minutes that the player is reminded of.</summary>
    [Theory]
    [InlineData("5 10", 0, "5")]
    [InlineData("5 20", 0, "5 20")]
    [InlineData("-3 5", 6, "5 6")]
    public void RemindersKeepTheirDistance(string eggs, int offer, string reminders)
    {
        using var world = new World(1);
        world.Clock.Device = () => new DateTime(2026, 3, 10);
        world.Clock.Trusted = () => new DateTime(2026, 3, 10);
        DataManager.ResetToDefault();
        var now = DateTimeHelper.Instance.GetTimeNow();
        var nests = DataManager.Instance.inventoryData.eggStoreData.slots;
        foreach (var (minutes, i) in eggs.Split(' ').Select((egg, i) => (int.Parse(egg), i)))
            (nests[i].status, nests[i].endTime) = (EggStatus.Hatching, now.AddMinutes(minutes));
        if (offer > 0)
            DataManager.Instance.specialOfferPackData.specialOffers.Add(new() { type = SpecialOfferPackType.WeeklyOffer, expireTime = now.AddMinutes(offer) });
        ApplicationManager.instance.ScheduleNotifications();
        ApplicationManager.instance.ScheduleNotifications();
        Assert.Equal(reminders, string.Join(' ', QvMobileNotification.Instance.Pending.Select(reminder => (reminder.At - world.Clock.Device()).TotalMinutes)));
        ApplicationManager.instance.CancelAllNotification();
        Assert.Empty(QvMobileNotification.Instance.Pending);
    }

    [Fact]
    public void NobodyIsCalledTwiceForAFreeEggAndTheDrones()
    {
        using var world = new World(1);
        world.Clock.Device = world.Clock.Trusted = () => new DateTime(2026, 3, 10, 12, 0, 0);
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        save.storyModeData.currentMap = 40;
        FreeOffers.DroneEgg.Use(null, FreeOffers.DroneEgg.AtOnce);
        save.treasureHuntV2Data.TreasureLandDatas.Add(new() { State = TreasureLandV2State.Hunting, TimeEnd = FreeOffers.DroneEgg.Next.AddMinutes(5) });
        ApplicationManager.instance.ScheduleNotifications();
        var titles = QvMobileNotification.Instance.Pending.Select(reminder => reminder.Title).ToList();
        Assert.Contains(Terms.Get("UI/FreeEggNotificationTitle"), titles);
        Assert.DoesNotContain(Terms.Get("UI/TreasureHuntNotificationTitle"), titles);
    }

    /// <summary>With the great wheel in their place, or without the week's gift.</summary>
    [Theory]
    [InlineData("", 3)]
    [InlineData(FirebaseRemoteConfigKey.kEnableGachaWheel, 1)]
    [InlineData(FirebaseRemoteConfigKey.freeWeeklyOffer, 2)]
    public void NobodyIsCalledToWhatTheShopDoesNotHave(string changed, int gifts)
    {
        using var world = new World(1);
        world.Clock.Device = world.Clock.Trusted = () => new DateTime(2026, 3, 10, 12, 0, 0);
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        save.storyModeData.currentMap = 80;
        if (changed != "")
            FirebaseInit.FakeDefaultKey(changed, changed == FirebaseRemoteConfigKey.kEnableGachaWheel ? "1" : "0");
        save.metaEvent_GachWheel = new() { timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(1) };
        save.specialOfferPackData.GenerateSpecialOffer();
        ApplicationManager.instance.ScheduleNotifications();
        Assert.Equal(gifts, QvMobileNotification.Instance.Pending.Count(reminder => reminder.Text == Terms.Get("UI/FreeEggNotificationDescription")));
    }
}
