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

    public APP_UPDATE_ENUM currentVersion;

    /// <summary>The home screen still has to show its dialog.</summary>
    public APP_UPDATE_ENUM appUpdatePanelToShow;
}

/// <summary>The news of the game's versions.</summary>
public class AppUpdateContentInfo : DataAsset
{
    public enum STATUS
    {
        NONE,
        LIVE,
        HALT,
    }

    public List<AppUpdateContentInfoElement> listUpdates = [];
}

public class AppUpdateContentInfoElement
{
    public ApplicationUpdateData.APP_UPDATE_ENUM type;
    public string Name;
    public string DisplayVersion;

    /// <summary>Seconds that the entry is shown.</summary>
    public long Duration = 604800;

    public Template updatePanel;
    public AppUpdateContentInfo.STATUS status = AppUpdateContentInfo.STATUS.LIVE;

    /// <summary>Empty for one that never expires.</summary>
    public string DateExpired = "";
}
