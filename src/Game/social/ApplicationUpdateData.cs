using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Up to which content update the player has been told the news.</summary>
public class ApplicationUpdateData
{
    /// <summary>The names are also what the mails carry.</summary>
    public enum APP_UPDATE_ENUM
    {
        NONE,
        SALE_00,
        UPDATE_01,
        UPDATE_02,
        UPDATE_03,
        UPDATE_04,
        UPDATE_05,
        UPDATE_06,
        UPDATE_07,
        UPDATE_09,
    }

    private const APP_UPDATE_ENUM Latest = APP_UPDATE_ENUM.UPDATE_09;

    public APP_UPDATE_ENUM currentVersion;

    /// <summary>The home screen still has to show its dialog.</summary>
    public APP_UPDATE_ENUM appUpdatePanelToShow;

    private static List<AppUpdateContentInfoElement> Updates => GameInformation.instance.appUpdateContentInfo.listUpdates;

    /// <summary>The update that a letter tells of; null for other letters.</summary>
    public static AppUpdateContentInfoElement? ToldBy(MailDetail mail) =>
        mail.kind == MailDetail.MailType.ContentUpdate ? Updates.Find(update => update.type.ToString() == mail.message) : null;

    /// <summary>Brings the mails about updates in line with the updates that are announced now.</summary>
    public void ValidateData()
    {
        var box = DataManager.Instance.mailBoxData;
        RemoveOutdatedMails(box);
        if (currentVersion == Latest)
        {
            if (Updates.LastOrDefault() is { status: AppUpdateContentInfo.STATUS.LIVE, ShouldRemove: false } last)
                Announce(box, last);
            return;
        }
        for (var version = currentVersion > APP_UPDATE_ENUM.NONE ? currentVersion : APP_UPDATE_ENUM.NONE; version <= Latest; version++)
        {
            if (Find(version) is not { status: AppUpdateContentInfo.STATUS.LIVE, ShouldRemove: false } update)
                continue;
            Announce(box, update);
            if (version == Latest && DataManager.OldUserUpdateNewVersion)
                appUpdatePanelToShow = version;
            currentVersion = version;
        }
    }

    /// <summary>When the home screen opens.</summary>
    public void CheckAddUpdateBanner()
    {
        if (StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Banner_update)
            && !DataManager.Instance.mailBoxData.listMails.Exists(mail => mail.kind == MailDetail.MailType.ContentUpdate))
            ValidateData();
    }

    private static AppUpdateContentInfoElement? Find(APP_UPDATE_ENUM version) => Updates.Find(update => update.type == version);

    private static void RemoveOutdatedMails(MailBoxData box)
    {
        var met = new HashSet<APP_UPDATE_ENUM>();
        for (int i = box.listMails.Count - 1; i >= 0; i--)
        {
            var mail = box.listMails[i];
            string? reason = mail.kind == MailDetail.MailType.ServerCompensation && mail.MultipleRewards is not { Count: > 0 } ? "empty" : null;
            if (Enum.GetNames<APP_UPDATE_ENUM>().Contains(mail.message) && Enum.Parse<APP_UPDATE_ENUM>(mail.message) is var version)
            {
                var update = Find(version);
                if (update is { ShouldRemove: true })
                    reason = "halted";
                else if (update is { status: AppUpdateContentInfo.STATUS.LIVE } && met.Contains(version))
                    reason = "duplicated";
                else
                    met.Add(version);
            }
            if (reason == null)
                continue;
            World.Current.Log.Error($"[Mail] Remove {reason} mail: {(mail.message is { Length: > 0 } message ? message : mail.name)}");
            box.RemoveMail(mail);
        }
    }

    /// <summary>Only to players who knew the game before.</summary>
    private static void Announce(MailBoxData box, AppUpdateContentInfoElement update)
    {
        string name = update.type.ToString();
        if (DataManager.OldUserUpdateNewVersion && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Banner_update)
            && !box.listMails.Exists(mail => mail.message == name))
            box.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.ContentUpdate, name, update.DisplayVersion, (int)update.Duration);
    }
}
