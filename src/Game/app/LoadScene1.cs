using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The first picture of the program: starts everything that outlives scenes, then opens the login.</summary>
public sealed class LoadScene1 : Component
{
    private Slider mySliderLoading;
    private CanvasGroup splashImage;

    /// <summary>The name of the game, for who has never seen it; others see it land on the next screen.</summary>
    private SceneObject logo;

    /// <summary>Comes into sight when the start takes long.</summary>
    private SceneObject supportBtn;

    public void OnButtonSupport() => DevUtils.SendSupportEmail();

    protected override void OnStarted()
    {
        Languages.Begin();
        bool isFirst = World.Get<SettingsStore>().GetInt(Constant.kFirstSesssion) == 0;
        logo.Active = isFirst;
        mySliderLoading.Object.Active = supportBtn.Active = !isFirst;
        StartRoutine(Run());
    }

    private IEnumerator Run()
    {
        // The window shows its first picture before anything else is done.
        yield return null;
        yield return null;
        var bar = Tween.Value(0, 0.6f, 0.4f, value => mySliderLoading.Value = value).LinkTo(this);
        yield return ApplicationManager.instance.StartServices();
        var login = Scenes.Load(Constant.SCENENAME_Login, allowActivation: false);
        bar.Kill();
        if (mySliderLoading.Object.Active)
            yield return Tween.Value(mySliderLoading.Value, 1, 0.3f, value => mySliderLoading.Value = value).LinkTo(this);
        while (login.Progress < 0.9f && !login.IsDone)
            yield return null;
        yield return Tween.Value(1, 0, 0.2f, value => splashImage.Alpha = value).LinkTo(this);
        login.AllowActivation = true;
    }
}
