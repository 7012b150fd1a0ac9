/*
 * Offers small, separate options for looking into the game and for setting single marks of the
 * save back. Those that reset something change one field and then call SaveAll, so the change
 * outlasts the session. Checks answer through Tell, the log or a file, some of them later, from a
 * callback. The rest show a dialog, an overlay, an advert or the scene again.
 */
using System.ComponentModel;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// Log, clock, account, videos, remote values; screens that are hard to reach.
public sealed partial class DebugOptions
{
    /// <summary>The operators' values come from their bucket, from the next start on.</summary>
    [Category("CDN Config")]
    public bool EnableCDNConfig { get => CDNConfigManager.UseCDNConfig; set => Settings.Set(CDNConfigManager.SwitchKey, value ? 1 : 0); }

    /// <summary>
    /// Whole-number division: 60 frames give 30 at half rate.
    /// </summary>
    [Category("Info")] public int MaxFPS => Clock.FramesPerSecond / (World.Current.Get<Display>().HalfRate ? 2 : 1);

    /// <summary>
    /// The answer comes in a callback, after this method has returned. A false result does not tell
    /// a wrong clock from a missing answer.
    /// </summary>
    [Category("Time")]
    public void CheckIsMatchInternetTime() => DateTimeHelper.Instance.IsMatchedWithInternetTime(isMatched =>
    {
        World.Current.Log.Info($"[DateTime] IsMatchedWithInternetTime: {isMatched}");
        Tell(isMatched ? "The device's clock is right" : "The device's clock is wrong, or nobody answers");
    });

    [Category("Utils"), Sort(5)]
    public void ResetPayingUser()
    {
        Save.IsPayingUser = false;
        SaveAll();
    }

    /// <summary>The game can be written down elsewhere again at once.</summary>
    [Category("Utils"), Sort(5)]
    public void ResetSaveAccountButton()
    {
        Save.lastSaveTime = Now.AddDays(-2);
        SaveAll();
    }

    [Category("Utils")]
    public void ResetLoginFBRewardStatus()
    {
        Player.isClaimedFBLoginReward = false;
        SaveAll();
    }

    [Category("Utils"), Sort(9)] public void SendEmail() => DevUtils.SendSupportEmail();

    /// <summary>All items with their numbers, for whoever works on tables.</summary>
    [Category("Utils")]
    public void FormatAllItemID()
    {
        string file = Path.Combine(ProgramFolders.Data, "ItemInfo-ItemId.csv");
        // Going by names, not values, gives two names of the same number a line each. Despite the
        // file's ending, a tab with a space on either side parts the columns. An existing file is
        // overwritten.
        File.WriteAllLines(file, Enum.GetNames<ItemInfo.ItemID>().Select(name => string.Create(CultureInfo.InvariantCulture, $"{name} \t {(int)Enum.Parse<ItemInfo.ItemID>(name)}")));
        Tell(Path.GetFileName(file));
    }

    /// <summary>
    /// Reward and closing have a callback each, so the two messages show which of them came, and in
    /// what order.
    /// </summary>
    [Category("Ads")]
    public void ShowRV() => RewardAdHelper.ShowRv(() => Tell("on reward rewarded!"), "", forceShow: true, () => Tell("on reward closed!"));

    [Category("test log")] public void TestLogEvent() => ApplicationManager.LogEvent("test_event", ("value", 0.05f));

    /// <summary>
    /// Not followed by SaveAll, unlike the resets above.
    /// </summary>
    public void FakeIncreaseSession() => Player.sessionCount++;

    public void ActiveOverlay() => ScreenOverlayCanvasManager.Instance.SetLayerVisible(true);

    public void DeactiveOverlay() => ScreenOverlayCanvasManager.Instance.SetLayerVisible(false);

    public void ResetScene() => Scenes.Load(Scenes.Current);

    [Category("Dialog")]
    public void CreatePopupDialog() => PopupManager.Instance.CreatePopupDialog("Title", "Message", Constant.kYes, Constant.kNo, () => World.Current.Log.Info("Submit!"));

    /// <summary>
    /// Both ways to dismiss it are turned off, which leaves "Go" as the button to try; no action is
    /// passed for it.
    /// </summary>
    public void Test() => PopupManager.Instance.CreatePopupDialog("Feature unlocked", "Battle Pass unlocked", "Go", "", hasXBtn: false, hasCancelBtn: false);
}
