using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A question of the first screens that wants an answer: neither Escape nor a click beside it leads out.</summary>
public abstract class LoginPopup : IPopupController
{
    /// <summary>The name of the game, where no other screen lies behind.</summary>
    private SceneObject logo;

    /// <param name="back">What Escape does; null where the player has to choose.</param>
    protected void Begin(Action? back = null)
    {
        logo.Active = Scenes.Current is Constant.SCENENAME_SPLASH or Constant.SCENENAME_Login;
        TakeBackKey($"{GetType().Name}_OnBlockBackKey", back ?? (() => { }));
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.popupMessage);
        Show();
    }

    protected override void OnTapOutside()
    {
    }
}
