/*
 * Tries out feedback, the word filter, event values, ads and the turning of chests into mail,
 * counts what the save holds, and freezes the game on demand. The properties are read at the
 * press, so they must be set before it. Outcomes appear as toasts through Tell or as lines in the
 * log. The freezes hold the calling thread itself, so nothing else on that thread runs until they
 * end.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Looks into data, and faults on purpose.
public sealed partial class DebugOptions
{
    /// <summary>How long the game stands still when it is told to.</summary>
    [Category("ANR Simulator!")] public float FreezeSeconds { get; set; } = 10;

    [Category("Feedback")] public string FeedbackMessage { get; set; } = "";

    /// <summary>
    /// The toast is raised by the callback, so it waits until LogFeedback reports back.
    /// </summary>
    [Category("Feedback")] public void LogFeedback() => WebserviceHelper.Instance.LogFeedback(FeedbackMessage, () => Tell("on its way, or in the log"));

    [Category("Word filter")] public string TextToCensor { get; set; } = "";

    /// <summary>What others would see of the text, and how long the filter takes for it.</summary>
    [Category("Word filter")]
    public void CensorText()
    {
        // Built anew for each press and before the clock starts, so the time told leaves out the
        // building of the filter.
        var censor = new WordCensor(GameInformation.instance.wordFilterInfo);
        long start = Stopwatch.GetTimestamp();
        // The clock is read inside the callback, so any wait for the callback counts as well.
        censor.CensorText(TextToCensor, (_, censored) =>
            Tell(string.Create(CultureInfo.InvariantCulture, $"{censored} ({Stopwatch.GetElapsedTime(start).TotalMilliseconds:0.##} ms)")));
    }

    /// <summary>
    /// Here and in the options below, the type and the key name the same event and have to be
    /// changed together.
    /// </summary>
    [Category("Event values")] public void GetInfoEventInGame_04() => TestForGetEventValue.GetJson<FireBase_EventInGame_04_Value>(FirebaseRemoteConfigKey.kValueEventInGame04);

    [Category("Event values")] public void GetInfoMetaEvent_04() => TestForGetEventValue.GetJson<FireBase_MetaEvent_04_Value>(FirebaseRemoteConfigKey.kValueMetaEvent04);

    [Category("Event values")] public void GetInfoMetaEvent_05() => TestForGetEventValue.GetJson<FireBase_MetaEvent_05_Value>(FirebaseRemoteConfigKey.kValueMetaEvent05);

    [Category("Event values")] public void GetInfoMetaEvent_06() => TestForGetEventValue.GetJson<FireBase_MetaEvent_06_Value>(FirebaseRemoteConfigKey.kValueMetaEvent06);

    [Category("Event values")] public void GetInfoMetaEvent_18() => TestForGetEventValue.GetJson<FireBase_MetaEvent_18_Value>(FirebaseRemoteConfigKey.kValueMetaEvent18);

    [Category("Event values")] public void GetInfoMetaEvent_19() => TestForGetEventValue.GetJson<FireBase_MetaEvent_19_Value>(FirebaseRemoteConfigKey.kValueMetaEvent19);

    [Category("Event values")] public void GetInfoMetaEvent_20() => TestForGetEventValue.GetJson<FireBase_MetaEvent_20_Value>(FirebaseRemoteConfigKey.kValueMetaEvent20PiggyBankReworks);

    [Category("Event values")] public void TestGetTimeStartAndExpire() => TestForGetEventValue.GetTimeStartAndExpire();

    [Category("Event values")] public void AAAA() => TestForGetEventValue.Spread("hahahahahahaha", "haha");

    /// <summary>What the save consists of, by kinds.</summary>
    [Category("Info")]
    public void MarkDirty()
    {
        // Walks from the save object down; each object is in the result once, with its path.
        var found = new MarkDirtyRecursively(Save).MarkDirty();
        // Groups by the short type name, so equal names from different namespaces count as one
        // kind. The most frequent kind is logged first.
        foreach (var kind in found.GroupBy(entry => entry.Found.GetType().Name).OrderByDescending(kind => kind.Count()))
            World.Current.Log.Info(string.Create(CultureInfo.InvariantCulture, $"{kind.Count()} {kind.Key}, the first at {kind.First().Path}"));
        Tell(string.Create(CultureInfo.InvariantCulture, $"{found.Count} objects"));
    }

    /// <summary>Chests as an old save holds them, and the letters that they become where the great wheel takes their place.</summary>
    [Category("Mails")]
    public void TestOldBoxToMail()
    {
        // Forty chests in all, of six kinds.
        foreach (var (chest, many) in new[]
            { (ItemInfo.ItemID.petEgg2, 5), (ItemInfo.ItemID.petEgg1, 6), (ItemInfo.ItemID.equipmentEgg1, 6),
              (ItemInfo.ItemID.equipmentEgg2, 7), (ItemInfo.ItemID.shipShardChest1, 8), (ItemInfo.ItemID.event01ShipShardChest, 8) })
        {
            Player.AddStackableItemNum(chest, many, true, null);
        }
        // Needs the chests to be held already, and runs before the save so that its letters are
        // kept too.
        ApplicationManager.MailHeldChests();
        SaveAll();
    }

    [Category("Ads"), ClosesConsole] public void ShowInterstitialAlone() => QvMobileAdsManager.Instance.ShowInterstitial();

    [Category("Ads"), ClosesConsole] public void ShowRewardedVideoAlone() => QvMobileAdsManager.Instance.ShowRewardedVideo(() => Tell("watched"));

    [Category("ANR Simulator!")]
    public void ForceANR_Type01()
    {
        // Logged before the loop, since this thread does nothing else until the time is up.
        World.Current.Log.Info("FREEZING APP NOW. TAP THE SCREEN!");
        ForceANR_Type02();
    }

    /// <summary>Busy, and always hungrier.</summary>
    [Category("ANR Simulator!")]
    public void ForceANR_Type02()
    {
        // Bounds the memory: two million strings of about 35 characters take roughly 200 MB. After
        // that the loop only spins.
        const int most = 2_000_000;
        var leak = new List<string>();
        // The time is checked in each round, so 0 or less ends it at once. The strings can be
        // collected when the method has returned.
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < FreezeSeconds;)
        {
            if (leak.Count < most)
                leak.Add(FormattableString.Invariant($"Leaking memory to force ANR {leak.Count}"));
        }
    }

    /// <summary>Asleep.</summary>
    [Category("ANR Simulator!")]
    public void ForceANR_Type04()
    {
        World.Current.Log.Info(FormattableString.Invariant($"Attempting to force ANR... App will freeze for {FreezeSeconds} seconds."));
        // Wants 0 or more: for -5 seconds Sleep throws, where the busy loop above would simply
        // end.
        Thread.Sleep(TimeSpan.FromSeconds(FreezeSeconds));
        World.Current.Log.Info("ANR test finished (if the OS didn't kill the app).");
    }
}
