using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shows something new in large, then lets it fly to the place where it will be found from now on.</summary>
public sealed class UnlockItemAnimation : Component
{
    private const string backKey = "UnlockItemAnimation_TapToContinue";

    public float InitScale = 1.35f;

    private SceneObject holder, tapToContinue;

    /// <summary>Shines where it will fly to.</summary>
    private SceneObject place;

    private CanvasGroup overlay;
    private SceneObject plate;
    private Text iconNameText;
    private Image icon;
    private bool tapped;
    private bool isRunning, isOpening;
    private SceneObject? destination;
    private Vector2 _initPos;

    /// <summary>Ends 1.5 s after the press. One thing at a time: a call meanwhile ends at once.</summary>
    /// <param name="pressed">Before it flies.</param>
    /// <param name="opens">The place was closed until now: its lock springs off.</param>
    public Routine PlayAnimUnlock(Picture? _sp, string _name, RectFrame? _targetDestination, float finalScale = 1, Action? pressed = null, bool opens = false)
    {
        isOpening = opens;
        iconNameText.Content = _name;
        icon.Picture = _sp;
        icon.Color = Color.White;
        icon.Object.Frame!.AnchoredPosition = _initPos;
        icon.Object.LocalScale = new(InitScale);
        return StartRoutine(Play(_targetDestination!.Object, finalScale, pressed));
    }

    public void TapToContinue() => tapped = true;

    protected override void OnCreated()
    {
        _initPos = icon.Object.Frame!.AnchoredPosition;
        tapToContinue.Get<Button>()!.Click = TapToContinue;
    }

    protected override void OnDisabled()
    {
        // Whoever leaves while it is told takes his touches along, and finds its place as it will be.
        if (isRunning)
        {
            ScreenOverlayCanvasManager.Instance.ShowOverlayBackUp(false);
            Tween.KillAll(icon.Object);
            holder.Active = false;
            if (destination.Alive())
                destination.Get<CanvasGroup>()!.Alpha = 1;
        }
        isRunning = false;
        PressBackKeyController.instance.RemoveCallback(backKey);
    }

    private IEnumerator Play(SceneObject target, float finalScale, Action? pressed)
    {
        if (isRunning)
            yield break;
        isRunning = true;
        destination = target;
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        holder.Active = true;
        tapped = false;
        // From the beginning: below lies the way out of the game.
        PressBackKeyController.instance.RegisterCallback(backKey, TapToContinue);
        tapToContinue.Active = icon.Object.Active = plate.Active = false;
        place.Position = target.Position;
        // It keeps its room: what stands beside it must not move.
        target.GetOrAdd<CanvasGroup>().Alpha = 0;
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
        while (!tapped)
            yield return null;
        PressBackKeyController.instance.RemoveCallback(backKey);
        pressed?.Invoke();

        plate.Active = overlay.Object.Active = tapToContinue.Active = false;
        Tween.Scale(icon.Object, InitScale * 1.2f, 0.25f).OnComplete(() => Tween.Scale(icon.Object, finalScale, 0.35f));
        Tween.Move(icon.Object, target.Position, 0.6f).Eased(Ease.InOutQuad).OnComplete(() => Arrive(target));
        ScreenOverlayCanvasManager.Instance.ShowOverlayBackUp(true);
        yield return Wait.Seconds(1.5f);
        ScreenOverlayCanvasManager.Instance.ShowOverlayBackUp(false);
        isRunning = false;
    }

    private void Arrive(SceneObject target)
    {
        icon.Object.Active = holder.Active = false;
        target.Get<CanvasGroup>()!.Alpha = 1;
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
