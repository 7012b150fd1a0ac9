namespace Cindertide.Game;

public partial class ApplicationManager
{
    private (IN_GAME_NOTI Kind, object[] Args)? waitingNotice;

    /// <summary>Small news: where nothing can be shown now, nobody is told later.</summary>
    public static void ShowInGameNoti(IN_GAME_NOTI kind, params object[] args) => InGameNotiController.Instance?.SpawnView(kind, null, args);

    /// <summary>A battle is not disturbed: the first notice that comes up in it is shown at home, the others are dropped.</summary>
    public static void ShowOrQueueInGameNoti(IN_GAME_NOTI kind, params object[] args)
    {
        if (InGameNotiController.Instance is { } notices && !IsInGameplayScene())
            notices.SpawnView(kind, null, args);
        else
            instance.waitingNotice ??= (kind, args);
    }

    public static void CheckAndShowQueueNoti()
    {
        if (instance.waitingNotice is not { } notice || InGameNotiController.Instance is not { } notices)
            return;
        instance.waitingNotice = null;
        notices.SpawnView(notice.Kind, null, notice.Args);
    }
}
