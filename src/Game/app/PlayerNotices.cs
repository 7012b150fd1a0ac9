using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player must hear of. Each message comes again, in whatever scene, until somebody confirms it; neither a battle nor a lesson is disturbed.</summary>
public sealed class PlayerNotices : WorldSystem
{
    private readonly List<(string? Title, string Text)> waiting = [];
    private PopupMessageController? shown;

    public override FramePhase Phase => FramePhase.Drawing;

    private static bool MayDisturb => !SceneLoader.Instance.isLoading && Scenes.Current != Constant.SCENENAME_SPLASH && !ApplicationManager.IsInGameplayScene()
        && !StepByStepTutorialController.isPlaying;

    /// <param name="title">"Error" for none.</param>
    public static void Tell(string text, string? title = null)
    {
        var notices = World.Current.Get<PlayerNotices>();
        if (!notices.waiting.Contains((title, text)))
            notices.waiting.Add((title, text));
        notices.Run();
    }

    public override void Run()
    {
        // A scene that ends takes its popups with it.
        if (waiting.Count == 0 || shown is { Object.ActiveInScene: true } || !MayDisturb)
            return;
        var notice = waiting[0];
        shown = PopupManager.Instance.CreatePopupMessage(notice.Title ?? Constant.kError, notice.Text, Constant.kOk, () => waiting.Remove(notice));
    }
}
