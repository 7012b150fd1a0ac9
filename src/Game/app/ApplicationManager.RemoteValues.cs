using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the operators tell a player who is here: newer builds, and letters with rewards.
public partial class ApplicationManager
{
    /// <summary>Notes in the save whether this build is out of date, or must not be played on.</summary>
    public static void CheckNewVersion()
    {
        if (DataManager.Instance is not { } save)
            return;
        var versions = RemoteTables.Read<VersionInfoData>(FirebaseRemoteConfigKey.kVersion);
        save.hasNewVersion = versions is { IsUpdateOffered: true };
        save.hasForceUpdate = versions is { IsUpdateForced: true };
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
        // The operators' table of levels may be longer.
        DataManager.Instance.playerData.vipData.ValidateData();
        FetchCompesationMails();
    }
}
