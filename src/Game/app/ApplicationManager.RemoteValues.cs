using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the operators tell a player who is here: newer builds, and letters with rewards.
public partial class ApplicationManager
{
    private bool showingForceUpdate;

    /// <summary>Notes in the save whether this build is out of date, or must not be played on.</summary>
    public static void CheckNewVersion()
    {
        if (DataManager.Instance is not { } save)
            return;
        var versions = RemoteTables.Read<VersionInfoData>(FirebaseRemoteConfigKey.kVersion);
        save.hasNewVersion = versions is { IsUpdateOffered: true };
        save.hasForceUpdate = versions is { IsUpdateForced: true };
    }

    /// <summary>Whoever must not play on with this build learns it wherever they are: the operators' values can come late.</summary>
    public static void DemandUpdate()
    {
        CheckNewVersion();
        if (DataManager.Instance is { hasForceUpdate: true })
            ShowNotificationUpdate(isForce: true);
    }

    /// <summary>Once in a run, unless the player has gone to get it.</summary>
    /// <param name="isForce">The only other way leads out of the program.</param>
    /// <param name="isAskedFor">By the player, who may ask as often as they like.</param>
    public static void ShowNotificationUpdate(bool isForce, bool isAskedFor = false)
    {
        if (instance.showingForceUpdate && !isAskedFor)
            return;
        instance.showingForceUpdate = true;
        PopupManager.Instance.Open<PopupUpdate>("popups/update", popup => popup.Init(
            Terms.Get(isForce ? "UI/ForceUpdateDesc" : "UI/NotifyUpdateDesc"), Constant.LINK_UPDATE, isForce, isForce ? Constant.kQuit : Terms.Get("UI/Remind_RatingUs_Button_Later"),
            onUpdate: () => instance.showingForceUpdate = false, onLater: () => World.Current.Get<Display>().QuitWanted |= isForce));
    }

    /// <summary>Puts the operators' letters into the mail box, each once.</summary>
    public static void FetchCompesationMails()
    {
        var save = DataManager.Instance;
        foreach (var letter in ThankYouLetter.Current)
        {
            if (save.mailBoxData.GetMailDetail(letter.Id) == null && !DataHelper.IsClaimedTYLetter(save.CompensationData, letter.Id))
                save.mailBoxData.CreateAndAddNewMail(letter.Id, letter.Title, letter.Desc, MailDetail.MailType.ServerCompensation, letter.rewards, GameConstant.expireMailTime);
        }
    }

    /// <summary>Needs the save and the fetched values, whichever comes later.</summary>
    private static IEnumerator IETaskAfterFetchedRemoteConfig()
    {
        while (!FirebaseInit.isRemoteConfigLoaded)
            yield return Wait.RealSeconds(0.1f);
        DataManager.ContinuousSave = RemoteTables.IsOn(FirebaseRemoteConfigKey.kContinuousSave);
        CheckNewVersion();
        World.Current.Get<Display>().KeepsAwake = RemoteTables.IsOn(FirebaseRemoteConfigKey.kNeverSleepScreen);
        // The operators' table of levels may be longer.
        DataManager.Instance.playerData.vipData.ValidateData();
        FetchCompesationMails();
    }
}
