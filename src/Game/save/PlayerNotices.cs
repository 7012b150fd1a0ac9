using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player must hear of. Each message comes again, in whatever scene, until somebody confirms it; a battle is not disturbed.</summary>
public sealed class PlayerNotices : WorldSystem
{
    private readonly List<string> waiting = [];
    private PopupMessageController shown;

    public override FramePhase Phase => FramePhase.Drawing;

    private static bool MayDisturb => !SceneLoader.Instance.isLoading && Scenes.Current is not (Constant.SCENENAME_SPLASH or Constant.SCENENAME_GamePlay);

    public static void Tell(string text)
    {
        var notices = World.Current.Get<PlayerNotices>();
        if (!notices.waiting.Contains(text))
            notices.waiting.Add(text);
        notices.Run();
    }

    public override void Run()
    {
        // A scene that ends takes its popups with it.
        if (waiting.Count == 0 || shown is { Object.ActiveInScene: true } || !MayDisturb)
            return;
        string text = waiting[0];
        shown = PopupManager.Instance.CreatePopupMessage(Constant.kError, text, Constant.kOk, () => waiting.Remove(text));
    }
}
