using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// An egg or a chest that drops in, trembles until its content is known, and bursts. While it shows, another one waits for
/// its turn: ask <see cref="isShowing"/> before anything is paid. A press hurries it once the content is known.
/// </summary>
public sealed class PanelEggOpener : Component
{
    private const string BackKey = "PanelEggOpener_Anonymous";
    private const string Shake = "Shake";
    private const float TimeBetweenCharges = 0.2f;
    private const float TimeWithoutAnimation = 0.5f;

    /// <summary>Seconds after which it opens though nobody has said what is in it.</summary>
    private const float Patience = 10;

    private const float Hurry = 4;

    private Animator animator;
    private Image imgEgg;
    private Action? onFinish;

    /// <summary>The content is known: the next round of trembling is the last.</summary>
    private bool canHide;

    /// <summary>It stays for one more frame, until whatever comes next covers it.</summary>
    private bool waitFrame;

    private float shown;

    public bool isShowing() => Object.Active;

    /// <summary>Trembles until it is told to hide.</summary>
    /// <param name="imageEgg">Null keeps the picture.</param>
    public void Show(Picture? imageEgg)
    {
        canHide = false;
        Begin(imageEgg);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundBeginShowGiftBox);
    }

    /// <summary>Opens by itself after a short trembling.</summary>
    public void ShowNew(Picture? sprEgg)
    {
        canHide = true;
        Begin(sprEgg);
        animator.Trigger("ShakeNotJump");
    }

    /// <param name="onFinish">Called once when it has gone.</param>
    /// <param name="haveFinishAnimation">It bursts; else it is gone half a second later.</param>
    public void Hide(Action? onFinish, bool haveFinishAnimation) => Hide(onFinish, haveFinishAnimation, waitFrame: false);

    /// <summary>The same, but with its burst it stays for a frame while the call is made.</summary>
    public void HideWaitFrame(Action? onFinish, bool waitFrame) => Hide(onFinish, waitFrame, waitFrame);

    protected override void OnFrame()
    {
        // The key that has opened it does not hurry it too.
        if (canHide && shown > 0 && Moment.IsPressed(World.Get<Input>()))
            animator.Speed = Hurry;
        shown += World.Clock.RealDelta;
        canHide |= shown > Patience;
    }

    protected override void OnDisabled() => PressBackKeyController.instance.RemoveCallback(BackKey);

    private void Begin(Picture? picture)
    {
        if (picture != null)
            imgEgg.Picture = picture;
        // From the start, also when it shows already.
        Object.Active = false;
        waitFrame = false;
        shown = 0;
        animator.Speed = 1;
        Object.Active = true;
        Object.MoveToFront();
        PressBackKeyController.instance.RegisterCallback(this, BackKey, static () => { });
    }

    private void Hide(Action? finished, bool haveFinishAnimation, bool waitFrame)
    {
        if (!isShowing())
        {
            finished?.Invoke();
            return;
        }
        onFinish += finished;
        this.waitFrame = waitFrame;
        if (haveFinishAnimation)
            canHide = true;
        else
            Tween.Call(TimeWithoutAnimation, OnFinish).InRealTime().LinkTo(this);
    }

    // What its clips call.

    private void OnJump() => AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundGiftBoxJump);

    private void OnBeginOpen()
    {
        animator.SetFlag(Shake, true);
        StartRoutine(Charge());
    }

    private void OnFinishWaitingAnim()
    {
        if (canHide)
            animator.Trigger("Open");
    }

    private void OnFinish()
    {
        if (!isShowing())
            return;
        PressBackKeyController.instance.RemoveCallback(BackKey);
        animator.SetFlag(Shake, false);
        // The call may open the next egg.
        var finished = onFinish;
        onFinish = null;
        if (waitFrame)
            StartRoutine(GoInNextFrame());
        else
            Object.Active = false;
        finished?.Invoke();
    }

    private IEnumerator GoInNextFrame()
    {
        yield return null;
        Object.Active = false;
    }

    private IEnumerator Charge()
    {
        while (true)
        {
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundGiftBoxCharge);
            yield return Wait.RealSeconds(TimeBetweenCharges);
        }
    }
}
