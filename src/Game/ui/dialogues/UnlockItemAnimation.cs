using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shows something new in large, then lets it fly to the place where it will be found from now on.</summary>
public sealed class UnlockItemAnimation : Component
{
    private const string BackKey = "UnlockItemAnimation_TapToContinue";

    /// <summary>Seconds.</summary>
    private const float Flight = 0.6f, TimeToSee = 0.9f;

    public float InitScale = 1.35f;

    private SceneObject holder, tapToContinue;

    /// <summary>Shines where it will fly to.</summary>
    private SceneObject place;

    private CanvasGroup overlay;
    private SceneObject plate;
    private Text iconNameText;
    private Image icon;
    private bool tapped;
    private bool isOpening;
    private RoutineSlot telling;
    private Vector2 _initPos;

    /// <summary>Ends 1.5 s after the press. One thing at a time: a call meanwhile ends at once.</summary>
    /// <param name="pressed">Before it flies.</param>
    /// <param name="opens">The place was closed until now: its lock springs off.</param>
    public Routine PlayAnimUnlock(Picture? _sp, string _name, RectFrame? _targetDestination, float finalScale = 1, Action? pressed = null, bool opens = false)
    {
        if (telling.IsRunning)
            return Routine.Ended;
        isOpening = opens;
        iconNameText.Content = _name;
        icon.Picture = _sp;
        icon.Color = Color.White;
        Tween.KillAll(icon.Object);
        icon.Object.Frame!.AnchoredPosition = _initPos;
        icon.Object.LocalScale = new(InitScale);
        return telling.Restart(this, Play(_targetDestination!.Object, finalScale, pressed));
    }

    public void TapToContinue() => tapped = true;

    protected override void OnCreated()
    {
        _initPos = icon.Object.Frame!.AnchoredPosition;
        tapToContinue.Get<Button>()!.Click = TapToContinue;
    }

    private IEnumerator Play(SceneObject target, float finalScale, Action? pressed)
    {
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        using var sheet = Hold.Cover(this, holder);
        using var gap = Hold.Hide(this, target);
        // From the beginning: below lies the way out of the game.
        using var escape = PressBackKeyController.instance.HoldKey(this, BackKey, TapToContinue);
        tapped = false;
        tapToContinue.Active = icon.Object.Active = plate.Active = overlay.Object.Active = false;
        // A list that has just grown puts its rows in order with the frame.
        yield return null;
        place.Position = target.Position;
        overlay.Object.Active = true;
        overlay.Alpha = 0;
        Tween.Value(0, 1, 0.3f, alpha => overlay.Alpha = alpha).LinkTo(this);
        yield return Wait.Seconds(0.8f);

        icon.Object.Active = plate.Active = true;
        icon.Object.LocalScale = new(1);
        Tween.Scale(icon.Object, InitScale * 1.2f, 0.25f);
        AudioManager.PlaySound(sounds.soundBeginShowGiftBox);
        yield return Wait.Seconds(0.3f);
        Tween.Scale(icon.Object, InitScale, 0.2f);
        tapToContinue.Active = true;
        // Enter goes on, whatever was chosen below.
        World.Get<KeyFocus>().Set(null);
        while (!tapped)
            yield return null;
        pressed?.Invoke();

        plate.Active = overlay.Object.Active = tapToContinue.Active = false;
        Tween.Scale(icon.Object, InitScale * 1.2f, 0.25f).OnComplete(() => Tween.Scale(icon.Object, finalScale, 0.35f));
        using var touches = ScreenOverlayCanvasManager.Instance.HoldTouches(this);
        yield return Tween.Move(icon.Object, target.Position, Flight).Eased(Ease.InOutQuad);
        sheet.Dispose();
        gap.Dispose();
        Arrive(target);
        yield return Wait.Seconds(TimeToSee);
    }

    private void Arrive(SceneObject target)
    {
        if (isOpening)
        {
            Moment.Play("place-opens", target);
            return;
        }
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundRewardAppear);
        var scale = target.LocalScale;
        Tween.Call(0.2f, () => Tween.Scale(target, scale * 1.2f, 0.15f).OnComplete(() => Tween.Scale(target, scale, 0.15f))).InRealTime().LinkTo(target);
    }
}
